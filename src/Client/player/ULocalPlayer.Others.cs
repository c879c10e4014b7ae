using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>Other players: whose page or heroes are looked at, and the opponent of the next versus battle.</summary>
public sealed partial class ULocalPlayer
{
    public readonly UNetworkUserData netOtherUserData = new(), netOtherPVPUserData = new();

    /// <summary>The opponent chosen on the versus screen.</summary>
    public long pvpTargetVersusUserNo;
    public bool pvpTargetVersusUserIsBot;

    /// <summary>The versus league chosen there.</summary>
    public UTable_SpecialPVP? selectSpecialPVPTable;

    /// <summary>A friend's or ranked player's account, looked at without a visit.</summary>
    public void WebClientMode_EnterFriendInfoSetting(LoadUserInfoRes res)
    {
        (netOtherUserData.userNo, netOtherUserData.userNick) = (res._userInfo.UserNo, res._userInfo.UserName);
        SetUser(netOtherUserData, res._userInfo);
    }
}
