namespace Kestrin.Engine;

/// <summary>The platform's players, achievements and leaderboards. Every question is answered, a frame later at the earliest.</summary>
public interface IGameServices
{
    bool IsSignedIn { get; }
    void SignIn(Action<bool> done);

    /// <param name="progress">In percent.</param>
    void ReportAchievement(string id, double progress, Action<bool> done);
    void ReportScore(string board, long score, Action<bool> done);
    void AddScore(string board, long more);
    void ShowAchievements();
    void ShowLeaderboards();
}

/// <summary>A desktop has none: nobody can sign in, and nothing is taken. What was reported last is written down.</summary>
public sealed class NoGameServices : IGameServices
{
    const int Most = 200;

    public List<string> Reports { get; } = [];
    public bool IsSignedIn => false;

    public void SignIn(Action<bool> done) => Refuse("sign in", done);

    public void ReportAchievement(string id, double progress, Action<bool> done) =>
        Refuse($"achievement {id} {progress:0}", done);

    public void ReportScore(string board, long score, Action<bool> done) => Refuse($"score {board} {score}", done);

    public void AddScore(string board, long more) => Note($"add {board} {more}");

    public void ShowAchievements() => Note("show achievements");

    public void ShowLeaderboards() => Note("show leaderboards");

    void Refuse(string report, Action<bool> done)
    {
        Note(report);
        World.Post(() => done(false));
    }

    void Note(string report)
    {
        if (Reports.Count == Most)
            Reports.RemoveRange(0, Most / 2);
        Reports.Add(report);
    }
}
