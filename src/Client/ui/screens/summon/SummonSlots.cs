/*
 * Holds the offer behind a summon button, works out how much of its currency the player has, and
 * tells whether that is enough. SummonSlotBase keeps the offer and the checks, while its two
 * subclasses fill it: SummonListSlot for the lists, with a single and a ten offer, and
 * SummonRubySlot for one ruby button. MakeSlot must run first, since it sets the offer, the types
 * and HaveCount that isEnableSummon and Choose read. Choose then copies these into a ChosenOffer
 * that no longer depends on the slot.
 */
using Kestrin.Client.CashStore;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Summon;

/// <summary>Stands for one offer: what it costs, and whether the player can pay.</summary>
public abstract class SummonSlotBase : UIBaseCtrl
{
    /// <summary>
    /// Matched with an offer's summonType, which is compared as a byte, so values must stay within
    /// 255. Unnumbered members count on from the one before: Daily is 6 and WakeUp 202.
    /// </summary>
    public enum SUMMON_TYPE
    {
        Default = 1,
        Piece,
        Event,
        Special,
        Select,
        Daily,
        FirstRubyTen,
        Orb = 200,
        Emblem,
        WakeUp,
    }

    /// <summary>
    /// Matched with an offer's summonId and not its summonType. RubyTen is 11 and Daily 12, and ids
    /// such as 2 or 4 have no member.
    /// </summary>
    public enum SUMMON_DEFAULT_TYPE
    {
        None,
        Normal,
        Friend = 3,
        High = 5,
        Ruby = 10,
        RubyTen,
        Daily,
        FirstRubyTen = 10011,
    }

    public const int Ten = 10;

    /// <summary>The offers that tutorials point at.</summary>
    public const int TUTORIAL_FLOW_SUMMON_AND_TEAMSETTING = 2000,
        TUTORIAL_FIRST_DEAD = 109;

    public Label needCountLabel;

    protected _SUMMON summonServerData = new();
    protected _SUMMON? summonServerData10;

    public SUMMON_TYPE summonType { get; protected set; }
    public SUMMON_DEFAULT_TYPE summonDefaultType { get; protected set; }
    /// <summary>
    /// Amount of the offer's currency that the player holds, as of the last MakeSlot unless set
    /// from elsewhere.
    /// </summary>
    public int HaveCount { get; set; }

    public abstract void MakeSlot(_SUMMON offer, MainCtrl mainCtrl);

    public _SUMMON GetSummonServerData() => summonServerData;

    public _SUMMON? GetSummonServerData10() => summonServerData10;

    public bool IsDailySummon() => (SUMMON_TYPE)summonServerData.summonType == SUMMON_TYPE.Daily;

    public ChosenOffer Choose(_SUMMON offer)
    {
        // Daily and first ten offers come out false, as neither their type nor their default type
        // is listed.
        var isRubyPriced =
            summonType == SUMMON_TYPE.Event || summonDefaultType is SUMMON_DEFAULT_TYPE.Ruby or SUMMON_DEFAULT_TYPE.RubyTen;
        return new(offer, summonType, isRubyPriced, HaveCount);
    }

    protected void SetNeedCount() => needCountLabel.Text = $"{summonServerData.itemQty:N0}";

    /// <summary>Tells the player what is missing. An unknown currency is left to the server.</summary>
    public bool isEnableSummon(bool isTenSummon)
    {
        // Without a ten offer the single one is checked instead. With 5 tickets, a single price of
        // 1 passes and a ten price of 10 shows the ticket message.
        var offer = isTenSummon ? summonServerData10 ?? summonServerData : summonServerData;
        if (HaveCount >= offer.itemQty)
            return true;
        // The currency is taken from the single offer for a ten summon too.
        switch (summonServerData.itemId)
        {
            case eShopPriceType.RUBY:
                CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideRubyCharge);
                return false;
            case eShopPriceType.FRIENDSHIP_POINT:
                UISystemDialog.ShowSlideMessage(TextKey.Friend_Point_Short);
                return false;
            case eShopPriceType.DRAGON_CRYSTAL:
                UISystemDialog.ShowSlideMessage(TextKey.Dragon_Crystal_Short);
                return false;
            case eShopPriceType.SUMMON_NORMAL_TICKET or eShopPriceType.SUMMON_HIGH_TICKET or eShopPriceType.SUMMON_GRUOP_TICKET:
                UISystemDialog.ShowSlideMessage(TextKey.SummonTicketEnoght);
                return false;
            default:
                return true;
        }
    }

    public void OnBtnGoToShop()
    {
        // Set before the scene changes, so that the shop can open on the matching category.
        Player.goToCashStoreCategory =
            summonServerData.itemId == eShopPriceType.RUBY ? CASH_STORE_DIRECT_CATEGORY.Ruby : CASH_STORE_DIRECT_CATEGORY.Summon;
        Menus.GoTo(SceneName.Shop, SceneName.HeroSummon);
    }
}

/// <summary>An offer in the list of heroes or of items.</summary>
public sealed class SummonListSlot : SummonSlotBase
{
    /// <summary>
    /// Item ids under which the two kinds of ticket are counted among the collected items.
    /// </summary>
    const int NormalSummonTicket = 1,
        HighSummonTicket = 2;

    public Button summonBtn,
        summonBtn10,
        summonBtnSingle;
    public Sprite iconSprite;

