using System.Collections;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Scene changes, deep links, and windows above a screen.</summary>
public abstract partial class UIBaseCtrl
{
    /// <summary>Windows that are not pushed on the back stack; the help's are among them.</summary>
    static readonly HashSet<string> windowsOffBackStack =
    [
        "Jarvis",
        "Option",
        "PuzzleHelp",
        "ThemaIntro",
        "WorldMapHard",
        "WorldMapHell",
        "PcakagePopup",
        "UltimateItem",
        "CommonMenuTop",
        "MailBoxWindow",
        "WorldMapPopup",
        "UnitScrollView",
        "EvaluateWindow",
        "WorldMapReverse",
        "SequenceMission",
        "Tutorial_OutGame",
        "AcquisitionWindow",
        "WorldMapNightmare",
        "RelationShipWindow",
        "ChroniclePlayConfirm",
        "TeamInfomationWindow",
        "UI_EventAchievements",
        .. Enumerable.Range(1, 20).Select(i => $"HelpCategory_{i}"),
    ];

    /// <summary>Scenes that table rows may lead to.</summary>
    static readonly Dictionary<ESceneModeType, string> linkScenes = new()
    {
        [ESceneModeType.Scene_HeroManagement_TeamSetting] = "HeroManagement1",
        [ESceneModeType.Scene_HeroManagement_Reinforce] = "HeroUpgrade",
        [ESceneModeType.Scene_HeroManagement_Orb] = "HeroOrb",
        [ESceneModeType.Scene_InfinityTowerInterMission] = "InfinityTowerInterMission",
        [ESceneModeType.Scene_PVPInterMission] = "PVPInterMission",
        [ESceneModeType.Scene_HeroInformation] = "HeroInfomation",
        [ESceneModeType.Scene_Buddy] = "Buddy",
        [ESceneModeType.Scene_Summon] = "HeroSummon",
        [ESceneModeType.Scene_WorldMap] = "WorldMap",
        [ESceneModeType.Scene_Achievements] = "Achievements",
        [ESceneModeType.Scene_Expedition] = "Expedition",
        [ESceneModeType.Scene_Guild] = "Guild",
        [ESceneModeType.Scene_CashStore] = "Shop",
        [ESceneModeType.Scene_EventAchievement] = "UI_EventAchievements",
        [ESceneModeType.Scene_SequenceMission] = "SequenceMission",
    };

    protected ESceneModeType linkToScene;
    protected MISS_KIM_LINK_SCENE_DETAIL linkToSceneDetail;

    public static LobbyMenuData GetLobbyMenuData() => LobbyMenuData.Shared;

    /// <summary>
    /// The back button will lead to the second name. For names that come from a table; a known screen is reached by
    /// <see cref="Menus.GoTo"/>.
    /// </summary>
    public void ChangeScene(
        ESceneModeType inSceneModeType,
        string inSceneName,
        string? inGoBackSceneName,
        bool isAllStackRemove = false,
        MASK_TYPE inMaskType = MASK_TYPE.Black
    )
    {
        var data = GetLobbyMenuData();
        if (isAllStackRemove)
        {
            data.DeleteSceneTopStack(true);
            data.DeleteTopMenuStack(true);
        }
        if (!string.IsNullOrEmpty(inGoBackSceneName))
            data.AddSceneStack(inGoBackSceneName);
        GetUIBaseChildComponent<UIScrollUnitManage>()?.DisableUnitScroll();
        if (ShowResident(inSceneName) is not { } shown)
        {
            CommonSceneManager.Instance.DelayFade(inSceneModeType, inSceneName, inMaskType);
            return;
        }
        data.sceneStackCurrent.Add(shown);
        Player.loadingToNextSceneMode = inSceneModeType;
        Player.loadingToNextSceneName = inSceneName;
    }

    /// <summary>Shows a screen without changing the back stacks.</summary>
    public static void ChangeSceneOnly(ESceneModeType inSceneModeType, string inSceneName)
    {
        if (ShowResident(inSceneName) == null)
            CommonSceneManager.Instance.DelayFade(inSceneModeType, inSceneName);
    }

    static UIBaseCtrl? ShowResident(string scene) =>
        CommonSceneManager.ScreenOf(scene) is var name and not SceneName.None
        && CommonSceneManager.Instance.GetSceneMainCtrl(name) != null
            ? CommonSceneManager.Instance.ActiveScene(name)
            : null;

