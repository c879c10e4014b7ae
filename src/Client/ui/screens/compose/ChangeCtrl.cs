/*
 * Trades a set of heroes of one chosen grade, four or five, for a new hero by way of a request.
 * The grade toggle decides which heroes the list offers, the price that is shown and the grade
 * that is sent. Pressing the button blocks touches and notes what will be consumed. The success
 * handler settles that record first, then starts the animation that leads into the summon's scene.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Compose;

/// <summary>The mix: two or three heroes of one grade for a new hero of that grade.</summary>
public sealed class ChangeCtrl : ComposePanel
{
    /// <summary>
    /// The values are the grades themselves: they are cast to numbers for the list, the price and
    /// the request, so they can't be renumbered freely.
    /// </summary>
    public enum GRADE_TYPE
    {
        Four = 4,
        Five = 5,
    }

    const float ResultTime = 2; // seconds

    public SceneObject grade4Root,
        grade5Root,
        effectRoot,
        grade4Effect,
        grade5Effect;
    public Toggle grade4Toggle,
        grade5Toggle;

    GRADE_TYPE gradeType = GRADE_TYPE.Five;

    public override int Title => TextKey.Compose_Change;

    bool IsGradeFour => gradeType == GRADE_TYPE.Four;
    bool HasEnoughHeroes => materials.Chosen.Count >= ComposeRules.LeastMixed;

    public override void OnCreated()
    {
        base.OnCreated();
        materials.Changed = CalculateCost;
    }

    protected override void FillList(UIScrollUnitManage list) =>
        list.CreateComposeChangeItemList(materials.Toggle, (int)gradeType);

    public override void OpenContent(UIScrollUnitManage list)
    {
        base.OpenContent(list);
        (IsGradeFour ? grade4Toggle : grade5Toggle).Value = true;
        SetGradeRoot();
    }

    void SetGradeRoot()
    {
        grade4Root.SetActive(IsGradeFour);
        grade5Root.SetActive(!IsGradeFour);
    }

    public void OnToggleGrade4() => Switch(GRADE_TYPE.Four, grade4Toggle);

    public void OnToggleGrade5() => Switch(GRADE_TYPE.Five, grade5Toggle);

    /// <summary>Another grade empties the slots.</summary>
    void Switch(GRADE_TYPE grade, Toggle toggle)
    {
        // A toggle that goes off is ignored, and so is the present grade, which ends the call here
        // if setting the toggle in OpenContent calls back.
        if (!toggle.Value || grade == gradeType || mainCtrl.ScrollUnitManage is not { } list)
            return;
        // Set before reopening, because FillList reads it to choose the heroes.
        gradeType = grade;
        OpenContent(list);
    }

    public void CalculateCost() =>
        price.Show(ComposeRules.MixPrice(Tables, (int)gradeType, materials.Chosen.Count) ?? 0, HasEnoughHeroes);

    public void OnBtnChange()
    {
        if (!HasEnoughHeroes)
            UISystemDialog.ShowSlideMessage(TextKey.Compose_Change_Not_Satisfy);
        else if (!price.IsAffordable)
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideGoldCharge);
        else if (IsValidUnitInventoryCount(materials.Chosen.Count))
        {
            // Touches stay blocked while the answer is awaited. Res_UnitMix_Fail frees them after
            // a refusal; after a success the end of the animation does.
            UISystemDialog.SetNoTouch(true);
            UGameProtocol.instance.Req_UnitMixReq(Res_UnitMix_Success, Res_UnitMix_Fail, (byte)gradeType, Send(materials.Heroes));
        }
    }

    public void Res_UnitMix_Success(object response)
    {
        if (response is not UnitMixRes answer)
            return;
        Settle(ComposeType.Change, answer.AcquiredUnitId);
        CommonSceneManager.Instance.DestroyScene(SceneName.Lobby);
        StartTask(Present(answer.AcquiredUnitId, PlayResultAnim()));
    }

    public void Res_UnitMix_Fail() => UISystemDialog.SetNoTouch(false);

    IEnumerator PlayResultAnim()
    {
        UGameStatices.Play2DSound(ESoundID.Summon_10_Suffle);
        var effect = AddTemplateChild(effectRoot, IsGradeFour ? grade4Effect : grade5Effect, Vector3.Zero);
        try
        {
            yield return Wait.Seconds(ResultTime);
            yield return Whiten();
        }
        finally
        {
            // Runs also when the animation is stopped midway, so the effect doesn't outlive it.
            World.Destroy(effect);
        }
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        gradeType = GRADE_TYPE.Five;
    }
}
