/*
 * Walks through the game's features against a server in the same process and checks that the
 * client keeps its own state right. A step sends one request, applies the answer where a screen
 * would do so, and compares the client's numbers with those of a freshly loaded account. Gifts
 * made on the server are followed by a load, so they don't count as a difference in the next step.
 * The account sits in static objects that a load overwrites, so the client's view must be read
 * first. Later steps use the heroes, orbs and money that earlier ones left.
 */
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>A player goes through all features. After each step the client knows what a fresh login would tell it.</summary>
public class HourOfPlayTests : OnlineTest
{
    /// <summary>Everything that the screens count, one thing a line.</summary>
    static List<string> Numbers()
    {
        // Heroes, orbs, costumes and items are sorted as text, because a fresh load may fill the
        // collections in another order. Items with quantity 0 are left out, so an entry used up on
        // one side equals a missing one on the other. A hero's level isn't listed, just the
        // experience.
        var wallet = Player.playerWallet;
        return
        [
            .. Account
                .unitDatas.Values.Select(hero =>
                    $"hero {hero.unitNo}: {hero.unitTableID} grade {hero.unitGrade}+{hero.ultimateGrade} "
                    + $"exp {hero.unitExp} skills {string.Join('/', hero.skillLevels)} lock {hero.isLockUnit} title {hero.EquipTitle} "
                    + $"costume {hero.EquipCostumeNo} orbs {string.Join('/', hero.EquipOrb)} emblems {string.Join('/', hero.EquipEmblem)}"
                )
                .Order(),
            .. Account
                .orbDatas.Values.Select(orb =>
                    $"orb {orb.itemNo}: {orb.itemTableID}+{orb.upgradeCount} on {orb.useUnitNo} "
                    + string.Join('/', orb.itemAddAbilityID)
                )
                .Order(),
            .. Account
                .costumeDatas.Values.Select(costume =>
                    $"costume {costume.costumeNo}: {costume.costumeTableID} on {costume.useUnitNo}"
                )
                .Order(),
            .. Account.collectItemInfoList.Where(item => item.Qty != 0).Select(item => $"item {item.Id}: {item.Qty}").Order(),
            .. Enum.GetValues<EWalletType>().Select(type => $"{type}: {wallet.GetUserReource(type)}"),
            .. Enum.GetValues<EStaminaType>().Select(type => $"{type}: {wallet.GetStaminaCount(type)}"),
            .. Enum.GetValues<EMaterial>()
                .Where(crystal => wallet.GetUltimateMaterialCount(crystal) != 0)
                .Select(crystal => $"{crystal}: {wallet.GetUltimateMaterialCount(crystal)}"),
            .. Enum.GetValues<eTeamType>()
                .Select(type => $"team {type}: {string.Join('/', Account.FindTeamData(type)!.AllUnitNos)}"),
            $"level {Account.userLevel} exp {Account.userExp} places {Account.unitInvenMaxCount} gauge {Player.playerSceneData.secretStagePoint}",
        ];
    }

    /// <summary>
    /// Loads the account of the current Suid over the client's state and waits for it, so a login
    /// has to come first.
    /// </summary>
    static void Reload()
    {
        var loaded = false;
        Game.REQ_LoadUserInfo(() => loaded = true, NetGlobalData.Suid);
        Until(() => loaded);
    }

    /// <summary>Both sides have to agree now; what they don't agree on is named.</summary>
    static void Agree(string step)
    {
        // Has to be read before Reload, which writes over the same Account; read later, both lists
        // would be the server's.
        var mine = Numbers();
        Reload();
        var theirs = Numbers();
        // With 900 gold here and 850 there, this gives "client: Gold: 900" and "server: Gold:
        // 850". Except compares sets, so lines that differ just in order or in how often they
        // occur fail the test without being named.
        var differences = mine.Except(theirs)
            .Select(line => $"client: {line}")
            .Concat(theirs.Except(mine).Select(line => $"server: {line}"));
        // The reload has already happened, so the client goes on with the server's numbers.
        Assert.True(mine.SequenceEqual(theirs), $"after {step}:\n{string.Join('\n', differences)}");
    }

