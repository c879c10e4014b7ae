namespace Kestrin.Data;

/// <summary>One attendance event.</summary>
public sealed class AttendanceEventInfo : Protocol
{
    public int Id;
    public bool IsFirst;
    public eAttendanceUserType UserType; // player kind it is for
    public eAttendanceType AttendanceType;
    public eExposureType ExposureType; // how it is shown
    public int TitleId;
    public DateTime BeginDateTime,
        EndDateTime;
    public byte CheckDay; // attendance days so far
    public string Url = "";
    public List<int> ContentIds = [];
    public List<int> AttendanceMainDate = []; // days marked as main rewards
    public List<AttendanceReward> listAttendanceReward = [];

    public override void Fields(Wire wire)
    {
        wire.Int(ref Id);
        wire.Bool(ref IsFirst);
        wire.Byte(ref UserType);
        wire.Byte(ref AttendanceType);
        wire.Byte(ref ExposureType);
        wire.Int(ref TitleId);
        wire.Date(ref BeginDateTime);
        wire.Date(ref EndDateTime);
        wire.Byte(ref CheckDay);
        wire.Text(ref Url);
        wire.Numbers(ref ContentIds);
        wire.Numbers(ref AttendanceMainDate);
        wire.List(ref listAttendanceReward);
    }
}

/// <summary>One day's attendance reward.</summary>
public sealed class AttendanceReward : Protocol
{
    public byte attendanceDay;
    public eTableType rewardType; // item table
    public int attendanceRewardId,
        attendanceRewardCount;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref attendanceDay);
        wire.Byte(ref rewardType);
        wire.Int(ref attendanceRewardId);
        wire.Int(ref attendanceRewardCount);
    }
}

/// <summary>One image event of the event achievement screen.</summary>
public sealed class _EVENT_ACHIEVE : Protocol
{
    public int nID;
    public string szTitleUrl = "";
    public string szImgUrl = "";
    public int nEventAchieveGroup;
    public byte nViewType;
    public long dtStartTime; // start time as a raw 64-bit value
    public long dtEndTime; // end time as a raw 64-bit value

    public override void Fields(Wire wire)
    {
        wire.Int(ref nID);
        wire.CountedText(ref szTitleUrl);
        wire.CountedText(ref szImgUrl);
        wire.Int(ref nEventAchieveGroup);
        wire.Byte(ref nViewType);
        wire.Long(ref dtStartTime);
        wire.Long(ref dtEndTime);
    }
}

/// <summary>A stage boost event on one stage theme.</summary>
public sealed class _STAGE_EVENT : Protocol
{
    public int StageThemeID;
    public byte ReduceStaminaPer; // stamina cost reduction in percent
    public byte IncreaseExpPer,
        IncreaseGoldPer;
    public DateTime BeginDateTime,
        EndDateTime;

    public override void Fields(Wire wire)
    {
        wire.Int(ref StageThemeID);
        wire.Byte(ref ReduceStaminaPer);
        wire.Byte(ref IncreaseExpPer);
        wire.Byte(ref IncreaseGoldPer);
        wire.Date(ref BeginDateTime);
        wire.Date(ref EndDateTime);
    }
}

/// <summary>A game-wide event.</summary>
public sealed class _WORLD_EVENT : Protocol
{
    public eWorldEvent EventID;
    public byte ValuePer; // amount in percent
    public DateTime BeginDateTime,
        EndDateTime;
    public int IconID,
        NameID,
        StringID;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref EventID);
        wire.Byte(ref ValuePer);
        wire.Date(ref BeginDateTime);
        wire.Date(ref EndDateTime);
        wire.Int(ref IconID);
        wire.Int(ref NameID);
        wire.Int(ref StringID);
    }
}

/// <summary>A boost.</summary>
public class _BOOST : Protocol
{
    public eBoostOption OptionType;
    public byte OptionValuePer; // amount in percent
    public DateTime BeginDateTime,
        EndDateTime;
    public int IconID,
        NameID,
        StringID;

    [NotSent]
    public long No;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref OptionType);
        wire.Byte(ref OptionValuePer);
        wire.Date(ref BeginDateTime);
        wire.Date(ref EndDateTime);
        wire.Int(ref IconID);
        wire.Int(ref NameID);
        wire.Int(ref StringID);
    }
}

/// <summary>A boost that applies to the heroes of one nation.</summary>
public sealed class _BUFF_NATION : _BOOST
{
    public byte BuffNation;

