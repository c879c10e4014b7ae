/*
 * Keeps an account's balances and item stacks, and reaches the guild's points through the
 * account's membership. Pay first compares the price with Has and then takes it from the same
 * source, so a kind added to one needs its counterpart in the other. Tickets and other counted
 * items go through Stack, which finds the item's entry or creates it with the quantity 0.
 * Additions go through Add, which stops at a limit instead of running over.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>An account's currencies and counted items, and what it may spend of its guild's.</summary>
public sealed class Purse(Account account, UGameTableManager tables, Store store)
{
    /// <summary>The item that a summon ticket of a kind is.</summary>
    static readonly Dictionary<eShopPriceType, int> Tickets = new()
    {
        [eShopPriceType.SUMMON_NORMAL_TICKET] = Items.SummonTicket,
        [eShopPriceType.SUMMON_HIGH_TICKET] = Items.HighSummonTicket,
        [eShopPriceType.SUMMON_CHOICE_TICKET] = Items.ChoiceTicket,
        [eShopPriceType.SUMMON_ORB_TICKET] = Items.OrbTicket,
        [eShopPriceType.SUMMON_EXORB_TICKET] = Items.EmblemTicket,
        [eShopPriceType.SUMMON_CRYSTAL_TICKET] = Items.CrystalTicket,
        [eShopPriceType.EVENT_MONEY] = Items.EventMoney,
    };

    readonly _USER_INFO info = account.Info;

    /// <summary>
    /// Looked up anew at each use, so joining, leaving or closing a guild shows at once. Null
    /// without a guild or when it is closed.
    /// </summary>
    Guild? Guild => info.GuildNo == 0 || Server.Guild.IsClosed(store, info.GuildNo) ? null : Server.Guild.Of(store, info.GuildNo);

    GuildMember? Membership => Guild?.Find(account.No);

    /// <summary>
    /// Guild kinds count as 0 without a guild or membership, and so does a kind that is neither
    /// listed here nor in Tickets.
    /// </summary>
    public int Has(eShopPriceType kind) =>
        kind switch
        {
            eShopPriceType.GOLD => info.Gold,
            eShopPriceType.RUBY => info.Ruby + info.FreeRuby,
            eShopPriceType.HONOR => info.HonorPoint,
            eShopPriceType.FRIENDSHIP_POINT => info.FriendshipPoint,
            eShopPriceType.DRAGON_CRYSTAL => info.DragonCrystal,
            eShopPriceType.FESTIVAL_COIN => info.FestivalCoin,
            eShopPriceType.GUILD_POINT => Guild?.Info.Point ?? 0,
            eShopPriceType.GUILD_MEMBER_POINT => Membership?.Points ?? 0,
            eShopPriceType.DOMINION_POINT => Membership?.WarPoints ?? 0,
            _ => Tickets.TryGetValue(kind, out var item) ? Count(item) : 0,
        };

    /// <param name="code">What the player is told who doesn't have as much.</param>
    public void Pay(eShopPriceType kind, int price, ResultCode code = ResultCode.eCOST_NOT_ENOUGH)
    {
        // Everything below relies on this check: no balance falls below 0, and a negative price
        // can't add money.
        Refusal.Unless(price >= 0 && Has(kind) >= price, code);
        switch (kind)
        {
            case eShopPriceType.GOLD:
                info.Gold -= price;
                break;
            case eShopPriceType.RUBY:
                // Rubies that were a gift go first.
                var free = Math.Min(info.FreeRuby, price);
                // With 30 free rubies and a price of 50, 30 come from FreeRuby and 20 from Ruby.
                info.FreeRuby -= free;
                info.Ruby -= price - free;
                break;
            case eShopPriceType.HONOR:
                info.HonorPoint -= price;
                break;
            case eShopPriceType.FRIENDSHIP_POINT:
                info.FriendshipPoint -= price;
                break;
            case eShopPriceType.DRAGON_CRYSTAL:
                info.DragonCrystal -= price;
                break;
            case eShopPriceType.FESTIVAL_COIN:
                info.FestivalCoin -= price;
                break;
            // A price above 0 that passed the check proves that the guild exists, which is what
            // the ! relies on. A price of 0 passes without a guild and must not get here.
            case eShopPriceType.GUILD_POINT when price > 0:
                Guild!.Info.Point -= price;
                break;
            case eShopPriceType.GUILD_MEMBER_POINT when price > 0:
                Membership!.Points -= price;
                break;
            case eShopPriceType.DOMINION_POINT when price > 0:
                Membership!.WarPoints -= price;
                Membership.SpentWarPoints += price;
                break;
            default:
                // Has gives 0 for a kind missing from Tickets, so a price above 0 gets here only
                // with a kind that Tickets knows.
                if (price > 0)
                    Stack(Tickets[kind]).Qty -= price;
                break;
        }
    }

    public void Pay(int gold, ResultCode code) => Pay(eShopPriceType.GOLD, gold, code);

    /// <summary>
    /// A negative amount changes nothing, since Add never lowers a balance.
    /// </summary>
    public void AddGold(int gold) => Add(ref info.Gold, gold);

    /// <summary>Both kinds together stay a number that an account can have.</summary>
    public void AddFreeRuby(int rubies) => Add(ref info.FreeRuby, rubies, int.MaxValue - info.Ruby);

    /// <summary>Adds to a currency without running over; some have a limit of their own.</summary>
    public static void Add(ref int balance, int more, int limit = int.MaxValue) =>
        balance = Math.Max(balance, (int)Math.Min((long)balance + more, limit));

    /// <summary>
    /// A balance already above the limit stays: with a limit of 100, 90 plus 20 gives 100, but 120
    /// remains 120. The sum is worked out as an int, and the smaller limit makes it fit a short
    /// again.
    /// </summary>
    public static void Add(ref short balance, int more, int limit) =>
        balance = (short)Math.Max(balance, Math.Min(balance + more, Math.Min(limit, short.MaxValue)));

    /// <summary>
    /// Asking for an item the account has never had adds an empty stack to its list.
    /// </summary>
    public int Count(int item) => Stack(item).Qty;

    public void Put(int item, int more) => Add(ref Stack(item).Qty, more);

    public void Take(int item, int count, ResultCode code)
    {
        var stack = Stack(item);
        // Checked before the subtraction, so a refusal leaves the quantity untouched.
        Refusal.Unless(count >= 0 && stack.Qty >= count, code);
        stack.Qty -= count;
    }

    /// <summary>An empty stack stays in the list, so that the client hears of the 0.</summary>
    _ITEM_INFO Stack(int item)
    {
        // Materials have a list of their own; other kinds, also those of unknown items, share the
        // second list.
        var kind = (eItemType)(tables.GetItemTable(item)?.type ?? 0);
        return kind == eItemType.MATERIAL
            ? Stack(info._listCrystalInfo, item, kind)
            : Stack(info._listCollectItemInfo, item, kind);
    }

    static T Stack<T>(List<T> stacks, int item, eItemType kind)
        where T : _ITEM_INFO, new()
    {
        var stack = stacks.Find(stack => stack.Id == item);
        if (stack is null)
            stacks.Add(stack = new T { Id = item, CateId = kind });
        // This is the object in the account's list, so callers change the account by changing its
        // Qty.
        return stack;
    }
}
