/*
 * Drives a party with random but repeatable input and then checks that it has come back to normal
 * play. Each round makes forty calls of Meddle with random pauses between them, lets go of
 * everything, waits, and hands over to AssertAllIsFree. Meddle queues its input on Hand and steps
 * until the queue is empty, while a pressed key or pointer can stay down into later turns. All
 * chance comes from one Random, so a failing seed can be played again.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.EVuzuAIState;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>Keys, taps, drags and debuffs at any moment. When they stop, nothing may be left locked, held or on the field.</summary>
public class HeroRoughPlayTests : CombatFixture
{
    const int Fighters = 3,
        TagSlot = 5;

    static readonly Key[] keys = [Key.W, Key.A, Key.S, Key.D];

    /// <summary>
    /// PartnersStandUpWithTheirLeader takes the stun by its index, so it has to stay first.
    /// </summary>
    static readonly string[] debuffs =
    [
        "Uncontrol Stun 0 0 0 0 -1 time_value=400",
        "Uncontrol Down 0 0 0 0 -1 time_value=400",
        "Uncontrol Knockback 1 400 0 0 -1 time_value=400",
        "DeBuff Silence time_value=400",
        "DeBuff Binding time_value=400",
        "DeBuff_Dot Shock 1 0 0 2 300 time_value=900",
    ];

    [Theory]
    [MemberData(nameof(Seeds))]
    public void ThePartyFightsOnAfterwards(int seed)
    {
        // The foe must outlive all four rounds, and its blows must not wear the party down.
        SetRow("monster", Dummy, "health=100000000; attack=1");
        Enter(121, 111, 131, 0, 0, 141);
        var foe = Spawn(Dummy, ahead: 6);
        Run(1);
        var chance = new Random(seed);
        for (var round = 0; round < 4; round++)
        {
            for (var i = 0; i < 40; i++)
            {
                Meddle(chance, foe);
                // One turn in three waits up to 39 frames, so that actions can get under way. The
                // others wait 2 at most, so that inputs run into each other.
                Steps(chance.Next(3) == 0 ? chance.Next(40) : chance.Next(3));
            }
            LetGo();
            Run(15);
            // Knockbacks and walking may have parted the two, and each fighter has to reach the
            // foe to show a blow.
            foe.ActorPosition = Leader.ActorPosition + Vector3.UnitX;
            AssertAllIsFree();
        }
    }

    public static TheoryData<int> Seeds => [.. Enumerable.Range(1, 4)];

    [Fact]
    public void PartnersStandUpWithTheirLeader()
    {
        Begin();
        Apply(Foe, Leader, debuffs[0]);
        RunUntil(() => Hero(1).IsStateType(EStateType.State_Uncontrol), 1);
        RunUntil(() => !Leader.HasOnceBuff(EOnceApplyType.Stun), 1);
        // The partner gets one more frame to follow after the leader's stun has ended.
        Steps(1);
        Assert.False(Hero(1).IsStateType(EStateType.State_Uncontrol));
    }

    void Meddle(Random chance, AMonsterPawn foe)
    {
        // The key is drawn on every call, even when no case uses it. Moving or adding a draw
        // changes what every seed plays.
        var key = keys[chance.Next(keys.Length)];
        switch (chance.Next(8))
        {
            case 0:
                Hand.Then(events => events.Press(key));
                break;
            case 1:
                LetGo();
                break;
            case 2:
                Apply(foe, Leader, debuffs[chance.Next(debuffs.Length)]);
                break;
            case 3 or 4:
                Hand.Release().MoveTo(ReadyButton(chance)).Press().Release();
                break;
            case 5:
                var place = new Vector2(chance.Next(300, 1000), chance.Next(250, 450));
                // The pointer isn't released here, so the drag stays open until a later turn lets
                // go or starts another press.
                Hand.Release().MoveTo(ReadyButton(chance)).Press().MoveTo(place).Wait();
                break;
            case 6:
                Hand.Release();
                break;
            default:
                Leader.SetEnemyNull();
                break;
        }
        Steps(Hand.Pending);
    }

    static Vector2 ReadyButton(Random chance)
    {
        // One draw in eight fills the chain gauge and picks its button. Otherwise a random
        // fighter's skill has its cooldown cut first, so that the press can lead to a cast.
        Component button = Leader.ChainGaugeUI!;
        if (chance.Next(8) == 0)
            Leader.SetChainGauge(Leader.ChainGaugeMax, false);
        else
        {
            var slot = chance.Next(Fighters);
            var skill = (ESkillEnumType)chance.Next(2);
            Hero(slot).MySkillSystemForRemote!.SubtractCooltime(skill, 1000);
            button = Battle.gameplayHUD!.PlayerSkillHUDs[slot]!.GetSkillSlot(skill);
        }
        return Battle.uiMainCamera!.WorldToScreen(button.Transform.Position).AsVector2();
    }

    /// <summary>
    /// All four keys are released, whether or not they were pressed.
    /// </summary>
    static void LetGo() => Hand.Release().Then(events => Array.ForEach(keys, events.Release));

    static void AssertAllIsFree()
    {
        // A skill or a tag hero may have been waiting for an enemy.
        Run(15);
        // The states go into the failure messages. An empty slot gives an empty entry, so the
        // place in the list is still the slot number.
        var states = string.Join(", ", Battle.AllRemotePawns.Select(hero => hero?.MyVuzuAI!.currentAIState));
        Assert.False(Battle.isTagChainSkill || Hero(TagSlot).Object.ActiveSelf, $"The tag hero stays: {states}");
        Assert.False(Battle.localCamera!.actorSkillCamera.ActiveSelf, $"The skill camera stays on: {states}");
        Assert.False(UInputNavMovement.DisableJoystickInput, $"The joystick stays locked: {states}");
        Assert.Equal(1, Leader.InGameActorSpeed);
        for (var slot = 0; slot < Fighters; slot++)
        {
            var hero = Hero(slot);
            var skills = hero.MySkillSystemForRemote!;
            Assert.False(
                hero.IsActiveSkill || hero.IsReserveSkill,
                $"Hero {slot} keeps a skill {skills.FlowSkillType}: {states}"
            );
            Assert.False(skills.MainSkill.IsCurrentLockSkillIcon, $"Hero {slot} stays {skills.MainSkill.currentLockType}");
            // A hero can look free and yet do nothing, so each must get as far as an attack within
            // the limit.
            RunUntil(() => hero.MyVuzuAI!.IsAIState(VuzuAI_Attack), 10, $"a blow of hero {slot}: {states}");
            Assert.Equal(hero.MyMovement!.tableGroundSpeed, hero.MyMovement.groundSpeed);
        }
    }
}
