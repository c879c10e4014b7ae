using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Summon;

/// <summary>The way into the scene that presents new heroes.</summary>
public static class SummonCinematic
{
    public const string Scene = "HeroSummon_Cinematic";

    /// <summary>Presents heroes that the account has already received.</summary>
    /// <param name="mask">Covers the change to the scene.</param>
    public static void Show(
        SUMMON_TYPE type,
        IReadOnlyList<int> unitTableIDs,
        SceneName backTo,
        SummonRes? answer = null,
        MASK_TYPE mask = MASK_TYPE.Black
    )
    {
        foreach (var hero in unitTableIDs.Where(Player.netPlayerData.IsNewUnit).Select(Tables.GetUnitTable))
            if (hero is { unit_group: not 0 } && HasGradeReward(hero))
                Player.AddAchieveHeroBookUnitCategoryIDList([hero.max_level_category_id]);

        var result = Player.summonCinematicResult;
        result.Clear();
        result.summonCount = unitTableIDs.Count;
        result.isSummonTen = unitTableIDs.Count > 1;
        result.summonUnitTableIDs.AddRange(unitTableIDs);
        result.summonRes = answer;
        result.selectSlot = null;
        Player.currentSummonType = type;
        Player.achieveManager.isDisableNotice = true;
        World.Find<CommonTopMenuCtrl>()?.SetCameraShow(false);
        UIBaseCtrl.GetLobbyMenuData().ChangeScene(ESceneModeType.Scene_SummonCinematic, Scene, $"{backTo}", inMaskType: mask);
    }

    /// <summary>The book pays for heroes that were raised. A new one is mostly below the first grade that counts.</summary>
    static bool HasGradeReward(UTable_Unit hero) =>
        Tables
            .GetUnitGradeRewardList()
            .Exists(row =>
                row.grade_reward_group == hero.grade_reward_group
                && row.Stars == UTable_UnitGradeReward.GradeType.Normal
                && row.unit_grade <= hero.grade
            );
}
