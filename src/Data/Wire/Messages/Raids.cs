/*
 * Messages for guild raids and dragon raids: stage lists, rankings, who is playing, and the start,
 * end, lobby and reward steps of a dragon raid. Requests are small, often empty or a single stage
 * id, and the answers carry the state as records and lists. Fields hands these to Wire in a fixed
 * order, with no field skipped depending on another's value. The start answer gives out a token
 * and the end request carries one, both sent the same way.
 */
namespace Kestrin.Data;

public sealed class StageGuildRaidListReq() : Protocol(Packet.StageGuildRaidListReq);

public sealed class StageGuildRaidListRes() : Protocol(Packet.StageGuildRaidListRes)
{
    public List<_GUILD_RAID_STAGE_INFO> RaidStage = [];
    /// <summary>
    /// Both are ints next to each other on the wire, so their order must be kept for the values to
    /// land in the right field.
    /// </summary>
    public int TotalStarCount,
        SuppressionPoint;
    public DateTime SeasonEndDateTime;
    /// <summary>
    /// Does not decide what is sent: the season reward fields follow even when this is false, and a
    /// reader must still take them.
    /// </summary>
    public bool ShowRewardYN;
    public int SeasonRewardRank,
        SeasonRewardGuildPoint,
        SeasonRewardStarCount;
    /// <summary>
    /// A single item that starts as a new object, so it is there even when the season brought no
    /// reward.
    /// </summary>
    public _OBTAIN_ITEM SeasonRewardStar = new();

    public override void Fields(Wire wire)
    {
        wire.List(ref RaidStage);
        wire.Int(ref TotalStarCount);
        wire.Int(ref SuppressionPoint);
        wire.Date(ref SeasonEndDateTime);
        wire.Bool(ref ShowRewardYN);
        wire.Int(ref SeasonRewardRank);
        wire.Int(ref SeasonRewardGuildPoint);
        wire.Int(ref SeasonRewardStarCount);
        wire.Record(ref SeasonRewardStar);
    }
}

public sealed class StageGuildRaidRankingReq() : Protocol(Packet.StageGuildRaidRankingReq);

public sealed class StageGuildRaidRankingRes() : Protocol(Packet.StageGuildRaidRankingRes)
{
    /// <summary>
    /// Members of a guild ranking, a different record type from the _DRAGON_RAID_RANK used for
    /// dragon raids.
    /// </summary>
    public List<_GUILD_MEMBER_RANK> Ranking = [];

    public override void Fields(Wire wire) => wire.List(ref Ranking);
}

public sealed class StageGuildRaidPlayingUserReq() : Protocol(Packet.StageGuildRaidPlayingUserReq)
{
    public int StageId;

    public override void Fields(Wire wire) => wire.Int(ref StageId);
}

public sealed class StageGuildRaidPlayingUserRes() : Protocol(Packet.StageGuildRaidPlayingUserRes)
{
    public string szPlayingUserName = "";
    /// <summary>
    /// Keeps the default DateTime, the start of year 1, until something sets it, so that value
    /// means no time was given.
    /// </summary>
    public DateTime dtPlayingBeginTime;

    public override void Fields(Wire wire)
    {
        wire.Text(ref szPlayingUserName);
        wire.Date(ref dtPlayingBeginTime);
    }
}

public sealed class StageDragonRaidStartReq() : Protocol(Packet.StageDragonRaidStartReq)
{
    public int nStageId;

    public override void Fields(Wire wire) => wire.Int(ref nStageId);
}

public sealed class StageDragonRaidStartRes() : Protocol(Packet.StageDragonRaidStartRes)
{
    public List<_ACHIEVE_INFO> listAchieveInfo = [];
    public string szToken = "";
    public _STAMINA_INFO DragonRaidStamina = new();
    public _DRAGON_RAID_USER_INFO Slayer = new();

    public override void Fields(Wire wire)
    {
        wire.List(ref listAchieveInfo);
        // Sent with Text, as is Token in StageDragonRaidEndReq; changing one call means changing
        // the other so that the token survives the round trip.
        wire.Text(ref szToken);
        // The stamina and the slayer come after a list and a text of any length, so neither has a
        // fixed offset.
        wire.Record(ref DragonRaidStamina);
        wire.Record(ref Slayer);
    }
}

