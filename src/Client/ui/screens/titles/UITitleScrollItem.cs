using Kestrin.Client.Achievements;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Titles;

/// <summary>A title in the book: who wears it, or how it is earned.</summary>
public sealed class UITitleScrollItem : UIBaseCtrl
{
    public UITitleItemInform titleItemInform;
    public UICharacterStatInform equipUnitInform;

    /// <summary>Chosen; worn; worn by the book's hero, whose portrait then has a frame; worn by nobody; not earned yet.</summary>
    public SceneObject object_SelectMark,
        object_EquipMark,
        applyIcon,
        object_emptyUnitMark,
        object_LockMark;

    /// <summary>Tells how the title is earned, in place of its bonuses.</summary>
    public SceneObject object_Acquire;
    public Label label_AcquireDec;

    Action<int>? click;
    bool isLockTitleItem;

    public UTable_UnitTitle Title { get; private set; } = null!;
    public int TitleItemID => Title.id;

    public void SetUnitTitleItem(UTable_UnitTitle title, Action<int> onClick)
    {
        Title = title;
        click = onClick;
        titleItemInform.MakeSlot(title.id);
    }

    /// <param name="hero">For whom the book is open.</param>
    public void SetTitleItemInform(long hero)
    {
        SetSelectMark(false);
        SetTitmeItemLock(hero);
    }

    /// <summary>Shows who wears the title, or how it is earned.</summary>
    void SetTitmeItemLock(long hero)
    {
        var account = Player.netPlayerData;
        var owned = account.FindTitleItem(TitleItemID);
        isLockTitleItem = owned == null;
        var isEarned = isLockTitleItem && IsEarned(TitleItemID);
        label_AcquireDec.Text = Tables.GetGameStringTableText(isEarned ? TextKey.TitleWaits : Title.title_condition_string_id);
        ShowAcquire(isEarned);
        object_LockMark.SetActive(isLockTitleItem);
        titleItemInform.SetDim(isLockTitleItem);
        var wearer = account.FindUnitData(owned?.useUnitNo ?? 0);
        equipUnitInform.SetCharacterStatByData(wearer);
        SetEquipMark(wearer != null);
        applyIcon.SetActive(wearer?.unitNo == hero);
        object_emptyUnitMark.SetActive(wearer == null);
    }

    /// <summary>Its achievement is done, and only has to be collected.</summary>
    static bool IsEarned(int title) =>
        Tables.GetAchieveTableList().Find(row => row.achieve_reward_id == title) is { } goal && GoalProgress.IsClaimable(goal);

    public void SetSelectMark(bool isActive) => object_SelectMark.SetActive(isActive);

    public void SetEquipMark(bool isActive) => object_EquipMark.SetActive(isActive);

    void ShowAcquire(bool isShown)
    {
        object_Acquire.SetActive(isShown);
        titleItemInform.ShowAbilities(!isShown);
    }

    public void OnClickItem()
    {
        if (!isLockTitleItem)
            click?.Invoke(TitleItemID);
    }

    public void OnAcquireBtn()
    {
        if (isLockTitleItem)
            ShowAcquire(object_Acquire is { ActiveSelf: false });
    }
}
