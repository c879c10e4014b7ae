using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Stays where it is and keeps looking at a target.</summary>
public class ATargetViewCamera : Component
{
    public SceneObject? target;
    Transform? targetTransform;

    public override void OnStarted() => SetTarget(target, true);

    public void SetTarget(SceneObject? target, bool isForce)
    {
        if (target != null && target == this.target && !isForce)
            return;
        this.target = target;
        targetTransform = target?.Transform;
        OnFrame();
    }

    public override void OnFrame()
    {
        if (targetTransform.Lives())
            Transform.LookAt(targetTransform.Position);
    }
}

/// <summary>Rides on a bone and looks at a target from there.</summary>
public class ATargetViewOutSideCamera : Component
{
    public SceneObject parentBone,
        target;
    Transform? targetTransform;

    public override void OnStarted() => SetTarget(target, true);

    /// <summary>Takes up what <see cref="target"/> holds, whatever it is handed.</summary>
    public void SetTarget(SceneObject? target, bool isForce) => targetTransform = this.target.Transform;

    public override void OnLate()
    {
        Transform.Position = parentBone.Transform.Position;
        if (targetTransform.Lives())
            Transform.LookAt(targetTransform.Position);
    }
}
