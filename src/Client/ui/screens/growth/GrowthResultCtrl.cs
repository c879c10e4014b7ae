using System.Collections;
using Kestrin.Client.Preview;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Growth;

/// <summary>Shows how much the hero has gained: first the level, then value by value.</summary>
public sealed class GrowthResultCtrl : UIPopupCtrl
{
    const string Cheer = "Emotion";
    const float LevelTime = 0.8f,
        GainTime = 0.4f; // seconds

    /// <summary>By <see cref="ESuccess_Type"/>, from Noraml on.</summary>
    public SceneObject[] successMarks;
    public UICharacterStatInform hero;
    public UIChattingPreviewUnit figure;
    public Label preUnitLevelLabel;

    /// <summary>Health, attack, defence.</summary>
    public Label[] bonusLabels;
    public Button skipBtn,
        closeBtn;

    UNetworkUnitData before = new(),
        after = new();
    bool skipped;
    Action? closed;

    public void OpenWindow(UNetworkUnitData was, UNetworkUnitData now, ESuccess_Type success, Action then)
    {
        before = was;
        after = now;
        skipped = false;
        closed = then;
        Open();
        for (var i = 0; i < successMarks.Length; i++)
            successMarks[i].SetActive(i + (int)ESuccess_Type.Noraml == (int)success);
        UGameStatices.Play2DSound(ESoundID.UnitEnhanceResultNormal + (success - ESuccess_Type.Noraml));
        RestartTask(nameof(Cor_ShowResultDirection));
    }

    IEnumerator Cor_ShowResultDirection()
    {
        hero.SetCharacterStatByData(after);
        figure.SetUnitTebleID(after.unitTableID, UGameStatices.GetUnitVisualTableID(after));
        Write(preUnitLevelLabel, $"Lv. {before.unitLevel}");
        foreach (var label in bonusLabels)
            label.Text = "";
        closeBtn.Object.SetActive(false);
        skipBtn.Object.SetActive(true);

        float start = Reached(before),
            end = Reached(after);
        var level = before.unitLevel;
        for (var time = 0.0; time < LevelTime && !skipped; time += Clock.Delta)
        {
            var at = start + (end - start) * (float)(time / LevelTime);
            ShowLevel((int)at, at - (int)at);
            if ((int)at != level)
                UGameStatices.Play2DSound(ESoundID.UI_Enhance_03_LevelUp);
            level = (int)at;
            yield return null;
        }
        ShowLevel(after.unitLevel, end - after.unitLevel);
        figure.PlayeAnimation(Cheer);

        HeroValues was = HeroValues.Of(before),
            now = HeroValues.Of(after);
        int[] gains = [now.Health - was.Health, now.Attack - was.Attack, now.Defence - was.Defence];
        for (var i = 0; i < gains.Length; i++)
        {
            if (gains[i] <= 0)
                continue;
            var label = bonusLabels[i];
            UGameStatices.Play2DSound(ESoundID.UI_Enhance_04_Count);
            yield return CountUp(0, gains[i], skipped ? 0 : GainTime, gain => label.Text = $"+ {gain:N0}");
        }
        skipBtn.Object.SetActive(false);
        closeBtn.Object.SetActive(true);
        TutorialCheck();
    }

    /// <summary>The level and the share of the next one.</summary>
    static float Reached(UNetworkUnitData hero) =>
        hero.unitLevel + UGameStatices.CalculUnitLevel(hero.unitExp, hero.unitGrade).Percent;

    void ShowLevel(int level, float share)
    {
        Write(hero.levelLabel, $"Lv. {level}");
        Write(hero.expPercentLabel, $"{(int)(share * 100)}%");
        if (hero.expSliderBar.Lives())
            hero.expSliderBar.Value = share;
    }

    public void OnBtnSkip() => skipped = true;

    public override void CloseWindow()
    {
        base.CloseWindow();
        var then = closed;
        closed = null;
        if (then == null)
            return;
        Player.achieveManager.isDisableNotice = false;
        then();
    }
}
