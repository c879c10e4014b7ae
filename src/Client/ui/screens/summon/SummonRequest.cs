/*
 * Sends a summon to the server, applies the answer to the player's data, logs it and enters the
 * scene that shows the result. Send serves first summons and repeats, while SendPiece summons a
 * hero from collected pieces. Both are barred while IsUnderWay holds, which keeps the balances
 * noted for the log matched to one request. On success the inventories are replaced first, because
 * the log and the result record look up the new heroes there. The record is one shared object on
 * Player, filled before the scene changes.
 */
using Kestrin.Client.Chat;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Summon;

/// <summary>An offer as it was when the player took it. The result's scene outlives the slot that showed it.</summary>
public sealed record ChosenOffer(_SUMMON Offer, SummonSlotBase.SUMMON_TYPE summonType, bool IsRubyPriced, int haveCount)
{
    /// <summary>The summon that is being shown has brought mileage.</summary>
    public bool HasEarnedMileage { get; init; }

    public _SUMMON GetSummonServerData() => Offer;

    public int RepeatPrice => SummonRules.RepeatPrice(Offer.itemQty, Offer.summonAgain);

    /// <summary>Enough tickets are left after the summon that is being shown.</summary>
    public bool IsAffordableAgain => Progress.summonHaveItemCount - Offer.itemQty >= Offer.itemQty;
}

/// <summary>A summon from its request to the scene of its result, for the summon screen and for repeats alike.</summary>
public sealed class SummonRequest(UIBaseCtrl owner)
{
    /// <summary>
    /// Balances and offer id noted by Send for WriteLog, since the answer overwrites the wallet
    /// before the log is written.
    /// </summary>
    int logOldRuby,
        logOldFriendShip,
        logOldMileage,
        logLotteryType;

    /// <summary>
    /// Null until the first request, which IsUnderWay counts as not waiting.
    /// </summary>
    IKeepWaiting? asked;

    /// <summary>From the request until the scene of its result is there, so that a double click summons once.</summary>
    public bool IsUnderWay => asked?.KeepWaiting == true || CommonSceneManager.Instance.IsScreenOnItsWay;

    static UPlayerRsourceWallet Wallet => Player.playerWallet;

    public void Send(ChosenOffer chosen, bool isRepeat, string goBack, int hero = 0, Action? failed = null)
    {
        if (IsUnderWay)
            return;
        // Read ahead of the request, while the wallet still holds what the player had before
        // paying.
        logOldRuby = Wallet.GetUserReource(EWalletType.Cash);
        logOldFriendShip = Wallet.GetUserReource(EWalletType.FriendShip);
        logOldMileage = Wallet.GetUserReource(EWalletType.Mileage);
        logLotteryType = chosen.Offer.summonId;
        asked = UGameProtocol.instance.REQ_SummonReq(
            answer =>
            {
                // A repeat differs in its success handler, which also takes its tickets off the
                // running count.
                if (isRepeat)
                    ResponseConsecutivelySummonSuccess((SummonRes)answer, chosen, goBack);
                else
                    SuccessConnectServer((SummonRes)answer, chosen, goBack);
            },
            code =>
            {
                ResponseConsecutivelySummonFail(code, chosen.Offer.tryCount);
                failed?.Invoke();
            },
            chosen.Offer.summonId,
            isRepeat,
            hero
        );
    }

    void SuccessConnectServer(SummonRes result, ChosenOffer chosen, string goBack)
    {
        // Must come before WriteLog and the result record, which find a new hero by number in the
        // data stored here.
        ResetUserResource(result);
        WriteLog(result);
        // The chosen offer is copied with the flag and not altered. Mileage counts as earned when
        // the answer's SummonPoint is above the balance noted in Send.
        LinkResultCinematic(result, chosen with { HasEarnedMileage = result.SummonPoint > logOldMileage }, goBack);
    }

    void ResponseConsecutivelySummonSuccess(SummonRes result, ChosenOffer chosen, string goBack)
    {
        // Keeps summonHaveItemCount at the tickets held before the summon now shown, as
        // IsAffordableAgain expects. With 30 tickets at 10 each, the first result sees 30 - 10 >=
        // 10 and offers a repeat, the second sees 20 and does too, and the third sees 10 - 10 < 10
        // and doesn't.
        Progress.summonHaveItemCount -= chosen.Offer.itemQty;
        SuccessConnectServer(result, chosen, goBack);
    }

