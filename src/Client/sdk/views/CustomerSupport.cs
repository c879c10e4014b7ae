/*
 * Sends the look of the customer support pages to the SDK and gives out their five location
 * numbers. SetViewConfiguration first records in UIViewRotation whether the pages may turn, then
 * sends the look as JSON. CustomerSupportAndroid records the default in the same way when it is
 * built, and CustomerSupportPlatform ignores the look.
 */
namespace Kestrin.Client.HalvornS;

/// <summary>The publisher's customer support pages.</summary>
public static class CustomerSupport
{
    public const string VERSION = "1.4.0.4000.2";

    static readonly Feature<ICustomerSupport> customerSupport = new(VERSION);

    public static int HOME => customerSupport.Implementation.HOME;
    public static int FAQ => customerSupport.Implementation.FAQ;
    public static int INQUIRY => customerSupport.Implementation.INQUIRY;
    public static int GUIDE => customerSupport.Implementation.GUIDE;
    public static int INQUIRY_HISTORY => customerSupport.Implementation.INQUIRY_HISTORY;

    public static void SetViewConfiguration(CustomerSupportViewConfiguration look)
    {
        if (look.UseRotation)
            Log.Debug("CustomerSupport SetAutoRotation");
        SetRotation(customerSupport.Implementation, look);
        customerSupport.Use().SetViewConfiguration(look.ToJsonString());
    }

    /// <summary>
    /// One look covers all five locations, as UIViewRotation keeps its choice by location. Where
    /// locations share a number, as FAQ, INQUIRY and INQUIRY_HISTORY share 0 in
    /// CustomerSupportPlatform, the later writes repeat the same value.
    /// </summary>
    internal static void SetRotation(ICustomerSupport pages, CustomerSupportViewConfiguration look)
    {
        foreach (var page in (int[])[pages.HOME, pages.FAQ, pages.INQUIRY, pages.GUIDE, pages.INQUIRY_HISTORY])
            UIViewRotation.Instance.SetRotation(page, look.UseRotation);
    }
}

public sealed class CustomerSupportViewConfiguration()
    : ViewConfiguration("cs", on: ["useTitleBar", "useDetailTitleBar", "useFloatingBackButton", "useRotation"])
{
    /// <summary>The SDK itself has settled whether these pages turn.</summary>
    readonly bool gmc2Rotation = Bridge.Bool("hvg_cs_getGmc2Rotation");

    /// <summary>
    /// True makes the UseRotation setter do nothing, and the default that the base constructor
    /// stored stays. The flag is read once per configuration object.
    /// </summary>
    protected override bool IsRotationFixed => gmc2Rotation;
}

public interface ICustomerSupport : IVersioned
{
    int HOME { get; }
    int FAQ { get; }
    int INQUIRY { get; }
    int GUIDE { get; }
    int INQUIRY_HISTORY { get; }
    void SetViewConfiguration(string look);
}

public sealed class CustomerSupportAndroid : ICustomerSupport
{
    /// <summary>
    /// The initialisers below run before this body, so all five numbers are there to be registered.
    /// It passes itself instead of asking the customerSupport feature, since the object is still
    /// being built.
    /// </summary>
    public CustomerSupportAndroid() => CustomerSupport.SetRotation(this, new());

    public string VERSION { get; } = Bridge.Text("hvg_cs_VERSION");
    public int HOME { get; } = Bridge.Int("hvg_cs_get_home");
    public int FAQ { get; } = Bridge.Int("hvg_cs_get_faq");
    public int INQUIRY { get; } = Bridge.Int("hvg_cs_get_inquiry");
    public int GUIDE { get; } = Bridge.Int("hvg_cs_get_guide");
    public int INQUIRY_HISTORY { get; } = Bridge.Int("hvg_cs_get_inquiryHistory");

    public void SetViewConfiguration(string look) => Bridge.Call("hvg_cs_setViewConfiguration", look);
}

public sealed class CustomerSupportPlatform : ICustomerSupport
{
    public string VERSION => "0.0.0.0000";
    public int HOME => UIViewPlatform.AskedFor;
    public int FAQ => 0;
    public int INQUIRY => 0;
    public int GUIDE => UIViewPlatform.AskedFor;
    public int INQUIRY_HISTORY => 0;

    public void SetViewConfiguration(string look) { }
}
