using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>Currencies, stars and kinds of stages, for what screens show and check before the server decides.</summary>
public static partial class UGameStatices
{
    static readonly Dictionary<eShopPriceType, (int Image, int Text)> currencies = new()
    {
        [eShopPriceType.GOLD] = (16023, TextKey.Gold),
        [eShopPriceType.RUBY] = (16022, TextKey.Ruby),
        [eShopPriceType.HONOR] = (16024, TextKey.HonourPoints),
        [eShopPriceType.FRIENDSHIP_POINT] = (6604, TextKey.Friend_Point),
        [eShopPriceType.DRAGON_CRYSTAL] = (9008, TextKey.SkyPearl),
    };

    /// <summary>The image of a currency; 0 for those without one.</summary>
    public static int GetResourceID(eShopPriceType price) => currencies.GetValueOrDefault(price).Image;

    /// <summary>The text that names a currency; 0 for those without one.</summary>
    public static int GetResourceStringID(eShopPriceType price) => currencies.GetValueOrDefault(price).Text;

    /// <summary>The experience that leads from this level to the next.</summary>
    public static int GetCurrentUserLevelMaxExp(int level) =>
        Tables.GetAccountTable(Math.Min(level, LevelRules.MaxAccountLevel(Tables))) is { } row
            ? row.exp_max - row.exp_min + 1
            : 0;

    /// <summary>Bits 1, 2 and 4 stand for a star each.</summary>
    public static int GetStageClearRankCount(int clearFlag) => int.PopCount(clearFlag & 7);

    /// <summary>Whether the stage has conditions for stars.</summary>
    public static bool UseStageClearType(int stage) =>
        StageType(stage) == eStageType.Adventure || IsReverseStageType(stage, true);

    /// <summary>Whether this kind of stage stands on the world map's other side.</summary>
    /// <param name="checkClearType">Only those with stars.</param>
    public static bool IsReverseStageType(eStageType type, bool checkClearType) =>
        type is eStageType.Daily or eStageType.Gigant or eStageType.Event || type == eStageType.Weekly && !checkClearType;

    public static bool IsReverseStageType(int stage, bool checkClearType) => IsReverseStageType(StageType(stage), checkClearType);

    static eStageType StageType(int stage) => (eStageType)(Tables.GetStageAttributeTable(stage)?.stage_type ?? 0);

    /// <summary>Options that can't be raised further have numbers below 0.</summary>
    public static bool IsOrbPrefixMaxEnchant(int option) => option * DEFINE_VARIABLE.ORB_PREFIX_MAX_ENCHANT > 0;
}
