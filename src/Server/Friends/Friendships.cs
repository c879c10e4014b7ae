using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>An account's friends, and requests in both directions. Each side keeps its own record.</summary>
[Stored("Friendships")]
public sealed class Friendships
{
    /// <summary>How many neighbours send a friend request to a new player.</summary>
    const int FirstRequests = 3;

    /// <summary>How long a neighbour takes to answer a request.</summary>
    static readonly TimeSpan AnswerDelay = TimeSpan.FromMinutes(1);

    public List<_FRIEND_BASE_INFO> Bonds { get; set; } = [];
    public bool WasGreeted { get; set; }

    /// <summary>Friends who were ever given something, and those who ever came along.</summary>
    public HashSet<long> Gifted { get; set; } = [];
    public HashSet<long> Beside { get; set; } = [];

    /// <summary>Friends whose yes the player hasn't seen yet: the list still shows a request, which can be taken back.</summary>
    public HashSet<long> Unseen { get; set; } = [];

    public DateTime Day { get; set; }
    public int RemovedToday { get; set; }

    /// <summary>Friendships that have ended today: made again, they don't bring the day's gift and help a second time.</summary>
    public List<_FRIEND_BASE_INFO> EndedToday { get; set; } = [];

    /// <summary>The asking player's friends, with what neighbours have done since the last look.</summary>
    public static Friendships Of(Call call)
    {
        var friends = call.Get<Friendships>();
        if (Calendar.IsNewDay(friends.Day, call.Now))
        {
            friends.Day = call.Now.Date;
            friends.RemovedToday = 0;
            friends.EndedToday.Clear();
        }
        var neighbours = Neighbours.Of(call.Store);
        if (neighbours.Contains(call.Account.No))
            return friends;
        if (!friends.WasGreeted)
        {
            friends.WasGreeted = true;
            foreach (var neighbour in neighbours.Near(call).Where(no => friends.Find(no) is null).Take(FirstRequests))
                friends.Bonds.Add(Bond(call, neighbour, eFriendState.WAIT_ACCEPT));
        }
        // They find the list full as players do.
        var room =
            call.Tables.GetDefineTableValue(UGameDefine.DEFINE_VALUE.FRIEDN_MAX_COUNT) - friends.Count(eFriendState.FRIEND);
        var answered = friends.Bonds.Where(asked =>
            asked.nState == eFriendState.REQUEST
            && neighbours.Contains(asked.nUserNo)
            && Calendar.HasCome(asked.regDateTime + AnswerDelay, call.Now, AnswerDelay)
        );
        foreach (var asked in answered.Take(room).ToList())
            friends.SayYes(asked);
        return friends;
    }

    public static _FRIEND_BASE_INFO Bond(Call call, long userNo, eFriendState state) =>
        new()
        {
            nUserNo = userNo,
            nState = state,
            nFriendType = eFriend.INGAME,
            nUserFRank = 1,
            regDateTime = call.Now,
            pointSendDateTime = call.Now.AddDays(-1),
            withFriendDateTime = call.Now.AddDays(-1),
        };

    /// <summary>Begins a friendship with a request.</summary>
    public _FRIEND_BASE_INFO Begin(Call call, long userNo, eFriendState state)
    {
        var bond = Bond(call, userNo, state);
        if (EndedToday.Find(ended => ended.nUserNo == userNo) is { } ended)
        {
            bond.pointSendDateTime = ended.pointSendDateTime;
            bond.withFriendDateTime = ended.withFriendDateTime;
        }
        Bonds.Add(bond);
        return bond;
    }

    /// <summary>The other side accepts the player's request.</summary>
    public void SayYes(_FRIEND_BASE_INFO asked)
    {
        asked.nState = eFriendState.FRIEND;
        Unseen.Add(asked.nUserNo);
    }

    public void End(long userNo)
    {
        if (Find(userNo) is not { } bond)
            return;
        Unseen.Remove(userNo);
        Bonds.Remove(bond);
        EndedToday.RemoveAll(ended => ended.nUserNo == userNo);
        EndedToday.Add(bond);
    }

    public _FRIEND_BASE_INFO? Find(long userNo) => Bonds.Find(bond => bond.nUserNo == userNo);

    public int Count(eFriendState state) => Bonds.Count(bond => bond.nState == state);

    public bool IsFriend(long userNo) => Find(userNo)?.nState == eFriendState.FRIEND;

    public List<_FRIEND_USER_INFO> Show(Call call) => Bonds.ConvertAll(bond => Show(call, bond));

    public _FRIEND_USER_INFO Show(Call call, _FRIEND_BASE_INFO bond)
    {
        Unseen.Remove(bond.nUserNo);
        return new Portrait(call, bond.nUserNo).ToFriend(bond);
    }
}
