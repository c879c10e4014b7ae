/*
 * Sends the player from the assistant to another place in the game. Go is the one way in: it only
 * closes the window if the place is already below it, and otherwise reports the choice and leaves.
 * Most places are screens looked up in a table, while some open as windows or need their own
 * steps, which the switch handles before the lookup. Enabling the buttons checks the locks of five
 * of them, and disabling drops the lock data again.
 */
using Kestrin.Client.Achievements;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Assistant;

/// <summary>The assistant's buttons to eighteen places. The scene says which button is which.</summary>
public sealed class ShortCut : UIBaseCtrl
{
    /// <summary>The numbers go into the game events.</summary>
    public enum SHORTCUT_TYPE
    {
        Lobby = 1,
        HeroManagement,
        Achievement,
        SequenceMission,
        EventAchievement,
        Guild,
        Buddy,
        HeroBook,
        Summon,
        CashStore,
        Expedition,
        PVPInterMission,
        WorldMap,
        InfinityTowerInterMission,
        TimeStore,
        Help,
        UltimateItem,
        Compose,
        RegionRaid,
    }

    /// <summary>
    /// Serves two lookups: IsShown compares the entry with the screen below, and Go leaves for it.
    /// A type that gets past Go's switch needs an entry, because the indexer there throws on a
    /// missing key; IsShown merely answers false.
    /// </summary>
    static readonly Dictionary<SHORTCUT_TYPE, SceneName> screens = new()
    {
        [SHORTCUT_TYPE.HeroManagement] = SceneName.HeroManagement1,
        [SHORTCUT_TYPE.Achievement] = SceneName.Achievements,
        [SHORTCUT_TYPE.Guild] = SceneName.Guild,
        [SHORTCUT_TYPE.Buddy] = SceneName.Buddy,
        [SHORTCUT_TYPE.HeroBook] = SceneName.HeroBook,
        [SHORTCUT_TYPE.Summon] = SceneName.HeroSummon,
        [SHORTCUT_TYPE.CashStore] = SceneName.Shop,
        [SHORTCUT_TYPE.Expedition] = SceneName.Expedition,
        [SHORTCUT_TYPE.PVPInterMission] = SceneName.PVPInterMission,
        [SHORTCUT_TYPE.WorldMap] = SceneName.WorldMap,
        [SHORTCUT_TYPE.InfinityTowerInterMission] = SceneName.InfinityTowerInterMission,
        [SHORTCUT_TYPE.TimeStore] = SceneName.TimeShop,
        [SHORTCUT_TYPE.Help] = SceneName.Help,
        [SHORTCUT_TYPE.Compose] = SceneName.Compose,
    };

    public AssistantWindow window;
    public Button composeBtn,
        summonBtn,
        expeditionBtn,
        pvpBtn,
        infinityTowerBtn;
    public SceneObject composeLockMark,
        summonLockMark,
        expeditionLockMark,
        pvpLockMark,
        infinityTowerLockMark;

    public override void OnEnabled()
    {
        CheckOpenContents(CONTENTS_LOCK.Compose, composeBtn, composeLockMark);
        CheckOpenContents(CONTENTS_LOCK.LobbySummon, summonBtn, summonLockMark);
        CheckOpenContents(CONTENTS_LOCK.Expedition, expeditionBtn, expeditionLockMark);
        CheckOpenContents(CONTENTS_LOCK.PvP, pvpBtn, pvpLockMark);
        CheckOpenContents(CONTENTS_LOCK.PromiseTower, infinityTowerBtn, infinityTowerLockMark);
    }

    /// <summary>
    /// Counterpart of the checks in OnEnabled, which run anew each time the buttons appear.
    /// </summary>
    public override void OnDisabled() => DestroyContentsLockDTO();

    public void Go(SHORTCUT_TYPE type)
    {
        // A press on the place already below counts as closing and isn't reported.
        if (IsShown(type))
        {
            window.OnCloseNow();
            return;
        }
        KestrinLogAPI.DiceQuick(AssistantWindow.TopClear, (int)type);
        switch (type)
        {
            // Cases that return have left by their own way; those that break only prepare the
            // player's state for the common exit below.
            case SHORTCUT_TYPE.SequenceMission:
                LeaveForWindow(UGameStatices.CONST_SequencseMission, UGameStatices.CONST_TAG_SequenceMissionMainCtrl);
                return;
            case SHORTCUT_TYPE.UltimateItem:
                LeaveForWindow("UltimateItem", UGameStatices.CONST_TAG_UltimateItemCtrl);
                return;
            case SHORTCUT_TYPE.EventAchievement:
                window.LeaveForEvents();
                return;
            case SHORTCUT_TYPE.RegionRaid:
                OnBtnRegionRaid();
                return;
            case SHORTCUT_TYPE.HeroManagement:
                // Both views are cleared before leaving, so that hero management doesn't open for
                // a guild dominion or a raid chosen earlier.
                GetLobbyMenuData().CurrentGuildDominionViewType = VIEW_TYPE.None;
                GetLobbyMenuData().regionRaidView = REGION_RAID_VIEW.None;
                break;
            case SHORTCUT_TYPE.InfinityTowerInterMission:
                Player.playerSceneData.stageReturnType = UPlayerSceneData.EReturnLobbyType.None;
                break;
        }
        window.LeaveFor(screens[type]);
    }

    /// <summary>
    /// The region raid has no screen of its own but is a world of the map, so the adventure type
    /// has to match as well.
    /// </summary>
    static bool IsShown(SHORTCUT_TYPE type) =>
        type == SHORTCUT_TYPE.RegionRaid
            ? IsOnMap(EAdventureType.RegionRaidMode)
            : screens.TryGetValue(type, out var screen) && screen == AssistantWindow.Below;

    static bool IsOnMap(EAdventureType world) =>
        AssistantWindow.Below == SceneName.WorldMap && Player.playerSceneData.adventureType == world;

    /// <summary>A window opens over the screen below, so a territory war goes on.</summary>
    void LeaveForWindow(string scene, string tag)
    {
        // The assistant closes first, then the new window opens; the screen itself is not changed.
        window.OnCloseNow();
        OpenWindowOnce(scene, tag);
    }

    void OnBtnRegionRaid()
    {
        // On the normal map the raid is reached without loading the screen again: the assistant
        // and the open intermissions close, then the map's own raid button is pressed. From
        // anywhere else the raid is chosen first and the map is opened after it.
        if (IsOnMap(EAdventureType.NormalMode))
        {
            window.OnCloseNow();
            WorldMap.MapParts.Steps.CloseAllIntermission();
            WorldMap.MapParts.Hud.OnBtnRegionRaidWorld();
            return;
        }
        GoalLinks.ChooseRegionRaid();
        window.LeaveFor(SceneName.WorldMap);
    }
}
