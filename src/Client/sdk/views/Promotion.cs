/*
 * Sends the look of the event and offer pages to the SDK as JSON and gives out their five location
 * numbers. Promotion forwards to the IPromotion of its Feature. PromotionAndroid reads the numbers
 * over Bridge when it is built and passes each look on, while PromotionPlatform answers 0 for
 * every location and ignores the look.
 */
namespace Kestrin.Client.HalvornS;

/// <summary>Pages of events and offers.</summary>
public static class Promotion
{
    public const string VERSION = "2.0.1.4000.1";

    static readonly Feature<IPromotion> promotion = new(VERSION);

    public static int BASE => promotion.Implementation.BASE;
    public static int UPPER => promotion.Implementation.UPPER;
    public static int MAIN => promotion.Implementation.MAIN;
    public static int EVENT => promotion.Implementation.EVENT;
    public static int ETC => promotion.Implementation.ETC;

    public static void SetViewConfiguration(PromotionViewConfiguration look) =>
        promotion.Use().SetViewConfiguration(look.ToJsonString());
}

/// <summary>
/// Without defaults from the SDK, useDim and the base class's useProgressBar are on and the other
/// switches off. The game can't change UseRotation, as IsRotationFixed stays true.
/// </summary>
public sealed class PromotionViewConfiguration() : ViewConfiguration("promotion", on: ["useDim"]);

public interface IPromotion : IVersioned
{
    int BASE { get; }
    int UPPER { get; }
    int MAIN { get; }
    int EVENT { get; }
    int ETC { get; }
    void SetViewConfiguration(string look);
}

public sealed class PromotionAndroid : IPromotion
{
    public string VERSION { get; } = Bridge.Text("hvg_promotion_VERSION");
    public int BASE { get; } = Bridge.Int("hvg_promotion_get_base");
    public int UPPER { get; } = Bridge.Int("hvg_promotion_get_upper");
    public int MAIN { get; } = Bridge.Int("hvg_promotion_get_main");
    public int EVENT { get; } = Bridge.Int("hvg_promotion_get_event");
    public int ETC { get; } = Bridge.Int("hvg_promotion_get_etc");

    public void SetViewConfiguration(string look) => Bridge.Call("hvg_promotion_setViewConfiguration", look);
}

public sealed class PromotionPlatform : IPromotion
{
    public string VERSION => "0.0.0.0000";
    public int BASE => 0;
    public int UPPER => 0;
    public int MAIN => 0;
    public int EVENT => 0;
    public int ETC => 0;

    public void SetViewConfiguration(string look) { }
}
