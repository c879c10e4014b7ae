/*
 * Declares the game events as delegate fields that turn a caller's values into the publisher's
 * JSON record and hand it to the SDK. While the class is initialized, Of registers each event and
 * expands its keys. A later call takes values by position or from one map, logs the mistakes it
 * finds, fills in what callers leave out and writes the values as text. Record builds the text,
 * and halvornSendGameLog reads it back before sending. The tables names, filledIn and ints serve
 * all events and must stand above them, as static initializers run from top to bottom.
 */
using System.Globalization;
using System.Runtime.CompilerServices;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// Reports one event of its kind. It fills in Now, ChannelType and Level itself; the other values stand in the order of its keys.
/// An event that another clock times gives that time first. The values may also come in a single map by their keys, in which
/// others may stand, too.
/// </summary>
public delegate void LogEvent(params object?[] values);

/// <summary>
/// What the game tells its publisher about the players' doings: all events, with their group, their number in it and the keys of
/// their values. "+Gold" stands for GetGold, BefGold and MyGold: what came in, what was there before and what there is now;
/// "-Gold" for UseGold, BefGold and MyGold.
/// </summary>
public static class KestrinLogAPI
{
    /// <summary>
    /// Of adds to this while the event fields are initialized, and NameOf reads it. Below the
    /// events it would still be null at the first Add. Two events with the same pair of numbers
    /// make Add throw, and the whole class then fails to initialize.
    /// </summary>
    static readonly Dictionary<(int Log, int Detail), string> names = [];

    /// <summary>The values that no caller gives.</summary>
    static readonly Dictionary<string, Func<object>> filledIn = new()
    {
        ["Now"] = () => Player.GetNowTime(),
        // While the game quits, the SDK's controller is not created any more.
        ["ChannelType"] = () => HVSDKController.Instance?.GetChannelTypeToString() ?? "0",
        ["Level"] = () => Player.netPlayerData.userLevel,
    };

    /// <summary>The keys of ints; those of amounts join them. Accounts, heroes and guilds have longer numbers.</summary>
    static readonly HashSet<string> ints =
    [
        .. (
            "TopClear PatchCount Type FileNum CheckPoint TutorialTableId CharacterIdx GetExp LotteryType UltimateUp ComposeType "
            + "EquipCharacterIdx TakeoffCharacterIdx PieceItemIdx PieceIdxCount PieceBefore PieceAfter MyGuildGrade QuestIdx "
            + "AirshipType AdvCard AdvExp AdvTime TargetSkill TitleIdx MyRuby MyRubyPurchased MyRubyFree ChannelResult Stage "
            + "ClearNumber PuzzleScore BefFestivalCoin MyFestivalCoin UseFestivalCoin GetEquipItemType ChestID "
            + "GetPieceGroupCount GetPieceItemCount SuppressionStarCount SuppressionRank TimeShopIdx TotalStar ExachieveID "
            + "ClearID ClearThemaID GuideCard QuickSelectScene UnitRewardID UnitGroupID GroupRewardID CharGrade GradeRewardID "
            + "ResetDungeonGroupID GetCostumeId EquipType CostumeId TaticsType TypeBuff GetDominionDailyPoint DominionLeague "
            + "DominionSeasonRank DominionSeasonEmblem GetDominionPoint"
        ).Split(' '),
    ];

    /// <summary>
    /// These keys have fillers, so an event that begins with them asks only for what follows.
    /// DiceGuideSelect takes TopClear and GuideCard, or a time and then these two.
    /// </summary>
    const string Who = "Now ChannelType Level";
    /// <summary>
    /// World has no filler, so the caller must give it. By position it comes first, or second when
    /// a time leads.
    /// </summary>
    const string WorldWho = "Now World ChannelType Level";
    /// <summary>
    /// These nine keys stand in the order in which AccountReports.Belongings lists its values, with
    /// TopClear in eighth place. Change both together: they are all ints, so two swapped values
    /// would pass the check unnoticed.
    /// </summary>
    const string Purse =
        "MyStamina_Adventure MyStamina_Pvp MyStamina_Infinite MyGold MyRuby MyHonorPoint MyFriendshipPoint TopClear "
        + "MyStamina_SpecialPvP";
    const string Guild = "GuildName GuildSN GuildLevel";
    const string Heroes = "CharacterInfo CharacterAttack CharacterHealthPoint CharacterArmorPoint CharacterBattleType";
    const string Averages = "TeamAttack TeamHealthPoint TeamArmorPoint";
    const string Wave = "WaveStageID WaveCount WaveHistory";
    const string Totals =
        "Total_Attack Total_Damage Total_Healing Total_Vamp_Damage Total_Shield_Invincible Total_Shield_HP "
        + "Total_Shield_DmgReflection Total_CoolSubt Total_CoolAcc Total_CoolAdd Total_CoolDeAcc Total_BuffTimeAdd "
        + "Total_DeBuffTimeAdd";

