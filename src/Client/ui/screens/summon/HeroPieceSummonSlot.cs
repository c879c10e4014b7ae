/*
 * Fills one cell of the list of hero pieces and opens the hero's preview when the cell is held
 * down. Init stores the hero and the recipe and then calls Reset, which can be called alone when
 * only the held amount changes. The counter's colour, the animation and the answer of
 * IsInvalidPiece all rest on the same comparison of held and required pieces. A press starts a
 * named task, and a release or a drag stops it before the preview opens.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Client.Preview;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Summon;

/// <summary>The pieces of one hero. Holding the cell shows the hero.</summary>
public sealed class HeroPieceSummonSlot : UIBaseCtrl, IPress, IDrag
{
    const double HoldSeconds = 0.2;

    public Label needCountLabel,
        pieceCountLabel,
        nameLabel;
    public Sprite battleTypeSprite,
        gradeStartSprite;
    public TextureWidget heroTexture;
    public SceneObject? selectLine;
    public SceneObject enableAnimation;
    public Button summonBtn;

    public UTable_Unit unitData { get; private set; } = new();
    public _COLLECT_ITEM_INFO pieceItemInfo { get; private set; } = new();
    public UTable_ItemCombine pieceSummonData { get; private set; } = new();

    public void Init(UTable_Unit unit, _COLLECT_ITEM_INFO piece, UTable_ItemCombine combine)
    {
        unitData = unit;
        pieceSummonData = combine;
        // Comes after the two assignments, because Reset reads the name and the required amount
        // from them.
        Reset(piece);
        UGameStatices.SetUnitGrade(unit.grade, gradeStartSprite, 0, null, GRADE_WIDTH_TYPE.Small);
        heroTexture.Picture = UGameStatices.GetUnitTexture(unit.id, 0);
        unit.GetBattleTypeIcon(battleTypeSprite);
        SetViewLine(false);
        // A hero without a single piece gets a hidden cell. Reset does not touch this, so a later
        // change of the amount neither shows nor hides the cell.
        Object.SetActive(piece.Qty > 0);
    }

    public void Reset(_COLLECT_ITEM_INFO piece)
    {
        pieceItemInfo = piece;
        pieceCountLabel.Text = $"{Text(TextKey.HaveCount)} : {piece.Qty:N0} / {pieceSummonData.require_qty:N0}";
        pieceCountLabel.Color = IsEnableSummon() ? Palette.Parchment : Palette.LossLight;
        enableAnimation.SetActive(IsEnableSummon());
        needCountLabel.Text = $"{pieceSummonData.require_qty:N0}";
        nameLabel.Text = Text(unitData.ui_string);
    }

    public int GetPieceItemID() => pieceItemInfo.Id;

    public int GetPieceItemCoast() => pieceSummonData.require_cost;

    /// <summary>
    /// The exact amount is enough: of 30 required, 30 held pass and 29 do not.
    /// </summary>
    public bool IsEnableSummon() => pieceItemInfo.Qty >= pieceSummonData.require_qty;

    /// <summary>True when the summon may go ahead.</summary>
    public bool IsInvalidPiece()
    {
        // Without a valid item id the answer is no, and no message appears; too few pieces do
        // bring one.
        if (pieceItemInfo.Id <= 0)
            return false;
        if (!IsEnableSummon())
            UISystemDialog.ShowSlideMessage(TextKey.Error_NoneMaterial);
        return IsEnableSummon();
    }

    public void SetViewLine(bool isShown) => selectLine?.SetActive(isShown);

    public void OnPress(bool isPressed)
    {
        // Stops on press and release alike, so a release within the 0.2 seconds cancels the
        // preview and a new press starts the wait from zero.
        StopTask(nameof(CheckPressTime));
        if (isPressed)
            StartTask(nameof(CheckPressTime));
    }

    public void OnDrag(Vector2 delta) => StopTask(nameof(CheckPressTime));

    IEnumerator CheckPressTime()
    {
        yield return Wait.Seconds(HoldSeconds);
        OnPressBtn();
    }

    public void OnPressBtn() =>
        UIPreviewPopupManager.instance?.SetPreviewInform(UIPreviewPopupManager.EPreviewType.Unit, unitData.id);
}
