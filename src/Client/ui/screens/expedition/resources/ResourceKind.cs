/*
 * Maps a gold, ruby or stamina card to the texts, sound and two orderings that set its house
 * apart. `Of` picks the record by the card's ExpeditionId, and the popups and the upgrade log read
 * what they need from it.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Expedition.ExpeditionCards;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Expedition;

/// <summary>How the three houses differ.</summary>
/// <param name="Index">Its icon in the popups, and its number in the event log.</param>
/// <param name="Place">Where it stands, from the left.</param>
sealed record ResourceKind(int Index, int Place, int AmountText, int Description, int Title, ESoundID GatherSound)
{
    /// <summary>
    /// Index and Place disagree for two houses: ruby has Index 1 and Place 2, stamina the reverse,
    /// so one cannot stand in for the other.
    /// </summary>
    static readonly Dictionary<CARD_DETAIL_TYPE, ResourceKind> all = new()
    {
        [CARD_DETAIL_TYPE.Gold] = new(
            0,
            0,
            TextKey.Change_Gold,
            TextKey.Expedition_ResourceUpGradeDescGold,
            TextKey.Expedition_Upgrade_MainTitle_Gold,
            ESoundID.UI_Expedition_Get_Gold
        ),
        [CARD_DETAIL_TYPE.Ruby] = new(
            1,
            2,
            TextKey.Change_Ruby,
            TextKey.Expedition_ResourceUpGradeDescRuby,
            TextKey.Expedition_Upgrade_MainTitle_Ruby,
            ESoundID.UI_Expedition_Get_Ruby
        ),
        [CARD_DETAIL_TYPE.Stamina] = new(
            2,
            1,
            TextKey.Change_Stamina,
            TextKey.Expedition_ResourceUpGradeDescStamina,
            TextKey.Expedition_Upgrade_MainTitle_Stamina,
            ESoundID.UI_Expedition_Get_Key
        ),
    };

    /// <summary>
    /// Gives null for an id outside the table, so callers must test the result.
    /// </summary>
    public static ResourceKind? Of(_EXPEDITION_CARD card) => all.GetValueOrDefault((CARD_DETAIL_TYPE)card.ExpeditionId);

    public string Amount(int count) => Say(AmountText, $"{count:N0}");

    /// <summary>
    /// The cost is the difference of the two balances: 5,000 before and 3,800 after logs 1,200.
    /// </summary>
    public void LogUpgrade(int level, int goldBefore, int gold) =>
        KestrinLogAPI.ExpeditionUpgrade(Index, $"{level}", goldBefore - gold, goldBefore, gold);
}
