using Kestrin.Client;
using Kestrin.Client.Growth;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Tests;

/// <summary>
/// Grows one team of four as a steady player does. The screens' own requests do it: only for a mission is it worth the way
/// through the screens.
/// </summary>
sealed class GuideCrew(GuideGame game)
{
    const int MostMaterials = 20,
        Crowd = 20,
        MostKept = 12,
        OrbSlots = 4;

    /// <summary>Gold with which a player buys more than the next step needs.</summary>
    public const int Plenty = 50_000;

    /// <summary>Build-ups up to the first rarely fail; those up to the second are for a full purse.</summary>
    const int SafeOrbLevel = 6,
        DearOrbLevel = 12;

    /// <summary>The small hero who is raised for a class-up. Until then nobody else learns.</summary>
    long pupil;
    bool savesForPupil,
        savesForAwakening;

    static ULocalPlayer Player => ULocalPlayer.Instance;
    static UGameTableManager Tables => UGameTableManager.Instance;
    static UNetworkPlayerData Account => Player.netPlayerData;

    /// <summary>Gold for growth: the next mission's price is put aside.</summary>
    int Gold => Player.playerWallet.GetUserReource(EWalletType.Gold) - Reserve;

    public int Reserve { get; set; }

    /// <summary>The next mission asks for one great hero, so the others wait.</summary>
    public bool RaisesOne { get; set; }

    /// <summary>The heroes of the stage team, the tag hero last.</summary>
    public static List<UNetworkUnitData> Team =>
        [.. Account.CurrStageTeamData.AllUnitNos.Select(Account.FindUnitData).OfType<UNetworkUnitData>()];

    static UNetworkUnitData? TagHero => Account.FindUnitData(Account.CurrStageTeamData[ETeamSlotType.TeamSlot_TagForLeader]);

    /// <summary>What the stages compare with their needed power: the three who fight.</summary>
    public static int Power => Team.Take(3).Sum(Player.GetFightingPower);

    IEnumerable<UNetworkUnitData> Spare =>
        Account.unitDatas.Values.Where(hero => MaterialPicker.IsFree(hero.unitNo) && hero.unitNo != pupil);

    static UTable_Unit RowOf(UNetworkUnitData hero) => Tables.GetUnitTable(hero.unitTableID)!;

    static bool IsHelper(UNetworkUnitData hero) => RowOf(hero).ExclusiveType != EXCLUSIVE_TYPE.None;

    public static bool IsGrown(UNetworkUnitData hero) => hero.unitLevel >= LevelRules.MaxHeroLevel(Tables, hero.unitGrade);

    /// <summary>The helpers for the class-ups for which the team is ready, by their numbers.</summary>
    public static IEnumerable<int> WantedHelpers =>
        from hero in Team
        where IsGrown(hero) && hero.unitGrade < Const_MaxGrade
        from helper in Tables.GetUnitTableList()
        where
            helper.ExclusiveType == EXCLUSIVE_TYPE.ClassUp
            && helper.grade == hero.unitGrade
            && helper.battle_type == RowOf(hero).battle_type
        select helper.id;

    /// <summary>The crystals that the leader's next awakening lacks.</summary>
    public static IEnumerable<int> WantedCrystals =>
        Team[0] is var leader
        && leader.ultimateGrade < leader.unitGrade
        && WakeUpRules.Step(Tables, leader.unitTableID, leader.ultimateGrade + 1) is { } step
            ? WakeUpRules.Materials(step).Where(need => !Has(need)).Select(need => need.ItemID)
            : [];

    public void Grow()
    {
        savesForAwakening = false;
        FillTeam();
        if (savesForPupil)
            return;
        pupil = 0;
        while (Team.Exists(ClassUp)) { }
        while (Team.Exists(Train)) { }
        while (Team.Exists(Awaken)) { }
        while (InOrder(Team.Where(hero => !IsGrown(hero))).Any(Reinforce)) { }
        while (Team.Exists(ClassUp)) { }
        RaiseMaterials();
        Team.ForEach(WearGear);
        while (Team.Exists(BuildUpOrb)) { }
        Scout();
    }