    /// <summary>A first summon fails in the same way as its repeat.</summary>
    void ResponseConsecutivelySummonFail(object code, int heroes)
    {
        // The inventory's own dialog doesn't know of an event's bonus hero, and is silent when only that one lacks a place.
        if (Convert.ToInt32(code) == (int)ResultCode.eUNIT_INVEN_FULL && owner.IsValidUnitInventoryCount(1 - heroes))
            Notify(TextKey.Summon, TextKey.ErrorUnitInvenFull);
    }

    public void SendPiece(int piece, string goBack)
    {
        // Piece 0 means that none is chosen. The inventory is checked last, so its dialog can't
        // appear for a click that would be ignored anyway.
        if (IsUnderWay || piece == 0 || !owner.IsValidUnitInventoryCount())
            return;
        Player.currentSummonType = SUMMON_TYPE.Piece;
        asked = UGameProtocol.instance.RequestSummonFromPiece(
            answer => SuccessPiece((SummonUnitPieceRes)answer, piece, goBack),
            null,
            piece
        );
    }

    void SuccessPiece(SummonUnitPieceRes result, int piece, string goBack)
    {
        // Read before ResetUserResource replaces the collected items, so that the log can show the
        // count on both sides of the summon.
        var before = Player.netPlayerData.GetCollectItemInfoCount(piece);
        ResetUserResource(result);
        KestrinLogAPI.PieceSummon(
            piece,
            Tables.GetItemCombineTable(piece)?.require_qty ?? 0,
            before,
            Player.netPlayerData.GetCollectItemInfoCount(piece),
            Player.netPlayerData.FindUnitData(result.SummonUnitNo) is { } hero ? HeroText(hero) : "",
            Progress.GetFarAwayWorldMapStage()
        );
        // Without a hero number there is nothing to announce or show, though the balances have
        // been applied and the log written.
        if (result.SummonUnitNo > 0)
        {
            Player.SendUnitChatMsg(new List<long> { result.SummonUnitNo }, TextKey.Unit_Summon_Piece);
            // No wait indicator holds the player back, who may be on another screen or in a battle by now.
            if (owner.IsActiveScene())
                LinkResultCinematicPiece(result, piece, goBack);
        }
    }

    /// <summary>
    /// The answer carries new totals, not differences, so values are replaced and not added.
    /// SummonCate picks the one inventory to replace, and the others stay as they are. Collected
    /// items are renewed for all categories, as a new list.
    /// </summary>
    static void ResetUserResource(SummonRes result)
    {
        SetWallet(result.Gold, result.Ruby, result.FreeRuby, result.FriendshipPoint);
        if (result.SummonCate == eSummonCate.Material)
            Wallet.ResetCrystal(result.Crystal);
        else if (result.SummonCate == eSummonCate.Orb)
            Player.netPlayerData.SetUserOrbData(result.Orb);
        else if (result.SummonCate == eSummonCate.Unit)
            Player.netPlayerData.SetUserUnitData(result.Unit);
        Player.netPlayerData.collectItemInfoList = [.. result.CollectItem];
    }

    static void ResetUserResource(SummonUnitPieceRes result)
    {
        Player.netPlayerData.collectItemInfoList = [.. result.CollectItem];
        Player.netPlayerData.SetUserUnitData(result.UnitInven);
        SetWallet(result.Gold, result.Ruby, result.FreeRuby, result.FriendshipPoint);
    }

    /// <summary>
    /// Rubies come in two parts, bought and free, and are stored as a pair under Cash. WriteLog
    /// adds the two to compare them with the old Cash balance.
    /// </summary>
    static void SetWallet(int gold, int ruby, int freeRuby, int friendship)
    {
        Wallet.SetUserResource(EWalletType.Gold, gold);
        Wallet.SetUserResource(EWalletType.Cash, ruby, freeRuby);
        Wallet.SetUserResource(EWalletType.FriendShip, friendship);
    }

    void LinkResultCinematic(SummonRes result, ChosenOffer chosen, string goBack)
    {
        // The numbers are inventory numbers for heroes and orbs. The chat message for heroes takes
        // the whole list, the one for orbs just the first number.
        var numbers = result.ResultsNo;
        if (result.SummonCate == eSummonCate.Unit)
            Player.SendUnitChatMsg(numbers, chosen.Offer.uiString);
        else if (result.SummonCate == eSummonCate.Orb && Player.netPlayerData.FindOrbData(numbers.FirstOrDefault()) is { } orb)
            UIChattingManager.instance?.OrbGainMessage(orb.itemTableID, EOrbGainPlace.Summon);
        var record = Record(numbers);
        record.selectSlot = chosen;
        // Exactly ten tries count as a ten summon.
        record.isSummonTen = chosen.Offer.tryCount == SummonSlotBase.Ten;
        record.luckyGrade = chosen.Offer.luckyGrade;
        record.summonRes = result;
        // Comes last, since the record has to be complete when the scene that shows it starts.
        Enter(goBack);
    }

