using System.Numerics;
using Kestrin.Client.Growth;
using Kestrin.Client.Preview;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WakeUp;

/// <summary>The awakening panel: the hero's two forms, what the next step brings, and what it takes.</summary>
public sealed class UnitInfoCtrl : UIBaseCtrl
{
    /// <summary>The tooltip table's place for the first material; the others follow.</summary>
    const int FirstTipPlace = 2000;

    public WakeUpConfirmCtrl wakeUpConfirmCtrl;

    /// <summary>One entry for each of the five places.</summary>
    public Widget[] materialSlotPosition,
        materialSlotGlowSprite;
    public WakeUpNeedItemSlot[] materialSlotList;
    public Label nextStepTitleLabel,
        nextStepInfoLabel;

    /// <summary>One star for each step: lit when it is done, large when it is next.</summary>
    public SceneObject[] doneStars,
        nextStars;
    public GrowthPrice price;

    /// <summary>Shown while the step can be taken; otherwise the button is grey.</summary>
    public SceneObject wakeUpEnable;
    public UICharacterStatInform unitInform,
        targetUnitInform;
    public UICharacterCompareUltimateInform compareUnitInform;
    public FormPreview currentForm,
        nextForm;

    Vector3[] materialSlotPositionList = [];
    bool isFullNeedItemCount = true,
        isFullGoldCount = true,
        isFullWakeUp = true;

    public UNetworkUnitData UnitData { get; private set; } = new();
    public IReadOnlyList<WakeUpNeedItemSlot> MaterialSlotList => materialSlotList;

    public void Init()
    {
        unitInform.InitInform();
        targetUnitInform.InitInform();
        compareUnitInform.InitInform();
        if (materialSlotPositionList.Length == 0)
            materialSlotPositionList = [.. materialSlotPosition.Select(anchor => anchor.Transform.LocalPosition)];
        foreach (var slot in materialSlotList)
            slot.MakeEmptySlot();
    }

    public void MakeContents(long unitNo)
    {
        if (Player.netPlayerData.FindUnitData(unitNo) is not { } hero)
            return;
        var isOtherForm = hero.unitTableID != UnitData.unitTableID;
        UnitData = hero;
        if (isOtherForm)
            SetUnitModel();
        SetCurrentInfo();
        SetNextInfo();
        SetNeedItem();
        CheckWakeUpDisable();
    }

    void SetUnitModel()
    {
        currentForm.dragArea.onDraggable = OnDragUnitModelingCurrent;
        nextForm.dragArea.onDraggable = OnDragUnitModelingNext;
        currentForm.Load(WakeUpRules.Form(Tables, UnitData.unitTableID, awakened: false), OnLoadedUnitActorCurrent);
        nextForm.Load(WakeUpRules.Form(Tables, UnitData.unitTableID, awakened: true), OnLoadedUnitActorNext);
        ShowForm(Tables.GetUnitTable(UnitData.unitTableID)?.IsUltimateUp() == true);
    }

    public void OnDragUnitModelingCurrent(Vector2 drag) => currentForm.preview.Turn(drag.X);

    public void OnDragUnitModelingNext(Vector2 drag) => nextForm.preview.Turn(drag.X);

    public void OnLoadedUnitActorCurrent() => currentForm.Stand();

    public void OnLoadedUnitActorNext() => nextForm.Stand();

    void ShowForm(bool awakened)
    {
        currentForm.Show(!awakened);
        nextForm.Show(awakened);
    }

    public void OnBtnPreviewUnitModelingCurrent() => ShowForm(false);

    public void OnBtnPreviewUnitModelingNext() => ShowForm(true);

    void SetCurrentInfo()
    {
        unitInform.SetCharacterStatByData(UnitData);
        targetUnitInform.SetCharacterStatByData(UnitData);
        for (var i = 0; i < doneStars.Length; i++)
        {
            doneStars[i].SetActive(i < UnitData.ultimateGrade);
            nextStars[i].SetActive(i == UnitData.ultimateGrade);
        }
    }

