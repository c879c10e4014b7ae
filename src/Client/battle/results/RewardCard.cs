/*
 * Fills one card from a reward and the game's tables. Show switches all parts off, then chooses by
 * the reward's table type which method fills and switches on the parts it needs. ShowOrb, ShowHero
 * and ShowItem return before they switch anything on if a row they need is missing. Event money
 * alone can change after Show has returned, when a callback swaps the table's icon for the event's
 * picture.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>One reward of a stage: an orb, a hero or an item. What the tables lack stays hidden.</summary>
public sealed class RewardCard : Component
{
    public SceneObject orb_IconRoot,
        item_IconRoot,
        item_UnitPieceRoot,
        unit_IconRoot;
    public Sprite orbIcon,
        orbTypeIcon,
        orbGrade,
        itemIcon,
        unitGrade;
    public TextureWidget itemIconTexture,
        itemUnitPieceIcon,
        unitIcon;
    /// <summary>
    /// May be absent. The hero's name is written to itemName as well.
    /// </summary>
    public Label? unitName;

    /// <summary>Describes heroes, too.</summary>
    public SceneObject item_DescRoot;
    /// <summary>
    /// Name and description are shared by items, heroes and orbs in the mail, so whichever method
    /// writes last decides the text.
    /// </summary>
    public Label itemName,
        itemDesc,
        itemAmount;

    public SceneObject orb_DescRoot;
    public Label orbName,
        orbOptionName1,
        orbOptionValue1,
        orbOptionName2,
        orbOptionValue2;

    public void Show(_REWARD_ITEM reward)
    {
        Object.SetActive(true);
        // A card can be filled more than once, so every part goes off first. If no case below
        // matches, the card's object is active but all these parts stay hidden.
        SceneObject[] parts = [orb_IconRoot, item_IconRoot, item_UnitPieceRoot, unit_IconRoot, item_DescRoot, orb_DescRoot];
        foreach (var part in parts)
            part.SetActive(false);
        // Only ShowItem writes this label, and not for each item, so an old amount would otherwise
        // remain.
        itemAmount.Text = "";
        switch (reward.TableType)
        {
            // A missing row fails the guard, and the switch then ends without showing anything.
            case eTableType.ORB when Tables.GetOrbTable(reward.ItemID) is { } orb:
                // An orb in the mail has no number to find it by in the account, so its card gives
                // the name and a notice instead of its options.
                if (IsInMail(reward))
                    ShowOrbInMail(orb);
                else
                    ShowOrb(orb, Player.netPlayerData.FindOrbData(reward.ItemNo));
                break;
            case eTableType.UNIT when Tables.GetUnitTable(reward.ItemID) is { } unit:
                ShowHero(unit);
                // Has to follow ShowHero, which writes the hero's note into the same label.
                if (IsInMail(reward))
                    itemDesc.Text = Tables.GetGameStringTableText(TextKey.NoRoomSoItIsInTheMail);
                break;
            case eTableType.ITEM when Tables.GetItemTable(reward.ItemID) is { } item:
                ShowItem(item, reward.ItemQty);
                break;
        }
    }

    /// <summary>An orb or hero that finds no room is sent by mail, and has no number until it is taken from there.</summary>
    static bool IsInMail(_REWARD_ITEM reward) => reward.ItemNo == 0;

    void ShowOrbInMail(UTable_OrbTable row)
    {
        row.SetOrbAndEmblemImg(orbIcon, orbTypeIcon, orbGrade);
        itemName.Text = row.GetOrbName(0);
        itemDesc.Text = Tables.GetGameStringTableText(TextKey.NoRoomSoItIsInTheMail);
        orb_IconRoot.SetActive(true);
        item_DescRoot.SetActive(true);
    }

    void ShowOrb(UTable_OrbTable row, UNetworkOrbData? orb)
    {
        if (orb == null || row.GetAbilityTable() is not { } ability)
            return;
        // The sign is dropped for the lookup, so -12 and 12 both find row 12. An ID of 0 means no
        // prefix and leaves the second option blank, while any other ID without a row keeps the
        // whole orb hidden.
        var prefixID = Math.Abs(orb.itemAddAbilityID[0]);
        var prefix = Tables.GetOrbPrefixTable(prefixID);
        if (prefixID != 0 && prefix == null)
            return;
        row.SetOrbAndEmblemImg(orbIcon, orbTypeIcon, orbGrade);
        orbName.Text = row.GetOrbName(0);
        orbOptionName1.Text = Tables.GetGameStringTableText(ability.ui_string);
        orbOptionValue1.Text = $"+{ability.GetBasicValueString()}";
        orbOptionName2.Text = prefix == null ? "" : Tables.GetGameStringTableText(prefix.ui_string);
        orbOptionValue2.Text = prefix == null ? "" : $"+{prefix.GetBasicValueString()}";
        orb_IconRoot.SetActive(true);
        orb_DescRoot.SetActive(true);
    }

    void ShowHero(UTable_Unit unit)
    {
        if (Tables.GetGameImgTable(unit.icon_id) is not { } image)
            return;
        unitIcon.Picture = image.GetImgTexture();
        UGameStatices.SetUnitGradeNormal(unit.grade, unitGrade, GRADE_WIDTH_TYPE.Big);
        UGameStatices.SetUnitName(unit.id, itemName);
        UGameStatices.SetUnitName(unit.id, unitName);
        itemDesc.Text = Tables.GetGameStringTableText(unit.note_ui_string);
        unit_IconRoot.SetActive(true);
        item_DescRoot.SetActive(true);
    }

    void ShowItem(UTable_Item item, int count)
    {
        var type = (eItemType)item.type;
        var isEventMoney = type == eItemType.EVENT_MONEY;
        var image = Tables.GetGameImgTable(item.icon_id);
        // Event money may do without a table icon, since its picture can come from the event.
        // Other items need one.
        if (image == null && !isEventMoney)
            return;
        // Exactly one of the two roots is on: unit pieces have a texture widget of their own,
        // other items use the sprite.
        item_UnitPieceRoot.SetActive(type == eItemType.UNIT_PIECE);
        item_IconRoot.SetActive(type != eItemType.UNIT_PIECE);
        // Goes back to the sprite first, because an earlier reward on this card may have left the
        // event's picture showing.
        ShowEventPicture(false);
        if (type == eItemType.UNIT_PIECE)
            itemUnitPieceIcon.Picture = image?.GetImgTexture();
        else
            image?.SettingSpriteImg(itemIcon);
        // The table's icon stands in until the event's own picture has been downloaded.
        if (isEventMoney)
            Player.SetOperationEventItemTexture(itemIconTexture, () => ShowEventPicture(itemIconTexture.Picture != null));

        itemName.Text = $"{(isEventMoney ? Player.EventMoneyName : item.GetItemName())} x{count:N0}";
        itemDesc.Text = item.GetNoteString();
        // Null and empty differ here. Null leaves the description hidden although the icon is
        // shown, while an empty text shows name and note without a count.
        if (AmountOf(item) is not { } amount)
            return;
        if (amount != "")
            itemAmount.Text = $"{Tables.GetGameStringTableText(TextKey.HaveCount)} : {amount}";
        item_DescRoot.SetActive(true);
    }

    void ShowEventPicture(bool shown)
    {
        // The download may finish after the card is gone. If it brought no picture, the callback
        // passes false and the table's icon stays.
        if (!this.Lives())
            return;
        itemIconTexture.Object.SetActive(shown);
        itemIcon.Object.SetActive(!shown);
    }

    /// <summary>How many the account holds, of pieces also how many make a whole. Nothing for pieces that make none.</summary>
    static string? AmountOf(UTable_Item item)
    {
        var held = Player.netPlayerData.GetCollectItemInfoCount(item.id);
        // Materials are counted in the wallet, the other kinds in the collection. With 10 pieces
        // needed, 3 held gives "3/10" with the 3 coloured as a loss, and 12 held gives a plain
        // "12/10".
        return (eItemType)item.type switch
        {
            eItemType.MATERIAL => $"{Player.playerWallet.GetUltimateMaterialCount((EMaterial)item.id)}",
            eItemType.TICKET or eItemType.EVENT_MONEY => $"{held}",
            eItemType.DUNGEON_PIECE or eItemType.UNIT_PIECE => Tables.GetItemCombineTable(item.id)?.require_qty switch
            {
                null => null,
                var needed when held < needed => $"{Palette.Loss.Code}{held}[-]/{needed}",
                var needed => $"{held}/{needed}",
            },
            _ => "",
        };
    }
}
