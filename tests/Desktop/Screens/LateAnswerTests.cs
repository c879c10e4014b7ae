using Kestrin.Client;
using Kestrin.Data;

namespace Kestrin.Desktop.Tests;

/// <summary>What the player does while an answer takes its time.</summary>
public sealed class LateAnswerTests : ScreenTest
{
    static AWebClientModule Line => AWebClientModule.instance!;

    /// <summary>Hands over one answer, and lets the next request leave.</summary>
    static void AnswerOne()
    {
        Line.client.Process();
        Line.client.Await();
        Line.client.Process();
    }

    [Fact]
    public void TheScreenStaysCoveredUntilTheLastOfSeveralRequestsIsAnswered()
    {
        Open("HeroManagement1");
        Play("wait teamFightingPowerLabel\nsleep 1");
        Line.Enabled = false;
        UGameProtocol.instance.RequestSummonList(null, null);
        UGameProtocol.instance.RequestServerTime(_ => { }, null);
        AnswerOne();
        Assert.Equal([Packet.KestrinTimeSyncReq], Line.client.Waiting.Select(request => request.Packet));
        Assert.True(UISystemDialog.IsWaitIndicatorShown);
        // A figure was loaded meanwhile.
        UISystemDialog.ShowPushDelayUI();
        UISystemDialog.ShowPopDelayUI();
        Assert.True(UISystemDialog.IsWaitIndicatorShown);
        AnswerOne();
        Assert.False(UISystemDialog.IsWaitIndicatorShown);
    }
}