    /// <summary>
    /// Makes a request whose success brings an answer. Ask gives the text "refused" after a
    /// refusal, which isn't a T, so the assertion ends the test with that word in its message.
    /// </summary>
    static T Done<T>(
        string step,
        Action<UGameProtocol.OnParamDelegate, UGameProtocol.NonParamDelegate> request,
        Action<T>? enter = null
    )
    {
        // Ask returns as soon as a callback has run, so the comparison below can't start while the
        // request is open.
        var answer = Ask(request);
        Assert.True(answer is T, $"{step}: {answer}");
        // What the screen that asked takes over.
        enter?.Invoke((T)answer);
        // Comes after enter, since a balance that the screen has yet to take over would look like
        // a disagreement.
        Agree(step);
        return (T)answer;
    }

    /// <summary>
    /// For requests whose success carries no answer; here Ask gives true or false, and false fails
    /// with the step's name.
    /// </summary>
    static void Done(string step, Action<UGameProtocol.NonParamDelegate, UGameProtocol.NonParamDelegate> request)
    {
        Assert.True(Ask(request), step);
        Agree(step);
    }

    /// <summary>Gives the account something on the server's side.</summary>
    void Grant(Action<Call> change)
    {
        // The account is looked up by Suid, so this needs a login. The change is made on the
        // server alone and reaches the client through the reload.
        Server.Game.Run(() => change(new Call(Server.Game, Server.Game.Store.FindAccount(NetGlobalData.Suid)!)));
        Reload();
    }

    /// <summary>
    /// Adds heroes of one table id on the server and returns their unit numbers. AddRange runs the
    /// lazy query inside the granted change, so the heroes exist before the reload and the client
    /// knows them on return.
    /// </summary>
    List<long> Heroes(int count, int id)
    {
        List<long> numbers = [];
        Grant(call => numbers.AddRange(Enumerable.Range(0, count).Select(_ => call.Gifts.AddHero(id)._nUnitNo)));
        return numbers;
    }

    /// <summary>
    /// Takes new balances, not prices: the values replace what the wallet holds. Paid and free
    /// rubies are set in one call.
    /// </summary>
    static void Pay(int gold, int ruby, int freeRuby, int honour)
    {
        Player.playerWallet.SetUserResource(EWalletType.Gold, gold);
        Player.playerWallet.SetUserResource(EWalletType.Cash, ruby, freeRuby);
        Player.playerWallet.SetUserResource(EWalletType.Honor, honour);
    }

    /// <summary>
    /// Does a summon screen's part: takes over the balances, the new heroes and the collected
    /// items. Honour isn't taken from the answer, so the present amount is passed back in and stays
    /// as it was.
    /// </summary>
    static void Summoned(SummonRes r)
    {
        Pay(r.Gold, r.Ruby, r.FreeRuby, Player.playerWallet.GetUserReource(EWalletType.Honor));
        Account.SetUserUnitData(r.Unit);
        Player.WebClientMode_UpdateCollectItemInfo(r.CollectItem);
    }

