namespace Kestrin.Engine;

public sealed class TextInput : Component
{
    public static TextInput? Focused { get; private set; }
    public void Blur() => Focused = null;
}
