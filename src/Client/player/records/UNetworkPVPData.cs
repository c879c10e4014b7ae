using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>An account's record in the versus mode. For an opponent also what kind of opponent that is.</summary>
public sealed class UNetworkPVPData
{
    public int pvpRank,
        pvpScore,
        winCount,
        loseCount;
    public int winContinueCount; // wins in a row
    public string userPVPComment = "";
    public ePvpLeagueType leagueType = ePvpLeagueType.BRONZE_2;
    public string guildName = "";
    public bool isBot,
        isFriendMatch;
    public int botLeaderUnitTableID;

    /// <summary>The team of a territory-war opponent, given back with the battle's result.</summary>
    public long teamID;

    /// <summary>The own match, given back with its result.</summary>
    public string token = "";

    /// <summary>Share of battles won.</summary>
    public float winRate => winCount + loseCount == 0 ? 0 : winCount / (float)(winCount + loseCount);

    /// <summary>Forgets everything but the match.</summary>
    public void Init()
    {
        pvpRank = pvpScore = winCount = loseCount = winContinueCount = botLeaderUnitTableID = 0;
        userPVPComment = "";
        guildName = "";
        isBot = false;
        isFriendMatch = false;
        teamID = 0;
        leagueType = ePvpLeagueType.BRONZE_2;
    }

    public void SetPVPData(PvpUserRes res)
    {
        var pvp = res.Pvp;
        SetResults(pvp.Rank, pvp.Score, pvp.WinCount, pvp.DefeatCount, pvp.ContinueWinCount, pvp.League);
        userPVPComment = pvp.Comment;
        guildName = pvp.GuildName;
        teamID = 0;
    }

    public void SetPVPData(PvpResultRes res) =>
        SetResults(res.rank, res.score, res.winCount, res.defeatCount, res.continueWinCount, res.league);

    public void SetPVPData(PvpMatchRes res) => SetOpponent(res.opponentUser, res.opponentUserComment, false);

    public void SetPVPData(PvpFriendMatchRes res) => SetOpponent(res.opponentUser, res.opponentUserComment, true);

    void SetResults(int rank, int score, int wins, int defeats, int row, ePvpLeagueType league)
    {
        pvpRank = rank;
        pvpScore = score;
        winCount = wins;
        loseCount = defeats;
        winContinueCount = row;
        leagueType = league;
    }

    void SetOpponent(_PVP_USER user, string comment, bool isFriend)
    {
        Init();
        pvpRank = user.rank;
        pvpScore = user.score;
        // The answer doesn't name the league.
        if (Tables.GetPVPTableList().Find(row => row.IsInclude(pvpScore)) is { } league)
            leagueType = (ePvpLeagueType)league.id;
        isBot = user.isBot;
        botLeaderUnitTableID = user.leaderUnitId;
        guildName = user.GuildName;
        userPVPComment = comment;
        isFriendMatch = isFriend;
    }

    public void ChangePVPMessage(string message) => userPVPComment = message;

    public bool CheckScore() => pvpScore == 0;
}
