using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Units;

/// <summary>A hero's grade as a row of stars.</summary>
static class HeroStars
{
    /// <summary>Of a star's sprite; small cards scale it.</summary>
    const int Width = 26;

    /// <summary>Awakened stars lie over the first ones. Both rows have the same pivot and scale.</summary>
    public static void Show(Sprite? stars, Sprite? awakenedStars, int grade, int awakened)
    {
        if (!stars.Lives())
            return;
        stars.Width = grade * Width;
        stars.Object.SetActive(grade > 0);
        if (!awakenedStars.Lives())
            return;
        awakenedStars.Width = awakened * Width;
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
