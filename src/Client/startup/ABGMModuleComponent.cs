using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Plays the music over all scenes, one track at a time: a new one waits until the playing one has faded out.</summary>
public sealed class ABGMModuleComponent : Component
{
    /// <param name="Volume">Beside the player's own choice.</param>
    /// <param name="FadeOut">Seconds.</param>
    /// <param name="TableID">0 for a clip without a row.</param>
    sealed record Track(AudioClip Clip, bool IsLoop, float Volume, float FadeOut, int TableID);

    static ABGMModuleComponent? current;

    /// <summary>Among what the game is installed with; all other music is downloaded.</summary>
    public string loginBGMPath = "";

    // Rows of the music table.
    public int lobbyBGM_ID,
        adventrueClearBGM_ID,
        adventrueFailBGM_ID,
        pvp_PreviewBGM_ID,
        pvp_VictoryBGM_ID,
        pvp_DefeatBGM_ID,
        expeditionBGM_ID,
        awakeBGM_ID,
        captinJackLobbyID,
        captinJackBattleID,
        guildDominion_BGM_ID;

    EBGMStateType stateType;
    int playingTableID; // also of a track that waits
    Track? playing,
        next;
    float faded;

    public static ABGMModuleComponent? instance => current.Alive();

    public float CurrentVolume { get; private set; } = 1;

    public bool IsPlayingBGM => stateType is not (EBGMStateType.None or EBGMStateType.Stop);

    public AudioSource MyAudioSource => Get<AudioSource>()!;

    public AudioClip? GetAudioClip => MyAudioSource.Clip;

    /// <summary>Sent by the scene's bootstrap. The first module with a source stays.</summary>
    public void PostAwake()
    {
        if (instance != null || Get<AudioSource>() == null)
            return;
        current = this;
        World.KeepOverLoads(Object);
    }

    public void OnPlayBGM(int tableID, bool isLoop = true, bool isImmedPlay = false)
    {
        if (tableID != playingTableID && Tables.GetGameBGMTable(tableID) is { } row)
            OnPlayBGMClip(
                UResourceDelegator.LoadResource<AudioClip>(row.bgm_file),
                isLoop,
                row.volume,
                row.fade_out_time,
                isImmedPlay,
                tableID
            );
    }

    /// <summary>Loads the music of the menus, so that nobody waits for it later.</summary>
    public IEnumerator CorLoadLobbyBGM() => LoadTracks(lobbyBGM_ID);

    /// <summary>Loads what may be heard when a battle ends.</summary>
    public IEnumerator CorLoadInGameBGM() =>
        LoadTracks(adventrueClearBGM_ID, adventrueFailBGM_ID, pvp_VictoryBGM_ID, pvp_DefeatBGM_ID);

    static IEnumerator LoadTracks(params int[] tableIDs)
    {
        var assets = new List<FAssetInfo>();
        foreach (var id in tableIDs)
            Tables.GetGameBGMTable(id)?.CollectionAssetData(assets);
        foreach (var load in assets.Select(UAssetBundleManager.LoadAssetOp).OfType<FLoadAssetOperation>())
        {
            yield return load;
            load.GetAsset();
        }
    }

    public void OnPlayLoginBGM() => OnPlayBGMClip(Resources.Load<AudioClip>(loginBGMPath), isImmedPlay: true);

    public void OnPlayBGMClip(
        AudioClip? clip,
        bool isLoop = true,
        float volume = 1,
        float fadeOut = 0,
        bool isImmedPlay = false,
        int tableID = 0
    )
    {
        if (!clip.Lives())
            return;
        next = new Track(clip, isLoop, volume, fadeOut, tableID);
        playingTableID = tableID;
        if (isImmedPlay || !IsPlayingBGM || playing is not { FadeOut: > 0 })
            Switch();
        else if (stateType == EBGMStateType.Playing)
            StartFadeOut();
    }

    void Switch()
    {
        MyAudioSource.Stop();
        playing = next;
        next = null;
        playingTableID = playing?.TableID ?? 0;
        stateType = EBGMStateType.Stop;
        if (playing == null)
            return;
        MyAudioSource.Clip = playing.Clip;
        MyAudioSource.Loop = playing.IsLoop;
        OnBgmVolume(UClientGameDataUtil.clientData.bgmVolume);
        MyAudioSource.Play();
        stateType = EBGMStateType.Playing;
    }

    public void StartFadeOut()
    {
        stateType = EBGMStateType.FadeOut;
        faded = 0;
    }

    public override void OnFrame()
    {
        if (stateType != EBGMStateType.FadeOut)
            return;
        faded += (float)Clock.RealDelta;
        if (playing is { } track && faded <= track.FadeOut)
            MyAudioSource.Volume = (1 - faded / track.FadeOut) * CurrentVolume;
        else
            Switch();
    }

    /// <summary>A track that waits for the end of a fade still comes, unless the music is to stop at once.</summary>
    public void OnStopBGM(bool isImmedStop)
    {
        playingTableID = 0;
        if (isImmedStop)
        {
            next = null;
            Switch();
        }
        else if (stateType == EBGMStateType.Playing)
            StartFadeOut();
    }

    /// <summary>Until the next track is played at once.</summary>
    [Obsolete(Uncalled.SoFar)]
    public void OnPauseBGM()
    {
        if (!IsPlayingBGM)
            return;
        MyAudioSource.Pause();
        stateType = EBGMStateType.Pause;
    }

    /// <summary>The player's choice, from 0 to 1.</summary>
    public void OnBgmVolume(float volume) => SetVolume(volume * (playing?.Volume ?? 1));

    void SetVolume(float volume) => CurrentVolume = MyAudioSource.Volume = volume;

    /// <summary>Moves the volume as it is heard, on the game's time; music that is off stays off.</summary>
    [Obsolete(Uncalled.SoFar)]
    public void OnBgmVolumeUpdate(float target, float seconds)
    {
        if (CurrentVolume > 0)
            Ramp(target, seconds, isRealTime: false);
    }

    /// <summary>As <see cref="OnBgmVolume"/>, but slowly, however fast the game runs.</summary>
    public void FadeVolume(float volume, float seconds) => Ramp(volume * (playing?.Volume ?? 1), seconds, isRealTime: true);

    void Ramp(float target, float seconds, bool isRealTime)
    {
        StopAllTasks();
        StartTask(Steps());

        IEnumerator Steps()
        {
            var start = CurrentVolume;
            for (var elapsed = 0f; elapsed < seconds; elapsed += (float)(isRealTime ? Clock.RealDelta : Clock.Delta))
            {
                SetVolume(float.Lerp(start, target, elapsed / seconds));
                yield return null;
            }
            SetVolume(target);
        }
    }
}
