/*
 * Drives one hero's page. SetUp settles which hero is meant, loads the figure, waits for the
 * reward records and only then wires the tabs, because the first tab depends on those records. A
 * toggle calls its panel's MakeContents, which shows the panel's root through SetCategoryRootView
 * and then fills it. The hero's id is shared through the lobby data, and the records through
 * UnitAchievementList, which the reward panel reads and renews. BookStepper stands apart and shows
 * the ends of a range.
 */
using System.Collections;
using Kestrin.Client.HeroInformation;
using Kestrin.Client.Preview;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.UnitBook.Information;

/// <summary>A hero's page in the book, owned or not: its figure, and tabs for values, skills, story and grade rewards.</summary>
public sealed class MainCtrl : UIScreenCtrl
{
    /// <summary>
    /// The numbers index categoryToggle, subCategoryRoot and the panels in SetCategoryToggleEvent,
    /// so a new tab needs the same place in all of them.
    /// </summary>
    public enum CATEGORY_TOGGLE_TYPE
    {
        Stat,
        Skill,
        Introduce,
        Achievement,
    }

    public Toggle[] categoryToggle;
    public SceneObject[] subCategoryRoot;
    public StatCtrl statCtrl;
    public SkillCtrl skillCtrl;
    public IntroduceCtrl introduceCtrl;
    public AchievementCtrl achievementCtrl;
    public UnitCtrl unitCtrl;
    public Popup.MainCtrl popupCtrl;

    public CATEGORY_TOGGLE_TYPE selectCategory { get; private set; }
    public List<_UNITBOOK_ACHIEVE_INFO> UnitAchievementList { get; set; } = [];

    internal static int HeroID => GetLobbyMenuData().SelectUnitTableID;
    internal static UTable_Unit? Hero => Tables.GetUnitTable(HeroID);

    /// <summary>
    /// Filters anew at each reading, so it follows a list that has been replaced.
    /// </summary>
    internal IEnumerable<_UNITBOOK_ACHIEVE_INFO> GradeAchievements =>
        UnitAchievementList.Where(record => record.achieveType == eUnitBookAchieveType.Unit_Grade);

    public bool IsRewardReady => GradeAchievements.Any(CollectBookCtrl.IsReady);

    protected internal override int TitleKey => TextKey.HeroPage;

    protected override IEnumerator SetUp()
    {
        popupCtrl.unitZoomCtrl.CloseWindow();
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
        World.Find<UIPreviewPopupManager>()?.CloseWindow();
        // Must come before the panels are filled, since it may change the id that HeroID reads.
        ReturnFromSkillPreview();

        unitCtrl.Init();
        unitCtrl.MakeContents();
        // Forced, because the tabs are not wired yet; the values show while the figure loads and
        // the answer is awaited.
        statCtrl.MakeContents(true);
        categoryToggle[(int)CATEGORY_TOGGLE_TYPE.Stat].Value = true;
        while (!unitCtrl.isLoaded)
            yield return null;
        yield return RequestAchievemet();
        SetCategoryToggleEvent();
    }

    static void ReturnFromSkillPreview()
    {
        var battle = Player.playerSceneData;
        // 0 means that there is no preview to return from. Otherwise the id goes back into the
        // selection and is zeroed, so that a later visit is not led to the same hero.
        if (battle.skillPreviewUnitTableID == 0)
            return;
        var data = GetLobbyMenuData();
        data.SelectUnitTableID = battle.skillPreviewUnitTableID;
        battle.skillPreviewUnitTableID = 0;
        data.AddSceneStack(UGameStatices.CONST_LobbySceneName);
        data.AddSceneStack(UGameStatices.CONST_HeroBook);
    }

    IEnumerator RequestAchievemet()
    {
        if (Hero is not { } hero)
            yield break;
        // There is no failure handler: the list then stays as it is, and if it is empty the page
        // opens on the values.
        yield return UGameProtocol.instance.RequestUnitBookInformationAchievement(
            OnResponseAchievementSuccess,
            null,
            hero.max_level_category_id
        );
    }

    public void OnResponseAchievementSuccess(object response)
    {
        if (response is UnitGradeAchieveListRes answer)
            UnitAchievementList = [.. answer.UnitGradeAchieveList];
    }

    /// <summary>Opens on the rewards when one waits, else on the values.</summary>
    void SetCategoryToggleEvent()
    {
        Action<bool>[] panels =
        [
            statCtrl.MakeContents,
            skillCtrl.MakeContents,
            introduceCtrl.MakeContents,
            achievementCtrl.MakeContents,
        ];
        foreach (var (toggle, panel) in categoryToggle.Zip(panels))
        {
            // Switched off before the wiring, so the assignment after the loop is a real change
            // and fires the handler, even for Stat, which SetUp has switched on.
            toggle.Value = false;
            toggle.Changed.Set(() => panel(false));
        }
        categoryToggle[(int)(IsRewardReady ? CATEGORY_TOGGLE_TYPE.Achievement : CATEGORY_TOGGLE_TYPE.Stat)].Value = true;
    }

    public void SetCategoryRootView(CATEGORY_TOGGLE_TYPE type)
    {
        selectCategory = type;
        subCategoryRoot.ShowOnly((int)type);
    }

    public void OnBtnHowToGet() =>
        this.OpenWindowOnce(
            "AcquisitionWindow",
            UGameStatices.CONST_TAG_HeroAcquisitionCtrl,
            window => ((HeroAcquisitionCtrl)window).Init(HeroID)
        );

    public void OnBtnRelationship() =>
        this.OpenWindowOnce(
            "RelationShipWindow",
            UGameStatices.CONST_TAG_RelationShipCtrl,
            window => ((RelationShipCtrl)window).relationShipInform.SetUnitRelationShip(HeroID)
        );

    public override void OnDisabled()
    {
        base.OnDisabled();
        UnitAchievementList.Clear();
    }
}

/// <summary>A tab of the page. It stands outside its root, so that it keeps its choices while another tab is open.</summary>
public abstract class CategoryPanelCtrl : UIBaseCtrl
{
    public MainCtrl mainCtrl;

    protected abstract MainCtrl.CATEGORY_TOGGLE_TYPE Category { get; }

    protected abstract void Fill();

    public void MakeContents(bool isPassToggle)
    {
        if (!BookTabs.Opens(isPassToggle))
            return;
        mainCtrl.SetCategoryRootView(Category);
        Fill();
    }

    /// <summary>
    /// Refills the open tab alone; another tab is filled when its toggle comes on.
    /// </summary>
    public override void ReDrawRunningPlayerResource()
    {
        if (mainCtrl.selectCategory == Category)
            MakeContents(true);
    }
}

/// <summary>Two buttons that step a number, each covered at its end of the range.</summary>
public sealed class BookStepper : Component
{
    public Button downBtn,
        upBtn;

    /// <summary>At the lower end, at the upper end.</summary>
    public SceneObject[] disableMarks;

    /// <summary>
    /// With a range of 1 to 5, value 1 covers the down button and 5 the up button; if both ends are
    /// equal, both are covered.
    /// </summary>
    public void ShowBounds(int value, int least, int most)
    {
        downBtn.IsEnabled = value > least;
        upBtn.IsEnabled = value < most;
        disableMarks[0].SetActive(value <= least);
        disableMarks[1].SetActive(value >= most);
    }
}
