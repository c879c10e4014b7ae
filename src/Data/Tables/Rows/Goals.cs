/*
 * Describes the rows for achievements, guild quests, assistant remarks, sources of items and help
 * pages. Achievements and quests name a predecessor in their own table, which links them into
 * chains. A reward is spread over a type, an id and a count, and the type decides how the id is to
 * be read. Shortcuts are stored as the names of enum members, so renaming a member of those enums
 * also affects the table's data. UTable_ExAchieve alone turns its reward columns into a list.
 */
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>An achievement or mission.</summary>
public sealed class UTable_Achieve : CSVData
{
    [Values<eAchieveGroupType>]
    public int achieve_group_id;
    public int achieve_group_sort;

    /// <summary>
    /// Leads to another row of this table, the one that comes before this achievement.
    /// </summary>
    [Row<UTable_Achieve>]
    public int precede_achieve_id;
    public bool complete_hide;
    public int achieve_type,
        achieve_condition_type,
        achieve_condition_value,
        achieve_qty;

    [Sprite]
    public int achieve_icon;

    [Text]
    public int achieve_name,
        achieve_guide;

    [Sprite]
    public int achieve_reward_icon;
    public int achieve_direction_type;

    [Texture]
    public int unit_img;

    [Text]
    public int name_string,
        dialogue_string;

    [Image]
    public int direction_reward_icon;

    [Text]
    public int direction_reward_string;
    public int achieve_reward_type;

    /// <summary>
    /// The mark names the column that tells what kind of thing this id is. The same number can mean
    /// different things under different types, so never read it without achieve_reward_type.
    /// </summary>
    [Reward(nameof(achieve_reward_type))]
    public int achieve_reward_id;
    public int achieve_reward_count;

    [Text]
    public int achieve_reward_string;
    public int guild_point,
        server_check,
        achieve_point;
    public string google_achieve_id = "",
        apple_achieve_id = "";

    /// <summary>
    /// Holds the name of an ESceneModeType member as text; the string in the mark is one more name
    /// given beside those of the enum.
    /// </summary>
    [Names<ESceneModeType>("Exception_Scene_Attendance")]
    public string operator_short_cut = "";

    [Names<MISS_KIM_LINK_SCENE_DETAIL>]
    public string operator_short_cut_detail = "";
    public int operator_short_cut_stage;
}

/// <summary>An achievement of an event, with up to five rewards.</summary>
public sealed class UTable_ExAchieve : CSVData
{
    public int exachieve_group_id;

    [Row<UTable_ExAchieve>]
    public int exprecede_achieve_id;
    /// <summary>
    /// Fill the fourth and fifth columns, with the inherited id as the first, the group as the
    /// second and the predecessor as the third. unused_9 and unused_10 follow the same count, so a
    /// field put in before them would make the names wrong.
    /// </summary>
    public Unread unused_4,
        unused_5;
    public int exachieve_condition_type,
        exachieve_condition_value,
        exachieve_qty;
    public Unread unused_9,
        unused_10;

    [Text]
    public int string_id;
    public int exachieve_reward_type_1;

    [Reward(nameof(exachieve_reward_type_1))]
    public int exachieve_reward_id_1;
    public int exachieve_reward_count_1,
        exachieve_reward_type_2;

    [Reward(nameof(exachieve_reward_type_2))]
    public int exachieve_reward_id_2;
    public int exachieve_reward_count_2,
        exachieve_reward_type_3;

    [Reward(nameof(exachieve_reward_type_3))]
    public int exachieve_reward_id_3;
    public int exachieve_reward_count_3,
        exachieve_reward_type_4;

    [Reward(nameof(exachieve_reward_type_4))]
    public int exachieve_reward_id_4;
    public int exachieve_reward_count_4,
        exachieve_reward_type_5;

    [Reward(nameof(exachieve_reward_type_5))]
    public int exachieve_reward_id_5;
    public int exachieve_reward_count_5;

    /// <summary>
    /// Takes three ints of the same type in a row before the table id, so swapped arguments would
    /// still compile. TableID is the id of the achievement row, not of the reward.
    /// </summary>
    public sealed record RewardItemData(int ItemType, int ItemID, int RewardCount, int TableID);