    // --- account and start-up ---

    public static readonly LogEvent Join = Of(1, 1, "Now World ChannelType Hashed_ChannelUserId");
    /// <summary>
    /// By position this takes eleven values when a time leads: the time, the world and the nine of
    /// Purse. ChannelType and Level are passed over, though they stand between World and the purse
    /// in the record.
    /// </summary>
    public static readonly LogEvent Login = Of(1, 2, $"{WorldWho} {Purse}");
    public static readonly LogEvent Logout = Of(1, 3, $"{WorldWho} {Purse}");
    /// <summary>
    /// The first key is not Now, so a leading DateTime is simply the value of PatchTime. WithTime
    /// leaves the keys as they are, and two values are right here, not three.
    /// </summary>
    public static readonly LogEvent PatchStart = Of(1, 6, "PatchTime PatchCount");
    public static readonly LogEvent PatchEnd = Of(1, 7, "PatchTime PatchCount");
    /// <summary>
    /// Nothing is asked for, so it takes no value or just a time. With a time, the filler of Now
    /// does not run, and the event can be reported without touching Player.
    /// </summary>
    public static readonly LogEvent AppStart = Of(1, 8, "Now");
    public static readonly LogEvent Funnel = Of(1, 10, "Now Type FileNum");
    /// <summary>
    /// CheckPoint is one of the ints, and a boxed enum is not an int. That is why
    /// AccountReports.Reached casts its steps before it passes them.
    /// </summary>
    public static readonly LogEvent FirstFunnel = Of(1, 100, "Now CheckPoint");
    public static readonly LogEvent ChannelLoginStart = Of(1, 20, "Now World ChannelType Hashed_ChannelUserId");
    public static readonly LogEvent ChannelLoginEnd = Of(1, 21, "Now World ChannelType ChannelResult Hashed_ChannelUserId");
    public static readonly LogEvent ConnectionError = Of(
        1,
        30,
        "Now ErrorCode NetworkType DetailMsg DeviceModel OperatingSystem"
    );

    // --- money ---

    public static readonly LogEvent CashCharge = Of(
        2,
        1,
        $"{WorldWho} Market ProductCode PayAmount GoodsIdx TID MarketTID TopClear +Stamina_Adventure +Stamina_Pvp +Gold "
            + "+Ruby -HonorPoint +Stamina_SpecialPvP"
    );
    public static readonly LogEvent CashExchange = Of(
        2,
        2,
        $"{WorldWho} GoodsIdx UseType ExchangeType +Stamina_Adventure +Stamina_Pvp +Gold -Ruby -HonorPoint TopClear "
            + "-FriendshipPoint +Stamina_SpecialPvP -EventMoney"
    );
    public static readonly LogEvent CashCancel = Of(2, 100, $"{WorldWho} Market ErrorCode GoodsIdx ProductCode");
    /// <summary>
    /// AccountReports.Rubies gives four values, the world and three amounts, and leaves Now to its
    /// filler. LoggedIn puts a time of its own before the same four.
    /// </summary>
    public static readonly LogEvent RubyAmount = Of(110, 1, $"{WorldWho} MyRuby MyRubyPurchased MyRubyFree");

    // --- battles and other play ---

