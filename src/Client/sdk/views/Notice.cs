namespace Kestrin.Client.HalvornS;

/// <summary>Announcements, at the start and during play.</summary>
public static class Notice
{
    public const string VERSION = "1.4.1.4100.1";

    public static int INTRO => Bridge.Int("hvg_notice_get_intro");
    public static int INGAME => Bridge.Int("hvg_notice_get_ingame");

    public static void SetViewConfiguration(NoticeViewConfiguration look) =>
        Bridge.Call("hvg_notice_setViewConfiguration", look.ToJsonString());
}

public sealed class NoticeViewConfiguration()
    : ViewConfiguration("notice", on: ["useDetailTitleBar", "useDim", "useFloatingBackButton"]);
