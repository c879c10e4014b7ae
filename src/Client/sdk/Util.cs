namespace Kestrin.Client.HalvornS;

/// <summary>What the SDK knows of the device.</summary>
public static class Util
{
    public static string GetTimeZone() => Bridge.Text("hvg_util_getTimeZone");

    public static string GetHVDeviceKey() => Bridge.Text("hvg_util_getHVDeviceKey");

    /// <summary>The number by which advertisers know the device; empty where the platform has none.</summary>
    public static string GetPlatformADID() => Bridge.Text("hvg_util_getPlatformADID");
}
