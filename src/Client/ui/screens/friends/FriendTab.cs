using Kestrin.Client.HalvornS;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Friends;

/// <summary>One tab of the friends screen. It stands on the tab's root, so it is disabled while another tab is shown.</summary>
public abstract class FriendTab : UIBaseCtrl
{
    public MainCtrl mainCtrl;

    double restsUntil;

    protected static UGameProtocol Server => UGameProtocol.instance;

    /// <summary>Without the publisher's SDK no account can be linked, so nobody can be found or invited there.</summary>
    protected static bool CanLinkChannel => Bridge.HasSdk;
    protected static bool IsChannelLinked => HVSDKController.Instance.IsLinkedChannel(HalvornChannelType.Facebook);

    /// <summary>Runs each time the screen is shown.</summary>
    public abstract void Init();

    /// <summary>Runs each time the tab is selected.</summary>
    public abstract void MakeContent();

    protected static List<UFriendData> Entries(eFriendState state) => Player.friendDataManage.GetFriendListByType(state);

    protected static void WriteCount(Label label, int count, DEFINE_VALUE limit) =>
        label.Text = $"{count}/{Tables.GetDefineTableValue(limit)}";

    /// <summary>The Chinese languages have a picture of their own.</summary>
    protected static void ShowBackground(SceneObject enBG, SceneObject twBG)
    {
        enBG.SetActive(!UGameStatices.IsChinese);
        twBG.SetActive(UGameStatices.IsChinese);
    }

    /// <summary>For a button that takes its row away: the next row moves under the pointer, and a double click must spare it.</summary>
    protected void SetRemovingClick(Button button, Action action) =>
        button.Clicked.Set(() =>
        {
            if (Clock.RealTime < restsUntil)
                return;
            restsUntil = Clock.RealTime + TouchLimits.DoubleClick;
            action();
        });

    /// <summary>Shows one row for each entry, named so that the grid keeps their order.</summary>
    protected static void Fill<TRow, TEntry>(
        List<TRow> pool,
        List<TEntry> entries,
        Grid grid,
        SceneObject template,
        Action<TRow, TEntry> bind
    )
        where TRow : Component
    {
        foreach (var (index, row) in WidgetPool.Take(pool, entries.Count, grid.Object, template).Index())
        {
            row.Object.Name = $"{index + 1:000}";
            bind(row, entries[index]);
        }
        grid.Reposition();
    }

    protected static void DestroyRows<TRow>(List<TRow> pool)
        where TRow : Component
    {
        pool.ForEach(DestroyRow);
        pool.Clear();
    }

    /// <summary>The row is hidden first, so that the grid closes the gap in this frame.</summary>
    protected static void DestroyRow(Component row)
    {
        if (!row.Lives())
            return;
        row.Object.SetActive(false);
        World.Destroy(row.Object);
    }

    /// <summary>After a refusal: the other player may have taken a request back or ended the friendship meanwhile.</summary>
    protected void ReloadFriends() => Server.Req_FriendListReq(mainCtrl.ShowNews, null);

    /// <summary>Shows what has changed in the account's friend list.</summary>
    public virtual void ShowNews() { }

    /// <summary>The back button of the visited lobby leads here again.</summary>
    public void OnBtnVisit(FriendRow row) => VisitLobby(row.friendUserNo, $"{SceneName.Buddy}");
}
