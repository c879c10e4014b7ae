using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>A league of the versus mode with the asking player's standing: the normal one, or a special one with rules of its own.</summary>
sealed class League
{
    public const int FirstScore = 1000;

    const int Rivals = 10;
    const int PlayerRivals = 4;
    const int AttacksKept = 20;
    const int Groups = 4;
    const int TeamSize = 4;

    /// <summary>What a battle between equals moves.</summary>
    const int Stake = 40;

    /// <summary>While the player is away, neighbours try the defence team this often.</summary>
    static readonly TimeSpan AttackEvery = TimeSpan.FromHours(5);

    readonly Call call;
    readonly UTable_SpecialPVP row;
    readonly List<UTable_PVPTeamLimit.SpecialTeamLimitData> rules;

    /// <param name="begun">Season of a battle that ends now: it counts for that one, also when the ladder has turned since.</param>
    public League(Call call, int group, int number, DateTime begun = default)
    {
        this.call = call;
        row =
            call.Tables.GetSpecialPVPTableList()
                .Find(row => row.sp_league_group == group && (group == 0 || row.sp_league_number == number))
            ?? throw new Refusal(ResultCode.ePVP_SEASON_CALCULATE_TIME);
        var ladder = call.Store.World.Get<Ladders>().All.GetValueOrDefault(Number)?.Find(begun);
        Refusal.Unless(ladder is not null || IsRunning(call, group), ResultCode.ePVP_SEASON_CALCULATE_TIME);
        Refusal.Unless(row.sp_league_lock == 0, ResultCode.eSPECIAL_PVP_TEAM_JOIN_ERROR);
        rules = VersusRules.Of(call.Tables, row);
        Ladder = ladder ?? LadderOf(call, Number);
        Record = call.Get<VersusRecord>();
        Standing = StandingOf(Record);
        // The clock was set back: the next free list of rivals isn't days away.
        if (Standing.RivalsChanged > call.Now)
            Standing.RivalsChanged = call.Now;
    }

    public League(Call call, _PVP_LEAGUE league)
        : this(call, league.LeagueGroup, league.LeagueNumber) { }

    /// <summary>The special leagues take turns, a week each.</summary>
    public static int GroupOf(DateTime season) => Calendar.InTurn(Calendar.WeekNumber(season), Groups) + 1;

    public static int NumberOf(int group, int number) => group == 0 ? 0 : group * 10 + number;

    public static bool IsRunning(Call call, int group) => group == 0 || group == GroupOf(Tally.Week(call.Now));

    /// <summary>
    /// The special leagues' teams end with their season. Nobody forms one without having opened its league, so where the player has
    /// no standing of this season, the team is from an earlier one.
    /// </summary>
    public static void DissolvePastTeams(Call call)
    {
        var standings = call.Get<VersusRecord>().Standings;
        var group = GroupOf(Tally.Week(call.Now));
        call.Info._listTeamInfo.RemoveAll(slot =>
            TeamOperations.IsSpecialLeague((eTeamType)slot.TeamType)
            && Calendar.IsNewWeek(standings.GetValueOrDefault(NumberOf(group, slot.TeamType % 10))?.Season ?? default, call.Now)
        );
    }

    /// <summary>Neighbours do a little better in one league than in another.</summary>
    public static Ladder LadderOf(Call call, int number)
    {
        var ladder = Ladder.Of(call, number, (no, step) => FirstScore + step * 11 + (no * (31 + number) + call.Now.Month) % 90);
        SeasonResults.Note(call, number, ladder);
        return ladder;
    }

    /// <summary>Numbers a league among all; the normal one is 0.</summary>
    public int Number => NumberOf(row.sp_league_group, row.sp_league_number);

    public DateTime Season => Ladder.Season;
    public DateTime End => Season.AddDays(7);
    public Ladder Ladder { get; }
    public VersusRecord Record { get; }
    public Standing Standing { get; }
    public bool IsSpecial => row.IsSpecialPVP();

    /// <summary>The ladder has turned since this season.</summary>
    public bool IsPast => call.Store.World.Get<Ladders>().All[Number] != Ladder;

    public eStaminaType Stamina => IsSpecial ? eStaminaType.SpecialPvp : eStaminaType.Pvp;
    public eTeamType Defence => (eTeamType)((int)eTeamType.PVP_DEFENSE + (IsSpecial ? row.sp_league_number : 0));

    public static ePvpLeagueType Class(Call call, int score) =>
        (ePvpLeagueType)(call.Tables.GetPVPTableList().Find(row => row.IsInclude(score))?.id ?? 1);

