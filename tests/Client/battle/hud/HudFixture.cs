/*
 * Brings a battle to rest and turns widgets and world points into mouse actions. OnScreen maps a
 * widget through the UI camera and a world point through the battle camera, and Press, Click and
 * MoveTo pass the result to the scripted hand. A battle has to be entered first, since Hud, Panel
 * and Ground read the running one.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>A battle whose HUD is worked with the mouse.</summary>
public abstract class HudFixture : BattleFixture
{
    protected const ESkillEnumType Main = ESkillEnumType.Main,
        Sub = ESkillEnumType.Sub;

    protected static UGameplayHUD Hud => Battle.gameplayHUD!;

    protected static UIRemoteSkillHUD Panel(int slot = 0) => Hud.PlayerSkillHUDs[slot]!;

    /// <summary>The party stands still with all skills ready, and the HUD and the camera have come to rest.</summary>
    protected static void EnterReady(params int[] party)
    {
        Enter(party.Length > 0 ? party : Trio);
        HoldStill();
        foreach (var hero in Battle.GetLocalGameplayingRemotes())
        {
            // Taking 1000 off both cool-downs ends them before the first press. The null check
            // passes over an empty place in the party.
            hero?.MySkillSystemForRemote!.SubtractCooltime(Main, 1000);
            hero?.MySkillSystemForRemote!.SubtractCooltime(Sub, 1000);
        }
        Run(1);
    }

    protected static Vector2 OnScreen(Component widget) =>
        Battle.uiMainCamera!.WorldToScreen(widget.Transform.Position).AsVector2();

    protected static Vector2 OnScreen(Vector3 point) => Battle.localCamera!.WorldCamera!.WorldToScreen(point).AsVector2();

    /// <summary>On the ground, from the leader.</summary>
    protected static Vector3 Ground(float ahead, float right = 0) =>
        Leader.ActorPosition + Leader.Transform.DirectionToWorld(new Vector3(right, 0, ahead));

    protected static void Press(int slot, ESkillEnumType skill) =>
        Do(Hand.MoveTo(OnScreen(Panel(slot).GetSkillSlot(skill))).Press());

    protected static void MoveTo(Vector2 point) => Do(Hand.MoveTo(point).Wait());

    protected static void Release() => Do(Hand.Release());

    protected static void Click(Component widget) => Do(Hand.Click(OnScreen(widget)));

    protected static void Escape() => Do(Hand.Strike(Key.Escape));

    /// <summary>
    /// Steps the world by what the hand has pending, so the input has been played out when the
    /// caller goes on to its asserts.
    /// </summary>
    static void Do(ScriptedInput hand) => Steps(hand.Pending);

    protected static bool Shown(Component? widget) => widget!.Object.ActiveInHierarchy;
}
