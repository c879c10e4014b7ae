using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Units;

/// <summary>Why a hero in the list is covered. Max is a cover without a reason.</summary>
public enum EDisableMarkType
{
    TeamSetting,
    Explore,
    Lock,
    Max,
}

/// <summary>
/// A hero in a list, with what a screen marks it with. The marks live here because cells are reused while the list scrolls;
/// what a cell shows is looked up once.
/// </summary>
public sealed class ScrollHero(UNetworkUnitData unit)
{
    /// <summary>
    /// Answers of the server replace the account's records while the list is shown. Whoever isn't in the account, or no longer, stays
    /// as listed.
    /// </summary>
    public UNetworkUnitData Unit => Player.netPlayerData.FindUnitData(unit.unitNo) ?? unit;
    public long scrollUnitNO => unit.unitNo;

    /// <summary>Nothing for a hero that the tables don't know.</summary>
    public UTable_Unit? Row { get; } = Tables.GetUnitTable(unit.unitTableID);
    public Picture? Portrait { get; } = UGameStatices.GetUnitTexture(unit.unitTableID, unit.EquipCostumeTableID);
    public string Level { get; } = $"Lv. {unit.unitLevel}";

    /// <summary>It can't rise further in its grade.</summary>
    public bool HasTopLevel { get; } = unit.unitLevel == LevelRules.MaxHeroLevel(Tables, unit.unitGrade);

    /// <summary>A cell has no room for an awakened form's longer name: it shows the plain one, in another colour.</summary>
    public string Name { get; } = PlainFormOf(Tables.GetUnitTable(unit.unitTableID))?.GetUnitName() ?? "";
    public SpriteSource? StyleIcon { get; } = Tables.GetUnitTable(unit.unitTableID)?.GetBattleTypeIcon();
    public SpriteSource? RealmIcon { get; } = Tables.GetUnitTable(unit.unitTableID)?.GetCountryIcon();

    /// <summary>Why it can't go into the battle that is prepared.</summary>
    public string Limit { get; private set; } = HeroLimit.TextOf(unit);

    /// <summary>Any team of the account that is shown; as it was when the list was last sorted.</summary>
    public bool IsInTeam { get; internal set; }

    /// <summary>Nothing while the hero is not covered.</summary>
    public EDisableMarkType? Cover { get; private set; }
    public bool HasPadlock { get; private set; } = unit.isLockUnit;
    public bool IsNotOwned { get; private set; }

    /// <summary>It is chosen for a team slot.</summary>
    public bool IsSelected { get; private set; }

    /// <summary>The number on its material mark; nothing without the mark.</summary>
    public int? MaterialCount { get; private set; }

    /// <summary>Tells the cell that shows the hero at the moment.</summary>
    internal event Action? Changed;

    static UTable_Unit? PlainFormOf(UTable_Unit? row) =>
        row?.IsUltimateUp() == true ? Tables.GetUnitTable(row.basic_visual_id) : row;

    public bool IsActiveLockMark() => Cover == EDisableMarkType.Lock;

    public bool IsActiveTeamLockMark() => Cover != null;

    /// <summary>On the guild raid's screen: the hero has fought there today.</summary>
    public bool IsRaidLock() =>
        Player.loadingToNextSceneMode == ESceneModeType.Scene_GuildIntermission
        && Unit.raidUseDay.Date == Player.GetNowTime().Date;

    /// <summary>The cover carries one reason, the last one set.</summary>
    public void SetDiableMark(bool isActive, EDisableMarkType type)
    {
        Cover = isActive ? type : null;
        Changed?.Invoke();
    }

    public void SetUnitLockMark(bool isActive)
    {
        HasPadlock = isActive;
        Changed?.Invoke();
    }

    public void SetUnitSelectMark(bool isActive)
    {
        IsSelected = isActive;
        Changed?.Invoke();
    }

    public void SetMaterialCountMark(bool isActive, int count)
    {
        MaterialCount = isActive ? count : null;
        Changed?.Invoke();
    }

    public void UpdateLimitMark()
    {
        Limit = HeroLimit.TextOf(Unit);
        Changed?.Invoke();
    }

    /// <summary>Covers a kind of hero that the player has never had.</summary>
    public void CheckHaveUnit() =>
        SetNotOwned(!Player.netPlayerData.IsAcquiredUnit(Unit.unitTableID) && !Player.netPlayerData.IsNewUnit(Unit.unitTableID));

    internal void SetNotOwned(bool isNotOwned)
    {
        IsNotOwned = isNotOwned;
        Changed?.Invoke();
    }

    /// <summary>Covers a hero that can't be consumed: exploring goes before a team, a team before the lock.</summary>
    public void MarkUse()
    {
        var account = Player.netPlayerData;
        HasPadlock = Unit.isLockUnit;
        Cover =
            account.IsRegisteredExploreUnit(Unit.unitNo) ? EDisableMarkType.Explore
            : account.IsRegisteredTeam(Unit.unitNo) ? EDisableMarkType.TeamSetting
            : Unit.isLockUnit ? EDisableMarkType.Lock
            : null;
        Changed?.Invoke();
    }

    public bool Controls(EOnceApplyType kind) => Unit.skillUncontrolType[0] == kind || Unit.skillUncontrolType[1] == kind;
}
