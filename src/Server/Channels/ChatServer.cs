using System.Net;
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>
/// The public chat with its channels and the chats of the guilds. A line comes back to its sender, too: the client shows it
/// only then, and sends no other before.
/// </summary>
public sealed class ChatServer : ChannelServer
{
    /// <summary>Announcements hold several fields.</summary>
    const int LongestText = 100;

    static readonly int LongestLine = ChatRules.LongestMasked(UGameDefine.Const_Chatting_Value);

    /// <summary>How long a client may take to say that it is still there.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    /// <summary>What players may send besides plain lines: heroes and orbs found, guilds founded, secret stages opened.</summary>
    static readonly UGameDefine.EChattingType[] Announcements =
    [
        UGameDefine.EChattingType.Unit,
        UGameDefine.EChattingType.Orb,
        UGameDefine.EChattingType.Announcement,
        UGameDefine.EChattingType.SecretStageOpen,
        UGameDefine.EChattingType.GuildSecretStageOpen,
    ];

    /// <summary>What the server writes on the board by itself.</summary>
    static readonly GuildNotice?[] BoardNotices =
    [
        GuildNotice.Joined,
        GuildNotice.Exiled,
        GuildNotice.Left,
        GuildNotice.NewMaster,
        GuildNotice.NewDeputy,
        GuildNotice.DeputyReleased,
        GuildNotice.NewWords,
        GuildNotice.Quest,
    ];

    /// <summary>What members have found. Their clients tell it, and the board keeps it.</summary>
    static readonly GuildNotice?[] Finds = [GuildNotice.NewUnit, GuildNotice.NewOrb];

    public ChatServer(GameServer game, IPAddress address, int port)
        : base(game, address, port) => _ = Repeat(Patience, AskWhoIsThere);

    /// <summary>A player has said something in a channel, or in the chat of a guild: channel, guild, name.</summary>
    public event Action<int, long, string>? Heard;

    /// <summary>Public channels on which somebody listens.</summary>
    public List<int> BusyChannels => [.. Links.Select(link => link.Channel).Where(channel => channel != 0).Distinct()];

    public List<long> BusyGuilds => [.. Links.Select(link => link.GuildNo).Where(guild => guild != 0).Distinct()];

    /// <summary>Players who hear what is said in a channel or, when it is 0, in a guild's chat.</summary>
    public int CountListeners(int channel, long guild) =>
        (channel != 0 ? On(channel) : In(guild)).DistinctBy(link => link.UserNo).Count();

    /// <summary>They were asked whether they are still there, and nothing has come from them since.</summary>
    public List<long> Silent => [.. Links.Where(link => link.IsSilent).Select(link => link.UserNo)];

    /// <summary>
    /// Disconnects those who were silent since the last time: a line may stand long after its game has stopped. Clients answer once
    /// they have heard of their login, so none may be under way meanwhile.
    /// </summary>
    public void AskWhoIsThere() =>
        Game.Run(() =>
        {
            foreach (var link in Links.Where(link => link.IsSilent))
                link.Close();
            var present = Links.Where(link => !link.IsSilent).ToList();
            present.ForEach(link => link.IsSilent = true);
            Tell(present, new PROTOCOL_CHAT_ALIVE_REQ());
        });

    /// <summary>Sends a chat line for an account that isn't connected.</summary>
    public void Say(int channel, Account speaker, string text) =>
        Tell(
            On(channel),
            new PROTOCOL_CHAT_RECEIVE_MESSAGE
            {
                chatInfo = new _CHAT_INFO
                {
                    nChannelId = channel,
                    nUserNo = speaker.No,
                    szUserName = speaker.Info.UserName,
                    nGainType = (int)UGameDefine.EChattingType.Normal,
                    szMessage = text,
                },
            }
        );

    /// <summary>Shows the members of a guild that their territory war is about to begin or has begun, wherever they are.</summary>
    public void TellOfWar(Guild guild, bool hasBegun) =>
        Tell(
            Links.Where(link => link.Channel != 0 && guild.Find(link.UserNo) is not null),
            new PROTOCOL_CHAT_RECEIVE_MESSAGE
            {
                // Region and state; the client has the words.
                chatInfo = new _CHAT_INFO
                {
                    nGainType = (int)UGameDefine.EChattingType.GuildWarNotice,
                    szMessage = hasBegun ? "0/2" : "0/1",
                },
            }
        );

