/*
 * Pairs the manas of an item or building with their amounts, checks them against what the war's
 * stock holds, and shows one row per cost, with prices that cannot be met in another colour.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;

namespace Kestrin.Client.Dominion.Field;

/// <summary>The manas that an item or a building costs, a row for each.</summary>
public sealed class ManaCosts : Component
{
    /// <summary>
    /// The three arrays run in parallel: row i uses the same index in each.
    /// </summary>
    public SceneObject[] costRoots;
    public Sprite[] costSprites;
    public Label[] costLabels;

    /// <summary>
    /// With a cost_count of 2, only the first two pairs are taken, however long the lists are.
    /// </summary>
    public static List<(int Mana, int Amount)> Of(UTable_DominionItem item) =>
        [.. item.GetCostTypeList().Zip(item.GetCostValueList()).Take(item.cost_count)];

    public static List<(int Mana, int Amount)> Of(UTable_DominionTile building) =>
        [.. building.GetCostTypeList().Zip(building.GetCostValueList()).Take(building.cost_count)];

    /// <summary>
    /// Without any costs, stamina alone decides.
    /// </summary>
    public static bool CanPay(IEnumerable<(int Mana, int Amount)> costs, int stamina) =>
        costs.All(cost => War.GetMana(cost.Mana) >= cost.Amount) && Stamina >= stamina;

    public static void ShowPrice(Label label, int price, int owned)
    {
        label.Text = $"{price:N0}";
        label.Color = owned < price ? Palette.LossLight : Palette.Parchment;
    }

    public void Show(List<(int Mana, int Amount)> costs)
    {
        foreach (var (i, root) in costRoots.Index())
        {
            // Rows beyond the last cost are hidden.
            root.SetActive(i < costs.Count);
            if (i >= costs.Count)
                continue;
            costSprites[i].ShowImage(Tables.GetItemTable(costs[i].Mana)?.icon_id ?? 0);
            ShowPrice(costLabels[i], costs[i].Amount, War.GetMana(costs[i].Mana));
        }
    }
}
