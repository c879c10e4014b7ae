using System.Collections;
using System.Diagnostics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Loads heroes, monsters and scenes before they are shown, a little in each frame.</summary>
public sealed partial class UResourceDelegator
{
    /// <summary>Heroes whose assets the lobby keeps.</summary>
    const int MaxLoadedLobbyUnit = 15;

    const string AnimSets = "animset/";

    /// <summary>How long a frame may load before the next one is drawn.</summary>
    static readonly TimeSpan share = TimeSpan.FromMilliseconds(10);

    static UGameAssetCollector Collector => UGameAssetCollector.instance!;

    readonly List<int> loadedLobbyUnitList = [];

    /// <summary>How the heroes of the present team look.</summary>
    internal static IEnumerable<UTable_UnitVisual> CurrentTeamVisuals() =>
        Player.netPlayerData is var own
            ? own
                .CurrStageTeamData.AllUnitNos.Select(own.FindUnitData)
                .OfType<UNetworkUnitData>()
                .Select(unit => Tables.GetUnitVisualTable(UGameStatices.GetUnitVisualTableID(unit)))
                .OfType<UTable_UnitVisual>()
            : [];

    public IEnumerator PreLoad_ResourcesForLobbyUnit(int inUnitVisualTableID, int inUnitTableID)
    {
        if (inUnitVisualTableID == 0)
            yield break;
        if (!loadedLobbyUnitList.Contains(inUnitVisualTableID))
            loadedLobbyUnitList.Add(inUnitVisualTableID);
        if (loadedLobbyUnitList.Count >= MaxLoadedLobbyUnit && MakeRoom())
        {
            UnusedAssets();
            yield return null;
            GC_Collect();
        }
        if (Tables.GetUnitVisualTable(inUnitVisualTableID) is not { } visual)
            yield break;
        yield return Load(Collector.Collect_LobbyUnitTableAssets(visual));
        yield return PreLoad_AnimSetXMLAsset(SetOf(AnimSetType.Lobby, inUnitTableID), bIgnoreNotifyAssets: true);
    }

    public IEnumerator PreLoad_ResourcesForInGameRemote(int inUnitTableID, int inUnitVisualTableID)
    {
        if (inUnitTableID == 0)
            yield break;
        if (Tables.GetUnitVisualTable(inUnitVisualTableID == 0 ? inUnitTableID : inUnitVisualTableID) is not { } visual)
            yield break;
        var stats = Tables.GetRemoteStatTable(inUnitTableID);
        yield return Load(Collector.Collect_RemoteTableAssets(inUnitTableID, visual));
        yield return PreLoad_AnimSetXMLAsset(SetOf(AnimSetType.Character, inUnitTableID), bIgnoreNotifyAssets: false);
        yield return PreloadSpiritPawn(stats?.spirit_pawn_1);
        yield return PreloadSpiritPawn(stats?.spirit_pawn_2);
    }

    public IEnumerator PreLoad_ResourcesForInGameMonster(int inMonsterTableID)
    {
        if (
            Tables.GetMonsterTable(inMonsterTableID) is not { } monster
            || Tables.GetUnitVisualTable(monster.unit_id) is not { } visual
        )
            yield break;
        yield return Load(Collector.Collect_MonsterTableUnits(monster));
        yield return PreLoad_AnimSetXMLAsset(SetOf(AnimSetType.Monster, visual.id), bIgnoreNotifyAssets: false);
        yield return PreloadSpiritPawn(monster.spirit_pawn_1);
        yield return PreloadSpiritPawn(monster.spirit_pawn_2);
    }

    /// <summary>A helper that a hero calls, with the effects of its actions.</summary>
    public IEnumerator PreloadSpiritPawn(string? inPawnPrefabPath)
    {
        if (
            UGameStatices.IsNullString(inPawnPrefabPath)
            || UAssetBundleManager.LoadAssetOp(inPawnPrefabPath!, typeof(SceneObject)) is not { } load
        )
            yield break;
        yield return load;
        if (load.GetAsset<SceneObject>()?.Get<UAnimComponent>() is { actionXML: not "" } actions)
            yield return PreLoad_AnimSetXMLAsset(actions.CheckAnimSetData(), bIgnoreNotifyAssets: false);
    }

    public IEnumerator PreLoad_SceneToDependAssets(int[] inLoadSceneTableIDs)
    {
        Collector.Collect_ThemaSceneInfos(inLoadSceneTableIDs, out var assets);
        return Load(assets);
    }