public sealed class StageDragonRaidEndReq() : Protocol(Packet.StageDragonRaidEndReq)
{
    public int nStageId;
    public string Token = "";
    /// <summary>
    /// A long where the counts are ints, so damage may go above 2,147,483,647, the highest value an
    /// int can hold.
    /// </summary>
    public long Damage;
    public int BreakCount,
        DebuffCount,
        TimeInGame;

    public override void Fields(Wire wire)
    {
        wire.Int(ref nStageId);
        wire.Text(ref Token);
        wire.Long(ref Damage);
        // Three ints in a row; a changed order would still be read without error but would mix up
        // the counts and the time.
        wire.Int(ref BreakCount);
        wire.Int(ref DebuffCount);
        wire.Int(ref TimeInGame);
    }
}

/// <summary>
/// Returns the dragon and the slayer as whole records, not as differences, so the receiver can
/// replace what it holds.
/// </summary>
public sealed class StageDragonRaidEndRes() : Protocol(Packet.StageDragonRaidEndRes)
{
    public List<_REWARD_ITEM> Rewards = [];
    public _DRAGON_RAID_INFO Dragon = new();
    public _DRAGON_RAID_USER_INFO Slayer = new();
    public int DragonCrystal;
    public List<_ACHIEVE_INFO> ListAchieveInfo = [];
    /// <summary>
    /// One item record, kept apart from Rewards and sent even when nothing was gained.
    /// </summary>
    public _COLLECT_ITEM_INFO OperationEventMoney = new();

    public override void Fields(Wire wire)
    {
        wire.List(ref Rewards);
        wire.Record(ref Dragon);
        wire.Record(ref Slayer);
        wire.Int(ref DragonCrystal);
        wire.List(ref ListAchieveInfo);
        wire.Record(ref OperationEventMoney);
    }
}

/// <summary>
/// Adds no fields, so the answer can depend only on who asks and on the server's own state.
/// </summary>
public sealed class StageDragonRaidWorldMapReq() : Protocol(Packet.StageDragonRaidWorldMapReq);

public sealed class StageDragonRaidWorldMapRes() : Protocol(Packet.StageDragonRaidWorldMapRes)
{
    public _DRAGON_RAID_INFO OpenDragon = new();
    public _STAMINA_INFO DragonRaidStamina = new();

    public override void Fields(Wire wire)
    {
        wire.Record(ref OpenDragon);
        wire.Record(ref DragonRaidStamina);
    }
}

public sealed class StageDragonRaidLobbyReq() : Protocol(Packet.StageDragonRaidLobbyReq)
{
    public int nStageId;

    public override void Fields(Wire wire) => wire.Int(ref nStageId);
}

public sealed class StageDragonRaidLobbyRes() : Protocol(Packet.StageDragonRaidLobbyRes)
{
    /// <summary>
    /// Rank and ListTopPerformer have the same element type, so swapping their calls would not fail
    /// but would show one list as the other.
    /// </summary>
    public List<_DRAGON_RAID_RANK> Rank = [];
    public List<_DRAGON_RAID_RANK> ListTopPerformer = [];
    public _DRAGON_RAID_USER_INFO Slayer = new();
    /// <summary>
    /// A single entry of the type used in the two lists, for one slayer's own place.
    /// </summary>
    public _DRAGON_RAID_RANK SlayerRank = new();
    public _DRAGON_RAID_INFO Dragon = new();
    public List<_ACHIEVE_INFO> ListAchieveInfo = [];

    public override void Fields(Wire wire)
    {
        wire.List(ref Rank);
        wire.List(ref ListTopPerformer);
        wire.Record(ref Slayer);
        wire.Record(ref SlayerRank);
        wire.Record(ref Dragon);
        wire.List(ref ListAchieveInfo);
    }
}

public sealed class StageDragonRaidRewardReq() : Protocol(Packet.StageDragonRaidRewardReq);

public sealed class StageDragonRaidRewardRes() : Protocol(Packet.StageDragonRaidRewardRes)
{
    public _DRAGON_RAID_INFO Dragon = new();
    /// <summary>
    /// Rewards and History are sent whether this is true or false; the receiver decides what to
    /// show.
    /// </summary>
    public bool IsShowReward;
    public List<_REWARD_ITEM> Rewards = [];
    public _DRAGON_RAID_HISTORY History = new();

    public override void Fields(Wire wire)
    {
        wire.Record(ref Dragon);
        wire.Bool(ref IsShowReward);
        wire.List(ref Rewards);
        // The history is a record and not a list, and closes the message after the rewards, whose
        // number varies.
        wire.Record(ref History);
    }
}
