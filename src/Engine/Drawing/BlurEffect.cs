namespace Kestrin.Engine;

/// <summary>
/// On a camera's object: the camera blurs what lower depths have drawn before it draws its own layers. What is drawn later
/// stays sharp.
/// </summary>
public class BlurEffect : Component
{
    public const int UsualStrength = 2;

    /// <summary>How often the picture is blurred; each time makes it softer.</summary>
    public int Strength = UsualStrength;
}
