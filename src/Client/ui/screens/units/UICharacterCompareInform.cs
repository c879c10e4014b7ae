using Kestrin.Engine;

namespace Kestrin.Client.Units;

/// <summary>A hero as a step of growth would make it. What changes is marked by colour.</summary>
public abstract class UICharacterCompareInform : UICharacterStatInform
{
    protected static readonly string Same = Palette.Unchanged.Code,
        Changed = Palette.Gain.Code,
        Warning = Palette.Warning.Code;

    HeroValues? now;

    /// <summary>The hero as it is.</summary>
    protected UNetworkUnitData? CompareUnitData { get; private set; }

    public void SetCharacterStat(UNetworkUnitData inShowUnitData, UNetworkUnitData inCompareUnitData)
    {
        CompareUnitData = inCompareUnitData;
        now = HeroValues.Of(inCompareUnitData);
        SetCharacterStatByData(inShowUnitData);
    }

    protected override void ShowValues(HeroValues values)
    {
        Mark(hpValueLabel, values.Health, now?.Health);
        Mark(attackValueLabel, values.Attack, now?.Attack);
        Mark(defenseValueLabel, values.Defence, now?.Defence);
        Mark(criticalValueLabel, values.Critical, now?.Critical);
    }

    static void Mark(Label? label, HeroValue then, HeroValue? now) =>
        Show(label, $"{(then.Total == now?.Total ? Same : Changed)}{then}[-]");
}

/// <summary>One grade higher, where the level begins anew.</summary>
public sealed class UICharacterCompareClassUpInform : UICharacterCompareInform
{
    protected override string LevelColor(int level, int highest) => Warning;
}

/// <summary>Awakened once more.</summary>
public sealed class UICharacterCompareUltimateInform : UICharacterCompareInform
{
    protected override string LevelColor(int level, int highest) => Same;
}
