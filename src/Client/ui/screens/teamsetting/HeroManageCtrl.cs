using System.Collections;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.TeamSetting;

/// <summary>All heroes, and the teams that are made of them.</summary>
public sealed class HeroManageCtrl : UIScreenCtrl
{
    public UITeamSettingManage teamManage;

    /// <summary>What a visitor has no use for.</summary>
    public SceneObject[] objects_FriendDisable;

    protected internal override ECommonTopMenuType TopMenu => ECommonTopMenuType.HeroManagement1;

    protected override IEnumerator SetUp()
    {
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
        var isOwn = Player.currentNetworkType == EUnitNetworkType.Player;
        foreach (var shown in objects_FriendDisable)
            shown.SetActive(isOwn);

        yield return ShowHeroList(teamManage.listPlace);
        // What another screen has chosen counts once.
        var data = GetLobbyMenuData();
        var target = data.CurrentTargetUnitUID;
        data.CurrentTargetUnitUID = 0;
        data.CurrentSlotType = ETeamSlotType.TeamSlot_INVALID;
        if (HeroList is not { } list)
            yield break;
        teamManage.InitTeamSettinManage(list, target);
    }

    protected override void Run()
    {
        if (TutorialCheck() || Player.isTutorialRunning)
            HeroList?.SortTutorialType(Player.currentTutorialID);
    }

    /// <summary>When heroes have come or gone. Any other change must not throw the player out of the list.</summary>
    public override void ReDrawRunningPlayerResource()
    {
        if (IsActiveScene() && HeroList?.Heroes.Count != Player.GetCurrentNetWorkTypeInUnitDatas().Count)
            Restart();
    }
}
