using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Steps of a stage's preparation.</summary>
public enum INTERMISSION_STEP
{
    None,
    SelectStage,
    TeamSetting,
    FriendSetting,
}

/// <summary>
/// State that screens leave for the next one: what to open there, where to return, how far a list was scrolled.
/// </summary>
public sealed partial class ULocalPlayer
{
    /// <summary>The lobby has the own team on deck, with the looks that it has now. Nobody has to say that they changed.</summary>
    public bool isLoadedLobbyUnit =>
        CommonSceneManager.Instance.GetSceneMainCtrl(SceneName.Lobby) is Lobby.MainCtrl { ShowsPlayerHeroes: true };

    // The lobby.
    public bool isDuplicateLobbyEnter; // entered before in this run
    public Atmosphere? lobbyLightmapData; // its light, with the shadows on deck
    public bool visitBuddyLobby; // it is a visited friend's
    public bool bLobbyCinematicSwipeA = true; // which of the airship's two ways is next
    public bool isTouchedPackage7,
        isTouchedPackageOnePlusOne,
        isTouchedPackageMonth,
        isTouchedPackageSkill,
        isTouchedPackage10Day;
    public bool guideSimpleMissionClose; // the guide's missions are folded up
    public bool isAttachedGameplayCtrl;
    public GAME_OPTION_CATEGORY gameOptionCategory;

    // Attendance: the events, and when they were last looked at.
    public List<AttendanceEventInfo>? attendanceInfoList;
    public DateTime currentAttendanceDownDate;

    // Shops.
    public CASH_STORE_DIRECT_CATEGORY goToCashStoreCategory;
    public bool openInventoryExpand;
    public bool isPurchasingCashItem;
    public bool rePayFlag; // a refund has to be paid back
    public bool IsCashProductOnOffCheck,
        IsCashProductOff;

    // Statistics: page, middle and bottom tab.
    public int goToStatisticsType,
        goToStatisticsSubTypeMiddle,
        goToStatisticsSubTypeBottom;

    // Heroes, hero book, teams.
    public int unitBookSelectedCountryID;
    public Vector2 unitBookSelectedScrollPos = new(0, -168);
    public bool isUnitBookToInformation,
        isLinkFromChronicle,
        isHistorySceneUnitBook;
    public int wakeUpUnitTableID;
    public bool isTeamUnitRegReady;
    public long buddySkillPreviewUnitNo;

    // Summons.
    public SUMMON_TYPE currentSummonType;
    public bool isContinueSummon;
    public int lastStageRewardGuideText;

    // Versus.
    public EditMenu selectedPVPTacticsEditMenu;
    public Vector2 pvpTopRankScrollPos,
        pvpFriendRankScrollPos;
    public ESceneModeType currentFriendMatchSceneMode; // where a friends' match returns to
    public bool isVisitFriendFromPVPScene;

    // World map and stages. A token comes with the entry of a battle and goes back with its result.
    public int linkStageTableID;
    public INTERMISSION_STEP normalStageInterMissionStep,
        reverseStageIntermissionStep;
    public int selectInfinityTowerFloor,
        selectInfinityTowerStamina;
    public bool isReturnLobbyOrWorldMapEnter,
        isChronicleStroyPlay;
    public string? stageToken;

    // Guild, friends, achievements.
    public bool isFirstGuildCreateAndJoin;
    public DateTime guildEscapeTime; // until then no guild takes the player
    public List<int>? guildEmblemIDs;
    public BUDDY_DETAIL_TYPE currentBuddyDetailType;
    public bool isDirectLinkGoBackAchieve;

    // The guide assistant: where it leads, what was opened on its pages, where its notice was shown.
    public MISS_KIM_LINK_SCENE_DETAIL currentRiruVivSceneDetail,
        guildAchieveHistory;
    public readonly List<int> riruVivHistoryContentsList = [],
        riruVivHistoryInformationAndContentsList = [],
        riruVivHistoryInformationList = [];
    public readonly List<string> topMenuRiruvivHelpNoticeSceneName = [];
    public bool IsRiruVivCallFromNotice;
    public HELP_CATEGORY selectHelpCategory;

    // The festival's puzzle.
    public List<_PUZZLE_PIECE> festivalChoicePuzzleList = [];
    public string? festivalPuzzleToken;

    // The festival's waves: teams take turns, and after each wave the player goes on or stops.
    public int goAndStoptargetRegTeamNumber; // the team being filled
    public readonly Dictionary<int, UNetworkTeamData> goAndStopEnterTeamDic = [];
    public int goAndStopcurrentTeamIndex;
    public int currentWaveCount = 1,
        currentGoCount;
    public bool goAndStopGameGiveUp,
        isPlayingGoAndStopBGM;
    public readonly List<int> goAndStopWaveHistory = [],
        goAndStopWaveHistoryDescOnly = [];
    public int goAndStopJackPotMultipleValue;
    public string? goAndStopStageToken;

    /// <summary>Before the first wave.</summary>
    public void ResetGoAndStopVar()
    {
        goAndStopcurrentTeamIndex = 0;
        goAndStopGameGiveUp = false;
        currentWaveCount = 1;
        currentGoCount = 0;
        goAndStopWaveHistory.Clear();
        goAndStopWaveHistoryDescOnly.Clear();
        goAndStopEnterTeamDic.Clear();
    }
}
