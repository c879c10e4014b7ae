/*
 * Describes the rows of the expedition tables: cards and what they produce, airship voyages with
 * their rewards, and areas to explore. The classes hold data only, and a link between them is an
 * id kept as a plain int, with a Row mark that names the table it refers to.
 * UTable_ExpeditionAirshipCount and UTable_ExpeditionAirshipInfo both lead to a voyage, while an
 * area leads to UTable_ExpeditionVoyagePanel once per panel. A mark covers every name in its
 * declaration, so a field that needs another mark, or none, must stand in a declaration of its
 * own.
 */
namespace Kestrin.Data;

/// <summary>An expedition card.</summary>
public sealed class UTable_ExpeditionCard : CSVData
{
    /// <summary>
    /// Holds the place of the second column, counting the inherited id as the first; the number in
    /// the name is that position.
    /// </summary>
    public Unread unused_2;

    [Image]
    public int card_icon_id;

    [Text]
    public int name_ui_string,
        note_ui_string,
        detail_note_ui_string,
        disable_ui_string,
        enable_ui_string;
    public int open_account_level;

    [Row<UTable_Item>]
    public int open_item_id;
    /// <summary>
    /// Counts the item named by open_item_id, so the two columns have to change together.
    /// </summary>
    public int open_item_cost;

    /// <summary>
    /// Leads back into this same table, so one card can depend on another.
    /// </summary>
    [Row<UTable_ExpeditionCard>]
    public int open_card_id;

    [Image]
    public int obtain_icon_id;
}

/// <summary>What a card produces at a level.</summary>
public sealed class UTable_ExpeditionProduct : CSVData
{
    /// <summary>
    /// Names the card, while the row's own id is separate. A lookup for a card at a level therefore
    /// has to match this column and card_level together.
    /// </summary>
    [Row<UTable_ExpeditionCard>]
    public int expedition_id;
    public int card_level,
        acquire_limit_qty;

    [Row<UTable_Item>]
    public int create_item_id;
    public int create_item_hour,
        create_item_max,
        upgrade_account_level,
        upgrade_item_id,
        upgrade_item_cost,
        upgrade_id;
}

/// <summary>A voyage of an airship.</summary>
public sealed class UTable_ExpeditionAirShipAdventure : CSVData
{
    public Unread unused_2;

    [Text]
    public int name_ui_string,
        note_ui_string;
    /// <summary>
    /// The preview columns are min and max pairs stored on the voyage itself. Nothing here derives
    /// them from UTable_ExpeditionAirshipReward, so a change to the rewards leaves them as they
    /// are.
    /// </summary>
    public int finish_time_sec,
        preview_ruby_min,
        preview_ruby_max,
        preview_gold_min,
        preview_gold_max,
        preview_card_min,
        preview_card_max;
}

/// <summary>A reward that voyages draw from.</summary>
public sealed class UTable_ExpeditionAirshipReward : CSVData
{
    public int card_id,
        reward_ratio,
        reward_group_id;
}

/// <summary>How many rewards a voyage brings.</summary>
public sealed class UTable_ExpeditionAirshipCount : CSVData
{
    /// <summary>
    /// Holds the id of a voyage despite its name, as the mark shows; it does not lead to
    /// UTable_ExpeditionCard.
    /// </summary>
    [Row<UTable_ExpeditionAirShipAdventure>]
    public int card_id;
    public int finish_reward_count,
        finish_reward_ratio;
}

/// <summary>An airship.</summary>
public sealed class UTable_ExpeditionAirshipInfo : CSVData
{
    /// <summary>
    /// Leads to a voyage too, so the airship's texts and icons are found by matching this column
    /// and not the row's own id.
    /// </summary>
    [Row<UTable_ExpeditionAirShipAdventure>]
    public int airship_id;

    [Text]
    public int reward_card_string;

    [Image]
    public int reward_card_icon;

    [Row<UTable_ToolTip>]
    public int Tooltip_id;
}

/// <summary>An area to explore, with its twelve panels.</summary>
public sealed class UTable_ExpeditionExplore : CSVData
{
    public int card_grade,
        expedition_id;

