namespace Kestrin.Client;

/// <summary>What the page of a visited player shows beside the heroes.</summary>
public sealed record VisitBuddyData(
    bool isBuddy,
    string guildName,
    int pvpRank,
    int pvpScore,
    Dictionary<int, int> dicClearedStage,
    List<int> guildEmblem
);
