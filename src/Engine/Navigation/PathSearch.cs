/*
 * Finds a way between two spots of one map, first as a chain of tiles, then as the corners of a
 * line pulled tight through it. Search leaves in visits how each tile was entered; Find follows
 * these links back from the last tile, collects the portals and hands them to Straighten. The
 * arrays and lists are kept between calls, so searches must not overlap. Tile numbers index
 * visits, which ties the object to its map.
 */
using System.Numerics;

namespace Kestrin.Engine;

/// <summary>A* over the tiles, then the funnel algorithm through the portals between them.</summary>
sealed class PathSearch(NavMap map)
{
    readonly record struct Portal(Vector2 Left, Vector2 Right);

    struct Visit
    {
        /// <summary>
        /// A visit counts only if Search is the current number; older ones are treated as empty.
        /// Before is the tile it was entered from, -1 at the start.
        /// </summary>
        internal int Search,
            Before;
        internal float Cost;
        internal Vector2 Entry;
        internal Portal Portal;
        internal bool Done;
    }

    readonly Visit[] visits = new Visit[map.Tiles.Count];
    readonly PriorityQueue<int, float> open = new();
    readonly List<Portal> portals = [];
    int search;

    /// <summary>
    /// Fills in the corners of the path, the goal last. False when the goal can't be reached; then they lead as near to it as
    /// possible.
    /// </summary>
    internal bool Find(Spot from, Spot to, int mask, List<Vector2> corners)
    {
        corners.Clear();
        var last = Search(from, to, mask);
        // If the goal wasn't reached, the path ends at the point of the nearest reached tile that
        // is closest to it.
        var goal = last == to.Tile ? to.At : map.Tiles[last].Nearest(to.At);
        portals.Clear();
        // Links lead from the end to the start, hence the reversal afterwards. Within a single
        // tile there are no portals.
        for (var tile = last; tile != from.Tile; tile = visits[tile].Before)
            portals.Add(visits[tile].Portal);
        portals.Reverse();
        Straighten(from.At, goal, corners);
        return last == to.Tile;
    }

    int Search(Spot from, Spot to, int mask)
    {
        search++;
        open.Clear();
        visits[from.Tile] = new Visit
        {
            Search = search,
            Entry = from.At,
            Before = -1,
        };
        open.Enqueue(from.Tile, 0);
        var nearest = from.Tile;
        var distance = float.MaxValue;
        while (open.TryDequeue(out var tile, out _))
        {
            // Tested when taken out, not when put in, as a cheaper entry may still turn up while
            // the goal waits in the queue.
            if (tile == to.Tile)
                return tile;
            ref var here = ref visits[tile];
            // A tile is queued again whenever a cheaper way to it is found; the leftover entries
            // end here.
            if (here.Done)
                continue;
            here.Done = true;
            var away = (map.Tiles[tile].Nearest(to.At) - to.At).LengthSquared();
            if (away < distance)
            {
                nearest = tile;
                distance = away;
            }
            foreach (var border in map.Tiles[tile].Borders)
            {
                if (border.Next < 0 || (mask >> map.Tiles[border.Next].Area & 1) == 0)
                    continue;
                var entry = Through(border, here.Entry, to.At);
                // The length of the line through the entry points, an estimate made before the
                // path is pulled tight.
                var cost = here.Cost + (entry - here.Entry).Length();
                ref var there = ref visits[border.Next];
                if (there.Search == search && (there.Done || there.Cost <= cost))
                    continue;
                there = new Visit
                {
                    Search = search,
                    Before = tile,
                    Cost = cost,
                    Entry = entry,
                    Portal = new(border.B, border.A),
                };
                open.Enqueue(border.Next, cost + (entry - to.At).Length());
            }
        }
        return nearest;
    }

    /// <summary>Where the straight way to the goal goes through a border, or the end of it that is nearest to that.</summary>
    static Vector2 Through(Border border, Vector2 from, Vector2 goal)
    {
        Vector2 edge = border.B - border.A,
            way = goal - from;
        // From (0, 0) to (4, 2), a border from (2, 0) to (2, 4) is met at share 0.25, which is (2,
        // 1). With the goal at (4, 12) the share would be 1.5, is clamped to 1 and gives the end
        // (2, 4).
        var across = Tile.Cross(edge, way);
        return MathF.Abs(across) < 1e-6f
            ? border.Nearest(from)
            : border.A + edge * Math.Clamp(Tile.Cross(from - border.A, way) / across, 0, 1);
    }

    /// <summary>
    /// The funnel algorithm: a funnel from the last corner through the portals; where it closes lies the next corner.
    /// </summary>
    void Straighten(Vector2 from, Vector2 goal, List<Vector2> corners)
    {
        // The goal as a portal without width makes the funnel close on it like on any other, and
        // ensures that portals[0] exists.
        portals.Add(new(goal, goal));
        Vector2 apex = from,
            left = portals[0].Left,
            right = portals[0].Right;
        int atLeft = 0,
            atRight = 0;
        for (var i = 1; i < portals.Count; i++)
        {
            var portal = portals[i];
            // A side moves only inwards. If the new right end passes over the left side, the left
            // point is the next corner. A side equal to the apex has no direction yet and takes
            // any end.
            if (Tile.Cross(right - apex, portal.Right - apex) >= 0)
                if (apex == right || Tile.Cross(left - apex, portal.Right - apex) < 0)
                {
                    right = portal.Right;
                    atRight = i;
                }
                else
                {
                    i = Turn(left, atLeft);
                    // The funnel has been reset, so the left end of this portal must not be tested
                    // against it.
                    continue;
                }
            if (Tile.Cross(left - apex, portal.Left - apex) <= 0)
                if (apex == left || Tile.Cross(right - apex, portal.Left - apex) > 0)
                {
                    left = portal.Left;
                    atLeft = i;
                }
                else
                    i = Turn(right, atRight);
        }
        // The goal may already be there as a turn. Either way the list ends up with at least one
        // corner.
        if (corners.Count == 0 || corners[^1] != goal)
            corners.Add(goal);

        int Turn(Vector2 corner, int at)
        {
            if (corners.Count == 0 || corners[^1] != corner)
                corners.Add(corner);
            apex = left = right = corner;
            atLeft = atRight = at;
            // The loop goes on with the portal after the one that gave the corner, so those in
            // between are looked at again from the new apex.
            return at;
        }
    }
}
