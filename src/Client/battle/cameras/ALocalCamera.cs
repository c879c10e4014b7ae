using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>A camera of the battle. Its modifiers work on a pose record, which reaches the engine's camera once a frame.</summary>
public class ALocalCamera : Component
{
    /// <summary>Where the camera stands, and what a shake adds to that.</summary>
    public sealed class FCameraTransformData
    {
        public Vector3 position;
        public Quaternion rotation = Quaternion.Identity;
        public float fov = 45;
        public Vector3 shakeOffsetPos;
        public Quaternion shakeOffsetRot = Quaternion.Identity;
        public float shakeOffsetFov;
    }

    /// <summary>Set when the battle controller initializes the camera, as the modifier is.</summary>
    public Camera WorldCamera { get; protected set; }
    public UCameraModifier_Anim CameraAnimMod { get; protected set; }
    public FCameraTransformData CameraTransData { get; } = new();
    public Transform MyTransform => Transform;

    /// <summary>The pose that the camera strives for when no animation has it.</summary>
    public virtual void CalculateCameraTransform(out Vector3 position, out Quaternion rotation)
    {
        position = Vector3.Zero;
        rotation = Quaternion.Identity;
    }

    /// <summary>Turns a share of the way; rotations that are as good as equal stay, so that the picture comes to rest.</summary>
    internal static Quaternion Approach(Quaternion from, Quaternion to, float share) =>
        Quaternion.Dot(from, to) > 0.999999f ? from : Angles.Blend(from, to, share);
}
