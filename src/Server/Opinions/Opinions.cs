using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>What players think of a hero, kept by the store under the hero's negative category.</summary>
[Stored("Opinions")]
public sealed class Opinions
{
    static readonly List<string[]> NeighboursComments = Spoken.Read("lines.csv").FindAll(row => row[0] == "comment");

    public Dictionary<long, byte> Votes { get; set; } = [];
    public List<_UNIT_COMMENT> Comments { get; set; } = [];

    /// <summary>Who liked which comment.</summary>
    public Dictionary<long, HashSet<long>> Likes { get; set; } = [];

    /// <param name="hero">Category that a hero's forms share.</param>
    public static Opinions Of(Call call, int hero)
    {
        Refusal.Unless(
            call.Tables.GetUnitTableList().Exists(unit => unit.max_level_category_id == hero),
            ResultCode.eCOMMENT_RATING_FAIL
        );
        var opinions = call.Store.Open(-hero).Get<Opinions>();
        if (opinions.Votes.Count == 0)
            AskNeighbours(call, opinions, hero);
        // Neighbours write in the language that the player reads at present.
        foreach (var comment in opinions.Comments.Where(comment => Neighbours.Of(call.Store).Contains(comment.UserNo)))
            if (NeighboursComments.Find(row => row.Contains(comment.Comment)) is { } row)
                comment.Comment = Spoken.In(call.Server.Language, row, 1);
        return opinions;
    }

    /// <summary>Neighbours who own the hero vote, and a few write a comment.</summary>
    static void AskNeighbours(Call call, Opinions opinions, int hero)
    {
        // Some heroes get mostly good votes and some mixed ones, always the same heroes.
        var chance = new Random(hero);
        var liking = 0.15 + 0.85 * Math.Sqrt(chance.NextDouble());
        foreach (var no in Neighbours.Of(call.Store).Steps.Keys)
        {
            var player = call.Store.FindAccount(no)!;
            if (
                player.Info._listUnitInfo.Find(unit => call.Tables.GetUnitTable(unit._nUnitId)?.max_level_category_id == hero)
                is not { } unit
            )
                continue;
            opinions.Votes[no] = (byte)(chance.NextDouble() < liking ? eUnitVote.GOOD : eUnitVote.BAD);
            if (opinions.Comments.Count >= 3)
                continue;
            var comment = new _UNIT_COMMENT
            {
                CommentNo = call.Store.NextNo(),
                UnitID = unit._nUnitId,
                UnitCateID = hero,
                UnitLevel = unit._nLevel,
                UnitGrade = unit._nGrade,
                UserNo = no,
                UserName = player.Info.UserName,
                UserLevel = LevelRules.OfAccount(call.Tables, player.Info.Exp).Level,
                Comment = NeighboursComments[(hero + opinions.Comments.Count) % NeighboursComments.Count][1],
            };
            opinions.Comments.Add(comment);
            call.Store.World.Get<CommentPlaces>().Heroes[comment.CommentNo] = hero;
        }
    }
}

/// <summary>The hero to whose board each comment belongs: a like names only the comment.</summary>
[Stored("CommentPlaces")]
public sealed class CommentPlaces
{
    public Dictionary<long, int> Heroes { get; set; } = [];
}
