/*
 * Stages what is seen when a monster's guard is hit, broken or holds. Lost points are collected in
 * currentRemainCount and counted down step by step by Cor_GuardCancel, while ShowBossBreakImg
 * waits for isDirection_GuardCancel to fall before it plays the break picture. A weak break cuts
 * that count short and runs InSlowMotion, which shows the word and the effect and holds
 * isDirection_WeakBreak meanwhile. Both flags are lowered by the coroutines themselves, or by
 * OnDisabled when these are cut off.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UQuorvinGameSpeed;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Stages all that happens around a monster's guard: the timer of its weak moment, lost points, the break, a resisted try.</summary>
public sealed class UIWeakBreakDirecter : BattleSingle<UIWeakBreakDirecter>
{
    public enum ETextType
    {
        None,
        GuardBreak,
        Miss,
        Resist,
    }

    /// <summary>The word belongs to no buff; only then it is shown.</summary>
    public const int NoBuffType = -1;

    const int BreakImage = 3405,
        FullBreakImage = 3429,
        MissImage = 3409;

    /// <summary>Above a monster's middle, in the units of the screen.</summary>
    internal const float WordHeight = 50,
        CounterHeight = 100;

    /// <summary>The boss's bar and half the counter; a boss that leaps would take it out of the picture.</summary>
    const float CounterBelowTop = 135;

    public SceneObject breakObject_Boss,
        breakObject_Elite;
    public ClipPlayer breakAni_Boss;
    public Sprite? weakBreakImg;
    public Label? fullBreakDamageRate;
    public SceneObject guardStackCountRoot;
    public Sprite guardStackCountImg;
    public SceneObject weakSpotTimerObject_Boss,
        weakSpotTimerObject_Elite;

    /// <summary>
    /// Timers are kept for reuse, and one is free again as soon as it is inactive. Bosses and
    /// elites have separate lists because their templates differ.
    /// </summary>
    readonly List<SceneObject> weakSpotTimerList_Boss = [],
        weakSpotTimerList_Elite = [];
    AMonsterPawn? targetMonsterPawn;
    ABossMonsterPawn? bossPawn;
    /// <summary>
    /// Points already lost but not yet taken off the bar. It never exceeds what is missing: with 7
    /// of 10 points left, 2 waiting and a blow of 4, it becomes 3, not 6.
    /// </summary>
    int currentRemainCount;

    /// <summary>
    /// While it is true a further weak break is ignored, and a resisted one shows only its effect.
    /// </summary>
    public bool isDirection_WeakBreak { get; private set; }
    public bool isDirection_GuardCancel { get; private set; }

    /// <summary>What the counter shows; it goes on over several blows.</summary>
    public int totalCount { get; private set; }

    /// <summary>Its steps end when it is hidden: nothing of them may stay on.</summary>
    public override void OnDisabled()
    {
        GuardCancelStop.Release();
        // The coroutines can't reach their own last lines any more. A flag left standing would
        // block each later weak break, or keep the break picture waiting.
        isDirection_WeakBreak = isDirection_GuardCancel = false;
        currentRemainCount = 0;
        guardStackCountRoot.Alive()?.SetActive(false);
        breakObject_Boss.Alive()?.SetActive(false);
        weakBreakImg.Alive()?.Object.SetActive(false);
    }

    // --- the weak moment ---

    public SceneObject ShowSkillSpotTimer(APawn inTarget, float time)
    {
        // Whatever is not a boss monster, including a pawn of another class, gets the elite timer.
        var isBoss = inTarget is AMonsterPawn { IsBossMonster: true };
        var pool = isBoss ? weakSpotTimerList_Boss : weakSpotTimerList_Elite;
        if (pool.Find(static used => !used.ActiveSelf) is not { } timer)
        {
            timer = UGameStatices.AddWidgetChild(Object, isBoss ? weakSpotTimerObject_Boss : weakSpotTimerObject_Elite, true);
            pool.Add(timer);
        }
        timer.SetActive(true);
        timer.Get<UISkillSpotTimer>()?.SetSpotTimerSlider(inTarget, time, isBoss);
        return timer;
    }

    // --- a boss loses points of its guard ---

    public void ShowGuardCancelDirection(ABossMonsterPawn inBoss, int inCount)
    {
        // Stored even if nothing is counted, since PlaceCounter and StopGuardCancelDirection work
        // on this boss.
        bossPawn = inBoss;
        if (inCount == 0 || !Object.ActiveInHierarchy)
            return;
        isDirection_GuardCancel = true;
        // A blow may be worth more than there are points, and the index of the maximum would fill the bar.
        currentRemainCount = Math.Min(currentRemainCount + inCount, inBoss.GuardStackMaxPoint - inBoss.CurrentGuardStackPoint);
        // The stop of the previous blow is given back before the restarted run asks for its own.
        // Points not yet counted survive the restart in currentRemainCount.
        GuardCancelStop.Release();
        RestartTask(nameof(Cor_GuardCancel), inBoss);
    }

    IEnumerator Cor_GuardCancel(ABossMonsterPawn boss)
    {
        yield return null;
        if (UGameplayInfo.instance is { gameplayRes.skillGuardCancelShakePrefab: { } shake } battle)
            battle.localCamera?.CameraShakeMod.AddCameraShake(shake, 1);
        yield return GuardCancelStop.Play(boss);
        // The pace is chosen once from all waiting points; a new blow restarts the coroutine and
        // so chooses it anew.
        var step = GuardCancelStop.Step(currentRemainCount);
        guardStackCountRoot.SetActive(true);
        PlaceCounter();
        // The boss's points are already lowered, so the bar is led down to them: with 4 points now
        // and 3 waiting it shows 6, 5, 4, while the counter goes up by one each time. It ends
        // early if the boss dies or is gone.
        while (currentRemainCount > 0 && boss.Lives() && !boss.IsDeath)
        {
            currentRemainCount--;
            boss.bossHud?.SetGuardImgCount(boss.CurrentGuardStackPoint + currentRemainCount);
            UGameStatices.SetStackCountImg(++totalCount, guardStackCountImg);
            UGameStatices.ReplayTweeners(guardStackCountImg);
            yield return step;
        }
        EndGuardCancel();
    }

    /// <summary>
    /// Skips the rest of the count. The coroutine is stopped first, so that no late step overwrites
    /// the bar, which then jumps to the boss's present points unless the guard is full.
    /// </summary>
    void StopGuardCancelDirection()
    {
        StopTask(nameof(Cor_GuardCancel));
        if (bossPawn.Lives() && bossPawn.CurrentGuardStackPoint < bossPawn.GuardStackMaxPoint)
            bossPawn.bossHud?.SetGuardImgCount(bossPawn.CurrentGuardStackPoint);
        EndGuardCancel();
    }

    /// <summary>
    /// Lowering the flag lets a waiting Cor_BossBreakAnimation go on. totalCount is left alone, so
    /// that the next blow continues the number.
    /// </summary>
    void EndGuardCancel()
    {
        GuardCancelStop.Release();
        currentRemainCount = 0;
        guardStackCountRoot.SetActive(false);
        isDirection_GuardCancel = false;
    }

    /// <summary>Keeps the counter over the staggering boss; it shows no time.</summary>
    public void UpdateGuardCancelTimer(float inTime, float inMaxTime) => PlaceCounter();

    void PlaceCounter()
    {
        if (!bossPawn.Lives())
            return;
        var counter = guardStackCountRoot.Transform;
        counter.PlaceOver(bossPawn.BodyCenter, up: CounterHeight);
        var place = counter.LocalPosition;
        // The height is capped after placing. On a screen 1080 high the limit is 540 - 135 = 405:
        // a Y of 600 becomes 405, one of 300 stays.
        counter.LocalPosition = place with { Y = Math.Min(place.Y, Graphics.Height / 2f - CounterBelowTop) };
    }

    /// <summary>
    /// Ends the series of blows: the next one counts from 1 again.
    /// </summary>
    public void DiableGuardCancelTimer()
    {
        totalCount = 0;
        guardStackCountRoot.SetActive(false);
        isDirection_GuardCancel = false;
    }

    public void DiableGuardCancelTimer_Delay() => StartTask(nameof(Cor_DisableStackObj));

    IEnumerator Cor_DisableStackObj()
    {
        yield return Wait.Seconds(GuardCancelStop.GUARD_CANCEL_DELAY_TIME);
        DiableGuardCancelTimer();
    }

    // --- a boss is broken, or resists ---

    public void ShowWeakBreakDirection(AMonsterPawn inMonster, APawn? inRemote)
    {
        if (isDirection_WeakBreak || UGameplayInfo.instance?.gameplayRes is not { } res)
            return;
        // Comes before the slow motion, so that the bar is right and the counter gone when the
        // word appears.
        StopGuardCancelDirection();
        UGameStatices.Play2DSound(res.skillWeakBreakSoundFXClip);
        StartTask(InSlowMotion(inMonster, ETextType.GuardBreak, res.skillBossWeakBreakFXPrefab));
    }

    public void ShowResistWeakBreakDirection(AMonsterPawn inMonster, APawn? inRemote, bool isSkillNotifyImmune)
    {
        if (UGameplayInfo.instance?.gameplayRes is not { } res)
            return;
        // A slow motion is already running, so neither a second one nor a new word is started over
        // it.
        if (isDirection_WeakBreak)
            ShowEffect(
                inMonster,
                isSkillNotifyImmune ? res.skillResistWeakBreakByNotifyFXPrefab : res.skillResistWeakBreakFXPrefab
            );
        else if (isSkillNotifyImmune)
            StartTask(InSlowMotion(inMonster, ETextType.Miss, res.skillBossResistWeakBreakByNotifyFXPrefab));
        else
            StartTask(InSlowMotion(inMonster, ETextType.Resist, res.skillBossResistWeakBreakFXPrefab));
    }

    /// <summary>
    /// Slow world and raised flag last equally long, both taken from skillWeakShowEffectTime.
    /// Without a battle it ends before the flag is raised.
    /// </summary>
    IEnumerator InSlowMotion(AMonsterPawn monster, ETextType word, SceneObject? effect)
    {
        if (UGameplayInfo.instance is not { } battle)
            yield break;
        isDirection_WeakBreak = true;
        var seconds = battle.gameplayRes.skillWeakShowEffectTime;
        battle.SetRemainingWorldSpeed(seconds, EPriorityType.ChainSkill_NotifySlow);
        ShowBreakTypeTextImg(monster, NoBuffType, word);
        ShowEffect(monster, effect);
        yield return Wait.Seconds(seconds);
        isDirection_WeakBreak = false;
    }

    static void ShowEffect(APawn monster, SceneObject? effect)
    {
        if (UGameplayInfo.instance is { } battle)
            battle.ShowUnitEffect(monster, effect, battle.gameplayRes.skillWeakBreakEffectBoneName);
    }

    public void ShowBossBreakImg(ABossMonsterPawn inBoss, int inCount)
    {
        if (breakAni_Boss.IsPlaying())
            return;
        // Has to come before the coroutine, because it raises the flag that the coroutine waits
        // for. With a count of 0 it raises nothing, and the picture need not wait unless an
        // earlier count is still running.
        ShowGuardCancelDirection(inBoss, inCount);
        StartTask(nameof(Cor_BossBreakAnimation));
    }

    IEnumerator Cor_BossBreakAnimation()
    {
        while (isDirection_GuardCancel)
            yield return null;
        // The counter is cleared even if a chain skill then keeps the break picture away.
        DiableGuardCancelTimer();
        if (!IsShowBreakImageAnimation())
            yield break;
        breakObject_Boss.SetActive(true);
        breakAni_Boss.Play();
        while (breakAni_Boss.IsPlaying())
            yield return null;
        breakObject_Boss.SetActive(false);
    }

    /// <summary>A chain skill's own picture goes before it.</summary>
    public bool IsShowBreakImageAnimation() =>
        UGameplayInfo.instance is not { isTagChainSkill: true, gameplayHUD: { } hud }
        || hud.IsPlayChainAnimation && !hud.IsPlayingChainSkillAnimation;

    /// <summary>
    /// The monster's own status bar counts the lost points here, and each break gets a new copy of
    /// the picture, so several elites can be broken at once.
    /// </summary>
    public void ShowEliteBreakImg(APawn inPawn, int inCount)
    {
        (inPawn as AMonsterPawn)?.MonsterStatusBar?.ShowGuardCancelDirection(inCount);
        if (Object.ActiveInHierarchy)
            UGameStatices.AddWidgetChild(Object, breakObject_Elite).Get<UIBreakSpotTimer>()?.SetBreakSpotTimer(inPawn);
    }

    // --- the word over the monster ---

    public void ShowBreakTypeTextImg(AMonsterPawn inMonster, int inBuffType, ETextType inTexType)
    {
        if (inBuffType != NoBuffType)
            return;
        targetMonsterPawn = inMonster;
        var isBreak = inTexType == ETextType.GuardBreak;
        var surplus = isBreak ? inMonster.StackOverBreakCount : 0;
        ShowDamageRate(surplus);
        var res = UGameplayInfo.instance?.gameplayRes;
        // None has no motion: no word is drawn, and with a duration of 0 the coroutine hides the
        // old one at once. Miss and Resist share both motion and image.
        var motion =
            inTexType == ETextType.None ? null
            : isBreak ? res?.breakImgOption
            : res?.resistImgOption;
        // The full picture is for a break with surplus points, and for elites and gimmicks even
        // without any. A boss with a surplus of 0 gets the plain one.
        var image =
            !isBreak ? MissImage
            : surplus != 0 || inMonster.IsEliteOrGimmick ? FullBreakImage
            : BreakImage;
        if (weakBreakImg == null)
            return;
        if (motion != null)
            ShowWord(weakBreakImg, image, motion);
        // Restarted, so that the time of an earlier word can't hide this one too soon.
        RestartTask(nameof(Cor_ShowBreakTypeTextDirection), motion?.duration ?? 0);
    }

    void ShowDamageRate(int surplus)
    {
        fullBreakDamageRate?.Object.SetActive(surplus != 0);
        if (surplus == 0)
            return;
        // A surplus above 4 is worth no more than 4.
        var rate = Tables.GetClientDataToFloat(EClientGameDataID.GUARDBREAK_Over_Stack_Damage1 + Math.Clamp(surplus, 1, 4));
        // The table holds only the extra share: 0.5 is shown as "x1.5", with a point in every
        // language.
        fullBreakDamageRate?.Text = "x" + (rate + 1).ToString(CultureInfo.InvariantCulture);
    }

    static void ShowWord(Sprite word, int image, UIBattleTextHUD_Options_Buff motion)
    {
        if (Tables.GetGameImgTable(image) is { } row)
        {
            row.SettingSpriteImg(word);
            word.Object.SetActive(true);
            word.MakePixelPerfect();
        }
        // The start values are set by hand, since the sprite is reused and would still have the
        // alpha and scale in which the last word ended.
        word.Alpha = motion.alpha_From;
        TweenAlpha.Begin(word.Object, motion.duration, motion.alpha_To).Curve = motion.alphaCurve;
        word.Transform.LocalScale = new Vector3(motion.scale_From);
        TweenScale.Begin(word.Object, motion.duration, new Vector3(motion.scale_To)).Curve = motion.scaleCurve;
    }

    IEnumerator Cor_ShowBreakTypeTextDirection(float duration)
    {
        // Placed anew in each frame because the monster may move. If it is gone before the time is
        // up, the loop ends and the word is hidden early.
        for (var left = duration; left > 0 && targetMonsterPawn.Lives(); left -= (float)Clock.Delta)
        {
            weakBreakImg?.Transform.PlaceOver(targetMonsterPawn.BodyCenter, up: WordHeight);
            yield return null;
        }
        weakBreakImg?.Object.SetActive(false);
    }
}
