using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Expedition.ExpeditionCards;

namespace Kestrin.Client.Expedition;

/// <summary>A panel of an area.</summary>
public sealed class ExpeditionPlacePoint : UIBaseCtrl
{
    const float PopTime = 0.25f;
    const float PopScale = 1.12f;

    public Sprite panelSprite,
        rewardIconSprite;
    public TextureWidget pieceTexture;
    public Label rewardCountLabel,
        movePowerLabel,
        startAndEndLabel;
    public SceneObject movePowerRoot,
        selectPanelMark,
        rewardRoot,
        itemTypeRoot,
        pieceItemTypeRoot;

    public int placeIdx { get; set; }
    public _EXPEDITION_PANEL placeData { get; private set; } = new();

    /// <summary>An unknown type blocks the way.</summary>
    public ePanelType Type =>
        placeData.Type is >= ePanelType.BEGIN and <= ePanelType.ITEM ? placeData.Type : ePanelType.DISABLE_MOVE;

    public void MakeSlot(_EXPEDITION_PANEL panel)
    {
        placeData = panel;
        selectPanelMark.SetActive(false);
        if (Tables.GetExpeditionVoyagePanelTable((int)Type) is { } look)
            Tables.GetGameImgTable(look.icon_id)?.SettingSpriteImg(panelSprite);
        SetRewardIcon();
        var gives = Type == ePanelType.CURE_ACTION_POINT;
        movePowerLabel.Text = $"{(gives ? "+" : "−")}{panel.ActionPoint}";
        movePowerLabel.Color = gives ? Palette.Gain : Palette.Parchment;
        movePowerRoot.SetActive(Type is not (ePanelType.BEGIN or ePanelType.DISABLE_MOVE));
        startAndEndLabel.Object.SetActive(Type is ePanelType.BEGIN or ePanelType.END);
        startAndEndLabel.Text = Say(Type == ePanelType.BEGIN ? TextKey.START : TextKey.END);
    }

    void SetRewardIcon()
    {
        var item = Type == ePanelType.ITEM ? Tables.GetItemTable(placeData.ItemId) : null;
        rewardRoot.SetActive(item != null);
        if (item == null)
            return;
        var isPiece = item.type == (int)eItemType.UNIT_PIECE;
        pieceItemTypeRoot.SetActive(isPiece);
        itemTypeRoot.SetActive(!isPiece);
        if (isPiece)
            pieceTexture.Picture = Tables.GetGameImgTable(item.icon_id)?.GetImgTexture();
        else
            item.SetItemIcon(rewardIconSprite);
        rewardCountLabel.Text = $"x{placeData.ItemQty:N0}";
    }

    public void SetPanelAnimation()
    {
        selectPanelMark.SetActive(true);
        RestartTask(nameof(Pop));
    }

    IEnumerator Pop()
    {
        TweenScale.Begin(Object, PopTime, new Vector3(PopScale, PopScale, 1)).Method = TweenMethod.EaseIn;
        yield return Wait.Seconds(PopTime);
        TweenScale.Begin(Object, PopTime, Vector3.One).Method = TweenMethod.EaseInOut;
    }
}
