using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.Growth;

/// <summary>The popup that chooses many heroes at once, by realm and grade. Its toggles stay as they are until the screen is left.</summary>
public abstract class RealmAndGradeCtrl : UIPopupCtrl
{
    /// <summary>From realm 1 and grade 1 on.</summary>
    public Toggle[] realmToggle,
        gradeToggle;

    List<long> unitNoList = [];

    /// <summary>The answer to a confirmation without any toggle.</summary>
    protected virtual int NoChoiceText => (int)EStrID.Select_At_Least_One;

    /// <summary>Gets the free heroes that fit, at least one, in the candidates' order. The screen closes the popup if it takes them.</summary>
    protected abstract void Register(List<long> unitNos);

    public void OpenWindow(List<long> candidates)
    {
        unitNoList = candidates;
        Open();
    }

    public void OnBtnConfirm() => CheckRealmAndGrade();

    void CheckRealmAndGrade()
    {
        if (!realmToggle.Concat(gradeToggle).Any(toggle => toggle.Value))
            UISystemDialog.ShowSlideMessage(NoChoiceText);
        else if (unitNoList.FindAll(Fits) is { Count: > 0 } found)
            Register(found);
        else
            UISystemDialog.ShowSlideMessage(EStrID.Register_NoUnitToTheCondition);
    }

    protected virtual bool Fits(long unitNo) =>
        MaterialPicker.IsFree(unitNo)
        && Player.netPlayerData.FindUnitData(unitNo) is { } hero
        && Tables.GetUnitTable(hero.unitTableID) is { ExclusiveType: EXCLUSIVE_TYPE.None } row
        && CheckRealm(row)
        && CheckGrade(hero);

    bool CheckRealm(UTable_Unit row) => Allows(realmToggle, row.unit_group);

    bool CheckGrade(UNetworkUnitData hero) => Allows(gradeToggle, hero.unitGrade);

    /// <summary>A row without any toggle on allows everything.</summary>
    static bool Allows(Toggle[] toggles, int number) =>
        !toggles.Any(toggle => toggle.Value) || toggles.ElementAtOrDefault(number - 1)?.Value == true;

    public override void OnDisabled()
    {
        foreach (var toggle in realmToggle.Concat(gradeToggle))
            toggle.Value = false;
        unitNoList = [];
        base.OnDisabled();
    }
}
