/*
 * Fills the messages for login, channel data, teams, hero sync, tutorials, event achievements and
 * the clock, and hands each to Ask with the caller's callbacks. Methods that return IKeepWaiting
 * pass on what Ask returns; the void ones drop it, so their callers learn of the end only through
 * a callback. NetGlobalData is the state shared here: Suid decides whose account REQ_LoadUserInfo
 * asks for, and PacketNo is set there and read by REQ_Retransmission.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Requests about logins, the account, tutorials and the clock.</summary>
public sealed partial class UGameProtocol
{
    /// <summary>
    /// The nickname is sent as both UserName and HalvornPID. TitleId is 0 while
    /// UCreateNickNameTitle has no instance, so that instance has to exist before the call for its
    /// title to go along.
    /// </summary>
    public void REQ_Login(IParamDelegate? success, IParamDelegate? failure, string inNick, _HV_CHANNEL_INFO inChnnelInfo) =>
        Ask(
            new LogInReq
            {
                UserName = inNick,
                HalvornPID = inNick,
                HalvornCID = inChnnelInfo,
                StoreType = "Dummy",
                OSType = eOSType.OS_PC,
                CertValue = "",
                Region = "",
                CountryCode = "",
                TitleId = UCreateNickNameTitle.Instance?.GetTitleId() ?? 0,
            },
            success,
            failure
        );

    public void REQ_ChannelSyncUserDataReq(
        NonParamDelegate? success,
        IParamDelegate? failure,
        string inPID,
        _HV_CHANNEL_INFO inInfo
    ) =>
        Ask(
            new ChannelSyncUserDataReq
            {
                HalvornPID = inPID,
                HalvornCID = inInfo,
                Region = "",
            },
            success,
            failure
        );

    /// <summary>
    /// Without callbacks or indicator, the caller gets no word here of whether the message was
    /// answered.
    /// </summary>
    public void Req_SynchronizeChannelInfo(_HV_CHANNEL_INFO info) =>
        Ask(new SynchronizeChannelInfoReq { HalvornCID = info }, null, null, indicator: false);

    /// <summary>
    /// Sends the counter as it stands at the call. REQ_LoadUserInfo sets it back to 1, so the order
    /// of the two calls decides which number goes out.
    /// </summary>
    public void REQ_Retransmission() =>
        Ask(new ReTransmissionReq { PacketNo = (uint)NetGlobalData.PacketNo }, null, null, indicator: false);

    /// <summary>The own account, after which answers are counted anew; or another player's page.</summary>
    public void REQ_LoadUserInfo(NonParamDelegate? success, long inOtherUserNo)
    {
        // With Suid 50, a call for 70 asks for a visit and a call for 50 loads the own account. If
        // both numbers are 0, as with no account number set, nothing is sent and success isn't
        // called.
        if (inOtherUserNo != NetGlobalData.Suid)
            RequestVisitUserInfo(success, inOtherUserNo);
        else if (inOtherUserNo != 0)
        {
            // Set before Ask, so that the count is already back at 1 when the load request is
            // handed over.
            NetGlobalData.PacketNo = 1;
            Ask(new LoadUserInfoReq { UserNo = inOtherUserNo }, success, null);
        }
    }

    public void RequestVisitUserInfo(NonParamDelegate? success, long userNo) =>
        Ask(new VisitUserInfoReq { UserNo = userNo }, success, null);

    public void REQ_TutorialList(IParamDelegate? success) => Ask(new TutorialListReq(), success, null);

    public void REQ_UpdateTeamInfo(
        NonParamDelegate? success,
        NonParamDelegate? failure,
        List<_TEAM_INFO> teamInfo,
        eTeamType inTeamType
    )
    {
        // Writes the table ID into the caller's own slot objects, not into copies. A slot whose
        // UnitNo isn't among the player's heroes keeps the UnitID it came with.
        foreach (var slot in teamInfo)
            if (Player.netPlayerData.FindUnitData(slot.UnitNo) is { } hero)
                slot.UnitID = hero.unitTableID;
        // The whole list goes out, including slots for which no hero was found.
        Ask(new UpdateTeamInfoReq { teamType = inTeamType, updateTeam = teamInfo }, success, failure);
    }

    public IKeepWaiting REQ_SyncUnit(NonParamDelegate? success, NonParamDelegate? failure, eSyncUnitType inSyncUnitType) =>
        Ask(new SyncUnitReq { SyncUnitType = inSyncUnitType }, success, failure);

    public void RequestBoostList(NonParamDelegate? success, NonParamDelegate? failure) => Ask(new BoostReq(), success, failure);

    /// <param name="isCallBackEvent">Without it the success callback doesn't count, and the step isn't noted as saved.</param>
    public void RequestTutorialUpdate(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        int inTutorialID,
        int inTutorialStep,
        bool isCallBackEvent
    ) =>
        Ask(
            new TutorialUpdateReq { nTutorialId = inTutorialID, nTutorialStep = inTutorialStep },
            isCallBackEvent ? success : null,
            failure
        );

    public IKeepWaiting RequestEventAchievementList(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new ImageEventListReq(), success, failure);

    public IKeepWaiting RequestEventAchievementDetailList(OnParamDelegate? success, NonParamDelegate? failure, int inGroupId) =>
        Ask(new EventAchieveReq { EventAchieveGroupId = inGroupId }, success, failure);

    /// <summary>Without callbacks the game checks the clock by itself, and the player may go on.</summary>
    public IKeepWaiting RequestServerTime(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new KestrinTimeSyncReq(), success, failure, indicator: success != null || failure != null);

    public void RequestExpeditionTargetCardReward(OnParamDelegate? success, NonParamDelegate? failure, long inCardNo) =>
        Ask(new ExpeditionAreaRewardReq { CardNo = inCardNo }, success, failure);

    public IKeepWaiting RequestRiruVivRecommend(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new JarvisListReq(), success, failure);

    /// <param name="inSelectPacketList">The requests whose answers are wanted in one batch.</param>
    public IKeepWaiting RequestLobbyServerCheckSelectList(NonParamDelegate? failure, List<Packet> inSelectPacketList) =>
        Ask(new LoadSelectingPacketReq { LoadingPacketList = inSelectPacketList }, null, failure);
}