    IEnumerable<UNetworkUnitData> InOrder(IEnumerable<UNetworkUnitData> heroes) =>
        RaisesOne
            ? heroes.OrderByDescending(hero => (hero.unitGrade, hero.unitLevel))
            : heroes.OrderBy(hero => (hero.unitGrade, hero.unitLevel));

    /// <summary>With gold to spare the others grow too, for the class-ups that lack only heroes.</summary>
    void RaiseMaterials()
    {
        foreach (var grown in Team.Where(hero => IsGrown(hero) && hero.unitGrade < Const_MaxGrade).ToList())
            while (
                Gold > Plenty
                && MaterialsForClassUp(grown) == null
                && Spare
                    .Where(hero => !IsHelper(hero) && hero.unitGrade < grown.unitGrade)
                    .MaxBy(hero => (hero.unitGrade, hero.unitExp))
                    is { } next
            )
            {
                while (!IsGrown(next) && Reinforce(next)) { }
                if (!ClassUp(next))
                    return;
            }
    }

    /// <summary>Who is neither needed nor kept goes scouting, and now and then somebody new comes for it.</summary>
    public void Scout(bool isAll = false)
    {
        if (!ContentsLocks.IsOpen(CONTENTS_LOCK.Compose))
            return;
        var kept = isAll ? [] : Kept();
        while (
            Spare
                .Where(hero => !IsHelper(hero) && !kept.Contains(hero.unitNo))
                .Take(MostMaterials)
                .Select(hero => hero.unitNo)
                .ToList()
                is { Count: > 0 } scouts
        )
        {
            if (Player.playerWallet.GetUserReource(EWalletType.PioneerPoint) >= ComposeRules.HatchPoints(Tables))
                game.Ask<object>(UGameProtocol.instance.Req_UnitHatchReq);
            if (game.Ask<object>((done, refused) => UGameProtocol.instance.Req_UnitMeltReq(done, refused, scouts)) == null)
                return;
        }
    }

    /// <summary>The best of the others becomes the tag hero, and stays it once it was born with four stars.</summary>
    public void FillTeam()
    {
        var best = Spare.Where(hero => !IsHelper(hero)).MaxBy(hero => (RowOf(hero).grade, hero.unitExp));
        if (best == null || TagHero is { } tag && RowOf(tag).grade >= Math.Min(4, RowOf(best).grade))
            return;
        var wanted = new UNetworkTeamData(eTeamType.STAGE_1);
        wanted.SetUnits(Account.CurrStageTeamData);
        wanted[ETeamSlotType.TeamSlot_TagForLeader] = best.unitNo;
        var team = ULocalPlayer.ConvertToServerTeamInfoData(wanted, eTeamType.STAGE_1);
        game.Do((done, refused) => UGameProtocol.instance.REQ_UpdateTeamInfo(done, refused, team, eTeamType.STAGE_1));
    }

    /// <summary>The others with the most stars are kept: they are material for class-ups. So is what the pupil will need.</summary>
    HashSet<long> Kept() =>
        [
            .. Account.FindUnitData(pupil) is { } learner ? MaterialsForClassUp(learner) ?? [] : [],
            .. Spare
                .Where(hero => !IsHelper(hero) && hero.unitGrade >= 3)
                .OrderByDescending(hero => (hero.unitGrade, RowOf(hero).grade, hero.unitExp))
                .Take(MostKept)
                .Select(hero => hero.unitNo),
        ];

    bool Reinforce(UNetworkUnitData hero)
    {
        var style = RowOf(hero).battle_type;
        var kept = Kept();
        var materials = Spare
            .Where(other =>
                other.unitNo != hero.unitNo && !kept.Contains(other.unitNo) && GrowthRules.IsReinforceMaterial(RowOf(other))
            )
            .OrderByDescending(material => RowOf(material).battle_type == style)
            .Take(MostMaterials)
            .TakeWhile(
                (_, place) => GrowthRules.ReinforcePrice(Tables, hero.unitGrade, hero.unitLevel, place + 1) <= Gold - Saved
            )
            .Select(material => material.unitNo)
            .ToList();
        return materials.Count > 0
            && game.Ask<object>(
                (done, refused) => UGameProtocol.instance.REQ_ReinForceUnit(done, refused, hero.unitNo, materials)
            ) != null;
    }

