/*
 * Supplies the numbers and names by which other code refers to hero, equipment, menu, tutorial,
 * store, world map and guild war concepts; it holds no methods and no state. The enums are nested
 * in a partial static class, so callers reach them through UGameDefine. Where members carry no
 * number, position is the value, and inserting or reordering one renumbers those after it. Where
 * numbers are written out, they act as ids and may have gaps. Because tables name members by their
 * text, renaming one matters as much as renumbering it.
 */
namespace Kestrin.Data;

public static partial class UGameDefine
{
    /// <summary>Result of placing a hero in a team slot.</summary>
    public enum ERegistryPartySlotErrorMsg
    {
        /// <summary>
        /// Value 0, so a result variable left at its default already reads as success; assign it on
        /// each failing path.
        /// </summary>
        Success,
        AlreadyNetUnitID,
        AlreadyUnitTableID,
        NoExistSlot,
    }

    /// <summary>Equipment kinds.</summary>
    public enum EEquipItemType
    {
        Orb,
        Emblem,
        /// <summary>
        /// None is 2 here, not 0. A field that was never set therefore reads as Orb, and "no
        /// equipment" has to be assigned explicitly.
        /// </summary>
        None,
    }

    /// <summary>Orb slots as an index.</summary>
    public enum EEquipOrbType : byte
    {
        OrbSlot_1,
        OrbSlot_2,
        OrbSlot_3,
        OrbSlot_4,
        /// <summary>
        /// Has the value 4, the number of real slots, so a loop from 0 while below OrbSlot_Max
        /// visits exactly the four slots. OrbSlot_None is 5 and would overrun an array sized by
        /// OrbSlot_Max.
        /// </summary>
        OrbSlot_Max,
        OrbSlot_None,
    }

    /// <summary>Emblem slots as an index.</summary>
    public enum EEmblemEquipSlot
    {
        EmblemSlot_1,
        EmblemSlot_2,
        EmblemSlot_3,
        EmblemSlot_4,
        /// <summary>
        /// Same layout as the orb slots: 4 is the slot count and None follows at 5. The underlying
        /// type is int here but byte there.
        /// </summary>
        Max,
        None,
    }

    /// <summary>Equipment slot numbers the server uses for emblems.</summary>
    public enum EmblemServerEquipNo
    {
        /// <summary>
        /// Server number = EEmblemEquipSlot index + 5: EmblemSlot_3 has index 2 and becomes 7,
        /// which is Slot_3. Casting an index straight to this type gives 0 to 3, which match no
        /// member.
        /// </summary>
        Slot_1 = 5,
        Slot_2 = 6,
        Slot_3 = 7,
        Slot_4 = 8,
    }

    /// <summary>Set effects of orbs and emblems.</summary>
    public enum EItemSetAbilityType
    {
        /// <summary>
        /// These numbers don't line up with EItemAbilityType, even where the names agree: ResUp is
        /// 7 here and 10 there, where 7 means DefUpPer. Convert by case, not by cast.
        /// </summary>
        HelthPoint = 1,
        AttackDamage = 2,
        Armor = 3,
        CriticalPer = 4,
        CriticalDamage = 5,
        CoolTimeDown = 6,
        ResUp = 7,
        AccuUp = 8,
        DebuffTime = 9,
        UncontrolTime = 10,
        BuffTime = 11,
        /// <summary>
        /// One past the last effect. As effects start at 1, there are Max - 1 = 11 of them, and a
        /// loop runs from 1 while below Max.
        /// </summary>
        Max = 12,
        None = 13,
    }

    /// <summary>Option positions of an equipment piece.</summary>
    public enum EItemEnchantAbility
    {
        /// <summary>
        /// The numeral in the name is one higher than the value: EnchantAbliity_3 is index 2.
        /// EnchantAbliity_MAX is thus the count, 5.
        /// </summary>
        EnchantAbliity_1 = 0,
        EnchantAbliity_2 = 1,
        EnchantAbliity_3 = 2,
        EnchantAbliity_4 = 3,
        EnchantAbliity_5 = 4,
        EnchantAbliity_MAX = 5,
    }

