namespace Kestrin.Client.Battle;

/// <summary>A pawn's values at one moment. A buff keeps those of its owner and of its giver from when it began.</summary>
public sealed class FFinalStatData
{
    public int HealthPointMax { get; private set; }
    public int Union_HealthPoint { get; private set; }
    public int Union_HealthPointMax { get; private set; }
    public int Original_Union_HealthPoint { get; private set; }
    public int Original_Union_HealthPointMax { get; private set; }
    public float Strength { get; private set; }
    public float Defence { get; private set; }
    public float AveDefencePower { get; private set; }
    public int CriticalChance { get; private set; }
    public float CriDamageRate { get; private set; }

    /// <summary>False, and nothing changed, without a pawn that has values.</summary>
    public bool ReflashFinalAllStat(APawn? owner)
    {
        if (owner?.MyActorStat is not { } stat)
            return false;
        HealthPointMax = stat.HealthPointMax;
        Union_HealthPoint = stat.Union_HealthPoint;
        Union_HealthPointMax = stat.Union_HealthPointMax;
        Original_Union_HealthPoint = stat.Original_Union_HealthPoint;
        Original_Union_HealthPointMax = stat.Original_Union_HealthPointMax;
        Strength = stat.Strength;
        Defence = stat.Defence;
        AveDefencePower = stat.AVE_Defence;
        CriticalChance = stat.CriticalChance;
        CriDamageRate = stat.CriticalDamageRate;
        return true;
    }
}
