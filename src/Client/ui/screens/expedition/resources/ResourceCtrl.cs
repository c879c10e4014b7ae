/*
 * Builds the houses' cells and carries out what their buttons ask. MakeCard throws away the old
 * cells and makes new ones from screen.ServerCardList. A press leads to a message, a popup or a
 * request; the answers for opening and gathering go through Apply, which passes the new cards and
 * balances to the screen. Whatever needs the balance from before, such as the logs, has to read it
 * ahead of Apply.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Expedition.ExpeditionCards;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Expedition;

/// <summary>The three houses: opening them, and gathering what they have made.</summary>
public sealed class ResourceCtrl : ExpeditionPanel, ITakesAnswer<ExpeditionOpenCardRes>
{
    /// <summary>
    /// The order is that of the sizes within each kind in preEffects.
    /// </summary>
    public enum GATHER_EFFECT_TYPE
    {
        Small,
        Medium,
        Large,
    }

    public SceneObject preGoldCard,
        preRubyCard,
        preStaminaCard,
        preOpenAnimation;

    /// <summary>Gold, ruby and stamina, each in the three sizes.</summary>
    public SceneObject[] preEffects;

    /// <summary>Gold, stamina, ruby.</summary>
    public SceneObject[] cardPos;

    public List<ResourceCardSlot> CardList { get; } = [];

    public static bool IsOpenAccountLevel(int level) => Player.netPlayerData.userLevel >= level;

    /// <summary>Tells the player when their level is too low.</summary>
    public static bool CheckLevel(int level)
    {
        if (!IsOpenAccountLevel(level))
            UISystemDialog.ShowSlideMessage(Say(TextKey.Expedition_ResourceCardOpen, level));
        return IsOpenAccountLevel(level);
    }

    public void MakeContent()
    {
        if (!screen.mainToggle[(int)Ctrl.MainCtrl.MAIN_TOGGLE_TYPE.Resource].Value)
            return;
        screen.SetMainCategoryView(Ctrl.MainCtrl.MAIN_TOGGLE_TYPE.Resource);
        MakeCard();
    }

    public override void ReDrawRunningPlayerResource() => MakeCard();

    public override void OnDisabled() => CardList.DestroyCells();

    public void MakeCard()
    {
        CardList.DestroyCells();
        // Goes by kind.Index, in the order gold, ruby, stamina, while cardPos goes by kind.Place,
        // in the order gold, stamina, ruby. Don't swap the two: ruby is index 1 but place 2.
        SceneObject[] templates = [preGoldCard, preRubyCard, preStaminaCard];
        foreach (
            var card in screen.ServerCardList.Where(card => card.CardType == eCardType.RESOURCE).DistinctBy(card => card.CardId)
        )
        {
            // Cards that ResourceKind doesn't know get no cell.
            if (ResourceKind.Of(card) is not { } kind)
                continue;
            var cell = CardList.AddCell(cardPos[kind.Place], templates[kind.Index]);
            cell.Object.Name = $"{kind.Place + 1}";
            cell.MakeSlot(card);
            cell.upgradeBtn.Clicked.Set(() => OnBtnResourceSlot(cell));
            cell.getheringBtn.Clicked.Set(() => OnBtnCardBody(cell));
        }
        Player.LocalPushMgr.SetResouceData(screen.ServerCardList);
    }

    /// <summary>
    /// A closed house is opened and an open one upgraded. An upgrade_id of 0, or no level row at
    /// all, leads to the last message.
    /// </summary>
    public void OnBtnResourceSlot(ResourceCardSlot cell)
    {
        if (cell.ServerCardData.CardStatusType == eCardStatusType.CLOSE)
            OpenCard(cell);
        else if (cell.LocalExpeditionResource is { upgrade_id: not 0 })
            screen.popupCtrl.OpenWindow(Popup.POPUP_TYPE.ResourceCardUpGrade, cell);
        else
            UISystemDialog.ShowSlideMessage(TextKey.Expedition_ResourceUpgardeMax);
    }

    public void OnBtnCardBody(ResourceCardSlot cell)
    {
        var card = cell.ServerCardData;
        // A press while a request is under way is dropped, so one stock isn't asked for twice.
        if (screen.Request.IsPending)
            return;
        if (card.CardStatusType == eCardStatusType.CLOSE)
            OpenCard(cell);
        else if (!cell.IsEnableHaveItem)
            screen.popupCtrl.OpenWindow(Popup.POPUP_TYPE.ResourceWrongGather, cell);
        else if (ResourceKind.Of(card) is { } kind)
        {
            screen.Request.Send<ExpeditionGatherResourceRes>(
                (done, failed) => Requests.RequestExpeditionResourceGather(done, failed, card.CardNo),
                answer => ResponseGatheringSuccess(answer, cell)
            );
            // Plays on sending, without waiting for the answer.
            UGameStatices.Play2DSound(kind.GatherSound);
        }
    }

    /// <summary>
    /// Asks the server only when the row is known, the account level is high enough and the house
    /// named by open_card_id isn't closed. A house that is not in CardList doesn't hold the opening
    /// back. CheckLevel shows its own message, so a low level needs none here.
    /// </summary>
    public void OpenCard(ExpeditionSlotBase cell)
    {
        if (cell.LocalExpedition is not { } row || !CheckLevel(row.open_account_level))
            return;
        // The houses open one after the other.
        if (
            CardList.Find(other => other.LocalExpedition?.id == row.open_card_id) is
            { ServerCardData.CardStatusType: eCardStatusType.CLOSE, LocalExpedition: { } before }
        )
        {
            UISystemDialog.ShowSlideMessage(Say(TextKey.OpenOtherHouseFirst, Say(before.name_ui_string)));
            return;
        }
        screen.Request.Send<ExpeditionOpenCardRes>(
            (done, failed) => Requests.RequestExpeditionResourceCardOpen(done, failed, row.id),
            answer => ResponseCardOpenSuccess(answer, cell)
        );
    }

    /// <summary>
    /// For an answer this panel didn't ask for: the cards and balances are taken over, but without
    /// a cell there is no animation, sound or log.
    /// </summary>
    void ITakesAnswer<ExpeditionOpenCardRes>.Take(ExpeditionOpenCardRes answer) => ResponseCardOpenSuccess(answer, cell: null);

    /// <param name="cell">Nothing when this panel hasn't asked.</param>
    void ResponseCardOpenSuccess(ExpeditionOpenCardRes answer, ExpeditionSlotBase? cell)
    {
        // Read before Apply updates the balances, or the log would take the new gold for the old.
        var goldBefore = Held(EWalletType.Gold);
        Apply(answer.Card, answer.UserBase);
        if (cell != null && ResourceKind.Of(cell.ServerCardData) is { } kind)
        {
            World.Destroy(UGameStatices.AddWidgetChild(cardPos[kind.Place], preOpenAnimation), 3);
            UGameStatices.Play2DSound(ESoundID.UI_Expedition_Supply_Open);
            kind.LogUpgrade(1, goldBefore, answer.UserBase.Gold);
        }
        TutorialCheck();
    }

    void ResponseGatheringSuccess(ExpeditionGatherResourceRes answer, ResourceCardSlot cell)
    {
        // Logged before Apply, as LogGathering compares the balance still held with the one in the
        // answer.
        if (cell.LocalExpeditionResource is { } level)
            LogGathering(level, answer.UserBase);
        Apply(answer.Card, answer.UserBase);
        SetGatheringEffect(cell);
    }

    public void Apply(List<_EXPEDITION_CARD> cards, _USER_BASE_INFO user)
    {
        screen.ServerCardListReset(cards);
        screen.UserResourceUpdate(user);
        Player.LocalPushMgr.SetResouceData(cards);
    }

    static void LogGathering(UTable_ExpeditionProduct level, _USER_BASE_INFO user)
    {
        switch ((CARD_DETAIL_TYPE)level.expedition_id)
        {
            case CARD_DETAIL_TYPE.Gold:
                Report(KestrinLogAPI.ExpeditionGold, Held(EWalletType.Gold), user.Gold);
                break;
            case CARD_DETAIL_TYPE.Ruby:
                Report(KestrinLogAPI.ExpeditionRuby, Held(EWalletType.Cash), user.Ruby + user.FreeRuby);
                AccountReports.Rubies();
                break;
            case CARD_DETAIL_TYPE.Stamina:
                Report(
                    KestrinLogAPI.ExpeditionStamina,
                    Player.playerWallet.GetStaminaCount(EStaminaType.Stamina_Stage),
                    user.StageStamina
                );
                break;
        }

        // Going from 100 to 130 logs a gain of 30, then 100 and 130.
        void Report(LogEvent log, int before, int after) => log($"{level.card_level}", after - before, before, after);
    }

    /// <summary>
    /// With most at 100, a count of 20 is Small, 45 Medium and 80 Large. A count of 0 or less is
    /// also Large.
    /// </summary>
    public static GATHER_EFFECT_TYPE EffectSize(int count, int most) =>
        count <= 0 || count >= 0.6f * most ? GATHER_EFFECT_TYPE.Large
        : count < 0.3f * most ? GATHER_EFFECT_TYPE.Small
        : GATHER_EFFECT_TYPE.Medium;

    void SetGatheringEffect(ResourceCardSlot gathered)
    {
        // The answer may come after the panel has gone, and then there is nothing to show the
        // effect on.
        if (
            !IsActive
            || gathered.LocalExpeditionResource is not { } level
            || ResourceKind.Of(gathered.ServerCardData) is not { } kind
        )
            return;
        // ResourceCount is what the pressed cell last counted, not a figure from the answer.
        var size = EffectSize(gathered.ResourceCount, level.create_item_max);
        var sizes = Enum.GetValues<GATHER_EFFECT_TYPE>().Length;
        // Each kind takes a run of three: Medium for ruby is 1 * 3 + 1 = 4.
        UGameStatices.AddWidgetChild(cardPos[kind.Place], preEffects[kind.Index * sizes + (int)size]);
    }
}
