/*
 * Melts registered heroes into points on a gauge and spends the points on a new hero. Registering
 * goes through the shared picker, whose change callback redraws the price, both bars and the hatch
 * button. Melting and hatching are separate requests: each notes the state with Send, settles it
 * on success and then plays its animation with touches blocked. The shown points are kept apart
 * from the wallet's, so that after a melt the gauge can count up from the old value to the new
 * one.
 */
using System.Collections;
using Kestrin.Client.Growth;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Compose;

/// <summary>The gauge: heroes are melted into its points, and a new hero hatches from a full one.</summary>
public sealed class PioneerCtrl : ComposePanel
{
    const string HatchClip = "UI_Animation_Compose_Start";
    const float LeaveTime = 1.5f,
        HatchTime = 1; // seconds

    /// <summary>Shown while a hero can hatch.</summary>
    public SceneObject diceOnObj;
    public SceneObject pioneerBtnDisable;
    public ClipPlayer pioneerResultAnim;

    /// <summary>
    /// The first slots are taken to hold the chosen heroes, one each, when the melting animation
    /// plays.
    /// </summary>
    public RegisterSlot[] registSlots;

    /// <summary>The points as they are, and as the registered heroes would make them.</summary>
    public ProgressBar gaugeSlider,
        tempGaugeSlider;
    public Label gaugeLabel;
    public PopupCtrl popupCtrl;
    public float sliderLimitTime = 0.8f;

    /// <summary>The points that are shown; they follow the wallet when the gauge has moved.</summary>
    int pioneerPoint;

    public override int Title => TextKey.Compose_Pioneer;
    public List<long> RegistUnitNos => materials.Chosen;

    static int pioneerMaxPoint => ComposeRules.GaugeTop(Tables);
    IEnumerable<int> Grades => materials.Heroes.Select(hero => hero.unitGrade);
    int tempPioneerPoint => pioneerPoint + ComposeRules.MeltPoints(Tables, Grades);
    /// <summary>
    /// Counts the registered heroes too, unlike CanHatch, which looks only at points already
    /// earned.
    /// </summary>
    bool IsProjectedFull => tempPioneerPoint >= pioneerMaxPoint;
    bool CanHatch => pioneerPoint >= ComposeRules.HatchPoints(Tables);

    /// <summary>
    /// Capped at 1 because a projection may pass the top, and 0 if the top is 0, which avoids a
    /// division by zero. With a top of 1000, 250 points give 0.25 and 1050 give 1.
    /// </summary>
    static float Share(int points) => pioneerMaxPoint > 0 ? Math.Min(1, (float)points / pioneerMaxPoint) : 0;

    public override void OnCreated()
    {
        base.OnCreated();
        materials.Changed = UpdateRegistSlots;
    }

    protected override void FillList(UIScrollUnitManage list) => list.CreateComposePioneerItemList(OnClickScrollUnit);

    public void UpdateRegistSlots()
    {
        // Read first, because the gauge, the hatch button and the dice are all worked out from it.
        pioneerPoint = Points;
        price.Show(ComposeRules.MeltPrice(Tables, Grades), RegistUnitNos.Count > 0);
        CalculateGauge();
        SetPioneerBtnDisable();
        SetDiceOnObj();
    }

    void SetPioneerBtnDisable() => pioneerBtnDisable.SetActive(!CanHatch);

    void SetDiceOnObj() => diceOnObj.SetActive(CanHatch);

    public void CalculateGauge()
    {
        gaugeSlider.Value = Share(pioneerPoint);
        tempGaugeSlider.Value = Share(tempPioneerPoint);
        WritePercent(tempPioneerPoint);
    }

    void WritePercent(int points) => gaugeLabel.Text = $"{Share(points) * 100:N2}%";

    // --- registering ---

    public void OnClickScrollUnit(long unitNo)
    {
        if (Player.netPlayerData.FindUnitData(unitNo) is not { } hero)
            return;
        // A second press on a registered hero takes it out again. For a hero that isn't free,
        // MayUse is called with its result unused, and nothing is registered.
        if (RegistUnitNos.Contains(unitNo))
            materials.UnRegistUnit(unitNo);
        else if (!MaterialPicker.IsFree(unitNo))
            materials.MayUse(hero, quiet: false);
        else if (Tables.GetUnitTable(hero.unitTableID)?.grade >= Const_ConfirmPioneerUnitGrade)
            Ask(TextKey.Unit_Grade_Is_High_To_Reg_Confirm, () => RegistUnit(unitNo, true));
        else
            RegistUnit(unitNo, true);
    }

    static void Ask(int question, Action confirmed) =>
        UISystemDialog.ShowPopupDialog_Two(TextKey.Reg_Unit, question, TextKey.Confirm, TextKey.Cancel, confirmed);

