using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The one list of heroes that the screens share, from the scene "UnitScrollView". It stays over scene loads.</summary>
public sealed partial class UIScrollUnitManage : UIBaseCtrl
{
    public SceneObject? object_Root, object_UnitList;

    public override void OnCreated()
    {
        if (object_Root.Lives()) World.KeepOverLoads(object_Root);
    }

    public void DisableUnitScroll() => object_UnitList.Alive()?.SetActive(false);

    public void DestroyScroll() => World.Destroy(object_Root);
}
