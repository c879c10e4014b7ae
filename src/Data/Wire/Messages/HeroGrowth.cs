/*
 * Carries the messages that change a player's units: reinforcing, raising ultimate or class,
 * titles, locking, mixing, melting and hatching. A request names the units by their long numbers,
 * and the matching reply brings back results such as changed units, gold or achievements. Fields
 * passes these to Wire in a set order that differs between similar-looking replies, so check the
 * sequence before copying code from one to another.
 */
namespace Kestrin.Data;

public sealed class ReinForceUnitReq() : Protocol(Packet.ReinForceUnitReq)
{
    public long nTargetUnitNo;
    /// <summary>
    /// Holds longs, yet goes through the same Numbers call that takes the List&lt;int&gt; members
    /// in other messages.
    /// </summary>
    public List<long> listSourceUnitNo = [];

    public override void Fields(Wire wire)
    {
        wire.Long(ref nTargetUnitNo);
        wire.Numbers(ref listSourceUnitNo);
    }
}

public sealed class ReinForceUnitRes() : Protocol(Packet.ReinForceUnitRes)
{
    public long nTargetUnitNo;
    public int nSuccessGrade,
        nGold;
    public List<_UNIT_INFO> listUnitInfo = [];
    public List<_ACHIEVE_INFO> listAchieveInfo = [];
    /// <summary>
    /// Goes through Record unconditionally, so a reply without a reward still holds a blank record
    /// and not null.
    /// </summary>
    public _OBTAIN_ITEM unitMaxLevelReward = new();

    public override void Fields(Wire wire)
    {
        wire.Long(ref nTargetUnitNo);
        wire.Int(ref nSuccessGrade);
        wire.Int(ref nGold);
        wire.List(ref listUnitInfo);
        wire.List(ref listAchieveInfo);
        wire.Record(ref unitMaxLevelReward);
    }
}

/// <summary>
/// Names only the target. Unlike reinforcing and class-up, no source units are listed.
/// </summary>
public sealed class UnitUltimateUpReq() : Protocol(Packet.UnitUltimateUpReq)
{
    public long nTargetUnitNo;

    public override void Fields(Wire wire) => wire.Long(ref nTargetUnitNo);
}

public sealed class UnitUltimateUpRes() : Protocol(Packet.UnitUltimateUpRes)
{
    public List<_UNIT_INFO> listUnitInfo = [];
    public List<_CRYSTAL_INFO> listCrystalInfo = [];
    public long nTargetUnitNo;
    public int nGold;
    public List<_ACHIEVE_INFO> listAchieveInfo = [];
    /// <summary>
    /// A single id, where UnitBookRes, UnitMixRes and UnitHatchRes carry a list of them.
    /// </summary>
    public int nUnitBookGradeAchieveUnitMaxLevelCateId;
    public bool bUnitBookUnitAchieveComplete;

    /// <summary>
    /// The target number comes third, after the two lists, whereas ReinForceUnitRes sends it first.
    /// </summary>
    public override void Fields(Wire wire)
    {
        wire.List(ref listUnitInfo);
        wire.List(ref listCrystalInfo);
        wire.Long(ref nTargetUnitNo);
        wire.Int(ref nGold);
        wire.List(ref listAchieveInfo);
        wire.Int(ref nUnitBookGradeAchieveUnitMaxLevelCateId);
        wire.Bool(ref bUnitBookUnitAchieveComplete);
    }
}

/// <summary>
/// Has the same body as ReinForceUnitReq, so only the Packet id tells which operation is wanted.
/// </summary>
public sealed class UnitClassUpReq() : Protocol(Packet.UnitClassUpReq)
{
    public long nTargetUnitNo;
    public List<long> listSourceUnitNo = [];

    public override void Fields(Wire wire)
    {
        wire.Long(ref nTargetUnitNo);
        wire.Numbers(ref listSourceUnitNo);
    }
}

/// <summary>
/// Follows the order of UnitUltimateUpRes but leaves out the crystal list and the closing flag.
/// </summary>
public sealed class UnitClassUpRes() : Protocol(Packet.UnitClassUpRes)
{
    public List<_UNIT_INFO> listUnitInfo = [];
    public long nTargetUnitNo;
    public int nGold;
    public List<_ACHIEVE_INFO> listAchieveInfo = [];
    public int nUnitBookGradeAchieveUnitMaxLevelCateId;

    public override void Fields(Wire wire)
    {
        wire.List(ref listUnitInfo);
        wire.Long(ref nTargetUnitNo);
        wire.Int(ref nGold);
        wire.List(ref listAchieveInfo);
        wire.Int(ref nUnitBookGradeAchieveUnitMaxLevelCateId);
    }
}

public sealed class EquipUnitTitleReq() : Protocol(Packet.EquipUnitTitleReq)
{
    public long nEquipUnitNo;
    public int nEquipTitleID;

