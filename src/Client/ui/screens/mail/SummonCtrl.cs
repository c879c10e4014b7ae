using Kestrin.Client.Preview;
using Kestrin.Engine;

namespace Kestrin.Client.MailBox;

/// <summary>The preview of a hero that came by mail, shown before it is received.</summary>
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
    }

    public void OnBtnSummonClose() => CloseWindow();
}