    public static readonly LogEvent GameStart = Of(
        3,
        1,
        "Now ChannelType PlayMode Stage StageDifficulty PlayType AutoSkillType Level MyGold MyRuby EnterCharacterInfo "
            + $"EnterCharacterAttack EnterCharacterHealthPoint EnterCharacterArmorPoint {Averages} ItemIdx -Stamina_Adventure "
            + "-Stamina_Pvp -Stamina_Infinite AddFriend Friend_Idx PlayKey TopClear EnterCharacterBattleType EnterTeamPower "
            + "GuildName GuildSN ClearAdvantage -Stamina_SpecialPvP PvPTypeID -Stamina_Suppression SuppressionBoost UseRuby "
            + "BefRuby TaticsType TypeBuff"
    );
    /// <summary>
    /// Level stands in the middle of these keys. A call by position goes from AutoSkillType
    /// straight on to GetGold, and the filler still writes Level in its place between them.
    /// </summary>
    public static readonly LogEvent GameEnd = Of(
        3,
        2,
        "Now ChannelType PlayMode EndType PvpScore PvpLeague PvpWinSt PvpFriend PlayTime StarReward Stage StageDifficulty "
            + "StageZonePlayTime PlayType AutoSkillType Level +Gold RevivalCount -Ruby RewardList EnterCharacterInfo "
            + $"EnterCharacterAttack EnterCharacterHealthPoint EnterCharacterArmorPoint {Averages} ItemIdx MaxAttack MaxHealing "
            + "-Stamina_Adventure -Stamina_Pvp -Stamina_Infinite AddFriend Friend_Idx PlayKey FirstClear TopClear "
            + "EnterCharacterBattleType ClearInfo GuildName GuildSN ClearAdvantage -Stamina_SpecialPvP PvPTypeID MyUseSkillInfo "
            + $"EnemyUseSkillInfo {Totals} MyTotal_Uncontrol MyTotal_Uncontrol_No_Brake EnemyTotal_Uncontrol "
            + "EnemyTotal_Uncontrol_No_Brake +IndividualPoint +GuildPoint +SuppressionPoint +EventMoney TaticsType TypeBuff"
    );
    public static readonly LogEvent TutorialStart = Of(3, 3, "Now ChannelType TutorialTableId RewardList");
    public static readonly LogEvent TutorialEnd = Of(3, 4, "Now ChannelType TutorialTableId");
    public static readonly LogEvent SecretStage = Of(105, 1, $"{Who} OpenType OpenStage TopClear GuildName GuildSN");
    /// <summary>
    /// Each yields eight keys for each of ten teams, all those of Team1 before those of Team2. With
    /// the nine asked for before them, that makes 89 values without a time. A team that isn't there
    /// needs its entries as well, or each of them is logged as missing and written as an empty
    /// text.
    /// </summary>
    public static readonly LogEvent GoAndStopGameStart = Of(
        3,
        5,
        $"{Who} StartWaveStageID StartWaveCount WaveHistory AutoSkillType -Gold MyRuby PlayKey "
            + Each(
                10,
                "Team#CharacterInfo Team#CharacterAttack Team#CharacterHealthPoint Team#CharacterArmorPoint "
                    + "Team#Attack Team#HealthPoint Team#ArmorPoint Team#CharacterBattleType"
            )
    );
    public static readonly LogEvent GoAndStopGameEnd = Of(3, 6, $"{Who} {Wave} PlayKey RewardList EndType");
    public static readonly LogEvent GoAndStopWaveStart = Of(
        3,
        7,
        $"{Who} {Wave} WaveHistoryOnWave PlayKey {Heroes} {Averages} TeamIndex MonsterBalanceHealth MonsterBalanceAttack "
            + "MonsterBalanceArmor WaveStartType"
    );
    public static readonly LogEvent GoAndStopWaveEnd = Of(
        3,
        8,
        $"{Who} {Wave} PlayKey {Heroes} {Averages} TeamIndex MonsterBalanceHealth MonsterBalanceAttack MonsterBalanceArmor "
            + $"PlayTime RewardList EndType MyUseSkillInfo {Totals} Total_Uncontrol Total_Uncontrol_No_Brake MonsterHistory"
    );
    public static readonly LogEvent GoAndStopWaveNextTeam = Of(
        3,
        9,
        $"{Who} {Wave} PlayKey {Heroes} {Averages} TeamIndex MonsterBalanceHealth MonsterBalanceAttack MonsterBalanceArmor "
            + $"PlayTime NextTeamIndex MyUseSkillInfo {Totals} Total_Uncontrol Total_Uncontrol_No_Brake"
    );
    public static readonly LogEvent ThemeBossStart = Of(
        3,
        10,
        $"{Who} Stage AutoSkillType {Heroes} {Averages} -Stamina_ThemeBoss PlayKey ThemeBossBestDamage "
            + "ThemeBossTotalDamage ThemeBossRank TopClear"
    );
    /// <summary>
    /// Totals would not fit here, because this event writes Total_Shield_invincible with a small i
    /// and keys are compared by case. A change to Totals therefore does not reach this list.
    /// </summary>
    public static readonly LogEvent ThemeBossEnd = Of(
        3,
        11,
        $"Now ChannelType EndType PlayTime Stage AutoSkillType +DragonCrystal {Heroes} {Averages} MaxAttack MaxHealing "
            + "PlayKey MyUseSkillInfo Total_Attack Total_Damage Total_Healing Total_Vamp_Damage Total_Shield_invincible "
            + "Total_Shield_HP Total_Shield_DmgReflection Total_CoolSubt Total_CoolAcc Total_CoolAdd Total_CoolDeAcc "
            + "Total_BuffTimeAdd Total_DeBuffTimeAdd Total_Uncontrol Total_Uncontrol_No_Brake ThemeBossBestDamage "
            + "ThemeBossTotalDamage ThemeBossRank ThemeBossDamage ThemeBossBrakeCount ThemeBossDebuffCount TopClear"
    );
    /// <summary>
    /// The keys are the same as those of FestivalPuzzleStart; only the detail number, 12 or 13,
    /// tells the two apart.
    /// </summary>
    public static readonly LogEvent FestivalPuzzleShuffle = Of(3, 12, "Now ChannelType UserId -Gold MyRuby RewardList");
    public static readonly LogEvent FestivalPuzzleStart = Of(3, 13, "Now ChannelType UserId -Gold MyRuby RewardList");
    public static readonly LogEvent FestivalPuzzleEnd = Of(
        3,
        14,
        "Now ChannelType UserId PlayTimeFloat ClearNumber PuzzleScore RewardList"
    );
    /// <summary>
    /// The coins are spelled out because their order is Bef, My, Use, while a minus sign would give
    /// Use, Bef, My. Without a sign they don't join the ints by themselves, so they are listed
    /// there by hand.
    /// </summary>
    public static readonly LogEvent FestivalShop = Of(
        3,
        15,
        $"{Who} LotteryType BefFestivalCoin MyFestivalCoin UseFestivalCoin RewardList"
    );
    public static readonly LogEvent DefenceTeamSetting = Of(3, 16, $"Now ChannelType {Heroes} TaticsType TypeBuff");

