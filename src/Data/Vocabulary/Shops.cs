/*
 * Names the codes for shops, packages, summons, items, prices and app stores. Nothing here
 * converts between the enums, and similar names carry different numbers in different enums, so a
 * plain cast from one to another compiles but changes the meaning. Gaps in the numbering are kept
 * by explicit values, and a number from a gap still casts without an exception.
 */
namespace Kestrin.Data;

/// <summary>Store category.</summary>
public enum eShopCateType
{
    NONE,
    NORMAL,
    GUILD,
    RUBY,
    COSTUME,
}

/// <summary>Store package categories.</summary>
public enum ePackageCate
{
    PACKAGE_LUCKY_BOX_SILVER = 101,
    PACKAGE_LUCKY_BOX_GOLD = 102,
    PACKAGE_LUCKY_BOX_PREMIUM = 103,
    PACKAGE_14_DAY = 501,
    PACKAGE_LEVEL_UP = 502,
    PACKAGE_FIRST_BUY = 503,
    PACKAGE_SPEED = 504,
    PACKAGE_MONTHLY_1 = 505,
    PACKAGE_MONTHLY_2 = 506,
    PACKAGE_MONTHLY_3 = 507,
    PACKAGE_UNIT_BOOK = 508,
    PACKAGE_SPECIAL = 509,
    /// <summary>
    /// 510 has no name, so the package numbers cannot be walked as an unbroken range; 532 to 540
    /// are skipped as well.
    /// </summary>
    PACKAGE_CLASS_UP = 511,
    PACKAGE_ULTIMATE_UP = 512,
    PACKAGE_SKILL = 513,
    PACKAGE_LOW_KEY = 514,
    PACKAGE_HIGH_KEY = 515,
    PACKAGE_REINFORCE_SCISSORS = 516,
    PACKAGE_REINFORCE_ROCK = 517,
    PACKAGE_REINFORCE_PAPER = 518,
    PACKAGE_MIDDLE_ULTIMATE_PIECE = 519,
    PACKAGE_HIGH_ULTIMATE_PIECE = 520,
    PACKAGE_HERO = 521,
    PACKAGE_MIDDLE_GOLD = 522,
    PACKAGE_HIGH_GOLD = 523,
    PACKAGE_EVENT = 524,
    PACKAGE_7_DAY = 525,
    PACKAGE_RUBY_PLUS = 526,
    PACKAGE_LEVEL_FIVE = 527,
    PACKAGE_LEVEL_TEN = 528,
    PACKAGE_LEVEL_FIFTEEN = 529,
    PACKAGE_LEVEL_TWENTY = 530,
    PACKAGE_LEVEL_TWENTY_FIVE = 531,
    PACKAGE_MIDDLE_SKILL = 541,
    PACKAGE_LEGEND_ULTIMATE_PIECE_SCISSORS = 542,
    PACKAGE_LEGEND_ULTIMATE_PIECE_ROCK = 543,
    PACKAGE_LEGEND_ULTIMATE_PIECE_PAPER = 544,
    PACKAGE_10_DAY = 545,
    PACKAGE_SPECIAL_SALE = 546,
    PACKAGE_TOP_10 = 547,
}

/// <summary>Summon category.</summary>
public enum eSummonCate
{
    None,
    Unit,
    Orb,
    Material,
    Title,
}

/// <summary>Item categories of the server.</summary>
public enum eItemType : byte
{
    NONE = 0,
    TICKET = 1,
    MATERIAL = 2,
    RUBY = 3,
    GOLD = 4,
    FRIENDSHIP_POINT = 5,
    HONOR_POINT = 6,
    STAMINA = 7,
    DUNGEON_PIECE = 8,
    UNIT_PIECE = 10,
    EXPLORE_CARD = 11,
    BOOST = 13,
    UNIT_TITLE = 14,
    RENAME_TICKET = 15,
    EXPAND_UNIT_INVEN_SLOT = 17,
    COSTUME = 18,
    RANDOMBOX = 19,
    MILEAGE_POTION = 20,
    SUMMON_POINT = 21,
    PACKAGEBOX = 22,
    COIN = 23,
    ORB_OPTION_CHANGE_TICKET = 24,
    DRAGON_CRYSTAL = 25,
    GUILD_MEMBER_POINT = 26,
    EVENT_MONEY = 27,
    GUILD_DOMINATION_MANA = 40,
    DOMINION_POIONT = 41,
    /// <summary>
    /// One past the highest item number, not a count of the members: 9, 12, 16 and 28 to 39 have no
    /// name. An array of this size indexed by item type therefore has unused places.
    /// </summary>
    MAX = 42,
}

/// <summary>Shop events (none named).</summary>
public enum eShopEventType
{
    NONE,
}

/// <summary>Currencies of prices.</summary>
public enum eShopPriceType : byte
{
    NONE = 0,
    /// <summary>
    /// Currency numbers differ from those of eItemType: RUBY is 2 here and 3 there, so casting a
    /// price in rubies to an item type would give MATERIAL.
    /// </summary>
    GOLD = 1,
    RUBY = 2,
    HONOR = 3,
    CASH = 4,
    GUILD_MEMBER_POINT = 5,
    GUILD_POINT = 6,
    FRIENDSHIP_POINT = 7,
    DRAGON_CRYSTAL = 8,
    FESTIVAL_COIN = 9,
    EVENT_MONEY = 10,
    DOMINION_POINT = 11,
    /// <summary>
    /// Tickets sit in blocks from 100 and 200; the highest, 204, still fits the byte this enum is
    /// stored in, whose limit is 255.
    /// </summary>
    SUMMON_NORMAL_TICKET = 100,
    SUMMON_HIGH_TICKET = 101,
    SUMMON_CHOICE_TICKET = 200,
    SUMMON_GRUOP_TICKET = 201,
    SUMMON_ORB_TICKET = 202,
    SUMMON_EXORB_TICKET = 203,
    SUMMON_CRYSTAL_TICKET = 204,
}

/// <summary>App stores.</summary>
public enum eStoreType
{
    None = 0,
    AppStore = 1,
    Dummy = 2,
    GooglePlay = 3,
    HVPay = 4,
    TStore = 5,
    NStore = 6,
    Pelvane = 7,
    TDP = 8,
    FET = 9,
    MOLWallet = 10,
    OneTwoCall = 11,
    TrueMoney = 12,
    KakaoMarket = 13,
    Amazon = 14,
    Facebook = 15,
}

/// <summary>Table a reward or item id belongs to.</summary>
public enum eTableType : byte
{
    NONE,
    ITEM,
    UNIT,
    ORB,
    MAX,
}

/// <summary>Kind of store answer.</summary>
public enum CallbackType
{
    CREATE,
    INITIALIZE,
    GETREMAIN,
    CONSUME,
    PURCHASE,
    SKULIST,
    ANTIFRAUD,
}

/// <summary>App stores by name.</summary>
public enum StoreType
{
    /// <summary>
    /// Numbers do not match eStoreType: GooglePlay is 1 here and 3 there, where 1 is AppStore. The
    /// distance is not constant either, with HVPay 2 apart and Pelvane to Amazon 3 apart, and
    /// OneStore has no member of that name there.
    /// </summary>
    Dummy = 0,
    GooglePlay = 1,
    HVPay = 2,
    OneStore = 3,
    Pelvane = 4,
    TDP = 5,
    FET = 6,
    MOLWallet = 7,
    OneTwoCall = 8,
    TrueMoney = 9,
    KakaoMarket = 10,
    Amazon = 11,
}
