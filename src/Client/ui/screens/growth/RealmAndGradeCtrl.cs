using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.Growth;

/// <summary>The popup that chooses many heroes at once, by realm and grade. Its toggles stay as they are until the screen is left.</summary>
public sealed class RealmAndGradeCtrl : UIPopupCtrl
{
    /// <summary>From realm 1 and grade 1 on.</summary>
    public Toggle[] realmToggle,
        gradeToggle;

    /// <summary>The answer to a confirmation without any toggle.</summary>
    public int noChoiceText = (int)EStrID.Select_At_Least_One;

    List<long> unitNoList = [];
    Action<List<long>>? register;

    /// <param name="found">Gets the free heroes that fit, at least one, in the candidates' order. It closes the popup if it takes them.</param>
    public void OpenWindow(IEnumerable<long> candidates, Action<List<long>> found)
    {
        unitNoList = [.. candidates];
        register = found;
        Open();
    }

    public void OnBtnConfirm() => CheckRealmAndGrade();

    void CheckRealmAndGrade()
    {
        if (!realmToggle.Concat(gradeToggle).Any(toggle => toggle.Value))
            UISystemDialog.ShowSlideMessage((EStrID)noChoiceText);
        else if (unitNoList.FindAll(Fits) is { Count: > 0 } found)
            register?.Invoke(found);
        else
            UISystemDialog.ShowSlideMessage(EStrID.Register_NoUnitToTheCondition);
    }

    bool Fits(long unitNo) =>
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
