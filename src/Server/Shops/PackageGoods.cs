/*
 * Lists the packages of the parcel page as ready-made goods, in two kinds built by two helpers.
 * Sold makes a package with a price in game currency and a content, which ShopOperations.Buy mails
 * entry by entry. Shown makes one that is only there to be looked at, and goes through Sold with
 * no content. ShopOperations.ListPackage searches All by the number the client sends. What a
 * running package such as PACKAGE_7_DAY pays out is not written here: Parcels sends that from the
 * reward tables.
 */
using Kestrin.Data;
using static Kestrin.Data.ePackageCate;
using static Kestrin.Data.eShopPriceType;

namespace Kestrin.Server;

/// <summary>The packages of the normal shop. The client knows each by its number.</summary>
static class PackageGoods
{
    // Rows of the pictures.
    const int Calendar = 60501020,
        Chest = 40005001,
        Star = 60501015,
        Coffee = 60501018,
        Book = 60501019,
        Crew = 60501004,
        Lesson = 60501017,
        Stamina = 40000035,
        Rubies = 40000027,
        Gold = 40000030,
        Ticket = 40000002;

    // Crystals and heroes that packages hold.
    const int FineCrystal = 5,
        FineOnyx = 9,
        FineSapphire = 13,
        FineEmerald = 17,
        Journeyman = 841;

    /// <summary>
    /// The cast lets a bare number pass through Sold like the named packages, since an enum
    /// variable can hold a number whether or not a member has it. Sold turns it back into 521, and
    /// that is the Id by which the package is found.
    /// </summary>
    const ePackageCate HeroPackage = (ePackageCate)521;

