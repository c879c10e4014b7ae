using System.Numerics;
using Kestrin.Client.WorldMap.Popup;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Client.WorldMap.NormalStageCtrl;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WorldMap.HUD;

/// <summary>The buttons over the world map: difficulty, stars, secret stages, the other worlds, and the way on.</summary>
public sealed partial class MainCtrl : UIBaseCtrl
{
    const float ScrollStrength = 20;
    const int DifficultPanelDepth = 400;

    public Panel rootPanel;
    public int highRootPanelDepth = 10,
        lowRootPanelDepth = 5;
    public ScrollView scrollView;

    public Button normalWorldDifficultyBtn;
    public Label currentDifficultyLabel;

    /// <summary>The opened selector, and what holds it and its button.</summary>
    public SceneObject difficultyBtnRoot,
        difficultPanelParent;
    public SceneObject difficultyCircleLightRoot;

    /// <summary>By difficulty.</summary>
    public SceneObject[] difficultySelectMark,
        diffcultyCircleLight,
        difficultyLockMark;

    /// <summary>The column of ways out of the map; it closes up when some are hidden.</summary>
    public Grid ways;
    public Button goAndStopBtn,
        guideMissionBtn;
    public SceneObject festivalLockMark,
        guideMissionPanel;

    public Button secretStageBtn;
    public ProgressBar secretProgressSprite;
    public Label secretPercentLabel;

    /// <summary>The balloon and the glow of a secret stage that can be entered.</summary>
    public SceneObject secretTaklRoot,
        secretEnableAnimationRoot;

    public Button stageRankBtn;
    public SceneObject stageRankNewMark;
    public Label stageRankCountLabel;

    /// <summary>
    /// Welcomes the hero of a boss just beaten, leads from a finished layer to the next one, or else to the realm of the next
    /// stage. Its label says which.
    /// </summary>
    public Button goOnBtn;
    public Label goOnLabel;

    /// <summary>Shown again whenever the map is left, whatever hid them.</summary>
    public SceneObject[] onDisableDependenceObjects = [];

    /// <summary>Whom <see cref="goOnBtn"/> welcomes, as its label says. A look at another stage changes neither.</summary>
    LastStageClearRewardIcon? newHero;

    public DIFFICULTY_TYPE currentDifficultyType => Realms.currentDifficulty;

    public void Init()
    {
        SetNormalMapDifficulty();
        regionRaidBtnLock.SetActive(Map.IsRegionRaidCalculateTime);
        reverseWorldNotiBtn.SetActive(!Settings.isReverseWorldNoticed && ReverseStageCtrl.HasOpenIsland);
        CheckFestivalOpen();
    }

    public override void OnDisabled()
    {
        EndSwitch();
        foreach (var shown in onDisableDependenceObjects)
            shown.Alive()?.SetActive(true);
    }

    // --- difficulty ---

    /// <summary>Chooses the layer that the map opens with.</summary>
    public void SetNormalMapDifficulty()
    {
        for (var layer = 0; layer < difficultyLockMark.Length; layer++)
            difficultyLockMark[layer].SetActive(layer > (int)HighestOpenDifficulty);
        if (Settings.adventureLevelOfDifficulty > (int)HighestOpenDifficulty)
        {
            Settings.adventureLevelOfDifficulty = (int)DIFFICULTY_TYPE.Normal;
            UClientGameDataUtil.SaveClientData();
        }
        ChangeDifficulty(FirstDifficulty);
        if (LinkedDifficulty > HighestOpenDifficulty)
            SayWhyClosed(LinkedDifficulty.Value);
    }

    public void OnBtnChangeDifficultyToNormal() => ChangeDifficulty(DIFFICULTY_TYPE.Normal);

    public void OnBtnChangeDifficultyToHard() => ChangeDifficulty(DIFFICULTY_TYPE.Hard);

    public void OnBtnChangeDifficultyToHell() => ChangeDifficulty(DIFFICULTY_TYPE.Hell);

    public void OnBtnChangeDifficultyToNightMare() => ChangeDifficulty(DIFFICULTY_TYPE.NightMare);

    void ChangeDifficulty(DIFFICULTY_TYPE difficulty)
    {
        difficultyBtnRoot.SetActive(false);
        Realms.SetDifficultySwap(difficulty);
    }

    /// <summary>The map shows a layer now.</summary>
    public void ShowDifficulty(DIFFICULTY_TYPE difficulty)
    {
        currentDifficultyLabel.Text = NameOf(difficulty);
        ShowOnly(difficultySelectMark, (int)difficulty);
        ShowOnly(diffcultyCircleLight, (int)difficulty);
        newHero = Map.lastStageClearRewardCtrl.NewHero;
        goOnLabel.Text =
            newHero is { } hero
                ? Text(TextKey.ComesAboard, Text(Tables.GetUnitTable(hero.LastStageClearRewardTable.reward_id)?.ui_string ?? 0))
            : Realms.NextDifficulty is { } next ? NameOf(next)
            : Realms.CurrentIcon?.NextStageTitle ?? "";
    }

    public void OnBtnNormalWorldDifficulty() => difficultyBtnRoot.SetActive(!difficultyBtnRoot.ActiveSelf);

    // --- the other buttons ---

    public void OnBtnGoOn()
    {
        if (newHero is { } hero)
            Map.lastStageClearRewardCtrl.OnBtnSelectIcon(hero);
        else if (Realms.NextDifficulty is { } next)
            ChangeDifficulty(next);
        else if (Realms.CurrentIcon is { } icon)
            Realms.OnBtnStageMapIcon(icon);
    }

