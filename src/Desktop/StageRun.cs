/*
 * Takes the player straight into one stage's battle and records its outcome. Enter looks the stage
 * up, writes it into the player's scene data, then chains two server requests, for the stage ranks
 * and for entry, before the scene loads. Watch is polled after each frame and copies time, damage
 * and stars out of the running battle until IsOver is set. Fail ends the run from either side.
 */
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using EStageType = Kestrin.Data.UTable_ThemaGroup.EStageType;

namespace Kestrin;

/// <summary>The battle of <c>--stage</c>: enters it without the world map, and notes how it went.</summary>
/// <param name="playsAlone">Nobody steers: skills are automatic, and a revival is declined.</param>
sealed class StageRun(int stage, bool playsAlone)
{
    /// <summary>Seconds after which a battle that plays alone counts as hanging.</summary>
    const double LongestRun = 20 * 60;

    static ULocalPlayer Player => ULocalPlayer.Instance;
    static UGameTableManager Tables => UGameTableManager.Instance;

    /// <summary>
    /// Already set at construction, so a Watch that comes before Enter doesn't measure from zero.
    /// </summary>
    double begun = Clock.RealTime;

    public bool IsWon { get; private set; }
    public float Seconds { get; private set; }
    public int Stars { get; private set; }
    public long Damage { get; private set; }

    /// <summary>The result shows its last buttons, or the run has failed.</summary>
    public bool IsOver { get; private set; }

    public JsonMap Figures =>
        new()
        {
            ["won"] = IsWon,
            ["seconds"] = Math.Round(Seconds, 1),
            ["stars"] = Stars,
            ["damage"] = Damage,
        };

    /// <summary>When the player has signed in.</summary>
    public void Enter()
    {
        // Restarts the limit, so that time spent before entering, such as the sign-in, doesn't
        // count.
        begun = Clock.RealTime;
        if (Tables.GetStageAttributeTable(stage) is not { } row || Tables.GetStageScene(stage) is not { } zone)
        {
            Fail($"There is no stage {stage}");
            return;
        }
        var progress = Player.playerSceneData;
        progress.firstStageSceneTableID = stage;
        progress.stageGroupID = row.stage_group_id;
        // 0 when no theme holds the stage.
        progress.stageThemaButtonID = Tables.GetThemaGroupTableList().Find(theme => theme.hasStageId(stage))?.id ?? 0;
        var mode =
            (EStageType)row.stage_type == EStageType.INFINITYTOWER
                ? ESceneModeType.Scene_InGameInfinityTower
                : ESceneModeType.Scene_InGameStage;
        // Without a tutorial row the comparison with null gives false. A taught stage changes only
        // the scene type that is loaded; the entry request still sends the plain mode.
        var isTaught = Tables.GetTutorialConditionTable(Player.currentTutorialID)?.tutorial_map_id == stage;
        UGameProtocol.instance.RequestStageRank(
            answer =>
            {
                var record = ((StageRankRes)answer).StageRank.Find(record => record.StageId == stage);
                // A stage without a record counts as rank 0.
                progress.selectStageClearTypeData = (STAGE_CLEAR_TYPE_ORDER)(record?.StageRank ?? 0);
                UGameProtocol.instance.Req_StageEnterReq(
                    () => Player.SetLoadingToNextScene(isTaught ? ESceneModeType.Scene_InGameTutorial : mode, zone.scene_file),
                    code => Fail($"This account can't enter the stage {stage} today ({(ResultCode)code})"),
                    stage,
                    mode
                );
            },
            () => Fail("The server didn't send the stars of the stages")
        );
    }

    void Fail(string reason)
    {
        Log.Error(reason);
        IsOver = true;
        if (!playsAlone)
            SignIn.Show($"{SceneName.Lobby}");
    }

    /// <summary>After each frame.</summary>
    public void Watch()
    {
        if (IsOver)
            return;
        // Real time, loading included: 20 * 60 gives 1200 s.
        if (playsAlone && Clock.RealTime - begun > LongestRun)
            Fail($"The stage {stage} hasn't ended after {LongestRun} s");
        if (UGameplayInfo.instance is not UGameplayInfo_Adventrue battle || UInGamePlayerData.instance is not { } data)
            return;
        Seconds = data.playTime;
        Damage = Player.gameplayBattleLog.total_attack;
        // Checked on each frame, so automatic play comes back if something switches it off.
        if (playsAlone && !battle.IsAutoType(EBattleGameAutoType.Auto))
            battle.SetChangeAutoType(EBattleGameAutoType.Auto, isForce: true);
        // The result screen alone doesn't count as a win; its server response must be there too.
        if (battle.GAMEPLAYHUD_ADVENTRUE?.StageClearCtrl?.Get<Clear_ResultCtrl>() is { protocolRes: not null } victory)
        {
            IsWon = true;
            // Read again on later frames, so a title that appears late still replaces the 0.
            Stars = victory.Get<Clear_TitleCtrl>()?.stageRank ?? 0;
        }
        if (
            playsAlone
            && battle.GAMEPLAYHUD_ADVENTRUE?.StageFailCtrl?.Get<Fail_YouDiedCtrl>() is { giveupButton.IsActive: true } offer
        )
            offer.OnBtnGiveUp();
        // Or-ed in, because a timeout above runs on to here and a plain assignment could clear it.
        IsOver |= battle.IsEnableBackButton();
    }
}
