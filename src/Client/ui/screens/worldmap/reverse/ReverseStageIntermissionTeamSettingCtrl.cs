/*
 * Fits the shared team step to stages on the map's back, where the slot's theme group number, read
 * as a stage kind, decides which buttons appear. MakeContents lets the base step fill itself
 * first, then replaces the backdrop, switches the buttons and sizes the boss's stars. The
 * overrides give the base step its friend window, its filter for statistics pages and the place
 * where the current step is remembered for the way back.
 */
using Kestrin.Client.WorldMap.Popup;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Client.WorldMap.StageInfoBase;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WorldMap;

/// <summary>The team step of the map's back. The kind of stage decides which side roads it offers.</summary>
public sealed class ReverseStageIntermissionTeamSettingCtrl : StageTeamStep
{
    const int AllStars = 3;

    public ReverseStageIntermissionCtrl steps;
    public Button quickPlayBtn;

    /// <summary>These stages lie in no realm.</summary>
    public Picture background;

    /// <summary>Repeats a star; its width says how often.</summary>
    public Sprite gradeSprite;
    public int starWidth = 26;

    public override EAdventureType AdventureType => EAdventureType.ReverseMode;

    protected override StageReadyFriendSettingCtrl FriendStep => steps.friendCtrl;

    protected override int StatisticsType => 3;

    REVERSE_STAGE_TYPE Kind => (REVERSE_STAGE_TYPE)selectStageSlot.themaGroupID;

    public override void MakeContents(StageInfoBase stageSlot)
    {
        base.MakeContents(stageSlot);
        backgroundTexture.Picture = background;
        var isRegular = Kind is REVERSE_STAGE_TYPE.Week or REVERSE_STAGE_TYPE.Giant;
        var stars = UGameStatices.GetStageClearRankCount(Realms.GetSelectStageClearTypeData(stageSlot.StageID));
        goToRankBtn?.Object.SetActive(Kind == REVERSE_STAGE_TYPE.Advent);
        statisticsBtn?.Object.SetActive(isRegular);
        autoPlayBtn.Object.SetActive(isRegular && Progress.IsClearStage(stageSlot.StageID));
        // The pattern's "or" binds tighter than the &&, so Week and Event stages both need the
        // full three stars; a Week stage with two stars hides the button.
        quickPlayBtn.Object.SetActive(Kind is REVERSE_STAGE_TYPE.Week or REVERSE_STAGE_TYPE.Event && stars == AllStars);
        var boss = Tables.GetMonsterTable(stageSlot.StageEnterTable!.boss_mon_id);
        // A missing boss or unit row counts as grade 0 and gives no width. Grade 5 at the default
        // 26 gives 130, which is five stars.
        gradeSprite.Width = (Tables.GetUnitTable(boss?.unit_id ?? 0)?.grade ?? 0) * starWidth;
    }

    public override string GetTitleName() => selectStageSlot.StageEnterTable!.GetStageNameGrade();

    /// <summary>
    /// Giant pages are matched to the exact stage, while other kinds keep the base rule.
    /// </summary>
    protected override bool IsStatisticsPage(UTable_ContentsStatistics page) =>
        Kind == REVERSE_STAGE_TYPE.Giant ? page.stage_id == selectStageSlot.StageID : base.IsStatisticsPage(page);

    protected override void OpenFriendStep() => steps.OpenWindow(INTERMISSION_STEP.FriendSetting, selectStageSlot);

    protected override void RememberStep() => Player.reverseStageIntermissionStep = steps.currentStep;

    public void OnBtnQuickPlay() => Popups.OpenWindow(POPUP_TYPE.QuickPlay, selectStageSlot);
}
