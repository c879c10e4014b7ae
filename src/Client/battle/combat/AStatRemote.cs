/*
 * Builds a hero's base values from its unit record plus the bonuses of orbs, title, costumes and
 * guild raid, and works out the values the party shares. InitializeCSV gathers the bonus sources,
 * then SettingStatCSV adds them up; the inherited refreshes turn the base values into present
 * ones. UnionReflashAllStat sums present values over the party, so the members' own refreshes have
 * to come first. The results are stored on the leader pawn, and the union properties here read and
 * write them there.
 */
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// A hero's values: those of its record, and what it wears. A party shares one pool of health; that and the other union values are
/// kept on its leader.
/// </summary>
public sealed class AStatRemote : AStatBase
{
    UTable_RemoteStat? statTable;
    ARemotePawn? ownerRemote;

    public int RemoteStatTableID => statTable?.id ?? 0;

    public UOrbStatData? OrbStatData { get; private set; }
    public UTitleItemStatData? TitleStatData { get; private set; }
    public UCostumeStatData? CostumeStatData { get; private set; }

    /// <summary>What the guild has bought for its raid; nothing in other stages.</summary>
    public UTitleItemStatData? GuildRaidTitleStatData { get; private set; }

    // From orbs, the title and the guild raid, in percent.
    public float ItemCooltimePercent { get; private set; }
    public float ItemAccuPercent { get; private set; }
    public float ItemDebuffTimePercent { get; private set; }
    public float ItemBuffTimePercent { get; private set; }
    public float ItemTakenCriDmgPercent { get; private set; }
    public float ItemUncontrolTimePercent { get; private set; }

    ARemoteLeaderPawn? Leader => ownerRemote?.LeaderPawnForRemote;

    /// <summary>
    /// Without a running battle the factor is 1, which leaves the health as it is.
    /// </summary>
    static int HealthCorrection => UGameplayInfo.instance?.GetHealthCorrection() ?? 1;

    public override int Union_HealthPoint
    {
        get => Leader?.Union_HealthPoint ?? 0;
        // Without a leader the write is dropped, and the getter answers 0.
        set => Leader?.Union_HealthPoint = Math.Max(0, Math.Min(value, Union_HealthPointMax));
    }

    public override int Union_HealthPointMax
    {
        get => Leader?.Union_HealthPointMax ?? 0;
        set
        {
            Leader?.Union_HealthPointMax = value;
            // Runs after the new maximum is stored, since the health setter limits against that:
            // health 900 under a new maximum of 600 becomes 600.
            Union_HealthPoint = Math.Min(Union_HealthPoint, value);
        }
    }

    public override float Union_HealthRatio => Ratio(Union_HealthPoint, Union_HealthPointMax);
    /// <summary>
    /// Whole-number division takes the factor out again, so a pool of 1000 with a factor of 3 reads
    /// 333. A factor of 0 gives 0 instead of a division by zero.
    /// </summary>
    public override int Original_Union_HealthPoint => HealthCorrection is var factor and not 0 ? Union_HealthPoint / factor : 0;

    public override int Original_Union_HealthPointMax
    {
        get => Leader?.Original_Union_HealthPointMax ?? 0;
        set => Leader?.Original_Union_HealthPointMax = value;
    }

    public override float AVE_Defence
    {
        get => Leader?.Ave_Defence ?? 0;
        set => Leader?.Ave_Defence = value;
    }

    public override float Union_ResistPercent => Leader?.Union_ResistPercent ?? 0;

    // --- base values ---

    public override bool InitializeCSV(APawn owner)
    {
        // An owner of another kind leaves both references null, and the inherited refreshes that
        // ask for an owner then do nothing.
        OwnerPawn = ownerRemote = owner as ARemotePawn;
        if (ownerRemote == null)
            return false;
        statTable = Tables.GetRemoteStatTable(ownerRemote.UnitTableID);
        var unit = ownerRemote.NetUnitData;
        var account = AccountOf(ownerRemote);
        // No account means no orb or costume bonus; Sum passes over the nulls. The title needs
        // just the unit, so it is built either way.
        OrbStatData = account == null ? null : new UOrbStatData(unit, account.orbDatas);
        CostumeStatData = account == null ? null : new UCostumeStatData(unit, account.costumeDatas);
        TitleStatData = new UTitleItemStatData(unit, unit?.EquipTitle ?? 0);
        GuildRaidTitleStatData = GuildRaidBonus(unit);
        SettingStatCSV();
        return true;
    }

    /// <summary>Where the hero's orbs and costumes lie.</summary>
    static UNetworkUserData? AccountOf(ARemotePawn hero)
    {
        // Tested before IsLocalPlayer, so a friend's hero gets the friend's account even if both
        // flags are set.
        if (hero.IsFriendRemote)
            return Player.friendDataManage.FindFriendUserNo(Player.joinFriendUnitData.friendUserNo)
                ?? Player.friendDataManage.GetExperienceFriendData();
        if (hero.IsLocalPlayer)
            return Player.netPlayerData;
        return UGameplayInfo.instance?.Opponent;
    }

    static UTitleItemStatData GuildRaidBonus(UNetworkUnitData? unit)
    {
        var progress = Player.playerSceneData;
        if (progress.stageGroupID != (int)STAGE_THEME_GROUP_ID.Guild_Raid)
            return new UTitleItemStatData(null, []);
        // Ids whose advantage row is missing come back as null and are dropped by OfType.
        var rows = progress
            .ingameStartGuildRaidBuffTableIDList.Select(Tables.GetStageAdvantageTable)
            .OfType<UTable_StageAdvantage>();
        return new UTitleItemStatData(unit, rows.Select(row => ((EItemAbilityType)row.ability_type, (float)row.ability_value)));
    }

