using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>One war between two guilds, kept under its own number.</summary>
[Stored("War")]
public sealed class War
{
    public static readonly TimeSpan Length = TimeSpan.FromMinutes(60);

    /// <summary>No war begins so long after its guild has signed up.</summary>
    static readonly TimeSpan LongestWait = TimeSpan.FromHours(1);

    /// <summary>Manas with which everybody begins.</summary>
    const int FirstManas = 40;

    public long No { get; set; }
    public DateTime Begin { get; set; }
    public DateTime End { get; set; }

    /// <summary>The guild that joined, and the one that was found for it.</summary>
    public List<long> Guilds { get; set; } = [];

    public List<WarTile> Tiles { get; set; } = [];
    public Dictionary<long, Warrior> Warriors { get; set; } = [];

    public bool IsSettled { get; set; }

    /// <summary>The winner, or 0 while nothing is decided and after a draw.</summary>
    public long Winner { get; set; }

    /// <summary>A starting base has fallen.</summary>
    public bool IsDecidedEarly { get; set; }

    public DateTime NextMove { get; set; }

    /// <summary>The chat has called the war "soon", and has yet to say that it has begun.</summary>
    public bool IsAwaited { get; set; }

    public static War? Find(Store store, long no) => no == 0 || store.Open(no).IsDamaged ? null : store.Open(no).Get<War>();

    /// <summary>The asking player's war, over or not.</summary>
    public static War? Of(Call call)
    {
        if (call.Info.GuildNo == 0)
            return null;
        var war = Find(call.Store, GuildWarRecord.Of(call, call.Info.GuildNo).War);
        if (war is { IsSettled: false })
            WarRivals.CatchUp(call, war);
        if (war is { IsSettled: false, IsAwaited: true } && war.Begin <= call.Now)
            war.Announce(call);
        return war;
    }

    /// <summary>The guild's latest war in which a member took part: the next one may have begun while the member read the mail.</summary>
    public static War? LatestOf(Call call, long userNo)
    {
        var war = Of(call);
        if (war == null || war.Warriors.ContainsKey(userNo))
            return war;
        var before = Find(call.Store, GuildWarRecord.Of(call, call.Info.GuildNo).WarBefore);
        return before?.Warriors.ContainsKey(userNo) == true ? before : war;
    }

    /// <summary>The war of the asking player's guild, over or not.</summary>
    /// <exception cref="Refusal">There is none, or the player was expelled while looking at it.</exception>
    public static War Known(Call call)
    {
        Guild.Of(call);
        return Of(call) ?? throw new Refusal(ResultCode.eDOMINATION_ENTER_INVALID_DATE);
    }

    /// <summary>The war that the player may act in.</summary>
    public static War Running(Call call)
    {
        var war = Known(call);
        Refusal.Unless(!war.IsSettled, ResultCode.eDOMINATION_ENTER_BATTLE_OVER);
        Refusal.Unless(war.Begin <= call.Now, ResultCode.eDOMINATION_ENTER_MATCH_TIME);
        return war;
    }

    /// <summary>A guild of about the same strength that a neighbour leads and that isn't at war; 0 when there is none.</summary>
    static long FindRival(Call call, Guild guild)
    {
        var own = GuildWarRecord.Of(call, guild.Info.GuildNo);
        var neighbours = Neighbours.Of(call.Store);
        var rivals = Guild
            .All(call.Store)
            .Where(no =>
                no != guild.Info.GuildNo
                && Guild
                    .Of(call.Store, no)
                    .Members.Exists(member => member.Position == eGuildPosition.Master && neighbours.Contains(member.No))
                && Find(call.Store, GuildWarRecord.Of(call, no).War)?.IsRunning(call.Now) != true
            );
        return rivals
            .OrderBy(no => Math.Abs(GuildWarRecord.Of(call, no).Score - own.Score))
            .ThenByDescending(no => no)
            .FirstOrDefault();
    }

