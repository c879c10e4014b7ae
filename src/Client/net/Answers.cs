/*
 * Maps the packet kind of each listed server answer to an Answer object, in one table built when
 * the class is initialised. An entry's lambdas don't run at that time: they run when such an
 * answer is handled, and copy what it brings, such as balances, heroes, orbs or friends, into the
 * shared Player state. The first step of an On entry comes before the requesting screen's callback
 * and the second after it, so the screen already sees the new account. A refused handler returns
 * true when it has dealt with the refusal itself and false to leave it to the usual dialog. An Own
 * entry decides about the outcome itself and has to settle the request, as the guild information
 * entry does through Succeed or Refuse.
 */
using Kestrin.Data;
using static Kestrin.Client.Answer;
using static Kestrin.Data.ResultCode;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>
/// Every answer of the game server: what it changes in the account before and after the callback, and which refusals show no
/// dialog. Longer handlers stand in Answers.*.cs.
/// </summary>
static partial class Answers
{
    /// <summary>
    /// Must stay above All: static fields are initialised in the order of the text, and the table
    /// reads this one while it is being built. Further down it would still be null there, and
    /// spreading it into the list for PvpMatchRes would throw and make the whole class unusable.
    /// That entry adds one code to these two and so keeps three refusals without a dialog, while
    /// PvpFriendMatchRes names just the opponent code.
    /// </summary>
    static readonly ResultCode[] VersusCodes = [ePVP_SEASON_CALCULATE_TIME, eINVALID_PVP_OPPONENT_USER];