    /// <summary>Stat bonuses of equipment, titles and costumes.</summary>
    public enum EItemAbilityType
    {
        None = 0,
        HPMax = 1,
        AtkUp = 2,
        DefUp = 3,
        CritUp = 4,
        HPMaxPer = 5,
        AtkUpPer = 6,
        DefUpPer = 7,
        CritDmgUp = 8,
        CoolAcc = 9,
        ResUp = 10,
        AccuUp = 11,
        DeBuffTimePer = 12,
        BuffTimePer = 13,
        TakenCritDmgDown = 14,
        UncontrolTimePer = 15,
        /// <summary>
        /// An array of Max entries can be indexed directly by any bonus from 1 to 15, with entry 0
        /// left for None.
        /// </summary>
        Max = 16,
    }

    /// <summary>Bonus positions of a title.</summary>
    public enum EUnitTitleItemAbilPos
    {
        AbilPos_1,
        AbilPos_2,
        AbilPos_3,
        AbilPos_4,
        AbilPos_5,
        Max,
        None,
    }

    /// <summary>Kinds of titles.</summary>
    public enum ETitleItemType
    {
        /// <summary>
        /// The text of these members is lower case, and Enum.Parse is case-sensitive unless told
        /// otherwise, so the casing has to match the data that names them.
        /// </summary>
        achieve_title,
        event_title,
        dominion_title,
        None,
    }

    /// <summary>Equipment grades.</summary>
    public enum EEquipItemGradeType
    {
        Normal = 1,
        Magic = 2,
        Rare = 3,
        Unique = 4,
        Legend = 5,
        /// <summary>
        /// None ranks above Legend numerically, so a test such as "grade &gt;= Unique" also accepts
        /// None. Rule None out before comparing grades.
        /// </summary>
        None = 6,
    }

    /// <summary>Material kinds.</summary>
    public enum EMaterial
    {
        None = 0,
        StartTableLag = 2,
        /// <summary>
        /// Four stones follow with four qualities each, so value = 3 + 4 * stone + quality, both
        /// counted from 0. MidQ_Sapphire is stone 2, quality 1: 3 + 8 + 1 = 12. The pattern ends at
        /// 18.
        /// </summary>
        LowQ_Crystal = 3,
        MidQ_Crystal = 4,
        HighQ_Crystal = 5,
        TopQ_Crystal = 6,
        LowQ_Onyx = 7,
        MidQ_Onyx = 8,
        HighQ_Onyx = 9,
        TopQ_Onyx = 10,
        LowQ_Sapphire = 11,
        MidQ_Sapphire = 12,
        HighQ_Sapphire = 13,
        TopQ_Sapphire = 14,
        LowQ_Emerald = 15,
        MidQ_Emerald = 16,
        HighQ_Emerald = 17,
        TopQ_Emerald = 18,
        Lengend_Rainbow = 28,
        /// <summary>
        /// An upper bound, not a count of materials: 19 to 27 have no member, so a loop up to
        /// Mat_Max meets nine unnamed values before Lengend_Rainbow at 28.
        /// </summary>
        Mat_Max = 29,
    }

    /// <summary>Where orbs come from.</summary>
    public enum EOrbGainPlace
    {
        StageReward = 1,
        DayBoss = 2,
        TimeStore = 3,
        Summon = 4,
    }

    /// <summary>Kind of chat line.</summary>
    public enum EChattingType
    {
        /// <summary>
        /// The guild kinds are not adjacent (2, then 9 to 12), so a filter for them has to list the
        /// members instead of testing one range.
        /// </summary>
        Normal = 1,
        Guild = 2,
        Unit = 3,
        Orb = 4,
        Announcement = 5,
        Tip = 6,
        Notice = 7,
        SecretStageOpen = 8,
        GuildGetOrb = 9,
        GuildGetUnit = 10,
        GuildSecretStageOpen = 11,
        GuildWarNotice = 12,
        None = 13,
    }

    /// <summary>Top menu bar titles; each value is the string id of the title text.</summary>
    public enum ECommonTopMenuType
    {
        /// <summary>
        /// Being 0, this is what an unset menu value reads as; None is 17602. A new menu takes the
        /// string id of its title, not the next free number. Two menus sharing an id would be the
        /// same enum value and could not both be case labels in one switch.
        /// </summary>
        Account = 0,
        HeroSummon = 88,
        HeroClassup = 15,
        HeroUltimate = 16,
        HeroOrb = 17,
        HeroOrbSell = 144,
        HeroUpgrade = 14,
        HeroSell = 58,
        HeroInfomation = 281,
        HeroManagement1 = 282,
        HeroHistory = 220,
        HeroBookInfomation = 224,
        Achievements = 37,
        Buddy = 38,
        BuddyVisit = 329,
        TeamInfomationWindow = 214,
        HeroBook = 36,
        InfinityTowerInterMission = 259,
        PVPInterMission = 271,
        WorldMap = 275,
        TitleBook = 2101,
        Expedition = 3034,
        Guild = 153,
        Shop = 39,
        HeroSkillLevelup = 485,
        EvaluateWindow = 203,
        Help = 706,
        SequenceMission = 80060,
        TimeShop = 47001,
        RubyShop = 47015,
        CostumeMain = 80602,
        CostumeShop = 80626,
        GuildRaidIntermission = 17172,
        Caroll = 97001,
        Festival = 97015,
        Compose = 98008,
        RegionRaid = 99999,
        FestivalPuzzle = 97101,
        FestivalShop = 97002,
        ContentsStatistics = 99001,
        GuildDominionLobby = 17600,
        GuildDominionField = 17601,
        None = 17602,
    }

