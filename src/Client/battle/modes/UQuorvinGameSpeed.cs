using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The words in which the battle's speed is spoken of; <see cref="UGameplayInfo"/> decides it.</summary>
public static class UQuorvinGameSpeed
{
    public const float CONST_GamePause = 0;

    /// <summary>Reasons for a speed. Of those that hold, the first one counts.</summary>
    public enum EPriorityType
    {
        GamePause,
        Tutorial,
        Cinematic,
        SkillToolTip,
        ChainSkillTooltip,
        StageClearDelay,
        ChainSkill_NotifySlow,
        DraggingSkill,
        GuardCancel,
        CutScene,
        DefaultGame,
        Max,
    }

    /// <summary>Reasons for which some actors keep their speed while all others are slowed.</summary>
    public enum BulletTimeType
    {
        ChainSkill,
        Notify,
        Cutscene,
        ChainSkillUIAnimation,
    }

    /// <summary>The scale of the world's clock.</summary>
    public static float GameSpeed
    {
        get => (float)Clock.Scale;
        set => Clock.Scale = value;
    }
}
