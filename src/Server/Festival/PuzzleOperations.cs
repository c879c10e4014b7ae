using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class PuzzleOperations
{
    const int StartGold = 1500;
    const int ChangeGold = 500;
    const int Shown = 20;
    const int TimeLimitDefine = 1;
    const int TimePerPieceDefine = 5;
    const int LinesDefine = 7;

    /// <summary>A good player collects 11, a program that always finds the largest rectangle 32.</summary>
    const int MostPiecesASecond = 60;

    /// <summary>A real game lasts longer than it takes to earn the most that is paid.</summary>
    const int MostPaidASecond = 10;

    /// <summary>What pieces can stand for: item, how many a piece is worth, how many lie on the board at most.</summary>
    static readonly (int Item, byte Worth, byte Most)[] Pieces =
    [
        (Items.Gold, 20, 60),
        (Items.FestivalCoin, 1, 12),
        (Items.FriendshipPoint, 1, 30),
        (3, 1, 30),
        (7, 1, 30),
        (11, 1, 30),
        (15, 1, 30),
        (100, 1, 10),
    ];

    const int Slots = 4;

    static StagePuzzleInitRes Show(Call call, StagePuzzleInitReq request)
    {
        var puzzle = Puzzle.Of(call);
        var ladder = Puzzle.Ladder(call);
        if (puzzle.Pieces.Count == 0)
            Draw(call, puzzle);
        return new StagePuzzleInitRes
        {
            PuzzlePieceInfo = puzzle.Pieces,
            RewardChangeCost = Cost(ChangeGold),
            PuzzleStartCost = Cost(StartGold),
            // The player finds their own row and best score in this list.
            Ranker =
            [
                .. ladder
                    .Best()
                    .Where((no, place) => place < Shown || no == call.Account.No)
                    .Select(no => Rank(call, ladder, no)),
            ],
            Rival = Rival(call, ladder),
        };
    }

    static StagePuzzleRewardsChangeRes Change(Call call, StagePuzzleRewardsChangeReq request)
    {
        call.Purse.Pay(ChangeGold, ResultCode.eCOST_NOT_ENOUGH);
        var puzzle = Puzzle.Of(call);
        Draw(call, puzzle);
        return new StagePuzzleRewardsChangeRes
        {
            PuzzlePieceInfo = puzzle.Pieces,
            UserWealth = call.Info.GetWealth(),
            UpdatedAchieve = call.Goals.Changed(),
        };
    }

    static StagePuzzleStartRes Start(Call call, StagePuzzleStartReq request)
    {
        var puzzle = Puzzle.Of(call);
        Refusal.Unless(puzzle.Pieces.Count > 0, ResultCode.eSTAGE_ACCESS_DENIED);
        call.Purse.Pay(StartGold, ResultCode.eCOST_NOT_ENOUGH);
        puzzle.Token = Guid.NewGuid().ToString("N");
        puzzle.Started = call.Now;
        return new StagePuzzleStartRes
        {
            Token = puzzle.Token,
            UserWealth = call.Info.GetWealth(),
            AchieveInfo = call.Goals.Changed(),
        };
    }

    /// <summary>Every piece counts for the ranking; what is paid by mail has its own limit.</summary>
    static StagePuzzleEndRes Finish(Call call, StagePuzzleEndReq request)
    {
        var puzzle = Puzzle.Of(call);
        var ladder = Puzzle.Ladder(call);
        Refusal.Unless(puzzle.Token != "" && puzzle.Token == request.Token, ResultCode.eSTAGE_TOKEN_NOT_MATCHING);
        Refusal.Unless(float.IsFinite(request.PlayTime) && request.PlayTime >= 0, Refusal.Senseless);
        puzzle.Token = "";
        var collected = puzzle.Pieces.ConvertAll(piece =>
            Math.Max(0, request.RewardsInfo.Find(reward => reward.ItemId == piece.ItemId)?.ItemQty ?? 0)
        );
        var seconds = Calendar.SecondsSince(puzzle.Started, call.Now);
        var possible = Math.Min(MostPiecesASecond * seconds, WholeBoards(call));
        var score = (int)Math.Min(collected.Sum(count => (long)count), possible);
        var paid = PuzzleRules.Paid(collected, (int)Math.Min(PuzzleRules.MostPieces, MostPaidASecond * seconds));
        foreach (var (piece, count) in puzzle.Pieces.Zip(paid).Where(kind => kind.Second > 0))
            call.Post.Send(call.Account, eMailRecv.PUZZLE_REWARD, eTableType.ITEM, piece.ItemId, count * piece.BaseRewardCount);
        if (score >= ladder.Scores.GetValueOrDefault(call.Account.No))
            puzzle.BestTime = request.PlayTime;
        ladder.Raise(call.Account.No, score);
        call.Goals.Did(Goal.Puzzle);
        return new StagePuzzleEndRes
        {
            AchieveInfo = call.Goals.Changed(),
            MyRank = Rank(call, ladder, call.Account.No),
            Rival = Rival(call, ladder),
        };
    }

    /// <summary>The pieces of a game in which each line takes the whole board.</summary>
    static double WholeBoards(Call call) =>
        call.Tables.GetFestivalPuzzleDefine(LinesDefine)!.defineValue * PuzzleRules.Columns * PuzzleRules.Rows;

    static void Draw(Call call, Puzzle puzzle)
    {
        // Gold is always there: it fills the board.
        var others = Pieces[1..];
        call.Random.Shuffle(others);
        puzzle.Pieces =
        [
            .. others
                .Take(Slots - 1)
                .Prepend(Pieces[0])
                .Select(piece => new _PUZZLE_PIECE
                {
                    ItemId = piece.Item,
                    BaseRewardCount = piece.Worth,
                    PieceMax = piece.Most,
                }),
        ];
    }

    static _BASE_ITEM Cost(int gold) =>
        new()
        {
            TableType = eTableType.ITEM,
            ItemId = Items.Gold,
            ItemQty = gold,
        };

    /// <summary>The next better player; nobody for the first and for those who haven't played.</summary>
    static _PUZZLE_USER Rival(Call call, Ladder ladder)
    {
        if (!ladder.Scores.TryGetValue(call.Account.No, out var own))
            return new _PUZZLE_USER();
        var better = ladder
            .Scores.Where(score => score.Value > own)
            .OrderBy(score => score.Value)
            .Select(score => score.Key)
            .FirstOrDefault();
        return better == 0 ? new _PUZZLE_USER() : Rank(call, ladder, better);
    }

    static _PUZZLE_USER Rank(Call call, Ladder ladder, long userNo)
    {
        var player = new Portrait(call, userNo);
        return new _PUZZLE_USER
        {
            UserNo = userNo,
            UserName = player.Info.UserName,
            UserLevel = player.Level,
            Score = (int)ladder.Scores[userNo],
            Rank = ladder.RankOf(userNo),
            LeaderUnitId = player.Leader._nUnitId,
            LeaderCostume = player.LeaderCostume,
            PlayTime = call.Store.LookAt(userNo)!.Get<Puzzle>().BestTime is > 0 and var best
                ? best
                : UsualTime(call, ladder.Scores[userNo]),
        };
    }

    /// <summary>Neighbours play no real games. One lasts as long as its clock, plus what the pieces have added.</summary>
    static float UsualTime(Call call, long score) =>
        call.Tables.GetFestivalPuzzleDefine(TimeLimitDefine)!.defineValue
        + score * call.Tables.GetFestivalPuzzleDefine(TimePerPieceDefine)!.defineValue;
}

/// <summary>What an account's puzzle can bring at present.</summary>
[Stored("Puzzle")]
public sealed class Puzzle
{
    public List<_PUZZLE_PIECE> Pieces { get; set; } = [];
    public string Token { get; set; } = "";
    public DateTime Started { get; set; }
    public float BestTime { get; set; }

    public static Puzzle Of(Call call) => call.Get<Puzzle>();

    /// <summary>Only some of the neighbours like puzzles.</summary>
    public static Ladder Ladder(Call call) =>
        Server.Ladder.Of(call, Server.Ladder.Puzzle, (no, step) => step % 3 == 0 ? 40 + (no * 17 + step) % 160 : 0);
}
