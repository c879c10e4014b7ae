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

    /// <summary>The tag slot that a tutorial points at, and its mark.</summary>
    public SceneObject tutorialChain,
        tutorialChainSpot;

    protected internal override int TitleKey => TextKey.Heroes;

    protected override IEnumerator SetUp()
    {
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
        var isOwn = Player.currentNetworkType == EUnitNetworkType.Player;
        foreach (var shown in objects_FriendDisable)
            shown.SetActive(isOwn);

        teamManage.Init();
        yield return ShowHeroList(teamManage.listPlace);
        var (target, slot) = GetLobbyMenuData().TakeTargetUnit();
        if (HeroList is not { } list)
            yield break;
        teamManage.InitUnitScrollManage(list);
        teamManage.InitTeamSettinManage(target, slot);
    }

    /// <summary>Copies the tag slot, marked, into a tutorial's zone, at the place where it stands on the screen.</summary>
    public SceneObject? CoptyChainUnitTutorialSlot(SceneObject zone)
    {
        tutorialChainSpot.SetActive(true);
        if (AddTemplateChild(zone, tutorialChain, GetRootInLocalPosition(tutorialChain)) is not { } copy)
            return null;
        ChangeLayerChild(copy, "Tutorial");
        return copy;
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
        if (IsActiveScene() && HeroList?.GetAllScrollItems().Count != Player.GetCurrentNetWorkTypeInUnitDatas().Count)
            Restart();
    }
}
