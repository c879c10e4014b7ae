/*
 * Opens, closes and switches the chat window between the public tab and the guild tab. The first
 * use of instance places the template, and OnCreated binds the entry, the tabs and the chat
 * callbacks. Both tabs end in SetSwap, which redraws the window from currentChatType, the same
 * state by which Say picks the connection. Closing only hides the window, while EndSession
 * destroys it.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Chat;

/// <summary>
/// The one chat window, for the public channels and the guild. Lines are collected also while it is closed; it stays over scene loads,
/// until the logout.
/// </summary>
public sealed partial class UIChattingManager : UIBasePopupCtrl, IEndsWithSession
{
    public enum EChatType
    {
        /// <summary>
        /// Starts at 1 because SetSwap compares the value with the index in chatRoot plus one.
        /// </summary>
        Normal = 1,
        Guild,
    }

    const string Template = "ui/chat";
    const int EnterChannel = TextKey.Str_Chat_MaxChannelOver,
        NoSuchChannel = TextKey.Str_Chat_Unit_Content_3,
        NoGuild = TextKey.Guild_Not_Join,
        GuildChat = TextKey.GuildChatting_Name;

    /// <summary>
    /// Set in OnCreated. Once that window is destroyed it no longer passes the Alive check in
    /// instance, and the next use places the template anew.
    /// </summary>
    static UIChattingManager? current;

    public SceneObject chattingWindow;

    /// <summary>Public, guild.</summary>
    public Toggle[] chatBtn;
    public SceneObject[] chatRoot;
    public Label currentChannelLabel,
        lengthLabel;
    public Button closeButton,
        sendButton;
    public TextInput chattingInput;
    public SceneObject guildChattingNewMark;

    EChatType currentChatType = EChatType.Normal;

    /// <summary>The single instance, created on first use.</summary>
    public static UIChattingManager? instance => current.Alive() ?? Templates.Place(Template)?.Below<UIChattingManager>();

    /// <summary>
    /// Looked up at each use. While there is no module, calls through it do nothing and its states
    /// read as null, which IsReadyToSay takes as not ready.
    /// </summary>
    static AChattingModule? Chat => AChattingModule.instance;

    public bool IsOpen => chattingWindow.ActiveSelf;

    /// <summary>On the territory war's field the guild chat is the default.</summary>
    public static bool IsAtWar =>
        CommonSceneManager.Instance.CurrentActiveScene() == SceneName.GuildDominionField
        || Player.loadingToNextSceneMode == ESceneModeType.Scene_InGameGuildDominion;

    public override void OnCreated()
    {
        current = this;
        World.KeepOverLoads(Object.Root);
        chattingInput.Submitted.Set(OnInputChattingText);
        chattingInput.Changed.Set(OnInputEditingText);
        ShowLength();
        // The tabs are bound only if there are exactly two, the public one first. The handlers
        // index chatBtn in the same order.
        if (chatBtn is [var channel, var guild])
        {
            channel.Changed.Set(OnChatSwapNormal);
            guild.Changed.Set(OnChatSwapGuild);
        }
        BindChannels();
        BindQuickChat();
        ChattingEventSetting();
        ShowChannel();
        guildChattingNewMark.SetActive(false);
        chattingWindow.SetActive(false);
    }

    /// <summary>Takes over what both of the chat's connections hear.</summary>
    public void ChattingEventSetting()
    {
        // Without a chat module nothing is registered, and this has to be called again once there
        // is one.
        Chat?.SetEventCallBackMethod(Res_TextSummit, Res_ChannelChange);
        Chat?.SetEventCallBackMethodGuild(Res_TextSummitGuild, Res_ChannelChangeGuild);
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        Chat?.DisconnectChatting();
    }

    /// <summary>
    /// Takes the same root that OnCreated kept over scene loads, which no scene change would
    /// remove.
    /// </summary>
    public void EndSession() => World.Destroy(Object.Root);

    public void OpenChattingWindow()
    {
        SetActivePopupID();
        channelSelectRoot.SetActive(false);
        chattingWindow.SetActive(true);
        UIInstantChatting.instance?.DisableText();
        if (TopBar?.chattingNewMark is { } mark)
        {
            // A lit mark on the top bar passes to the window's guild mark. This has to come before
            // SetSwap, which puts the guild mark out again if the guild tab is the one that opens.
            if (mark.ActiveSelf)
                guildChattingNewMark.SetActive(true);
            mark.SetActive(false);
        }
        if (chatBtn.ElementAtOrDefault(IsAtWar ? 1 : 0) is { } tab)
            tab.Value = true;
        // Called whether or not setting the tab raised a change, so that root, channel name and
        // marks match currentChatType in any case.
        SetSwap();
        chattingInput.Focus();
    }

    CommonTopMenuCtrl? TopBar => GetUIBaseChildComponent<CommonTopMenuCtrl>();

    /// <summary>What lies above the window closes first.</summary>
    public void OnCloseBtn()
    {
        if (channelSelectRoot.ActiveSelf)
            OnBtnGroupSelectWindow();
        else if (isChoosing)
            WriteOn();
        else
            CloseAtOnce();
    }

    /// <summary>With all that lies above it, because the game goes on with something else.</summary>
    public void CloseAtOnce()
    {
        channelSelectRoot.SetActive(false);
        CloseQuickChatWIndow();
        AskForChannel(false);
        chattingInput.Blur();
        chattingWindow.SetActive(false);
        guildChattingNewMark.SetActive(false);
        SetReleasePoupID();
    }

    public override void CloseWindow() => OnCloseBtn();

    void OnChatSwapNormal()
    {
        // Changed is also raised for the tab that goes off, and only the one that is on may set
        // the type.
        if (!chatBtn[0].Value)
            return;
        // It was meant for a guild that is no longer the player's. The next press would tell it to everybody.
        if (currentChatType == EChatType.Guild && Player.netPlayerData.guildNo == 0)
            chattingInput.Value = "";
        currentChatType = EChatType.Normal;
        SetSwap();
    }

    void OnChatSwapGuild()
    {
        // IsReadyToSay calls this directly when the player has lost the guild while its tab is on.
        // The check passes then, and the branch below leads back to the public tab.
        if (!chatBtn[1].Value)
            return;
        if (Player.netPlayerData.guildNo == 0)
        {
            CreateNoGuildMsg();
            // This toggle's Changed is bound to OnChatSwapNormal. currentChatType is still
            // unchanged here, so that handler can tell a text meant for the lost guild, which it
            // drops, from one typed in the public tab, which it keeps.
            chatBtn[0].Value = true;
            return;
        }
        currentChatType = EChatType.Guild;
        SetSwap();
    }

    void SetSwap()
    {
        // Guild is 2, so chatRoot[1] shows and chatRoot[0] hides.
        for (var i = 0; i < chatRoot.Length; i++)
            chatRoot[i].SetActive((int)currentChatType == i + 1);
        channelSelectButton.Object.SetActive(currentChatType == EChatType.Normal);
        ShowChannel();
        if (currentChatType == EChatType.Normal)
            RepositionChattingWindow();
        else
        {
            guildChattingNewMark.SetActive(false);
            GuildGridReposition();
        }
    }

    /// <summary>
    /// The limit is the one that OnInputChattingText checks before sending.
    /// </summary>
    void ShowLength() => Write(lengthLabel, $"{chattingInput.Value.Length}/{Const_Chatting_Value}");

    void ShowChannel() =>
        Write(
            currentChannelLabel,
            currentChatType == EChatType.Guild ? Text(GuildChat) : Chat?.GetCurrentConnectedChannel(false) ?? ""
        );

    static string Text(int id) => Tables.GetGameStringTableText(id);
}
