/*
 * Decides which cards the guide assistant shows, and answers separately with the account's
 * balances. Recommend passes each table row of the chosen categories to Reason, which reads the
 * player's present state and returns a _JARVIS or null; null drops the card. Many cases hand a
 * count to When, which compares it with a threshold, while others build the object themselves
 * because they carry a limit, a remaining time or a date.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>The guide assistant's recommendations: what the player can do, claim or answer right now.</summary>
[Operations]
static class AssistantOperations
{
    /// <summary>
    /// Both percentages are applied by multiplying, not dividing, so nothing is lost to rounding.
    /// Storage counts as full from 90 of 100 slots on. Stamina is low only below its share: with a
    /// limit of 120 the card shows at 23, not at 24.
    /// </summary>
    const int FullPercent = 90;
    const int LowPercent = 20;
    const int GuildPointsToSpend = 100;
    const int FriendshipForSummon = 100;
    const int PearlsToSpend = 30;
    /// <summary>
    /// These two are ids of single table rows that share a condition type with other rows. If an id
    /// no longer matched, its row would fall through to the general case: 121 would count summon
    /// tickets, and 209 would show at any time.
    /// </summary>
    const int PiecesRow = 121;
    const int FreeSummonRow = 209;
    /// <summary>
    /// A key into the define table, where the threshold is looked up; it is not the threshold.
    /// </summary>
    const int SecretGauge = 26;

    /// <summary>Categories of cards whose reasons only the server knows.</summary>
    static readonly int[] Categories = [2, 3, 4];

    static JarvisListRes Recommend(Call call, JarvisListReq request) =>
        new()
        {
            listJarvis =
            [
                .. call
                    .Tables.GetRiruVivTableList()
                    .Where(row => Categories.Contains(row.operator_category_id))
                    .Select(row => (row, reason: Reason(call, row)))
                    .Where(card => card.reason is not null)
                    .Select(card =>
                    {
                        // Reason fills in numbers only, so the id and type are written onto its
                        // object here. It must therefore create a new object for each row; a
                        // shared one would carry the last row's id on all its cards.
                        card.reason!.JarvisId = card.row.id;
                        card.reason.type = (eJarvisType)card.row.operator_condition_type;
                        return card.reason;
                    }),
            ],
        };

    static JarvisUserInfoRes ShowBalances(Call call, JarvisUserInfoReq request)
    {
        var info = call.Info;
        return new JarvisUserInfoRes
        {
            _userInfo = new _JARVIS_USER_INFO
            {
                Gold = info.Gold,
                Ruby = info.Ruby,
                FreeRuby = info.FreeRuby,
                HonorPoint = info.HonorPoint,
                StageStamina = info.StageStamina,
                PvpStamina = info.PvpStamina,
                SpecialPvpStamian = call.Staminas[eStaminaType.SpecialPvp].Qty,
                TowerStamina = info.TowerStamina,
                FriendshipPoint = info.FriendshipPoint,
                FestivalCoint = info.FestivalCoin,
                DragonCrystal = info.DragonCrystal,
                OptionChangeTicket = call.Purse.Count(Items.OptionTicket),
                OperationEventMoney = call.Purse.Count(Items.EventMoney),
            },
        };
    }

    /// <summary>The numbers for a card's text; nothing when there is no reason to show it.</summary>
    static _JARVIS? Reason(Call call, UTable_RiruViv row)
    {
        var info = call.Info;
        switch ((eJarvisType)row.operator_condition_type)
        {
            case eJarvisType.ITEM_COUNT when row.id == PiecesRow:
                // Counts the kinds of pieces that suffice, not the pieces: 50 pieces of a kind
                // that requires 10 add one.
                return When(Pieces(call));
            case eJarvisType.ITEM_COUNT:
                return When(call.Purse.Count(Items.SummonTicket) + call.Purse.Count(Items.HighSummonTicket));
            // The costume that is sold in this month only.
            case eJarvisType.PURCHASE_GOODSS:
                return When(
                    Goods
                        .Costumes(call.Tables, call.Now)
                        .Count(goods => goods.Month != null && !ShopOperations.OwnsCostume(call, goods))
                );
            case eJarvisType.PURCHASE_GOODS_SPECIAL:
                return When(call.Purse.Has(eShopPriceType.DRAGON_CRYSTAL), PearlsToSpend);
            case eJarvisType.GUILD_POINT_COUNT:
                return When(call.Purse.Has(eShopPriceType.GUILD_MEMBER_POINT), GuildPointsToSpend);
            case eJarvisType.ATTENDANCE_CHECK:
                // True until the day's attendance request has stored today's date in LastVisit. An
                // account without any visit has the default date and gets the card too.
                return When(call.Get<Attendance>().LastVisit.Date < call.Now.Date ? 1 : 0);
            case eJarvisType.STAMINA_COUNT_MIN_PERCENT or eJarvisType.STAMINA_COUNT_MAX_PERCENT:
                var stamina = info.StageStamina;
                var limit = call.Staminas.Limit(eStaminaType.Adventure);
                var isLow = (eJarvisType)row.operator_condition_type == eJarvisType.STAMINA_COUNT_MIN_PERCENT;
                return (isLow ? stamina * 100 < limit * LowPercent : stamina >= limit)
                    ? new _JARVIS { value1 = stamina, value2 = limit }
                    : null;
            case eJarvisType.STORAGE_PERCENT:
                return info._listUnitInfo.Count * 100 >= info.UnitSlotMaxCount * FullPercent
                    ? new _JARVIS { value1 = info._listUnitInfo.Count, value2 = info.UnitSlotMaxCount }
                    : null;
            case eJarvisType.FRIEND_REQUEST_COUNT:
                return When(Friendships.Of(call).Count(eFriendState.WAIT_ACCEPT));
            case eJarvisType.FRIEND_POINT_CHECK:
                return When(info.FriendshipPoint, FriendshipForSummon);
            case eJarvisType.SECRET_GAUGE:
                return When(info.StagePoint, call.Tables.GetDefineTableValue(SecretGauge));
            case eJarvisType.GUILD_REQUEST_COUNT:
                // Lower positions rank higher, so plain members see no card. Without a guild the
                // position is null, the comparison is false and the count is 0; Guild.Of is then
                // not reached.
                return When(
                    Guild.Own(call)?.PositionOf(call.Account.No) < eGuildPosition.Member ? Guild.Of(call).Applicants.Count : 0
                );
            case eJarvisType.EXPEDITION_CHECK:
                // Counts the other way round: one airship card that is not waiting hides the
                // recommendation. With no airship cards at all it is shown.
                return When(
                    Expedition
                        .Of(call)
                        .Cards.Exists(card => card.CardType == eCardType.AIRSHIP && card.CardStatusType != eCardStatusType.WAIT)
                        ? 0
                        : 1
                );
            case eJarvisType.EXPEDITION_RESOURCE:
                return When(Expedition.Of(call).Cards.Count(card => card.CardStatusType == eCardStatusType.CREATE_COMPLETE));
            case eJarvisType.ACHIEVE_REWARD_COUNT:
                // The card leads to the daily missions.
                return When(call.Goals.Of(eAchieveGroupType.DAILY).Count(IsReady));
            case eJarvisType.EXACHIEVE_REWARD_COUNT:
                // An achievement whose table row is missing compares null with the condition type
                // and is left out.
                return When(
                    info._listExAchieveInfo.Count(state =>
                        state.progressType == (byte)eAchieveType.ACHIEVE_TYPE_READY_REWARD
                        && call.Tables.GetExAchieveTable(state.exAchieveId)?.exachieve_condition_type == (int)Goal.Stars
                    )
                );
            case eJarvisType.PVP_RANKING_REWARD:
                return When(call.Goals.Of(eAchieveGroupType.PVP_DAILY).Count(IsReady));
            case eJarvisType.SECRET_STAGE_CHECK:
                // Min throws on an empty list, so that case is answered first. The second value is
                // the time until the earliest stage closes, cut to whole minutes: 90.5 becomes 90,
                // and less than one minute becomes 0.
                var open = SecretStageOperations.Open(call);
                return open.Count == 0
                    ? null
                    : new _JARVIS
                    {
                        value1 = open.Count,
                        value2 = (int)(open.Min(stage => stage.EndDateTime) - call.Now).TotalMinutes,
                    };
            // Unlike the others, this card shows no lock.
            case eJarvisType.DYNAMIC_STAGE_CHECK when !StageRules.IsUnlocked(call, UGameDefine.CONTENTS_LOCK.CrelPasaEvent):
                return null;
            case eJarvisType.DYNAMIC_STAGE_CHECK:
                return new OpenStages(call).Now().Find(stage => stage.StageType == eStageType.Event) is { } running
                    ? new _JARVIS { dateValue = running.EndDateTime }
                    : null;
            // Boosts last whole days, so no hours are better than others.
            case eJarvisType.TIME_CHECK:
                return null;
            case eJarvisType.SCENE_CHECK when row.id == FreeSummonRow:
                return When(Calendar.HasCome(call.Get<Summons>().NextFree, call.Now) ? 1 : 0);
            // Shown without a condition.
            case eJarvisType.SCENE_CHECK:
                // An object without numbers is still a reason; null would hide the card.
                return new _JARVIS();
            default:
                // A condition type that has no case here stays hidden, even if its row is in a
                // listed category.
                return null;
        }
    }

    /// <summary>
    /// The threshold is inclusive, and the count itself goes into both values: with a least of 30,
    /// a count of 30 gives 30 and 30, and 29 gives null. The default of 1 hides a card whose count
    /// is 0.
    /// </summary>
    static _JARVIS? When(int count, int least = 1) => count >= least ? new _JARVIS { value1 = count, value2 = count } : null;

    static bool IsReady(_ACHIEVE_INFO goal) => goal.progressType == (byte)eAchieveType.ACHIEVE_TYPE_READY_REWARD;

    /// <summary>Heroes that can be summoned from the pieces at hand.</summary>
    static int Pieces(Call call) =>
        call.Info._listCollectItemInfo.Count(item =>
            item.CateId == eItemType.UNIT_PIECE
            && call.Tables.GetItemCombineTable(item.Id) is { } row
            && item.Qty >= row.require_qty
        );
}
