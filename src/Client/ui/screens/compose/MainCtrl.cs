/*
 * Switches one screen between a lobby and two panels that share a single hero list. OpenContent
 * closes both panels, then shows the lobby or hands the list to the chosen panel, and refreshes
 * the title. Panel is derived from the mode, and its null stands for the lobby.
 */
using System.Collections;
using Kestrin.Client.Units;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Compose;

/// <summary>The screen that turns heroes into other heroes: a choice between two panels, the gauge and the mix.</summary>
public sealed class MainCtrl : UIScreenCtrl
{
    public enum MODE
    {
        Lobby,
        Pioneer,
        Change,
    }

    public SceneObject lobbyRoot;
    public PioneerCtrl pioneerCtrl;
    public ChangeCtrl changeCtrl;
    public Widget heroListPlace;

    public MODE mode { get; private set; }
    public CommonTopMenuCtrl? CommonTopMenuCtrl => TopBar;
    public UIScrollUnitManage? ScrollUnitManage => HeroList;

    protected internal override int TitleKey => TextKey.Compose;
    protected override bool ShowsDiscounts => true;
    protected internal override string? TopMenuTitle => Panel is { } panel ? Tables.GetGameStringTableText(panel.Title) : null;

    ComposePanel? Panel =>
        mode switch
        {
            MODE.Pioneer => pioneerCtrl,
            MODE.Change => changeCtrl,
            _ => null,
        };

    protected override IEnumerator SetUp()
    {
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
        // The list comes first, since OpenContent passes it on to a panel.
        yield return ShowHeroList(heroListPlace);
        OpenContent(MODE.Lobby);
        TopBar?.SetBackBtnEvent(this, OnBtnGoBack);
    }

    public void OpenContent(MODE next)
    {
        // Comes before the rest, because Panel, and with it the lobby's visibility and the title,
        // depends on it.
        mode = next;
        pioneerCtrl.CloseContent();
        changeCtrl.CloseContent();
        lobbyRoot.SetActive(Panel == null);
        if (Panel is { } panel && HeroList is { } list)
        {
            list.ShowUnitScroll(heroListPlace);
            panel.OpenContent(list);
        }
        else
            HeroList?.DisableUnitScroll();
        SetTopMenuName();
    }

    public void SetTopMenuName() => TopBar?.RefreshTitleName();

    public void OnBtnPioneer() => OpenContent(MODE.Pioneer);

    public void OnBtnChange() => OpenContent(MODE.Change);

    public void OnBtnGoBack()
    {
        // From the lobby the button leaves by the top bar. From a panel it returns to the lobby,
        // except during an animation, which must finish first.
        if (Panel == null)
            TopBar?.OnBtnBack();
        else if (!Panel.IsActiveAnim)
            OpenContent(MODE.Lobby);
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        mode = MODE.Lobby;
    }
}
