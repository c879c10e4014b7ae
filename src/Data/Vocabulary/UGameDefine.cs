namespace Kestrin.Data;

/// <summary>The game's shared vocabulary. Tables name the members by their text, and object names and logs are built from them.</summary>
public static partial class UGameDefine
{
    public const int const_beginTowerTableID = 1000; // floor n of the tower is this stage plus n
    public const int Const_GradeMaxLevelValue = 10;
    public const int Const_MaxGrade = 6;
    public const int Const_MaxUltimateGrade = 6;
    public const float Const_UnitExpPercent = 0.1f; // the share of a consumed hero's experience
    public const int Const_MaxOrbUpgrade = 15;
    public const float Const_CriticalDamageBaseRate = 1.5f;
    public const int Const_StaminaUpCount = 1;
    public const int Const_MaxCommentStringCount = 150;
    public const int Const_Chatting_Value = 50; // characters of a chat message
    public const float Const_PressUnitSlotTime = 0.2f;
    public const int Const_MaxChattingChannel = 99;
    public const int Const_MaxSkillLevel = 5;
    public const int Const_MaxPVPMessageEditLength = 15; // of a motto
    public const int Const_ConfirmSellUnitGrade = 3;
    public const int Const_ConfirmUpgradeUnitGrade = 4;
    public const int Const_ConfirmPioneerUnitGrade = 4;
    public const int LOBBY_SERVER_REQUEST_TIME_BUDDY = 30;
    public const int LOBBY_SERVER_REQUSET_TIME_RUBY = 2;
    public const string normalTextColor = "[EDEDED]";
    public const string plusTextColor = "[D3F14E]";
    public const string minusTextColor = "[ff0000]";
    public const string yellowColor = "[FCD254]";
    public const string titleColor = "[e6c04d]";
    public const string normalColor = "[E6DFC7]";
    public const string ultimateColor = "[F492FF]"; // the name colours of normal and awakened heroes
    public const int normalUnitGradeSmallImgID = 3496;
    public const int normalUnitGradeBigImgID = 3476;
    public const int ultimateUnitGradeSmallImgID = 3497;
    public const int ultimateUnitGradeBigImgID = 3477;
    public const int unitGradeSmallWidth = 26;
    public const int unitGradeBigWidth = 55; // UI units
    public const string leaderSkillIconNone = "UI_LeaderIcon_None"; // a sprite name
    public const int giantStageBG = 12001;
    public const float LOBBY_UI_DISTANCE = 250f;
    public const int ITEM_SELL_REG_MAX_COUNT = 20;
    public const int PIONEER_REG_MAX_COUNT = 20;
    public const int TUTORIAL_DO_NOT_TOUCH_ID = 19216;
    public const int GUILD_RAID_SUPPRESSION_POINT_UNIT_VALUE = 1000;
    public const int GUILD_RAID_INGAME_LIMIT_TIME_MINUTE = 10;
    public const int DEFAULT_LOBBY_SKIN_ID = 1;
    public const int FESTIVAL_SHOP_FIXED_SUMMONID = 15000;
    public const int PVP_SKILL_SEQUENCE_MAX_COUNT = 6;
    public const int PVP_BASIC_AI_UNIT_DATA_COUNT = 4;
    public const int PVP_SKILL_CONDTION_MAX_COUNT = 4;
    public const float PVP_SKILL_SEQUENCE_GLOBAL_COOLTIME = 1f;

