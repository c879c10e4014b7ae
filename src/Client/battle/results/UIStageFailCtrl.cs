using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(stage)
public sealed class UIStageFailCtrl : Component
{
    public static bool bUserCanGiveup { get; set; }
    public static bool bTimeOver { get; set; }
    public static bool isGameOver { get; set; }
}
