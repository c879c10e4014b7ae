/*
 * Runs the client's chat, guild chat and guild war modules against a running server and waits with
 * Until for what comes back. JoinChat logs in and waits for channel 1; FoundGuild needs a login
 * first and leaves the account with a guild of its own. The war tests log in, found a guild, join,
 * enter and connect, in that order. The callbacks write into lines, guildLines and channel, which
 * the waiting conditions read.
 */
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;

namespace Kestrin.Client.Tests;

public sealed class ChannelTests : OnlineTest
{
    readonly List<_CHAT_INFO> lines = [];
    readonly List<_GUILD_CHAT_INFO> guildLines = [];
    int channel;

    static AChattingModule Chat => AChattingModule.instance!;
    static AGuildDominionModule War => AGuildDominionModule.instance!;

    void JoinChat()
    {
        LogIn();
        // The callbacks are set before the server list is asked for, since its answer leads to the
        // login whose channel number is awaited.
        Chat.SetEventCallBackMethod(lines.Add, number => channel = number);
        Chat.SetEventCallBackMethodGuild(guildLines.Add, _ => { });
        Chat.GetChattingServerInfoList();
        Until(() => channel == 1, "the chat's login");
    }

    static void Say(string text) =>
        Chat.REQ_PROTOCOL_CHAT_SEND_MESSAGE(
            new _CHAT_INFO
            {
                szMessage = text,
                szUserName = "Ada",
                nGainType = (int)UGameDefine.EChattingType.Normal,
            }
        );

    void FoundGuild()
    {
        // Experience and gold go into the server's own store, because the server decides there
        // whether the guild may be founded. The client's guild number is set by hand afterwards.
        Server.Game.Run(() =>
        {
            var account = Server.Game.Store.FindAccount(NetGlobalData.Suid)!;
            account.Info.Exp = 5000;
            account.Info.Gold = 50_000;
        });
        var guild = Assert.IsType<GuildCreateRes>(
            Ask((ok, no) => Game.Req_GuildCreate(ok, no, true, 1, [11, 1], "Hello", "Lamps"))
        );
        Player.netPlayerData.guildNo = guild.Guild.GuildNo;
    }

    [Fact]
    public void Lines_come_back_before_the_next_one_may_follow()
    {
        JoinChat();
        Say("first");
        // Sent while the first line is still on its way, so it is thrown away and not queued: the
        // list ends up as first, second.
        Say("dropped");
        Until(() => lines.Count == 1);
        Say("second");
        Until(() => lines.Count == 2);
        Assert.Equal(["first", "second"], lines.Select(line => line.szMessage));
        Assert.Equal(eCHAT_STATE.Receive, Chat.eChatState);
        Assert.Contains("1 - 1", Chat.GetCurrentConnectedChannel(false));

        Chat.ChangeChatChannel(7);
        Until(() => channel == 7);
        Say("third");
        Until(() => lines.Count == 3);
        Assert.Equal(7, lines[2].nChannelId);
    }

    [Fact]
    public void The_server_hears_that_a_silent_player_is_still_there()
    {
        JoinChat();
        FoundGuild();
        Chat.GetGuildChatServerInfoAfterGuild(null);
        Until(() => Chat.eGuildChatState == eCHAT_STATE.Login);
        // Silent runs empty once both the chat and the guild's chat have answered. Their states
        // stay at Login, so an answer doesn't pass for a line of chat.
        Server.Game.Chat.AskWhoIsThere();
        Until(() => Server.Game.Chat.Silent.Count == 0);
        Assert.Equal((eCHAT_STATE.Login, eCHAT_STATE.Login), (Chat.eChatState, Chat.eGuildChatState));
    }

    [Fact]
    public void Who_was_accepted_meanwhile_is_in_the_guilds_chat_as_soon_as_the_account_says_so()
    {
        JoinChat();
        // The guild takes the account in on the server alone. The client learns of it by loading
        // the user again, and nothing here asks for the guild's chat.
        Server.Game.Run(() =>
        {
            var store = Server.Game.Store;
            var guild = Kestrin.Server.Guild.Of(store, Kestrin.Server.Guild.All(store).First());
            guild.Add(store.FindAccount(NetGlobalData.Suid)!, Server.Game.Now);
        });
        var isLoaded = false;
        Game.REQ_LoadUserInfo(() => isLoaded = true, NetGlobalData.Suid);
        Until(() => isLoaded && Chat.eGuildChatState == eCHAT_STATE.Login, "the guild's chat");
    }

