/*
 * Describes the messages for entering, clearing, reviving in and ranking stages, and for the world
 * map. A class holds its data in public fields, and its Fields override walks them in a fixed
 * order, passing them by ref so that the wire can read or replace them. The calls select the wire
 * form of a value: Record for one structure, List for a list of them, Numbers for a list of plain
 * integers. No lengths, ranges or links between fields are checked here, so callers must supply
 * consistent values. Responses start with empty lists and constructed records, so an untouched
 * member of those kinds is empty instead of null.
 */
namespace Kestrin.Data;

public sealed class StageClearReq() : Protocol(Packet.StageClearReq)
{
    public int nStageId;
    /// <summary>
    /// Holds plain longs, so it goes through Numbers; the lists of record types in the responses go
    /// through List instead.
    /// </summary>
    public List<long> listTeamUnitNo = [];
    public _UNIT_INFO strikerUnitInfo = new();
    public List<int> listClearedZoneId = [];
    /// <summary>
    /// Three longs in a row: exchanging two of their calls in Fields would still compile and only
    /// show up as values landing in the wrong members.
    /// </summary>
    public long nFriendUserNo,
        nSecretStageNo,
        nOpenerNo;
    public int nRank;
    /// <summary>
    /// The null! only quiets the compiler. A new request really holds null here until a caller or
    /// the wire assigns it, unlike the string members that start as an empty string.
    /// </summary>
    public string szToken = null!;
    public eSecretStageOwnerType nOpenerType;
    public double fClearTime;
    public int nRemainBossHP,
        nSuppressionPoint;

    /// <summary>
    /// The order matches the declarations, including those grouped under one type. To insert a
    /// member, put its call at the same position on both ends, or the values after it will be
    /// misread.
    /// </summary>
    public override void Fields(Wire wire)
    {
        wire.Int(ref nStageId);
        wire.Numbers(ref listTeamUnitNo);
        wire.Record(ref strikerUnitInfo);
        wire.Numbers(ref listClearedZoneId);
        wire.Long(ref nFriendUserNo);
        wire.Long(ref nSecretStageNo);
        wire.Long(ref nOpenerNo);
        wire.Int(ref nRank);
        // Uses RawText, whereas the szToken in StageEnterRes uses Text. The two calls are separate
        // wire operations, so don't swap one for the other when tidying.
        wire.RawText(ref szToken);
        wire.Byte(ref nOpenerType);
        // The clear time is a double, not a DateTime, so it carries a plain number and no calendar
        // date.
        wire.Double(ref fClearTime);
        wire.Int(ref nRemainBossHP);
        wire.Int(ref nSuppressionPoint);
    }
}

public sealed class StageClearRes() : Protocol(Packet.StageClearRes)
{
    public _USER_INFO userInfo = new();
    public _FRIEND_BASE_INFO targetFriendBaseInfo = new();
    public int Gold;
    public List<_ACHIEVE_INFO> listAchieveInfo = [];
    public List<_EXACHIEVE_INFO> listExAchieveInfo = [];
    public bool bUnitBookUnitAchieveComplete,
        bNewRecord;
    /// <summary>
    /// The gained points and the previous and current totals travel as separate ints, and nothing
    /// here derives one from another. For a total going from 100 to 130, the sender has to set 100
    /// and 130 itself.
    /// </summary>
    public int nSuppressionPoint,
        nGetGuildPoint,
        nGetStarCount,
        PrevGuildPoint,
        CurrentGuildPoint,
        PrevGuildMemberPoint;
    /// <summary>
    /// Declared on its own but sent directly after PrevGuildMemberPoint, so it still belongs to the
    /// run of ints above.
    /// </summary>
    public int CurrentGuildMemberPoint;
    public List<_REWARD_ITEM> Rewards = [];
    public List<_OBTAIN_ITEM> UnitMaxLevelReward = [];

    public override void Fields(Wire wire)
    {
        wire.Record(ref userInfo);
        wire.Record(ref targetFriendBaseInfo);
        wire.Int(ref Gold);
        wire.List(ref listAchieveInfo);
        wire.List(ref listExAchieveInfo);
        wire.Bool(ref bUnitBookUnitAchieveComplete);
        wire.Bool(ref bNewRecord);
        wire.Int(ref nSuppressionPoint);
        wire.Int(ref nGetGuildPoint);
        wire.Int(ref nGetStarCount);
        wire.Int(ref PrevGuildPoint);
        wire.Int(ref CurrentGuildPoint);
        wire.Int(ref PrevGuildMemberPoint);
        wire.Int(ref CurrentGuildMemberPoint);
        wire.List(ref Rewards);
        wire.List(ref UnitMaxLevelReward);
    }
}

