/*
 * Carves a maze into a grid of open sides and builds walls from it around the spawn point.
 * OnCreated calls MakeMaze, which clears the old parts, lets carve_passage open the grid, places
 * walls and observers, and then moves the portal and the heroes of the battle in instance. The
 * start and frame hooks are empty because that other controller runs the fight. Positions are
 * counted east and south from an origin at the maze's north edge.
 */
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>
/// Builds a random maze with exactly one way between any two cells, and moves the running battle's portal and party into it. No kind of
/// battle makes it: a scene places it.
/// </summary>
[Order(HookOrder.AfterBootstrap)]
public sealed class UGameplayInfo_Maze : UGameplayInfo_Adventrue
{
    /// <summary>North is +z, east is +x. Rows count southward.</summary>
    [Flags]
    public enum Direction
    {
        /// <summary>
        /// Single bits, so a cell can hold several open sides: south and east together are 6. A
        /// cell of 0 hasn't been reached by the carving.
        /// </summary>
        N = 1,
        E = 4,
        S = 2,
        W = 8,
    }

    readonly record struct PortalPoint(int X, int Z);

    public const int MAZE_WIDTH = 10,
        MAZE_HEIGHT = 10;

    const string WallPath = "templates/maze/MazeWall",
        ObserverPath = "templates/maze/Root_NavObserver";

    /// <summary>
    /// DY is +1 for south because rows count southward. OPPOSITE is the side that opens in the
    /// neighbour.
    /// </summary>
    static readonly (Direction Way, int DX, int DY, Direction OPPOSITE)[] steps =
    [
        (Direction.N, 0, -1, Direction.S),
        (Direction.E, 1, 0, Direction.W),
        (Direction.S, 0, 1, Direction.N),
        (Direction.W, -1, 0, Direction.E),
    ];

    /// <summary>The side of a cell.</summary>
    public float wallSize = 15;

    /// <summary>The open sides, by column and row.</summary>
    public Direction[,] grid { get; } = new Direction[MAZE_WIDTH, MAZE_HEIGHT];
    public List<SceneObject> obstacles { get; } = [];
    public List<SceneObject> navObservers { get; } = [];

    public override void OnCreated()
    {
        MakeMaze();
        Observers = [.. World.FindAll<NavAgent>()];
    }

    public override void OnStarted() { }

    public override void OnFrame() { }

    public override void OnDestroyed()
    {
        // The base's clean-up is left out when no battle is running, but the maze's own parts are
        // removed in both cases.
        if (instance != null)
            base.OnDestroyed();
        Clear();
    }

    void Clear()
    {
        // Concat reads the lists while the loop runs, so they are emptied after it.
        foreach (var part in obstacles.Concat(navObservers))
            World.Destroy(part);
        obstacles.Clear();
        navObservers.Clear();
    }

