/*
 * Shows the summon mileage as a gauge that counts up from the value last shown to the present one,
 * and opens popups that explain the mileage or exchange it. CheckMileage reads the wallet, then
 * starts PlayGaugeAnim or goes straight to SetGauge. Both ways end in SetGauge, which decides
 * whether the exchange is open. The value last shown is kept in the lobby menu data, and
 * MileagePopupCtrl also writes it after an exchange.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Summon;

/// <summary>The gauge that summons fill. A full one is exchanged for a hero of one's choice.</summary>
public sealed class SummonMileageCtrl : UIBaseCtrl
{
    /// <summary>Mileage a second.</summary>
    const float WEIGHT = 16;

    public HeroSummonPopupCtrl popupCtrl;
    public ProgressBar gaugeObj;
    public Label countLabel;
    public SceneObject gaugeParticleObj,
        disableBtnObj;
    public ClipPlayer fullChargeAnim;
    public Sprite itemSprite;

    /// <summary>
    /// CheckMileage sets both and caps hasMileage at maxMileage, so a surplus in the wallet isn't
    /// drawn.
    /// </summary>
    int maxMileage,
        hasMileage;
    bool isEnableExchange;

    public void Init()
    {
        // Stopped first, because a count still running would draw over the zero and set the
        // exchange button again at its end.
        StopTask(nameof(PlayGaugeAnim));
        gaugeObj.Value = 0;
        gaugeParticleObj.SetActive(false);
        SetExchange(false);
    }

    public void CheckMileage()
    {
        maxMileage = Tables.GetDefineTableValue(DEFINE_VALUE.MILEAGE_MAX_COUNT);
        hasMileage = Math.Min(Player.playerWallet.GetUserReource(EWalletType.Mileage), maxMileage);
        var data = GetLobbyMenuData();
        var curMileage = data.CurrentMileage;
        data.CurrentMileage = hasMileage;
        // A negative stored value gives nothing to count from, and an equal or lower balance is
        // drawn at once. From 30 to 62 the count takes 32 / 16 = 2 seconds, after the pause of
        // 0.8.
        if (curMileage >= 0 && curMileage < hasMileage)
            StartTask(nameof(PlayGaugeAnim), (float)curMileage);
        else
            SetGauge();
    }

    IEnumerator PlayGaugeAnim(float shown)
    {
        Draw(shown);
        yield return Wait.Seconds(0.8);
        gaugeParticleObj.SetActive(true);
        while (shown < hasMileage)
        {
            // The cap makes the count land exactly on hasMileage, which ends the loop and lets a
            // full gauge pass the test against maxMileage.
            shown = Math.Min(shown + (float)Clock.Delta * WEIGHT, hasMileage);
            Draw(shown);
            yield return null;
        }
        gaugeParticleObj.SetActive(false);
        if (shown >= maxMileage)
            fullChargeAnim.Replay();
        // SetGauge comes after this wait, so filling the gauge opens the exchange once the clip
        // has ended.
        while (fullChargeAnim.IsPlaying())
            yield return null;
        SetGauge();
    }

    void SetGauge()
    {
        SetExchange(hasMileage >= maxMileage);
        Draw(hasMileage);
    }

    void SetExchange(bool isPossible)
    {
        isEnableExchange = isPossible;
        itemSprite.Alpha = isPossible ? 1 : 0;
        disableBtnObj.SetActive(!isPossible);
    }

    void Draw(float mileage)
    {
        // maxMileage is 0 until CheckMileage has run, and the test avoids dividing by it.
        gaugeObj.Value = maxMileage > 0 ? mileage / maxMileage : 0;
        countLabel.Text = $"{Text(TextKey.Mileage)} {(int)mileage}/{maxMileage}";
    }

    public void OnBtnInfo() => popupCtrl.OpenWindow(HeroSummonPopupCtrl.POPUP_TYPE.MileageInfo);

    public void OnBtnExchange()
    {
        if (isEnableExchange)
            popupCtrl.OpenWindow(HeroSummonPopupCtrl.POPUP_TYPE.MileageExchange);
        else
            UISystemDialog.ShowSlideMessage(TextKey.Shrot_Mileage);
    }
}

/// <summary>Explains the mileage, or exchanges it.</summary>
public sealed class MileagePopupCtrl : UIPopupCtrl
{
    public enum Type
    {
        Info,
        Exchange,
    }

    public SceneObject infoObj,
        exchangeObj;
    public Label titleLabel;
    public Button closeBtn,
        exchangeBtn;

    bool isAsking;

    public void OpenWindow(Type type)
    {
        Open();
        var exchanges = type == Type.Exchange;
        titleLabel.Text = Text(exchanges ? TextKey.Mileage_Exchage : TextKey.Mileage_Info);
        infoObj.SetActive(!exchanges);
        exchangeObj.SetActive(exchanges);
        closeBtn.Object.SetActive(exchanges);
        // One button serves both types: it sends the exchange, or closes the explanation, where
        // closeBtn is hidden.
        exchangeBtn.Clicked.Set(exchanges ? OnBtnExchange : (Action)CloseWindow);
    }

    public void OnBtnExchange()
    {
        if (isAsking)
            return;
        // Set before the request and cleared by both answers, so a second click can't exchange
        // twice.
        isAsking = true;
        var logOldMileage = Player.playerWallet.GetUserReource(EWalletType.Mileage);
        UGameProtocol.instance.RequestExchangeMileage(
            () => ResponseExchangeMileageSuccess(logOldMileage),
            () => isAsking = false
        );
    }

    void ResponseExchangeMileageSuccess(int before)
    {
        isAsking = false;
        // Relies on the wallet holding the new balance by now. With 300 before and 20 after, the
        // log gets 280 spent.
        var mileage = Player.playerWallet.GetUserReource(EWalletType.Mileage);
        KestrinLogAPI.MileageExchange(before - mileage, before, mileage);
        GetLobbyMenuData().CurrentMileage = mileage;
        Player.netPlayerData.isHasMail = true;
        RunningSceneInPlayerResourceUpdate();
        CloseWindow();
    }
}