    /// <summary>Signs a guild up. Its war begins after the time for matching; without a rival it has won at once.</summary>
    public static void Start(Call call, Guild guild)
    {
        var rival = FindRival(call, guild);
        if (rival == 0)
        {
            WarEnd.WinByDefault(call, guild);
            return;
        }
        // The rival's last war may have run out unwatched; its rewards and guards must not be left behind.
        if (Find(call.Store, GuildWarRecord.Of(call, rival).War) is { IsSettled: false } last)
            WarRivals.CatchUp(call, last);
        var number = call.Store.NextNo();
        var war = call.Store.Open(number).Get<War>();
        war.No = number;
        war.Begin = call.Now + call.Server.Options.WarMatching;
        war.End = war.Begin + Length;
        war.Guilds = [guild.Info.GuildNo, rival];
        war.NextMove = war.Begin.AddSeconds(WarRivals.ShortestPause);
        war.Tiles =
        [
            .. WarMap.All.Select(place => new WarTile
            {
                X = place.X,
                Y = place.Y,
                Id = place.Tile,
                Updated = call.Now,
                Harvested = call.Now.AddDays(-1),
                GuildNo =
                    WarMap.OwnerAt(place.X) is { } side && call.Tables.GetDominionTileTable(place.Tile)!.function_have != 0
                        ? war.Guilds[side]
                        : 0,
            }),
        ];
        foreach (var no in war.Guilds)
        {
            var record = GuildWarRecord.Of(call, no);
            var outdated = Find(call.Store, record.WarBefore);
            record.WarBefore = record.War;
            record.War = war.No;
            record.Today++;
            outdated?.Forget(call);
        }
        war.Announce(call);
    }

    /// <summary>When neither guild looks back to it any more, its islands needn't fill the saved games for ever.</summary>
    void Forget(Call call)
    {
        if (Guilds.Exists(no => GuildWarRecord.Of(call, no) is var record && (record.War == No || record.WarBefore == No)))
            return;
        Tiles.Clear();
        Warriors.Clear();
    }

    void Announce(Call call)
    {
        IsAwaited = Begin > call.Now;
        foreach (var no in Guilds)
            call.Server.Chat.TellOfWar(Guild.Of(call.Store, no), hasBegun: !IsAwaited);
    }

    /// <summary>A member who leaves the guild takes the guards along, and breaks off an attack.</summary>
    public static void Withdraw(Call call, long guildNo, long userNo)
    {
        if (Find(call.Store, GuildWarRecord.AsStored(call.Store, guildNo).War) is not { IsSettled: false } war)
            return;
        // It may be over since nobody has looked at it: who took part to its end is still paid.
        WarRivals.CatchUp(call, war);
        if (war.IsSettled)
            return;
        var battles = new WarBattles(call, war);
        foreach (var tile in war.Tiles)
        {
            var teams = tile.Teams.FindAll(team => team.UserNo == userNo);
            if (teams.Count == 0 && tile.Attacker != userNo)
                continue;
            if (tile.Attacker == userNo)
                tile.Attacker = 0;
            foreach (var team in teams)
            {
                tile.Teams.Remove(team);
                battles.Release(team);
            }
            war.Changed(call, tile, eDominationMessageType.None, userNo);
        }
        call.Server.War.SendOut(call, war, userNo);
    }

    public bool IsRunning(DateTime now) => !IsSettled && now < End && !IsFromWrongClock(now);

    /// <summary>It was signed up for while the clock was ahead: the guilds shouldn't have to wait for it.</summary>
    public bool IsFromWrongClock(DateTime now) => Begin - now > LongestWait;

    public long EnemyOf(long guildNo) => Guilds[0] == guildNo ? Guilds[1] : Guilds[0];

    /// <summary>Own state of a member, made when first asked for.</summary>
    public Warrior Warrior(long userNo)
    {
        if (!Warriors.TryGetValue(userNo, out var warrior))
            Warriors[userNo] = warrior = new Warrior
            {
                Key = $"{No}-{Guid.NewGuid():N}",
                Manas = [FirstManas, FirstManas, FirstManas],
            };
        return warrior;
    }

    public WarTile Tile(int x, int y) =>
        Tiles.Find(tile => tile.X == x && tile.Y == y) ?? throw new Refusal(ResultCode.eDOMINATION_BUILD_INVALID_MAP);

    public WarTile Tile(GUILD_DOMINATION_SIMPLE_MAP place) => Tile(place.X, place.Y);

    public IEnumerable<WarTile> Around(WarTile tile) => Tiles.Where(other => WarMap.IsBeside(tile.X, tile.Y, other.X, other.Y));

    public int Score(Call call, long guildNo) =>
        Tiles.Where(tile => tile.GuildNo == guildNo).Sum(tile => call.Tables.GetDominionTileTable(tile.Id)!.dominion_point);

    /// <summary>Notes what somebody has done to an island, and tells everybody in the war.</summary>
    public void Changed(Call call, WarTile tile, eDominationMessageType what, long userNo)
    {
        var player = call.Store.FindAccount(userNo)!;
        tile.Event = what;
        tile.EventUser = player.Info.UserName;
        tile.EventGuild = player.Info.GuildNo;
        tile.Updated = tile.Updated < call.Now ? call.Now : tile.Updated.AddMilliseconds(1);
        call.Server.War.Show(call, this, tile);
    }

