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
    const int TenAndBonus = 1900010120;
    const byte LuckyGrade = 5;
    const int EventWeeks = 2;
    const int EventRepeatDiscount = 10;

    static readonly int[] Best = [0, 0, 85, 13, 2];
    static readonly int[] Ticket = [35, 45, 18, 2, 0];
    static readonly int[] Friendship = [45, 40, 14, 1, 0];
    static readonly int[] Gear = [0, 50, 38, 10, 2];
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
        new(20, SummonKind.Select, 5, 1, eShopPriceType.SUMMON_CHOICE_TICKET, 1, Chosen, 40000073, 1900010060, 2),
        new(2000, SummonKind.Default, 6, 1, eShopPriceType.RUBY, 0, Best, 40000027, 1900010050, 1, GivesMileage: true)
        {
            Tutorial = UGameDefine.TUTORIAL_ID.SummonAndTeamSetting,
        },
        new(109, SummonKind.Default, 7, 1, eShopPriceType.RUBY, 0, Best, 40000027, 1900010050, 1, GivesMileage: true)
        {
            Tutorial = UGameDefine.TUTORIAL_ID.ConditionTutoFirstDie,
        },
        new(10011, SummonKind.FirstTen, 9, 10, eShopPriceType.RUBY, 450, Best, 40000027, 1900010010, 1, GivesMileage: true),
        .. EventDraw(40, 10, 1900010070, new(0, 351, "saali", "127/200/232")),
        .. EventDraw(42, 11, 1900010080, new(1, 151, "alder", "255/176/110")),
        new(50, SummonKind.Orb, 12, 1, eShopPriceType.SUMMON_ORB_TICKET, 1, Gear, 40000020, 1900010090, 2),
        new(51, SummonKind.Emblem, 13, 1, eShopPriceType.SUMMON_EXORB_TICKET, 1, Gear, 40000021, 1900010100, 2),
        new(52, SummonKind.Crystal, 14, 1, eShopPriceType.SUMMON_CRYSTAL_TICKET, 1, [], 40000022, 1900010110, 2),
        new(30, SummonKind.DailyFree, 8, 1, eShopPriceType.RUBY, 0, Best, 40000027, 1900010050, 1, GivesMileage: true),
    ];

    /// <summary>The tutorial that gives this summon, once.</summary>
    public UGameDefine.TUTORIAL_ID? Tutorial { get; init; }

    public SummonEvent? Event { get; init; }

    /// <summary>Percent off when the summon is repeated from its result.</summary>
    public int RepeatDiscount => Event == null ? 0 : EventRepeatDiscount;

    /// <summary>The ten-summon of an event brings a bonus hero.</summary>
    public int Results => Event != null && Tries == 10 ? Tries + 1 : Tries;

    public bool IsOnce => Tutorial != null || Kind == SummonKind.FirstTen;

    static Offer[] EventDraw(int id, byte group, int text, SummonEvent week)
    {
        var single = new Offer(id, SummonKind.Event, group, 1, eShopPriceType.RUBY, 50, Best, 40000027, text, 1, true)
        {
            Event = week,
        };
        return [single, single with { Id = id + 1, Tries = 10, Price = 450 }];
    }

    /// <summary>Weeks since the calendar's first day, which was a Monday.</summary>
    static int Week(DateTime now) => (now - DateTime.MinValue).Days / 7;

    public bool IsOpen(Call call)
    {
        if (IsOnce && call.Get<Summons>().Used.Contains(Id))
            return false;
        if (Tutorial is { } tutorial)
            return call.Get<TutorialProgress>().Steps.TryGetValue((int)tutorial, out var step) && step != TutorialProgress.Done;
        return Event == null || Week(call.Now) % EventWeeks == Event.Week;
    }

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
            luckyGrade = Kind == SummonKind.Crystal ? default : LuckyGrade,
            summonAgain = RepeatDiscount,
            tabStringId = Text,
            haveAmount = call.Purse.Has(Currency),
            explainStringId = Text + 1,
            guideUiString =
                Results > Tries ? TenAndBonus
                : this is { Currency: eShopPriceType.RUBY, Tries: 10 } ? TenForNine
                : 0,
            beginDateTime = Event == null ? call.Now.Date : DateTime.MinValue.AddDays(Week(call.Now) * 7),
            endDateTime = Event == null ? call.Now.Date.AddYears(1) : DateTime.MinValue.AddDays(Week(call.Now) * 7 + 7),
            freeSummonRemainSeconds =
                Kind == SummonKind.DailyFree && !Calendar.HasCome(call.Get<Summons>().NextFree, call.Now)
                    ? (int)Math.Ceiling((call.Get<Summons>().NextFree - call.Now).TotalSeconds)
                    : 0,
            eventUrl = Event == null ? "" : $"events/summon-{Event.Picture}.png",
            tabUrl = Event == null ? "" : $"events/summon-{Event.Picture}-tab.png",
            buttonColor = Event?.ButtonColor ?? "",
            orderNo = order,
        };
}

/// <summary>A draw that comes round by the week. Half of all heroes of its hero's grade are that hero.</summary>
sealed record SummonEvent(int Week, int Hero, string Picture, string ButtonColor);

enum SummonKind : byte
{
    Default = 1,
    Event = 3,
    Select = 5,
    DailyFree = 6,
    FirstTen = 7,
    Orb = 200,
    Emblem = 201,
    Crystal = 202,
}

/// <summary>What an account's summons have to remember.</summary>
[Stored("Summons")]
public sealed class Summons
{
    public DateTime NextFree { get; set; }
    public int Heroes { get; set; }

    /// <summary>The offers that are made only once and have been taken.</summary>
    public List<int> Used { get; set; } = [];

    /// <summary>The offer taken last: only that one can be repeated at a discount.</summary>
    public int Last { get; set; }
}