    /// <summary>Lobby menus.</summary>
    public enum ELobbyMenuMode
    {
        MainLobby = 0,
        Adventure = 1,
        Chronicle = 2,
        UnitManagement = 3,
        UnitBook = 4,
        UserAchievement = 5,
        FriendManagement = 6,
        Store = 7,
        UserPartyInfo = 8,
        UnitInformation = 9,
        ReinforceCharacter = 10,
        UnitClassUp = 11,
        UnitUltimateUp = 12,
        OrbInven = 13,
        UnitBookInform = 14,
        InfinityTower = 15,
        PVP = 16,
        /// <summary>
        /// The menus run from 0 to 16 without gaps, so this is their count; a new menu goes before
        /// it and raises it by one.
        /// </summary>
        Max = 17,
    }

    /// <summary>Cash store category to open.</summary>
    public enum CASH_STORE_DIRECT_CATEGORY
    {
        None = 0,
        Recommend = 1,
        Package = 2,
        Summon = 3,
        Function = 4,
        Charge = 5,
        Ruby = 6,
        RegionRaid = 7,
        OperationEvent = 8,
    }

    /// <summary>Kinds of tutorials.</summary>
    public enum TUTORIAL_TYPE
    {
        TUTORIAL_TYPE_LOBBY = 0,
        TUTORIAL_TYPE_INGAME = 1,
        /// <summary>
        /// Set well apart from the other two, so the kinds can't be used as consecutive array
        /// indexes.
        /// </summary>
        TUTORIAL_TYPE_CONDITION = 100,
    }

    /// <summary>What starts a conditional tutorial.</summary>
    public enum TUTORIAL_START_TYPE
    {
        /// <summary>
        /// There is no member for 0 or for 2 to 4, so a default or unknown number casts without
        /// error to a value that no named case matches.
        /// </summary>
        StageClear = 1,
        Summon4Start = 5,
        FirstDie = 6,
        ClearStartCount = 7,
    }

    /// <summary>Tutorial ids.</summary>
    public enum TUTORIAL_ID
    {
        /// <summary>
        /// The suffix of the InGame members is not the id: InGame_2 is 111 and InGame_3 is 131.
        /// Look tutorials up by the enum value, not by that numeral.
        /// </summary>
        InGame_1 = 1,
        adventureStart = 2,
        InGame_2 = 111,
        GuideMission = 112,
        SummonAndTeamSetting = 121,
        InGame_3 = 131,
        HeroBuildUp = 132,
        MiniDice = 141,
        PromiseTower = 161,
        InGame_4 = 191,
        InGame_5 = 211,
        OrbEquipAndBuildUp = 212,
        Title = 221,
        HeroEvolution = 231,
        InGame_6 = 251,
        AutoAdventure = 252,
        DayDoungeon = 262,
        SkillLevelUp = 331,
        GiantDoungeon = 361,
        ExpeditionResource = 391,
        SecretDoungeon = 431,
        Pvp = 461,
        AdventDoungeon = 561,
        Wall = 591,
        /// <summary>
        /// The members with a Condition prefix occupy 5001 to 5007, while the others end at 591,
        /// which keeps the two ranges from colliding as either one grows.
        /// </summary>
        ConditionTutoFourStarHeroSummon = 5001,
        ConditionTutoFirstDie = 5002,
        ConditionTutoStarRankReward = 5003,
        ConditionTutoRiruViv = 5004,
        ConditionPromissTower = 5005,
        ConditionDayDoungeon = 5006,
        ConditionAwaken = 5007,
    }

