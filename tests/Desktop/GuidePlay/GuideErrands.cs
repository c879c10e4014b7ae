/*
 * Plays the routine part of a visit by sending the requests of the client's screens through the
 * shared GuideGame. Run collects mail, rewards and friendship gifts before it shops and summons,
 * so that what they bring can be spent in the same visit. Choices are made from the client's
 * singletons and from freshly requested lists, with GuideCrew supplying what the team wants and
 * how strong it is. A null from game.Ask counts as a refusal wherever the result is tested.
 * UseUpStamina stands apart from Run and is called on its own.
 */
using Kestrin.Client;
using Kestrin.Client.Achievements;
using Kestrin.Client.Friends;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Tests;

/// <summary>What a steady player does at each visit besides the missions, through the screens' own requests.</summary>
sealed class GuideErrands(GuideGame game)
{
    /// <summary>
    /// Mastered compares the recorded rank with this for equality, so a stage with another value is
    /// not cleared without a battle.
    /// </summary>
    const int AllStars = 7;

    /// <summary>Summons by their numbers: the free one of the day, and one for each ticket or for friendship points.</summary>
    const int FreeSummon = 30,
        HighTicketSummon = 5,
        TicketSummon = 1,
        FriendshipSummon = 3,
        ChosenSummon = 20,
        TenForRubies = 11;

    /// <summary>The ticket for one summon, as an item.</summary>
    const int SummonTicket = 1;

    /// <summary>A guild raid, a swap and a new team need some places.</summary>
    const int FreePlaces = 12;

    /// <summary>As many as a mission asks to give something to.</summary>
    const int Friends = 12;

    /// <summary>
    /// These are properties, not fields, so each use reads the current singleton instead of one
    /// captured when the class was built.
    /// </summary>
    static ULocalPlayer Player => ULocalPlayer.Instance;
    static UGameTableManager Tables => UGameTableManager.Instance;
    static UNetworkPlayerData Account => Player.netPlayerData;
    static UGameProtocol Server => UGameProtocol.instance;

    static int Stamina => Player.playerWallet.GetStaminaCount(EStaminaType.Stamina_Stage);

    /// <summary>
    /// Asks for FreePlaces empty places, not just one: with a limit of 100, it is true up to 88
    /// units. Loops test it again before each request, because earlier ones may have added units.
    /// </summary>
    static bool HasRoom => Account.unitDatas.Count + FreePlaces <= Account.unitInvenMaxCount;

    public void Run()
    {
        if (Player.playerWallet.GetUserReource(EWalletType.Mileage) >= Tables.GetDefineTableValue(DEFINE_VALUE.MILEAGE_MAX_COUNT))
            game.Do(Server.RequestExchangeMileage);
        // Comes first because the attachments may pay for the shop and the summons further down.
        ReadMail();
        ClaimGoals();
        SeeFriends();
        Shop();
        Summon();
        MindTheHouses();
        ClearDailyStages();
        // Loads the list anew, so mail that arrived during the steps above is collected too.
        ReadMail();
    }

    void ReadMail()
    {
        // The loops below read netMailData, so the list has to be requested before them.
        game.Do(Server.Res_LoadMailListReq);
        // Items are taken with one request for each category, and a category without item mail
        // sends none. Item mail of a category not listed here stays in the box, since the next
        // loop passes over items.
        foreach (var kind in (eMail[])[eMail.FRIENDSHIP_POINT, eMail.STAMINA, eMail.OTHERS])
            if (Account.netMailData.Values.Any(mail => mail.mailCategory == kind && mail.mailItemType == eTableType.ITEM))
                game.Ask<object>((done, refused) => Server.AllMailReceiveRequest(done, refused, kind));
        // Everything but items is claimed singly, with the room checked each time; once places run
        // short, the rest waits in the mailbox. The copy keeps the loop valid if a claim changes
        // the dictionary.
        foreach (var mail in Account.netMailData.Values.ToList())
            if (HasRoom && mail.mailItemType != eTableType.ITEM)
                game.Ask<object>((done, refused) => Server.Req_ReceiveMailReq(done, refused, mail.mailNo));
    }

