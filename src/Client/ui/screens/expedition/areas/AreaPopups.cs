/*
 * Covers an area team from its way out to its return. AreaExploreNowDoneConfirmCtrl asks the
 * server for the rewards, then shows them with the team and a countdown, and can call the team
 * back or ask for the ruby price. That price is kept on the slot, where AreaExploreRubyDoneCtrl
 * reads it before it completes the trip through the area list. AreaExploreResultCtrl shows what
 * came of the trip and fills the heroes' bars. The two that show heroes and rewards share the
 * cells of AreaTeamPopup.
 */
using System.Collections;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Expedition.ExpeditionCards;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Expedition;

/// <summary>A popup that shows a team and what it finds.</summary>
public abstract class AreaTeamPopup : ExpeditionPopup
{
    const int RewardPlaces = 10;

    public SceneObject preUnitSlot,
        preRewardSlot;
    public Grid unitGrid,
        rewardItemGrid;

    /// <summary>
    /// Holds the cells in the order of the heroes passed to MakeSlot; the result popup pairs them
    /// with its heroes by that order.
    /// </summary>
    protected readonly List<UICharacterStatInform> unitList = [];
    readonly List<AirShipRewardItemSlot> rewardItemList = [];

    protected void MakeSlot(IEnumerable<long> heroes)
    {
        unitList.DestroyCells();
        foreach (var unitNo in heroes)
            unitList.AddCell(unitGrid.Object, preUnitSlot).SetCharacterStatByUID(unitNo);
        unitGrid.Reposition();
    }

    protected void CreateRewardSlot(List<_EXPEDITION_EXPLORE_REWARD> rewards)
    {
        rewardItemList.DestroyCells();
        // The grid gets ten cells whatever the number of rewards. With three rewards, places 0 to
        // 2 are filled and 3 to 9 are crossed out; an eleventh reward would not be shown.
        for (var i = 0; i < RewardPlaces; i++)
        {
            var cell = rewardItemList.AddCell(rewardItemGrid.Object, preRewardSlot);
            if (i < rewards.Count)
                cell.MakeSlot(rewards[i]);
            else
                cell.SetBgRoot(true);
        }
        rewardItemGrid.Reposition();
    }
}

/// <summary>A team on its way: it can be called back with nothing, or hurried for rubies.</summary>
public sealed class AreaExploreNowDoneConfirmCtrl : AreaTeamPopup
{
    public Label timeLeftLabel,
        cardNameLabel,
        expLabel;
    public Sprite cardGardeSprite,
        cardIconSprite;
    public ClipPlayer rootAnimation;

    /// <summary>The window shows when the server has told the rewards.</summary>
    public void OpenWindow(ExpeditionSlotBase slot) =>
        screen.Request.Send<ExpeditionAreaRewardRes>(
            (done, failed) => Requests.RequestExpeditionTargetCardReward(done, failed, slot.ServerCardData.CardNo),
            answer => ResponseRewardListSuccess(answer, slot)
        );

    void ResponseRewardListSuccess(ExpeditionAreaRewardRes answer, ExpeditionSlotBase slot)
    {
        // The panel may have become inactive while the request ran, and then the answer is
        // dropped.
        if (!IsActive)
            return;
        var card = slot.ServerCardData;
        Open(slot);
        CreateRewardSlot(answer.Reward);
        // The team is not in the answer's rewards; it is found as the heroes whose exploreCardNo
        // names this card.
        MakeSlot(
            Player
                .GetCurrentNetWorkTypeInUnitDatas()
                .Values.Where(hero => hero.exploreCardNo == card.CardNo)
                .Select(hero => hero.unitNo)
        );
        var area = Tables.GetExpeditionExploreTable(card.CardId);
        ShowArea(area, cardIconSprite, cardNameLabel, cardGardeSprite);
        // An unknown area leaves the label empty.
        expLabel.Text = $"{area?.unit_exp}";
        rootAnimation.Replay("UI_Animation_Common_Popup");
        // Restarting by name ends the countdown of a card shown earlier, so just one writes to the
        // label.
        RestartTask(nameof(TimeLeftExplore), card);
    }

    IEnumerator TimeLeftExplore(_EXPEDITION_CARD card) =>
        CountDown(
            card,
            timeLeftLabel,
            () =>
            {
                // Set on the card itself, so that whatever draws it next sees the team as back
                // without asking the server.
                card.CardStatusType = eCardStatusType.EXPLORE_COMPLETE;
                // There is nothing left to hurry.
                screen.popupCtrl.areaExploreRubyDoneCtrl.CloseWindow();
                CloseWindow();
            }
        );

    public void OnBtnCancel()
    {
        // The card is taken when the button is pressed, so the request carries its number even if
        // the selection changes later.
        if (selectSlotBase is { ServerCardData: var card })
            screen.Request.Send<ExpeditionCancelAreaRes>(
                (done, failed) => Requests.RequestExpeditionAreaExploreCancel(done, failed, card.CardNo),
                ResponseCancelSuccess
            );
    }

