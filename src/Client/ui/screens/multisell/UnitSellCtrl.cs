using System.Collections;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.UnitMultiSell;

/// <summary>The screen that sells up to twenty heroes at once.</summary>
public sealed class UnitSellCtrl : UIScreenCtrl
{
    public UIUnitSellManage unitSellManage;

    /// <summary>Where the list of heroes goes.</summary>
    public Widget heroListPlace;

    protected internal override int TitleKey => TextKey.UnitSell;

    protected override IEnumerator SetUp()
    {
        yield return ShowHeroList(heroListPlace);
        if (HeroList is { } list)
            unitSellManage.MakeContent(list);
    }

    /// <summary>No tutorial begins here.</summary>
    protected override void Run() { }
}
