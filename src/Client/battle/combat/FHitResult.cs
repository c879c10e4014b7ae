using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>What a hit has come to on its target. Each pawn has one, for all hits that it takes.</summary>
public sealed class FHitResult
{
    /// <summary>In place of an amount: none has been worked out, or none is due.</summary>
    public const int NoDamage = -2;

    /// <summary>In place of an amount: the blow only looks like one.</summary>
    public const int FakeDamage = -5;

    // Of the whole hit.
    public int fromSkillTableID,
        hitCount,
        hitSoundID;
    public FHitFXData? hitFXData;
    public bool isDrawDefaultHitEffect;

    /// <summary>The target was dead before it, or marked to die by a chain skill.</summary>
    public bool isDeath;

    // Of the ability that is being applied.
    public EApplyAbilityResult resultDamageType;
    public EDamageFixedType isFixedDamage;
    public bool bCritical;
    public int finalCriPercent;

    /// <summary>0 when it was blocked.</summary>
    public int finalDamage;

    /// <summary>Health that the target gains from it.</summary>
    public int recHP;

    /// <summary>Health that the attacker steals, and damage that is returned to the attacker.</summary>
    public int fromVampHP,
        fromDamage;

    public FHitResult() => Dispose();

    /// <summary>Before the next hit.</summary>
    public void Dispose()
    {
        fromSkillTableID = hitCount = hitSoundID = 0;
        hitFXData = null;
        isDrawDefaultHitEffect = true;
        isDeath = false;
        Clear_Transient();
    }

    /// <summary>Before the same hit's next ability.</summary>
    public void Clear_Transient()
    {
        resultDamageType = EApplyAbilityResult.None;
        isFixedDamage = EDamageFixedType.None;
        bCritical = false;
        finalCriPercent = recHP = fromVampHP = 0;
        finalDamage = fromDamage = NoDamage;
    }
}