    // --- shops ---

    public static readonly LogEvent ItemBuy = Of(
        4,
        1,
        $"{Who} GoodsIdx RewardList -Gold -Ruby -HonorPoint -DragonCrystal -FriendshipPoint -GuildPoint -IndividualPoint "
            + "-EventMoney TopClear"
    );
    public static readonly LogEvent SlotOpen = Of(111, 1, $"{Who} SlotNumber -Ruby TopClear");
    public static readonly LogEvent TimeShopReset = Of(111, 2, $"{Who} -Ruby TopClear");
    public static readonly LogEvent TimeShopBuyItem = Of(
        111,
        3,
        $"{Who} TimeShopIdx RewardList -Gold -Ruby -HonorPoint -FriendshipPoint TopClear"
    );
    public static readonly LogEvent MileageExchange = Of(118, 1, $"{Who} -Mileage");
    /// <summary>
    /// It has the same keys as TimeShopBuyItem, TimeShopIdx included, and differs from it in its
    /// numbers alone.
    /// </summary>
    public static readonly LogEvent RubyShopBuyItem = Of(
        119,
        1,
        $"{Who} TimeShopIdx RewardList -Gold -Ruby -HonorPoint -FriendshipPoint TopClear"
    );

    // --- heroes ---

    public static readonly LogEvent CharacterSell = Of(5, 1, $"{Who} CharacterSellList +Gold TopClear");
    public static readonly LogEvent CharacterUpgragde = Of(
        5,
        2,
        $"{Who} CharacterSN CharacterIdx CharacterLevelAfter CharacterGrade ConsumeCharacter ExpBonus GetExp -Gold TopClear"
    );
    /// <summary>
    /// GetCharacterIdx is not among the ints, unlike CharacterIdx, so any kind of value passes for
    /// it. Mileage comes in here and is spent in MileageExchange: the two events share BefMileage
    /// and MyMileage, but one writes GetMileage and the other UseMileage.
    /// </summary>
    public static readonly LogEvent characterLottery = Of(
        5,
        3,
        $"{Who} LotteryType GetCharacterIdx -Ruby -FriendshipPoint TopClear +Mileage"
    );
    public static readonly LogEvent CharacterDelete = Of(5, 4, $"{Who} CharacterdMethod DeleteCharacterInfo TopClear");
    public static readonly LogEvent CharacterUltimateUp = Of(
        5,
        5,
        $"{Who} CharacterSN CharacterIdx GetCharacterIdx UseItem -Gold TopClear UltimateUp"
    );
    public static readonly LogEvent CharacterEvolution = Of(
        5,
        6,
        $"{Who} CharacterSN CharacterIdx CharacterGradeAfter DeleteCharacterInfo -Gold TopClear"
    );
    public static readonly LogEvent CharacterCompose = Of(
        5,
        7,
        $"{Who} ComposeType CharacterComposeList GetCharacterIdx -Gold +ComposePoint TopClear"
    );
    public static readonly LogEvent SkillLevelUp = Of(
        106,
        1,
        $"{Who} CharacterSN CharacterIdx ConsumeCharacter TargetSkill SkillLevelBefore SkillLevelAfter -Gold TopClear"
    );

    // --- missions, attendance, mail ---

    public static readonly LogEvent Mission = Of(
        7,
        1,
        $"{Who} MissionIdx RewardList +Stamina_Adventure +Stamina_Pvp +Stamina_Infinite +Gold +Ruby +HonorPoint "
            + "+FriendshipPoint TopClear +Stamina_SpecialPvP +DragonCrystal"
    );
    public static readonly LogEvent AttendanceEvent = Of(8, 1, $"{Who} AttendanceType EventCount");
    public static readonly LogEvent Event = Of(8, 2, $"{Who} Reward");
    /// <summary>
    /// By position this would take 34 values, the mail list and three for each of eleven amounts. A
    /// map by keys is less easily mixed up, since the check can't tell one int from another.
    /// </summary>
    public static readonly LogEvent MailBox = Of(
        9,
        1,
        $"{Who} MailList +Stamina_Adventure +Stamina_Pvp +Stamina_Infinite +Gold +Ruby +HonorPoint +FriendshipPoint "
            + "+Stamina_SpecialPvP +Mileage +DragonCrystal +OptionTicket"
    );

