/*
 * Prepares the reinforce panel for the chosen hero and redraws it through
 * ReDrawRunningPlayerResource. SetUp must hand over the hero list before it calls SetUnit, which
 * fills that list.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Reinforce;

/// <summary>The reinforce screen: a hero gains experience by consuming other heroes.</summary>
public sealed class MainCtrl : UIScreenCtrl
{
    public ReinforceCtrl reinforceCtrl;

    /// <summary>Where the list of heroes goes.</summary>
    public Widget heroListPlace;

    protected internal override int TitleKey => TextKey.Reinforce;
    protected override bool ShowsDiscounts => true;

    protected override IEnumerator SetUp()
    {
        yield return ShowHeroList(heroListPlace);
        var menuData = GetLobbyMenuData();
        // Comes before CurrentTargetUnitUID is read below, so that a link to the leader can still
        // set the target.
        if (Player.currentRiruVivSceneDetail == MISS_KIM_LINK_SCENE_DETAIL.Scene_LeaderBuildUp)
            menuData.LinkToLeader();
        if (HeroList is { } list)
            reinforceCtrl.InitUnitScrollManage(list);
        reinforceCtrl.SetUnit(menuData.CurrentTargetUnitUID);
    }

    protected override void Run()
    {
        if (TutorialCheck())
            HeroList?.SortTutorialType(Player.currentTutorialID);
    }

    public override void ReDrawRunningPlayerResource() => reinforceCtrl.Refresh();
}
