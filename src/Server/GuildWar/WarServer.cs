using System.Net;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Server;

/// <summary>
/// Tells everybody who looks at a territory war what happens there. All actions come over the gate; of the notices that clients send
/// here only the marks count, for the rest the server knows better.
/// </summary>
public sealed class WarServer : ChannelServer
{
    static readonly TimeSpan Beat = TimeSpan.FromSeconds(2);

    public WarServer(GameServer game, IPAddress address, int port)
        : base(game, address, port) => _ = Repeat(Beat, MoveAll);

    protected override void Receive(Link link, Protocol message)
    {
        if (message is PROTOCOL_GUILD_DOMINATION_LOGIN_REQ login)
        {
            LogIn(link, login);
            return;
        }
        if (link.UserNo == 0)
            throw new InvalidDataException($"{message.Packet} before the login");
        if (message is PROTOCOL_GUILD_DOMINATION_MAP_MARKING mark && link.WarNo != 0)
            Mark(link, mark);
    }

    protected override void Left(Link link)
    {
        if (War.Find(Game.Store, link.WarNo) is { } war)
            TellCounts(CallOf(link), war);
    }

    /// <summary>An island has changed.</summary>
    public void Show(Call call, War war, WarTile tile) =>
        TellEach(war, link => new PROTOCOL_GUILD_DOMINATION_MAP_UPDATE { TargetMap = war.Show(call, tile, link.UserNo) });

    /// <summary>Says the same to everybody in a war, or to one of the guilds.</summary>
    public void Tell(War war, Protocol message, long onlyGuild = 0) =>
        Tell(In(war).Where(link => onlyGuild == 0 || link.GuildNo == onlyGuild), message);

    /// <summary>For whoever is no longer a member the war is over: the client then asks for its outcome, and hears why there is none.</summary>
    public void SendOut(Call call, War war, long userNo)
    {
        var own = In(war).Where(link => link.UserNo == userNo).ToList();
        if (own.Count == 0)
            return;
        Tell(own, new PROTOCOL_GUILD_DOMINATION_GAME_END_RES());
        own.ForEach(link => link.GuildNo = 0);
        TellCounts(call, war);
    }

    /// <summary>Says to each what is meant for that player alone.</summary>
    public void TellEach(War war, Func<Link, Protocol> message)
    {
        foreach (var link in In(war))
            Tell([link], message(link));
    }

    /// <summary>A guild's members who count as present: connected players, and all neighbours.</summary>
    public int CountOf(Call call, War war, long guildNo)
    {
        var neighbours = Neighbours.Of(call.Store);
        return In(war).Count(link => link.GuildNo == guildNo)
            + Math.Min(
                WarRivals.MostActive,
                Guild.Of(call.Store, guildNo).Members.Count(member => neighbours.Contains(member.No))
            );
    }

    void LogIn(Link link, PROTOCOL_GUILD_DOMINATION_LOGIN_REQ login)
    {
        var account = Game.Store.FindAccount(login.UserNo) ?? throw new InvalidDataException("a war without an account");
        var call = new Call(Game, account);
        var war = War.Of(call);
        if (
            war is null
            || !war.Warriors.TryGetValue(account.No, out var warrior)
            || warrior.Key == ""
            || warrior.Key != login.MapKey
        )
            throw new InvalidDataException($"{login.UserNo} has no way into this war");
        Admit(link, account.No);
        link.GuildNo = account.Info.GuildNo;
        link.WarNo = war.No;
        Tell([link], new PROTOCOL_GUILD_DOMINATION_LOGIN_RES { IsLogin = true });
        TellCounts(call, war);
    }

    void TellCounts(Call call, War war)
    {
        foreach (var guildNo in war.Guilds)
            Tell(
                war,
                new PROTOCOL_GUILD_DOMINATION_USER_COUNT
                {
                    GuildNo = guildNo,
                    GuildCount = CountOf(call, war, guildNo),
                    EnmeyGuildCount = CountOf(call, war, war.EnemyOf(guildNo)),
                    UpdateDateTime = call.Now,
                },
                guildNo
            );
    }

    void Mark(Link link, PROTOCOL_GUILD_DOMINATION_MAP_MARKING mark)
    {
        if (!Enum.IsDefined(mark.Action) || !Enum.IsDefined(mark.Marking) || !Enum.IsDefined(mark.MarkingNumber))
            throw new InvalidDataException("a mark of no kind");
        var war = War.Find(Game.Store, link.WarNo)!;
        if (
            Guild.Of(Game.Store, link.GuildNo).PositionOf(link.UserNo)
                is not (eGuildPosition.Master or eGuildPosition.DeputyMaster)
            || war.Tiles.Find(tile => tile.X == mark.X && tile.Y == mark.Y) is not { } tile
        )
            return;
        Mark(war, link.GuildNo, tile, mark.Marking, mark.MarkingNumber, mark.Action == eGuildDominationMarkingAction.Enter);
    }

    /// <summary>Sets or removes a guild's mark, and tells that guild.</summary>
    public void Mark(
        War war,
        long guildNo,
        WarTile tile,
        eGuildDominationMarking kind,
        eGuildDominationMarkingNumber number,
        bool isSet
    )
    {
        // A number stands on one island only.
        foreach (var other in war.Tiles.Where(other => other != tile && other.Marks.GetValueOrDefault(guildNo) == (kind, number)))
            if (other.Marks.Remove(guildNo))
                TellMark(war, guildNo, other);
        tile.Marks.Remove(guildNo);
        if (isSet)
            tile.Marks[guildNo] = (kind, number);
        TellMark(war, guildNo, tile);
    }

    void TellMark(War war, long guildNo, WarTile tile)
    {
        // The client takes over the mark whatever the action is: to remove one, it must be none.
        var isSet = tile.Marks.TryGetValue(guildNo, out var mark);
        foreach (var member in In(war).Where(member => member.GuildNo == guildNo))
            Tell(
                [member],
                new PROTOCOL_GUILD_DOMINATION_MAP_MARKING_RES
                {
                    GuildNo = guildNo,
                    Action = isSet ? eGuildDominationMarkingAction.Enter : eGuildDominationMarkingAction.Remove,
                    Marking = mark.Kind,
                    MarkingNumber = mark.Number,
                    MapKey = war.Warrior(member.UserNo).Key,
                    X = tile.X,
                    Y = tile.Y,
                }
            );
    }

    IEnumerable<Link> In(War war) => Links.Where(link => link.WarNo == war.No);

    Call CallOf(Link link) => new(Game, Game.Store.FindAccount(link.UserNo)!);

    /// <summary>Whoever is connected sees the moves as they come due, and the end on time.</summary>
    void MoveAll()
    {
        foreach (var link in Links.DistinctBy(link => link.WarNo).ToList())
            Move(link);
    }

    void Move(Link link)
    {
        try
        {
            Game.Run(() => War.Of(CallOf(link)));
        }
        catch (Exception e) when (e is not ObjectDisposedException)
        {
            Log.Error($"the neighbours in war {link.WarNo}", e);
        }
    }
}
