using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>
/// An account as the server describes it: the player's own, or somebody's who is visited or fought. Who wears what stands on the
/// orbs, emblems and costumes, and on the heroes for titles; the other side is worked out here after each change.
/// </summary>
public partial class UNetworkUserData
{
    public long userNo;
    public string userNick = "UserNickName";
    public int userLevel = 1,
        userExp;
    public int userCurrentLevelExp; // within the level
    public float userExpPer; // share of the level that is done
    public int unitInvenMaxCount;
    public long lastPlayTeamLeaderUnitNo;
    public UNetworkPVPData pvpData = new();

    public readonly Dictionary<long, UNetworkUnitData> unitDatas = [];
    public readonly Dictionary<long, UNetworkOrbData> orbDatas = []; // emblems too
    public readonly Dictionary<int, UNetworkTitleData> titleDatas = [];
    public readonly Dictionary<long, UNetworkCostumeData> costumeDatas = [];
    public List<_COLLECT_ITEM_INFO> collectItemInfoList = [];
    public List<_EXACHIEVE_INFO> exAchievementList = [];
    public List<_PACKAGE_INFO> packageProductInfoList = [];
    public readonly List<ePackageCate> purchasedPackageProductList = []; // since the start of the game

    public void SetUserLevel(int exp)
    {
        userExp = exp;
        UserLevelSetting(exp);
    }

    /// <summary>Sets the level and the way to the next one, but not the experience itself.</summary>
    public void UserLevelSetting(int exp) => (userLevel, userCurrentLevelExp, userExpPer) = UGameStatices.CalculUserLevel(exp);

    /// <summary>Replaces all heroes. In the versus mode the server's level counts, whatever the experience says.</summary>
    public void SetUserUnitData(List<_UNIT_INFO> units, bool isBot = false, bool isPVPMode = false)
    {
        unitDatas.Clear();
        SetUnits(units, isBot, isPVPMode);
        foreach (var team in LooseTeams)
            team.DropMissing(this);
    }

    /// <summary>Adds or replaces these heroes alone.</summary>
    public void SetChangeUserUnitData(List<_UNIT_INFO> units, bool isBot = false) => SetUnits(units, isBot, false);

    void SetUnits(List<_UNIT_INFO> units, bool isBot, bool isPVPMode)
    {
        foreach (var info in units)
        {
            if (info._nUnitNo < 1 || Tables.GetUnitTable(info._nUnitId) == null)
                continue;
            if (!isBot && (info._nLevel == 0 || info._nLevel > LevelRules.MaxHeroLevel(Tables, info._nGrade)))
                continue;
            var unit = new UNetworkUnitData(
                info._nUnitNo,
                info._nUnitId,
                info._nGrade,
                info._nUltimateGrade,
                info._nExp,
                info._nSkillLevel1,
                info._nSkillLevel2,
                titleID: info._nTitleId,
                isLock: info._bLock,
                exploreCardNo: info._nExploreCardNo,
                isShowNonUltimate: info._nUltimateShow != 0
            )
            {
                raidUseDay = info._dtGuildRaidUseDatetime,
                guildDominionLimitDay = info._dtGuildDominationUseDatetime,
                isGuildDominionDefense = info._dominationDefense,
                isGuildDominionBattle = info._dominationBattle,
            };
            if (isPVPMode)
                unit.unitLevel = info._nLevel;
            unitDatas[unit.unitNo] = unit;
            OnUnit(unit.unitTableID);
        }
        UpdateUnitTitle();
        UpdateOrbData();
        UpdateUserCostumeData();
    }

    /// <summary>Called for each kind of hero that is in the account.</summary>
    protected virtual void OnUnit(int unitTableID) { }

    public UNetworkUnitData? FindUnitData(long unitNo) => unitDatas.GetValueOrDefault(unitNo);

    public int FindUnitToTableID(long unitNo) => FindUnitData(unitNo)?.unitTableID ?? 0;

    /// <summary>The first hero of this kind.</summary>
    public long FindUnitToUnitNo(int unitTableID) =>
        unitDatas.Values.FirstOrDefault(unit => unit.unitTableID == unitTableID)?.unitNo ?? 0;

    /// <summary>The hero's orbs go with it, its emblems stay.</summary>
    [Obsolete(Uncalled.SoFar)]
    public void DeleteByUnitNo(long unitNo)
    {
        if (FindUnitData(unitNo) is not { } unit)
            return;
        foreach (var orb in unit.EquipOrb.ToArray())
            DeleteByOrbItemNo(orb);
        unitDatas.Remove(unitNo);
    }

