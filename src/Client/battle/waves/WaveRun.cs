using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.GoAndStop;

/// <summary>What the screens and the battle of the festival's waves read off the running run.</summary>
public static class WaveRun
{
    /// <summary>The carried multiple when the last wave has won no jackpot.</summary>
    public const int NoJackpot = 1;

    /// <summary>The kind of level row whose values are percentages; all other kinds add their values.</summary>
    public const int PercentLevel = 1;

    /// <summary>The team slots of a wave team's four places.</summary>
    public static readonly ETeamSlotType[] Places =
    [
        ETeamSlotType.TeamSlot_Leader,
        ETeamSlotType.TeamSlot_Secondary_1,
        ETeamSlotType.TeamSlot_Secondary_2,
        ETeamSlotType.TeamSlot_TagForLeader,
    ];

    public static UTable_GoAndStopBattleLevel? Level =>
        Tables.GetGoAndStopBattleLevel(Player.goAndStopWaveHistory.LastOrDefault());
    public static bool HasJackpot => Player.goAndStopJackPotMultipleValue > NoJackpot;
    public static bool IsFinalWave => Player.currentWaveCount >= Tables.GetDefineTableValue(DEFINE_VALUE.WAVE_LAST);
    public static UNetworkTeamData? Team => Player.goAndStopEnterTeamDic.GetValueOrDefault(Player.goAndStopcurrentTeamIndex);

    /// <summary>With the jackpot that the last wave has won.</summary>
    public static int RewardPercent(UTable_GoAndStopBattleLevel? level) =>
        (level?.reward_percent ?? 0) + (HasJackpot ? Player.goAndStopJackPotMultipleValue : 0);

    public static string BonusText(int percent) => string.Format(Tables.GetGameStringTableText(TextKey.CarollLevel_0), percent);

    public static IEnumerable<UTable_GoAndStopBattleLevel> Levels(IEnumerable<int> ids) =>
        ids.Select(Tables.GetGoAndStopBattleLevel).OfType<UTable_GoAndStopBattleLevel>();

    /// <summary>Draws the scene of the present wave.</summary>
    public static UTable_StageScene? DrawScene() =>
        Tables.GetStageScene(Tables.GetGoAndStopMapTable(Player.currentWaveCount)?.GetRandomStageSceneId() ?? 0);

    public static UTable_MonsterDrop? BonusDrop(EDropItemEfficacyType kind) =>
        Tables.GetMonsterDropTableList().Find(row => row.type == kind);

    public static int BonusKills(StageWaveEndRes? clear, EDropItemEfficacyType kind) =>
        BonusDrop(kind) is { } row ? clear?.KilledExMonster.GetValueOrDefault(row.id) ?? 0 : 0;

    /// <summary>Shows the background of this level alone; they stand in the order of the levels.</summary>
    public static void ShowLevel(SceneObject[] backgrounds, UTable_GoAndStopBattleLevel? level)
    {
        foreach (var (i, background) in backgrounds.Index())
            background.SetActive(i + 1 == level?.rise_category);
    }
}
