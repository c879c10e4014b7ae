using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>
/// The battle's main camera: it follows a target, gives way to camera animations and shakes. It moves in real time, after the
/// actors have moved and before the widgets that hang over them are placed.
/// </summary>
[Order(HookOrder.Camera)]
public class ALocalPlayerCamera : ALocalCamera
{
    /// <summary>Between the camera of the scenery and that of the actors.</summary>
    const int BlurDepth = -2;

    public const float UsualAspect = 16f / 9;

    /// <summary>How much of the width that a narrower window lacks the camera makes up for by standing farther back.</summary>
    const float NarrowShare = 0.5f;

    static readonly int layerSkillCamera = Layers.Mask("Default", "TransparentFX", "Ignore Raycast", "Actor");

    public EFollowViewModeType viewModeType;

    /// <summary>The share of the way to its place that the camera covers in a second.</summary>
    public float smoothMoveSpeed = 3;

    /// <summary>How far ahead of the target, along its facing, the middle of the picture lies.</summary>
    public float targetFowardOffset = 2;

    /// <summary>Along the world's axes: to the side in the side views, backwards in the view from behind.</summary>
    public float camOffset = 5;
    public float camSide,
        camHeight = 10;

    /// <summary>Pulls the camera back along its view.</summary>
    public float camDistance;

    /// <summary>Move the point that the camera looks at.</summary>
    public float targetForward = 2,
        targetSide,
        targetHeight;

    /// <summary>What the heroes' AI and the battle controller ask for during chain skills and a tag hero's dash.</summary>
    public float chainSmoothMoveSpeed = 18,
        chasinTagSmoothMoveSpeed = 5,
        chainDelayTime = 0.7f,
        chainCamOffset = 6,
        chainCamHeight = 6,
        chainTagOffset = 2,
        chainTagHeight = 2;

    /// <summary>Somebody else drives the camera.</summary>
    public bool isDisableUpdate;

    /// <summary>The picture holds still while the pose goes on.</summary>
    public bool isShakeStop;

    /// <summary>Draw the actors sharp before a blurred scenery.</summary>
    public SceneObject actorCamera,
        bgCamera;

    /// <summary>Template of the camera that blurs.</summary>
    public SceneObject preBlurCamera;

    /// <summary>Draws the hero of a chain skill above the interface.</summary>
    public SceneObject actorSkillCamera;

    Offsets source,
        destination;
    float lerpOffsetTime,
        flowOffsetLerp;
    bool isUsingOffsetLerp;
    int layerSourceCamera,
        countSkillCameraLayer;
    SceneObject? blur;

    /// <summary>The cameras below this one, which must see the world from the same angle.</summary>
    List<Camera> companions = [];

    readonly record struct Offsets(
        float Offset,
        float Side,
        float Height,
        float Forward,
        float TargetSide,
        float TargetHeight,
        float Distance
    );

    public UCameraModifier_Shake CameraShakeMod { get; private set; }
    public Transform? FollowTarget { get; private set; }
    public bool IsFollow => FollowTarget.Lives() && viewModeType != EFollowViewModeType.None;

    public void Initialize()
    {
        if (Get<Camera>() is not { } camera)
            return;
        WorldCamera = camera;
        layerSourceCamera = camera.CullingMask;
        CameraAnimMod = Object.GetOrAdd<UCameraModifier_Anim>();
        CameraShakeMod = Object.GetOrAdd<UCameraModifier_Shake>();
        CameraTransData.position = Transform.Position;
        CameraTransData.rotation = Transform.Rotation;
        CameraTransData.fov = camera.FieldOfView;
        companions = Object.AllBelow<Camera>(inactive: true);
        actorCamera.SetActive(false);
        bgCamera.SetActive(false);
        bgCamera.Transform.LocalPosition = Vector3.Zero;
        bgCamera.Transform.LocalRotation = Quaternion.Identity;
        actorSkillCamera.SetActive(false);
    }

    // --- following ---

    public void SetChangeTarget(Transform? target, bool immediately)
    {
        FollowTarget = target;
        if (immediately)
            Snap();
    }

    public void SetChangeViewMode(EFollowViewModeType mode, bool immediately)
    {
        viewModeType = mode;
        if (immediately)
            Snap();
    }

    void Snap()
    {
        if (!IsFollow)
            return;
        CalculateCameraTransform(out CameraTransData.position, out CameraTransData.rotation);
        Transform.Position = CameraTransData.position;
        Transform.Rotation = CameraTransData.rotation;
    }

    public override void CalculateCameraTransform(out Vector3 position, out Quaternion rotation)
    {
        if (!FollowTarget.Lives())
        {
            base.CalculateCameraTransform(out position, out rotation);
            return;
        }
        var middle = FollowTarget.Position + FollowTarget.Forward.Flat() * targetFowardOffset;
        var (look, fromLook) = viewModeType switch
        {
            EFollowViewModeType.RightSide => (new Vector3(0, 0, targetForward), new Vector3(camOffset, 0, 0)),
            EFollowViewModeType.LeftSide => (new Vector3(0, 0, -targetForward), new Vector3(-camOffset, 0, 0)),
            EFollowViewModeType.CenterBack => (new Vector3(targetSide, 0, targetForward), new Vector3(-camSide, 0, -camOffset)),
            _ => (Vector3.Zero, Vector3.Zero),
        };
        var eye = middle + look + fromLook + Vector3.UnitY * camHeight;
        var lookedAt = middle + look + Vector3.UnitY * targetHeight;
        var view = UGameStatices.GetDirection(eye, lookedAt);
        position = eye - view * (camDistance + Vector3.Distance(eye, lookedAt) * ExtraDistance);
        rotation = Angles.Look(view);
    }

