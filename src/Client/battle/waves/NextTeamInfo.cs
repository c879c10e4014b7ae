/*
 * Fills the panel beside the fight from the run's data in Player and WaveRun, and keeps no state
 * of its own. Its parts are refreshed by separate calls: SetShow renews the level,
 * UpdateNextTeamUnit the waiting team and UpdateWaveCount the number. Whoever changes that data
 * must therefore call the matching method.
 */
using Kestrin.Client.Battle;
using Kestrin.Client.GoAndStop.OutGame;
using Kestrin.Engine;

namespace Kestrin.Client.GoAndStop.InGame.NextTeamInfo;

/// <summary>Stays beside the fight: the wave, its level, and the team that takes over when this one falls.</summary>
public sealed class MainCtrl : WavePanel
{
    public SceneObject nextTeamRoot,
        noTeamRoot,
        nextTeamLoading;
    public Label waveCountLabel,
        levelLabel,
        levelDescLabel;
    public SceneObject[] levelBG;
    public UnitSlotSpec[] nextTeamUnitSlot;

    /// <summary>For developers, who switch them on by hand.</summary>
    public Button winBtn,
        failBtn;

    public override void OnCreated()
    {
        base.OnCreated();
        ShowNextTeamLoading(false);
        winBtn.Object.SetActive(false);
        failBtn.Object.SetActive(false);
    }

    public override void SetShow(bool isShow)
    {
        // A chain skill hides the whole object, and its hero may fall before it ends.
        Object.SetActive(true);
        base.SetShow(isShow);
        // This also runs when the panel is hidden: a later wave starts with SetShow(false), and
        // that call brings in its level.
        SetBattleLevel();
    }

    public void ShowNextTeamLoading(bool isShow) => nextTeamLoading.SetActive(isShow);

    public void SetBattleLevel()
    {
        var level = WaveRun.Level;
        levelLabel.Text = $"{level?.rise_category}";
        levelDescLabel.Text = WaveRun.BonusText(WaveRun.RewardPercent(level));
        WaveRun.ShowLevel(levelBG, level);
    }

    /// <summary>
    /// Looks one place past the team that is fighting, and gives null when no team was entered
    /// there.
    /// </summary>
    public UNetworkTeamData? HasNextTeam() =>
        Player.goAndStopEnterTeamDic.GetValueOrDefault(Player.goAndStopcurrentTeamIndex + 1);

    public void UpdateNextTeamUnit()
    {
        var team = HasNextTeam();
        noTeamRoot.SetActive(team == null);
        nextTeamRoot.SetActive(team != null);
        // Cards and places are paired in order, and the shorter list sets the end. A missing team
        // asks for unit 0, and a card without a unit is hidden.
        foreach (var (card, slot) in nextTeamUnitSlot.Zip(WaveRun.Places))
        {
            var unit = Player.netPlayerData.FindUnitData(team?[slot] ?? 0);
            card.Object.SetActive(unit != null);
            if (unit != null)
                card.MakeSlot(unit);
        }
    }

    /// <summary>
    /// Wave 7 reads 07, and wave 123 stays 123.
    /// </summary>
    public void UpdateWaveCount() => waveCountLabel.Text = $"{Player.currentWaveCount:00}";

    public void OnBtnWin() => UGameplayInfo.instance?.OnInGameScene_Finish();

    public void OnBtnFail() => (UGameplayInfo.instance as UGamePlayInfo_GoAndStop)?.FailTest();
}
