using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>
/// An account's expedition cards: three buildings that produce something, three airship routes, and the areas that airships have
/// found. Nothing runs in the background; the cards are brought up to date at each request.
/// </summary>
[Stored("Expedition")]
public sealed class Expedition
{
    public List<_EXPEDITION_CARD> Cards { get; set; } = [];

    /// <summary>What runs on area cards, by the card's number.</summary>
    public Dictionary<long, Trip> Trips { get; set; } = [];

    public static Expedition Of(Call call)
    {
        var expedition = call.Get<Expedition>();
        if (expedition.Cards.Count == 0)
            expedition.Unpack(call);
        expedition.Cards.RemoveAll(card =>
            card is { CardType: eCardType.EXPLORE, CardStatusType: eCardStatusType.WAIT } && card.EndDateTime <= call.Now
        );
        foreach (var card in expedition.Cards)
            Update(call, card);
        return expedition;
    }

    public _EXPEDITION_CARD Find(long cardNo, eCardType type, params ReadOnlySpan<eCardStatusType> states)
    {
        var card = Cards.Find(card => card.CardNo == cardNo && card.CardType == type);
        return card is not null && states.Contains(card.CardStatusType) ? card : throw new Refusal(Refusal.Gone);
    }

    /// <summary>What a building has produced by some moment.</summary>
    public static int Produced(Call call, _EXPEDITION_CARD card, DateTime time) =>
        ExpeditionRules.Produced(call.Tables.GetExpeditionResourceTable(card.CardId)!, time - card.BeginDateTime);

    /// <summary>An area that waits for a team, for a limited time.</summary>
    public static _EXPEDITION_CARD NewAreaCard(Call call, UTable_ExpeditionExplore area) =>
        new(call.Store.NextNo(), area.id, area.expedition_id, eCardType.EXPLORE, eCardStatusType.WAIT)
        {
            BeginDateTime = call.Now,
            EndDateTime = call.Now.AddSeconds(area.explore_limit_sec),
        };

    /// <summary>Begins to produce, from nothing.</summary>
    public static void Produce(Call call, _EXPEDITION_CARD card)
    {
        var row = call.Tables.GetExpeditionResourceTable(card.CardId)!;
        card.CardStatusType = eCardStatusType.CREATE;
        card.ResourceId = row.create_item_id;
        card.ResourceQty = 0;
        card.BeginDateTime = call.Now;
        card.EndDateTime = call.Now.AddHours((double)row.create_item_max / row.create_item_hour);
    }

    /// <summary>The airship is at home again, and its next voyage as short as the guild's skills make it today.</summary>
    public static void Land(Call call, _EXPEDITION_CARD airship)
    {
        airship.CardStatusType = eCardStatusType.WAIT;
        Update(call, airship);
    }

    static void Update(Call call, _EXPEDITION_CARD card)
    {
        // The clock was set back: nobody should wait for days until the heroes are home from a short trip. What was complete stays
        // so, or whoever fetches a team that the screen shows as back would pay rubies for hurrying it.
        var isComplete = card.CardStatusType is eCardStatusType.CREATE_COMPLETE or eCardStatusType.EXPLORE_COMPLETE;
        var ahead = (isComplete ? card.EndDateTime : card.BeginDateTime) - call.Now;
        if (ahead > TimeSpan.Zero)
        {
            card.BeginDateTime -= ahead;
            card.EndDateTime -= ahead;
        }
        var isOver = card.EndDateTime <= call.Now;
        switch (card.CardStatusType)
        {
            case eCardStatusType.CREATE or eCardStatusType.CREATE_COMPLETE:
                card.ResourceQty = Produced(call, card, call.Now);
                card.CardStatusType = isOver ? eCardStatusType.CREATE_COMPLETE : eCardStatusType.CREATE;
                break;
            case eCardStatusType.EXPLORE when isOver:
                card.CardStatusType = eCardStatusType.EXPLORE_COMPLETE;
                break;
            case eCardStatusType.WAIT when card.CardType == eCardType.AIRSHIP:
                // The client works out the length of a voyage from the card.
                var seconds = call.Tables.GetExpeditionAirShipAdventureTable(card.CardId)!.finish_time_sec;
                var saved = (int)(seconds * call.Boosts.Guild(eGuildBonus.DECREASE_EXPEDITION_AIRSHIP));
                (card.GuildBonusType, card.GuildBonusValue) =
                    saved > 0 ? (eGuildBonus.DECREASE_EXPEDITION_AIRSHIP, saved) : (eGuildBonus.None, 0);
                break;
        }
    }

    void Unpack(Call call)
    {
        foreach (var row in call.Tables.GetExpeditionResoruceAndSystemTableList())
            Cards.Add(
                new _EXPEDITION_CARD
                {
                    CardNo = call.Store.NextNo(),
                    CardId = row.id,
                    ExpeditionId = row.id,
                    CardType = eCardType.RESOURCE,
                    CardStatusType = eCardStatusType.CLOSE,
                }
            );
        foreach (var row in call.Tables.GetExpeditionAirShipAdventureTableList())
            Cards.Add(
                new _EXPEDITION_CARD
                {
                    CardNo = call.Store.NextNo(),
                    CardId = row.id,
                    CardType = eCardType.AIRSHIP,
                    CardStatusType = eCardStatusType.WAIT,
                }
            );
        Cards.Add(NewAreaCard(call, call.Tables.GetExpeditionExploreTable(ExpeditionRules.FirstArea)!));
    }
}

/// <summary>Heroes who explore an area, and what they will bring: that is settled when they leave.</summary>
public sealed class Trip
{
    public List<long> Heroes { get; set; } = [];
    public List<_EXPEDITION_EXPLORE_REWARD> Rewards { get; set; } = [];

    /// <summary>The rubies for hurrying the team that the player was told last; nothing until somebody asks.</summary>
    public int? Price { get; set; }
}
