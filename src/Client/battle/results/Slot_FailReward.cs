/*
 * Fills a slot with the orb, hero or item that a stage's preview row names. OnSettingSlot hides
 * the four picture roots, picks a case by the row's table type, writes the shared label and
 * switches on the one root that fits. Items go through ShowItem, which separates unit pieces,
 * drawn as a texture, from the rest, drawn as a sprite.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>One thing that the stage may give, shown beside the offer of a revival.</summary>
public sealed class Slot_FailReward : Component
{
    public SceneObject itemObj,
        itemUnitPieceObj,
        orbObj,
        unitObj;
    public Sprite itemIcon,
        orbIcon,
        orbTypeIcon,
        orbGradeIcon,
        unitGradeIcon;
    public TextureWidget itemUnitPieceIcon,
        unitIcon;
    public Label desc;

    /// <summary>
    /// Null until the first call of OnSettingSlot, then the row given last, even if that call
    /// returned false.
    /// </summary>
    public UTable_StagePreview? table { get; private set; }

    /// <summary>False when the tables lack what the row names.</summary>
    public bool OnSettingSlot(UTable_StagePreview inTable)
    {
        // Clears what an earlier row has shown, since each case only switches its own root on.
        foreach (var kind in (SceneObject[])[itemObj, itemUnitPieceObj, orbObj, unitObj])
            kind.SetActive(false);
        table = inTable;
        switch ((eTableType)inTable.table_type)
        {
            case eTableType.ORB when Tables.GetOrbTable(inTable.reward_id) is { } orb:
                orb.SetOrbAndEmblemImg(orbTypeIcon, orbIcon, orbGradeIcon);
                desc.Text = orb.GetOrbName(0);
                orbObj.SetActive(true);
                return true;
            case eTableType.UNIT when Tables.GetUnitTable(inTable.reward_id) is { } unit:
                unitIcon.Picture = unit.GetUnitIconTexture();
                UGameStatices.SetUnitGradeNormal(unit.grade, unitGradeIcon, GRADE_WIDTH_TYPE.Big);
                desc.Text = Tables.GetGameStringTableText(unit.ui_string);
                unitObj.SetActive(true);
                return true;
            case eTableType.ITEM when Tables.GetItemTable(inTable.reward_id) is { } item:
                ShowItem(item);
                return true;
            default:
                // Reached by an unknown table type and also by a known one whose row is missing,
                // because the guards above then fail. The label keeps its earlier text.
                return false;
        }
    }

    void ShowItem(UTable_Item item)
    {
        desc.Text = item.GetItemName();
        if ((eItemType)item.type == eItemType.UNIT_PIECE)
        {
            // Without an image row the picture becomes null, and the slot still counts as filled.
            itemUnitPieceIcon.Picture = Tables.GetGameImgTable(item.icon_id)?.GetImgTexture();
            itemUnitPieceObj.SetActive(true);
            return;
        }
        item.SetItemIcon(itemIcon);
        itemObj.SetActive(true);
    }
}
