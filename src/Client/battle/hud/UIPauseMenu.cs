/*
 * Prepares the window of a paused battle and keeps its clock. PostAwake points the buttons at the
 * running battle and, when that battle has no time limit, has ShowStage write the stage's name and
 * conditions. The clock has two sources that meet in ShowTime: UpdateFlowTime takes the saved play
 * time when called, and OnFrame measures real time for battles with a limit. OfStage picks which
 * of the scene's menus suits the current stage.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>The window of a paused battle. The controller shows and hides it, and its buttons lead there.</summary>
public sealed class UIPauseMenu : Component
{
    /// <summary>
    /// The position here is also the index into clearTypeDescLabels and clearTypeRankSprite, so the
    /// order must match theirs.
    /// </summary>
    static readonly STAGE_CLEAR_TYPE_ORDER[] conditions =
    [
        STAGE_CLEAR_TYPE_ORDER.First,
        STAGE_CLEAR_TYPE_ORDER.Second,
        STAGE_CLEAR_TYPE_ORDER.Third,
    ];

    public Label? stageName,
        flowTime,
        quitLabel;

    /// <summary>With the time's picture.</summary>
    public SceneObject? flowRoot;

    // The stage's three conditions, and the stars of those that were met before.
    public string clearTypeRankSpriteNameNormal = "",
        clearTypeRankSpriteNameReverse = "";
    /// <summary>
    /// Used only if it has at least as many entries as there are conditions; a shorter array is
    /// skipped whole, not partly filled. The labels follow the same rule on their own.
    /// </summary>
    public Sprite[] clearTypeRankSprite = [];
    public Label[] clearTypeDescLabels = [];

    public bool IsShow
    {
        get => Object.ActiveSelf;
        set => Object.SetActive(value);
    }

    /// <summary>For a stage: a menu with its three conditions, or a guild raid's with the clock.</summary>
    public static UIPauseMenu? OfStage(UGamePlayUILinkObject scene) =>
        UGameStatices.UseStageClearType(Player.playerSceneData.firstStageSceneTableID) ? scene.uiPauseMenuWithClearType
        : StageResult.IsGuildRaid ? scene.uiPauseMenuGuildRaid
        : scene.uiPauseMenu;

    public void PostAwake()
    {
        if (UGameplayInfo.instance is not { } battle)
            return;
        WireButtons(battle);
        // A battle with a limit gets no stage texts; OnFrame runs its clock instead.
        if (battle.LongestMinutes == null)
            ShowStage(Player.playerSceneData.firstStageSceneTableID);
    }

    void WireButtons(UGameplayInfo battle)
    {
        if (UGamePlayUILinkObject.Instance is { } scene)
        {
            // The scene has two pause buttons. With two parties buttonPauseMenu is hidden and
            // buttonPauseMenuPVP opens the menu; otherwise it is the other way round.
            var hasTwoParties = battle.Kind.HasTwoParties;
            (hasTwoParties ? scene.buttonPauseMenu : scene.buttonPauseMenuPVP)?.Object.SetActive(false);
            (hasTwoParties ? scene.buttonPauseMenuPVP : scene.buttonPauseMenu)?.Clicked.Set(battle.OnShowPauseMenu);
        }
        Wire("Button (Continue)", battle.OnContinueGameplay);
        Wire("Button (Quit)", battle.OnUserGiveupGameplay);
        Wire("Button (Option)", battle.OnGameOption);
    }

    /// <summary>
    /// Finds the button by its name in the scene. If the name isn't found, nothing is wired and no
    /// error is raised, so renaming a button there must be matched here.
    /// </summary>
    void Wire(string button, Action action) => Object.FindBelow(button)?.Get<Button>()?.Clicked.Set(action);

    void ShowStage(int stage)
    {
        if (Tables.GetStageEnterTable(stage) is not { } row)
            return;
        stageName?.Text = row.GetStageNameGrade();
        // A stage without conditions gets its name and nothing more.
        if (!UGameStatices.UseStageClearType(stage))
            return;
        var star = UGameStatices.IsReverseStageType(stage, true) ? clearTypeRankSpriteNameReverse : clearTypeRankSpriteNameNormal;
        foreach (var (i, condition) in conditions.Index())
        {
            if (clearTypeDescLabels.Length >= conditions.Length)
                clearTypeDescLabels[i].Text = row.GetStageClearTypeDesc(condition);
            if (clearTypeRankSprite.Length < conditions.Length)
                continue;
            clearTypeRankSprite[i].Object.SetActive(Player.playerSceneData.selectStageClearTypeData.HasFlag(condition));
            if (star != "")
                clearTypeRankSprite[i].SpriteName = star;
        }
    }

    public void UpdateFlowTime()
    {
        if (UInGamePlayerData.instance is { saveFlowInGameplayTime: var time })
            ShowTime(time.Minute, time.Second);
    }

    /// <summary>A guild's battles have a limit in real time, which no pause stops.</summary>
    public override void OnFrame()
    {
        if (UGameplayInfo.instance?.LongestMinutes is not { } limit)
            return;
        var elapsed = Clock.UtcNow - Player.playerSceneData.ingameStartDateTime;
        // A limit below 1 leaves the clock blank. With a limit of 10, 3 minutes 7 seconds shows as
        // 3:07, and from the tenth minute on the clock stands at 10:00.
        if (limit < 1)
            flowTime?.Text = "";
        else if (elapsed.TotalMinutes < limit)
            ShowTime(elapsed.Minutes, elapsed.Seconds);
        else
            ShowTime(limit, 0);
    }

    void ShowTime(int minutes, int seconds) => flowTime?.Text = $"{minutes:0}:{seconds:00}";
}
