/*
 * Sends the look of the announcement pages to the SDK as JSON and gives out their two location
 * numbers. Notice forwards to the INotice of its Feature: NoticeAndroid uses Bridge, while
 * NoticePlatform ignores the look.
 */
namespace Kestrin.Client.HalvornS;

/// <summary>Announcements, at the start and during play.</summary>
public static class Notice
{
    public const string VERSION = "1.4.1.4100.1";

    static readonly Feature<INotice> notice = new(VERSION);

    public static int INTRO => notice.Implementation.INTRO;
    public static int INGAME => notice.Implementation.INGAME;

    public static void SetViewConfiguration(NoticeViewConfiguration look) =>
        notice.Use().SetViewConfiguration(look.ToJsonString());
}

/// <summary>
/// The list counts only when the SDK gives no defaults. IsRotationFixed stays true, so the
/// UseRotation setter does nothing here and only an SDK default can turn rotation on.
/// </summary>
public sealed class NoticeViewConfiguration()
    : ViewConfiguration("notice", on: ["useDetailTitleBar", "useDim", "useFloatingBackButton"]);

public interface INotice : IVersioned
{
    int INTRO { get; }
    int INGAME { get; }
    void SetViewConfiguration(string look);
}

public sealed class NoticeAndroid : INotice
{
    public string VERSION { get; } = Bridge.Text("hvg_notice_VERSION");
    public int INTRO { get; } = Bridge.Int("hvg_notice_get_intro");
    public int INGAME { get; } = Bridge.Int("hvg_notice_get_ingame");

    public void SetViewConfiguration(string look) => Bridge.Call("hvg_notice_setViewConfiguration", look);
}

public sealed class NoticePlatform : INotice
{
    public string VERSION => "0.0.0.0000";
    public int INTRO => 0;
    public int INGAME => UIViewPlatform.AskedFor;

    public void SetViewConfiguration(string look) { }
}
