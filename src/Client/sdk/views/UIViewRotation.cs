using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>Lets the screen turn every way while a page that wants it is open, and gives the game its own ways back afterwards.</summary>
public sealed class UIViewRotation
{
    sealed record OrientationData(int Orientation, bool[] Allowed)
    {
        public static OrientationData Present => new(Device.Orientation, [.. Device.AllowedOrientations]);
    }

    static UIViewRotation? instance;

    readonly OrientationData gameOrientation = OrientationData.Present;

    /// <summary>Whether a page may turn, by its location.</summary>
    readonly Dictionary<int, bool> rotationDic = [];

    /// <summary>How the screen stood when a page opened, by the page's handler: several may be open at once.</summary>
    readonly Dictionary<int, OrientationData> rotationDataDic = [];

    public static UIViewRotation Instance => instance ??= new();

    static UIViewRotation() => Bridge.Replaced += () => instance = null;

    public void SetRotation(int location, bool enable) => rotationDic[location] = enable;

    public bool GetRotaton(int location) => rotationDic.GetValueOrDefault(location);

    public void SetAutoRotation(int location, int handlerNum)
    {
        if (!GetRotaton(location))
            return;
        rotationDataDic[handlerNum] = OrientationData.Present;
        Device.AllowedOrientations = [true, true, true, true];
        Device.Orientation = Device.AutoRotation;
    }

    public void SetGameRotation(int location, int handlerNum)
    {
        if (!GetRotaton(location))
            return;
        var before = rotationDataDic.Remove(handlerNum, out var saved) ? saved : gameOrientation;
        // First back to where the game stood; from there the allowed ways decide.
        Device.Orientation = before.Orientation;
        Device.AllowedOrientations = [.. before.Allowed];
        Device.Orientation = Device.AutoRotation;
    }
}
