/*
 * Shows the rewards of a war by league and those of a season by rank, as two views of one tab.
 * SetContent binds the toggles and opens the war view; from then on SwapView changes the view,
 * whether a toggle or ShowOwnLeague calls for it. A chosen league slot calls back into RewardCtrl,
 * which fills the three chest boxes and moves the mark. The season view also has UnitCtrl show the
 * costume of the own league, and the war view hides it again. Rows are built when their view first
 * opens and are kept until OnDisabled destroys them.
 */
using Kestrin.Client.Preview;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Dominion.Lobby;

/// <summary>The tab with what each war and each season pays. It stands on the tab's root.</summary>
public sealed class RewardCtrl : UIBaseCtrl
{
    public enum TOGGLE_TYPE
    {
        Episode,
        Season,
    }

    public MainCtrl mainCtrl;
    public SceneObject preEpisodeSlot,
        preSeasonSlot;
    public Grid episodeGrid,
        seasonGrid;

    // Both by TOGGLE_TYPE.
    public SceneObject[] typeRoots;
    public Toggle[] typeToggles;

    /// <summary>For a war that was won, drawn and lost.</summary>
    public Reward_BoxSlot[] boxes;

    /// <summary>
    /// An empty list means that the rows of this view haven't been built since the tab was last
    /// enabled.
    /// </summary>
    readonly List<Reward_EpisodeSlot> episodeSlotList = [];
    readonly List<Reward_SeasonSlot> seasonSlotList = [];
    TOGGLE_TYPE toggleType;

    /// <summary>
    /// Without guild data, guild info or a league this gives 0, which the callers look up like any
    /// other grade.
    /// </summary>
    public static int OwnLeague => (int)(Player.playerGuildDominionData.playerGuildInfo?.League ?? 0);

    public void SetContent()
    {
        InitComponent();
        SwapView(TOGGLE_TYPE.Episode);
    }

    public void InitComponent()
    {
        // The index -1 matches no root, so both views are hidden until SwapView picks one.
        ShowOnly(typeRoots, -1);
        typeToggles[(int)TOGGLE_TYPE.Episode].Changed.Set(OnToggleEpisode);
        typeToggles[(int)TOGGLE_TYPE.Season].Changed.Set(OnToggleSeason);
    }

    public void SwapView(TOGGLE_TYPE inToggleType)
    {
        // This is set before the toggle is switched on below. If that raises Changed, OnToggle
        // finds the view already current and doesn't enter SwapView a second time.
        toggleType = inToggleType;
        ShowOnly(typeRoots, (int)inToggleType);
        if (inToggleType == TOGGLE_TYPE.Season)
            ShowSeason();
        else
            ShowEpisode();
        typeToggles[(int)inToggleType].Value = true;
    }

    /// <summary>
    /// Runs the current view again, so that a changed league gets its row selected or its costume
    /// shown; rows that exist are kept.
    /// </summary>
    public void ShowOwnLeague() => SwapView(toggleType);

    void ShowSeason()
    {
        // The rows come from the tables and not from the server, so they are built once and reused
        // when the player switches back.
        if (seasonSlotList.Count == 0)
            seasonSlotList.Rebuild(
                seasonGrid,
                preSeasonSlot,
                Tables.GetDominionRankTableList(),
                (slot, row) => slot.SetSlot(row)
            );
        seasonGrid.LayOutFromStart();
        mainCtrl.unitCtrl.ShowUnit();
    }

    void ShowEpisode()
    {
        if (episodeSlotList.Count == 0)
            episodeSlotList.Rebuild(
                episodeGrid,
                preEpisodeSlot,
                Tables.GetDominionLeagueTableList(),
                (slot, row) => slot.SetSlot(this, row)
            );
        episodeGrid.LayOutFromStart();
        // If no row has the own grade, as may be with 0, no slot is selected and the boxes keep
        // what they showed before.
        if (episodeSlotList.Find(slot => slot.DominionLeagueTable.league_grade == OwnLeague) is { } own)
            SelectSlot(own);
        mainCtrl.unitCtrl.HideUnit();
    }

    public void OnToggleEpisode() => OnToggle(TOGGLE_TYPE.Episode);

