using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>Who may enter which stage, and what a clear pays.</summary>
static class StageRules
{
    /// <summary>Rows of a reward group with this weight are always paid; of the others at most one is drawn.</summary>
    const int Always = 10_000;

    /// <summary>Part of the game that a stage opens, by the rows of contents_lock.</summary>
    public static bool IsUnlocked(Call call, UGameDefine.CONTENTS_LOCK content) =>
        call.Tables.GetContentsLockTable((int)content) is not { contents_open_condition: > 0 } gate
        || IsCleared(call, gate.contents_open_condition);

    public static bool IsCleared(Call call, int stage) => call.Get<StageProgress>().Stars.ContainsKey(stage);

    /// <param name="openerNo">The account that has opened a secret stage; 0 for none.</param>
    public static (eStaminaType Kind, int Stamina) PriceOf(Call call, UTable_StageAttribute stage, long openerNo = 0) =>
        (
            (eStageType)stage.stage_type == eStageType.InfinityTower ? eStaminaType.InfinityTower : eStaminaType.Adventure,
            call.Boosts.Stamina(
                call.Tables.GetStageGroupTable(stage.stage_group_id)?.stage_thema_group_id ?? 0,
                stage.stamina_count + Surcharge(call, stage, openerNo)
            )
        );

    static int Surcharge(Call call, UTable_StageAttribute stage, long openerNo) =>
        (eStageType)stage.stage_type == eStageType.Secret
        && Friendships.Of(call).Find(openerNo) is { nState: eFriendState.FRIEND } bond
            ? StaminaRules.FriendSurcharge(call.Tables, stage, bond.nUserFRank)
            : 0;

    public static void PayStamina(Call call, UTable_StageAttribute stage, long openerNo = 0)
    {
        var (kind, price) = PriceOf(call, stage, openerNo);
        call.Staminas.Pay(kind, price, ResultCode.eSTAGE_NOT_ENOUGH_STAMINA);
        if (kind == eStaminaType.Adventure)
            call.Goals.Did(Goal.UseStamina, times: price);
    }

    /// <summary>Stages of a chapter come one after the other, chapters too.</summary>
    public static void RefuseUnlessReached(Call call, UTable_StageAttribute stage)
    {
        if (IsCleared(call, stage.id))
            return;
        var theme =
            call.Tables.GetThemaGroupTable(call.Tables.GetStageGroupTable(stage.stage_group_id)?.stage_thema_group_id ?? 0)
            ?? throw new Refusal(ResultCode.eSTAGE_NOT_FOUND_ID);
        var stages = call.Tables.GetStageGroupTable(stage.stage_group_id)!.GetStageSceneIDs();
        var before = stages.IndexOf(stage.id) - 1;
        Refusal.Unless(
            before >= 0 ? IsCleared(call, stages[before])
                : theme.thema_open_stageid != 0 ? IsCleared(call, theme.thema_open_stageid)
                : theme.thema_open_groupid == 0,
            ResultCode.eSTAGE_ACCESS_DENIED
        );
    }

    /// <summary>The tower's row lists only half of its floors, so they go by their numbers.</summary>
    public static void RefuseUnlessFloorIsReached(Call call, UTable_StageAttribute floor) =>
        Refusal.Unless(
            floor.id == floor.stage_group_id + 1 || HasPassed(call, floor, floor.id - 1),
            ResultCode.eSTAGE_ACCESS_DENIED
        );

    /// <summary>The difficulties of a group open one after the other, unless its row says otherwise.</summary>
    public static void RefuseUnlessNextInGroup(Call call, UTable_StageAttribute stage)
    {
        var group = call.Tables.GetStageGroupTable(stage.stage_group_id)!;
        var stages = group.GetStageSceneIDs();
        var before = stages.IndexOf(stage.id) - 1;
        Refusal.Unless(
            group.next_check == 0 || before < 0 || HasPassed(call, stage, stages[before]),
            ResultCode.eSTAGE_ACCESS_DENIED
        );
    }

    /// <summary>The battle time that can have passed since a moment, at the highest game speed.</summary>
    public static double MostBattleSeconds(Call call, DateTime since) =>
        Calendar.SecondsSince(since, call.Now) * Math.Max(1, call.Tables.GetClientDataToFloat(EClientGameDataID.GameSpeedMode2));

    /// <summary>As the client sees it: by the highest cleared stage of the group.</summary>
    static bool HasPassed(Call call, UTable_StageAttribute stage, int earlier) =>
        call.Info._dicClearedStage.GetValueOrDefault(stage.stage_group_id) >= earlier;

    public static List<_REWARD_ITEM> Pay(Call call, int rewardGroup)
    {
        var rows = call.Tables.GetRewardGroupList().FindAll(row => row.group_id == rewardGroup);
        var paid = rows.FindAll(row => row.group_ratio >= Always);
        var luck = call.Random.Next(Always);
        if (rows.Find(row => row.group_ratio < Always && (luck -= row.group_ratio) < 0) is { } drawn)
            paid.Add(drawn);
        return [.. paid.SelectMany(row => call.Gifts.Give((eTableType)row.table_type, row.item_id, row.item_count))];
    }

    /// <summary>A new account level fills the stamina.</summary>
    public static void TrainAccount(Call call, int exp)
    {
        var info = call.Info;
        var before = call.Level;
        var top = LevelRules.MaxAccountExp(call.Tables) ?? int.MaxValue;
        info.Exp = Math.Max(info.Exp, Math.Min(info.Exp + exp, top));
        if (call.Level > before)
            call.Staminas.Fill(eStaminaType.Adventure);
    }
}
