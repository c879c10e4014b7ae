/*
 * Joins loose tiles into one floor and answers where a point lies on it, whether a straight way is
 * free and where a blocked move ends. The constructor sorts the tiles, then Join gives each its
 * borders: stretches of outline with the number of the tile beyond, or -1 for a wall. Find turns a
 * point in space into a Spot; Ray and Slide start from one and cross borders from tile to tile.
 * Tile numbers are places in the sorted array, so a spot fits only the map that made it.
 */
using System.Numerics;

namespace Kestrin.Engine;

/// <summary>A place on the walkable ground.</summary>
readonly record struct Spot(int Tile, Vector2 At);

/// <summary>All walkable ground as convex tiles that know their neighbours. It never changes: carving makes a new one.</summary>
sealed class NavMap
{
    /// <summary>Tiles whose edges lie no higher above each other are joined.</summary>
    const float Step = 0.4f;

    /// <summary>Things belong to the ground up to so far below or above them.</summary>
    const float Storey = 6;

    /// <summary>
    /// Without tiles Find fails and leaves tile -1, which Place, Ray and Slide can't take, since
    /// they use it as an index.
    /// </summary>
    internal static readonly NavMap Empty = new([]);

    readonly Tile[] tiles;
    /// <summary>
    /// The number of the last Slide that reached each tile. Raising search makes the old marks
    /// stale at once, so nothing has to be cleared.
    /// </summary>
    readonly int[] seen;
    readonly Queue<int> open = new();
    int search;

    internal NavMap(IEnumerable<Tile> ground)
    {
        // Sorted by the lower X bound, so that Join can break off its inner loop early.
        tiles = [.. ground.OrderBy(tile => tile.Min.X)];
        seen = new int[tiles.Length];
        Join();
    }

    internal IReadOnlyList<Tile> Tiles => tiles;

    /// <summary>Finds for every tile where its outline is open to others.</summary>
    void Join()
    {
        var portals = tiles.Select(_ => new List<(int Edge, float From, float To, int Next)>()).ToArray();
        // Each pair comes up once and is looked at from both sides. The first j that begins beyond
        // the far end of i ends the row, as later ones begin no earlier; Y has no such order and
        // needs its own test.
        for (var i = 0; i < tiles.Length; i++)
        for (var j = i + 1; j < tiles.Length && tiles[j].Min.X <= tiles[i].Max.X + Tile.Gap; j++)
            if (tiles[j].Min.Y <= tiles[i].Max.Y + Tile.Gap && tiles[j].Max.Y >= tiles[i].Min.Y - Tile.Gap)
            {
                FindPortals(i, j, portals[i]);
                FindPortals(j, i, portals[j]);
            }
        for (var i = 0; i < tiles.Length; i++)
        {
            var borders = new List<Border>();
            var corners = tiles[i].Corners;
            for (var edge = 0; edge < corners.Length; edge++)
            {
                var (a, b) = (corners[edge], corners[(edge + 1) % corners.Length]);
                var at = 0f;
                // Walks the edge from 0 to 1, with what is already covered in at. Portals at 0.2
                // to 0.6 and 0.5 to 0.9 give wall to 0.2, open to 0.6, open to 0.9 and wall to 1,
                // so borders never overlap.
                foreach (var portal in portals[i].Where(portal => portal.Edge == edge).OrderBy(portal => portal.From))
                {
                    if (portal.To <= at)
                        continue;
                    if (portal.From > at)
                        Add(at, portal.From, -1);
                    Add(Math.Max(at, portal.From), portal.To, portal.Next);
                    at = portal.To;
                }
                if (at < 1)
                    Add(at, 1, -1);

                void Add(float from, float to, int next) =>
                    borders.Add(new Border(Vector2.Lerp(a, b, from), Vector2.Lerp(a, b, to), next));
            }
            tiles[i].Borders = [.. borders];
        }
    }

    /// <summary>
    /// The portals between two tiles: the stretches of one's edges along which the other lies, as shares of the edge.
    /// </summary>
    void FindPortals(int here, int there, List<(int, float, float, int)> portals)
    {
        var tile = tiles[here];
        var other = tiles[there];
        for (var i = 0; i < tile.Corners.Length; i++)
        {
            var a = tile.Corners[i];
            var edge = tile.Corners[(i + 1) % tile.Corners.Length] - a;
            var length = edge.Length();
            // Dividing by almost no length would give a useless direction. Such an edge gets no
            // portal and stays wall.
            if (length < Tile.Gap)
                continue;
            var way = edge / length;
            for (var j = 0; j < other.Corners.Length; j++)
            {
                // The ends are swapped because tiles of the same winding run along a shared edge
                // in opposite directions. An edge that runs the same way ends before it starts and
                // drops out below.
                Vector2 from = other.Corners[(j + 1) % other.Corners.Length] - a,
                    to = other.Corners[j] - a;
                if (MathF.Abs(Tile.Cross(way, from)) > Tile.Gap * 2 || MathF.Abs(Tile.Cross(way, to)) > Tile.Gap * 2)
                    continue;
                // Metres along this edge: if it is 4 long and the other reaches from 1 to 6, the
                // overlap goes from 1 to 4.
                float start = Math.Max(0, Vector2.Dot(way, from)),
                    end = Math.Min(length, Vector2.Dot(way, to));
                if (end - start < 0.02f)
                    continue;
                // Seen from above, edges of different floors can coincide, so the heights decide
                // whether one can step across.
                var middle = a + way * (start + end) / 2;
                if (MathF.Abs(tile.Height(middle) - other.Height(middle)) > Step)
                    continue;
                // Almost the whole edge counts as the whole: a sliver of wall would stop an agent that slides along it.
                portals.Add(
                    (i, start < Tile.Gap * 2 ? 0 : start / length, end > length - Tile.Gap * 2 ? 1 : end / length, there)
                );
            }
        }
    }

