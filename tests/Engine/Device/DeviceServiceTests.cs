/*
 * Checks how the device layer behaves when no real system stands behind it. The tests go through
 * the static Device, whose Native is here a NoNativeCalls that records calls and gives back
 * prepared answers. Handles then come back empty, and reports from game services arrive with the
 * next step of the world.
 */
using System.Net.NetworkInformation;

namespace Kestrin.Engine.Tests;

public class DeviceServiceTests : WorldTest
{
    [Fact]
    public void WithoutASystemOfItsOwnTheDeviceAnswersEverythingWithNothing()
    {
        var activity = NativeHandle.Class("player.Activity").AskHandle("currentActivity");
        var window = activity.AskHandle("getWindow");
        window.Call("setFlags", 5894);
        Assert.True(activity.IsEmpty && window.IsEmpty);
        Assert.Equal((0, "", false), (window.AskNumber("a"), window.AskText("b"), window.AskFlag("c")));

        var calls = (NoNativeCalls)Device.Native;
        // The window handle is empty, so the call is recorded with an empty first value instead of
        // being dropped.
        Assert.Contains(calls.Calls, call => call is ("", "setFlags", [5894]));
        calls.Answers["store.Proxy"] = null;
        calls.Answers["version"] = "2.1";
        Assert.Equal("2.1", NativeHandle.Class("store.Proxy").AskText("version"));
        calls.Answers.Clear();
    }

    [Fact]
    public void TheNetworkIsThereWhenTheSystemSaysSo() =>
        Assert.Equal(NetworkInterface.GetIsNetworkAvailable(), Device.Network != Reachability.NotReachable);

    [Fact]
    public void GameServicesRefuseAFrameLater()
    {
        var answers = new List<bool>();
        Device.GameServices.SignIn(answers.Add);
        Device.GameServices.ReportScore("best", 12, answers.Add);
        Assert.Empty(answers);
        // Both answers wait for this step; a caller may rely on not being called back from within
        // SignIn or ReportScore.
        Steps(1);
        Assert.Equal([false, false], answers);
        Assert.False(Device.GameServices.IsSignedIn);
    }
}
