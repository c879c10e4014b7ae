/*
 * Shows a hero's worn title and lets the player try, put on or take off one. SetUnitTitle finds
 * the hero, has the list built and calls Refresh, which reads the account again and redraws the
 * hero, the comparison and the list. A click on a row changes just the choice, the comparison and
 * the buttons. Putting on and taking off send a request, and its answer leads back to Refresh, so
 * the account's data decides what is shown. The click handlers need a hero in unitData.
 */
using System.Numerics;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.Titles;

/// <summary>A hero with the title that it wears, the one that it might wear, and what that would change.</summary>
public sealed class UIUnitTitleManage : UIBaseCtrl
{
    const int Worn = TextKey.AlreadyEquipTitle,
        HandOver = TextKey.TitleChange,
        HandOverQuestion = TextKey.TitleChangeDec,
        NothingWorn = TextKey.Err_Popup_Msg_Title_Exit,
        NothingChosen = TextKey.Err_Popup_Msg_Title_Apply;

    /// <summary>The hero with its figure, and once more beside the values.</summary>
    public UICharacterStatInform unitInform,
        targetInform;
    public UICharacterCompareTitleStatInform compareInform;
    public UITitleScrollManage titleScrollManage;
    public Button equipBtn,
        unequipBtn;

    /// <summary>The worn title, or a line that says that there is none.</summary>
    public SceneObject equipObject,
        unequipObject;
    public UITitleItemInform equipTitleInform;
    public Vector3 detailViewPosition;

    static UNetworkPlayerData Account => Player.netPlayerData;

    UNetworkUnitData? unitData;
    /// <summary>
    /// 0 while nothing is chosen; Refresh puts it back to 0, so the choice doesn't outlive an equip
    /// answer.
    /// </summary>
    int currentSelectTitleID;

    public void SetUnitTitle(long inUnitNo)
    {
        unitData = Account.FindUnitData(inUnitNo);
        titleScrollManage.CreateTitleItem(OnClickScrollItem);
        Refresh();
    }

    /// <summary>A title that comes while the book is open takes its place among those of the player.</summary>
    public override void OnFrame()
    {
        // SetUnitTitle has the count taken again, so this runs once for a change and not in every
        // frame.
        if (unitData != null && titleScrollManage.LacksNewTitle)
            SetUnitTitle(unitData.unitNo);
    }

    /// <summary>As the account has it now. Nothing is chosen any more.</summary>
    public void Refresh()
    {
        // The hero is looked up again by number, since the account may hold another object for it
        // by now. If it is gone, the screen stays as it was.
        if (unitData == null || Account.FindUnitData(unitData.unitNo) is not { } hero)
            return;
        unitData = hero;
        currentSelectTitleID = 0;
        unitInform.SetCharacterStatByData(hero);
        targetInform.SetCharacterStatByData(hero);
        // The hero is compared with itself, as no title is being tried.
        compareInform.SetCharacterCompareStatByData(hero, hero);
        equipTitleInform.MakeSlot(hero.EquipTitle);
        equipObject.SetActive(hero.EquipTitle != 0);
        unequipObject.SetActive(hero.EquipTitle == 0);
        titleScrollManage.ReflashScrollItemInform(hero.unitNo);
        // Has to follow the call above, which sets the marks of all rows anew. With no title worn
        // the id is 0, and no row is marked.
        titleScrollManage.SetEquipMark(hero.EquipTitle, true);
        SetDisableButtonMark();
    }

    void SetDisableButtonMark()
    {
        // A disabled button says why when it is pressed, so both go on taking clicks.
        SetLook(equipBtn, currentSelectTitleID != 0, "primary");
        SetLook(unequipBtn, unitData!.EquipTitle != 0, "secondary");

        static void SetLook(Button? button, bool isOn, string kind)
        {
            if (button.Lives())
                button.NormalSprite = isOn ? $"button-{kind}-normal" : $"button-{kind}-disabled";
        }
    }

    void OnClickScrollItem(int inTitleItemID)
    {
        if (inTitleItemID == currentSelectTitleID || inTitleItemID == unitData!.EquipTitle)
            return;
        // The old row can be found only until its id is overwritten below; 0 stands for no row.
        titleScrollManage.SetSelectMark(currentSelectTitleID, false);
        currentSelectTitleID = inTitleItemID;
        compareInform.SetCharacterCompareStatByData(unitData.Preview(title: inTitleItemID), unitData);
        titleScrollManage.SetSelectMark(inTitleItemID, true);
        SetDisableButtonMark();
    }

    public void OnEquipTitleBtn()
    {
        // Four cases in turn: no choice and the worn title only show a message; a title with
        // useUnitNo 0 is put on at once; one that another hero wears, say with useUnitNo 42, asks
        // first.
        if (currentSelectTitleID == 0)
            UISystemDialog.ShowSlideMessage(NothingChosen);
        else if (currentSelectTitleID == unitData!.EquipTitle)
            UISystemDialog.ShowSlideMessage(Worn);
        else if (Account.FindTitleItem(currentSelectTitleID) is not { useUnitNo: not 0 })
            EquipTitle();
        else
            UISystemDialog.ShowPopupDialog_Two(HandOver, HandOverQuestion, EStrID.Change, EStrID.Cancel, EquipTitle);
    }

    void EquipTitle()
    {
        // Copied because Refresh sets the choice back to 0 before the log is written.
        var title = currentSelectTitleID;
        UGameProtocol.instance.Req_EquipUnitTitleReq(
            _ =>
            {
                Refresh();
                UGameStatices.Play2DSound(USoundDefine.ESoundID.UnitTitleEquip);
                KestrinLogAPI.CharacterTitle(title, unitData!.unitNo, unitData.unitTableID);
            },
            null,
            unitData!.unitNo,
            title
        );
    }

    public void OnUnEquipTitleBtn()
    {
        if (unitData!.EquipTitle == 0)
            UISystemDialog.ShowSlideMessage(NothingWorn);
        else
            UGameProtocol.instance.Req_UnEquipUnitTitleReq(
                _ =>
                {
                    Refresh();
                    UGameStatices.Play2DSound(USoundDefine.ESoundID.UnitTitleUnEquip);
                },
                null,
                unitData.unitNo,
                unitData.EquipTitle
            );
    }

    public void OnBtnDetailView()
    {
        if (unitData != null)
            SetHeroStatPopup(detailViewPosition, unitData);
    }
}
