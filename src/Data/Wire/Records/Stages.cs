namespace Kestrin.Data;

/// <summary>A stage reference.</summary>
public sealed class _STAGE_INFO : Protocol
{
    public int stageGroupId,
        stageId;

    public override void Fields(Wire wire)
    {
        wire.Int(ref stageGroupId);
        wire.Int(ref stageId);
    }

    public _STAGE_INFO() { }

    public _STAGE_INFO(int stageGroupId, int stageId)
    {
        this.stageGroupId = stageGroupId;
        this.stageId = stageId;
    }
}

/// <summary>The rank earned on one stage.</summary>
public sealed class _STAGE_RANK_INFO : Protocol
{
    public int StageGroupId,
        StageId;
    public eStageType StageType;
    public byte StageRank; // rank earned on the stage
    public int TotalRank;

    public override void Fields(Wire wire)
    {
        wire.Int(ref StageGroupId);
        wire.Int(ref StageId);
        wire.Byte(ref StageType);
        wire.Byte(ref StageRank);
        wire.Int(ref TotalRank);
    }

    public _STAGE_RANK_INFO() { }

    public _STAGE_RANK_INFO(int stageGroupId, int stageId, eStageType stageType, byte rank)
    {
        StageGroupId = stageGroupId;
        StageId = stageId;
        StageType = stageType;
        StageRank = rank;
    }
}

/// <summary>An open secret stage.</summary>
public sealed class _SECRET_STAGE_INFO : Protocol
{
    // Opened by the user (1) or by the guild (2).
    public eSecretStageOwnerType OwnerType = eSecretStageOwnerType.eSECRET_STAGE_OWNER_IS_USER;
    public long OwnerNo; // owner's account or guild number
    public string OwnerName = "";
    public long StageNo;
    public int StageGroupId;
    public DateTime BeginDateTime,
        EndDateTime;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref OwnerType);
        wire.Long(ref OwnerNo);
        wire.Text(ref OwnerName);
        wire.Long(ref StageNo);
        wire.Int(ref StageGroupId);
        wire.Date(ref BeginDateTime);
        wire.Date(ref EndDateTime);
    }
}

/// <summary>How often a secret stage was shared. Never sent.</summary>
public sealed class _SECRET_STAGE_SEND_COUNT_INFO
{
    public long secretNo;
    public short sendCount;
}

/// <summary>One time-limited (daily, weekly, event) stage group that is open.</summary>
public sealed class _DYNAMIC_STAGE : Protocol
{
    public int DynamicID;
    public eStageType StageType;
    public int DynamicGroupID,
        StageThemeID,
        StageGroupID;
    public byte ClearCount; // clears used today
    public byte MaxClearCount;
    public int ClearStringID;
    public bool CanReset; // the clear count can be reset
    public byte ResetCount,
        MaxResetCount;
    public int RequiredRubyQtyByReset; // rubies one reset costs
    public bool IsShowDateTime; // show the opening period
    public DateTime BeginDateTime,
        EndDateTime;

    [NotSent]
    public int openID; // id under which the client opened the stage

    public override void Fields(Wire wire)
    {
        wire.Int(ref DynamicID);
        wire.Byte(ref StageType);
        wire.Int(ref DynamicGroupID);
        wire.Int(ref StageThemeID);
        wire.Int(ref StageGroupID);
        wire.Byte(ref ClearCount);
        wire.Byte(ref MaxClearCount);
        wire.Int(ref ClearStringID);
        wire.Bool(ref CanReset);
        wire.Byte(ref ResetCount);
        wire.Byte(ref MaxResetCount);
        wire.Int(ref RequiredRubyQtyByReset);
        wire.Bool(ref IsShowDateTime);
        wire.Date(ref BeginDateTime);
        wire.Date(ref EndDateTime);
    }

    public void SetOpenID(int id) => openID = id;

    public int GetOpenID() => openID;
}

/// <summary>Clear state of one dynamic stage.</summary>
public sealed class _DYNAMIC_STAGE_CLEAR_INFO : Protocol
{
    public int DynamicID;
    public eStageType StageType;
    public int DynamicGroupID,
        StageGroupId;
    public byte ClearCount;
    public DateTime BeginDateTime,
        EndDateTime;

    [NotSent]
    public byte ResetClearCount;

    [NotSent]
    public DateTime ResetDateTime;

    public override void Fields(Wire wire)
    {
        wire.Int(ref DynamicID);
        wire.Byte(ref StageType);
        wire.Int(ref DynamicGroupID);
        wire.Int(ref StageGroupId);
        wire.Byte(ref ClearCount);
        wire.Date(ref BeginDateTime);
        wire.Date(ref EndDateTime);
    }
}