    /// <summary>All but the guide missions, which are claimed by their own button.</summary>
    void ClaimGoals()
    {
        game.Do((done, refused) => Server.Req_AchieveList(done, refused));
        // An id without a table row gives null, which fails the pattern, so it is skipped like the
        // groups above EVENT. The copy allows the claims to change the collection.
        foreach (var (id, record) in Player.achieveManager.progressIDToInfo.ToList())
            if (record.IsReady() && Tables.GetAchieveTable(id)?.achieve_group_id is <= (int)eAchieveGroupType.EVENT)
                game.Ask<object>((done, refused) => Server.Req_AchieveReward([id], done, refused));
        foreach (var gift in Account.exAchievementList.ToList())
            if (gift.progressType == (byte)eAchieveType.ACHIEVE_TYPE_READY_REWARD)
                game.Ask<object>((done, refused) => Server.RequestStageRankReward(done, refused, [gift.exAchieveId]));
    }

    void SeeFriends()
    {
        game.Do(Server.Req_FriendListReq);
        foreach (var asking in Player.friendDataManage.GetFriendListByType(eFriendState.WAIT_ACCEPT))
            game.Do((done, refused) => Server.Req_FriendInviteAcceptReq(done, refused, asking.userNo));
        // With 9 entries in the friend list, up to 3 captains are invited; with 12 or more, no
        // search is sent.
        var missing = Friends - Player.friendDataManage.friendListDatas.Count;
        if (missing > 0 && game.Ask<FriendSearchRes>(Server.Req_FriendSearchReq) is { } found)
            foreach (var captain in found.RecommendUser.Take(missing))
                game.Do((done, refused) => Server.Req_FriendInviteReq(done, refused, captain.UserNo, eFriend.INGAME));
        // A full rank takes no more gifts until its reward is fetched.
        foreach (
            var friend in Player
                .friendDataManage.GetFriendListByType(eFriendState.FRIEND)
                .Where(friend => UIFriendMineItem.ProgressOf(friend) >= 1)
        )
            game.Ask<object>((done, refused) => Server.Req_FriendPointRewardReq(done, refused, friend.userNo));
        // One friend without a gift today is enough, as a single request covers them all. Calendar
        // dates are compared, not elapsed hours: a gift sent at 23:50 allows the next one at
        // 00:10.
        if (
            Player
                .friendDataManage.GetFriendListByType(eFriendState.FRIEND)
                .Exists(friend => friend.friendPointSendTime.Date < Player.GetNowTime().Date)
        )
            game.Ask<object>(Server.EveryFriendShipPointSendRequest);
    }

    void Summon()
    {
        // The last star is dear: its helpers cost rubies.
        var saves = GuideCrew.Team.Exists(hero => hero.unitGrade == Const_MaxGrade - 1 && GuideCrew.IsGrown(hero));
        var offers = game.Ask<SummonListRes>((done, refused) => Server.RequestSummonList(done, refused))!.listSummon;
        // ChosenHero sits inside the lambda, so its own request goes out only once this offer is
        // available and there is room. The refusal callback here takes an argument, which the
        // wrapper drops.
        if (offers.Exists(offer => offer is { summonId: ChosenSummon, haveAmount: > 0 }) && HasRoom)
            game.Ask<object>((done, refused) => Server.REQ_SummonReq(done, _ => refused(), ChosenSummon, false, ChosenHero()));
        // An offer must have no waiting time left. One with itemQty 0 is used once; otherwise
        // whole payments are counted, so 7 held at 3 each gives 2 summons, and 2 held gives none.
        // The counts come from the list fetched above, so the first refusal ends that offer's
        // loop. The ruby summon is left out while a grown hero stands one grade below the maximum.
        foreach (var id in (int[])[FreeSummon, HighTicketSummon, TicketSummon, FriendshipSummon, TenForRubies])
            if (
                !(saves && id == TenForRubies)
                && offers.Find(offer => offer.summonId == id) is { freeSummonRemainSeconds: 0 } offer
            )
                for (var left = offer.itemQty == 0 ? 1 : offer.haveAmount / offer.itemQty; left > 0 && HasRoom; left--)
                    if (game.Ask<object>((done, refused) => Server.REQ_SummonReq(done, _ => refused(), id, false, 0)) == null)
                        break;
    }

