/*
 * Fills the page once, when it is created: the two labels are written and each policy or community
 * button gets its address. PolicyPage and the country test choose the addresses, and BindPage
 * turns each address, or its absence, into the look and the press of a button. The handlers for
 * copying and for support stand apart from this and act at the moment of the press.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.GameOptions;

/// <summary>The information page of the options: the game's version, the player's number, and support links.</summary>
public sealed class UIGameInformOption : OptionPage
{
    const string Korea = "KR";

    public Label lblGameVersion,
        lblPID;
    public Button btn_CopyPID,
        btn_CustomerSupport,
        btn_GameGuide,
        btn_AccessTerms,
        btn_PersonalInformation,
        btn_Caffe;

    static HVSDKController Publisher => HVSDKController.Instance;
    static bool IsKorean => Publisher.GetJoinedCountryCodeFromSession() == Korea;

    public override void OnCreated()
    {
        // The configured version wins; the bundle's own version is asked for when there is no
        // config or it holds no version.
        Write(lblGameVersion, SettingConfigScript.KestrinConfig?.gameVersion ?? IOSPlugin.GetBundleVersionString());
        Write(lblPID, $"{NetGlobalData.Suid}");
        BindPage(btn_AccessTerms, PolicyPage("terms_of_service"));
        BindPage(btn_PersonalInformation, PolicyPage("privacy_policy"));
        BindPage(btn_Caffe, IsKorean ? GameSettings.Current.communityAddress : Publisher.GetCorvellaURL());
    }

    public void OnCopyPIDToClipboard()
    {
        IOSPlugin.SetClipboard($"{NetGlobalData.Suid}");
        UISystemDialog.ShowSlideMessage(TextKey.Str_PIDCopyComplate);
    }

    public void OnCustomerSupportBtn() => Publisher.Send_ShowCustomerSupportView();

    public void OnGameGuideBtn() => Publisher.Send_ShowCustomerSupportGuideView();

    /// <summary>
    /// With a host set, "privacy_policy" gives the host followed by
    /// /policy/privacy_policy.asp?locale=ko for a Korean session and locale=en for any other.
    /// Without a host the result is empty, which BindPage takes as "no such page".
    /// </summary>
    static string PolicyPage(string page) =>
        GameSettings.Current.termsAddress is { Length: > 0 } host
            ? $"{host}/policy/{page}.asp?locale={(IsKorean ? "ko" : "en")}"
            : "";

    /// <summary>The button of a page that this game's publisher doesn't have is grey, and a press says so.</summary>
    static void BindPage(Button? button, string address)
    {
        if (!button.Lives())
            return;
        button.IsGrey = address == "";
        // The press uses the address worked out in OnCreated, so a country or setting that changes
        // later doesn't reach a button already bound.
        button.Clicked.Set(() =>
        {
            if (address == "")
                UISystemDialog.ShowSlideMessage(TextKey.PageNotAvailable);
            else
                Device.Open(address);
        });
    }
}
