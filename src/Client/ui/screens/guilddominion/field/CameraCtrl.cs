using System.Collections;
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Dominion.Field;

/// <summary>
/// Moves the camera that looks down on the map: drags, zoom, and glides to a tile. The map's x is the camera's x, the map's y its z.
/// </summary>
public sealed class CameraCtrl : UIBaseCtrl
{
    /// <summary>At 1 the middle of the map stays under the finger, whatever the zoom.</summary>
    public float moveSpeed = 1;

    /// <summary>How far the view may reach beyond the map.</summary>
    public float extraXBoundary,
        extraZBoundary;

    /// <summary>Degrees for each pixel by which two fingers close.</summary>
    public float zoomSpeed = 1;

    /// <summary>The narrowest and the widest field of view.</summary>
    public float[] zoomBoundary;
    public float lerpTime = 0.5f;

    /// <summary>Moves a tile from the middle to where its panel leaves it in sight.</summary>
    public float xOffset,
        zOffset;
    public float startPositionX,
        startPositionZ;

    public Camera cam,
        uiCam;
    public MainCtrl mainCtrl;

    readonly float[] xBoundary = new float[2],
        zBoundary = new float[2];
    bool isLerpingPosition,
        isLerpingZoom,
        isLoaded,
        canMove = true;
    int fingerID;

    /// <summary>From the camera to the point in the middle of its view: along the ground, and straight.</summary>
    float z,
        distance;
    float mapWidth,
        mapHeight;
    Vector2 prevPos;

    /// <summary>The start banner moves the camera.</summary>
    public bool isPlayCameraAnim { get; set; }

    /// <summary>A window that was opened from the field covers the map.</summary>
    public bool isActivePopup { get; set; }

    Vector3 Position => cam.Transform.LocalPosition;

    /// <summary>What the camera sees at the distance of the map's middle.</summary>
    Vector2 View => new Vector2(cam.Aspect, 1) * 2 * distance * MathF.Tan(cam.FieldOfView / 2 * Angles.ToRadians);

    public override void OnCreated()
    {
        var height = Position.Y;
        var forward = cam.Transform.Forward;
        z = height * forward.Z / -forward.Y;
        distance = MathF.Sqrt(height * height + z * z);
        ShowWholeMap();
    }

    /// <summary>The last war has left the camera wherever it ended.</summary>
    public void ShowWholeMap() => cam.Transform.LocalPosition = new Vector3(startPositionX, Position.Y, startPositionZ);

    public void Init(float width, float height)
    {
        mapWidth = width;
        mapHeight = height;
        isLoaded = true;
        SetBoundary();
    }

    /// <summary>The range lies around the place from which the camera looks at the map's middle.</summary>
    public void SetBoundary()
    {
        var sideways = Math.Max(0, mapWidth / 2 + extraXBoundary - View.X / 2);
        var lengthways = Math.Max(0, mapHeight / 2 + extraZBoundary - View.Y / 2);
        xBoundary[0] = -sideways;
        xBoundary[1] = sideways;
        zBoundary[0] = -z - lengthways;
        zBoundary[1] = -z + lengthways;
    }

    public void SetPosition(float x, float y, float z) =>
        cam.Transform.LocalPosition = new Vector3(
            Math.Clamp(x, xBoundary[0], xBoundary[1]),
            y,
            Math.Clamp(z, zBoundary[0], zBoundary[1])
        );

    void SetPosition(Vector3 at) => SetPosition(at.X, at.Y, at.Z);

    // --- input ---

    bool TakesInput =>
        isLoaded
        && !(isPlayCameraAnim || isActivePopup || isLerpingPosition || isLerpingZoom)
        && mainCtrl.ViewType == VIEW_TYPE.Map
        && !mainCtrl.popupCtrl.HasActiveWindow()
        && !UISystemDialog.IsWaitIndicatorShown
        && !UISystemDialog.WaitPopupDialog;

