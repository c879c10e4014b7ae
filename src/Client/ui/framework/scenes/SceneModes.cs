/*
 * Translates between menu screens and the scene modes that represent them. One hand-written table
 * holds the pairs and a second is derived from it when the class is initialised, so both overloads
 * of Of are plain lookups. Neither fails on an unknown key: each answers with the none value of
 * its own enum. A new screen needs one line in the first table, and the reverse direction follows
 * from it.
 */
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>The modes that stand for menu screens in links, records and tables. A screen that none of them names needs no mode.</summary>
static class SceneModes
{
    /// <summary>
    /// Written out in full because one name can't be derived from the other: PuzzleInterMission
    /// goes with Scene_FestivalIntermission, and FestivalLobby with Scene_GoAndStopLobby. A mode
    /// may stand here only once, since the reverse table uses it as its key.
    /// </summary>
    static readonly Dictionary<SceneName, ESceneModeType> modes = new()
    {
        [SceneName.Guild] = ESceneModeType.Scene_Guild,
        [SceneName.GuildRaidIntermission] = ESceneModeType.Scene_GuildIntermission,
        [SceneName.Buddy] = ESceneModeType.Scene_Buddy,
        [SceneName.Lobby] = ESceneModeType.Scene_Lobby,
        [SceneName.Achievements] = ESceneModeType.Scene_Achievements,
        [SceneName.Compose] = ESceneModeType.Scene_Compose,
        [SceneName.CostumeMain] = ESceneModeType.Scene_CostumeMain,
        [SceneName.CostumeShop] = ESceneModeType.Scene_CostumeShop,
        [SceneName.PuzzleInterMission] = ESceneModeType.Scene_FestivalIntermission,
        [SceneName.FestivalShop] = ESceneModeType.Scene_FestivalShop,
        [SceneName.FestivalLobby] = ESceneModeType.Scene_GoAndStopLobby,
        [SceneName.GoAndStopInterMission] = ESceneModeType.Scene_GoAndStopInterMission,
        [SceneName.Help] = ESceneModeType.Scene_Help,
        [SceneName.HeroBook] = ESceneModeType.Scene_HeroBook,
        [SceneName.HeroStory] = ESceneModeType.Scene_HeroStory,
        [SceneName.HeroBookInfomation] = ESceneModeType.Scene_HeroBook_Information,
        [SceneName.HeroInfomation] = ESceneModeType.Scene_HeroInformation,
        [SceneName.HeroClassup] = ESceneModeType.Scene_HeroManagement_ClassUp,
        [SceneName.HeroManagement1] = ESceneModeType.Scene_HeroManagement_TeamSetting,
        [SceneName.HeroOrb] = ESceneModeType.Scene_HeroManagement_Orb,
        [SceneName.HeroOrbSell] = ESceneModeType.Scene_OrbMultiSell,
        [SceneName.HeroSell] = ESceneModeType.Scene_HeroManagement_UnitSell,
        [SceneName.HeroSkillLevelup] = ESceneModeType.Scene_HeroManagement_SkillLevelUp,
        [SceneName.HeroUltimate] = ESceneModeType.Scene_HeroManagement_Ultimate,
        [SceneName.HeroUpgrade] = ESceneModeType.Scene_HeroManagement_Reinforce,
        [SceneName.PVPInterMission] = ESceneModeType.Scene_PVPInterMission,
        [SceneName.RubyShop] = ESceneModeType.Scene_RubyStore,
        [SceneName.Shop] = ESceneModeType.Scene_CashStore,
        [SceneName.HeroSummon] = ESceneModeType.Scene_Summon,
        [SceneName.TimeShop] = ESceneModeType.Scene_TimeStore,
        [SceneName.TitleBook] = ESceneModeType.Scene_HeroManagement_Title,
        [SceneName.WorldMap] = ESceneModeType.Scene_WorldMap,
        [SceneName.InfinityTowerInterMission] = ESceneModeType.Scene_InfinityTowerInterMission,
        [SceneName.Expedition] = ESceneModeType.Scene_Expedition,
        [SceneName.Statistics] = ESceneModeType.Scene_ContentsStatistics,
        [SceneName.GuildDominionLobby] = ESceneModeType.Scene_GuildDominionLobby,
        [SceneName.GuildDominionField] = ESceneModeType.Scene_GuildDominionField,
    };

    /// <summary>
    /// Has to stay below modes: static fields are initialised from top to bottom, so above it modes
    /// would still be null. ToDictionary throws on a repeated mode, which would make the whole
    /// class unusable.
    /// </summary>
    static readonly Dictionary<ESceneModeType, SceneName> names = modes.ToDictionary(pair => pair.Value, pair => pair.Key);

    /// <summary>
    /// A screen without a line in the table gives Scene_None, so callers have to expect that value.
    /// </summary>
    public static ESceneModeType Of(SceneName name) => modes.GetValueOrDefault(name, ESceneModeType.Scene_None);

    /// <summary>
    /// Scene_None has no line either and gives SceneName.None, so a screen without a mode is lost
    /// on the way there and back.
    /// </summary>
    public static SceneName Of(ESceneModeType mode) => names.GetValueOrDefault(mode, SceneName.None);
}
