/*
 * Offers buildings for a plot, or the next level of a building, and sends the player's purchase to
 * the server. UpdateWindow picks one of these two modes from the tile's row, and both end in
 * Offer, which sets wanted and the price on the button. OnBtnAccept reads wanted, so the purchase
 * is whatever was offered last. The server's answer brings the changed tile back into
 * UpdateWindow, which chooses the mode afresh. Follow does the same when news of the tile arrives
 * while the popup is open. A Management_BuildingSlot reports its press through Setting_SelectSlot.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;

namespace Kestrin.Client.Dominion.Field;

/// <summary>Puts a building on an empty plot, or raises a building to its next level. It stays open for the next step.</summary>
public sealed class ManagementCtrl : FieldPopup
{
    public SceneObject setting_PreBuildingSlot,
        settingRoot,
        upgradeRoot,
        upgrade_ArrowRoot,
        acceptBtnDisableMark,
        acceptBtnCostIcon;
    public ManaCosts manaCosts;
    public Grid costGrid;
    public Sprite upgrade_IconSprite;
    public Label setting_NameLabel,
        setting_DescLabel;
    public Label upgrade_CurrLevelLabel,
        upgrade_CurrNameLabel,
        upgrade_CurrDescLabel,
        upgrade_NextLevelLabel,
        upgrade_NextNameLabel,
        upgrade_NextDescLabel;

    /// <summary>Stands in the place of the next level when there is none.</summary>
    public SceneObject upgrade_TopLevelRoot;
    public Label acceptBtnCostLabel,
        acceptBtnDescLabel;
    public ScrollView setting_ScrollView;
    public Grid setting_Grid;

    readonly List<Management_BuildingSlot> setting_SlotList = [];
    GUILD_DOMINATION_MAP mapData = new();

    /// <summary>The chosen building or the next level: its row says what it costs.</summary>
    UTable_DominionTile? wanted;
    /// <summary>
    /// Set from the tile's row in UpdateWindow. It selects the visible half, the toasts and the
    /// flag sent with the request.
    /// </summary>
    bool isUpgrade;

    public void OpenWindow(GUILD_DOMINATION_MAP tile)
    {
        // The row is looked up before Open, so a tile id without a row leaves the popup closed
        // instead of opening it blank.
        if (Tables.GetDominionTileTable(tile.TileId) == null)
            return;
        Open();
        UpdateWindow(tile);
    }

    public void UpdateWindow(GUILD_DOMINATION_MAP tile)
    {
        if (Tables.GetDominionTileTable(tile.TileId) is not { } row)
            return;
        mapData = tile;
        // A row that names no group of buildings (0) is taken as a building to upgrade. A row with
        // function_develop 3 is a plot, and ListBuildings offers the rows whose develop_group is
        // 3.
        isUpgrade = row.function_develop == 0;
        settingRoot.SetActive(!isUpgrade);
        upgradeRoot.SetActive(isUpgrade);
        acceptBtnDescLabel.Text = Text(isUpgrade ? TextKey.Upgrade : TextKey.Build);
        if (isUpgrade)
            ShowUpgrade(row);
        else
            ListBuildings(row);
    }

    /// <summary>
    /// News of other tiles is ignored. Losing the tile closes the popup; a new TileId redraws it.
    /// News that leaves the TileId as it was changes nothing here, so the player's choice of
    /// building survives it.
    /// </summary>
    public override void Follow(GUILD_DOMINATION_MAP tile)
    {
        if (!mapData.IsAt(tile))
            return;
        if (!IsOurs(tile.GuildNo))
            CloseWindow();
        else if (tile.TileId != mapData.TileId)
            UpdateWindow(tile);
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        wanted = null;
        setting_SlotList.DestroyRows();
    }

    void ListBuildings(UTable_DominionTile plot)
    {
        var buildings = Tables.GetDominionTileTableList().FindAll(row => row.develop_group == plot.function_develop);
        setting_SlotList.FillRows(setting_Grid, setting_PreBuildingSlot, buildings, (slot, row) => slot.SetSlot(this, row));
        setting_ScrollView.ResetPosition();
        // The old offer is withdrawn first. If the group has no buildings, wanted stays null and
        // the button stays covered.
        Offer(null);
        if (buildings.Count > 0)
            Setting_SelectSlot(setting_SlotList[0]);
    }

    /// <summary>
    /// Runs on a press and also for the first slot of a new list. Every slot's mark is set by
    /// comparison with the chosen one, so the earlier choice loses its mark in the same pass.
    /// </summary>
    public void Setting_SelectSlot(Management_BuildingSlot slot)
    {
        setting_NameLabel.Text = slot.DominionTileTable?.LevelAndName() ?? "";
        setting_DescLabel.Text = slot.DominionTileTable?.Effect() ?? "";
        Offer(slot.DominionTileTable);
        setting_SlotList.ForEach(other => other.SetActiveSelectMark(other == slot));
    }

    void ShowUpgrade(UTable_DominionTile row)
    {
        // A missing next row means the top level: its labels are emptied, the arrow gives way to
        // upgrade_TopLevelRoot, and Offer(null) blocks the purchase.
        var next = Tables.GetDominionTileTable(row.function_next_id);
        upgrade_IconSprite.ShowImage(row.resource_icon_id);
        ShowLevel(row, upgrade_CurrLevelLabel, upgrade_CurrNameLabel, upgrade_CurrDescLabel);
        ShowLevel(next, upgrade_NextLevelLabel, upgrade_NextNameLabel, upgrade_NextDescLabel);
        upgrade_ArrowRoot.SetActive(next != null);
        upgrade_TopLevelRoot.SetActive(next == null);
        Offer(next);
    }

    static void ShowLevel(UTable_DominionTile? row, Label level, Label name, Label effect)
    {
        level.Text = row?.Level() ?? "";
        name.Text = row == null ? "" : Text(row.ui_string);
        effect.Text = row?.Effect() ?? "";
    }

    /// <summary>
    /// The one place where wanted gets a row, so the costs on screen and the row that is bought
    /// stay in step.
    /// </summary>
    void Offer(UTable_DominionTile? row)
    {
        wanted = row;
        manaCosts.Show(row == null ? [] : ManaCosts.Of(row));
        costGrid.Reposition();
        // A null row formats to an empty text, not to 0.
        acceptBtnCostLabel.Text = $"{row?.cost_pay_value:N0}";
        acceptBtnCostIcon.SetActive(row != null);
        acceptBtnDisableMark.SetActive(row == null);
    }

    public void OnBtnAccept()
    {
        // Nothing is on offer either at the top level or on a plot without a chosen building. The
        // toast is for the first case.
        if (wanted is not { } row)
        {
            if (isUpgrade)
                Toast(TextKey.No_More_Upgrade);
            return;
        }
        if (!ManaCosts.CanPay(ManaCosts.Of(row), row.cost_pay_value))
        {
            Toast(isUpgrade ? TextKey.Resource_Is_Short_To_Upgrade : TextKey.Resource_Is_Short_To_Build);
            return;
        }
        // For an upgrade, row is the next level and not the present one, so its id names what the
        // tile shall become. The flag is 1 for an upgrade and 0 for a new building.
        Ask<GuildDominationBuildRes>(
            (success, failure) =>
                Server.Req_GuildDominationBuild(
                    success,
                    failure,
                    row.id,
                    Convert.ToByte(isUpgrade),
                    Target(mapData.Y, mapData.X)
                ),
            Res_GuildDominationBuild_Success
        );
    }

    /// <summary>
    /// The own window is updated from the answer before the channel is told. mapData then already
    /// holds the new TileId, and the same news coming back through Follow causes no second redraw.
    /// </summary>
    void Res_GuildDominationBuild_Success(GuildDominationBuildRes built)
    {
        TakeBalance(built.DominationUser, built.Stamina);
        UpdateWindow(built.TargetMap);
        Channel?.REQ_PROTOCOL_GUILD_DOMINATION_BUILD(built.TargetMap);
    }
}

public sealed class Management_BuildingSlot : Component
{
    public SceneObject selectMark;
    public Sprite iconSprite;

    ManagementCtrl? managementCtrl;

    public UTable_DominionTile? DominionTileTable { get; private set; }

    public void SetSlot(ManagementCtrl popup, UTable_DominionTile row)
    {
        // Kept so that OnBtnSelect can reach the popup; before SetSlot has run, a press does
        // nothing.
        managementCtrl = popup;
        DominionTileTable = row;
        SetActiveSelectMark(false);
        iconSprite.ShowImage(row.resource_icon_id);
    }

    public void SetActiveSelectMark(bool enable) => selectMark.SetActive(enable);

    public void OnBtnSelect() => managementCtrl?.Setting_SelectSlot(this);
}