    /// <summary>As a share of the distance. In a narrow window the heroes at the party's ends would stand half outside the picture.</summary>
    float ExtraDistance => WorldCamera is { Aspect: var aspect and < UsualAspect } ? (UsualAspect / aspect - 1) * NarrowShare : 0;

    // --- zooming ---

    /// <summary>A timed change that interrupts another one takes as long as that one had run: zooming back retraces it.</summary>
    public void SetChangeOffset(
        float offset,
        float side,
        float height,
        float forward,
        float targetHeight,
        float camDistance,
        bool immediately,
        float lerpTime = 0
    )
    {
        var wanted = new Offsets(offset, side, height, forward, targetSide, targetHeight, camDistance);
        if (immediately)
        {
            SetOffsets(wanted, wanted, 1);
            Snap();
            return;
        }
        source = new Offsets(camOffset, camSide, camHeight, targetForward, targetSide, this.targetHeight, this.camDistance);
        destination = wanted;
        lerpOffsetTime = lerpTime;
        flowOffsetLerp = isUsingOffsetLerp ? lerpTime - flowOffsetLerp : 0;
        isUsingOffsetLerp = true;
    }

    public void ImmediatelyUpdateCalculateOffsetValue() => SetOffsets(destination, destination, 1);

    void UpdateCalculateOffsetValue(float seconds)
    {
        if (!isUsingOffsetLerp)
            return;
        flowOffsetLerp += seconds;
        isUsingOffsetLerp = lerpOffsetTime > 0 && flowOffsetLerp <= lerpOffsetTime;
        SetOffsets(source, destination, isUsingOffsetLerp ? flowOffsetLerp / lerpOffsetTime : 1);
    }

    void SetOffsets(in Offsets from, in Offsets to, float share)
    {
        camOffset = Vectors.Lerp(from.Offset, to.Offset, share);
        camSide = Vectors.Lerp(from.Side, to.Side, share);
        camHeight = Vectors.Lerp(from.Height, to.Height, share);
        targetForward = Vectors.Lerp(from.Forward, to.Forward, share);
        targetSide = Vectors.Lerp(from.TargetSide, to.TargetSide, share);
        targetHeight = Vectors.Lerp(from.TargetHeight, to.TargetHeight, share);
        camDistance = Vectors.Lerp(from.Distance, to.Distance, share);
    }

    public override void OnLate()
    {
        if (isDisableUpdate || WorldCamera == null)
            return;
        var seconds = (float)Clock.RealDelta;
        var pose = CameraTransData;
        UpdateCalculateOffsetValue(seconds);
        if (CameraAnimMod.IsActiveCameraAnim)
            CameraAnimMod.OnUpdateAnim(pose);
        else if (IsFollow)
        {
            CalculateCameraTransform(out var position, out var rotation);
            pose.position = Vectors.Lerp(pose.position, position, seconds * smoothMoveSpeed);
            pose.rotation = Approach(pose.rotation, rotation, seconds * smoothMoveSpeed);
        }
        CameraShakeMod.OnUpdateShake(pose);
        if (isShakeStop)
            return;
        Transform.Position = pose.position + pose.shakeOffsetPos;
        Transform.Rotation = pose.rotation * pose.shakeOffsetRot;
        foreach (var camera in companions)
            camera.FieldOfView = pose.fov + pose.shakeOffsetFov;
    }

    // --- what it shows ---

    /// <summary>Leaves out the scenery until as many calls of <see cref="DeactiveSkillLayer"/> have come.</summary>
    public void ActiveSkillLayer() => CountSkillLayers(1);

    public void DeactiveSkillLayer() => CountSkillLayers(-1);

    void CountSkillLayers(int change)
    {
        countSkillCameraLayer += change;
        if (WorldCamera == null)
            return;
        WorldCamera.CullingMask = countSkillCameraLayer > 0 ? layerSkillCamera : layerSourceCamera;
        if (countSkillCameraLayer <= 0)
            WorldCamera.Background = Color.Black;
    }

    public void SetBgColor(float r, float g, float b, float a) => WorldCamera?.Background = new Color(r, g, b, a);

    public void SplitAndBlurEffect()
    {
        SetSplit(true);
        if (blur.Lives())
            return;
        blur = World.Copy(preBlurCamera, actorCamera);
        blur.Get<BlurCamera>()?.cameraDepth = BlurDepth;
    }

    public void UndoSplitAndBlurEffect() => SetSplit(false);

    void SetSplit(bool isSplit)
    {
        actorCamera.SetActive(isSplit);
        bgCamera.SetActive(isSplit);
        WorldCamera?.Enabled = !isSplit;
    }

    public void EnableSkillCamera() => actorSkillCamera.SetActive(true);

    public void DisableSkillCamera() => actorSkillCamera.SetActive(false);
}
