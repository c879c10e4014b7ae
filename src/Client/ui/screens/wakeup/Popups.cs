/*
 * Shows the steps of a hero's awakening and asks for confirmation before the next one is taken.
 * WakeUpStepCtrl looks the hero up and fills one WakeUpStepInfoSlot for each step.
 * WakeUpConfirmCtrl reads materials and price from mainCtrl.unitInfoCtrl, so that panel must be
 * filled before the popup opens. A confirmed step goes to MainCtrl.RequestWakeUp, and MainCtrl
 * closes the popup on success.
 */
using Kestrin.Client.Growth;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.WakeUp;

/// <summary>Lists the six steps of a hero and marks those that are done.</summary>
public sealed class WakeUpStepCtrl : UIPopupCtrl
{
    public WakeUpStepInfoSlot[] stepInfoSlotList;

    public void OpenWindow(long unitNo)
    {
        Open();
        MakeContent(unitNo);
    }

    public void MakeContent(long unitNo)
    {
        if (Player.netPlayerData.FindUnitData(unitNo) is not { } hero)
            return;
        foreach (var (step, line) in stepInfoSlotList.Index())
            line.MakeSlot(hero.Step(step + 1), step, step < hero.ultimateGrade);
    }
}

public sealed class WakeUpStepInfoSlot : UIBaseCtrl
{
    public SceneObject applyMark;
    public Label titleLabel,
        descLabel;

    /// <param name="step">Counted from 0.</param>
    public static string Title(int step) => Tables.GetGameStringTableText(TextKey.First_Ultimate_Grade + step);

    public void MakeSlot(UTable_UnitUltimateUp? row, int step, bool isApply)
    {
        titleLabel.Text = Title(step);
        descLabel.Text = row == null ? "" : Tables.GetGameStringTableText(row.ui_string);
        titleLabel.Color = isApply ? Palette.Gain : Palette.Parchment;
        descLabel.Color = isApply ? Palette.Gain : Palette.Note;
        applyMark.SetActive(isApply);
    }
}

/// <summary>Asks once more, with the materials and the price of the next step.</summary>
public sealed class WakeUpConfirmCtrl : UIPopupCtrl
{
    public MainCtrl mainCtrl;
    public SceneObject preSlot;
    public Grid grid;
    public Label costLabel;

    readonly List<WakeUpNeedConfirmSlot> slotList = [];
    DateTime openedOn;

    public void OpenWindow()
    {
        Open();
        // OnBtnWakeUp hands this day to CloseOutdated, and sends no request when that returns
        // true.
        openedOn = DailyEvents.ServerDay;
        MakeItemSlot();
        SetBtnLabel();
    }

    public void MakeItemSlot()
    {
        // A place with ItemID 0 needs nothing and gets no line: five places with three materials
        // give three lines.
        var materials = mainCtrl
            .unitInfoCtrl.MaterialSlotList.Select(slot => slot.Itemdata)
            .Where(place => place.ItemID != 0)
            .ToList();
        foreach (var (line, material) in WidgetPool.Take(slotList, materials.Count, grid.Object, preSlot).Zip(materials))
            line.MakeSlot(material);
        grid.Reposition();
    }

    public void SetBtnLabel() =>
        StartNumberingOnce(mainCtrl.unitInfoCtrl.price.cost, 0, costLabel, true, UGameStatices.LABEL_NUMBERING_TIME);

    public void OnBtnClose() => CloseWindow();

    /// <summary>The popup stays open until the server has accepted the request.</summary>
    public void OnBtnWakeUp()
    {
        if (!DailyEvents.CloseOutdated(this, openedOn))
            mainCtrl.RequestWakeUp();
    }
}
