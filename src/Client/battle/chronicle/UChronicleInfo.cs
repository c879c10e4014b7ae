/*
 * Sets up the talk scene and starts it. UChronicleInfo wakes first, loads the tables and has
 * UChronicleHUD find and wake the panels; OnStarted then begins the talk. The episode reaches the
 * fade panel through UChronicleInfo.instance and its HUD.
 */
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Runs the scene in which the portraits of a hero's story talk.</summary>
public sealed class UChronicleInfo : Component
{
    static UChronicleInfo? current;

    public static UChronicleInfo? instance => current.Alive();

    public UChronicleHUD? chronicleHud { get; private set; }

    public void PostAwake()
    {
        Clock.Scale = 1;
        // Must come before the HUD wakes, because the episode reads its rows from the tables
        // there.
        Tables.LoadFullCSV();
        Player.currentSceneMode = ESceneModeType.Scene_ChronicleTalk;
        current = this;
        chronicleHud = Get<UChronicleHUD>();
        chronicleHud?.PostAwake_Initialize();
    }

    public override void OnStarted()
    {
        ShowsOverlay = false;
        chronicleHud?.StartChronicleMode();
    }

    public override void OnDestroyed()
    {
        chronicleHud = null;
        // Leaves the entry alone when another instance has taken it over meanwhile.
        if (current == this)
            current = null;
    }
}

public sealed class UChronicleHUD : Component
{
    public UChronicleEpisodeProcess? chronicleEpisode { get; private set; }
    public UIChronicleFadeInOut? chronicleFadeInOut { get; private set; }

    public void PostAwake_Initialize()
    {
        // Panels are found by their exact names in the scene. A missing one leaves null, and calls
        // to it are skipped.
        chronicleEpisode = World.Find("(Pre)Panel (EpisodeScript D30)")?.Get<UChronicleEpisodeProcess>();
        chronicleEpisode?.PostAwake();
        chronicleFadeInOut = World.Find("Panel (FadeInOut D200)")?.Get<UIChronicleFadeInOut>();
        chronicleFadeInOut?.PostAwake();
        World.Find("(Pre) Panel (Instant_Chatting Dxx)")?.Get<Chat.UIInstantChatting>()?.DisableText();
        World.Find("GameObject (ChattingManager)")?.Get<UIIngameChatting>()?.PostAwake();
    }

    public void FadeInOut(EFadeInOut inFadeType) => chronicleFadeInOut?.SetFadeEffect(inFadeType);

    public void StartChronicleMode() => chronicleEpisode?.StartChronicleMode();

    public void Start_Initiallize() => StartChronicleMode();
}

public sealed class UIChronicleFadeInOut : Component
{
    public Widget iFadeInOutImg;

    /// <summary>In seconds.</summary>
    public float iFadeInOutSpeed;

    float fadeInOutSpeed;

    /// <summary>
    /// Despite its name this is a duration: a larger value fades more slowly.
    /// </summary>
    public void PostAwake() => fadeInOutSpeed = iFadeInOutSpeed;

    public void SetFadeEffect(EFadeInOut inFadeType)
    {
        if (inFadeType is not (EFadeInOut.FadeIn or EFadeInOut.FadeOut))
            return;
        // The image covers the screen, so a fade-in runs from alpha 1 to 0 and a fade-out from 0
        // to 1. The target below is worked out from the value set here.
        iFadeInOutImg.Alpha = inFadeType == EFadeInOut.FadeIn ? 1 : 0;
        TweenAlpha.Begin(iFadeInOutImg.Object, fadeInOutSpeed, 1 - iFadeInOutImg.Alpha);
    }
}

/// <summary>Marks where an episode's reward would be shown. Episodes give none.</summary>
public sealed class UIChronicleReward : Component;