    [Fact]
    public void Players_of_a_dead_server_land_on_another()
    {
        JoinChat();
        Chat.listAllChatServer.Add(
            new _CHAT_SERVER_INFO
            {
                ServerId = 9,
                ChannelGroupId = 1,
                PublicIp = "127.0.0.1",
                Port = 1,
            }
        );
        // Channel 105 belongs to group 1, whose added server can't be reached at port 1. The
        // client ends up in channel 5, the same place within group 0, on the server that works.
        Chat.DisconnectChatAndNewChannelConnect(105);
        Assert.False(Chat.IsConnected());
        Until(() => channel == 5, "the chat");
        Say("back");
        Until(() => lines.Count == 1);
        Assert.True(Chat.IsSameGroup(5));
    }

    /// <summary>Nor while a request waits that may lead into the battle. A map that shows then has to be loaded anew.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_wars_line_comes_back_during_a_battle_without_a_question(bool isInBattle)
    {
        LogIn();
        FoundGuild();
        Ask((ok, no) => Game.Req_GuildDominationJoin(ok, _ => no()));
        var war = Assert.IsType<GuildDominationEnterRes>(Ask((ok, no) => Game.Req_GuildDominationEnter(ok, _ => no())));
        Player.playerGuildDominionData.mapKey = war.mapKey;
        War.SetServerInfo(war.dominationServer);
        War.ConnectServer();
        Until(War.IsConnected);
        Player.currentSceneMode = UGameDefine.ESceneModeType.Scene_GuildDominionField;
        if (isInBattle)
            Player.currentSceneMode = UGameDefine.ESceneModeType.Scene_InGameGuildDominion;
        else
            Game.retryReqProtocol = new GuildDominationBattleStartReq();
        Server.Game.War.CloseLinks();
        Until(() => !War.IsConnected());
        Until(War.IsConnected);
        // Back on the field, IsReconnect is raised only in the case where the field was showing
        // during the loss, not in the one where a battle was.
        Player.currentSceneMode = UGameDefine.ESceneModeType.Scene_GuildDominionField;
        Steps(3);
        Assert.Equal(!isInBattle, War.IsReconnect);
    }

    /// <summary>They are named again when the player joins a guild.</summary>
    [Fact]
    public void Who_chats_stays_on_the_server_when_the_servers_are_named_again()
    {
        JoinChat();
        var servers = Assert.IsType<ChatServerInfoRes>(Ask((ok, no) => Game.REQ_ChatServerInfoReq(ok, no)));
        // This server can't be reached. A client that left its connection for it would fail the
        // next check and not get its line back.
        servers.chatServer = new()
        {
            ServerId = 99,
            PublicIp = "127.0.0.1",
            Port = 1,
        };
        Chat.Success_ChatServerInfoReq(servers);
        Assert.True(Chat.IsConnected());
        Say("still here");
        Until(() => lines.Count == 1);
    }

    [Fact]
    public void A_guild_whose_server_cannot_be_reached_takes_another()
    {
        LogIn();
        FoundGuild();
        var servers = Assert.IsType<ChatServerInfoRes>(Ask((ok, no) => Game.REQ_ChatServerInfoReq(ok, no)));
        // The server named for the guild can't be reached, so a login in guild channel 1 shows
        // that another was taken.
        servers.guildChatServer = new()
        {
            ServerId = 99,
            PublicIp = "127.0.0.1",
            Port = 1,
        };
        var guildChannel = 0;
        Chat.SetEventCallBackMethodGuild(null, number => guildChannel = number);
        Chat.Success_ChatServerInfoReq(servers);
        Until(() => guildChannel == 1, "the guild's login");

        // Somebody who has been sent away doesn't knock again.
        Account.guildNo = 0;
        Server.Game.Chat.CloseLinks();
        Until(() => Chat.eGuildChatState == eCHAT_STATE.Disconnected);
        // The steps leave time for a new attempt, which would show as a change of state.
        Steps(300);
        Assert.Equal(eCHAT_STATE.Disconnected, Chat.eGuildChatState);
    }

