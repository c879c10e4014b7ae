using Kestrin.Client.Growth;
using Kestrin.Data;

namespace Kestrin.Client.Compose;

/// <summary>Opens the popups of the gauge.</summary>
public sealed class PopupCtrl : UIBaseCtrl
{
    public enum POPUP_TYPE
    {
        AllRegister,
    }

    public AllRegisterCtrl allRegisterCtrl;

    /// <param name="parameter">The listed heroes' numbers, in the list's order.</param>
    public void OpneWindow(POPUP_TYPE type, object parameter)
    {
        if (type == POPUP_TYPE.AllRegister)
            allRegisterCtrl.OpenWindow((List<long>)parameter);
    }
}

/// <summary>Registers many heroes for the gauge at once. Those that are registered already stay so.</summary>
public sealed class AllRegisterCtrl : RealmAndGradeCtrl
{
    public PioneerCtrl pioneerCtrl;

    protected override int NoChoiceText => TextKey.Compose_Pioneer_Reg_Select_At_Least_One;

    protected override bool Fits(long unitNo) => !pioneerCtrl.RegistUnitNos.Contains(unitNo) && base.Fits(unitNo);

    protected override void Register(List<long> unitNos) => pioneerCtrl.RegistUnits(unitNos);
}
