using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Festival.Puzzle.Play;

public sealed class PauseMenuCtrl : PuzzlePart
{
    public SceneObject root;

    public void Open()
    {
        if (!gameOverPopupCtrl.root.ActiveSelf && !readyPopupCtrl.root.ActiveSelf && !Main.IsHelpShown)
            root.SetActive(true);
    }

    /// <summary>The board is shuffled, so that a pause is no time to think.</summary>
    public void OnBtnContinue()
    {
        root.SetActive(false);
        blockCtrl.ShuffleBlock();
        hudCtrl.ResetGuide();
        playCtrl.CurrentGameState = PlayCtrl.GAME_STATE.Running;
    }

    /// <summary>No result is sent. The launcher has nowhere to go, so its game begins anew.</summary>
    public void OnBtnGiveUp()
    {
        root.SetActive(false);
        if (IsSinglePlay)
            Main.Restart();
        else
            Main.ReturnToInterMission();
    }
}

/// <summary>"Ready? Go!" The clip's last event starts the game.</summary>
public sealed class ReadyPopupCtrl : PuzzlePart
{
    const string ANI_NAME = "UI_Animation_Festival_Puzzle(Start)";

    public SceneObject root;
    public ClipPlayer aniRoot;

    public void Open()
    {
        root.SetActive(true);
        aniRoot.Object.SetActive(false);
        CallLater(nameof(DelayOpen), 1);
    }

    public void DelayOpen()
    {
        aniRoot.Object.SetActive(true);
        aniRoot.Replay(ANI_NAME);
    }
}

/// <summary>Takes the events of the clip before a game.</summary>
public sealed class ReadyStartCloseEvent : Component
{
    public SceneObject root;
    public PlayCtrl playCtrl;

    public void ReadySound() => PuzzleSounds.Play(ESoundID.Puzzle_01);

    public void StartSound() => PuzzleSounds.Play(ESoundID.Puzzle_02);

    public void Close()
    {
        root.SetActive(false);
        playCtrl.CurrentGameState = PlayCtrl.GAME_STATE.Running;
    }
}

/// <summary>Says for a second what a bomb costs.</summary>
public sealed class TimeBoomPopupCtrl : PuzzlePart
{
    public SceneObject root;
    public Label timeLabel;

    public bool IsShown => root.ActiveSelf;

    public void Open()
    {
        root.SetActive(true);
        timeLabel.Text = $"-{Settings.timeBreakingCount}sec";
        CallLater(nameof(CloseWindow), 1);
    }

    public void CloseWindow() => root.SetActive(false);
}