    void LinkResultCinematicPiece(SummonUnitPieceRes result, int piece, string goBack)
    {
        // Record clears what the previous summon left. A piece has no offer, so selectSlot and
        // summonRes aren't set here.
        var record = Record([result.SummonUnitNo]);
        record.luckyGrade = 0;
        record.selectPieceID = piece;
        Enter(goBack);
    }

    static FSummonCinemaResult Record(List<long> numbers)
    {
        // This is the shared record itself and not a copy, so it must be cleared before the new
        // heroes are added to its list.
        var record = Player.summonCinematicResult;
        record.Clear();
        record.summonCount = numbers.Count;
        record.summonUnitTableIDs.AddRange(numbers.Select(Player.netPlayerData.FindUnitToTableID));
        return record;
    }

    void Enter(string goBack)
    {
        Bar?.SetCameraShow(false);
        owner.ChangeScene(ESceneModeType.Scene_SummonCinematic, SummonCinematic.Scene, goBack);
    }

    /// <summary>
    /// Collects the results by category and writes the matching log. A result has one category, so
    /// at most one of the three logs is written, and none if no number can be looked up.
    /// </summary>
    void WriteLog(SummonRes result)
    {
        var topClear = Progress.GetFarAwayWorldMapStage();
        List<string> heroes = [];
        List<string> items = [];
        _ORB_INFO? orb = null;
        foreach (var number in result.ResultsNo)
        {
            // Heroes, orbs and items are numbered apart, so only the category says which one a number means.
            if (result.SummonCate == eSummonCate.Unit && Player.netPlayerData.FindUnitData(number) is { } hero)
                heroes.Add(HeroText(hero));
            else if (result.SummonCate == eSummonCate.Orb)
                orb ??= result.Orb.Find(owned => owned.OrbNo == number);
            else if (result.SummonCate == eSummonCate.Material && Tables.GetItemTable((int)number) != null)
                items.Add($"1-{number}-1");
        }
        // The old Cash balance covers bought and free rubies, so both are added here. From 500, an
        // answer of 120 and 80 leaves 200 and logs 300 spent.
        var ruby = result.Ruby + result.FreeRuby;
        if (heroes.Count > 0)
            KestrinLogAPI.characterLottery(
                logLotteryType,
                string.Join(',', heroes),
                logOldRuby - ruby,
                logOldRuby,
                ruby,
                logOldFriendShip - result.FriendshipPoint,
                logOldFriendShip,
                result.FriendshipPoint,
                topClear,
                result.SummonPoint - logOldMileage,
                logOldMileage,
                result.SummonPoint
            );
        if (items.Count > 0)
            KestrinLogAPI.MaterialGacha(logLotteryType, string.Join(',', items), topClear);
        // Just the first orb found is logged, and it is skipped if its table row is missing.
        if (orb != null && Tables.GetOrbTable(orb.OrbID) is { } row)
            KestrinLogAPI.OrbGacha(
                logLotteryType,
                row.slot,
                $"{orb.OrbNo}-{orb.OrbID}-{row.grade}-{orb.EnchantGrade}",
                AbilityText(orb, row),
                topClear
            );
    }

    static string HeroText(UNetworkUnitData hero) => $"{hero.unitNo}-{hero.unitTableID}-{hero.unitGrade}-{hero.unitLevel}";

    /// <summary>
    /// Joins id-value pairs: the orb's own ability, then its options, then its prefix. With prefix
    /// 7 and the options 12 and 0, the text holds the ability, 12 with its value, 0-0, and 7 with
    /// its value.
    /// </summary>
    static string AbilityText(_ORB_INFO orb, UTable_OrbTable row)
    {
        List<string> parts =
        [
            FormattableString.Invariant($"{row.orb_ability}-{row.GetAbilityTable()?.GetPoint(orb.EnchantGrade)}"),
        ];
        var prefix = Tables.GetOrbPrefixTable(orb.PrefixID);
        foreach (var option in orb.Option)
        {
            // An option can be negative. The table is searched by its absolute value, while the
            // signed one decides whether it counts as fully enchanted.
            var id = Math.Abs(option);
            if (option != 0)
                parts.Add(
                    $"{id}-{Tables.GetOrbPrefixTable(id)?.GetTrueValueString(UGameStatices.IsOrbPrefixMaxEnchant(option))}"
                );
            else if (prefix != null)
                parts.Add("0-0");
        }
        if (prefix != null)
            parts.Add($"{orb.PrefixID}-{prefix.GetTrueValueString(false)}");
        return string.Join(", ", parts);
    }
}
