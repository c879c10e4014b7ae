/*
 * Plays the festival's puzzle on its board of ten by seven cells and follows the result to the
 * ladder and the mail. Begin pays for a game and deals it from a fixed seed; Paint then puts known
 * types on chosen cells and Click presses them, four corners making a line. A game ends by time,
 * which TimeBreaking takes away, by using up its lines, or by giving up. The later tests disturb
 * the sending of the result by a lost connection, a killed game or a spoilt token, and check that
 * it still counts.
 */
using System.Numerics;
using Kestrin.Client;
using Kestrin.Client.Festival.Puzzle.Play;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Festival.Puzzle.Play.PlayCtrl;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

public sealed class PuzzleTests : ScreenTest
{
    /// <summary>
    /// This and the properties below search the world on each use, so they also find the new
    /// objects after a scene has been loaded again. A missing one fails at the first member that is
    /// used.
    /// </summary>
    static BlockCtrl Board => World.Find<BlockCtrl>()!;
    static PlayCtrl Rules => World.Find<PlayCtrl>()!;
    static HUDCtrl Hud => World.Find<HUDCtrl>()!;
    static GameOverPopupCtrl Result => World.Find<GameOverPopupCtrl>()!;
    static int Gold => Player.playerWallet.GetUserReource(EWalletType.Gold);

    /// <summary>
    /// The 2000 gold is exactly what the clicks up to the start cost, hence the check for 0 at the
    /// end. It also means that no test can pay for a second game.
    /// </summary>
    void Begin(int seed = 1, int lines = 40)
    {
        const int Lines = 7;
        Open("PuzzleInterMission", call => call.Info.Gold = 2000, progress: 20071);
        // Changes the loaded table before the game is entered, since the number of lines allowed
        // is taken from it. With lines at 1, a single line uses the game up.
        UGameTableManager.Instance.GetFestivalPuzzleDefine(Lines)!.defineValue = lines;
        Play("wait enterBtn\nsleep 0.5\nexpect Rank 4\ncheck texts\nclick choiceBtn\nsleep 0.3");
        // Seeded as late as possible, so that earlier random draws can't shift the board that
        // belongs to a seed.
        Rng.Seed(seed);
        Play("click enterBtn\nwait closeHelpBtn\nsleep 0.3\nexpect How to play\ncheck texts\nclick closeHelpBtn\nsleep 2.7");
        Assert.Equal(GAME_STATE.Running, Rules.CurrentGameState);
        Assert.Equal(0, Gold);
    }

    /// <summary>
    /// Cells are 78 pixels apart, with the middle of (0, 0) at 286,154. Cell (4, 3) is therefore
    /// pressed at 286 + 312 = 598 and 154 + 234 = 388.
    /// </summary>
    void Click(params Vector2[] cells) =>
        Play(string.Concat(cells.Select(cell => $"press {286 + cell.X * 78},{154 + cell.Y * 78}\nrelease\n")));