    /// <summary>
    /// The key is the packet kind that the Answer reports, so a kind may be listed once:
    /// ToDictionary throws on a second entry, and since this happens in a static initialiser, the
    /// first use of the class fails, not just that answer. The order of the entries has no effect
    /// on the lookup. The cast to Answer[] is needed because a bare collection expression has no
    /// type on which ToDictionary could be called.
    /// </summary>
    public static readonly Dictionary<Packet, Answer> All = (
        (Answer[])
            [
                // Login and account
                Own<LogInRes>(LoggedIn),
                On<ChannelSyncUserDataRes>(r => HVSDKController.Instance.Meet(r), quiet: true),
                On<LoadUserInfoRes>(AccountLoaded, refused: ToLogin),
                On<VisitUserInfoRes>(r => Player.SetVisitUserInfo(r.VisitUser)),
                On<TutorialListRes>(
                    r => Player.SetTutorialDataFromServer(r.TutorialId),
                    hands: r => r.TutorialId.Count,
                    refused: ToLogin
                ),
                On<UpdateTeamInfoRes>(TeamSaved, r => LogDefenceTeam(r.teamType)),
                On<SyncUnitRes>(HeroesSynchronised),
                On<KestrinTimeSyncRes>(r => Player.SetNowTimeDistance(r.KestrinDateTime, r.Timezone)),
                On<UnitBlackListRes>(HeroesLocked),
                On<ClientLogRes>(quiet: true),
                On<SynchronizeChannelInfoRes>(quiet: true),
                On<ReTransmissionRes>(quiet: true),
                On<TutorialUpdateRes>(applyAsked: TutorialSaved),
                On<BoostRes>(BoostsChanged),
                On<OperationEventRes>(r => Player.operationEvent = r.ActiveOperationEvent, quiet: true),
                Just<LoadSelectingPacketRes>(),
                Just<TimeShopNextRenewalTimeRes>(),
                Just<AlarmSummonTicktRes>(),
                Just<JarvisListRes>(),
                Just<JarvisUserInfoRes>(),
                // Stages
                Just<StageRankRes>(),
                Just<StageWorldMapRes>(),
                On<DynamicStageRes>(StagesOpened),
                Own<StageEnterRes>(StageEntered),
                Own<StageClearRes>(StageCleared),
                On<StageAutoClearRes>(r => AccountTrained(r.userInfo), r => Goals(r.listAchieveInfo)),
                Own<StageRevivalRes>(Revived),
                On<SecretStageOpenRes>(SecretStageOpened, r => Goals(r.listAchieveInfo)),
                On<DynamicStageClearResetRes>(r =>
                {
                    // The stage list and the ruby balance come in the same answer and are both
                    // entered in the first step, so a screen that redraws in its callback shows
                    // the reset stages together with the new balance.
                    Player.playerSceneData.SetOpenWeekStageList(r.DynamicStage);
                    Rubies(r.RubyQty, r.FreeRubyQty);
                }),
                Just<FriendClearUnlimitTowerRes>(),
                Just<StageRecordRankingRes>(),
                Just<StageRecordUseHistoryRes>(),
                Just<StageRecordRankingCommentRes>(),
                Just<RecommendTeamInfoRes>(),
                // Summons and growth
                On<SummonRes>(
                    r => Purse(EWalletType.Mileage, r.SummonPoint),
                    r =>
                    {
                        // Goals and hero book wait for the second step, so the requesting screen
                        // has had its callback by then. The mileage points are entered in the
                        // first step, because the screen may show them. A full hero inventory is
                        // listed as silent: it gets no dialog from here, and what the player sees
                        // is left to the failure callback.
                        QuietGoals(r.ActiveAchievement);
                        HeroBook(r.listUnitBookGradeAchieveUnitMaxLevelCateId, r.bUnitBookUnitAchieveComplete);
                    },
                    silent: [eUNIT_INVEN_FULL]
                ),
                On<SummonUnitPieceRes>(then: r =>
                    HeroBook(r.listUnitBookGradeAchieveUnitMaxLevelCateId, r.bUnitBookUnitAchieveComplete)
                ),
                Just<SummonListRes>(),
                Just<ChoiceSummonListRes>(),
                On<UseSummonPointRes>(r => Purse(EWalletType.Mileage, r.SummonPoint)),
                On<ReinForceUnitRes>(
                    r =>
                    {
                        // Gold and heroes are entered before the reward is looked at, so
                        // TopLevelReached works on an account in which the strengthened hero
                        // already has its new values.
                        GoldAndHeroes(r.nGold, r.listUnitInfo);
                        // An item number of 0 means that the answer brings no reward for reaching
                        // the top level, and the call is skipped. Otherwise the hero's number and
                        // the reward go in as two lists of one element each, because
                        // TopLevelReached takes lists.
                        if (r.unitMaxLevelReward.ItemId != 0)
                            TopLevelReached([r.nTargetUnitNo], [r.unitMaxLevelReward]);
                    },
                    r => QuietGoals(r.listAchieveInfo)
                ),
                On<SkillLevelUpRes>(r => GoldAndHeroes(r.nGold, r.listUnitInfo), r => Goals(r.listAchieveInfo)),
                On<UnitClassUpRes>(
                    r => GoldAndHeroes(r.nGold, r.listUnitInfo),
                    r =>
                    {
                        QuietGoals(r.listAchieveInfo);
                        // HeroBook takes a list of category ids, as the summon answers bring it. A
                        // class-up concerns one hero and brings one id, which is therefore
                        // wrapped. The completion flag is left out here, so its default applies;
                        // the ultimate upgrade below passes the flag from its answer.
                        HeroBook([r.nUnitBookGradeAchieveUnitMaxLevelCateId]);
                    }
                ),
                On<UnitUltimateUpRes>(
                    r =>
                    {
                        // Besides gold and heroes, this answer brings a crystal list. The wallet
                        // takes it in the same step, so that the callback doesn't find upgraded
                        // heroes next to the old crystals.
                        Player.playerWallet.ResetCrystal(r.listCrystalInfo);
                        GoldAndHeroes(r.nGold, r.listUnitInfo);
                    },
                    r =>
                    {
                        QuietGoals(r.listAchieveInfo);
                        HeroBook([r.nUnitBookGradeAchieveUnitMaxLevelCateId], r.bUnitBookUnitAchieveComplete);
                    }
                ),
                On<UnitLockRes>(r =>
                {
                    // A hero that isn't in the account gives null, the pattern doesn't match, and
                    // the lock state is dropped without an error. The state comes from the answer
                    // and isn't toggled locally, so applying the same answer twice leaves the same
                    // result.
                    if (Player.netPlayerData.FindUnitData(r.nUnitNo) is { } hero)
                        hero.SetLockUnit(r.bLock);
                }),
                On<UnitMeltRes>(r =>
                {
                    // The compose gauge of the answer is kept in the wallet as PioneerPoint. Here
                    // it lies inside UserWealth, next to the gold; the hatch answer below has it
                    // at its top level.
                    Purse(EWalletType.PioneerPoint, r.UserWealth.ComposeGauge);
                    GoldAndHeroes(r.UserWealth.Gold, r.UserUnitInfo);
                }),
                On<UnitHatchRes>(r =>
                {
                    Purse(EWalletType.PioneerPoint, r.ComposeGauge);
                    // Hatching brings no gold balance that is entered here, so the heroes are set
                    // directly and not through GoldAndHeroes, which would need one.
                    Player.netPlayerData.SetUserUnitData(r.UserUnitInfo);
                }),
                On<UnitMixRes>(r => GoldAndHeroes(r.UserWealth.Gold, r.UserUnitInfo)),
                On<ChangeUnitUltimateShowRes>(r => Player.WebClientMode_UpdateUnitUltimateShow(r.UnitNo, r.UltimateShow)),
                On<EquipUnitTitleRes>(r => Player.WebClientMode_UpdateUnitTitleItem(r.listUnitInfo)),
                On<UnEquipUnitTitleRes>(r => Player.WebClientMode_UnQuipTitleItem(r)),
                // Orbs, sale, crystals
                On<EnchantOrbRes>(r => GoldAndOrb(r.balanceGold, r.enchantOrb), r => Goals(r.listAchieveInfo)),
                On<EquipOrbRes>(
                    r =>
                    {
                        // A number of 0 means that no orb goes away. With 512, for instance, orb
                        // 512 is deleted first and then the equipped orb is updated; with 0 just
                        // the update takes place.
                        if (r.removeOrbNo != 0)
                            Player.netPlayerData.DeleteByOrbItemNo(r.removeOrbNo);
                        Player.WebClientMode_UpdateOrbInfo(r.equipOrb);
                    },
                    r => Goals(r.listAchieveInfo)
                ),
                On<UnequipOrbRes>(r => GoldAndOrb(r.balanceGold, r.unequipOrb)),
                Just<CheckNewOrbRes>(),
                On<ChangeOrbOptionRes>(
                    r =>
                    {
                        // The handler doesn't ask what the change was paid with. It enters both
                        // kinds of rubies, the dragon crystals and the tickets from the answer
                        // whichever of them was spent, and then the changed orb. A new way to pay
                        // needs its own line here, or its balance stays old until another answer
                        // brings it.
                        Rubies(r.UserWealth.Ruby, r.UserWealth.FreeRuby);
                        Purse(EWalletType.DragonCrystal, r.UserWealth.DragonCrystal);
                        Player.WebClientMode_UpdateCollectItemInfo(r.OrbOptionTicket);
                        Player.WebClientMode_UpdateOrbInfo(r.Orb);
                    },
                    r => Goals(r.Achieve)
                ),
                On<ItemSellRes>(r =>
                {
                    // One kind of answer serves the sale of heroes, orbs and costumes. The three
                    // lists are applied without a test of what was sold, so the handler doesn't
                    // depend on which screen made the request.
                    GoldAndHeroes(r.nBalanceGold, r.listUnitInfo);
                    Player.netPlayerData.SetUserOrbData(r.listOrbInfo);
                    Player.WebClientMode_UpdateCostumeInfo(r.listCostumeInfo);
                }),
                On<CombineCrystalRes>(r => GoldAndCrystals(r.balanceGold, r.listCrystal), hands: r => r.combineCrystalId),
                On<DismantleCrystalRes>(r => GoldAndCrystals(r.balanceGold, r.listCrystal), hands: r => r.dismantleCrystalId),
                // Mail, achievements, attendance
                On<LoadMailListRes>(r => Player.WebClientMode_SetUserMailList(r.mail)),
                On<ReceiveMailRes>(
                    MailReceived,
                    r =>
                    {
                        HeroBook([r.nUnitBookGradeAchieveUnitMaxLevelCateId], r.bUnitBookUnitAchieveComplete);
                        Goals(r.listAchieve);
                    }
                ),
                On<ReceiveAlotMailRes>(AllMailReceived, r => Goals(r.listAchieve)),
                On<AchieveListRes>(r => Player.WebClientMode_AchieveList(r.listAchieveInfo, r.nAchievePoint)),
                On<AchieveRewardRes>(
                    r =>
                    {
                        Player.WebClientMode_PlayerInfoSetting(r.userInfo);
                        // The goals are in the first step here, unlike in the mail entries above:
                        // they are handled right after the user information and before the
                        // callback, so the achievement screen can already read the new state when
                        // it is told.
                        Goals(r.listAchieveInfo);
                    },
                    surely: r => UGameProtocol.instance.ReportUnlocked(r)
                ),
                On<AchieveUpdateRes>(then: r => Goals(r.listAchieveInfo)),
                Just<ExAchieveRewardRes>(),
                Just<GuideAchieveRes>(),
                On<AttendanceInfoRes>(r =>
                {
                    // The time at which the answer is applied, not one that the server sent with
                    // the list. Both fields are set together, so the date tells how old the stored
                    // attendance list is.
                    Player.currentAttendanceDownDate = Player.GetNowTime();
                    Player.attendanceInfoList = r.listAttendanceInfo;
                }),
                Just<ImageEventListRes>(),
                Just<EventAchieveRes>(),
                // Hero book, costumes, opinions
                On<UnitBookRes>(r =>
                {
                    Player.WebClientMode_AcquireUnitList(r.listAcquiredUnitId);
                    Player.SetAchieveHeroBookUnitCategoryIDList(r.listUnitBookGradeAchieveMaxCateId);
                    // Assigned and not merely switched on: an answer with false also takes back a
                    // notice that an earlier answer had set.
                    Player.isNoticeCollectHeroBook = r.bUnitBookAchieve;
                }),
                Just<UnitRatingRes>(),
                Just<UnitRatingVoteRes>(),
                Just<UnitCommentReadRes>(),
                Just<UnitCommentWriteRes>(),
                On<UnitCommentLikeRes>(refused: (_, code) => code == eCOMMENT_ALREADY_LIKED && Slide(TextKey.Unit_Vote_Err)),
                Just<UnitCommentDeleteRes>(),
                Just<UnitGradeAchieveListRes>(),
                Just<UnitGradeAchieveRewardRes>(),
                On<UnitGradeAchieveRewardAllRes>(r => Player.WebClientMode_PlayerInfoSetting(r.User)),
                Just<UnitBookAchieveListRes>(),
                Just<UnitBookNationCollectAchieveRewardRes>(),
                Just<UnitBookUnitCollectAchieveRewardRes>(),
                On<CostumeEquipRes>(
                    r => Player.WebClientMode_UpdateCostumeInfo(r.Costume),
                    applyAsked: (r, request) => Player.KestrinLog_EquipCostume(r.Costume, request.logCostumeEquipType)
                ),
                On<CostumeShowYnRes>(r => Player.WebClientMode_UpdateCostumeInfo(r.Costume)),
                Just<UnitStatisticsListRes>(),
                // Friends. A friend list that could not be loaded is an empty one; whoever asked goes on.
                Just<FriendSearchRes>(),
                Own<FriendListRes>(FriendsLoaded),
                On<FriendInviteRes>(
                    r => Player.friendDataManage.ModifyFriendData(r.Friend),
                    r =>
                    {
                        // An invitation that comes back with the state FRIEND has made a
                        // friendship at once, because the other player had already invited this
                        // one. The message belongs to the second step, after the friend data has
                        // been changed and the screen has had its callback. Other states show
                        // nothing. The result of Slide has no use here and is dropped.
                        if (r.Friend.nState == eFriendState.FRIEND)
                            Slide(TextKey.TheyHadAskedYouToo);
                    }
                ),
                On<FriendInviteAcceptRes>(r => Player.friendDataManage.ModifyFriendData(r.Friend), r => Goals(r.ActiveAchieve)),
                On<FriendRemoveRes>(
                    r => Player.friendDataManage.DeleteFriendData(r),
                    refused: (_, code) =>
                        code switch
                        {
                            eFRIEND_REMOVE_LIMIT_REMOVE_COUNT => Notice(TextKey.Friend_Delete, TextKey.Str_Max_Day_Remove_Friend),
                            eFRIEND_INVITE_ALREADY_FRIEND => Notice(TextKey.Str_Notice, TextKey.TheyHaveJustSaidYes),
                            _ => false,
                        }
                ),
                On<LoadUnitOrbInfoRes>(FriendOrbsLoaded),
                On<FriendSendPointRes>(r =>
                {
                    // The friend's entry, the points and the goals are all brought up to date
                    // before the callback. The goals come last, after the data that they may
                    // concern.
                    Player.friendDataManage.ModifyFriendData(r.Friend);
                    Purse(EWalletType.FriendShip, r.FriendshipPoint);
                    Goals(r.ActiveAchieve);
                }),
                On<EveryFriendSendPointRes>(r =>
                {
                    // Takes the whole collection of friends who were sent points, where the entry
                    // above passes a single friend. The balance goes into the same FriendShip
                    // purse, although the field has a different name in this answer.
                    Player.friendDataManage.ModifyFriendData(r.SentFriends);
                    Purse(EWalletType.FriendShip, r.FriendPoint);
                    Goals(r.ActiveAchieve);
                }),
                Just<UserSearchRes>(),
                On<FriendPointRewardRes>(r => Goals(r.ActiveAchieve)),
                Just<FriendOutGameUserInfoRes>(),
                // Versus
                On<PvpUserRes>(
                    r =>
                    {
                        // A fresh object, so that no value of an earlier answer remains where this
                        // one sets nothing. It has to be created before SetPVPData fills it, and
                        // whoever kept a reference to the previous object doesn't see the new
                        // values.
                        Player.netPlayerData.pvpData = new();
                        Player.netPlayerData.pvpData.SetPVPData(r);
                        Player.netPlayerData.savedTactics = r.HaveStrategy;
                    },
                    silent: VersusCodes
                ),
                On<PvpRankRes>(silent: VersusCodes),
                On<PvpMatchRes>(
                    VersusBegins,
                    r => Goals(r.achieveList),
                    silent: [.. VersusCodes, ePVP_DEFENSE_TEAM_NOT_FOUND],
                    last: AllowManyFingers
                ),
                On<PvpResultRes>(
                    r =>
                    {
                        // Updates the pvpData that is already there, where PvpUserRes above
                        // replaces it. The object must therefore exist by the time a result
                        // arrives.
                        Player.netPlayerData.pvpData.SetPVPData(r);
                        Purse(EWalletType.Honor, r.honorPoint);
                        EventMoney(r.OperationEventMoney);
                        Goals(r.listAchieveInfo);
                    },
                    silent: VersusCodes
                ),
                On<PvpUserCommentRes>(silent: VersusCodes),
                On<PVPAchieveListRes>(silent: VersusCodes),
                On<PvpFriendMatchRes>(
                    r =>
                    {
                        Player.WebClientMode_PVPMatchUserSetting(r);
                        // A friend match doesn't use a special versus table. One that was selected
                        // before would otherwise stay selected and carry over into this match.
                        Player.selectSpecialPVPTable = null;
                    },
                    silent: [eINVALID_PVP_OPPONENT_USER],
                    last: AllowManyFingers
                ),
                Just<PvpScheduleRes>(),
                Just<PvpRewardRes>(),
                Just<SpecialPvpAchieveRes>(),
                Just<SpecialPvpScoreRes>(),
                Just<ChangePvpMatchListRes>(),
                Just<PvpDefenseResultRes>(),
                Just<UsingTeamStrategyRes>(),
                Just<ApplyStrategyRes>(),
                Just<SaveStrategyRes>(),
                // Guild
                Own<GuildInfoRes>(
                    (r, code, request) =>
                    {
                        // Having no guild is an ordinary state, not an error: that code counts as
                        // success and the callback receives the answer, so the caller has to find
                        // out from it whether there is a guild. Other refusals go through Refuse.
                        // Either branch tells the request once; a path without Succeed or Fail
                        // would leave the requesting screen without a callback.
                        if (IsGood(code) || code == eGUILD_NOT_EXIST_USER_GUILD_INFO)
                            request.Succeed(r);
                        else
                            Refuse(code, request);
                    }
                ),
                Just<GuildChangeEmblemRes>(),
                Just<GuildChangeLanguageRes>(),
                Just<GuildNoticeRes>(),
                Just<GuildWriteIntroduceTextRes>(),
                Just<GuildMemberListRes>(),
                Just<GuildRecvJoinRequestListRes>(),
                Just<GuildRecommendListRes>(),
                Just<GuildSendJoinRequestListRes>(),
                Just<GuildJoinRes>(),
                On<GuildSearchRes>(
                    refused: (_, code) =>
                        code == eGUILD_NOT_EXIST && Notice(TextKey.Guild_Search, TextKey.Str_Guild_Exile_Found_Not)
                ),
                Just<GuildCreateRes>(),
                On<GuildNameDuplicateCheckRes>(silent: [eGUILD_DUPLICATE_GUILD_NAME]),
                Just<GuildJoinCancelRes>(),
                Just<GuildJoinResponseRes>(),
                Just<GuildChangeJoinTypeRes>(),
                Just<GuildBanRes>(),
                Just<GuildEscapeRes>(),
                Just<GuildNominateSecondMasterRes>(),
                Just<GuildRemoveSecondMasterRes>(),
                Just<GuildDelegateMasterRes>(),
                Just<GuildWriteUserCommentRes>(),
                Just<GuildAchieveListRes>(),
                On<SpecialQuestCancelRes>(silent: [eGUILD_DISABLE_QUEST]),
                Just<SpecialQuestBuyRes>(),
                Just<SpecialQuestChangeRes>(),
                Just<GuildBonusRes>(),
                Just<GuildBonusOpenRes>(),
                Just<GuildWriteBoardRes>(),
                Just<GuildLoadBoardRes>(),
                On<GuildCheckAttendanceRes>(r => Goals(r.GuildAchieveInfo)),
                On<GuildEscapeDelayTimeRes>(r => Player.guildEscapeTime = r.EndDateTime),
                On<StageGuildRaidListRes>(silent: [eGUILD_RAID_SEASON_CALCULATE_TIME]),
                Just<StageGuildRaidRankingRes>(),
                Own<StageGuildRaidPlayingUserRes>(RaidChecked),
                // Territory war
                Just<GuildDominationInfoRes>(),
                Just<GuildDominationLobbyRes>(),
                Just<GuildDominationHistoryRes>(),
                Just<GuildDominationUserHistoryRes>(),
                Just<GuildDominationLobbyRankRes>(),
                Just<GuildDominationRewardRes>(),
                Just<GuildDominationJoinRes>(),
                War<GuildDominationEnterRes>(),
                War<GuildDominationMapRes>(),
                War<GuildDominationMapXYRes>(),
                War<GuildDominationUserCurrentRankRes>(),
                War<GuildDominationStaminaRecoveryRes>(),
                War<GuildDominationUseItemRes>(),
                War<GuildDominationUseItemMultiMapRes>(),
                War<GuildDominationBuildRes>(),
                War<GuildDominationCollectResourceRes>(),
                War<GuildDominationTeamArrangementRes>(),
                War<GuildDominationDefenseTeamSetRes>(),
                War<GuildDominationDefenseTeamRemoveRes>(),
                War<GuildDominationDefenseTeamRemoveByMasterRes>(),
                War<GuildDominationUnitResetRes>(),
                War<GuildDominationBattleStartRes>(),
                On<GuildDominationBattleEndRes>(
                    r => EventMoneyWon(r.BonusReward),
                    silent: [eDOMINATION_ENTER_INVALID_DATE, eDOMINATION_ENTER_BATTLE_OVER, eDOMINATION_BATTLE_END_TIME_LIMIT]
                ),
                War<GuildDominationEndInfoRes>(),
                War<GuildDominationTcpServerRes>(),
                Just<GuildDominationStaminaPriceRes>(),
                // Expedition
                Just<ExpeditionCardRes>(),
                On<ExpeditionOpenCardRes>(r => Goals(r.AchieveList)),
                On<ExpeditionUpgradeCardRes>(r => Goals(r.listAchieveInfo)),
                On<ExpeditionGatherResourceRes>(r => Goals(r.listAchieveInfo)),
                Just<ExpeditionBeginAirshipRes>(),
                On<ExpeditionEndAirshipRes>(r => Goals(r.listAchieveInfo)),
                Just<ExpeditionCancelAirshipRes>(),
                Just<ExpeditionBeginAreaRes>(),
                On<ExpeditionEndAreaRes>(then: r => Goals(r.listAchieveInfo)),
                Just<ExpeditionCancelAreaRes>(),
                Just<ExpeditionRubyFinishAreaRes>(),
                Just<ExpeditionAreaRewardRes>(),
                // Festival and region raid
                Just<StageWaveInitRes>(),
                On<StageWaveStartRes>(r => Purse(EWalletType.Gold, r.UserWealth.Gold)),
                Just<StageWaveGoOrStopRes>(),
                On<StageWaveEndRes>(silent: [eSTAGE_TOKEN_NOT_MATCHING]),
                Just<StageWaveUpRes>(),
                Just<StageWaveTeamSlotOpenRes>(),
                On<StageDragonRaidWorldMapRes>(
                    r => RegionRaidStamina(r.DragonRaidStamina),
                    silent: [eDRAGON_RAID_SEASON_CALCULATE_TIME]
                ),
                On<StageDragonRaidLobbyRes>(
                    r => Player.WebClientMode_RegionRaidAchieveList(r.ListAchieveInfo),
                    silent: [eDRAGON_RAID_SEASON_CALCULATE_TIME]
                ),
                Own<StageDragonRaidStartRes>(RegionRaidBegins),
                Own<StageDragonRaidEndRes>(RegionRaidEnded),
                Just<StageDragonRaidRewardRes>(),
                Just<StagePuzzleInitRes>(),
                Just<StagePuzzleRewardsChangeRes>(),
                Just<StagePuzzleStartRes>(),
                On<StagePuzzleEndRes>(refused: (_, code) => Festival.Puzzle.KeptResult.Refused(code)),
                Just<FestivalStoreRes>(),
                Just<FestivalStoreBuyRes>(),
                // Shops. The screens enter the balances that these answers bring.
                Just<ShopGoodsRes>(),
                On<ShopGoodsPackageRes>(
                    _ => Player.IsCashProductOff = false,
                    refused: (_, code) =>
                    {
                        // With another code false leaves the refusal to the usual dialog. Missing
                        // billing goods are handled here without one, and a successful answer sets
                        // IsCashProductOff back to false.
                        if (code != eNOT_EXIST_BILLING_GOODS)
                            return false;
                        // The check decides about the flag alone. With the check off, the flag
                        // keeps its value, but the refusal is still reported as handled below, so
                        // the player sees no dialog in either case.
                        if (Player.IsCashProductOnOffCheck)
                            Player.IsCashProductOff = true;
                        return true;
                    }
                ),
                Just<ShopGoodsBuyRes>(),
                On<ShopGoodsBuyResultRes>(then: r => Goals(r.Achieve)),
                Just<DuplicateCheckUserNicknameRes>(),
                Just<TimeShopGoodsRes>(),
                On<TimeShopSlotOpenRes>(r => Goals(r.Achieve)),
                On<TimeShopRenewalRes>(r => Goals(r.Achieve)),
                On<TimeShopBuyGoodsRes>(r => Goals(r.Achieve)),
                Just<SyncUserRubyRes>(),
                Just<ChatServerInfoRes>(),
            ]
    ).ToDictionary(answer => answer.Packet);