    // --- orbs and pieces ---

    public static readonly LogEvent OrbEquip = Of(
        100,
        1,
        $"{Who} EquipCharacterSN EquipCharacterIdx EquipItemType EquipItemInfo EquipAbility TopClear"
    );
    public static readonly LogEvent OrbDelete = Of(
        100,
        2,
        "Now ChannelType DeleteType Level Del_EquipItemSN EquipCharacterSN EquipCharacterIdx +Gold TopClear"
    );
    public static readonly LogEvent OrbEnchant = Of(
        100,
        3,
        $"{Who} EquipCharacterSN EquipCharacterIdx EquipItemType Bef_EquipItemInfo Bef_EquipAbility EnchantProbability "
            + "Result -Gold EquipItemInfo EquipAbility TopClear"
    );
    public static readonly LogEvent OrbRemove = Of(
        100,
        4,
        "Now ChannelType EquipCharacterSN EquipCharacterIdx EquipItemType EquipItemInfo -Gold Level TopClear"
    );
    public static readonly LogEvent OrbOptionChange = Of(
        100,
        6,
        $"{Who} EquipCharacterSN EquipCharacterIdx EquipItemType EquipItemInfo Bef_EquipAbility -Ruby -OptionTicket "
            + "EquipAbility TopClear"
    );
    public static readonly LogEvent PieceSummon = Of(
        101,
        1,
        $"{Who} PieceItemIdx PieceIdxCount PieceBefore PieceAfter GetCharacterIdx TopClear"
    );
    public static readonly LogEvent OrbGacha = Of(
        100,
        5,
        $"{Who} LotteryType GetEquipItemType GetEquipItemInfo GetEquipAbility TopClear"
    );
    public static readonly LogEvent GetChest = Of(
        101,
        2,
        $"{WorldWho} ChestID GetPieceGroupCount GetPieceItemCount +Gold +Ruby RewardList"
    );

    // --- friends and guilds ---

    public static readonly LogEvent FriendInvitation = Of(102, 1, $"{Who} UserId InvitationUser");
    public static readonly LogEvent FriendDelete = Of(102, 2, $"{Who} UserId DeleteUser FriendRank");
    public static readonly LogEvent GuildJoin = Of(103, 1, $"{Who} {Guild}");
    public static readonly LogEvent GuildOut = Of(103, 2, $"{Who} MyGuildGrade {Guild}");
    public static readonly LogEvent GuildBuild = Of(103, 3, $"{Who} GuildName GuildSN -Gold");
    public static readonly LogEvent GuildBonusLevelUp = Of(
        103,
        4,
        $"{Who} {Guild} SkillType BonusLevel BefBonusLevel -GuildPoint"
    );
    public static readonly LogEvent GuildAttendance = Of(103, 5, $"{Who} {Guild} +GuildPoint +IndividualPoint");
    /// <summary>
    /// The amounts are spelled out because Bef comes before Use here, and a minus sign would put
    /// Use first. They are still checked as ints, since other events have -Ruby and -GuildPoint.
    /// </summary>
    public static readonly LogEvent GuildQuestBuy = Of(
        103,
        8,
        $"Now ChannelType {Guild} BefRuby UseRuby MyRuby BefGuildPoint UseGuildPoint MyGuildPoint QuestIdx"
    );
    public static readonly LogEvent GuildQuestReset = Of(
        103,
        9,
        $"Now ChannelType {Guild} BefGuildPoint UseGuildPoint MyGuildPoint"
    );
    /// <summary>
    /// As in GuildQuestBuy, Bef comes first, but the middle key is Get, because rubies and points
    /// come in here.
    /// </summary>
    public static readonly LogEvent GuildQuestCancel = Of(
        103,
        10,
        $"Now ChannelType {Guild} BefRuby GetRuby MyRuby BefGuildPoint GetGuildPoint MyGuildPoint QuestIdx"
    );
    public static readonly LogEvent FacebookInvitation = Of(102, 3, $"{Who} UserId InvitationUser");
    public static readonly LogEvent FacebookDelete = Of(102, 4, $"{Who} UserId DeleteUser");
    public static readonly LogEvent GuildNameChange = Of(
        103,
        6,
        "Now ChannelType GuildSN GuildLevel GuildNameBefore GuildNameAfter"
    );
    public static readonly LogEvent GetSuppressionResult = Of(
        103,
        7,
        $"{Who} {Guild} SuppressionStarCount SuppressionRank +IndividualPoint"
    );

    // --- expedition ---

