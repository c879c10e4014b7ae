using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ToolTipCtrl;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Units;

/// <summary>
/// One thing that the player gets: an item, pieces of a hero, a hero or an orb, with its amount. A press names it. The template
/// ui/reward has all four forms.
/// </summary>
public sealed class UIItemStatInform : UIBaseCtrl
{
    /// <summary>The type of the items that are pieces of a hero.</summary>
    const int HeroPiece = 10;

    /// <summary>One for each form; one of them is shown.</summary>
    public SceneObject itemRoot,
        unitRoot,
        unitPieceRoot,
        orbRoot;
    public Sprite itemSprite;
    public TextureWidget unitTexture,
        unitPieceTexture;
    public Sprite unitBattleTypeSprite,
        unitGradeSprite,
        unitPieceBattleTypeSprite,
        unitPieceGradeSprite;
    public Sprite orbOutsideSprite,
        orbInsideSprite,
        orbGradeSprite;

    /// <summary>All three names may be the same label.</summary>
    public Label? itemName,
        unitName,
        orbName,
        itemCountValue;
    public GRADE_WIDTH_TYPE gradeWidthType;
    public ToolTipSender? toolTipSender;

    /// <summary>Where the tooltip stands, counted from the card. At 0 it points at the card.</summary>
    public Vector3 addTooltipPosition;

    /// <summary>What the tables don't know leaves the card empty.</summary>
    public void SetItemStat(eTableType type, int inTableID, int inItemCount)
    {
        Init();
        switch (type)
        {
            case eTableType.ITEM when Tables.GetItemTable(inTableID) is { } item:
                SetItem(item, inItemCount);
                break;
            case eTableType.UNIT when Tables.GetUnitTable(inTableID) is { } unit:
                SetUnit(unit);
                break;
            case eTableType.ORB when Tables.GetOrbTable(inTableID) is { } orb:
                SetOrb(orb);
                break;
        }
    }

    public void Init()
    {
        foreach (var root in (SceneObject[])[itemRoot, unitRoot, unitPieceRoot, orbRoot])
            root.SetActive(false);
        unitTexture.Picture = null;
        unitPieceTexture.Picture = null;
        foreach (var label in (Label?[])[itemName, unitName, orbName, itemCountValue])
            Write(label, "");
    }

    void SetItem(UTable_Item item, int count)
    {
        if (Tables.GetGameImgTable(item.icon_id) is not { } icon)
            return;
        if ((eItemType)item.type == eItemType.COSTUME)
        {
            // Its picture is a portrait, as a hero's.
            unitTexture.Picture = icon.GetImgTexture();
            unitBattleTypeSprite.Source = default;
            UGameStatices.SetUnitGradeNormal(0, unitGradeSprite, gradeWidthType);
            unitRoot.SetActive(true);
        }
        else if (item.type != HeroPiece)
        {
            icon.SettingSpriteImg(itemSprite);
            itemRoot.SetActive(true);
        }
        else if (Tables.GetUnitTable(Tables.GetItemCombineTable(item.id)?.combine_item_id ?? 0) is { } unit)
        {
            unit.GetBattleTypeIcon(unitPieceBattleTypeSprite);
            UGameStatices.SetUnitGradeNormal(unit.grade, unitPieceGradeSprite, GRADE_WIDTH_TYPE.Small);
            unitPieceTexture.Picture = icon.GetImgTexture();
            unitPieceRoot.SetActive(true);
        }
        else
            return;
        Write(itemName, item.GetItemName());
        if (count > 1)
            Write(itemCountValue, $"x {count:N0}");
        SetToolTip(TOOLTIP_TYPE.ItemTable, item.id);
    }

    void SetUnit(UTable_Unit unit)
    {
        unit.GetBattleTypeIcon(unitBattleTypeSprite);
        UGameStatices.SetUnitGradeNormal(unit.grade, unitGradeSprite, gradeWidthType);
        unitTexture.Picture = unit.GetUnitIconTexture();
        Write(unitName, unit.GetUnitName());
        unitRoot.SetActive(true);
        SetToolTip(TOOLTIP_TYPE.Unit, unit.id);
    }

    void SetOrb(UTable_OrbTable orb)
    {
        orb.SetOrbAndEmblemImg(orbInsideSprite, orbOutsideSprite, orbGradeSprite);
        Write(orbName, orb.GetOrbName(0));
        orbRoot.SetActive(true);
        SetToolTip(TOOLTIP_TYPE.Orb, orb.id);
    }

    void SetToolTip(TOOLTIP_TYPE type, int id)
    {
        if (toolTipSender is not { } tip)
            return;
        tip.toolTipID = id;
        tip.toolTipType = type;
        tip.showType = SHOW_TYPE.OnlyTitle;
        if (addTooltipPosition != Vector3.Zero)
            tip.originalPos = GetRootInLocalPosition(tip.Object) + addTooltipPosition;
        tip.toolTipBtn.Clicked.Set(tip.OnBtnToolTip);
    }
}
