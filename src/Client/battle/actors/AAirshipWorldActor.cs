using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The airship that carries the lobby and sails to expeditions. Without a set of actions it plays its clips by their names.</summary>
public sealed class AAirshipWorldActor : AAnimActor
{
    public string intro_AnimName = "Idle";
    public string loopA_AnimName = "LobbyA_Loop",
        swipeA_AnimName = "LobbyA_Swipe";
    public string loopB_AnimName = "LobbyB_Loop",
        swipeB_AnimName = "LobbyB_Swipe";
    public string expedition_Loop = "Expedition_Loop";

    /// <param name="launcher">The game has just been started: the intro goes first.</param>
    /// <param name="swipeA">Which side of the ship the lobby looks at.</param>
    public void StartLobbyCinema(bool launcher, bool swipeA) =>
        Start(
            launcher ? intro_AnimName
            : swipeA ? loopA_AnimName
            : loopB_AnimName
        );

    public bool IsIntroPlaying =>
        MyAnimComp.Lives() ? IsPlayingAnim(intro_AnimName) : Get<ClipPlayer>()?.IsPlaying(intro_AnimName) == true;

    public void CutIntro()
    {
        if (MyAnimComp.Lives())
            PlayAnim(loopA_AnimName, 0.1f);
        else
            Get<ClipPlayer>()?.CrossFade(loopA_AnimName, 0.1f);
    }

    public void StartExpeditionCinema() => Start(expedition_Loop);

    /// <summary>Blends into another movement, which becomes the one that it returns to.</summary>
    public void AddCinema(string actionName, float fadeLength)
    {
        if (Get<UAnimComponent>() is not { } player)
            return;
        player.defaultActionName = actionName;
        Get<ClipPlayer>()?.CrossFade(actionName, fadeLength);
    }

    void Start(string action)
    {
        if (Get<UAnimComponent>() is { } player)
            player.defaultActionName = action;
        else
            Get<ClipPlayer>()?.Play(action);
        StartPhases();
    }
}
