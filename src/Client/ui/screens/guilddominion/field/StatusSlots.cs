using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;
using static Kestrin.Client.UPlayerGuildDominionData;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Dominion.Field;

/// <summary>One effect that a guild has from its tiles.</summary>
public sealed class Status_EffectSlot : Component
{
    static readonly OrderedDictionary<GUILD_DOMINION_ROLE_TYPE, (int Icon, int Text, bool HasValue)> looks = new()
    {
        [GUILD_DOMINION_ROLE_TYPE.Buff_DmgUp] = (5003, TextKey.Dmg_Up, true),
        [GUILD_DOMINION_ROLE_TYPE.Buff_TakenDmgDown] = (5004, TextKey.Taken_Dmg_Down, true),
        [GUILD_DOMINION_ROLE_TYPE.Buff_HPUp] = (5005, TextKey.HP_UP, true),
        [GUILD_DOMINION_ROLE_TYPE.Gimmick_Freeze] = (5045, TextKey.FreezText, false),
        [GUILD_DOMINION_ROLE_TYPE.Gimmick_ReflectShield] = (5013, TextKey.ReflectText, false),
    };

    public Sprite iconSprite;
    public Label valueLabel,
        descLabel;

    /// <summary>A small cell has room for the value or for the name, not for both.</summary>
    public bool isShort;

    /// <summary>In the order in which they are listed.</summary>
    public static IEnumerable<GUILD_DOMINION_ROLE_TYPE> Roles => looks.Keys;

    public static void Fill(
        List<Status_EffectSlot> rows,
        Grid grid,
        SceneObject template,
        IEnumerable<KeyValuePair<GUILD_DOMINION_ROLE_TYPE, int>> sums
    ) => rows.FillRows(grid, template, sums.Where(sum => sum.Value != 0), (row, sum) => row.SetSlot(sum.Key, sum.Value));

    public void SetSlot(GUILD_DOMINION_ROLE_TYPE roleType, int value)
    {
        var isKnown = looks.TryGetValue(roleType, out var look);
        iconSprite.ShowImage(look.Icon);
        valueLabel.Text = look.HasValue ? $"+{value}%" : "";
        descLabel.Text = isKnown && !(isShort && look.HasValue) ? Text(look.Text) : "";
    }
}

/// <summary>A member in the ranking of the running war.</summary>
public sealed class Status_RankSlot : Component
{
    public SceneObject selectMark;
    public Label rankLabel,
        nameLabel,
        scoreLabel;

    StatusCtrl? statusCtrl;

    public _Guild_Domination_Current_Rank RankInfo { get; private set; } = new();

    public void SetSlot(StatusCtrl panel, _Guild_Domination_Current_Rank rankInfo)
    {
        statusCtrl = panel;
        RankInfo = rankInfo;
        selectMark.SetActive(false);
        rankLabel.Text = Text(TextKey.Rank, $"{rankInfo.Rank:N0}");
        nameLabel.Text = rankInfo.UserName;
        scoreLabel.Text = $"{rankInfo.UserAction.Point:N0}";
    }

    public void OnBtnSelect() => statusCtrl?.SelectRankSlot(this);
}

/// <summary>A line of the war's log; a tap shows its tile.</summary>
public sealed class Status_MessageSlot : Component
{
    public Sprite messageBGSprite;
    public Label messageLabel;

    /// <summary>Events without a guild, of the own guild, of the other.</summary>
    public Color[] BGColors;

    StatusCtrl? statusCtrl;

    public MessageInfo? MessageInfo { get; private set; }

    public void SetSlot(StatusCtrl panel, MessageInfo message)
    {
        statusCtrl = panel;
        MessageInfo = message;
        messageBGSprite.Color = BGColors.Of(message.guildNo);
        messageLabel.Text = message.message;
    }

    public void OnBtnSelect() => statusCtrl?.SelectMessageSlot(this);
}
