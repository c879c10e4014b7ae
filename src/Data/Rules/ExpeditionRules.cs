/*
 * Pure calculations for expeditions: move power, adjacent panels, production over time, and the
 * length of voyages and trips. Nothing here keeps state or checks its input, so callers judge
 * whether a result is allowed. Panels turns the numbered columns of an area's row into an array.
 */
namespace Kestrin.Data;

/// <summary>What the expedition's screens foretell and the server settles.</summary>
public static class ExpeditionRules
{
    public const int MostHeroes = 6;

    /// <summary>The twelve panels of an area lie in three rows.</summary>
    public const int Columns = 4;

    /// <summary>The area that every account begins with.</summary>
    public const int FirstArea = 20000;

    /// <summary>Player and server count by different clocks; a moment too early does no harm.</summary>
    public static readonly TimeSpan Grace = TimeSpan.FromSeconds(3);

    /// <summary>
    /// A grade counts as much as ten levels: level 30 at grade 5 gives 80.
    /// </summary>
    public static int MovePower(int level, int grade) => level + grade * 10;

    /// <summary>The move power that is left after entering a panel.</summary>
    public static int PowerAfter(int power, ePanelType type, int points) =>
        type == ePanelType.CURE_ACTION_POINT ? power + points : power - points;

    /// <summary>
    /// Panels count from 0, row by row, and touch when row and column differ by one in total. 1 and
    /// 5 give 0 + 1, so they touch; 3 and 4 give 3 + 1, as the row ends between them; diagonals
    /// give 2.
    /// </summary>
    public static bool AreNeighbours(int one, int other) =>
        Math.Abs(one % Columns - other % Columns) + Math.Abs(one / Columns - other / Columns) == 1;

    /// <summary>
    /// At 10 an hour, 90 minutes give 15, or 12 if that is the maximum. Part items are cut off, and
    /// a negative time counts as none. The maximum applies before the cast, so a long time can't
    /// overflow it.
    /// </summary>
    public static int Produced(UTable_ExpeditionProduct row, TimeSpan time) =>
        (int)Math.Min(row.create_item_max, row.create_item_hour * Math.Max(0, time.TotalHours));

    /// <summary>
    /// The guild bonus is taken off as seconds, not as a percentage: 3600 with a bonus of 600
    /// leaves 3000.
    /// </summary>
    public static int VoyageSeconds(UTable_ExpeditionAirShipAdventure row, _EXPEDITION_CARD card) =>
        row.finish_time_sec - (card.GuildBonusType == eGuildBonus.DECREASE_EXPEDITION_AIRSHIP ? card.GuildBonusValue : 0);

    /// <param name="steps">The panels after the start.</param>
    /// <param name="guildShare">What the guild's bonus saves, from 0 to 1.</param>
    public static int TripSeconds(UTable_ExpeditionExplore area, int steps, float guildShare) =>
        (int)MathF.Round(steps * area.panel_move_sec * (1 - guildShare));

    /// <summary>
    /// Index 0 holds panel 1 and index 11 holds panel 12, so the order of these lines matters. Each
    /// call builds new panels.
    /// </summary>
    public static _EXPEDITION_PANEL[] Panels(UTable_ExpeditionExplore area) =>
        [
            Panel(area.panel1_id, area.panel1_type, area.panel1_action_point, area.reward1_item_id, area.reward1_item_qty),
            Panel(area.panel2_id, area.panel2_type, area.panel2_action_point, area.reward2_item_id, area.reward2_item_qty),
            Panel(area.panel3_id, area.panel3_type, area.panel3_action_point, area.reward3_item_id, area.reward3_item_qty),
            Panel(area.panel4_id, area.panel4_type, area.panel4_action_point, area.reward4_item_id, area.reward4_item_qty),
            Panel(area.panel5_id, area.panel5_type, area.panel5_action_point, area.reward5_item_id, area.reward5_item_qty),
            Panel(area.panel6_id, area.panel6_type, area.panel6_action_point, area.reward6_item_id, area.reward6_item_qty),
            Panel(area.panel7_id, area.panel7_type, area.panel7_action_point, area.reward7_item_id, area.reward7_item_qty),
            Panel(area.panel8_id, area.panel8_type, area.panel8_action_point, area.reward8_item_id, area.reward8_item_qty),
            Panel(area.panel9_id, area.panel9_type, area.panel9_action_point, area.reward9_item_id, area.reward9_item_qty),
            Panel(area.panel10_id, area.panel10_type, area.panel10_action_point, area.reward10_item_id, area.reward10_item_qty),
            Panel(area.panel11_id, area.panel11_type, area.panel11_action_point, area.reward11_item_id, area.reward11_item_qty),
            Panel(area.panel12_id, area.panel12_type, area.panel12_action_point, area.reward12_item_id, area.reward12_item_qty),
        ];

    /// <summary>
    /// The cast accepts numbers that ePanelType doesn't name; PowerAfter then treats such a panel
    /// as one that costs points.
    /// </summary>
    static _EXPEDITION_PANEL Panel(int id, int type, int points, int item, int count) =>
        new()
        {
            PanelId = id,
            Type = (ePanelType)type,
            ActionPoint = points,
            ItemId = item,
            ItemQty = count,
        };
}
