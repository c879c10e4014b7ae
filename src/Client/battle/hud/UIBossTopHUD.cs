/*
 * Acts as a boss's health bar through what it inherits, while its own methods have empty bodies.
 */
namespace Kestrin.Client.Battle;

// UNBUILT(monsters)
public sealed class UIBossTopHUD : UIHealthGaugeBar
{
    /// <summary>
    /// Nothing sets this, so it reads as null.
    /// </summary>
    public UIBuffSortIcons? UIBuffSortIcons { get; private set; }

    public void Reflash_BuffInvalidStatus() { }

    public void Reflash_ShieldHPText() { }

    public void SetGuardImgCount(int inCount) { }

    public void SetShowGuardImgCount(int inCount) { }

    public void InitGuardBreak() { }

    public void StartGaurdStackAnim() { }
}
