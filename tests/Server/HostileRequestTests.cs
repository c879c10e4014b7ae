/*
 * Throws random requests at the server and judges each answer by comparing the whole stored state
 * before and after. Each round gives both players means, shuffles the kinds of request and hands
 * each kind to Try, which has a RequestMaker build requests until IsCarriedOut accepts one. What
 * succeeds teaches the maker real numbers and may trigger follow-up kinds. The field stored
 * carries the state from one request to the next, so it must be renewed after any change made
 * outside IsCarriedOut, as is done after Provide.
 */
using Kestrin.Data;

namespace Kestrin.Server.Tests;

/// <summary>
/// Two players of one guild send every kind of request with valid and hostile values, beside a third whose account is damaged.
/// SEED and ROUNDS in the environment choose another or a longer run. What lies behind checks that chance seldom passes is reached
/// by <see cref="HostileVariants"/>.
/// </summary>
public sealed class HostileRequestTests : IDisposable
{
    /// <summary>What makes sense only right behind another request.</summary>
    static readonly Dictionary<Type, Type[]> Followers = new()
    {
        [typeof(StageEnterReq)] = [typeof(StageRevivalReq), typeof(StageClearReq)],
        [typeof(StageDragonRaidStartReq)] = [typeof(StageDragonRaidEndReq)],
        [typeof(StagePuzzleStartReq)] = [typeof(StagePuzzleEndReq)],
        [typeof(StageWaveStartReq)] = [typeof(StageWaveEndReq), typeof(StageWaveGoOrStopReq)],
        [typeof(PvpUserReq)] = [typeof(PvpMatchReq)],
        [typeof(PvpMatchReq)] = [typeof(PvpResultReq)],
        [typeof(GuildDominationBattleStartReq)] = [typeof(GuildDominationBattleEndReq)],
    };

    readonly TestServer server = new();
    /// <summary>
    /// Shared by the shuffle, the choices and both makers, so one seed governs all the draws; an
    /// extra draw anywhere shifts the ones after it.
    /// </summary>
    readonly Random random = new(Setting("SEED", 1));
    readonly HashSet<Type> succeeded = [];
    readonly Player[] players;
    readonly RequestMaker[] makers;
    string stored = "";

    public HostileRequestTests()
    {
        players = [server.LogIn(), server.LogIn("Ben")];
        // A maker belongs to the player at the same index; the parameter who selects both.
        makers = [new(random), new(random)];
    }

    public void Dispose() => server.Dispose();

    /// <summary>
    /// An unset variable gives the usual value; text that is not a number throws.
    /// </summary>
    static int Setting(string name, int usual) => int.Parse(Environment.GetEnvironmentVariable(name) ?? $"{usual}");

    [Fact]
    public void NothingFailsRefusalsChangeNothingAndNoCountIsNegative()
    {
        AddDamagedPlayer(players);
        // Sorted first, so that the shuffle starts from the same order each time and a seed can be
        // repeated.
        var kinds = server
            .Game.Operations.Requests.Order()
            .Select(packet => server.Game.Operations.NewRequest(packet)!.GetType())
            .ToArray();
        for (var round = 0; round < Setting("ROUNDS", 3); round++)
        {
            foreach (var player in players)
                Provide(player, round);
            foreach (var maker in makers)
                maker.Learn(new List<int> { 10011, 1200001, 1200002 }, "StageId");
            // Renewed because Provide has just changed the accounts; otherwise the first refusal
            // would seem to have altered them.
            stored = Everything();
            random.Shuffle(kinds);
            foreach (var kind in kinds)
                Try(kind, random.Next(2));
            // Zero to 59 hours, so rounds can cross one or more midnights.
            server.Pass(TimeSpan.FromHours(random.Next(60)));
        }
        TestContext.Current.SendDiagnosticMessage(
            $"never carried out: {string.Join(' ', kinds.Except(succeeded).Select(kind => kind.Name))}"
        );
        // Without this the test could pass with nearly everything refused. The division rounds
        // down: of 101 kinds, at least 51 must succeed.
        Assert.True(succeeded.Count > kinds.Length / 2, $"only {succeeded.Count} of {kinds.Length} kinds got past the checks");
    }

    /// <summary>Sends ever tamer requests of a kind until one is carried out.</summary>
    void Try(Type kind, int who)
    {
        server.Pass(TimeSpan.FromSeconds(random.Next(20)));
        // Learned afresh each time, since earlier requests may have added or used up what the
        // account holds.
        server.Game.Run(() => makers[who].Learn(server.Game.Store.FindAccount(players[who].UserNo)!.Info));
        // The chance of bad values falls to zero. Zero is tried twice because the values are still
        // random and a second draw may pass.
        foreach (var hostility in (double[])[0.5, 0.2, 0.1, 0, 0])
        {
            // Now and then with the other player's numbers.
            var request = makers[random.Next(8) == 0 ? 1 - who : who].Make(kind, hostility);
            if (!IsCarriedOut(request, who))
                continue;
            succeeded.Add(kind);
            // Followers may have followers: PvpUserReq leads to PvpMatchReq and that to
            // PvpResultReq. The table must stay free of cycles, or this recursion might not end.
            // Order counts too, as revival is tried before the stage is cleared.
            foreach (var follower in Followers.GetValueOrDefault(kind, []))
                Try(follower, who);
            return;
        }
    }

