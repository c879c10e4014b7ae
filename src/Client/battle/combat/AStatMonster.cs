/*
 * Copies a monster's table row into both the base and the present values of AStatBase, so the two
 * layers agree until a refresh works buffs in. InitializeCSV finds the row through the owner's
 * monsterTableID.
 */
using Kestrin.Data;

namespace Kestrin.Client.Battle;

/// <summary>A monster's values, as its row gives them.</summary>
public sealed class AStatMonster : AStatBase
{
    const float MonsterCriticalDamageRate = 1.5f;

    public UTable_Monster? monsterTable { get; private set; }
    public AMonsterPawn? ownerMonster { get; private set; }

    public override bool InitializeCSV(APawn owner)
    {
        OwnerPawn = ownerMonster = owner as AMonsterPawn;
        return ownerMonster != null && SettingMOBCSVData(Tables.GetMonsterTable(ownerMonster.monsterTableID));
    }

    public bool SettingMOBCSVData(UTable_Monster? inTable)
    {
        if (inTable == null)
            return false;
        monsterTable = inTable;
        // The maximum goes before the health, whose setter cuts to it: under the starting maximum
        // of 100, a row's health of 500 would end as 100.
        BaseHealthPointMax = HealthPointMax = inTable.health;
        HealthPoint = inTable.health;
        BaseStrength = Strength = inTable.attack;
        BaseDefence = Defence = inTable.armor;
        BaseCriticalChance = CriticalChance = inTable.critical;
        BaseCriDamageRate = CriticalDamageRate = MonsterCriticalDamageRate;
        BaseResistPercent = ResistPercent = inTable.resist;
        return true;
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        monsterTable = null;
        ownerMonster = null;
    }
}
