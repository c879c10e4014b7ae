using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WorldMap;

/// <summary>The normal world: five realms in four layers of difficulty, and the tower. It also keeps the stars of all stages.</summary>
public sealed partial class NormalStageCtrl : UIBaseCtrl
{
    public enum DIFFICULTY_TYPE
    {
        Normal,
        Hard,
        Hell,
        NightMare,
        Kestrin,
    }

    /// <summary>A theme's id is its realm times this, and its difficulty.</summary>
    public const int RealmStep = 10000;

    /// <summary>The stage grade of the first layer.</summary>
    const int NormalGrade = 2;

    /// <summary>By difficulty: the layer's scene, its name, and what is said while it is closed.</summary>
    static readonly (string Scene, int Name, int Refusal)[] layers =
    [
        ("", TextKey.StageGrade_Normal, 0),
        ("WorldMapHard", TextKey.StageGrade_Hard, TextKey.DisableSelectHard),
        ("WorldMapHell", TextKey.StageGrade_Hell, TextKey.DisableSelectHell),
        ("WorldMapNightmare", TextKey.StageGrade_Nightmare, TextKey.DisableSelectNightMare),
    ];

    /// <summary>By difficulty; the scene has the first, the others are entered when their layers are loaded.</summary>
    public SceneObject?[] difficultyRoot,
        difficultyBackgroundRoot;

    /// <summary>Where a loaded layer goes, and its sky, which doesn't scroll.</summary>
    public SceneObject difficultyAddZone,
        backgroundAddZone;

    public StageInfoMapIconSlot infinityTowerMapIcon;
    public SceneObject infinityTowerLockMark;
    public Label infinityTowerFloorLabel;

    /// <summary>One for each layer whose last realm is done.</summary>
    public SceneObject[] oblivionEyes;

    /// <summary>Realms that the game doesn't have yet.</summary>
    public Button[] commingSoonBtn;

    TaskHandle? loading;

    /// <summary>The layer that is shown, or will be as soon as it has been loaded.</summary>
    DIFFICULTY_TYPE chosenDifficulty;

    public DIFFICULTY_TYPE currentDifficulty { get; private set; }
    public List<_STAGE_RANK_INFO> StageRankList { get; set; } = [];

    /// <summary>The realms of all loaded layers, the normal one first.</summary>
    public IEnumerable<StageInfoMapIconSlot> MapIcons => difficultyRoot.SelectMany(IconsOf);

    /// <summary>The realms of the layer that is shown.</summary>
    public IEnumerable<StageInfoMapIconSlot> LayerIcons => IconsOf(difficultyRoot[(int)currentDifficulty]);

    /// <summary>The farthest open realm of this layer, where the ship lies.</summary>
    public StageInfoMapIconSlot? CurrentIcon => LayerIcons.LastOrDefault(icon => icon.IsOpenThema());

    static IEnumerable<StageInfoMapIconSlot> IconsOf(SceneObject? layer) =>
        layer?.AllBelow<StageInfoMapIconSlot>(inactive: true).OrderBy(icon => icon.themaGroupID).ToList() ?? [];

    /// <summary>A layer opens with its first realm.</summary>
    public static DIFFICULTY_TYPE HighestOpenDifficulty =>
        (DIFFICULTY_TYPE)
            Enumerable
                .Range(1, layers.Length - 1)
                .LastOrDefault(layer =>
                    Progress.IsClearStage(Tables.GetThemaGroupTable(RealmStep + layer)?.thema_open_stageid ?? 0)
                );

    /// <summary>Where to go on when this layer is done; nothing before.</summary>
    public DIFFICULTY_TYPE? NextDifficulty => currentDifficulty < HighestOpenDifficulty ? currentDifficulty + 1 : null;

    /// <summary>The layer that holds a stage.</summary>
    public static DIFFICULTY_TYPE? DifficultyOf(int stage) =>
        Tables.GetStageEnterTable(stage)?.stage_grade - NormalGrade is int layer and >= 0 and <= (int)DIFFICULTY_TYPE.Kestrin
            ? (DIFFICULTY_TYPE)layer
            : null;

