using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

/// <summary>Inventory limits for heroes, orbs and emblems; team power.</summary>
public abstract partial class UIBaseCtrl
{
    static readonly Color levelColor = Palette.Charcoal,
        levelEdge = Palette.Silver.WithAlpha(50 / 255f),
        topLevelColor = Palette.Brass,
        topLevelEdge = Color.Black.WithAlpha(50 / 255f);

    /// <summary>Writes the level, in gold at the grade's maximum.</summary>
    public static void SetUnitLevel(Label? inLabel, int inUnitGrade, int inUnitLevel)
    {
        if (!inLabel.Lives())
            return;
        var isTop = inUnitLevel == LevelRules.MaxHeroLevel(Tables, inUnitGrade);
        inLabel.Text = $"Lv.{inUnitLevel}";
        (inLabel.Color, inLabel.EffectColor) = isTop ? (topLevelColor, topLevelEdge) : (levelColor, levelEdge);
    }

    public static string? GetHeroName(UNetworkUnitData? inUnitData) =>
        inUnitData != null && Tables.GetUnitTable(inUnitData.unitTableID) is { } row
            ? Tables.GetGameStringTableText(row.ui_string)
            : null;

    /// <summary>Whether there is a free place; otherwise the player is asked what to do about it.</summary>
    /// <param name="inMinusValue">
    /// So many heroes will leave at the same time; below zero when more than one wants to come aboard.
    /// </param>
    public bool IsValidUnitInventoryCount(int inMinusValue = 0)
    {
        var account = Player.netPlayerData;
        var count = account.unitDatas.Count;
        if (count - inMinusValue < account.unitInvenMaxCount)
            return true;
        var most = Tables.GetDefineTableValue(DEFINE_VALUE.UNIT_INVEN_MAX);
        // How many have to leave until there is room.
        string Full(int text) =>
            string.Format(Tables.GetGameStringTableText(text), count - inMinusValue - account.unitInvenMaxCount + 1);
        if (count - inMinusValue < most)
            UISystemDialog.ShowPopupDialog_Three(
                EStrID.Warring,
                Full(TextKey.Unit_Inven_Max),
                EStrID.Unit_Inven_Extention,
                EStrID.Goto_Unit_Inven,
                GoToCashShop,
                GoToTeamManagement
            );
        else
            UISystemDialog.ShowPopupDialog_Two(
                EStrID.Warring,
                Full(TextKey.CabinsFullForGood),
                EStrID.Goto_Unit_Inven,
                EStrID.Cancel,
                GoToTeamManagement
            );
        return false;
    }

    public static bool IsValidOrbInventoryCount() => HasRoom(EEquipItemType.Orb, DEFINE_VALUE.ORB_MAX_COUNT);

    public static bool IsValidEmblemInventoryCount() => HasRoom(EEquipItemType.Emblem, DEFINE_VALUE.EMBLEM_MAX_COUNT);

    /// <summary>Equipped items don't count against the limit.</summary>
    static bool HasRoom(EEquipItemType kind, DEFINE_VALUE limit) =>
        Player.netPlayerData.orbDatas.Values.Count(item => item.useUnitNo == 0 && item.itemType == kind)
        < Tables.GetDefineTableValue(limit);

    public void GoToTeamManagement()
    {
        Player.currentSummonType = SUMMON_TYPE.None;
        GoMakeRoom(SceneName.HeroManagement1);
    }

    /// <summary>Opens the shop's page for more inventory places.</summary>
    public void GoToCashShop()
    {
        var player = Player;
        player.openInventoryExpand = true;
        player.currentSummonType = SUMMON_TYPE.None;
        player.goToCashStoreCategory = CASH_STORE_DIRECT_CATEGORY.Function;
        GoMakeRoom(SceneName.Shop);
    }

    /// <summary>The player looks after the full cabins on another screen.</summary>
    protected virtual void GoMakeRoom(SceneName screen)
    {
        GetUIBaseChildComponent<CommonTopMenuCtrl>()?.SetCameraShow(true);
        Menus.GoTo(screen, backTo: SceneName.Lobby);
    }

    /// <summary>The team's power, without the tag hero.</summary>
    public static int GetUpdatedTeamFightingPower(IReadOnlyList<UNetworkUnitData?> inTeamList) =>
        inTeamList.Where((_, slot) => slot != (int)ETeamSlotType.TeamSlot_TagForLeader).Sum(Player.GetFightingPower);

    public static void UpdateTeamFightingPower(IReadOnlyList<UNetworkUnitData?> inTeamList, Label? inLabel) =>
        Write(inLabel, $"{GetUpdatedTeamFightingPower(inTeamList):N0}");

    /// <summary>Removes a consumed hero from the festival's wave teams that are saved on this device.</summary>
    public static void SaveLocalGoAndStopTeamEdit(long _unitNo)
    {
        var teams = UClientGameDataUtil.clientData.goAndStopRegTeam;
        var isChanged = false;
        for (var team = 0; team < teams.GetLength(0); team++)
        for (var place = 0; place < teams.GetLength(1); place++)
        {
            if (teams[team, place] != _unitNo)
                continue;
            teams[team, place] = 0;
            isChanged = true;
        }
        if (isChanged)
            UClientGameDataUtil.SaveClientData();
    }
}
