namespace Kestrin.Client.HalvornS;

/// <summary>Asks the player to rate the game.</summary>
public static class Review
{
    public const string VERSION = "1.1.0.4000.1";

    public static int REVIEW => Bridge.Int("hvg_review_getLocation");

    public static void SetViewConfiguration(ReviewViewConfiguration look) =>
        Bridge.Call("hvg_review_setViewConfiguration", look.ToJsonString());
}

public sealed class ReviewViewConfiguration()
    : ViewConfiguration("review", on: ["useTitleBar", "useDetailTitleBar", "useRotation"], lacks: "useFloatingBackButton")
{
    protected override bool IsRotationFixed => false;
}
