/*
 * Makes build-up attempts on one item and shows how each went. BuildUpCircleAnimation checks and
 * sends an attempt, ResponseBuildUpSuccess logs the answer, and PlayResult plays the gauge, puts
 * the new record into the slot and, in a series, calls BuildUpCircleAnimation again.
 * isBuildUpAnimationRun blocks a second attempt from sending until the result has played, while
 * isRunAutoBuildUp and autoBuildUpStep say whether the series goes on and how far. AutoBuildUpCtrl
 * picks that level and hands it to StartAutoBuildUp, which needs the build-up popup to be open.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Client.Growth;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Orbs.Popup.MainCtrl;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Orbs.Popup;

/// <summary>Raises an item by a level for gold, if luck allows: once, or again and again up to a chosen level.</summary>
public sealed class BuildUpCtrl : ItemPopup, ITakesAnswer<EnchantOrbRes>
{
    const string FailClip = "UI_Animation_OrbUpgrade_Gage(Fail)";
    /// <summary>
    /// In seconds. The new level shows 0.45 after the gauge clip began, and the option effects
    /// follow 0.1 later, at about 0.55.
    /// </summary>
    const float ResultDelay = 0.45f,
        OptionDelay = 0.1f,
        BonusCountTime = 0.7f;

    /// <summary>
    /// PlayResult draws one at random, so both clips stand for a success, whatever their names say.
    /// </summary>
    static readonly string[] successClips =
    [
        "UI_Animation_OrbUpgrade_Gage(Success)",
        "UI_Animation_OrbUpgrade_Gage(Interruption)",
    ];

    public Label titleLabel,
        nextPointLabel,
        increaseLabel,
        goldLabel,
        upgradeRateLabel,
        failPointLabel,
        autoBuildUpLabel;
    public GrowthPrice price;
    public SceneObject disableAutoObj;
    public Button buildUpBtn;
    public Sprite circleGauge;
    public ClipPlayer circleAnimation;
    public SceneObject effectRoot,
        preSuccessEffect,
        preFailEffect,
        preSmokeEffect;

    /// <summary>What shows below the top level, and what at it.</summary>
    public SceneObject[] upgradeRoots,
        maxLevelRoots;

    /// <summary>Shows until an option has got better.</summary>
    public SceneObject noUpgradedOptionRoot;
    public Label[] optionTitleLabels;
    /// <summary>
    /// Indexed by the option's place in Record.Option, so both arrays must keep the order of the
    /// options and have an entry for each place.
    /// </summary>
    public ClipPlayer[] bonusActiveEffects,
        upgradedBonusActiveEffects;
    public string bonusActiveEffectName = "UI_Animation_ItemBonus (Interaction)",
        upgradedBonusActiveEffectName = "UI_Animation_ItemBonus (Interaction_01)";

    /// <summary>The level at which the series ends.</summary>
    int autoBuildUpStep;
    /// <summary>
    /// Cleared while the player is asked about stopping, though autoBuildUpStep then stays, so that
    /// the series can go on.
    /// </summary>
    bool isRunAutoBuildUp;

    /// <summary>From the request to the end of its result. Meanwhile nothing else is sent, and the popup stays open.</summary>
    bool isBuildUpAnimationRun;
    /// <summary>
    /// The chance with its bonus as ShowRate last worked it out. It must be logged before the
    /// redraw after an answer, which overwrites it with the chance of the next attempt.
    /// </summary>
    string logEnchantRate = "";
    DateTime openedOn;
    SceneObject? smokeEffect,
        resultEffect;
    /// <summary>
    /// Kept so that ShowRate can stop an old count before it starts another on the same label.
    /// </summary>
    TaskHandle? bonusCount;

    public static bool HasOrbPrefixMaxEnchant(_ORB_INFO orb) => GetIndexOrbPrefixMaxEnchant(orb) >= 0;

    /// <summary>
    /// The first such option, or -1 if there is none.
    /// </summary>
    public static int GetIndexOrbPrefixMaxEnchant(_ORB_INFO orb) =>
        Array.FindIndex(orb.Option, UGameStatices.IsOrbPrefixMaxEnchant);

    /// <summary>
    /// Counts up to the first 0: options 12, 7, 0, 0 give index 1, and an item without options
    /// gives -1.
    /// </summary>
    public static int GetLastOptionIndex(_ORB_INFO orb) => orb.Option.TakeWhile(option => option != 0).Count() - 1;

    protected override void Show()
    {
        openedOn = DailyEvents.ServerDay;
        titleLabel.Text = Gear.Text(TextKey.Orb_BuildUp, TextKey.Emblem_BuildUp);
        circleGauge.FillAmount = 0;
        Replace(ref smokeEffect, preSmokeEffect);
        ShowLevel();
        ShowAutoLabel();
    }

    void ShowLevel()
    {
        foreach (var root in upgradeRoots)
            root.SetActive(!item.IsMaxBuildUp());
        foreach (var root in maxLevelRoots)
            root.SetActive(item.IsMaxBuildUp());
        // Compares the points one level up with those of now. 120 after 100 shows "+120" and
        // "(+20)", in the item's own number format; without a gain the second label stays empty.
        var next = item.GetAttributePoint(Record.EnchantGrade + 1);
        var increase = next - item.GetAttributePoint();
        nextPointLabel.Text = Palette.Gain.Paint($"+{item.GetAttributePointString(next)}");
        increaseLabel.Text = increase > 0 ? Palette.Gain.Paint($"(+{item.GetAttributePointString(increase)})") : "";
        foreach (var (label, option) in optionTitleLabels.Zip(Record.Option))
            label.Text = UGameStatices.IsOrbPrefixMaxEnchant(option)
                ? Palette.BrassLight.Paint(Tables.GetGameStringTableText(TextKey.Upgraded_Bonus_Option))
                : Tables.GetGameStringTableText(TextKey.Orb_BuildUp_HaveNext);
        noUpgradedOptionRoot.SetActive(!HasOrbPrefixMaxEnchant(Record));
        ShowGold();
        ShowRate();
    }

    void ShowGold()
    {
        goldLabel.Text = $"{Gear.Gold:N0}";
        if (item.IsMaxBuildUp())
            price.ShowNone("-       ");
        else
            price.Show(item.GetBuildUpInfo()?.cost ?? 0);
        // Asked only after the price was shown anew above, so that it goes by the present cost.
        disableAutoObj.SetActive(item.IsMaxBuildUp() || !price.IsAffordable);
    }

    void ShowRate()
    {
        // Stopped before the labels are emptied, or a running count would write the old rate back
        // into them.
        bonusCount?.Stop();
        upgradeRateLabel.Text = "";
        failPointLabel.Text = "";
        if (item.GetBuildUpInfo() is not { } step)
            return;
        var boost = Player.GetWorldEventValueAmount(eWorldEvent.INCREASE_RATE_ORB_POWERUP);
        // Chances are fractions, shown as percent: 0.3 with a bonus of 0.05 reads "30% (+0%)", the
        // bonus then counts up to 5, and the log gets "35".
        var rate = 100 * OrbRules.EnchantChance(step, boost);
        var bonus = 100 * OrbRules.BonusChance(Record);
        upgradeRateLabel.Color = boost > 0 ? Palette.Gain : Palette.Parchment;
        // Stored in hundredths of a percent: 250 shows as "+2.5%".
        failPointLabel.Text = $"+{step.compensation_ratio / 100f}%";
        logEnchantRate = $"{rate + bonus:0.##}";
        WriteRate("0");
        bonusCount = StartTask(UpdateNumberingFromFloatToString((float)bonus, 0, BonusCountTime, WriteRate));

        void WriteRate(string counted) => upgradeRateLabel.Text = $"{rate:0.##}% {Palette.Gain.Paint($"(+{counted}%)")}";
    }

    void ShowAutoLabel() =>
        autoBuildUpLabel.Text = Tables.GetGameStringTableText(
            isRunAutoBuildUp ? TextKey.Stop_Auto_Build_Up : TextKey.Auto_Build_Up
        );

    /// <summary>
    /// Redraws the gold and the price alone; ShowLevel would also start the count of the bonus
    /// again.
    /// </summary>
    public override void ReDrawRunningPlayerResource()
    {
        if (IsActivePopup())
            ShowGold();
    }

    public void OnBtnAutoBuildUp()
    {
        if (item.IsMaxBuildUp())
            UISystemDialog.ShowSlideMessage(TextKey.Orb_BuildUp_Max);
        else if (isRunAutoBuildUp)
        {
            // Holds the series while the question is open: an attempt under way still plays out,
            // but PlayResult starts no other. Cancel resumes towards the same level.
            isRunAutoBuildUp = false;
            UISystemDialog.ShowPopupDialog_Two(
                TextKey.Stop_Auto_Build_Up,
                TextKey.Do_You_Want_Stop_Auto_Build_Up,
                TextKey.Confirm,
                TextKey.Cancel,
                StopAutoBuildUp,
                ContinueAutoBuildUp
            );
        }
        else
            router.OpenWindow(POPUP_TYPE.AutoBuildUp, item);
    }

    /// <summary>
    /// The level has to be set first, because the attempt compares it with the item's level at
    /// once.
    /// </summary>
    public void StartAutoBuildUp(int inStep)
    {
        autoBuildUpStep = inStep;
        ContinueAutoBuildUp();
    }

    /// <summary>
    /// Calls nothing back: an attempt already sent still gets its answer and shows its result.
    /// </summary>
    public void StopAutoBuildUp()
    {
        autoBuildUpStep = 0;
        isRunAutoBuildUp = false;
        ShowAutoLabel();
    }

    /// <summary>
    /// During an attempt the call below returns at once, and setting the flag is enough: PlayResult
    /// sees it at the end and goes on.
    /// </summary>
    public void ContinueAutoBuildUp()
    {
        if (!IsActivePopup())
            return;
        isRunAutoBuildUp = true;
        ShowAutoLabel();
        BuildUpCircleAnimation();
    }

    /// <summary>One attempt.</summary>
    public void BuildUpCircleAnimation()
    {
        if (isBuildUpAnimationRun || item.GetBuildUpInfo() == null || DailyEvents.CloseOutdated(this, openedOn))
            return;
        // Brings the price up to date before IsAffordable is asked below.
        ShowGold();
        // The order decides how a series ends: at the top level with a message, at the chosen
        // level without one (level 6 of 6), and short of gold with the offer to get more.
        if (item.IsMaxBuildUp())
        {
            StopAutoBuildUp();
            UISystemDialog.ShowSlideMessage(TextKey.Orb_BuildUp_Max);
        }
        else if (isRunAutoBuildUp && Record.EnchantGrade >= autoBuildUpStep)
            StopAutoBuildUp();
        else if (!price.IsAffordable)
        {
            StopAutoBuildUp();
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideGoldCharge);
        }
        else
        {
            // Set before sending, so that another press already finds it.
            SetBusy(true);
            // Taken before the answer comes, for the log to compare.
            logOldGold = Gear.Gold;
            // The last argument reads isRunAutoBuildUp when it is called, not when the request is
            // made, so a series stopped meanwhile counts as stopped.
            UGameProtocol.instance.Req_EnchantOrbReq(
                answer => ResponseBuildUpSuccess((EnchantOrbRes)answer),
                ResponseBuildUpFail,
                Record.OrbNo,
                () => isRunAutoBuildUp
            );
        }
    }

    /// <summary>
    /// Leads to the same handler as the callback of the request.
    /// </summary>
    void ITakesAnswer<EnchantOrbRes>.Take(EnchantOrbRes answer) => ResponseBuildUpSuccess(answer);

    /// <summary>The server has answered; the attempt itself may have missed.</summary>
    public void ResponseBuildUpSuccess(EnchantOrbRes answer)
    {
        // Logged first, while Record still holds the item as it was, and even if the popup has
        // closed meanwhile.
        OrbLog.Enchanted(Record, answer, logEnchantRate, logOldGold);
        if (IsActivePopup())
            StartTask(PlayResult(answer));
    }

    /// <summary>
    /// The request itself failed, which is not a miss. The series ends instead of trying again, and
    /// the popup can be used and closed.
    /// </summary>
    public void ResponseBuildUpFail()
    {
        StopAutoBuildUp();
        SetBusy(false);
    }

    IEnumerator PlayResult(EnchantOrbRes answer)
    {
        var clip = answer.isSuccess ? successClips[Random.Shared.Next(successClips.Length)] : FailClip;
        UGameStatices.Play2DSound(answer.isSuccess ? ESoundID.UI_Orb_Enhance_Success : ESoundID.UI_Orb_Enhance_Fail);
        circleAnimation.Replay(clip);
        yield return Wait.Seconds(ResultDelay);

        // Kept for FlashOptions, since Record reads the slot that the next line fills.
        var before = Record;
        item.MakeSlot(answer.enchantOrb);
        ShowLevel();
        Replace(ref resultEffect, answer.isSuccess ? preSuccessEffect : preFailEffect);
        // From here GetBuildUpInfo answers for the new record, so the fail banner names what the
        // next attempt goes by.
        if (answer.isSuccess)
        {
            router.OpenWindow(POPUP_TYPE.UpgradeSuccess);
            StartTask(FlashOptions(before, answer.enchantOrb));
            router.screen.TutorialCheck();
        }
        else
            router.OpenWindow(POPUP_TYPE.UpgradeFail, item.GetBuildUpInfo()?.compensation_ratio ?? 0);
        while (circleAnimation.IsPlaying(clip))
            yield return null;
        circleGauge.FillAmount = 0;
        // Must come before the next attempt, which would return at once while the popup is busy.
        SetBusy(false);
        if (isRunAutoBuildUp)
            BuildUpCircleAnimation();
    }

    IEnumerator FlashOptions(_ORB_INFO before, _ORB_INFO after)
    {
        yield return Wait.Seconds(OptionDelay);
        // A new option moves the last index: 12, 0, 0 becoming 12, 7, 0 takes it from 0 to 1, and
        // effect 1 plays.
        if (GetLastOptionIndex(after) != GetLastOptionIndex(before))
            bonusActiveEffects[GetLastOptionIndex(after)].Replay(bonusActiveEffectName);
        // Plays just when the item gets its first raised option, not at later levels.
        if (HasOrbPrefixMaxEnchant(after) && !HasOrbPrefixMaxEnchant(before))
            upgradedBonusActiveEffects[GetIndexOrbPrefixMaxEnchant(after)].Replay(upgradedBonusActiveEffectName);
    }

    void SetBusy(bool isBusy)
    {
        isBuildUpAnimationRun = isBusy;
        buildUpBtn.IsEnabled = !isBusy;
    }

    /// <summary>
    /// Takes the field by reference, so that the old effect is destroyed and the new one kept in
    /// one step. Reset passes no template, to be rid of the old one.
    /// </summary>
    void Replace(ref SceneObject? effect, SceneObject? template)
    {
        if (effect.Lives())
            World.Destroy(effect);
        effect = UGameStatices.SpawnAttachEffect(template, effectRoot, "", Vector3.Zero, Quaternion.Identity, Vector3.One);
        effect?.SetLayerBelow(effectRoot.Layer);
    }

    /// <summary>
    /// Refuses during an attempt, so that its result can still be shown here.
    /// </summary>
    public override void CloseWindow()
    {
        if (isBuildUpAnimationRun)
            return;
        Reset();
        ReturnToItem();
    }

    public override void OnDisabled()
    {
        Reset();
        base.OnDisabled();
    }

    /// <summary>
    /// An answer that comes after closing starts no PlayResult, so the busy flag is cleared here;
    /// otherwise the next opening could send nothing. The auto label is left to Show.
    /// </summary>
    void Reset()
    {
        foreach (var flash in bonusActiveEffects.Concat(upgradedBonusActiveEffects))
            flash.Object.SetActive(false);
        Replace(ref smokeEffect, null);
        Replace(ref resultEffect, null);
        autoBuildUpStep = 0;
        isRunAutoBuildUp = false;
        SetBusy(false);
    }
}

/// <summary>Asks up to which level a series of build-ups shall go.</summary>
public sealed class AutoBuildUpCtrl : ItemPopup
{
    const int LevelsPerStep = 3;

    /// <summary>
    /// In rising order, since the index gives the level: the third toggle means 3 * (2 + 1) = 9.
    /// With none on, FindIndex gives -1 and the level is 0.
    /// </summary>
    public Toggle[] stepToggles;
    public Button startBtn;

    protected override void Show() => ShowChoice();

    /// <summary>Without a level there is nothing to start.</summary>
    public void ShowChoice() => startBtn.IsEnabled = GetSelectedStep() > 0;

    /// <summary>0 while none is chosen.</summary>
    public int GetSelectedStep() => LevelsPerStep * (Array.FindIndex(stepToggles, toggle => toggle.Value) + 1);

    public void OnBtnConfirm()
    {
        var step = GetSelectedStep();
        if (step == 0)
            return;
        // An item at level 4 can't go for 3 but can for 6. The popup stays open for another
        // choice.
        if (step <= Record.EnchantGrade)
        {
            UISystemDialog.ShowSlideMessage(TextKey.Selected_Step_Is_Already_Done_So_Select_The_Higher_Step);
            return;
        }
        // First, because the series may open another popup at once.
        CloseWindow();
        router.buildUpCtrl.StartAutoBuildUp(step);
    }
}
