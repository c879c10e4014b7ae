namespace Kestrin.Client.HalvornS;

/// <summary>What the SDK knows of the device. All are empty without an SDK.</summary>
public static class Util
{
    static readonly Feature<IUtil> util = new();

    public static string GetTimeZone() => util.Implementation.GetTimeZone();

    public static string GetHVDeviceKey() => util.Implementation.GetHVDeviceKey();

    /// <summary>The number by which advertisers know the device.</summary>
    public static string GetPlatformADID() => util.Implementation.GetPlatformADID();
}

public interface IUtil
{
    string GetTimeZone();
    string GetHVDeviceKey();
    string GetPlatformADID();
}

public sealed class UtilAndroid : IUtil
{
    public string GetTimeZone() => Bridge.Text("hvg_util_getTimeZone");

    public string GetHVDeviceKey() => Bridge.Text("hvg_util_getHVDeviceKey");

    public string GetPlatformADID()
    {
        Log.Debug($"[{nameof(UtilAndroid)}] not supported API");
        return "";
    }
}

public sealed class UtilPlatform : IUtil
{
    public string GetTimeZone() => "";

    public string GetHVDeviceKey() => "";

    public string GetPlatformADID() => "";
}
