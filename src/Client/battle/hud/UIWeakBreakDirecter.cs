namespace Kestrin.Client.Battle;

// UNBUILT(monsters)
public sealed class UIWeakBreakDirecter : BattleSingle<UIWeakBreakDirecter>;
