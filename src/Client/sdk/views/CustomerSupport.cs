namespace Kestrin.Client.HalvornS;

/// <summary>Help from the publisher's people.</summary>
public static class CustomerSupport
{
    public static int HOME => Bridge.Int("hvg_cs_get_home");
    public static int FAQ => Bridge.Int("hvg_cs_get_faq");
    public static int INQUIRY => Bridge.Int("hvg_cs_get_inquiry");
    public static int GUIDE => Bridge.Int("hvg_cs_get_guide");
    public static int INQUIRY_HISTORY => Bridge.Int("hvg_cs_get_inquiryHistory");

    public static void SetViewConfiguration(ViewConfiguration look) =>
        Bridge.Call("hvg_cs_setViewConfiguration", look.ToJsonString());
}
