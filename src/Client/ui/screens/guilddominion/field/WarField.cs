/*
 * Gives the field's panels short ways to the player's data, the server and the tables, and the
 * rules they share. SideOf decides whose a tile is, and colours and scores follow from it.
 * CountDownTo is the common clock: panels run it inside their own tasks and do their closing step
 * after it returns. The lists are kept by FillRows, which reuses rows, and DestroyRows, which ends
 * them. Nothing is stored here; each property looks up the current object when it is read.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Dominion.Field;

/// <summary>What all panels of the field ask of the war, its tiles and its tables.</summary>
static class WarField
{
    public const EStaminaType WarStamina = EStaminaType.Stamina_GuildDominion;

    public static UPlayerGuildDominionData War => Player.playerGuildDominionData;
    /// <summary>
    /// Can be null, so callers use the conditional call.
    /// </summary>
    public static AGuildDominionModule? Channel => AGuildDominionModule.instance;
    public static UGameProtocol Server => UGameProtocol.instance;

    public static UNetworkPlayerData Account => Player.netPlayerData;
    public static int Stamina => Player.playerWallet.GetStaminaCount(WarStamina);
    public static int Rubies => Player.playerWallet.GetUserReource(EWalletType.Cash);

    public static void SetStamina(_STAMINA_INFO stamina) =>
        Player.playerWallet.SetStamina(WarStamina, stamina.Qty, stamina.UpdateDateTime);

    public static void SetRubies(int bought, int free) => Player.playerWallet.SetUserResource(EWalletType.Cash, bought, free);

    /// <summary>Colours of the field are listed in this order.</summary>
    public static GUILD_DOMINION_COLOR_TYPE SideOf(long guildNo) =>
        guildNo == 0 ? GUILD_DOMINION_COLOR_TYPE.Neutral
        : guildNo == Account.guildNo ? GUILD_DOMINION_COLOR_TYPE.Player
        : GUILD_DOMINION_COLOR_TYPE.Enemy;

    /// <summary>
    /// SideOf tests for 0 first, so a tile of nobody isn't ours even if the account's guild number
    /// is 0.
    /// </summary>
    public static bool IsOurs(long guildNo) => SideOf(guildNo) == GUILD_DOMINION_COLOR_TYPE.Player;

    /// <summary>
    /// Picks from an array laid out in the order of GUILD_DOMINION_COLOR_TYPE; a shorter array
    /// throws for the missing side.
    /// </summary>
    public static T Of<T>(this T[] bySide, long guildNo) => bySide[(int)SideOf(guildNo)];

    /// <summary>
    /// Takes Y before X, unlike the texts on screen; both are plain numbers, so a swap would
    /// compile unnoticed.
    /// </summary>
    public static GUILD_DOMINATION_SIMPLE_MAP Target(int y, int x) =>
        new()
        {
            MapKey = War.mapKey ?? "",
            Y = y,
            X = x,
        };

    // --- time ---

    public static double SecondsUntil(DateTime serverTime) =>
        (Player.GetServerUtcTimeToNow(serverTime) - Player.GetNowTime()).TotalSeconds;

    /// <summary>Hours are left out: a war lasts one.</summary>
    public static string MinutesAndSeconds(double seconds) => $"{TimeSpan.FromSeconds(seconds):mm\\:ss}";

    /// <summary>Looks at once, and then once a second, until the server's clock has reached the time.</summary>
    public static IEnumerator CountDownTo(DateTime serverTime, Action<double>? showSecondsLeft = null)
    {
        // The rest is measured once per pass, so the value tested is also the value shown. It
        // comes from the clock and not from counting waits, so slow frames don't add up. A time
        // already past ends the loop with no wait and no callback.
        while (SecondsUntil(serverTime) is > 0 and var left)
        {
            showSecondsLeft?.Invoke(left);
            yield return Wait.Seconds(1);
        }
    }

    // --- tiles ---

    public static bool IsAt(this GUILD_DOMINATION_MAP? tile, GUILD_DOMINATION_MAP other) =>
        tile != null && tile.X == other.X && tile.Y == other.Y;

    /// <summary>
    /// The highest team number, not the number of different teams: records with OrderNo 1, 1 and 3
    /// give 3. The added 0 covers an empty list, on which Max would throw.
    /// </summary>
    public static int TeamCount(this GUILD_DOMINATION_MAP tile) => tile.ListTeam.Select(hero => hero.OrderNo).Append(0).Max();

    /// <summary>
    /// With room for 3 teams, a highest number of 3 is full. A tile without a table row never
    /// counts as full.
    /// </summary>
    public static bool IsFull(this GUILD_DOMINATION_MAP tile) =>
        Tables.GetDominionTileTable(tile.TileId) is { } row && tile.TeamCount() >= row.defense_team;

    public static bool HasOwnTeam(this GUILD_DOMINATION_MAP tile) => tile.ListTeam.Exists(hero => hero.UserNo == Account.userNo);

    /// <summary>
    /// Null if the table has no such item; callers treat that as no item.
    /// </summary>
    public static UTable_DominionItem? ItemRow(this GUILD_DOMINATION_MAP tile) => Tables.GetDominionItemTable((int)tile.Item);

    /// <summary>
    /// One production cycle after the tile's resource time; earlier than now means ready.
    /// </summary>
    public static DateTime HarvestTime(this GUILD_DOMINATION_MAP tile) =>
        tile.ResourceDateTime.AddSeconds(Tables.GetGuildTableValue(GUILD_VALUE.DOMINION_RESOURCE_PRODUCTION_CYCLE));

    public static GUILD_DOMINION_TILE_TYPE Kind(this UTable_DominionTile row) => (GUILD_DOMINION_TILE_TYPE)row.tile_type;

    /// <summary>
    /// Depends on the enum's order: all values from Temple_Dmg to Temple_ReflectShield count, so a
    /// new kind placed between them becomes a temple.
    /// </summary>
    public static bool IsTemple(this UTable_DominionTile row) =>
        row.Kind() is >= GUILD_DOMINION_TILE_TYPE.Temple_Dmg and <= GUILD_DOMINION_TILE_TYPE.Temple_ReflectShield;

    /// <summary>The mana that the building gives; 0 for none.</summary>
    public static int Product(this UTable_DominionTile row) =>
        row.HasRoleType(GUILD_DOMINION_ROLE_TYPE.ResourceProduction_Life) ? UPlayerGuildDominionData.LifeMana
        : row.HasRoleType(GUILD_DOMINION_ROLE_TYPE.ResourceProduction_Wisdom) ? UPlayerGuildDominionData.WisdomMana
        : row.HasRoleType(GUILD_DOMINION_ROLE_TYPE.ResourceProduction_Aspire) ? UPlayerGuildDominionData.AspireMana
        : 0;

    /// <summary>
    /// Product stops at the first role that fits, in the order life, wisdom, aspire, so a row with
    /// two such roles yields one mana.
    /// </summary>
    public static bool Produces(this UTable_DominionTile row) => row.Product() != 0;

    public static GUILD_DOMINION_KEEP_TYPE Keeps(this UTable_DominionItem row) => (GUILD_DOMINION_KEEP_TYPE)row.keep_type;

    // --- texts and pictures ---

    public static string Text(int id) => Tables.GetGameStringTableText(id);

    /// <summary>
    /// Values that the text has no place for are ignored, but a place without a value throws a
    /// FormatException.
    /// </summary>
    public static string Text(int id, params object[] values) => string.Format(Text(id), values);

    public static void Toast(GameText text) => UISystemDialog.ShowSlideMessage(text);

    /// <summary>Tells the player the reason, if there is one.</summary>
    public static bool IsRefused(int? reason)
    {
        // A reason is shown and gives true, so callers stop; null gives false without a message.
        if (reason is { } text)
            Toast(text);
        return reason != null;
    }

    public static string Level(this UTable_DominionTile row) => $"Lv.{row.tile_lv:N0}";

    public static string LevelAndName(this UTable_DominionTile row) => $"{row.Level()} {Text(row.ui_string)}";

    /// <summary>
    /// All three role values are passed, and the table's text picks those it needs by their number.
    /// </summary>
    public static string Effect(this UTable_DominionTile row) =>
        Text(row.note_ui_string, row.role_01_value, row.role_02_value, row.role_03_value);

    public static string Effect(this UTable_DominionItem row) =>
        Text(row.note_ui_string, row.role_01_value, row.role_02_value, row.role_03_value);

    /// <summary>The sprite is hidden when there is no such image.</summary>
    public static void ShowImage(this Sprite sprite, int image)
    {
        var row = Tables.GetGameImgTable(image);
        sprite.Object.SetActive(row != null);
        row?.SettingSpriteImg(sprite);
    }

    public static void ShowPortrait(
        TextureWidget portrait,
        Sprite style,
        Label level,
        int unitId,
        int unitLevel,
        _COSTUME_INFO costume
    )
    {
        // A costume counts only while its ShowYn is set; otherwise 0 is passed in its place.
        portrait.Picture = UGameStatices.GetUnitTexture(unitId, costume.ShowYn != 0 ? costume.CostumeId : 0);
        var unit = Tables.GetUnitTable(unitId);
        // An unknown unit loses its style icon, but the level is still written.
        style.Object.SetActive(unit != null);
        unit?.GetBattleTypeIcon(style);
        level.Text = $"Lv.{unitLevel}";
    }

    // --- lists ---

    /// <summary>Shows a row for each entry. Rows are made as they are needed, and used again by their position.</summary>
    public static void FillRows<TRow, TEntry>(
        this List<TRow> rows,
        Grid grid,
        SceneObject template,
        IEnumerable<TEntry> entries,
        Action<TRow, TEntry> fill,
        string nameFormat = "000"
    )
        where TRow : Component
    {
        // Counts the entries shown so far and is also the position of the next row.
        var count = 0;
        foreach (var entry in entries)
        {
            // With two rows and three entries the third row is made here. If the next call has one
            // entry, rows two and three are hidden and kept.
            if (count == rows.Count)
            {
                // If no row can be made, this entry is skipped and the count stays, so the next
                // entry tries the same position.
                if (UGameStatices.AddWidgetChild<TRow>(grid.Object, template) is not { } made)
                    continue;
                made.Name = count.ToString(nameFormat);
                rows.Add(made);
            }
            // A row used again may have been hidden as a spare by an earlier call.
            rows[count].Object.SetActive(true);
            fill(rows[count++], entry);
        }
        foreach (var spare in rows.Skip(count))
            spare.Object.SetActive(false);
        // Comes last, when it is settled which rows are visible.
        grid.Reposition();
    }

    public static void DestroyRows<TRow>(this List<TRow> rows)
        where TRow : Component
    {
        // Rows may already have gone with their parent, and those must not be touched.
        foreach (var row in rows.Where(row => row.Lives()))
        {
            // Hidden first, so the row is out of sight whenever the destruction takes effect.
            row.Object.SetActive(false);
            World.Destroy(row.Object);
        }
        // The list must not keep destroyed rows, since FillRows would use them again by position.
        rows.Clear();
    }
}