public sealed class StageEnterReq() : Protocol(Packet.StageEnterReq)
{
    public int nStageId;
    public List<long> listTeamUnitNo = [];
    /// <summary>
    /// Unlike StageClearReq, the middle one of these three longs is a unit number and not a secret
    /// stage number, so the two requests can't share one layout.
    /// </summary>
    public long nFriendNo,
        nFriendLeaderUnitNo,
        nOpenerNo;
    public eSecretStageOwnerType nOpenerType;
    public List<int> listBuffIds = [];

    public override void Fields(Wire wire)
    {
        wire.Int(ref nStageId);
        wire.Numbers(ref listTeamUnitNo);
        wire.Long(ref nFriendNo);
        wire.Long(ref nFriendLeaderUnitNo);
        wire.Long(ref nOpenerNo);
        wire.Byte(ref nOpenerType);
        wire.Numbers(ref listBuffIds);
    }
}

public sealed class StageEnterRes() : Protocol(Packet.StageEnterRes)
{
    /// <summary>
    /// Three pairs follow, an int and then its date. Fields keeps the pairs interleaved, so it must
    /// not be regrouped into ints first and dates after.
    /// </summary>
    public int nStageStamina;
    public DateTime dtStageStamina;
    public int nPVPStamina;
    public DateTime dtPVPStamina;
    public int nTowerStamina;
    public DateTime dtTowerStamina;
    public List<_ACHIEVE_INFO> listAchieveInfo = [];
    public string szToken = "";
    public string szPlayingUserName = "";
    /// <summary>
    /// Until it is assigned, a DateTime holds its default of 1 January of year 1, so an unset begin
    /// time is a very old date and not null.
    /// </summary>
    public DateTime dtPlayingBeginTime;
    public _USER_WEALTH_INFO UserWealth = new();
    public int GuildRaidBossHP;
    /// <summary>
    /// A list of stamina records sent in addition to the three int and date pairs above; filling
    /// one does not fill the other.
    /// </summary>
    public List<_STAMINA_INFO> Stamina = [];

    public override void Fields(Wire wire)
    {
        wire.Int(ref nStageStamina);
        wire.Date(ref dtStageStamina);
        wire.Int(ref nPVPStamina);
        wire.Date(ref dtPVPStamina);
        wire.Int(ref nTowerStamina);
        wire.Date(ref dtTowerStamina);
        wire.List(ref listAchieveInfo);
        wire.Text(ref szToken);
        wire.Text(ref szPlayingUserName);
        wire.Date(ref dtPlayingBeginTime);
        wire.Record(ref UserWealth);
        wire.Int(ref GuildRaidBossHP);
        wire.List(ref Stamina);
    }
}

public sealed class StageRevivalReq() : Protocol(Packet.StageRevivalReq)
{
    public int StageId;

    public override void Fields(Wire wire) => wire.Int(ref StageId);
}

public sealed class StageRevivalRes() : Protocol(Packet.StageRevivalRes)
{
    public int RubyQty,
        FreeRubyQty;
    /// <summary>
    /// A byte, so the count can't go past 255; one more in unchecked arithmetic would wrap to 0.
    /// </summary>
    public byte RevivalCount;

    public override void Fields(Wire wire)
    {
        wire.Int(ref RubyQty);
        wire.Int(ref FreeRubyQty);
        wire.Byte(ref RevivalCount);
    }
}

public sealed class StageRankReq() : Protocol(Packet.StageRankReq);

public sealed class StageRankRes() : Protocol(Packet.StageRankRes)
{
    public List<_STAGE_RANK_INFO> StageRank = [];

    public override void Fields(Wire wire) => wire.List(ref StageRank);
}

public sealed class StageRevivalCostReq() : Protocol(Packet.StageRevivalCostReq)
{
    public int StageId;
    public byte RevivalCount;

    public override void Fields(Wire wire)
    {
        wire.Int(ref StageId);
        wire.Byte(ref RevivalCount);
    }
}

/// <summary>
/// The order is the reverse of the request: StageRevivalCostReq sends its int first and the byte
/// count second, while here the count comes first and the ruby amount follows.
/// </summary>
public sealed class StageRevivalCostRes() : Protocol(Packet.StageRevivalCostRes)
{
    public byte RevivalCount;
    public int RequireRubyQty;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref RevivalCount);
        wire.Int(ref RequireRubyQty);
    }
}

public sealed class StageRecordRankingReq() : Protocol(Packet.StageRecordRankingReq)
{
    public int StageId;

    public override void Fields(Wire wire) => wire.Int(ref StageId);
}

