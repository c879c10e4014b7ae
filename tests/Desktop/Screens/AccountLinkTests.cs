using Kestrin.Client;
using Kestrin.Client.GameOptions;
using Kestrin.Client.HalvornS;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

public sealed class AccountLinkTests : ScreenTest
{
    /// <summary>Links and unlinks whatever it is asked to.</summary>
    sealed class WillingSdk : INativeSdk
    {
        public object? Call(string operation, params object?[] arguments)
        {
            if (operation is "hvg_session_connectToChannel" or "hvg_session_disconnectFromChannel")
                CallbackManager.HalvornGameObject.CallbackNextFrame($$"""{"result":{"code":0},"handlerNum":{{arguments[^1]}}}""");
            return null;
        }
    }

    protected override void CleanUp()
    {
        Bridge.Use(null);
        base.CleanUp();
    }

    [Fact]
    public void WhoHasSignedOutElsewhereFindsTheChannelUnlinked()
    {
        Open("Lobby");
        Bridge.Use(new WillingSdk());
        Play("wait weekWindow\nkey escape\nwait monthWindow\nkey escape\nsleep 1\nclick optionBtn\nclick store\nsleep 0.5");
        var mark = World
            .Find<UIAccountOption>()!
            .channels.Single(link => link.channel == HalvornChannelType.GooglePlus)
            .linkedMark;
        Assert.True(mark.ActiveSelf);

        World.SetFocus(false);
        World.SetFocus(true);
        Play("sleep 0.5");
        Assert.False(mark.ActiveSelf);
    }
}
