using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>What captains think of a hero, kept by the store under the hero's negative category.</summary>
[Stored("Opinions")]
public sealed class Opinions
{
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
        return opinions;
    }

    /// <summary>Those who have the hero aboard have an opinion, and a few write it down.</summary>
    static void AskNeighbours(Call call, Opinions opinions, int hero)
    {
        var lines = Spoken
            .Read("lines.csv")
            .FindAll(row => row[0] == "comment")
            .ConvertAll(row => Spoken.In(call.Server.Options.Language, row, 1));
        foreach (var no in Neighbours.Of(call.Store).Steps.Keys)
        {
            var captain = call.Store.FindAccount(no)!;
            if (
                captain.Info._listUnitInfo.Find(unit => call.Tables.GetUnitTable(unit._nUnitId)?.max_level_category_id == hero)
                is not { } unit
            )
                continue;
            opinions.Votes[no] = (byte)(no % 9 == 0 ? eUnitVote.BAD : eUnitVote.GOOD);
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
                UserName = captain.Info.UserName,
                UserLevel = Levels.OfAccount(call.Tables, captain.Info.Exp),
                Comment = lines[(hero + opinions.Comments.Count) % lines.Count],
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