    void ResponseCancelSuccess(ExpeditionCancelAreaRes answer)
    {
        screen.ServerCardListReset(answer.Card);
        // Takes over the heroes as the server returns them, before the scene redraws its
        // resources.
        Player.netPlayerData.SetUserUnitData(answer.Unit);
        RunningSceneInPlayerResourceUpdate();
        CloseWindow();
    }

    public void OnBtnRubyDone()
    {
        // This asks for the price and spends nothing; the rubies go when the next popup is
        // confirmed.
        if (selectSlotBase is { ServerCardData: var card })
            screen.Request.Send<ExpeditionRubyFinishAreaRes>(
                (done, failed) => Requests.RequestExpeditionAreaExploreNowDoneNeedRuby(done, failed, card.CardNo),
                ResponseNeedRubySuccess
            );
    }

    void ResponseNeedRubySuccess(ExpeditionRubyFinishAreaRes answer)
    {
        // The selection may be gone by the time the price arrives, and then there is no slot to
        // keep it on.
        if (selectSlotBase is not { } slot)
            return;
        // Must be stored before the popup opens, because its OpenWindow writes the price from the
        // slot.
        slot.AreaExploreRubyDoneNeedCount = answer.RequireRubyQty;
        screen.popupCtrl.OpenWindow(Popup.POPUP_TYPE.AreaExploreRubyDone, slot);
    }
}

/// <summary>Names the price of hurrying a team.</summary>
public sealed class AreaExploreRubyDoneCtrl : ExpeditionPopup
{
    public Label countLabel;

    public void OpenWindow(ExpeditionSlotBase slot)
    {
        Open(slot);
        countLabel.Text = $"{slot.AreaExploreRubyDoneNeedCount:N0}";
    }

    public void OnBtnRubyDone()
    {
        if (selectSlotBase is not { } slot)
            return;
        // Holding exactly the price is enough: 50 rubies pay for a price of 50, while 49 bring up
        // the message.
        if (Held(EWalletType.Cash) < slot.AreaExploreRubyDoneNeedCount)
            UISystemDialog.ShowSlideMessage(TextKey.Ruby_Short_Can_Charge_In_The_Shop);
        else
            screen.expeditionAdventureCtrl.Complete(slot, answer => ResponseRubyDoneSuccess(answer, slot));
    }

    /// <summary>
    /// The flag makes ReceiveTeam log the ruby price as well.
    /// </summary>
    void ResponseRubyDoneSuccess(ExpeditionEndAreaRes answer, ExpeditionSlotBase slot) =>
        screen.expeditionAdventureCtrl.ReceiveTeam(answer, slot, forRubies: true);
}

/// <summary>The team is back: its experience bars fill.</summary>
public sealed class AreaExploreResultCtrl : AreaTeamPopup
{
    public override bool IsNotice => true;

    /// <summary>
    /// The length of the bars' animation, counted in usual frames.
    /// </summary>
    const int Steps = 100;

    /// <summary>The account must still hold the heroes as they were when they left.</summary>
    public void OpenWindow(ExpeditionEndAreaRes resultData)
    {
        Open();
        RunningSceneInPlayerResourceUpdate();
        MakeSlot(resultData.ExploreUnit.Select(hero => hero._nUnitNo));
        // Zip pairs by position. It is right because MakeSlot has just added one cell for each
        // hero in the same order.
        foreach (var (hero, card) in resultData.ExploreUnit.Zip(unitList))
        {
            var resultValue = LevelValue(hero._nExp, hero._nGrade);
            var before = Player.netPlayerData.FindUnitData(hero._nUnitNo);
            // A hero the account doesn't hold starts at the result, so its bar stands still.
            var startValue = before == null ? resultValue : LevelValue(before.unitExp, before.unitGrade);
            StartTask(SetUnitExpProgressBarAnimation(startValue, resultValue, card));
        }
        CreateRewardSlot(resultData.Reward);
    }

    /// <summary>The level and the fraction of it, which rounds to 99 % until the next level is reached.</summary>
    static float LevelValue(int exp, int grade)
    {
        // Level 12 with half its experience gives 12.5, and with a share of 0.999 gives 12.994, so
        // the whole part stays the true level.
        var (level, _, share) = UGameStatices.CalculUnitLevel(exp, grade);
        return level + Math.Min(share, 0.994f);
    }

    static IEnumerator SetUnitExpProgressBarAnimation(float startValue, float resultValue, UICharacterStatInform card)
    {
        // The step grows by the frames that have passed, so a slow device takes fewer and larger
        // steps. With no gain the loop is skipped.
        for (var step = 0f; step < Steps && startValue < resultValue; step += Clock.UsualFrames)
        {
            Show(float.Lerp(startValue, resultValue, step / Steps));
            yield return null;
        }
        // The loop ends before the full share is reached, so the exact result is written here.
        Show(resultValue);

        void Show(float value)
        {
            Write(card.levelLabel, $"Lv.{(int)value}");
            card.expSliderBar?.Value = value % 1;
            // A value passed on the way, such as 12.997, rounds to 100; the remainder turns that
            // into 0 and keeps the text at two digits.
            Write(card.expPercentLabel, $"{(int)Math.Round(value % 1 * 100) % 100}%");
        }
    }
}
