using Kestrin.Data;
using static Kestrin.Client.UPlayerSystemData;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>
/// What the game remembers on this device: options, choices, and what was shown already. Stored by field name.
/// A weekday marker holds the English name of the weekday on which something was done or dismissed: not again that day.
/// </summary>
public sealed class FClientSaveData
{
    /// <summary>Stays when a sign-in with the publisher brings another account.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public sealed class KeptAttribute : Attribute;

    // Languages: names and members of Language; "None" until one is chosen.
    [Kept]
    public string gameLanguage = "None";

    [Kept]
    public Language gameVoice;

    // Battle.
    public bool binGameplay_CameraZoomOut = true;
    public EBattleGameAutoType battleGameAutoType = EBattleGameAutoType.SemiAuto;
    public EBattleGameAutoType battleGameAutoTypePvP = EBattleGameAutoType.Auto;
    public EBattleGameAutoType battleGameAutoTypeGuildDominion = EBattleGameAutoType.Auto;

    [Kept]
    public EBattleGameSpeedType battleGameSpeedType;
    public bool isClearVibration = true;
    public bool isChainSkillDirector = true;

    // When a repeated battle stops by itself.
    public bool isAutoPlayPopupCheck;
    public bool isAutoPlayMissionFailCheck;
    public bool isAutoPlayUnitLevelMaxCheck;
    public bool isAutoPlayPVPDefeatCheck;

    // Picture and sound; volumes from 0 to 1.
    public EQualityLevel eQualityLevel = EQualityLevel.High;
    public EGameFrameLevel eGameFrameLevel = EGameFrameLevel.Frame60;
    public float bgmVolume = 1;
    public float effectVolume = 1;
    public float voiceVolume = 1;

    // Lobby skin, and how many there were when it was chosen: a new one chooses itself.
    public int lobbySkinID = 1;
    public int lobbySkinCount;

    // Notifications, and the ids of those scheduled, as a JSON array.
    public bool localPush = true;
    public bool noticePush = true;
    public bool nightPush;
    public bool expeditionPush;
    public string LocalPushList = "";

    // World map.
    public int adventureLevelOfDifficulty;
    public ETeamArray stageTeamType;
    public bool selvasThemeIntroShow;
    public bool myersThemeIntroShow;
    public bool inuaThemeIntroShow;
    public bool jinThemeIntroShow;
    public bool tragaThemeIntroShow;
    public bool isReverseWorldNoticed;

    // When something was last asked of the server, and until when something runs; several times stand behind "&" each.
    public string buddyCheckTime = "";
    public string rubySyncCheckTime = "";
    public string timeStoreRefreshTime = "";
    public string expeditionExploreEndTime = "";
    public string expeditionAirshipEndTime = "";
    public string expeditionResourceEndTime = "";

    // Weekday markers.
    public string packageProductFirstPaymentToday = "";
    public string packageProductSpeed = "";
    public string packageProductSkillRagoon = "";
    public string packageProductEvent = "";
    public string packageProductMonthly = "";
    public string packageProductUnitBook = "";
    public string packageProductAccountLevel = "";

    [Kept]
    public string package10DayToday = "";

    [Kept]
    public string packageBigSale = "";

    [Kept]
    public string packageTop10 = "";
    public string experienceFriendToday = "";
    public string rubyStoreRefreshTime = "";

    // Notices of the lobby: the next one's place in the list, and how many were shown since the login.
    public int lobbyPackageShowIndex;
    public int lobbyPackageShowCount;

    // Done once. The review view is open while gameReviewOpened is 1.
    public bool firstJoin = true;
    public bool myersGameReviewShow;
    public bool inuaGameReviewShow;
    public int gameReviewOpened;
    public bool guildWarTutorialFinish;

    [Kept]
    public bool festivalPuzzleTutorialFinish;

    // Ids that were shown or announced: each behind "," or "/".
    [Kept]
    public string chronicleShowStoryId = "";

    [Kept]
    public string unLockContents = "";

    // Layouts and tabs of screens.
    public int orbAndEmblemViewType;
    public int summonListType;

    /// <summary>The territory war for which the teams were last set up.</summary>
    public string guildDominionMapKey = "";

    /// <summary>Heroes of the wave event: ten teams of four, 0 for none.</summary>
    [Kept]
    public long[,] goAndStopRegTeam = new long[10, 4];

    [Kept]
    public int puzzleScore;

    [Kept]
    public float festivalBestScore;

    [Kept]
    public string lastNoticeRegionRaidOpen = "";
}