    /// <summary>A line in a guild's chat, from a member or, without one, from the guild itself.</summary>
    public void SayToGuild(long guildNo, Account? speaker, string text)
    {
        var line = new _GUILD_BOARD { Message = text, RegDateTime = Game.Now };
        if (speaker is not null)
        {
            line.MemberName = speaker.Info.UserName;
            line.MemberPosition = Guild.Of(Game.Store, guildNo).PositionOf(speaker.No);
        }
        Keep(guildNo, line);
        Tell(
            In(guildNo),
            new PROTOCOL_GUILD_CHAT_RECEIVE_MESSAGE
            {
                chatInfo = new()
                {
                    ChannelId = 1,
                    UserNo = speaker?.No ?? 0,
                    Message = line,
                },
            }
        );
    }

    /// <summary>The client of an expelled player connects again, and hears from the refused login what has happened.</summary>
    public override void LeaveGuild(long userNo)
    {
        foreach (var link in Links.Where(link => link.UserNo == userNo && link.GuildNo != 0))
            link.Close();
    }

    protected override void Receive(Link link, Protocol message)
    {
        switch (message)
        {
            case PROTOCOL_CHAT_LOGIN_REQ login:
                LogIn(link, login.nUserNo, login.nLoginKey);
                link.Channel = Known(login.nChannelId);
                Tell([link], new PROTOCOL_CHAT_LOGIN_RES());
                break;
            case PROTOCOL_GUILD_CHAT_LOGIN_REQ login:
                var account = LogIn(link, login.UserNo, login.LoginKey);
                if (account.Info.GuildNo == 0)
                {
                    Tell([link], new PROTOCOL_GUILD_CHAT_LOGIN_RES(), ResultCode.eGUILD_NOT_EXIST_USER_GUILD_INFO);
                    break;
                }
                link.GuildNo = account.Info.GuildNo;
                Tell([link], new PROTOCOL_GUILD_CHAT_LOGIN_RES());
                break;
            case PROTOCOL_CHAT_ALIVE_RES when link.UserNo == 0:
                break;
            case PROTOCOL_CHAT_ALIVE_RES:
                Game.Store.FindAccount(link.UserNo)!.Get<Session>().Hear(Game.Now, Game.Now);
                break;
            case var _ when link.UserNo == 0:
                throw new InvalidDataException($"{message.Packet} before the login");
            case PROTOCOL_CHAT_SEND_MESSAGE { chatInfo: var line } when link.Channel != 0:
                PassOn(link, line);
                break;
            case PROTOCOL_CHAT_CHANGE_CHANNEL_REQ change:
                link.Channel = Known(change.nChannelId);
                Tell([link], new PROTOCOL_CHAT_CHANGE_CHANNEL_RES { nChannelId = link.Channel });
                break;
            case PROTOCOL_GUILD_CHAT_SEND_MESSAGE { chatInfo: var line } when link.GuildNo != 0:
                PassOn(link, line);
                break;
            case PROTOCOL_GUILD_CHAT_HISTORY_REQUEST when link.GuildNo != 0:
                Tell(
                    [link],
                    new PROTOCOL_GUILD_CHAT_HISTORY_RESPONSE { chatInfo = Game.Store.Open(link.GuildNo).Get<GuildTalk>().Lines }
                );
                break;
            default:
                throw new InvalidDataException($"{message.Packet} isn't expected here");
        }
    }

    Account LogIn(Link link, long userNo, uint key)
    {
        var account = Game.Store.FindAccount(userNo);
        if (account is null || account.Get<Session>().ChannelKey is var right && (right == 0 || right != key))
            throw new InvalidDataException($"{userNo} has no login for the chat");
        Admit(link, userNo);
        return account;
    }