    /// <summary>An answer that changes nothing by itself: the requesting screen handles it.</summary>
    static Answer Just<T>()
        where T : Protocol, new() => On<T>();

    /// <summary>On the war's field the screens explain its end themselves.</summary>
    static Answer War<T>()
        where T : Protocol, new() => On<T>(silent: [eDOMINATION_ENTER_INVALID_DATE]);

    /// <summary>
    /// Ends a refused request for handlers that decide about the outcome themselves: the player is
    /// told first, then the requester. What should happen after the player's confirmation goes into
    /// confirmed; null means that nothing follows it.
    /// </summary>
    static void Refuse(ResultCode code, OpenRequest request, Action? confirmed = null)
    {
        ShowRefusal(code, confirmed);
        // Runs as soon as ShowRefusal has returned and doesn't depend on confirmed. Fail hands the
        // code to the failure callback in the form it takes: nothing, the code as an object, or
        // its number as an int. Without a failure callback nothing happens. It doesn't set
        // HasEnded, so this call alone doesn't wake a task that waits for the request.
        request.Fail(code);
    }

    /// <summary>An answer whose refusal leads back to the login.</summary>
    static bool ToLogin<T>(T answer, ResultCode code)
    {
        // The way back is passed as the confirmation, so the player can read the reason before the
        // screen changes. If the web client module is gone by then, the confirmation does nothing.
        ShowRefusal(code, () => AWebClientModule.instance?.GotoLogin());
        // The dialog has been shown above, so true keeps the usual one from appearing as well. The
        // type parameter lets the same method serve answers of different types; the answer itself
        // isn't read.
        return true;
    }

    /// <summary>
    /// Returns true without exception, so that a refused handler can be written as one expression.
    /// For UnitCommentLikeRes, eCOMMENT_ALREADY_LIKED shows the message and gives true; with
    /// another code the &amp;&amp; stops before the call, nothing slides in, and false leads to the
    /// usual dialog.
    /// </summary>
    static bool Slide(int text)
    {
        UISystemDialog.ShowSlideMessage(text);
        return true;
    }

    /// <summary>
    /// The counterpart of Slide for a message that the player has to confirm, with the same true as
    /// its result. In the friend removal two codes lead here, each with its own title and text, and
    /// the remaining ones give false; the guild search uses it behind an &amp;&amp; for a guild
    /// that doesn't exist.
    /// </summary>
    static bool Notice(int title, int text)
    {
        UISystemDialog.ShowPopupDialog_One(title, text, TextKey.Confirm, null);
        return true;
    }
}