    [NotSent]
    public int BuffId;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref BuffNation);
        base.Fields(wire);
    }
}

/// <summary>An operation (live) event.</summary>
public sealed class _OPERATION_EVENT : Protocol
{
    public int Id;
    public byte EventType;
    public int EventShop;
    public string Image = "";
    public string BannerImage = "";
    public string PopupImage = "";
    public byte OnOff; // switched on (1) or off (0)
    public DateTime BeginDateTime,
        EndDateTime;
    public List<_OPERATION_EVENT_STRING> listName = []; // names of its money per language
    public List<_OPERATION_EVENT_STAGE> StageThemeIdList = []; // stages that drop its items

    public override void Fields(Wire wire)
    {
        wire.Int(ref Id);
        wire.Byte(ref EventType);
        wire.Int(ref EventShop);
        wire.Text(ref Image);
        wire.Text(ref BannerImage);
        wire.Text(ref PopupImage);
        wire.Byte(ref OnOff);
        wire.Date(ref BeginDateTime);
        wire.Date(ref EndDateTime);
        wire.List(ref listName);
        wire.List(ref StageThemeIdList);
    }
}

/// <summary>An operation event's money name in one language.</summary>
public sealed class _OPERATION_EVENT_STRING : Protocol
{
    public int Id;
    public byte Lang;
    public string MoneyName = "";

    public override void Fields(Wire wire)
    {
        wire.Int(ref Id);
        wire.Byte(ref Lang);
        wire.Text(ref MoneyName);
    }
}

/// <summary>A stage theme that drops event items.</summary>
public sealed class _OPERATION_EVENT_STAGE : Protocol
{
    public int Id,
        StageThemeId,
        DropItemQty;
    public eItemType ItemType;

    public override void Fields(Wire wire)
    {
        wire.Int(ref Id);
        wire.Int(ref StageThemeId);
        wire.Int(ref DropItemQty);
        wire.Byte(ref ItemType);
    }
}

/// <summary>One recommendation of the guide assistant.</summary>
public sealed class _JARVIS : Protocol
{
    public int JarvisId;
    public eJarvisType type;
    public int value1; // first condition value
    public int value2; // second condition value
    public DateTime dateValue;

    public override void Fields(Wire wire)
    {
        wire.Int(ref JarvisId);
        wire.Byte(ref type);
        wire.Int(ref value1);
        wire.Int(ref value2);
        wire.Ticks(ref dateValue);
    }

    public _JARVIS() { }

    public _JARVIS(int id, eJarvisType type, int value1, int value2, DateTime dateValue)
    {
        JarvisId = id;
        this.type = type;
        this.value1 = value1;
        this.value2 = value2;
        this.dateValue = dateValue;
    }
}

/// <summary>Progress of one achievement.</summary>
public sealed class _ACHIEVE_INFO : Protocol
{
    public int achieveId;
    public int qty; // progress count
    public byte progressType;
    public DateTime beginDateTime; // start of the counting period

    [NotSent]
    public eAchieveDailyType dailyType;

    public override void Fields(Wire wire)
    {
        wire.Int(ref achieveId);
        wire.Int(ref qty);
        wire.Byte(ref progressType);
        wire.Date(ref beginDateTime);
    }
}

/// <summary>Progress of one extra achievement.</summary>
public sealed class _EXACHIEVE_INFO : Protocol
{
    public int exAchieveId;
    public int qty; // progress count
    public byte progressType;
    public DateTime beginDateTime; // start of the counting period

    public override void Fields(Wire wire)
    {
        wire.Int(ref exAchieveId);
        wire.Int(ref qty);
        wire.Byte(ref progressType);
        wire.Date(ref beginDateTime);
    }
}

/// <summary>Progress of one hero book achievement.</summary>
public class _UNITBOOK_ACHIEVE_INFO : Protocol
{
    public eUnitBookAchieveType achieveType;
    public int tableId;
    public int qty; // progress count
    public byte progressType;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref achieveType);
        wire.Int(ref tableId);
        wire.Int(ref qty);
        wire.Byte(ref progressType);
    }
}

/// <summary>A hero book grade achievement.</summary>
public sealed class _UNITBOOK_GRADE_ACHIEVE_INFO : _UNITBOOK_ACHIEVE_INFO
{
    [NotSent]
    public int unitMaxLevelCategoryId;
}
