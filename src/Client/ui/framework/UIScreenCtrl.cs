using System.Collections;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>
/// A whole screen of the menus. Its scene, called as in <see cref="SceneName"/>, is loaded once and stays, hidden, until
/// <see cref="CommonSceneManager"/> shows it.
/// </summary>
public abstract class UIScreenCtrl : UIBaseCtrl
{
    bool showsHeroList;

    /// <summary>The title in the bar above, as a <see cref="TextKey"/>.</summary>
    protected internal abstract int TitleKey { get; }

    /// <summary>What the bar above shows. Its values are the titles' texts, so a new screen needs no member there.</summary>
    protected internal ECommonTopMenuType TopMenu => (ECommonTopMenuType)TitleKey;

    /// <summary>In place of the usual title or currency; <see cref="CommonTopMenuCtrl.RefreshTopMenuItems"/> asks anew.</summary>
    protected internal virtual string? TopMenuTitle => null;
    protected internal virtual CommonTopMenuCtrl.HONOR_FRIEND_TYPE? TopMenuCurrency => null;

    /// <summary>Where back leads when the way here is unknown, as after some battles; from there it leads to the lobby.</summary>
    protected virtual SceneName? UsualWayBack => null;

    /// <summary>The screen's prices depend on the day's events. It is redrawn when new ones have come.</summary>
    protected virtual bool ShowsDiscounts => false;

    /// <summary>
    /// Runs each time the screen is shown, under the black mask: <c>yield return</c> what it waits for. Hiding the screen ends it.
    /// </summary>
    protected abstract IEnumerator SetUp();

    /// <summary>The screen is set up and the mask lifts. A tutorial that is due begins here.</summary>
    protected virtual void Run() => TutorialCheck();

    public override void OnCreated()
    {
        var root = sceneMainRoot.Alive() ?? Object.Root;
        sceneMainRoot = root;
        if (Enum.TryParse<SceneName>(root.Scene?.Name, ignoreCase: true, out var name))
            CommonSceneManager.Instance.RegisterMainCtrl(name, this);
        World.KeepOverLoads(root);
        foreach (var o in dependenceObjects)
        {
            if (!o.Lives())
                continue;
            o.Name = $"[{root.Name}] {o.Name}";
            World.KeepOverLoads(o);
        }
        Hide();
    }

    public override void Active()
    {
        var data = GetLobbyMenuData();
        if (UsualWayBack is { } back && data.SceneStack.Count == 0)
        {
            data.AddSceneStack($"{SceneName.Lobby}");
            data.AddSceneStack($"{back}");
        }
        base.Active();
        AddBlackMask();
        Restart();
    }

    /// <summary>Sets the screen up anew. There is never more than one set-up under way.</summary>
    protected void Restart() => RestartTask(nameof(StateSequence));

    IEnumerator StateSequence()
    {
        var isSetUp = false;
        try
        {
            if (World.FindByTag(UGameStatices.CONST_TAG_CommonTopMenu) == null)
                yield return OpenWindowScene(UGameStatices.CONST_CommonMenuTop, UGameStatices.CONST_TAG_CommonTopMenu);
            TopBar?.ChangeTopMenu(TopMenu, true);
            // The scene that presents new heroes has hidden it.
            TopBar?.SetCameraShow(true);
            yield return SetUp();
            isSetUp = true;
        }
        finally
        {
            if (isSetUp)
                UnloadResources();
            else
                LiftMasks();
        }
        // The set-up may have led on to another screen.
        if (!IsActiveScene())
            yield break;
        Run();
        if (ShowsDiscounts)
            yield return Growth.DailyEvents.Watch();
    }

    /// <summary>Shows the shared hero list at this place of the screen; the caller then fills it.</summary>
    protected IEnumerator ShowHeroList(Widget place, ESceneType scene = ESceneType.None)
    {
        if (HeroList == null)
            yield return OpenWindowScene(UGameStatices.CONST_UnitScrollView, UGameStatices.CONST_TAG_UnitScrollView);
        HeroList?.ShowUnitScroll(place, scene);
        showsHeroList = true;
    }

    /// <summary>Hides the shared hero list together with the screen that has shown it.</summary>
    public override void OnDisabled()
    {
        if (showsHeroList)
            HeroList?.DisableUnitScroll();
        showsHeroList = false;
    }

    protected UIScrollUnitManage? HeroList => GetUIBaseChildComponent<UIScrollUnitManage>();

    protected CommonTopMenuCtrl? TopBar => GetUIBaseChildComponent<CommonTopMenuCtrl>();
}
