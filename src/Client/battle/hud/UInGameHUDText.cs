namespace Kestrin.Client.Battle;

// UNBUILT(hud)
/// <summary>What the floating texts and bars of pawns hang below.</summary>
public sealed class UInGameHUDText : BattleSingle<UInGameHUDText>;
