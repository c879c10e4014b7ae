using System.Collections;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.ClassUp;

/// <summary>The class-up screen: a hero at its maximum level gains a grade by consuming heroes of its present one.</summary>
public sealed class MainCtrl : UIScreenCtrl
{
    public ClassUpCtrl classUpCtrl;

    /// <summary>Where the list of heroes goes.</summary>
    public Widget heroListPlace;

    protected internal override int TitleKey => TextKey.ClassUp;
    protected override bool ShowsDiscounts => true;

    protected override IEnumerator SetUp()
    {
        yield return ShowHeroList(heroListPlace);
        if (HeroList is { } list)
            classUpCtrl.InitUnitScrollManage(list);
        classUpCtrl.SetUnit(GetLobbyMenuData().CurrentTargetUnitUID);
    }

    protected override void Run()
    {
        if (TutorialCheck())
            HeroList?.SortTutorialType(Player.currentTutorialID);
    }

    public override void ReDrawRunningPlayerResource() => classUpCtrl.CalcurateReinforceCost();
}
