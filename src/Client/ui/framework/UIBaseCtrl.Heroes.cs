using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

/// <summary>Room for heroes and what they wear, and their teams.</summary>
public abstract partial class UIBaseCtrl
{
    static readonly Color levelColor = Palette.Charcoal,
        levelEdge = Palette.Silver.WithAlpha(50 / 255f),
        topLevelColor = Palette.Brass,
        topLevelEdge = Color.Black.WithAlpha(50 / 255f);

    /// <summary>Golden at the top of the grade.</summary>
    public static void SetUnitLevel(Label? inLabel, int inUnitGrade, int inUnitLevel)
    {
        if (!inLabel.Lives())
            return;
        var isTop = inUnitLevel == LevelRules.MaxHeroLevel(Tables, inUnitGrade);
        inLabel.Text = $"Lv.{inUnitLevel}";
        (inLabel.Color, inLabel.EffectColor) = isTop ? (topLevelColor, topLevelEdge) : (levelColor, levelEdge);
    }

    /// <summary>Whether there is a free place; otherwise the player is asked what to do about it.</summary>
    /// <param name="inMinusValue">So many heroes will leave at the same time.</param>
    public bool IsValidUnitInventoryCount(int inMinusValue = 0)
    {
        var account = Player.netPlayerData;
        var count = account.unitDatas.Count;
        if (count - inMinusValue < account.unitInvenMaxCount)
            return true;
        var most = Tables.GetDefineTableValue(DEFINE_VALUE.UNIT_INVEN_MAX);
        string Full(int limit) => string.Format(Tables.GetGameStringTableText(EStrID.Unit_Inven_Max), count - limit);
        if (count - inMinusValue < most)
            UISystemDialog.ShowPopupDialog_Three(
                EStrID.Warring,
                Full(account.unitInvenMaxCount),
                EStrID.Unit_Inven_Extention,
                EStrID.Goto_Unit_Inven,
                GoToCashShop,
                GoToTeamManagement
            );
        else
            UISystemDialog.ShowPopupDialog_Two(
                EStrID.Warring,
                Full(most),
                EStrID.Goto_Unit_Inven,
                EStrID.Cancel,
                GoToTeamManagement
            );
        return false;
    }

    public static bool IsValidOrbInventoryCount() => HasRoom(EEquipItemType.Orb, DEFINE_VALUE.ORB_MAX_COUNT);

    public static bool IsValidEmblemInventoryCount() => HasRoom(EEquipItemType.Emblem, DEFINE_VALUE.EMBLEM_MAX_COUNT);

    /// <summary>What is worn takes no room.</summary>
    static bool HasRoom(EEquipItemType kind, DEFINE_VALUE limit) =>
        Player.netPlayerData.orbDatas.Values.Count(item => item.useUnitNo == 0 && item.itemType == kind)
        < Tables.GetDefineTableValue(limit);

    public void GoToTeamManagement()
    {
        Player.currentSummonType = SUMMON_TYPE.None;
        Leave(SceneName.HeroManagement1);
    }

    /// <summary>To buy more places.</summary>
    public void GoToCashShop()
    {
        var player = Player;
        player.openInventoryExpand = true;
        player.currentSummonType = SUMMON_TYPE.None;
        player.goToCashStoreCategory = CASH_STORE_DIRECT_CATEGORY.Function;
        Leave(SceneName.Shop);
    }

    void Leave(SceneName screen)
    {
        GetUIBaseChildComponent<CommonTopMenuCtrl>()?.SetCameraShow(true);
        Menus.GoTo(screen, backTo: SceneName.Lobby);
    }

    /// <summary>Without the tag hero.</summary>
    public static int GetUpdatedTeamFightingPower(IReadOnlyList<UNetworkUnitData?> inTeamList) =>
        inTeamList.Where((_, slot) => slot != (int)ETeamSlotType.TeamSlot_TagForLeader).Sum(Player.GetFightingPower);

    /// <summary>A hero that is gone leaves the teams that are kept on this device for the festival's waves.</summary>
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
