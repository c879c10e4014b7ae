/*
 * Lets the player spend stamina to collect a building's yield. OpenWindow and Follow both draw
 * through Show, which also stores the tile that OnBtnReap will send. A successful answer updates
 * the balance, passes the tile on to the channel and closes the popup.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Dominion.Field;

/// <summary>Collects what a building has produced.</summary>
public sealed class ReapCtrl : FieldPopup
{
    public Sprite iconSprite;
    public Label nameLabel,
        descLabel,
        costLabel;

    /// <summary>
    /// The tile as last drawn. Follow compares news with its place and its ResourceDateTime.
    /// </summary>
    GUILD_DOMINATION_MAP mapData = new();

    static int Cost => Tables.GetGuildTableValue(GUILD_VALUE.DOMINION_STAMINA_COST_REAP);

    public void OpenWindow(GUILD_DOMINATION_MAP tile)
    {
        if (Tables.GetDominionTileTable(tile.TileId) is not { } row)
            return;
        Open();
        Show(tile, row);
    }

    void Show(GUILD_DOMINATION_MAP tile, UTable_DominionTile row)
    {
        mapData = tile;
        iconSprite.ShowImage(row.resource_icon_id);
        nameLabel.Text = row.LevelAndName();
        descLabel.Text = row.Effect();
        ManaCosts.ShowPrice(costLabel, Cost, Stamina);
    }

    public override void Follow(GUILD_DOMINATION_MAP tile)
    {
        if (!mapData.IsAt(tile))
            return;
        // A later ResourceDateTime than the one on show ends the offer, as does the loss of the
        // tile. With an equal or earlier time the popup stays and is redrawn, for example when the
        // building has gained a level.
        if (!IsOurs(tile.GuildNo) || tile.ResourceDateTime > mapData.ResourceDateTime)
            CloseWindow();
        else if (Tables.GetDominionTileTable(tile.TileId) is { } row)
            Show(tile, row);
    }

    public void OnBtnReap()
    {
        // Stamina equal to the cost is enough: with a cost of 5, a player with 5 may reap and one
        // with 4 gets the toast.
        if (Stamina < Cost)
            Toast(TextKey.Resource_Is_Short_To_Reap);
        else
            Ask<GuildDominationCollectResourceRes>(
                (success, failure) =>
                    Server.Req_GuildDominationCollectResource(success, failure, mapData.TileId, Target(mapData.Y, mapData.X)),
                Res_GuildDominationCollectResource_Success
            );
    }

    void Res_GuildDominationCollectResource_Success(GuildDominationCollectResourceRes collected)
    {
        TakeBalance(collected.DominationUser, collected.Stamina);
        Channel?.REQ_PROTOCOL_GUILD_DOMINATION_COLLECT_RESOURCE(collected.TargetMap);
        CloseWindow();
    }
}
