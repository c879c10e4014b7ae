using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>Below its limit a stamina gains a point at the end of each interval. The client counts along between two answers.</summary>
public static class StaminaRules
{
    /// <summary>Points up to which a kind refills itself.</summary>
    public static int Limit(UGameTableManager tables, eStaminaType kind, int accountLevel) =>
        kind switch
        {
            eStaminaType.Adventure => tables.GetAccountTable(accountLevel)?.max_stamina ?? 0,
            eStaminaType.InfinityTower => tables.GetDefineTableValue(DEFINE_VALUE.TOWER_STAMINA_MAX_COUNT),
            eStaminaType.Pvp => tables.GetDefineTableValue(DEFINE_VALUE.PVP_STAMINA_MAX_COUNT),
            eStaminaType.SpecialPvp => tables.GetDefineTableValue(DEFINE_VALUE.SPECIAL_PVP_STAMINA_MAX_COUNT),
            eStaminaType.GuildRaid => tables.GetDefineTableValue(DEFINE_VALUE.GUILD_RAID_MAX_COUNT),
            eStaminaType.DragonRaid => tables.GetDefineTableValue(DEFINE_VALUE.REGION_RAID_MAX_COUNT),
            eStaminaType.GuildDomination => tables.GetGuildTableValue(GUILD_VALUE.DOMINION_STAMINA_MAX_COUNT),
            _ => 0,
        };

    /// <summary>The time for one point. None for the tries at raids, which are full again each day.</summary>
    public static TimeSpan? Interval(UGameTableManager tables, eStaminaType kind)
    {
        int? seconds = kind switch
        {
            eStaminaType.Adventure => tables.GetDefineTableValue(DEFINE_VALUE.STAGE_STAMINA_CYCLE),
            eStaminaType.InfinityTower => tables.GetDefineTableValue(DEFINE_VALUE.TOWER_STAMINA_CYCLE),
            eStaminaType.Pvp => tables.GetDefineTableValue(DEFINE_VALUE.PVP_STAMINA_CYCLE),
            eStaminaType.SpecialPvp => tables.GetDefineTableValue(DEFINE_VALUE.SPECIAL_PVP_STAMINA_CYCLE),
            eStaminaType.GuildDomination => tables.GetGuildTableValue(GUILD_VALUE.DOMINION_STAMINA_PRODUCTION_CYCLE),
            _ => null,
        };
        return seconds == null ? null : TimeSpan.FromSeconds(Math.Max(1, seconds.Value));
    }

    /// <summary>The extra stamina for a secret stage that a friend has opened; it falls as the friendship's rank rises.</summary>
    public static int FriendSurcharge(UGameTableManager tables, UTable_StageAttribute stage, int friendRank) =>
        tables
            .GetSecretStageStaminaList()
            .Find(row => row.secret_group == stage.stage_grade && row.friend_rank_lv == friendRank)
            ?.add_stamina_count
        ?? 0;

    /// <summary>The share by which events lower the stamina for a theme's stages; they add up.</summary>
    /// <param name="running">Those that have not ended.</param>
    public static float StageDiscount(IEnumerable<_STAGE_EVENT> running, int theme) =>
        running.Where(info => info.StageThemeID == theme).Sum(info => info.ReduceStaminaPer) / 100f;
}
