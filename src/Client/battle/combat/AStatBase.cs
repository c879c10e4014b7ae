using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// A pawn's values in two layers: base values, written when it is set up, and present values, which the refreshes work out from
/// those and its buffs. "Union" values are those of a whole party; who fights alone has only its own.
/// </summary>
public class AStatBase : Component
{
    const float Percent = 0.01f;

    int healthPoint = 100;

    public APawn? OwnerPawn { get; protected set; }

    public virtual int BaseHealthPointMax { get; set; }
    public virtual float BaseStrength { get; set; }
    public virtual float BaseDefence { get; set; }
    public virtual int BaseCriticalChance { get; set; }
    public virtual float BaseCriDamageRate { get; set; }
    public virtual float BaseResistPercent { get; set; }

    public int HealthPoint
    {
        get => healthPoint;
        set => healthPoint = Math.Max(0, Math.Min(value, HealthPointMax));
    }

    /// <summary>A lower one takes the health down with it.</summary>
    public int HealthPointMax
    {
        get;
        set
        {
            field = value;
            HealthPoint = healthPoint;
        }
    } = 100;

    public float HealthRatio => Ratio(HealthPoint, HealthPointMax);
    public float Strength { get; set; } = 10;
    public float Defence { get; set; }

    /// <summary>In percent.</summary>
    public int CriticalChance { get; set; }

    /// <summary>A factor: with 1.5 a critical blow does half as much again.</summary>
    public float CriticalDamageRate { get; set; }
    public float ResistPercent { get; set; }

    public virtual int Union_HealthPoint
    {
        get => HealthPoint;
        set => HealthPoint = value;
    }
    public virtual int Union_HealthPointMax
    {
        get => HealthPointMax;
        set => HealthPointMax = value;
    }
    public virtual float Union_HealthRatio => HealthRatio;

    /// <summary>"Original" values are without the factor by which battles between players lengthen the fight.</summary>
    public virtual int Original_Union_HealthPoint => HealthPoint;
    public virtual int Original_Union_HealthPointMax
    {
        get => HealthPointMax;
        set { }
    }
    public virtual float AVE_Defence
    {
        get => Defence;
        set { }
    }
    public virtual float Union_ResistPercent => ResistPercent;

    protected static float Ratio(int health, int max) => max > 0 ? (float)health / max : 0;

    /// <summary>Whatever the maximum is.</summary>
    public void HealthPointForced(int _value) => healthPoint = _value;

    /// <summary>Writes the base values. False for an owner of the wrong kind.</summary>
    public virtual bool InitializeCSV(APawn owner) => false;

    public override void OnDestroyed() => OwnerPawn = null;

    // --- present values ---

    bool HasOwner => OwnerPawn?.MyActorStat != null;
    bool IsHero => OwnerPawn?.IsRemoteActor == true;
    APassiveSkillBuff? Passive => OwnerPawn?.MyPassiveSkillBuff;
    AActiveSkillBuff? Active => OwnerPawn?.MyActiveSkillBuff;
    AInstantBuffSystem? Instant => OwnerPawn?.MyInstantBuff;

    static float Sum(float? a, float? b, float? c = 0) => (a ?? 0) + (b ?? 0) + (c ?? 0);

    static int Round(float? value) => (int)MathF.Round(value ?? 0);

    /// <summary>All but resist, which only its own buffs refresh.</summary>
    /// <param name="isApplyHealthPoint">Also fills the health.</param>
    public void ReflashAllStat(bool isApplyHealthPoint)
    {
        ReflashHealthMax();
        ReflashStrength();
        ReflashDefence();
        ReflashCriticalChancePercent();
        ReflashCriticalDamageRate();
        ReflashSpeedRate();
        if (isApplyHealthPoint)
            HealthPoint = HealthPointMax;
    }

    public void ReflashHealthMax()
    {
        if (!HasOwner)
            return;
        var percent = 100 + Sum(Passive?.Percent_HealthMax, Active?.Percent_HealthMax);
        HealthPointMax = Math.Max(0, (int)MathF.Ceiling(percent * Percent * BaseHealthPointMax));
    }

    public void ReflashStrength()
    {
        if (!HasOwner)
            return;
        var percent = 100 + Sum(Passive?.Percent_Strength, Active?.Percent_Strength, Instant?.Rate_Strength);
        Strength = Math.Max(0, Sum(Active?.Fix_Strength, Instant?.Fix_Strength) + percent * Percent * BaseStrength);
    }

    public void ReflashDefence()
    {
        if (!HasOwner)
            return;
        var percent = 100 + Sum(Passive?.Percent_Defence, Active?.Percent_Defence, Instant?.Rate_Defence);
        Defence = Math.Max(0, Sum(Active?.Fix_Defence, Instant?.Fix_Defence) + percent * Percent * BaseDefence);
    }

    public void ReflashCriticalChancePercent()
    {
        if (!HasOwner)
            return;
        var chance =
            BaseCriticalChance + Round(Passive?.Percent_Critical) + Round(Active?.Percent_Critical) + Round(Instant?.Percent_Cri);
        if (IsHero)
            chance = Math.Min(chance, Tables.GetDefineTableValue(DEFINE_VALUE.MAX_LIMIT_CRITICAL_RATE_VALUE));
        CriticalChance = Math.Clamp(chance, 0, 100);
    }

    public void ReflashCriticalDamageRate()
    {
        if (!HasOwner)
            return;
        var rate = BaseCriDamageRate + Sum(Passive?.Percent_CriAddDamage, Active?.Percent_CriDmg, Instant?.Rate_CriDmg) * Percent;
        if (IsHero)
            rate = Math.Min(rate, Tables.GetDefineTableValue(DEFINE_VALUE.MAX_LIMIT_CRITICAL_DAMAGE_VALUE) * Percent);
        CriticalDamageRate = rate;
    }

    public void ReflashResistPercent()
    {
        if (HasOwner)
            ResistPercent = Math.Clamp(BaseResistPercent + Sum(Passive?.Percent_Resist, Active?.Percent_Resist), 0, 100);
    }

    public void ReflashSpeedRate()
    {
        Active?.UpdateAttackSpeedRate();
        Active?.UpdateMovingSpeedRate();
        Active?.UpdateSkillSpeedRate();
    }
}
