using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

// Recording the screen through a phone's game services. A desktop has none: it answers that capturing isn't supported.
public sealed partial class HVSDKController
{
    NativeHandle? gpgs;

    /// <summary>The screen is being recorded.</summary>
    public bool isWaterMarkVisible { get; private set; }

    /// <summary>The class of the phone's game services, by its full name.</summary>
    static string CLASS_OF_GPGSSUPPORT => GameSettings.Current.gameServicesClass;

    NativeHandle Gpgs => gpgs ??= NativeHandle.Class(CLASS_OF_GPGSSUPPORT);

    /// <summary>Shows the recorder's controls, if the device can both keep and send a recording.</summary>
    [Obsolete(Uncalled.SoFar)]
    public void OnStartRecord()
    {
        var canRecord = IsAuthenticated && IsCaptureSupported() && IsCaptureAvailableFileMode() && IsCaptureAvailableStreamMode();
        if (canRecord && RegisterCaptureOverlayStateChangedListener())
            ShowCaptureOverlay();
    }

    /// <summary>Called by the game services, by name.</summary>
    [Obsolete(Uncalled.SoFar)]
    public void OnCaptureStateChanged()
    {
        if (!IsCaptureOverlayVisible())
            UnregisterCaptureStateChangedListener();
        isWaterMarkVisible = IsCapturing();
    }

    public bool ShowCaptureOverlay() => Gpgs.AskFlag("showCaptureOverlay");

    public string GetCaptureState() => Gpgs.AskText("getCaptureState");

    public bool IsCaptureOverlayVisible() => Gpgs.AskFlag("isCaptureOverlayVisible");

    public bool IsCapturing() => Gpgs.AskFlag("isCapturing");

    public bool IsCaptureSupported() => Gpgs.AskFlag("isCaptureSupported");

    public bool IsCaptureAvailableFileMode() => Gpgs.AskFlag("isCaptureAvailableFileMode");

    public bool IsCaptureAvailableStreamMode() => Gpgs.AskFlag("isCaptureAvailableStreamMode");

    public string GetCaptureCapabilities() => Gpgs.AskText("getCaptureCapabilities");

    public bool RegisterCaptureOverlayStateChangedListener() => Gpgs.AskFlag("registerCaptureOverlayStateChangedListener");

    public bool UnregisterCaptureStateChangedListener() => Gpgs.AskFlag("unregisterCaptureStateChangedListener");
}
