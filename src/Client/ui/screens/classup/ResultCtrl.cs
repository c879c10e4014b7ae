using System.Collections;
using Kestrin.Client.Growth;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.ClassUp;

/// <summary>The result of a class-up: the hero, and its stars one after the other. Closing it leaves the screen.</summary>
public sealed class ResultCtrl : GrowthResultCtrl
{
    const int LowestGrade = 2;

    // Seconds, as in the clips.
    const float FirstStar = 1.1f,
        BetweenStars = 0.1f;

    public ClipPlayer anim_ResultPopUp;

    /// <summary>The row of stars for each grade from 2 on.</summary>
    public SceneObject[] objects_UnitGrade;

    public void SetClassUpResultWindow(UNetworkUnitData inResultUnitData)
    {
        Open(inResultUnitData, OnCloseBtn);
        ShowStarRow(objects_UnitGrade, inResultUnitData);
        UGameStatices.Play2DSound(ESoundID.UnitEnhance);
        anim_ResultPopUp.Play($"UI_Animation_ClassUP_Grade{inResultUnitData.unitGrade}");
        UGameStatices.Play2DSound(ESoundID.UnitWakeUp);
        RestartTask(nameof(AppearStarSound), inResultUnitData.unitGrade);
    }

    /// <summary>Shows the one of the rows that belongs to the hero's grade.</summary>
    public static void ShowStarRow(SceneObject[] rows, UNetworkUnitData hero)
    {
        foreach (var (i, row) in rows.Index())
        {
            row.SetActive(i + LowestGrade == hero.unitGrade);
            ChangeGradeColor(row, hero.ultimateGrade);
        }
    }

    /// <summary>The first stars of a row are violet, one for each awakening, and so is the glow behind them.</summary>
    static void ChangeGradeColor(SceneObject gradeRoot, int awakened)
    {
        foreach (var (i, star) in Named("StarGrade"))
            star.SpriteName = i < awakened ? "big-star-awakened" : "big-star";
        foreach (var (i, glow) in Named("Add_Star"))
            glow.Color = (i < awakened ? Palette.Awakened : Palette.Brass).WithAlpha(glow.Color.A);

        IEnumerable<(int, Sprite)> Named(string part) =>
            gradeRoot.AllBelow<Sprite>(inactive: true).Where(sprite => sprite.Object.Name.Contains(part)).Index();
    }

    IEnumerator AppearStarSound(int grade)
    {
        yield return Wait.Seconds(FirstStar);
        for (var i = 0; i < grade; i++)
        {
            UGameStatices.Play2DSound(ESoundID.UI_Evolution_StarEffect);
            yield return Wait.Seconds(BetweenStars);
        }
        PlayCheer();
    }

    void OnCloseBtn() => GetUIBaseChildComponent<CommonTopMenuCtrl>()?.OnBtnBack();
}
