/*
 * Gathers asset lists by letting table rows append their own assets to a shared list. Lists for
 * lobby heroes, battle heroes and monsters are built on first request and kept until Reset, while
 * those for scenes and story talks are built anew on each call. The collector only lists assets
 * and loads none; SetNull_LobbyUnitDelegatorAssets later uses a kept lobby list to release what it
 * names.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Lists what has to be loaded before a hero, a monster, a stage or a story is shown. Units are listed once.</summary>
public sealed class UGameAssetCollector : Component
{
    static UGameAssetCollector? current;

    /// <summary>
    /// Keyed by the id of the row passed as owner: the visual's for both kinds of hero, the
    /// monster's for monsters.
    /// </summary>
    readonly Dictionary<int, List<FAssetInfo>> dicLobbyUnitTableAssets = [],
        dicInGameRemoteTableAssets = [],
        dicInGameMonsterTableAssets = [];

    public static UGameAssetCollector? instance => current.Alive();

    public override void OnCreated() => current = this;

    public void Reset()
    {
        dicLobbyUnitTableAssets.Clear();
        dicInGameRemoteTableAssets.Clear();
        dicInGameMonsterTableAssets.Clear();
    }

    public List<FAssetInfo>? Collect_LobbyUnitTableAssets(UTable_UnitVisual? visual) =>
        Collect(dicLobbyUnitTableAssets, visual, () => [visual]);

    public List<FAssetInfo>? Collect_RemoteTableAssets(int inUnitTableID, UTable_UnitVisual? visual) =>
        Collect(
            dicInGameRemoteTableAssets,
            visual,
            () =>
                [
                    visual,
                    Tables.GetUnitTable(inUnitTableID),
                    Tables.GetRemoteStatTable(inUnitTableID),
                    Tables.GetSoundFXTable(visual!.beAttackedVoice),
                ]
        );

    public List<FAssetInfo>? Collect_MonsterTableUnits(UTable_Monster? monster) =>
        Collect(
            dicInGameMonsterTableAssets,
            monster,
            () => [monster, Tables.GetUnitVisualTable(monster!.unit_id), Tables.GetUnitTable(monster.unit_id)]
        );

    /// <summary>Nothing without the row that the list belongs to.</summary>
    static List<FAssetInfo>? Collect(Dictionary<int, List<FAssetInfo>> known, CSVData? owner, Func<CSVData?[]> rows)
    {
        // This comes before rows is called, so the callers' lambdas may dereference their owner.
        if (owner == null)
            return null;
        // The rows are looked up only on a miss. The kept list itself is returned, so a change
        // made by a caller would show up in later requests.
        if (!known.TryGetValue(owner.id, out var assets))
            known[owner.id] = assets = AssetsOf(rows());
        return assets;
    }

    static List<FAssetInfo> AssetsOf(IEnumerable<CSVData?> rows)
    {
        var assets = new List<FAssetInfo>();
        // Missing rows are skipped, so one absent table entry still leaves the assets of the
        // others.
        foreach (var row in rows)
            row?.CollectionAssetData(assets);
        return assets;
    }

    public void Collect_ThemaSceneInfos(int[] inSceneTableIDs, out List<FAssetInfo> assets) =>
        assets = AssetsOf(inSceneTableIDs.Select(Tables.GetStageScene));

    /// <summary>Of a story's talk from this line to its end.</summary>
    public void Collect_ChronicleTalk(int inChronicleID, out List<FAssetInfo> assets) =>
        assets = AssetsOf(UChronicleEpisodeProcess.Chain(Tables.GetChronicleEpTable(inChronicleID)));

    /// <summary>Gives up what was loaded for a hero of the lobby.</summary>
    public void SetNull_LobbyUnitDelegatorAssets(int inUnitVisualTableID)
    {
        // A hero whose list was never collected has nothing to give up here.
        if (
            !dicLobbyUnitTableAssets.TryGetValue(inUnitVisualTableID, out var assets)
            || Tables.GetUnitVisualTable(inUnitVisualTableID) is not { } visual
        )
            return;
        if (AnimSetDataManager.Instance.GetAnimSet(AnimSetType.Lobby, inUnitVisualTableID) is { } set)
            UAnimNotifySystem.RemoveAtAnimSet(set);
        UAssetBundleManager.UnloadAssetBundleForAssetName(visual.lobby_anim);
        // The list stays in the dictionary, so showing the hero again reuses it without reading
        // the tables.
        foreach (var asset in assets)
        {
            // Does nothing for a kind without an engine type, but the bundle is still given up
            // below.
            UResourceDelegator.ReleaseResource(asset);
            UAssetBundleManager.UnloadAssetBundleForAssetName(asset.assetPath);
        }
    }
}