    public void CheckFestivalOpen() => festivalLockMark.SetActive(Player.festivalOpenContentsList.Count == 0);

    public void OnBtnGoAndStop()
    {
        if (Player.festivalOpenContentsList.Count > 0)
            Menus.GoTo(SceneName.FestivalLobby);
        else if (ContentsLocks.IsOpen(CONTENTS_LOCK.FestivalShop))
            UISystemDialog.ShowSlideMessage(TextKey.Festival_0);
        else
            ContentsLocks.OnBtnContentsLockNoti(CONTENTS_LOCK.FestivalShop);
    }

    public void OnBtnGuideMission() => OpenWindowOnce("SequenceMission", "SequenceMissionMainCtrl");

    public void OnBtnStageRank() => Popups.OpenWindow(POPUP_TYPE.StarRank);

    public override void ReDrawRunningPlayerResource() => SetStageRankInfo();

    /// <summary>The stars that the player has, and those that the next gift needs.</summary>
    public void SetStageRankInfo()
    {
        var stars = Realms.GetStageRankAmount();
        var gifts = StageRankStarCtrl.Gifts();
        var records = Player
            .netPlayerData.exAchievementList.Where(record => gifts.Exists(gift => gift.id == record.exAchieveId))
            .OrderBy(record => record.exAchieveId)
            .ToList();
        var next = records.Find(record => record.progressType != (byte)eAchieveType.ACHIEVE_TYPE_CLEAR);
        var goal =
            next != null ? Tables.GetExAchieveTable(next.exAchieveId)
            : records.Count > 0 ? gifts.MaxBy(gift => gift.id)
            : gifts.MinBy(gift => gift.id);
        var target = goal?.exachieve_qty ?? 0;
        stageRankNewMark.SetActive(next?.progressType == (byte)eAchieveType.ACHIEVE_TYPE_READY_REWARD && stars >= target);
        stageRankCountLabel.Text = $"{stars} / {target}";
    }

    public void OnBtnSecretStage()
    {
        Steps.CloseAllIntermission();
        Popups.OpenWindow(POPUP_TYPE.SecretStage);
    }

    public void SecretStageInit()
    {
        secretTaklRoot.SetActive(false);
        secretEnableAnimationRoot.SetActive(false);
        SetSecretStageGage();
    }

    public void SetSecretOpenMark()
    {
        secretTaklRoot.SetActive(true);
        secretEnableAnimationRoot.SetActive(true);
    }

    public void SetSecretStageGage()
    {
        var needed = Tables.GetDefineTableValue(DEFINE_VALUE.SECRET_STAGE_GAUGE_MAX_COUNT);
        var points = Math.Min(Progress.secretStagePoint, needed);
        StartProgressValue(secretProgressSprite, needed == 0 ? 0 : (float)points / needed, 0.5f);
        secretPercentLabel.Text = $"{(needed == 0 ? 0 : points * 100 / needed)}%";
        var isOverFull = needed > 0 && Progress.secretStagePoint > needed;
        if (isOverFull || Progress.secretStageDatas.Exists(stage => !Player.IsPassedDateTime(stage.closeTime)))
            SetSecretOpenMark();
    }

    // --- making room for steps and popups ---

    /// <summary>Shows the buttons that belong to the present world, or hides all of them.</summary>
    public void SetShowBlurHideObject(bool isShow)
    {
        var isNormal = isShow && worldType == EAdventureType.NormalMode;
        reverseWorldBtn.Object.SetActive(isShow && worldType != EAdventureType.RegionRaidMode);
        regionRaidBtn.Object.SetActive(isShow && worldType != EAdventureType.ReverseMode);
        goAndStopBtn.Object.SetActive(isShow);
        guideMissionBtn.Object.SetActive(isShow);
        ways.Reposition();
        guideMissionPanel.SetActive(isShow);
        if (isShow)
            Map.guideMissionCtrl.ResetAnimation();
        secretStageBtn.Object.SetActive(isNormal);
        normalWorldDifficultyBtn.Object.SetActive(isNormal);
        goOnBtn.Object.SetActive(isNormal);
        difficultyBtnRoot.SetActive(false);
        SetStageRankView(isNormal);
    }

    public void SetHUDPanelDepthHigh() => rootPanel.Depth = highRootPanelDepth;

    public void SetHUDPanelDepthLow() => rootPanel.Depth = lowRootPanelDepth;

    /// <summary>While attached, the difficulty selector lies above the marks of the map.</summary>
    public void AttachDifficultPanel(bool isAttach) =>
        difficultPanelParent.Get<Panel>()?.Depth = isAttach ? DifficultPanelDepth : rootPanel.Depth;

    public void SetActiveObject4SecretDungeon(bool inActive)
    {
        secretStageBtn.Object.SetActive(inActive);
        difficultPanelParent.SetActive(inActive);
    }

    public void SetStageRankView(bool isShow) => stageRankBtn.Object.SetActive(isShow);

    public void SetCircleLightView(bool isShow) => difficultyCircleLightRoot.SetActive(isShow);

    // --- scrolling ---

    /// <summary>To the middle of the map's back.</summary>
    public void MoveCenterItem()
    {
        if (scrollView.Panel is not { } panel || !object_CenterObject.Lives())
            return;
        var middle = panel.Transform.FromWorld(object_CenterObject.Transform.Position);
        SpringPanel.Begin(panel.Object, new Vector3(reverseWorldMoveCenterValue - middle.X, 0, 0), ScrollStrength);
    }

    public void MoveFirstItem() => SpringPanel.Begin(scrollView.Object, Vector3.Zero, ScrollStrength);
}
