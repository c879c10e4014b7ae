using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>Quests that a guild's officers start and all members work on, kept under the guild's number.</summary>
[Stored("GuildQuests")]
public sealed class GuildQuests
{
    const int Offered = 4;
    const int AtOnce = 1;

    public List<_SPECIAL_QUEST_INFO> Offers { get; set; } = [];

    /// <summary>How many may run at a time.</summary>
    public int Most { get; set; }

    /// <summary>The day on which the offers were drawn. Those that nobody has started make room for others at midnight.</summary>
    public DateTime Day { get; set; }

    /// <summary>Who has paid the rubies for a running quest, by its number.</summary>
    public Dictionary<int, long> Payers { get; set; } = [];

    /// <summary>How often officers have paid for other quests.</summary>
    public int Exchanges { get; set; }

    public static GuildQuests Of(Call call, Guild guild)
    {
        var quests = call.Store.Open(guild.Info.GuildNo).Get<GuildQuests>();
        quests.Most = AtOnce + guild.Skill(call, eGuildBonus.GUILD_QUEST_COUNT_UP);
        if (Calendar.IsNewDay(quests.Day, call.Now))
        {
            quests.Day = call.Now;
            quests.DrawAnew(call);
        }
        quests.Fill(call);
        return quests;
    }

    public void Start(Call call, int id)
    {
        var quest =
            Offers.Find(offer => offer.QuestId == id && !offer.IsActive) ?? throw new Refusal(ResultCode.eGUILD_DISABLE_QUEST);
        Refusal.Unless(Offers.Count(offer => offer.IsActive) < Most, ResultCode.eGUILD_DISABLE_QUEST);
        var row = call.Tables.GetQuestTable(id)!;
        if (CostsRubies(row))
        {
            call.Purse.Pay(eShopPriceType.RUBY, row.price_value);
            Payers[id] = call.Account.No;
        }
        else
            call.Purse.Pay(eShopPriceType.GUILD_POINT, row.price_value, ResultCode.eGUILD_NOT_ENOUGH_GUILD_POINT);
        quest.IsActive = true;
        quest.BeginDateTime = call.Now;
        quest.Qty = 0;
    }

    static bool CostsRubies(UTable_Quest row) => row.price_type == (int)eShopPriceType.RUBY;

    /// <summary>The price goes back to the guild, or to the officer who paid the rubies.</summary>
    public void Cancel(Call call, Guild guild, int id)
    {
        var quest =
            Offers.Find(offer => offer.QuestId == id && offer.IsActive) ?? throw new Refusal(ResultCode.eGUILD_DISABLE_QUEST);
        quest.IsActive = false;
        quest.Qty = 0;
        var row = call.Tables.GetQuestTable(id)!;
        if (!CostsRubies(row))
            Purse.Add(ref guild.Info.Point, row.price_value);
        // Nobody knows any more who paid for a quest that was started before the payers were noted.
        else if (!Payers.Remove(id, out var payer))
            return;
        else if (payer == call.Account.No)
            call.Purse.AddFreeRuby(row.price_value);
        else if (call.Store.FindAccount(payer) is { } account)
            call.Post.Send(account, eMailRecv.SPECIAL_QUEST, eTableType.ITEM, Items.Ruby, row.price_value);
    }

    /// <summary>The offers, for an answer to this member.</summary>
    public List<_SPECIAL_QUEST_INFO> Show(GuildMember member)
    {
        member.SeenExchanges = Exchanges;
        return Offers;
    }

    /// <summary>Takes other quests for those that don't run.</summary>
    public void Exchange(Call call, GuildMember officer)
    {
        // Another officer may have paid for it a moment ago, and nobody has seen the new quests yet.
        Refusal.Unless(officer.SeenExchanges == Exchanges, Refusal.Gone);
        Refusal.Unless(Offers.Exists(offer => !offer.IsActive), ResultCode.eGUILD_DISABLE_QUEST);
        Exchanges++;
        DrawAnew(call);
    }

    void DrawAnew(Call call)
    {
        var old = Offers.Where(offer => !offer.IsActive).Select(offer => offer.QuestId).ToArray();
        Offers.RemoveAll(offer => !offer.IsActive);
        Fill(call, old);
    }

    /// <summary>A member has done something that a running quest may ask for.</summary>
    public static void Count(Call call, Goal goal, int value, int times)
    {
        var owner = call.Store.Open(call.Info.GuildNo);
        foreach (var quest in owner.Get<GuildQuests>().Offers.Where(offer => offer.IsActive).ToList())
        {
            var row = call.Tables.GetQuestTable(quest.QuestId)!;
            if (
                row.achieve_condition_type != (int)goal
                || row.achieve_condition_value != 0 && row.achieve_condition_value != value
            )
                continue;
            quest.Qty = Math.Min(row.achieve_qty, quest.Qty + times);
            if (quest.Qty == row.achieve_qty)
                Finish(call, owner.Get<Guild>(), owner.Get<GuildQuests>(), quest, row);
        }
    }

    /// <summary>Adds this share of its target to every running quest.</summary>
    public void Advance(Call call, Guild guild, double share)
    {
        foreach (var quest in Offers.FindAll(offer => offer.IsActive))
        {
            var row = call.Tables.GetQuestTable(quest.QuestId)!;
            quest.Qty = Math.Min(row.achieve_qty, quest.Qty + (int)Math.Ceiling(row.achieve_qty * share));
            if (quest.Qty == row.achieve_qty)
                Finish(call, guild, this, quest, row);
        }
    }

    static void Finish(Call call, Guild guild, GuildQuests quests, _SPECIAL_QUEST_INFO quest, UTable_Quest row)
    {
        quests.Offers.Remove(quest);
        quests.Payers.Remove(quest.QuestId);
        Purse.Add(ref guild.Info.Point, row.reward_guild_point);
        Purse.Add(ref guild.Info.Exp, row.reward_guild_point);
        guild.Announce(call, GuildNotice.Quest, row.id);
        // The neighbours share among themselves.
        var neighbours = Neighbours.Of(call.Store);
        foreach (
            var member in guild
                .Members.Where(member => !neighbours.Contains(member.No))
                .Select(member => call.Store.FindAccount(member.No)!)
        )
        foreach (
            var (table, item, count) in (ReadOnlySpan<(int, int, int)>)
                [
                    (row.reward_type_1, row.reward_id_1, row.reward_count_1),
                    (row.reward_type_2, row.reward_id_2, row.reward_count_2),
                ]
        )
            if (count > 0)
                call.Post.Send(member, eMailRecv.SPECIAL_QUEST, (eTableType)table, item, count);
        quests.Fill(call, row.id);
    }

    void Fill(Call call, params int[] except)
    {
        var free = call
            .Tables.GetQuestTableList()
            .Select(row => row.id)
            .Where(id => !Offers.Exists(offer => offer.QuestId == id))
            .ToArray();
        call.Random.Shuffle(free);
        Offers.AddRange(
            free.OrderBy(except.Contains)
                .Take(Offered - Offers.Count)
                .Select(id => new _SPECIAL_QUEST_INFO { QuestId = id, BeginDateTime = call.Now })
        );
    }
}
