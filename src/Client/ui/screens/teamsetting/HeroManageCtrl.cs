using System.Collections;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.TeamSetting;

/// <summary>The team screen: the hero list and the team editor.</summary>
public sealed class HeroManageCtrl : UIScreenCtrl
{
    public UITeamSettingManage teamManage;

    /// <summary>Hidden while a friend's account is shown.</summary>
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

    /// <summary>
    /// Rebuilds the screen only when the number of heroes has changed, so that other changes keep the list's position.
    /// </summary>
    public override void ReDrawRunningPlayerResource()
    {
        if (IsActiveScene() && HeroList?.Heroes.Count != Player.GetCurrentNetWorkTypeInUnitDatas().Count)
            Restart();
    }
}
