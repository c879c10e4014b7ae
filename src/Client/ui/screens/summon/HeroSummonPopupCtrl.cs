/*
 * Routes requests for a popup to the control that shows it, and holds the window that asks before
 * a summon is paid. OpenWindow takes a kind and an untyped parameter, and hands the parameter on
 * once its type fits the kind. The confirmation window remembers the slot it was opened for and
 * passes it to MainCtrl when the player agrees.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Summon;

/// <summary>Opens the popups of the summon screen.</summary>
public sealed class HeroSummonPopupCtrl : UIBaseCtrl
{
    public enum POPUP_TYPE
    {
        SelectSummonList,
        SpecialSummonList,
        SelectSummon,
        SelectSummonConfirm,
        PieceSummon,
        SummonConfirm,
        MileageInfo,
        MileageExchange,
    }

    public HeroSelectSummonCtrl selectSummonCtrl;
    public SelectSummonConfirmCtrl selectSummonConfirmCtrl;
    public SummonConfirmCtrl summonConfirmCtrl;
    public MileagePopupCtrl mileagePopupCtrl;

    public void OpenWindow(POPUP_TYPE type, object? parameter = null)
    {
        switch (type)
        {
            // The parameter's type is part of the case. With null or another type no case matches,
            // and the call ends without opening anything.
            case POPUP_TYPE.SelectSummon when parameter is _SUMMON offer:
                selectSummonCtrl.MakeContent(offer);
                break;
            case POPUP_TYPE.SelectSummonConfirm when parameter is SelectSummonSlotSpec hero:
                selectSummonConfirmCtrl.OpenWindow(hero);
                break;
            case POPUP_TYPE.SummonConfirm when parameter is SummonSlotBase slot:
                summonConfirmCtrl.OpenWindow(slot);
                break;
            // The two mileage kinds share one control, need no parameter and differ only in the
            // page they ask for.
            case POPUP_TYPE.MileageInfo:
                mileagePopupCtrl.OpenWindow(MileagePopupCtrl.Type.Info);
                break;
            case POPUP_TYPE.MileageExchange:
                mileagePopupCtrl.OpenWindow(MileagePopupCtrl.Type.Exchange);
                break;
        }
    }
}

/// <summary>Asks once more before rubies are spent.</summary>
public sealed class SummonConfirmCtrl : UIPopupCtrl
{
    public MainCtrl mainCtrl;
    public Sprite[] costIcons;
    public Label needCountLabel,
        summonBtnLabel;

    SummonSlotBase? selectSlot;

    public void OpenWindow(SummonSlotBase slot)
    {
        // Kept for OnBtnSummon, which gets no argument from its button.
        selectSlot = slot;
        Open();
        // Serves the display only: icons, price and the button's wording for one draw or ten.
        var offer = slot.GetSummonServerData();
        foreach (var icon in costIcons)
            UGameStatices.SetImage(offer.iconId, icon);
        needCountLabel.Text = $"{offer.itemQty:N0}";
        summonBtnLabel.Text = Text(mainCtrl.rubyAndEventCtrl.IsSummonTen(offer) ? TextKey.SummonTen : TextKey.SummonOnce);
    }

    public void OnBtnSummon()
    {
        // Hands over the slot and not the offer shown, so RequestSummon reads the slot's offer
        // afresh at the click.
        if (selectSlot != null)
            mainCtrl.RequestSummon(selectSlot);
    }
}
