/*
 * Gives the leader real shields and debuffs and reads the party's bar while they run and after
 * they end. The waits are measured against buffs of about 10 s, so a change of that length moves
 * the expected values.
 */
using Kestrin.Client.Battle;

namespace Kestrin.Client.Tests;

/// <summary>What real buffs do to the party's bar and icons.</summary>
public sealed class PartyBarBuffTests : CombatFixture
{
    static UIRemoteHealthGaugeBar Bar => (UIRemoteHealthGaugeBar)Battle.gameplayHUD!.PlayerHealthBar!;

    [Fact]
    public void AShieldBlinksFasterAtItsEndAndThenCloses()
    {
        Begin();
        Give(Leader, "Shield Shield_HP 1 50");
        Run(1);
        var loop = Bar.anim_HPShieldEffect![0]!;
        Assert.True(loop.Enabled);
        Assert.Equal((1, 1), (loop.Speed, Bar.hpShieldGauge!.FillAmount));
        // After 8 s some 2 s are left, and the loop has sped up to 3.5. Past 10 s the second
        // animation closes the shield.
        Run(7);
        Assert.Equal(3.5, loop.Speed, 0.05);
        Run(2.1);
        Assert.True(Bar.anim_HPShieldEffect[1]!.Enabled);
        Run(0.3);
        Assert.False(Bar.object_HPShieldEffect!.ActiveSelf);

        // A second shield must be visible again after the first has closed.
        Give(Leader, "Shield Shield_HP 1 50");
        Run(0.2);
        Assert.True(Bar.hpShieldGauge.FinalAlpha > 0.5);
    }

    [Theory]
    [InlineData("DeBuff BanHeal 0", "glow")]
    [InlineData("DeBuff BanBuff", "banned")]
    [InlineData("DeBuff Invalid 1 1", "invalid")]
    public void ADebuffMarksTheBarWhileItLasts(string debuff, string mark)
    {
        Begin();
        Give(Leader, debuff);
        Steps(1);
        Assert.True(Bar.Object.FindBelow(mark)!.ActiveInHierarchy);
        Run(10.1);
        Assert.False(Bar.Object.FindBelow(mark)!.ActiveInHierarchy);
    }
}
