/*
 * Drives the lobby's account options against a fake SDK that answers store requests on the next
 * frame and leaves social ones open. The test links the store channel, goes off to the social
 * page, returns by losing and regaining focus, and expects the store's mark to be gone.
 */
using Kestrin.Client;
using Kestrin.Client.GameOptions;
using Kestrin.Client.HalvornS;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

public sealed class AccountLinkTests : ScreenTest
{
    /// <summary>Links and unlinks whatever it is asked to, but for the social channel, whose own page the player leaves open.</summary>
    sealed class WillingSdk : INativeSdk
    {
        public int SocialLinks { get; private set; }

        public object? Call(string operation, params object?[] arguments)
        {
            // The last argument is the number of the waiting handler and goes back in the answer,
            // so that the client can match the two. A social link only raises the count.
            if (operation == "hvg_session_connectToChannel" && arguments[0] is (int)HalvornChannelType.Facebook)
                SocialLinks++;
            else if (operation is "hvg_session_connectToChannel" or "hvg_session_disconnectFromChannel")
                CallbackManager.HalvornGameObject.CallbackNextFrame($$"""{"result":{"code":0},"handlerNum":{{arguments[^1]}}}""");
            return null;
        }
    }

    protected override void CleanUp()
    {
        // The bridge is static, so the fake would stay in place for later tests.
        Bridge.Use(null);
        base.CleanUp();
    }

    [Fact]
    public void WhoHasSignedOutElsewhereFindsTheChannelUnlinked()
    {
        Open("Lobby");
        var sdk = new WillingSdk();
        Bridge.Use(sdk);
        Play("wait weekWindow\nkey escape\nwait monthWindow\nkey escape\nsleep 1\nclick optionBtn\nclick store\nsleep 0.5");
        var mark = World
            .Find<UIAccountOption>()!
            .channels.Single(link => link.channel == HalvornChannelType.GooglePlus)
            .linkedMark;
        Assert.True(mark.ActiveSelf);

        Play("click social\nsleep 0.5");
        World.SetFocus(false);
        World.SetFocus(true);
        Play("sleep 0.5");
        Assert.False(mark.ActiveSelf);

        // Three links in all: the one before the loss of focus, one after it, and one after 31
        // seconds without an answer. An unanswered link must not block the button for good.
        Play("click social\nsleep 31\nclick social\nsleep 0.5");
        Assert.Equal(3, sdk.SocialLinks);
    }
}
