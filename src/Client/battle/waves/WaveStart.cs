/*
 * Plays the banner that opens a wave, then hands the field to the battle. Make shows the panel,
 * counts up the wave number and runs StartSelectLevel, which puts the battle in cinematic mode and
 * has LevelSelectCtrl build its LevelSlots. The roulette flashes the unlocked slots, lights the
 * one that matches WaveRun.Level, and then runs the StartDelay iterator it was given, which ends
 * cinematic mode, starts the battle and hides the banner. The flashing decides nothing, so the
 * wave history must hold the drawn level by the time the roulette stops.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.GoAndStop.InGame.WaveStart;

/// <summary>The banner before each wave: its number, and a roulette that stops on the level that the server has drawn.</summary>
public sealed class MainCtrl : WavePanel
{
    /// <summary>Seconds of counting for each wave that is announced.</summary>
    const float STAMP_DELAY = 0.25f;

    const string INTRO_ANI = "UI_Animation_WaveStart(Intro)",
        EXIT_ANI = "UI_Animation_WaveStart(Outro)";

    public Label waveCountLabel;
    public LevelSelectCtrl levelSelectCtrl;
    public SceneObject finalWaveMark;
    public SceneObject? fireEffect,
        descAttachedZone;
    public Widget? descNormal,
        descSpecial;

    int oldWaveCount = 1;

    static UGameplayInfo? Battle => UGameplayInfo.instance;

    public void Make()
    {
        SetShow(true);
        root.Get<ClipPlayer>()?.Replay(INTRO_ANI);
        UGameStatices.Play2DSound(ESoundID.GoAndStop_00);
        UpdateWaveCount();
        CheckFinal();
        RestartTask(nameof(StartSelectLevel));
    }

    public void UpdateWaveCount()
    {
        // Each entry in the history adds a quarter of a second: four entries make the count last
        // one second.
        var seconds = Player.goAndStopWaveHistoryDescOnly.Count * STAMP_DELAY;
        StartTask(CountUp(oldWaveCount, Player.currentWaveCount, seconds, wave => waveCountLabel.Text = $"{wave:00}"));
        // Set after CountUp has received the old number as an argument, or the count would begin
        // at its own end.
        oldWaveCount = Player.currentWaveCount;
    }

    public void CheckFinal() => finalWaveMark.SetActive(WaveRun.IsFinalWave);

    /// <summary>Bonus monsters come as a surprise: no wave announces them.</summary>
    public void CheckBonusMonsterAppear()
    {
        descNormal?.Object.SetActive(false);
        descSpecial?.Object.SetActive(false);
        fireEffect?.SetActive(false);
    }

    /// <summary>
    /// StartDelay undoes both cinematic switches set here, so the roulette has to run to its end
    /// for the battle to begin.
    /// </summary>
    IEnumerator StartSelectLevel()
    {
        Battle?.gameplayHUD?.IsPlayingCinematic = true;
        // The monsters stand on the field already, and must not begin without the heroes.
        Battle?.OnCinematicMode(true);
        CheckBonusMonsterAppear();
        levelSelectCtrl.MakeSlot();
        yield return Wait.Seconds(0.5);
        // StartDelay() only creates the iterator here; its body starts when SelectAnimation yields
        // it after the last wait.
        levelSelectCtrl.StartSelectAnimation(StartDelay());
    }

    public IEnumerator StartDelay()
    {
        root.Get<ClipPlayer>()?.Replay(EXIT_ANI);
        Battle?.gameplayHUD?.IsPlayingCinematic = false;
        yield return Wait.Seconds(0.3);
        Battle?.OnCinematicMode(false);
        Battle?.OnStartBattleScane();
        UInGamePlayerData.instance?.nextTeamMainCtrl?.SetShow(true);
        SetShow(false);
    }
}

/// <summary>The banner's roulette.</summary>
public sealed class LevelSelectCtrl : UIBaseCtrl
{
    const int Passes = 2;

    public SceneObject copyLevelSlot;

    /// <summary>One for each level, in their order.</summary>
    public SceneObject[] levelSlotAttachPoints;

    readonly List<LevelSlot> levelSlotList = [];

    public void MakeSlot()
    {
        levelSlotList.ForEach(slot => World.Destroy(slot.Object));
        levelSlotList.Clear();
        foreach (var (i, place) in levelSlotAttachPoints.Index())
        {
            // Place 0 takes level 1, place 1 takes level 2. A place without a level row or a
            // widget stays empty, so an index in levelSlotList need not match the place, and later
            // lookups go by rise_category.
            if (
                Tables.GetGoAndStopBattleLevelList().Find(row => row.rise_category == i + 1) is not { } level
                || UGameStatices.AddWidgetChild<LevelSlot>(place, copyLevelSlot) is not { } slot
            )
                continue;
            slot.MakeSlot(level);
            levelSlotList.Add(slot);
        }
    }

    public void StartSelectAnimation(IEnumerator afterwards) => StartTask(SelectAnimation(afterwards));

    IEnumerator SelectAnimation(IEnumerator afterwards)
    {
        var open = levelSlotList.FindAll(slot => slot.IsUnLock());
        // Each pass lights the open slots once in a new random order, 0.15 seconds apart: five
        // open slots take 2 × 5 × 0.15 = 1.5 seconds.
        for (var pass = 0; pass < Passes; pass++)
            foreach (var slot in open.OrderBy(_ => Rng.Float(0, 1)).ToList())
            {
                slot.SelectMarkOn();
                yield return Wait.Seconds(0.15);
            }
        open.ForEach(slot => slot.ScaleUp());
        yield return Wait.Seconds(0.7);
        open.ForEach(slot => slot.AdjustScale());
        // Comes after AdjustScale, which would otherwise reset the chosen slot's enlarged scale.
        // Without a drawn level nothing matches, and the sequence still goes on to the battle.
        levelSlotList.Find(slot => slot.LevelTable.rise_category == WaveRun.Level?.rise_category)?.StartSelectAnimation();
        yield return Wait.Seconds(1.5);
        yield return afterwards;
    }
}

/// <summary>A level in the roulette.</summary>
public sealed class LevelSlot : UIBaseCtrl
{
    const string SELECT_ANIMATION = "UI_Animation_GoAndStop_Start_Level";
    const float LitScale = 1.15f;

    public SceneObject selectMark,
        lockMark,
        jackPotMark;
    public Label levelLabel,
        levelBonusLabel,
        levelBonusAwaysShowLabel;
    public ClipPlayer selectAnimation;
    public TweenScale tweenScale;
    public SceneObject[] levelBG;

    public UTable_GoAndStopBattleLevel LevelTable { get; private set; }

    public void MakeSlot(UTable_GoAndStopBattleLevel level)
    {
        LevelTable = level;
        SetLevel();
        SetLevelBG();
        UpdateBonus(level.reward_percent);
        CheckLock();
    }

    public void SetLevel() => levelLabel.Text = $"{LevelTable.rise_category}";

    public void SetLevelBG() => WaveRun.ShowLevel(levelBG, LevelTable);

    public void UpdateBonus(int value) => levelBonusLabel.Text = levelBonusAwaysShowLabel.Text = WaveRun.BonusText(value);

    /// <summary>
    /// A level with prob_over_wave 10 is locked in wave 9 and open from wave 10.
    /// </summary>
    public void CheckLock() => lockMark.SetActive(Player.currentWaveCount < LevelTable.prob_over_wave);

    public bool IsUnLock() => !lockMark.ActiveInHierarchy;

    public void SelectMarkOn()
    {
        Light(true);
        // Lasts 0.05 seconds longer than the roulette's step, so the next slot lights up before
        // this one goes dark.
        CallLater(nameof(SelectMarkOff), 0.2);
        UGameStatices.Play2DSound(ESoundID.CarollBattle_11);
    }

    public void SelectMarkOff() => Light(false);

    void Light(bool isOn)
    {
        Transform.LocalScale = new Vector3(isOn ? LitScale : 1);
        selectMark.SetActive(isOn);
    }

    public void ScaleUp() => tweenScale.Enabled = true;

    public void AdjustScale()
    {
        // Stopping the tween leaves the scale wherever it stood, hence the reset.
        tweenScale.Enabled = false;
        Transform.LocalScale = Vector3.One;
    }

    public void StartSelectAnimation()
    {
        Light(true);
        levelBonusAwaysShowLabel.Object.SetActive(false);
        selectAnimation.Play(SELECT_ANIMATION);
        UGameStatices.Play2DSound(ESoundID.CarollBattle_12);
    }

    /// <summary>An event of the chosen level's clip.</summary>
    public void JackPotAnimationListener()
    {
        if (!WaveRun.HasJackpot)
            return;
        jackPotMark.SetActive(true);
        // The multiple is added to the percentage, not multiplied with it: 20 with a multiple of 3
        // reads 23.
        UpdateBonus(WaveRun.RewardPercent(LevelTable));
    }
}
