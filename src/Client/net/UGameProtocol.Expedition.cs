/*
 * Turns each expedition action into one message for Ask and passes the callbacks through
 * unchanged. Two kinds of number are used: opening a card takes an int CardId, while upgrading,
 * gathering and exploring take the long CardNo of a card. Airship and area trips each have a
 * begin, an end and a cancel request for the same CardNo, and no method here checks that they come
 * in that order.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Requests about expeditions.</summary>
public sealed partial class UGameProtocol
{
    public void RequestExpeditionCard(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new ExpeditionCardReq(), success, failure);

    /// <summary>
    /// Sends the same message as RequestExpeditionResourceAndSystemCardOpen, so a change to the one
    /// usually belongs in the other as well.
    /// </summary>
    public void RequestExpeditionResourceCardOpen(OnParamDelegate? success, NonParamDelegate? failure, int inCardID) =>
        Ask(new ExpeditionOpenCardReq { CardId = inCardID }, success, failure);

    public void RequestExpeditionResourceCardUpgrade(OnParamDelegate? success, NonParamDelegate? failure, long inCardNo) =>
        Ask(new ExpeditionUpgradeCardReq { CardNo = inCardNo }, success, failure);

    public void RequestExpeditionResourceGather(OnParamDelegate? success, NonParamDelegate? failure, long inCardNo) =>
        Ask(new ExpeditionGatherResourceReq { CardNo = inCardNo }, success, failure);

    public void RequestExpeditionAirshipExplore(OnParamDelegate? success, NonParamDelegate? failure, long inCardNo) =>
        Ask(new ExpeditionBeginAirshipReq { CardNo = inCardNo }, success, failure);

    public void RequestExpeditionAirshipExploreDone(OnParamDelegate? success, NonParamDelegate? failure, long inCardNo) =>
        Ask(new ExpeditionEndAirshipReq { CardNo = inCardNo }, success, failure);

    /// <summary>
    /// Ends the trip by a message of its own, apart from RequestExpeditionAirshipExploreDone; both
    /// name the trip only by its card.
    /// </summary>
    public void RequestExpeditionAirShipExploreCancel(OnParamDelegate? success, NonParamDelegate? failure, long inCardNo) =>
        Ask(new ExpeditionCancelAirshipReq { CardNo = inCardNo }, success, failure);

    /// <summary>
    /// Unlike the airship's start, this needs panels and heroes. Both lists go out as given, with
    /// no check here for empty lists or heroes already away.
    /// </summary>
    public void RequestExpeditionAreaExplore(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        long inCardNo,
        List<int> inPanelIDList,
        List<long> inUnitNoList
    ) =>
        Ask(
            new ExpeditionBeginAreaReq
            {
                CardNo = inCardNo,
                PanelId = inPanelIDList,
                UnitNo = inUnitNoList,
            },
            success,
            failure
        );

    public void RequestExpeditionAreaExploreDone(OnParamDelegate? success, NonParamDelegate? failure, long inCardNo) =>
        Ask(new ExpeditionEndAreaReq { CardNo = inCardNo }, success, failure);

    public void RequestExpeditionAreaExploreCancel(OnParamDelegate? success, NonParamDelegate? failure, long inCardNo) =>
        Ask(new ExpeditionCancelAreaReq { CardNo = inCardNo }, success, failure);

    /// <summary>
    /// Finishes by rubies instead of waiting. The ruby balance isn't checked here, so a caller that
    /// wants to warn the player has to do so first.
    /// </summary>
    public void RequestExpeditionAreaExploreNowDoneNeedRuby(OnParamDelegate? success, NonParamDelegate? failure, long inCardNo) =>
        Ask(new ExpeditionRubyFinishAreaReq { CardNo = inCardNo }, success, failure);

    public void RequestExpeditionResourceAndSystemCardOpen(OnParamDelegate? success, NonParamDelegate? failure, int inCardID) =>
        Ask(new ExpeditionOpenCardReq { CardId = inCardID }, success, failure);
}
