namespace Kestrin.Client.Battle;

// UNBUILT(combat)
public class UActiveBuffOnce : UActiveBuffBase;
