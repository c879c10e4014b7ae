using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.ContentsStatistics;

/// <summary>A team, its place, and how many of all players take it.</summary>
public sealed class StatisticsItem : UIBaseCtrl
{
    public Label ratioValueLabel,
        rankLabel;

    /// <summary>Medals for the first places; later ones are written.</summary>
    public SceneObject[] rankMedals;

    /// <summary>By the place in the team.</summary>
    public UICharacterStatInform[] characterStatInformation;

    /// <param name="ratio">In hundredths of a percent.</param>
    public void Fill(int rank, int ratio, IEnumerable<(int Slot, int UnitId)> heroes)
    {
        Write(ratioValueLabel, $"{ratio / 100f:0.00}%");
        for (var i = 0; i < rankMedals.Length; i++)
            rankMedals[i].SetActive(rank == i + 1);
        Write(
            rankLabel,
            rank >= 1 && rank <= rankMedals.Length
                ? ""
                : string.Format(Tables.GetGameStringTableText(UStringDefine.EStrID.Rank), rank)
        );
        foreach (var card in characterStatInformation)
            card.Object.SetActive(false);
        foreach (var (slot, unit) in heroes)
        {
            if (unit == 0 || characterStatInformation.ElementAtOrDefault(slot) is not { } card)
                continue;
            card.Object.SetActive(true);
            card.SetCharacterStatByTableID(unit);
        }
    }
}
