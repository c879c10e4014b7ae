/*
 * Plays a stage through its buttons and checks how skills are aimed, reserved and cast, and
 * whether the menus can be read. LoadStage prepares the account on the server, signs in and
 * returns while the opening still plays; EnterStage also waits until the opening and its fade are
 * over. Tests that need a free battlefield call EnterStage, and the one about the opening calls
 * LoadStage. Battle is valid only after either of them.
 */
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

/// <summary>A stage steered with the mouse alone.</summary>
public sealed class BattleHudTests : ScreenTest
{
    const int Stage = 10061;

    /// <summary>Between them they aim in every way; the first has the longest name of all heroes.</summary>
    static readonly int[] party = [2522, 131, 711];

    static UGameplayInfo Battle => UGameplayInfo.instance!;

    void EnterStage()
    {
        LoadStage();
        Until(() => Battle.gameplayHUD is { IsPlayingCinematic: false, UIFullScreenFade.IsActive: false }, "the opening's end");
        Play("sleep 1");
    }

    void LoadStage()
    {
        HeadStart.CreateAccount(Server.Game, Name, Stage);
        OnServer(call =>
        {
            // Zip pairs places and heroes in order and stops at the shorter list: the first place
            // gets 2522, the second 131, the third 711. This happens before the sign-in, so the
            // client starts with this party.
            foreach (var (place, unit) in call.Info._listTeamInfo.Zip(party))
            {
                place.UnitNo = call.Gifts.AddHero(unit)._nUnitNo;
                place.UnitID = unit;
            }
        });
        SignIn.Run(Name, new StageRun(Stage, playsAlone: false).Enter, null);
        Until(() => Battle.Lives() && Battle.gameplayHUD is { IsPlayingCinematic: true }, "the stage");
    }

    static string OnEnemy()
    {
        Until(() => Battle.GetLocalLeaderRemote()!.GetEnemy() is { IsTakeHittable: true }, "an enemy");
        var point = Battle.localCamera!.WorldCamera!.WorldToScreen(Battle.GetLocalLeaderRemote()!.GetEnemy()!.ActorPosition);
        // The camera counts height from the bottom and the mouse from the top, hence the
        // subtraction. The limits keep the drop inside the picture and above its lowest part: at a
        // height of 720, a point at 1300,100 becomes 1270,560.
        return $"{(int)Math.Clamp(point.X, 10, 1270)},{(int)Math.Min(560, Graphics.Height - point.Y)}";
    }

    [Theory]
    [InlineData(1, ESkillEnumType.Main, typeof(ADraggableSkill_ProjectileBox))]
    [InlineData(1, ESkillEnumType.Sub, typeof(ADraggableSkill_SingleTarget))]
    [InlineData(2, ESkillEnumType.Main, typeof(ADraggableSkill_Buf))]
    [InlineData(2, ESkillEnumType.Sub, typeof(ADraggableSkill_Angle))]
    [InlineData(0, ESkillEnumType.Main, typeof(ADraggableSkill_Area))]
    public void ASkillDraggedOntoAnEnemyIsCast(int slot, ESkillEnumType kind, Type aim)
    {
        EnterStage();
        var skills = Battle.GetLocalRemotePawn((ETeamSlotType)slot)!.MySkillSystemForRemote!;
        var skill = skills.GetRemoteSkill(kind)!;
        // Takes the waiting time away, so that the skill is ready soon after the start.
        skills.SubtractCooltime(kind, 1000);
        Until(() => skills.IsEnableReserveSkill(kind), "the skill");

        var enemy = OnEnemy();
        // The button stays down until the later release, because the aim can be examined only
        // during the drag. Slot 0 is written "leader", slot 2 "partner2".
        Play($"press {(slot == 0 ? "leader" : $"partner{slot}")}/{kind}/Pivot/Slot\nmove {enemy}\nsleep 0.1");
        Assert.IsType(aim, Battle.draggableSkill);
        Play("release");
        Until(() => skill.IsRemainingCooltime, "the cast");
        Assert.Equal(1, UInGamePlayerData.instance!.Achieve_DraggableSkillCount);
    }

    [Fact]
    public void AShieldPressedInTheDarkIsCastAfterTheOpening()
    {
        LoadStage();
        var skills = Battle.GetLocalRemotePawn(ETeamSlotType.TeamSlot_Secondary_2)!.MySkillSystemForRemote!;
        skills.SubtractCooltime(ESkillEnumType.Main, 1000);
        Play("click partner2/Main/Pivot/Slot");
        Until(() => Battle.gameplayHUD is { IsPlayingCinematic: false }, "the opening's end");
        // The press came during the opening, so by its end the skill must be reserved; the
        // cooldown that starts afterwards proves the cast.
        Assert.True(skills.IsReserveSkill);
        Until(() => skills.MainSkill.IsRemainingCooltime, "the cast");
    }

    [Theory]
    [InlineData("English")]
    [InlineData("Korean")]
    public void AllTextsAreLegibleAndTheMenusLeadBack(string language)
    {
        ChooseLanguage(language);
        EnterStage();
        PlayFile("battle-menus.drive");
        Assert.True(UInGamePlayerData.instance!.IsGameplayOver);
    }
}
