using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Units;

/// <summary>Why a hero in the list can't be chosen.</summary>
public enum EDisableMarkType
{
    None,
    Lock,
    TeamSetting,
    Explore,
}

/// <summary>A hero in the shared list, with what a screen marks it with. What its cell shows is looked up once.</summary>
public sealed class ScrollHero(UNetworkUnitData unit)
{
    public UNetworkUnitData Unit { get; } = unit;

    /// <summary>Nothing for a hero that the tables don't know.</summary>
    public UTable_Unit? Row { get; } = Tables.GetUnitTable(unit.unitTableID);
    public Picture? Portrait { get; } = UGameStatices.GetUnitTexture(unit.unitTableID, unit.EquipCostumeTableID);
    public string Level { get; } = $"Lv. {unit.unitLevel}";

    /// <summary>Why it can't go into the battle that is prepared.</summary>
    public string Limit { get; } = HeroLimit.TextOf(unit);

    /// <summary>Any team of the account that is shown; as it was when the list was last sorted.</summary>
    public bool IsInTeam { get; internal set; }

    public EDisableMarkType Disabled;

    /// <summary>It is chosen for a team slot.</summary>
    public bool IsSelected;

    /// <summary>Its place among the chosen ones, from 1; 0 when it is not chosen.</summary>
    public int Chosen;

    /// <summary>What growth screens can't use: the last reason that applies is shown.</summary>
    public void MarkUse()
    {
        var account = Player.netPlayerData;
        Disabled =
            account.IsRegisteredExploreUnit(Unit.unitNo) ? EDisableMarkType.Explore
            : account.IsRegisteredTeam(Unit.unitNo) ? EDisableMarkType.TeamSetting
            : Unit.isLockUnit ? EDisableMarkType.Lock
            : EDisableMarkType.None;
    }

    public bool Controls(EOnceApplyType kind) => Unit.skillUncontrolType[0] == kind || Unit.skillUncontrolType[1] == kind;
}