/// <summary>Rewards of one stage clear. Never sent.</summary>
public sealed class _STAGE_REWARD
{
    public int Exp,
        Gold,
        UnitExp;
    public short SecretGauge;
    public int SuppressionPoint,
        GuildPoint,
        GuildRaidStar;

    public void Clear() => Exp = Gold = UnitExp = SuppressionPoint = GuildPoint = GuildRaidStar = SecretGauge = 0;
}

/// <summary>One row of a stage record ranking.</summary>
public sealed class _STAGE_RECORD_INFO : Protocol
{
    public int Ranking;
    public long UserNo;
    public int UserLevel;
    public string UserName = "";
    public double ClearTime;
    public string Comment = ""; // the player's comment
    public string GuildName = "";
    public List<_UNIT_RECORD> listUnit = [];

    public override void Fields(Wire wire)
    {
        wire.Int(ref Ranking);
        wire.Long(ref UserNo);
        wire.Int(ref UserLevel);
        wire.Text(ref UserName);
        wire.Double(ref ClearTime);
        wire.Text(ref Comment);
        wire.Text(ref GuildName);
        wire.List(ref listUnit);
    }

    public _STAGE_RECORD_INFO() { }

    public _STAGE_RECORD_INFO(int ranking, long userNo, string userName, int userLevel, double clearTime, string guildName)
    {
        Ranking = ranking;
        UserNo = userNo;
        UserName = userName;
        UserLevel = userLevel;
        ClearTime = clearTime;
        GuildName = guildName;
    }
}

/// <summary>One hero of a recorded team.</summary>
public sealed class _UNIT_RECORD : Protocol
{
    public int UnitId,
        TeamSlot,
        UnitLevel,
        UnitGrade,
        UltimateGrade,
        CategoryId;

    public override void Fields(Wire wire)
    {
        wire.Int(ref UnitId);
        wire.Int(ref TeamSlot);
        wire.Int(ref UnitLevel);
        wire.Int(ref UnitGrade);
        wire.Int(ref UltimateGrade);
        wire.Int(ref CategoryId);
    }
}

/// <summary>How often a hero was used in each team slot on a stage.</summary>
public sealed class _STAGE_UNIT_HISTORY_INFO : Protocol
{
    public int StageId,
        UnitId,
        CategoryId,
        TeamSlot0,
        TeamSlot1,
        TeamSlot2,
        TeamSlot3;

    public override void Fields(Wire wire)
    {
        wire.Int(ref StageId);
        wire.Int(ref UnitId);
        wire.Int(ref CategoryId);
        wire.Int(ref TeamSlot0);
        wire.Int(ref TeamSlot1);
        wire.Int(ref TeamSlot2);
        wire.Int(ref TeamSlot3);
    }
}

/// <summary>One recommended team for a stage.</summary>
public sealed class StageTeamInfo : Protocol
{
    public int Rank; // place among the recommendations
    public int Ratio; // share of players using it
    public List<RecommendTeam> RecommendTeam = [];

    public override void Fields(Wire wire)
    {
        wire.Int(ref Rank);
        wire.Int(ref Ratio);
        wire.List(ref RecommendTeam);
    }
}

/// <summary>One slot of a recommended team.</summary>
public sealed class RecommendTeam : Protocol
{
    public eTeamSlot Slot;
    public int UnitId;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref Slot);
        wire.Int(ref UnitId);
    }
}

/// <summary>One recommended five-hero team for a stage.</summary>
public sealed class StageExTeamInfo : Protocol
{
    public int Rank; // place among the recommendations
    public int Ratio; // share of players using it
    public List<RecommendExTeam> RecommendExTeam = [];

    public override void Fields(Wire wire)
    {
        wire.Int(ref Rank);
        wire.Int(ref Ratio);
        wire.List(ref RecommendExTeam);
    }
}

/// <summary>One slot of a recommended five-hero team.</summary>
public sealed class RecommendExTeam : Protocol
{
    public eTeamExtendSlot Slot;
    public int UnitId;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref Slot);
        wire.Int(ref UnitId);
    }
}

/// <summary>A hero's use share per stage kind.</summary>
public sealed class UnitStatistics : Protocol
{
    public eStageType StageType;
    public int Ratio; // use share

    public override void Fields(Wire wire)
    {
        wire.Byte(ref StageType);
        wire.Int(ref Ratio);
    }
}

/// <summary>An orb category's use share.</summary>
public sealed class OrbStatistics : Protocol
{
    public eOrbCateType OrbCategory;
    public int Ratio; // use share
    public List<short> OrbOptionAbility = []; // option abilities seen with it

    public override void Fields(Wire wire)
    {
        wire.Byte(ref OrbCategory);
        wire.Int(ref Ratio);
        wire.Numbers(ref OrbOptionAbility);
    }
}