    /// <summary>Help categories (help.category_1).</summary>
    public enum HELP_CATEGORY
    {
        /// <summary>
        /// These numbers have to equal those in the help table's category column; changing one here
        /// without the table would show another category's entries.
        /// </summary>
        None = 0,
        Battle = 1,
        Unit = 2,
        UnitBuildUp = 3,
        UnitAwakening = 4,
        UnitClassUp = 5,
        Title = 6,
        SkillLevelUp = 7,
        UnitVote = 8,
        EquipItem = 9,
        Expedition = 10,
        PVP = 11,
        WorldMap = 12,
        InfinityTower = 13,
        SecretStage = 14,
        AdentStage = 15,
        WeeklyStage = 16,
        GiantStage = 17,
        TimeShop = 18,
        Buddy = 19,
        Guild = 20,
    }

    /// <summary>Views of the tower screen.</summary>
    public enum INFINITY_TOWER_VIEW
    {
        Tower,
        BossInfo,
        TeamSetting,
    }

    /// <summary>Views of the region raid screen.</summary>
    public enum REGION_RAID_VIEW
    {
        /// <summary>
        /// Because None is -1, an unset value means RankingInfo, and None must be ruled out before
        /// the value is used as an index.
        /// </summary>
        None = -1,
        RankingInfo = 0,
        TeamSetting = 1,
    }

    /// <summary>Kind of the running summon.</summary>
    public enum SUMMON_TYPE
    {
        None,
        Default,
        Select,
        Special,
        Piece,
        RewardOnly,
        Compose,
    }

    /// <summary>Achievement groups of the client.</summary>
    public enum ACHIEVE_GROUP_TYPE
    {
        Daily = 1,
        Weekily = 2,
        Sequence = 3,
        Chanllenge = 4,
        Title = 5,
        Event = 6,
        RegionRaid = 7,
        /// <summary>
        /// Numbering jumps to 10 for the guild groups, 20 for the PvP groups and 30 for the guide
        /// missions. Walk the defined members, not every number from 1 to 30.
        /// </summary>
        Guild_Daily = 10,
        Guild_Week = 11,
        PvP_Daily = 20,
        SpecialPVPMission = 21,
        SpecialPVPLeague = 22,
        Guide_Mission = 30,
    }

    /// <summary>How a completed achievement is announced.</summary>
    public enum ACHIEVE_DIRECTION_TYPE
    {
        Normal,
        Guild,
        FullScreen,
    }

    /// <summary>Event achievement groups.</summary>
    public enum EXACHIEVE_TYPE
    {
        FirstDie = 1,
        StageRank = 2,
        FaceBookBuddy = 3,
        /// <summary>
        /// The value is an id, not the number of days: the 14-day package is 4 and the 10-day one
        /// is 8. Only the 7-day package happens to have both equal.
        /// </summary>
        PackageProduct14Day = 4,
        PackageProductLevelup = 5,
        StageAllClear = 6,
        PackageProduct7Day = 7,
        PackgeProduct10Day = 8,
    }

    /// <summary>The one kind of growth that a unit is material for; None for heroes, who fight.</summary>
    public enum EXCLUSIVE_TYPE
    {
        /// <summary>
        /// Exactly one value applies at a time; these are not bit flags. Combining Reinfore (1) and
        /// ClassUp (2) with a bitwise or would give 3, which is Skill_Level_Up.
        /// </summary>
        None,
        Reinfore,
        ClassUp,
        Skill_Level_Up,
    }

    /// <summary>Option tab to open.</summary>
    public enum GAME_OPTION_CATEGORY
    {
        None,
        Account,
    }

