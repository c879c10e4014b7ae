/*
 * Covers the life of an expedition card: listing, opening, upgrading and gathering, then
 * beginning, ending or cancelling airship and area runs. Requests mostly name one card by its long
 * CardNo, and most answers return a list of _EXPEDITION_CARD with whatever else the step touched,
 * such as user data, units, rewards or achievements. Fields both reads and writes, so its call
 * order is the contract between the two ends.
 */
namespace Kestrin.Data;

public sealed class ExpeditionCardReq() : Protocol(Packet.ExpeditionCardReq);

public sealed class ExpeditionCardRes() : Protocol(Packet.ExpeditionCardRes)
{
    public List<_EXPEDITION_CARD> Card = [];

    public override void Fields(Wire wire) => wire.List(ref Card);
}

public sealed class ExpeditionOpenCardReq() : Protocol(Packet.ExpeditionOpenCardReq)
{
    /// <summary>
    /// An int id, while the other requests that name a card use a long CardNo. The two differ in
    /// width and can't stand in for each other on the wire.
    /// </summary>
    public int CardId;

    public override void Fields(Wire wire) => wire.Int(ref CardId);
}

public sealed class ExpeditionOpenCardRes() : Protocol(Packet.ExpeditionOpenCardRes)
{
    public _USER_BASE_INFO UserBase = new();
    public List<_EXPEDITION_CARD> Card = [];
    public List<_ACHIEVE_INFO> AchieveList = [];

    public override void Fields(Wire wire)
    {
        wire.Record(ref UserBase);
        wire.List(ref Card);
        wire.List(ref AchieveList);
    }
}

public sealed class ExpeditionUpgradeCardReq() : Protocol(Packet.ExpeditionUpgradeCardReq)
{
    public long CardNo;

    public override void Fields(Wire wire) => wire.Long(ref CardNo);
}

/// <summary>
/// Shares its layout with the answers for opening a card and gathering resources: user base, cards,
/// then achievements. Keep the three in step if one handler is to serve them all.
/// </summary>
public sealed class ExpeditionUpgradeCardRes() : Protocol(Packet.ExpeditionUpgradeCardRes)
{
    public _USER_BASE_INFO UserBase = new();
    public List<_EXPEDITION_CARD> Card = [];
    public List<_ACHIEVE_INFO> listAchieveInfo = [];

    public override void Fields(Wire wire)
    {
        wire.Record(ref UserBase);
        wire.List(ref Card);
        wire.List(ref listAchieveInfo);
    }
}

public sealed class ExpeditionGatherResourceReq() : Protocol(Packet.ExpeditionGatherResourceReq)
{
    public long CardNo;

    public override void Fields(Wire wire) => wire.Long(ref CardNo);
}

public sealed class ExpeditionGatherResourceRes() : Protocol(Packet.ExpeditionGatherResourceRes)
{
    public _USER_BASE_INFO UserBase = new();
    public List<_EXPEDITION_CARD> Card = [];
    public List<_ACHIEVE_INFO> listAchieveInfo = [];

    public override void Fields(Wire wire)
    {
        wire.Record(ref UserBase);
        wire.List(ref Card);
        wire.List(ref listAchieveInfo);
    }
}

public sealed class ExpeditionBeginAirshipReq() : Protocol(Packet.ExpeditionBeginAirshipReq)
{
    public long CardNo;

    public override void Fields(Wire wire) => wire.Long(ref CardNo);
}

/// <summary>
/// Returns only cards, as the cancel answer does. User data and achievements come with
/// ExpeditionEndAirshipRes.
/// </summary>
public sealed class ExpeditionBeginAirshipRes() : Protocol(Packet.ExpeditionBeginAirshipRes)
{
    public List<_EXPEDITION_CARD> Card = [];

    public override void Fields(Wire wire) => wire.List(ref Card);
}

public sealed class ExpeditionEndAirshipReq() : Protocol(Packet.ExpeditionEndAirshipReq)
{
    public long CardNo;

    public override void Fields(Wire wire) => wire.Long(ref CardNo);
}

public sealed class ExpeditionEndAirshipRes() : Protocol(Packet.ExpeditionEndAirshipRes)
{
    public _USER_BASE_INFO UserBase = new();
    public List<_EXPEDITION_CARD> Card = [];
    /// <summary>
    /// Has the same type as Card just before it, so only the order in Fields keeps the reward cards
    /// from being taken for the user's card list.
    /// </summary>
    public List<_EXPEDITION_CARD> RewardCard = [];
    public List<_ACHIEVE_INFO> listAchieveInfo = [];

    public override void Fields(Wire wire)
    {
        wire.Record(ref UserBase);
        wire.List(ref Card);
        wire.List(ref RewardCard);
        wire.List(ref listAchieveInfo);
    }
}

