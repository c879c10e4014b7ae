/*
 * Gives the game's controllers access to one another and leads a game from its setup to its start.
 * Restart runs StateSequence, which resets the parts, fills the board, shows the help if it is
 * due, waits until NextMainSequence reports it closed, and then opens the ready popup, whose clip
 * sets the game running. The flag isSinglePlay parts the launcher's game from the server's one in
 * settings, help and focus. The back key and the way back to the intermission are handled here
 * too.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Festival.Puzzle.Play;

/// <summary>A controller of the game. All of them stand on one object.</summary>
public abstract class PuzzlePart : UIBaseCtrl
{
    /// <summary>
    /// These look the part up on the shared object at each use. The null check is waived, so an
    /// object that lacks one of them fails only where it is first used.
    /// </summary>
    protected MainCtrl Main => Get<MainCtrl>()!;
    protected PlayCtrl playCtrl => Get<PlayCtrl>()!;
    protected BlockCtrl blockCtrl => Get<BlockCtrl>()!;
    protected PoolCtrl poolCtrl => Get<PoolCtrl>()!;
    protected HUDCtrl hudCtrl => Get<HUDCtrl>()!;
    protected PauseMenuCtrl pauseMenuCtrl => Get<PauseMenuCtrl>()!;
    protected ReadyPopupCtrl readyPopupCtrl => Get<ReadyPopupCtrl>()!;
    protected GameOverPopupCtrl gameOverPopupCtrl => Get<GameOverPopupCtrl>()!;

    public bool IsSinglePlay => Main.isSinglePlay;
    /// <summary>
    /// Read through Main each time and not to be kept: Init puts a new record in place for the
    /// server's game.
    /// </summary>
    public PuzzleSettings Settings => Main.CurrentSettings;
}

/// <summary>Sets a game up: one for the server's rewards, or a single one for its own sake while the launcher downloads.</summary>
public sealed class MainCtrl : PuzzlePart
{
    public bool isSinglePlay;
    public Help.MainCtrl? helpPopupCtrl;

    /// <summary>
    /// Set once the first setup is through, so the launcher shows its help only once in this
    /// object's life, however often the game restarts.
    /// </summary>
    bool isSinglePlayFirstGuide;

    public PuzzleSettings CurrentSettings { get; private set; } = new();
    public bool IsHelpShown { get; private set; }

    public override void OnStarted()
    {
        // The launcher's game doesn't start by itself; it waits for a call of Restart.
        if (!isSinglePlay)
            Restart();
    }

    public void Restart() => RestartTask(nameof(StateSequence));

    IEnumerator StateSequence()
    {
        Init();
        blockCtrl.MakeBlock();
        hudCtrl.MakeItemSlot();
        CheckTutorial();
        if (!isSinglePlay)
            UnloadResources();
        // Holds the ready popup back while the help is open. Without help the condition is met
        // from the start.
        yield return Wait.Until(() => !IsHelpShown);
        readyPopupCtrl.Open();
    }

    void Init()
    {
        if (!isSinglePlay)
        {
            AddBlackMask();
            DestroyDontDestroyObject();
            // Must come before the parts' Init, which read the clock's length and the number of
            // lines from the settings.
            CurrentSettings = PuzzleSettings.FromTable();
        }
        blockCtrl.MappingItem();
        hudCtrl.Init();
        playCtrl.Init();
        poolCtrl.Init();
    }

    void CheckTutorial()
    {
        // The launcher goes by its own flag and needs a popup to show; the server's game goes by
        // the saved client data.
        IsHelpShown = isSinglePlay
            ? !isSinglePlayFirstGuide && helpPopupCtrl != null
            : !UClientGameDataUtil.clientData.festivalPuzzleTutorialFinish;
        isSinglePlayFirstGuide = true;
        if (IsHelpShown && isSinglePlay)
            helpPopupCtrl?.Open();
        else if (IsHelpShown)
            Help.MainCtrl.Load(this, InterMission.MainCtrl.HelpResult);
    }

    /// <summary>The help was closed. Nothing is saved unless it was shown: the launcher hides the game before settings are read.</summary>
    public void NextMainSequence()
    {
        if (!IsHelpShown)
            return;
        // Lets the waiting StateSequence go on.
        IsHelpShown = false;
        UClientGameDataUtil.clientData.festivalPuzzleTutorialFinish = true;
        UClientGameDataUtil.SaveClientData();
    }

    public override void Hide()
    {
        // The help is a window of its own and has to be closed along with the game.
        if (IsHelpShown)
            helpPopupCtrl?.CloseWindow();
        base.Hide();
    }

    public void Remove() => World.Destroy(sceneMainRoot);

    public void ReturnToInterMission()
    {
        CommonSceneManager.Instance.ActiveScene(SceneName.PuzzleInterMission);
        Player.loadingToNextSceneMode = ESceneModeType.Scene_FestivalIntermission;
        Player.loadingToNextSceneName = UGameStatices.CONST_FestivalPuzzleInterMission;
        GetLobbyMenuData().DeleteSceneTopStack();
        GetLobbyMenuData().DeleteTopMenuStack();
        // Comes last, since it destroys the root this controller stands under.
        Remove();
    }

    public override void OnFocus(bool focused)
    {
        if (!focused && !isSinglePlay)
            hudCtrl.OnBtnPause();
    }

    /// <summary>There is no top bar here that would take the back key.</summary>
    public override void OnFrame()
    {
        if (!BackKey.IsPressed || BackKey.CloseTopPopup())
            return;
        BackKey.Sound();
        // The order matters: the result outranks the pause menu, and only with neither open does
        // the key pause the game.
        if (gameOverPopupCtrl.root.ActiveSelf)
            gameOverPopupCtrl.OnBtnRetry();
        else if (pauseMenuCtrl.root.ActiveSelf)
            pauseMenuCtrl.OnBtnContinue();
        else
            hudCtrl.OnBtnPause();
    }
}
