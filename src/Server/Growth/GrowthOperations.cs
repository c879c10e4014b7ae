using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class GrowthOperations
{
    /// <summary>Chances of a good and a great success, which give half as much again and twice as much experience.</summary>
    const double Good = 0.15;
    const double Great = 0.05;

    const int MostMaterials = 20;
    const int TopSkillLevel = 5;

    static ReinForceUnitRes Reinforce(Call call, ReinForceUnitReq request)
    {
        var target = call.Hero(request.nTargetUnitNo, ResultCode.eREINFORCE_INVALID_TARGET_UNIT_ID);
        Refusal.Unless(target._nLevel < Levels.Top(call.Tables, target._nGrade), ResultCode.eREINFORCE_TABLE_UNIT_LEVEL);
        var crew = new Crew(call);
        var materials = crew.Choose(request.listSourceUnitNo, ResultCode.eREINFORCE_INVALID_SOURCE_UNIT_ID, target._nUnitNo);
        Refusal.Unless(materials.Count is > 0 and <= MostMaterials, ResultCode.eREINFORCE_INVALID_SOURCE_UNIT_ID);
        Refusal.Unless(materials.TrueForAll(hero => Row(call, hero).unit_exclusive < 2), ResultCode.eREINFORCE_INVALID_EXCLUSIVE);

        var costs =
            call.Tables.GetConsumeExpCostTable(target._nLevel) ?? throw new Refusal(ResultCode.eREINFORCE_TABLE_CONSUME_EXP_COST);
        var each = target._nGrade switch
        {
            1 => costs.grade_1,
            2 => costs.grade_2,
            3 => costs.grade_3,
            4 => costs.grade_4,
            5 => costs.grade_5,
            _ => costs.grade_6,
        };
        call.Purse.Pay(
            call.Boosts.Price(each * materials.Count, eGuildBonus.UNIT_REINFORCE_COST_DOWN, eWorldEvent.REDUCE_GOLD_UNIT_POWERUP),
            ResultCode.eREINFORCE_NOT_ENOUGH_GOLD
        );

        var style = Row(call, target).battle_type;
        var (success, factor) = call.Random.NextDouble() switch
        {
            var luck when luck < Great + call.Boosts.Event(eWorldEvent.INCREASE_GREATE_RATE_UNIT_POWERUP) => (4, 2.0),
            var luck when luck < Great + Good + call.Boosts.Event(eWorldEvent.INCREASE_GOOD_RATE_UNIT_POWERUP) => (3, 1.5),
            _ => (2, 1.0),
        };
        var exp = materials.Sum(hero => Worth(call, hero, style)) * factor;
        var isTop = Levels.Train(call.Tables, target, (int)exp);
        crew.SendAway(materials);
        call.Goals.Did(Goal.Reinforce);
        return new ReinForceUnitRes
        {
            nTargetUnitNo = target._nUnitNo,
            nSuccessGrade = success,
            nGold = call.Info.Gold,
            listUnitInfo = call.Info._listUnitInfo,
            unitMaxLevelReward = isTop ? TopLevel.Reward(call, target) : new _OBTAIN_ITEM(),
            listAchieveInfo = call.Goals.Changed(),
        };
    }

    static UnitClassUpRes ClassUp(Call call, UnitClassUpReq request)
    {
        var target = call.Hero(request.nTargetUnitNo, ResultCode.eCLASSUP_INVALID_TARGET_UNIT);
        Refusal.Unless(target._nLevel == Levels.Top(call.Tables, target._nGrade), ResultCode.eCLASSUP_INVALID_TARGET_UNIT);
        var row = call.Tables.GetUnitClassUpTable(target._nGrade);
        // The last grade has a row without materials.
        if (row is not { count: > 0 })
            throw new Refusal(ResultCode.eCLASSUP_TABLE_UNIT_CLASS_UP);
        var crew = new Crew(call);
        var materials = crew.Choose(request.listSourceUnitNo, ResultCode.eCLASSUP_INVALID_SOURCE_UNIT, target._nUnitNo);
        Refusal.Unless(materials.Count == row.count, ResultCode.eCLASSUP_NOT_ENOUGH_SOURCE_UNIT);
        var style = Row(call, target).battle_type;
        Refusal.Unless(
            materials.TrueForAll(hero =>
                hero._nGrade == row.grade
                && (
                    Row(call, hero).unit_exclusive == 0
                    || Row(call, hero) is { unit_exclusive: 2 } helper && helper.battle_type == style
                )
            ),
            ResultCode.eCLASSUP_INVALID_SOURCE_UNIT
        );
        call.Purse.Pay(
            call.Boosts.Price(row.cost, eGuildBonus.UNIT_CLASSUP_COST_DOWN, eWorldEvent.REDUCE_GOLD_UNIT_EVOLVE),
            ResultCode.eCLASSUP_NOT_ENOUGH_GOLD
        );

        target.SetClassup();
        crew.SendAway(materials);
        call.Goals.Did(Goal.ClassUp);
        call.Goals.Reached(Goal.HeroGrade, target._nGrade);
        return new UnitClassUpRes
        {
            nTargetUnitNo = target._nUnitNo,
            nGold = call.Info.Gold,
            listUnitInfo = call.Info._listUnitInfo,
            nUnitBookGradeAchieveUnitMaxLevelCateId = new BookRewards(call).ReadyCategoryOf(target),
            listAchieveInfo = call.Goals.Changed(),
        };
    }

    static SkillLevelUpRes TrainSkill(Call call, SkillLevelUpReq request)
    {
        var target = call.Hero(request.nTargetUnitNo, ResultCode.eREINFORCE_INVALID_TARGET_UNIT_ID);
        Refusal.Unless(request.nSkillNo is 1 or 2, ResultCode.eREINFORCE_INVALID_TARGET_UNIT_ID);
        ref var level = ref request.nSkillNo == 1 ? ref target._nSkillLevel1 : ref target._nSkillLevel2;
        Refusal.Unless(level < TopSkillLevel, ResultCode.eREINFORCE_TABLE_UNIT_LEVEL);
        var (kind, from) = (Row(call, target), level);
        var step = call.Tables.GetUnitSkillLvUpTableList().Find(row => row.grade == kind.grade && row.skillLv == from);
        var crew = new Crew(call);
        var materials = crew.Choose(request.nSourceUnitNos, ResultCode.eREINFORCE_INVALID_SOURCE_UNIT_ID, target._nUnitNo);
        Refusal.Unless(materials.Count == (step?.require_count ?? 0), ResultCode.eUNIT_SKILL_LEVEL_UP_UNIT_COUNT_NOT_EQUAL);
        Refusal.Unless(
            materials.TrueForAll(hero =>
                Row(call, hero) is var row && (row.unit_category_ID == kind.unit_category_ID || row.unit_exclusive == 3)
            ),
            ResultCode.eREINFORCE_INVALID_SOURCE_UNIT_ID
        );
        call.Purse.Pay(
            call.Boosts.Price(step?.value ?? 0, eGuildBonus.UNIT_SKILL_LEVELUP_COST_DOWN),
            ResultCode.eREINFORCE_NOT_ENOUGH_GOLD
        );

        level++;
        crew.SendAway(materials);
        return new SkillLevelUpRes
        {
            nTargetUnitNo = target._nUnitNo,
            nGold = call.Info.Gold,
            listUnitInfo = call.Info._listUnitInfo,
            listAchieveInfo = call.Goals.Changed(),
        };
    }

    static UnitUltimateUpRes WakeUp(Call call, UnitUltimateUpReq request)
    {
        var target = call.Hero(request.nTargetUnitNo, ResultCode.eULTIMATEUP_INVALID_TARGET_UNIT);
        Refusal.Unless(target._nUltimateGrade < target._nGrade, ResultCode.eULTIMATEUP_INVALID_TARGET_UNIT);
        var step =
            call.Tables.GetUnitUltimateUpTable(
                call.Tables.GetRemoteStatTable(target._nUnitId)?.GetUnitUltimateUpTableID(target._nUltimateGrade + 1) ?? 0
            ) ?? throw new Refusal(ResultCode.eULTIMATEUP_TABLE_UNIT_ULTIMATE);
        call.Purse.Pay(
            call.Boosts.Price(step.ultimate_cost, eGuildBonus.UNIT_ULTIMATEUP_COST_DOWN, eWorldEvent.REDUCE_GOLD_UNIT_AWAKEN),
            ResultCode.eULTIMATEUP_NOT_ENOUGH_GOLD
        );
        foreach (
            var (item, count) in (ReadOnlySpan<(int, int)>)
                [
                    (step.material_id_1, step.material_count_1),
                    (step.material_id_2, step.material_count_2),
                    (step.material_id_3, step.material_count_3),
                    (step.material_id_4, step.material_count_4),
                    (step.material_id_5, step.material_count_5),
                ]
        )
            if (item != 0)
                call.Purse.Take(item, count, ResultCode.eULTIMATEUP_NOT_ENOUGH_CRYSTAL);

        target._nUltimateGrade++;
        if (step.unit_id != 0)
        {
            target._nUnitId = step.unit_id;
            call.Get<HeroBook>().Met.Add(step.unit_id);
            foreach (var slot in call.Info._listTeamInfo.Where(slot => slot.UnitNo == target._nUnitNo))
                slot.UnitID = step.unit_id;
        }
        var book = new BookRewards(call);
        return new UnitUltimateUpRes
        {
            nTargetUnitNo = target._nUnitNo,
            nGold = call.Info.Gold,
            listUnitInfo = call.Info._listUnitInfo,
            listCrystalInfo = call.Info._listCrystalInfo,
            listAchieveInfo = call.Goals.Changed(),
            nUnitBookGradeAchieveUnitMaxLevelCateId = book.ReadyCategoryOf(target),
            bUnitBookUnitAchieveComplete = book.HasReadyCollection(),
        };
    }

    static UnitLockRes Lock(Call call, UnitLockReq request)
    {
        var hero = call.Hero(request.nUnitNo, ResultCode.eTITLE_NOT_FOUND_UNIT);
        hero._bLock = request.bLock;
        return new UnitLockRes { nUnitNo = hero._nUnitNo, bLock = hero._bLock };
    }

    /// <summary>A woken hero may show the look from before.</summary>
    static ChangeUnitUltimateShowRes ChangeLook(Call call, ChangeUnitUltimateShowReq request)
    {
        var hero = call.Hero(request.UnitNo, ResultCode.eTITLE_NOT_FOUND_UNIT);
        hero._nUltimateShow = request.UltimateShow;
        return new ChangeUnitUltimateShowRes { UnitNo = hero._nUnitNo, UltimateShow = hero._nUltimateShow };
    }

    static UTable_Unit Row(Call call, _UNIT_INFO hero) => call.Tables.GetUnitTable(hero._nUnitId)!;

    /// <summary>Experience that a hero passes on, as the client previews it: half as much again to one of the same style.</summary>
    static int Worth(Call call, _UNIT_INFO hero, int style)
    {
        var row = Row(call, hero);
        var rarity = call.Tables.GetRemoteStatTable(row.id)!.exp_grade;
        var exp =
            call.Tables.GetConsumeExpBonusTable(rarity)!.value_bonus
            + (int)(hero._nExp * 0.1f)
            + call.Tables.GetConsumeExpBonusTable(hero._nGrade)!.grade_bonus;
        return (int)Math.Round(exp * (row.battle_type == style ? 1.5 : 1.0), MidpointRounding.ToEven);
    }
}
