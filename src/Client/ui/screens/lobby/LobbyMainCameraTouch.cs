using System.Collections;
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>
/// Touches on the lobby's deck: one finger pans the camera, two zoom, a tap animates a hero. Some time after the release the
/// camera glides back to the origin of its parent. Its x leads away from the deck, y up, z to the right. On a desktop the wheel
/// zooms.
/// </summary>
public sealed class LobbyMainCameraTouch : UIBaseCtrl, IPress, IDrag, IClick
{
    const float PickLength = 100,
        WheelStep = 0.4f;

    public Camera mainCamera;
    public float offsetCamAxisRight = 1.35f,
        offsetCamAxisLeft = -1.35f;
    public float offsetCamAxisUp = 1,
        offsetCamAxisDown = -1;

    /// <summary>Fingers may go beyond these two while they are down.</summary>
    public float offsetCamAxisForward = -1.5f,
        offsetCamAxisBack = 1.5f;

    // Seconds.
    public float rollbackCamDelayTime = 2,
        roolbackCamSpeedTime = 2,
        overMaxBackSpeed = 0.3f;
    public float touchDragSpeed = 0.1f;

    LobbyMenuData? lobbyData;

    /// <summary>Before that the deck takes no touches. A way back that ended when the lobby was left goes on.</summary>
    public void Init(LobbyMenuData inLobbyData)
    {
        lobbyData = inLobbyData;
        StopAllTasks();
        Release();
    }

    Vector3 Place
    {
        get => mainCamera.Transform.LocalPosition;
        set => mainCamera.Transform.LocalPosition = value;
    }

    public void OnPress(bool pressed)
    {
        if (!lobbyData.Lives())
            return;
        StopAllTasks();
        if (!pressed)
            Release();
    }

    void Release()
    {
        StartTask(nameof(ZeroOffset));
        StartTask(nameof(UpdateMaxOffset));
    }

    public void OnDrag(Vector2 delta)
    {
        if (!lobbyData.Lives() || delta.LengthSquared() < 1e-10f)
            return;
        var step = (float)Clock.RealDelta * touchDragSpeed;
        if (Input.TouchCount >= 2)
        {
            var (a, b) = (Input.Touches[0], Input.Touches[1]);
            var closer =
                Vector2.Distance(a.Position - a.Movement, b.Position - b.Movement) - Vector2.Distance(a.Position, b.Position);
            Place += new Vector3(closer * step, 0, 0);
            return;
        }
        Place = Place with
        {
            Y = Math.Clamp(Place.Y - delta.Y * step, offsetCamAxisDown, offsetCamAxisUp),
            Z = Math.Clamp(Place.Z - delta.X * step, offsetCamAxisLeft, offsetCamAxisRight),
        };
    }

    public override void OnFrame()
    {
        if (Input.Wheel == 0 || !lobbyData.Lives() || UICamera.Hovered != Object)
            return;
        StopAllTasks();
        Place = Place with { X = Math.Clamp(Place.X - Input.Wheel * WheelStep, offsetCamAxisForward, offsetCamAxisBack) };
        Release();
    }

    public void OnClick()
    {
        if (!lobbyData.Lives() || lobbyData.pickingPawnAnimNames is not { Length: > 0 } greetings)
            return;
        if (
            !Physics.Ray(mainCamera.ScreenRay(UICamera.LastPosition), out var hit, PickLength, mainCamera.CullingMask)
            || hit.Collider.Get<ALobbyPawn>() is not { StateType: EStateType.State_Idle } hero
        )
            return;
        var greeting = greetings[Rng.Int(0, greetings.Length)];
        if (hero.IsExistAnim(greeting))
            hero.PlayAnim(greeting, 0.1f);
    }

    IEnumerator ZeroOffset()
    {
        yield return Wait.Seconds(rollbackCamDelayTime);
        var start = Place;
        for (var time = 0f; time < roolbackCamSpeedTime; )
        {
            time += (float)Clock.RealDelta;
            Place = Vector3.Lerp(start, Vector3.Zero, Math.Min(1, time / roolbackCamSpeedTime));
            yield return null;
        }
    }

    /// <summary>Pulls the camera back between its limits.</summary>
    IEnumerator UpdateMaxOffset()
    {
        var goal = Math.Clamp(Place.X, offsetCamAxisForward, offsetCamAxisBack);
        if (goal == Place.X)
            yield break;
        for (var time = 0f; time < overMaxBackSpeed; )
        {
            time += (float)Clock.RealDelta;
            Place = Place with { X = float.Lerp(Place.X, goal, Math.Min(1, time / overMaxBackSpeed)) };
            yield return null;
        }
    }
}
