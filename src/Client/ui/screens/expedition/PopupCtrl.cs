/*
 * Routes a popup type and the object it is about to the window that shows it. OpenWindow handles
 * the types that need an answer unpacked or a text chosen, and leaves the rest to OpenerOf, which
 * maps a type to the matching window's own OpenWindow.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Expedition.Popup;

/// <summary>
/// The type decides what must come with it: AirshipExploreResult needs an ExpeditionEndAirshipRes,
/// AreaExploreResult an ExpeditionEndAreaRes, and the others a card's cell. Any other object makes
/// the cast in OpenWindow throw.
/// </summary>
public enum POPUP_TYPE
{
    AirshipExploreCancel,
    AirshipExploreStartConfirm,
    AirshipExploreResult,
    ResourceCardOpen,
    ResourceCardUpGrade,
    ExpeditionUnitReg,
    ExpeditionLinePlay,
    AreaExploreResult,
    AreaExploreCancenAndNowDone,
    AreaExploreRubyDone,
    ResourceCardUpGradeMax,
    ResourceWrongGather,
    TimeCardCancel,
}

/// <summary>Opens the expedition's popups.</summary>
public sealed class MainCtrl : UIBaseCtrl
{
    public ExpeditionUnitSelectCtrl expeditionUnitRegCtrl;
    public AirshipExploreCancelCtrl airshipExploreCancelCtrl;
    public AirshipExploreStartConfirmCtrl airshipExploreStartConfirmCtrl;
    public AirshipRewardResultCtrl airshipExploreResultCtrl;
    public ResourceCardOpenConfirmCtrl resourceCardOpenCtrl;
    public ResourceCardUpGradeCtrl resourceCardUpGradeCtrl;
    public ExpeditionLinePlayCtrl expeditionLinePlayCtrl;
    public AreaExploreResultCtrl areaExploreResultCtrl;
    public AreaExploreNowDoneConfirmCtrl areaExploreNowDoneAndCancelConfirmCtrl;
    public AreaExploreRubyDoneCtrl areaExploreRubyDoneCtrl;
    public ResourceCardUpGradeMaxCtrl resourceCardUpGradeMaxCtrl;
    public ResourceWrongGatherCtrl resourceWrongGatherCtrl;

    /// <param name="about">The card's cell; for the two results, the server's answer.</param>
    public void OpenWindow(POPUP_TYPE type, object about)
    {
        switch (type)
        {
            // One window serves both cancellations, and the flag tells SetDesc which of them it
            // is.
            case POPUP_TYPE.AirshipExploreCancel or POPUP_TYPE.TimeCardCancel:
                airshipExploreCancelCtrl.OpenWindow((ExpeditionSlotBase)about);
                airshipExploreCancelCtrl.SetDesc(type == POPUP_TYPE.TimeCardCancel);
                break;
            case POPUP_TYPE.AirshipExploreResult:
                // This popup gets just the reward card out of the answer, while the area's result
                // below takes the whole answer.
                airshipExploreResultCtrl.OpenWindow(((ExpeditionEndAirshipRes)about).RewardCard);
                break;
            case POPUP_TYPE.AreaExploreResult:
                areaExploreResultCtrl.OpenWindow((ExpeditionEndAreaRes)about);
                break;
            default:
                // For a type without an opener, nothing happens: the null stops the call before
                // the cast is even tried.
                OpenerOf(type)?.Invoke((ExpeditionSlotBase)about);
                break;
        }
    }

    /// <summary>
    /// Only the chosen window is touched, and its method is returned without being called. A new
    /// popup that takes a cell needs a line here and a field above; one that takes something else
    /// needs its own case in OpenWindow.
    /// </summary>
    Action<ExpeditionSlotBase>? OpenerOf(POPUP_TYPE type) =>
        type switch
        {
            POPUP_TYPE.AirshipExploreStartConfirm => airshipExploreStartConfirmCtrl.OpenWindow,
            POPUP_TYPE.ResourceCardOpen => resourceCardOpenCtrl.OpenWindow,
            POPUP_TYPE.ResourceCardUpGrade => resourceCardUpGradeCtrl.OpenWindow,
            POPUP_TYPE.ExpeditionUnitReg => expeditionUnitRegCtrl.OpenWindow,
            POPUP_TYPE.ExpeditionLinePlay => expeditionLinePlayCtrl.OpenWindow,
            POPUP_TYPE.AreaExploreCancenAndNowDone => areaExploreNowDoneAndCancelConfirmCtrl.OpenWindow,
            POPUP_TYPE.AreaExploreRubyDone => areaExploreRubyDoneCtrl.OpenWindow,
            POPUP_TYPE.ResourceCardUpGradeMax => resourceCardUpGradeMaxCtrl.OpenWindow,
            POPUP_TYPE.ResourceWrongGather => resourceWrongGatherCtrl.OpenWindow,
            _ => null,
        };
}
