using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>Other players: whose page or heroes are looked at, the opponent of the next versus battle, and friends.</summary>
public sealed partial class ULocalPlayer
{
    public readonly UNetworkUserData netOtherUserData = new(),
        netOtherPVPUserData = new();
    public readonly UFriendDataManage friendDataManage = new();

    /// <summary>The friend's hero who joins the next stage.</summary>
    public readonly UFriendJoinUnitData joinFriendUnitData = new();

    /// <summary>The page of the player visited last.</summary>
    public VisitBuddyData? visitBuddyData { get; private set; }

    /// <summary>The opponent chosen on the versus screen.</summary>
    public long PvpTargetVersusUserNo { get; set; }
    public bool PvpTargetVersusUserIsBot { get; set; }

    /// <summary>The versus league chosen there.</summary>
    public UTable_SpecialPVP? selectSpecialPVPTable;

    /// <summary>Attacks on the player's defence of which the server has told outside the normal league's page, which shows them.</summary>
    public readonly List<_PVP_DEFENSE_INFO> untoldDefences = [];

    public void SetVisitUserInfo(_VISIT_USER_INFO? info)
    {
        if (info == null)
            return;
        visitBuddyData = new VisitBuddyData(info);
        netOtherUserData.userNo = info._nUserNo;
        netOtherUserData.userNick = info._szUserName;
        WebClientMode_SetVisitUserInfo(
            netOtherUserData,
            new _USER_INFO
            {
                Exp = info._nExp,
                _listUnitInfo = info._listUnitInfo,
                _listTeamInfo = info._listTeamInfo,
                _listOrbInfo = info._listOrbInfo,
                _listCostumeInfo = info._listCostume,
            }
        );
    }

    /// <summary>A friend's or ranked player's account, looked at without a visit.</summary>
    public void WebClientMode_EnterFriendInfoSetting(LoadUserInfoRes res)
    {
        netOtherUserData.userNo = res._userInfo.UserNo;
        netOtherUserData.userNick = res._userInfo.UserName;
        SetUser(netOtherUserData, res._userInfo);
    }

    /// <summary>The opponent of a ranked match. Of a bot the server names only the row.</summary>
    public void WebClientMode_PVPMatchUserSetting(PvpMatchRes res)
    {
        var user = res.opponentUser;
        var units = res.opponentUnit;
        var team = res.opponentTeam;
        if (user.isBot)
        {
            var league = selectSpecialPVPTable is { } row && row.IsSpecialPVP() ? row.sp_league_number : 0;
            UTable_Bot? bot =
                league > 0 ? Tables.GetSpecialPVPBotTable((int)user.userNo) : Tables.GetPVPBotTable((int)user.userNo);
            units = bot?.GetUnitInfoList();
            team = bot?.GetTeamInfoList(eTeamType.PVP_DEFENSE + (byte)league) ?? team;
        }
        netOtherPVPUserData.pvpData.SetPVPData(res);
        SetOpponent(user, units, isPVPMode: true, res.opponentOrb, res.costume, team);
        netOtherPVPUserData.SetPVPDefenseTeamStrategyInfo(res.opponentTeamStrategy);
        netPlayerData.pvpData.token = res.token;
    }

    /// <summary>A match between friends counts for nothing, and so has no token.</summary>
    public void WebClientMode_PVPMatchUserSetting(PvpFriendMatchRes res)
    {
        netOtherPVPUserData.pvpData.SetPVPData(res);
        SetOpponent(res.opponentUser, res.opponentUnit, isPVPMode: false, res.opponentOrb, res.costume, res.opponentTeam);
        netOtherPVPUserData.SetPVPDefenseTeamStrategyInfo(res.opponentTeamStrategy);
        netPlayerData.pvpData.token = "";
    }

    void SetOpponent(
        _PVP_USER user,
        List<_UNIT_INFO>? units,
        bool isPVPMode,
        List<_ORB_INFO> orbs,
        List<_COSTUME_INFO> costumes,
        List<_TEAM_INFO> team
    )
    {
        netOtherPVPUserData.userNo = user.userNo;
        netOtherPVPUserData.userNick = user.userName;
        netOtherPVPUserData.SetUserLevel(user.userExp);
        if (units != null)
            netOtherPVPUserData.SetUserUnitData(units, user.isBot, isPVPMode);
        netOtherPVPUserData.SetUserOrbData(orbs);
        netOtherPVPUserData.SetUserCostumeData(costumes);
        netOtherPVPUserData.SetUserTeamSetting(team);
    }
}
