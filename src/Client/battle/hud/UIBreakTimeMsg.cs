/*
 * Keeps the boss pawn that the HUD assigns, while SetBreakTimeMsgInfo has an empty body.
 */
namespace Kestrin.Client.Battle;

// UNBUILT(monsters)
public sealed class UIBreakTimeMsg : BattleSingle<UIBreakTimeMsg>
{
    public void SetBreakTimeMsgInfo(APawn inPawn, float inDuration) { }

    public ABossMonsterPawn? bossPawn { get; set; }
}
