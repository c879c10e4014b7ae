/*
 * Chooses, loads and shows the heroes on the lobby's deck, both the team and the intro's three.
 * The Set methods come first, filling the spawn points and the hero lists; a Load method then
 * hands these to Spawn, which replaces the earlier pawns. Unit, spawn point and pawn lists run
 * parallel by index, so an empty slot keeps its entry in each. ShowHeroes finally swaps the
 * intro's heroes for the team.
 */
using System.Collections;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>The heroes in the lobby. The index in a list is the team's slot; a slot without a hero has an empty entry.</summary>
public sealed partial class MainCtrl
{
    const string IntroHeroAnimName = "Emotion";

    /// <summary>
    /// The order matters: Spawn pairs the first name with slot 0, the second with slot 1, and so
    /// on.
    /// </summary>
    static readonly string[] teamPoints = ["Main", "Second1", "Second2", "Second3", "Second4", "Tag1"],
        introPoints = ["Intro1", "Intro2", "Intro3"];

    /// <summary>The heroes of the intro at the start of the game.</summary>
    static readonly int[] introHeroes = [701, 711, 721];

    /// <summary>Objects below it say where heroes stand.</summary>
    public SceneObject heroOffset;

    SceneObject?[] spawnPointList = [],
        introSpwanPointList = [];

    /// <summary>The team that is shown, and its figures.</summary>
    public UNetworkUnitData?[] HeroList { get; private set; } = [];
    public List<ALobbyPawn?> HeroSpawnUnitList { get; } = [];

    public UNetworkUnitData[] IntroHeroList { get; private set; } = [];
    public List<ALobbyPawn?> IntroHeroSpawnUnitList { get; } = [];

    public void SetHeroSpawnPoints() => spawnPointList = Find(teamPoints);

    public void SetIntroHeroSpawnPoints() => introSpwanPointList = Find(introPoints);

    /// <summary>
    /// Each name is looked up below heroOffset, so "Main" finds the child "SpawnLobbyUnit (Main)".
    /// </summary>
    SceneObject?[] Find(string[] points) => [.. points.Select(point => heroOffset.Child($"SpawnLobbyUnit ({point})"))];

    public void SetPlayerHeroList() => HeroList = TeamOf(Player.netPlayerData, Player.netPlayerData.CurrStageTeamData);

    /// <summary>A visit from the versus lobby shows the friend's versus team.</summary>
    public void SetFriendHeroList()
    {
        var friend = Player.netOtherUserData;
        // The scene to go back to is held as text, so it is compared with the enum value's name.
        var isFromVersus = GetLobbyMenuData().GetGoBackScene() == $"{SceneName.PVPInterMission}";
        HeroList = TeamOf(friend, isFromVersus ? friend.pvpTeamData[0] : friend.CurrStageTeamData);
    }

    public void SetIntroHeroList() => IntroHeroList = [.. introHeroes.Select(id => new UNetworkUnitData(0, id, 1, 0, 0))];

    /// <summary>
    /// Gives one entry for each slot below TeamSlot_Max, with null where the user has no unit for
    /// it.
    /// </summary>
    static UNetworkUnitData?[] TeamOf(UNetworkUserData user, UNetworkTeamData team) =>
        [.. Enumerable.Range(0, (int)ETeamSlotType.TeamSlot_Max).Select(slot => user.FindUnitData(team[slot]))];

    /// <summary>The player's own team stands on deck, as it looks now.</summary>
    public bool ShowsPlayerHeroes
    {
        // Compares pairs of unit and visual ID slot by slot, so the same hero in another look
        // counts as a difference. An empty slot gives two nulls on both sides and matches. The
        // lengths must agree as well, so a team that is only partly spawned gives false.
        get
        {
            var account = Player.netPlayerData;
            var team = TeamOf(account, account.CurrStageTeamData)
                .Select(unit => (unit?.unitTableID, unit == null ? null : (int?)UGameStatices.GetUnitVisualTableID(unit)));
            var onDeck = HeroSpawnUnitList.Select(pawn => (pawn.Alive()?.UnitTableID, pawn.Alive()?.UnitVisualTableID));
            return onDeck.SequenceEqual(team);
        }
    }

    /// <summary>
    /// The lists are read at the call, not when the task first runs, so SetHeroSpawnPoints and
    /// SetPlayerHeroList must come before it.
    /// </summary>
    public IEnumerator LoadHero() =>
        Spawn(HeroList, unit => UGameStatices.GetUnitVisualTableID(unit), spawnPointList, HeroSpawnUnitList);

    public IEnumerator LoadFriendHero() =>
        Spawn(
            HeroList,
            unit => UGameStatices.GetUnitVisualTableID(unit, Player.netOtherUserData),
            spawnPointList,
            HeroSpawnUnitList
        );

    public IEnumerator LoadIntroHero()
    {
        // The intro's heroes use their table ID as visual ID too, so no account's choice of look
        // affects them.
        yield return Spawn(IntroHeroList, unit => unit.unitTableID, introSpwanPointList, IntroHeroSpawnUnitList);
        foreach (var pawn in IntroHeroSpawnUnitList)
        {
            if (!pawn.Lives())
                continue;
            pawn.DisableShadow();
            Show(pawn, IntroHeroAnimName);
        }
    }

    /// <summary>Shows the team, and hides the intro's heroes.</summary>
    void ShowHeroes(string action)
    {
        foreach (var pawn in HeroSpawnUnitList)
            if (pawn.Lives())
                Show(pawn, action);
        // They are only hidden here; their objects stay until the next LoadIntroHero destroys
        // them.
        foreach (var pawn in IntroHeroSpawnUnitList)
            pawn.Alive()?.Object.SetActive(false);
    }

    static void Show(ALobbyPawn pawn, string action)
    {
        pawn.Object.SetActive(true);
        pawn.PlayAnim(action, 0.1f);
    }

    /// <summary>One hero a frame, hidden until all are there.</summary>
    IEnumerator Spawn(
        UNetworkUnitData?[] units,
        Func<UNetworkUnitData, int> visualOf,
        SceneObject?[] points,
        List<ALobbyPawn?> pawns
    )
    {
        // The former pawns go first, so that loading again doesn't leave two heroes on one point.
        foreach (var pawn in pawns)
            World.Destroy(pawn.Alive()?.Object);
        pawns.Clear();
        // Zip ends with the shorter list, so units beyond the last spawn point are not placed.
        foreach (var (unit, point) in units.Zip(points))
        {
            if (unit == null)
            {
                // The null keeps later heroes at their own index: with slot 1 empty, the hero of
                // slot 2 is still entry 2.
                pawns.Add(null);
                continue;
            }
            // The hero's resources are awaited before it is placed.
            yield return UResourceDelegator.Instance.PreLoad_ResourcesForLobbyUnit(visualOf(unit), unit.unitTableID);
            // Every pass adds exactly one entry, so pawns.Count is the current slot's index.
            var placed = UGameUnitPackage.PlaceLobbyUnit(unit.unitTableID, visualOf(unit), point, pawns.Count);
            if (placed != null)
                GetLobbyMenuData().Light(placed);
            // Added even when placing gave null, for the same reason as an empty slot.
            pawns.Add(placed);
        }
    }
}
