using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>The one guide mission to do now: the button leads to where it is done, or claims what it brings.</summary>
public sealed class GuideMissionSimpleCtrl : UIBaseCtrl, ITakesAnswer<GuideAchieveRes>
{
    public SceneObject panel;
    public Button selectBtn;
    public Label descLabel,
        countLabel;
    public ProgressBar progressBar;
    public UIItemStatInform reward;

    /// <summary>Something can be claimed.</summary>
    public SceneObject newMark;

    _ACHIEVE_INFO? currentInfo;
    UTable_Achieve? currentAchieveTable;

    public override void OnCreated()
    {
        panel.SetActive(false);
        selectBtn.Clicked.Set(OnBtnSelect);
    }

    public void Take(GuideAchieveRes answer)
    {
        currentInfo = answer
            .GuideAchieveList.OrderBy(info => info.achieveId)
            .FirstOrDefault(info => info.progressType != (byte)eAchieveType.ACHIEVE_TYPE_CLEAR);
        currentAchieveTable = currentInfo == null ? null : Tables.GetAchieveTable(currentInfo.achieveId);
        panel.SetActive(currentAchieveTable != null);
        if (currentInfo == null || currentAchieveTable is not { } row)
            return;
        var done = Math.Min(currentInfo.qty, row.achieve_qty);
        descLabel.Text = Tables.GetGameStringTableText(row.achieve_name);
        countLabel.Text = $"{done:N0}/{row.achieve_qty:N0}";
        progressBar.Value = row.achieve_qty == 0 ? 1 : (float)done / row.achieve_qty;
        reward.SetItemStat((eTableType)row.achieve_reward_type, row.achieve_reward_id, row.achieve_reward_count);
        newMark.SetActive(IsReady);
    }

    bool IsReady => currentInfo != null && currentAchieveTable != null && currentInfo.qty >= currentAchieveTable.achieve_qty;

    /// <summary>The lobby and the world map each ask the server for their own panel.</summary>
    void Refresh()
    {
        Get<ServerCheckCtrl>()?.RequestExtern(Packet.GuideAchieveReq);
        Get<WorldMap.MainCtrl>()?.RequestGuideMissionExtern();
    }

    void OnBtnSelect()
    {
        if (Player.isTutorialRunning || currentAchieveTable is not { } row)
            return;
        if (IsReady)
        {
            GetUIBaseChildComponent<UISystemMessage_AchiveFullScreen>()?.ShowFullScreen(row, Refresh);
            return;
        }
        SetLinkToScene(row.operator_short_cut, row.operator_short_cut_detail);
        SetLinkToSceneDetail();
        if (row.operator_short_cut_stage != 0)
            Player.linkStageTableID = row.operator_short_cut_stage;
        if (linkToScene != ESceneModeType.Scene_None)
            ChangeScene(linkToScene, GetConstSceneName(), UGameStatices.CONST_LobbySceneName);
    }
}
