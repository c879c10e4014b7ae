/*
 * Deals a summon of several heroes as a spread of cards and turns them over, one at a time or all
 * together. SetUpCards stacks the cards before the horn sounds; CorTenSummonResultAnimation deals
 * them and then sets act to Choice, the act in which a press on a card or on the open-all button
 * counts. A pressed card flies to the middle and gives way to the hero scene, and OnBtnNext brings
 * the spread back through Cor_PlayCloseCard. Both ways of opening set act to Cards while things
 * move and back to Choice at the end, and ShowWaysOut follows once the dealt cards are all open.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Client.Story;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Summon;

/// <summary>The spread of cards for ten heroes, or ten and a bonus.</summary>
public sealed partial class SummonCinematicCtrl
{
    /// <summary>
    /// BonusCard is an index from 0, so it means the eleventh card; a spread of ten has no such
    /// index.
    /// </summary>
    const int BonusCard = 10,
        BlurDepth = 11;
    const double CardInterval = 0.2;

    /// <summary>How near the eye the cards lie on top of each other before they are dealt, and how far from each other.</summary>
    const float DeckDepth = 1000,
        DeckInterval = 100;

    static readonly Vector3 BeforeCard = new(0, 0, -40);

    /// <summary>
    /// The root of the cards is moved here while a hero is on show and put back to zero by
    /// OnBtnNext; it stays active meanwhile.
    /// </summary>
    static readonly Vector3 OutOfView = new(20000, 20000, 0);
    /// <summary>
    /// Indexed by grade - 1, so it needs an entry for each grade from 1 to TopGrade.
    /// </summary>
    static readonly int[] cardFaces = [3547, 3548, 3549, 3595, 3596];

    /// <summary>By grade, from 1.</summary>
    public SceneObject[] preSummonGradeCard,
        selectUnitBGEffect;
    public SceneObject?[] selectCardEffect;
    public SceneObject pre5GradeCardStartEffect,
        pre5GradeCardEndEffect,
        pre5GradeCardEndShaderEffect,
        preInitBackEffect,
        preInitFrontEffect,
        preSelectEffect;
    public SceneObject animObj_10Gachya,
        effectRoot,
        effectRoot_Select,
        tenSummonBlackBar;
    public CardTenSlot[] cards;
    public Button allOpenBtn;
    public ClipPlayer bonusAnim;

    /// <summary>Shakes the cards, and darkens what lies behind them while one of 5 stars is on its way.</summary>
    public UIThemaIntroAnimEvent cardEvents;

    BlurCamera? blurCamera;
    CardTenSlot? selectCardObj;
    SceneObject? selectUnitMakedBGEffect;
    /// <summary>
    /// Counts cards of 5 stars still in flight, so that overlapping flights share one darkness.
    /// With two on their way, the first to land brings the count from 2 to 1 and the lights stay
    /// out; the second brings it to 0 and they come on.
    /// </summary>
    int rareCardsOnTheirWay;

    /// <summary>
    /// Slots beyond the number of heroes are left out. The range makes a new array at each call,
    /// but its elements are the same card objects, so changes to a card are seen everywhere.
    /// </summary>
    CardTenSlot[] Dealt => cards[..Math.Min(heroes.Count, cards.Length)];

    /// <summary>
    /// A spread of 11 is shifted as a whole to make room for the bonus; one of 10 lies at the plain
    /// positions. The index must lie within cardPosition.
    /// </summary>
    Vector3 RestingPlace(int index) =>
        summonCinematicValue.cardPosition[index] + (Dealt.Length > BonusCard ? summonCinematicValue.shiftForBonus : Vector3.Zero);

    /// <param name="number">From 1.</param>
    public CardTenSlot? Find10GachyaCard(int number) => cards.ElementAtOrDefault(number - 1);

    /// <summary>
    /// Called by Init before the horn plays, so the cards are ready when its clip asks for them. A
    /// hero without a slot is passed over and gets no card.
    /// </summary>
    void SetUpCards()
    {
        foreach (var (index, hero) in heroes.Index())
        {
            if (Find10GachyaCard(index + 1) is not { } card)
                continue;
            var grade = GradeOf(hero);
            card.Deal(hero, grade, preSummonGradeCard[grade - 1], cardFaces[grade - 1]);
            // Each card lies 100 further along z than the one before: index 0 at 1000, index 9 at
            // 1900, the bonus at 2000.
            card.Transform.LocalPosition = new Vector3(0, 0, DeckDepth + DeckInterval * index);
            // The card variable belongs to one turn of the loop, so each button's handler keeps
            // its own card.
            card.button.Clicked.Set(() => OnClick_Card(card));
        }
    }

    /// <summary>
    /// Runs in the Cards act, so presses are ignored until the last lines. For ten cards the waits
    /// add up to 0.5 + 0.3 + 10 × 0.2 + 1 = 3.8 seconds.
    /// </summary>
    IEnumerator CorTenSummonResultAnimation()
    {
        animObj_10Gachya.SetActive(true);
        blurCamera = SetBlurCamera(BlurDepth, animObj_10Gachya);
        UGameStatices.AddWidgetChild(effectRoot, preInitBackEffect);
        yield return Wait.Seconds(0.5);
        UGameStatices.AddWidgetChild(root, preInitFrontEffect);
        yield return Wait.Seconds(0.3);
        UGameStatices.Play2DSound(ESoundID.Summon_10_Suffle);
        foreach (var (index, card) in Dealt.Index())
        {
            // Flight time and curve depend on the grade, while the next card leaves after
            // CardInterval regardless, so several cards can be in the air together.
            var seconds = summonCinematicValue.FlightSeconds(card.Grade);
            card.Appear();
            card.Fly(RestingPlace(index), seconds, summonCinematicValue.FlightCurve(card.Grade));
            if (card.Grade == TopGrade)
            {
                UGameStatices.AddWidgetChild(card.rareEffects, pre5GradeCardStartEffect);
                // Gets the flight time as its wait, so the landing effects come when the card
                // arrives.
                StartTask(Spawn5GradeCardEndEffect(card, seconds));
                cardEvents.ShakeScreen();
                UGameStatices.Play2DSound(ESoundID.Summon_5_Grade_Card_Appear);
            }
            else
                StartTask(SpawnSelectEffect(card, 0.8f));
            if (index == BonusCard)
                StartTask(nameof(Cor_PlayBonusIntroAnim));
            yield return Wait.Seconds(CardInterval);
        }
        yield return Wait.Seconds(1);
        // Opens the spread to presses; the buttons appear after it, so a press on them finds the
        // right act.
        act = Act.Choice;
        tenSummonBlackBar.SetActive(true);
        allOpenBtn.Object.SetActive(true);
    }

    IEnumerator Spawn5GradeCardEndEffect(CardTenSlot card, float wait)
    {
        rareCardsOnTheirWay++;
        cardEvents.FadeOut();
        yield return Wait.Seconds(wait);
        UGameStatices.AddWidgetChild(card.rareEffects, pre5GradeCardEndEffect);
        // The foil is added on landing; the effects under rareEffects can be taken away later by
        // HideRareEffects.
        card.AddFoil(pre5GradeCardEndShaderEffect);
        StartTask(SpawnSelectEffect(card, 0));
        cardEvents.ShakeScreen_2();
        if (--rareCardsOnTheirWay == 0)
            cardEvents.FadeIn();
    }

    IEnumerator SpawnSelectEffect(CardTenSlot card, float wait)
    {
        yield return Wait.Seconds(wait);
        // The position is read after the wait, so the effect appears where the card is by then,
        // offset by BeforeCard. It hangs under effectRoot_Select, not under the card.
        AddTemplateChild(effectRoot_Select, preSelectEffect, card.Transform.LocalPosition + BeforeCard);
    }

    IEnumerator Cor_PlayBonusIntroAnim()
    {
        yield return Wait.Seconds(summonCinematicValue.bonusIntroAnimDuration);
        bonusAnim.Object.SetActive(true);
        bonusAnim.Replay("UI_Animation_Summon_BonusIntro");
    }

    IEnumerator Cor_PlayBonusOutroAnim()
    {
        // The first card to come back sends the bonus sign away. For later cards, and for spreads
        // without a bonus, the sign is inactive and nothing happens.
        if (!bonusAnim.Object.ActiveSelf)
            yield break;
        yield return Wait.Seconds(summonCinematicValue.bonusOutroAnimDuration);
        bonusAnim.Replay("UI_Animation_Summon_BonusOutro");
        while (bonusAnim.IsPlaying())
            yield return null;
        bonusAnim.Object.SetActive(false);
    }

    public void OnClick_Card(CardTenSlot card)
    {
        // A repeat summon that is already under way blocks the cards too, since its answer would
        // arrive in the middle of a reveal.
        if (act == Act.Choice && !Request.IsUnderWay)
            StartTask(Cor_PlayOpenCard(card));
    }

    /// <summary>
    /// Carries one card from the spread to the hero scene. It sets act to Cards before its first
    /// wait, so a second press cannot open another card at the same time.
    /// </summary>
    IEnumerator Cor_PlayOpenCard(CardTenSlot chosen)
    {
        var values = summonCinematicValue;
        UGameStatices.Play2DSound(ESoundID.Summon_Card_Move);
        act = Act.Cards;
        // The ways out may be showing if the cards were all open before; Cor_PlayCloseCard shows
        // them again when the card is back.
        foreach (var button in (Button[])[allOpenBtn, confirmBtn, linkUnitManagementBtn, consecutivelyBtn])
            button.Object.SetActive(false);
        saleBox.SetActive(false);
        tenSummonBlackBar.SetActive(false);
        selectCardObj = chosen;
        // CorSummonResultAnimation and ShowCaptions read the hero from this field, so it must be
        // set before they run.
        selectUnitTableID = chosen.Hero;
        chosen.HideRareEffects();
        chosen.OpenCard();
        chosen.Spin();
        CallLater(nameof(MakeSelectCardInEffect), values.selectCardEffectCreateDelayTime);
        foreach (var (index, card) in Dealt.Index())
        {
            if (card == chosen)
                card.Fly(new Vector3(0, 0, DeckDepth), values.cardInTpDuration, values.cardInTpCurve);
            else
                card.Fly(values.cardOutPosition[index], values.cardOutTpDuration, values.cardOutTpCurve);
        }
        // Waits for the chosen card's flight; the cards flying out have a duration of their own,
        // which is not waited for.
        yield return Wait.Seconds(values.cardInTpDuration);
        UGameStatices.Play2DSound(ESoundID.Summon_Unit_Spawn);
        chosen.Object.SetActive(false);
        blurCamera.Alive()?.Object.SetActive(false);
        // Sets the colour before CorDelaySkipModelAnim replays the flash, so the light suits this
        // hero and not the luckiest of the spread.
        ColorFlash(LuckOf(chosen.Hero));
        // Must come before the horn's clip is played again: in the Hero act its last event brings
        // the captions, while OnDiceResultCinematic ignores it because the act is no longer Call.
        act = Act.Hero;
        StartTask(nameof(CorDelaySkipModelAnim));
        StartTask(CorSummonResultAnimation());
    }

    public void MakeSelectCardInEffect()
    {
        if (selectCardObj != null)
            AddTemplateChild(root, selectCardEffect[selectCardObj.Grade - 1], Vector3.Zero);
    }

    IEnumerator Cor_SpawnSelectUnitBGEffect(int grade)
    {
        // Clears the last hero's background at once; the new one follows after the delay.
        RemoveUnitBGEffect();
        yield return Wait.Seconds(summonCinematicValue.selectBGEffectDuration);
        selectUnitMakedBGEffect = UGameStatices.AddWidgetChild(effectRoot, selectUnitBGEffect[grade - 1]);
    }

    void RemoveUnitBGEffect()
    {
        if (selectUnitMakedBGEffect.Lives())
            World.Destroy(selectUnitMakedBGEffect);
    }

    public void OnBtnNext()
    {
        // The button is hidden below, so a second press, or one before the captions have shown it,
        // ends here. An illustration that is due or open holds the player back as well.
        if (heroSummonillustPopupShow || !nextBtn.Object.ActiveSelf)
            return;
        // Leaving the Hero act also keeps captions that are still waiting in CorSummonUIAnimation
        // from appearing over the cards.
        act = Act.Cards;
        nextBtn.Object.SetActive(false);
        curtains.SetActive(false);
        characterCover.SetActive(false);
        animObj_Grade_Root.Object.SetActive(false);
        animObj_10Gachya.Transform.LocalPosition = Vector3.Zero;
        spawnRoot.DisableUnit();
        PlayCloseCard();
    }

    public void PlayCloseCard()
    {
        if (selectCardObj != null)
            StartTask(Cor_PlayCloseCard(selectCardObj));
    }

    IEnumerator Cor_PlayCloseCard(CardTenSlot chosen)
    {
        var values = summonCinematicValue;
        UGameStatices.Play2DSound(ESoundID.Summon_Card_Move);
        RemoveUnitBGEffect();
        blurCamera = SetBlurCamera(BlurDepth, animObj_10Gachya);
        chosen.Object.SetActive(true);
        // Must be read before IsOpened is set. A first return still has to turn the card over by
        // Confirm; a card opened earlier takes the CloseCard path and skips that wait.
        var isFirstTime = !chosen.IsOpened;
        chosen.IsOpened = true;
        if (!isFirstTime)
            chosen.CloseCard();
        chosen.Spin();
        foreach (var (index, card) in Dealt.Index())
            card.Fly(RestingPlace(index), values.cardInTpDuration, values.cardInTpCurve);
        StartTask(nameof(Cor_PlayBonusOutroAnim));
        yield return Wait.Seconds(values.cardInTpDuration);
        CardSwapSound(chosen.Grade);
        if (isFirstTime)
        {
            chosen.Confirm(atOnce: true);
            if (chosen.Grade == TopGrade)
                StartTask(SpawnSelectEffect(chosen, 0));
            // The act stays Cards until the turn is over, so no press can interrupt it.
            while (chosen.IsTurning)
                yield return null;
        }
        act = Act.Choice;
        // With nine of ten open, the open-all button and the bar return; with ten of ten, the ways
        // out take their place.
        var areAllOpen = Array.TrueForAll(Dealt, card => card.IsOpened);
        allOpenBtn.Object.SetActive(!areAllOpen);
        tenSummonBlackBar.SetActive(!areAllOpen);
        if (areAllOpen)
            ShowWaysOut();
    }

    /// <summary>
    /// Grades 1 to 3 share one sound.
    /// </summary>
    static void CardSwapSound(int grade) =>
        UGameStatices.Play2DSound(
            grade switch
            {
                TopGrade => ESoundID.Summon_10_5_Star_Card,
                RareGrade => ESoundID.Summon_10_4_Star_Card,
                _ => ESoundID.Summon_10_3_Star_Card,
            }
        );

    public void OnBtnOpenAllCard()
    {
        if (act != Act.Choice)
            return;
        // Set before the coroutine starts, so neither a second press nor a click on a card gets
        // through while the cards turn.
        act = Act.Cards;
        allOpenBtn.Object.SetActive(false);
        tenSummonBlackBar.SetActive(false);
        StartTask(nameof(OpenAllCardAnimation));
    }

    /// <summary>
    /// Turns the closed cards over in place, 0.2 seconds apart, without the hero scene.
    /// </summary>
    IEnumerator OpenAllCardAnimation()
    {
        foreach (var card in Dealt.Where(card => !card.IsOpened))
        {
            card.IsOpened = true;
            card.HideRareEffects();
            card.Confirm();
            // A card of 5 stars with an actor delays the effect by that actor's own effectDelay;
            // the others get it without delay.
            StartTask(SpawnSelectEffect(card, card is { Grade: TopGrade, Actor: { } actor } ? actor.effectDelay : 0));
            CardSwapSound(card.Grade);
            // These heroes do not pass through ShowCaptions, which otherwise takes off the mark of
            // a new hero, so it is done here.
            Player.netPlayerData.DeleteNewUnit4Summon(card.Hero);
            yield return Wait.Seconds(CardInterval);
        }
        // A card of 5 stars trembles first; a click on it meanwhile would show its back again.
        while (Array.Exists(Dealt, card => card.IsTurning))
            yield return null;
        act = Act.Choice;
        ShowWaysOut();
    }
}