    public void SettingStatCSV()
    {
        // Without a unit record the base values keep what they had, though InitializeCSV still
        // reports true.
        if (ownerRemote?.NetUnitData is not { } unit)
            return;
        // Costumes give health, attack and defence only.
        UStatBonus?[] all = [OrbStatData, TitleStatData, CostumeStatData, GuildRaidTitleStatData];
        UStatBonus?[] items = [OrbStatData, TitleStatData, GuildRaidTitleStatData];

        // The bonuses are added as fractions and rounded once: 0.4 and 0.4 add 1 health, where
        // rounding each would add none.
        BaseHealthPointMax = unit.health + (int)MathF.Round(Sum(all, bonus => bonus.final_Add_HP));
        BaseStrength = unit.strengthPower + Sum(all, bonus => bonus.final_Add_Attack);
        BaseDefence = unit.defencePower + Sum(all, bonus => bonus.final_Add_Defence);
        BaseCriticalChance = unit.criticalChance + (int)MathF.Round(Sum(items, bonus => bonus.final_Add_CritPercent));
        // The record and the items count in percent, the base value is a factor: 150 with 20 from
        // items becomes 1.7.
        BaseCriDamageRate = (unit.criticalDemage + Sum(items, bonus => bonus.final_Add_CritDmgPercent)) * 0.01f;
        BaseResistPercent = unit.resist + Sum(items, bonus => bonus.final_ResistPercent);

        ItemCooltimePercent = Sum(items, bonus => bonus.final_CoolAccPercent);
        ItemAccuPercent = Sum(items, bonus => bonus.final_AccuPercent);
        ItemDebuffTimePercent = Sum(items, bonus => bonus.final_deBuffTimePercent);
        ItemBuffTimePercent = Sum(items, bonus => bonus.final_buffTimePercent);
        ItemTakenCriDmgPercent = Sum(items, bonus => bonus.final_TakeCritDmgPercent);
        ItemUncontrolTimePercent = Sum(items, bonus => bonus.final_unControlTimePercent);
    }

    static float Sum(UStatBonus?[] bonuses, Func<UStatBonus, float> value) => bonuses.OfType<UStatBonus>().Sum(value);

    // --- the party's values; the tag hero has no part in them ---

    /// <param name="isApplyHealthPoint">Also fills the party's health.</param>
    /// <param name="isLimitCurrentHealthPoint">A lower maximum takes the party's health down with it.</param>
    public void UnionReflashAllStat(bool isApplyHealthPoint, bool isLimitCurrentHealthPoint)
    {
        ReflashUnionHealth(isApplyHealthPoint, isLimitCurrentHealthPoint);
        ReflashAVEDefence();
        ReflashSumResistPercent();
    }

    /// <summary>
    /// Null for a tag hero, which makes the three union refreshes return before they write
    /// anything.
    /// </summary>
    ARemoteLeaderPawn? PartyLeader => ownerRemote is { IsTagRemote: false } ? Leader : null;

    /// <summary>
    /// Empty without a battle, so the sums then hold the leader's share alone.
    /// </summary>
    ARemotePawn[] Partners =>
        ownerRemote != null && UGameplayInfo.instance is { } battle ? battle.GetRemoteSecondarys(ownerRemote) : [];

    public void ReflashUnionHealth(bool isApplyHealthPoint, bool isLimitCurrentHealthPoint)
    {
        if (PartyLeader is not { MyActorStat: { } first } leader)
            return;
        var sum = first.HealthPointMax;
        foreach (var partner in Partners)
            sum += partner.MyActorStat?.HealthPointMax ?? 0;
        // The plain sum is kept beside the corrected one: members with 1000, 800 and 700 give 2500
        // here and, with a factor of 3, 7500 in Union_HealthPointMax.
        leader.Original_Union_HealthPointMax = sum;
        leader.Union_HealthPointMax = sum * HealthCorrection;
        if (isApplyHealthPoint)
            leader.Union_HealthPoint = leader.Union_HealthPointMax;
        // With neither flag set, this method changes the maximum and does not write the party's
        // health.
        if (isLimitCurrentHealthPoint)
            leader.Union_HealthPoint = Math.Min(leader.Union_HealthPoint, leader.Union_HealthPointMax);
    }

    public void ReflashAVEDefence()
    {
        if (PartyLeader is not { MyActorStat: { } first } leader)
            return;
        var sum = first.Defence;
        foreach (var partner in Partners)
            sum += partner.MyActorStat?.Defence ?? 0;
        leader.Union_Defence = sum;
        // Divides by the leader's count of heroes in play, not by the number of members summed: a
        // sum of 60 with a count of 3 gives 20. Max keeps a count of 0 from dividing by zero.
        leader.Ave_Defence = sum / Math.Max(1, leader.GameplayingRemoteCount);
    }

    /// <summary>Partners add their base resist: they carry copies of the leader's buffs, which would count again.</summary>
    public void ReflashSumResistPercent()
    {
        if (PartyLeader is not { MyActorStat: { } first } leader)
            return;
        // The leader's share includes its buffs, so ReflashResistPercent has to run first;
        // ReflashAllStat doesn't call it. A leader at 30 and two partners with a base of 5 give
        // 40, and the sum isn't limited to 100 here.
        var sum = first.ResistPercent;
        foreach (var partner in Partners)
            sum += partner.MyActorStat?.BaseResistPercent ?? 0;
        leader.Union_ResistPercent = sum;
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        statTable = null;
        // From here on Leader is null, so the union getters answer 0 and their setters do nothing.
        ownerRemote = null;
        OrbStatData = null;
        CostumeStatData = null;
        TitleStatData = GuildRaidTitleStatData = null;
    }
}
