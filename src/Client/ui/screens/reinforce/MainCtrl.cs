using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Reinforce;

/// <summary>The screen on which a hero learns from others.</summary>
public sealed class MainCtrl : UIScreenCtrl
{
    public ReinforceCtrl reinforceCtrl;

    /// <summary>Where the list of heroes goes.</summary>
    public Widget heroListPlace;

    protected internal override ECommonTopMenuType TopMenu => ECommonTopMenuType.HeroUpgrade;

    protected override IEnumerator SetUp()
    {
        yield return ShowHeroList(heroListPlace);
        var player = Player;
        if (player.currentRiruVivSceneDetail == MISS_KIM_LINK_SCENE_DETAIL.Scene_LeaderBuildUp)
            GetLobbyMenuData().CurrentTargetUnitUID = player.netPlayerData.GetStageTeamData(ETeamArray.Team_1)[
                ETeamSlotType.TeamSlot_Leader
            ];
        if (player.netPlayerData.FindUnitData(GetLobbyMenuData().CurrentTargetUnitUID) is { } hero)
            reinforceCtrl.SetUnit(hero, HeroList!);
        else
            ChangeScene(
                ESceneModeType.Scene_HeroManagement_TeamSetting,
                UGameStatices.CONST_HeroManagement,
                UGameStatices.CONST_LobbySceneName
            );
    }

    public override void ReDrawRunningPlayerResource() => reinforceCtrl.Refresh();
}