    /// <summary>Link destinations of the guide assistant.</summary>
    public enum MISS_KIM_LINK_SCENE_DETAIL
    {
        None = 0,
        /// <summary>
        /// Store links are numbered differently from CASH_STORE_DIRECT_CATEGORY: Package is 1 here
        /// and 2 there, Summon 6 here and 3 there. Function, Charge and RegionRaid agree, so a cast
        /// would look right for some links and open the wrong category for others.
        /// </summary>
        Scene_CashStore_Package = 1,
        Scene_CashStore_Recommend = 2,
        Scene_CashStore_Ruby = 3,
        Scene_CashStore_Function = 4,
        Scene_CashStore_Charge = 5,
        Scene_CashStore_Summon = 6,
        Scene_CashStore_RegionRaid = 7,
        Scene_Guild_Store = 8,
        Scene_Guild_Achievements = 9,
        Scene_Buddy_Receive = 10,
        Scene_Buddy_Buddy_List = 11,
        Scene_WorldMap_Secret_Create = 12,
        Scene_Expedition_Search = 13,
        Scene_Expedition_Resource = 14,
        Scene_Expedition_Area = 15,
        Scene_WorldMap_StageRankPopup = 16,
        Scene_WorldMap_Secret = 17,
        Scene_WorldMap_EventStage = 18,
        Scene_WorldMap_Weekly = 19,
        Scene_WorldMap_Giant = 20,
        Scene_WorldMap_advent = 21,
        Scene_WorldMap_PromiseTower = 22,
        Scene_Summon_Piece = 23,
        Scene_Achievements_Daily = 24,
        Scene_Achievements_Weekly = 25,
        Scene_PVPInterMission_Daily = 26,
        Scene_LeaderInfo = 27,
        Scene_LeaderBuildUp = 28,
        Scene_LeaderOrb = 29,
        Scene_WorldMap_Weekly_Tutorial = 30,
        Scene_WorldMap_Advent_Tutorial = 31,
        Scene_WorldMap_Giant_Tutorial = 32,
        Scene_WorldMapRegionRaid = 33,
        Scene_WorldMap_EventStage_ClassUp_Ragoon = 34,
        Scene_WorldMap_Festival = 35,
        Scene_Buddy_Request = 36,
    }

    /// <summary>Friend page to open.</summary>
    public enum BUDDY_DETAIL_TYPE
    {
        None,
        Request,
    }

    /// <summary>Store purchase error codes.</summary>
    public enum IAP_ERR_CODE
    {
        UnRegedProduct = 6,
        GiftErr1 = 97,
        GiftErr2 = 98,
        PurchaseMax = 99,
        HalvornInnerErr1 = 100,
        ProductDataErr = 101,
        PurchaseDayOver = 102,
        PurchaseCountOver = 103,
        BlackList = 104,
        /// <summary>
        /// The sign is part of the code: -9 is an inner error, while 9 is PlayerCancelIOS. Don't
        /// take the absolute value.
        /// </summary>
        HalvornInnerErr2 = -1,
        HalvornInnerErr3 = -8,
        HalvornInnerErr4 = -9,
        /// <summary>
        /// A cancelled purchase has two codes, this one and PlayerCancelIOS; code that treats
        /// cancelling differently from failure must check both.
        /// </summary>
        PlayerCancel = -1005,
        PlayerCancelIOS = 9,
        ItemAlreadyOwned = 7,
    }

    /// <summary>Content unlock ids.</summary>
    public enum CONTENTS_LOCK
    {
        None = 0,
        Orb = 1,
        Awake = 2,
        Expedition = 3,
        PvP = 4,
        PromiseTower = 5,
        CrelPasaDaliy = 6,
        CrelPasaGiant = 7,
        ExpeditionResource = 8,
        AutoAdventure = 9,
        CrelPasaAdvent = 10,
        Emblem = 11,
        LobbySummon = 12,
        CrelPasaEvent = 13,
        CrelPasaAdventUpdate = 14,
        /// <summary>
        /// The ids 15, 17 and 18 have no member, so the highest id doesn't tell how many contents
        /// there are.
        /// </summary>
        GuildRaid = 16,
        FestivalShop = 19,
        Compose = 20,
    }

    /// <summary>Theme group ids of the world map.</summary>
    public enum STAGE_THEME_GROUP_ID
    {
        Daily = 1,
        /// <summary>
        /// The same number as const_beginTowerTableID, but that one is a base for stage ids and
        /// this is a theme group id; keep the two apart.
        /// </summary>
        Infinity = 1000,
        /// <summary>
        /// Realm groups are realm * 10000 + difficulty, with Normal 0, Hard 1, Hell 2 and Nightmare
        /// 3. Inua_Hell is 30002: divided by 10000 it gives 3, remainder 2. This holds from 10000
        /// to 50002 only; Advent, at 120000, is not a twelfth realm.
        /// </summary>
        Selvas_Normal = 10000,
        Selvas_Hard = 10001,
        Selvas_Hell = 10002,
        Selvas_Nightmare = 10003,
        Myers_Normal = 20000,
        Myers_Hard = 20001,
        Myers_Hell = 20002,
        Myers_Nightmare = 20003,
        Inua_Normal = 30000,
        Inua_Hard = 30001,
        Inua_Hell = 30002,
        Inua_Nightmare = 30003,
        Jin_Normal = 40000,
        Jin_Hard = 40001,
        Jin_Hell = 40002,
        Jin_Nightmare = 40003,
        Traga_Normal = 50000,
        Traga_Hard = 50001,
        /// <summary>
        /// The last difficulty of this realm: 50003 has no member, so code stepping through four
        /// difficulties per realm must allow for the absent one.
        /// </summary>
        Traga_Hell = 50002,
        Advent = 120000,
        Guild_Raid = 300000,
        Secret = 500000,
        GoAndStop = 600000,
        Gigant = 1000000,
        Event = 1100000,
        Region_Raid = 1200000,
        PVP = 2000000,
    }