    public override void OnLate()
    {
        // A press that began while nothing could be moved must not make the map jump afterwards.
        if (!TakesInput)
            canMove = false;
        else if (Input.HasTouch)
            FollowFingers();
        else
            FollowMouse();
    }

    void FollowFingers()
    {
        if (Input.Touches is [var one, var other])
        {
            var before = Vector2.Distance(one.Position - one.Movement, other.Position - other.Movement);
            Zoom(before - Vector2.Distance(one.Position, other.Position));
            // The finger that stays must not make the map jump.
            prevPos = one.Id == fingerID ? one.Position : other.Position;
        }
        if (Input.Touches is not [var touch])
            return;
        if (touch.Phase == TouchPhase.Began)
        {
            fingerID = touch.Id;
            Press(touch.Position);
        }
        else if (touch.Phase == TouchPhase.Moved && touch.Id == fingerID && canMove)
            Move(touch.Position);
    }

    void FollowMouse()
    {
        if (Input.ButtonDown())
            Press(Input.Pointer);
        else if (Input.ButtonHeld() && canMove)
            Move(Input.Pointer);
        if (Input.Wheel != 0 && IsOnMap(Input.Pointer))
            Zoom(-Input.Wheel * TouchLimits.PinchPerNotch);
    }

    void Press(Vector2 at)
    {
        prevPos = at;
        canMove = IsOnMap(at);
    }

    /// <summary>Whatever takes touches and is no tile belongs to the interface above the map.</summary>
    static bool IsOnMap(Vector2 point) => UICamera.At(point) is not { } touched || touched.Get<Tile>() != null;

    void Move(Vector2 pointer)
    {
        var share = cam.ScreenToViewport(new Vector3(pointer, 0)) - cam.ScreenToViewport(new Vector3(prevPos, 0));
        var slant = distance / Position.Y;
        SetPosition(Position - new Vector3(share.X * View.X, 0, share.Y * View.Y * slant) * moveSpeed);
        prevPos = pointer;
    }

    public void Zoom(float delta)
    {
        if (delta == 0)
            return;
        cam.FieldOfView = Math.Clamp(cam.FieldOfView + zoomSpeed * delta, zoomBoundary[0], zoomBoundary[1]);
        SetBoundary();
        SetPosition(Position);
    }

    // --- glides ---

    /// <param name="position">A point of the map.</param>
    public void LerpPosition(Vector3 position, bool useOffset, bool lerpZoom)
    {
        StopAllTasks();
        isLerpingPosition = false;
        isLerpingZoom = false;
        // The zoom goes first in each frame: it widens the bounds that the move is held in.
        if (lerpZoom)
            StartTask(Cor_LerpZoom());
        StartTask(useOffset ? Cor_LerpPositionUseOffset(position) : Cor_LerpPosition(position));
    }

    IEnumerator Cor_LerpPositionUseOffset(Vector3 position) => Cor_LerpPosition(position + new Vector3(xOffset, zOffset, 0));

    IEnumerator Cor_LerpPosition(Vector3 position)
    {
        isLerpingPosition = true;
        var start = Position;
        var end = new Vector3(position.X, start.Y, position.Y - z);
        yield return Glide(share => SetPosition(Vector3.Lerp(start, end, share)));
        isLerpingPosition = false;
    }

    IEnumerator Cor_LerpZoom()
    {
        isLerpingZoom = true;
        var start = cam.FieldOfView;
        yield return Glide(share =>
        {
            cam.FieldOfView = float.Lerp(start, zoomBoundary[0], share);
            SetBoundary();
        });
        isLerpingZoom = false;
    }

    IEnumerator Glide(Action<float> show)
    {
        for (var time = 0.0; time < lerpTime; time += Clock.Delta)
        {
            show((float)time / lerpTime);
            yield return null;
        }
        show(1);
    }

    public override void OnDisabled()
    {
        isActivePopup = false;
        isLoaded = false;
        isLerpingPosition = false;
        isLerpingZoom = false;
        canMove = true;
    }
}
