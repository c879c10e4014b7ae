using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Pages to leaf through, with a dot for each. A single one has neither buttons nor dots.</summary>
public sealed class GuidePages : Component
{
    public Button prevBtn,
        nextBtn,
        closeBtn;
    public SceneObject[] pages,
        dots;

    /// <summary>In each dot, shown for the open page.</summary>
    public SceneObject[] checks;

    int page;

    public override void OnCreated()
    {
        foreach (var dot in dots)
            dot.SetActive(pages.Length > 1);
        Turn(0);
    }

    public void OnBattleTypeLeft() => Turn(page - 1);

    public void OnBattleTypeRight() => Turn(page + 1);

    void Turn(int to)
    {
        page = Math.Clamp(to, 0, pages.Length - 1);
        for (var i = 0; i < pages.Length; i++)
            pages[i].SetActive(i == page);
        for (var i = 0; i < checks.Length; i++)
            checks[i].SetActive(i == page);
        prevBtn.Object.SetActive(page > 0);
        nextBtn.Object.SetActive(page < pages.Length - 1);
    }
}