public sealed class ExpeditionCancelAirshipReq() : Protocol(Packet.ExpeditionCancelAirshipReq)
{
    public long CardNo;

    public override void Fields(Wire wire) => wire.Long(ref CardNo);
}

public sealed class ExpeditionCancelAirshipRes() : Protocol(Packet.ExpeditionCancelAirshipRes)
{
    public List<_EXPEDITION_CARD> Card = [];

    public override void Fields(Wire wire) => wire.List(ref Card);
}

public sealed class ExpeditionBeginAreaReq() : Protocol(Packet.ExpeditionBeginAreaReq)
{
    public long CardNo;
    /// <summary>
    /// Travels as a list of its own beside UnitNo. Nothing here checks that either is filled or
    /// that their lengths agree: 2 panels with 3 units would be written as they are.
    /// </summary>
    public List<int> PanelId = [];
    public List<long> UnitNo = [];

    public override void Fields(Wire wire)
    {
        wire.Long(ref CardNo);
        wire.Numbers(ref PanelId);
        // Elements are longs here and ints in the call before, so swapping the two calls changes
        // the layout even though both use Numbers.
        wire.Numbers(ref UnitNo);
    }
}

public sealed class ExpeditionBeginAreaRes() : Protocol(Packet.ExpeditionBeginAreaRes)
{
    public List<_EXPEDITION_CARD> Card = [];
    /// <summary>
    /// Returned beside the cards so that a receiver can refresh its units as well.
    /// ExpeditionCancelAreaRes has the same two lists in the same order.
    /// </summary>
    public List<_UNIT_INFO> Unit = [];

    public override void Fields(Wire wire)
    {
        wire.List(ref Card);
        wire.List(ref Unit);
    }
}

public sealed class ExpeditionEndAreaReq() : Protocol(Packet.ExpeditionEndAreaReq)
{
    public long CardNo;

    public override void Fields(Wire wire) => wire.Long(ref CardNo);
}

public sealed class ExpeditionEndAreaRes() : Protocol(Packet.ExpeditionEndAreaRes)
{
    /// <summary>
    /// A _USER_INFO record, where the other expedition answers with user data send _USER_BASE_INFO.
    /// Code that handles those can't take this one unchanged.
    /// </summary>
    public _USER_INFO User = new();
    public List<_EXPEDITION_CARD> Card = [];
    public List<_EXPEDITION_EXPLORE_REWARD> Reward = [];
    public List<_UNIT_INFO> ExploreUnit = [];
    public List<_ACHIEVE_INFO> listAchieveInfo = [];

    public override void Fields(Wire wire)
    {
        wire.Record(ref User);
        wire.List(ref Card);
        wire.List(ref Reward);
        wire.List(ref ExploreUnit);
        wire.List(ref listAchieveInfo);
    }
}

public sealed class ExpeditionCancelAreaReq() : Protocol(Packet.ExpeditionCancelAreaReq)
{
    public long CardNo;

    public override void Fields(Wire wire) => wire.Long(ref CardNo);
}

public sealed class ExpeditionCancelAreaRes() : Protocol(Packet.ExpeditionCancelAreaRes)
{
    public List<_EXPEDITION_CARD> Card = [];
    public List<_UNIT_INFO> Unit = [];

    public override void Fields(Wire wire)
    {
        wire.List(ref Card);
        wire.List(ref Unit);
    }
}

public sealed class ExpeditionRubyFinishAreaReq() : Protocol(Packet.ExpeditionRubyFinishAreaReq)
{
    public long CardNo;

    public override void Fields(Wire wire) => wire.Long(ref CardNo);
}

/// <summary>
/// Brings back a single ruby amount, with no cards, rewards or user data. A receiver that needs the
/// card's new state has to get it from another answer.
/// </summary>
public sealed class ExpeditionRubyFinishAreaRes() : Protocol(Packet.ExpeditionRubyFinishAreaRes)
{
    public int RequireRubyQty;

    public override void Fields(Wire wire) => wire.Int(ref RequireRubyQty);
}

public sealed class ExpeditionAreaRewardReq() : Protocol(Packet.ExpeditionAreaRewardReq)
{
    public long CardNo;

    public override void Fields(Wire wire) => wire.Long(ref CardNo);
}

/// <summary>
/// Uses the same reward record as ExpeditionEndAreaRes but sends nothing else, so it gives no user,
/// card or unit data to update from.
/// </summary>
public sealed class ExpeditionAreaRewardRes() : Protocol(Packet.ExpeditionAreaRewardRes)
{
    public List<_EXPEDITION_EXPLORE_REWARD> Reward = [];

    public override void Fields(Wire wire) => wire.List(ref Reward);
}
