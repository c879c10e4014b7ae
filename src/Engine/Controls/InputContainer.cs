using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Takes touches and leaves their meaning to its subclasses.</summary>
public class InputContainer : Component, IPress, IDrag, IClick
{
    public virtual void OnPress(bool pressed) { }

    public virtual void OnDrag(Vector2 delta) { }

    public virtual void OnClick() { }
}
