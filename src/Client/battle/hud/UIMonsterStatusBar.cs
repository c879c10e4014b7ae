/*
 * Follows a pawn's health entirely through UIHealthGaugeBar, without drawing of its own.
 */
namespace Kestrin.Client.Battle;

// UNBUILT(monsters)
public sealed class UIMonsterStatusBar : UIHealthGaugeBar
{
    public void SetGuardImgCount(int inCount) { }
}
