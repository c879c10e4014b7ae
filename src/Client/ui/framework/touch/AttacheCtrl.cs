using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Controls a scene that is loaded only to become a part of another screen.</summary>
public sealed class AttacheCtrl : UIBaseCtrl
{
    public SceneObject? root;

    /// <summary>What the other screen gets a copy of.</summary>
    public SceneObject? attachTargetRoot;

    /// <summary>What the scene needs only by itself: its cameras.</summary>
    public SceneObject[] disableCamera = [];

    /// <summary>What the caller may take over before the scene goes, at the end of the frame.</summary>
    public SceneObject[] attachedChildRoot = [];
    public SceneObject? externObject;

    public override void OnCreated()
    {
        foreach (var camera in disableCamera)
            camera.SetActive(false);
    }

    public void Attach(SceneObject target) => GetAttachObject(target);

    public SceneObject? GetAttachObject(SceneObject target)
    {
        var copy = attachTargetRoot.Lives() ? UGameStatices.AddWidgetChild(target, attachTargetRoot) : null;
        World.Destroy(root);
        return copy;
    }
}
