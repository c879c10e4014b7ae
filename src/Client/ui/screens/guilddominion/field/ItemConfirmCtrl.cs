/*
 * Asks before a war item is used and sends its use to the server. OpenWindow keeps the tile's
 * position, while item and way of payment are read from ItemCtrl, again at the moment of
 * confirming. OnBtnConfirm checks the price and sends either one target or, for a meteor, a list
 * of tiles. Both answers update the balance, pass the target tiles to the channel and end in
 * Finish.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Dominion.Field;

/// <summary>Asks once more before an item is used. Whether it may go on its tile is for the server to say.</summary>
public sealed class ItemConfirmCtrl : FieldPopup
{
    public Sprite iconSprite;
    public Label nameLabel,
        descLabel,
        remainLabel;

    /// <summary>Both 0 for an item without a target.</summary>
    int y,
        x;

    public void OpenWindow(int tileY, int tileX)
    {
        y = tileY;
        x = tileX;
        if (mainCtrl.itemCtrl.Item is not { } item)
            return;
        Open();
        iconSprite.ShowImage(item.icon_id);
        ItemCtrl.Describe(item, nameLabel, descLabel, remainLabel);
    }

    public void OnBtnConfirm()
    {
        if (mainCtrl.itemCtrl is not { Item: { } item, CostType: var costType })
            return;
        // With rubies, price_value alone is compared; otherwise CanPay gets the item's mana costs
        // together with its cost_pay_value.
        var canPay =
            costType == ItemCtrl.COST_TYPE.Ruby
                ? Rubies >= item.price_value
                : ManaCosts.CanPay(ManaCosts.Of(item), item.cost_pay_value);
        if (IsRefused(canPay ? null : TextKey.Resource_Is_Short_To_Use_Item))
            return;
        var id = (eGuildDominationItem)item.id;
        // The number of COST_TYPE goes to the server as it is: 0 for Material, 1 for Ruby.
        var payment = (byte)costType;
        if (!item.HasRoleType(GUILD_DOMINION_ROLE_TYPE.Meteor))
            Ask<GuildDominationUseItemRes>(
                (success, failure) => Server.Req_GuildDominationUseItem(success, failure, id, payment, Target(y, x)),
                Res_GuildDominationUseItem_Success
            );
        else if (mainCtrl.FindTile(y, x) is { } middle)
        {
            // The middle comes first, then its neighbours: with four of them, five targets are
            // sent. If no tile lies at the position, nothing is sent.
            var struck = mainCtrl
                .GetNearbyTiles(middle.MapData)
                .Prepend(middle)
                .Select(tile => Target(tile.MapData.Y, tile.MapData.X));
            Ask<GuildDominationUseItemMultiMapRes>(
                (success, failure) => Server.Req_GuildDominationUseItemMultiMap(success, failure, id, payment, [.. struck]),
                used => Res_GuildDominationUseItemMultiMap_Success(used, item.id)
            );
        }
    }

    void Res_GuildDominationUseItem_Success(GuildDominationUseItemRes used)
    {
        SetRubies(used.Ruby, used.FreeRuby);
        TakeBalance(used.DominationUser, used.Stamina);
        Channel?.REQ_PROTOCOL_GUILD_DOMINATION_USE_ITEM(used.TargetMap);
        Finish();
    }

    void Res_GuildDominationUseItemMultiMap_Success(GuildDominationUseItemMultiMapRes used, int item)
    {
        SetRubies(used.Ruby, used.FreeRuby);
        TakeBalance(used.DominationUser, used.Stamina);
        Channel?.REQ_PROTOCOL_GUILD_DOMINATION_USE_MULTI_MAP_ITEM(used.ListTargetMap, item);
        Finish();
    }

    void Finish()
    {
        // Ends the aiming that OnBtnAccept of ItemCtrl began, so that the next tap on a tile does
        // not choose it for this item.
        mainCtrl.SetSelect(SELECT_TYPE.None, 0);
        CloseWindow();
    }
}
