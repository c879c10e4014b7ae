namespace Kestrin.Data;

public static class PuzzleRules
{
    /// <summary>One game pays for no more pieces than these.</summary>
    public const int MostPieces = 400;
}
