using Kestrin.Client.HalvornS;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.GameOptions;

/// <summary>
/// The account page of the options: the player's name, and the linked channels for signing in on other devices.
/// </summary>
public sealed class UIAccountOption : OptionPage
{
    const int LinkedAlready = TextKey.Str_AleadySignIn;

    public Label lblNick;

    /// <summary>For guests: what a link is good for, or that there is none.</summary>
    public SceneObject lblNotice;
    public ChannelLinkOption[] channels;

    /// <summary>
    /// A channel may never answer, as when the player leaves its own page open. So a link runs only as long as the game shows that it
    /// waits, and the player may try again afterwards.
    /// </summary>
    static bool isAccountConnectRun => UISystemDialog.IsWaitIndicatorShown;

    static HVSDKController Publisher => HVSDKController.Instance;

    public override void OnCreated()
    {
        var account = Player.netPlayerData;
        Write(lblNick, $"Lv.{account.userLevel} {account.userNick}");
        if (!Bridge.HasSdk)
            Write(lblNotice.Get<Label>(), Tables.GetGameStringTableText(TextKey.YouSailAsAGuestForGood));
        foreach (var channel in channels)
        {
            channel.button.Clicked.Set(() => OnBtnChannel(channel.channel));
            channel.unavailable.SetActive(!Bridge.HasSdk);
        }
    }

    /// <summary>The buttons below have their texts only now.</summary>
    public override void OnStarted() => Invalidate();

    /// <summary>Links may change behind the screen, too.</summary>
    public void Invalidate()
    {
        foreach (var channel in channels)
            channel.Show(Publisher.IsLinkedChannel(channel.channel));
        lblNotice.SetActive(Publisher.IsGuestUser());
    }

    void OnBtnChannel(HalvornChannelType channel)
    {
        if (isAccountConnectRun)
            return;
        var isLinked = Publisher.IsLinkedChannel(channel);
        if (isLinked && channel == HalvornChannelType.AppleGameCenter)
        {
            UISystemDialog.ShowPopupDialog_One(TextKey.Str_Notice, LinkedAlready, TextKey.Confirm);
            return;
        }
        UISystemDialog.ShowDelayUI(true);
        if (isLinked)
            Publisher.DisconnectFromChannel(channel, Done);
        else
            Publisher.TryConnectChannel(channel, Done);
    }

    void Done(bool success)
    {
        UISystemDialog.ShowDelayUI(false);
        if (this.Lives())
            Invalidate();
    }
}

/// <summary>The button that links or unlinks a channel.</summary>
public sealed class ChannelLinkOption : UIBaseCtrl
{
    public HalvornChannelType channel;
    public Button button;
    public Label label;
    public SceneObject linkedMark,
        unavailable;
    public string linkText = "",
        linkedText = "";

    public void Show(bool isLinked)
    {
        linkedMark.SetActive(isLinked);
        Write(label, isLinked ? linkedText : linkText);
    }
}
