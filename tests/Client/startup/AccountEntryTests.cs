/*
 * Lets the server refuse UnitBlackListReq, expects the entry to end in the refusal callback alone,
 * then lifts the refusal and logs in.
 */
using Kestrin.Data;

namespace Kestrin.Client.Tests;

/// <summary>What developers' options, the screens' tests and the login screens have in common.</summary>
public sealed class AccountEntryTests : OnlineTest
{
    [Fact]
    public void NobodyEntersWithoutTheListOfLockedHeroes()
    {
        var operations = Server.Game.Operations;
        operations.Refuses = request => request == Packet.UnitBlackListReq;
        var hasEntered = false;
        var isRefused = false;
        AccountEntry.Enter("Ada", () => hasEntered = true, _ => isRefused = true);
        Until(() => isRefused);
        Assert.False(hasEntered);

        operations.Refuses = _ => false;
        LogIn();
        // The last event has to carry the Suid, which the login has just set.
        Assert.Equal($"{NetGlobalData.Suid}", GameEventLog.Events.Last().PcSeq);
    }
}
