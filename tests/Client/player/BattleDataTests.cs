/*
 * Checks what is gathered during and around a battle: zone times, points for the best hero, the
 * largest blow, the guild raid's score and the territory war. Enter() starts a battle by creating
 * the static UInGamePlayerData and giving it a team and a stage. Other tests work on logs or on
 * the war data of ULocalPlayer, which the constructor resets. Several results depend on values set
 * on the player beforehand, such as the guild number, the first stage or a realm's buff.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>What is kept over a battle: its data, its sums, the territory war around it.</summary>
public class BattleDataTests : WorldTest
{
    const int Stage = 10011,
        Hero = 121;

    static ULocalPlayer Player => ULocalPlayer.Instance;

    public BattleDataTests()
    {
        GameTables.Use();
        ULocalPlayer.Reset();
    }

    /// <summary>
    /// The order matters: CreateInGameDatas sets the instance, and PostAwake then fills it. The
    /// team leaves places 1 to 4 empty to show that gaps are kept as 0.
    /// </summary>
    static UInGamePlayerData Enter(int stage)
    {
        UInGamePlayerData.CreateInGameDatas();
        UInGamePlayerData.instance!.PostAwake(new UNetworkTeamData { [0] = 1, [5] = 4 }, stage);
        return UInGamePlayerData.instance;
    }

    [Fact]
    public void A_stage_keeps_time_over_its_scenes()
    {
        // Announced first because the scene changes below ask for a scene that the test world
        // doesn't have.
        ExpectError("There is no scene 'NextScenePage'");
        var data = Enter(Stage);
        Assert.Equal((UTable_ThemaGroup.EStageType.ADVENTURE, true), (data.stageModeType, data.IsFirstStageScene));
        Assert.Equal([1, 0, 0, 0, 0, 4], data.enterInGameplayPartySet.AllUnitNos);
        // Kept to check by reference that a hero's buffs are the same object after two scene
        // changes, not a copy.
        var buffs = data.GetLocalRemoteStat(ETeamSlotType.TeamSlot_Secondary_1);

        // Moves the battle clock by hand. Each scene change closes a zone, so the two changes give
        // 30 and 45, and the 25 seconds after the last one belong to the zone still running, which
        // is counted too.
        data.saveFlowInGameplayTime = data.saveFlowInGameplayTime.AddSeconds(30);
        data.OnChangeNextScene(Stage + 1, "Next");
        data.saveFlowInGameplayTime = data.saveFlowInGameplayTime.AddSeconds(45);
        data.OnChangeNextScene(Stage + 2, "Last");
        data.saveFlowInGameplayTime = data.saveFlowInGameplayTime.AddSeconds(25);
        World.Step(0.02);
        Assert.Same(data, UInGamePlayerData.instance);
        Assert.Equal(("30-45-25", false), (data.GetPlayTimeEachZone(), data.IsFirstStageScene));
        Assert.Same(buffs, data.GetLocalRemoteStat(ETeamSlotType.TeamSlot_Secondary_1));
        UInGamePlayerData.DestroyInGameDatas();
        // The instance is checked for null after one more step of the world, not directly after
        // the call.
        World.Step(0.02);
        Assert.Null(UInGamePlayerData.instance);
    }

    [Fact]
    public void The_best_hero_has_the_most_points()
    {
        var data = Enter(Stage);
        // Without any points there is no best hero, and callers have to expect TeamSlot_INVALID.
        Assert.Equal(ETeamSlotType.TeamSlot_INVALID, data.FindMVPUnitSlotType());
        data.AddMvpPoint(ETeamSlotType.TeamSlot_TagForLeader, EMvpType.DamagePoint, 500);
        // Equal points on purpose: the tie goes to Secondary_2, though the leader had the 500
        // first.
        data.AddMvpPoint(ETeamSlotType.TeamSlot_Secondary_2, EMvpType.DamagePoint, 500);
        Assert.Equal(ETeamSlotType.TeamSlot_Secondary_2, data.FindMVPUnitSlotType());
    }

    /// <summary>
    /// One star isn't enough, all three are. The last case has no stars and gets the bonus through
    /// a Selvas buff, while the default, Inua, doesn't help in this stage.
    /// </summary>
    [Theory]
    [InlineData(STAGE_CLEAR_TYPE_ORDER.First, false)]
    [InlineData(STAGE_CLEAR_TYPE_ORDER.First | STAGE_CLEAR_TYPE_ORDER.Second | STAGE_CLEAR_TYPE_ORDER.Third, true)]
    [InlineData(STAGE_CLEAR_TYPE_ORDER.None, true, ERealmType.Selvas)]
    public void Stars_or_the_realms_buff_give_the_stages_bonus(
        STAGE_CLEAR_TYPE_ORDER stars,
        bool expected,
        ERealmType buff = ERealmType.Inua
    )
    {
        var data = Enter(Stage);
        Player.playerSceneData.selectStageClearTypeData = stars;
        // The end lies an hour ahead, so the buff is in force when the bonus is asked for.
        Player.buffNationList.Add(new() { BuffNation = (byte)buff, EndDateTime = Clock.UtcNow.AddHours(1) });
        Assert.Equal(expected, data.IsEnableStageMasterBonus());
    }

    [Fact]
    public void The_largest_blow_is_remembered_with_its_giver()
    {
        var battle = new UDmgLog();
        var pawn = new UDmgLog { ownerName = "Wolf" };
        var hero = new SceneObject("Ada").Add<AudioSource>();
        pawn.RefreshDmgMax(hero, 50);
        // A blow that only equals the largest doesn't replace it, so Ada stays as the giver. A
        // null giver is allowed, as the heal below shows: its amount is kept.
        pawn.RefreshDmgMax(null, 50);
        pawn.RefreshHealMax(null, 7);
        // Copies the owner's name and the damage side. The heal of 7 stays behind, so healedMax is
        // still 0.
        battle.Copy(pawn, isHeal: false);
        Assert.Equal(
            ("Wolf", "Ada", 50, "", 0),
            (battle.ownerName, battle.bestAttacker, battle.damagedMax, battle.bestHealer, battle.healedMax)
        );
        // Compare asks whether the log's own value is strictly larger: 50 against 50 is false, 7
        // healed against 0 is true.
        Assert.Equal((false, true), (battle.Compare(pawn, isHeal: false), pawn.Compare(battle, isHeal: true)));
    }

    [Fact]
    public void Damage_to_the_guilds_boss_gives_suppression_without_overflow()
    {
        var row = UGameTableManager.Instance.GetGuildRaidStageTableList()[0];
        // The stage group selects the table row whose suppression value is used in the
        // calculation.
        Player.playerSceneData.firstStageSceneTableID = row.stage_group_id;
        var log = Player.gameplayBattleLog;
        log.total_pureAttack = 12345;
        log.CalculateGuildRaidSuppressionPoint();
        // The expected value is computed in long and loses its fraction in the division by 1000.
        Assert.Equal(12345L * row.suppression_point_value / 1000, log.guildraid_suppressionPoint);
        // Divided by 100000 to leave room for the multiplication in long. The result is still far
        // above what an int holds, so it must be capped at int.MaxValue and not wrap round.
        log.total_pureAttack = long.MaxValue / 100000;
        log.CalculateGuildRaidSuppressionPoint();
        Assert.Equal(int.MaxValue, log.guildraid_suppressionPoint);
    }

    [Fact]
    public void Owned_tiles_strengthen_their_guild()
    {
        var tile = UGameTableManager
            .Instance.GetDominionTileTableList()
            .Find(row => row.role_01_type == (int)GUILD_DOMINION_ROLE_TYPE.Buff_DmgUp)!;
        var war = Player.playerGuildDominionData;
        // Has to be set before the tiles are handed over, as this number decides which of them are
        // our own.
        Player.netPlayerData.guildNo = 7;
        // The same tile is listed twice for guild 7 and must count twice. The last entry has no
        // guild and counts for neither side.
        GUILD_DOMINATION_MAP[] tiles =
        [
            new() { GuildNo = 7, TileId = tile.id },
            new() { GuildNo = 7, TileId = tile.id },
            new() { GuildNo = 8, TileId = tile.id },
            new() { TileId = tile.id },
        ];
        war.SetPassiveSkillTableIDList(tiles, new());
        war.SetOwnedGuildTileCount(tiles);
        Assert.Equal([tile.passive_skill_id_1, tile.passive_skill_id_1], war.playerPassvieSkillTableIdList);
        Assert.Equal([tile.passive_skill_id_1], war.enemyPassiveSkillTableIdList);
        // A role that no tile has gives 0 instead of failing.
        Assert.Equal(
            (2, 1, 0),
            (
                war.GetOurGuildRoleTypeCount(tile.role_01_type),
                war.GetEnemyGuildRoleTypeCount(tile.role_01_type),
                war.GetOurGuildRoleTypeCount(99)
            )
        );

        var bot = UGameTableManager.Instance.GetSpecialPVPBotTableList()[0];
        war.SetEnemyUserData([
            new()
            {
                // A bot brings no heroes or team of its own. Both come from its table row, with
                // the leader in the first place.
                IsBot = true,
                BotId = bot.id,
                UserName = "Guard",
                OrderNo = 4,
            },
            new()
            {
                UserName = "Dee",
                OrderNo = 2,
                enemyTeamType = eTeamType.GUILD_DOMINATION_TEAM_3,
                enemyUnit =
                [
                    new()
                    {
                        _nUnitNo = 8,
                        _nUnitId = Hero,
                        _nGrade = 3,
                        _nLevel = 1,
                    },
                ],
                enemyTeam = [new() { TeamType = (byte)eTeamType.GUILD_DOMINATION_TEAM_3, UnitNo = 8 }],
            },
        ]);
        // The entry with OrderNo 4 is found under 1 and the one with OrderNo 2 under 2, so the
        // argument can't simply be taken for OrderNo.
        Assert.Equal(
            bot.bot_leader_unit_id,
            war.GetEnemyUserData(1)!.CurrGuildDominionTeamData.AllUnitTableIDs(war.GetEnemyUserData(1)!)[0]
        );
        Assert.Equal(8, war.GetEnemyUserData(2)!.CurrGuildDominionTeamData[0]);
        // The list keeps 50 messages and drops the oldest: after 0 to 59 the first one left is 10.
        for (var i = 0; i < 60; i++)
            war.AddMessage(new(eDominationMessageType.Attack, 7, $"{i}", 0, 0));
        Assert.Equal((50, "10"), (war.messageList.Count, war.messageList[0].message));
    }
}