    public static readonly LogEvent ExpeditionUpgrade = Of(104, 1, $"{Who} UpGradeType UpGradeLevel -Gold");
    public static readonly LogEvent ExpeditionGold = Of(104, 2, $"{Who} GoldLevel +Gold");
    public static readonly LogEvent ExpeditionRuby = Of(104, 3, $"{Who} RubyLevel +Ruby");
    public static readonly LogEvent ExpeditionStamina = Of(104, 4, $"{Who} StaminaLevel +Stamina_Adventure");
    public static readonly LogEvent ExpeditionAirshipStart = Of(104, 5, $"{Who} AirshipType");
    public static readonly LogEvent ExpeditionAirshipEnd = Of(104, 6, $"{Who} AirshipType RewardList");
    public static readonly LogEvent ExpeditionAdventureSart = Of(104, 7, $"{Who} AdvCharacter AdvCard AdvExp AdvTime");
    public static readonly LogEvent ExpeditionAdventureEnd = Of(
        104,
        8,
        $"{Who} AdvCharacter AdvCharacterResult AdvCard AdvExp RewardList +Gold +Ruby"
    );
    public static readonly LogEvent ExpeditionAdventureRubyComplete = Of(104, 9, $"{Who} AdvCard -Ruby");

    // --- titles and names ---

    public static readonly LogEvent CharacterTitle = Of(107, 1, $"{Who} TitleIdx CharacterSN CharacterIdx");
    public static readonly LogEvent NickName = Of(108, 1, $"{Who} NickNameBefore NickNameAfter");

    // --- rewards for stages ---

    public static readonly LogEvent FirstFaillReward = Of(112, 1, $"{Who} RewardList Stage StageDifficulty");
    public static readonly LogEvent StarReward = Of(112, 2, $"{Who} TopClear TotalStar ExachieveID RewardList");
    public static readonly LogEvent StageClearReward = Of(112, 3, $"{Who} ClearID ClearThemaID RewardList +Gold +Ruby");
    public static readonly LogEvent ClearCountReset = Of(116, 1, $"{Who} ResetDungeonGroupID TopClear -Ruby");

    // --- guide assistant ---

    public static readonly LogEvent DiceEnter = Of(113, 1, $"{Who} TopClear NotiYN EnterScene");
    public static readonly LogEvent DiceGuideSelect = Of(113, 2, $"{Who} TopClear GuideCard");
    public static readonly LogEvent DiceQuick = Of(113, 3, $"{Who} TopClear QuickSelectScene");

    // --- materials ---

    public static readonly LogEvent MaterialGacha = Of(114, 1, $"{Who} LotteryType RewardList TopClear");
    public static readonly LogEvent MaterialCombine = Of(114, 2, $"{Who} TopClear -Gold GetMaterialInfo UseMaterialInfo");

    // --- collections ---

    public static readonly LogEvent HeroPartyReward = Of(115, 3, $"{Who} UnitRewardID RewardList +Gold +Ruby");
    public static readonly LogEvent HeroGroupReward = Of(115, 2, $"{Who} UnitGroupID GroupRewardID RewardList");
    public static readonly LogEvent HeroGradeReward = Of(
        115,
        1,
        $"{Who} CharacterIdx CharGrade GradeRewardID RewardList +Gold +Ruby"
    );

    // --- costumes ---

    public static readonly LogEvent BuyCostume = Of(117, 1, $"{WorldWho} -Ruby -Gold -HonorPoint GetCostumeId");
    public static readonly LogEvent EquipCostume = Of(
        117,
        2,
        $"{Who} EquipType CostumeId EquipCharacterSN EquipCharacterIdx TakeoffCharacterSN TakeoffCharacterIdx"
    );

    // --- territory war ---

