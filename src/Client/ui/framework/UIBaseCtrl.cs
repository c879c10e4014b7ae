using System.Collections;
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// The base of all menu controllers: a whole screen, a popup, the slot of a list. A screen has a root, and may have objects
/// outside it that are shown and hidden with it.
/// </summary>
public abstract partial class UIBaseCtrl : Component
{
    readonly Dictionary<Type, Component> hasFindChildComponentCtrlList = [];

    public SceneObject? sceneMainRoot;

    /// <summary>What belongs to the screen and stands outside its root: cameras, backgrounds, figures.</summary>
    public SceneObject?[] dependenceObjects = [];

    IEnumerable<SceneObject> Objects
    {
        get
        {
            if (sceneMainRoot.Lives())
                yield return sceneMainRoot;
            foreach (var o in dependenceObjects)
                if (o.Lives())
                    yield return o;
        }
    }

    public bool IsActiveScene() => sceneMainRoot.Lives() && sceneMainRoot.ActiveInHierarchy;

    public virtual void Active() => Show(true);

    public virtual void Hide() => Show(false);

    void Show(bool on)
    {
        foreach (var o in Objects)
            o.SetActive(on);
    }

    public virtual void DestorySceneAndDependence()
    {
        foreach (var o in Objects)
            World.Destroy(o);
    }

    /// <summary>For what a screen or window has to put away when it is taken off the back stack.</summary>
    public virtual void DeleteScene() { }

    /// <summary>Gives the lobby its own light back, after another scene has changed it.</summary>
    public static void LightmapDataReconnect() => Player.lobbyLightmapData.Alive()?.TakeOver();

    /// <summary>The wallet or something else that several screens show has changed.</summary>
    public virtual void ReDrawRunningPlayerResource() { }

    public static void RunningSceneInPlayerResourceUpdate()
    {
        foreach (var ctrl in World.FindAll<UIBaseCtrl>())
            ctrl.ReDrawRunningPlayerResource();
    }

    /// <summary>The open popup that lies on top: one of the system's, or else the one that was opened last.</summary>
    public static UIBasePopupCtrl? GetActivePopup() =>
        World
            .FindAll<UIBasePopupCtrl>()
            .Where(popup => popup.IsActivePopup())
            .MaxBy(popup => (popup.CoversEverything, popup.activePopupID));

    /// <summary>
    /// The first one anywhere in the scenes, not only below; once found it is known to this controller, also while it is hidden.
    /// </summary>
    public T? GetUIBaseChildComponent<T>()
        where T : Component
    {
        if (hasFindChildComponentCtrlList.GetValueOrDefault(typeof(T)).Alive() is T known)
            return known;
        if (World.Find<T>() is not { } found)
            return null;
        hasFindChildComponentCtrlList[typeof(T)] = found;
        return found;
    }

    public void DeleteHasFindChild() => hasFindChildComponentCtrlList.Clear();

    public static void ChangeLayerChild(SceneObject inparent, string inLayerName) =>
        ChangeLayerChild(inparent, Layers.Named(inLayerName));

    public static void ChangeLayerChild(SceneObject inparent, int inLayerNo) => inparent.SetLayerBelow(inLayerNo);

    [Obsolete(Uncalled.SoFar)]
    public static void ChangeRootDepth(SceneObject inRoot, int inDepth)
    {
        foreach (var panel in inRoot.AllBelow<Panel>())
            panel.Depth = inDepth;
        if (inRoot.Below<Camera>() is { } camera)
            camera.Depth = inDepth;
    }

    /// <summary>Scrolls until the target stands at this share of the view's height, or the list is at its end.</summary>
    public static void SetScrollViewSortOnTop(ScrollView? inScrollView, SceneObject? inTargetObject, float inTopPositionPercent)
    {
        if (!inScrollView.Lives() || inScrollView.Panel is not { } panel || !inTargetObject.Lives())
            return;
        var at = panel.Transform.FromWorld(inTargetObject.Transform.Position);
        var place = panel.Transform.LocalPosition;
        var way = inScrollView.Within(new Vector2(-at.X - place.X, panel.ViewSize.Y * inTopPositionPercent - at.Y - place.Y));
        SpringPanel.Begin(panel.Object, place + new Vector3(way, 0), 6);
    }

    /// <summary>Where an object stands on its page, counted from the middle of the screen.</summary>
    public static Vector3 GetRootInLocalPosition(SceneObject inObject) =>
        inObject.Root.Transform.FromWorld(inObject.Transform.Position);

    public static SceneObject? AddTemplateChild(SceneObject? inParent, SceneObject? inTemplate, Vector3 inPosition)
    {
        if (!inParent.Lives() || !inTemplate.Lives())
            return null;
        var child = UGameStatices.AddWidgetChild(inParent, inTemplate);
        child.Transform.LocalPosition = inPosition;
        return child;
    }

    /// <summary>Puts a text of the tables on one line. Other backslashes than those of line breaks are dropped.</summary>
    public static string ReplaceNewLineToWhithSpace(string inStr) => inStr.Replace(@"\n", " ").Replace(@"\", "");

    /// <summary>Shops ask this before a purchase. Guests may buy like everybody else, so nothing has to be confirmed.</summary>
    public static bool IsGuestLoginWithPurchaseProduct(Action? inConfirmCallBack) => false;

    public static void SendGamePlayStartLog(GamePlayStart start) => BattleReports.Started(start);

    public static void SendGamePlayEndLog(GamePlayEnd end) => BattleReports.Ended(end);
}
