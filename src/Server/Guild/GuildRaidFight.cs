using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>A member's fight against a boss of the guild raid, which begins and ends like any stage.</summary>
static class GuildRaidFight
{
    /// <summary>Suppression points that bring a member one guild point.</summary>
    const int PointsForGuildPoint = 50;

    /// <summary>Guild points count a fight's raid points up to this many times a boss's worth.</summary>
    const int MostWorths = 5;

    /// <summary>Percent more raid points for the fight in which the boss falls.</summary>
    const int FinishingBonus = 10;

    /// <summary>Percent of a boss's health that a fight may claim beyond what it has lost: the last blow's rest, and what it has healed.</summary>
    const int DamageLeeway = 10;

    /// <summary>Lets a member in, for one try of the day. Gives the boss's health.</summary>
    public static int Enter(Call call, UTable_StageAttribute stage, StageEnterReq request)
    {
        var boss = GuildRaid.Of(call, Guild.Of(call)).Find(stage.id);
        if (boss.IsFought(call))
            throw new Refusal(
                ResultCode.eGUILD_RAID_NOT_YET_FINISH,
                new StageEnterRes
                {
                    szPlayingUserName = call.Store.FindAccount(boss.Fighter)!.Info.UserName,
                    dtPlayingBeginTime = boss.Since,
                }
            );
        var team = request.listTeamUnitNo.Select(call.Account.FindHero).OfType<_UNIT_INFO>().ToList();
        Refusal.Unless(
            team.TrueForAll(hero => Calendar.IsNewDay(hero._dtGuildRaidUseDatetime, call.Now)),
            ResultCode.eGUILD_RAID_ALREADY_USE_UNIT
        );
        foreach (var id in request.listBuffIds.Distinct())
            if (call.Tables.GetStageAdvantageTable(id) is { } bonus)
                call.Purse.Pay(
                    bonus.item_id == Items.Ruby ? eShopPriceType.RUBY : eShopPriceType.GOLD,
                    bonus.ability_price,
                    ResultCode.eGUILD_RAID_BUFF_NOT_ENOUGH_COST
                );
        call.Staminas.Pay(eStaminaType.GuildRaid, 1, ResultCode.eGUILD_RAID_STAMINA_IS_OVER);
        boss.Fighter = call.Account.No;
        boss.Since = call.Now;
        call.Goals.Did(Goal.RaidJoin);
        if (request.listBuffIds.Count > 0)
            call.Goals.Did(Goal.RaidBoost);
        return boss.Health;
    }

    /// <summary>A revived team has the whole time once more, and the boss stays its own for as long.</summary>
    public static void GoOn(Call call, int stage)
    {
        var boss = GuildRaid.Of(call, Guild.Of(call)).Find(stage);
        Refusal.Unless(boss.Fighter == call.Account.No, ResultCode.eGUILD_RAID_TIME_OVER);
        boss.Since = call.Now;
    }

    /// <summary>The end of a fight, won or not: what was done to the boss stays done.</summary>
    public static StageClearRes Finish(Call call, StageClearReq request)
    {
        var guild = Guild.Of(call);
        var member = guild.Require(call);
        var raid = GuildRaid.Of(call, guild);
        var row = Row(call, request.nStageId);
        var boss = raid.Find(request.nStageId);
        Refusal.Unless(boss.Fighter == call.Account.No, ResultCode.eGUILD_RAID_TIME_OVER);
        boss.Fighter = 0;
        foreach (var hero in call.Get<StageProgress>().Team.Select(call.Account.FindHero).OfType<_UNIT_INFO>())
            hero._dtGuildRaidUseDatetime = call.Now;

        var answer = new StageClearRes { PrevGuildPoint = guild.Info.Point, PrevGuildMemberPoint = member.Points };
        var damage = boss.Health - Math.Clamp(request.nRemainBossHP, 0, boss.Health);
        call.Goals.Did(Goal.GuildDamage, times: damage);
        answer.nGetStarCount = raid.Hurt(boss, row, request.nRemainBossHP);
        var mostDamage = damage == 0 ? 0 : damage + (long)GuildRaid.HealthOf(call, row) * DamageLeeway / 100;
        var points = Math.Clamp(request.nSuppressionPoint, 0, GuildRaidRules.Points(mostDamage, row.suppression_point_value));
        answer.nSuppressionPoint = points + (boss.Health == 0 ? points / 100 * FinishingBonus : 0);
        raid.Score(member, answer.nSuppressionPoint);
        answer.nGetGuildPoint = Math.Min(points, MostWorths * row.suppression_point_value) / PointsForGuildPoint;
        guild.Earn(call, member, answer.nGetGuildPoint);
        answer.CurrentGuildPoint = guild.Info.Point;
        answer.CurrentGuildMemberPoint = member.Points;
        answer.listAchieveInfo = call.Goals.Changed();
        answer.userInfo = call.Snapshot();
        return answer;
    }

    public static UTable_GuildRaidStage Row(Call call, int stage) =>
        call.Tables.GetGuildRaidStageTableList().Find(row => row.stage_id == stage)!;
}
