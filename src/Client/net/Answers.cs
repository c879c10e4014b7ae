using Kestrin.Data;
using static Kestrin.Client.Answer;
using static Kestrin.Client.Slot;
using static Kestrin.Data.ResultCode;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>
/// Every answer of the game server: which callbacks wait for it, what it changes in the account before and after the callback,
/// and which refusals show no dialog. Longer handlers stand in Answers.*.cs.
/// </summary>
static partial class Answers
{
    static readonly ResultCode[] VersusCodes = [ePVP_SEASON_CALCULATE_TIME, eINVALID_PVP_OPPONENT_USER];

    public static readonly Dictionary<Packet, Answer> All = (
        (Answer[])
            [
                // Login and account
                Own<LogInRes>(Number, Number, LoggedIn),
                On<ChannelSyncUserDataRes>(Plain, Number, r => HVSDKController.Instance.Meet(r), quiet: true),
                On<LoadUserInfoRes>(Plain, None, AccountLoaded, refused: ToLogin),
                On<VisitUserInfoRes>(Plain, Plain, r => Player.SetVisitUserInfo(r.VisitUser)),
                On<TutorialListRes>(
                    Number,
                    None,
                    r => Player.SetTutorialDataFromServer(r.TutorialId),
                    hands: r => r.TutorialId.Count,
                    refused: ToLogin
                ),
                On<UpdateTeamInfoRes>(Plain, Plain, TeamSaved, r => LogDefenceTeam()),
                On<SyncUnitRes>(Plain, Plain, HeroesSynchronised),
                On<KestrinTimeSyncRes>(Clock, Clock, r => Player.SetNowTimeDistance(r.KestrinDateTime, r.Timezone)),
                On<UnitBlackListRes>(One, One, HeroesLocked),
                On<ClientLogRes>(One, One, quiet: true),
                On<TutorialUpdateRes>(One, Plain, TutorialSaved),
                On<BoostRes>(Plain, Plain, BoostsChanged),
                On<OperationEventRes>(Plain, Plain, r => Player.operationEvent = r.ActiveOperationEvent, quiet: true),
                On<LoadSelectingPacketRes>(None, Plain, BatchLoaded),
                Just<JarvisListRes>(),
                On<JarvisUserInfoRes>(One, One),
                // Stages
                Just<StageRankRes>(),
                On<StageWorldMapRes>(One, One),
                On<DynamicStageRes>(One, Plain, StagesOpened),
                Own<StageEnterRes>(Plain, One, StageEntered),
                Own<StageClearRes>(One, Plain, StageCleared),
                On<StageAutoClearRes>(One, Plain, r => AccountTrained(r.userInfo), r => Goals(r.listAchieveInfo)),
                Own<StageRevivalRes>(Plain, Plain, Revived),
                On<SecretStageOpenRes>(One, Plain, SecretStageOpened, r => Goals(r.listAchieveInfo)),
                On<DynamicStageClearResetRes>(
                    One,
                    Plain,
                    r =>
                    {
                        Player.playerSceneData.SetOpenWeekStageList(r.DynamicStage);
                        Rubies(r.RubyQty, r.FreeRubyQty);
                    }
                ),
                Just<FriendClearUnlimitTowerRes>(),
                Just<StageRecordRankingRes>(),
                Just<StageRecordUseHistoryRes>(),
                Just<StageRecordRankingCommentRes>(),
                Just<RecommendTeamInfoRes>(),
                // Summons and growth
                On<SummonRes>(
                    One,
                    One,
                    r => Purse(EWalletType.Mileage, r.SummonPoint),
                    r =>
                    {
                        QuietGoals(r.ActiveAchievement);
                        HeroBook(r.listUnitBookGradeAchieveUnitMaxLevelCateId, r.bUnitBookUnitAchieveComplete);
                    },
                    silent: [eUNIT_INVEN_FULL]
                ),
                On<SummonUnitPieceRes>(
                    One,
                    Plain,
                    null,
                    r => HeroBook(r.listUnitBookGradeAchieveUnitMaxLevelCateId, r.bUnitBookUnitAchieveComplete),
                    indicator: false
                ),
                Just<SummonListRes>(),
                Just<ChoiceSummonListRes>(),
                On<UseSummonPointRes>(Plain, Plain, r => Purse(EWalletType.Mileage, r.SummonPoint)),
                On<ReinForceUnitRes>(
                    One,
                    Plain,
                    r =>
                    {
                        GoldAndHeroes(r.nGold, r.listUnitInfo);
                        if (r.unitMaxLevelReward.ItemId != 0)
                            TopLevelReached([r.nTargetUnitNo], [r.unitMaxLevelReward]);
                    },
                    r => QuietGoals(r.listAchieveInfo)
                ),
                On<SkillLevelUpRes>(One, Plain, r => GoldAndHeroes(r.nGold, r.listUnitInfo), r => Goals(r.listAchieveInfo)),
                On<UnitClassUpRes>(
                    Plain,
                    Plain,
                    r => GoldAndHeroes(r.nGold, r.listUnitInfo),
                    r =>
                    {
                        QuietGoals(r.listAchieveInfo);
                        HeroBook([r.nUnitBookGradeAchieveUnitMaxLevelCateId]);
                    }
                ),
                On<UnitUltimateUpRes>(
                    Plain,
                    Plain,
                    r =>
                    {
                        Player.playerWallet.ResetCrystal(r.listCrystalInfo);
                        GoldAndHeroes(r.nGold, r.listUnitInfo);
                    },
                    r =>
                    {
                        QuietGoals(r.listAchieveInfo);
                        HeroBook([r.nUnitBookGradeAchieveUnitMaxLevelCateId], r.bUnitBookUnitAchieveComplete);
                    }
                ),
                On<UnitLockRes>(
                    Plain,
                    Plain,
                    r =>
                    {
                        if (Player.netPlayerData.FindUnitData(r.nUnitNo) is { } hero)
                            hero.SetLockUnit(r.bLock);
                    }
                ),
                On<UnitMeltRes>(
                    One,
                    Plain,
                    r =>
                    {
                        Purse(EWalletType.PioneerPoint, r.UserWealth.ComposeGauge);
                        GoldAndHeroes(r.UserWealth.Gold, r.UserUnitInfo);
                    }
                ),
                On<UnitHatchRes>(
                    One,
                    Plain,
                    r =>
                    {
                        Purse(EWalletType.PioneerPoint, r.ComposeGauge);
                        Player.netPlayerData.SetUserUnitData(r.UserUnitInfo);
                    }
                ),
                On<UnitMixRes>(One, Plain, r => GoldAndHeroes(r.UserWealth.Gold, r.UserUnitInfo)),
                On<ChangeUnitUltimateShowRes>(
                    One,
                    Plain,
                    r => Player.WebClientMode_UpdateUnitUltimateShow(r.UnitNo, r.UltimateShow)
                ),
                On<EquipUnitTitleRes>(One, Plain, r => Player.WebClientMode_UpdateUnitTitleItem(r.listUnitInfo)),
                On<UnEquipUnitTitleRes>(One, Plain, r => Player.WebClientMode_UnQuipTitleItem(r)),
                // Orbs, sale, crystals
                On<EnchantOrbRes>(One, Plain, r => GoldAndOrb(r.balanceGold, r.enchantOrb), r => Goals(r.listAchieveInfo)),
                On<EquipOrbRes>(
                    One,
                    Plain,
                    r =>
                    {
                        if (r.removeOrbNo != 0)
                            Player.netPlayerData.DeleteByOrbItemNo(r.removeOrbNo);
                        Player.WebClientMode_UpdateOrbInfo(r.equipOrb);
                    },
                    r => Goals(r.listAchieveInfo)
                ),
                On<UnequipOrbRes>(One, Plain, r => GoldAndOrb(r.balanceGold, r.unequipOrb)),
                Just<CheckNewOrbRes>(),
                On<ChangeOrbOptionRes>(
                    One,
                    Plain,
                    r =>
                    {
                        Rubies(r.UserWealth.Ruby, r.UserWealth.FreeRuby);
                        Purse(EWalletType.DragonCrystal, r.UserWealth.DragonCrystal);
                        Player.WebClientMode_UpdateCollectItemInfo(r.OrbOptionTicket);
                        Player.WebClientMode_UpdateOrbInfo(r.Orb);
                    },
                    r => Goals(r.Achieve)
                ),
                On<ItemSellRes>(
                    Plain,
                    Plain,
                    r =>
                    {
                        GoldAndHeroes(r.nBalanceGold, r.listUnitInfo);
                        Player.netPlayerData.SetUserOrbData(r.listOrbInfo);
                        Player.WebClientMode_UpdateCostumeInfo(r.listCostumeInfo);
                    }
                ),
                On<CombineCrystalRes>(
                    One,
                    Plain,
                    r => GoldAndCrystals(r.balanceGold, r.listCrystal),
                    hands: r => r.combineCrystalId
                ),
                On<DismantleCrystalRes>(
                    One,
                    Plain,
                    r => GoldAndCrystals(r.balanceGold, r.listCrystal),
                    hands: r => r.dismantleCrystalId
                ),
                // Mail, achievements, attendance
                On<LoadMailListRes>(Plain, Plain, r => Player.WebClientMode_SetUserMailList(r.mail)),
                On<ReceiveMailRes>(
                    One,
                    Plain,
                    MailReceived,
                    r =>
                    {
                        HeroBook([r.nUnitBookGradeAchieveUnitMaxLevelCateId], r.bUnitBookUnitAchieveComplete);
                        Goals(r.listAchieve);
                    }
                ),
                On<ReceiveAlotMailRes>(One, Plain, AllMailReceived, r => Goals(r.listAchieve)),
                On<AchieveListRes>(Plain, Plain, r => Player.WebClientMode_AchieveList(r.listAchieveInfo, r.nAchievePoint)),
                On<AchieveRewardRes>(
                    One,
                    Plain,
                    r =>
                    {
                        Player.WebClientMode_PlayerInfoSetting(r.userInfo);
                        Goals(r.listAchieveInfo);
                    },
                    surely: r => UGameProtocol.instance.ReportUnlocked(r)
                ),
                On<AchieveUpdateRes>(Plain, Plain, null, r => Goals(r.listAchieveInfo)),
                Just<ExAchieveRewardRes>(),
                Just<GuideAchieveRes>(),
                On<AttendanceInfoRes>(
                    One,
                    Plain,
                    r =>
                    {
                        Player.currentAttendanceDownDate = Player.GetNowTime();
                        Player.attendanceInfoList = r.listAttendanceInfo;
                    }
                ),
                Just<ImageEventListRes>(),
                Just<EventAchieveRes>(),
                // Hero book, costumes, opinions
                On<UnitBookRes>(
                    Plain,
                    Plain,
                    r =>
                    {
                        Player.WebClientMode_AcquireUnitList(r.listAcquiredUnitId);
                        Player.SetAchieveHeroBookUnitCategoryIDList(r.listUnitBookGradeAchieveMaxCateId);
                        Player.isNoticeCollectHeroBook = r.bUnitBookAchieve;
                    }
                ),
                Just<UnitRatingRes>(),
                Just<UnitRatingVoteRes>(),
                Just<UnitCommentReadRes>(),
                Just<UnitCommentWriteRes>(),
                On<UnitCommentLikeRes>(
                    Plain,
                    One,
                    refused: (_, code) => code == eCOMMENT_ALREADY_LIKED && Slide(TextKey.Unit_Vote_Err)
                ),
                On<UnitCommentDeleteRes>(Plain, Plain),
                Just<UnitGradeAchieveListRes>(),
                Just<UnitGradeAchieveRewardRes>(),
                On<UnitGradeAchieveRewardAllRes>(One, Plain, r => Player.WebClientMode_PlayerInfoSetting(r.User)),
                Just<UnitBookAchieveListRes>(),
                Just<UnitBookNationCollectAchieveRewardRes>(),
                Just<UnitBookUnitCollectAchieveRewardRes>(),
                On<CostumeEquipRes>(
                    One,
                    Plain,
                    r =>
                    {
                        Player.KestrinLog_EquipCostume(r.Costume, UGameProtocol.instance.logCostumeEquipType);
                        Player.WebClientMode_UpdateCostumeInfo(r.Costume);
                    }
                ),
                On<CostumeShowYnRes>(One, Plain, r => Player.WebClientMode_UpdateCostumeInfo(r.Costume)),
                Just<UnitStatisticsListRes>(),
                // Friends. A friend list that could not be loaded is an empty one; whoever asked goes on.
                Just<FriendSearchRes>(),
                Own<FriendListRes>(Plain, Plain, FriendsLoaded),
                On<FriendInviteRes>(
                    Plain,
                    Plain,
                    r => Player.friendDataManage.ModifyFriendData(r.Friend),
                    r =>
                    {
                        if (r.Friend.nState == eFriendState.FRIEND)
                            Slide(TextKey.TheyHadAskedYouToo);
                    }
                ),
                On<FriendInviteAcceptRes>(
                    Plain,
                    Plain,
                    r => Player.friendDataManage.ModifyFriendData(r.Friend),
                    r => Goals(r.ActiveAchieve)
                ),
                On<FriendRemoveRes>(
                    Plain,
                    Plain,
                    r => Player.friendDataManage.DeleteFriendData(r),
                    refused: (_, code) =>
                        code switch
                        {
                            eFRIEND_REMOVE_LIMIT_REMOVE_COUNT => Notice(TextKey.Friend_Delete, TextKey.Str_Max_Day_Remove_Friend),
                            eFRIEND_INVITE_ALREADY_FRIEND => Notice(TextKey.Str_Notice, TextKey.TheyHaveJustSaidYes),
                            _ => false,
                        }
                ),
                On<LoadUnitOrbInfoRes>(Plain, Plain, FriendOrbsLoaded),
                On<FriendSendPointRes>(
                    Plain,
                    Plain,
                    r =>
                    {
                        Player.friendDataManage.ModifyFriendData(r.Friend);
                        Purse(EWalletType.FriendShip, r.FriendshipPoint);
                        Goals(r.ActiveAchieve);
                    }
                ),
                On<EveryFriendSendPointRes>(
                    One,
                    Plain,
                    r =>
                    {
                        Player.friendDataManage.ModifyFriendData(r.SentFriends);
                        Purse(EWalletType.FriendShip, r.FriendPoint);
                        Goals(r.ActiveAchieve);
                    }
                ),
                Just<UserSearchRes>(),
                On<FriendPointRewardRes>(One, Plain, r => Goals(r.ActiveAchieve)),
                Just<FriendOutGameUserInfoRes>(),
                // Versus
                On<PvpUserRes>(
                    One,
                    One,
                    r =>
                    {
                        Player.netPlayerData.pvpData = new();
                        Player.netPlayerData.pvpData.SetPVPData(r);
                        Player.netPlayerData.savedTactics = r.HaveStrategy;
                    },
                    silent: VersusCodes
                ),
                On<PvpRankRes>(One, One, silent: VersusCodes),
                On<PvpMatchRes>(
                    One,
                    One,
                    VersusBegins,
                    r => Goals(r.achieveList),
                    silent: [.. VersusCodes, ePVP_DEFENSE_TEAM_NOT_FOUND],
                    last: AllowManyFingers
                ),
                On<PvpResultRes>(
                    One,
                    One,
                    r =>
                    {
                        Player.netPlayerData.pvpData.SetPVPData(r);
                        Purse(EWalletType.Honor, r.honorPoint);
                        EventMoney(r.OperationEventMoney);
                        Goals(r.listAchieveInfo);
                    },
                    silent: VersusCodes
                ),
                On<PvpUserCommentRes>(One, One, silent: VersusCodes),
                On<PVPAchieveListRes>(One, One, silent: VersusCodes),
                On<PvpFriendMatchRes>(
                    One,
                    One,
                    r =>
                    {
                        Player.WebClientMode_PVPMatchUserSetting(r);
                        Player.selectSpecialPVPTable = null;
                    },
                    silent: [eINVALID_PVP_OPPONENT_USER],
                    last: AllowManyFingers
                ),
                Just<PvpScheduleRes>(),
                On<PvpRewardRes>(One, One),
                Just<SpecialPvpAchieveRes>(),
                Just<SpecialPvpScoreRes>(),
                Just<ChangePvpMatchListRes>(),
                Just<PvpDefenseResultRes>(),
                Just<UsingTeamStrategyRes>(),
                Just<ApplyStrategyRes>(),
                On<SaveStrategyRes>(Plain, Plain),
                // Guild
                Own<GuildInfoRes>(
                    One,
                    Plain,
                    (r, code, waiting) =>
                    {
                        if (IsGood(code) || code == eGUILD_NOT_EXIST_USER_GUILD_INFO)
                            waiting.Succeed(r);
                        else
                            Refuse(code, waiting);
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
                    One,
                    Plain,
                    refused: (_, code) =>
                        code == eGUILD_NOT_EXIST && Notice(TextKey.Guild_Search, TextKey.Str_Guild_Exile_Found_Not)
                ),
                Just<GuildCreateRes>(),
                On<GuildNameDuplicateCheckRes>(One, One, silent: [eGUILD_DUPLICATE_GUILD_NAME]),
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
                On<SpecialQuestCancelRes>(One, One, silent: [eGUILD_DISABLE_QUEST]),
                Just<SpecialQuestBuyRes>(),
                Just<SpecialQuestChangeRes>(),
                Just<GuildBonusRes>(),
                Just<GuildBonusOpenRes>(),
                Just<GuildWriteBoardRes>(),
                Just<GuildLoadBoardRes>(),
                On<GuildCheckAttendanceRes>(One, Plain, r => Goals(r.GuildAchieveInfo)),
                On<GuildEscapeDelayTimeRes>(Plain, Plain, r => Player.guildEscapeTime = r.EndDateTime),
                On<StageGuildRaidListRes>(One, One, silent: [eGUILD_RAID_SEASON_CALCULATE_TIME]),
                On<StageGuildRaidRankingRes>(One, One),
                Own<StageGuildRaidPlayingUserRes>(One, One, RaidChecked),
                // Territory war
                On<GuildDominationInfoRes>(One, One),
                On<GuildDominationLobbyRes>(One, One),
                On<GuildDominationHistoryRes>(One, One),
                On<GuildDominationUserHistoryRes>(One, One),
                On<GuildDominationLobbyRankRes>(One, One),
                On<GuildDominationRewardRes>(One, One),
                On<GuildDominationJoinRes>(One, One),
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
                    One,
                    One,
                    r => EventMoneyWon(r.BonusReward),
                    silent: [eDOMINATION_ENTER_INVALID_DATE, eDOMINATION_ENTER_BATTLE_OVER, eDOMINATION_BATTLE_END_TIME_LIMIT]
                ),
                War<GuildDominationEndInfoRes>(),
                War<GuildDominationTcpServerRes>(),
                Just<GuildDominationStaminaPriceRes>(),
                // Expedition
                Just<ExpeditionCardRes>(),
                On<ExpeditionOpenCardRes>(One, Plain, r => Goals(r.AchieveList)),
                On<ExpeditionUpgradeCardRes>(One, Plain, r => Goals(r.listAchieveInfo)),
                On<ExpeditionGatherResourceRes>(One, Plain, r => Goals(r.listAchieveInfo)),
                Just<ExpeditionBeginAirshipRes>(),
                On<ExpeditionEndAirshipRes>(One, Plain, r => Goals(r.listAchieveInfo)),
                Just<ExpeditionCancelAirshipRes>(),
                Just<ExpeditionBeginAreaRes>(),
                On<ExpeditionEndAreaRes>(One, Plain, null, r => Goals(r.listAchieveInfo)),
                Just<ExpeditionCancelAreaRes>(),
                Just<ExpeditionRubyFinishAreaRes>(),
                Just<ExpeditionAreaRewardRes>(),
                // Festival and region raid
                Just<StageWaveInitRes>(),
                On<StageWaveStartRes>(One, One, r => Purse(EWalletType.Gold, r.UserWealth.Gold)),
                On<StageWaveGoOrStopRes>(One, One),
                On<StageWaveEndRes>(One, One, silent: [eSTAGE_TOKEN_NOT_MATCHING]),
                On<StageWaveUpRes>(One, One),
                On<StageWaveTeamSlotOpenRes>(One, One),
                On<StageDragonRaidWorldMapRes>(
                    One,
                    One,
                    r => RegionRaidStamina(r.DragonRaidStamina),
                    silent: [eDRAGON_RAID_SEASON_CALCULATE_TIME]
                ),
                On<StageDragonRaidLobbyRes>(
                    One,
                    One,
                    r => Player.WebClientMode_RegionRaidAchieveList(r.ListAchieveInfo),
                    silent: [eDRAGON_RAID_SEASON_CALCULATE_TIME]
                ),
                Own<StageDragonRaidStartRes>(Plain, One, RegionRaidBegins),
                Own<StageDragonRaidEndRes>(One, Plain, RegionRaidEnded),
                Just<StageDragonRaidRewardRes>(),
                Just<StagePuzzleInitRes>(),
                Just<StagePuzzleRewardsChangeRes>(),
                Just<StagePuzzleStartRes>(),
                On<StagePuzzleEndRes>(One, Plain, refused: (_, code) => Festival.Puzzle.KeptResult.Refused(code)),
                Just<FestivalStoreRes>(),
                Just<FestivalStoreBuyRes>(),
                // Shops. The screens enter the balances that these answers bring.
                Just<ShopGoodsRes>(),
                On<ShopGoodsPackageRes>(
                    One,
                    Plain,
                    _ => Player.IsCashProductOff = false,
                    refused: (_, code) =>
                    {
                        if (code != eNOT_EXIST_BILLING_GOODS)
                            return false;
                        if (Player.IsCashProductOnOffCheck)
                            Player.IsCashProductOff = true;
                        return true;
                    }
                ),
                On<ShopGoodsBuyRes>(Plain, Plain),
                On<ShopGoodsBuyResultRes>(One, Plain, null, r => Goals(r.Achieve)),
                On<DuplicateCheckUserNicknameRes>(One, One),
                Just<TimeShopGoodsRes>(),
                On<TimeShopSlotOpenRes>(One, Plain, r => Goals(r.Achieve)),
                On<TimeShopRenewalRes>(One, Plain, r => Goals(r.Achieve)),
                On<TimeShopBuyGoodsRes>(One, Plain, r => Goals(r.Achieve)),
                Just<SyncUserRubyRes>(),
                Just<ChatServerInfoRes>(),
            ]
    ).ToDictionary(answer => answer.Packet);

    /// <summary>An answer that changes nothing by itself: the requesting screen handles it.</summary>
    static Answer Just<T>()
        where T : Protocol, new() => On<T>(One, Plain);

    /// <summary>On the war's field the screens explain its end themselves.</summary>
    static Answer War<T>()
        where T : Protocol, new() => On<T>(One, One, silent: [eDOMINATION_ENTER_INVALID_DATE]);

    static void Refuse(ResultCode code, Waiting waiting, Action? confirmed = null)
    {
        ShowRefusal(code, confirmed);
        waiting.Fail(code);
    }

    /// <summary>An answer whose refusal leads back to the login.</summary>
    static bool ToLogin<T>(T answer, ResultCode code)
    {
        ShowRefusal(code, () => AWebClientModule.instance?.GotoLogin());
        return true;
    }

    static bool Slide(int text)
    {
        UISystemDialog.ShowSlideMessage(text);
        return true;
    }

    static bool Notice(int title, int text)
    {
        UISystemDialog.ShowPopupDialog_One(title, text, TextKey.Confirm, null);
        return true;
    }
}