    /// <summary>
    /// Mask 5 has bits 0 and 2 set and so allows areas 0 and 2; -1 allows all from 0 to 31.
    /// </summary>
    static bool Allows(int mask, Tile tile) => (mask >> tile.Area & 1) != 0;

    /// <summary>The nearest walkable place, at most so far away on the level.</summary>
    internal bool Find(Vector3 point, float reach, int mask, out Spot spot)
    {
        spot = new(-1, default);
        var flat = new Vector2(point.X, point.Z);
        var best = float.MaxValue;
        for (var i = 0; i < tiles.Length; i++)
        {
            var tile = tiles[i];
            if (
                flat.X < tile.Min.X - reach
                || flat.X > tile.Max.X + reach
                || flat.Y < tile.Min.Y - reach
                || flat.Y > tile.Max.Y + reach
            )
                continue;
            var near = tile.Nearest(flat);
            var away = (near - flat).LengthSquared();
            var above = tile.Height(near) - point.Y;
            // Reach limits the level distance alone, but the choice counts height too: for a point
            // at height 3.2 over floors at 0 and 3, the scores are 10.24 and 0.04, and the upper
            // floor wins.
            if (away > reach * reach || away + above * above >= best || MathF.Abs(above) > Storey || !Allows(mask, tile))
                continue;
            best = away + above * above;
            spot = new(i, near);
        }
        return spot.Tile >= 0;
    }

    internal Vector3 Place(Spot spot) => new(spot.At.X, tiles[spot.Tile].Height(spot.At), spot.At.Y);

    /// <summary>Goes straight from a spot towards a point, as far as the ground reaches. True when something is in the way.</summary>
    internal bool Ray(Spot from, Vector2 to, int mask, out Spot end)
    {
        var way = to - from.At;
        var tile = from.Tile;
        // Distances here are shares of the way: 0 is the start, 1 the target.
        var walked = 0f;
        // A straight line enters a convex tile only once, so more steps than tiles means that
        // rounding leads in circles; the ray then counts as blocked at its start.
        for (var steps = 0; steps <= tiles.Length; steps++)
        {
            var exit = float.MaxValue;
            var next = -1;
            foreach (var border in tiles[tile].Borders)
            {
                var edge = border.B - border.A;
                // Positive only for edges through which the way leaves the tile; those it enters
                // by or runs along are passed over.
                var outward = Tile.Cross(way, edge);
                if (outward <= 0)
                    continue;
                // Never less than what is walked, so rounding at a border can't lead backwards.
                var at = Math.Max(walked, Tile.Cross(border.A - from.At, edge) / outward);
                var along = Vector2.Dot(from.At + way * at - border.A, edge) / edge.LengthSquared();
                // Where two borders meet, both can be hit at the same share. A wall then doesn't
                // replace what was found before, while an open border may replace a wall, so a ray
                // through a corner isn't stopped needlessly.
                if (along is < -0.001f or > 1.001f || at > exit + 1e-5f || at > exit - 1e-5f && border.Next < 0)
                    continue;
                exit = at;
                next = border.Next >= 0 && Allows(mask, tiles[border.Next]) ? border.Next : -1;
            }
            if (exit >= 1)
            {
                end = new(tile, to);
                return false;
            }
            if (next < 0)
            {
                end = new(tile, from.At + way * exit);
                return true;
            }
            tile = next;
            walked = exit;
        }
        end = from;
        return true;
    }

    /// <summary>Moves over the ground; what would lead off it slides along the edge.</summary>
    internal Spot Slide(Spot from, Vector2 to, int mask)
    {
        if (tiles[from.Tile].Holds(to))
            return new(from.Tile, to);
        // The search stays in a circle that has the move as its diameter, plus a centimetre. On a
        // straight wall through the start, the point nearest to the target lies on that circle, so
        // sliding fits in, while ground behind a long detour stays out of reach.
        var middle = (from.At + to) / 2;
        var reach = (to - from.At).Length() / 2 + 0.01f;
        var best = from;
        var distance = float.MaxValue;
        search++;
        open.Clear();
        Visit(from.Tile);
        while (open.TryDequeue(out var tile))
        {
            if (tiles[tile].Holds(to))
                return new(tile, to);
            foreach (var border in tiles[tile].Borders)
                if (border.Next >= 0 && Allows(mask, tiles[border.Next]))
                {
                    // A tile turned down here isn't marked, so another border nearer to the move
                    // can still let it in.
                    if (seen[border.Next] != search && (border.Nearest(middle) - middle).LengthSquared() <= reach * reach)
                        Visit(border.Next);
                }
                else
                {
                    // Walls and forbidden areas are where the move can end; of all tiles visited,
                    // the point nearest to the target wins, unless some tile holds the target
                    // itself.
                    var near = border.Nearest(to);
                    var away = (near - to).LengthSquared();
                    if (away < distance)
                    {
                        best = new(tile, near);
                        distance = away;
                    }
                }
        }
        return best;

        void Visit(int tile)
        {
            seen[tile] = search;
            open.Enqueue(tile);
        }
    }
}