    /// <summary>After the last step the card shows the hero as it is.</summary>
    void SetNextInfo()
    {
        var grade = Math.Min(UnitData.ultimateGrade + 1, WakeUpRules.LastStep);
        if (UnitData.Step(grade) is not { } step)
            return;
        compareUnitInform.SetCharacterStat(
            UnitData.Preview(ultimate: grade, tableID: step.unit_id != 0 ? step.unit_id : null),
            UnitData
        );
        nextStepTitleLabel.Text = WakeUpStepInfoSlot.Title(grade - 1);
        nextStepInfoLabel.Text = Tables.GetGameStringTableText(step.ui_string);
    }

    /// <summary>Also brings the places back from where the result's animation has left them.</summary>
    void SetNeedItem()
    {
        var places = UnitData.NextStep is { } step ? WakeUpRules.Places(step) : [];
        foreach (var (i, slot) in materialSlotList.Index())
        {
            if (places.ElementAtOrDefault(i) is { ItemID: not 0 } material)
                slot.MakeSlot(material, FirstTipPlace + i);
            else
                slot.MakeEmptySlot();
            var anchor = materialSlotPosition[i];
            anchor.Transform.LocalPosition = materialSlotPositionList[i];
            anchor.Transform.LocalScale = Vector3.One;
            anchor.Alpha = 1;
            materialSlotGlowSprite[i].Alpha = 0;
        }
    }

    void CheckWakeUpDisable()
    {
        isFullNeedItemCount = materialSlotList.All(slot => slot.IsFull());
        isFullWakeUp = UnitData.unitGrade != UnitData.ultimateGrade;
        if (UnitData.NextStep is { } step)
            price.Show(step.ultimate_cost, isFullNeedItemCount && isFullWakeUp);
        else
            price.ShowNone();
        isFullGoldCount = price.IsAffordable;
        wakeUpEnable.SetActive(isFullNeedItemCount && isFullGoldCount && isFullWakeUp);
    }

    public void OnBtnWakeUp()
    {
        // An event may have ended since the price was shown.
        CheckWakeUpDisable();
        if (!isFullNeedItemCount)
            UISystemDialog.ShowSlideMessage(TextKey.Err_Popup_Msg_WakeUpCount);
        else if (!isFullGoldCount)
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideGoldCharge);
        else if (isFullWakeUp)
            wakeUpConfirmCtrl.OpenWindow();
        else
            UISystemDialog.ShowSlideMessage(TextKey.Grade_Same_UltimateGrade);
    }

    public override void OnDisabled()
    {
        currentForm.preview.DisableUnit();
        nextForm.preview.DisableUnit();
        isFullNeedItemCount = true;
        isFullGoldCount = true;
        isFullWakeUp = true;
        UnitData = new();
    }
}

/// <summary>One of a hero's two forms: its button, and the figure that the button shows.</summary>
public sealed class FormPreview : UIBaseCtrl
{
    public UUnitInformationPreviewUnit preview;
    public Camera eye;
    public UIDraggableUnits dragArea;
    public SceneObject selectMark;
    public UICharacterStatInform card;

    /// <summary>The button of a form that the hero doesn't have is hidden.</summary>
    public void Load(int unitTableID, Action loaded)
    {
        card.SetCharacterStatByTableID(unitTableID);
        preview.LoadLobbyUnitActor(unitTableID, unitTableID, loaded);
    }

    /// <summary>The figure stands on a stage, without a shadow of its own.</summary>
    public void Stand()
    {
        preview.PlayeAnimation(UUnitInformationPreviewUnit.Idle);
        preview.PreviewUnit?.DisableShadow();
    }

    public void Show(bool isShown)
    {
        eye.Enabled = isShown;
        selectMark.SetActive(isShown);
        dragArea.Object.SetActive(isShown);
    }
}