    /// <summary>
    /// Only the named cells change. The rest keep the types they were dealt, so a test must paint
    /// every cell its outcome depends on.
    /// </summary>
    static void Paint(BlockType type, params Vector2[] cells) => Array.ForEach(cells, cell => Board.At(cell).Reset(type));

    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void ASolversGameEndsAndIsPaidByMail(int seed, bool takesLargest)
    {
        Begin(seed);
        while (Rules.CurrentGameState != GAME_STATE.GameOver)
        {
            var lines = BlockCtrl.NormalTypes.SelectMany(Board.Rectangles);
            // Both ways give null when the board holds no rectangle, and then it is shuffled. The
            // query is lazy and looks at the board as it stands in this turn.
            var corners = takesLargest ? lines.MaxBy(line => Board.GetCollectBlockList(line).Count) : lines.FirstOrDefault();
            if (corners == null)
                Play("click selectShuffleBtn");
            else
                Click([.. corners.Select(block => block.index)]);
            Play(takesLargest ? "sleep 0.8" : "sleep 4");
            Assert.InRange(Board.GetCountBlock(BlockType.TimeBoom), 0, 3);
        }
        Play("wait retryBtn");
        Until(() => Result.isResponseEnd);
        Assert.All(Board.BlockList, block => Assert.True(block.Object.ActiveSelf));
        Assert.Equal(40 - Rules.touchCount, Result.ClearCount);
        // A line scores its whole rectangle, which has at least its four corners. More than ten
        // lines proves that the solver really played.
        Assert.True(Rules.GetScore() >= 4 * Result.ClearCount && Result.ClearCount > 10);
        var score = Rules.GetScore();
        // Pieces follow the score only up to MostPieces; a higher score still counts in full on
        // the ladder.
        Assert.Equal(Math.Min(score, PuzzleRules.MostPieces), Result.itemSlot.Sum(slot => slot.CollectCount));
        OnServer(call =>
        {
            Assert.Equal(score, Kestrin.Server.Puzzle.Ladder(call).Scores[call.Account.No]);
            // The mails of an item are summed, because its pieces may come in several. Five pieces
            // with a base reward of 20 must add up to 100.
            Assert.All(
                Result.itemSlot,
                slot =>
                    Assert.Equal(
                        slot.CollectCount * slot.PuzzleServerData!.BaseRewardCount,
                        call.Account.Mails.Where(mail =>
                                mail.RecvType == eMailRecv.PUZZLE_REWARD && mail.ItemId == slot.ItemTable!.id
                            )
                            .Sum(mail => mail.ItemQty)
                    )
            );
        });

        Play(
            $"sleep 0.5\ncheck texts\nclick retryBtn\nwait enterBtn\nsleep 0.5\nexpect Score : {score:N0}\nexpect Nobody is ahead of you.\nclick enterBtn"
        );
        // The gold went into the first game, so entering again brings up this popup instead of a
        // board.
        Assert.IsType<Client.HowToGet.GetOperatorPopupCtrl>(UIBaseCtrl.GetActivePopup());
    }

    [Fact]
    public void OnlyFourCornersOfOneTypeMakeALineAndItSurvivesAPause()
    {
        Begin();
        Vector2[] corners = [new(1, 1), new(4, 1), new(1, 3), new(4, 3)];
        Paint(BlockType.Normal_1, [.. corners, new(6, 1)]);
        Paint(BlockType.Normal_2, new Vector2(0, 0));
        // In turn: the same block twice, a second block of another type, a third in the same row
        // as the first two, and a fourth that doesn't close the rectangle. After each, no mark may
        // be left, or the next attempt would start from it.
        Vector2[][] refused =
        [
            [corners[0], corners[0]],
            [corners[0], new(0, 0)],
            [corners[0], corners[1], new(6, 1)],
            [corners[0], corners[1], corners[2], new(6, 1)],
        ];
        foreach (var clicks in refused)
        {
            Click(clicks);
            Assert.DoesNotContain(Board.BlockList, block => block.selectMark.ActiveSelf);
        }
        Assert.Equal(40, Rules.touchCount);

        // The second click on (8, 5) takes back the first, so nothing is chosen when the game is
        // paused.
        Click([.. corners, new(8, 5), new(8, 5)]);
        Assert.Equal(39, Rules.touchCount);
        Assert.Equal(1, Result.ClearCount);
        Play("key escape\nexpect Play on\nkey escape\nsleep 1.5");
        // The rectangle runs from column 1 to 4 and from row 1 to 3: 4 x 3 = 12 blocks, a point
        // for each.
        Assert.Equal(12, Rules.GetScore());
        Assert.All(Board.BlockList, block => Assert.True(block.Object.ActiveSelf));

        Vector2[] whole = [new(0, 0), new(9, 0), new(0, 6), new(9, 6)];
        Paint(BlockType.Normal_3, whole);
        // Lets the clock run well below 60 first, so that the 60.00 expected afterwards can only
        // come from clearing the whole board.
        Play("sleep 5");
        Click(whole);
        Play("sleep 1.5\nexpect The whole board\nexpect 60.00\nsleep 2");
        // The whole board adds 10 x 7 = 70 to the 12 from before.
        Assert.Equal(12 + 70, Rules.GetScore());

        Play("click pauseBtn\nsleep 0.3\nclick giveUpBtn\nwait enterBtn\nsleep 0.5\nexpect Play a game to take");
    }

