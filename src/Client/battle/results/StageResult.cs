/*
 * Gathers facts about the stage that was just fought, and leaves or reports it. The properties
 * read the running battle's data at each access and fall back to 0, NONE or default when there is
 * none. Leave notes the destination and then closes the battle. LogEnd puts off Report, which
 * combines the server's answer with the values that hold when it runs.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using EStageType = Kestrin.Data.UTable_ThemaGroup.EStageType;

namespace Kestrin.Client.Battle;

/// <summary>What the screens of victory and of defeat both say and do about the stage that has ended.</summary>
static class StageResult
{
    public static int StageID => UInGamePlayerData.instance?.FirstStageSceneTableID ?? 0;
    public static UTable_StageEnter? Row => Tables.GetStageEnterTable(StageID);
    public static EStageType Kind => UInGamePlayerData.instance?.stageModeType ?? EStageType.NONE;
    /// <summary>
    /// Minute and Second carry the length of the battle, so 4:05 is logged as 245 seconds.
    /// </summary>
    public static DateTime Elapsed => UInGamePlayerData.instance?.saveFlowInGameplayTime ?? default;
    public static bool IsGuildRaid => Kind == EStageType.RAID;
    public static bool IsRegionRaid => Kind == EStageType.RAIDBOSS;

    /// <summary>As the game's events count it.</summary>
    public static int Difficulty => BattleReports.Difficulty(Kind, Row);

    public static void Leave(UPlayerSceneData.EReturnLobbyType where)
    {
        // Flag and destination are stored before the exit begins, so that they are in place for
        // whatever it sets off.
        Player.isReturnLobbyOrWorldMapEnter = true;
        Player.playerSceneData.stageReturnType = where;
        UGameplayInfo.instance?.OnGotoLobbyMenu();
    }

    /// <param name="firstClear">"Y" for a first clear, "E" for a later one, "N" for none.</param>
    public static void LogEnd(StageClearRes answer, END_TYPE end, string firstClear, int stars, string conditions) =>
        // Its first run takes long, and the frame that opens the result has enough to do.
        World.Post(() => Report(answer, end, firstClear, stars, conditions));

    static void Report(StageClearRes answer, END_TYPE end, string firstClear, int stars, string conditions)
    {
        // Runs after LogEnd has returned. The arguments are fixed by then, but progress, stage and
        // time are read only now, so they must still belong to this battle.
        var progress = Player.playerSceneData;
        // A region raid falls under stage stamina; only the guild raid and the tower have their
        // own kind.
        var stamina = Kind switch
        {
            EStageType.RAID => EStaminaType.GuildRaid,
            EStageType.INFINITYTOWER => EStaminaType.Stamina_Tower,
            _ => EStaminaType.Stamina_Stage,
        };
        var raidPoints = IsGuildRaid ? progress.ingameStartGuildRaidSuppressionPoint : 0;
        // UseRuby takes one row of the revival table, after two revivals the second, and is 0
        // without any. The suppression points are added as long and capped, so a sum beyond
        // int.MaxValue is logged as int.MaxValue instead of wrapping to a negative number.
        UIBaseCtrl.SendGamePlayEndLog(
            new()
            {
                PlayMode = Kind,
                UseStaminaType = stamina,
                StaminaCount = IsGuildRaid ? 1 : UGameStatices.GetStageStaminaCount(progress.stageThemaButtonID, StageID, out _),
                StageId = StageID,
                FirstClear = firstClear,
                RewardList = answer.Rewards,
                StageDifficult = Difficulty,
                EndType = end,
                PlayTime = Elapsed.Minute * 60 + Elapsed.Second,
                StarCount = stars,
                GetGold = answer.Gold,
                UseRuby = UInGamePlayerData.instance?.reviveCount is { } revivals and >= 1
                    ? Tables.GetReviveTable(revivals)?.value ?? 0
                    : 0,
                ClearInfo = conditions,
                OldIndividualPoint = answer.PrevGuildMemberPoint,
                CurrentIndividualPoint = answer.CurrentGuildMemberPoint,
                OldGuildPoint = answer.PrevGuildPoint,
                CurrentGuildPoint = answer.CurrentGuildPoint,
                OldSuppressionPoint = raidPoints,
                CurrentSuppressionPoint = (int)Math.Min((long)raidPoints + answer.nSuppressionPoint, int.MaxValue),
            }
        );
    }
}
