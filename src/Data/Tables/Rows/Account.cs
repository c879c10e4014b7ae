using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>A level of the account.</summary>
[Unbroken]
public sealed class UTable_Account : CSVData
{
    public int level,
        exp_min,
        exp_max,
        max_stamina;

    internal override string? Mistake() => Gap(exp_min, exp_max, Tables.GetAccountTable(id - 1)?.exp_max);
}

/// <summary>A rank of friendship.</summary>
public sealed class UTable_FriendRank : CSVData
{
    public int exp_;

    [Sprite]
    public int grade_icon;
    public int leader_open;

    [Text]
    public int rank_up_string;
    public Unread unused_6,
        unused_7;
}

/// <summary>A helper who can be borrowed on a day of the week.</summary>
public sealed class UTable_ExperienceFriend : CSVData
{
    public int show_week;

    [Row<UTable_Unit>]
    public int unit_id_slot1,
        unit_id_slot2,
        unit_id_slot3;
}

/// <summary>The reward of a day of attendance.</summary>
public sealed class UTable_AttendanceReward : CSVData
{
    public int attendance_group,
        attendance_date;
    public Unread unused_4;
    public int attendance_reward_type;

    [Reward(nameof(attendance_reward_type))]
    public int attendance_reward_id;
    public int attendance_reward_count;

    [Row<UTable_ContentsLock>]
    public int notice_popup_id;
}

/// <summary>How attachments of a kind are received from a mail.</summary>
public sealed class UTable_Mail : CSVData
{
    public int item_category,
        item_type,
        get,
        get_all;
}

/// <summary>What opens a part of the game, and what is said until then.</summary>
[Holds<CONTENTS_LOCK>]
public sealed class UTable_ContentsLock : CSVData
{
    [Row<UTable_StageEnter>]
    public int contents_open_condition;

    [Text]
    public int contents_lock_string;
    public int use_img_popup; // 0: a line of text is enough

    [Texture]
    public int img_resource_id;

    [Text]
    public int img_popup_title_text_id,
        img_popup_desc_text_id;
    public int contents_lock_show;
}

/// <summary>An entry in the menu of the statistics.</summary>
public sealed class UTable_ContentsStatistics : CSVData
{
    public int type,
        middle,
        bottom;

    [Text]
    public int type_string_id,
        middle_string_id,
        bottom_string_id;

    [Row<UTable_StageGroup>]
    public int stage_group;
    public int stage_id;

    [Row<UTable_ThemaGroup>]
    public int thema_group_id;
}
