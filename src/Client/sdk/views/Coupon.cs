/*
 * Sends the coupon page's look to the SDK and gives out the page's location number. Coupon
 * forwards to the ICoupon of its Feature: CouponAndroid talks to the SDK over Bridge, while
 * CouponPlatform ignores the look.
 */
namespace Kestrin.Client.HalvornS;

/// <summary>Where players enter coupons.</summary>
public static class Coupon
{
    public const string VERSION = "1.1.0.4000.1";

    static readonly Feature<ICoupon> coupon = new(VERSION);

    public static int COUPON => coupon.Implementation.COUPON;

    public static void SetViewConfiguration(CouponViewConfiguration look)
    {
        // UIViewRotation is asked by location when a page opens, so the choice goes there as well
        // as into the JSON.
        UIViewRotation.Instance.SetRotation(COUPON, look.UseRotation);
        coupon.Use().SetViewConfiguration(look.ToJsonString());
    }
}

public sealed class CouponViewConfiguration()
    : ViewConfiguration("coupon", on: ["useTitleBar", "useFloatingBackButton", "useRotation"], lacks: "useDetailTitleBar")
{
    protected override bool IsRotationFixed => false;
}

public interface ICoupon : IVersioned
{
    int COUPON { get; }
    void SetViewConfiguration(string look);
}

public sealed class CouponAndroid : ICoupon
{
    /// <summary>
    /// The property initialisers run before this body, so COUPON is already read. Registering the
    /// default here covers a game that never sets a look.
    /// </summary>
    public CouponAndroid() => UIViewRotation.Instance.SetRotation(COUPON, new CouponViewConfiguration().UseRotation);

    public string VERSION { get; } = Bridge.Text("hvg_coupon_VERSION");
    public int COUPON { get; } = Bridge.Int("hvg_coupon_get_location");

    public void SetViewConfiguration(string look) => Bridge.Call("hvg_coupon_setViewConfiguration", look);
}

public sealed class CouponPlatform : ICoupon
{
    public string VERSION => "0.0.0.0000.0";
    public int COUPON => UIViewPlatform.AskedFor;

    public void SetViewConfiguration(string look) { }
}
