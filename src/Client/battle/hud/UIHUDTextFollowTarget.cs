using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Keeps its object over a target in the field, and hides its children while that is out of sight.</summary>
public class UIHUDTextFollowTarget : Component
{
    public Transform? target;

    /// <summary>Without them, the cameras that see the target and this object.</summary>
    public Camera? gameCamera,
        uiCamera;
    public TextList? hudText;

    /// <summary>Off: only what is behind the camera counts as out of sight.</summary>
    public bool disableIfInvisible = true;

    public bool IsVisible { get; private set; }

    public override void OnStarted()
    {
        if (target == null)
        {
            Enabled = false;
            return;
        }
        gameCamera ??= Camera.Seeing(target.Object.Layer);
        uiCamera ??= Camera.Seeing(Object.Layer);
        SetVisible(false);
    }

    public void SetVisible(bool inVal)
    {
        IsVisible = inVal;
        foreach (var child in Object.Children)
            child.SetActive(inVal);
    }

    public void AddHUDText(string inStr, Color inColor, float inDuration)
    {
        if (IsVisible)
            hudText?.Add(inStr, inColor, inDuration);
    }

    public override void OnFrame()
    {
        if (!target.Lives() || !gameCamera.Lives() || !uiCamera.Lives())
            return;
        var point = gameCamera.WorldToViewport(target.Position);
        var isInFront = gameCamera.Orthographic || point.Z > 0;
        var isVisible = isInFront && (!disableIfInvisible || point is { X: > 0 and < 1, Y: > 0 and < 1 });
        if (isVisible != IsVisible)
            SetVisible(isVisible);
        if (isVisible)
        {
            Transform.Position = uiCamera.ViewportToWorld(point);
            var local = Transform.LocalPosition;
            Transform.LocalPosition = new Vector3(MathF.Floor(local.X), MathF.Floor(local.Y), 0);
        }
        OnUpdate(isVisible);
    }

    protected virtual void OnUpdate(bool inVisible) { }
}
