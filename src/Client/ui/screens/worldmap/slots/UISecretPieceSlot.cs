using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.WorldMap;

/// <summary>A kind of map piece: how many the player has, and how many make a secret stage.</summary>
public sealed class UISecretPieceSlot : UIBaseCtrl
{
    /// <summary>The five pieces follow each other among the items, and so do their tooltips.</summary>
    const int FirstPiece = 100,
        LastPiece = 104,
        FirstToolTip = 25;

    public Sprite sprite_MapPieceImg;
    public Label label_MapPieceCount;

    /// <summary>The popup that owns the slot binds it.</summary>
    public Button btn_PieceSlot;
    public SceneObject object_DisableMark;
    public ToolTipSender toolTipSender;

    UTable_Item? itemTable;
    int myItemCount;

    public int MapPieceItemID => itemTable?.id ?? 0;
    public int RequireItemCount { get; private set; }

    public void SetPieceSlot(UTable_Item piece)
    {
        itemTable = piece;
        SetPieceItemInfo();
        SetSecretPieceCount();
        if (piece.id is >= FirstPiece and <= LastPiece)
            toolTipSender.toolTipID = FirstToolTip + piece.id - FirstPiece;
        toolTipSender.toolTipBtn.Clicked.Set(toolTipSender.OnBtnToolTip);
    }

    /// <param name="sprite">In place of the slot's own.</param>
    public void SetPieceItemInfo(Sprite? sprite = null) => itemTable?.SetItemIcon(sprite ?? sprite_MapPieceImg);

    public void SetSecretPieceCount()
    {
        myItemCount = Player.netPlayerData.GetCollectItemInfoCount(MapPieceItemID);
        RequireItemCount = Tables.GetItemCombineTable(MapPieceItemID)?.require_qty ?? 0;
        btn_PieceSlot.Object.SetActive(IsEnableOpen());
        object_DisableMark.SetActive(!IsEnableOpen());
        label_MapPieceCount.Text =
            $"{(IsEnableOpen() ? Palette.Unchanged : Palette.Loss).Code}{myItemCount} / {RequireItemCount}";
    }

    public bool IsEnableOpen() => myItemCount >= RequireItemCount;
}
