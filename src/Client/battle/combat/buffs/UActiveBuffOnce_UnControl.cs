namespace Kestrin.Client.Battle;

// UNBUILT(monsters)
public class UActiveBuffOnce_UnControl : UActiveBuffOnce;

public class UActiveBuffOnce_MonsterUnControl : UActiveBuffOnce_UnControl;