    [Fact]
    public void Heroes_and_gear_agree()
    {
        // Comes before the first Grant, which finds the account by the Suid of the login.
        LogIn();
        Grant(call =>
        {
            // Means for the whole test: the steps below spend gold, rubies, tickets and the items
            // 3 to 18, of which there are 100 each.
            call.Info.Gold = 10_000_000;
            call.Info.FreeRuby = 10_000;
            call.Info.UnitSlotMaxCount = 200;
            for (var item = 3; item <= 18; item++)
                call.Purse.Put(item, 100);
            call.Purse.Put(Items.OptionTicket, 5);
        });

        // The failure callback of this request takes an argument, which the lambda drops to fit
        // the plain one that Ask offers.
        Done<SummonRes>("a summon", (ok, no) => Game.REQ_SummonReq(ok, _ => no(), 10, false, 0), Summoned);
        Done<SummonRes>("ten summons", (ok, no) => Game.REQ_SummonReq(ok, _ => no(), 11, false, 0), Summoned);

        // This hero is carried through most of the test: trained, classed up, given orbs, put in a
        // team and given a title. It must not be among those sold or used up.
        var target = Heroes(1, 111)[0];
        // Feeds five heroes a round until level 10. Each round reads the level that the last
        // reload brought. After 20 rounds, or 100 heroes, the assertion below stops a training
        // that doesn't get there.
        for (var n = 0; Account.FindUnitData(target)!.unitLevel < 10; n++)
        {
            Assert.True(n < 20);
            var food = Heroes(5, 811);
            Done<ReinForceUnitRes>("training", (ok, no) => Game.REQ_ReinForceUnit(ok, no, target, food));
        }
        // A second hero of the target's own table id, handed over as the material of the class-up.
        var twin = Heroes(1, 111);
        Done("a class-up", (ok, no) => Game.REQ_UnitClassUpReq(ok, no, target, twin));
        var material = Heroes(1, 871);
        Done<SkillLevelUpRes>("a skill level", (ok, no) => Game.Req_SkillLevelUpReq(ok, no, target, material, true));
        // Kept apart from the target, because awakening changes the table id: after the four steps
        // hero 141 has become 142.
        var sleeper = Heroes(1, 141)[0];
        for (var step = 1; step <= 4; step++)
            Done($"awakening {step}", (ok, no) => Game.Req_UnitUltimateUp(ok, no, sleeper));
        Assert.Equal(142, Account.FindUnitData(sleeper)!.unitTableID);
        var sent = Heroes(3, 151);
        Done<UnitMeltRes>("sending heroes away", (ok, no) => Game.Req_UnitMeltReq(ok, no, sent));
        Done<UnitHatchRes>("scouting", (ok, no) => Game.Req_UnitHatchReq(ok, no));

        // Declared outside because the granted change fills them in; the server picks the numbers
        // when it adds the orbs.
        long orb = 0,
            other = 0;
        Grant(call =>
        {
            orb = call.Gifts.AddOrb(1015).OrbNo;
            other = call.Gifts.AddOrb(2015).OrbNo;
        });
        Done<EquipOrbRes>("wearing an orb", (ok, no) => Game.Req_EquipOrbReq(ok, no, target, orb, 0));
        for (var n = 0; n < 5; n++)
            Done<EnchantOrbRes>("building up an orb", (ok, no) => Game.Req_EnchantOrbReq(ok, no, orb));
        // The option steps below work on Option_1, so building up goes on until the ability at
        // index 1 is filled. If the five rounds above have already filled it, this loop doesn't
        // run.
        while (Account.FindOrbData(orb)!.itemAddAbilityID[1] == 0)
            Done<EnchantOrbRes>("building up an orb", (ok, no) => Game.Req_EnchantOrbReq(ok, no, orb));
        Done<ChangeOrbOptionRes>(
            "another option",
            (ok, no) => Game.Req_OrbOptionChange(ok, no, orb, Items.OptionTicket, eOrbOptionSlot.Option_1)
        );
        // The same request with 0 in place of the ticket's item id, which makes it the ruby way.
        Done<ChangeOrbOptionRes>(
            "another option for rubies",
            (ok, no) => Game.Req_OrbOptionChange(ok, no, orb, 0, eOrbOptionSlot.Option_1)
        );
        // Goes into place 0, where the first orb still sits. Numbers shows the wearer of both
        // orbs, so the one pushed out is checked too.
        Done<EquipOrbRes>("changing the orb", (ok, no) => Game.Req_EquipOrbReq(ok, no, target, other, 0));
        Done<UnequipOrbRes>("taking the orb off", (ok, no) => Game.Req_UnequipOrbReq(ok, no, other));
        // The orb has just been taken off, so it is sold while nobody wears it.
        Done("selling an orb", (ok, no) => Game.Req_ItemSellReq(ok, no, EServerSellItemType.Orb, [other]));
        var model = Heroes(1, 701)[0];
        var worn = 0L;
        var costume = 0L;
        Grant(call =>
        {
            worn = call.Gifts.AddOrb(1015).OrbNo;
            call.Gifts.Give(eTableType.ITEM, call.Tables.GetCostumeInfoTableList().Find(row => row.id == 707)!.item_id, 1);
            // Give isn't asked for the costume's number; the costume just added is read as the
            // last in the account's list.
            costume = call.Info._listCostumeInfo[^1].CostumeNo;
        });
        Done<EquipOrbRes>("another orb", (ok, no) => Game.Req_EquipOrbReq(ok, no, model, worn, 0));
        Done<CostumeEquipRes>("a costume", (ok, no) => Game.RequestCostumeEquip(ok, no, model, costume, 0));
        // The hero used up here wears an orb and a costume, so both sides have to settle what
        // becomes of them.
        Done<ReinForceUnitRes>("training with a dressed hero", (ok, no) => Game.REQ_ReinForceUnit(ok, no, target, [model]));
        // The orb goes with its wearer and doesn't return to the bag.
        Assert.Null(Account.FindOrbData(worn));

        // A hero who waits in a guild raid's team may go.
        var sold = Heroes(2, 701);
        // The first entry leaves TeamSlot at its default 0, so the target stands in place 0 and
        // the hero to be sold in place 1.
        Done(
            "a raid's team",
            (ok, no) =>
                Game.REQ_UpdateTeamInfo(
                    ok,
                    no,
                    [
                        new() { TeamType = (byte)eTeamType.RAID_1, UnitNo = target },
                        new()
                        {
                            TeamType = (byte)eTeamType.RAID_1,
                            TeamSlot = 1,
                            UnitNo = sold[0],
                        },
                    ],
                    eTeamType.RAID_1
                )
        );
        // One of the two is still in the raid's team. Numbers lists the teams' heroes, so a place
        // cleared on one side alone would show up.
        Done("selling heroes", (ok, no) => Game.Req_ItemSellReq(ok, no, EServerSellItemType.Unit, sold));
        var swapped = Heroes(3, 141);
        Done<UnitMixRes>("an exchange", (ok, no) => Game.Req_UnitMixReq(ok, no, 4, swapped));
        // The title is written straight into the account; the reload in Grant then brings it into
        // titleDatas, where the next line picks it up.
        Grant(call => call.Info._listAcquiredTitle.Add(call.Tables.GetUnitTitleTableList()[0].id));
        var title = Account.titleDatas.Keys.First();
        Done<EquipUnitTitleRes>("a title", (ok, no) => Game.Req_EquipUnitTitleReq(ok, no, target, title));
        // The title is still on the target, so this step moves it. Both heroes' lines carry their
        // title and are compared.
        Done<EquipUnitTitleRes>("the title for another", (ok, no) => Game.Req_EquipUnitTitleReq(ok, no, sleeper, title));
        Done<UnEquipUnitTitleRes>("no title", (ok, no) => Game.Req_UnEquipUnitTitleReq(ok, no, sleeper, title));
        // The answer is a plain number, which Ask hands over as an object; hence T is int here and
        // in the next step.
        Done<int>("joining crystals", (ok, no) => Game.Req_CombineCrysTalReq(ok, no, 3));
        Done<int>("parting crystals", (ok, no) => Game.RequestDecompositionCrystal(ok, no, 4));
    }