    [Fact]
    public void A_new_guild_has_its_chat_with_notices_and_a_memory()
    {
        JoinChat();
        FoundGuild();
        // Both notices are sent before the guild's chat is connected, so the module has to keep
        // them until its login and send them then.
        Chat.REQ_PROTOCOL_CHAT_SEND_MESSAGE_GUILD_NOTICE(
            new _GUILD_CHAT_INFO { Message = new _GUILD_BOARD { Message = "21/Ada" } }
        );
        Chat.REQ_PROTOCOL_CHAT_SEND_MESSAGE_GUILD_NOTICE(
            new _GUILD_CHAT_INFO { Message = new _GUILD_BOARD { Message = "22/Ben" } }
        );
        var isFound = false;
        Chat.GetGuildChatServerInfoAfterGuild(() => isFound = true);
        Until(() => isFound && guildLines.Count == 2, "both notices");
        Assert.Equal((false, eCHAT_STATE.Login), (Player.isFirstGuildCreateAndJoin, Chat.eChatState));

        Until(() => Chat.eGuildChatState == eCHAT_STATE.Receive);
        Chat.REQ_PROTOCOL_CHAT_SEND_MESSAGE_GUILD(new _GUILD_CHAT_INFO { Message = new _GUILD_BOARD { Message = "hello" } });
        Until(() => guildLines.Count == 3);
        // Null means no answer yet, so even an empty history would end the wait.
        List<_GUILD_BOARD>? history = null;
        Chat.REQ_GUILD_HISTORY_CHAT(entries => history = entries);
        Until(() => history != null);
        Assert.Equal(["21/Ada", "22/Ben", "hello"], history!.Select(entry => entry.Message));

        Chat.DisconnectGuild();
        Assert.Equal((eCHAT_STATE.None, true), (Chat.eGuildChatState, Chat.IsConnected()));
    }

    /// <summary>
    /// Channels go by the hundred from 1: 100 is the last of group 0, and 105 gives (105 - 1) / 100
    /// = 1. 305 would be group 3, which isn't listed, so no server comes back and -1 stands for
    /// that null.
    /// </summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(100, 0)]
    [InlineData(105, 1)]
    [InlineData(305, -1)]
    public void Channels_find_the_server_of_their_group(int number, int group)
    {
        // The guild's server comes first and shares group 1, so a search by group alone would
        // return it for channel 105.
        Game.Receive(
            new ChatServerInfoRes
            {
                listAllChatServer =
                [
                    new() { ChatServerType = eChatServerType.Guild, ChannelGroupId = 1 },
                    new() { ChannelGroupId = 0 },
                    new() { ChannelGroupId = 1 },
                ],
            },
            ResultCode.Success
        );
        var server = Chat.GetServerInfoFromChannel(number);
        Assert.Equal(group, server?.ChannelGroupId ?? -1);
        Assert.NotEqual(eChatServerType.Guild, server?.ChatServerType);
        Assert.Equal("", Chat.GetCurrentConnectedChannel(true));
    }

    [Fact]
    public void The_war_tells_its_news_and_asks_when_it_is_lost()
    {
        LogIn();
        FoundGuild();
        Assert.IsType<GuildDominationJoinRes>(Ask((ok, no) => Game.Req_GuildDominationJoin(ok, code => no())));
        var war = Assert.IsType<GuildDominationEnterRes>(Ask((ok, no) => Game.Req_GuildDominationEnter(ok, code => no())));
        Player.playerGuildDominionData.mapKey = war.mapKey;
        var logins = 0;
        var reloads = 0;
        var marked = "";
        War.SetServerInfo(war.dominationServer);
        // Three callbacks are watched: the first for a login, the third for a mark, and the last
        // for the reload after a loss.
        War.SetCallBack(
            _ => logins++,
            null,
            mark => marked = $"{mark.X} {mark.Y}",
            null,
            null,
            null,
            null,
            null,
            null,
            null,
            () => reloads++
        );
        // Sent without a connection, this mark is dropped and not kept for later, unlike a guild
        // notice: marked is still empty after the login.
        War.REQ_PROTOCOL_GUILD_DOMINATION_MAP_MARKING(1, 1, 1, 1, 1);
        War.ConnectServer();
        Until(() => logins == 1 && Player.playerGuildDominionData.playerCount > 0, "the war's login");
        Assert.Equal("", marked);
        // The last argument comes back as the mark's X, hence 3 before 1.
        War.REQ_PROTOCOL_GUILD_DOMINATION_MAP_MARKING(1, 1, 1, 1, 3);
        Until(() => marked == "3 1", "the mark");

        War.Disconnect();
        // An address that can't be reached stands for the loss. The module then raises IsReconnect
        // and waits; the request below brings it back to the war, seen as a second login and one
        // reload.
        War.SetServerInfo(new _CHAT_SERVER_INFO { PublicIp = "127.0.0.1", Port = 1 });
        War.ConnectServer();
        Until(() => War.IsReconnect, "the question");
        War.Req_GuildDominationTcpServer();
        Until(() => logins == 2 && reloads == 1, "the war after the loss");
    }
}