    /// <summary>Whether the back button leads out of this window's scene.</summary>
    static bool IsRegistSceneStack(string inCreateSceneName) => !windowsOffBackStack.Contains(inCreateSceneName);

    /// <summary>
    /// Lays a window's scene over the screen and hands its controller, found by the tag, to the method of this name.
    /// </summary>
    [Obsolete(Uncalled.SoFar)]
    public void AdditiveScene(
        string inCreateSceneName,
        string inTag,
        string inCallBackName,
        Component inTargetScript,
        string? inGoBackSceneName = null
    )
    {
        StartTask(
            OpenWindowScene(
                inCreateSceneName,
                inTag,
                inGoBackSceneName,
                ctrl => new Handler(inTargetScript, inCallBackName, ctrl).Invoke()
            )
        );
    }

    /// <summary>The same for a task: <c>yield return OpenWindowScene("Option", tag, then: ctrl => ...)</c>.</summary>
    public static IEnumerator OpenWindowScene(
        string scene,
        string tag,
        string? goBackScene = null,
        Action<UIBaseCtrl>? then = null
    )
    {
        yield return UResourceDelegator.LoadSceneAdditiveLevelCoroutine(scene);
        if (World.FindAllByTag(tag).LastOrDefault()?.Get<UIBaseCtrl>() is not { } ctrl)
        {
            // A window shows a frame before it is handed over, and the player may have closed it by then.
            var wasClosed = World.Scenes.LastOrDefault(loaded => loaded.Name == scene)?.TagsAtStart.Contains(tag) == true;
            if (!wasClosed)
                Log.Error($"The scene {scene} has no window tagged {tag}");
            yield break;
        }
        if (IsRegistSceneStack(scene))
            GetLobbyMenuData().AddSceneStack(goBackScene, ctrl);
        then?.Invoke(ctrl);
    }

    /// <summary>Takes the names that stand in tables; an unknown one changes nothing.</summary>
    public virtual void SetLinkToScene(string inSceneName, string inSceneDetailName)
    {
        if (Enum.TryParse<ESceneModeType>(inSceneName, out var mode))
            linkToScene = mode;
        if (Enum.TryParse<MISS_KIM_LINK_SCENE_DETAIL>(inSceneDetailName, out var detail))
            linkToSceneDetail = detail;
    }

    public virtual string GetConstSceneName() => linkScenes.GetValueOrDefault(linkToScene, "");

    /// <summary>Tells the next screen which page to open.</summary>
    public void SetLinkToSceneDetail()
    {
        var player = Player;
        var detail = linkToSceneDetail;
        if (
            detail
            is >= MISS_KIM_LINK_SCENE_DETAIL.Scene_CashStore_Package
                and <= MISS_KIM_LINK_SCENE_DETAIL.Scene_CashStore_RegionRaid
        )
            player.goToCashStoreCategory = Enum.Parse<CASH_STORE_DIRECT_CATEGORY>($"{detail}"["Scene_CashStore_".Length..]);
        else if (detail == MISS_KIM_LINK_SCENE_DETAIL.Scene_Summon_Piece)
        {
            player.currentSummonType = SUMMON_TYPE.Piece;
            // The summon screen opens with the list that was chosen last.
            UClientGameDataUtil.clientData.summonListType = (int)Summon.MainCtrl.LIST_TYPE.Piece;
        }
        else
            player.currentRiruVivSceneDetail = detail;
    }

    /// <summary>Destroys the top bar and the hero list, which outlive scene loads: before battles and at the logout.</summary>
    public static void DestroyDontDestroyObject()
    {
        World.FindByTag(UGameStatices.CONST_TAG_UnitScrollView)?.Get<UIScrollUnitManage>()?.DestroyScroll();
        World.FindByTag(UGameStatices.CONST_TAG_CommonTopMenu)?.Get<CommonTopMenuCtrl>()?.Delete();
    }

    public static void FindAndDestroyTaggedObject(string inTagName) => World.Destroy(World.FindByTag(inTagName));

    /// <summary>Leaves only the first object with this tag.</summary>
    public static void FindAndDestroyDuplicateTaggedObject(string inTagName)
    {
        foreach (var duplicate in World.FindAllByTag(inTagName).Skip(1).ToArray())
            World.Destroy(duplicate);
    }

    public void OpenHelp(HELP_CATEGORY inCategory, string inGoBackSceneName)
    {
        Player.selectHelpCategory = inCategory;
        ChangeScene(ESceneModeType.Scene_Help, UGameStatices.CONST_Help, inGoBackSceneName);
    }
}