    /// <summary>Scene and game mode of the client.</summary>
    public enum ESceneModeType : byte
    {
        Scene_None = 0,
        Scene_Launcher = 1,
        Scene_Lobby = 2,
        Scene_HeroManagement_TeamSetting = 3,
        Scene_HeroManagement_Ultimate = 4,
        Scene_HeroManagement_Reinforce = 5,
        Scene_HeroManagement_ClassUp = 6,
        Scene_HeroManagement_SkillLevelUp = 7,
        Scene_HeroManagement_UnitSell = 8,
        Scene_HeroManagement_Orb = 9,
        Scene_HeroManagement_Title = 10,
        Scene_HeroManagement_BuddySetting = 11,
        Scene_InfinityTowerInterMission = 12,
        Scene_PVPInterMission = 13,
        Scene_HeroBook = 14,
        Scene_HeroBook_Information = 15,
        Scene_HeroInformation = 16,
        Scene_Buddy = 17,
        Scene_Summon = 18,
        Scene_WorldMap = 19,
        Scene_HeroStory = 20,
        Scene_ChronicleTalk = 21,
        Scene_InGameTutorial = 22,
        Scene_InGameStage = 23,
        Scene_InGameChronicle = 24,
        Scene_InGamePVP = 25,
        Scene_InGameInfinityTower = 26,
        Scene_InGameSkillPreview = 27,
        Scene_InGameRaid = 28,
        Scene_Achievements = 29,
        Scene_Expedition = 30,
        Scene_SummonCinematic = 31,
        Scene_Guild = 32,
        Scene_PVPEnterPreview = 33,
        Scene_CashStore = 34,
        Scene_Evaluate = 35,
        Scene_ThemeIntro = 36,
        Scene_Help = 37,
        Scene_EventAchievement = 38,
        Scene_OrbMultiSell = 39,
        Scene_HeroManagement_Ultimate_Cinematic = 40,
        Scene_SequenceMission = 41,
        Scene_TimeStore = 42,
        Scene_RubyStore = 43,
        Scene_CostumeMain = 44,
        Scene_CostumeShop = 45,
        Scene_InGameAdventureSimulation = 46,
        Scene_InGamePVPSimulation = 47,
        Scene_GuildIntermission = 48,
        Scene_GoAndStopInterMission = 49,
        Scene_InGameGoAndStop = 50,
        Scene_GoAndStopLobby = 51,
        Scene_FestivalPuzzlePlay = 52,
        Scene_FestivalIntermission = 53,
        Scene_chroniclePlayConfirm = 54,
        Scene_Compose = 55,
        Scene_IngameRegionRaid = 56,
        Scene_FestivalShop = 57,
        Scene_ContentsStatistics = 58,
        Scene_GuildDominionLobby = 59,
        Scene_GuildDominionField = 60,
        Scene_GuildDominionEnterPreview = 61,
        Scene_InGameGuildDominion = 62,
    }

    /// <summary>Kind of adventure battle.</summary>
    public enum EAdventureType
    {
        NormalMode,
        ReverseMode,
        RegionRaidMode,
        None,
    }

    /// <summary>Slot of a hero in a team.</summary>
    public enum ETeamSlotType
    {
        TeamSlot_INVALID = -1,
        TeamSlot_Leader = 0,
        TeamSlot_Secondary_1 = 1,
        TeamSlot_Secondary_2 = 2,
        TeamSlot_Secondary_3 = 3,
        TeamSlot_Secondary_4 = 4,
        TeamSlot_TagForLeader = 5,
        TeamSlot_Max = 6,
    }

    /// <summary>Index of a team preset.</summary>
    public enum ETeamArray
    {
        INVALID = -1,
        Team_1 = 0,
        Team_2 = 1,
        Team_3 = 2,
        Team_4 = 3,
        Team_5 = 4,
        Team_6 = 5,
        PVP = 6,
        Team_Max = 7,
    }

    /// <summary>Number of team presets per mode.</summary>
    public enum ETeamModeCount
    {
        Max_StageTeam = 6,
        Max_RaidTeam = 2,
        Max_PVPTeam = 3,
        MAX_SpeicalPVPTeam = 15,
    }

    /// <summary>Index of a skill slot of a team: two per hero (main, sub) and the tag skill.</summary>
    public enum ESkillArrayType
    {
        Invalid = -1,
        Leader_Skill_Main = 0,
        Leader_Skill_Sub = 1,
        Second1_Skill_Main = 2,
        Second1_Skill_Sub = 3,
        Second2_Skill_Main = 4,
        Second2_Skill_Sub = 5,
        Second3_Skill_Main = 6,
        Second3_Skill_Sub = 7,
        Second4_Skill_Main = 8,
        Second4_Skill_Sub = 9,
        Tag_Skill = 10,
        Max = 11,
    }

    /// <summary>Kind of a hero skill.</summary>
    public enum ESkillEnumType
    {
        None = -1,
        Main = 0,
        Sub = 1,
        ChainSkill = 2,
        Max = 3,
    }

    /// <summary>Battle style of a hero; basis of the attribute advantage.</summary>
    public enum EUnitBattleStyleType
    {
        Defence,
        Attack,
        Support,
        Max,
    }

    /// <summary>Home realm of a hero.</summary>
    public enum ERealmType
    {
        None,
        Selvas,
        MyersKingdom,
        Inua,
        JinEmpire,
        TragarUnion,
        UnderCity,
        Kestrin,
    }

