using Kestrin.Engine;

namespace Kestrin.Client.Units;

/// <summary>What other players think of a hero, as a share of good votes.</summary>
public static class HeroRating
{
    /// <summary>Shares of good votes from which a hero counts as well rated, and as middling.</summary>
    const float WellRated = 0.64f,
        Middling = 0.35f;

    /// <summary>The looks are: well rated, middling, poorly rated. A hero without votes is middling.</summary>
    public static void Show(SceneObject[] looks, Label[] percents, int good, int bad)
    {
        var share = good + bad == 0 ? 0 : (float)good / (good + bad);
        var look =
            share >= WellRated ? 0
            : share >= Middling || good + bad == 0 ? 1
            : 2;
        Hide(looks);
        looks[look].SetActive(true);
        percents[look].Text = $"{MathF.Round(share * 100):0}%";
    }

    public static void Hide(SceneObject[] looks)
    {
        foreach (var look in looks)
            look.SetActive(false);
    }
}
