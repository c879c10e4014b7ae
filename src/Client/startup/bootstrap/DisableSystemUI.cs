using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Hides a phone's own bars and reaches its clipboard. On a desktop the handles are empty, and nothing happens.</summary>
public static class DisableSystemUI
{
    public const int SYSTEM_UI_FLAG_LOW_PROFILE = 1,
        SYSTEM_UI_FLAG_HIDE_NAVIGATION = 2,
        SYSTEM_UI_FLAG_FULLSCREEN = 4,
        SYSTEM_UI_FLAG_LAYOUT_STABLE = 256,
        SYSTEM_UI_FLAG_LAYOUT_HIDE_NAVIGATION = 512,
        SYSTEM_UI_FLAG_LAYOUT_FULLSCREEN = 1024,
        SYSTEM_UI_FLAG_IMMERSIVE = 2048,
        SYSTEM_UI_FLAG_IMMERSIVE_STICKY = 4096;

    const int WithoutBars =
        SYSTEM_UI_FLAG_LAYOUT_STABLE
        | SYSTEM_UI_FLAG_LAYOUT_HIDE_NAVIGATION
        | SYSTEM_UI_FLAG_LAYOUT_FULLSCREEN
        | SYSTEM_UI_FLAG_HIDE_NAVIGATION
        | SYSTEM_UI_FLAG_FULLSCREEN
        | SYSTEM_UI_FLAG_IMMERSIVE_STICKY;

    static NativeHandle activityInstance = NativeHandle.Empty,
        windowInstance = NativeHandle.Empty,
        viewInstance = NativeHandle.Empty;

    /// <summary>Finds the game's window, which may be a new one after the game was in the background.</summary>
    public static void DisableNavUI()
    {
        if (Device.Platform != "Android")
            return;
        activityInstance = NativeHandle.Class(GameSettings.Current.playerClass).AskHandle("currentActivity");
        windowInstance = activityInstance.AskHandle("getWindow");
        viewInstance = windowInstance.AskHandle("getDecorView");
    }

    /// <summary>Hides the bars of the window that <see cref="DisableNavUI"/> has found.</summary>
    public static void Run()
    {
        if (!viewInstance.IsEmpty)
            viewInstance.Call("setSystemUiVisibility", WithoutBars);
    }

    public static bool IsImmersiveModeSurport() => activityInstance.AskFlag("isImmersiveModeSurport");

    public static void SetClipboard(string inText)
    {
        activityInstance.Call("runOnUiThread", (Action)Copy);

        void Copy()
        {
            var clip = NativeHandle.Class("android.content.ClipData").AskHandle("newPlainText", "simple text", inText);
            activityInstance.AskHandle("getSystemService", "clipboard").Call("setPrimaryClip", clip);
        }
    }
}
