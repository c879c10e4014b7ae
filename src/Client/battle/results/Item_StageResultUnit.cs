/*
 * Shows one hero's line in a battle result and animates the experience gained. OnActive must come
 * first: it fills the line with the values from before the battle and stores both the old and the
 * current data. PlayAnimation then starts ExpUp, which runs from the old values to the current
 * ones. Progress is kept as one number, the level plus the share of the next level, so a single
 * bar can cross several levels.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>A hero's line in a result: its bar of experience runs up, level by level.</summary>
public sealed class Item_StageResultUnit : Component
{
    public Label unitName,
        unitLevel,
        expUPLabel;
    public TextureWidget unitIcon;
    public SceneObject mvpMarkIcon,
        expParticle;

    /// <summary>
    /// These widgets are optional, and the code that uses them allows for null.
    /// </summary>
    public Label? unitExpPercent;
    public Sprite? unitGrade,
        unitUltimateGrade;
    public ProgressBar? expProgressBar;
    public ClipPlayer? levelUPAnim,
        expUPAnim;

    bool isMvp;
    Fail_ResultCtrl.FBeforeUnit? beforeUnit;
    UNetworkUnitData? unitData;

    /// <summary>Without a hero the line is hidden.</summary>
    public void OnActive(ETeamSlotType inSlotType, Fail_ResultCtrl.FBeforeUnit? inBeforeUnit, ETeamSlotType inMVPType)
    {
        mvpMarkIcon.SetActive(false);
        expParticle.SetActive(false);
        levelUPAnim?.Object.SetActive(false);
        expUPAnim?.Object.SetActive(false);
        beforeUnit = inBeforeUnit;
        // An empty slot looks for number 0. If no hero is found, the line is hidden and
        // PlayAnimation does nothing.
        unitData = Player.netPlayerData.FindUnitData(inBeforeUnit?.unitNo ?? 0);
        Object.SetActive(unitData != null);
        if (beforeUnit == null || unitData == null)
            return;
        UGameStatices.SetUnitName(unitData.unitTableID, unitName);
        unitIcon.Picture = UGameStatices.GetUnitTexture(unitData.unitTableID, unitData.EquipCostumeTableID);
        UGameStatices.SetUnitGrade(
            unitData.unitGrade,
            unitGrade,
            unitData.ultimateGrade,
            unitUltimateGrade,
            GRADE_WIDTH_TYPE.Big
        );
        ShowLevel(beforeUnit.level);
        ShowShare(UGameStatices.CalculUnitLevel(beforeUnit.exp, unitData.unitGrade).Percent);
        expUPLabel.Text = "";
        // Kept for ExpUp, which shows the mark after the bar has finished.
        isMvp = inSlotType == inMVPType;
    }

    /// <summary>
    /// The "Lv." prefix goes with layouts that have a grade sprite.
    /// </summary>
    void ShowLevel(int level) => unitLevel.Text = unitGrade == null ? $"{level}" : $"Lv.{level}";

    void ShowShare(float share)
    {
        expProgressBar?.Value = share;
        // The cast cuts off the fraction, so 0.999 reads 99% and not 100%.
        unitExpPercent?.Text = $"{(int)(share * 100)}%";
    }

    public void PlayAnimation()
    {
        if (IsActive && beforeUnit != null && unitData != null)
            StartTask(ExpUp(beforeUnit, unitData));
    }

    IEnumerator ExpUp(Fail_ResultCtrl.FBeforeUnit before, UNetworkUnitData hero)
    {
        // Without a gain there is no number, particle or clip.
        if (hero.unitExp > before.exp)
        {
            expUPLabel.Text = $"+{hero.unitExp - before.exp}";
            expParticle.SetActive(true);
            Replay(expUPAnim);
        }
        var share = UGameStatices.CalculUnitLevel(hero.unitExp, hero.unitGrade).Percent;
        // From level 5 at 0.8 to level 7 at 0.3, flow starts at 5.8, target is 7.3 and gain is
        // 1.5.
        var target = hero.unitLevel + share;
        var flow = before.level + UGameStatices.CalculUnitLevel(before.exp, hero.unitGrade).Percent;
        var gain = target - flow;
        // The last level drawn, which Reach compares against so that a level is announced once.
        var shownLevel = before.level;
        // Each frame's step is divided by the time that is left, so the bar gathers speed.
        for (var left = UGameplayInfo.instance?.gameplayUIRes.expBarLimitTime ?? 0; flow < target && left > 0; )
        {
            // The fraction fills the bar and the whole part is the level: 6.25 shows 25% at level
            // 6.
            ShowShare(flow % 1);
            Reach((int)flow);
            // With a gain of 1.5, one second left and frames of 0.1 seconds, the first step is
            // 0.15 and the second 1.5 * 0.1 / 0.9, about 0.167.
            flow += gain * (float)Clock.Delta / left;
            left -= (float)Clock.Delta;
            yield return null;
        }
        // The last step may have leapt over a level.
        Reach(hero.unitLevel);
        // The exact share replaces whatever the last step left. When the time limit is 0 the loop
        // is skipped, and these lines show the final state at once.
        ShowShare(share);
        expParticle.SetActive(false);
        mvpMarkIcon.SetActive(isMvp);

        void Reach(int level)
        {
            // Several levels leapt in one frame give one clip and one sound.
            if (level == shownLevel)
                return;
            shownLevel = level;
            ShowLevel(level);
            Replay(levelUPAnim);
            UGameStatices.Play2DSound(USoundDefine.ESoundID.UI_Enhance_03_LevelUp);
        }
    }

    static void Replay(ClipPlayer? player)
    {
        // Activated first, because OnActive hid the clip's object. Stop before Play lets a quick
        // second level start the clip afresh.
        player?.Object.SetActive(true);
        player?.Stop();
        player?.Play();
    }
}
