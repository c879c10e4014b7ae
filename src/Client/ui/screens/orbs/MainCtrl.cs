/*
 * Runs the inventory screen for orbs or emblems, whichever Gear.Kind names. SetUp shows that
 * kind's widgets, has sortCtrl build the list and only then has orbCtrl draw it, because orbCtrl
 * takes its items from sortCtrl. ReDrawRunningPlayerResource repeats the steps that depend on the
 * items. With a hero present, both finish by hooking the back button if there are new items, so
 * that leaving goes through a server request before Leave.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Orbs;

/// <summary>The inventory of orbs or of emblems: what a hero wears beside what nobody wears.</summary>
public sealed class MainCtrl : UIScreenCtrl
{
    /// <summary>
    /// The order counts: SetUp uses the value as an index into topToggles, and SortCtrl subtracts
    /// Slot_1 to get an item's SlotIndex, so Slot_3 gives 2.
    /// </summary>
    public enum TOP_CATEGORY_TYPE
    {
        All,
        Slot_1,
        Slot_2,
        Slot_3,
        Slot_4,
    }

    /// <summary>
    /// SortCtrl reads the value as a place in Gear.Sets, counted from 1 because All takes 0: Attack
    /// is 2 and picks the set at index 1.
    /// </summary>
    public enum LEFT_CATEGORY_TYPE_ORB
    {
        All,
        Hp,
        Attack,
        Defense,
        CriticalRate,
        CriticalDamage,
    }

    public enum LEFT_CATEGORY_TYPE_EMBLEM
    {
        All,
        CoolTimeDown,
        ResUp,
        AccuUp,
        DebuffTime,
        BuffTime,
    }

    public enum VIEW_TYPE
    {
        Thumnail,
        List,
    }

    public OrbCtrl orbCtrl;
    public SortCtrl sortCtrl;
    public EquipCtrl equipCtrl;
    public Popup.MainCtrl popups;

    /// <summary>What shows for one kind only.</summary>
    public SceneObject[] orbRoots,
        emblemRoots;
    /// <summary>
    /// Each array must follow the order of its category enum, since toggles are picked by index.
    /// </summary>
    public Toggle[] topToggles,
        leftOrbToggles,
        leftEmblemToggles;

    /// <summary>By left category. "All" never shows its mark.</summary>
    public SceneObject[] orbNewMarks,
        emblemNewMarks;
    public Label[] orbCountLabels,
        emblemCountLabels;
    public Label titleLabel,
        haveCountLabel,
        sellLabel;

    protected internal override int TitleKey => TextKey.Orb;
    protected override bool ShowsDiscounts => true;

    protected internal override string TopMenuTitle => Gear.Text(TextKey.Orb, TextKey.Emblem);

    protected override IEnumerator SetUp()
    {
        var menuData = GetLobbyMenuData();
        // Coming from the leader's orb scene, the hero and the kind are settled here, before the
        // hero check and before widgets are chosen by kind.
        if (Player.currentRiruVivSceneDetail == MISS_KIM_LINK_SCENE_DETAIL.Scene_LeaderOrb)
        {
            menuData.LinkToLeader();
            menuData.CurrentEquipType = EEquipItemType.Orb;
            TopBar?.RefreshTopMenuItems();
        }
        // Nothing below works without a hero, so the player is sent to hero management and the
        // rest of the set-up is skipped.
        if (Gear.Hero == null)
        {
            Menus.GoTo(SceneName.HeroManagement1, backTo: SceneName.Lobby);
            yield break;
        }
        foreach (var root in orbRoots)
            root.SetActive(Gear.Kind == EEquipItemType.Orb);
        foreach (var root in emblemRoots)
            root.SetActive(Gear.Kind == EEquipItemType.Emblem);
        titleLabel.Text = Gear.Text(TextKey.Orb_List, TextKey.Emblem_List);
        sellLabel.Text = Gear.Text(TextKey.Orb_Sell, TextKey.Emblem_Sell);
        popups.Init();
        SetToggleHaveCount();
        equipCtrl.MakeEquipInfo();
        sortCtrl.Rebuild();
        // The tutorial forces the thumbnail view, whatever view was saved.
        orbCtrl.SetRoot(
            Player.currentTutorialID == (int)TUTORIAL_ID.OrbEquipAndBuildUp ? VIEW_TYPE.Thumnail : GearList.SavedView
        );
        // Index 0 is All, the left category that SortCtrl goes back to when it is disabled.
        Gear.ByKind(leftOrbToggles, leftEmblemToggles)[0].Value = true;
        topToggles[(int)sortCtrl.currentSortTypeTop].Value = true;
        WatchBackButton();
    }

    public override void ReDrawRunningPlayerResource()
    {
        if (Gear.Hero == null)
            return;
        SetToggleHaveCount();
        equipCtrl.MakeEquipInfo();
        sortCtrl.ApplySort();
        WatchBackButton();
    }

    public void SetTopMenuName() => TopBar?.RefreshTopMenuItems();

    /// <summary>
    /// Counts what nobody wears, whichever categories are chosen. The first label takes the total
    /// and each later one a set, so label 2 shows the set at index 1. With 1,234 items the total
    /// reads 1234 on the label and 1,234 before the slash.
    /// </summary>
    public void SetToggleHaveCount()
    {
        var items = Gear.Unworn(Gear.Kind).ToList();
        var labels = Gear.ByKind(orbCountLabels, emblemCountLabels);
        labels[0].Text = $"{items.Count}";
        foreach (var (label, set) in labels.Skip(1).Zip(Gear.Sets(Gear.Kind)))
            label.Text = $"{items.Count(item => item.Set == set)}";
        var most = Tables.GetDefineTableValue(Gear.ByKind(DEFINE_VALUE.ORB_MAX_COUNT, DEFINE_VALUE.EMBLEM_MAX_COUNT));
        haveCountLabel.Text = $"{items.Count:N0}/{most}";
    }

    public void UpdateNewMarkOrb() => ShowNewMarks(EEquipItemType.Orb, orbNewMarks);

    public void UpdateNewMarkEmblem() => ShowNewMarks(EEquipItemType.Emblem, emblemNewMarks);

    /// <summary>
    /// Collects the sets that have an unseen item, then switches each mark by whether its set is
    /// among them. The first mark is skipped so that the others line up with Gear.Sets.
    /// </summary>
    static void ShowNewMarks(EEquipItemType kind, SceneObject[] marks)
    {
        var withNews = Gear.Unworn(kind).Where(item => item.IsUnseen).Select(item => item.Set).ToHashSet();
        foreach (var (mark, set) in marks.Skip(1).Zip(Gear.Sets(kind)))
            mark.SetActive(withNews.Contains(set));
    }

    public void OnBtnSwapThumnail() => orbCtrl.SetRoot(VIEW_TYPE.Thumnail);

    public void OnBtnSwapList() => orbCtrl.SetRoot(VIEW_TYPE.List);

    public void OnBtnShowSetEffect() => popups.OpenWindow(Popup.MainCtrl.POPUP_TYPE.SetEffect);

    public void OnBtnLinkMultiSell() => Menus.GoTo(SceneName.HeroOrbSell, backTo: SceneName.HeroOrb);

    public void OnBtnOrbStatic() =>
        this.OpenWindowOnce("EvaluateWindow", UGameStatices.CONST_TAG_HeroStaticCtrl, OnLoadCallBackHeroStatic);

    public void OnLoadCallBackHeroStatic(UIBaseCtrl window)
    {
        // The window arrives through a callback, so the hero is checked again here; without one
        // the window stays unfilled.
        if (Gear.Hero is { } hero)
            ((HeroStatic.MainCtrl)window).MakeContents(
                Gear.ByKind(HeroStatic.TOP_TOGGLE.OrbStatic, HeroStatic.TOP_TOGGLE.EmblemStatic),
                hero
            );
    }

    /// <summary>While there are new items, leaving first tells the server that they were seen.</summary>
    void WatchBackButton()
    {
        // Asks for the record's IsNew and not for IsUnseen: items the player has already looked at
        // still have to be reported to the server.
        if (Gear.Unworn(Gear.Kind).Any(item => item.Record.IsNew))
            TopBar?.SetBackBtnEvent(this, OnCommonTopBack);
    }

    /// <summary>A refusal doesn't keep the player on the screen.</summary>
    public void OnCommonTopBack() =>
        UGameProtocol.instance.RequestOrbNewMarkDisable(ClearNewMarks, Leave, Gear.Kind == EEquipItemType.Orb);

    /// <summary>
    /// Stores the records that the server sends back, then empties the local list of seen items,
    /// which only mattered while records still counted as new.
    /// </summary>
    void ClearNewMarks(object answer)
    {
        foreach (var record in ((CheckNewOrbRes)answer).CheckOrb)
            Player.netPlayerData.AddOrbData(record);
        Player.playerSceneData.orbNewMarkHasNoList.Clear();
        Leave();
    }

    void Leave()
    {
        // The answer may come after the player has moved on; going back then would act on another
        // screen.
        if (IsActiveScene())
            TopBar?.OnBtnBack();
    }
}