    public void MakeMaze()
    {
        Clear();
        // carve_passage takes any cell that isn't 0 as visited, so a grid left from an earlier
        // maze would stop it at once.
        Array.Clear(grid);
        carve_passage(0, 0);
        if (LoadTemplate(WallPath) is not { } wall || LoadTemplate(ObserverPath) is not { } observer)
            return;

        var side = wallSize;
        // The sum is worked out before the ??, so without a spawn point the origin is zero with no
        // offset. With a side of 15 the spawn point lies 15 east and 15 south of the origin, in
        // the middle of the first column.
        var origin = World.Find<ARemoteSpawnPoint>()?.Transform.Position + new Vector3(-side, 0, side) ?? Vector3.Zero;
        for (var column = 0; column < MAZE_WIDTH; column++)
            AddWall(side * (column + 1), 0, isAlongX: true);
        for (var row = 0; row < MAZE_HEIGHT; row++)
        {
            // The loop above closes the north edge and this wall the west. Each cell then adds
            // just its south and east walls, so a wall between two cells is built once. The far
            // edges close by themselves, since the carving never opens a side that leads out of
            // the grid.
            AddWall(side / 2 - 0.5f, side * row + side / 2 + 0.5f, isAlongX: false);
            for (var column = 0; column < MAZE_WIDTH; column++)
            {
                var east = side * (column + 1);
                var south = side * (row + 1) + 1;
                navObservers.Add(Place(observer, east, south));
                if (!grid[column, row].HasFlag(Direction.S))
                    AddWall(east, south - 1, isAlongX: true);
                if (!grid[column, row].HasFlag(Direction.E))
                    AddWall(east + side / 2 + 0.5f, south - side / 2 - 0.5f, isAlongX: false);
            }
        }

        var portal = DrawPortalCell();
        if (instance is not { } battle)
            return;
        // Cell (3, 4) with a side of 15 puts the portal 60 east and 75 south, in the middle of the
        // cell's south side.
        battle.SceneMoveDestination?.Position = At(side * (portal.X + 1), side * (portal.Z + 1));
        battle.SceneMoveDestination?.Object.SetActive(true);
        // Searched again now that the new observers are placed.
        battle.Observers = [.. World.FindAll<NavAgent>()];
        // The spawn point lies on the line of the first cell's south wall, which could part the heroes from each other.
        foreach (var hero in battle.GetLocalRemotes())
            hero?.Transform.Position = hero.Transform.Position with { Z = origin.Z - side / 2 };

        Vector3 At(float east, float south) => new(origin.X + east, 0, origin.Z - south);

        SceneObject Place(SceneObject template, float east, float south)
        {
            var copy = World.Copy(template);
            copy.Transform.Position = At(east, south);
            return copy;
        }

        void AddWall(float east, float south, bool isAlongX)
        {
            var copy = Place(wall, east, south);
            // The length runs along z, so a wall along x is turned by 90 degrees. The height stays
            // that of the template.
            copy.Transform.LocalScale = new Vector3(1, wall.Transform.LocalScale.Y, side);
            copy.Transform.Rotation = Angles.Turn(0, isAlongX ? 90 : 0, 0);
            obstacles.Add(copy);
        }
    }

    /// <summary>A cell that is open to the south and the east; where the maze has none, any cell but the first.</summary>
    PortalPoint DrawPortalCell()
    {
        // Index 37 becomes column 7, row 3.
        var cells = Enumerable.Range(0, grid.Length).Select(i => new PortalPoint(i % MAZE_WIDTH, i / MAZE_WIDTH)).ToList();
        // HasFlag asks for both bits, so a cell open only to the east doesn't count.
        var corners = cells.FindAll(cell => grid[cell.X, cell.Z].HasFlag(Direction.S | Direction.E));
        return corners.Count > 0 ? corners[Rng.Int(0, corners.Count)] : cells[Rng.Int(1, cells.Count)];
    }

    /// <summary>
    /// Goes depth first into unvisited neighbours in random order. Both sides are opened before the
    /// recursion, which also marks the cells as visited; otherwise the way could turn back into
    /// them and form loops. Going east from (0, 0) adds E there and W to (1, 0).
    /// </summary>
    void carve_passage(int column, int row)
    {
        foreach (var (way, dx, dy, opposite) in shuffle_array([.. steps]))
        {
            var x = column + dx;
            var y = row + dy;
            if (x is < 0 or >= MAZE_WIDTH || y is < 0 or >= MAZE_HEIGHT || grid[x, y] != 0)
                continue;
            grid[column, row] |= way;
            grid[x, y] |= opposite;
            carve_passage(x, y);
        }
    }

    /// <summary>
    /// Swaps within the given array and returns the same one, so the caller passes a copy to keep
    /// steps in order. Each place draws from itself and those after it, and the last needs no draw.
    /// </summary>
    static T[] shuffle_array<T>(T[] items)
    {
        for (var i = 0; i < items.Length - 1; i++)
        {
            var other = i + Rng.Int(0, items.Length - i);
            (items[i], items[other]) = (items[other], items[i]);
        }
        return items;
    }
}
