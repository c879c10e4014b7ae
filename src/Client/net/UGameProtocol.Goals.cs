/*
 * Sends the requests for mail, achievements, attendance and for locking, melting, hatching and
 * mixing heroes. Each method wraps its arguments in one message and passes it to Ask; the lists
 * aren't checked for being empty or holding duplicates. Only the two achievement lists that return
 * IKeepWaiting hand on Ask's result.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Requests about mail, achievements, attendance and conversions of heroes.</summary>
public sealed partial class UGameProtocol
{
    /// <summary>
    /// Sends a request like its neighbours, in spite of the prefix.
    /// </summary>
    public void Res_LoadMailListReq(NonParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new LoadMailListReq(), success, failure);

    public void Req_ReceiveMailReq(OnParamDelegate? success, NonParamDelegate? failure, long inMailItemNo) =>
        Ask(new ReceiveMailReq { mailNo = inMailItemNo }, success, failure);

    /// <summary>
    /// Picks mail by its type, where Req_ReceiveMailReq takes one mail by number.
    /// </summary>
    public void AllMailReceiveRequest(OnParamDelegate? success, NonParamDelegate? failure, eMail inMailType) =>
        Ask(new ReceiveAlotMailReq { mailType = inMailType }, success, failure);

    public IKeepWaiting Req_AchieveList(NonParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new AchieveListReq(), success, failure);

    /// <summary>
    /// The list comes before the callbacks here, unlike in the other methods of this group.
    /// </summary>
    public void Req_AchieveReward(List<int> inClearTableIDs, OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new AchieveRewardReq { listTableId = inClearTableIDs }, success, failure);

    /// <summary>
    /// Reports the client's own achievement progress; rewards are claimed separately through
    /// Req_AchieveReward.
    /// </summary>
    public void Req_AchieveClientList(NonParamDelegate? success, NonParamDelegate? failure, List<_ACHIEVE_INFO> inList) =>
        Ask(new AchieveUpdateReq { listAchieveInfo = inList }, success, failure);

    public void RequestStageRankReward(OnParamDelegate? success, NonParamDelegate? failure, List<int> inTableIdList) =>
        Ask(new ExAchieveRewardReq { listTableId = inTableIdList }, success, failure);

    public IKeepWaiting RequestGuideAchieve(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new GuideAchieveReq(), success, failure);

    public void Req_AttendanceInfoReq(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new AttendanceInfoReq(), success, failure);

    /// <summary>
    /// Serves for locking and unlocking alike: inIsLock is the state wanted afterwards, not a
    /// toggle.
    /// </summary>
    public void Req_UnitLockReq(NonParamDelegate? success, NonParamDelegate? failure, long inTargetUnitNO, bool inIsLock) =>
        Ask(new UnitLockReq { nUnitNo = inTargetUnitNO, bLock = inIsLock }, success, failure);

    /// <summary>
    /// Locked heroes aren't filtered out here, so the caller's choice of units goes out as it is.
    /// </summary>
    public void Req_UnitMeltReq(OnParamDelegate? success, NonParamDelegate? failure, List<long> inUnitNoList) =>
        Ask(new UnitMeltReq { SourceNos = inUnitNoList }, success, failure);

    public void Req_UnitHatchReq(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new UnitHatchReq(), success, failure);

    public void Req_UnitMixReq(OnParamDelegate? success, NonParamDelegate? failure, byte inGrade, List<long> inUnitNoList) =>
        Ask(new UnitMixReq { SourceNos = inUnitNoList, MixGrade = inGrade }, success, failure);
}
