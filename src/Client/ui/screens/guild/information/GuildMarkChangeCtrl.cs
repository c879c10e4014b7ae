/*
 * Builds a guild crest from a sign and a frame, previewing each press before it is accepted.
 * OpenWindow takes over the current ids, makes the cells if there are none and shows the sign
 * page; a press runs through OnBtnSelect to ShowChoice, which redraws crest and marks from the
 * selected ids. OnBtnAccept sends the pair to the server, whose answer refreshes the guild screen,
 * or hands it to the founding tab. A cell works out its own lock from the guild's level or its
 * list of emblems, and the window reads that lock at the press.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Guild.GuildParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Guild;

/// <summary>Chooses a crest's sign and frame: for the founding tab, or as the guild's new crest.</summary>
public sealed class GuildMarkChangeCtrl : GuildWindowCtrl
{
    public SceneObject preGuildMarkSlot,
        iconRoot,
        frameRoot;
    public GuildCrest crest;
    public Grid iconGrid,
        frameGrid;
    public Toggle iconToggle,
        frameToggle;

    readonly List<GuildMarkItemSlotSpec> iconList = [],
        frameList = [];
    /// <summary>
    /// The two locks are kept apart because sign and frame are chosen in turn: after a locked sign,
    /// pressing an open frame clears only the frame's flag, and OnBtnAccept still refuses.
    /// </summary>
    bool isManagementPage,
        isLockSelectIcon,
        isLockSelectFrame;
    /// <summary>
    /// Row ids in the emblem table. The dominion part is only drawn in the crest: no cell changes
    /// it and OnBtnAccept leaves it out. The founding tab passes 0 for it.
    /// </summary>
    int selectIconGuildEmblemTableID,
        selectFrameGuildEmblemTableID,
        selectDominionGuildEmblemTableID;

    public void OpenWindow(bool isManagement, int icon, int frame, int dominion)
    {
        Open();
        isManagementPage = isManagement;
        // The parts passed in count as open whatever their cells say, so accepting without a press
        // is not refused.
        isLockSelectIcon = false;
        isLockSelectFrame = false;
        selectIconGuildEmblemTableID = icon;
        selectFrameGuildEmblemTableID = frame;
        selectDominionGuildEmblemTableID = dominion;
        if (iconList.Count == 0)
            MakeCells();
        // Needed for cells kept from an earlier call, whose locks may no longer fit the guild's
        // level and emblems. It also switches every mark off, so ShowChoice has to come after it.
        foreach (var cell in iconList.Concat(frameList))
            cell.UpdateSlot(guildMainCtrl);
        SetRoot(GUILD_EMBLEM_TYPE.Icon);
        ShowChoice();
    }

    void MakeCells()
    {
        foreach (var (index, row) in Tables.GetGuildEmblemTableList().Index())
        {
            if (row.emblem_type == (int)GUILD_EMBLEM_TYPE.Dominion)
                continue;
            // Dominion rows are skipped above, so whatever is not a sign goes into the frame list.
            var cell =
                row.emblem_type == (int)GUILD_EMBLEM_TYPE.Icon
                    ? iconList.AddCell(iconGrid.Object, preGuildMarkSlot)
                    : frameList.AddCell(frameGrid.Object, preGuildMarkSlot);
            // The index counts skipped rows too, so names follow the table's order but may have
            // gaps: with a Dominion row at index 2 the cells are 0000, 0001 and 0003. The padding
            // keeps text order equal to table order up to 9999.
            cell.Object.Name = $"{index:0000}";
            cell.MakeSlot(guildMainCtrl, row);
            cell.GetSelectBtn().Clicked.Set(() => OnBtnSelect(cell));
        }
    }

    public void OnToggleIcon()
    {
        // Acts only when the toggle is on, so that the toggle being left does not bring its own
        // page back.
        if (iconToggle.Value)
            SetRoot(GUILD_EMBLEM_TYPE.Icon);
    }

    public void OnToggleFrame()
    {
        if (frameToggle.Value)
            SetRoot(GUILD_EMBLEM_TYPE.Frame);
    }

    /// <summary>
    /// Sets the toggle as well as the page, so that the two agree when the call comes from
    /// OpenWindow and not from a press. The grid is laid out last, once its root is active.
    /// </summary>
    void SetRoot(GUILD_EMBLEM_TYPE type)
    {
        var isIcon = type == GUILD_EMBLEM_TYPE.Icon;
        iconRoot.SetActive(isIcon);
        frameRoot.SetActive(!isIcon);
        (isIcon ? iconToggle : frameToggle).Value = true;
        LayOut(isIcon ? iconGrid : frameGrid);
    }

    /// <summary>What is locked can be tried on, too.</summary>
    void OnBtnSelect(GuildMarkItemSlotSpec cell)
    {
        if (cell.GuildEmblemTable.emblem_type == (int)GUILD_EMBLEM_TYPE.Icon)
        {
            isLockSelectIcon = cell.IsLock;
            selectIconGuildEmblemTableID = cell.GuildEmblemTable.id;
        }
        else
        {
            isLockSelectFrame = cell.IsLock;
            selectFrameGuildEmblemTableID = cell.GuildEmblemTable.id;
        }
        ShowChoice();
    }

    /// <summary>
    /// Both lists can be tested against the same ids because signs and frames are rows of one
    /// table. The pass that sets the new mark also clears the old one.
    /// </summary>
    void ShowChoice()
    {
        List<int> parts = [selectIconGuildEmblemTableID, selectFrameGuildEmblemTableID, selectDominionGuildEmblemTableID];
        crest.Show(parts);
        foreach (var cell in iconList.Concat(frameList))
            cell.SetActiveSelectMark(parts.Contains(cell.GuildEmblemTable.id));
    }

    /// <summary>
    /// A locked part brings a toast and leaves the window open. For an existing guild the window
    /// closes only in Changed, when the server has answered; for the founding tab nothing is sent
    /// and it closes at once.
    /// </summary>
    public void OnBtnAccept()
    {
        if (isLockSelectIcon || isLockSelectFrame)
            Toast(TextKey.Cannt_Change_Emblem);
        else if (isManagementPage)
            Server.Req_GuildChangeEmblem(
                answer => Changed(((GuildChangeEmblemRes)answer).GuildInfo),
                null,
                guildMainCtrl.PlayerGuildInfo.GuildNo,
                [selectIconGuildEmblemTableID, selectFrameGuildEmblemTableID]
            );
        else
        {
            guildMainCtrl.guildCreateCtrl.SetEmblem(selectIconGuildEmblemTableID, selectFrameGuildEmblemTableID);
            CloseWindow();
        }
    }

    void Changed(_GUILD guild)
    {
        // The screen's copy of the guild is replaced before the information tab is told to redraw,
        // so that the tab does not draw from the old one.
        guildMainCtrl.PlayerGuildInfo = guild;
        Player.guildEmblemIDs = guild.EmblemId;
        guildMainCtrl.guildInfomationCtrl.SetEmblem();
        CloseWindow();
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        // With the lists emptied, the Count test in OpenWindow makes new cells at the next
        // opening.
        iconList.DestroyCells();
        frameList.DestroyCells();
    }
}

/// <summary>A sign or frame to choose, or why it is still locked.</summary>
public sealed class GuildMarkItemSlotSpec : UIBaseCtrl
{
    /// <summary>
    /// Cast from the row's emblem_need_type, so the numbers must match the table. A number outside
    /// the enum, 0 included, leaves the emblem locked with no condition shown.
    /// </summary>
    public enum LIMIT_TYPE
    {
        Default = 1,
        Level,
        GuildDominionReward,
    }

    /// <summary>By the parts' rows in the table of crests.</summary>
    static readonly Dictionary<int, int> names = new()
    {
        [1] = TextKey.CrestRing,
        [2] = TextKey.CrestRope,
        [3] = TextKey.CrestGear,
        [4] = TextKey.CrestLeaves,
        [5] = TextKey.CrestUmbrella,
        [6] = TextKey.CrestSnow,
        [7] = TextKey.CrestKite,
        [8] = TextKey.CrestRivets,
        [11] = TextKey.Kestrel,
        [12] = TextKey.Lantern,
        [13] = TextKey.Kettle,
        [14] = TextKey.Spoon,
        [15] = TextKey.Goat,
        [16] = TextKey.Anchor,
        [17] = TextKey.Mitten,
        [18] = TextKey.Acorn,
        [19] = TextKey.Cloud,
        [20] = TextKey.Button,
        [21] = TextKey.Fish,
        [22] = TextKey.Sandwich,
    };

    public SceneObject lockMark,
        selectMark;
    public TextureWidget iconTexture;
    public Label nameLabel,
        limitConditionLabel;
    public Button selectBtn;

    public bool IsLock { get; private set; }
    public UTable_GuildEmblem GuildEmblemTable { get; private set; } = new();

    public Button GetSelectBtn() => selectBtn;

    public void SetActiveSelectMark(bool isShown) => selectMark.SetActive(isShown);

    /// <summary>
    /// The row must be stored first, because UpdateSlot reads the lock, the picture and the texts
    /// from it.
    /// </summary>
    public void MakeSlot(GuildMainCtrl screen, UTable_GuildEmblem row)
    {
        GuildEmblemTable = row;
        UpdateSlot(screen);
    }

    /// <summary>
    /// Works out the lock anew and redraws what depends on it. It also switches the select mark
    /// off, so a caller has to mark the choice again afterwards.
    /// </summary>
    public void UpdateSlot(GuildMainCtrl screen)
    {
        var row = GuildEmblemTable;
        IsLock = !CheckLimitCondition(screen);
        selectMark.SetActive(false);
        lockMark.SetActive(IsLock);
        iconTexture.Picture = Tables.GetGameImgTable(row.emblem_icon)?.GetImgTexture();
        iconTexture.Color = IsLock ? Palette.Disabled : Color.White;
        // What opens it is more useful than its name.
        nameLabel.Text = IsLock || !names.TryGetValue(row.id, out var name) ? "" : Text(name);
        // Name and condition do not appear together: an open emblem has an empty condition, a
        // locked one an empty name. An open emblem whose id is not in names shows neither.
        limitConditionLabel.Text = (LIMIT_TYPE)row.emblem_need_type switch
        {
            LIMIT_TYPE.Level when IsLock => Text(TextKey.Condition_GuildLevel, row.emblem_need_value),
            LIMIT_TYPE.GuildDominionReward when IsLock => Text(TextKey.Condition_GuildDominionReward),
            _ => "",
        };
    }

    /// <summary>
    /// The needed level itself is enough: a Level row with the value 5 is locked at guild level 4
    /// and open at 5. A reward emblem is open once its id is in the screen's HasGuildEmblemList.
    /// </summary>
    bool CheckLimitCondition(GuildMainCtrl screen) =>
        (LIMIT_TYPE)GuildEmblemTable.emblem_need_type switch
        {
            LIMIT_TYPE.Default => true,
            LIMIT_TYPE.Level => screen.GetGuildLevel() >= GuildEmblemTable.emblem_need_value,
            LIMIT_TYPE.GuildDominionReward => screen.HasGuildEmblemList.Contains(GuildEmblemTable.id),
            _ => false,
        };
}
