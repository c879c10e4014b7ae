/*
 * Picks the event of a control that fits the purpose and attaches a method of the target to it,
 * with an optional object to pass along. Methods are given as text, so renaming one means changing
 * the callers' strings too. The setters share UGameStatices.SetEvent, which gets null for a
 * missing control.
 */
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Binds controls to methods by name. "Set" leaves exactly the new handler.</summary>
public abstract partial class UIBaseCtrl
{
    public static void SetToggleEvent(Toggle? inToggle, object inTarget, string inCallback, object? inObj = null) =>
        UGameStatices.SetEvent(inToggle.Alive()?.Changed, inTarget, inCallback, inObj);

    /// <summary>
    /// Listens to Submitted, while SetInputEventChange uses Changed, so one input can have both.
    /// </summary>
    public static void SetInputEvent(TextInput? inInput, object inTarget, string inCallback, object? inObj = null) =>
        UGameStatices.SetEvent(inInput.Alive()?.Submitted, inTarget, inCallback, inObj);

    public static void SetInputEventChange(TextInput? inInput, object inTarget, string inCallback, object? inObj = null) =>
        UGameStatices.SetEvent(inInput.Alive()?.Changed, inTarget, inCallback, inObj);

    public static void SetPlayTweenEventChange(
        PlayTween? inPlayTween,
        object inTarget,
        string inCallback,
        object? inObj = null
    ) => UGameStatices.SetEvent(inPlayTween.Alive()?.Finished, inTarget, inCallback, inObj);

    public static void SetTweenScaleEventChange(
        TweenScale? inPlayTween,
        object inTarget,
        string inCallback,
        object? inObj = null
    ) => UGameStatices.SetEvent(inPlayTween.Alive()?.Finished, inTarget, inCallback, inObj);

    /// <summary>
    /// Adds to the button's handlers instead of replacing them; without a living button nothing
    /// happens.
    /// </summary>
    public static void AddBtnEvent(Button? inBtn, object inTarget, string inCallBack, object? inObj = null) =>
        inBtn.Alive()?.Clicked.Add(inTarget, inCallBack, inObj);
}