    public void OnToggleSeason() => OnToggle(TOGGLE_TYPE.Season);

    void OnToggle(TOGGLE_TYPE view)
    {
        // Changed is bound on both toggles, so the one that goes off may call this too; the check
        // of Value lets just the one that is on swap the view.
        if (typeToggles[(int)view].Value && toggleType != view)
            SwapView(view);
    }

    public void SelectSlot(Reward_EpisodeSlot inSlot)
    {
        var league = inSlot.DominionLeagueTable;
        // Zip pairs by position, so boxes must stand in the order won, drawn, lost. It stops at
        // the shorter side, and a surplus box would be left untouched.
        foreach (
            var (box, chest) in boxes.Zip([league.reward_win_chest_id, league.reward_draw_chest_id, league.reward_lose_chest_id])
        )
            box.SetSlot(chest);
        // The mark is set on all rows in one pass, which also takes it off the row chosen before.
        foreach (var slot in episodeSlotList)
            slot.SetActiveSelectMark(slot == inSlot);
    }

    public override void OnDisabled()
    {
        // InitComponent binds the handlers again with the next SetContent. Destroying the cells
        // empties the lists that ShowSeason and ShowEpisode test, so the rows are built anew as
        // well.
        foreach (var toggle in typeToggles)
            toggle.Changed.Clear();
        episodeSlotList.DestroyCells();
        seasonSlotList.DestroyCells();
    }
}

/// <summary>A league and the score that it takes.</summary>
public sealed class Reward_EpisodeSlot : Component
{
    public SceneObject selectMark;
    public Sprite leagueSprite;
    public Label leagueLabel,
        conditionLabel;
    public Button selectBtn;

    RewardCtrl? rewardCtrl;

    /// <summary>
    /// Starts as an empty row instead of null, so that it can be read before SetSlot has run.
    /// </summary>
    public UTable_DominionLeague DominionLeagueTable { get; private set; } = new();

    public void SetSlot(RewardCtrl inRewardCtrl, UTable_DominionLeague inDominionLeagueTable)
    {
        rewardCtrl = inRewardCtrl;
        DominionLeagueTable = inDominionLeagueTable;
        SetActiveSelectMark(false);
        selectBtn.Clicked.Set(OnBtnSelect);
        leagueSprite.ShowImage(inDominionLeagueTable.league_icon_id);
        leagueLabel.Text = Text(inDominionLeagueTable.ui_string);
        conditionLabel.Text = Text(inDominionLeagueTable.note_ui_string);
    }

    public void OnBtnSelect() => rewardCtrl?.SelectSlot(this);

    public void SetActiveSelectMark(bool inEnable) => selectMark.SetActive(inEnable);
}

/// <summary>What the guilds of some ranks get at a season's end.</summary>
public sealed class Reward_SeasonSlot : UIBaseCtrl
{
    const int Medals = 3;

    public TextureWidget rewardEmblemTexture;
    public UIRankMedal rank;

    /// <summary>The item, and the second reward.</summary>
    public Sprite[] rewardSprites;
    public Label rewardLabel;
    public ToolTipSender toolTipSender;

    public void SetSlot(UTable_DominionRank inDominionRankTable)
    {
        var row = inDominionRankTable;
        rank.Show(row.min_rank);
        // Rows that begin at rank 1, 2 or 3 keep what rank.Show made of them. From 4 on the
        // table's own text replaces the label, as such a row can stand for a range of ranks. The
        // text must be set after rank.Show to have the last word.
        if (row.min_rank > Medals)
            rank.rankLabel.Text = Text(row.ui_string);
        rewardEmblemTexture.Picture = Tables.GetGameImgTable(row.reward_emblem_resource_id)?.GetImgTexture();
        // An item that the table doesn't know gives the icon id 0.
        rewardSprites[0].ShowImage(Tables.GetItemTable(row.reward_item_id)?.icon_id ?? 0);
        rewardSprites[1].ShowImage(row.reward2_icon_id);
        rewardLabel.Text = Text(row.reward2_ui_string);
        toolTipSender.toolTipID = row.reward_item_id;
        toolTipSender.toolTipBtn.Clicked.Set(OnBtnToolTip);
    }