    /// <summary>Gold that a hero who has reached its highest level is waiting for.</summary>
    int Saved =>
        savesForAwakening
            ? 0
            : Team.Where(IsGrown)
                .Select(hero => GrowthRules.ClassUpStep(Tables, hero.unitGrade)?.cost ?? 0)
                .DefaultIfEmpty()
                .Max();

    /// <summary>
    /// A hero who could have one more star at once. The team takes long to get there; a small hero is raised for it, with all that
    /// the visits bring.
    /// </summary>
    public UNetworkUnitData? ReadyForClassUp()
    {
        savesForPupil = true;
        if (Account.FindUnitData(pupil) == null)
            pupil =
                Account
                    .unitDatas.Values.Where(hero => !IsHelper(hero) && CanPayClassUp(hero) && MaterialsForClassUp(hero) != null)
                    .OrderBy(hero => hero.unitGrade)
                    .ThenByDescending(hero => hero.unitExp)
                    .FirstOrDefault()
                    ?.unitNo
                ?? 0;
        while (Account.FindUnitData(pupil) is { } hero && !IsGrown(hero) && Reinforce(hero)) { }
        if (
            Account.FindUnitData(pupil) is not { } grown
            || !IsGrown(grown)
            || !CanPayClassUp(grown)
            || MaterialsForClassUp(grown) == null
        )
            return null;
        savesForPupil = false;
        return grown;
    }

    bool ClassUp(UNetworkUnitData hero) =>
        IsGrown(hero)
        && CanPayClassUp(hero)
        && MaterialsForClassUp(hero) is { } materials
        && game.Do((done, refused) => UGameProtocol.instance.REQ_UnitClassUpReq(done, refused, hero.unitNo, materials));

    bool CanPayClassUp(UNetworkUnitData hero) => Gold >= GrowthRules.ClassUpStep(Tables, hero.unitGrade)?.cost;

    List<long>? MaterialsForClassUp(UNetworkUnitData hero)
    {
        if (GrowthRules.ClassUpStep(Tables, hero.unitGrade) is not { } step)
            return null;
        var materials = Spare
            .Where(other => other.unitNo != hero.unitNo)
            .Where(other => other.unitGrade == step.grade && GrowthRules.IsClassUpMaterial(RowOf(other), RowOf(hero).battle_type))
            .OrderByDescending(IsHelper)
            .ThenBy(other => RowOf(other).grade)
            .ThenBy(other => other.unitExp)
            .Take(step.count)
            .Select(other => other.unitNo)
            .ToList();
        return materials.Count == step.count ? materials : null;
    }

    /// <summary>A hero whose main skill can be trained at once; the furthest first.</summary>
    public UNetworkUnitData? ReadyForTraining() =>
        Account
            .unitDatas.Values.Where(hero =>
                !IsHelper(hero)
                && hero.skillLevels[0] < Const_MaxSkillLevel
                && GrowthRules.SkillStep(Tables, RowOf(hero), hero.skillLevels[0]) is { } step
                && Gold >= step.value
                && Spare.Count(other => other != hero && GrowthRules.IsSkillMaterial(RowOf(other), RowOf(hero)))
                    >= step.require_count
            )
            .MaxBy(hero => hero.skillLevels[0]);

