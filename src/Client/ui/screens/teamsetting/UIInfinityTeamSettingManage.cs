using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.TeamSetting;

/// <summary>The team editor of the tower. Its screen sets the floor's stage as <see cref="UITeamSettingManage.StageID"/>.</summary>
public sealed class UIInfinityTeamSettingManage : UITeamSettingManage
{
    /// <summary>The tower's page of the statistics.</summary>
    const int TowerStatistics = 2;

    /// <summary>The tower opens on the same step again when the player comes back.</summary>
    static void RememberView() =>
        GetLobbyMenuData().infinityTowerView =
            World.Find<InfinityTower.MainCtrl>()?.currentViewType ?? INFINITY_TOWER_VIEW.TeamSetting;

    protected override ESceneType ListScene => ESceneType.InfinityTower;

    protected override void ChangeUnitInformScene(long unitNo)
    {
        RememberView();
        base.ChangeUnitInformScene(unitNo);
    }

    public override void OnBtnGoToStore()
    {
        RememberView();
        base.OnBtnGoToStore();
    }

    public override void OnUnitSellBtn()
    {
        RememberView();
        base.OnUnitSellBtn();
    }

    public void OnBtnGotoStatistics()
    {
        RememberView();
        var floor = Tables.GetContentsStatisticsTableList(TowerStatistics).Find(row => row.stage_id == StageID);
        Player.goToStatisticsType = TowerStatistics;
        Player.goToStatisticsSubTypeMiddle = floor?.middle ?? 0;
        Player.goToStatisticsSubTypeBottom = floor?.bottom ?? 0;
        Menus.GoTo(SceneName.Statistics);
    }
}
