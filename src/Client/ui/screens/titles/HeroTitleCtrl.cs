/*
 * Opens the title book for the hero that the lobby menu data names as its target. If that is 0, it
 * goes to hero management instead. A redraw of the resources refreshes the book, which also drops
 * the choice.
 */
using System.Collections;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Titles;

/// <summary>The title book, open for one hero.</summary>
public sealed class HeroTitleCtrl : UIScreenCtrl
{
    public UIUnitTitleManage unitTitleManage;

    protected internal override int TitleKey => TextKey.Title;

    protected override IEnumerator SetUp()
    {
        yield return null;
        if (GetLobbyMenuData().CurrentTargetUnitUID is var hero and not 0)
            unitTitleManage.SetUnitTitle(hero);
        else
            Menus.GoTo(SceneName.HeroManagement1, backTo: SceneName.Lobby);
    }

    public override void ReDrawRunningPlayerResource()
    {
        if (IsActiveScene())
            unitTitleManage.Refresh();
    }
}