    [Fact]
    public void Expeditions_and_friends_agree()
    {
        LogIn();
        Grant(call =>
        {
            call.Info.Gold = 1_000_000;
            call.Info.FreeRuby = 10_000;
            call.Info.Exp = 5000;
        });

        Done<AttendanceInfoRes>("attendance", (ok, no) => Game.Req_AttendanceInfoReq(ok, no));
        Done("the mailbox", (ok, no) => Game.Res_LoadMailListReq(ok, no));
        // Without mail the steps that follow would pass without testing anything.
        Assert.NotEmpty(Account.netMailData);
        Done<ReceiveAlotMailRes>("taking all mail", (ok, no) => Game.AllMailReceiveRequest(ok, no, eMail.OTHERS));
        // Takes what is left one by one. An empty mailbox yields key 0, which ends the loop; a
        // mail that was taken has to leave netMailData, or it would be asked for again.
        while (Account.netMailData.Keys.FirstOrDefault() is > 0 and var mail)
            Done<ReceiveMailRes>("taking a mail", (ok, no) => Game.Req_ReceiveMailReq(ok, no, mail));

        Done<ShopGoodsRes>("the shop", (ok, no) => Game.RequestStoreInfo(ok, no, eShopCateType.NORMAL));
        Done<ShopGoodsBuyResultRes>(
            "buying",
            (ok, no) => Game.RequestCashStorePurchase(ok, no, 20, null),
            bought =>
            {
                // The answer carries the account's balances and hero places after the purchase.
                // Numbers counts both, so both are taken over before the comparison.
                Pay(bought.UserBase.Gold, bought.UserBase.Ruby, bought.UserBase.FreeRuby, bought.UserBase.HonorPoint);
                Account.unitInvenMaxCount = bought.UserBase.UnitSlotMaxCount;
            }
        );
        var shop = Done<TimeShopGoodsRes>("the pedlar", (ok, no) => Game.RequestTimeStoreProduct(ok, no)).TimeShop[0];
        // The pedlar's answers name their balances differently; this brings them to Pay for both
        // steps below.
        void Paid(TimeShopBalanceRes paid) =>
            Pay(paid.BalanceGold, paid.BalanceRuby, paid.BalanceFreeRuby, paid.BalanceHornorPoint);
        Done<TimeShopSlotOpenRes>(
            "another place at the pedlar's",
            (ok, no) => Game.RequestTimeStoreLockSlotOpen(ok, no, shop.TimeShopId),
            Paid
        );
        Done<TimeShopRenewalRes>(
            "other goods at the pedlar's",
            (ok, no) => Game.RequestTimeStoreRefresh(ok, no, shop.TimeShopId),
            Paid
        );

        // One finished goal whose reward is still open. ToList settles the id now, before the
        // request changes the progress that the query reads.
        var ready = Player
            .achieveManager.progressIDToInfo.Values.Where(goal =>
                goal.progressType == (byte)eAchieveType.ACHIEVE_TYPE_READY_REWARD
            )
            .Select(goal => goal.achieveId)
            .Take(1)
            .ToList();
        Assert.NotEmpty(ready);
        Done<AchieveRewardRes>("an achievement's reward", (ok, no) => Game.Req_AchieveReward(ready, ok, no));

        Done("the friends", (ok, no) => Game.Req_FriendListReq(ok, no));
        var stranger = Done<FriendSearchRes>("strangers", (ok, no) => Game.Req_FriendSearchReq(ok, no)).RecommendUser[0].UserNo;
        Done("an invitation", (ok, no) => Game.Req_FriendInviteReq(ok, no, stranger, eFriend.INGAME));
        Assert.NotNull(Player.friendDataManage.FindFriendUserNo(stranger));

        // Neighbours say yes after a while.
        Server.Game.Run(() =>
            new Call(Server.Game, Server.Game.Store.FindAccount(NetGlobalData.Suid)!).Get<Friendships>().Find(stranger)!.nState =
                eFriendState.FRIEND
        );
        Done("a gift", (ok, no) => Game.Req_FriendSendPointReq(ok, no, stranger));
        Done("a goodbye", (ok, no) => Game.Req_FriendRemoveReq(ok, no, stranger));
        Assert.Null(Player.friendDataManage.FindFriendUserNo(stranger));

        Done<GuildCreateRes>(
            "founding a guild",
            (ok, no) => Game.Req_GuildCreate(ok, no, true, 1, [11, 1], "We light the way", "Lamps"),
            founded =>
            {
                // The next step reads the guild's number from the account.
                Account.guildNo = founded.Guild.GuildNo;
                Pay(founded.UserBase.Gold, founded.UserBase.Ruby, founded.UserBase.FreeRuby, founded.UserBase.HonorPoint);
            }
        );
        Done<GuildCheckAttendanceRes>(
            "the guild's attendance",
            (ok, no) => Game.Req_GuildCheckAttendance(ok, no, Account.guildNo)
        );

        // The starting heroes; material units can't fight.
        foreach (var type in (eTeamType[])[eTeamType.PVP, eTeamType.PVP_DEFENSE])
        {
            // The three lowest unit numbers, put in places 0 to 2 by their index. The same heroes
            // serve in both teams.
            var team = Account
                .unitDatas.Keys.Order()
                .Take(3)
                .Select(
                    (hero, slot) =>
                        new _TEAM_INFO
                        {
                            TeamType = (byte)type,
                            TeamSlot = (byte)slot,
                            UnitNo = hero,
                        }
                );
            Done($"the team {type}", (ok, no) => Game.REQ_UpdateTeamInfo(ok, no, [.. team], type));
        }
        var rival = Done<PvpUserRes>("the rivals", (ok, no) => Game.Req_PvpUserReq(ok, _ => no())).MatchList[0];
        // The match request is given just the team's type, so the rival has to be set on the
        // player beforehand.
        Player.PvpTargetVersusUserNo = rival.UserNo;
        Player.PvpTargetVersusUserIsBot = rival.IsBot;
        Done<PvpMatchRes>("a match", (ok, no) => Game.Req_PvpMatchReq(ok, _ => no(), eTeamType.PVP));
        var result = Done<PvpResultRes>("a victory", (ok, no) => Game.Req_PvpResultReq(ok, _ => no(), true));
        Assert.Equal((result.score, 1), (Account.pvpData.pvpScore, Account.pvpData.winCount));
    }

