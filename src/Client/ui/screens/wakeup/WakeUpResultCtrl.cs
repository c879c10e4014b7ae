/*
 * Shows what an awakening step has brought a hero. OpenWindow takes the hero from the player's
 * data, resets the window, fills it and starts Cor_ResultAnimation, which leads from the flying
 * materials either to the cinematic or on to stars and gains. The layout is chosen beforehand:
 * SetActiveSubRoot turns on statRoot or emblemRoot, and the animation reads statRoot's and
 * emblemRoot's active state to decide what to play and which buttons to offer. Until the animation
 * has ended, enableClose is false and CloseWindow merely counts a skip; afterwards Finish tidies
 * up and closes.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Client.Preview;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.WakeUp;

/// <summary>
/// The outcome of a step: the materials fly into the hero, the stars light, and the gains count up or the new emblem places are
/// shown. A new look is presented by the cinematic first.
/// </summary>
public sealed class WakeUpResultCtrl : UIPopupCtrl
{
    const int EmblemsInPair = 2;
    const float ValueTime = 0.3f,
        GainTime = 0.7f; // seconds

    public UnitInfoCtrl unitInfoCtrl;
    public SceneObject disableClickObj,
        combineEffectRoot,
        resultEffectRoot,
        preCombineEffect,
        preResultEffect,
        statRoot,
        emblemRoot;
    public SceneObject[] emblemSlotRoot;
    public ClipPlayer combineAnimation;
    public WakeUpStars stars;
    public Label levelLabel,
        emblemDescLabel;

    /// <summary>Health, attack, defence, critical rate.</summary>
    public Label[] valueLabels,
        plusLabels,
        bracketLabels;

    /// <summary>The first goes with the values, the second with the emblems.</summary>
    public Button[] confirmBtn;
    public Button goToEmblemBtn,
        skipBtn;

    /// <summary>The hero after and before the step.</summary>
    public UICharacterStatInform unitInform,
        targetUnitInform;
    public UUnitInformationPreviewUnit figure;

    /// <summary>
    /// The hero as the step left them, and a preview of the same hero one grade lower. CountValues
    /// shows the difference between the two.
    /// </summary>
    UNetworkUnitData unitData = new(),
        compareUnitData = new();
    int skipCount,
        materialCount;
    bool isSkipCombineAnimation,
        isSkipCheckLookChange,
        enableClose;
    SceneObject? resultEffect;

    CommonTopMenuCtrl? TopBar => GetUIBaseChildComponent<CommonTopMenuCtrl>();

    /// <summary>
    /// Hides and empties what a former step may have left. SetActiveSubRoot only switches things
    /// on, so it has to run after this.
    /// </summary>
    public void Init()
    {
        statRoot.SetActive(false);
        emblemRoot.SetActive(false);
        stars.Clear();
        foreach (var mark in emblemSlotRoot)
            mark.SetActive(false);
        foreach (var label in valueLabels.Concat(plusLabels).Append(levelLabel).Append(emblemDescLabel))
        {
            label.Text = "";
            label.Color = Palette.Parchment;
        }
        foreach (var bracket in bracketLabels)
            bracket.Object.SetActive(false);
        unitInform.InitInform();
        targetUnitInform.InitInform();
        foreach (var button in confirmBtn.Append(goToEmblemBtn))
            button.Object.SetActive(false);
        skipBtn.Object.SetActive(true);
    }

    /// <summary>
    /// With isSkipCheckLook the result is shown here even for a new look; without it such a hero is
    /// sent to the cinematic whenever the window opens. If the player's data doesn't hold the hero,
    /// nothing changes.
    /// </summary>
    public void OpenWindow(long inUnitNo, bool isSkipCombineAnim, bool isSkipCheckLook)
    {
        if (Player.netPlayerData.FindUnitData(inUnitNo) is not { } hero)
            return;
        unitData = hero;
        skipCount = 0;
        isSkipCombineAnimation = isSkipCombineAnim;
        isSkipCheckLookChange = isSkipCheckLook;
        // Open from the start, so that the back key can't leave the screen while the materials fly.
        SetActivePopupID();
        Init();
        SetUnitData();
        CalculateMaterialCount();
        SetActiveSubRoot();
        // An effect from an earlier opening would otherwise stay beside the new one.
        World.Destroy(resultEffect);
        resultEffect = AddTemplateChild(resultEffectRoot, preResultEffect, Vector3.Zero);
        RestartTask(nameof(Cor_ResultAnimation));
    }

    /// <summary>
    /// The order has to match valueLabels, plusLabels and bracketLabels, which are paired with
    /// these values by index.
    /// </summary>
    static HeroValue[] ValuesOf(UNetworkUnitData hero)
    {
        var values = HeroValues.Of(hero);
        return [values.Health, values.Attack, values.Defence, values.Critical];
    }

    public void SetUnitData()
    {
        if (unitData.LastStep is not { } step)
            return;
        // After a change of look the hero stands in another table row, so the state before the
        // step is built from the form that isn't awakened yet. A hero now at grade 4 is compared
        // with the same hero at grade 3.
        var before = IsLookChange() ? WakeUpRules.Form(Tables, unitData.unitTableID, awakened: false) : unitData.unitTableID;
        compareUnitData = unitData.Preview(ultimate: unitData.ultimateGrade - 1, tableID: before);
        levelLabel.Text = $"{unitData.unitLevel}";
        // The labels begin with the old totals; CountValues raises them to the new ones.
        foreach (var (label, value) in valueLabels.Zip(ValuesOf(compareUnitData)))
            label.Text = $"{value}";
        unitInform.SetCharacterStatByData(unitData);
        targetUnitInform.SetCharacterStatByData(compareUnitData);
        emblemDescLabel.Text = Tables.GetGameStringTableText(step.ui_string);
    }

    public void CalculateMaterialCount() => materialCount = unitData.LastStep is { } step ? WakeUpRules.Materials(step).Count : 0;

    /// <summary>A step's row names the last pair of emblem places that is open by then.</summary>
    public void SetActiveSubRoot()
    {
        if (unitData.LastStep is not { slot_open: var pair })
            return;
        // Emblem places are shown when this step opened a new pair: pair 2 after a step with pair
        // 1 marks places 2 and 3, since 2 / 2 + 1 and 3 / 2 + 1 both give 2. With 0, or the same
        // pair as before, the values are shown instead.
        var earlier = unitData.Step(unitData.ultimateGrade - 1);
        if (pair == 0 || pair == earlier?.slot_open)
            statRoot.SetActive(true);
        else if (earlier != null)
        {
            foreach (var (place, mark) in emblemSlotRoot.Index())
                mark.SetActive(place / EmblemsInPair + 1 == pair);
            emblemRoot.SetActive(true);
        }
    }

    public bool IsLookChange() => unitData.ChangedLook;

    IEnumerator Cor_ResultAnimation()
    {
        if (!isSkipCombineAnimation)
            yield return Combine();
        // The scene changes here, so the result is never opened and enableClose stays false.
        if (!isSkipCheckLookChange && IsLookChange())
        {
            GoToUltimateCinematic();
            yield break;
        }
        Open();
        figure.LoadLobbyUnitActor(
            unitData.unitTableID,
            UGameStatices.GetUnitVisualTableID(unitData),
            () => figure.PlayeAnimation(UUnitInformationPreviewUnit.Emotion)
        );
        UGameStatices.Play2DSound(ESoundID.UnitWakeUp);
        yield return Wait.Seconds(0.6);
        stars.Light(unitData.ultimateGrade);
        yield return WakeUpStars.Chime(unitData.ultimateGrade);
        var showsValues = statRoot.ActiveSelf;
        if (showsValues)
            yield return CountValues();
        else if (emblemRoot.ActiveSelf)
            UGameStatices.Play2DSound(ESoundID.UI_Awaken_Slot_01_Unlock);
        yield return Wait.Seconds(0.25);

        // Nothing is left to hurry, so the skip button gives way to the buttons of the visible
        // layout. Closing is allowed last, once they are in place.
        skipBtn.Object.SetActive(false);
        confirmBtn[showsValues ? 0 : 1].Object.SetActive(true);
        goToEmblemBtn.Object.SetActive(!showsValues);
        TutorialCheck();
        enableClose = true;
    }

    /// <summary>
    /// The number of materials picks the clip and the count of effects: three play New_03 and take
    /// 0.8 + 3 × 0.15 = 1.25 seconds. Clicks are blocked meanwhile; OnDisabled lifts the block as
    /// well, in case the window goes before the end.
    /// </summary>
    IEnumerator Combine()
    {
        disableClickObj.SetActive(true);
        UGameStatices.Play2DSound(ESoundID.UnitEnhance);
        combineAnimation.Play($"UI_Animation_Ultimate(New_0{materialCount})");
        yield return Wait.Seconds(0.8);
        for (var i = 0; i < materialCount; i++)
        {
            AddTemplateChild(combineEffectRoot, preCombineEffect, Vector3.Zero);
            yield return Wait.Seconds(0.15);
        }
        disableClickObj.SetActive(false);
    }

    /// <summary>
    /// First the totals climb side by side, then the gains appear one after another. Health that
    /// rises from 1200 to 1350 counts up to 1350 in 0.3 seconds, and later a gain of 150 counts up
    /// from 0 in its own label.
    /// </summary>
    IEnumerator CountValues()
    {
        var was = ValuesOf(compareUnitData);
        var now = ValuesOf(unitData);
        for (var i = 0; i < now.Length; i++)
        {
            if (now[i].Total > was[i].Total)
                valueLabels[i].Color = Palette.Gain;
            Count(valueLabels[i], "", was[i].Total, now[i], ValueTime);
        }
        // Count starts a task and returns at once, so this pause covers the counting and leaves
        // 0.2 seconds to read the totals.
        yield return Wait.Seconds(ValueTime + 0.2);

        for (var i = 0; i < now.Length; i++)
        {
            var gain = new HeroValue(now[i].Total - was[i].Total, 0, now[i].IsPercent);
            // A value that hasn't grown keeps its empty plus label and hidden brackets, as Init
            // left them.
            if (gain.Total <= 0)
                continue;
            plusLabels[i].Color = Palette.Gain;
            bracketLabels[i].Object.SetActive(true);
            bracketLabels[i].Text = BracketsFor(gain);
            Count(plusLabels[i], "+ ", 0, gain, GainTime);
            UGameStatices.Play2DSound(ESoundID.UI_Enhance_04_Count);
            // A skip drops the pauses that are still to come, not the counting, so the remaining
            // gains run together. A percentage isn't waited for in either case.
            if (!gain.IsPercent && skipCount == 0)
                yield return Wait.Seconds(GainTime);
        }
    }

    /// <summary>They stand close around the gain, which is written between them. A digit is as wide as three spaces.</summary>
    static string BracketsFor(HeroValue gain)
    {
        // Measured on the final gain, so the brackets stand still while the number grows: 150
        // gives 3 × 3 + 5 = 14 spaces, and 2.5% gives 3 × 4 + 5 = 17.
        var digits = gain.IsPercent ? $"{gain.Total:N1}%" : $"{(int)gain.Total}";
        return $"({new string(' ', 3 * digits.Length + 5)})";
    }

    /// <summary>
    /// Whole numbers are cut, not rounded, as in BracketsFor, so both work from the same number.
    /// </summary>
    void Count(Label label, string prefix, float from, HeroValue to, float seconds) =>
        StartTask(
            to.IsPercent
                ? UpdateNumberingFromFloatToString(to.Total, from, seconds, text => label.Text = $"{prefix}{text}%")
                : UpdateNumberingFromIntToString(
                    (int)to.Total,
                    (int)from,
                    seconds,
                    prefix == "",
                    text => label.Text = prefix + text
                )
        );

    public void GoToUltimateCinematic()
    {
        ChangeScene(
            ESceneModeType.Scene_HeroManagement_Ultimate_Cinematic,
            UGameStatices.CONST_HeroUltimateCinematic,
            UGameStatices.CONST_HeroUltimate
        );
    }

    public void OnBtnSkip() => skipCount++;

    public void OnBtnConfirm() => CloseWindow();

    /// <summary>The emblem screen wins over the way back that the last step would take.</summary>
    public void OnBtnGoToEmblem()
    {
        Finish();
        var menuData = GetLobbyMenuData();
        menuData.CurrentTargetUnitUID = unitData.unitNo;
        menuData.CurrentEquipType = EEquipItemType.Emblem;
        Menus.GoTo(SceneName.HeroOrb);
    }

    /// <summary>While the animation runs, the back key only hurries it.</summary>
    public override void CloseWindow()
    {
        if (!enableClose)
        {
            OnBtnSkip();
            return;
        }
        Finish();
        // No further step can follow the last one, so closing also takes the way back from the
        // screen.
        if (unitData.ultimateGrade == WakeUpRules.LastStep)
            TopBar?.OnBtnBack();
    }

    /// <summary>
    /// Both ways out of the window pass through here. The information behind it is rebuilt from the
    /// hero's number, so that it shows the state after the step.
    /// </summary>
    void Finish()
    {
        Player.achieveManager.isDisableNotice = false;
        enableClose = false;
        StopTask(nameof(Cor_ResultAnimation));
        combineAnimation.Stop();
        unitInfoCtrl.MakeContents(unitData.unitNo);
        figure.DisableUnit();
        base.CloseWindow();
    }

    /// <summary>
    /// Repeats part of Finish for a window that is disabled without passing through it.
    /// </summary>
    public override void OnDisabled()
    {
        base.OnDisabled();
        disableClickObj.SetActive(false);
        figure.DisableUnit();
        World.Destroy(resultEffect);
        resultEffect = null;
        enableClose = false;
    }
}
