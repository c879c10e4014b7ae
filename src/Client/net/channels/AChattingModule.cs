using System.Diagnostics.CodeAnalysis;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// The public chat and the chat of the player's guild, each over a connection of its own that comes back after a loss. The public
/// channels are numbered across groups of a hundred, and each group has its server.
/// </summary>
public sealed class AChattingModule
    : Component,
        IEndsWithSession,
        ITakesAnswer<ChatServerInfoRes>,
        ITakesAnswer<LoadSelectingPacketRes>
{
    const int ChannelsOfGroup = 100;
    const int EnterText = TextKey.Str_Chat_ChannelEnter,
        ChannelText = TextKey.Str_Chat_Channel;

    /// <summary>Seconds between a loss and the next attempt.</summary>
    const double Pause = 3;

    static AChattingModule? current;

    readonly ChannelLink world,
        guild;
    readonly Queue<_GUILD_CHAT_INFO> missingGuildAlramChatInfo = [];

    Action<_CHAT_INFO>? onSuccessMessageRes;
    Action<int>? onSuccessChannelRes;
    Action<_GUILD_CHAT_INFO>? onSuccessMessageResGuild;
    Action<int>? onSuccessChannelResGuild;
    Action<List<_GUILD_BOARD>>? onResponseGuildHistoryChatCallBack;
    Action? onOutSideCallBack;
    uint loginKey;

    /// <summary>Numbered across groups.</summary>
    int tryChannelNumber;

    public static AChattingModule? instance => current.Alive();

    /// <summary>The channel within its group.</summary>
    public int chatChannel { get; private set; } = 1;

    public int guildChatChannel { get; private set; } = 1;

    public List<_CHAT_SERVER_INFO> listAllChatServer { get; private set; } = [];

    public _CHAT_SERVER_INFO? normalChatServer => world.Server;

    public eCHAT_STATE eChatState => world.State;

    public eCHAT_STATE eGuildChatState => guild.State;

    static UNetworkPlayerData Account => Player.netPlayerData;

    public AChattingModule()
    {
        world = new ChannelLink(ConnectLoginChattingServer);
        guild = new ChannelLink(ConnectLoginChattingServerGuild);
    }

    public override void OnCreated()
    {
        current = this;
        TcpProcess.Receive<PROTOCOL_CHAT_ALIVE_REQ>(RES_PROTOCOL_CHAT_ALIVE_REQ);
        TcpProcess.Receive<PROTOCOL_CHAT_LOGIN_RES>(RES_CHAT_LOGIN_RES);
        TcpProcess.Receive<PROTOCOL_CHAT_RECEIVE_MESSAGE>(RES_PROTOCOL_CHAT_RECEIVE_MESSAGE);
        TcpProcess.Receive<PROTOCOL_CHAT_CHANGE_CHANNEL_RES>(RES_PROTOCOL_CHAT_CHANGE_CHANNEL_RES);
        TcpProcess.Receive<PROTOCOL_GUILD_CHAT_LOGIN_RES>(RES_CHAT_LOGIN_RES_GUILD);
        TcpProcess.Receive<PROTOCOL_GUILD_CHAT_RECEIVE_MESSAGE>(RES_PROTOCOL_CHAT_RECEIVE_MESSAGE_GUILD);
        TcpProcess.Receive<PROTOCOL_GUILD_CHAT_HISTORY_RESPONSE>(RES_GUILD_CHAT_HISTORY);
    }

    /// <summary>Goes back to the channel where the player was.</summary>
    public void ConnectLoginChattingServer() => REQ_PROTOCOL_CHAT_LOGIN_REQ(chatChannel);

    /// <summary>Only a connection that has just been made takes a login.</summary>
    public void REQ_PROTOCOL_CHAT_LOGIN_REQ(int channel)
    {
        if (eChatState != eCHAT_STATE.Connected)
            return;
        chatChannel = channel;
        world.LogIn(
            new PROTOCOL_CHAT_LOGIN_REQ
            {
                nUserNo = NetGlobalData.Suid,
                nLoginKey = loginKey,
                nChannelId = channel,
                Region = Player.Region,
            }
        );
    }

    public void ConnectLoginChattingServerGuild() => REQ_PROTOCOL_CHAT_LOGIN_REQ_GUILD(guildChatChannel);

    public void REQ_PROTOCOL_CHAT_LOGIN_REQ_GUILD(int channel)
    {
        if (eGuildChatState != eCHAT_STATE.Connected)
            return;
        guildChatChannel = channel;
        guild.LogIn(
            new PROTOCOL_GUILD_CHAT_LOGIN_REQ
            {
                UserNo = NetGlobalData.Suid,
                LoginKey = loginKey,
                GuildNo = Account.guildNo,
                Region = Player.Region,
            }
        );
    }

    void RES_CHAT_LOGIN_RES(PROTOCOL_CHAT_LOGIN_RES message, ResultCode result)
    {
        world.LoggedIn();
        onSuccessChannelRes?.Invoke(chatChannel);
    }

    void RES_CHAT_LOGIN_RES_GUILD(PROTOCOL_GUILD_CHAT_LOGIN_RES message, ResultCode result)
    {
        if (result == ResultCode.eGUILD_NOT_EXIST_USER_GUILD_INFO)
        {
            Guild.GuildMainCtrl.OnExpelled();
            return;
        }
        guild.LoggedIn();
        onSuccessChannelResGuild?.Invoke(guildChatChannel);
    }

    /// <summary>The server asks whether the player is still there.</summary>
    void RES_PROTOCOL_CHAT_ALIVE_REQ(PROTOCOL_CHAT_ALIVE_REQ message, ResultCode result)
    {
        REQ_PROTOCOL_CHAT_ALIVE_RES();
        REQ_PROTOCOL_CHAT_ALIVE_RES_GUILD();
    }

    public void REQ_PROTOCOL_CHAT_ALIVE_RES() => AnswerKeepAlive(world);

    public void REQ_PROTOCOL_CHAT_ALIVE_RES_GUILD() => AnswerKeepAlive(guild);

    /// <summary>A connection that isn't logged in is left out, so that the message which waits there stays.</summary>
    static void AnswerKeepAlive(ChannelLink link)
    {
        if (link.IsIn)
            link.Send(new PROTOCOL_CHAT_ALIVE_RES());
    }

    public override void OnDestroyed() => DisconnectChatting();

    public override void OnFrame()
    {
        CheckState();
        CheckGuildState();
        if (guild.IsReady && missingGuildAlramChatInfo.TryDequeue(out var notice))
            Post(notice);
    }

    /// <summary>A lost connection to the public chat comes back on another server.</summary>
    void CheckState()
    {
        world.Step();
        if (world.DownFor <= Pause)
            return;
        ChangeChatServerInfo();
        ReConnect();
    }

    /// <summary>One to the guild's chat stays with its server, unless that one can't be reached.</summary>
    void CheckGuildState()
    {
        guild.Step();
        // An officer has accepted the player, and an answer with the whole account has said so before the guild's screen was opened.
        if (eGuildChatState == eCHAT_STATE.None && world.IsIn && Account.guildNo != 0)
        {
            ChangeGuildChatServerInfo();
            ReConnectGuild();
            return;
        }
        if (guild.DownFor <= Pause || Account.guildNo == 0)
            return;
        if (guild.WasUnreachable)
            ChangeGuildChatServerInfo();
        ReConnectGuild();
    }

    // --- servers ---

    /// <summary>Asks where the chat is, unless it is connected.</summary>
    public void GetChattingServerInfoList()
    {
        if (!IsConnected())
            UGameProtocol.instance.REQ_ChatServerInfoReq(
                answer => Success_ChatServerInfoReq(answer as ChatServerInfoRes),
                Fail_ChatServerInfoReq
            );
    }

    /// <summary>After a guild was founded or joined: finds its chat, too, and calls back.</summary>
    public void GetGuildChatServerInfoAfterGuild(Action? callback)
    {
        onOutSideCallBack = callback;
        Player.isFirstGuildCreateAndJoin = true;
        UGameProtocol.instance.RequestLobbyServerCheckSelectList(GoOnAfterGuild, [Packet.ChatServerInfoReq]);
    }

    /// <summary>The lobby requests the chat's servers each time it is shown.</summary>
    public void Take(ChatServerInfoRes answer) => Success_ChatServerInfoReq(answer);

    public void Take(LoadSelectingPacketRes answer)
    {
        if (Player.isFirstGuildCreateAndJoin)
            ResponseGuildChatInfoAfterGuild(answer);
    }

    public void ResponseGuildChatInfoAfterGuild(LoadSelectingPacketRes res)
    {
        foreach (var answer in res.LoadingProtocolList.OfType<ChatServerInfoRes>())
            Success_ChatServerInfoReq(answer);
        GoOnAfterGuild();
    }

    /// <summary>Opens the guild screen, also when its chat server can't be found.</summary>
    void GoOnAfterGuild()
    {
        Player.isFirstGuildCreateAndJoin = false;
        var callback = onOutSideCallBack;
        onOutSideCallBack = null;
        callback?.Invoke();
    }

    /// <summary>Connects to the chat's servers; connections that stand are kept.</summary>
    public void Success_ChatServerInfoReq(ChatServerInfoRes? res)
    {
        if (res == null)
            return;
        loginKey = res.nLoginKey;
        listAllChatServer = res.listAllChatServer;
        if (!world.IsIn)
            chatChannel = res.channelID;
        ConnectInitialize(res.chatServer, res.guildChatServer);
    }

    void ConnectInitialize(_CHAT_SERVER_INFO? normalServer, _CHAT_SERVER_INFO? guildServer)
    {
        // The player may have chosen a channel on another server than the one that is named first.
        if (IsThere(normalServer) && !world.IsIn)
            world.Keep(normalServer);
        if (IsThere(guildServer) && Account.guildNo != 0)
            guild.Keep(guildServer);
    }

    public void Fail_ChatServerInfoReq() { }

    static bool IsThere([NotNullWhen(true)] _CHAT_SERVER_INFO? server) => server?.PublicIp is { Length: > 0 };

    /// <summary>Chooses another server for the public chat; <see cref="ReConnect"/> goes there.</summary>
    public void ChangeChatServerInfo() => world.Server = Another(world.Server, eChatServerType.Normal);

    /// <summary>The same for the guild's chat and <see cref="ReConnectGuild"/>.</summary>
    public void ChangeGuildChatServerInfo() => guild.Server = Another(guild.Server, eChatServerType.Guild);

    public void ReConnect() => ReConnect(world);

    public void ReConnectGuild() => ReConnect(guild);

    public void SendRequest(Protocol message) => world.Send(message);

    /// <summary>On a lost connection the message follows the next login, which is tried at once.</summary>
    public void SendRequestGuild(Protocol message)
    {
        guild.Send(message);
        if (guild.State == eCHAT_STATE.Disconnected)
            ReConnectGuild();
    }

    static void ReConnect(ChannelLink link)
    {
        if (link.Server is { } server)
            link.Connect(server);
    }

    /// <summary>A server of this type at random; the same when it is alone.</summary>
    _CHAT_SERVER_INFO? Another(_CHAT_SERVER_INFO? lost, eChatServerType type)
    {
        var others = listAllChatServer.FindAll(server => server.ChatServerType == type && server.ServerId != lost?.ServerId);
        return others.Count == 0 ? lost : others[Rng.Int(0, others.Count)];
    }

    public bool IsConnected() => world.Client.IsConnected();

    public void DisconnectChatting()
    {
        world.Stop();
        DisconnectGuild();
    }

    public void DisconnectGuild()
    {
        guild.Stop();
        missingGuildAlramChatInfo.Clear();
    }

    public void EndSession() => DisconnectChatting();

    // --- public channels ---

    public void SetEventCallBackMethod(Action<_CHAT_INFO>? onMessage, Action<int>? onChannel)
    {
        onSuccessMessageRes = onMessage;
        onSuccessChannelRes = onChannel;
    }

    /// <summary>Says something in the channel. It is dropped while the last line is still on its way.</summary>
    public void REQ_PROTOCOL_CHAT_SEND_MESSAGE(_CHAT_INFO line)
    {
        if (!world.IsReady)
            return;
        line.nUserNo = NetGlobalData.Suid;
        line.nChannelId = chatChannel;
        world.Say(new PROTOCOL_CHAT_SEND_MESSAGE { chatInfo = line });
    }

    static int GroupOf(int number) => (number - 1) / ChannelsOfGroup;

    /// <summary>The server of a channel that is numbered across groups.</summary>
    public _CHAT_SERVER_INFO? GetServerInfoFromChannel(int number) =>
        listAllChatServer.Find(server =>
            server.ChatServerType == eChatServerType.Normal && server.ChannelGroupId == GroupOf(number)
        );

    public bool IsSameGroup(int number) => normalChatServer?.ChannelGroupId == GroupOf(number);

    /// <summary>Every line goes to the chat window, the own ones as well; they tell that the next one may follow.</summary>
    void RES_PROTOCOL_CHAT_RECEIVE_MESSAGE(PROTOCOL_CHAT_RECEIVE_MESSAGE message, ResultCode result)
    {
        if (message.chatInfo.nUserNo == NetGlobalData.Suid)
            world.OwnLineCame();
        onSuccessMessageRes?.Invoke(message.chatInfo);
    }

    /// <summary>Moves within the group; the channel's callback tells when it is done.</summary>
    public void ChangeChatChannel(int channel) => REQ_PROTOCOL_CHAT_CHANGE_CHANNEL_REQ(channel);

    public void REQ_PROTOCOL_CHAT_CHANGE_CHANNEL_REQ(int channel)
    {
        chatChannel = channel;
        SendRequest(new PROTOCOL_CHAT_CHANGE_CHANNEL_REQ { nChannelId = channel });
    }

    void RES_PROTOCOL_CHAT_CHANGE_CHANNEL_RES(PROTOCOL_CHAT_CHANGE_CHANNEL_RES message, ResultCode result)
    {
        if (onSuccessChannelRes == null)
            return;
        chatChannel = message.nChannelId;
        onSuccessChannelRes(chatChannel);
    }

    /// <summary>Moves to a channel of another group, and so to its server.</summary>
    public void DisconnectChatAndNewChannelConnect(int number)
    {
        tryChannelNumber = number;
        TryConnect();
    }

    /// <summary>Connects to the server that has the channel which was asked for last.</summary>
    public void TryConnect()
    {
        if (GetServerInfoFromChannel(tryChannelNumber) is not { } server)
            return;
        chatChannel = tryChannelNumber % ChannelsOfGroup;
        world.Connect(server);
    }

    /// <summary>Names the channel, as a player reads it.</summary>
    /// <param name="isEnterMsg">As a greeting.</param>
    public string GetCurrentConnectedChannel(bool isEnterMsg) =>
        normalChatServer is not { } server
            ? ""
            : string.Format(
                Tables.GetGameStringTableText(isEnterMsg ? EnterText : ChannelText),
                $"{server.ChannelGroupId + 1} - {chatChannel}"
            );

    // --- guild ---

    public void SetEventCallBackMethodGuild(Action<_GUILD_CHAT_INFO>? onMessage, Action<int>? onChannel)
    {
        onSuccessMessageResGuild = onMessage;
        onSuccessChannelResGuild = onChannel;
    }

    public void REQ_PROTOCOL_CHAT_SEND_MESSAGE_GUILD(_GUILD_CHAT_INFO line)
    {
        if (!guild.IsReady)
            return;
        line.UserNo = NetGlobalData.Suid;
        line.ChannelId = guildChatChannel;
        guild.Say(new PROTOCOL_GUILD_CHAT_SEND_MESSAGE { chatInfo = line });
    }

    /// <summary>Sends a system notice to the guild's chat, as soon as the connection allows.</summary>
    public void REQ_PROTOCOL_CHAT_SEND_MESSAGE_GUILD_NOTICE(_GUILD_CHAT_INFO notice)
    {
        if (guild.IsReady)
            Post(notice);
        else
            missingGuildAlramChatInfo.Enqueue(notice);
    }

    void Post(_GUILD_CHAT_INFO notice)
    {
        notice.UserNo = 0;
        notice.ChannelId = guildChatChannel;
        notice.Message.MemberPosition = eGuildPosition.None;
        guild.Say(new PROTOCOL_GUILD_CHAT_SEND_MESSAGE { chatInfo = notice });
    }

    void RES_PROTOCOL_CHAT_RECEIVE_MESSAGE_GUILD(PROTOCOL_GUILD_CHAT_RECEIVE_MESSAGE message, ResultCode result)
    {
        if (message.chatInfo.UserNo == NetGlobalData.Suid)
            guild.OwnLineCame();
        else if (message.chatInfo.UserNo == 0)
            Guild.GuildMainCtrl.OnNotice(message.chatInfo.Message.Message);
        onSuccessMessageResGuild?.Invoke(message.chatInfo);
    }

    [Obsolete(Uncalled.SoFar)]
    public void REQ_PROTOCOL_CHAT_CHANGE_CHANNEL_REQ_GUILD(int channel)
    {
        guildChatChannel = channel;
        SendRequestGuild(new PROTOCOL_CHAT_CHANGE_CHANNEL_REQ { nChannelId = channel });
    }

    /// <summary>For a server with several channels in a guild. The answer has the id of the public one, so it isn't routed here.</summary>
    [Obsolete(Uncalled.SoFar)]
    public void RES_PROTOCOL_CHAT_CHANGE_CHANNEL_RES_GUILD(PROTOCOL_CHAT_CHANGE_CHANNEL_RES message, ResultCode result)
    {
        if (onSuccessChannelResGuild == null)
            return;
        guildChatChannel = message.nChannelId;
        onSuccessChannelResGuild(guildChatChannel);
    }

    /// <summary>Asks for what the guild said last.</summary>
    public void REQ_GUILD_HISTORY_CHAT(Action<List<_GUILD_BOARD>> callback)
    {
        onResponseGuildHistoryChatCallBack = callback;
        SendRequestGuild(new PROTOCOL_GUILD_CHAT_HISTORY_REQUEST());
    }

    void RES_GUILD_CHAT_HISTORY(PROTOCOL_GUILD_CHAT_HISTORY_RESPONSE message, ResultCode result) =>
        onResponseGuildHistoryChatCallBack?.Invoke(message.chatInfo);
}