    void PassOn(Link link, _CHAT_INFO line)
    {
        var isPlain = !Announcements.Contains((UGameDefine.EChattingType)line.nGainType);
        if (isPlain)
            line.nGainType = (int)UGameDefine.EChattingType.Normal;
        line.szMessage = Shortened(line.szMessage, isPlain ? LongestLine : LongestText);
        line.nUserNo = link.UserNo;
        line.nChannelId = link.Channel;
        // An opened guild stage is told in the guild's name.
        var sender = new Portrait(new Call(Game, Game.Store.FindAccount(link.UserNo)!), link.UserNo);
        var isOfGuild = line.nGainType == (int)UGameDefine.EChattingType.GuildSecretStageOpen;
        line.szUserName = isOfGuild && sender.GuildName != "" ? sender.GuildName : sender.Info.UserName;
        Tell(On(link.Channel), new PROTOCOL_CHAT_RECEIVE_MESSAGE { chatInfo = line });
        if (isPlain)
            Heard?.Invoke(link.Channel, 0, line.szUserName);
    }

    void PassOn(Link link, _GUILD_CHAT_INFO line)
    {
        // The client posts notices for its player without a name.
        var isNotice = line.UserNo == 0;
        var shown = new _GUILD_BOARD
        {
            Message = Shortened(line.Message.Message, isNotice ? LongestText : LongestLine),
            RegDateTime = Game.Now,
        };
        if (!isNotice)
        {
            shown.MemberName = NameOf(link);
            shown.MemberPosition = Guild.Of(Game.Store, link.GuildNo).PositionOf(link.UserNo);
        }
        var call = new Call(Game, Game.Store.FindAccount(link.UserNo)!);

        PROTOCOL_GUILD_CHAT_RECEIVE_MESSAGE From(long userNo) =>
            new()
            {
                chatInfo = new()
                {
                    ChannelId = 1,
                    UserNo = userNo,
                    Message = shown,
                },
            };
        // Its sender knows even a notice by the own number, or would wait for the echo.
        Tell([link], From(link.UserNo));
        if (isNotice && !IsTrue(call, link.GuildNo, shown.Message))
            return;
        Keep(link.GuildNo, shown);
        if (isNotice && Finds.Contains(GuildNotices.KindOf(call.Tables, shown.Message)))
            Guild.Of(Game.Store, link.GuildNo).Write(shown);
        Tell(In(link.GuildNo).Where(other => other != link), From(isNotice ? 0 : link.UserNo));
        if (isNotice)
            return;
        call.Goals.Did(Goal.GuildChat);
        Heard?.Invoke(0, link.GuildNo, shown.MemberName);
    }

    /// <summary>
    /// What the server writes on the guild's board goes into the chat only as it stands there, so that no member can announce
    /// a new master or an expulsion.
    /// </summary>
    static bool IsTrue(Call call, long guildNo, string notice) =>
        !BoardNotices.Contains(GuildNotices.KindOf(call.Tables, notice))
        || Guild
            .Of(call.Store, guildNo)
            .Board.Exists(line => line.MemberPosition == eGuildPosition.None && line.Message == notice);

    void Keep(long guildNo, _GUILD_BOARD line)
    {
        var lines = Game.Store.Open(guildNo).Get<GuildTalk>().Lines;
        lines.Add(line);
        if (lines.Count > GuildTalk.Kept)
            lines.RemoveRange(0, lines.Count - GuildTalk.Kept);
    }

    string NameOf(Link link) => Game.Store.FindAccount(link.UserNo)!.Info.UserName;

    IEnumerable<Link> On(int channel) => Links.Where(link => link.Channel == channel);

    IEnumerable<Link> In(long guildNo) => Links.Where(link => link.GuildNo == guildNo);

    static int Known(int channel) => Math.Clamp(channel, 1, UGameDefine.Const_MaxChattingChannel);

    static string Shortened(string text, int length) => text.Length <= length ? text : text[..length];
}

/// <summary>The recent lines of a guild's chat, kept under the guild's number.</summary>
[Stored("GuildTalk")]
public sealed class GuildTalk
{
    public const int Kept = 40;

    public List<_GUILD_BOARD> Lines { get; set; } = [];
}
