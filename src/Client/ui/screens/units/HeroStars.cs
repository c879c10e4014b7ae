using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Units;

/// <summary>A hero's grade as a row of stars.</summary>
static class HeroStars
{
    /// <summary>Awakened stars lie over the first ones. Small cards scale them. Both rows have the same pivot and scale.</summary>
    public static void Show(Sprite? stars, Sprite? awakenedStars, int grade, int awakened)
    {
        if (!stars.Lives())
            return;
        stars.Width = grade * unitGradeSmallWidth;
        stars.Object.SetActive(grade > 0);
        if (!awakenedStars.Lives())
            return;
        awakenedStars.Width = awakened * unitGradeSmallWidth;
        awakenedStars.Object.SetActive(awakened > 0);
        LayOver(stars, awakenedStars);
    }

    /// <summary>Lets both rows begin at the same place.</summary>
    public static void LayOver(Sprite stars, Sprite awakenedStars)
    {
        var left = (stars.Width - awakenedStars.Width) * stars.Pivot.Offset().X * stars.Transform.LocalScale.X;
        awakenedStars.Transform.LocalPosition = stars.Transform.LocalPosition - new Vector3(left, 0, 0);
    }
}
