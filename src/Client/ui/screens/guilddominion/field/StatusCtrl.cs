/*
 * Shows the state of the war in three tabs, and keeps a list of the own guild's effects that is
 * refreshed even while the panel is closed. SwapView makes a tab current and UpdateContent fills
 * it: the guild numbers are counted from the map's tiles, the log is read from War.messageList,
 * and the ranking is requested from the server. Rows of the ranking and the log report back
 * through SelectRankSlot and SelectMessageSlot. FollowMap recounts when the map changes.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Dominion.Field;

/// <summary>How the war stands: both guilds in numbers, the members' ranking, and the log. It also keeps the effects above the map.</summary>
public sealed class StatusCtrl : UIBaseCtrl
{
    /// <summary>
    /// The values index typeRoots and typeToggles, so the order must match those arrays.
    /// </summary>
    public enum TOGGLE_TYPE
    {
        Main,
        Rank,
        Message,
    }

    /// <summary>
    /// The values index the counters and the label arrays. Max is no kind but the number of kinds,
    /// so a new kind belongs before it.
    /// </summary>
    public enum COUNT_TYPE
    {
        Base,
        Temple,

        /// <summary>All other tiles.</summary>
        Sort,
        DefenseTeam,
        Item,
        Max,
    }

    public SceneObject root,
        preEffect,
        preRank,
        preMessage,
        effectMenuSlot;

    /// <summary>By <see cref="TOGGLE_TYPE"/>.</summary>
    public SceneObject[] typeRoots;
    public Toggle[] typeToggles;

    public GuildSide playerSide,
        enemySide;

    /// <summary>By <see cref="COUNT_TYPE"/>.</summary>
    public Label[] playerCountLabels,
        enemyCountLabels;

    public ScrollView effectScrollView,
        rankScrollView,
        messageScrollView;
    public Grid effectGrid,
        rankGrid,
        messageGrid,
        effectMenuGrid;

    /// <summary>Sentences that stand in for empty lists.</summary>
    public SceneObject noEffects,
        noRanks,
        noMessages;
    public ClipPlayer opening;
    public MainCtrl mainCtrl;

    readonly List<Status_EffectSlot> effectSlotList = [],
        effectMenuSlotList = [];
    readonly List<Status_RankSlot> rankSlotList = [];
    readonly List<Status_MessageSlot> messageSlotList = [];
    /// <summary>
    /// True while the ranking is under way, so that repeated updates do not send a second request.
    /// </summary>
    bool isReq;

    /// <summary>It is kept from one opening to the next.</summary>
    public TOGGLE_TYPE ToggleType { get; private set; }

    public new bool IsActive() => root.ActiveInHierarchy;

    public void ShowContent()
    {
        // The panels are closed before this root is switched on, so that the closing cannot undo
        // the opening.
        mainCtrl.CloseSidePanels();
        root.SetActive(true);
        opening.Replay();
        SwapView(ToggleType);
        UpdateEffectForMenu();
    }

    public void HideContent() => root.SetActive(false);

    public void OnBtnClose() => HideContent();

    /// <summary>
    /// The rows are rebuilt when a tab is filled again. Clearing isReq lets the ranking be
    /// requested after the panel's component comes back.
    /// </summary>
    public override void OnDisabled()
    {
        effectSlotList.DestroyRows();
        rankSlotList.DestroyRows();
        messageSlotList.DestroyRows();
        isReq = false;
    }

    public void OnToggleMain() => OnToggle(TOGGLE_TYPE.Main);

    public void OnToggleRank() => OnToggle(TOGGLE_TYPE.Rank);

    public void OnToggleMessage() => OnToggle(TOGGLE_TYPE.Message);

    void OnToggle(TOGGLE_TYPE tab)
    {
        // A toggle that is being switched off, or that belongs to the current tab, is ignored.
        if (typeToggles[(int)tab].Value && tab != ToggleType)
            SwapView(tab);
    }

    void SwapView(TOGGLE_TYPE tab)
    {
        // Set before the toggle is switched on at the end, so that a toggle event raised by that
        // step finds the tab already current and OnToggle stops there.
        ToggleType = tab;
        foreach (var (i, page) in typeRoots.Index())
            page.SetActive(i == (int)tab);
        UpdateContent();
        if (tab == TOGGLE_TYPE.Message)
            messageScrollView.ResetPosition();
        typeToggles[(int)tab].Value = true;
    }

    public void UpdateContent()
    {
        if (ToggleType == TOGGLE_TYPE.Main)
            ShowGuilds();
        else if (ToggleType == TOGGLE_TYPE.Rank)
            AskForRanking();
        else
            ShowMessages();
    }

    // --- the guilds ---

    void ShowGuilds()
    {
        playerSide.Show(War.playerGuildInfo);
        enemySide.Show(War.enemyGuildInfo);
        ShowCounts(playerCountLabels, isPlayer: true);
        ShowCounts(enemyCountLabels, isPlayer: false);
        var effects = GetGuildEffect(true);
        Status_EffectSlot.Fill(effectSlotList, effectGrid, preEffect, effects);
        // The sentence appears when all sums are 0, since the dictionary holds an entry for each
        // role even if no tile contributes.
        noEffects.SetActive(effects.Values.All(sum => sum == 0));
        effectScrollView.ResetPosition();
    }

    IEnumerable<(GUILD_DOMINATION_MAP Record, UTable_DominionTile Row, bool IsBase)> TilesOf(bool isPlayer)
    {
        // Tiles without an owner are left out before the side is compared, because otherwise they
        // could be counted for the side that is not the player's. Tiles without a table row are
        // left out too.
        foreach (var tile in mainCtrl.AllTiles)
            if (tile.MapData.GuildNo != 0 && tile.IsPlayerSort() == isPlayer && tile.DominionTileTable is { } row)
                yield return (tile.MapData, row, tile.IsBase());
    }

    void ShowCounts(Label[] labels, bool isPlayer)
    {
        // Each tile counts once as Base, Temple or Sort, while teams and items are added on top. A
        // temple with 2 teams and an active item adds 1 to Temple, 2 to DefenseTeam and 1 to Item.
        // Base is tested first, so a base is not counted as a temple.
        var counts = new int[(int)COUNT_TYPE.Max];
        foreach (var (record, row, isBase) in TilesOf(isPlayer))
        {
            var kind =
                isBase ? COUNT_TYPE.Base
                : row.IsTemple() ? COUNT_TYPE.Temple
                : COUNT_TYPE.Sort;
            counts[(int)kind]++;
            counts[(int)COUNT_TYPE.DefenseTeam] += record.TeamCount();
            if (HasActiveItem(record))
                counts[(int)COUNT_TYPE.Item]++;
        }
        foreach (var (label, count) in labels.Zip(counts))
            label.Text = $"{count:N0}";
    }

    /// <summary>
    /// No item gives false. A timed item counts until its end time, a counted one while some
    /// quantity remains, and one of another kind for as long as the tile carries it.
    /// </summary>
    static bool HasActiveItem(GUILD_DOMINATION_MAP tile) =>
        tile.ItemRow()?.Keeps() switch
        {
            null => false,
            GUILD_DOMINION_KEEP_TYPE.Time => SecondsUntil(tile.EndItemTime) > 0,
            GUILD_DOMINION_KEEP_TYPE.Count => tile.RemainItemQty > 0,
            _ => true,
        };

    /// <summary>What the tiles of one guild give to its heroes in battle.</summary>
    public OrderedDictionary<GUILD_DOMINION_ROLE_TYPE, int> GetGuildEffect(bool isPlayer) =>
        new(
            Status_EffectSlot.Roles.Select(role =>
                KeyValuePair.Create(role, TilesOf(isPlayer).Sum(tile => tile.Row.GetRoleValue(role)))
            )
        );

    /// <summary>News come before the islands that they speak of, so the numbers are counted again.</summary>
    public void FollowMap()
    {
        // The menu is refreshed whether or not the panel is open; the tab needs it only while it
        // is on view.
        UpdateEffectForMenu();
        if (IsActive() && ToggleType == TOGGLE_TYPE.Main)
            UpdateContent();
    }

    public void UpdateEffectForMenu() =>
        Status_EffectSlot.Fill(effectMenuSlotList, effectMenuGrid, effectMenuSlot, GetGuildEffect(true));

    // --- the ranking ---

    void AskForRanking()
    {
        // No request starts while another runs or a popup is open, and the list then keeps the
        // rows it has.
        if (isReq || mainCtrl.popupCtrl.HasActiveWindow())
            return;
        isReq = true;
        Server.Req_GuildDominationUserCurrentRank(
            answer =>
            {
                isReq = false;
                var members = ((GuildDominationUserCurrentRankRes)answer).ListUserCurrent;
                rankSlotList.FillRows(rankGrid, preRank, members, (row, member) => row.SetSlot(this, member));
                noRanks.SetActive(members.Count == 0);
                rankScrollView.ResetPosition();
            },
            code =>
            {
                // The panel leaves the ranking tab because OnToggle ignores a press on the current
                // one; without this step the player could not ask again by touching the tab.
                isReq = false;
                // The list is asked for again at the next touch of its tab.
                if (ToggleType == TOGGLE_TYPE.Rank)
                    SwapView(TOGGLE_TYPE.Main);
                mainCtrl.CheckResultCode(code);
            }
        );
    }

    public void SelectRankSlot(Status_RankSlot row)
    {
        mainCtrl.popupCtrl.OpenWindow(PopupCtrl.TYPE.ContributionInfo, row.RankInfo);
        // All marks are cleared before the new one is set, so one row at most is marked.
        DisableAllRankSlotSelectMark();
        row.selectMark.SetActive(true);
    }

    public void DisableAllRankSlotSelectMark() => rankSlotList.ForEach(row => row.selectMark.SetActive(false));

    // --- the log ---

    void ShowMessages()
    {
        // Read straight from the war's stored list, so this tab needs no request.
        messageSlotList.FillRows(messageGrid, preMessage, War.messageList, (row, message) => row.SetSlot(this, message));
        noMessages.SetActive(War.messageList.Count == 0);
    }

    public void SelectMessageSlot(Status_MessageSlot row)
    {
        // The message carries the place of its event, and the camera is sent there with y before
        // x.
        if (row.MessageInfo is { } message)
            mainCtrl.LerpCamera(message.y, message.x, false, false);
    }
}