    bool IsCarriedOut(Protocol request, int who)
    {
        var player = players[who];
        // This one's answer holds no message that a client could read.
        if (request is ReTransmissionReq)
        {
            player.Post(player.Body(request)).EnsureSuccessStatusCode();
            stored = Everything();
            return true;
        }
        var (result, answer) = player.Send(request);
        // Fail means that the server broke down over the request, not that it refused it, so the
        // test ends and shows the request. Any other result but Success is a refusal and must
        // leave the stored state unchanged.
        if (result == ResultCode.Fail)
            Assert.Fail($"{request.Packet} failed: {StoredState.Show(request)}");
        var before = stored;
        stored = Everything();
        if (result != ResultCode.Success)
        {
            Assert.Equal(before, stored);
            return false;
        }
        // The followers need the values of the request that began the action, such as its stage,
        // so those are learned along with the answer.
        if (Followers.ContainsKey(request.GetType()))
            makers[who].Learn(request);
        makers[who].Learn(answer);
        return true;
    }

    /// <summary>A friend of the others, in their guild and at the top of the rankings.</summary>
    void AddDamagedPlayer(Player[] others)
    {
        var damaged = server.LogIn("Cyd");
        // The damaged player comes last, so that the first of the others founds the guild and
        // becomes its master.
        foreach (var player in others.Append(damaged))
            Provide(player, 0);
        damaged.Ask<StagePuzzleInitRes>(new StagePuzzleInitReq());
        server.Change(
            damaged,
            call =>
            {
                foreach (
                    var ladder in (Ladder[])
                        [Puzzle.Ladder(call), RegionRaid.Ladder(call), Ladder.Of(call, 0, (_, step) => 1000 + step)]
                )
                    ladder.Raise(damaged.UserNo, 1100);
                foreach (var other in others)
                    call.Store.FindAccount(other.UserNo)!
                        .Get<Friendships>()
                        .Bonds.Add(Friendships.Bond(call, damaged.UserNo, eFriendState.FRIEND));
            }
        );
        // Has to be announced before the restart, because the error arises when the server reads
        // the account without its Info record. The friendships, guild and ladder places made above
        // remain and still point to it.
        server.ExpectError("The account Cyd is closed");
        server.Restart(() => server.Sql($"DELETE FROM record WHERE owner = {damaged.UserNo} AND kind = 'Info'"));
    }

    /// <summary>Means and rights for all operations; in every third round hardly any means.</summary>
    void Provide(Player player, int round) =>
        server.Change(
            player,
            call =>
            {
                var info = call.Info;
                info.Exp = 30_000;
                // Set and not added, so what a round has spent or won does not carry over. The
                // poor round is the third, sixth and so on, which means one in the usual three.
                info.Gold =
                    info.FreeRuby =
                    info.HonorPoint =
                    info.FestivalCoin =
                    info.DragonCrystal =
                        round % 3 == 2 ? 30 : 1_000_000;
                foreach (var stage in AdventureRules.Stages(call.Tables).Take(45))
                    call.Get<StageProgress>().Stars[stage] = 7;
                foreach (var item in (int[])[1, 2, 3, 4, 7, 11, 15, 69, 100])
                    call.Purse.Put(item, 30);
                call.Gifts.Give(eTableType.UNIT, 701, 4, 1 + round % 5);
                call.Gifts.Give(eTableType.ORB, 1011, 3);
                // Provide runs each round, so a team is added only if the account does not have it
                // yet.
                foreach (var team in (eTeamType[])[eTeamType.PVP, eTeamType.DRAGON_RAID_1])
                    if (!info._listTeamInfo.Exists(slot => slot.TeamType == (byte)team))
                        info._listTeamInfo.Add(new _TEAM_INFO { TeamType = (byte)team, UnitNo = info._listUnitInfo[0]._nUnitNo });
                // The rest is for a player without a guild: in the first round, or after a random
                // request has made him leave.
                if (info.GuildNo != 0)
                    return;
                var guilds = call.Store.World.Get<Guilds>();
                // Joins the guild if the name is found, and founds it anew otherwise, since it may
                // have been dissolved in an earlier round.
                var guild = guilds.Find("Lamps") is > 0 and var no ? Guild.Of(call.Store, no) : Guild.Found(call.Store, "Lamps");
                guild.Add(call.Account, call.Now);
                guild.Info.Point = 100_000;
                guild.Info.EmblemId = [11, 1];
                // Matches only when the player just added is the sole member; a guild without a
                // master would have nobody for the offices.
                if (guild.Members is [var founder])
                    founder.Position = eGuildPosition.Master;
            }
        );

    /// <summary>
    /// Read inside Game.Run, as one step of the game. Only the two active players' numbers are
    /// passed on, not the damaged one's.
    /// </summary>
    string Everything() =>
        server.Game.Run(() => StoredState.Checked(server.Game.Store, [.. players.Select(player => player.UserNo)]));
}