    public override void Fields(Wire wire)
    {
        wire.Long(ref nEquipUnitNo);
        wire.Int(ref nEquipTitleID);
    }
}

/// <summary>
/// Returns unit records and does not repeat the title id from the request.
/// </summary>
public sealed class EquipUnitTitleRes() : Protocol(Packet.EquipUnitTitleRes)
{
    public List<_UNIT_INFO> listUnitInfo = [];

    public override void Fields(Wire wire) => wire.List(ref listUnitInfo);
}

public sealed class UnEquipUnitTitleReq() : Protocol(Packet.UnEquipUnitTitleReq)
{
    public long nUnEquipUnitNo;
    public int nUnEquipTitleID;

    public override void Fields(Wire wire)
    {
        wire.Long(ref nUnEquipUnitNo);
        wire.Int(ref nUnEquipTitleID);
    }
}

/// <summary>
/// Repeats the two ids from the request and brings no unit records, so the caller has to clear the
/// title on its own copy of the unit.
/// </summary>
public sealed class UnEquipUnitTitleRes() : Protocol(Packet.UnEquipUnitTitleRes)
{
    public long nUnEquipUnitNo;
    public int nUnEquipTitleID;

    public override void Fields(Wire wire)
    {
        wire.Long(ref nUnEquipUnitNo);
        wire.Int(ref nUnEquipTitleID);
    }
}

public sealed class UnitLockReq() : Protocol(Packet.UnitLockReq)
{
    public long nUnitNo;
    /// <summary>
    /// States the wanted result and is not a toggle: true locks, false unlocks, and sending the
    /// same value twice asks for the same state.
    /// </summary>
    public bool bLock;

    public override void Fields(Wire wire)
    {
        wire.Long(ref nUnitNo);
        wire.Bool(ref bLock);
    }
}

public sealed class UnitLockRes() : Protocol(Packet.UnitLockRes)
{
    public long nUnitNo;
    public bool bLock;

    public override void Fields(Wire wire)
    {
        wire.Long(ref nUnitNo);
        wire.Bool(ref bLock);
    }
}

/// <summary>
/// The grade goes ahead of the source units. UnitMeltReq sends the same kind of list without it.
/// </summary>
public sealed class UnitMixReq() : Protocol(Packet.UnitMixReq)
{
    public byte MixGrade;
    public List<long> SourceNos = [];

    public override void Fields(Wire wire)
    {
        wire.Byte(ref MixGrade);
        wire.Numbers(ref SourceNos);
    }
}

public sealed class UnitMixRes() : Protocol(Packet.UnitMixRes)
{
    public int AcquiredUnitId;
    public List<int> UnitBookGradeAchieveMaxCateIds = [];
    public bool UnitBookAchieve;
    public List<_UNIT_INFO> UserUnitInfo = [];
    /// <summary>
    /// Mixing and melting return a whole wealth record, while the upgrade replies above carry only
    /// nGold.
    /// </summary>
    public _USER_WEALTH_INFO UserWealth = new();

    public override void Fields(Wire wire)
    {
        wire.Int(ref AcquiredUnitId);
        wire.Numbers(ref UnitBookGradeAchieveMaxCateIds);
        wire.Bool(ref UnitBookAchieve);
        wire.List(ref UserUnitInfo);
        wire.Record(ref UserWealth);
    }
}

public sealed class UnitMeltReq() : Protocol(Packet.UnitMeltReq)
{
    public List<long> SourceNos = [];

    public override void Fields(Wire wire) => wire.Numbers(ref SourceNos);
}

public sealed class UnitMeltRes() : Protocol(Packet.UnitMeltRes)
{
    public List<_UNIT_INFO> UserUnitInfo = [];
    public _USER_WEALTH_INFO UserWealth = new();

    public override void Fields(Wire wire)
    {
        wire.List(ref UserUnitInfo);
        wire.Record(ref UserWealth);
    }
}

/// <summary>
/// Adds no content, so it names no unit to hatch.
/// </summary>
public sealed class UnitHatchReq() : Protocol(Packet.UnitHatchReq);

/// <summary>
/// Shares its four later members with UnitMixRes, but ComposeGauge comes first and there is no
/// wealth record at the end.
/// </summary>
public sealed class UnitHatchRes() : Protocol(Packet.UnitHatchRes)
{
    public int ComposeGauge,
        AcquiredUnitId;
    public List<int> UnitBookGradeAchieveMaxCateIds = [];
    public bool UnitBookAchieve;
    public List<_UNIT_INFO> UserUnitInfo = [];

    public override void Fields(Wire wire)
    {
        wire.Int(ref ComposeGauge);
        wire.Int(ref AcquiredUnitId);
        wire.Numbers(ref UnitBookGradeAchieveMaxCateIds);
        wire.Bool(ref UnitBookAchieve);
        wire.List(ref UserUnitInfo);
    }
}
