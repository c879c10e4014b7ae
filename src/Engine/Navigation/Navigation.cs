using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Where one can walk: the ground of all active <see cref="NavMesh"/>es, without what <see cref="NavObstacle"/>s carve out.</summary>
public static class Navigation
{
    /// <summary>Farther than any ground reaches.</summary>
    const float Anywhere = 1e4f;

    static readonly List<NavMesh> meshes = [];
    static readonly List<NavObstacle> obstacles = [];
    static readonly AgentRoster agents = new();
    static readonly List<NavAgent> living = [];
    static NavMap map = NavMap.Empty;
    static PathSearch? paths;
    static bool stale;

    internal static List<NavAgent> Agents => living;

    /// <summary>The present ground; it is another object after each change.</summary>
    internal static NavMap Map
    {
        get
        {
            if (stale)
                Build();
            return map;
        }
    }

    internal static PathSearch Paths => paths ??= new PathSearch(Map);

    /// <summary>The nearest walkable point, at most so far away on the level.</summary>
    public static bool Nearest(Vector3 point, out Vector3 found, float reach = Anywhere, int areaMask = -1)
    {
        var there = Map.Find(point, reach, areaMask, out var spot);
        found = there ? Map.Place(spot) : point;
        return there;
    }

    /// <summary>
    /// Whether the straight line over the ground is blocked, and where it ends. A start off the ground is blocked at once.
    /// </summary>
    public static bool Ray(Vector3 from, Vector3 to, out Vector3 end, int areaMask = -1)
    {
        end = from;
        if (!Map.Find(from, 0.1f, areaMask, out var start))
            return true;
        var blocked = Map.Ray(start, new(to.X, to.Z), areaMask, out var spot);
        end = Map.Place(spot);
        return blocked;
    }

    /// <summary>
    /// The corners of the path, the goal last. False when it can't be reached; then they lead as near as possible.
    /// </summary>
    public static bool FindPath(Vector3 from, Vector3 to, List<Vector3> corners, int areaMask = -1)
    {
        corners.Clear();
        if (!Map.Find(from, Anywhere, areaMask, out var start) || !Map.Find(to, Anywhere, areaMask, out var goal))
            return false;
        var way = new List<Vector2>();
        var whole = Paths.Find(start, goal, areaMask, way);
        foreach (var corner in way)
            if (Map.Find(new(corner.X, corners.Count > 0 ? corners[^1].Y : from.Y, corner.Y), 0.1f, areaMask, out var spot))
                corners.Add(Map.Place(spot));
        return whole;
    }

    internal static void Change() => stale = true;

    internal static void Attend(NavMesh mesh, bool present) => Attend(meshes, mesh, present);

    internal static void Attend(NavObstacle obstacle, bool present) => Attend(obstacles, obstacle, present);

    static void Attend<T>(List<T> list, T member, bool present)
    {
        if (present == list.Contains(member))
            return;
        if (present)
            list.Add(member);
        else
            list.Remove(member);
        stale = true;
    }

    internal static void Attend(NavAgent agent, bool present)
    {
        if (present)
            agents.Add(agent);
        else
            agents.Remove(agent);
        living.Remove(agent);
        if (present)
            living.Add(agent);
    }

    internal static void Step()
    {
        foreach (var mesh in meshes)
            mesh.Watch();
        foreach (var obstacle in obstacles)
            obstacle.Watch();
        if (agents.Count == 0)
            return;
        agents.Walk();
        Avoidance.Separate(living);
    }

    static void Build()
    {
        stale = false;
        IEnumerable<Tile> ground = meshes.Where(mesh => mesh.IsActive).SelectMany(mesh => mesh.Tiles()).ToList();
        foreach (var obstacle in obstacles)
            if (obstacle.IsCarving)
                ground = Cut(ground, obstacle.Outline());
        map = new NavMap(ground);
        paths = null;
    }

    internal static List<Tile> Cut(IEnumerable<Tile> ground, Vector2[] hole)
    {
        Vector2 min = hole[0],
            max = hole[0];
        foreach (var corner in hole)
            (min, max) = (Vector2.Min(min, corner), Vector2.Max(max, corner));
        var left = new List<Tile>();
        foreach (var tile in ground)
            if (tile.Min.X > max.X || tile.Max.X < min.X || tile.Min.Y > max.Y || tile.Max.Y < min.Y)
                left.Add(tile);
            else
                left.AddRange(tile.Without(hole));
        return left;
    }

    sealed class AgentRoster() : Roster<NavAgent>(nameof(NavAgent.Advance))
    {
        protected override ref int Place(NavAgent agent) => ref agent.StepPlace;

        protected override void Turn(NavAgent agent) => agent.Advance((float)Clock.Delta);
    }
}
