/*
 * Sends the look of the rating page to the SDK as JSON and gives out its location number;
 * ReviewAndroid does so over Bridge, while ReviewPlatform answers 0 and ignores the look.
 */
namespace Kestrin.Client.HalvornS;

/// <summary>Asks the player to rate the game.</summary>
public static class Review
{
    public const string VERSION = "1.1.0.4000.1";

    static readonly Feature<IReview> review = new(VERSION);

    public static int REVIEW => review.Implementation.REVIEW;

    public static void SetViewConfiguration(ReviewViewConfiguration look) =>
        review.Use().SetViewConfiguration(look.ToJsonString());
}

/// <summary>
/// The lacking option is taken out before any default is applied, so it is missing from the JSON
/// and setting UseFloatingBackButton has no effect.
/// </summary>
public sealed class ReviewViewConfiguration()
    : ViewConfiguration("review", on: ["useTitleBar", "useDetailTitleBar", "useRotation"], lacks: "useFloatingBackButton")
{
    /// <summary>
    /// Lets the UseRotation setter through, which the base class blocks.
    /// </summary>
    protected override bool IsRotationFixed => false;
}

public interface IReview : IVersioned
{
    int REVIEW { get; }
    void SetViewConfiguration(string look);
}

public sealed class ReviewAndroid : IReview
{
    public string VERSION { get; } = Bridge.Text("hvg_review_VERSION");
    public int REVIEW { get; } = Bridge.Int("hvg_review_getLocation");

    public void SetViewConfiguration(string look) => Bridge.Call("hvg_review_setViewConfiguration", look);
}

public sealed class ReviewPlatform : IReview
{
    public string VERSION => "0.0.0.0000";
    public int REVIEW => 0;

    public void SetViewConfiguration(string look) { }
}