    /// <summary>Nothing without a link to a stage of the layers.</summary>
    public static DIFFICULTY_TYPE? LinkedDifficulty =>
        DifficultyOf(Player.linkStageTableID) is { } linked and <= DIFFICULTY_TYPE.NightMare ? linked : null;

    /// <summary>The layer that the map opens with: a linked stage's, or else the one chosen last. Either only if it is open.</summary>
    public static DIFFICULTY_TYPE FirstDifficulty =>
        LinkedDifficulty is { } linked && linked <= HighestOpenDifficulty
            ? linked
            : (DIFFICULTY_TYPE)Settings.adventureLevelOfDifficulty;

    public static string NameOf(DIFFICULTY_TYPE difficulty) => Text(layers[(int)difficulty].Name);

    public void MakeContents()
    {
        SetMapIcon();
        SetOblivionEyes();
        foreach (var button in commingSoonBtn)
            button.Clicked.Set(OnBtnComminSoon);
        AdjustMapIcon();
    }

    void SetMapIcon()
    {
        foreach (var icon in MapIcons.Append(infinityTowerMapIcon))
        {
            icon.MakeSlot();
            icon.selectBtn.Clicked.Set(() => OnBtnStageMapIcon(icon));
        }
        CurrentIcon?.SetSelectMark(true);
        var isOpen = CheckOpenContents(CONTENTS_LOCK.PromiseTower, infinityTowerMapIcon.selectBtn, infinityTowerLockMark);
        const int Tower = StageInfoMapIconSlot.INFINITI_TOWER_THEME_ID;
        var floor = Math.Max(0, Progress.GetStageClearID(Tower) - Tower);
        if (Tables.GetStageEnterTable(Tower + floor + 1) != null)
            floor++;
        infinityTowerFloorLabel.Text = isOpen ? Text(TextKey.InfinityTower_floor, floor) : "";
    }

    void SetOblivionEyes()
    {
        const int LastRealm = (int)UPlayerSceneData.EServerThema.Tragar_Normal;
        var count = Enumerable.Range(1, layers.Length).LastOrDefault(eyes => IsClearThemaGroupLastStage(LastRealm + eyes - 1));
        for (var i = 0; i < oblivionEyes.Length; i++)
            oblivionEyes[i].SetActive(i < count);
    }

    static bool IsClearThemaGroupLastStage(int theme) => Progress.IsNormalStageAllClear(theme);

    /// <summary>Scrolls to the realm that the player has come to.</summary>
    public void AdjustMapIcon()
    {
        if (Progress.adventureType != EAdventureType.NormalMode)
            return;
        var target =
            GetAdjustTargetSlot(Progress.GetNextStageFirstIdFromFarAwayWorldMapStage())
            ?? GetAdjustTargetSlot(Progress.GetFarAwayWorldMapStage());
        if (target == null)
            Hud.MoveFirstItem();
        else
            target.AdjustIconToCenter();
    }

    StageInfoMapIconSlot? GetAdjustTargetSlot(int stage) =>
        LayerIcons
            .Concat(IconsOf(difficultyRoot[0]))
            .FirstOrDefault(icon => stage != 0 && icon.ThemaGroupTable?.hasStageId(stage) == true);

    StageInfoMapIconSlot? GetThemeSlot(int theme) => MapIcons.FirstOrDefault(icon => icon.themaGroupID == theme);

    public void OnBtnComminSoon() => UISystemDialog.ShowSlideMessage(TextKey.ComingSoon);

    public void OnBtnStageMapIcon(StageInfoMapIconSlot icon)
    {
        if (icon.IsLockTheme() || icon.ThemaGroupTable is not { } theme)
            OnBtnComminSoon();
        else if (theme.GetStageType() == UTable_ThemaGroup.EStageType.INFINITYTOWER)
            Menus.GoTo(SceneName.InfinityTowerInterMission);
        else if (icon.IsOpenThema())
            OpenRealm(icon);
        else if (Tables.GetThemaGroupTable(theme.id - RealmStep) is { } before)
            UISystemDialog.ShowSlideMessage(Text(TextKey.Worldmap_Theme_Alarm, NameOnMap(before), NameOnMap(theme)));
    }