    /// <summary>
    /// Buys the helpers that a class-up waits for: the time shop has small ones for gold, the ruby shop great ones. With gold to
    /// spare all heroes and tickets are welcome.
    /// </summary>
    void Shop()
    {
        // Only the opened slots are considered. Index counts from 0 while the shop counts its
        // slots from 1, hence place + 1 both in the lookup of bought goods and in the purchase.
        // The wallet is read again for each item, after earlier purchases.
        foreach (var shop in game.Ask<TimeShopGoodsRes>(Server.RequestTimeStoreProduct)!.TimeShop)
        foreach (var (place, goods) in shop.Goods.Take(shop.DefaultOpenSlotCount + shop.OpenSlotCount).Index())
            if (
                !shop.PuchasedGoodsIds.ContainsKey(place + 1)
                && Player.playerWallet.GetUserReource(goods.nPriceType) >= goods.nPriceQty
                && (IsWanted(goods) || IsWelcome(goods))
            )
                game.Ask<object>(
                    (done, refused) =>
                        Server.RequestTimeStorePurchase(done, refused, shop.TimeShopId, goods.nGoodsId, (byte)(place + 1))
                );
    }

    /// <summary>Full mileage brings a hero of one's choice.</summary>
    int ChosenHero() =>
        game.Ask<ChoiceSummonListRes>((done, refused) => Server.RequestSelectSummonList(done, refused, ChosenSummon))!.listUnitId[
            0
        ];

    /// <summary>
    /// Heroes and other goods are looked up in separate lists, so an equal number in the wrong list
    /// does not count.
    /// </summary>
    static bool IsWanted(_TIMESHOP_GOODS goods) =>
        (goods.nItemType == eTableType.UNIT ? GuideCrew.WantedHelpers : GuideCrew.WantedCrystals).Contains(goods.nItemId);

    /// <summary>
    /// The gold, room and currency conditions apply to heroes and tickets alike. Gold must exceed
    /// Plenty before the price is paid.
    /// </summary>
    static bool IsWelcome(_TIMESHOP_GOODS goods) =>
        goods.nPriceType == eShopPriceType.GOLD
        && Player.playerWallet.GetUserReource(EWalletType.Gold) > GuideCrew.Plenty
        && HasRoom
        && (
            goods.nItemType == eTableType.UNIT
                && Tables.GetUnitTable(goods.nItemId)!.ExclusiveType is EXCLUSIVE_TYPE.None or EXCLUSIVE_TYPE.Reinfore
            || goods is { nItemType: eTableType.ITEM, nItemId: SummonTicket }
        );

