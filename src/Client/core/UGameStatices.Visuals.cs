using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Which model a hero is shown with, and which skin the lobby uses.</summary>
public static partial class UGameStatices
{
    /// <summary>
    /// True from the login until the lobby shows the publisher's notices. The ship's arrival and the request for the store's offers come
    /// before that.
    /// </summary>
    public static bool isLauncherEnter;

    /// <summary>The costume, if it is worn openly, or the hero; before the awakening if the player likes that better.</summary>
    /// <param name="checkNonUltimate">Whether that wish counts here.</param>
    public static int GetUnitVisualTableID(UNetworkUnitData? unit, bool checkNonUltimate = true) =>
        GetUnitVisualTableID(unit, checkNonUltimate, Player.GetCurrentNetworkTypeInCostumeData);

    /// <summary>For a hero of another account.</summary>
    public static int GetUnitVisualTableID(UNetworkUnitData? unit, UNetworkUserData owner) =>
        GetUnitVisualTableID(unit, false, owner.FindCostumeData);

    public static int GetUnitVisualTableIDWithNonUltimateOption(UNetworkUnitData? unit, UNetworkUserData owner) =>
        GetUnitVisualTableID(unit, true, owner.FindCostumeData);

    static int GetUnitVisualTableID(UNetworkUnitData? unit, bool checkNonUltimate, Func<long, UNetworkCostumeData?> findCostume)
    {
        if (unit == null)
            return 0;
        if (
            unit.EquipCostumeNo != 0
            && findCostume(unit.EquipCostumeNo) is { isShow: true } worn
            && Tables.GetCostumeInfoTable(worn.costumeTableID) is { } costume
        )
            return costume.unit_visual_id;
        return
            checkNonUltimate
            && unit.isShowNonUltimate
            && Tables.GetUnitTable(unit.unitTableID) is { } row
            && row.IsUltimateUp()
            && Tables.GetUnitTable(row.basic_visual_id) is { } plain
            ? plain.id
            : unit.unitTableID;
    }

    /// <summary>The hero has been in the territory war today and may not go again.</summary>
    public static bool IsGuildDominionLimitUnit(UNetworkUnitData unit)
    {
        var player = Player;
        return unit.guildDominionLimitDay != DateTime.MinValue
            && player.GetServerUtcTimeToNow(unit.guildDominionLimitDay).Date == player.GetNowTime().Date;
    }

    /// <summary>The experience that a hero gives as reinforce material.</summary>
    public static int CalculateExpByUnitData(UNetworkUnitData unit, int targetBattleStyle) =>
        GrowthRules.MaterialExp(Tables, unit.unitTableID, unit.rareGrade, unit.unitGrade, unit.unitExp, targetBattleStyle);

    /// <summary>Tutorials need the default lobby, because they point at its widgets.</summary>
    public static bool IsUseDefaultLobbySkin() =>
        IsInTutorial || UClientGameDataUtil.clientData.lobbySkinID == DEFAULT_LOBBY_SKIN_ID;

    static bool IsInTutorial => Player is { isTutorialRunning: true } or { isFirstTutorialRun: true };

    public static bool IsLobbyScene(string scene) => Tables.GetGameSkinTableList().Exists(skin => skin.lobby_skin_name == scene);

    /// <summary>The scene of the chosen skin. A new skin chooses itself, until the player takes another.</summary>
    public static string GetLobbySkinSenceName()
    {
        if (Player.isTutorialRunning)
            return CONST_LobbySceneName;
        var settings = UClientGameDataUtil.clientData;
        var count = Tables.GetGameSkinTableList().Count;
        if (settings.lobbySkinCount != count)
        {
            settings.lobbySkinID = count;
            settings.lobbySkinCount = count;
        }
        if (Player.isFirstTutorialRun || Tables.GetGameSkinTable(settings.lobbySkinID) == null)
            settings.lobbySkinID = DEFAULT_LOBBY_SKIN_ID;
        UClientGameDataUtil.SaveClientData();
        return Tables.GetGameSkinTable(settings.lobbySkinID)?.lobby_skin_name ?? CONST_LobbySceneName;
    }
}