    public static readonly LogEvent DominionRegister = Of(120, 1, "Now ChannelType GuildName GuildSN -Ruby");
    public static readonly LogEvent DominionStart = Of(120, 2, "Now ChannelType GuildName GuildSN DominionSN");
    public static readonly LogEvent DominionAttack = Of(
        120,
        3,
        "Now ChannelType GuildName GuildSN DominionSN Stage DominionTile -Stamina_Dominion AttackTeamCharacterInfo "
            + "AttackTeamCharacterAttack AttackTeamCharacterHealthPoint AttackTeamCharacterArmorPoint AttackTeamAttack "
            + "AttackTeamHealthPoint AttackTeamArmorPoint EnterTeamPower PlayKey"
    );
    /// <summary>
    /// Each gives eleven keys for each of three defending teams, 33 in all, and the number may also
    /// end a key, as in MyUseSkillInfo1. Its result has no blank at either end, so the text before
    /// it ends with one and the text after it begins with one.
    /// </summary>
    public static readonly LogEvent DominionAttackEnd = Of(
        120,
        4,
        "Now ChannelType GuildName GuildSN DominionSN Stage DominionTile PlayTime EndType RoundClear SeizeSuccess "
            + "AttackLimit -Stamina_Dominion AttackTeamCharacterInfo AttackTeamCharacterAttack AttackTeamCharacterHealthPoint "
            + "AttackTeamCharacterArmorPoint AttackTeamCharacterBattleType AttackTeamAttack AttackTeamHealthPoint "
            + "AttackTeamArmorPoint "
            + Each(
                3,
                "DefenseTeam#UserId DefenseTeam#CharacterInfo DefenseTeam#CharacterAttack DefenseTeam#CharacterHealthPoint "
                    + "DefenseTeam#CharacterArmorPoint DefenseTeam#CharacterBattleType DefenseTeam#Attack DefenseTeam#HealthPoint "
                    + "DefenseTeam#ArmorPoint MyUseSkillInfo# EnemyUseSkillInfo#"
            )
            + $" {Totals} Total_Uncontrol Total_Uncontrol_No_Brake Dominion_RoleCount_Attack Dominion_RoleCount_Defense "
            + "+EventMoney PlayKey"
    );
    public static readonly LogEvent DominionDefense = Of(
        120,
        5,
        "Now ChannelType GuildName GuildSN DominionSN DominionTile TeamIndex DefenseTeamCharacterInfo"
    );
    public static readonly LogEvent DominionDefenseCancel = Of(
        120,
        6,
        "Now ChannelType GuildName GuildSN DominionSN DominionTile TeamIndex DefenseTeamCharacterInfo"
    );
    /// <summary>
    /// By position the values are the world, the guild's name and number, DominionSN, then Use, Bef
    /// and My for the rubies and Get, Bef and My for the stamina: ten without a time. Level is
    /// filled in.
    /// </summary>
    public static readonly LogEvent DominionBuyStamina = Of(
        120,
        7,
        "Now World ChannelType GuildName GuildSN DominionSN Level -Ruby +Stamina_Dominion"
    );
    public static readonly LogEvent DominionBuyUnitRelease = Of(
        120,
        8,
        "Now World ChannelType GuildName GuildSN DominionSN Level ReleaseCharacter -Ruby"
    );
    public static readonly LogEvent DominionDayResult = Of(120, 10, $"{Who} GuildName GuildSN GetDominionDailyPoint RewardList");
    public static readonly LogEvent DominionSeasonResult = Of(
        120,
        11,
        $"{Who} GuildName GuildSN DominionLeague DominionSeasonRank DominionSeasonEmblem GetDominionPoint RewardList"
    );

    /// <summary>The account's number, "0" before the login.</summary>
    public static string _pcSeq = "0";

    /// <summary>How many files the running patch brings.</summary>
    public static int _pathcCount;

    /// <summary>What an event is called here, for people who read the log.</summary>
    public static string NameOf(int log, int detail) => names.GetValueOrDefault((log, detail), "");

    /// <summary>
    /// Expands the keys once and returns the closure that runs at each report. In a field's
    /// initializer, CallerMemberName gives the name of the field. Renaming an event's field
    /// therefore changes what NameOf and the error log call it, but not what the SDK gets, which is
    /// told the numbers only.
    /// </summary>
    static LogEvent Of(int log, int detail, string keys, [CallerMemberName] string name = "")
    {
        names.Add((log, detail), name);
        // The keys must be parted by exactly one blank. Two in a row, or one at an end, give an
        // empty part, on which key[0] in Written throws while the class is initialized. Mind this
        // where a list is joined from several strings.
        var parts = keys.Split(' ');
        var written = parts.SelectMany(Written).ToArray();
        // The set is shared, so an amount signed in one event is an int in the others as well. The
        // -Gold of ItemBuy, for example, also has the plain MyGold of GameStart checked. Reports
        // come after all fields are initialized, so it doesn't matter which event is declared
        // first.
        ints.UnionWith(parts.Where(part => part[0] is '+' or '-').SelectMany(Written));
        // The order of the record without the keys that have fillers; values given by position are
        // matched to it.
        var asked = written.Where(key => !filledIn.ContainsKey(key)).ToArray();
        return values =>
        {
            // A single JsonMap is taken as the map of keys, even for an event that asks for one
            // value only, such as Event. Otherwise the first value decides: a time and 5 given to
            // FirstFunnel become Now and CheckPoint, while 5 alone becomes CheckPoint.
            var given = values is [JsonMap map]
                ? map
                : ByKeys(name, values, values is [DateTime, ..] ? WithTime(written, asked) : asked);
            // Mistakes are only logged. The event is sent all the same, with an empty text for a
            // missing value and a value of the wrong kind as it is.
            foreach (var mistake in written.Select(key => Mistake(key, given)).OfType<string>())
                Log.Error($"event {name}: {mistake}");
            var entries = new JsonMap();
            // A given value goes before the filler, so a map may bring its own Now, ChannelType or
            // Level. A null that was given counts as given and becomes an empty text. Fillers run
            // at the time of the report and only for keys that this event has. Other keys of the
            // map are left out, because the loop goes by the written keys.
            foreach (var key in written)
                entries[key] = Text(given.TryGetValue(key, out var value) ? value : filledIn.GetValueOrDefault(key)?.Invoke());
            halvornSendGameLog(Record(log, detail, entries));
        };
    }

