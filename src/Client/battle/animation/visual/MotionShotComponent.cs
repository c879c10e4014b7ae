using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>An image of an actor's pose that stays behind, changes in real time and goes. What it leads is set on its template.</summary>
public sealed class MotionShotComponent : Component
{
    public Picture? applyTexture;
    public Material? applyMaterial;
    public Color applyColor = Color.White;

    /// <summary>What changes on the way: from the first look to what stands below, each along its curve.</summary>
    public bool useColor,
        useAlpha = true,
        useScale,
        useOffset,
        useRotation;
    public Color to_Color = Color.White;
    public float to_Alpha;
    public Vector3 to_Scale_Ani = new(1.2f),
        to_Offset_Ani,
        to_AddRotation_Ani;
    public Curve ani_ColorCurve = new(),
        ani_AlphaCurve = new(),
        ani_scaleCurve = new(),
        ani_OffsetCurve = new(),
        ani_rotationCurve = new();

    Material? mainMaterial;
    Vector3 position,
        scale;
    Quaternion rotation;
    float duration,
        flowTime;

    public void PlayMotionEffect(float length)
    {
        duration = length;
        flowTime = 0;
        position = Transform.Position;
        rotation = Transform.Rotation;
        scale = Transform.LocalScale;
        if (Get<Renderer>() is not { } renderer)
            return;
        mainMaterial = applyMaterial?.Clone() ?? new Material(Shaders.Blended);
        mainMaterial.MainPicture = applyTexture;
        renderer.Material = mainMaterial;
        Paint(applyColor);
    }

    public override void OnFrame()
    {
        if (flowTime >= duration)
        {
            OnShutdown();
            return;
        }
        flowTime += (float)Clock.RealDelta;
        var t = Math.Min(1, flowTime / duration);
        var color = useColor ? Color.Lerp(applyColor, to_Color, ani_ColorCurve.At(t)) : applyColor;
        if (useAlpha)
            color = color with { A = Vectors.Lerp(applyColor.A, to_Alpha, ani_AlphaCurve.At(t)) };
        if (useColor || useAlpha)
            Paint(color);
        if (useScale)
            Transform.LocalScale = Vectors.Lerp(scale, scale * to_Scale_Ani, ani_scaleCurve.At(t));
        if (useOffset)
            Transform.Position = position + Vector3.Transform(to_Offset_Ani, rotation) * Math.Clamp(ani_OffsetCurve.At(t), 0, 1);
        if (useRotation)
            Transform.Rotation = Angles.Blend(rotation, rotation * Angles.Turn(to_AddRotation_Ani), ani_rotationCurve.At(t));
    }

    public void OnShutdown()
    {
        Object.SetActive(false);
        World.Destroy(Object);
    }

    /// <summary>The pose was baked for this image alone. The graphics card needn't keep it until memory runs short.</summary>
    public override void OnDestroyed()
    {
        foreach (var pose in Get<MeshRenderer>()?.Meshes ?? [])
            pose.Dispose();
    }

    void Paint(Color color) => mainMaterial?.SetMainColor(color);
}