    void OpenRealm(StageInfoMapIconSlot icon)
    {
        Progress.adventureType = EAdventureType.NormalMode;
        Progress.stageThemaButtonID = icon.themaGroupID;
        if (ThemaIntro(icon.themaGroupID))
            themeIntorEndHitorySlot = icon;
        else
            OpenStageList(icon);
        Hud.AttachDifficultPanel(false);
    }

    void OpenStageList(StageInfoMapIconSlot icon)
    {
        SetBlur(icon);
        Steps.OpenWindow(INTERMISSION_STEP.SelectStage, icon);
    }

    /// <summary>The stage list blurs the map and shows this realm above the blur, so it leaves the map; so do all name plates.</summary>
    public void SetBlur(StageInfoBase keep)
    {
        foreach (var icon in MapIcons.Append(infinityTowerMapIcon))
            icon.SetBehindStep(true, isLifted: icon == keep);
    }

    public void DeleteBlur()
    {
        foreach (var icon in MapIcons.Append(infinityTowerMapIcon))
            icon.SetBehindStep(false, isLifted: false);
    }

    /// <summary>The islands make way for the region raid's icons. The tower stays.</summary>
    public void SetWorldMapStageIcon(EAdventureType adventureType)
    {
        if (adventureType is not (EAdventureType.NormalMode or EAdventureType.RegionRaidMode))
            return;
        var isShown = adventureType == EAdventureType.NormalMode;
        difficultyRoot[(int)currentDifficulty]?.SetActive(isShown);
        // Who leaves the map from a raid boss's lobby has left it hidden.
        infinityTowerMapIcon.Object.SetActive(true);
        foreach (var island in commingSoonBtn)
            island.Object.SetActive(isShown);
    }

    // --- layers ---

    public bool IsLayerLoaded(DIFFICULTY_TYPE difficulty) => difficultyRoot[(int)difficulty] != null;

    /// <summary>
    /// Shows a layer, or says why it is closed. One that isn't there yet shows when it has been loaded, unless another has been
    /// chosen meanwhile. True when it shows at once.
    /// </summary>
    public bool SetDifficultySwap(DIFFICULTY_TYPE type)
    {
        if (type > HighestOpenDifficulty)
        {
            SayWhyClosed(type);
            return false;
        }
        chosenDifficulty = type;
        if (IsLayerLoaded(type))
            ShowLayer(type);
        else if (loading is not { IsDone: false })
            loading = StartTask(LoadChosenLayer());
        return currentDifficulty == type;
    }

    public static void SayWhyClosed(DIFFICULTY_TYPE type) => UISystemDialog.ShowSlideMessage(layers[(int)type].Refusal);

    IEnumerator LoadChosenLayer()
    {
        while (chosenDifficulty != currentDifficulty)
        {
            var type = chosenDifficulty;
            yield return LoadLayer(type);
            if (!IsLayerLoaded(type))
                chosenDifficulty = currentDifficulty;
            else if (type == chosenDifficulty)
                ShowLayer(type);
        }
    }

    void ShowLayer(DIFFICULTY_TYPE type)
    {
        currentDifficulty = type;
        ShowOnly(difficultyRoot, (int)type);
        ShowOnly(difficultyBackgroundRoot, (int)type);
        Progress.selectDifficult = (int)type;
        Settings.adventureLevelOfDifficulty = (int)type;
        UClientGameDataUtil.SaveClientData();
        MakeContents();
        ReopenStageList();
        Map.lastStageClearRewardCtrl.MakeContents();
        Map.regionBuffCtrl.MakeContents();
        Hud.ShowDifficulty(type);
    }

    /// <summary>An open stage list turns to the same realm in the new layer.</summary>
    void ReopenStageList()
    {
        if (!Steps.selectStageCtrl.rootWindow.ActiveSelf)
            return;
        var group = Tables.GetStageDifficultyGroupTable(Steps.selectStageCtrl.SelectSlot?.themaGroupID ?? 0);
        Steps.CloseAllIntermission();
        if (GetThemeSlot(group?.GetThemeGroupIdFromDifficuly((int)currentDifficulty) ?? 0) is { } realm)
            OnBtnStageMapIcon(realm);
    }