    /// <summary>An event's text. Its blanks are part of the publisher's format.</summary>
    public static string Record(int log, int detail, JsonMap values)
    {
        // Keys and values both pass through Json.Write, which takes care of quotes within them.
        // The values are texts by now, so a level of 12 stands as "12" in the record.
        var described = string.Join(", ", values.Select(value => $"{Json.Write(value.Key)}:{Json.Write(value.Value)}"));
        // Doubled braces are literal ones, and the three around the values are a literal brace and
        // the insertion. AppStart begins with {"I_LogDes":{"Now":"...  and goes on with "I_LogId":
        // "1" and "I_LogDetailId": "8". The numbers must stay in quotes, because
        // halvornSendGameLog reads them as strings.
        return $"{{\"I_LogDes\":{{{described}}}, \"I_LogId\": \"{log}\", \"I_LogDetailId\": \"{detail}\", "
            + $"\"I_PCSeq\": {Json.Write(_pcSeq)}, \"I_ConnectIP\": \"0\"}}";
    }

    /// <summary>Hands an event's record to the publisher's SDK. What isn't a record is named in the log.</summary>
    public static void halvornSendGameLog(string logParam)
    {
        // The tests stop at the first that fails, and then nothing is sent. An id that is missing
        // or not a string becomes null, for which TryParse returns false. The account's number is
        // taken from _pcSeq at this moment, and not from the record's I_PCSeq.
        if (
            Json.ReadMap(logParam) is { } record
            && record.GetValueOrDefault("I_LogDes") is JsonMap entries
            && int.TryParse(record.GetValueOrDefault("I_LogId") as string, out var log)
            && int.TryParse(record.GetValueOrDefault("I_LogDetailId") as string, out var detail)
        )
            HalvornS.Log.SendGameLog(log, detail, _pcSeq, entries);
        else
            Log.Error("a game event without its numbers or values");
    }

    /// <summary>
    /// Now was left out of asked because it has a filler, so it goes back to the front when the
    /// caller times the event. For AppStart the empty list becomes Now alone.
    /// </summary>
    static string[] WithTime(string[] written, string[] asked) => written[0] == "Now" ? ["Now", .. asked] : asked;

    /// <summary>
    /// Pairs the values with the keys by position; it knows nothing of their kinds, which Mistake
    /// checks afterwards.
    /// </summary>
    static JsonMap ByKeys(string name, object?[] values, string[] keys)
    {
        // A wrong count is logged with the expected keys, and the report goes on.
        if (values.Length != keys.Length)
            Log.Error($"event {name} got {values.Length} values for {keys.Length} keys: {string.Join(' ', keys)}");
        // Zip ends with the shorter side. Surplus values are dropped, and keys left without a
        // value are then logged one by one as missing. Funnel with one value too few logs the
        // wrong count and that FileNum is missing.
        var map = new JsonMap();
        foreach (var (key, value) in keys.Zip(values))
            map[key] = value;
        return map;
    }

    /// <summary>Values in a wrong order are mostly of a wrong kind, too.</summary>
    static string? Mistake(string key, JsonMap given) =>
        filledIn.ContainsKey(key) ? null
        : !given.TryGetValue(key, out var value) ? $"{key} is missing"
        : ints.Contains(key) && value is not int ? $"{key} can't be {value}"
        : null;

    /// <summary>
    /// One signed key stands for three values, in just this order. Spending 30 of 100 rubies under
    /// -Ruby is given as 30, 100, 70 for UseRuby, BefRuby and MyRuby. Of uses this both for the
    /// record's keys and for the ints, so the two can't drift apart. An empty key throws.
    /// </summary>
    static string[] Written(string key) =>
        key[0] switch
        {
            '+' => [$"Get{key[1..]}", $"Bef{key[1..]}", $"My{key[1..]}"],
            '-' => [$"Use{key[1..]}", $"Bef{key[1..]}", $"My{key[1..]}"],
            _ => [key],
        };

    /// <summary>The keys of several teams, with each team's number for '#'.</summary>
    static string Each(int count, string keys) =>
        string.Join(' ', Enumerable.Range(1, count).Select(number => keys.Replace("#", $"{number}")));

    /// <summary>
    /// Floats are cut to seven significant digits, so a third is 0.3333333 where the culture has a
    /// decimal point. Other kinds, doubles among them, take their usual text, an enum its name, and
    /// null becomes an empty text.
    /// </summary>
    static string Text(object? value) =>
        value switch
        {
            DateTime time => time.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.CurrentCulture),
            float number => number.ToString("G7", CultureInfo.CurrentCulture),
            _ => Convert.ToString(value, CultureInfo.CurrentCulture) ?? "",
        };
}
