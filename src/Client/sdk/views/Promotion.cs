namespace Kestrin.Client.HalvornS;

/// <summary>Pages of events and offers.</summary>
public static class Promotion
{
    public const string VERSION = "2.0.1.4000.1";

    public static int BASE => Bridge.Int("hvg_promotion_get_base");
    public static int UPPER => Bridge.Int("hvg_promotion_get_upper");
    public static int MAIN => Bridge.Int("hvg_promotion_get_main");
    public static int EVENT => Bridge.Int("hvg_promotion_get_event");
    public static int ETC => Bridge.Int("hvg_promotion_get_etc");

    public static void SetViewConfiguration(PromotionViewConfiguration look) =>
        Bridge.Call("hvg_promotion_setViewConfiguration", look.ToJsonString());
}

public sealed class PromotionViewConfiguration() : ViewConfiguration("promotion", on: ["useDim"]);