    /// <summary>What a summon costs, beside the price and on each button.</summary>
    public Sprite[] btnIconSprite;
    public Label nameLabel,
        haveCountLabel;
    public SceneObject? enableAnimation;

    /// <summary>
    /// Depends on UpdateTenSummonData, so it is not up to date until MakeSlot has called that.
    /// </summary>
    public bool isSingleSummon => summonServerData10 == null;

    public override void MakeSlot(_SUMMON offer, MainCtrl mainCtrl)
    {
        summonServerData = offer;
        var type = (SUMMON_TYPE)offer.summonType;
        // Types that belong to the ruby screen, or have no member, leave summonType as it was.
        if (Enum.IsDefined(type) && type is not (SUMMON_TYPE.Event or SUMMON_TYPE.Daily or SUMMON_TYPE.FirstRubyTen))
            summonType = type;
        var standing = (SUMMON_DEFAULT_TYPE)offer.summonId;
        // The upper limit shuts out Daily and FirstRubyTen. Id 3 gives Friend, while 2000 has no
        // member and changes nothing.
        if (Enum.IsDefined(standing) && standing <= SUMMON_DEFAULT_TYPE.RubyTen)
            summonDefaultType = standing;
        UGameStatices.SetImage(offer.iconId, iconSprite);
        foreach (var icon in btnIconSprite)
            UGameStatices.SetImage(offer.iconId, icon);
        SetNeedCount();
        nameLabel.Text = Text(offer.uiString);
        // Needs summonType and the offer, both set above, to know where the amount comes from.
        SetHaveCount();
        UpdateTenSummonData(mainCtrl.ServerSummonList);
        enableAnimation?.SetActive(false);

        // Chosen after the ten offer is known, so that the name goes to the button that is
        // visible.
        var pointedAt = isSingleSummon ? summonBtnSingle : summonBtn;
        if (offer.summonId == TUTORIAL_FIRST_DEAD)
            pointedAt.Object.Name = "TutoSummonFirstDead";
        else if (offer.summonId == TUTORIAL_FLOW_SUMMON_AND_TEAMSETTING)
            pointedAt.Object.Name = "TutoSummonTeamSetting";
    }

    void SetHaveCount()
    {
        var offer = summonServerData;
        // Offers outside the default type bring their own amount, and the slot hides when it is
        // zero.
        if (summonType != SUMMON_TYPE.Default)
        {
            HaveCount = offer.haveAmount;
            haveCountLabel.Text = $"{Text(TextKey.HaveCount)} : {HaveCount:N0}";
            Object.SetActive(HaveCount > 0);
            return;
        }
        // Points and crystals come from the wallet and tickets from the collected items. Another
        // currency keeps the amount already set.
        HaveCount = offer.itemId switch
        {
            eShopPriceType.FRIENDSHIP_POINT or eShopPriceType.DRAGON_CRYSTAL => Player.playerWallet.GetUserReource(offer.itemId),
            eShopPriceType.SUMMON_NORMAL_TICKET => Player.netPlayerData.GetCollectItemInfoCount(NormalSummonTicket),
            eShopPriceType.SUMMON_HIGH_TICKET => Player.netPlayerData.GetCollectItemInfoCount(HighSummonTicket),
            _ => HaveCount,
        };
        var text = $"{Text(TextKey.HaveCount)} : {HaveCount:N0}";
        if (offer.itemId == eShopPriceType.FRIENDSHIP_POINT)
            text += $" / {offer.itemQty}";
        // The text takes the loss colour when the amount doesn't cover a single summon, such as 80
        // friendship points at a price of 100, shown as 80 / 100.
        haveCountLabel.Text = HaveCount < offer.itemQty ? Palette.LossLight.Paint(text) : text;
    }

    void UpdateTenSummonData(List<_SUMMON> offers)
    {
        // The ten offer is the one in the same group with exactly ten tries. If there is none,
        // summonBtnSingle replaces the pair of buttons.
        summonServerData10 = offers.Find(other => other.summonGroup == summonServerData.summonGroup && other.tryCount == Ten);
        summonBtn.Object.SetActive(!isSingleSummon);
        summonBtn10.Object.SetActive(!isSingleSummon);
        summonBtnSingle.Object.SetActive(isSingleSummon);
    }
}

/// <summary>The offer on one of the two ruby buttons.</summary>
public sealed class SummonRubySlot : SummonSlotBase
{
    public override void MakeSlot(_SUMMON offer, MainCtrl mainCtrl)
    {
        summonServerData = offer;
        SetNeedCount();
        var type = (SUMMON_TYPE)offer.summonType;
        // Types other than these three count as Default, so a ruby slot always ends with one of
        // four types.
        summonType = type is SUMMON_TYPE.Event or SUMMON_TYPE.Daily or SUMMON_TYPE.FirstRubyTen ? type : SUMMON_TYPE.Default;
        summonDefaultType = summonType switch
        {
            SUMMON_TYPE.FirstRubyTen => SUMMON_DEFAULT_TYPE.FirstRubyTen,
            SUMMON_TYPE.Daily => SUMMON_DEFAULT_TYPE.Daily,
            SUMMON_TYPE.Default => offer.tryCount == Ten ? SUMMON_DEFAULT_TYPE.RubyTen : SUMMON_DEFAULT_TYPE.Ruby,
            _ => summonDefaultType,
        };
        // Ruby slots compare with the Cash balance, whatever currency the offer names.
        HaveCount = Player.playerWallet.GetUserReource(EWalletType.Cash);
    }
}
