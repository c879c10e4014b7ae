namespace Kestrin.Client.HalvornS;

/// <summary>The publisher's customer support pages.</summary>
public static class CustomerSupport
{
    public const string VERSION = "1.4.0.4000.2";

    public static int HOME => Location("hvg_cs_get_home");
    public static int FAQ => Location("hvg_cs_get_faq");
    public static int INQUIRY => Location("hvg_cs_get_inquiry");
    public static int GUIDE => Location("hvg_cs_get_guide");
    public static int INQUIRY_HISTORY => Location("hvg_cs_get_inquiryHistory");

    public static void SetViewConfiguration(CustomerSupportViewConfiguration look)
    {
        if (look.UseRotation)
            Log.Debug("CustomerSupport SetAutoRotation");
        foreach (var page in (int[])[HOME, FAQ, INQUIRY, GUIDE, INQUIRY_HISTORY])
            UIViewRotation.Instance.SetRotation(page, look.UseRotation);
        Bridge.Call("hvg_cs_setViewConfiguration", look.ToJsonString());
    }

    static int Location(string operation) =>
        UIViewRotation.Instance.WithDefault(Bridge.Int(operation), () => new CustomerSupportViewConfiguration());
}

public sealed class CustomerSupportViewConfiguration()
    : ViewConfiguration("cs", on: ["useTitleBar", "useDetailTitleBar", "useFloatingBackButton", "useRotation"])
{
    /// <summary>The SDK itself has settled whether these pages turn.</summary>
    readonly bool gmc2Rotation = Bridge.Bool("hvg_cs_getGmc2Rotation");

    protected override bool IsRotationFixed => gmc2Rotation;
}
