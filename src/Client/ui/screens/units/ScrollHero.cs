using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Why a hero in the list can't be chosen.</summary>
public enum EDisableMarkType { None, Lock, TeamSetting, Explore }

/// <summary>A hero in the shared list, with what a screen marks it with. What its cell shows is looked up once.</summary>
public sealed class ScrollHero
{
    public ScrollHero(UNetworkUnitData unit)
    {
        Unit = unit;
        Row = UGameTableManager.Instance.GetUnitTable(unit.unitTableID);
        Portrait = UGameStatices.GetUnitTexture(unit.unitTableID, unit.EquipCostumeTableID);
        Level = $"Lv. {unit.unitLevel}";
        IsInTeam = ULocalPlayer.Instance.GetCurrentNetWorkTypeRegistTeam(unit.unitNo);
    }

    public UNetworkUnitData Unit { get; }

    /// <summary>Nothing for a hero that the tables don't know.</summary>
    public UTable_Unit? Row { get; }
    public Picture? Portrait { get; }
    public string Level { get; }

    /// <summary>Of the account that is shown.</summary>
    public bool IsInTeam { get; }

    public EDisableMarkType Disabled;

    /// <summary>Its place among the chosen ones, from 1; 0 when it is not chosen.</summary>
    public int Chosen;

    /// <summary>What growth screens can't use: the last reason that applies is shown.</summary>
    public void MarkUse()
    {
        var account = ULocalPlayer.Instance.netPlayerData;
        Disabled = account.IsRegisteredExploreUnit(Unit.unitNo) ? EDisableMarkType.Explore
            : account.IsRegisteredTeam(Unit.unitNo) ? EDisableMarkType.TeamSetting
            : Unit.isLockUnit ? EDisableMarkType.Lock : EDisableMarkType.None;
    }

    public bool Controls(EOnceApplyType kind) => Unit.skillUncontrolType[0] == kind || Unit.skillUncontrolType[1] == kind;
}