    [Fact]
    public void ALineThatIsHeldWhenTheTimeRunsOutStillCountsAndThenTheBlocksFall()
    {
        Begin();
        Vector2[] corners = [new(1, 1), new(4, 1), new(1, 3), new(4, 3)];
        Paint(BlockType.Normal_1, corners);
        Click(corners[..3]);
        // Presses the fourth corner, cell (4, 3), and holds it while the time runs out. The button
        // is released only after the result has appeared.
        Play("press 598,388");
        Hud.TimeBreaking(70);
        Play("wait retryBtn\nrelease");
        // The held line brings its 12 points, yet it is neither counted as cleared nor taken from
        // the 40 lines.
        Assert.Equal((12, 0, 40), (Rules.GetScore(), Result.ClearCount, Rules.touchCount));
        Assert.All(Board.BlockList, block => Assert.NotNull(block.Object.Get<Body>()));
    }

    [Fact]
    public void TheNextClickAfterTheLastLineEndsTheGameAndTheHintGoesOnFromTheChosenCorner()
    {
        Begin(lines: 1);
        Vector2[] corners = [new(1, 1), new(4, 1), new(1, 3), new(4, 3)];
        Paint(BlockType.Normal_1, corners);
        // Starts with the last corner, so the hint has to build on a block already chosen, and the
        // line is completed in another order than usual.
        Click(corners[3]);
        Board.SetGuideBlock();
        Assert.True(Board.At(corners[3]).guideRoot.ActiveSelf);
        Click(corners[..3]);
        Play("sleep 3");
        Assert.Equal(GAME_STATE.Running, Rules.CurrentGameState);
        Click(corners[0]);
        Play("wait retryBtn");
        Assert.Equal(12, Rules.GetScore());
        // Plenty of time is left, so it was the click and not the clock that ended the game.
        Assert.True(Hud.currentTime > 40);
    }

    [Fact]
    public void AResultOutlastsALostConnectionAndIsPaidOnce()
    {
        Begin();
        Vector2[] corners = [new(1, 1), new(4, 1), new(1, 3), new(4, 3)];
        Paint(BlockType.Normal_1, corners);
        Click(corners);
        Play("sleep 1.5");
        LoseRequest(() => Hud.TimeBreaking(70));
        // The back key must not throw the game away.
        Play("expect this game was written down\ncheck texts\nkey escape");
        Until(() => Result.isResponseEnd);
        Play("sleep 0.5\nexpect in the mail\nclick retryBtn\nwait enterBtn\nsleep 0.5\nexpect Score : 12");
    }

    /// <summary>
    /// How far the result has come when the game is killed.
    /// </summary>
    public enum Killed
    {
        BeforeItIsSent,
        BeforeTheServerHasIt,
        BeforeTheAnswer,
    }

