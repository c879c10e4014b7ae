/*
 * Messages for teams, orbs and team strategies. A request names its target by number, by type or
 * by whole records, and the answer returns the changed records, at times with achievements and a
 * gold balance. Fields lists the fields to Wire in the order they travel, for both directions, so
 * a new field or a changed order has to be made on both ends at once. Several pairs share a layout
 * without sharing code, and two of the strategy answers add no fields at all.
 */
namespace Kestrin.Data;

public sealed class UpdateTeamInfoReq() : Protocol(Packet.UpdateTeamInfoReq)
{
    public eTeamType teamType;
    public List<_TEAM_INFO> updateTeam = [];

    public override void Fields(Wire wire)
    {
        wire.Byte(ref teamType);
        wire.List(ref updateTeam);
    }
}

public sealed class UpdateTeamInfoRes() : Protocol(Packet.UpdateTeamInfoRes)
{
    /// <summary>
    /// Sends the team type back, so the answer can be applied without looking up the request. The
    /// layout matches UpdateTeamInfoReq.
    /// </summary>
    public eTeamType teamType;
    public List<_TEAM_INFO> updatedTeam = [];

    public override void Fields(Wire wire)
    {
        wire.Byte(ref teamType);
        wire.List(ref updatedTeam);
    }
}

public sealed class EquipOrbReq() : Protocol(Packet.EquipOrbReq)
{
    public long unitNo,
        orbNo;
    public byte slotId;

    public override void Fields(Wire wire)
    {
        // Unit first, then orb. Both are longs, so a swap would raise no error and would only
        // exchange the two numbers.
        wire.Long(ref unitNo);
        wire.Long(ref orbNo);
        wire.Byte(ref slotId);
    }
}

public sealed class EquipOrbRes() : Protocol(Packet.EquipOrbRes)
{
    public _ORB_INFO equipOrb = new();
    /// <summary>
    /// Just the number of the removed orb, where the equipped one comes as a full record.
    /// </summary>
    public long removeOrbNo;
    public List<_ACHIEVE_INFO> listAchieveInfo = [];

    public override void Fields(Wire wire)
    {
        wire.Record(ref equipOrb);
        wire.Long(ref removeOrbNo);
        wire.List(ref listAchieveInfo);
    }
}

/// <summary>
/// Names the orb and the slot but not the unit; the unit's number comes back in UnequipOrbRes.
/// </summary>
public sealed class UnequipOrbReq() : Protocol(Packet.UnequipOrbReq)
{
    public long orbNo;
    public byte slotId;

    public override void Fields(Wire wire)
    {
        wire.Long(ref orbNo);
        wire.Byte(ref slotId);
    }
}

public sealed class UnequipOrbRes() : Protocol(Packet.UnequipOrbRes)
{
    public _ORB_INFO unequipOrb = new();
    public long unitNo;
    public int balanceGold;

    public override void Fields(Wire wire)
    {
        wire.Record(ref unequipOrb);
        wire.Long(ref unitNo);
        wire.Int(ref balanceGold);
    }
}

public sealed class EnchantOrbReq() : Protocol(Packet.EnchantOrbReq)
{
    public long orbNo;

    public override void Fields(Wire wire) => wire.Long(ref orbNo);
}

/// <summary>
/// A failed attempt has the same layout as a successful one: the orb, the gold and the achievements
/// follow whatever isSuccess says. A reader must take them all in either case.
/// </summary>
public sealed class EnchantOrbRes() : Protocol(Packet.EnchantOrbRes)
{
    public bool isSuccess;
    public _ORB_INFO enchantOrb = new();
    public int balanceGold;
    public List<_ACHIEVE_INFO> listAchieveInfo = [];

    public override void Fields(Wire wire)
    {
        wire.Bool(ref isSuccess);
        wire.Record(ref enchantOrb);
        wire.Int(ref balanceGold);
        wire.List(ref listAchieveInfo);
    }
}

public sealed class UpdateOrbInfoReq() : Protocol(Packet.UpdateOrbInfoReq)
{
    /// <summary>
    /// Two records of the same type, told apart only by position: the equipped orb first, the
    /// removed one second.
    /// </summary>
    public _ORB_INFO equipOrb = new();
    public _ORB_INFO removeOrb = new();

    public override void Fields(Wire wire)
    {
        wire.Record(ref equipOrb);
        wire.Record(ref removeOrb);
    }
}

public sealed class UpdateOrbInfoRes() : Protocol(Packet.UpdateOrbInfoRes)
{
    public List<_ORB_INFO> listOrbInfo = [];

    public override void Fields(Wire wire) => wire.List(ref listOrbInfo);
}