    public void OnBtnToolTip() => toolTipSender.OnBtnToolTip();
}

/// <summary>A chest and what it holds for certain.</summary>
public sealed class Reward_BoxSlot : UIBaseCtrl
{
    public Sprite boxIconSprite,
        wealthIconSprite;
    public Label boxNameLabel,
        wealthMinMaxCountLabel;
    public SceneObject[] guaranteedItemRoots;
    public Label[] guaranteedItemDescLabels;

    public void SetSlot(int chestId) => SetChestInfo(chestId);

    public void SetChestInfo(int chestId)
    {
        // An unknown chest leaves the box as it is, with the icon, name and lines of the chest
        // shown before.
        if (Tables.GetChestInfoTable(chestId) is not { } chest)
            return;
        boxIconSprite.ShowImage(chest.close_resource);
        boxNameLabel.Text = Tables.GetItemTable(chest.item_id)?.GetItemName() ?? "";
        SetWealth(chest);
        var certain = ChestLines.Certain(chest);
        foreach (var (index, line) in guaranteedItemRoots.Index())
        {
            line.SetActive(index < certain.Count);
            guaranteedItemDescLabels[index].Text = certain.ElementAtOrDefault(index) ?? "";
        }
    }

    public void SetWealth(UTable_ChestInfo chest)
    {
        wealthIconSprite.ShowImage(Tables.GetItemTable(chest.get_wealth)?.icon_id ?? 0);
        // Both ends are written with group separators, for example 1,000 ~ 5,000 in an English
        // culture.
        wealthMinMaxCountLabel.Text = $"{chest.wealth_min:N0} ~ {chest.wealth_max:N0}";
    }
}

/// <summary>The season's costume of the own league, on a hero who turns and greets.</summary>
public sealed class UnitCtrl : UIBaseCtrl
{
    public FigureTexture figure;
    public TextureWidget iconTexture;
    public Label groupNameLabel,
        nameLabel,
        healthLabel,
        attackLabel,
        defenseLabel;

    public void ShowUnit()
    {
        var league = Tables.GetDominionLeagueTable(RewardCtrl.OwnLeague);
        // A missing league is looked up as costume 0. Without a costume row the method ends here,
        // before it has touched the figure or the labels.
        if (Tables.GetCostumeInfoTable(league?.reward_season_costume_id ?? 0) is not { } costume)
            return;
        figure.uiDraggableUnits.Object.GetOrAdd<Button>().Clicked.Set(OnBtnUnitTouch);
        groupNameLabel.Text = Tables.GetCostumeGroupTable(costume.costume_group_id) is { } group
            ? Text(group.costume_group_string_id)
            : "";
        var item = Tables.GetItemTable(costume.item_id);
        iconTexture.Picture = Tables.GetGameImgTable(item?.icon_id ?? 0)?.GetImgTexture();
        nameLabel.Text = item?.GetItemName() ?? "";
        var grade = Tables.GetCostumeGradeTable(costume.costume_grade_id);
        healthLabel.Text = Bonus(grade?.add_hp);
        attackLabel.Text = Bonus(grade?.add_atk);
        defenseLabel.Text = Bonus(grade?.add_def);
        // The costume row doesn't name its hero, so the wearer is the first link whose costume
        // list contains it. Without one the figure is asked for unit 0.
        var wearer = Tables.GetCostumeLinkTableList().Find(link => link.GetCostumeIDList().Contains(costume.costume_id));
        figure.Show(wearer?.unit_id ?? 0, costume.unit_visual_id);
    }

    /// <summary>
    /// Null means that there was no grade row and leaves the label empty, while a real 0 is written
    /// plainly. A value of 12 becomes +12 inside colour markup.
    /// </summary>
    static string Bonus(int? value) =>
        value switch
        {
            null => "",
            0 => "0",
            _ => $"[8CFF3EFF]+{value}[-]",
        };

    public void HideUnit() => figure.Clear();

    public void OnBtnUnitTouch() => figure.unitPreview.Greet();

    public override void OnDisabled() => HideUnit();
}
