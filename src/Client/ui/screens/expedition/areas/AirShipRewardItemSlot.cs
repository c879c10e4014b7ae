/*
 * Draws one reward of an exploration: its icon, its count and, for an area card, its grade in
 * stars. MakeSlot fills a place from a reward, while SetBgRoot(true) turns it into an empty,
 * crossed-out one. The icon's zone depends on the reward's table and the item's type.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Expedition.ExpeditionCards;

namespace Kestrin.Client.Expedition;

/// <summary>Something that a team finds in an area, or an empty place.</summary>
public sealed class AirShipRewardItemSlot : ExpeditionSlotBase
{
    /// <summary>
    /// The order is that of itemZone, since the values are used as its indexes.
    /// </summary>
    public enum ITEM_TYPE
    {
        Item,
        Orb,
        Piece,
    }

    public Sprite iconSprite,
        orbIconSprite,
        orbCategorySprite,
        gradeStartSprite,
        orbGradeSprite;
    public TextureWidget unitPieceTexture;

    /// <summary>By <see cref="ITEM_TYPE"/>.</summary>
    public SceneObject[] itemZone;
    public SceneObject xMark,
        bgRoot,
        itemRoot;
    public Label countLabel;

    int rewardCount;

    public override void MakeSlot(object data)
    {
        var reward = (_EXPEDITION_EXPLORE_REWARD)data;
        gradeStartSprite.Object.SetActive(false);
        // SetPlusCount adds to the count, so a reused cell must start from zero.
        rewardCount = 0;
        SetPlusCount(reward.ItemQty);
        SetIcon(reward);
        itemRoot.SetActive(true);
        bgRoot.SetActive(true);
        xMark.SetActive(false);
    }

    void SetIcon(_EXPEDITION_EXPLORE_REWARD reward)
    {
        // No zone has the index -1, so all are hidden. They stay so when the reward is of another
        // table or its item is unknown.
        ShowOnly(itemZone, -1);
        if (reward.ItemTableType == eTableType.ORB)
        {
            ShowOnly(itemZone, (int)ITEM_TYPE.Orb);
            Tables.GetOrbTable(reward.ItemId)?.SetOrbAndEmblemImg(orbIconSprite, orbCategorySprite, orbGradeSprite);
        }
        // Orbs leave here as well, having been drawn above.
        if (reward.ItemTableType != eTableType.ITEM || Tables.GetItemTable(reward.ItemId) is not { } item)
            return;
        var isPiece = item.type == (int)eItemType.UNIT_PIECE;
        ShowOnly(itemZone, (int)(isPiece ? ITEM_TYPE.Piece : ITEM_TYPE.Item));
        if (isPiece)
            unitPieceTexture.Picture = Tables.GetGameImgTable(item.icon_id)?.GetImgTexture();
        else
            item.SetItemIcon(iconSprite);
        // An item that is an area card shares its id with the area's table row, which gives the
        // grade.
        if (item.type == (int)eItemType.EXPLORE_CARD && Tables.GetExpeditionExploreTable(item.id) is { } area)
        {
            gradeStartSprite.Object.SetActive(true);
            ShowStars(gradeStartSprite, area.card_grade);
        }
    }

    /// <summary>
    /// Passing false changes nothing; MakeSlot is what brings the filled look back.
    /// </summary>
    public void SetBgRoot(bool isEmpty)
    {
        if (!isEmpty)
            return;
        itemRoot.SetActive(false);
        bgRoot.SetActive(true);
        xMark.SetActive(true);
    }

    /// <summary>
    /// Adds to what the slot shows: 3 and then 2 give x5.
    /// </summary>
    public void SetPlusCount(int amount)
    {
        rewardCount += amount;
        countLabel.Text = $"x{rewardCount:N0}";
    }
}
