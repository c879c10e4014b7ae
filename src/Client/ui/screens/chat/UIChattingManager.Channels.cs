using Kestrin.Engine;

namespace Kestrin.Client.Chat;

/// <summary>Changing the channel: first a group of channels, then a number within it.</summary>
public sealed partial class UIChattingManager
{
    const int ChannelsOfGroup = 100;

    public Button channelSelectButton,
        groupSelectCloseBtn;
    public SceneObject channelSelectRoot;
    public Button[] channelGroupBtn;

    /// <summary>Behind the buttons of the groups, and as high as they need.</summary>
    public Widget groupsPlate;

    /// <summary>Takes the place of the message's entry.</summary>
    public TextInput channelInput;

    /// <summary>Says which group a button stands for.</summary>
    public sealed class ChannelSelectData : Component
    {
        public int groupNumber;
    }

    int selectGroupNumber;
    bool isChoosing;

    void BindChannels()
    {
        foreach (var (group, button) in channelGroupBtn.Index())
        {
            var data = button.Object.GetOrAdd<ChannelSelectData>();
            data.groupNumber = group;
            button.Clicked.Set(() => OnBtnSelectGroup(data));
        }
        channelInput.Submitted.Set(OnChannelInput);
        channelSelectRoot.SetActive(false);
        AskForChannel(false);
    }

    public void OnChannelBtn() => channelSelectRoot.SetActive(true);

    public void OnBtnGroupSelectWindow()
    {
        channelSelectRoot.SetActive(false);
        WriteOn();
    }

    /// <summary>Groups without a server can't be chosen.</summary>
    void ShowGroups()
    {
        const int Title = 68,
            Line = 58;
        for (var i = 0; i < channelGroupBtn.Length; i++)
            channelGroupBtn[i].Object.SetActive(Chat?.GetServerInfoFromChannel(i * ChannelsOfGroup + 1) != null);
        groupsPlate.Height = Title + Line * channelGroupBtn.Count(button => button.Object.ActiveSelf);
    }

    public void OnBtnSelectGroup(ChannelSelectData data)
    {
        selectGroupNumber = data.groupNumber * ChannelsOfGroup;
        channelSelectRoot.SetActive(false);
        AskForChannel(true);
        channelInput.Focus();
    }

    /// <summary>Whoever turns away from the number wants to write again.</summary>
    bool IsPressedElsewhere =>
        isChoosing && Input.ButtonDown() && UICamera.Hovered != channelInput.Object && UICamera.Hovered != sendButton.Object;

    void AskForChannel(bool on)
    {
        isChoosing = on;
        chattingInput.Object.SetActive(!on);
        channelInput.Value = "";
        if (!on)
            channelInput.Blur();
        channelInput.Object.SetActive(on);
    }

    /// <summary>Unless the press has opened something above the chat.</summary>
    void WriteOn()
    {
        AskForChannel(false);
        if (GetActivePopup() == this)
            chattingInput.Focus();
    }

    /// <summary>The channel shows as soon as the chat's server has confirmed it.</summary>
    void OnChannelInput()
    {
        if (channelInput.Value is not { Length: > 0 } entry)
            return;
        channelInput.Value = "";
        if (!int.TryParse(string.Concat(entry.Where(char.IsAsciiDigit)), out var number) || number is < 1 or >= ChannelsOfGroup)
        {
            Refuse(EnterChannel);
            return;
        }
        var channel = number + selectGroupNumber;
        if (Chat?.GetServerInfoFromChannel(channel) == null)
            Refuse(NoSuchChannel);
        else
        {
            if (Chat.IsSameGroup(channel))
                Chat.ChangeChatChannel(number);
            else
                Chat.DisconnectChatAndNewChannelConnect(channel);
            WriteOn();
        }
    }

    void Refuse(int reason)
    {
        UISystemDialog.ShowSlideMessage(reason);
        AddSystemLine(Text(reason));
    }
}
