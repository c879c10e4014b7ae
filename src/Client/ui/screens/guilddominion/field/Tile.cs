/*
 * Draws a map tile from its server record and its table row, and handles taps on it. MakeTile ties
 * it to the field and must come before taps can work; SetTile redraws it for each new record, and
 * UpdateMarking changes the marking alone. Two tasks run on from SetTile, one waiting for the
 * harvest and one following battle, protection and guards, and the next SetTile stops them.
 * OnBtnSelect acts by the field's SelectType: open the tile, mark it, or aim an item at it.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Dominion.Field;

/// <summary>One hexagon of the map: it draws its record, and turns a tap into what the field is choosing a tile for.</summary>
public sealed class Tile : UIBaseCtrl
{
    /// <summary>
    /// The values index buildingSprites, so their order must match that array.
    /// </summary>
    public enum BUILDING_TYPE
    {
        /// <summary>The icon that the table names.</summary>
        None,
        Base,
        Mana,
        Temple,
    }

    /// <summary>Rows of the image table.</summary>
    const int OwnBaseImage = 75741,
        OtherBaseImage = 75742,
        FirstTempleImage = 75761,
        AttackMarkImage = 75705,
        DefenseMarkImage = 75706,
        ProtectionImage = 75711,
        DefendedImage = 75715;

    /// <summary>Widths of the plate for an attacker's name, for symbol and countdown, and for symbol and number.</summary>
    const int NamePlate = 92,
        CountdownPlate = 96,
        GuardsPlate = 56;

    /// <summary>From the plate's end to the middle of its symbol, and what the rim adds.</summary>
    const int PlateMargin = 18,
        PlateRim = 4;

    public SceneObject buildingRoot,
        reapRoot,
        statusRoot,
        battleMarkRoot,
        markingRoot,
        shieldRoot,
        cliff;

    /// <summary>The guild can attack here now.</summary>
    public SceneObject openMark;

    /// <summary>The glow of an own base, and of any other.</summary>
    public SceneObject[] baseStateEffect;

    /// <summary>Rocks, grass, trees and hills, by <see cref="GUILD_DOMINION_TILE_TYPE"/>.</summary>
    public SceneObject?[] scenery;

    /// <summary>Meadows take turns with these.</summary>
    public string[] grassSprites;

    public Sprite landSprite,
        sortColorSprite,
        statusSprite,
        reapSprite,
        grass,
        battleMarkSprite,
        markingSprite,
        markingColorSprite;

    /// <summary>By <see cref="BUILDING_TYPE"/>.</summary>
    public Sprite[] buildingSprites;

    /// <summary>The rim and the ground of the plate with symbol and text.</summary>
    public Sprite[] statusColorSprites;
    public Label statusLabel,
        markingLabel;

    /// <summary>By <see cref="GUILD_DOMINION_COLOR_TYPE"/>.</summary>
    public string[] sortSpriteNames;
    public Color[] sortColors,
        buildingColors,
        status1Colors,
        status2Colors,
        battleMarkColors;

    /// <summary>Attack, defence.</summary>
    public Color[] markingColors;

    /// <summary>Who attacks: only the first record of a battle names them.</summary>
    long tempGuildNo;
    /// <summary>
    /// Kept beyond a single record, because later records of the same battle carry another message
    /// type and would lose the name.
    /// </summary>
    string tempUserName = "";

    /// <summary>
    /// Null before MakeTile and after OnDisabled; a tap does nothing then.
    /// </summary>
    MainCtrl? mainCtrl;

    public GUILD_DOMINATION_MAP MapData { get; private set; } = new();
    /// <summary>
    /// Null if the table has no row for the tile's id. IsBase and CanAttack then answer false.
    /// </summary>
    public UTable_DominionTile? DominionTileTable { get; private set; }

    public bool IsPlayerSort() => IsOurs(MapData.GuildNo);

    public bool IsBase() => DominionTileTable?.Kind() is GUILD_DOMINION_TILE_TYPE.StartingBase or GUILD_DOMINION_TILE_TYPE.Base;

    public bool CanAttack() => DominionTileTable is { function_attack: not 0 };

    public void MakeTile(MainCtrl field, GUILD_DOMINATION_MAP mapData)
    {
        mainCtrl = field;
        SetTile(mapData);
    }

    public void SetTile(GUILD_DOMINATION_MAP mapData)
    {
        MapData = mapData;
        DominionTileTable = Tables.GetDominionTileTable(mapData.TileId);
        if (DominionTileTable is not { } row)
            return;
        // Tasks of the former record would otherwise go on writing their countdown to the label or
        // show a harvest that no longer applies.
        StopAllTasks();
        landSprite.ShowImage(row.resource_tile_id);
        sortColorSprite.SpriteName = sortSpriteNames.Of(mapData.GuildNo);
        sortColorSprite.Color = sortColors.Of(mapData.GuildNo);
        // The position in the array is the tile type, so at most one piece of scenery stands.
        // Types without scenery have a null entry.
        foreach (var (kind, standing) in scenery.Index())
            standing?.SetActive(kind == row.tile_type);
        // Spreads the sprites by position, so a tile keeps its look at every redraw. With three
        // sprites, X 2 and Y 3 give 7, and 7 % 3 picks index 1. The array must not be empty.
        grass.SpriteName = grassSprites[(mapData.X * 2 + mapData.Y) % grassSprites.Length];
        SetBuilding(row);
        // Hidden until the task finds the harvest due, so a mark from the former record doesn't
        // linger.
        reapRoot.SetActive(false);
        reapSprite.ShowImage(Tables.GetItemTable(row.Product())?.icon_id ?? 0);
        // Harvests concern the own guild's producing tiles only; other tiles keep the mark hidden.
        if (IsPlayerSort() && row.Produces())
            StartTask(Cor_CheckReapRemainTime());
        StartTask(Cor_CheckStatusRemainTime());
        SetMarking();
        // The two glows exclude each other, and both are off on a tile that isn't a base.
        baseStateEffect[0].SetActive(IsBase() && IsPlayerSort());
        baseStateEffect[1].SetActive(IsBase() && !IsPlayerSort());
    }

    void SetBuilding(UTable_DominionTile row)
    {
        buildingRoot.SetActive(row.resource_icon_id != 0);
        var house = IsPlayerSort() ? OwnBaseImage : OtherBaseImage;
        // Temple images follow the order of the enum: Temple_Dmg gives 75761, the kind after it
        // 75762. The result has a meaning only for temples, which is checked where it is used.
        var temple = FirstTempleImage + row.Kind() - GUILD_DOMINION_TILE_TYPE.Temple_Dmg;
        // A range test on the enum, so a new producer has to be placed between Farm and StonePit.
        var isProducer = row.Kind() is >= GUILD_DOMINION_TILE_TYPE.Farm and <= GUILD_DOMINION_TILE_TYPE.StonePit;
        Part(BUILDING_TYPE.None).ShowImage(row.resource_icon_id);
        // A base that belongs to no guild gets image 0 instead of a house.
        Part(BUILDING_TYPE.Base).ShowImage(IsBase() && MapData.GuildNo != 0 ? house : 0);
        Part(BUILDING_TYPE.Mana).Object.SetActive(isProducer);
        Part(BUILDING_TYPE.Mana).Color = buildingColors.Of(MapData.GuildNo).WithAlpha(0.45f);
        Part(BUILDING_TYPE.Temple).ShowImage(row.IsTemple() ? (int)temple : 0);
        Part(BUILDING_TYPE.Temple).Color = buildingColors.Of(MapData.GuildNo);

        Sprite Part(BUILDING_TYPE type) => buildingSprites[(int)type];
    }

    IEnumerator Cor_CheckReapRemainTime()
    {
        yield return CountDownTo(MapData.HarvestTime());
        // Stays on until the next SetTile hides it.
        reapRoot.SetActive(true);
    }

    IEnumerator Cor_CheckStatusRemainTime()
    {
        var isBattle = MapData.LocationState == eGuildDominationLocationState.Battle;
        var isProtected = MapData.LocationState == eGuildDominationLocationState.Protection;
        battleMarkRoot.SetActive(isBattle);
        shieldRoot.SetActive(isProtected);
        // A battle has no countdown here, so the task ends; the next record starts it again.
        if (isBattle)
        {
            ShowBattle();
            yield break;
        }
        if (isProtected)
        {
            // The text starts empty because the countdown below fills it in.
            ShowStatus(ProtectionImage, MapData.GuildNo, "", CountdownPlate);
            yield return CountDownTo(MapData.EndItemTime, left => statusLabel.Text = MinutesAndSeconds(left));
            // When the protection runs out, no new record is needed: the shield goes, the field
            // shows its open tiles anew, and the task goes on to the guards below.
            shieldRoot.SetActive(false);
            mainCtrl?.ShowOpenTiles();
        }
        if (MapData.ListTeam.Count > 0)
            ShowStatus(DefendedImage, MapData.GuildNo, $"{MapData.TeamCount():N0}", GuardsPlate);
        else
            statusRoot.SetActive(false);
    }

    void ShowBattle()
    {
        // Only an attack record names the attacker. Others leave the remembered name and guild as
        // they are.
        if (MapData.MessageType == eDominationMessageType.Attack)
        {
            tempUserName = MapData.EventUserName;
            tempGuildNo = MapData.EventGuildNo;
        }
        battleMarkSprite.Color = battleMarkColors.Of(tempGuildNo);
        ShowStatus(0, tempGuildNo, tempUserName, NamePlate);
        // Overrides ShowStatus, which has just switched the plate on: without a known attacker
        // there is nothing to write on it.
        statusRoot.SetActive(tempUserName != "");
    }

    /// <param name="image">0 for no symbol.</param>
    void ShowStatus(int image, long guildNo, string text, int width)
    {
        statusRoot.SetActive(true);
        statusSprite.ShowImage(image);
        // Measured from the plate's middle, this puts the symbol 18 from the left end: a width of
        // 56 gives 18 - 28 = -10, a width of 96 gives -30.
        statusSprite.Transform.LocalPosition = new Vector3(PlateMargin - width / 2f, 0, 0);
        statusLabel.Text = text;
        // The text moves 9 to the right to make room for a symbol, and stays in the middle without
        // one.
        statusLabel.Transform.LocalPosition = new Vector3(image == 0 ? 0 : PlateMargin / 2f, 0, 0);
        statusColorSprites[0].Color = status1Colors.Of(guildNo);
        // The rim is the wider sprite behind the ground: 60 for a plate of 56.
        statusColorSprites[0].Width = width + PlateRim;
        statusColorSprites[1].Color = status2Colors.Of(guildNo);
        statusColorSprites[1].Width = width;
    }

    void SetMarking()
    {
        markingRoot.SetActive(MapData.Marking != eGuildDominationMarking.None);
        var (image, color) = MapData.Marking switch
        {
            eGuildDominationMarking.Attack => (AttackMarkImage, markingColors[0]),
            eGuildDominationMarking.Defense => (DefenseMarkImage, markingColors[1]),
            _ => (0, default),
        };
        markingSprite.ShowImage(image);
        // Without a marking this picks the defence sprite, which doesn't show because markingRoot
        // is off.
        markingColorSprite.SpriteName = MapData.Marking == eGuildDominationMarking.Attack ? "mark-attack" : "mark-defence";
        markingColorSprite.Color = color;
        markingLabel.Text = MapData.Marking == eGuildDominationMarking.None ? "" : $"{(int)MapData.MarkingNumber:N0}";
    }

    public void UpdateMarking(PROTOCOL_GUILD_DOMINATION_MAP_MARKING_RES res)
    {
        // The message can concern another guild or another map, and must not touch this tile then.
        if (!IsOurs(res.GuildNo) || res.MapKey != War.mapKey)
            return;
        // Written to the record as well as drawn, so that later readers of MapData find the new
        // marking.
        MapData.Marking = res.Marking;
        MapData.MarkingNumber = res.MarkingNumber;
        SetMarking();
    }

    public void OnBtnSelect()
    {
        if (mainCtrl is not { } field || DominionTileTable is not { } row)
            return;
        switch (field.SelectType)
        {
            case SELECT_TYPE.None:
                Open(field);
                break;
            case SELECT_TYPE.Marking_Attack or SELECT_TYPE.Marking_Defense:
                // Sent before the selection is reset, because the message takes its type and
                // number from the selection. One marking ends the mode.
                MarkingCtrl.Send(eGuildDominationMarkingAction.Enter, field.SelectType, field.SelectValue, MapData);
                field.SetSelect(SELECT_TYPE.None, 0);
                break;
            // The remaining types aim an item. The popup asks for confirmation, and the selection
            // stays as it is.
            default:
                if (!IsRefused(ObstacleToItem(field, row)))
                    field.popupCtrl.OpenWindow(PopupCtrl.TYPE.ItemConfirm, MapData.Y, MapData.X);
                break;
        }
    }

    void Open(MainCtrl field)
    {
        // A tile that can't be attacked answers with a toast, even while a panel is open.
        // Otherwise an open panel swallows the tap.
        if (!CanAttack())
            Toast(TextKey.GuildWarMsg_00);
        else if (!field.tileInfoCtrl.IsActive() && !field.teamCtrl.IsActive())
        {
            UGameStatices.Play2DSound(USoundDefine.ESoundID.GuildDominion_Touch_Sort);
            field.SwapView(VIEW_TYPE.TileInfo, MapData);
        }
    }

    /// <summary>A meteor may not fall within two steps of a base.</summary>
    int? ObstacleToItem(MainCtrl field, UTable_DominionTile row)
    {
        if (row.function_item == 0)
            return TextKey.Use_Item_Fail_Cannot_Use;
        var isMeteor = field.itemCtrl.Item?.HasRoleType(GUILD_DOMINION_ROLE_TYPE.Meteor) == true;
        // Takes each neighbour and the neighbours of that neighbour, which covers two steps and
        // comes back to the tile itself. Duplicates do no harm to Any, and the query runs only for
        // a meteor.
        var nearby = field.GetNearbyTiles(MapData).SelectMany(tile => field.GetNearbyTiles(tile.MapData).Append(tile));
        return isMeteor && nearby.Any(tile => tile.IsBase()) ? TextKey.Item_Fail_Has_Nearby_Base : null;
    }

    public override void OnDisabled()
    {
        // Cuts the tile off from the field. It needs MakeTile again before use, since SetTile
        // alone doesn't restore mainCtrl.
        mainCtrl = null;
        DominionTileTable = null;
    }
}
