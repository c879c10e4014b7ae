using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Loads the sounds that table rows name. A clip that is missing gives nothing.</summary>
public static class RowSounds
{
    extension(UTable_SoundFX sound)
    {
        public AudioClip? GetAudioClip() => UResourceDelegator.LoadResource<AudioClip>(sound.bgm_file);
    }

    extension(UTable_Voice voice)
    {
        /// <summary>The line in the player's voice language; empty while voices are off or not on this device.</summary>
        public string localize_voice_file =>
            UClientGameDataUtil.clientData.gameVoice is var language
            && UGameStatices.IsPlayVoice()
            && UStatices.VoiceHasKey(language)
                ? voice.GetVoiceFile(language)
                : "";

        public AudioClip? GetAudioClip() => UResourceDelegator.LoadResource<AudioClip>(voice.localize_voice_file);
    }
}
