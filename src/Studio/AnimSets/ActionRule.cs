using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Studio.AnimSets;

/// <summary>What follows an action.</summary>
enum Then
{
    Idle,
    Repeat,
    Hold,
}

/// <summary>An action that a unit has when there is a clip for it.</summary>
/// <param name="Clip">What creatures play instead, who share ten clips.</param>
sealed record ActionRule(string Name, EStateType State, Then Then = Then.Idle, string? Clip = null)
{
    /// <summary>Seconds in which an action blends into the next one; without them it would never end.</summary>
    public const float Blend = .1f;

    /// <summary>The same move twice: the film takes the camera, for players who have not switched that off.</summary>
    public const string ChainSkill = "Chain_Skill",
        ChainFilm = "Chain_Film";

    /// <summary>
    /// In the game's first two states a unit without orders goes back to Idle or Run in the next frame; so whatever must stay
    /// in sight has another state.
    /// </summary>
    public static readonly ActionRule[] All =
    [
        new("Idle", EStateType.State_Idle, Then.Repeat),
        new("Run", EStateType.State_Move, Then.Repeat),
        new("Step", EStateType.State_Move, Then.Repeat),
        new("Attack_01", EStateType.State_Attack),
        new("Attack_02", EStateType.State_Attack),
        new("Attack_03", EStateType.State_Attack),
        new("Skill_01", EStateType.State_Skill),
        new("Skill_02", EStateType.State_Skill, Clip: "Attack_01"),
        new("Skill_03", EStateType.State_Skill, Clip: "Skill_01"),
        new("Skill_Loop", EStateType.State_Skill, Then.Repeat, "Run"),
        new("Skill_End", EStateType.State_Skill, Clip: "Attack_01"),
        new(ChainSkill, EStateType.State_Skill),
        new(ChainFilm, EStateType.State_Skill, Clip: ChainSkill),
        new("Stun", EStateType.State_Uncontrol, Then.Repeat),
        new("Aerial", EStateType.State_Uncontrol, Clip: "Down"),
        new("Down", EStateType.State_Uncontrol),
        new("Down_Loop", EStateType.State_Uncontrol, Then.Repeat),
        new("Down_Wake", EStateType.State_Uncontrol),
        new("Knockback", EStateType.State_Uncontrol, Then.Hold, "Hit"),
        new("Pull", EStateType.State_Uncontrol, Then.Hold, "Hit"),
        new("UnControl", EStateType.State_Uncontrol, Clip: "Hit"),
        new("UnControl_Loop", EStateType.State_Uncontrol, Then.Repeat, "Stun"),
        new("UnControl_Wake", EStateType.State_Uncontrol, Clip: "Hit"),
        new("GuardBreak", EStateType.State_Uncontrol, Clip: "Down"),
        new("GuardBreak_Loop", EStateType.State_Uncontrol, Then.Repeat, "Down_Loop"),
        new("GuardBreak_Wake", EStateType.State_Uncontrol, Clip: "Down_Wake"),
        new("Die", EStateType.State_Death, Then.Hold),
        new("Tag_Dash", EStateType.State_Emotion, Then.Repeat),
        new("Tag_Hide", EStateType.State_Emotion),
        new("Victory", EStateType.State_Emotion, Then.Repeat, "Skill_01"),
        new("Emotion", EStateType.State_Emotion),
        new("Intro", EStateType.State_Emotion),
        new("Loop", EStateType.State_Emotion, Then.Repeat, "Idle"),
    ];

    public AnimSetSequenceData NewAction(string clip, int frames, bool isRootMotion) =>
        new()
        {
            name = Name,
            linkAnimName = clip,
            nextActionName = Then switch
            {
                Then.Repeat => Name,
                Then.Hold => "",
                _ => "Idle",
            },
            blendTime = Then == Then.Hold ? 0 : Blend,
            isApplyRootMotion = isRootMotion,
            frameLength = frames,
            startActionState = (int)State,
            startHittable = State != EStateType.State_Death,
            startMovable = State is EStateType.State_Idle or EStateType.State_Move,
        };
}
