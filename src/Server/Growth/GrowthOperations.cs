/*
 * Requests that improve one hero of the player, and two that only set a flag on it. Reinforce,
 * ClassUp and TrainSkill follow one order: find the target, let HeroConsumption.Choose vet the
 * materials, pay, change the target, then consume the materials. WakeUp pays with gold and items
 * instead of heroes. The target is changed in place, and the replies return the player's own
 * lists, so they are built last, when all changes are done.
 */
using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class GrowthOperations
{
    /// <summary>Chances of a good and a great success, which give half as much again and twice as much experience.</summary>
    const double Good = 0.15;
    const double Great = 0.05;

    /// <summary>
    /// Reinforce alone uses this limit; ClassUp and TrainSkill want exactly the count that their
    /// table step names.
    /// </summary>
    const int MostMaterials = 20;

    static ReinForceUnitRes Reinforce(Call call, ReinForceUnitReq request)
    {
        var target = call.Hero(request.nTargetUnitNo, ResultCode.eREINFORCE_INVALID_TARGET_UNIT_ID);
        Refusal.Unless(
            target._nLevel < LevelRules.MaxHeroLevel(call.Tables, target._nGrade),
            ResultCode.eREINFORCE_TABLE_UNIT_LEVEL
        );
        var consumption = new HeroConsumption(call);
        // Passing the target's number as the exception keeps a hero from being its own material;
        // otherwise Consume would remove the hero that was just trained.
        var materials = consumption.Choose(
            request.listSourceUnitNo,
            ResultCode.eREINFORCE_INVALID_SOURCE_UNIT_ID,
            target._nUnitNo
        );
        Refusal.Unless(materials.Count is > 0 and <= MostMaterials, ResultCode.eREINFORCE_INVALID_SOURCE_UNIT_ID);
        Refusal.Unless(
            materials.TrueForAll(hero => GrowthRules.IsReinforceMaterial(Row(call, hero))),
            ResultCode.eREINFORCE_INVALID_EXCLUSIVE
        );

        // A level without a cost row is refused before a price is worked out from it.
        Refusal.Unless(call.Tables.GetConsumeExpCostTable(target._nLevel) != null, ResultCode.eREINFORCE_TABLE_CONSUME_EXP_COST);
        var price = GrowthRules.ReinforcePrice(call.Tables, target._nGrade, target._nLevel, materials.Count);
        call.Purse.Pay(
            call.Boosts.Price(price, eGuildBonus.UNIT_REINFORCE_COST_DOWN, eWorldEvent.REDUCE_GOLD_UNIT_POWERUP),
            ResultCode.eREINFORCE_NOT_ENOUGH_GOLD
        );

        var style = Row(call, target).battle_type;
        var great = Great + call.Boosts.Event(eWorldEvent.INCREASE_GREATE_RATE_UNIT_POWERUP);
        var good = Good + call.Boosts.Event(eWorldEvent.INCREASE_GOOD_RATE_UNIT_POWERUP);
        // One roll decides, with the great band lowest and the good band directly above it. With
        // nothing added by events, 0.03 is great, 0.12 is good because it is below 0.20, and 0.5
        // is normal. A higher great chance moves the good band up without narrowing it, as long as
        // the sum stays within 1.
        var (success, factor) = call.Random.NextDouble() switch
        {
            var luck when luck < great => (ESuccess_Type.Great, 2.0),
            var luck when luck < great + good => (ESuccess_Type.Good, 1.5),
            _ => (ESuccess_Type.Noraml, 1.0),
        };
        var exp = materials.Sum(hero => MaterialExp(call, hero, style)) * factor;
        // The cast drops the fraction: 333 experience at factor 1.5 is 499.5 and trains 499. The
        // result decides below whether TopLevel.Reward is asked, which pays once for each category
        // and grade.
        var isTop = Levels.Train(call.Tables, target, (int)exp);
        consumption.Consume(materials);
        call.Goals.Did(Goal.Reinforce);
        return new ReinForceUnitRes
        {
            nTargetUnitNo = target._nUnitNo,
            nSuccessGrade = (int)success,
            nGold = call.Info.Gold,
            listUnitInfo = call.Info._listUnitInfo,
            unitMaxLevelReward = isTop ? TopLevel.Reward(call, target) : new _OBTAIN_ITEM(),
            listAchieveInfo = call.Goals.Changed(),
        };
    }

    static UnitClassUpRes ClassUp(Call call, UnitClassUpReq request)
    {
        var target = call.Hero(request.nTargetUnitNo, ResultCode.eCLASSUP_INVALID_TARGET_UNIT);
        // The hero must stand exactly at the top level of its present grade.
        Refusal.Unless(
            target._nLevel == LevelRules.MaxHeroLevel(call.Tables, target._nGrade),
            ResultCode.eCLASSUP_INVALID_TARGET_UNIT
        );
        // No step for this grade means that the hero can't rise further, and the request is
        // refused.
        var row =
            GrowthRules.ClassUpStep(call.Tables, target._nGrade) ?? throw new Refusal(ResultCode.eCLASSUP_TABLE_UNIT_CLASS_UP);
        var consumption = new HeroConsumption(call);
        var materials = consumption.Choose(request.listSourceUnitNo, ResultCode.eCLASSUP_INVALID_SOURCE_UNIT, target._nUnitNo);
        Refusal.Unless(materials.Count == row.count, ResultCode.eCLASSUP_NOT_ENOUGH_SOURCE_UNIT);
        var style = Row(call, target).battle_type;
        // Each material needs the grade that the step names, which is read from the step and not
        // from the target.
        Refusal.Unless(
            materials.TrueForAll(hero => hero._nGrade == row.grade && GrowthRules.IsClassUpMaterial(Row(call, hero), style)),
            ResultCode.eCLASSUP_INVALID_SOURCE_UNIT
        );
        call.Purse.Pay(
            call.Boosts.Price(row.cost, eGuildBonus.UNIT_CLASSUP_COST_DOWN, eWorldEvent.REDUCE_GOLD_UNIT_EVOLVE),
            ResultCode.eCLASSUP_NOT_ENOUGH_GOLD
        );

        target.SetClassup();
        consumption.Consume(materials);
        call.Goals.Did(Goal.ClassUp);
        // Reads the grade after SetClassup, so the goal sees what that call has left; the book
        // lookup in the reply relies on the same order.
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
        // Has to come before the choice below, which would treat every number other than 1 as the
        // second skill.
        Refusal.Unless(request.nSkillNo is 1 or 2, ResultCode.eREINFORCE_INVALID_TARGET_UNIT_ID);
        // A reference to the hero's own field, not a copy: level++ further down writes straight
        // into the hero. The step and its price must therefore be looked up before that.
        ref var level = ref request.nSkillNo == 1 ? ref target._nSkillLevel1 : ref target._nSkillLevel2;
        Refusal.Unless(level < UGameDefine.Const_MaxSkillLevel, ResultCode.eREINFORCE_TABLE_UNIT_LEVEL);
        var kind = Row(call, target);
        var step = GrowthRules.SkillStep(call.Tables, kind, level);
        var consumption = new HeroConsumption(call);
        var materials = consumption.Choose(request.nSourceUnitNos, ResultCode.eREINFORCE_INVALID_SOURCE_UNIT_ID, target._nUnitNo);
        // Without a step the count must be 0 and the base price is 0. An empty list passes Choose,
        // so such a request goes through with no materials.
        Refusal.Unless(materials.Count == (step?.require_count ?? 0), ResultCode.eUNIT_SKILL_LEVEL_UP_UNIT_COUNT_NOT_EQUAL);
        Refusal.Unless(
            materials.TrueForAll(hero => GrowthRules.IsSkillMaterial(Row(call, hero), kind)),
            ResultCode.eREINFORCE_INVALID_SOURCE_UNIT_ID
        );
        call.Purse.Pay(
            call.Boosts.Price(step?.value ?? 0, eGuildBonus.UNIT_SKILL_LEVELUP_COST_DOWN),
            ResultCode.eREINFORCE_NOT_ENOUGH_GOLD
        );

        level++;
        consumption.Consume(materials);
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
        // The awakening can't overtake the grade: a hero of grade 5 may go from 4 to 5, but is
        // refused at 5.
        Refusal.Unless(target._nUltimateGrade < target._nGrade, ResultCode.eULTIMATEUP_INVALID_TARGET_UNIT);
        // Looked up by the present unit id and the next awakening grade, so it must come before
        // both are changed.
        var step =
            WakeUpRules.Step(call.Tables, target._nUnitId, target._nUltimateGrade + 1)
            ?? throw new Refusal(ResultCode.eULTIMATEUP_TABLE_UNIT_ULTIMATE);
        call.Purse.Pay(
            call.Boosts.Price(step.ultimate_cost, eGuildBonus.UNIT_ULTIMATEUP_COST_DOWN, eWorldEvent.REDUCE_GOLD_UNIT_AWAKEN),
            ResultCode.eULTIMATEUP_NOT_ENOUGH_GOLD
        );
        foreach (var (item, count) in WakeUpRules.Materials(step))
            call.Purse.Take(item, count, ResultCode.eULTIMATEUP_NOT_ENOUGH_CRYSTAL);

        target._nUltimateGrade++;
        // A unit_id of 0 means that the hero keeps its form and only the awakening grade rises.
        if (step.unit_id != 0)
        {
            target._nUnitId = step.unit_id;
            call.Get<HeroBook>().Met.Add(step.unit_id);
            // Team slots hold the unit id next to the hero's number. The number stays the same, so
            // without this loop the slots would go on naming the old form.
            foreach (var slot in call.Info._listTeamInfo.Where(slot => slot.UnitNo == target._nUnitNo))
                slot.UnitID = step.unit_id;
        }
        // Created once Met contains the new form, so that the book can be judged with it.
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

    /// <summary>
    /// The flag has an effect in HeroConsumption: a locked hero is refused as material until it is
    /// unlocked.
    /// </summary>
    static UnitLockRes Lock(Call call, UnitLockReq request)
    {
        var hero = call.Hero(request.nUnitNo, ResultCode.eTITLE_NOT_FOUND_UNIT);
        hero._bLock = request.bLock;
        return new UnitLockRes { nUnitNo = hero._nUnitNo, bLock = hero._bLock };
    }

    /// <summary>An awakened hero may show its look from before.</summary>
    static ChangeUnitUltimateShowRes ChangeLook(Call call, ChangeUnitUltimateShowReq request)
    {
        var hero = call.Hero(request.UnitNo, ResultCode.eTITLE_NOT_FOUND_UNIT);
        hero._nUltimateShow = request.UltimateShow;
        return new ChangeUnitUltimateShowRes { UnitNo = hero._nUnitNo, UltimateShow = hero._nUltimateShow };
    }

    /// <summary>
    /// Two different grades go in: exp_grade from the stat table, fixed by the unit id, and the
    /// hero's current _nGrade. The experience that the material has gathered and the target's
    /// battle type are passed along too.
    /// </summary>
    static int MaterialExp(Call call, _UNIT_INFO hero, int targetStyle)
    {
        var rarity = call.Tables.GetRemoteStatTable(hero._nUnitId)!.exp_grade;
        return GrowthRules.MaterialExp(call.Tables, hero._nUnitId, rarity, hero._nGrade, hero._nExp, targetStyle);
    }

    /// <summary>
    /// Relies on a table row for the hero's unit id, as callers use the result without a null
    /// check. After WakeUp has changed the id, this gives the row of the new form.
    /// </summary>
    static UTable_Unit Row(Call call, _UNIT_INFO hero) => call.Tables.GetUnitTable(hero._nUnitId)!;
}
