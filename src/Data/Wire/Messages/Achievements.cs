/*
 * Carries achievement lists and reward claims, along with boosts, dynamic stages, attendance,
 * events and guild special quests. Most exchanges pair a small or empty request with an answer
 * that holds lists of records. Every Fields override runs in both directions, so adding, removing
 * or moving a Wire call changes what is sent and what is expected at once. Lists and records start
 * as empty objects and not null, so an answer that is only partly filled can still be written.
 * Several answers share record types such as _ACHIEVE_INFO, and a change to such a record's layout
 * reaches all of them.
 */
namespace Kestrin.Data;

public sealed class AchieveListReq() : Protocol(Packet.AchieveListReq);

public sealed class AchieveListRes() : Protocol(Packet.AchieveListRes)
{
    public List<_ACHIEVE_INFO> listAchieveInfo = [];
    public int nAchievePoint;

    public override void Fields(Wire wire)
    {
        wire.List(ref listAchieveInfo);
        wire.Int(ref nAchievePoint);
    }
}

public sealed class GuildAchieveListReq() : Protocol(Packet.GuildAchieveListReq);

/// <summary>
/// Differs in layout from AchieveListRes: the quest list sits between the achievements and the
/// closing int, so one can't be read as the other.
/// </summary>
public sealed class GuildAchieveListRes() : Protocol(Packet.GuildAchieveListRes)
{
    public List<_ACHIEVE_INFO> listAchieveInfo = [];
    public List<_SPECIAL_QUEST_INFO> listSpecialQuestInfo = [];
    public int MaxSpecialQuestCount;

    public override void Fields(Wire wire)
    {
        wire.List(ref listAchieveInfo);
        wire.List(ref listSpecialQuestInfo);
        wire.Int(ref MaxSpecialQuestCount);
    }
}

public sealed class AchieveRewardReq() : Protocol(Packet.AchieveRewardReq)
{
    /// <summary>
    /// Takes several ids, so one request can claim many rewards. Plain ints go through Numbers,
    /// while List is used for records.
    /// </summary>
    public List<int> listTableId = [];

    public override void Fields(Wire wire) => wire.Numbers(ref listTableId);
}

public sealed class AchieveRewardRes() : Protocol(Packet.AchieveRewardRes)
{
    public _USER_INFO userInfo = new();
    /// <summary>
    /// Has the same element type as listAchieveInfo, which follows it directly. Swapping the two
    /// calls in Fields would still compile, but would put the claimed entries into the other list.
    /// </summary>
    public List<_ACHIEVE_INFO> listRewardAchieve = [];
    public List<_ACHIEVE_INFO> listAchieveInfo = [];
    public _GUILD_MEMBER guildMemberInfo = new();
    public Dictionary<int, List<_REWARD_ITEM>> dicRewards = [];

    public override void Fields(Wire wire)
    {
        wire.Record(ref userInfo);
        wire.List(ref listRewardAchieve);
        wire.List(ref listAchieveInfo);
        wire.Record(ref guildMemberInfo);
        // The lambda handles only the value of an entry, here a nested list, and leaves the int
        // key to Map. It gets its own wire parameter because a static lambda can't capture the
        // outer one.
        wire.Map(ref dicRewards, static (wire, ref value) => wire.List(ref value));
    }
}

public sealed class AchieveUpdateReq() : Protocol(Packet.AchieveUpdateReq)
{
    public List<_ACHIEVE_INFO> listAchieveInfo = [];

    public override void Fields(Wire wire) => wire.List(ref listAchieveInfo);
}

public sealed class AchieveUpdateRes() : Protocol(Packet.AchieveUpdateRes)
{
    public List<_ACHIEVE_INFO> listAchieveInfo = [];

    public override void Fields(Wire wire) => wire.List(ref listAchieveInfo);
}

public sealed class BoostReq() : Protocol(Packet.BoostReq);

/// <summary>
/// Gathers five kinds of active effect as lists, but the operation event as one record. That same
/// record type also comes alone in OperationEventRes, so its layout matters to both answers.
/// </summary>
public sealed class BoostRes() : Protocol(Packet.BoostRes)
{
    public List<_BOOST> ActiveBoost = [];
    public List<_BUFF_NATION> ActiveBuffNation = [];
    public List<_WORLD_EVENT> ActiveWorldEvent = [];
    public List<_STAGE_EVENT> ActiveStageEvent = [];
    public List<_GUILD_BONUS> ActiveGuildBonus = [];
    public _OPERATION_EVENT ActiveOperationEvent = new();