    /// <summary>
    /// Each number may occur once, because searches by Id stop at the first match. As an example,
    /// PACKAGE_CLASS_UP takes 90 rubies and sends two mails: 25,000 of Items.Gold, and three of
    /// unit 841. Its second entry is a full tuple because it comes from the UNIT table and not from
    /// ITEM. A sold package has a Picture only where a with block sets it, as for PACKAGE_MONTHLY_1
    /// but not PACKAGE_MONTHLY_2; Shown sets it by itself.
    /// </summary>
    public static readonly Goods[] All =
    [
        Sold(
            PACKAGE_MONTHLY_1,
            TextKey.MonthlyParcelSmall,
            TextKey.MonthlyParcelsText,
            Calendar,
            HONOR,
            500,
            Item(Items.Gold, 20_000),
            Item(Items.Stamina, 60)
        ) with
        {
            Picture = PACKAGE_MONTHLY_1,
        },
        Sold(
            PACKAGE_MONTHLY_2,
            TextKey.MonthlyParcelMiddle,
            TextKey.MonthlyParcelsText,
            Calendar,
            RUBY,
            120,
            Item(Items.Gold, 40_000),
            Item(Items.Stamina, 120),
            Item(Items.SummonTicket, 3)
        ),
        Sold(
            PACKAGE_MONTHLY_3,
            TextKey.MonthlyParcelLarge,
            TextKey.MonthlyParcelsText,
            Calendar,
            RUBY,
            240,
            Item(Items.Gold, 60_000),
            Item(Items.Stamina, 180),
            Item(Items.HighSummonTicket, 3)
        ),
        Sold(
            PACKAGE_LOW_KEY,
            TextKey.LunchParcel,
            TextKey.LunchParcelText,
            Stamina,
            RUBY,
            30,
            Item(Items.Stamina, 60),
            Item(Items.Gold, 8_000)
        ),
        Sold(
            PACKAGE_HIGH_KEY,
            TextKey.FeastParcel,
            TextKey.FeastParcelText,
            Stamina,
            RUBY,
            70,
            Item(Items.Stamina, 180),
            Item(Items.VersusStamina, 5),
            Item(Items.TowerStamina, 5)
        ),
        Sold(
            HeroPackage,
            TextKey.CrewParcel,
            TextKey.CrewParcelText,
            Crew,
            RUBY,
            130,
            Item(Items.HighSummonTicket, 2),
            Item(Items.SummonTicket, 5)
        ),
        Sold(
            PACKAGE_SPECIAL,
            TextKey.PackageProduct_Title_Special,
            TextKey.OddsAndEndsText,
            Chest,
            HONOR,
            800,
            Item(Items.Gold, 15_000),
            Item(Items.Stamina, 60),
            Item(Items.SummonTicket, 2),
            Item(Items.OptionTicket, 1)
        ) with
        {
            Picture = PACKAGE_SPECIAL,
        },
        Sold(
            PACKAGE_CLASS_UP,
            TextKey.PackageProduct_Title_Evolution,
            TextKey.StarParcelText,
            Star,
            RUBY,
            90,
            Item(Items.Gold, 25_000),
            (eTableType.UNIT, Journeyman, 3)
        ) with
        {
            Picture = PACKAGE_CLASS_UP,
        },
        Sold(
            PACKAGE_ULTIMATE_UP,
            TextKey.PackageProduct_Title_WakeUp,
            TextKey.CoffeeParcelText,
            Coffee,
            RUBY,
            50,
            Item(FineCrystal, 5),
            Item(FineSapphire, 5),
            Item(FineEmerald, 5),
            Item(FineOnyx, 5)
        ) with
        {
            Picture = PACKAGE_ULTIMATE_UP,
        },
        Shown(PACKAGE_14_DAY, TextKey.TwoWeekParcel, TextKey.DailyParcelText, Calendar),
        Shown(PACKAGE_7_DAY, TextKey.OneWeekParcel, TextKey.DailyParcelText, Calendar),
        Shown(PACKAGE_10_DAY, TextKey.TenDayParcel, TextKey.DailyParcelText, Calendar),
        Shown(PACKAGE_LEVEL_UP, TextKey.LevelParcel, TextKey.OnlyOnShow, Star),
        Shown(PACKAGE_FIRST_BUY, TextKey.WelcomeParcel, TextKey.OnlyOnShow, Ticket),
        Shown(PACKAGE_SPEED, TextKey.HurryParcel, TextKey.OnlyOnShow, Stamina),
        Shown(PACKAGE_UNIT_BOOK, TextKey.BookParcel, TextKey.OnlyOnShow, Book),
        Shown(PACKAGE_SKILL, TextKey.PackageProduct_Title_Skill, TextKey.OnlyOnShow, Lesson),
        Shown(PACKAGE_EVENT, TextKey.FestiveParcel, TextKey.OnlyOnShow, Chest),
        Shown(PACKAGE_RUBY_PLUS, TextKey.TwinRubyParcel, TextKey.OnlyOnShow, Rubies),
        Shown(PACKAGE_LEVEL_FIVE, TextKey.FirstDayParcel, TextKey.OnlyOnShow, Chest),
        Shown(PACKAGE_LEVEL_TEN, TextKey.FairWindParcel, TextKey.OnlyOnShow, Chest),
        Shown(PACKAGE_LEVEL_FIFTEEN, TextKey.HighSkyParcel, TextKey.OnlyOnShow, Chest),
        Shown(PACKAGE_LEVEL_TWENTY, TextKey.OldHandParcel, TextKey.OnlyOnShow, Chest),
        Shown(PACKAGE_LEVEL_TWENTY_FIVE, TextKey.LanternParcel, TextKey.OnlyOnShow, Chest),
        Shown(PACKAGE_SPECIAL_SALE, TextKey.BargainParcel, TextKey.OnlyOnShow, Gold),
        Shown(PACKAGE_TOP_10, TextKey.FavouritesParcel, TextKey.OnlyOnShow, Crew),
    ];

    /// <summary>
    /// The row comes first and the count second. Both are plain ints, so the compiler will not
    /// notice if they are swapped: Item(FineCrystal, 5) is five pieces of row 5, but Item(5, 60)
    /// and Item(60, 5) differ widely.
    /// </summary>
    static (eTableType, int, int) Item(int id, int count) => (eTableType.ITEM, id, count);

    /// <summary>
    /// Puts the package on the Parcels page and uses its enum value as the goods' Id. The price is
    /// for the whole content, not for each entry. With no content given, as from Shown, params
    /// supplies an empty array, so code that walks through Content needs no test for null.
    /// </summary>
    static Goods Sold(
        ePackageCate id,
        int text,
        int description,
        int icon,
        eShopPriceType currency,
        int price,
        params (eTableType, int, int)[] content
    ) => new((int)id, ShopPage.Parcels, text, description, icon, (currency, price)) { Content = content };

    /// <summary>A package for money: it has a window and no price, and is never sold.</summary>
    static Goods Shown(ePackageCate id, int text, int description, int icon) =>
        Sold(id, text, description, icon, CASH, 0) with
        {
            Picture = id,
        };
}
