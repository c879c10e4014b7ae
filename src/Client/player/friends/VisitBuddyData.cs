using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>What the page of a visited player shows beside the heroes.</summary>
public sealed class VisitBuddyData(_VISIT_USER_INFO page)
{
    public bool isBuddy => page._bFriend;
    public string guildName => page._szGuildName;
    public int pvpRank => page._nPvpRank;
    public int pvpScore => page._nPvpScore;
    public Dictionary<int, int> dicClearedStage => page._dicClearedStage;
    public List<int> guildEmblem => page._listGuildEmblem;
}
