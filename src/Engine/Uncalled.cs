namespace Kestrin;

/// <summary>
/// Marks operations that belong to what their class offers, but that nothing in the game calls: <c>[Obsolete(Uncalled.SoFar)]</c>.
/// Whoever looks for the cause of something they see needn't look there. The compiler refuses a call until the mark is gone.
/// </summary>
public static class Uncalled
{
    public const string SoFar =
        "Nothing in the game called this so far, so that a change here changed nothing. Remove its [Obsolete] when you call it.";
}
