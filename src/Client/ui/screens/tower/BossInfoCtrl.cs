/*
 * Shows the boss of the floor held in Player.selectInfinityTowerFloor and weighs the present team
 * against it. SetBossInfo runs CompareTeam first, because that fills StageEnterTable, which the
 * panel and the quick play popup then read. The buttons lead on through the tower's MainCtrl and
 * do nothing where none is found.
 */
using Kestrin.Client.WorldMap;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.InfinityTower.Popup.MainCtrl;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.InfinityTower;

/// <summary>The boss of the chosen floor. The boss steps of other screens override what concerns the tower.</summary>
public class BossInfoCtrl : WorldMapStageInterMission
{
    public BossPanel bossPanel;
    public Button? quickPlayBtn;

    public UTable_StageEnter? StageEnterTable { get; protected set; }

    MainCtrl? Tower => GetUIBaseChildComponent<MainCtrl>();

    public virtual void SetBossInfo()
    {
        CompareTeam();
        bossPanel.Show(StageEnterTable!, Floors.Theme);
        SetQuickPlayBtn();
    }

    /// <summary>
    /// Quick play is offered only for a stage that is already cleared.
    /// </summary>
    void SetQuickPlayBtn() => quickPlayBtn?.Object.SetActive(Progress.IsClearStage(Floors.ChosenStage));

    /// <summary>Compares the present team with the chosen floor's boss.</summary>
    public void CompareTeam()
    {
        StageEnterTable = Tables.GetStageEnterTable(Floors.ChosenStage)!;
        var team = Player.GetCurrentNetWorkTypeInTeamData();
        // Gives one entry for each slot from 0 to TeamSlot_Max - 1, so the list keeps the order of
        // the slots.
        var slots = Enumerable.Range(0, (int)ETeamSlotType.TeamSlot_Max);
        MakeContents(slots.Select(slot => Player.GetCurrentNetWorkTypeInUnitData(team[slot])).ToList(), StageEnterTable);
    }

    public virtual void OnBtnNextStep()
    {
        Tower?.SetStamina(Player.selectInfinityTowerStamina);
        Tower?.SwapView(INFINITY_TOWER_VIEW.TeamSetting);
    }

    public void OnBtnQuickPlay() => Tower?.popupCtrl.OpenWindow(POPUP_TYPE.QuickPlay, StageEnterTable);

    public override void OnBtnDetailPopup() => Tower?.popupCtrl.powerDetailCtrl.OpenWindow(this);
}
