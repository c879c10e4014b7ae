using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// Makes a finger of the arrow keys and of W, A, S, D: while any is held, it lies on this object and drags that way. The object
/// hears of it as of any touch, and the mouse stays free.
/// </summary>
public sealed class SteeringKeys : Component
{
    /// <summary>Where the finger comes down, if not on the object's middle. While something else lies above that place, the keys do nothing.</summary>
    public Transform? Rest;

    /// <summary>How far it drags, in units of the logical screen.</summary>
    public float Reach = 50;

    readonly PointerTouch finger = new() { Id = PointerTouch.Keys };

    public override void OnFrame()
    {
        var way = HeldWay();
        if (way == Vector2.Zero || !IsFree())
        {
            Lift();
            return;
        }
        if (!finger.IsDown)
            TellPress(true);
        var position = finger.Start + Vector2.Normalize(way) * Reach;
        finger.Delta = position - finger.Position;
        finger.Position = position;
        Touches.Tell<IDrag, Vector2>(finger, Object, finger.Delta, static (receiver, delta) => receiver.OnDrag(delta));
    }

    public override void OnDisabled() => Lift();

    /// <summary>Nothing while they write a text.</summary>
    static Vector2 HeldWay() =>
        TextInput.Focused != null
            ? Vector2.Zero
            : new(Held(Key.Right, Key.D) - Held(Key.Left, Key.A), Held(Key.Up, Key.W) - Held(Key.Down, Key.S));

    static int Held(Key arrow, Key letter) => Input.Held(arrow) || Input.Held(letter) ? 1 : 0;

    /// <summary>Whether a touch at its place would find this object. Before the finger comes down, that place is looked up.</summary>
    bool IsFree()
    {
        if (!finger.IsDown)
        {
            finger.Camera = Above<UICamera>() ?? Camera.Seeing(Object.Layer)?.Get<UICamera>();
            if (finger.Camera?.Camera?.WorldToScreen((Rest ?? Transform).Position) is not { } place)
                return false;
            finger.Start = finger.Position = new Vector2(place.X, place.Y);
        }
        return UICamera.At(finger.Start) == Object;
    }

    void Lift()
    {
        if (finger.IsDown)
            TellPress(false);
    }

    void TellPress(bool isDown)
    {
        finger.IsDown = isDown;
        finger.Under = Object;
        finger.Pressed = isDown ? Object : null;
        Touches.Tell<IPress, bool>(finger, Object, isDown, static (receiver, down) => receiver.OnPress(down));
    }
}
