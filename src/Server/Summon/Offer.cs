using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>A way to summon: what it costs, and how likely each grade is.</summary>
/// <param name="Kind">Decides how the client shows it.</param>
/// <param name="Odds">Percent for the grades from 1 on.</param>
/// <param name="Text">Name; the explanation follows it.</param>
/// <param name="Goal">How goals count it: 1 rubies, 2 tickets, 3 friendship.</param>
sealed record Offer(
    int Id,
    SummonKind Kind,
    byte Group,
    byte Tries,
    eShopPriceType Currency,
    int Price,
    int[] Odds,
    int Icon,
    int Text,
    int Goal,
    bool GivesMileage = false
)
{
    const int TenForNine = 2000010040;
    const byte LuckyGrade = 5;

    static readonly int[] Best = [0, 0, 85, 13, 2];
    static readonly int[] Ticket = [35, 45, 18, 2, 0];
    static readonly int[] Friendship = [45, 40, 14, 1, 0];
    static readonly int[] Chosen = [0, 0, 0, 0, 100];

    /// <summary>A ten-summon follows the single one of its group.</summary>
    public static readonly Offer[] All =
    [
        new(10, SummonKind.Default, 1, 1, eShopPriceType.RUBY, 50, Best, 40000027, 1900010010, 1, GivesMileage: true),
        new(11, SummonKind.Default, 1, 10, eShopPriceType.RUBY, 450, Best, 40000027, 1900010010, 1, GivesMileage: true),
        new(1, SummonKind.Default, 2, 1, eShopPriceType.SUMMON_NORMAL_TICKET, 1, Ticket, 40000001, 1900010020, 2),
        new(2, SummonKind.Default, 2, 10, eShopPriceType.SUMMON_NORMAL_TICKET, 10, Ticket, 40000001, 1900010020, 2),
        new(3, SummonKind.Default, 3, 1, eShopPriceType.FRIENDSHIP_POINT, 100, Friendship, 40000038, 1900010040, 3),
        new(4, SummonKind.Default, 3, 10, eShopPriceType.FRIENDSHIP_POINT, 1000, Friendship, 40000038, 1900010040, 3),
        new(5, SummonKind.Default, 4, 1, eShopPriceType.SUMMON_HIGH_TICKET, 1, Best, 40000002, 1900010030, 2, GivesMileage: true),
        new(
            6,
            SummonKind.Default,
            4,
            10,
            eShopPriceType.SUMMON_HIGH_TICKET,
            10,
            Best,
            40000002,
            1900010030,
            2,
            GivesMileage: true
        ),
        new(20, SummonKind.Select, 5, 1, eShopPriceType.SUMMON_CHOICE_TICKET, 1, Chosen, 40000002, 1900010060, 2),
        // The two that tutorials open.
        new(2000, SummonKind.Default, 6, 1, eShopPriceType.RUBY, 50, Best, 40000027, 1900010010, 1, GivesMileage: true),
        new(109, SummonKind.Default, 7, 1, eShopPriceType.RUBY, 50, Best, 40000027, 1900010010, 1, GivesMileage: true),
        new(30, SummonKind.DailyFree, 8, 1, eShopPriceType.RUBY, 0, Best, 40000027, 1900010050, 1, GivesMileage: true),
    ];

    public _SUMMON ToRecord(Call call, int order) =>
        new()
        {
            summonId = Id,
            summonType = (byte)Kind,
            summonGroup = Group,
            iconId = Icon,
            uiString = Text,
            tryCount = Tries,
            itemId = Currency,
            itemQty = Price,
            luckyGrade = LuckyGrade,
            haveAmount = call.Purse.Has(Currency),
            explainStringId = Text + 1,
            guideUiString = this is { Currency: eShopPriceType.RUBY, Tries: 10 } ? TenForNine : 0,
            beginDateTime = call.Now.Date,
            endDateTime = call.Now.Date.AddYears(1),
            freeSummonRemainSeconds =
                Kind == SummonKind.DailyFree && !Calendar.HasCome(call.Get<Summons>().NextFree, call.Now)
                    ? (int)Math.Ceiling((call.Get<Summons>().NextFree - call.Now).TotalSeconds)
                    : 0,
            eventUrl = "",
            tabUrl = "",
            buttonColor = "",
            orderNo = order,
        };
}

enum SummonKind : byte
{
    Default = 1,
    Select = 5,
    DailyFree = 6,
}

/// <summary>What an account's summons have to remember.</summary>
[Stored("Summons")]
public sealed class Summons
{
    public DateTime NextFree { get; set; }
    public int Heroes { get; set; }
}
