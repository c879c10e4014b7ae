/*
 * Checks that the saved games outlive damage, old formats, full disks and failed starts, and that
 * a fault costs no more than it must. Most tests stop the server, change the SQLite file by SQL or
 * as raw bytes, start again and watch what the game does. The action given to server.Restart runs
 * while the server is down, which is when the file can be replaced or read with everything
 * written. Where the start itself must fail, the test disposes the server first and starts another
 * on the same file. Errors that a test provokes in the log are announced with ExpectError
 * beforehand.
 */
using System.Collections.Concurrent;
using System.IO.Compression;
using System.Net;
using System.Net.Sockets;
using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrin.Data;

namespace Kestrin.Server.Tests;

public sealed class StoreTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public async Task ARehearsalOfTheMenusKeepsNothing()
    {
        server.LogIn();
        object? before = null,
            after = null;
        // Read between stop and start, when the rows of the login are in the file.
        server.Restart(() => before = AllRows());
        await server.Game.Rehearse();
        // What it had left behind would be written now.
        server.Game.Run(() => { });
        server.Restart(() => after = AllRows());
        Assert.Equal(before, after);

        // Joins all rows into one text, so a row added, lost or changed makes the comparison fail.
        object? AllRows() => server.Sql("SELECT group_concat(owner || kind || key || CAST(data AS TEXT)) FROM record");
    }

    /// <summary>
    /// The kept file is never made anew. Ada has played in it; the account Everything has a value in every member of every stored
    /// class, so this fails when one is renamed or removed without a migration.
    /// </summary>
    [Fact]
    public void FileOfTheFirstFormatIsMigratedWholly()
    {
        server.Restart(PutOldFileInPlace);
        var ada = server.LogIn();
        var account = ada.Load();
        // The values are those of the kept file. Gold of 5195 also tells Ada's account from a new
        // one, which begins with 5000.
        Assert.Equal((1992, 5195, 3), (account.UserNo, account.Gold, account._listUnitInfo.Count));
        Assert.Equal(7, Assert.Single(ada.Ask<StageRankRes>(new StageRankReq()).StageRank).StageRank);
        Assert.Equal(3, ada.Ask<LoadMailListRes>(new LoadMailListReq()).mail.Count);

        var expected = JsonNode.Parse(File.ReadAllText(Checkout.Path("tests/Server/saves/everything.json")))!;
        var found = server.Game.Run(() =>
        {
            var everything = server.Game.Store.FindAccount("Everything")!;
            // Checked before the comparison, since a damaged account would otherwise show up as a
            // long list of missing values.
            Assert.False(everything.IsDamaged, "a stored name has changed; the log says which");
            // System.Text.Json leaves out fields unless told otherwise, and stored members that
            // are fields would then seem to be missing.
            return JsonSerializer.SerializeToNode(
                new { everything.Info, everything.Mails },
                new JsonSerializerOptions { IncludeFields = true }
            )!;
        });
        AssertHolds(expected, found);

        // Starts a second time on the migrated file: there must still be a single copy, so a file
        // is migrated and copied once.
        server.Restart();
        var copy = Assert.Single(Directory.GetFiles(Path.GetDirectoryName(server.File)!, "*.format*"));
        // The copy is the file as it was before the migration, still with format 0 and with Ada in
        // it.
        Assert.Equal(0L, server.Sql("PRAGMA user_version", copy));
        Assert.Equal("Ada", server.Sql("SELECT name FROM account WHERE no = 1992", copy));
    }

    [Fact]
    public void RowThatCannotBeMigratedClosesOnlyItsAccount()
    {
        // Announced before the restart, because the migration reports the row while the server
        // starts.
        server.ExpectError("the row Info of 1992");
        server.Restart(() =>
        {
            PutOldFileInPlace();
            // Cuts the last four bytes off Ada's Info, so that the row can be found but not read.
            server.Sql("UPDATE record SET data = substr(data, 1, length(data) - 4) WHERE kind = 'Info' AND owner = 1992");
        });
        Assert.Equal(ResultCode.Fail, TryToLogIn("Ada"));
        // Ben shows that the server has started and that the other accounts are open.
        server.LogIn("Ben");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WritingToAnAccountThatIsOnlyLookedAtIsNoticed(bool isRefused)
    {
        // The case decides how the operation ends: normally, or with a refusal after the write.
        // The write must be reported in the log both times.
        var player = server.LogIn();
        server.ExpectError("Info of");
        Action look = () =>
            server.Game.Run(() =>
            {
                server.Game.Store.LookAt(player.UserNo)!.Info.Gold = 1;
                // Throws when isRefused is true, after Gold has already been set.
                Refusal.Unless(!isRefused, ResultCode.Fail);
            });
        if (isRefused)
            Assert.Throws<Refusal>(look);
        else
            look();
    }

    [Fact]
    public void MemberThatARowLacksGetsItsInitialValue()
    {
        var player = server.LogIn();
        // A value other than the initial one shows later that the row was read and not simply made
        // anew.
        server.Change(player, call => call.Get<Encore>().Best = 4);
        // Strikes both members from every row that has them, which leaves rows like those saved
        // before the members existed.
        server.Restart(() =>
            server.Sql("UPDATE record SET data = json_remove(CAST(data AS TEXT), '$.OpenTeams', '$.DragonCrystal')")
        );
        Assert.Equal(5000, player.Load().Gold);
        // Best keeps the stored 4, and OpenTeams gets the 1 it is initialised with, not the 0 of a
        // bare int.
        server.Change(player, call => Assert.Equal((4, 1), (call.Get<Encore>().Best, call.Get<Encore>().OpenTeams)));
    }

    /// <summary>
    /// The cases are a cut row, an empty one, one cut to 20 bytes, an unknown name inside a row, an
    /// unknown kind and a missing row. Each statement has to end in a WHERE clause, because the
    /// test appends the owner to it.
    /// </summary>
    [Theory]
    [InlineData("UPDATE record SET data = substr(data, 1, length(data) - 4) WHERE kind = 'Info'")]
    [InlineData("UPDATE record SET data = x'' WHERE kind = '_UNIT_INFO'")]
    [InlineData("UPDATE record SET data = substr(data, 1, 20) WHERE kind = 'Tally'")]
    [InlineData("UPDATE record SET data = replace(data, 'Ever', 'Always') WHERE kind = 'Tally'")]
    [InlineData("UPDATE record SET kind = 'Counts' WHERE kind = 'Tally'")]
    [InlineData("DELETE FROM record WHERE kind = 'Info'")]
    public void DamagedAccountIsLeftAsItIsAndHarmsNobody(string damage)
    {
        var ada = server.LogIn();
        var ben = server.LogIn("Ben");
        server.ExpectError("The account Ada is closed");
        // Ada is put on the puzzle ladder, among Ben's friends and among his rivals: three places
        // where Ben's requests come across the closed account.
        server.Change(ada, call => Puzzle.Ladder(call).Raise(ada.UserNo, 999));
        server.Change(ben, call => Friendships.Of(call).Bonds.Add(Friendships.Bond(call, ada.UserNo, eFriendState.FRIEND)));
        // The standing needs the present week as its season to be the one that Ben is shown.
        server.Change(
            ben,
            call =>
                call.Get<VersusRecord>().Standings[0] = new Standing
                {
                    Season = Tally.Week(call.Now),
                    Rivals = [new Rival(ada.UserNo, false) { Status = eMatchStatus.Win }],
                }
        );
        // The bytes are compared as hex, so even a row that is no valid text must stay exactly as
        // it is.
        var rows = $"SELECT group_concat(kind || key || hex(data)) FROM record WHERE owner = {ada.UserNo}";
        object? before = null;
        server.Restart(() =>
        {
            server.Sql($"{damage} AND owner = {ada.UserNo}");
            // Taken after the damage: the damaged rows are what the server must leave alone.
            before = server.Sql(rows);
        });

        // The session from before the restart is no way into the closed account either.
        Assert.Equal(ResultCode.eSESSION_TIMEOUT, ada.Read(ada.Post(ada.Body(new KestrinTimeSyncReq()))).Result);
        Assert.Equal(ResultCode.Fail, TryToLogIn("Ada"));
        // The second try must fail like the first, so a failed login neither repairs the account
        // nor replaces it.
        Assert.Equal(ResultCode.Fail, TryToLogIn("Ada"));
        // Ben still sees her name in all three places, as the damage is confined to the record
        // table and names are kept in the account table.
        Assert.Equal("Ada", ben.Ask<StagePuzzleInitRes>(new StagePuzzleInitReq()).Ranker[0].UserName);
        Assert.Contains(ben.Ask<StageWorldMapRes>(new StageWorldMapReq()).Friends, friend => friend.UserName == "Ada");
        Assert.Equal("Ada", ben.Ask<PvpUserRes>(new PvpUserReq()).MatchList.Single().UserName);
        // A letter to the closed account must not disturb Ben's operation, and the last comparison
        // shows that it wrote nothing to her rows.
        server.Change(
            ben,
            call => call.Post.Send(call.Store.FindAccount(ada.UserNo)!, eMailRecv.EVENT, eTableType.ITEM, Items.Gold, 1)
        );
        server.Restart(() => Assert.Equal(before, server.Sql(rows)));
    }

    [Theory]
    [InlineData("Guild")]
    [InlineData("GuildSkills")]
    public void DamagedGuildIsClosedAndEverybodyPlaysOn(string kind)
    {
        var member = server.LogIn();
        var outsider = server.LogIn("Ben");
        // Takes a guild that the world already has, so none needs to be founded.
        var no = server.Game.Run(() => server.Game.Store.World.Get<Guilds>().Names.Keys.First());
        server.Change(member, call => Guild.Of(call.Store, no).Add(call.Account, call.Now));
        server.ExpectError($"{no} is closed");
        var rows = $"SELECT group_concat(kind || hex(data)) FROM record WHERE owner = {no}";
        object? before = null;
        server.Restart(() =>
        {
            // The byte is a lone opening brace, which is no complete JSON. OR REPLACE makes this
            // work whether or not the guild has a row of this kind yet.
            server.Sql($"INSERT OR REPLACE INTO record VALUES ({no}, '{kind}', 0, x'7b')");
            before = server.Sql(rows);
        });

        // The member keeps the guild's number, but asking for the guild is answered as if there
        // were none.
        Assert.Equal(no, member.Load().GuildNo);
        member.Refused(ResultCode.eGUILD_NOT_EXIST_USER_GUILD_INFO, new GuildInfoReq());
        // Goals and their rewards must go on working for a member whose guild is closed.
        server.Change(member, call => call.Goals.Did(Goal.Summon));
        member.Ask<AchieveRewardRes>(new AchieveRewardReq { listTableId = [1008] });
        const int warPoints = 74;
        server.Change(
            member,
            call => call.Post.Send(call.Account, eMailRecv.GUILD_DOMINATION_SEASON, eTableType.ITEM, warPoints, 10)
        );
        var letters = member.Ask<ReceiveAlotMailRes>(new ReceiveAlotMailReq { mailType = eMail.OTHERS }).mail;
        Assert.Contains(letters, letter => letter.ItemId == warPoints);
        outsider.Refused(ResultCode.eGUILD_NOT_EXIST, new GuildJoinReq { GuildNo = no });
        var offered = outsider.Ask<GuildRecommendListRes>(new GuildRecommendListReq()).listGuildInfo;
        // Without this the next check would also pass on an empty list.
        Assert.NotEmpty(offered);
        Assert.DoesNotContain(offered, guild => guild.GuildNo == no);
        var operations = server.Game.Operations;
        // Sends a blank request of each kind, apart from the two left out, for both the member and
        // the outsider. Any refusal will do except Fail, as no request may break on the closed
        // guild.
        foreach (var player in (Player[])[member, outsider])
        foreach (
            var request in operations
                .Requests.Select(operations.NewRequest)
                .Where(request => request is not (ReTransmissionReq or LoadSelectingPacketReq))
        )
            Assert.NotEqual(
                ResultCode.Fail,
                server.Game.Run(() => operations.Answer(server.Game, player.UserNo, request!)).Result
            );
        // After all these requests the guild's rows must still be the damaged ones.
        server.Restart(() => Assert.Equal(before, server.Sql(rows)));
    }

    /// <summary>
    /// These faults concern the whole file and not one account, so the server must not start at
    /// all. The second value is a word its message has to contain.
    /// </summary>
    [Theory]
    [InlineData("PRAGMA user_version = 1000", "newer version")]
    [InlineData("DROP TABLE account", "damaged")]
    [InlineData("UPDATE record SET data = x'7b' WHERE kind = 'LastNumber'", "damaged")]
    [InlineData("DELETE FROM record WHERE kind = 'LastNumber'", "damaged")]
    public void FileWithWrongContentsIsRefused(string damage, string words) => AssertRefused(() => server.Sql(damage), words);

    /// <summary>
    /// Each function gets the bytes of an intact file and returns the spoilt ones. The page of
    /// zeros replaces bytes 40960 to 45055 and keeps the length and the header, so the damage shows
    /// only to someone who looks further in.
    /// </summary>
    public static TheoryData<string, Func<byte[], byte[]>> BrokenFiles =>
        new()
        {
            { "empty", _ => [] },
            { "no database", _ => [.. Enumerable.Repeat((byte)'x', 5000)] },
            { "cut", file => file[..(file.Length / 2)] },
            { "a page of zeros", file => [.. file[..40960], .. new byte[4096], .. file[45056..]] },
        };

    [Theory]
    [MemberData(nameof(BrokenFiles))]
    public void BrokenFileIsRefused(string _, Func<byte[], byte[]> spoil) =>
        AssertRefused(() => File.WriteAllBytes(server.File, spoil(File.ReadAllBytes(server.File))), "damaged");

    [Fact]
    public void ValueThatCannotBeWrittenCostsOnlyItsOperation()
    {
        var player = server.LogIn();
        // The assignment of NaN is harmless in itself; the exception comes when the row is written
        // as JSON, which has no such number.
        Assert.ThrowsAny<ArgumentException>(() =>
            server.Change(
                player,
                call =>
                {
                    call.Info.Gold = 1;
                    call.Get<Puzzle>().BestTime = float.NaN;
                }
            )
        );
        // Gold was set to 1 in the same operation and must be back at 5000: an operation is kept
        // wholly or not at all.
        Assert.Equal(5000, player.Load().Gold);
    }

    /// <summary>Refuses to store rows of a kind, as a full disk would.</summary>
    const string FillUp =
        "CREATE TRIGGER full BEFORE INSERT ON record WHEN NEW.kind = '{0}' BEGIN SELECT RAISE(ABORT, 'full'); END";
    /// <summary>
    /// The trigger is part of the database file, so it outlasts restarts until this removes it. The
    /// name must match the one in FillUp.
    /// </summary>
    const string MakeRoom = "DROP TRIGGER full";

    [Fact]
    public void RequestThatFindsNoRoomChangesNothingAndCanBeRepeated()
    {
        var player = server.LogIn();
        server.Change(player, call => call.Info.FreeRuby = 1000);
        server.Restart(() => server.Sql(string.Format(FillUp, "_MAIL_INFO")));
        // The body is built once and posted twice, so the second post is the same request again
        // and not a new purchase.
        var purchase = player.Body(new ShopGoodsBuyResultReq { GoodsId = 113 });
        Assert.Equal(HttpStatusCode.InsufficientStorage, player.Post(purchase).StatusCode);
        server.Restart(() => server.Sql(MakeRoom));
        // The rubies are all there, and the one letter was there before, so the failed purchase
        // took nothing and gave nothing.
        server.Change(player, call => Assert.Equal((1000, 1), (call.Info.FreeRuby, call.Account.Mails.Count)));
        // The repeated request must be carried out now, not answered with the earlier failure; the
        // second letter below proves it.
        Assert.Equal(ResultCode.Success, player.Read(player.Post(purchase)).Result);
        server.Change(player, call => Assert.Equal(2, call.Account.Mails.Count));
    }

    [Fact]
    public void WhatAStartThatWasCutShortHasLeftIsDeleted()
    {
        // The name has the form that a start gives its unfinished copy: the file's own name, a
        // GUID and .tmp.
        var left = $"{server.File}.{Guid.NewGuid():N}.tmp";
        server.Restart(() => File.WriteAllText(left, "half a copy"));
        Assert.False(File.Exists(left));
    }

    [Fact]
    public void ServersThatCreateTheFileInTheSameMomentHearOfEachOther()
    {
        // The file has to be gone so that all three starts try to create it.
        server.Server.Dispose();
        File.Delete(server.File);
        // Holds each thread until all three are ready, so that the starts fall together as closely
        // as possible.
        using var start = new Barrier(3);
        var faults = new ConcurrentBag<SavedGamesFault>();
        var threads = Enumerable.Range(0, 3).Select(_ => new Thread(Begin)).ToList();
        threads.ForEach(thread => thread.Start());
        threads.ForEach(thread => thread.Join());
        // The number of faults is left open, since a start may also succeed once another has
        // ended. Those that fail must say that the file is in use.
        Assert.All(faults, fault => Assert.Equal(SavedGamesFault.InUse, fault));

        void Begin()
        {
            start.SignalAndWait();
            try
            {
                server.StartAnother().Dispose();
            }
            catch (SavedGamesException e)
            {
                faults.Add(e.Fault);
            }
        }
    }

    [Fact]
    public void PlaceThatIsTakenIsNamed()
    {
        server.Server.Dispose();
        File.Delete(server.File);
        // A directory under the file's name can be neither opened nor created as a file.
        Directory.CreateDirectory(server.File);
        Assert.Equal(SavedGamesFault.NoAccess, Assert.Throws<SavedGamesException>(server.StartAnother).Fault);
    }

    [Fact]
    public void StartThatFindsNoRoomLeavesTheFileToTheNextTry()
    {
        server.Server.Dispose();
        // With the row gone the next start has to write it anew, and the trigger then makes
        // exactly that fail.
        server.Sql("DELETE FROM record WHERE kind = 'Neighbours'");
        server.Sql(string.Format(FillUp, "Neighbours"));
        Assert.Equal(SavedGamesFault.NoAccess, Assert.Throws<SavedGamesException>(server.StartAnother).Fault);
        // The failed start must not have kept hold of the file or spoilt it, or this one would
        // fail too.
        server.Restart(() => server.Sql(MakeRoom));
        server.LogIn();
    }

    [Theory]
    [InlineData(1, 0, 0)]
    [InlineData(0, 1, 0)]
    [InlineData(0, 0, 1)]
    public void StartWhosePortIsTakenLeavesTheFileToTheNextTry(int gate, int chat, int war)
    {
        server.Server.Dispose();
        // Port 0 lets the system pick a free one, which the listener then holds until the test
        // ends.
        using var other = new TcpListener(IPAddress.Loopback, 0);
        other.Start();
        var taken = ((IPEndPoint)other.LocalEndpoint).Port;
        // The case has a 1 for one service: that one gets the taken port, the other two get 0 and
        // with it any free port.
        Assert.Throws<SocketException>(() => server.Start((gate * taken, chat * taken, war * taken)));
        server.Restart();
        server.LogIn();
    }

    void AssertRefused(Action damage, string words)
    {
        server.Server.Dispose();
        damage();
        // Read after the damage and compared at the end: a server that refuses a file must not
        // have changed a byte of it.
        var before = File.ReadAllBytes(server.File);
        var message = Assert.Throws<SavedGamesException>(server.StartAnother).Message;
        Assert.Contains(words, message);
        // The message has to name the file, so that the reader knows which one is meant.
        Assert.Contains(server.File, message);
        Assert.Equal(before, File.ReadAllBytes(server.File));
    }

    /// <summary>Members that were added since may stand beside the expected ones.</summary>
    static void AssertHolds(JsonNode expected, JsonNode? found)
    {
        Assert.True(found is not null, $"{expected.GetPath()} is missing");
        // Walks through the expected members and items only, so additions in the found tree go
        // unnoticed, while a missing member fails with its path. Items are compared by position.
        if (expected is JsonObject members)
            foreach (var (name, member) in members)
                AssertHolds(member!, found[name]);
        else if (expected is JsonArray items)
            foreach (var (index, item) in items.Index())
                AssertHolds(item!, found[index]);
        else
            Assert.True(JsonNode.DeepEquals(expected, found), $"{expected.GetPath()} is {found}, not {expected}");
    }

    /// <summary>
    /// Gives the result code instead of insisting on success. A new player shakes hands each time,
    /// so no session from an earlier login plays a part, and the address is looked up from the
    /// present server.
    /// </summary>
    ResultCode TryToLogIn(string name) =>
        new Player(() => server.Server.GateUrl)
            .ShakeHands()
            .Send(
                new LogInReq
                {
                    HalvornPID = name,
                    UserName = name,
                    Region = "",
                }
            )
            .Result;

    void PutOldFileInPlace()
    {
        using var packed = new GZipStream(
            File.OpenRead(Checkout.Path("tests/Server/saves/format0.db.gz")),
            CompressionMode.Decompress
        );
        // File.Create empties the existing file first, so the server must not be running on it.
        using var file = File.Create(server.File);
        packed.CopyTo(file);
    }
}
