using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>
/// A monthly event: the adventure's stages, the region raid and victories over other teams drop tokens, and a corner of the shop
/// takes them.
/// </summary>
static class TokenEvent
{
    /// <summary>The theme that stands for all versus matches and the attacks in a territory war.</summary>
    const int VersusTheme = (int)UGameDefine.STAGE_THEME_GROUP_ID.PVP;

    const int TokensForClear = 2;

    /// <summary>What the tokens are called, a month each. Their picture is always the same.</summary>
    static readonly (string English, string Korean)[] Tokens =
    [
        ("Lost Button", "잃어버린 단추"),
        ("Odd Button", "짝 잃은 단추"),
        ("Lucky Button", "행운의 단추"),
        ("Sea Button", "바다 단추"),
    ];

    public static _OPERATION_EVENT Running(Call call)
    {
        var begin = new DateTime(call.Now.Year, call.Now.Month, 1, 0, 0, 0, DateTimeKind.Utc);
        var (english, korean) = Tokens[call.Now.Month % Tokens.Length];
        var id = call.Now.Year * 100 + call.Now.Month;
        return new _OPERATION_EVENT
        {
            Id = id,
            OnOff = 1,
            Image = "events/token.png",
            BannerImage = "events/token-banner.png",
            PopupImage = "events/token-popup.png",
            BeginDateTime = begin,
            EndDateTime = begin.AddMonths(1),
            listName =
            [
                new _OPERATION_EVENT_STRING
                {
                    Id = id,
                    Lang = (byte)Language.English,
                    MoneyName = english,
                },
                new _OPERATION_EVENT_STRING
                {
                    Id = id,
                    Lang = (byte)Language.Korean,
                    MoneyName = korean,
                },
            ],
            StageThemeIdList =
            [
                .. call
                    .Tables.GetThemaGroupTableList()
                    .Where(theme =>
                        (eStageType)theme.stage_type is eStageType.Adventure or eStageType.Dragon || theme.id == VersusTheme
                    )
                    // Some themes wait for one that isn't in the game yet.
                    .Where(theme =>
                        theme.thema_open_groupid == 0 || call.Tables.GetThemaGroupTable(theme.thema_open_groupid) != null
                    )
                    .Select(theme => new _OPERATION_EVENT_STAGE
                    {
                        Id = id,
                        StageThemeId = theme.id,
                        DropItemQty = TokensForClear,
                        ItemType = eItemType.EVENT_MONEY,
                    }),
            ],
        };
    }

    /// <summary>All tokens that the player has.</summary>
    public static _COLLECT_ITEM_INFO Owned(Call call) =>
        call.Info._listCollectItemInfo.Find(item => item.Id == Items.EventMoney) ?? new();

    /// <summary>What a cleared stage drops on top of its own loot.</summary>
    public static List<_REWARD_ITEM> Drop(Call call, int theme) =>
        Running(call).StageThemeIdList.Exists(stage => stage.StageThemeId == theme)
            ? call.Gifts.Give(eTableType.ITEM, Items.EventMoney, TokensForClear)
            : [];

    /// <summary>What a victory over another team drops; an empty reward after a defeat.</summary>
    public static _REWARD_ITEM DropForVictory(Call call, bool isWin) =>
        (isWin ? Drop(call, VersusTheme) : []).FirstOrDefault() ?? new();
}
