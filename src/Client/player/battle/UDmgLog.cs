using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The largest blow and the largest heal that a pawn received, and from whom. A battle has one for all.</summary>
public sealed class UDmgLog
{
    public string ownerName = "";
    public string bestAttacker { get; private set; } = "";
    public string bestHealer { get; private set; } = "";
    public float damagedMax { get; private set; }
    public float healedMax { get; private set; }

    public void RefreshDmgMax(Component? instigator, float damage)
    {
        if (damage > damagedMax)
        {
            bestAttacker = NameOf(instigator);
            damagedMax = damage;
        }
    }

    public void RefreshHealMax(Component? instigator, float heal)
    {
        if (heal > healedMax)
        {
            bestHealer = NameOf(instigator);
            healedMax = heal;
        }
    }

    static string NameOf(Component? instigator) => instigator.Alive()?.Name ?? "unknown";

    /// <summary>For a new battle of the same owner.</summary>
    public void InitDmgInfo()
    {
        bestAttacker = "";
        bestHealer = "";
        damagedMax = 0;
        healedMax = 0;
    }

    public void Clear()
    {
        ownerName = "";
        InitDmgInfo();
    }

    /// <summary>Takes over the other's owner with its heal or its damage.</summary>
    public void Copy(UDmgLog other, bool isHeal)
    {
        ownerName = other.ownerName;
        if (isHeal)
        {
            bestHealer = other.bestHealer;
            healedMax = other.healedMax;
        }
        else
        {
            bestAttacker = other.bestAttacker;
            damagedMax = other.damagedMax;
        }
    }

    /// <summary>Whether this one's record is above the other's.</summary>
    public bool Compare(UDmgLog other, bool isHeal) => isHeal ? healedMax > other.healedMax : damagedMax > other.damagedMax;
}