    /// <summary>Part of a guild emblem.</summary>
    public enum GUILD_EMBLEM_TYPE
    {
        Frame = 1,
        Icon = 2,
        Dominion = 3,
    }

    /// <summary>Owner colour of a war tile.</summary>
    public enum GUILD_DOMINION_COLOR_TYPE
    {
        Neutral,
        Player,
        Enemy,
    }

    /// <summary>War tile kinds (dominion_tile.tile_type).</summary>
    public enum GUILD_DOMINION_TILE_TYPE
    {
        None = 0,
        Mountains = 1,
        Plain = 2,
        Forest = 3,
        /// <summary>
        /// Distinct from Mountains, which is 1; the two names differ by a single letter, so check
        /// which one a case means.
        /// </summary>
        Mountain = 4,
        StartingBase = 21,
        Base = 22,
        Farm = 23,
        Woodworking = 24,
        StonePit = 25,
        /// <summary>
        /// The temples run from 26 to 30, but their similarly named roles in
        /// GUILD_DOMINION_ROLE_TYPE have no fixed offset: Temple_HP is 28 against Buff_HPUp 13,
        /// Temple_Freeze 29 against Gimmick_Freeze 61.
        /// </summary>
        Temple_Dmg = 26,
        Temple_TakenDmgDown = 27,
        Temple_HP = 28,
        Temple_Freeze = 29,
        Temple_ReflectShield = 30,
    }

    /// <summary>Target of a war item.</summary>
    public enum GUILD_DOMINION_TARGET_TYPE
    {
        None = 0,
        Defender = 1,
        Attacker = 2,
        SelectSort = 5,
        RandomSort = 6,
        /// <summary>
        /// Values 3, 4 and 7 to 10 are unnamed, so My and Our can't be reached by counting on from
        /// here.
        /// </summary>
        My = 11,
        Our = 12,
    }

    /// <summary>How long a war item lasts.</summary>
    public enum GUILD_DOMINION_KEEP_TYPE
    {
        None,
        Time,
        Count,
        Immediately,
        AfterAttack,
    }

    /// <summary>Roles of war tiles and items.</summary>
    public enum GUILD_DOMINION_ROLE_TYPE
    {
        None = 0,
        /// <summary>
        /// Roles are grouped by tens: value / 10 gives 3 for both attack limits (31, 32) and 6 for
        /// both gimmicks. The production roles 2 to 4 give 0, the same as None, so test for None
        /// first.
        /// </summary>
        ResourceProduction_Life = 2,
        ResourceProduction_Wisdom = 3,
        ResourceProduction_Aspire = 4,
        Buff_DmgUp = 11,
        Buff_TakenDmgDown = 12,
        Buff_HPUp = 13,
        AttackImpossible = 21,
        Meteor = 22,
        AttackLimit_Grade = 31,
        AttackLimit_Region = 32,
        RecoverStamina_All = 41,
        RecoverStamina_One = 42,
        ClearLimit = 51,
        Gimmick_Freeze = 61,
        Gimmick_ReflectShield = 62,
    }

    /// <summary>Time stores.</summary>
    public enum TIMESHOP_ID
    {
        /// <summary>
        /// Ids start at 1, so a default of 0 names no store and has to be handled apart.
        /// </summary>
        TimeShop = 1,
        RubyShop = 2,
    }

    /// <summary>What the player lacks, in the table of sources (get_operator.get_type).</summary>
    public enum GetOperatorContentType
    {
        /// <summary>
        /// The numbers are matched against the table's get_type column, so a new kind needs both a
        /// member here and rows there with the same number.
        /// </summary>
        GuideUnitLevelUpResource = 1,
        GuideUnitClassUpResource = 2,
        GuideUnitSkillLevelUpResource = 3,
        GuideUnitAwakeningResource = 4,
        GuideAdventureKey = 5,
        GuideNormalPVPKey = 6,
        GuideSpecialPVPKey = 7,
        GuideGoldCharge = 8,
        GuideRubyCharge = 9,
    }
}
