/*
 * Names the numeric codes for achievements, attendance, boosts, world events, festival contents
 * and the guide assistant. The enums hold no logic and do not refer to one another. Where numbers
 * are written out they are the contract with whatever stores or sends them; where they are left
 * out the compiler counts up from 0, so inserting a member shifts those after it.
 */
namespace Kestrin.Data;

/// <summary>Reset period of an achievement.</summary>
public enum eAchieveDailyType : short
{
    ACHIEVE_DAILY_TYPE_NONE = 0,
    ACHIEVE_DAILY_TYPE_DAY = 1,
    ACHIEVE_DAILY_TYPE_WEEK = 2,
    ACHIEVE_DAILY_TYPE_ACCUM = 3,
}

/// <summary>Kind of attendance event.</summary>
public enum eAttendanceType
{
    /// <summary>
    /// Numbering starts at 1, so an unset field, which holds 0, matches no member.
    /// </summary>
    ATTENDANCE_STORED = 1,
    ATTENDANCE_RELAY = 2,
    ATTENDANCE_EXTRA = 3,
}

/// <summary>Players an attendance event is for.</summary>
public enum eAttendanceUserType
{
    NONE,
    USER_NEW,
    USER_RETURN,
    USER_PLAY,
}

/// <summary>Boost kinds.</summary>
public enum eBoostOption : byte
{
    NONE = 0,
    INCREASE_EXP_PER_UNIT_CLEAR_STAGE = 1,
    INCREASE_GOLD_PER_CLEAR_STAGE = 2,
    CONQUEROR_OVER_BUFF_STAGE = 3,
}

/// <summary>How an attendance event is shown.</summary>
public enum eExposureType
{
    /// <summary>
    /// Takes 0, which makes the digit in the two names below equal their value.
    /// </summary>
    EXPOSURE_EXTRA,
    EXPOSURE_TYPE_1,
    EXPOSURE_TYPE_2,
}

/// <summary>Recommendation kinds of the guide assistant.</summary>
public enum eJarvisType : byte
{
    PURCHASE_GOODSS = 0,
    PURCHASE_GOODS_SPECIAL = 1,
    ITEM_COUNT = 2,
    GUILD_POINT_COUNT = 3,
    ATTENDANCE_CHECK = 4,
    TIME_CHECK = 5,
    STAMINA_COUNT_MIN_PERCENT = 6,
    STAMINA_COUNT_MAX_PERCENT = 7,
    STORAGE_PERCENT = 8,
    FRIEND_REQUEST_COUNT = 9,
    FRIEND_POINT_CHECK = 10,
    SECRET_GAUGE = 11,
    GUILD_REQUEST_COUNT = 12,
    EXPEDITION_CHECK = 13,
    EXPEDITION_RESOURCE = 14,
    ACHIEVE_REWARD_COUNT = 15,
    EXACHIEVE_REWARD_COUNT = 16,
    PVP_RANKING_REWARD = 17,
    SECRET_STAGE_CHECK = 18,
    DYNAMIC_STAGE_CHECK = 19,
    SCENE_CHECK = 20,
}

/// <summary>World event kinds.</summary>
public enum eWorldEvent : byte
{
    NONE = 0,
    /// <summary>
    /// Continues after the 1 to 3 of eBoostOption, so apart from NONE no number has a meaning in
    /// both enums.
    /// </summary>
    REDUCE_GOLD_UNIT_POWERUP = 4,
    INCREASE_GOOD_RATE_UNIT_POWERUP = 5,
    INCREASE_GREATE_RATE_UNIT_POWERUP = 6,
    REDUCE_GOLD_UNIT_EVOLVE = 7,
    REDUCE_GOLD_UNIT_AWAKEN = 8,
    INCREASE_RATE_ORB_POWERUP = 9,
    REDUCE_GOLD_ORB_POWERUP = 10,
    REDUCE_GOLD_ORB_UNEQUIP = 11,
    INCREASE_HONOR_POINT_REWARD_PVP = 12,
    OPEN_RUBY_STORE = 13,
}

/// <summary>Festival contents that are open.</summary>
public enum eCarolContentsType
{
    STAGE_WAVE = 1,
    PUZZLE = 2,
    STORE = 3,
}

/// <summary>Achievement groups (achieve_group_id).</summary>
public enum eAchieveGroupType
{
    DAILY = 1,
    WEEKLY = 2,
    CONTINUOUS = 3,
    CHALLENGE = 4,
    TITLE = 5,
    EVENT = 6,
    DRAGON_RAID = 7,
    GUILD_DAILY = 10,
    GUILD_WEEKEY = 11,
    PVP_DAILY = 20,
    SPECIAL_PVP_MISSION = 21,
    SPECIAL_PVP_LEAGUE = 22,
    GUIDE = 30,
}

/// <summary>Progress kind of an achievement.</summary>
public enum eAchieveType : byte
{
    /// <summary>
    /// Being 0, this is also what an unset field reads as.
    /// </summary>
    ACHIEVE_TYPE_PROGRESS,
    ACHIEVE_TYPE_READY_REWARD,
    ACHIEVE_TYPE_CLEAR,
}