public sealed class CheckNewOrbReq() : Protocol(Packet.CheckNewOrbReq)
{
    /// <summary>
    /// An enum sent through Byte, as OptionSlot and the team types are.
    /// </summary>
    public eOrb OrbType;

    public override void Fields(Wire wire) => wire.Byte(ref OrbType);
}

public sealed class CheckNewOrbRes() : Protocol(Packet.CheckNewOrbRes)
{
    public List<_ORB_INFO> CheckOrb = [];

    public override void Fields(Wire wire) => wire.List(ref CheckOrb);
}

public sealed class ChangeOrbOptionReq() : Protocol(Packet.ChangeOrbOptionReq)
{
    /// <summary>
    /// Written ahead of the orb's number, so the slot does not follow the orb as slotId does in
    /// EquipOrbReq.
    /// </summary>
    public eOrbOptionSlot OptionSlot;
    public long OrbNo;
    public int PriceItemId;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref OptionSlot);
        wire.Long(ref OrbNo);
        wire.Int(ref PriceItemId);
    }
}

public sealed class ChangeOrbOptionRes() : Protocol(Packet.ChangeOrbOptionRes)
{
    public _USER_WEALTH_INFO UserWealth = new();
    public _ORB_INFO Orb = new();
    /// <summary>
    /// A single _COLLECT_ITEM_INFO, not a list, so the answer can report on one item only.
    /// </summary>
    public _COLLECT_ITEM_INFO OrbOptionTicket = new();
    public List<_ACHIEVE_INFO> Achieve = [];

    public override void Fields(Wire wire)
    {
        wire.Record(ref UserWealth);
        wire.Record(ref Orb);
        wire.Record(ref OrbOptionTicket);
        wire.List(ref Achieve);
    }
}

public sealed class RecommendTeamInfoReq() : Protocol(Packet.RecommendTeamInfoReq)
{
    public int StatisticsTableId;

    public override void Fields(Wire wire) => wire.Int(ref StatisticsTableId);
}

public sealed class RecommendTeamInfoRes() : Protocol(Packet.RecommendTeamInfoRes)
{
    public DateTime UpdatedDate;
    /// <summary>
    /// Comes back with the answer, so a receiver can tell which StatisticsTableId the lists belong
    /// to.
    /// </summary>
    public int StatisticsTableId;
    public List<StageTeamInfo> RecommendTeamList = [];
    public List<StageExTeamInfo> RecommendExTeamList = [];

    public override void Fields(Wire wire)
    {
        // Uses Date, while the KestrinDateTime fields of the sign-in messages use Ticks. A reader
        // using the other call would not match this layout.
        wire.Date(ref UpdatedDate);
        wire.Int(ref StatisticsTableId);
        // The two lists have different element types, StageTeamInfo and StageExTeamInfo, so they
        // can't be merged or exchanged.
        wire.List(ref RecommendTeamList);
        wire.List(ref RecommendExTeamList);
    }
}

/// <summary>
/// Has the same fields in the same order as UsingTeamStrategyRes; this one sets the strategy of a
/// team type, that one reports it.
/// </summary>
public sealed class ApplyStrategyReq() : Protocol(Packet.ApplyStrategyReq)
{
    public eTeamType TeamType;
    public byte StrategyId;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref TeamType);
        wire.Byte(ref StrategyId);
    }
}

/// <summary>
/// Adds no fields, so the sender has to remember which team and strategy it asked for.
/// </summary>
public sealed class ApplyStrategyRes() : Protocol(Packet.ApplyStrategyRes);

public sealed class SaveStrategyReq() : Protocol(Packet.SaveStrategyReq)
{
    public byte StrategyId;
    public string StrategyInfo = "";

    public override void Fields(Wire wire)
    {
        wire.Byte(ref StrategyId);
        // The strategy goes as one text, which is passed on without being parsed here.
        wire.Text(ref StrategyInfo);
    }
}

public sealed class SaveStrategyRes() : Protocol(Packet.SaveStrategyRes);

public sealed class UsingTeamStrategyReq() : Protocol(Packet.UsingTeamStrategyReq)
{
    public eTeamType TeamType;

    public override void Fields(Wire wire) => wire.Byte(ref TeamType);
}

/// <summary>
/// Repeats the team type from the request next to the strategy, so the answer can be understood
/// without it.
/// </summary>
public sealed class UsingTeamStrategyRes() : Protocol(Packet.UsingTeamStrategyRes)
{
    public eTeamType TeamType;
    public byte StrategyId;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref TeamType);
        wire.Byte(ref StrategyId);
    }
}
