namespace Kestrin.Data;

/// <summary>An item.</summary>
public sealed class UTable_Item : CSVData
{
    public int type,
        sell;

    [Image]
    public int icon_id;

    [Text]
    public int ui_string,
        note_ui_string;

    internal override string? Mistake() =>
        Tables.GetMailTableList().Exists(mail => mail.item_type == type) ? null : $"no mail row has the item type {type}";

    public string GetItemName() => GameText(ui_string);

    public string GetNoteString() => GameText(note_ui_string);

    public override void CollectionAssetData(List<FAssetInfo> assets) => Collect(assets, Tables.GetGameImgTable, icon_id);
}

/// <summary>What pieces can be joined to.</summary>
public sealed class UTable_ItemCombine : CSVData
{
    public int combine_type;

    [Row<UTable_StageGroup>, Row<UTable_Unit>, Row<UTable_Item>]
    public int combine_item_id;
    public int require_qty,
        require_cost;
}

/// <summary>A chest and the groups of items that it draws from.</summary>
public sealed class UTable_ChestInfo : CSVData
{
    [Row<UTable_Item>]
    public int item_id;
    public int lucky_grade;

    [Sprite]
    public int close_resource,
        open_resource;

    [Row<UTable_Item>]
    public int get_wealth;
    public int wealth_min,
        wealth_max,
        max_count,
        group_min,
        group_max;

    [Row<UTable_ChestItem>(nameof(UTable_ChestItem.group_id))]
    public int summon_group_1;

    [Text]
    public int group_1_string;
    public int group_1_min,
        group_1_ratio;

    [Row<UTable_ChestItem>(nameof(UTable_ChestItem.group_id))]
    public int summon_group_2;

    [Text]
    public int group_2_string;
    public int group_2_min,
        group_2_ratio;

    [Row<UTable_ChestItem>(nameof(UTable_ChestItem.group_id))]
    public int summon_group_3;

    [Text]
    public int group_3_string;
    public int group_3_min,
        group_3_ratio;

    [Row<UTable_ChestItem>(nameof(UTable_ChestItem.group_id))]
    public int summon_group_4;

    [Text]
    public int group_4_string;
    public int group_4_min,
        group_4_ratio;

    [Row<UTable_ChestItem>(nameof(UTable_ChestItem.group_id))]
    public int summon_group_5;

    [Text]
    public int group_5_string;
    public int group_5_min,
        group_5_ratio;

    /// <param name="index">1 to 5, as in the methods below.</param>
    public int GetSummonGroup(int index) =>
        Pick(index, summon_group_1, summon_group_2, summon_group_3, summon_group_4, summon_group_5);

    public int GetSummonGroupString(int index) =>
        Pick(index, group_1_string, group_2_string, group_3_string, group_4_string, group_5_string);

    public int GetSummonGroupMin(int index) => Pick(index, group_1_min, group_2_min, group_3_min, group_4_min, group_5_min);

    public int GetSummonGroupRatio(int index) =>
        Pick(index, group_1_ratio, group_2_ratio, group_3_ratio, group_4_ratio, group_5_ratio);
}

/// <summary>An item in a chest's group.</summary>
public sealed class UTable_ChestItem : CSVData
{
    public int group_id,
        item_type;

    [Row<UTable_Item>]
    public int item_id;
    public int item_grade,
        item_ratio;
}

/// <summary>The price that the client shows for goods.</summary>
public sealed class UTable_GoodClientPrice : CSVData
{
    public int goods_id;
    public float goods_price;
}

/// <summary>How often goods can be bought.</summary>
public sealed class UTable_GoodsLimit : CSVData
{
    [Values<ePackageCate>]
    public int goods_id;
    public int limit_type,
        limit_value;

    /// <summary>The limit holds for a month; the others for a day.</summary>
    public bool IsMonthly => limit_type == 3;

    /// <summary>A limit with a wrong number would hold for nothing, and its goods could be bought without end.</summary>
    internal override string? Mistake() => id == goods_id ? null : $"goods_id is {goods_id}, but the row has the id {id}";
}

/// <summary>What an action costs each time.</summary>
public sealed class UTable_CostChange : CSVData
{
    [Values<SYSTEM_TYPE>]
    public int system_type;

    [Row<UTable_Item>]
    public int item_id;
    public int cost;

    public enum SYSTEM_TYPE
    {
        GuildDominion_Release_Attack_Limit = 1,
    }
}

/// <summary>A reward with its weight within a group.</summary>
public sealed class UTable_RewardGroup : CSVData
{
    public int group_id,
        table_type;

    [Reward(nameof(table_type))]
    public int item_id;
    public int item_count,
        group_ratio;

    /// <summary>The results of versus seasons show one reward for each league and rank, and tell them apart by their order.</summary>
    internal static string? NotOne(UGameTableManager tables, int group) =>
        tables.GetRewardGroupList().Count(row => row.group_id == group) is var count and not 1
            ? $"a season pays one reward, but group {group} has {count}"
            : null;
}