    /// <summary>The last hero may carry the projection past the gauge's top.</summary>
    public bool RegistUnit(long unitNo, bool showMsg)
    {
        // The projection is tested before the hero is added. With a top of 1000 and a projection
        // of 950, a hero worth 100 still goes in and makes 1050; the next one is refused.
        if (!IsProjectedFull && materials.Free > 0)
        {
            materials.ResistMaterialUnit(unitNo);
            return true;
        }
        if (showMsg)
            UISystemDialog.ShowSlideMessage(IsProjectedFull ? TextKey.Compose_Pioneer_Gauge_is_Full : TextKey.Reg_is_Full);
        return false;
    }

    public void OnBtnAllRegister() =>
        popupCtrl.OpneWindow(PopupCtrl.POPUP_TYPE.AllRegister, mainCtrl.ScrollUnitManage?.AllScrollUnitNOs() ?? []);

    public void RegistUnits(List<long> unitNos)
    {
        if (IsProjectedFull)
        {
            UISystemDialog.ShowSlideMessage(TextKey.Compose_Pioneer_Gauge_is_Full);
            return;
        }
        // Stops at the first refusal, since a full gauge or full slots would refuse the rest as
        // well. The heroes go in by the order of the list given.
        foreach (var unitNo in unitNos)
            if (!RegistUnit(unitNo, false))
                break;
        popupCtrl.allRegisterCtrl.CloseWindow();
    }

    // --- melting ---

    public void OnBtnRegist()
    {
        // The test for a full gauge uses the earned points, not the projection, so registered
        // heroes that overfill it can still be melted.
        if (RegistUnitNos.Count == 0)
            UISystemDialog.ShowSlideMessage(TextKey.Reg_Unit_Is_Empty);
        else if (pioneerPoint >= pioneerMaxPoint)
            UISystemDialog.ShowSlideMessage(TextKey.Compose_Pioneer_Gauge_is_Full);
        else if (!price.IsAffordable)
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideGoldCharge);
        else
            Ask(TextKey.Are_You_Sure_Unit_Reg, RequestUnitMelt);
    }

    public void RequestUnitMelt() => UGameProtocol.instance.Req_UnitMeltReq(Res_UnitMelt_Success, null, Send(materials.Heroes));

    public void Res_UnitMelt_Success(object response)
    {
        if (response is not UnitMeltRes)
            return;
        // No hero is gained by melting, hence the 0.
        Settle(ComposeType.Pioneer, 0);
        StartTask(Blocking(PlayGaugeAnimation()));
    }

    IEnumerator PlayGaugeAnimation()
    {
        var melted = RegistUnitNos;
        UGameStatices.Play2DSound(ESoundID.UnitEnhance);
        // The label showed the projection until now; it drops back to the old points so that the
        // count can start there.
        WritePercent(pioneerPoint);
        diceOnObj.SetActive(true);
        foreach (var slot in registSlots.Take(melted.Count))
            slot.PlayResultAnim();
        try
        {
            yield return Wait.Seconds(LeaveTime);
            // The wallet holds the new points already, while pioneerPoint still has the old ones.
            yield return CountUp(pioneerPoint, Points, sliderLimitTime, ShowPoints);
        }
        finally
        {
            // Resets all the slots, not just those that played, and also when the animation is
            // stopped midway.
            foreach (var slot in registSlots)
                slot.EndResultAnim();
        }
        if (mainCtrl.ScrollUnitManage is { } list)
        {
            // The melted heroes leave the list before the picker is emptied, because their numbers
            // come from the picker's own choice.
            melted.ForEach(list.DeleteItem);
            list.RepositionList();
        }
        materials.Replace([]);

        void ShowPoints(int points)
        {
            // Only the bar of earned points moves; the projected one stays where the registered
            // heroes had put it.
            gaugeSlider.Value = Share(points);
            WritePercent(points);
        }
    }

    // --- hatching ---

    public void OnBtnPioneer()
    {
        if (!CanHatch)
            UISystemDialog.ShowSlideMessage(TextKey.Compose_Pioneer_Not_Satisfy);
        else if (IsValidUnitInventoryCount())
        {
            UISystemDialog.SetNoTouch(true);
            // Hatching consumes no heroes, but Settle does nothing without a record, and needs the
            // old gold and points to log the difference.
            Send([]);
            UGameProtocol.instance.Req_UnitHatchReq(Res_UnitHatch_Success, Res_UnitHatch_Fail);
        }
    }

    public void Res_UnitHatch_Success(object response)
    {
        if (response is not UnitHatchRes answer)
            return;
        Settle(ComposeType.Pioneer, answer.AcquiredUnitId);
        StartTask(Present(answer.AcquiredUnitId, PlayResultAnim()));
    }

    public void Res_UnitHatch_Fail() => UISystemDialog.SetNoTouch(false);

    IEnumerator PlayResultAnim()
    {
        UGameStatices.Play2DSound(ESoundID.UI_Skill_Enhance);
        pioneerResultAnim.Replay(HatchClip);
        try
        {
            yield return Wait.Seconds(HatchTime);
            // The light covers the screen before the clip is rewound below.
            yield return Whiten();
        }
        finally
        {
            pioneerResultAnim.Stop();
            // Stopping is followed by a return to the clip's first frame, so that the next
            // hatching starts from the same picture.
            pioneerResultAnim.Sample(HatchClip, 0);
        }
    }
}