    /// <summary>
    /// Collects the reward slots in use, in slot order, into a new list that the caller may change
    /// without touching the row. With types 3, 0, 5, 0, 0 it returns two entries, from slots 1 and
    /// 3, so an index in the list is not a slot number. The list is empty when the five types are
    /// 0.
    /// </summary>
    public List<RewardItemData> GetRewardItemList()
    {
        var rewards = new List<RewardItemData>();
        Add(exachieve_reward_type_1, exachieve_reward_id_1, exachieve_reward_count_1);
        Add(exachieve_reward_type_2, exachieve_reward_id_2, exachieve_reward_count_2);
        Add(exachieve_reward_type_3, exachieve_reward_id_3, exachieve_reward_count_3);
        Add(exachieve_reward_type_4, exachieve_reward_id_4, exachieve_reward_count_4);
        Add(exachieve_reward_type_5, exachieve_reward_id_5, exachieve_reward_count_5);
        return rewards;

        // A local function may stand after the return; it shares the list above and reads the
        // row's id itself.
        void Add(int type, int item, int count)
        {
            // The type alone marks a slot as used: a slot with a type but a count of 0 is still
            // listed.
            if (type != 0)
                rewards.Add(new RewardItemData(type, item, count, id));
        }
    }
}

/// <summary>A quest of the guild.</summary>
public sealed class UTable_Quest : CSVData
{
    public int achieve_group_id;

    [Row<UTable_Quest>]
    public int precede_achieve_id;
    public bool complete_hide;
    public int achieve_type,
        achieve_condition_type,
        achieve_condition_value,
        achieve_qty,
        grade,
        price_type,
        price_value,
        show_percent,
        reward_guild_point,
        mail_type,
        reward_type_1;

    /// <summary>
    /// Read by reward_type_1, as reward_id_2 is by reward_type_2; the numbers at the end of the
    /// names keep each reward together.
    /// </summary>
    [Reward(nameof(reward_type_1))]
    public int reward_id_1;
    public int reward_count_1,
        reward_type_2;

    [Reward(nameof(reward_type_2))]
    public int reward_id_2;
    public int reward_count_2;

    [Texture]
    public int achieve_icon;

    [Text]
    public int achieve_name,
        achieve_guide;

    /// <summary>
    /// Unlike the shortcut of UTable_Achieve, this mark gives no extra name beside the members of
    /// ESceneModeType.
    /// </summary>
    [Names<ESceneModeType>]
    public string operator_short_cut = "";

    [Names<MISS_KIM_LINK_SCENE_DETAIL>]
    public string operator_short_cut_detail = "";
    public int operator_short_cut_stage;
}

/// <summary>A remark of the guide assistant and when it is made.</summary>
public sealed class UTable_RiruViv : CSVData
{
    public int operator_category_id,
        operator_group_id,
        operator_condition_type,
        operator_condition_value_1,
        operator_condition_value_2,
        operator_priority;
    public int operator_chance; // weight

    [Text]
    public int operator_string_id;

    [Image]
    public int operator_icon_id;

    [Names<ESceneModeType>("Exception_Scene_Attendance")]
    public string operator_short_cut = "";

    /// <summary>The page within the target; a tip names the screen to which it belongs.</summary>
    [Names<MISS_KIM_LINK_SCENE_DETAIL>, Names<ESceneModeType>]
    public string operator_short_cut_detail = "";
    public string operator_short_cut_detail_name = "";
}

/// <summary>Where to get something: up to three sources.</summary>
[Unbroken]
public sealed class UTable_GetOperator : CSVData
{
    public int get_type;

    [Text]
    public int get_guide_text_id;

    /// <summary>
    /// Groups the columns of up to three sources, with the seven fields of OperatorGuideInfo for
    /// each. A field added to that class therefore counts for the three groups at once.
    /// </summary>
    [Columns(3)]
    public List<OperatorGuideInfo> operatorGuides = [];

    /// <summary>
    /// The table stores these as numbers that follow from their order, None being 0 and OpenPopupUI
    /// 3. Add new members at the end, since one put in between would change the meaning of existing
    /// rows.
    /// </summary>
    public enum OperatorType
    {
        None,
        ChangeScene,
        OpenGoodsItemPopup,
        OpenPopupUI,
    }

    /// <summary>One source.</summary>
    public sealed class OperatorGuideInfo
    {
        [Values<OperatorType>]
        public int operator_type;

        [Sprite]
        public int icon_id;

        [Text]
        public int name_text_id,
            guide_text_id;
        public string operator_short_cut = "",
            operator_short_cut_detail = "";
        public int operator_number;
    }
}

/// <summary>A page of the help.</summary>
public sealed class UTable_Help : CSVData
{
    /// <summary>
    /// Must be a value of HELP_CATEGORY, while category_2 below is a number without such a mark.
    /// </summary>
    [Values<HELP_CATEGORY>]
    public int category_1;

    [Text]
    public int category_1_string;
    public int category_2;

    [Text]
    public int category_2_string,
        help_title_string,
        explanation_string;
    public string prefab_url = "";
}
