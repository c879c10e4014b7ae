/*
 * Writes what the server's answers bring into the player's account: wallet, heroes, orbs, teams,
 * tutorials, boosts, friends and mail. Small steps such as Purse, Goals, EventMoney and Replace
 * each change one thing, and the larger handlers are put together from them. Handlers that take
 * just the answer apply its changes, while those that also take the code and the OpenRequest
 * choose between success and refusal themselves and run the caller's callback. Almost all state
 * lies in the shared Player object, so the order of steps matters wherever a callback or a report
 * reads it.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>What answers change in the account.</summary>
static partial class Answers
{
    /// <summary>
    /// Values of BlockType that LoggedIn tells apart: the first is looked for in a successful
    /// login, the second in a refused one.
    /// </summary>
    const int ChatBlock = 1,
        AccountBlock = 2;

    // --- single steps ---

    static void Purse(EWalletType kind, int amount) => Player.playerWallet.SetUserResource(kind, amount);

    /// <summary>
    /// Bought and free rubies are two amounts under the one wallet kind Cash, so both have to be
    /// handed over together.
    /// </summary>
    static void Rubies(int bought, int free) => Player.playerWallet.SetUserResource(EWalletType.Cash, bought, free);

    /// <summary>
    /// For answers after which some heroes may be gone: besides setting gold and heroes, it clears
    /// what still refers to a hero that the account no longer has.
    /// </summary>
    static void GoldAndHeroes(int gold, List<_UNIT_INFO> heroes)
    {
        Purse(EWalletType.Gold, gold);
        var account = Player.netPlayerData;
        // Must come before the two clean-ups below, because they look up each wearer in unitDatas.
        // The orbs to drop are gathered with ToList first, so that orbDatas isn't changed while it
        // is being read.
        account.SetUserUnitData(heroes);
        // Heroes take along the orbs that they wear, but not their costumes.
        foreach (
            var orb in account
                .orbDatas.Values.Where(orb => orb.useUnitNo != 0 && !account.unitDatas.ContainsKey(orb.useUnitNo))
                .ToList()
        )
            account.orbDatas.Remove(orb.itemNo);
        // Costumes stay in the account and merely lose their wearer; 0 stands for nobody. One that
        // nobody wears may pass the test as well, and simply stays at 0.
        foreach (var costume in account.costumeDatas.Values)
            if (!account.unitDatas.ContainsKey(costume.useUnitNo))
                costume.useUnitNo = 0;
    }

    static void GoldAndOrb(int gold, _ORB_INFO orb)
    {
        Purse(EWalletType.Gold, gold);
        Player.WebClientMode_UpdateOrbInfo(orb);
    }

    static void GoldAndCrystals(int gold, List<_CRYSTAL_INFO> crystals)
    {
        Player.WebClientMode_SetPlayerCrystal(crystals);
        Purse(EWalletType.Gold, gold);
    }

    /// <summary>
    /// An empty list means that no goal has changed, and the manager isn't called.
    /// </summary>
    static void Goals(List<_ACHIEVE_INFO> changed)
    {
        if (changed.Count > 0)
            Player.achieveManager.OnChangeAchieveInfo(changed);
    }

    /// <summary>Holds achievement notices back; the screen releases them after it has shown its own result.</summary>
    static void QuietGoals(List<_ACHIEVE_INFO> changed)
    {
        // Set before Goals runs, since the notices to be held back would arise from that call.
        Player.achieveManager.isDisableNotice = true;
        Goals(changed);
    }

    /// <summary>
    /// Null for complete leaves the notice flag as it is, for answers that say nothing about it;
    /// true and false both overwrite it.
    /// </summary>
    static void HeroBook(List<int> categories, bool? complete = null)
    {
        Player.AddAchieveHeroBookUnitCategoryIDList(categories);
        if (complete is { } is_)
            Player.isNoticeCollectHeroBook = is_;
    }

    static void EventMoney(_COLLECT_ITEM_INFO money)
    {
        // Id 0 marks an answer without event money. Passing it on would update an entry for an
        // item 0.
        if (money.Id != 0)
            Player.WebClientMode_UpdateCollectItemInfo(money);
    }

    /// <summary>For an answer that tells what was won, but not the new total.</summary>
    static void EventMoneyWon(_REWARD_ITEM won)
    {
        const int money = (int)UGameDefine.EItemID.OperationEventMoney;
        // The new total is worked out from what the account holds: with 120 held and 30 won, 150
        // is stored. Other items are left alone, so the reward can be passed in without a check.
        if (won.ItemID == money)
            EventMoney(new(money, Player.netPlayerData.GetCollectItemInfoCount(money) + won.ItemQty, eItemType.EVENT_MONEY));
    }

    /// <summary>
    /// The ids are copied into the account's existing list, which Replace empties first. Pass a
    /// separate list: handing over unitMaxLevelUnitNoList itself would leave nothing to copy. The
    /// rewards list is kept as it is, not copied, so the caller should not change it afterwards.
    /// </summary>
    static void TopLevelReached(List<long> heroes, List<_OBTAIN_ITEM> rewards)
    {
        var account = Player.netPlayerData;
        Replace(account.unitMaxLevelUnitNoList, heroes);
        account.unitMaxLevelRewards = rewards;
        account.isUnitMaxLevel = true;
    }

    static void AllowManyFingers() => UGameStatices.UiCameraMulitTouch(true);

    // --- login and account ---

    static void LoggedIn(LogInRes r, ResultCode code, OpenRequest request)
    {
        // These three lines run for a refused login too. Clearing the list lets TutorialSaved
        // report the start of each tutorial again after this login.
        Player.startedTutorialIDList.Clear();
        Player.netPlayerData.userNo = r.UserNo;
        Player.netPlayerData.userNick = r.UserName;
        if (Answer.IsGood(code))
        {
            // An empty text means that no chat block applies. A block of another kind in a
            // successful answer also ends up here as empty.
            Player.netPlayerData.blockChatEndTime = r.UserBlock is { BlockType: ChatBlock } block ? $"{block.EndDateTime}" : "";
            Player.SetNowTimeDistance(r.KestrinDateTime, r.Timezone);
            request.Succeed((int)code);
        }
        else if (code == ResultCode.eBLOCK_USER && r.UserBlock is { BlockType: AccountBlock } block)
        {
            // A blocked account is explained by this dialog alone, with the end of the block down
            // to the minute; neither callback of the request runs. The same code without an
            // account block in the answer goes to Fail instead.
            var end = block.EndDateTime;
            var text = string.Format(
                Tables.GetGameStringTableText(TextKey.Error_BlockUser),
                end.Year,
                end.Month,
                end.Day,
                end.Hour,
                end.Minute
            );
            UISystemDialog.ShowPopupDialog_One(TextKey.Str_Notice, text, TextKey.Confirm, null);
        }
        else
            request.Fail(code);
        UClientGameDataUtil.clientData.lobbyPackageShowCount = 0;
        // The last game's friend list went with it, however lately it was asked for.
        UClientGameDataUtil.clientData.buddyCheckTime = "";
        // Saving comes last so that both resets above are written with it, whichever branch was
        // taken.
        UClientGameDataUtil.SaveClientData();
    }

    static void AccountLoaded(LoadUserInfoRes r)
    {
        // The same answer serves for the player's own account and for a friend's. A number other
        // than the signed-in one must turn off here, or the friend's data would overwrite the
        // player's account.
        if (r._userInfo.UserNo != NetGlobalData.Suid)
        {
            Player.WebClientMode_EnterFriendInfoSetting(r);
            return;
        }
        // What the player changed before this sign-in counts no longer.
        Player.netPlayerData.InitSpecialTeam();
        Player.WebClientMode_PlayerInfoSetting(r._userInfo);
        Player.netPlayerData.specialTeamsSince = Player.GetServerTime();
        Player.netPlayerData.isHasSpecialMail = r.specialMailPossession;
        Player.netPlayerData.currStageTeamType = (ETeamArray)UClientGameDataUtil.clientData.stageTeamType;
        Player.rePayFlag = r.rePayFlag;
    }

    static void TeamSaved(UpdateTeamInfoRes r)
    {
        // The server has the team now, so its mark for sending is taken off; a type without team
        // data is passed over.
        Player.netPlayerData.FindTeamData(r.teamType)?.IsUnsent = false;
        Player.netPlayerData.SetUserTeamSetting(r.updatedTeam);
        // The first place holds the leader. An empty team, or one whose first place has UnitNo 0,
        // leaves the last played leader unchanged, as do team types above STAGE_6.
        if (r.teamType <= eTeamType.STAGE_6 && r.updatedTeam.FirstOrDefault() is { UnitNo: not 0 } leader)
            Player.netPlayerData.SetUserLastPlayLeaderUnit(leader.UnitNo);
    }

    /// <summary>The event log keeps who defends: id, grade and level of four heroes, with their strengths.</summary>
    static void LogDefenceTeam(eTeamType type)
    {
        // The team is chosen by type: PVP_DEFENSE has its own, and the numbers 31 to 35, both
        // included, are looked up by type. Other types give null and nothing is logged, so callers
        // may pass the type of whatever team was saved.
        var account = Player.netPlayerData;
        var team =
            type == eTeamType.PVP_DEFENSE ? account.pvpDefenseTeamData
            : type is >= (eTeamType)31 and <= (eTeamType)35 ? account.GetSpecialPVPDefenseTeam(type)
            : null;
        if (team == null)
            return;

        var report = new TeamReport(team);
        KestrinLogAPI.DefenceTeamSetting(
            report.Info,
            report.Attack,
            report.Health,
            report.Armor,
            report.BattleType,
            Player.selectPVPTacticsIDOnlyLog,
            report.TypeBuff
        );
    }

    /// <summary>
    /// Takes null because callers pass the result of a Find, which is null when the answer lacks
    /// that kind. The wallet then keeps its old value.
    /// </summary>
    static void Stamina(_STAMINA_INFO? info)
    {
        if (info != null)
            Player.playerWallet.SetStamina(info);
    }

    static void HeroesSynchronised(SyncUnitRes r)
    {
        r.StaminaInfo.ForEach(Stamina);
        Player.netPlayerData.SetChangeUserUnitData(r.UnitInfo);
    }

    static void HeroesLocked(UnitBlackListRes r)
    {
        // The answer carries the whole list, so both sets are emptied first. One entry may name a
        // hero, an item or both, and 0 means that the part is absent.
        Player.lockUnitTableData.Clear();
        Player.lockItemTableData.Clear();
        foreach (var locked in r.UnitBlackList)
        {
            if (locked.BlackListUnitId != 0)
                Player.lockUnitTableData.Add(locked.BlackListUnitId);
            if (locked.BlackListItemId != 0)
                Player.lockItemTableData.Add(locked.BlackListItemId);
        }
    }

    static void TutorialSaved(TutorialUpdateRes r, OpenRequest request)
    {
        // Tutorial and step are read from the request that was sent. A request of another type
        // changes nothing.
        if (request.Message is not TutorialUpdateReq { nTutorialId: var saveTutorialID, nTutorialStep: var saveTutorialStepId })
            return;
        // The start is logged at the first saved step of a tutorial since login; later steps find
        // the id in the list. A tutorial without a condition entry is remembered but not logged.
        if (!Player.startedTutorialIDList.Contains(saveTutorialID))
        {
            Player.startedTutorialIDList.Add(saveTutorialID);
            if (Tables.GetTutorialConditionTable(saveTutorialID) != null)
                KestrinLogAPI.TutorialStart(
                    Player.serverUtcNow,
                    saveTutorialID,
                    string.Join(',', r.listItem.Select(item => $"{(int)item.tableType}-{item.nItemId}-{item.nItemQty}"))
                );
        }
        // A step counts as saved here when the caller waits for the success; steps 0 and -1 are
        // left out.
        if (request.Success != null && saveTutorialStepId is not (0 or -1))
            Player.savedTutorialStepIdList.Add(saveTutorialStepId);
    }

    static void BoostsChanged(BoostRes r)
    {
        Replace(Player.stageEventList, r.ActiveStageEvent);
        Replace(Player.worldEventList, r.ActiveWorldEvent);
        Replace(Player.buffNationList, r.ActiveBuffNation);
        Replace(Player.guildBonusList, r.ActiveGuildBonus);
        Replace(Player.boostList, r.ActiveBoost);
        Player.operationEvent = r.ActiveOperationEvent;
        Player.BoostsDay = Growth.DailyEvents.ServerDay;
    }

    /// <summary>
    /// Changes the list in place, so whoever holds it sees the new content. The content must not be
    /// read from the same list, which is already empty when it is copied.
    /// </summary>
    static void Replace<T>(List<T> list, IEnumerable<T> content)
    {
        list.Clear();
        list.AddRange(content);
    }

    // --- friends and mail ---

    static void FriendsLoaded(FriendListRes r, ResultCode code, OpenRequest request)
    {
        // Both outcomes end in Succeed with the answer. A refusal shows its dialog and leaves an
        // empty friend list, so the callback must not take its call as proof that friends were
        // loaded.
        if (Answer.IsGood(code))
        {
            Player.netPlayerData.SetFaceBookInviteAchievementList(r.ActiveExAcheive);
            Player.friendDataManage.SettingFriendList(r.Friends);
            Goals(r.ActiveAcheive);
        }
        else
        {
            Answer.ShowRefusal(code);
            Player.friendDataManage.SettingFriendList([]);
        }
        request.Succeed(r);
    }

    static void FriendOrbsLoaded(LoadUnitOrbInfoRes r)
    {
        // The orbs belong to the friend whose hero was chosen to join. If that friend is no longer
        // in the list, the answer is dropped.
        if (Player.friendDataManage.FindFriendUserNo(Player.joinFriendUnitData.friendUserNo) is not { } friend)
            return;
        friend.orbDatas.Clear();
        foreach (var info in r.listOrbInfo)
        {
            var orb = new UNetworkOrbData(info);
            friend.orbDatas[info.OrbNo] = orb;
            var slot = (int)orb.obSlotType;
            // Each orb is kept, but it is put on a hero just when its wearer is known and the slot
            // fits: with four places, slot 3 is filled and slot 4 passed over.
            if (friend.FindUnitData(orb.useUnitNo) is { } hero && slot < hero.EquipOrb.Length)
                hero.EquipOrb[slot] = orb.itemNo;
        }
    }

    static void MailReceived(ReceiveMailRes r)
    {
        GuildPointsCame(r.listObtainItem.Select(item => (item.ItemId, item.ItemQty)));
        Player.WebClientMode_PlayerInfoSetting(r.userInfo);
        Player.netPlayerData.DeleteMail(r.receiveMailNo);
    }

    /// <summary>
    /// The guild keeps its members' points, and gains by some of them itself: its open screen asks for them. The raid's screen
    /// shows only the member's own.
    /// </summary>
    static void GuildPointsCame(IEnumerable<(int Item, int Count)> gifts)
    {
        // An item missing from the table counts as type 0. Points from several gifts add up, 100
        // and 50 to 150, and a kind that didn't come gives an empty group with the sum 0.
        var points = gifts.ToLookup(gift => (eItemType)(Tables.GetItemTable(gift.Item)?.type ?? 0), gift => gift.Count);
        Player.playerSceneData.ingameStartGuildIndividualPoint += points[eItemType.GUILD_MEMBER_POINT].Sum();
        if (points.Contains(eItemType.GUILD_MEMBER_POINT) || points.Contains(eItemType.DOMINION_POIONT))
            World.Find<Guild.GuildMainCtrl>()?.CatchUp();
    }

    static void AllMailReceived(ReceiveAlotMailRes r)
    {
        // The answer names the items received, so the mails are found by their item. They must be
        // gathered before DeleteMail, as the log and the guild points both need them.
        var items = r.obtainItem.Values.Select(item => item.ItemId).ToHashSet();
        var mails = Player.netPlayerData.netMailData.Values.Where(mail => items.Contains(mail.mailItemID)).ToList();
        // Has to run before the account is set, because it reads the old amounts from there for
        // comparison.
        LogMails(r, mails);
        GuildPointsCame(mails.Select(mail => (mail.mailItemID, mail.mailItemCount)));
        Player.WebClientMode_PlayerInfoSetting(r.userInfo);
        Player.netPlayerData.DeleteMail(r.mail);
    }

    /// <summary>Every mail is noted with the change of the whole receipt, since the server settles all of them at once.</summary>
    static void LogMails(ReceiveAlotMailRes r, List<UNetworkMailData> mails)
    {
        var had = MailReport.Amounts();
        var info = r.userInfo;
        var tickets = mails.Where(mail => mail.mailItemID == (int)EItemID.OrbOptionChangeTicket).Sum(mail => mail.mailItemCount);
        var league = info._listStaminaInfo.Find(stamina => stamina.StaminaType == eStaminaType.SpecialPvp)?.Qty;
        // Must keep the order of MailReport.Amounts, as the two arrays are compared place by
        // place. The tickets, at index 10, are added up from the mails: 5 held and two mails with
        // 3 each give 11. The league stamina is null if the answer has none.
        int?[] has =
        [
            info.StageStamina,
            info.PvpStamina,
            info.TowerStamina,
            info.Gold,
            info.Ruby + info.FreeRuby,
            info.HonorPoint,
            info.FriendshipPoint,
            league,
            info.SummonPoint,
            info.DragonCrystal,
            had[10] + tickets,
        ];
        foreach (var mail in mails)
            MailReport.Write(mail, had, has);
        AccountReports.Rubies();
    }
}
