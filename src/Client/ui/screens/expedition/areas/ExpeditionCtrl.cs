/*
 * Lists the area cards and brings their teams home. MakeContent and CheckCardState build the list,
 * or show the shortcut to the search when no area is left. A press on a card leads by its status
 * to the team's selection, to the popup of a team on its way, or to Complete. Both ways of
 * completing, with and without rubies, end in ReceiveTeam, where the order of steps matters
 * because the log and the result popup read the account as it was before.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Expedition.ExpeditionCards;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Expedition;

/// <summary>The list of area cards, and the return of their teams.</summary>
public sealed class ExpeditionCtrl : ExpeditionPanel
{
    public enum CONTENTS
    {
        ExpeditionCardList,
        SearchShortCut,
    }

    public SceneObject[] contentRoot;
    public SceneObject preSlotCard;
    public Grid grid;

    readonly List<AreaSlot> cardList = [];

    /// <summary>
    /// Evaluated anew at every use, so time counts: a waiting card drops out when its seconds run
    /// out, while one under way stays.
    /// </summary>
    IEnumerable<_EXPEDITION_CARD> Areas =>
        screen.ServerCardList.Where(card => card.CardType == eCardType.EXPLORE && (IsUnderWay(card) || SecondsLeft(card) > 0));

    public void MakeContent()
    {
        if (!screen.airShipCtrl.IsChosen(AirShipCtrl.CATEGORY_TOGGLE.Explore))
            return;
        screen.airShipCtrl.CategorySwap(AirShipCtrl.CATEGORY_TOGGLE.Explore);
        CheckCardState();
    }

    public override void ReDrawRunningPlayerResource() => CheckCardState();

    public void CheckCardState()
    {
        // The list is shown first and gives way to the shortcut if ShowShortCutWithoutAreas finds
        // nothing.
        CategorySwap(CONTENTS.ExpeditionCardList);
        MakeCard();
        ShowShortCutWithoutAreas();
        screen.airShipCtrl.SetNewMark();
    }

    /// <summary>The last area may also vanish while the player looks at the list.</summary>
    public void ShowShortCutWithoutAreas()
    {
        if (!Areas.Any())
            CategorySwap(CONTENTS.SearchShortCut);
    }

    public void CategorySwap(CONTENTS content) => ShowOnly(contentRoot, (int)content);

    /// <summary>
    /// Sorts by status from the highest value down, then by the higher grade, the earlier end and
    /// the higher id. Of two waiting cards with the grades 3 and 5, the 5 comes first. In a
    /// tutorial the server's order stays.
    /// </summary>
    public void MakeCard()
    {
        cardList.DestroyCells();
        // A tutorial points at a card by its place.
        var cards = Player.isTutorialRunning
            ? Areas
            : Areas
                .OrderByDescending(card => card.CardStatusType)
                .ThenByDescending(card => Tables.GetExpeditionExploreTable(card.CardId)?.card_grade)
                .ThenBy(card => card.EndDateTime)
                .ThenByDescending(card => card.CardId);
        foreach (var (index, card) in cards.Index())
        {
            var cell = cardList.AddCell(grid.Object, preSlotCard);
            // The number is the place in the sorted list, not in the server's.
            cell.Object.Name = $"AreaAdventureCard{index}";
            cell.MakeSlot(card);
            cell.selectBtn.Clicked.Set(() => OnBtnSelectCard(cell));
        }
        grid.Reposition();
        // The cells are new, so the view goes back to its beginning; a grid without a scroll view
        // is left alone.
        grid.Above<ScrollView>()?.ResetPosition();
    }

    public void OnBtnCardSearchShortCut() => screen.airShipCtrl.Choose(AirShipCtrl.CATEGORY_TOGGLE.ExploreSearch);

    public void OnBtnSelectCard(ExpeditionSlotBase cell)
    {
        switch (cell.ServerCardData.CardStatusType)
        {
            // This case must stand before the plain one below, which would otherwise take the card
            // and send the request.
            case eCardStatusType.EXPLORE_COMPLETE when IsAwayAgain(cell.ServerCardData):
                screen.Reload();
                break;
            case eCardStatusType.EXPLORE_COMPLETE:
                // A refusal reloads the screen, as the card shown may no longer match the
                // server's.
                Complete(cell, answer => ResponseAreaExploreDoneScuccess(answer, cell), screen.Reload);
                break;
            // A team still on its way is not fetched from here; the popup offers to call it back
            // or to hurry it.
            case eCardStatusType.EXPLORE:
                screen.popupCtrl.OpenWindow(Popup.POPUP_TYPE.AreaExploreCancenAndNowDone, cell);
                break;
            case eCardStatusType.WAIT:
                screen.popupCtrl.OpenWindow(Popup.POPUP_TYPE.ExpeditionUnitReg, cell);
                break;
        }
    }

    /// <summary>
    /// The clock was set back since the team came home. Fetching it might cost rubies: the server can't tell whether a price that it
    /// named before was agreed to.
    /// </summary>
    static bool IsAwayAgain(_EXPEDITION_CARD card) =>
        Player.GetServerUtcTimeToNow(card.EndDateTime) - Player.GetNowTime() > ExpeditionRules.Grace;

    /// <summary>Brings a team home. The request is the same before its time; the server then takes the rubies.</summary>
    public void Complete(ExpeditionSlotBase cell, Action<ExpeditionEndAreaRes> answered, Action? refused = null) =>
        screen.Request.Send(
            (done, failed) => Requests.RequestExpeditionAreaExploreDone(done, failed, cell.ServerCardData.CardNo),
            answered,
            refused
        );

    /// <summary>
    /// The sound belongs to the fetch without rubies; the ruby popup calls ReceiveTeam directly.
    /// </summary>
    void ResponseAreaExploreDoneScuccess(ExpeditionEndAreaRes answer, ExpeditionSlotBase cell)
    {
        ReceiveTeam(answer, cell, forRubies: false);
        UGameStatices.Play2DSound(ESoundID.UI_Expedition_Reward);
    }

    public void ReceiveTeam(ExpeditionEndAreaRes answer, ExpeditionSlotBase cell, bool forRubies)
    {
        // Has to come first: it compares the wallet with the answer and finds the team by
        // exploreCardNo, and the steps below replace both.
        LogEnd(answer, cell, forRubies);
        cell.areaExploreRewardList = answer.Reward;
        // The returned heroes are remembered on the slot as its team.
        cell.regUnitServerIdList = answer.ExploreUnit.ConvertAll(hero => hero._nUnitNo);
        screen.ServerCardListReset(answer.Card);
        Player.netPlayerData.collectItemInfoList = [.. answer.User._listCollectItemInfo];
        // Areas hold crystals, too.
        Player.playerWallet.ResetCrystal(answer.User._listCrystalInfo);
        screen.UserResourceUpdate(answer.User);
        // Either popup may be open when the team was hurried, and both speak of a trip that is
        // over.
        screen.popupCtrl.areaExploreRubyDoneCtrl.CloseWindow();
        screen.popupCtrl.areaExploreNowDoneAndCancelConfirmCtrl.CloseWindow();
        // The result's bars begin at what the heroes had, so it opens before they change.
        if (screen.IsActiveScene())
            screen.popupCtrl.OpenWindow(Popup.POPUP_TYPE.AreaExploreResult, answer);
        // Stays the last step. Done earlier, the result popup would find the new experience as its
        // starting value and no bar would move.
        Player.netPlayerData.SetUserUnitData(answer.User._listUnitInfo);
    }

    /// <summary>
    /// Writes the heroes before and after, the rewards, and the gold and rubies as change, old and
    /// new amount.
    /// </summary>
    static void LogEnd(ExpeditionEndAreaRes answer, ExpeditionSlotBase cell, bool forRubies)
    {
        var card = cell.ServerCardData;
        var logOldGold = Held(EWalletType.Gold);
        var logOldRuby = Held(EWalletType.Cash);
        var gold = answer.User.Gold;
        // Paid and free rubies are added up to compare with the wallet's Cash. With 60 held before
        // and an answer of 30 and 20, the log gets -10, 60 and 50.
        var rubies = answer.User.Ruby + answer.User.FreeRuby;
        KestrinLogAPI.ExpeditionAdventureEnd(
            string.Join(
                ",",
                Player.netPlayerData.unitDatas.Values.Where(hero => hero.exploreCardNo == card.CardNo).Select(LogEntry)
            ),
            string.Join(",", answer.ExploreUnit.Select(hero => $"{hero._nUnitNo}-{hero._nUnitId}-{hero._nGrade}-{hero._nLevel}")),
            card.CardId,
            Tables.GetExpeditionExploreTable(card.CardId)?.unit_exp ?? 0,
            string.Join(",", answer.Reward.Select(reward => $"{(int)reward.ItemTableType}-{reward.ItemId}-{reward.ItemQty}")),
            gold - logOldGold,
            logOldGold,
            gold,
            rubies - logOldRuby,
            logOldRuby,
            rubies
        );
        // Needs the price that the ruby popup stored on the slot, so it is written for hurried
        // trips alone.
        if (forRubies)
            KestrinLogAPI.ExpeditionAdventureRubyComplete(card.CardId, cell.AreaExploreRubyDoneNeedCount, logOldRuby, rubies);
        AccountReports.Rubies();
    }
}
