using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Which languages' voices are on this device, or are to be.</summary>
public static partial class UStatices
{
    const string PLAYERPREFS_VOICE_TAG = "Voice_";

    public static bool VoiceHasKey(Language language) => Preferences.Has(VoiceKey(language));

    public static void SetEnableVoice(Language language)
    {
        Preferences.SetInt(VoiceKey(language), 1);
        Preferences.Save();
    }

    static string VoiceKey(Language language) => $"{PLAYERPREFS_VOICE_TAG}{language}";
}
