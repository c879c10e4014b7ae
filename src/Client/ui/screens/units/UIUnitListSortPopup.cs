/*
 * Lets the player pick an order for heroes from two drop-down lists, where the family chosen in
 * the first decides which entries the second shows. PostAwake has to run first: it gives each
 * entry its popup and connects the two buttons. A click on an entry comes back through
 * OnSelectMainItem or OnSelectSubItem, which store the choice, copy the entry's text to a label
 * and close both lists. Nothing is sorted here; the chosen order waits in GetSortCondition.
 */
using Kestrin.Engine;
using static Kestrin.Client.Units.UIUnitListSortPopup;

namespace Kestrin.Client.Units;

/// <summary>Chooses an order for heroes in two steps: a family of orders, then one of the family.</summary>
public sealed class UIUnitListSortPopup : Component
{
    public enum EMainList
    {
        Normal,
        Grade,
        Level,
        Realm,
        UnitType,
        SkillType,
        None,
    }

    /// <summary>
    /// The sequence of the members matters: a family is the range from its First to its Last, and a
    /// member's number is its index in subItemList. Realm runs from Selvas (14) to Traga (18), so a
    /// member put between them would join that family and shift all that follow.
    /// </summary>
    public enum ESubList
    {
        Team,
        Time,
        GradeUp,
        GradeDown,
        LevelUp,
        LevelDown,
        Defence,
        Attack,
        Support,
        Stun,
        Arial,
        Down,
        Knockback,
        Position,
        Selvas,
        Myers,
        Inua,
        Jin,
        Traga,
        None,
    }

    /// <summary>A family's first and last order, and the one that it begins with.</summary>
    static readonly Dictionary<EMainList, (ESubList First, ESubList Last, ESubList Usual)> families = new()
    {
        [EMainList.Normal] = (ESubList.Team, ESubList.Time, ESubList.Team),
        [EMainList.Grade] = (ESubList.GradeUp, ESubList.GradeDown, ESubList.GradeUp),
        [EMainList.Level] = (ESubList.LevelUp, ESubList.LevelDown, ESubList.LevelUp),
        [EMainList.Realm] = (ESubList.Selvas, ESubList.Traga, ESubList.Selvas),
        [EMainList.UnitType] = (ESubList.Defence, ESubList.Support, ESubList.Attack),
        [EMainList.SkillType] = (ESubList.Stun, ESubList.Position, ESubList.Stun),
    };

    public Button mainListButton,
        subListButton;

    /// <summary>By <see cref="EMainList"/> and by <see cref="ESubList"/>.</summary>
    public UIUnitListSortItem[] mainItemList,
        subItemList;
    public Label mainSortLabel,
        subSortLabel;

    EMainList currentSelectMain;
    /// <summary>
    /// Before any choice the order is Time, although the family is Normal, the enum's zero value,
    /// whose usual order is Team.
    /// </summary>
    ESubList currentSelectSub = ESubList.Time;
    bool isMainOpen,
        isSubOpen;

    public void PostAwake()
    {
        foreach (var item in mainItemList.Concat(subItemList))
            item.PostAwake(this);
        mainListButton.Clicked.Set(OnClickMainListBtn);
        subListButton.Clicked.Set(OnClickSubListBtn);
        CloseBoth();
    }

    public ESubList GetSortCondition() => currentSelectSub;

    public void OpenMainSelect() => ShowMain(true);

    public void CloseMainSelect() => ShowMain(false);

    public void OpenSubSelect() => ShowSub(true);

    public void CloseSubSelect() => ShowSub(false);

    void ShowMain(bool isOpen)
    {
        isMainOpen = isOpen;
        foreach (var item in mainItemList)
            item.Object.SetActive(isOpen);
    }

    void ShowSub(bool isOpen)
    {
        isSubOpen = isOpen;
        // EMainList.None has no family, so the lookup fails and no entry is shown. For Level the
        // range is 4 to 5, which leaves just LevelUp and LevelDown visible.
        var isListed = families.TryGetValue(currentSelectMain, out var family) && isOpen;
        foreach (var item in subItemList)
            item.Object.SetActive(isListed && item.subSortType >= family.First && item.subSortType <= family.Last);
    }

    void CloseBoth()
    {
        CloseMainSelect();
        CloseSubSelect();
    }

    public void OnClickMainListBtn()
    {
        ShowMain(!isMainOpen);
        // Leaves the chosen order as it is, unlike a click on the second button while its list is
        // open.
        CloseSubSelect();
    }

    /// <summary>Closing the list without a choice goes back to the family's usual order.</summary>
    public void OnClickSubListBtn()
    {
        // Read before CloseBoth, which clears isSubOpen; read after it, every click would open the
        // list.
        var wasOpen = isSubOpen;
        CloseBoth();
        if (wasOpen)
            SubSortNoneSelectSetting();
        else
            OpenSubSelect();
    }

    public void OnSelectMainItem(EMainList main)
    {
        currentSelectMain = main;
        mainSortLabel.Text = mainItemList.ElementAtOrDefault((int)main)?.sortTypeLabel.Text ?? "";
        // Keeps the order within the new family: a change to Grade selects GradeUp at once. None
        // has no family, so the former order stays, and the lists are closed by the call below
        // alone.
        SubSortNoneSelectSetting();
        CloseBoth();
    }

    public void OnSelectSubItem(ESubList sub)
    {
        currentSelectSub = sub;
        subSortLabel.Text = subItemList.ElementAtOrDefault((int)sub)?.sortTypeLabel.Text ?? "";
        CloseBoth();
    }

    public void SubSortNoneSelectSetting()
    {
        if (families.TryGetValue(currentSelectMain, out var family))
            OnSelectSubItem(family.Usual);
    }
}

/// <summary>An entry of either list of <see cref="UIUnitListSortPopup"/>.</summary>
public sealed class UIUnitListSortItem : Component
{
    /// <summary>None for an entry of the second list.</summary>
    public EMainList mainSortType = EMainList.None;
    public ESubList subSortType = ESubList.None;
    public Label sortTypeLabel;

    UIUnitListSortPopup? eventSendObject;

    public void PostAwake(UIUnitListSortPopup inEventSendObject)
    {
        eventSendObject = inEventSendObject;
        Get<Button>()?.Clicked.Set(OnSortButton);
    }

    public void OnSortButton()
    {
        if (mainSortType == EMainList.None)
            eventSendObject?.OnSelectSubItem(subSortType);
        else
            eventSendObject?.OnSelectMainItem(mainSortType);
    }
}
