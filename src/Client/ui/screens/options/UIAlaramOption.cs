/*
 * Keeps four notification switches and the pair for all in step, and shows a dated notice when a
 * consent changes. A player's press goes through Change, which applies dependent switches inside
 * Set, redraws the pair and then decides on the notice. isSetting is shared by these steps so that
 * changes made by the page aren't handled as presses. The switches reach the settings in
 * CheckChangeOption, which also passes the choices on to the SDK.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.GameOptions;

/// <summary>The notification page of the options. Consents are confirmed with their date.</summary>
public sealed class UIAlaramOption : OptionPage
{
    /// <summary>
    /// The values serve as indexes into tglAll: 0 is the side for on, 1 the side for off.
    /// </summary>
    public enum OptState
    {
        On,
        Off,
    }

    const int Consent = TextKey.Push_Alaram_Recevie_Agree,
        Refusal = TextKey.Push_Alaram_Recevie_DisAgree,
        LocalNotifications = 2;
    const double noticeTime = 1;

    public Toggle tglLocal,
        tglNotice,
        tglNight,
        tglExpedition;

    /// <summary>All on, all off; neither while the others differ.</summary>
    public Toggle[] tglAll;
    public SceneObject noticeRoot;
    public Label noticeLabel;

    /// <summary>While switches are set by the page and not by the player.</summary>
    bool isSetting;
    /// <summary>
    /// Set once the switches hold the saved settings, which CheckChangeOption needs to know before
    /// it copies them back.
    /// </summary>
    bool isLoaded;

    /// <summary>
    /// The order must match the list of settings that OnCreated zips with it.
    /// </summary>
    Toggle[] All => [tglLocal, tglNotice, tglNight, tglExpedition];

    public override void OnCreated()
    {
        noticeRoot.SetActive(false);
        // Loading runs inside Set and before the handlers are attached, so opening the page shows
        // no notice.
        Set(() =>
        {
            foreach (
                var (toggle, on) in All.Zip([
                    Settings.localPush,
                    Settings.noticePush,
                    Settings.nightPush,
                    Settings.expeditionPush,
                ])
            )
                toggle.Value = on;
        });
        isLoaded = true;
        foreach (var all in tglAll)
            all.Changed.Set(() =>
            {
                // Switching a side off is ignored; the pair reacts to a side being switched on.
                if (all.Value)
                    Change(all, () => SetAll(all == tglAll[(int)OptState.On]));
            });
        tglLocal.Changed.Set(() => Change(tglLocal));
        tglExpedition.Changed.Set(() => Change(tglExpedition));
        tglNotice.Changed.Set(() => Change(tglNotice, () => tglNight.Value &= tglNotice.Value));
        // Night notifications need notices to be on.
        tglNight.Changed.Set(() => Change(tglNight, () => tglNight.Value &= tglNotice.Value));
    }

    /// <summary>Sets all switches but the night's, which needs its own consent.</summary>
    void SetAll(bool on)
    {
        foreach (var toggle in All)
            if (toggle != tglNight || !on)
                toggle.Value = on;
    }

    void Change(Toggle toggle, Action? follow = null)
    {
        if (isSetting)
            return;
        // Read before Set, which may alter the pressed switch. Pressing all on while night is off
        // leaves night off, so the on side is redrawn as off, yet the notice must still say on.
        var wanted = toggle.Value && toggle != tglAll.ElementAtOrDefault((int)OptState.Off);
        Set(() => follow?.Invoke());
        // Night pressed on without notices is put back by follow; its value then differs from
        // wanted, and no consent is announced. The local and expedition switches show no notice of
        // their own.
        if (tglAll.Contains(toggle) || (toggle == tglNotice || toggle == tglNight) && toggle.Value == wanted)
            ShowPushNotice(toggle, wanted ? OptState.On : OptState.Off);
    }

    /// <summary>
    /// SetAllToggle clears isSetting at its end, so it has to stay the last step here.
    /// </summary>
    void Set(Action change)
    {
        isSetting = true;
        change();
        SetAllToggle();
    }

    /// <summary>Draws the switch for all after the others: on, off, or neither.</summary>
    public void SetAllToggle()
    {
        // Set here as well because the method is public and can run outside Set.
        isSetting = true;
        // With three switches on and one off, neither comparison holds for all four and both sides
        // go off.
        foreach (var (state, side) in tglAll.Index())
            side.Value = All.All(toggle => toggle.Value == (state == (int)OptState.On));
        isSetting = false;
    }

    public void ShowPushNotice(Toggle beside, OptState state)
    {
        var now = Player.GetNowTime();
        Write(
            noticeLabel,
            string.Format(Tables.GetGameStringTableText(state == OptState.On ? Consent : Refusal), now.Year, now.Month, now.Day)
        );
        // Takes over just the height of the pressed switch; the notice keeps its horizontal place.
        noticeRoot.Transform.Position = noticeRoot.Transform.Position with { Y = beside.Transform.Position.Y };
        RestartTask(nameof(Cor_ShowPushNotice));
    }

    IEnumerator Cor_ShowPushNotice()
    {
        noticeRoot.SetActive(true);
        yield return Wait.Seconds(noticeTime);
        noticeRoot.SetActive(false);
    }

    /// <summary>
    /// Hides a notice whose second isn't over when the page goes off, so it isn't still there on
    /// return.
    /// </summary>
    public override void OnDisabled() => noticeRoot.SetActive(false);

    public override void CheckChangeOption()
    {
        // The switches of a tab that was never opened don't hold the settings.
        if (isLoaded)
        {
            Settings.localPush = tglLocal.Value;
            Settings.noticePush = tglNotice.Value;
            Settings.nightPush = tglNight.Value;
            Settings.expeditionPush = tglExpedition.Value;
        }
        // Built from the settings instead of the switches, so it is also right when the page was
        // never opened.
        HVSDKController.Instance.Send_SetAllowPushNotification([
            Wish(Settings.noticePush),
            AllowPushNotification.None,
            Wish(Settings.nightPush),
        ]);
        // Local notifications need both the player's setting and the active configuration; a
        // missing configuration counts as off.
        HVSDKController.Instance.Send_SetUsePushNotification(
            LocalNotifications,
            Settings.localPush && SettingConfigScript.ActiveSetting is { localpush: true }
        );
    }

    static AllowPushNotification Wish(bool on) => on ? AllowPushNotification.On : AllowPushNotification.Off;
}