    /// <summary>Away on an expedition. So is a hero that doesn't exist: neither can be sold or used.</summary>
    public bool IsRegisteredExploreUnit(long unitNo) => FindUnitData(unitNo) is not { exploreCardNo: 0 };

    public void SetUserLastPlayLeaderUnit(long unitNo) => lastPlayTeamLeaderUnitNo = unitNo;

    public void SetUserOrbData(List<_ORB_INFO> orbs)
    {
        orbDatas.Clear();
        foreach (var info in orbs)
            AddOrbData(info);
        UpdateOrbData();
    }

    /// <summary>Items that the game doesn't know are left out.</summary>
    public void AddOrbData(_ORB_INFO info)
    {
        if (CreateOrbData(info) is { itemType: not EEquipItemType.None } orb)
            orbDatas[info.OrbNo] = orb;
    }

    public static UNetworkOrbData CreateOrbData(_ORB_INFO info) => new(info);

    public UNetworkOrbData? FindOrbData(long itemNo) => orbDatas.GetValueOrDefault(itemNo);

    /// <summary>Puts orbs and emblems on their wearers.</summary>
    public void UpdateOrbData()
    {
        foreach (var unit in unitDatas.Values)
        {
            Array.Clear(unit.EquipOrb);
            Array.Clear(unit.EquipEmblem);
        }
        foreach (var item in orbDatas.Values)
        {
            if (FindUnitData(item.useUnitNo) is not { } unit)
                continue;
            if (item.itemType == EEquipItemType.Orb)
                unit.EquipOrb[(int)item.obSlotType] = item.itemNo;
            else if (item.emblemEquipSlot != EEmblemEquipSlot.None)
                unit.EquipEmblem[(int)item.emblemEquipSlot] = item.itemNo;
        }
    }

    [Obsolete(Uncalled.SoFar)]
    public void UnEquipOrbSetting(UNetworkOrbData item)
    {
        if (item.itemType == EEquipItemType.Emblem)
        {
            if (item.emblemEquipSlot == EEmblemEquipSlot.None)
                return;
            item.emblemEquipSlot = EEmblemEquipSlot.None;
        }
        if (item.useUnitNo == 0)
            return;
        item.useUnitNo = 0;
        UpdateOrbData();
    }

    public void DeleteByOrbItemNo(long itemNo)
    {
        if (orbDatas.Remove(itemNo))
            UpdateOrbData();
    }

    /// <summary>Who wears them is known when the heroes come, so titles come first.</summary>
    public void SetUserTitleData(List<int> titles)
    {
        titleDatas.Clear();
        foreach (var title in titles)
            titleDatas[title] = new UNetworkTitleData(title);
    }

    public UNetworkTitleData? FindTitleItem(int titleTableID) => titleDatas.GetValueOrDefault(titleTableID);

    public void UpdateUnitTitle()
    {
        foreach (var title in titleDatas.Values)
            title.useUnitNo = 0;
        foreach (var unit in unitDatas.Values)
            if (FindTitleItem(unit.EquipTitle) is { } title)
                title.useUnitNo = unit.unitNo;
    }

    public void SetUserCostumeData(List<_COSTUME_INFO> costumes)
    {
        costumeDatas.Clear();
        foreach (var costume in costumes)
            AddCostumeData(costume);
        UpdateUserCostumeData();
    }

    public void AddCostumeData(_COSTUME_INFO costume) => costumeDatas[costume.CostumeNo] = new UNetworkCostumeData(costume);

    public UNetworkCostumeData? FindCostumeData(long costumeNo) => costumeDatas.GetValueOrDefault(costumeNo);

    public void DeleteCostumeDataByNo(long costumeNo) => costumeDatas.Remove(costumeNo);

    public void UpdateUserCostumeData()
    {
        foreach (var unit in unitDatas.Values)
        {
            unit.EquipCostumeNo = 0;
            unit.EquipCostumeTableID = 0;
        }
        foreach (var costume in costumeDatas.Values)
            if (FindUnitData(costume.useUnitNo) is { } unit)
            {
                unit.EquipCostumeNo = costume.costumeNo;
                unit.EquipCostumeTableID = costume.costumeTableID;
            }
    }

    public int GetCollectItemInfoCount(int itemID) => collectItemInfoList.Find(item => item.Id == itemID)?.Qty ?? 0;
}
