using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

public abstract partial class UIBaseCtrl
{
    public static void AddBlackMask() => UISystemDialog.instance?.blackMaskCtrl.VisibleBlackMask();

    public static void AddWhiteMask() => UISystemDialog.instance?.whiteMaskCtrl.VisibleWhiteMask();

    /// <summary>The last step of a set-up: the link that led here is used up, and the masks lift.</summary>
    public void UnloadResources()
    {
        Player.currentRiruVivSceneDetail = MISS_KIM_LINK_SCENE_DETAIL.None;
        LiftMasks();
    }

    protected static void LiftMasks()
    {
        UISystemDialog.instance?.blackMaskCtrl.StartFadeOut();
        UISystemDialog.instance?.whiteMaskCtrl.StartFadeOut();
    }

    /// <summary>Blurs what lies below the page of this object, or of the screen's own, until the object is hidden.</summary>
    public void SetBlurCamera(SceneObject? inParentObj = null)
    {
        var parent = inParentObj ?? Object;
        var page = parent.Root.Below<UICamera>(inactive: true)?.Camera;
        SetBlurCamera(page == null ? 0 : (int)page.Depth - 1, parent);
    }

    /// <summary>Blurs what cameras below this depth draw. Nothing before the menus' shared data is there.</summary>
    public BlurCamera? SetBlurCamera(int inDepth, SceneObject inParentObj)
    {
        if (GetUIBaseChildComponent<LobbyMenuData>()?.preBlurCamera is not { } template)
            return null;
        var blur = UGameStatices.AddWidgetChild<BlurCamera>(inParentObj, template);
        blur?.cameraDepth = inDepth;
        return blur;
    }
}