    /// <summary>What a story's talk shows from this line on.</summary>
    public IEnumerator CorLoadCache_ChronicleTalk(int inChronicleID, Action? inFinished = null)
    {
        Collector.Collect_ChronicleTalk(inChronicleID, out var assets);
        yield return Load(assets);
        inFinished?.Invoke();
    }

    /// <summary>A set of actions is two files, which are loaded with all that its actions show.</summary>
    static IEnumerator Load(List<FAssetInfo>? assets) =>
        Finish(
            (assets ?? [])
                .Where(asset => !asset.assetPath.StartsWith(AnimSets))
                .Distinct()
                .Select(UAssetBundleManager.LoadAssetOp)
                .OfType<FLoadAssetOperation>()
        );

    static IEnumerator Finish(IEnumerable<FLoadAssetOperation> loads)
    {
        var begun = Stopwatch.GetTimestamp();
        foreach (var load in loads)
        {
            yield return load;
            load.GetAsset();
            // A repeatable run must not take more frames on a busy machine.
            if (World.Settings.Repeatable || Stopwatch.GetElapsedTime(begun) < share)
                continue;
            yield return null;
            begun = Stopwatch.GetTimestamp();
        }
    }

    static AnimSetData? SetOf(AnimSetType type, int unit) => AnimSetDataManager.Instance.GetAnimSet(type, unit);

    /// <summary>Builds a set to be played, after all that its notifies show and play has been loaded.</summary>
    public static IEnumerator PreLoad_AnimSetXMLAsset(AnimSetData? animSetData, bool bIgnoreNotifyAssets)
    {
        if (animSetData == null)
            yield break;
        yield return Finish(UAnimNotifySystem.PreLoadAnimSetAssetBundles(animSetData, bIgnoreNotifyAssets));
        UAnimNotifySystem.GetAnimSet(animSetData, bIgnoreNotifyAssets);
    }

    // --- the lobby's heroes ---

    /// <summary>
    /// Unloads the hero that was shown longest ago and is not about to be shown. False when none could be unloaded.
    /// </summary>
    bool MakeRoom()
    {
        var team = CurrentTeamVisuals().ToArray();
        var summoned = Player.summonCinematicResult.summonUnitTableIDs;
        var oldest = loadedLobbyUnitList.Find(id => !summoned.Contains(id) && !Array.Exists(team, visual => visual.id == id));
        if (oldest == 0)
            return false;
        loadedLobbyUnitList.Remove(oldest);
        if (
            !MayUnload(oldest, summoned)
            || Array.Exists(
                team,
                visual => BundleOf(visual) is { } bundle && bundle == BundleOf(Tables.GetUnitVisualTable(oldest))
            )
        )
            return false;
        Collector.SetNull_LobbyUnitDelegatorAssets(oldest);
        return true;
    }

    static string? BundleOf(UTable_UnitVisual? visual) =>
        visual != null && UAssetBundleManager.GetAssetNameToAssetBundleName(visual.unit_prefeb.ToLowerInvariant(), out var bundle)
            ? bundle
            : null;

    /// <summary>Other forms of a hero share its assets: none may be among those just summoned.</summary>
    static bool MayUnload(int visual, List<int> summoned)
    {
        if (summoned.Count == 0)
            return true;
        var costume = Tables.GetCostumeInfoTableList().Find(row => row.unit_visual_id == visual);
        var unit =
            costume == null
                ? visual
                : Tables.GetCostumeLinkTableList().Find(row => row.GetCostumeIDList().Contains(costume.costume_id))?.unit_id
                    ?? visual;
        return Tables.GetUnitTable(unit) is not { } row
            || !Tables
                .GetUnitTableList()
                .Exists(other =>
                    summoned.Contains(other.id)
                    && other.unit_category_ID == row.unit_category_ID
                    && other.max_level_category_id != row.max_level_category_id
                );
    }

    /// <summary>Before a battle. The team's heroes stay.</summary>
    public void AllUnloadLobbyUnitAssets()
    {
        var team = CurrentTeamVisuals().Select(visual => visual.id).ToArray();
        foreach (var id in loadedLobbyUnitList.Except(team))
            Collector.SetNull_LobbyUnitDelegatorAssets(id);
        loadedLobbyUnitList.Clear();
    }
}