    public _PVP Show() =>
        new()
        {
            Score = ScoreOf(call.Account.No),
            Rank = Ladder.RankOf(call.Account.No),
            League = Class(call, ScoreOf(call.Account.No)),
            WinCount = Standing.Wins,
            DefeatCount = Standing.Losses,
            ContinueWinCount = Standing.Streak,
            Comment = Record.Comment,
            GuildName = new Portrait(call, call.Account).GuildName,
        };

    public _PVP_USER Show(long userNo)
    {
        var player = new Portrait(call, userNo);
        return new _PVP_USER
        {
            userNo = userNo,
            userExp = player.Info.Exp,
            userName = player.Info.UserName,
            GuildName = player.GuildName,
            rank = Ladder.RankOf(userNo),
            score = ScoreOf(userNo),
            leaderUnitId = player.Leader._nUnitId,
            leaderCostume = player.LeaderCostume,
        };
    }

    public List<_PVP_USER_FOR_MATCH_LIST> ShowRivals()
    {
        Standing.Rivals.RemoveAll(rival => (rival.IsBot || rival.Status == eMatchStatus.None) && !CanFight(rival));
        if (Standing.Rivals.Count == 0)
            ChangeRivals();
        return Standing.Rivals.ConvertAll(rival => new Opponent(call, this, rival).ToListEntry());
    }

    /// <summary>Picks some players with about the same score, and some bot teams.</summary>
    public void ChangeRivals()
    {
        var score = ScoreOf(call.Account.No);
        var players = Ladder
            .Scores.Keys.Where(no => no != call.Account.No)
            .OrderBy(no => Math.Abs(Ladder.Scores[no] - score))
            .Where(CanFight)
            .Take(2 * PlayerRivals)
            .ToArray();
        call.Random.Shuffle(players);
        var bots = Bots().OrderBy(bot => Math.Abs(bot.bot_score - score)).Take(2 * Rivals).ToArray();
        call.Random.Shuffle(bots);
        Standing.Rivals = [.. players.Take(PlayerRivals).Select(no => new Rival(no, false))];
        var ships = bots.DistinctBy(bot => Opponent.NameOf(call, bot.id));
        Standing.Rivals.AddRange(ships.Take(Rivals - Standing.Rivals.Count).Select(bot => new Rival(bot.id, true)));
        Standing.Rivals.Sort((one, other) => ScoreOf(one).CompareTo(ScoreOf(other)));
        Standing.RivalsChanged = call.Now;
    }

    /// <summary>A new season begins with half of what was won in the last one.</summary>
    public int ScoreOf(long userNo) =>
        Ladder.Scores.TryGetValue(userNo, out var score) ? (int)score
        : Ladder.Last.Find(old => old.UserNo == userNo) is { UserNo: not 0, Score: var last } ? (int)(last + FirstScore) / 2
        : FirstScore;

    public int ScoreOf(Rival rival) => rival.IsBot ? BotOf(rival)?.bot_score ?? FirstScore : ScoreOf(rival.No);

    UTable_Bot? BotOf(Rival rival) => Bots().FirstOrDefault(bot => bot.id == rival.No);

    public IEnumerable<UTable_Bot> Bots() =>
        IsSpecial
            ? call.Tables.GetSpecialPVPBotTableList().Where(bot => bot.bot_group == row.bot_group_id)
            : call.Tables.GetPVPBotTableList();

    /// <summary>Whether a player has a defence team that keeps to the rules.</summary>
    public bool CanFight(long userNo) => HasLeader(call.Store.LookAt(userNo), Defence) && Fits(DefendersOf(userNo));

    /// <summary>Players may take their defence team apart at any time, and an update may remove a bot's.</summary>
    public bool CanFight(Rival rival) => rival.IsBot ? BotOf(rival) is not null : CanFight(rival.No);

    /// <summary>The leader first. For a special league, neighbours pick those of their heroes who may come.</summary>
    public List<_UNIT_INFO> DefendersOf(long userNo)
    {
        var player = new Portrait(call, userNo);
        if (!IsPicked(userNo))
            return player.Team(Defence);
        var named = rules.FindAll(rule => rule.limitType == UTable_PVPTeamLimit.LimitType.SpecificUnit);
        return
        [
            .. player
                .Info._listUnitInfo.Where(hero => VersusRules.MayJoin(rules, ForRules(hero), asLeader: false))
                .OrderByDescending(hero => VersusRules.MayJoin(rules, ForRules(hero), asLeader: true))
                .ThenByDescending(hero => named.Exists(rule => rule.limitValue == ForRules(hero).Row.unit_category_ID))
                .Take(TeamSize),
        ];
    }