public sealed class StageRecordRankingRes() : Protocol(Packet.StageRecordRankingRes)
{
    public List<_STAGE_RECORD_INFO> listStageRecord = [];

    public override void Fields(Wire wire) => wire.List(ref listStageRecord);
}

/// <summary>
/// Sends the stage id before the comment text; the matching response carries no fields of its own.
/// </summary>
public sealed class StageRecordRankingCommentReq() : Protocol(Packet.StageRecordRankingCommentReq)
{
    public int StageId;
    public string Comment = "";

    public override void Fields(Wire wire)
    {
        wire.Int(ref StageId);
        wire.Text(ref Comment);
    }
}

public sealed class StageRecordRankingCommentRes() : Protocol(Packet.StageRecordRankingCommentRes);

public sealed class StageRecordUseHistoryReq() : Protocol(Packet.StageRecordUseHistoryReq)
{
    public int StageId;

    public override void Fields(Wire wire) => wire.Int(ref StageId);
}

public sealed class StageRecordUseHistoryRes() : Protocol(Packet.StageRecordUseHistoryRes)
{
    public List<_STAGE_UNIT_HISTORY_INFO> listStageUnitHistory = [];

    public override void Fields(Wire wire) => wire.List(ref listStageUnitHistory);
}

public sealed class StageAutoClearReq() : Protocol(Packet.StageAutoClearReq)
{
    public int nStageId;

    public override void Fields(Wire wire) => wire.Int(ref nStageId);
}

/// <summary>
/// Overlaps with StageClearRes but is not a prefix of it. After the gold, the four guild totals
/// come here before the achievement list, whereas StageClearRes sends its lists first.
/// </summary>
public sealed class StageAutoClearRes() : Protocol(Packet.StageAutoClearRes)
{
    public _USER_INFO userInfo = new();
    public int Gold,
        PrevGuildPoint,
        CurrentGuildPoint,
        PrevGuildMemberPoint,
        CurrentGuildMemberPoint;
    public List<_ACHIEVE_INFO> listAchieveInfo = [];
    public List<_REWARD_ITEM> Rewards = [];

    public override void Fields(Wire wire)
    {
        wire.Record(ref userInfo);
        wire.Int(ref Gold);
        wire.Int(ref PrevGuildPoint);
        wire.Int(ref CurrentGuildPoint);
        wire.Int(ref PrevGuildMemberPoint);
        wire.Int(ref CurrentGuildMemberPoint);
        wire.List(ref listAchieveInfo);
        wire.List(ref Rewards);
    }
}

public sealed class StageWorldMapReq() : Protocol(Packet.StageWorldMapReq);

public sealed class StageWorldMapRes() : Protocol(Packet.StageWorldMapRes)
{
    public List<_STAGE_RANK_INFO> StageRank = [];
    public List<_DYNAMIC_STAGE> DynamicStage = [];
    public List<_SECRET_STAGE_INFO> SecretStage = [];
    public List<_STAGE_EVENT> StageEvent = [];
    /// <summary>
    /// Has the same element type as DynamicStage, so swapping the two calls in Fields would compile
    /// and silently exchange the current and next stages.
    /// </summary>
    public List<_DYNAMIC_STAGE> NextDynamicStage = [];
    public List<_FRIEND_USER_INFO> Friends = [];
    public List<_ACHIEVE_INFO> ActiveAcheive = [];
    public List<_EXACHIEVE_INFO> ActiveExAcheive = [];
    /// <summary>
    /// The elements are bytes, so the values range from 0 to 255 and the list goes through Numbers,
    /// between the record lists and the single records.
    /// </summary>
    public List<byte> FestivalStage = [];
    /// <summary>
    /// This and the two members below are single records that start as constructed instances, so a
    /// receiver can't use a null check to learn whether one was filled in.
    /// </summary>
    public _DRAGON_RAID_INFO OpenDragon = new();
    public _STAMINA_INFO DragonRaidStamina = new();
    public _OPERATION_EVENT ActiveOperationEvent = new();

    /// <summary>
    /// Twelve calls in declaration order: eight record lists, one number list and three records.
    /// </summary>
    public override void Fields(Wire wire)
    {
        wire.List(ref StageRank);
        wire.List(ref DynamicStage);
        wire.List(ref SecretStage);
        wire.List(ref StageEvent);
        wire.List(ref NextDynamicStage);
        wire.List(ref Friends);
        wire.List(ref ActiveAcheive);
        wire.List(ref ActiveExAcheive);
        wire.Numbers(ref FestivalStage);
        wire.Record(ref OpenDragon);
        wire.Record(ref DragonRaidStamina);
        wire.Record(ref ActiveOperationEvent);
    }
}
