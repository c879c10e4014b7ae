/*
 * Plays the result of a reinforce as one timed sequence. SetPreUnitData must come first, as it
 * stores and draws the old hero; SetReinforceResultWindow then takes the new one and starts
 * Cor_ShowResultDirection. That coroutine lets the materials merge, opens the window, counts the
 * level and then the gains, and at last swaps the skip button for the close button. OnBtnSkip only
 * sets isSkipped, which Pause and CountLevel check on each frame. The effects collected on the way
 * are destroyed when the window closes or is disabled.
 */
using System.Collections;
using Kestrin.Client.Growth;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Reinforce;

/// <summary>The result of a reinforce: the materials merge into the hero, the level counts up, and then the gains one by one.</summary>
public sealed class ResultCtrl : GrowthResultCtrl
{
    // Seconds.
    const float FlightTime = 0.8f,
        MergeTime = 0.15f,
        SealTime = 1.3f,
        ValueTime = 0.3f,
        BeforeGains = 0.2f,
        GainTime = 0.7f,
        BeforeClose = 0.25f;

    /// <summary>Takes all touches while the materials merge.</summary>
    public SceneObject disableClickObj;
    public ClipPlayer combineAnimation;
    public SceneObject combineEffectRoot,
        preCombineEffect,
        resultEffectRoot,
        preResultEffect,
        levelUpRoot,
        levelUpAnimation;

    /// <summary>By <see cref="ESuccess_Type"/>, from Noraml on.</summary>
    public SceneObject[] successMarks;
    public UICharacterStatInform targetUnitInform;
    public Label preUnitLevelLabel,
        unitLevelLabel,
        unitExpPercentLabel,
        criRateLabel;
    public ProgressBar unitExpBar;

    /// <summary>Health, attack, defence. The critical rate doesn't depend on the level.</summary>
    public Label[] valueLabels,
        bonusLabels;
    public Button skipBtn;

    /// <summary>Seconds for the level's count-up.</summary>
    public float progessBarLimitTime = 0.8f;

    readonly List<SceneObject> effects = [];
    /// <summary>
    /// The running count-ups of the value labels, kept so that a later level can stop them before
    /// it writes to the same labels.
    /// </summary>
    readonly List<TaskHandle> valueCounts = [];
    UNetworkUnitData preUnitData = new(),
        afterUnitData = new();
    bool isSkipped;

    /// <summary>Takes the hero as it was. It comes first.</summary>
    public void SetPreUnitData(UNetworkUnitData record)
    {
        preUnitData = record;
        PreSetting();
    }

    public void SetReinforceResultWindow(UNetworkUnitData after, ESuccess_Type successType, int materialCount, Action then)
    {
        afterUnitData = after;
        // Otherwise a skip of the previous result would cut this one short.
        isSkipped = false;
        AfterSetting();
        RestartTask(nameof(Cor_ShowResultDirection), successType, materialCount, then);
    }

    IEnumerator Cor_ShowResultDirection(ESuccess_Type successType, int materialCount, Action then)
    {
        yield return Combine(materialCount);
        Open(afterUnitData, then);
        closeBtn.Object.SetActive(false);
        skipBtn.Object.SetActive(true);
        SetPercentSprite(successType);
        yield return Pause(SealTime);
        yield return CountLevel();
        PlayCheer();
        // Unlike Pause, this wait isn't shortened by a skip.
        yield return Wait.Seconds(BeforeGains);
        yield return CountGains();
        yield return Wait.Seconds(BeforeClose);
        skipBtn.Object.SetActive(false);
        closeBtn.Object.SetActive(true);
        TutorialCheck();
    }

    IEnumerator Combine(int materialCount)
    {
        // The back key comes here meanwhile, and doesn't leave the screen.
        SetActivePopupID();
        disableClickObj.SetActive(true);
        UGameStatices.Play2DSound(ESoundID.UnitEnhance);
        // The number of materials picks the clip, so 3 plays the one with New_03, and each
        // possible count needs its own.
        combineAnimation.Play($"UI_Animation_Upgrade(New_0{materialCount})");
        yield return Wait.Seconds(FlightTime);
        for (var i = 0; i < materialCount; i++)
        {
            effects.Add(UGameStatices.AddWidgetChild(combineEffectRoot, preCombineEffect));
            yield return Wait.Seconds(MergeTime);
        }
        disableClickObj.SetActive(false);
    }

    void PreSetting()
    {
        targetUnitInform.SetCharacterStatByData(preUnitData);
        preUnitLevelLabel.Text = $"Lv. {preUnitData.unitLevel}";
        criRateLabel.Text = $"{HeroValues.Of(preUnitData).Critical}";
        ShowLevel(Reached(preUnitData));
        ShowValues(preUnitData.unitLevel);
    }

    /// <summary>Gives what is going to rise the colour of gains.</summary>
    void AfterSetting()
    {
        unitLevelLabel.Color = ColorOf(afterUnitData.unitLevel - preUnitData.unitLevel);
        foreach (var (i, gain) in Gains().Index())
        {
            valueLabels[i].Color = ColorOf(gain);
            bonusLabels[i].Text = "";
        }

        static Color ColorOf(int gain) => gain > 0 ? Palette.Gain : Palette.Parchment;
    }

