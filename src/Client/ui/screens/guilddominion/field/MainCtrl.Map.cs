using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;

namespace Kestrin.Client.Dominion.Field;

// The grid of hexagons. Rows and columns count from 1; odd rows lie half a tile to the left.
public sealed partial class MainCtrl
{
    const int MarkingNumbers = 5;

    public SceneObject preTile,
        tileGrid;
    public float tileWidth = 110,
        tileHeight = 90;

    /// <summary>The attack marking that was tried last.</summary>
    int autoSelectValue;

    public int Rows { get; private set; }
    public int Cols { get; private set; }

    /// <summary>Nothing until the map has arrived. The map may have holes.</summary>
    public Tile?[][]? Tiles { get; private set; }

    /// <summary>Row by row.</summary>
    public IEnumerable<Tile> AllTiles => (Tiles ?? []).SelectMany(row => row).OfType<Tile>();

    public void MakeMap(List<GUILD_DOMINATION_MAP> records)
    {
        DestroyMap();
        Rows = records.Select(record => record.Y).Append(0).Max();
        Cols = records.Select(record => record.X).Append(0).Max();
        Tiles = [.. Enumerable.Range(0, Rows).Select(_ => new Tile?[Cols])];
        tileGrid.Transform.LocalPosition = new Vector3(-tileWidth * Cols / 2, tileHeight * Rows / 2, 0);
        cameraCtrl.Init(tileWidth * Cols, tileHeight * Rows);
        // Far rows come first, so that what stands on near ones covers them.
        foreach (var record in records.Where(record => record is { X: > 0, Y: > 0 }).OrderBy(record => record.Y))
        {
            if (FindTile(record.Y, record.X) != null || UGameStatices.AddWidgetChild<Tile>(tileGrid, preTile) is not { } tile)
                continue;
            var row = record.Y - 1;
            var column = record.X - 1;
            var shift = row % 2 == 0 ? tileWidth / 2 : 0;
            tile.Transform.LocalPosition = new Vector3(tileWidth * column - shift, -tileHeight * row, 0);
            tile.Name = $"{row:0000}_{column:0000}";
            tile.MakeTile(this, record);
            Tiles[row][column] = tile;
        }
        // Only cliffs that no tile hides are drawn.
        foreach (var tile in AllTiles)
            tile.cliff.SetActive(GetNearbyTiles(tile.MapData).Count(other => other.MapData.Y > tile.MapData.Y) < 2);
        ShowOpenTiles();
    }

    /// <summary>Marks all tiles that the guild can attack now.</summary>
    public void ShowOpenTiles()
    {
        foreach (var tile in AllTiles)
            tile.openMark.SetActive(!tile.IsPlayerSort() && tile.CanAttack() && ObstacleTo(tile.MapData) == null);
    }

    void DestroyMap()
    {
        AllTiles.ToList().DestroyRows();
        Tiles = null;
        Rows = 0;
        Cols = 0;
    }

    public Tile? FindTile(int y, int x) => y < 1 || y > Rows || x < 1 || x > Cols ? null : Tiles?[y - 1][x - 1];

    public Tile? FindTile(eGuildDominationMarking marking, int number) =>
        AllTiles.FirstOrDefault(tile => tile.MapData.Marking == marking && (int)tile.MapData.MarkingNumber == number);

    public List<Tile> GetNearbyTiles(GUILD_DOMINATION_MAP mapData)
    {
        var x = mapData.X;
        var y = mapData.Y;
        var diagonal = y % 2 == 0 ? x + 1 : x - 1;
        (int Y, int X)[] around = [(y, x - 1), (y, x + 1), (y - 1, x), (y + 1, x), (y - 1, diagonal), (y + 1, diagonal)];
        return [.. around.Select(place => FindTile(place.Y, place.X)).OfType<Tile>()];
    }

    public Tile? GetRandomTile() => AnyOf([.. AllTiles]);

    static Tile? AnyOf(List<Tile> tiles) => tiles.Count == 0 ? null : tiles[Rng.Int(0, tiles.Count)];

    /// <summary>The text that says why nobody of the guild can attack this tile now.</summary>
    public int? ObstacleTo(GUILD_DOMINATION_MAP tile) =>
        !GetNearbyTiles(tile).Exists(other => other.IsPlayerSort()) ? TextKey.Attack_Fail_Nearby_Sort_Is_Not_Player
        : tile.LocationState == eGuildDominationLocationState.Protection && SecondsUntil(tile.EndItemTime) > 0
            ? TextKey.Attack_Fail_Has_Protect
        : tile.LocationState == eGuildDominationLocationState.Battle ? TextKey.Attack_Fail_Is_Battle
        : null;

    /// <summary>Opens the next marked target, or else any tile that can be attacked from an own one.</summary>
    public void OnBtnAutoSelect()
    {
        if ((NextMarkedTarget() ?? AnyOf(TilesAtTheFront())) is { } target)
            SwapView(VIEW_TYPE.TileInfo, target.MapData);
        else
            Toast(TextKey.No_More_Sort_To_Attack);
    }

    Tile? NextMarkedTarget()
    {
        for (var tries = 0; tries < MarkingNumbers; tries++)
        {
            autoSelectValue = autoSelectValue % MarkingNumbers + 1;
            if (FindTile(eGuildDominationMarking.Attack, autoSelectValue) is { } marked && !marked.IsPlayerSort())
                return marked;
        }
        return null;
    }

    List<Tile> TilesAtTheFront() =>
        [
            .. AllTiles
                .Where(tile => tile.IsPlayerSort())
                .SelectMany(tile => GetNearbyTiles(tile.MapData))
                .Where(tile => !tile.IsPlayerSort() && tile.CanAttack())
                .Distinct(),
        ];
}