    /// <summary>Attaches an open layer, hidden.</summary>
    public IEnumerator LoadLayer(DIFFICULTY_TYPE type)
    {
        if (type > DIFFICULTY_TYPE.Normal && type <= HighestOpenDifficulty && !IsLayerLoaded(type))
            yield return OpenWindowScene(
                layers[(int)type].Scene,
                "WorldMapDifficult",
                then: scene => OnLoadedDifficultyAdd(scene, type)
            );
    }

    void OnLoadedDifficultyAdd(UIBaseCtrl loaded, DIFFICULTY_TYPE type)
    {
        var scene = (AttacheCtrl)loaded;
        difficultyBackgroundRoot[(int)type] = UGameStatices.AddWidgetChild(backgroundAddZone, scene.externObject!);
        difficultyRoot[(int)type] = scene.GetAttachObject(difficultyAddZone);
        difficultyBackgroundRoot[(int)type]?.SetActive(false);
        difficultyRoot[(int)type]?.SetActive(false);
    }

    // --- back into a step ---

    /// <summary>After a battle or another screen: the team step of the same stage, or of the next.</summary>
    public void JumpingToTeamSettingStep()
    {
        if (GetThemeSlot(Progress.stageThemaButtonID) is not { } icon)
        {
            Progress.SetDisableAutoPlay();
            return;
        }
        OpenStageList(icon);
        var list = Steps.selectStageCtrl;
        if ((list.GetHitorySlot() ?? list.GetLastStageSlot()) is { SlotState: not StageInfoBase.EStageState.Impossible } slot)
        {
            OpenTeamStep(slot);
            if (Player.normalStageInterMissionStep == INTERMISSION_STEP.FriendSetting)
                Steps.teamSettingCtrl.OnBtnNextStep();
        }
        Player.normalStageInterMissionStep = INTERMISSION_STEP.None;
    }

    /// <summary>
    /// The linked stage's team step, or its realm's list while the stage is locked. A locked realm says what opens it, over the
    /// list of the realm where the player goes on.
    /// </summary>
    public void JumpingToSelectStageStep()
    {
        var stage = Player.linkStageTableID;
        Player.linkStageTableID = 0;
        if (LayerIcons.FirstOrDefault(icon => icon.StageAttributeTableList.Exists(row => row.id == stage)) is not { } icon)
            return;
        if (!icon.IsOpenThema())
        {
            OnBtnStageMapIcon(icon);
            if (CurrentIcon is { } onTheWay)
                OnBtnStageMapIcon(onTheWay);
            return;
        }
        OpenStageList(icon);
        if (Steps.selectStageCtrl.GetLinkTargetSlot(stage) is { SlotState: not StageInfoBase.EStageState.Impossible } slot)
            OpenTeamStep(slot);
        else
            OnBtnStageMapIcon(icon);
    }

    static void OpenTeamStep(StageInfoBase slot)
    {
        Steps.selectStageCtrl.rootWindow.SetActive(false);
        Progress.adventureType = EAdventureType.NormalMode;
        Progress.stageThemaButtonID = slot.themaGroupID;
        Steps.OpenWindow(INTERMISSION_STEP.TeamSetting, slot);
        Hud.AttachDifficultPanel(false);
    }

    // --- stars ---

    public void SetStageRank(IEnumerable<StageInfoBase> slots)
    {
        foreach (var slot in slots)
            slot.SetStageRank(UGameStatices.GetStageClearRankCount(GetSelectStageClearTypeData(slot.StageID)));
    }

    /// <summary>A bit for each condition that was met in the stage.</summary>
    public int GetSelectStageClearTypeData(int stageId) => StageRankList.Find(rank => rank.StageId == stageId)?.StageRank ?? 0;

    /// <summary>The stars of all adventure stages.</summary>
    public int GetStageRankAmount() =>
        StarsOf(rank => Tables.GetStageAttributeTable(rank.StageId)?.stage_type == (int)eStageType.Adventure);

    public int StarsOf(Func<_STAGE_RANK_INFO, bool> counts) =>
        StageRankList.Where(counts).Sum(rank => UGameStatices.GetStageClearRankCount(rank.StageRank));
}
