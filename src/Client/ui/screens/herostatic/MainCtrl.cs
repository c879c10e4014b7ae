using Kestrin.Client.Units;
using Kestrin.Engine;

namespace Kestrin.Client.HeroStatic;

public enum TOP_TOGGLE
{
    HeroVote,
    HeroStatic,
    OrbStatic,
    EmblemStatic,
}

/// <summary>
/// The window with players' votes and comments on a hero, and statistics on where it is used and what it wears.
/// </summary>
public sealed class MainCtrl : UIWindowCtrl
{
    /// <summary>By <see cref="TOP_TOGGLE"/>.</summary>
    public Toggle[] topToggle;
    public UICharacterStatInform selectUnitInfo;
    public EvaluateCtrl evaluateCtrl;
    public HeroStatic heroStatic;
    public HeroOrbStatic heroOrbStatic;
    public HeroEmblemStatic heroEmblemStatic;
    public Camera rootCamera;
    public Panel rootPanel;

    public UNetworkUnitData? UnitData { get; private set; }

    public void MakeContents(TOP_TOGGLE tab, UNetworkUnitData unit)
    {
        UnitData = unit;
        selectUnitInfo.SetCharacterStatByData(unit);
        // The opinions are about the kind of hero, so it has the stars that it begins with.
        if (selectUnitInfo.UnitTable is { } kind)
            selectUnitInfo.SetCharacterGradeForced(kind.grade);
        for (var i = 0; i < topToggle.Length; i++)
        {
            var toggle = topToggle[i];
            var chosen = (TOP_TOGGLE)i;
            toggle.Changed.Set(() =>
            {
                if (toggle.Value)
                    ChangeView(chosen);
            });
            toggle.Value = chosen == tab;
        }
    }

    /// <summary>For a popup that opens this window and would lie above it.</summary>
    public void UpdateCameraDepth(int depth)
    {
        rootCamera.Depth = depth;
        rootPanel.Depth = depth;
    }

    void ChangeView(TOP_TOGGLE tab)
    {
        UIBaseCtrl[] contentsRoot = [evaluateCtrl, heroStatic, heroOrbStatic, heroEmblemStatic];
        foreach (var (place, contents) in contentsRoot.Index())
            contents.Object.SetActive(place == (int)tab);
        if (selectUnitInfo.UnitTable is not { } row)
            return;
        if (contentsRoot[(int)tab] is StatisticsTab statistics)
            statistics.Make(row.max_level_category_id);
        else
            evaluateCtrl.Make(UnitData!, row.max_level_category_id);
    }
}
