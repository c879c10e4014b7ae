namespace Kestrin.Server;

/// <summary>Which heroes an account has ever owned, their highest grades, and whose rewards it has taken.</summary>
[Stored("HeroBook")]
public sealed class HeroBook
{
    /// <summary>Rows of the unit table, also of heroes that were consumed since.</summary>
    public HashSet<int> Met { get; set; } = [];

    /// <summary>The highest grade and awakening of each kind of hero, by max_level_category_id.</summary>
    public Dictionary<int, int> Grades { get; set; } = [];
    public Dictionary<int, int> Awakenings { get; set; } = [];

    /// <summary>Kind of hero × 10 + grade: presents for a top level.</summary>
    public HashSet<int> TopLevels { get; set; } = [];

    /// <summary>Kind of hero × 100,000 + reward row.</summary>
    public HashSet<long> GradesClaimed { get; set; } = [];
    public HashSet<int> RealmsClaimed { get; set; } = [];
    public HashSet<int> GroupsClaimed { get; set; } = [];
}