    bool Train(UNetworkUnitData hero)
    {
        for (var skill = 0; skill < 2; skill++)
        {
            if (
                hero.skillLevels[skill] >= Const_MaxSkillLevel
                || GrowthRules.SkillStep(Tables, RowOf(hero), hero.skillLevels[skill]) is not { } step
            )
                continue;
            var materials = Spare
                .Where(other => GrowthRules.IsSkillMaterial(RowOf(other), RowOf(hero)))
                .Take(step.require_count)
                .Select(other => other.unitNo)
                .ToList();
            var isSub = skill == 1;
            if (
                Gold - Saved >= step.value
                && materials.Count == step.require_count
                && game.Ask<object>(
                    (done, refused) => UGameProtocol.instance.Req_SkillLevelUpReq(done, refused, hero.unitNo, materials, isSub)
                ) != null
            )
                return true;
        }
        return false;
    }

    /// <summary>The leader lacks at most gold for its next step.</summary>
    public bool SavesForAwakening() =>
        savesForAwakening =
            Team[0] is var leader
            && leader.ultimateGrade < leader.unitGrade
            && WakeUpRules.Step(Tables, leader.unitTableID, leader.ultimateGrade + 1) is { } step
            && HasCrystals(step);

    public bool Awaken(UNetworkUnitData hero) =>
        CanAwaken(hero) && game.Do((done, refused) => UGameProtocol.instance.Req_UnitUltimateUp(done, refused, hero.unitNo));

    public bool CanAwaken(UNetworkUnitData hero) =>
        hero.ultimateGrade < hero.unitGrade
        && WakeUpRules.Step(Tables, hero.unitTableID, hero.ultimateGrade + 1) is { } step
        && Gold - Saved >= step.ultimate_cost
        && HasCrystals(step);

    static bool HasCrystals(UTable_UnitUltimateUp step) => WakeUpRules.Materials(step).TrueForAll(Has);

    static bool Has(WakeUpNeectItemData need) =>
        Player.playerWallet.GetUltimateMaterialCount((EMaterial)need.ItemID) >= need.NeedCount;

    /// <summary>Orbs for health where there are some, which bosses ask for, and any emblems.</summary>
    void WearGear(UNetworkUnitData hero)
    {
        for (var place = 0; place < OrbSlots; place++)
            WearBest(hero, place, hero.EquipOrb[place], orb => (int)orb.obSlotType == place);
        for (var place = 0; place < OrbRules.OpenEmblemSlots(Tables, hero.unitTableID, hero.ultimateGrade); place++)
            WearBest(hero, place, hero.EquipEmblem[place], emblem => (int)emblem.emblemEquipSlot == place);
    }

    void WearBest(UNetworkUnitData hero, int place, long worn, Func<UNetworkOrbData, bool> isRight)
    {
        var best = Account.orbDatas.Values.Where(item => item.useUnitNo == 0 && isRight(item)).MaxBy(Worth);
        if (best != null && Worth(best) > (Account.FindOrbData(worn) is { } old ? Worth(old) : 0))
            game.Ask<object>(
                (done, refused) => UGameProtocol.instance.Req_EquipOrbReq(done, refused, hero.unitNo, best.itemNo, place)
            );
    }

    /// <summary>A better one is worth the build-ups only when it is much better.</summary>
    static double Worth(UNetworkOrbData item) =>
        (int)item.itemGrade
        + item.upgradeCount / (double)SafeOrbLevel
        + (item.itemAbilityType == EItemAbilityType.HPMaxPer ? 1.5 : 0);

    bool BuildUpOrb(UNetworkUnitData hero) =>
        hero
            .EquipOrb.Concat(hero.EquipEmblem)
            .Select(Account.FindOrbData)
            .OfType<UNetworkOrbData>()
            .Where(orb => orb.upgradeCount < (Gold > Plenty ? DearOrbLevel : SafeOrbLevel))
            .MinBy(orb => orb.upgradeCount)
            is { } orb
        && OrbRules
            .EnchantSteps(Tables, orb.itemType == EEquipItemType.Orb ? eOrb.ORB : eOrb.ORB_EX, (int)orb.itemGrade)
            .Find(step => step.enchant_level == orb.upgradeCount + 1)
            is { } step
        && Gold - Saved >= 2 * step.cost
        && game.Ask<object>((done, refused) => UGameProtocol.instance.Req_EnchantOrbReq(done, refused, orb.itemNo)) != null;
}
