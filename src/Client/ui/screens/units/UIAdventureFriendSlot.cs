using Kestrin.Engine;

namespace Kestrin.Client.Units;

/// <summary>The heroes that a friend offers.</summary>
public enum EUnitSlot
{
    Slot_1,
    Slot_2,
    Slot_3,
    Max,
}

/// <summary>A friend who can lend a hero for a stage: up to three, as many as the friendship's rank allows.</summary>
public sealed class UIAdventureFriendSlot : Component
{
    /// <summary>The rank of the built-in friend, and of one whose rank the table lacks.</summary>
    const int experienceFixedTableID = 5;

    public Label label_FriendLevel,
        label_FriendName;
    public Sprite sprite_FriendRank;

    /// <summary>Covers a friend who has helped today.</summary>
    public SceneObject object_DisableFriendMark;
    public SceneObject selectMark;

    /// <summary>By <see cref="EUnitSlot"/>.</summary>
    public UICharacterStatInform[] unitInforms;

    /// <summary>By <see cref="EUnitSlot"/>. The list's owner binds them.</summary>
    public Button[] unitButtons;

    /// <summary>By <see cref="EUnitSlot"/>: chosen, not available, in the team.</summary>
    public SceneObject[] object_SelectMarks,
        object_DisableMarks,
        object_ResistMarks;

    public UFriendData friendData { get; private set; } = null!;
    public long FriendNO => friendData.userNo;
    public int FriendRank => friendData.friendRankLevel;
    public int FriendLevel => friendData.userLevel;

    /// <summary>The friend has helped today.</summary>
    public bool UseFriendUnit { get; private set; }

    /// <summary>0 for a place without a hero.</summary>
    public long[] friendSlotUnitNOs { get; } = new long[(int)EUnitSlot.Max];
    public bool[] isAbleSelectUnits { get; } = new bool[(int)EUnitSlot.Max];

    /// <summary>The hero that the list's owner has chosen in this row.</summary>
    public long selectFriendUnitNo { get; set; }

    public void MakeSlot(UFriendData friend)
    {
        friendData = friend;
        UseFriendUnit =
            friend.friendWithTime != DateTime.MinValue
            && Player.GetServerUtcTimeToNow(friend.friendWithTime).Date == Player.GetNowTime().Date;
        var rank =
            (friend.isExperienceFriend ? null : Tables.GetFriendRankTable(FriendRank))
            ?? Tables.GetFriendRankTable(experienceFixedTableID);
        DisableSelectMark();
        DisableResistMark();
        SetSelectMark(false);
        label_FriendLevel.Text = $"Lv.{FriendLevel}";
        label_FriendName.Text = friend.userNick;
        Tables.GetGameImgTable(rank?.grade_icon ?? 0)?.SettingSpriteImg(sprite_FriendRank);
        object_DisableFriendMark.SetActive(UseFriendUnit);
        for (var slot = EUnitSlot.Slot_1; slot < EUnitSlot.Max; slot++)
            ShowHero((int)slot, rank?.leader_open ?? 0);
    }

    void ShowHero(int place, int openPlaces)
    {
        var hero = friendData.FindUnitData(friendData.teamLeaderUnitNos.ElementAtOrDefault(place));
        var isOpen = place < openPlaces && place < friendData.teamLeaderUnitNos.Count;
        friendSlotUnitNOs[place] = hero?.unitNo ?? 0;
        isAbleSelectUnits[place] = isOpen;
        unitButtons[place].IsEnabled = isOpen;
        unitInforms[place].SetCharacterStatByData(isOpen ? hero : null);
        object_DisableMarks[place].SetActive(!isOpen || hero == null);
    }

    /// <summary>Marks the whole row.</summary>
    public void SetSelectMark(bool isShown) => selectMark.SetActive(isShown);

    public void SetSelectMark(long unitNo) => Mark(object_SelectMarks, unitNo);

    public void SetResistMark(long unitNo) => Mark(object_ResistMarks, unitNo);

    public void DisableSelectMark() => Mark(object_SelectMarks, 0);

    public void DisableResistMark() => Mark(object_ResistMarks, 0);

    void Mark(SceneObject[] marks, long unitNo)
    {
        var marked = unitNo == 0 ? -1 : Array.IndexOf(friendSlotUnitNOs, unitNo);
        foreach (var (place, mark) in marks.Index())
            mark.SetActive(place == marked);
    }
}

/// <summary>Orders friends' rows by renaming them; the list's owner lays them out anew.</summary>
public sealed class UIAdventureFriendSort : Component
{
    /// <summary>Names count down from here, so that the highest level or rank comes first.</summary>
    const int LastName = 100000;

    /// <summary>Taken off the names of friends who haven't helped today, which puts them before all others.</summary>
    const int FreeToday = 10000;

    public SceneObject object_SortRoot;

    List<UIAdventureFriendSlot> friendItemList = [];

    public void ShowSortFriendList(List<UIAdventureFriendSlot> rows)
    {
        friendItemList = rows;
        object_SortRoot.SetActive(true);
    }

    public void CloseSortFriendList() => object_SortRoot.SetActive(false);

    public void OnSortFriendLevel() => FriendItemSort(row => row.FriendLevel);

    public void OnSortFriendRank() => FriendItemSort(row => row.FriendRank);

    void FriendItemSort(Func<UIAdventureFriendSlot, int> key)
    {
        foreach (var row in friendItemList)
            row.Object.Name = $"{LastName - key(row) - (row.UseFriendUnit ? 0 : FreeToday):0000000}";
        CloseSortFriendList();
    }
}