    void SetPercentSprite(ESuccess_Type successType)
    {
        // Counted from Noraml, so that 0 is the first mark. An undefined grade may fall outside
        // the marks; ElementAtOrDefault then gives null and no tween is replayed.
        var index = successType - ESuccess_Type.Noraml;
        foreach (var (i, mark) in successMarks.Index())
            mark.SetActive(i == index);
        successMarks.ElementAtOrDefault(index)?.Get<TweenScale>()?.Replay();
        effects.Add(UGameStatices.AddWidgetChild(resultEffectRoot, preResultEffect));
        // The sounds are found by offset, so their ids must follow the order of the grades without
        // gaps.
        if (Enum.IsDefined(successType))
            UGameStatices.Play2DSound(ESoundID.UnitEnhanceResultNormal + index);
    }

    IEnumerator CountLevel()
    {
        var value = Reached(preUnitData);
        var resultValue = Reached(afterUnitData);
        var way = resultValue - value;
        // Each step is the whole way times the frame's share of the time left. For 10 to 12 in 0.8
        // seconds with frames of 0.1, the first step is 2 × 0.1 / 0.8 = 0.25, and the one with 0.4
        // left is 0.5. The floor of 0.001 prevents a division by 0, and Min stops the level at the
        // result.
        for (var left = progessBarLimitTime; value < resultValue && !isSkipped; left -= (float)Clock.Delta)
        {
            var oldLevel = (int)value;
            // By the time that is left, so that it grows faster and faster.
            value = Math.Min(resultValue, value + way * (float)Clock.Delta / Math.Max(left, 0.001f));
            ShowLevel(value);
            // One frame may cross several levels; they then share one mark and one count.
            if ((int)value != oldLevel)
                LevelUp(oldLevel, (int)value);
            yield return null;
        }
        // Reached after a skip too, and without any gain. The counts are stopped first, or they
        // would overwrite the final values.
        StopValueCounts();
        ShowLevel(resultValue);
        ShowValues(afterUnitData.unitLevel);
    }

    void LevelUp(int oldLevel, int level)
    {
        StopValueCounts();
        foreach (var (label, from, to) in valueLabels.Zip(ValuesAt(oldLevel), ValuesAt(level)))
            valueCounts.Add(StartTask(CountUp(from, to, ValueTime, value => label.Text = $"{value:N0}")));
        // Marks that follow each other closely would be unreadable together.
        foreach (var mark in levelUpRoot.Children)
            mark.SetActive(false);
        effects.Add(UGameStatices.AddWidgetChild(levelUpRoot, levelUpAnimation));
        UGameStatices.Play2DSound(ESoundID.UI_Enhance_03_LevelUp);
    }

    void StopValueCounts()
    {
        valueCounts.ForEach(count => count.Stop());
        valueCounts.Clear();
    }

    IEnumerator CountGains()
    {
        foreach (var (label, gain) in bonusLabels.Zip(Gains()))
        {
            // A value that didn't rise keeps the empty bonus from AfterSetting.
            if (gain <= 0)
                continue;
            StartTask(CountUp(0, gain, GainTime, value => label.Text = $"(+ {value:N0})"));
            UGameStatices.Play2DSound(ESoundID.UI_Enhance_04_Count);
            // After a skip this ends at once, so the remaining gains count up side by side.
            yield return Pause(GainTime);
        }
    }

    IEnumerator Pause(double seconds)
    {
        for (var left = seconds; left > 0 && !isSkipped; left -= Clock.Delta)
            yield return null;
    }

    /// <summary>The level and the share of the next one.</summary>
    static float Reached(UNetworkUnitData hero) =>
        hero.unitLevel + UGameStatices.CalculUnitLevel(hero.unitExp, hero.unitGrade).Percent;

    /// <summary>With gear, by the rule of every other card.</summary>
    int[] ValuesAt(int level)
    {
        // The values are those at the level's own experience, not at the hero's exact one. Both
        // ends of a comparison start from preUnitData, so only the level makes the difference.
        var exp = LevelRules.HeroExpAt(Tables, preUnitData.unitGrade, level) ?? 0;
        var values = HeroValues.Of(preUnitData.Preview(exp: exp));
        // The order must match valueLabels and bonusLabels, which are paired with it by position.
        return [(int)values.Health.Total, (int)values.Attack.Total, (int)values.Defence.Total];
    }

    int[] Gains() => [.. ValuesAt(afterUnitData.unitLevel).Zip(ValuesAt(preUnitData.unitLevel), (now, was) => now - was)];

    /// <summary>
    /// The whole part is the level and the rest fills the bar: 12.5 gives level 12, half a bar and
    /// 50%.
    /// </summary>
    void ShowLevel(float reached)
    {
        unitLevelLabel.Text = $"{(int)reached}";
        unitExpBar.Value = reached - (int)reached;
        unitExpPercentLabel.Text = $"{(int)(unitExpBar.Value * 100)}%";
    }

    void ShowValues(int level)
    {
        foreach (var (label, value) in valueLabels.Zip(ValuesAt(level)))
            label.Text = $"{value:N0}";
    }

    public void OnBtnSkip() => isSkipped = true;

    public override void CloseWindow()
    {
        // While the materials merge the window isn't open yet, and the sequence goes on to open
        // it.
        if (disableClickObj.ActiveInHierarchy)
            return;
        EndEffects();
        base.CloseWindow();
    }

    public override void OnDisabled()
    {
        EndEffects();
        // CloseWindow refuses while this is active, so a merge that was cut off must not leave it
        // on.
        disableClickObj.SetActive(false);
        base.OnDisabled();
    }

    void EndEffects()
    {
        if (effects.Count == 0)
            return;
        effects.ForEach(effect => World.Destroy(effect.Alive()));
        effects.Clear();
        UGameStatices.Stop2dSound(ESoundID.UI_Enhance_03_LevelUp);
        UGameStatices.Stop2dSound(ESoundID.UI_Enhance_04_Count);
    }
}