    [Theory]
    [InlineData(Killed.BeforeItIsSent)]
    [InlineData(Killed.BeforeTheServerHasIt)]
    [InlineData(Killed.BeforeTheAnswer)]
    public void AResultOutlastsAKilledGameAndIsPaidOnce(Killed killed)
    {
        Begin();
        Vector2[] corners = [new(1, 1), new(4, 1), new(1, 3), new(4, 3)];
        Paint(BlockType.Normal_1, corners);
        Click(corners);
        // Here the time ends while the pieces are still on their way, so the kill comes before the
        // result is shown. In the other cases they arrive first and the end follows below.
        if (killed == Killed.BeforeItIsSent)
            Hud.TimeBreaking(70);
        // The pieces arrive, after the game's end or before it.
        Play("sleep 1.5");
        var client = AWebClientModule.instance!.client;
        client.TimeOut = 50; // milliseconds of each attempt
        // Returns once the system dialog is up, which means that the client has given up waiting
        // for an answer.
        void EndWithoutAnswer()
        {
            Hud.TimeBreaking(70);
            Until(() => UIBaseCtrl.GetActivePopup() == UISystemDialog.instance);
        }
        // While the test has the server's turn, the result arrives there and waits until nobody listens any more.
        if (killed == Killed.BeforeItIsSent)
            Assert.False(Result.root.ActiveSelf);
        else if (killed == Killed.BeforeTheAnswer)
            Server.Game.Run(EndWithoutAnswer);
        else
        {
            // With the server stopped, the result can't reach it. It has to run again before the
            // restart below, which sends the result anew.
            var startAgain = StopServer();
            EndWithoutAnswer();
            startAgain();
        }

        // The first start delivers what is still owed and says so. If the server already had the
        // result there is nothing to announce, and the second start must never pay again.
        for (var start = 0; start < 2; start++)
        {
            Restart("Lobby");
            if (start == 0 && killed != Killed.BeforeTheAnswer)
                Until(() => Driver.Shows("Your last puzzle has been counted"));
            else
                Play("sleep 8");
            OnServer(call =>
            {
                Assert.Equal(12, Kestrin.Server.Puzzle.Ladder(call).Scores[call.Account.No]);
                var paid = call.Account.Mails.Where(mail => mail.RecvType == eMailRecv.PUZZLE_REWARD).Select(mail => mail.ItemId);
                Assert.NotEmpty(paid);
                // Each item comes in one mail, so a second payment would show as a repeated item.
                Assert.Distinct(paid);
            });
        }
    }

    [Fact]
    public void ABlockKnowsItsRewardAndCanShowIt()
    {
        Begin();
        var row = Board.GetRandomBlock()!;
        var item = row.puzzleServerData!.ItemId;
        Assert.Same(Hud.GetItemSlotByBlockType((BlockType)row.block_type), Hud.GetItemSlot(item));
        Assert.Equal(item, World.Find<PoolCtrl>()!.GetItemCollectActionObj(item)!.ItemTable!.id);
        Assert.False(Board.CurrentActiveSpecialBlock(BlockType.TimeBoom));

        var block = Board.BlockList[0];
        block.Reset((BlockType)row.block_type);
        block.SetItemShow(true);
        Assert.Equal(item, block.Object.Below<Client.Festival.Puzzle.InterMission.ItemSlot>()!.ItemTable!.id);
        // Two blocks can belong to one line if they share a row or column: (3, 0) lies in the
        // first block's row, while (3, 1) shares neither with it.
        Assert.True(block.CompleteLineCheck([block, Board.At(new(3, 0))]));
        Assert.False(block.CompleteLineCheck([block, Board.At(new(3, 1))]));
    }

    [Fact]
    public void ABombTakesThreeSecondsAndARefusedResultIsSentAgain()
    {
        Begin();
        Board.MakeSpecialBlock(Board.BlockList[69]);
        Play("sleep 9.5");
        Assert.Equal(1, Board.GetCountBlock(BlockType.TimeBoom));
        Play("sleep 4");
        Assert.Equal(0, Board.GetCountBlock(BlockType.TimeBoom));
        // Time left and time played would add up to 60 without the bomb; its explosion has taken
        // three seconds.
        Assert.Equal(60 - 3, Hud.currentTime + Hud.PlayTime, 0.05);
        World.Find<TimeBoomPopupCtrl>()!.Open();
        Play("expect -3sec\nsleep 1.1\nexpect not -3sec");

        var token = Player.festivalPuzzleToken;
        // The server refuses a result with the wrong token. The back key must leave the resend
        // button in place, and the true token then lets the same result through.
        Player.festivalPuzzleToken = "spoilt";
        Hud.TimeBreaking(60);
        Play("wait resendBtn\nsleep 0.5\nkey escape\nsleep 0.5");
        Player.festivalPuzzleToken = token;
        Play("click resendBtn");
        Until(() => Result.isResponseEnd);
        Play("click lobbyBtn\nsleep 2");
        Assert.Equal(SceneName.FestivalLobby, CommonSceneManager.Instance.CurrentActiveScene());
    }
}
