using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Titles;

/// <summary>A title in the book: who wears it, or how it is earned.</summary>
public sealed class UITitleScrollItem : UIBaseCtrl
{
    public UITitleItemInform titleItemInform;
    public UICharacterStatInform equipUnitInform;

    /// <summary>Chosen; worn by the book's hero; not earned yet.</summary>
    public SceneObject object_SelectMark,
        applyIcon,
        object_LockMark;

    /// <summary>Tells how the title is earned, in place of its bonuses.</summary>
    public SceneObject object_Acquire;
    public Label label_AcquireDec;

    Action<int>? click;
    bool isLockTitleItem;

    public UTable_UnitTitle? Title { get; private set; }

    public void SetUnitTitleItem(UTable_UnitTitle title, Action<int> onClick)
    {
        Title = title;
        click = onClick;
        titleItemInform.MakeSlot(title.id);
        Write(label_AcquireDec, Tables.GetGameStringTableText(title.title_condition_string_id));
    }

    public void SetTitleItemInform(long hero)
    {
        var account = Player.netPlayerData;
        var owned = account.FindTitleItem(Title!.id);
        isLockTitleItem = owned == null;
        SetSelectMark(false);
        ShowAcquire(false);
        object_LockMark.SetActive(isLockTitleItem);
        titleItemInform.SetDim(isLockTitleItem);
        var wearer = account.FindUnitData(owned?.useUnitNo ?? 0);
        equipUnitInform.SetCharacterStatByData(wearer);
        applyIcon.SetActive(wearer?.unitNo == hero);
    }

    public void SetSelectMark(bool isActive) => object_SelectMark.SetActive(isActive);

    void ShowAcquire(bool isShown)
    {
        object_Acquire.SetActive(isShown);
        titleItemInform.ShowAbilities(!isShown);
    }

    public void OnClickItem()
    {
        if (!isLockTitleItem)
            click?.Invoke(Title!.id);
    }

    public void OnAcquireBtn()
    {
        if (isLockTitleItem)
            ShowAcquire(object_Acquire is { ActiveSelf: false });
    }
}
