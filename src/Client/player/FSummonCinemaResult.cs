using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>What a summon gave, for the scene that shows it.</summary>
public sealed class FSummonCinemaResult
{
    public int summonCount;
    public readonly List<int> summonUnitTableIDs = [];
    public int luckyGrade;

    /// <summary>The offer that was taken; none for pieces, gifts and the exchange.</summary>
    public Summon.ChosenOffer? selectSlot;
    public bool isSummonTen;
    public int selectPieceID;
    public SummonRes? summonRes;

    /// <summary>Grade and size stay for the next one.</summary>
    public void Clear()
    {
        summonCount = 0;
        selectPieceID = 0;
        summonRes = null;
        summonUnitTableIDs.Clear();
    }
}
