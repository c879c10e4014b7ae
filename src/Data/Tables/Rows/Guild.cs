using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>A level of a guild.</summary>
[Unbroken]
public sealed class UTable_GuildLevel : CSVData
{
    public int guild_level,
        guild_exp_min,
        guild_exp_max;
}

/// <summary>A part of a guild's crest.</summary>
public sealed class UTable_GuildEmblem : CSVData
{
    [Values<GUILD_EMBLEM_TYPE>]
    public int emblem_type;

    [Texture]
    public int emblem_icon;
    public int emblem_need_type,
        emblem_need_value;
}

/// <summary>The icon of a position in the guild.</summary>
[Unbroken]
public sealed class UTable_GuildMemberIcon : CSVData
{
    [Sprite]
    public int guild_member_icon;
    public int guild_chat_icon;
}

/// <summary>A guild skill at one level.</summary>
public sealed class UTable_GuildBonus : CSVData
{
    public int skill_group;

    [Values<eGuildBonus>]
    public int skill_type;
    public int skill_lv,
        skill_value;

    [Text]
    public int ui_string,
        ui_string_note;

    [Sprite]
    public int icon_id,
        icon_id_dis;
    public int upgrade_need,
        upgrade_cost;
}
