using Kestrin.Client.Preview;
using Kestrin.Engine;

namespace Kestrin.Client.MailBox;

/// <summary>A hero that came by mail introduces itself before it joins.</summary>
public sealed class SummonCtrl : UIPopupCtrl
{
    public HeroSheet sheet;
    public Button unitSummonBtn,
        closeSummonPopBtn;

    public void MakeContent(int unitTableID, Action join)
    {
        Open();
        sheet.Show(unitTableID);
        unitSummonBtn.Clicked.Set(join);
        closeSummonPopBtn.Clicked.Set(OnBtnSummonClose);
    }

    public void OnBtnSummonClose() => CloseWindow();
}