    /// <summary>Hero grade as an index.</summary>
    public enum EUnitGradeType
    {
        Grade_1,
        Grade_2,
        Grade_3,
        Grade_4,
        Grade_5,
        Grade_6,
        Max,
    }

    /// <summary>Way to obtain a hero (unit_book_acquire).</summary>
    public enum EUnitAquireType
    {
        Summon,
        Common,
        Stage,
        Max,
    }

    /// <summary>Whose account data is shown, the player's own or another user's.</summary>
    public enum EUnitNetworkType
    {
        Player,
        Friend,
    }

    /// <summary>Hero stat kinds.</summary>
    public enum UNIT_STAT_TYPE
    {
        Hp,
        Attack,
        Armor,
        Critical,
        Critical_Dmg,
        Resist,
    }

    /// <summary>Growth curves of hero stats.</summary>
    public enum UNIT_GROW_CURVE
    {
        Linear = 1,
        Ease_In = 2,
        Ease_Out = 3,
    }

    /// <summary>Size of the grade star strip.</summary>
    public enum GRADE_WIDTH_TYPE
    {
        Small,
        Big,
    }

    /// <summary>Whether a hero name is shown in its grade colour.</summary>
    public enum UnitNameColorUse
    {
        Use,
        None,
    }

    /// <summary>Currency or point kind held by the wallet.</summary>
    public enum EWalletType
    {
        Gold = 0,
        Cash = 1,
        Honor = 2,
        FriendShip = 3,
        FreeCash = 4,
        PurchasedCash = 5,
        Mileage = 6,
        GoAndStopCoin = 7,
        PioneerPoint = 8,
        DragonCrystal = 9,
        None = 10,
    }

    /// <summary>Stamina kind.</summary>
    public enum EStaminaType
    {
        Stamina_Stage = 0,
        Stamina_PVP = 1,
        Stamina_Tower = 2,
        StaminaSpecialPVP = 3,
        GuildRaid = 4,
        RegionRaid = 5,
        Stamina_GuildDominion = 6,
    }

    /// <summary>Item table ids that code refers to by name.</summary>
    public enum EItemID
    {
        NormalSummonTicket = 1,
        HighSummonTicket = 2,
        Ruby = 27,
        FestivalCoin = 68,
        OrbOptionChangeTicket = 69,
        GuildContributionPoint = 71,
        OperationEventMoney = 72,
        GuildDominionPoint = 74,
    }

    /// <summary>Item table ids that code refers to by name.</summary>
    public enum FIXED_ITEM_ID
    {
        Gold = 30,
        Ruby = 27,
        FestivalCoin = 68,
    }

    /// <summary>Kind of thing sold (one byte on the wire).</summary>
    public enum EServerSellItemType
    {
        None,
        Item,
        Unit,
        Orb,
        Max,
    }

