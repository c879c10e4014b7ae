/*
 * Presses the toggles of the notification page and checks how they pull each other along. The
 * constructor starts from empty storage and fresh client data, then builds the page. Shown turns
 * all six toggles into a string that the test compares after each press.
 */
using Kestrin.Client.GameOptions;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public sealed class NotificationTests : WorldTest
{
    readonly UIAlaramOption page;

    public NotificationTests()
    {
        GameTables.Use();
        // Options are kept in memory, so no saved choice changes the starting state.
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        UClientGameDataUtil.ResetClientData();
        var root = new SceneObject("page");
        // The root stays inactive until all toggles and the consent root are assigned, so the page
        // doesn't wake up half built.
        root.SetActive(false);
        page = root.AddWithBlanks<UIAlaramOption>();
        Toggle Part(int group = 0)
        {
            var toggle = new SceneObject("toggle", root).Add<Toggle>();
            toggle.Group = group;
            return toggle;
        }
        page.tglLocal = Part();
        page.tglNotice = Part();
        page.tglNight = Part();
        page.tglExpedition = Part();
        page.tglAll = [Part(1), Part(1)];
        page.noticeRoot = new SceneObject("consent", root);
        root.SetActive(true);
    }

    /// <summary>
    /// Digits stand for local, notice, night, expedition, all on and all off, in this order.
    /// </summary>
    string Shown =>
        string.Concat(
            new[] { page.tglLocal, page.tglNotice, page.tglNight, page.tglExpedition, page.tglAll[0], page.tglAll[1] }.Select(
                toggle => toggle!.Value ? '1' : '0'
            )
        );

    void Press(Toggle? toggle) => toggle!.OnClick();

    [Fact]
    public void Switches_follow_each_other()
    {
        Assert.Equal(("110000", false), (Shown, page.noticeRoot.ActiveSelf));
        Press(page.tglAll[0]);
        Assert.Equal(("110100", true), (Shown, page.noticeRoot.ActiveSelf)); // the night has to be wanted
        Press(page.tglNight);
        Assert.Equal("111110", Shown);
        Press(page.tglNotice);
        Assert.Equal("100100", Shown);
        Press(page.tglNight);
        Assert.Equal("100100", Shown); // springs back
        // All off clears the four single switches, and CheckChangeOption then carries that into
        // the client data.
        Press(page.tglAll[1]);
        Assert.Equal("000001", Shown);
        page.CheckChangeOption();
        Assert.False(UClientGameDataUtil.clientData.localPush);
    }
}