    /// <summary>An island as one player may see it: the marks of the own guild only, under the key that the player knows.</summary>
    public GUILD_DOMINATION_MAP Show(Call call, WarTile tile, long viewer)
    {
        var row = call.Tables.GetDominionTileTable(tile.Id)!;
        var guildNo = call.Store.FindAccount(viewer)!.Info.GuildNo;
        var holder = tile.GuildNo == 0 ? null : Guild.Of(call.Store, tile.GuildNo);
        var mark = tile.Marks.GetValueOrDefault(guildNo);
        var isProtected = tile.ProtectedUntil > call.Now;
        return new GUILD_DOMINATION_MAP
        {
            MapKey = Warrior(viewer).Key,
            X = tile.X,
            Y = tile.Y,
            TileId = tile.Id,
            TileType = (eGuildDominationTileType)row.tile_type,
            GuildNo = tile.GuildNo,
            GuildName = holder?.Info.Name ?? "",
            EmblemId = holder?.Info.EmblemId ?? [],
            State =
                row.tile_type == (int)UGameDefine.GUILD_DOMINION_TILE_TYPE.StartingBase ? eGuildDominationMapState.Headquarters
                : row.tile_type == (int)UGameDefine.GUILD_DOMINION_TILE_TYPE.Base ? eGuildDominationMapState.Base
                : tile.GuildNo != 0 ? eGuildDominationMapState.Occupation
                : eGuildDominationMapState.None,
            LocationState =
                tile.Attacker != 0 ? eGuildDominationLocationState.Battle
                : isProtected ? eGuildDominationLocationState.Protection
                : eGuildDominationLocationState.None,
            Item = (eGuildDominationItem)tile.ItemAt(call.Now),
            RemainItemQty = tile.ItemUses,
            EndItemTime = isProtected ? tile.ProtectedUntil : tile.ItemEnds,
            UpdateDateTime = tile.Updated,
            ResourceDateTime = tile.Harvested,
            Marking = mark.Kind,
            MarkingNumber = mark.Number,
            ListTeam = [.. tile.Teams.SelectMany((team, order) => Show(call, team, order + 1))],
            EventUserName = tile.EventUser,
            EventGuildNo = tile.EventGuild,
            MessageType = tile.Event,
            RecentBattleUser = tile.Attacker,
        };
    }

    /// <summary>For a player who comes to look: who attacks counts more than what has happened on the island since.</summary>
    public GUILD_DOMINATION_MAP ShowAnew(Call call, WarTile tile)
    {
        var shown = Show(call, tile, call.Account.No);
        if (tile.Attacker == 0)
            return shown;
        var attacker = call.Store.FindAccount(tile.Attacker)!.Info;
        shown.MessageType = eDominationMessageType.Attack;
        shown.EventUserName = attacker.UserName;
        shown.EventGuildNo = attacker.GuildNo;
        return shown;
    }

    static IEnumerable<_Guild_Domination_Defense_Team> Show(Call call, PlacedTeam team, int order)
    {
        var owner = call.Store.FindAccount(team.UserNo)!;
        for (var slot = 0; slot < team.Heroes.Count; slot++)
        {
            var hero = owner.FindHero(team.Heroes[slot]) ?? new _UNIT_INFO();
            yield return new _Guild_Domination_Defense_Team
            {
                UserNo = owner.No,
                UserName = owner.Info.UserName,
                UserExp = owner.Info.Exp,
                UnitNo = hero._nUnitNo,
                UnitId = hero._nUnitId,
                TeamType = team.Type,
                TeamSlot = slot,
                UnitLevel = hero._nLevel,
                UnitGrade = hero._nGrade,
                UltimateGrade = hero._nUltimateGrade,
                Costume = new Portrait(call, owner).CostumeOf(hero),
                OrderNo = order,
            };
        }
    }

    /// <summary>Places a team, if there is room.</summary>
    public bool Place(Call call, WarTile tile, PlacedTeam team)
    {
        if (tile.Teams.Count >= call.Tables.GetDominionTileTable(tile.Id)!.defense_team)
            return false;
        tile.Teams.Add(team);
        return true;
    }
}

/// <summary>A member in one war.</summary>
public sealed class Warrior
{
    /// <summary>Opens the war's channel for this player alone.</summary>
    public string Key { get; set; } = "";

    /// <summary>The three resources of the war.</summary>
    public int[] Manas { get; set; } = [0, 0, 0];

    /// <summary>How often heroes were set free for rubies.</summary>
    public int Resets { get; set; }

    public _Guild_Domination_User_Action Actions { get; set; } = new();

    // The battle that is going on.
    public string Token { get; set; } = "";
    public int X { get; set; }
    public int Y { get; set; }
    public List<long> Heroes { get; set; } = [];
}