    public bool IsPicked(long userNo) => IsSpecial && Neighbours.Of(call.Store).Contains(userNo);

    public static bool HasLeader(Account? account, eTeamType team) =>
        account?.Info._listTeamInfo.Exists(slot => slot.TeamType == (byte)team && slot.TeamSlot == 0 && slot.UnitNo != 0) == true;

    /// <summary>What both sides' scores become.</summary>
    public void Settle(Rival rival, bool isWin)
    {
        var own = ScoreOf(call.Account.No);
        var change = Change(own, ScoreOf(rival), isWin);
        Ladder.Scores[call.Account.No] = Math.Max(0, own + change);
        (Standing.Wins, Standing.Losses) = isWin
            ? ((short)(Standing.Wins + 1), Standing.Losses)
            : (Standing.Wins, (short)(Standing.Losses + 1));
        Standing.Streak = isWin ? (short)(Standing.Streak + 1) : (short)0;
        if (Standing.Rivals.Find(listed => listed.No == rival.No && listed.IsBot == rival.IsBot) is { } entry)
            entry.Status = isWin ? eMatchStatus.Win : eMatchStatus.Lose;
        if (rival.IsBot || call.Store.FindAccount(rival.No) is not { } defender)
            return;

        Ladder.Scores[rival.No] = Math.Max(0, ScoreOf(rival.No) - change / 2);
        if (!Neighbours.Of(call.Store).Contains(rival.No))
            Attacked(StandingOf(defender.Get<VersusRecord>()), call.Account.No, isWin);
    }

    /// <summary>Neighbours have tried the defence team meanwhile; the better score wins more often.</summary>
    public void ReceiveAttacks()
    {
        if (Standing.LastAttack == default || !HasLeader(call.Account, Defence))
            Standing.LastAttack = call.Now;
        for (var n = 0; n < 3 && Standing.LastAttack + AttackEvery <= call.Now; n++)
        {
            Standing.LastAttack = n == 2 ? call.Now : Standing.LastAttack + AttackEvery;
            var own = ScoreOf(call.Account.No);
            var near = Neighbours
                .Of(call.Store)
                .Steps.Keys.OrderBy(no => Math.Abs(ScoreOf(no) - own))
                .Where(CanFight)
                .Take(6)
                .ToList();
            if (near.Count == 0)
                return;
            var attacker = near[call.Random.Next(near.Count)];
            var isLost = call.Chance(Expected(ScoreOf(attacker), own));
            Attacked(Standing, attacker, isLost);
            // Only a match of one's own puts a player on the ladder.
            if (Ladder.Scores.ContainsKey(call.Account.No))
                Ladder.Scores[call.Account.No] = Math.Max(0, own - Change(ScoreOf(attacker), own, isLost) / 2);
        }
    }

    /// <summary>Whether a team, with its leader first, keeps to the league's rules.</summary>
    public bool Fits(List<_UNIT_INFO> team) => team.Count > 0 && VersusRules.MayStart(rules, team.ConvertAll(ForRules));

    LeagueHero ForRules(_UNIT_INFO hero) => new(call.Tables.GetUnitTable(hero._nUnitId)!, hero._nUltimateGrade);

    void Attacked(Standing defender, long attacker, bool isLost)
    {
        var player = new Portrait(call, attacker);
        defender.Attacks.Add(
            new _PVP_DEFENSE_INFO
            {
                UserNo = attacker,
                UserName = player.Info.UserName,
                AccountLevel = player.Level,
                GuildName = player.GuildName,
                LeaderUnitId = player.Leader._nUnitId,
                Score = ScoreOf(attacker),
                League = Class(call, ScoreOf(attacker)),
                PvpStatus = isLost ? eMatchStatus.Lose : eMatchStatus.Win,
            }
        );
        if (defender.Attacks.Count > AttacksKept)
            defender.Attacks.RemoveAt(0);
        if (isLost)
            defender.AttacksLost++;
        else
            defender.AttacksWon++;
        defender.NewAttacks = Math.Min(defender.NewAttacks + 1, AttacksKept);
    }

    Standing StandingOf(VersusRecord record)
    {
        if (record.Standings.TryGetValue(Number, out var standing) && standing.Season == Season)
            return standing;
        standing = new Standing { Season = Season };
        if (!IsPast)
            record.Standings[Number] = standing;
        return standing;
    }

    static int Change(int own, int other, bool isWin) => (int)Math.Round(Stake * ((isWin ? 1 : 0) - Expected(own, other)));

    /// <summary>How likely the first of two scores wins: 400 points make it ten to one.</summary>
    static double Expected(int own, int other) => 1 / (1 + Math.Pow(10, (other - own) / 400.0));
}
