namespace Kestrin.Data;

/// <summary>
/// The account summary: identity, level experience, guild, limits, every currency and the three staminas with their last
/// update times.
/// </summary>
public class _USER_BASE_INFO : Protocol
{
    public long UserNo;
    public string UserName = "";
    public int Exp; // account experience (the account level is derived from it)
    public eAttendanceUserType UserType; // player kind for attendance events
    public long GuildNo;
    public int StageRankMaxCount;
    public short UnitSlotMaxCount; // size of the hero inventory
    public long LeaderUnitNo; // hero number of the leader of the last team played
    public bool IsExistsMail; // unread mail waiting
    public int Gold;
    public int Ruby; // paid rubies
    public int FreeRuby;
    public short StagePoint; // secret stage gauge points
    public int HonorPoint; // honor points (versus currency)
    public int AchievePoint,
        FriendshipPoint,
        SummonPoint,
        FestivalCoin,
        ComposeGauge,
        DragonCrystal,
        StageStamina;
    public DateTime StageStaminaDateTime; // last adventure stamina update
    public int PvpStamina;
    public DateTime PvpStaminaDateTime; // last versus stamina update
    public int TowerStamina;
    public DateTime TowerStaminaDateTime; // last tower stamina update

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.Text(ref UserName);
        wire.Int(ref Exp);
        wire.Byte(ref UserType);
        wire.Long(ref GuildNo);
        wire.Int(ref StageRankMaxCount);
        wire.Short(ref UnitSlotMaxCount);
        wire.Long(ref LeaderUnitNo);
        wire.Bool(ref IsExistsMail);
        wire.Int(ref Gold);
        wire.Int(ref Ruby);
        wire.Int(ref FreeRuby);
        wire.Short(ref StagePoint);
        wire.Int(ref HonorPoint);
        wire.Int(ref AchievePoint);
        wire.Int(ref FriendshipPoint);
        wire.Int(ref SummonPoint);
        wire.Int(ref FestivalCoin);
        wire.Int(ref ComposeGauge);
        wire.Int(ref DragonCrystal);
        wire.Int(ref StageStamina);
        wire.Date(ref StageStaminaDateTime);
        wire.Int(ref PvpStamina);
        wire.Date(ref PvpStaminaDateTime);
        wire.Int(ref TowerStamina);
        wire.Date(ref TowerStaminaDateTime);
    }

    /// <summary>A copy of the summary alone, also of a full account.</summary>
    public _USER_BASE_INFO ToCopy() =>
        new()
        {
            UserNo = UserNo,
            UserName = UserName,
            Exp = Exp,
            UserType = UserType,
            GuildNo = GuildNo,
            StageRankMaxCount = StageRankMaxCount,
            UnitSlotMaxCount = UnitSlotMaxCount,
            LeaderUnitNo = LeaderUnitNo,
            IsExistsMail = IsExistsMail,
            Gold = Gold,
            Ruby = Ruby,
            FreeRuby = FreeRuby,
            StagePoint = StagePoint,
            HonorPoint = HonorPoint,
            AchievePoint = AchievePoint,
            FriendshipPoint = FriendshipPoint,
            SummonPoint = SummonPoint,
            FestivalCoin = FestivalCoin,
            ComposeGauge = ComposeGauge,
            DragonCrystal = DragonCrystal,
            StageStamina = StageStamina,
            StageStaminaDateTime = StageStaminaDateTime,
            PvpStamina = PvpStamina,
            PvpStaminaDateTime = PvpStaminaDateTime,
            TowerStamina = TowerStamina,
            TowerStaminaDateTime = TowerStaminaDateTime,
        };

    public _USER_WEALTH_INFO GetWealth() =>
        new()
        {
            Gold = Gold,
            Ruby = Ruby,
            FreeRuby = FreeRuby,
            StagePoint = StagePoint,
            HonorPoint = HonorPoint,
            AchievePoint = AchievePoint,
            FriendshipPoint = FriendshipPoint,
            SummonPoint = SummonPoint,
            FestivalCoint = FestivalCoin,
            ComposeGauge = ComposeGauge,
            DragonCrystal = DragonCrystal,
        };
}

/// <summary>
/// The full account as loaded at login: the summary of _USER_BASE_INFO followed by every owned collection.
/// </summary>
public sealed class _USER_INFO : _USER_BASE_INFO
{
    public List<_UNIT_INFO> _listUnitInfo = [];
    public List<_TEAM_INFO> _listTeamInfo = []; // team slots of every team preset
    public List<_ORB_INFO> _listOrbInfo = []; // owned orbs and emblems
    public List<_CRYSTAL_INFO> _listCrystalInfo = [];
    public List<_COLLECT_ITEM_INFO> _listCollectItemInfo = []; // owned collectable items (tickets, materials, pieces)
    public Dictionary<int, int> _dicClearedStage = []; // cleared stages: stage group id to highest cleared stage id
    public List<int> _listAcquiredTitle = []; // ids of acquired hero titles
    public List<_ACHIEVE_INFO> _listAchieveInfo = [];
    public List<_EXACHIEVE_INFO> _listExAchieveInfo = []; // extra achievement progress
    public List<_PACKAGE_INFO> _listPackageInfo = [];
    public List<_COSTUME_INFO> _listCostumeInfo = [];
    public List<_STAMINA_INFO> _listStaminaInfo = []; // further staminas by kind

