/*
 * Prepares the HUD of a raid battle and keeps the running score of two kinds of raid on screen.
 * The HUD does its own set-up from the boss that stands at currentBossArray, and ends in
 * BasePreStart_Initialize. The two score components don't depend on it or on each other: each
 * compares its last shown number with Player.gameplayBattleLog in every frame, and hides its
 * object where the battle is of another kind.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>The stage's HUD without the zones' progress and without repeated battles.</summary>
public class UGameplayHUD_RegionRaid : UGameplayHUD_Adventrue
{
    /// <summary>
    /// Doesn't call base.PreStart_Initialize, so a step added there has to be repeated here if
    /// raids need it.
    /// </summary>
    public override void PreStart_Initialize()
    {
        SetUpChainGauge();
        RegionRaidResultUI?.OnChangeState(UIRegionRaid_Result.EStageResultState.EState_Inactive, false);
        // Null without a battle or when currentBossArray lies outside the list; then the stage's
        // progress is shown in place of the boss's widgets.
        var boss = UGameplayInfo.instance?.SceneSpawnBoss.ElementAtOrDefault(currentBossArray);
        if (boss != null)
        {
            SettingBossHUD(boss);
            SettingBreakTimeMsg(boss);
        }
        uiObjects_Adventrue?.rootStageProgress?.SetActive(boss == null);
        uiObjects_Adventrue?.autoPlayButton?.Object.SetActive(false);
        ShowTime();
        BasePreStart_Initialize();
    }
}

/// <summary>A region raid's damage so far, beside the player's best. Other battles don't show it.</summary>
public sealed class UIRegionRaid_DamageScore : Component
{
    public Label currentDamageScoreText,
        lastHighDamageScoreText;

    /// <summary>
    /// The number on the label. It starts at 0, which OnCreated writes, so the text is formatted
    /// anew only once the log differs.
    /// </summary>
    long oldPoint;

    public override void OnCreated()
    {
        currentDamageScoreText.Text = $"{oldPoint:N0}";
        lastHighDamageScoreText.Text = $"{Player.playerSceneData.regionRaidHighDamageScore:N0}";
        Object.SetActive(StageResult.IsRegionRaid);
    }

    public override void OnFrame()
    {
        if (oldPoint == Player.gameplayBattleLog.total_regionraid_attack_damage)
            return;
        oldPoint = Player.gameplayBattleLog.total_regionraid_attack_damage;
        currentDamageScoreText.Text = $"{oldPoint:N0}";
    }
}

/// <summary>A guild raid's points so far. Other battles don't show it.</summary>
public sealed class UIGuildRaid_SuppressionPoint : Component
{
    public Label suppressionPointText;

    int oldPoint;

    public override void OnCreated()
    {
        suppressionPointText.Text = $"{oldPoint:N0}";
        Object.SetActive(StageResult.IsGuildRaid);
    }

    public override void OnFrame()
    {
        if (oldPoint == Player.gameplayBattleLog.guildraid_suppressionPoint)
            return;
        oldPoint = Player.gameplayBattleLog.guildraid_suppressionPoint;
        suppressionPointText.Text = $"{oldPoint:N0}";
    }
}
