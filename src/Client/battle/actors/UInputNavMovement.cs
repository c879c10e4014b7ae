namespace Kestrin.Client.Battle;

// UNBUILT(heroes)
public sealed class UInputNavMovement : UNavMovement
{
    public static bool DisableJoystickInput { get; set; }
    public static bool IsActiveJoystick => false;
}
