/*
 * Offers the same summon once more when the results are all shown. ShowWaysOut calls
 * SetConsecutively, which picks an offer by the type of the last summon; OfferPieces and
 * OfferAgain check whether it can be repeated and pass text, cost and action to ShowRepeat, which
 * turns the button on. A press then goes through the shared Request, whose IsUnderWay also blocks
 * the cards and Leave.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Summon;

/// <summary>The offer to summon again without going back.</summary>
public sealed partial class SummonCinematicCtrl
{
    public Button consecutivelyBtn;
    public Label consecutivelyBtnLabel,
        consecutivelyNeedResourceCountLabel,
        salePercentLabel,
        rewardDescLabel;
    public Sprite sprite_CostIcon;
    public SceneObject saleBox,
        tenSummonSubRuby,
        pieceRoot;
    public SummonPurchaseCtrl purchaseCtrl;

    /// <summary>
    /// Made at first use and then kept, so the check for a request under way and the sending see
    /// the same object.
    /// </summary>
    public SummonRequest Request => field ??= new(this);

    /// <summary>
    /// Pieces return early, so TutorialCheck runs for the other types, after their button or text
    /// is in place. A composed hero gets no offer.
    /// </summary>
    public void SetConsecutively()
    {
        var type = Player.currentSummonType;
        if (type == SUMMON_TYPE.Piece)
        {
            OfferPieces();
            return;
        }
        if (type == SUMMON_TYPE.RewardOnly)
            rewardDescLabel.Text = Text(Player.lastStageRewardGuideText);
        else if (type != SUMMON_TYPE.Compose && summonResult.selectSlot is { } chosen)
            OfferAgain(chosen);
        TutorialCheck();
    }

    void OfferPieces()
    {
        // Without a recipe, or with too few pieces, the button is left as it is. With 30 required,
        // 29 held gives no offer and 35 held shows "35/30".
        if (Tables.GetItemCombineTable(summonResult.selectPieceID) is not { } recipe)
            return;
        var held = Player.netPlayerData.GetCollectItemInfoCount(summonResult.selectPieceID);
        if (held < recipe.require_qty)
            return;
        ShowRepeat(TextKey.SummonOnce, $"{held}/{recipe.require_qty:N0}", RequestConsecutivelySummonPiece);
        pieceRoot.SetActive(true);
        sprite_CostIcon.Object.SetActive(false);
    }

    void OfferAgain(ChosenOffer chosen)
    {
        var offer = chosen.Offer;
        // An offer with an itemQty of 0, a daily one and the first ten for rubies are not offered
        // again.
        var isOnce =
            offer.itemQty == 0
            || chosen.summonType is SummonSlotBase.SUMMON_TYPE.Daily or SummonSlotBase.SUMMON_TYPE.FirstRubyTen;
        // The pattern covers both types before the && applies, so Default and Special alike need
        // IsAffordableAgain. Offers priced in rubies pass without it; their balance is checked at
        // the press.
        var hasItems = Player.currentSummonType is SUMMON_TYPE.Default or SUMMON_TYPE.Special && chosen.IsAffordableAgain;
        if (isOnce || !chosen.IsRubyPriced && !hasItems)
            return;
        var price = chosen.IsRubyPriced ? chosen.RepeatPrice : offer.itemQty;
        ShowRepeat(summonResult.isSummonTen ? TextKey.SummonTen : TextKey.SummonOnce, $"{price:N0}", RequestConsecutivelySummon);
        UGameStatices.SetImage(offer.iconId, sprite_CostIcon);
        tenSummonSubRuby.SetActive(chosen.IsRubyPriced && summonResult.isSummonTen);
        // The box shows for rubies with a discount: summonAgain of 10 reads "10%", while 0 keeps
        // the box hidden.
        saleBox.SetActive(chosen.IsRubyPriced && offer.summonAgain > 0);
        salePercentLabel.Text = $"{offer.summonAgain}%";
    }

    void ShowRepeat(int text, string cost, Action request)
    {
        consecutivelyBtnLabel.Text = Text(text);
        consecutivelyNeedResourceCountLabel.Text = cost;
        consecutivelyBtn.Clicked.Set(request);
        consecutivelyBtn.Object.SetActive(true);
    }

    public void RequestConsecutivelySummon()
    {
        if (summonResult.selectSlot is not { } chosen)
            return;
        // Compares with RepeatPrice, the same figure the button shows. Too few rubies bring a
        // dialog that is given the purchase window as its action, and nothing is sent.
        if (chosen.IsRubyPriced && Player.playerWallet.GetUserReource(EWalletType.Cash) < chosen.RepeatPrice)
        {
            UISystemDialog.ShowPopupDialog_Two(
                TextKey.Product_Purchase_Info,
                TextKey.Ruby_Short,
                TextKey.Yes,
                TextKey.No,
                purchaseCtrl.OpenWindow
            );
            return;
        }
        // Set when a request really goes out, not when the dialog appears; Leave sets it back to
        // false.
        Player.isContinueSummon = true;
        Request.Send(chosen, isRepeat: true, goBack: "");
    }

    public void RequestConsecutivelySummonPiece() => Request.SendPiece(summonResult.selectPieceID, goBack: "");
}