    /// <summary>Row ids of the constant table UTable_Define.</summary>
    public enum DEFINE_VALUE
    {
        ACCOUNT_LEVEL_MAX_COUNT = 1,
        UNIT_LEVEL_MAX_COUNT = 2,
        SKILL_LEVEL_MAX_COUNT = 3,
        PVP_STAMINA_MAX_COUNT = 6,
        STAGE_STAMINA_CYCLE = 7,
        PVP_STAMINA_CYCLE = 8,
        TOWER_STAMINA_MAX_COUNT = 14,
        TOWER_STAMINA_CYCLE = 15,
        FRIENDSHIP_POINT = 19,
        SECRET_STAGE_GAUGE_MAX_COUNT = 26,
        UNIT_INVEN_MAX = 36,
        FRIEND_INVITE_MAX_COUNT = 46,
        FRIEND_WAITING_MAX_COUNT = 47,
        FRIEDN_MAX_COUNT = 48,
        ORB_MAX_COUNT = 56,
        EMBLEM_MAX_COUNT = 57,
        PVP_HEALTH_CORRECTION = 59,
        SPECIAL_PVP_STAMINA_MAX_COUNT = 61,
        SPECIAL_PVP_STAMINA_CYCLE = 62,
        GUILD_RAID_MAX_COUNT = 70,
        MILEAGE_MAX_COUNT = 75,
        FRIENDSHIP_POINT_MAX_COUNT = 78,
        WAVE_TEAM_RUBY_COST = 82,
        WAVE_TEAM_MAX_COUNT = 85,
        WAVE_FIRST_ORB = 86,
        PIONEER_GAUGE_ACTIVE_PERCENT = 89,
        PIONEER_GAUGE_MAX_COUNT = 90,
        ORB_OPTION_CHANGE_POINT_COST = 92,
        ORB_OPTION_CHANGE_RUBY_COST = 93,
        REGION_RAID_MAX_COUNT = 94,
        MAX_LIMIT_COOLTIME_SUB_VALUE = 97,
        MAX_LIMIT_CRITICAL_RATE_VALUE = 98,
        MAX_LIMIT_CRITICAL_DAMAGE_VALUE = 99,
        MAX_LIMIT_DAMAGE_SUB_VALUE = 100,
        MAX_LIMIT_DEBUFF_ADDTIME_VALUE = 101,
        WAVE_LAST = 105,
        WAVE_LEVELS_ADD_UP = 106,
        FESTIVALGOANDSTOP_SPEICAL_CLAER_MONSTER = 107,
        FESTIVALGOANDSTOP_SPEICAL_RUBY_MONSTER = 108,
        FESTIVALGOANDSTOP_SPEICAL_GOLD_MONSTER = 109,
        INFINITY_TOWER_FLOOR_MAX_COUNT = 118,
        PVP_RIVAL_CHANGE_RUBY_COST = 122,
        PVP_RIVAL_CHANGE_CYCLE = 123,
        PVP_BattleTypeBuff_1 = 124,
        PVP_BattleTypeBuff_2 = 125,
        PVP_BattleTypeBuff_3 = 126,
        PVP_RealmTypeBuff_1 = 127,
        PVP_RealmTypeBuff_2 = 128,
        PVP_RealmTypeBuff_3 = 129,
    }

    /// <summary>Row ids of the guild constant table UTable_Guild.</summary>
    public enum GUILD_VALUE
    {
        CREATE_LIMIT_ACCOUNT_LEVEL = 1,
        CREATE_COST = 2,
        MEMBER_MAX_COUNT = 3,
        JOIN_REQUEST_MAX_COUNT = 9,
        LEVEL_MAX_COUNT = 28,
        SPECIAL_QUEST_REFRESH_COST = 36,
        DOMINION_RESOURCE_PRODUCTION_CYCLE = 42,
        DOMINION_STAMINA_MAX_COUNT = 43,
        DOMINION_STAMINA_PRODUCTION_CYCLE = 44,
        DOMINION_STAMINA_COST_ATTACK = 45,
        DOMINION_STAMINA_COST_REAP = 46,
        DOMINION_STAMINA_COST_DEFENSE = 47,
        DOMINION_INGAME_TOTAL_LIMIT_TIME = 51,
        DOMINION_STAMINA_ITEM_TABLE_ID = 56,
        DOMINION_REMAIN_TIME_ALARM_TIME_First = 57,
        DOMINION_REMAIN_TIME_ALARM_TIME_Second = 58,
    }

    /// <summary>Result of the nickname check.</summary>
    public enum ECheckSpecialCharType
    {
        None = 1,
        EmptyString = 2,
        NoticeStringLength = 3,
        SpecialCharAndSpace = 4,
        Filtering = 5,
        Emoji = 6,
    }

    /// <summary>What an image row names.</summary>
    public enum EImageType
    {
        Texture,
        Sprite,
        Max,
    }

    /// <summary>Full-screen fade masks.</summary>
    public enum MASK_TYPE
    {
        Black,
        White,
    }

    /// <summary>Fade direction.</summary>
    public enum EFadeInOut
    {
        None = -1,
        FadeIn = 0,
        FadeOut = 1,
        Max = 2,
    }

    /// <summary>Kind of an entry of a preload list.</summary>
    public enum EPreLoadType
    {
        None = -1,
        FXPath = 0,
        SoundPath = 1,
        SoundFXID = 2,
        PrefabPath = 3,
        VoiceID = 4,
    }

    /// <summary>Stored mark of the lobby's server check.</summary>
    public enum RESET_NOW_TIME_TYPE
    {
        Valid,
        No,
        Yes,
    }

    /// <summary>How a battle ended.</summary>
    public enum END_TYPE
    {
        Stage_Clear,
        Stage_Fail,
        Stage_GiveUp,
        PvP_Win,
        PvP_Lose,
        QuickPlay,
    }

    /// <summary>Evaluation marks.</summary>
    public enum EvaluationType
    {
        Best,
        Good,
        Bad,
        Max,
    }
}
