namespace Kestrin.Client.HalvornS;

/// <summary>Where players enter coupons.</summary>
public static class Coupon
{
    public const string VERSION = "1.1.0.4000.1";

    public static int COUPON =>
        UIViewRotation.Instance.WithDefault(Bridge.Int("hvg_coupon_get_location"), () => new CouponViewConfiguration());

    public static void SetViewConfiguration(CouponViewConfiguration look)
    {
        UIViewRotation.Instance.SetRotation(COUPON, look.UseRotation);
        Bridge.Call("hvg_coupon_setViewConfiguration", look.ToJsonString());
    }
}

public sealed class CouponViewConfiguration()
    : ViewConfiguration("coupon", on: ["useTitleBar", "useFloatingBackButton", "useRotation"], lacks: "useDetailTitleBar")
{
    protected override bool IsRotationFixed => false;
}