    /// <summary>
    /// Enters a stage and builds the battle data that the scene would build. Success has no answer
    /// here, so true is passed on by hand; a refusal gives "refused" and fails the comparison with
    /// true.
    /// </summary>
    static void Enter(int stage)
    {
        Assert.Equal(
            true,
            Ask((ok, no) => Game.Req_StageEnterReq(() => ok(true), _ => no(), stage, ESceneModeType.Scene_InGameStage))
        );
        Agree("entering a stage");
        // Done after the server has agreed, so a refused entry leaves no battle data behind.
        Player.playerSceneData.firstStageSceneTableID = stage;
        UInGamePlayerData.CreateInGameDatas();
    }

    [Fact]
    public void Battles_agree()
    {
        const int stage = 10011;
        LogIn();
        Grant(call => call.Info.FreeRuby = 1000);

        Enter(stage);
        Done("a revival", (ok, no) => Game.Req_StageRevival(ok, no, stage));
        Done<StageClearRes>("a defeat", (ok, no) => Game.Req_StageClearReq(ok, no, 0, false));

        // A defeat has ended the first visit, so the stage is entered again before it can be won.
        Enter(stage);
        var battle = UInGamePlayerData.instance!;
        battle.playTime = 60;
        // The client claims 60 seconds of play, so the server's entry time is moved back one
        // minute to match. Otherwise the stage would have been entered a moment ago.
        Grant(call => call.Get<StageProgress>().Entered -= TimeSpan.FromMinutes(1));
        // Marks the scenes linked to the stage as cleared, as playing through them would.
        battle.clearSceneIDs.AddRange(UTable_StageScene.GetLinkSceneIDs(stage));
        var won = Done<StageClearRes>("a victory", (ok, no) => Game.Req_StageClearReq(ok, no, 7, true));
        Assert.Equal(3, won.nGetStarCount);
        Assert.Equal(stage, Player.playerSceneData.GetStageClearID(10000));
        // Comes after the victory with three stars that was just recorded.
        Done<StageAutoClearRes>("a victory at once", (ok, no) => Game.Req_StageAutoClear(ok, no, stage));

        Grant(call => call.Info.StagePoint = 100);
        Done<SecretStageOpenRes>("a secret stage", (ok, no) => Game.Req_SecretStageOpenReq(ok, no, 0, 0));

        List<_TEAM_INFO> team =
        [
            .. Account
                .unitDatas.Keys.Order()
                .Take(3)
                .Select(
                    (hero, slot) =>
                        new _TEAM_INFO
                        {
                            TeamType = (byte)eTeamType.DRAGON_RAID_1,
                            TeamSlot = (byte)slot,
                            UnitNo = hero,
                        }
                ),
        ];
        Done("a team for the raid", (ok, no) => Game.REQ_UpdateTeamInfo(ok, no, team, eTeamType.DRAGON_RAID_1));
        var boss = Done<StageWorldMapRes>("the map", (ok, no) => Game.RequestWorldMapInfo(ok, _ => no())).OpenDragon.Id;
        // Before the week ends, the season is counted and no boss is open.
        if (boss == 0)
            return;
        // Asked directly, since success brings no answer to check by type; that is why Agree is
        // called by hand below.
        Assert.Equal(true, Ask((ok, no) => Game.Req_StageDragonRaidStartReq(() => ok(true), _ => no(), boss)));
        Agree("a raid's start");
        // The request for the raid's end takes no boss, so the running one is set here first.
        Player.playerSceneData.firstStageSceneTableID = boss;
        Done<StageDragonRaidEndRes>("a raid's end", (ok, no) => Game.Req_StageDragonRaidEndReq(ok, no));
    }
}
