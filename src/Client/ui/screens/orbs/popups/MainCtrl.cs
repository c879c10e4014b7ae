/*
 * Turns a popup type into a call on the controller that shows it, so that popups open each other
 * without knowing one another. OpenWindow treats apart the types that need something other than
 * one item's slot, and leaves the others to PopupOfOneItem. The arguments come as plain objects,
 * so each caller must pass the kind and order that its type expects, or the cast throws.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Orbs.Popup;

/// <summary>Opens the inventory's popups, for the screen and for each other.</summary>
public sealed class MainCtrl : UIBaseCtrl
{
    /// <summary>
    /// A new type needs a case in OpenWindow or an arm in PopupOfOneItem; without either, opening
    /// it does nothing.
    /// </summary>
    public enum POPUP_TYPE
    {
        Clear,
        Change,
        BuildUp,
        ClearConfirm,
        SetEffect,
        NoneEquipSelect,
        HighGradeConfirm,
        SellConfirm,
        UpgradeSuccess,
        UpgradeFail,
        AutoBuildUp,
        OptionChange,
    }

    /// <summary>
    /// The inventory screen, another class that is also named MainCtrl.
    /// </summary>
    public Orbs.MainCtrl screen;
    public ClearCtrl clearCtrl;
    public ChangeCtrl changeCtrl;
    public BuildUpCtrl buildUpCtrl;
    public ClearConfirmCtrl clearConfirmCtrl;
    public SetEffectCtrl setEffectCtrl;
    public NoneEquipSelectCtrl noneEquipSelectCtrl;
    public HighGradeConfirmCtrl highGradeConfirmCtrl;
    public SellConfirmCtrl sellConfirmCtrl;
    public UpgradeSucessCtrl upgradeSuccessCtrl;
    public UpgradeFailCtrl upgradeFailCtrl;
    public AutoBuildUpCtrl autoBuildUpCtrl;
    public OptionChangeCtrl optionChangeCtrl;

    /// <summary>
    /// Has to run before the option popup opens, because its costs are 0 until then.
    /// </summary>
    public void Init() => optionChangeCtrl.Init();

    /// <param name="inObject">The item's slot; for a change the worn item's as well; for a miss what it adds to the chance.</param>
    public void OpenWindow(POPUP_TYPE inType, params object[] inObject)
    {
        switch (inType)
        {
            case POPUP_TYPE.SetEffect:
                setEffectCtrl.OpenWindow();
                break;
            case POPUP_TYPE.UpgradeSuccess:
                // One banner takes the other's place, as a series may bring a miss right after a
                // success.
                upgradeFailCtrl.HideBanner();
                upgradeSuccessCtrl.OpenWindow();
                break;
            case POPUP_TYPE.UpgradeFail:
                upgradeSuccessCtrl.HideBanner();
                upgradeFailCtrl.OpenWindow((int)inObject[0]);
                break;
            case POPUP_TYPE.Change:
                // The new item comes first, the worn one second.
                changeCtrl.OpenWindow((OrbAndEmblemSlotBase)inObject[0], (OrbAndEmblemSlotBase)inObject[1]);
                break;
            default:
                PopupOfOneItem(inType)?.OpenWindow((OrbAndEmblemSlotBase)inObject[0]);
                break;
        }
    }

    ItemPopup? PopupOfOneItem(POPUP_TYPE type) =>
        type switch
        {
            POPUP_TYPE.Clear => clearCtrl,
            POPUP_TYPE.BuildUp => buildUpCtrl,
            POPUP_TYPE.ClearConfirm => clearConfirmCtrl,
            POPUP_TYPE.NoneEquipSelect => noneEquipSelectCtrl,
            POPUP_TYPE.HighGradeConfirm => highGradeConfirmCtrl,
            POPUP_TYPE.SellConfirm => sellConfirmCtrl,
            POPUP_TYPE.AutoBuildUp => autoBuildUpCtrl,
            POPUP_TYPE.OptionChange => optionChangeCtrl,
            _ => null,
        };
}