    [Sprite]
    public int icon_id;

    [Text]
    public int name_ui_string,
        reward_string;
    public int explore_limit_sec,
        place_group,
        place_img_id,
        finish_item_id,
        finish_item_cost,
        unit_exp,
        panel_move_sec,
        panel1_id;

    /// <summary>
    /// Gives the kind of panel, whose picture is the icon_id of the row it leads to. panel1_id is a
    /// separate number and carries no mark.
    /// </summary>
    [Row<UTable_ExpeditionVoyagePanel>]
    public int panel1_type;
    public int panel1_action_point;

    [Row<UTable_Item>]
    public int reward1_item_id;
    /// <summary>
    /// Ends panel 1 and begins panel 2 in one declaration, since neither field has a mark. The
    /// pattern repeats up to panel 12, so a change to the layout of a panel has to be made twelve
    /// times.
    /// </summary>
    public int reward1_item_qty,
        panel2_id;

    [Row<UTable_ExpeditionVoyagePanel>]
    public int panel2_type;
    public int panel2_action_point;

    [Row<UTable_Item>]
    public int reward2_item_id;
    public int reward2_item_qty,
        panel3_id;

    [Row<UTable_ExpeditionVoyagePanel>]
    public int panel3_type;
    public int panel3_action_point;

    [Row<UTable_Item>]
    public int reward3_item_id;
    public int reward3_item_qty,
        panel4_id;

    [Row<UTable_ExpeditionVoyagePanel>]
    public int panel4_type;
    public int panel4_action_point;

    [Row<UTable_Item>]
    public int reward4_item_id;
    public int reward4_item_qty,
        panel5_id;

    [Row<UTable_ExpeditionVoyagePanel>]
    public int panel5_type;
    public int panel5_action_point;

    [Row<UTable_Item>]
    public int reward5_item_id;
    public int reward5_item_qty,
        panel6_id;

    [Row<UTable_ExpeditionVoyagePanel>]
    public int panel6_type;
    public int panel6_action_point;

    [Row<UTable_Item>]
    public int reward6_item_id;
    public int reward6_item_qty,
        panel7_id;

    [Row<UTable_ExpeditionVoyagePanel>]
    public int panel7_type;
    public int panel7_action_point;

    [Row<UTable_Item>]
    public int reward7_item_id;
    public int reward7_item_qty,
        panel8_id;

    [Row<UTable_ExpeditionVoyagePanel>]
    public int panel8_type;
    public int panel8_action_point;

    [Row<UTable_Item>]
    public int reward8_item_id;
    public int reward8_item_qty,
        panel9_id;

    [Row<UTable_ExpeditionVoyagePanel>]
    public int panel9_type;
    public int panel9_action_point;

    [Row<UTable_Item>]
    public int reward9_item_id;
    public int reward9_item_qty,
        panel10_id;

    [Row<UTable_ExpeditionVoyagePanel>]
    public int panel10_type;
    public int panel10_action_point;

    [Row<UTable_Item>]
    public int reward10_item_id;
    public int reward10_item_qty,
        panel11_id;

    [Row<UTable_ExpeditionVoyagePanel>]
    public int panel11_type;
    public int panel11_action_point;

    [Row<UTable_Item>]
    public int reward11_item_id;
    public int reward11_item_qty,
        panel12_id;

    [Row<UTable_ExpeditionVoyagePanel>]
    public int panel12_type;
    public int panel12_action_point;

    [Row<UTable_Item>]
    public int reward12_item_id;
    /// <summary>
    /// Ends the last group, so no further panel id follows. Twelve groups of five fields (id, type,
    /// action point, item, quantity) make 60.
    /// </summary>
    public int reward12_item_qty;
}

/// <summary>The picture of a kind of panel.</summary>
[Unbroken]
public sealed class UTable_ExpeditionVoyagePanel : CSVData
{
    [Sprite]
    public int icon_id;
}

/// <summary>A line that somebody says at a place.</summary>
public sealed class UTable_ExpeditionTalk : CSVData
{
    public int place,
        place_unit_img;

    [Text]
    public int unit_string,
        place_ui_string;
}
