using System.Collections;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.GoAndStop.OutGame;

/// <summary>Before a run of the festival's waves: the teams that will relieve each other, the price, and the start.</summary>
public sealed class MainCtrl : UIScreenCtrl
{
    /// <summary>The stage whose rewards stand for all waves, and the one that a request to start must name.</summary>
    const int PreviewStage = 600001,
        RequestedStage = 10011;

    public Label startCostLabel,
        waveCountLabel;
    public Button startReadBtn;
    public Widget heroListPlace;
    public RegUnitListCtrl regUnitListCtrl;
    public UnitListCtrl unitListCtrl;
    public RewardsInfoCtrl rewardsInfoCtrl;

    int logBefGold;

    /// <summary>The request to start is on its way.</summary>
    bool isStarting;

    /// <summary>Nothing while the server hasn't answered: then no team is open and no run can begin.</summary>
    public StageWaveInitRes? StageWaveInitRes { get; private set; }

    /// <summary>Heroes who have raised the first wave, and can't be put into a team by hand.</summary>
    public List<long> UsedUnitNoList => StageWaveInitRes?.UseUnitNos ?? [];

    protected internal override int TitleKey => TextKey.CarollName;
    protected override SceneName? UsualWayBack => SceneName.WorldMap;

    static int Gold => Player.playerWallet.GetUserReource(EWalletType.Gold);

    protected override IEnumerator SetUp()
    {
        yield return UGameProtocol.instance.RequestGoAndStopInterMissionInit(
            OnResponseServerDataSuccess,
            OnResponseServerDataFail
        );
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.captinJackLobbyID, isLoop: true);
        yield return ShowHeroList(heroListPlace, ESceneType.GoAndStop);
        Player.ResetGoAndStopVar();
        UpdateCost();
        UpdateWaveCount(StageWaveInitRes?.WaveCount ?? 1, waveCountLabel, 0);
        regUnitListCtrl.MakeSlot();
        unitListCtrl.ShowUnitList();
    }

    public void OnResponseServerDataSuccess(object answer) => StageWaveInitRes = (StageWaveInitRes)answer;

    public void OnResponseServerDataFail() => StageWaveInitRes = null;

    public override void OnDisabled()
    {
        base.OnDisabled();
        logBefGold = 0;
        isStarting = false;
        StageWaveInitRes = null;
    }

    public void UpdateCost()
    {
        startReadBtn.IsEnabled = StageWaveInitRes != null;
        startCostLabel.Text = StageWaveInitRes?.EntryGold switch
        {
            null => "-",
            0 => Tables.GetGameStringTableText(TextKey.Free),
            var gold => $"{gold:N0}",
        };
    }

    public void UpdateWaveCount(int count, Label label, int startCount) =>
        StartTask(CountUp(startCount, count, 0.8, wave => UpdateWaveCountDirect(wave, label)));

    public static void UpdateWaveCountDirect(int count, Label label) => label.Text = $"{count:00}";

    public void OnBtnRewardsInfo() => rewardsInfoCtrl.OpenWindow(PreviewStage);

    // --- the start ---

    /// <summary>A locked team may hold heroes that another account has saved on this device; the server would refuse it.</summary>
    IEnumerable<RegSlotSpec> EnteredTeams => regUnitListCtrl.regSlotSpecList.Where(team => !team.IsEmptySlot() && !team.IsLock());

    public Dictionary<byte, List<long>> GetTeamUnitData() =>
        EnteredTeams.Index().ToDictionary(team => (byte)team.Index, team => team.Item.GetUnitNoList());

    public Dictionary<int, UNetworkTeamData> GetEnterTeamData() =>
        EnteredTeams.Index().ToDictionary(team => team.Index, team => team.Item.GetTeam());

    public bool IsEmprtLeader() => EnteredTeams.Any(team => team.IsEmptyLeader());

    public void OnStartGame()
    {
        if (StageWaveInitRes == null || isStarting)
            return;
        if (Gold < StageWaveInitRes.EntryGold)
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideGoldCharge);
        else if (!EnteredTeams.Any())
            UISystemDialog.ShowSlideMessage(TextKey.Err_Unit_Reg);
        else if (IsEmprtLeader())
            UISystemDialog.ShowSlideMessage(TextKey.Error_NotSetLeader);
        else
        {
            logBefGold = Gold;
            isStarting = true;
            UGameProtocol.instance.RequestGoAndStopStageEnter(
                answer => OnSuccessEnterStage((StageWaveStartRes)answer),
                OnFailedEnterStage,
                GetTeamUnitData(),
                RequestedStage
            );
        }
    }

    public void OnFailedEnterStage(object code) => isStarting = false;

    public void OnSuccessEnterStage(StageWaveStartRes start)
    {
        Player.ResetGoAndStopVar();
        Player.goAndStopStageToken = start.szToken;
        Player.currentWaveCount = start.WaveCount;
        Player.goAndStopJackPotMultipleValue = WaveRun.NoJackpot;
        Player.isPlayingGoAndStopBGM = false;
        ABGMModuleComponent.instance?.OnStopBGM(isImmedStop: true);
        Player.goAndStopWaveHistory.AddRange(start.WaveHistory);
        Player.goAndStopWaveHistoryDescOnly.AddRange(start.WaveHistory);
        foreach (var (index, team) in GetEnterTeamData())
            Player.goAndStopEnterTeamDic[index] = team;
        regUnitListCtrl.Save();
        DestroyDontDestroyObject();
        // A friend who was chosen for a stage would take a place in every team.
        Player.joinFriendUnitData.ClearFollowInfo();
        if (WaveRun.DrawScene() is not { } zone)
            return;
        Player.playerSceneData.firstStageSceneTableID = zone.id;
        Player.playerSceneData.stageGroupID = Tables.GetStageAttributeTable(zone.id)?.stage_group_id ?? 0;
        WaveReports.RunStart(logBefGold);
        Player.SetLoadingToNextScene(ESceneModeType.Scene_InGameGoAndStop, zone.scene_file);
        Hide();
    }
}
