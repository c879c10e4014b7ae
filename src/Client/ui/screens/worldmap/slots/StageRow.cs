/*
 * Fills a list row with a stage's boss, name, number and rewards, and unfolds the rewards when the
 * row is chosen. Subclasses call ShowStage to store the stage and draw it, and may override
 * BossUnit and StageName to change what it draws. SetSelectMark opens and closes the reward strip
 * afterwards.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.WorldMap;

/// <summary>A stage in a list, with its boss. The chosen one folds out its rewards.</summary>
public abstract class StageRow : StageInfoBase
{
    public SceneObject selectMark;
    public TextureWidget bossUnitTexture;
    public Label bossUnitLevelLabel,
        stageNameLabel,
        stageNumberLabel;
    public StageRewardStrip rewardZone;

    /// <summary>Plays while the rewards fold out.</summary>
    public PlayTween playTween;

    protected virtual int BossUnit => Tables.GetMonsterTable(StageEnterTable!.boss_mon_id)?.unit_id ?? 0;
    protected virtual string StageName => Text(StageEnterTable!.ui_string);

    protected void ShowStage(UTable_StageEnter stage)
    {
        // Stored first, because the reward strip, BossUnit and StageName read it.
        StageEnterTable = stage;
        rewardZone.SetRewardItem(this);
        bossUnitTexture.Picture = Tables.GetUnitTable(BossUnit)?.GetUnitIconTexture();
        bossUnitLevelLabel.Text = $"Lv.{stage.boss_lv}";
        stageNameLabel.Text = StageName;
    }

    protected void ShowNumber(int number) => stageNumberLabel.Text = $"{Text(TextKey.Stage)} - {number}";

    /// <param name="star">Repeats a star; its width says how often.</param>
    protected static void ShowStars(Sprite star, int starWidth, int count)
    {
        // Three stars of width 126 make a sprite 378 wide; zero hides it.
        star.Object.SetActive(count > 0);
        star.Width = count * starWidth;
    }

    public override void SetSelectMark(bool isSelect)
    {
        // Read before the strip is switched on below, so choosing a row that is already open
        // doesn't replay the unfolding.
        var opens = isSelect && !rewardZone.Object.ActiveSelf;
        selectMark.SetActive(isSelect);
        rewardZone.Object.SetActive(isSelect);
        if (!opens)
            return;
        UGameStatices.ResetToBeginning(rewardZone);
        playTween.Play();
    }
}