    /// <summary>Opens and empties the expedition's houses, and keeps the airship flying.</summary>
    void MindTheHouses()
    {
        if (!ContentsLocks.IsOpen(CONTENTS_LOCK.ExpeditionResource))
            return;
        var cards = game.Ask<ExpeditionCardRes>(Server.RequestExpeditionCard)!.Card;
        foreach (var card in cards.FindAll(card => card.CardType == eCardType.RESOURCE))
            if (card.CardStatusType != eCardStatusType.CLOSE)
            {
                // A house is emptied only once it has reached its limit; anything less is left to
                // grow.
                if (card.ResourceQty >= Tables.GetExpeditionResourceTable(card.CardId)!.acquire_limit_qty)
                    game.Ask<object>((done, refused) => Server.RequestExpeditionResourceGather(done, refused, card.CardNo));
            }
            else if (
                Tables.GetExpeditionResourceAndSystemCardTable(card.ExpeditionId) is { } house
                && Account.userLevel >= house.open_account_level
                && Player.playerWallet.GetUserReource(house.open_item_id) >= house.open_item_cost
            )
                game.Ask<object>((done, refused) => Server.RequestExpeditionResourceCardOpen(done, refused, card.ExpeditionId));
        // The cards are not requested again after this, so the two checks below work on the same
        // list.
        var ships = cards.FindAll(card => card.CardType == eCardType.AIRSHIP);
        if (ships.Find(card => card.CardStatusType == eCardStatusType.EXPLORE_COMPLETE) is { } back)
            game.Ask<object>((done, refused) => Server.RequestExpeditionAirshipExploreDone(done, refused, back.CardNo));
        // Only one airship is sent at a time, and only while none is exploring. TrueForAll is also
        // true for an empty list, so the list pattern is what ensures that a first card exists.
        if (ships.TrueForAll(card => card.CardStatusType != eCardStatusType.EXPLORE) && ships is [var shortest, ..])
            game.Ask<object>((done, refused) => Server.RequestExpeditionAirshipExplore(done, refused, shortest.CardNo));
    }

    /// <summary>The stages whose clears have brought all stars: they need no more battles.</summary>
    List<UTable_StageAttribute> Mastered() =>
        [
            .. game.Ask<StageRankRes>(Server.RequestStageRank)!
                .StageRank.Where(record => record.StageRank == AllStars)
                .Select(record => Tables.GetStageAttributeTable(record.StageId))
                .OfType<UTable_StageAttribute>(),
        ];

    /// <summary>The day's crystals and orbs, at the hardest level that the team can win.</summary>
    void ClearDailyStages()
    {
        if (!ContentsLocks.IsOpen(CONTENTS_LOCK.CrelPasaDaliy))
            return;
        // Requested before openWeekStageDatas is read; without an open daily entry there is
        // nothing to do.
        game.Ask<object>(Server.Req_DynamicStageListReq);
        if (Player.playerSceneData.openWeekStageDatas.Find(open => open.stageType == eStageType.Daily) is not { } open)
            return;
        var stages = Tables.GetStageGroupTable(open.openStageGroupID)!.GetStageSceneIDs();
        for (var left = open.maxClearCount - open.useClearCount; left > 0; left--)
        {
            // Asked again in each round, because a fight just won may have added a mastered stage.
            // The highest id is taken as the hardest.
            var mastered = Mastered().FindAll(stage => stages.Contains(stage.id)).MaxBy(stage => stage.id);
            // With stages 101, 102 and 103 and 102 mastered, this gives 103. With 103 mastered,
            // Find returns 0, meaning that no harder stage is left.
            var next = stages.Find(stage => stage > (mastered?.id ?? 0));
            if (next != 0 && Tables.GetStageEnterTable(next)!.fighting_power <= GuideCrew.Power && game.Fight(next))
                continue;
            // Reached when the next stage is missing, too strong or lost. The mastered stage then
            // uses up the try; if that cannot be done either, further rounds are pointless.
            if (mastered == null || Stamina < mastered.stamina_count || !ClearAtOnce(mastered))
                return;
        }
    }

    /// <summary>
    /// False both when room is short, without sending anything, and when the request is refused;
    /// both callers stop on it.
    /// </summary>
    bool ClearAtOnce(UTable_StageAttribute stage) =>
        HasRoom && game.Ask<object>((done, refused) => Server.Req_StageAutoClear(done, refused, stage.id)) != null;

    /// <summary>On the mastered stage that pays best.</summary>
    public void UseUpStamina()
    {
        // The cast keeps fractions: 500 gold for 6 stamina beats 249 for 3, though whole-number
        // division would make both 83.
        var best = Mastered()
            .FindAll(stage => (eStageType)stage.stage_type == eStageType.Adventure)
            .MaxBy(stage => (double)stage.gold_max / stage.stamina_count);
        // The condition does the work: each pass clears once, until the stamina no longer covers
        // the cost or a clear fails.
        while (best != null && Stamina >= best.stamina_count && ClearAtOnce(best)) { }
    }
}
