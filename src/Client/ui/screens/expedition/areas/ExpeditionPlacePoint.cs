/*
 * Draws one panel of an exploration path and plays its pop. MakeSlot takes the place's data and
 * sets picture, move power, start or end caption and reward from its type. It comes before
 * SetPanelAnimation, which lights the mark that MakeSlot puts out.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Expedition.ExpeditionCards;
using static Kestrin.Client.Expedition.ExpeditionLinePlayCtrl;
using static Kestrin.Client.Expedition.ExpeditionLinePlayCtrl.ExpeditionLinePlayPlace;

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
    /// <summary>
    /// Starts as an empty place, so it isn't null before MakeSlot has run.
    /// </summary>
    public ExpeditionLinePlayPlace placeData { get; private set; } = new(new());
    public PLACE_TYPE Type => placeData.GetPlaceType();

    public void MakeSlot(ExpeditionLinePlayPlace panel)
    {
        placeData = panel;
        selectPanelMark.SetActive(false);
        if (Tables.GetExpeditionVoyagePanelTable((int)Type) is { } look)
            Tables.GetGameImgTable(look.icon_id)?.SettingSpriteImg(panelSprite);
        SetRewardIcon();
        var gives = Type == PLACE_TYPE.Recovery;
        // Recovery alone gives move power: a movePower of 3 reads +3 there and −3 on the other
        // types.
        movePowerLabel.Text = $"{(gives ? "+" : "−")}{panel.movePower}";
        movePowerLabel.Color = gives ? Palette.Gain : Palette.Parchment;
        movePowerRoot.SetActive(Type is not (PLACE_TYPE.Start or PLACE_TYPE.DontMove));
        startAndEndLabel.Object.SetActive(Type is PLACE_TYPE.Start or PLACE_TYPE.End);
        // Types other than Start get the END text too, but it stays unseen: the line above hides
        // the label for all but Start and End.
        startAndEndLabel.Text = Say(Type == PLACE_TYPE.Start ? TextKey.START : TextKey.END);
    }

    void SetRewardIcon()
    {
        // itemID counts only on an Item panel; on other types, or when the table has no such row,
        // the reward is hidden.
        var item = Type == PLACE_TYPE.Item ? Tables.GetItemTable(placeData.itemID) : null;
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
        rewardCountLabel.Text = $"x{placeData.itemCount:N0}";
    }

    public void SetPanelAnimation()
    {
        selectPanelMark.SetActive(true);
        RestartTask(nameof(Pop));
    }

    IEnumerator Pop()
    {
        TweenScale.Begin(Object, PopTime, new Vector3(PopScale, PopScale, 1)).Method = TweenMethod.EaseIn;
        // Waits as long as the first tween runs, so the shrink starts from full size; the whole
        // pop takes 0.5 seconds.
        yield return Wait.Seconds(PopTime);
        TweenScale.Begin(Object, PopTime, Vector3.One).Method = TweenMethod.EaseInOut;
    }
}
