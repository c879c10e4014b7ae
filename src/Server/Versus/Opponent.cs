/*
 * Builds the defending side of a versus battle, for the battle's answer and for the list of
 * rivals. The constructor does nearly all the work: a bot is read from the league's bots and
 * returns early, while a player is put together from a Portrait, the league and the account's
 * VersusRecord. Heroes must be set before Team, Orbs and Costumes, which are matched against it by
 * unit number. Afterwards ToListEntry turns the result into a list entry, and Comment looks up the
 * player's text whenever it is read.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>Somebody to fight, with the team that defends.</summary>
sealed class Opponent
{
    readonly Call call;
    /// <summary>
    /// Null for a bot, which is how Comment and ToListEntry tell that there is no account to ask.
    /// </summary>
    readonly Portrait? player;
    readonly Rival rival;

    /// <param name="sent">The team that a friend sends, if it isn't the one that defends in the league.</param>
    public Opponent(Call call, League league, Rival rival, eTeamType? sent = null)
    {
        this.call = call;
        this.rival = rival;
        if (rival.IsBot)
        {
            var bot = league.Bots().First(bot => bot.id == rival.No);
            Team = bot.GetTeamInfoList(league.Defence);
            Heroes = bot.GetUnitInfoList();
            User = new _PVP_USER
            {
                userNo = bot.id,
                isBot = true,
                userName = NameOf(call, bot.id),
                score = bot.bot_score,
                leaderUnitId = bot.bot_leader_unit_id,
            };
            // A bot keeps the empty Orbs, Costumes and Strategy from their initialisers.
            return;
        }
        player = new Portrait(call, rival.No);
        User = league.Show(rival.No);
        Strategy = call.Store.FindAccount(rival.No)!.Get<VersusRecord>().Show(league.Defence);
        Heroes = sent is { } team ? player.Team(team) : league.DefendersOf(rival.No);
        // The client keeps the last opponent's hero in a slot that isn't named.
        for (byte slot = 0; slot < 4; slot++)
        {
            // Picked heroes fill the slots in the order of their list; others stand where their
            // team has them. With two picked heroes, slots 2 and 3 get null and are sent with
            // number 0.
            var hero = league.IsPicked(rival.No) ? Heroes.ElementAtOrDefault(slot) : HeroAt(slot);
            Team.Add(
                new _TEAM_INFO
                {
                    TeamType = (byte)league.Defence,
                    TeamSlot = slot,
                    UnitNo = hero?._nUnitNo ?? 0,
                    UnitID = hero?._nUnitId ?? 0,
                }
            );
        }
        Orbs = player.Info._listOrbInfo.FindAll(orb => Heroes.Exists(hero => hero._nUnitNo == orb.UnitNo));
        Costumes = player.Info._listCostumeInfo.FindAll(costume => Heroes.Exists(hero => hero._nUnitNo == costume.UnitNo));

        // Looks in the team that was sent, although the entry is labelled as the league's defence.
        // An empty place gives a null number, which matches no hero.
        _UNIT_INFO? HeroAt(byte slot)
        {
            var placed = player.Info._listTeamInfo.Find(placed =>
                placed.TeamType == (byte)(sent ?? league.Defence) && placed.TeamSlot == slot
            );
            return Heroes.Find(hero => hero._nUnitNo == placed?.UnitNo);
        }
    }

    public _PVP_USER User { get; }
    public List<_TEAM_INFO> Team { get; } = [];
    public List<_UNIT_INFO> Heroes { get; }
    public List<_ORB_INFO> Orbs { get; } = [];
    public List<_COSTUME_INFO> Costumes { get; } = [];
    public _PVP_STRATEGY Strategy { get; } = new();
    public string Comment => player is null ? "" : call.Store.FindAccount(rival.No)!.Get<VersusRecord>().Comment;

    /// <summary>
    /// Drops the empty slots that the constructor added. The level of a bot is that of its first
    /// hero, at least 1, so a bot needs a hero here.
    /// </summary>
    public _PVP_USER_FOR_MATCH_LIST ToListEntry() =>
        new()
        {
            UserNo = User.userNo,
            UserName = User.userName,
            // The list names a bot by its leader, whom several have; their ships tell them apart.
            GuildName = User.isBot ? User.userName : User.GuildName,
            IsBot = User.isBot,
            Score = User.score,
            AccountLevel = player?.Level ?? Math.Max(1, Heroes[0]._nLevel),
            PvpLeague = League.Class(call, User.score),
            MatchStatus = rival.Status,
            StrategyId = Strategy,
            Team = Team.FindAll(slot => slot.UnitNo != 0),
            Unit = Heroes,
            Orb = Orbs,
        };

    /// <summary>The names of bot teams.</summary>
    public static string NameOf(Call call, int bot)
    {
        // The remainder keeps the row inside the list and the name the same for the same bot: with
        // 10 ships, bot 23 gets row 3.
        var ships = Spoken.Read("lines.csv").FindAll(row => row[0] == "ship");
        return Spoken.In(call.Server.Language, ships[bot % ships.Count], 1);
    }
}