    [NotSent]
    public List<_SECRET_STAGE_INFO> _listSecretStageInfo = [];

    public override void Fields(Wire wire)
    {
        base.Fields(wire);
        wire.List(ref _listUnitInfo);
        wire.List(ref _listTeamInfo);
        wire.List(ref _listOrbInfo);
        wire.List(ref _listCrystalInfo);
        wire.List(ref _listCollectItemInfo);
        wire.Map(ref _dicClearedStage, static (wire, ref value) => wire.Int(ref value));
        wire.Numbers(ref _listAcquiredTitle);
        wire.List(ref _listAchieveInfo);
        wire.List(ref _listExAchieveInfo);
        wire.List(ref _listPackageInfo);
        wire.List(ref _listCostumeInfo);
        wire.List(ref _listStaminaInfo);
    }
}

/// <summary>The currencies alone, sent after an operation that spends or grants them.</summary>
public sealed class _USER_WEALTH_INFO : Protocol
{
    public int Gold;
    public int Ruby; // paid rubies
    public int FreeRuby;
    public short StagePoint; // secret stage gauge points
    public int HonorPoint,
        AchievePoint,
        FriendshipPoint,
        SummonPoint,
        FestivalCoint,
        ComposeGauge,
        DragonCrystal;

    public override void Fields(Wire wire)
    {
        wire.Int(ref Gold);
        wire.Int(ref Ruby);
        wire.Int(ref FreeRuby);
        wire.Short(ref StagePoint);
        wire.Int(ref HonorPoint);
        wire.Int(ref AchievePoint);
        wire.Int(ref FriendshipPoint);
        wire.Int(ref SummonPoint);
        wire.Int(ref FestivalCoint);
        wire.Int(ref ComposeGauge);
        wire.Int(ref DragonCrystal);
    }
}

/// <summary>One stamina kind with its amount and last update time.</summary>
public sealed class _STAMINA_INFO : Protocol
{
    public eStaminaType StaminaType;
    public int Qty;
    public DateTime UpdateDateTime; // time of the last change

    public override void Fields(Wire wire)
    {
        wire.Byte(ref StaminaType);
        wire.Int(ref Qty);
        wire.Date(ref UpdateDateTime);
    }
}

/// <summary>The guide assistant's snapshot of the account's currencies and staminas.</summary>
public sealed class _JARVIS_USER_INFO : Protocol
{
    public int Gold;
    public int Ruby; // paid rubies
    public int FreeRuby,
        HonorPoint,
        StageStamina,
        PvpStamina,
        SpecialPvpStamian,
        TowerStamina,
        FriendshipPoint;
    public int FestivalCoint,
        DragonCrystal,
        OptionChangeTicket;
    public int OperationEventMoney; // event money of the running operation event

    public override void Fields(Wire wire)
    {
        wire.Int(ref Gold);
        wire.Int(ref Ruby);
        wire.Int(ref FreeRuby);
        wire.Int(ref HonorPoint);
        wire.Int(ref StageStamina);
        wire.Int(ref PvpStamina);
        wire.Int(ref SpecialPvpStamian);
        wire.Int(ref TowerStamina);
        wire.Int(ref FriendshipPoint);
        wire.Int(ref FestivalCoint);
        wire.Int(ref DragonCrystal);
        wire.Int(ref OptionChangeTicket);
        wire.Int(ref OperationEventMoney);
    }
}

/// <summary>Progress of one tutorial.</summary>
public sealed class _TUTORIAL_CLEAR : Protocol
{
    public int nTutorialId;
    public int nTutorialStep; // last completed step

    public override void Fields(Wire wire)
    {
        wire.Int(ref nTutorialId);
        wire.Int(ref nTutorialStep);
    }
}

/// <summary>One item granted by a tutorial step.</summary>
public sealed class _TUTORIAL_ITEM : Protocol
{
    public eTableType tableType;
    public int nItemId; // item id in that table
    public int nItemQty;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref tableType);
        wire.Int(ref nItemId);
        wire.Int(ref nItemQty);
    }
}

/// <summary>An account block (sanction) with its reason text and period.</summary>
public sealed class _BLOCK_INFO : Protocol
{
    public byte BlockType;
    public int BlockInfoStringId;
    public DateTime BeginDateTime,
        EndDateTime;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref BlockType);
        wire.Int(ref BlockInfoStringId);
        wire.Date(ref BeginDateTime);
        wire.Date(ref EndDateTime);
    }
}
