using System.Numerics;

namespace Kestrin.Engine;

// What a pointer does to an object. Every component of the object that has the interface is told, disabled ones included.
// Meanwhile UICamera.CurrentTouch and UICamera.CurrentCamera say who did it.

public interface IPress
{
    /// <summary>True when it goes down on the object, false when it is lifted, wherever that is.</summary>
    void OnPress(bool pressed);
}

public interface IDrag
{
    /// <summary>The pressed object, in every frame in which the pointer moves, in units of the logical screen.</summary>
    void OnDrag(Vector2 delta);
}

public interface IClick
{
    /// <summary>After the release, when it went down and up on the same object without moving away.</summary>
    void OnClick();
}

public interface IHover
{
    /// <summary>A pointer without a pressed button, or the one that pressed this object, is above it.</summary>
    void OnHover(bool over);
}
