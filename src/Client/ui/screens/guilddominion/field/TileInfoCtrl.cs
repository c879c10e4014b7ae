/*
 * Shows one tile of the field and offers the actions possible on it. ShowContent asks the server
 * for the tile, Open joins the answer with its teams and switches the panel on, and SetContent
 * fills every part. SetContent also serves for updates while the panel is open; it stops all
 * running tasks first, because the item, protection and harvest countdowns belong to the tile
 * shown before. When a countdown ends, it changes its own part and, where needed, calls SetBtns
 * again. MapData and dominionTileTable hold the current tile for the button handlers and are
 * cleared in OnDisabled.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Dominion.Field;

/// <summary>One tile in detail, as the server has it now, and the way to everything that can be done there.</summary>
public sealed partial class TileInfoCtrl : UIBaseCtrl
{
    const int OwnBadgeImage = 75521,
        EnemyBadgeImage = 75522;

    public SceneObject root;
    public MainCtrl mainCtrl;

    // Both views
    public TextureWidget BGTexture;
    public Label nameLabel,
        XYLabel,
        scoreLabel;
    public SceneObject impossibleRoot,
        buildingRoot;
    public Sprite impossiblePlate;
    public Label impossibleLabel,
        buildingNameLabel,
        buildingDescLabel;
    public Sprite buildingSprite;

    /// <summary>Stands in the building's place where there is none.</summary>
    public Label landLabel;

    // A tile that nobody holds
    public SceneObject monsterRoot;
    public ClipPlayer monsterRootAnim;

    // A guild's tile
    public SceneObject guildRoot,
        itemEmptyRoot;
    public ClipPlayer guildRootAnim;
    public Sprite statusSprite,
        statusPlate,
        itemSprite;
    public Label statusLabel,
        itemNameLabel,
        itemDescLabel,
        itemRemainLabel;
    public SceneObject effectMenuSlot,
        effectTitle;
    public Grid effectMenuGrid;

    public Button itemBtn,
        attackBtn,
        defenseTeamBtn,
        reapBtn,
        buildBtn;
    public Label buildLabel;
    public SceneObject attackBtnAnim,
        defenseTeamBtnAnim,
        attackBtnDisableMark,
        defenseTeamBtnDisableMark,
        reapBtnDisableMark;

    readonly List<Status_EffectSlot> effectMenuSlotList = [];
    UTable_DominionTile? dominionTileTable;
    /// <summary>
    /// The flag isReq is true from a request until its answer or error, and canReap is written only
    /// by Cor_CheckReapRemainTime.
    /// </summary>
    bool isReq,
        canReap;

    /// <summary>Who attacks: only the first record of a battle names them.</summary>
    long tempGuildNo;
    /// <summary>
    /// Kept between calls of SetContent, so that later records of the same battle can still show
    /// the name.
    /// </summary>
    string tempUserName = "";

    /// <summary>
    /// Null after OnDisabled, so callbacks that arrive late have to test it.
    /// </summary>
    public GUILD_DOMINATION_MAP? MapData { get; private set; }

    /// <summary>
    /// Asks root instead of the base class; a hidden parent also counts as not active.
    /// </summary>
    public new bool IsActive() => root.ActiveInHierarchy;

    public bool IsActiveGuildRoot() => guildRoot.ActiveInHierarchy;

    public bool IsPlayerGuildTile() => MapData != null && IsOurs(MapData.GuildNo);

    public void ShowContent(GUILD_DOMINATION_MAP? mapData)
    {
        // A second tap while a request is under way is dropped, so two answers can't compete for
        // the panel.
        if (mapData == null || isReq)
            return;
        isReq = true;
        Server.Req_GuildDominationMapXY(
            answer =>
            {
                // Released before the view is tested, or an answer that comes after the player has
                // left would block the next request.
                isReq = false;
                if (answer is GuildDominationMapXYRes found && mainCtrl.ViewType == VIEW_TYPE.TileInfo)
                    Open(found);
            },
            code =>
            {
                isReq = false;
                // Nothing was opened, so nothing has to be closed before the map's own buttons come back.
                if (mainCtrl.ViewType == VIEW_TYPE.TileInfo && !IsActive())
                    mainCtrl.OnBtnBack();
                mainCtrl.CheckResultCode(code);
            },
            Target(mapData.Y, mapData.X)
        );
    }

    void Open(GuildDominationMapXYRes found)
    {
        // The server sends the teams beside the map record, but TeamCount, IsFull and SetTeam read
        // them from the map, so they are joined before anything is drawn.
        found.Map.ListTeam = found.ListTeam;
        mainCtrl.markingCtrl.HideContent();
        mainCtrl.itemCtrl.HideContent();
        mainCtrl.LerpCamera(found.Map.Y, found.Map.X, useOffset: true, lerpZoom: true);
        // Must come before SetContent: MakeEnemyGuildEffect asks whether guildRoot is active in
        // the hierarchy, which is false under a hidden root.
        root.SetActive(true);
        // The channel may have told of a change while the answer was on its way.
        var shown = mainCtrl.FindTile(found.Map.Y, found.Map.X)?.MapData;
        // The field's record wins only if it is strictly newer. With equal times, or no such tile
        // in the field, the comparison is false and the answer is shown.
        SetContent(shown?.UpdateDateTime > found.Map.UpdateDateTime ? shown : found.Map, false);
    }

    public void HideContent()
    {
        StopAllTasks();
        root.SetActive(false);
    }

    public override void OnDisabled()
    {
        // The callback in SendHome takes null as a sign that there is nothing left to redraw.
        MapData = null;
        dominionTileTable = null;
        // A request cut off by closing must not block the next opening.
        isReq = false;
    }

    public void SetContent(GUILD_DOMINATION_MAP mapData, bool isUpdate)
    {
        MapData = mapData;
        dominionTileTable = Tables.GetDominionTileTable(mapData.TileId);
        // Without a table row the rest of the panel keeps what it showed, though MapData is
        // already the new tile.
        if (dominionTileTable is not { } row)
            return;
        // A page handed over by ChooseTeam is used once. After leaving from page 3 the panel opens
        // on 3 and the stored value becomes 0, so the next call starts on page 1.
        selectTeamIndex = Math.Max(1, War.selectTeamIndex);
        War.selectTeamIndex = 0;
        // Has to stand before the parts below, which start the countdowns of the new tile.
        StopAllTasks();
        BGTexture.Picture = Tables.GetGameImgTable(row.resource_thumbnail_id)?.GetImgTexture();
        nameLabel.Text = Text(row.ui_string);
        XYLabel.Text = $"X:{mapData.X}, Y:{mapData.Y}";
        scoreLabel.Text = $"{Text(TextKey.GuildDominion_Score_With_Colon)} {row.dominion_point:N0}";
        // Guild number 0 means that nobody holds the tile.
        if (mapData.GuildNo == 0)
            SetMonsterInfo(isUpdate);
        else
            SetGuildInfo(mapData, row, isUpdate);
        SetImpossible(mapData, row);
        SetBuilding(row);
        SetBtns();
        // Comes after the choice of view above, since it looks at whether guildRoot is showing.
        MakeEnemyGuildEffect();
    }

    static void ShowView(SceneObject view, ClipPlayer opening, bool isUpdate)
    {
        // An update doesn't replay the opening clip if the view is already up; if the tile changed
        // hands, the other view is hidden and its clip plays.
        if (isUpdate && view.ActiveSelf)
            return;
        view.SetActive(true);
        opening.Replay();
    }

    void SetMonsterInfo(bool isUpdate)
    {
        guildRoot.SetActive(false);
        ShowView(monsterRoot, monsterRootAnim, isUpdate);
    }

    void SetGuildInfo(GUILD_DOMINATION_MAP tile, UTable_DominionTile row, bool isUpdate)
    {
        monsterRoot.SetActive(false);
        ShowView(guildRoot, guildRootAnim, isUpdate);
        var isOwn = IsPlayerGuildTile();
        statusSprite.ShowImage(isOwn ? OwnBadgeImage : EnemyBadgeImage);
        statusLabel.Text = Text(isOwn ? TextKey.Player_Dominion : TextKey.Enemy_Dominion);
        statusPlate.Color = isOwn ? Palette.OursDark : Palette.TheirsDark;
        statusLabel.EffectColor = statusPlate.Color;
        // Wipes the former tile's item first, because the task below leaves the labels alone when
        // there is nothing to show.
        ClearItem(showsEmpty: tile.Item == 0);
        StartTask(Cor_CheckItemStatus(tile));
        var teams = Palette.Moonlight.Paint($"{tile.TeamCount():N0}/{row.defense_team:N0}");
        defenseTeamCountLabel.Text = $"{Text(TextKey.Defense_Team)} {teams}";
        SetTeam();
    }

    void ClearItem(bool showsEmpty)
    {
        itemEmptyRoot.SetActive(showsEmpty);
        itemSprite.ShowImage(0);
        itemNameLabel.Text = "";
        itemDescLabel.Text = "";
        itemRemainLabel.Text = "";
    }

    IEnumerator Cor_CheckItemStatus(GUILD_DOMINATION_MAP tile)
    {
        // The && binds first: the task ends if there is no item row, or if the item is kept by
        // count and none remain.
        if (tile.ItemRow() is not { } item || item.Keeps() == GUILD_DOMINION_KEEP_TYPE.Count && tile.RemainItemQty <= 0)
            yield break;
        itemSprite.ShowImage(item.icon_id);
        itemNameLabel.Text = Text(item.ui_string);
        itemDescLabel.Text = item.Effect();
        if (item.Keeps() == GUILD_DOMINION_KEEP_TYPE.Count)
            itemRemainLabel.Text = Text(TextKey.Remain_Count_With_Colon, tile.RemainItemQty);
        if (item.Keeps() != GUILD_DOMINION_KEEP_TYPE.Time)
            yield break;
        // Only items kept by time get here. If the end has already passed, the countdown returns
        // at once and the item is cleared.
        yield return CountDownTo(
            tile.EndItemTime,
            left =>
                itemRemainLabel.Text =
                    Text(TextKey.Remain_Time_With_Colon) + MakeTimeStrFromSeconds(left, false, false, true, true)
        );
        ClearItem(showsEmpty: true);
        // The buttons were set while the item still ran, so they are judged again.
        SetBtns();
    }

    void SetImpossible(GUILD_DOMINATION_MAP tile, UTable_DominionTile row)
    {
        // Covers tiles that can't be attacked by their table row and tiles in any state but None.
        impossibleRoot.SetActive(row.function_attack == 0 || tile.LocationState != eGuildDominationLocationState.None);
        var isOwnShield = IsPlayerGuildTile() && tile.LocationState == eGuildDominationLocationState.Protection;
        // Own colours appear only for the own guild's protection; a battle on an own tile still
        // gets the enemy's colour.
        impossiblePlate.Color = isOwnShield ? Palette.OursDark : Palette.TheirsDark;
        impossibleLabel.Text = Text(TextKey.Attack_Impossible);
        // A tile that can never be attacked keeps the plain text, and no protection countdown is
        // started that would take the plate away.
        if (row.function_attack == 0)
            return;
        if (tile.LocationState == eGuildDominationLocationState.Protection)
        {
            impossibleLabel.Text += $" {Text(TextKey.Protecting)}";
            StartTask(Cor_WaitProtectRemainTime(tile));
        }
        if (tile.LocationState != eGuildDominationLocationState.Battle)
            return;
        // Other message types leave the stored attacker as it is, and the text below uses it.
        if (tile.MessageType == eDominationMessageType.Attack)
        {
            tempUserName = tile.EventUserName;
            tempGuildNo = tile.EventGuildNo;
        }
        var text = IsOurs(tempGuildNo) ? TextKey.During_Battle_With_Name_Player : TextKey.During_Battle_With_Name_Enemy;
        impossibleLabel.Text = Text(text, tempUserName);
    }

    IEnumerator Cor_WaitProtectRemainTime(GUILD_DOMINATION_MAP tile)
    {
        // During protection the end is read from EndItemTime, the same field that times an item.
        yield return CountDownTo(tile.EndItemTime);
        impossibleRoot.SetActive(false);
        SetBtns();
    }

    void SetBuilding(UTable_DominionTile row)
    {
        buildingRoot.SetActive(row.IsBuilding());
        buildingSprite.ShowImage(row.resource_icon_id);
        buildingNameLabel.Text = row.LevelAndName();
        buildingDescLabel.Text = row.Effect();
        landLabel.Text = row.IsBuilding() ? "" : row.Effect();
    }

    void SetBtns()
    {
        if (MapData is not { } tile || dominionTileTable is not { } row)
            return;
        var isOwn = IsPlayerGuildTile();
        itemBtn.Object.SetActive(row.function_item != 0);

        // No obstacle means open. A blocked attack button stays visible with its mark, so that a
        // tap can tell the reason through OnBtnAttack.
        var isOpen = mainCtrl.ObstacleTo(tile) == null;
        attackBtn.Object.SetActive(!isOwn && row.function_attack != 0);
        attackBtnAnim.SetActive(isOpen);
        attackBtnDisableMark.SetActive(!isOpen);

        defenseTeamBtn.Object.SetActive(isOwn);
        // On a full tile the animation gives way to the mark; a tap then brings the message from
        // OnBtnDefenseTeam.
        defenseTeamBtnAnim.SetActive(!tile.IsFull());
        defenseTeamBtnDisableMark.SetActive(tile.IsFull());

        // Needs something to build or a next level. If the row has both, the label says Build.
        buildBtn.Object.SetActive(isOwn && (row.function_develop != 0 || row.function_next_id != 0));
        buildLabel.Text = Text(row.function_develop != 0 ? TextKey.Build : TextKey.Upgrade);

        reapBtn.Object.SetActive(isOwn && row.Produces());
        // SetBtns also runs when other countdowns end, so the harvest task is restarted; two of
        // them side by side would both write canReap.
        if (isOwn && row.Produces())
            RestartTask(nameof(Cor_CheckReapRemainTime), tile);
    }

    IEnumerator Cor_CheckReapRemainTime(GUILD_DOMINATION_MAP tile)
    {
        // Reaping is locked until the harvest time is confirmed. If it has passed, CountDownTo
        // returns without waiting and the button opens directly.
        canReap = false;
        reapBtnDisableMark.SetActive(true);
        yield return CountDownTo(tile.HarvestTime());
        canReap = true;
        reapBtnDisableMark.SetActive(false);
    }

    public void MakeEnemyGuildEffect()
    {
        // A tile of nobody isn't ours either, so the guild view must be showing as well to make it
        // an enemy's.
        var isEnemy = !IsPlayerGuildTile() && IsActiveGuildRoot();
        var effects = isEnemy ? mainCtrl.statusCtrl.GetGuildEffect(false) : [];
        Status_EffectSlot.Fill(effectMenuSlotList, effectMenuGrid, effectMenuSlot, effects);
        // All five need the room of the title.
        effectTitle.SetActive(effects.Values.Count(sum => sum != 0) is > 0 and < 4);
    }

    // --- buttons ---

    public void OnBtnClose() => mainCtrl.OnBtnBack();

    public void OnBtnItem() => mainCtrl.itemCtrl.ShowContent(MapData);

    public void OnBtnAttack()
    {
        // The obstacle is asked for again at the tap, as it may have changed since SetBtns;
        // IsRefused shows the reason and stops here.
        if (MapData != null && !IsRefused(mainCtrl.ObstacleTo(MapData)))
            ChooseTeam(VIEW_TYPE.TeamSetting_Attack);
    }

    public void OnBtnDefenseTeam()
    {
        if (MapData != null && !IsRefused(MapData.IsFull() ? TextKey.DefesnseTeam_Fail_Slot_Is_Max : null))
            ChooseTeam(VIEW_TYPE.TeamSetting_Defense);
    }

    /// <summary>Afterwards the panel opens on the same page.</summary>
    void ChooseTeam(VIEW_TYPE view)
    {
        // Stored before the view changes; SetContent takes it up when the panel is filled again.
        War.selectTeamIndex = selectTeamIndex;
        mainCtrl.SwapView(view, MapData);
    }

    public void OnBtnReap()
    {
        if (canReap)
            mainCtrl.popupCtrl.OpenWindow(PopupCtrl.TYPE.Reap, MapData);
        else
            Toast(TextKey.Mana_Is_Empty_To_Reap);
    }

    public void OnBtnBuild() => mainCtrl.popupCtrl.OpenWindow(PopupCtrl.TYPE.Management, MapData);
}