    public override void Fields(Wire wire)
    {
        wire.List(ref ActiveBoost);
        wire.List(ref ActiveBuffNation);
        wire.List(ref ActiveWorldEvent);
        wire.List(ref ActiveStageEvent);
        wire.List(ref ActiveGuildBonus);
        wire.Record(ref ActiveOperationEvent);
    }
}

public sealed class DynamicStageReq() : Protocol(Packet.DynamicStageReq);

public sealed class DynamicStageRes() : Protocol(Packet.DynamicStageRes)
{
    public List<_DYNAMIC_STAGE> DynamicStage = [];
    public List<_SECRET_STAGE_INFO> SecretStage = [];
    public List<_STAGE_EVENT> StageEvent = [];
    /// <summary>
    /// Shares its element type with DynamicStage, and only the position in Fields separates the
    /// two. The secret stages and stage events are written between them.
    /// </summary>
    public List<_DYNAMIC_STAGE> NextDynamicStage = [];
    /// <summary>
    /// Elements are bytes, so a value must lie within 0 to 255. Widening the element type has to
    /// happen on both ends together.
    /// </summary>
    public List<byte> FestivalStage = [];

    public override void Fields(Wire wire)
    {
        wire.List(ref DynamicStage);
        wire.List(ref SecretStage);
        wire.List(ref StageEvent);
        wire.List(ref NextDynamicStage);
        wire.Numbers(ref FestivalStage);
    }
}

public sealed class DynamicStageClearResetReq() : Protocol(Packet.DynamicStageClearResetReq)
{
    public int DynamicID;

    public override void Fields(Wire wire) => wire.Int(ref DynamicID);
}

public sealed class DynamicStageClearResetRes() : Protocol(Packet.DynamicStageClearResetRes)
{
    /// <summary>
    /// The free amount goes first here, while SyncUserRubyRes sends its free balance second. Both
    /// are pairs of ints, so copying the order from there would swap the amounts without a type
    /// error.
    /// </summary>
    public int FreeRubyQty,
        RubyQty;
    public List<_DYNAMIC_STAGE> DynamicStage = [];

    public override void Fields(Wire wire)
    {
        wire.Int(ref FreeRubyQty);
        wire.Int(ref RubyQty);
        wire.List(ref DynamicStage);
    }
}

public sealed class AttendanceInfoReq() : Protocol(Packet.AttendanceInfoReq);

public sealed class AttendanceInfoRes() : Protocol(Packet.AttendanceInfoRes)
{
    public List<AttendanceEventInfo> listAttendanceInfo = [];

    public override void Fields(Wire wire) => wire.List(ref listAttendanceInfo);
}

public sealed class EventAchieveReq() : Protocol(Packet.EventAchieveReq)
{
    public int EventAchieveGroupId;

    public override void Fields(Wire wire) => wire.Int(ref EventAchieveGroupId);
}

public sealed class EventAchieveRes() : Protocol(Packet.EventAchieveRes)
{
    public List<_ACHIEVE_INFO> EventAchieveInfoList = [];

    public override void Fields(Wire wire) => wire.List(ref EventAchieveInfoList);
}

public sealed class ImageEventListReq() : Protocol(Packet.ImageEventListReq);

public sealed class ImageEventListRes() : Protocol(Packet.ImageEventListRes)
{
    public List<_EVENT_ACHIEVE> EventAchieveList = [];

    public override void Fields(Wire wire) => wire.List(ref EventAchieveList);
}

/// <summary>
/// Needs no league, unlike SpecialPvpAchieveReq, which sends a _PVP_LEAGUE record to get its list.
/// </summary>
public sealed class PVPAchieveListReq() : Protocol(Packet.PVPAchieveListReq);

public sealed class PVPAchieveListRes() : Protocol(Packet.PVPAchieveListRes)
{
    public List<_ACHIEVE_INFO> listAchieveInfo = [];

    public override void Fields(Wire wire) => wire.List(ref listAchieveInfo);
}

public sealed class ExAchieveRewardReq() : Protocol(Packet.ExAchieveRewardReq)
{
    public List<int> listTableId = [];

    public override void Fields(Wire wire) => wire.Numbers(ref listTableId);
}

public sealed class ExAchieveRewardRes() : Protocol(Packet.ExAchieveRewardRes)
{
    public _USER_INFO userInfo = new();
    /// <summary>
    /// Uses _EXACHIEVE_INFO, not the _ACHIEVE_INFO of AchieveRewardRes. This answer also has no
    /// guild member and no second achievement list, so the two need separate handling.
    /// </summary>
    public List<_EXACHIEVE_INFO> listRewardExAchieve = [];
    public Dictionary<int, List<_REWARD_ITEM>> dicReward = [];

