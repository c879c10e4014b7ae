namespace Kestrin.Data;

public static class GuildRaidRules
{
    /// <summary>The raid points for damage to a boss.</summary>
    /// <param name="rate">The boss's points for a thousand damage.</param>
    public static int Points(long damage, int rate) =>
        (int)Math.Min(int.MaxValue, damage * rate / UGameDefine.GUILD_RAID_SUPPRESSION_POINT_UNIT_VALUE);
}
