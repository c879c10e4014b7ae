/*
 * Handles requests around a player's expedition cards: buildings that produce resources over time,
 * airships whose voyages bring area cards, and areas that heroes explore for rewards. The handlers
 * load the account's Expedition, pick a card in a permitted status, refuse bad requests through
 * Refusal, then change the card and answer from that state. ReceiveAirship adds the area cards
 * that Explore sends heroes into, and ComeBack or CallBack ends such a trip. A running trip is
 * held in three places that have to agree: the card's status and times, its entry in Trips, and
 * _nExploreCardNo on the heroes.
 */
using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class ExpeditionOperations
{
    static ExpeditionCardRes List(Call call, ExpeditionCardReq request) => new() { Card = Expedition.Of(call).Cards };

    // Buildings

    static ExpeditionOpenCardRes Open(Call call, ExpeditionOpenCardReq request)
    {
        var expedition = Expedition.Of(call);
        var row = call.Tables.GetExpeditionResourceAndSystemCardTable(request.CardId);
        var card = expedition.Cards.Find(card =>
            card.ExpeditionId == request.CardId && card.CardStatusType == eCardStatusType.CLOSE
        );
        // Has to stay the first check: the conditions below read row and the code after them
        // writes to card, both without another null test.
        Refusal.Unless(card is not null && row is not null, Refusal.Gone);
        Refusal.Unless(
            StageRules.IsUnlocked(call, UGameDefine.CONTENTS_LOCK.ExpeditionResource),
            ResultCode.eSTAGE_ACCESS_DENIED
        );
        Refusal.Unless(call.Level >= row!.open_account_level, ResultCode.eLIMIT_BUY_GOODS_LEVEL_NOT_ENOUGH);
        // An open_card_id of 0 means no other building is needed. Any other value, say 3, demands
        // that the card with ExpeditionId 3 has already left the CLOSE status.
        Refusal.Unless(
            row.open_card_id == 0
                || expedition.Cards.Exists(other =>
                    other.ExpeditionId == row.open_card_id && other.CardStatusType != eCardStatusType.CLOSE
                ),
            Refusal.TooEarly
        );
        Pay(call, row.open_item_id, row.open_item_cost);
        // CardId takes the id of the level 1 row, while ExpeditionId goes on naming the building.
        // Every building that can be opened needs such a row.
        card!.CardId = call
            .Tables.GetExpeditionResourceTableList()
            .Find(level => level.expedition_id == request.CardId && level.card_level == 1)!
            .id;
        Expedition.Produce(call, card);
        return new ExpeditionOpenCardRes
        {
            UserBase = call.Snapshot().ToCopy(),
            Card = expedition.Cards,
            AchieveList = call.Goals.Changed(),
        };
    }

    static ExpeditionUpgradeCardRes Upgrade(Call call, ExpeditionUpgradeCardReq request)
    {
        var expedition = Expedition.Of(call);
        var card = expedition.Find(request.CardNo, eCardType.RESOURCE, eCardStatusType.CREATE, eCardStatusType.CREATE_COMPLETE);
        var row = call.Tables.GetExpeditionResourceTable(card.CardId)!;
        // upgrade_id leads to the row of the next level; 0 means there is none.
        Refusal.Unless(row.upgrade_id != 0, Refusal.Senseless);
        Refusal.Unless(call.Level >= row.upgrade_account_level, ResultCode.eLIMIT_BUY_GOODS_LEVEL_NOT_ENOUGH);
        Pay(call, row.upgrade_item_id, row.upgrade_item_cost);
        // What lies there already stays.
        var produced = Expedition.Produced(call, card, call.Now);
        // The quantity was taken while the card still carried the old level's id. From here on,
        // Produce and the table look-up work with the new one.
        card.CardId = row.upgrade_id;
        Expedition.Produce(call, card);
        // Turns the stored quantity into the time the new level would need to make it. With 30
        // pieces and a create_item_hour of 60, ahead is half an hour, so begin and end both move
        // 30 minutes back and the length of the run stays the same. The cast keeps the fraction,
        // which an integer division would drop.
        var ahead = TimeSpan.FromHours((double)produced / call.Tables.GetExpeditionResourceTable(card.CardId)!.create_item_hour);
        card.BeginDateTime = card.BeginDateTime - ahead;
        card.EndDateTime = card.EndDateTime - ahead;
        card.ResourceQty = produced;
        return new ExpeditionUpgradeCardRes
        {
            UserBase = call.Snapshot().ToCopy(),
            Card = expedition.Cards,
            listAchieveInfo = call.Goals.Changed(),
        };
    }

    static ExpeditionGatherResourceRes Gather(Call call, ExpeditionGatherResourceReq request)
    {
        var expedition = Expedition.Of(call);
        var card = expedition.Find(request.CardNo, eCardType.RESOURCE, eCardStatusType.CREATE, eCardStatusType.CREATE_COMPLETE);
        // Reckoned for now plus Grace, and the same figure is then both checked and given out. It
        // must be taken before Produce starts the card anew.
        var produced = Expedition.Produced(call, card, call.Now + ExpeditionRules.Grace);
        // The limit is a minimum: with 10, a stock of 9 is refused and 10 can be collected.
        Refusal.Unless(produced >= call.Tables.GetExpeditionResourceTable(card.CardId)!.acquire_limit_qty, Refusal.TooEarly);
        call.Gifts.Give(eTableType.ITEM, card.ResourceId, produced);
        Expedition.Produce(call, card);
        call.Goals.Did(Goal.Card);
        return new ExpeditionGatherResourceRes
        {
            UserBase = call.Snapshot().ToCopy(),
            Card = expedition.Cards,
            listAchieveInfo = call.Goals.Changed(),
        };
    }

    // Airships look for areas, one at a time

    static ExpeditionBeginAirshipRes SendAirship(Call call, ExpeditionBeginAirshipReq request)
    {
        var expedition = Expedition.Of(call);
        // An airship in EXPLORE_COMPLETE blocks the next voyage too, until it has been received.
        Refusal.Unless(
            !expedition.Cards.Exists(card => card.CardType == eCardType.AIRSHIP && card.CardStatusType != eCardStatusType.WAIT),
            Refusal.TooEarly
        );
        var card = expedition.Find(request.CardNo, eCardType.AIRSHIP, eCardStatusType.WAIT);
        var seconds = ExpeditionRules.VoyageSeconds(call.Tables.GetExpeditionAirShipAdventureTable(card.CardId)!, card);
        card.CardStatusType = eCardStatusType.EXPLORE;
        card.BeginDateTime = call.Now;
        card.EndDateTime = call.Now.AddSeconds(seconds);
        return new ExpeditionBeginAirshipRes { Card = expedition.Cards };
    }

    /// <summary>
    /// Lands the airship without any draw, so a voyage broken off brings no area cards. Only
    /// EXPLORE is accepted here, not EXPLORE_COMPLETE.
    /// </summary>
    static ExpeditionCancelAirshipRes CallAirshipBack(Call call, ExpeditionCancelAirshipReq request)
    {
        var expedition = Expedition.Of(call);
        Expedition.Land(call, expedition.Find(request.CardNo, eCardType.AIRSHIP, eCardStatusType.EXPLORE));
        return new ExpeditionCancelAirshipRes { Card = expedition.Cards };
    }

    static ExpeditionEndAirshipRes ReceiveAirship(Call call, ExpeditionEndAirshipReq request)
    {
        var expedition = Expedition.Of(call);
        var card = expedition.Find(request.CardNo, eCardType.AIRSHIP, eCardStatusType.EXPLORE, eCardStatusType.EXPLORE_COMPLETE);
        // The end time decides, not the status: a card still marked EXPLORE is received once its
        // time is up.
        Refusal.Unless(card.EndDateTime <= call.Now + ExpeditionRules.Grace, Refusal.TooEarly);
        Expedition.Land(call, card);
        // The first draw settles how many areas are found. For each of them a reward group is
        // drawn, then an entry of that group, whose item_id is the key of the area's row. With a
        // count of 2 both draws run twice from the full tables, so the same area can come up
        // again.
        var count = call.Draw(
            call.Tables.GetExpeditionAirShipCountTableList().FindAll(row => row.card_id == card.CardId),
            row => row.finish_reward_ratio
        )!.finish_reward_count;
        var found = new List<_EXPEDITION_CARD>();
        for (; count > 0; count--)
        {
            var group = call.Draw(
                call.Tables.GetExpeditionAirShipRewardTableList().FindAll(row => row.card_id == card.CardId),
                row => row.reward_ratio
            )!.reward_group_id;
            var area = call.Tables.GetExpeditionExploreTable(
                call.Draw(call.Tables.GetRewardGroupList().FindAll(row => row.group_id == group), row => row.group_ratio)!.item_id
            )!;
            found.Add(Expedition.NewAreaCard(call, area));
        }
        expedition.Cards.AddRange(found);
        call.Goals.Did(Goal.Airship);
        return new ExpeditionEndAirshipRes
        {
            UserBase = call.Snapshot().ToCopy(),
            Card = expedition.Cards,
            RewardCard = found,
            listAchieveInfo = call.Goals.Changed(),
        };
    }

    // Areas

    static ExpeditionBeginAreaRes Explore(Call call, ExpeditionBeginAreaReq request)
    {
        var expedition = Expedition.Of(call);
        var card = expedition.Find(request.CardNo, eCardType.EXPLORE, eCardStatusType.WAIT);
        var area = call.Tables.GetExpeditionExploreTable(card.CardId)!;
        // A hero named twice would count twice in the team's power below.
        Refusal.Unless(
            request.UnitNo.Count is > 0 and <= ExpeditionRules.MostHeroes
                && request.UnitNo.Distinct().Count() == request.UnitNo.Count,
            Refusal.Senseless
        );
        var heroes = request.UnitNo.ConvertAll(no => call.Hero(no, ResultCode.eTITLE_NOT_FOUND_UNIT));
        // _nExploreCardNo is 0 for a free hero and otherwise the number of the card being
        // explored, so nobody can be in two areas at once.
        Refusal.Unless(heroes.TrueForAll(hero => hero._nExploreCardNo == 0), Refusal.WrongHero);
        // The path is checked before any hero, trip or card is changed, so a refused path leaves
        // no half-begun exploration behind.
        var rewards = Walk(
            ExpeditionRules.Panels(area),
            request.PanelId,
            heroes.Sum(hero => ExpeditionRules.MovePower(hero._nLevel, hero._nGrade))
        );

        foreach (var hero in heroes)
            hero._nExploreCardNo = card.CardNo;
        // The rewards are fixed at departure; ShowRewards and ComeBack read them from here and
        // don't walk the path again.
        expedition.Trips[card.CardNo] = new Trip { Heroes = request.UnitNo, Rewards = rewards };
        var seconds = ExpeditionRules.TripSeconds(
            area,
            request.PanelId.Count,
            call.Boosts.Guild(eGuildBonus.DECREASE_EXPEDITION_CARD)
        );
        card.CardStatusType = eCardStatusType.EXPLORE;
        card.BeginDateTime = call.Now;
        card.EndDateTime = call.Now.AddSeconds(seconds);
        return new ExpeditionBeginAreaRes { Card = expedition.Cards, Unit = call.Info._listUnitInfo };
    }

    /// <summary>
    /// Breaks off an exploration. The trip is dropped together with its rewards, but unlike in
    /// ComeBack the card stays: it waits again, with an end time explore_limit_sec from now.
    /// </summary>
    static ExpeditionCancelAreaRes CallBack(Call call, ExpeditionCancelAreaReq request)
    {
        var expedition = Expedition.Of(call);
        var card = expedition.Find(request.CardNo, eCardType.EXPLORE, eCardStatusType.EXPLORE);
        Return(call, expedition, card);
        card.CardStatusType = eCardStatusType.WAIT;
        card.EndDateTime = call.Now.AddSeconds(call.Tables.GetExpeditionExploreTable(card.CardId)!.explore_limit_sec);
        return new ExpeditionCancelAreaRes { Card = expedition.Cards, Unit = call.Info._listUnitInfo };
    }

    static ExpeditionAreaRewardRes ShowRewards(Call call, ExpeditionAreaRewardReq request) =>
        new()
        {
            Reward = Expedition.Of(call).Trips.GetValueOrDefault(request.CardNo)?.Rewards ?? throw new Refusal(Refusal.Gone),
        };

    /// <summary>
    /// Notes the price in the trip as well as telling it. ComeBack refuses an early return without
    /// this note and charges no more than it says.
    /// </summary>
    static ExpeditionRubyFinishAreaRes TellPriceOfHurry(Call call, ExpeditionRubyFinishAreaReq request)
    {
        var expedition = Expedition.Of(call);
        var card = expedition.Find(request.CardNo, eCardType.EXPLORE, eCardStatusType.EXPLORE, eCardStatusType.EXPLORE_COMPLETE);
        var price = PriceOfHurry(call, card);
        expedition.Trips[card.CardNo].Price = price;
        return new ExpeditionRubyFinishAreaRes { RequireRubyQty = price };
    }

    /// <summary>Ends an exploration; ending it early costs rubies.</summary>
    static ExpeditionEndAreaRes ComeBack(Call call, ExpeditionEndAreaReq request)
    {
        var expedition = Expedition.Of(call);
        var card = expedition.Find(request.CardNo, eCardType.EXPLORE, eCardStatusType.EXPLORE, eCardStatusType.EXPLORE_COMPLETE);
        var area = call.Tables.GetExpeditionExploreTable(card.CardId)!;
        // Fetched before Return removes the entry, because the rewards are still needed after
        // that.
        var trip = expedition.Trips[card.CardNo];
        var price = PriceOfHurry(call, card);
        // A screen that stays open counts on when the clock is set back, and shows a team as back that costs rubies again.
        Refusal.Unless(price == 0 || trip.Price is not null, Refusal.TooEarly);
        // The lower of today's and the told price is charged. Told 40 and now 35, the player pays
        // 35; told 40 and now 45, it stays at 40.
        call.Purse.Pay(eShopPriceType.RUBY, Math.Min(price, trip.Price ?? 0));
        var heroes = Return(call, expedition, card);
        expedition.Cards.Remove(card);
        foreach (var hero in heroes)
            Levels.Train(call.Tables, hero, area.unit_exp);
        foreach (var reward in trip.Rewards)
            call.Gifts.Give(reward.ItemTableType, reward.ItemId, reward.ItemQty);
        call.Goals.Did(Goal.Explore);
        return new ExpeditionEndAreaRes
        {
            User = call.Snapshot(),
            Card = expedition.Cards,
            Reward = trip.Rewards,
            ExploreUnit = heroes,
            listAchieveInfo = call.Goals.Changed(),
        };
    }

    /// <summary>In proportion to the time that is left.</summary>
    static int PriceOfHurry(Call call, _EXPEDITION_CARD card)
    {
        // Within Grace of the end the return is free. Before that, the share of time left is
        // applied to the full cost and rounded up: at a cost of 100 for a 60 minute trip, 15
        // minutes left cost 25, and one second more makes it 26.
        var left = card.EndDateTime - call.Now;
        return left <= ExpeditionRules.Grace
            ? 0
            : (int)
                Math.Ceiling(
                    call.Tables.GetExpeditionExploreTable(card.CardId)!.finish_item_cost
                        * (left / (card.EndDateTime - card.BeginDateTime))
                );
    }

    /// <summary>
    /// Frees the team and gives it back. The heroes are collected before their mark is reset, since
    /// the mark is what they are found by. The card's status is left to the caller.
    /// </summary>
    static List<_UNIT_INFO> Return(Call call, Expedition expedition, _EXPEDITION_CARD card)
    {
        expedition.Trips.Remove(card.CardNo);
        var heroes = call.Info._listUnitInfo.FindAll(hero => hero._nExploreCardNo == card.CardNo);
        foreach (var hero in heroes)
            hero._nExploreCardNo = 0;
        return heroes;
    }

    /// <summary>Checks a path over the panels, from the one beside the start to the end, and gives the rewards on it.</summary>
    static List<_EXPEDITION_EXPLORE_REWARD> Walk(_EXPEDITION_PANEL[] panels, List<int> way, int power)
    {
        // The start goes into visited at once, so a path can't lead back over it.
        var place = Array.FindIndex(panels, panel => panel.Type == ePanelType.BEGIN);
        var rewards = new List<_EXPEDITION_EXPLORE_REWARD>();
        var visited = new HashSet<int> { place };
        // The request counts panels from 1 and the array from 0: a way of 2, 3 visits indexes 1
        // and 2.
        foreach (var next in way.Select(number => number - 1))
        {
            // The range is tested before next serves as an index. visited.Add tests and records in
            // one go, giving false for a panel already walked on, and place still holds the
            // previous panel when the neighbours are compared.
            Refusal.Unless(
                next >= 0 && next < panels.Length && visited.Add(next) && ExpeditionRules.AreNeighbours(place, next),
                Refusal.Senseless
            );
            var panel = panels[place = next];
            power = ExpeditionRules.PowerAfter(power, panel.Type, panel.ActionPoint);
            // Power is checked on each panel, so a later gain can't make up for a shortfall;
            // exactly 0 is enough. The type test depends on the order of the ePanelType values, as
            // it refuses those below END.
            Refusal.Unless(power >= 0 && panel.Type is >= ePanelType.END and not ePanelType.DISABLE_MOVE, Refusal.Senseless);
            if (panel.Type == ePanelType.ITEM)
                rewards.Add(
                    new _EXPEDITION_EXPLORE_REWARD
                    {
                        ItemTableType = eTableType.ITEM,
                        ItemId = panel.ItemId,
                        ItemQty = panel.ItemQty,
                    }
                );
        }
        // Also catches an empty path, where place is still the BEGIN panel.
        Refusal.Unless(panels[place].Type == ePanelType.END, Refusal.Senseless);
        return rewards;
    }

    /// <summary>
    /// A cost of 0 or less charges nothing. Any item other than Items.Ruby is paid in gold.
    /// </summary>
    static void Pay(Call call, int item, int cost)
    {
        if (cost > 0)
            call.Purse.Pay(item == Items.Ruby ? eShopPriceType.RUBY : eShopPriceType.GOLD, cost);
    }
}
