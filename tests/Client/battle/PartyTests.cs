/*
 * Follows a party from its team data into a zone and on to the next one. The tests prepare the
 * player's data or the tables first, because Load and Enter turn them into heroes. After that they
 * compare the heroes in their slots, their places and their aiming helpers with what went in. The
 * change of zone is checked on object identity: some objects must be the very same afterwards,
 * others must be gone.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>How a team becomes heroes in a zone, and what they take into the next one.</summary>
public class PartyTests : BattleFixture
{
    [Fact]
    public void The_first_stage_loads_with_three_heroes_standing()
    {
        Load(FirstStage, Trio);
        Assert.Equal([111, 121, 131, null, null, null], Battle.AllRemotePawns.Select(hero => hero?.UnitTableID));
        Assert.EndsWith("(Local_Leader)", Leader.Name);
        Assert.EndsWith("(Local_Secondary2)", Hero(2).Name);
        Assert.True(UGameStatices.GetDistance2D(Battle.PlayerSpawnPosition, Leader.ActorPosition) < 0.5f);
        Assert.Equal("Scene_InGameStage Mode", Battle.modeGameResources?.Name);
        Assert.Equal(Tables.GetClientDataToFloat(EClientGameDataID.DAMAGE_CalcValue_PVE), UCalculateDamage.CDamageCalcValue);
        Assert.Equal((300, 30), (Stage.inGameplayRemainTimeInitValue, Stage.inGameplayAlarmTime));
        // OfType drops the null entries of the empty slots, so that only the three heroes are
        // checked.
        Assert.All(
            Battle.AllRemotePawns.OfType<ARemotePawn>(),
            hero =>
            {
                Assert.Equal(
                    ("Idle", false, ERelationType.PlayerOur),
                    (hero.GetPlayingAnimName(), hero.IsDeath, hero.RelationType)
                );
                Assert.True(hero.Get<NavAgent>()!.IsOnMesh);
                Assert.NotNull(hero.BottomRingObj);
            }
        );
    }

    [Fact]
    public void The_tag_hero_does_not_count_as_playing()
    {
        Enter(111, 0, 0, 0, 0, 121);
        // Two heroes are in the zone, yet the count is 1, even when it is asked with the tag hero
        // itself.
        Assert.Equal(1, Battle.GetGamePlayingRemoteCount(Hero(5)));
        Assert.Empty(Battle.GetRemoteSecondarys(Leader));
        Assert.NotNull(Hero(5).Get<UTagRemoteController>());
        // Only the leader's movement listens to the joystick. The tag hero walks by navigation
        // alone.
        Assert.IsType<UInputNavMovement>(Leader.MyMovement);
        Assert.IsType<UNavMovement>(Hero(5).MyMovement);
    }

    /// <summary>
    /// The first place lies at the offset of 2, turned by the angle: at 90 degrees that is (-2, 0,
    /// 0). The second mirrors it in x, and the third and fourth repeat the pair at twice the
    /// distance. At 0 degrees each pair falls together on one point.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 2)]
    [InlineData(90, -2, 0)]
    public void Partners_stand_in_two_lines(float angle, float firstX, float firstZ)
    {
        SetClientData(EClientGameDataID.GAME_Secondary_Angle, angle);
        SetClientData(EClientGameDataID.GAME_Secondary_MoveOffset, 2);
        Enter(111);
        // Without a rotation of the leader, the offsets can be compared directly with world axes.
        Leader.ActorRotation = Quaternion.Identity;
        Battle.CalculateFollowPosition(Leader);
        Vector3[] expected =
        [
            new(firstX, 0, firstZ),
            new(-firstX, 0, firstZ),
            new(2 * firstX, 0, 2 * firstZ),
            new(-2 * firstX, 0, 2 * firstZ),
        ];
        Vector3[] places =
        [
            Leader.followRemotePosition1,
            Leader.followRemotePosition2,
            Leader.followRemotePosition3,
            Leader.followRemotePosition4,
        ];
        Assert.All(
            places.Zip(expected),
            pair => Assert.True(Vector3.Distance(pair.First - Leader.ActorPosition, pair.Second) < 1e-3f)
        );
    }

    [Fact]
    public void The_made_up_friend_fights_in_its_slot_and_is_noted_for_the_day()
    {
        Player.friendDataManage.MakeExperienceFriendData();
        var lent = Player.friendDataManage.GetExperienceFriendData()!.unitDatas.Values.First();
        // The lent unit is assigned before Enter and takes slot 1 from the 121 that Enter names
        // there.
        Player.joinFriendUnitData.SetFollowUnitInfo(
            Player.netPlayerData.currStageTeamType,
            ETeamSlotType.TeamSlot_Secondary_1,
            0,
            lent.unitNo,
            true
        );
        Enter(111, 121);
        Assert.Same(lent, Hero(1).NetUnitData);
        Assert.True(UFriendDataManage.HasExperienceFriendHelped);
        // The note holds only for a limited time, and a week later it must have lapsed.
        Clock.Skip(TimeSpan.FromDays(7));
        Assert.False(UFriendDataManage.HasExperienceFriendHelped);
    }

    [Fact]
    public void A_friends_hero_fights_in_its_costume()
    {
        const int Friend = 77,
            Lent = 9,
            Costume = 127;
        // The costume is tied to the hero by the same unit number, 9. The visual id then has to be
        // the costume's 127 and not the unit's 121.
        var costume = new _COSTUME_INFO
        {
            CostumeNo = 5,
            CostumeId = Costume,
            UnitNo = Lent,
        };
        var hero = new _FRIENDS_UNIT
        {
            NO = Lent,
            ID = 121,
            Grade = 1,
            Costume = costume,
        };
        Player.friendDataManage.ModifyFriendData(new _FRIEND_USER_INFO { nUserNo = Friend, Unit = [hero] });
        Player.joinFriendUnitData.SetFollowUnitInfo(
            Player.netPlayerData.currStageTeamType,
            ETeamSlotType.TeamSlot_Secondary_1,
            Friend,
            Lent,
            false
        );
        Enter(111, 121);
        Assert.Equal(Costume, Hero(1).UnitVisualTableID);
    }

    [Fact]
    public void The_next_zone_gets_the_partys_state_and_none_of_the_monsters()
    {
        Enter(Trio);
        var (values, tagDecal, fallen, living) = (Hero(1).MyActorStat, Stage.DraggableTagDecal, Spawn(), Spawn(ahead: 8));
        // The fallen monster goes back to the pool and is then taken off the battle's list. The
        // other one stays alive, so that the change of zone meets both kinds.
        AMonsterSpawnPool.instance!.OnReleaseMonsterPawn(fallen);
        Battle.DeleteMonsterList(fallen);
        Leader.Union_HealthPoint = Leader.Union_HealthPointMax / 4;
        var first = Battle;

        Stage.OnChangeNextScene(FirstStage, Stage.currThemaSceneName);
        Assert.True(Stage.IsSavingData);
        // The party's health is saved as a share, here a quarter, and not as points.
        Assert.Equal(0.25f, Stage.saveHealthRate, 0.01f);
        Assert.Equal(ESkillEnumType.None, Stage.saveSkillStates[1]);
        // The new zone has its own UGameplayInfo, so waiting for a different instance shows that
        // the change is done.
        RunUntil(() => UGameplayInfo.instance is { } next && next != first);

        // The values object itself moves on, and its owner must be the new hero, or later changes
        // would go to the old one.
        Assert.Same(values, Hero(1).MyActorStat);
        Assert.Same(Hero(1), values!.OwnerPawn);
        Assert.Same(tagDecal, Stage.DraggableTagDecal);
        Assert.False(living.Lives());
        // The pooled monster survives the change and is handed out again, while the living one is
        // gone.
        Assert.Same(fallen, Spawn());
    }

    [Fact]
    public void Each_skill_is_aimed_in_the_way_of_its_rows()
    {
        Enter(111);
        var skill = Leader.MySkillSystemForRemote!.MainSkill;
        (string Level, string Decal, Type Aim)[] cases =
        [
            ("Buff", "hit_check=Area", typeof(ADraggableSkill_Buf)),
            ("SingleTarget", "hit_check=Area", typeof(ADraggableSkill_SingleTarget)),
            ("Area", "hit_check=None", typeof(ADraggableSkill)),
            ("Projectile", "hit_check=Linear", typeof(ADraggableSkill_Projectile)),
            ("Projectile", "hit_check=LinearBox", typeof(ADraggableSkill_ProjectileBox)),
            ("Area", "hit_check=Area; area_angle=360", typeof(ADraggableSkill_Area)),
            ("Area", "hit_check=Area; area_angle=359", typeof(ADraggableSkill_Angle)),
        ];
        skill.table = Tables.GetRemoteSkillTable(Tables.GetRemoteStatTable(111)!.main_skill_id)!;
        var decal = Tables.GetRemoteSkillLevelTable(skill.table.level1)!.drag_decal_id1;
        foreach (var (level, cells, aim) in cases)
        {
            SetRow("drag_decal", decal, cells);
            SetRow("remote_skill_level", skill.table.level1, $"drag_type={level}");
            // The level row is fetched again after the edit, and the aiming helpers are created
            // only then, since their type follows from the rows.
            skill.levelTable = Tables.GetRemoteSkillLevelTable(skill.table.level1);
            Stage.CreateDraggableSkillSystem();
            Assert.IsType(aim, Stage.GetDraggableSkill(skill.table.id));
            Assert.Same(Stage.GetDraggableSkill(skill.table.id), Stage.GetDraggableSkill(ESkillArrayType.Leader_Skill_Main));
        }
        // No tag hero was entered, so there is nothing to aim for that slot.
        Assert.Null(Stage.GetDraggableSkill(ESkillArrayType.Tag_Skill));
    }
}
