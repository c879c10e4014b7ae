/*
 * Names the codes for friends, guilds, mail and chat. The enums are independent values without
 * logic, some stored in a byte, which limits new numbers to 255. Members without a written number
 * depend on their order.
 */
namespace Kestrin.Data;

/// <summary>Kinds of chat servers.</summary>
public enum eChatServerType
{
    Normal,
    Guild,
}

/// <summary>Kinds of friends.</summary>
public enum eFriend : byte
{
    NONE,
    INGAME,
    FACEBOOK,
}

/// <summary>State of a friendship.</summary>
public enum eFriendState : byte
{
    NONE,
    REQUEST,
    WAIT_ACCEPT,
    FRIEND,
}

/// <summary>Guild skills.</summary>
public enum eGuildBonus : byte
{
    None = 0,
    DISCOUNT_GUILD_SHOP_GOODS = 1,
    INCREASE_STAGE_CLEAR_GOLD = 2,
    DECREASE_EXPEDITION_AIRSHIP = 3,
    DECREASE_EXPEDITION_CARD = 4,
    INCREASE_STAGE_CLEAR_EXP = 5,
    /// <summary>
    /// Skills come in three number blocks, 1 to 5, 11 to 13 and 21 to 28, so a loop over the whole
    /// range meets unnamed numbers.
    /// </summary>
    GUILD_MAX_MEMBER_COUNT_UP = 11,
    GUILD_MAX_SECOND_MASTER_COUNT_UP = 12,
    GUILD_QUEST_COUNT_UP = 13,
    UNIT_REINFORCE_COST_DOWN = 21,
    UNIT_ULTIMATEUP_COST_DOWN = 22,
    UNIT_CLASSUP_COST_DOWN = 23,
    UNIT_SKILL_LEVELUP_COST_DOWN = 24,
    ORB_REINFORCE_COST_DOWN = 25,
    ORB_UNEQUIP_COST_DOWN = 26,
    UNIT_MELT_COST_DOWN = 27,
    UNIT_MIX_COST_DOWN = 28,
}

/// <summary>Positions in a guild.</summary>
public enum eGuildPosition
{
    None,
    /// <summary>
    /// A smaller number is a higher position, from Master at 1 to Member at 3. None is 0 and would
    /// rank above Master in a bare comparison, so it has to be ruled out first.
    /// </summary>
    Master,
    DeputyMaster,
    Member,
}

/// <summary>Mail groups.</summary>
public enum eMail : byte
{
    NONE,
    FRIENDSHIP_POINT,
    STAMINA,
    OTHERS,
}

/// <summary>Origin of a mail.</summary>
public enum eMailRecv : byte
{
    NONE = 0,
    FRIEND = 1,
    DOWNTIME = 2,
    ATTENDANCE = 3,
    NOTIFY = 4,
    PVP_RANK = 5,
    ACHIVEMENT = 6,
    EVENT = 7,
    SHOP = 8,
    CS = 9,
    SECRET_FRIEND = 10,
    UNIT_MAX_LEVEL = 11,
    PVP_LEAGUE = 12,
    FACEBOOK_REWARD = 13,
    DYNAMIC_STAGE_RANK = 14,
    GUILD_RAID_REWARD = 15,
    SUMMON_POINT_REWARD = 16,
    MILEAGE_POTION_REWARD = 17,
    STAGE_WAVE_REWARD = 18,
    COUPON = 19,
    DRAGON_RAID_RANK = 20,
    PUZZLE_REWARD = 21,
    CAROL_SHOP = 22,
    SPECIAL_QUEST = 23,
    GUILD_DOMINATION_DAILY = 24,
    GUILD_DOMINATION_SEASON = 25,
    SHOP_FREE = 26,
}

/// <summary>State of a chat link.</summary>
public enum eCHAT_STATE
{
    None = 0,
    Disconnected = 1,
    Disconnecting = 2,
    /// <summary>
    /// The numbers do not follow the course of a connection: Connected, 3, comes before Connecting,
    /// 4. Compare with single states, not with less or greater.
    /// </summary>
    Connected = 3,
    Connecting = 4,
    Connect_Fail = 5,
    Login = 6,
    Loging = 7,
    Sending = 8,
    Receive = 9,
}
