namespace Kestrin.Client.HalvornS;

/// <summary>Where players enter coupons.</summary>
public static class Coupon
{
    public static int COUPON => Bridge.Int("hvg_coupon_get_location");

    public static void SetViewConfiguration(ViewConfiguration look) =>
        Bridge.Call("hvg_coupon_setViewConfiguration", look.ToJsonString());
}
