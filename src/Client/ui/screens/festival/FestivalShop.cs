/*
 * Runs the festival shop's draw for coins. SetUp fetches the offer, OnBtnChoice checks coins and
 * inventory room and starts the clip, and the clip's end event reaches StartGacha through
 * GachaAnimationListener; the draw is requested from there. The answer is logged and handed to
 * ResultCtrl. ServerInitData carries the price until the screen is disabled, and isDrawing spans
 * the time from the press to the answer or failure.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Festival.Shop;

/// <summary>One draw for festival coins: a hero, an orb, a crystal or a title.</summary>
public sealed class MainCtrl : UIScreenCtrl
{
    const string BG_ANI = "UI_Animation_Festival_NPC(Carlo)";
    const string START_CHOICE = "UI_Animation_Festival_Shop_Gacha";

    public ClipPlayer shopAnimation;
    public Label needCountLabel;
    public ResultCtrl resultCtrl;

    /// <summary>
    /// Blocks a second draw, and tells OnDisabled whether there are touches, a back button and a
    /// drum to put right.
    /// </summary>
    bool isDrawing;

    public FestivalStoreRes? ServerInitData { get; private set; }

    protected internal override int TitleKey => TextKey.FestivalShopTitle;

    static int Coins => Player.playerWallet.GetUserReource(EWalletType.GoAndStopCoin);

    protected override IEnumerator SetUp()
    {
        yield return UGameProtocol.instance.RequestFestivalInitData(OnResponseInitDataSuccess, OnResponseInitDataFail);
        // Both callbacks set ServerInitData, so null here covers a failed request as well as an
        // answer of another type. The screen then goes back.
        if (ServerInitData == null)
        {
            TopBar?.OnBtnBack();
            yield break;
        }
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.captinJackLobbyID);
        shopAnimation.Play(BG_ANI);
        needCountLabel.Text = $"{ServerInitData.PriceQty:N0}";
    }

    public void OnResponseInitDataSuccess(object answer) => ServerInitData = answer as FestivalStoreRes;

    public void OnResponseInitDataFail() => ServerInitData = null;

    public void OnBtnChoice()
    {
        if (isDrawing || ServerInitData == null)
            return;
        // The checks run in the order coins, heroes, orbs, emblems, and the first that fails ends
        // the press before anything is played or requested.
        if (Coins < ServerInitData.PriceQty)
            UISystemDialog.ShowSlideMessage(TextKey.FestivalShop_0);
        else if (!IsValidUnitInventoryCount())
            return;
        else if (!IsValidOrbInventoryCount())
            Notify(TextKey.Str_Notification, TextKey.Orb_Inventory_Is_Full_Reduce_Inventory);
        else if (!IsValidEmblemInventoryCount())
            Notify(TextKey.Str_Notification, TextKey.Emblem_Inventory_Is_Full_Reduce_Inventory);
        else
        {
            SetDrawing(true);
            shopAnimation.Stop(BG_ANI);
            shopAnimation.Play(START_CHOICE);
        }
    }

    void SetDrawing(bool on)
    {
        isDrawing = on;
        UISystemDialog.SetNoTouch(on);
        // The draw is paid when the wheel stops; a player who left just then would never see the prize.
        if (on)
            TopBar?.SetBackBtnEvent(this, null);
        else
            TopBar?.SetTopBarBackBtnEvent(this);
    }

    /// <summary>
    /// isDrawing stays true until the answer, so the choice button and the way back remain blocked
    /// though touches are let through again.
    /// </summary>
    public void StartGacha()
    {
        ResetDrum();
        shopAnimation.Play(BG_ANI);
        UGameProtocol.instance.RequestFestivalGacha(OnResponseGachaSuccess, OnResponseGachaFail);
        // The wait indicator takes the touches now, and the question after a lost request must get them.
        UISystemDialog.SetNoTouch(false);
    }

    void ResetDrum()
    {
        // Stopping alone does not rewind, so the clip is sampled at 0 to put the drum back at its
        // start.
        shopAnimation.Stop(START_CHOICE);
        shopAnimation.Sample(START_CHOICE, 0);
    }

    public void OnResponseGachaSuccess(object answer)
    {
        // Comes before the type test, so that an unexpected answer also releases the screen.
        SetDrawing(false);
        if (answer is not FestivalStoreBuyRes result)
            return;
        var left = result.UserWealth.FestivalCoint;
        // Prize and coins are read before resultCtrl.Open writes the answer into the account. With
        // 30 coins held and 20 left, 10 is logged; after Open the difference would be 0.
        var reward = ResultCtrl.FindPrize(result) is { } prize ? $"{(int)prize.Table}-{prize.Id}-{prize.Gained}" : "";
        KestrinLogAPI.FestivalShop(FESTIVAL_SHOP_FIXED_SUMMONID, Coins, left, Coins - left, reward);
        resultCtrl.Open(result);
    }

    public void OnResponseGachaFail() => SetDrawing(false);

    public override void OnDisabled()
    {
        base.OnDisabled();
        ServerInitData = null;
        if (!isDrawing)
            return;
        // Leaving in mid-draw must give back touches and the back button, and rewind the drum for
        // the next visit.
        SetDrawing(false);
        ResetDrum();
    }
}

/// <summary>Hears the events of the draw's clip.</summary>
public sealed class GachaAnimationListener : UIBaseCtrl
{
    public void GachaRoundSoundPlay() => UGameStatices.Play2DSound(ESoundID.FestivalShop_0);

    public void GachaOpenSoundPlay() => UGameStatices.Play2DSound(ESoundID.FestivalShop_1);

    public void GetItemSoundPlay() => UGameStatices.Play2DSound(ESoundID.FestivalShop_2);

    public void EndGachaAnimation() => GetUIBaseChildComponent<MainCtrl>()?.StartGacha();
}