    public override void Fields(Wire wire)
    {
        wire.Record(ref userInfo);
        wire.List(ref listRewardExAchieve);
        // Nested like the map in AchieveRewardRes: the lambda passes on the reward list that
        // belongs to one int key.
        wire.Map(ref dicReward, static (wire, ref value) => wire.List(ref value));
    }
}

public sealed class GuideAchieveReq() : Protocol(Packet.GuideAchieveReq);

public sealed class GuideAchieveRes() : Protocol(Packet.GuideAchieveRes)
{
    public List<_ACHIEVE_INFO> GuideAchieveList = [];

    public override void Fields(Wire wire) => wire.List(ref GuideAchieveList);
}

public sealed class AllClearListReq() : Protocol(Packet.AllClearListReq);

public sealed class AllClearListRes() : Protocol(Packet.AllClearListRes)
{
    public List<_EXACHIEVE_INFO> listAllCleardStage = [];

    public override void Fields(Wire wire) => wire.List(ref listAllCleardStage);
}

public sealed class SpecialPvpAchieveReq() : Protocol(Packet.SpecialPvpAchieveReq)
{
    /// <summary>
    /// Starts as a default record, so a sender that forgets to fill it still sends a request, only
    /// with default league data.
    /// </summary>
    public _PVP_LEAGUE League = new();

    public override void Fields(Wire wire) => wire.Record(ref League);
}

public sealed class SpecialPvpAchieveRes() : Protocol(Packet.SpecialPvpAchieveRes)
{
    public List<_ACHIEVE_INFO> listSpecialPvpAchieveList = [];

    public override void Fields(Wire wire) => wire.List(ref listSpecialPvpAchieveList);
}

public sealed class SpecialQuestBuyReq() : Protocol(Packet.SpecialQuestBuyReq)
{
    public int QuestId;

    public override void Fields(Wire wire) => wire.Int(ref QuestId);
}

public sealed class SpecialQuestBuyRes() : Protocol(Packet.SpecialQuestBuyRes)
{
    public List<_SPECIAL_QUEST_INFO> QuestInfo = [];
    public int GuildPoint;
    public _USER_WEALTH_INFO UserWealth = new();

    public override void Fields(Wire wire)
    {
        wire.List(ref QuestInfo);
        wire.Int(ref GuildPoint);
        wire.Record(ref UserWealth);
    }
}

public sealed class SpecialQuestCancelReq() : Protocol(Packet.SpecialQuestCancelReq)
{
    public int QuestId;

    public override void Fields(Wire wire) => wire.Int(ref QuestId);
}

/// <summary>
/// Matches SpecialQuestBuyRes field for field, so a change to one layout doesn't carry over to the
/// other unless made in both.
/// </summary>
public sealed class SpecialQuestCancelRes() : Protocol(Packet.SpecialQuestCancelRes)
{
    public List<_SPECIAL_QUEST_INFO> QuestInfo = [];
    public int GuildPoint;
    public _USER_WEALTH_INFO UserWealth = new();

    public override void Fields(Wire wire)
    {
        wire.List(ref QuestInfo);
        wire.Int(ref GuildPoint);
        wire.Record(ref UserWealth);
    }
}

/// <summary>
/// Names no quest, unlike the buy and cancel requests, which each send a QuestId.
/// </summary>
public sealed class SpecialQuestChangeReq() : Protocol(Packet.SpecialQuestChangeReq);

/// <summary>
/// Leaves out the UserWealth record that the buy and cancel answers end with, so a receiver can't
/// refresh the user's wealth from it.
/// </summary>
public sealed class SpecialQuestChangeRes() : Protocol(Packet.SpecialQuestChangeRes)
{
    public List<_SPECIAL_QUEST_INFO> QuestInfo = [];
    public int GuildPoint;

    public override void Fields(Wire wire)
    {
        wire.List(ref QuestInfo);
        wire.Int(ref GuildPoint);
    }
}

public sealed class OperationEventReq() : Protocol(Packet.OperationEventReq);

public sealed class OperationEventRes() : Protocol(Packet.OperationEventRes)
{
    public _OPERATION_EVENT ActiveOperationEvent = new();

    public override void Fields(Wire wire) => wire.Record(ref ActiveOperationEvent);
}
