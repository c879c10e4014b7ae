/*
 * Brings the triangles of all parts together under one budget by collapsing edges greedily. Each
 * ShrinkingPart gathers its error quadrics and puts its edges, in both directions, into a queue
 * shared by the parts, so the cheapest collapse of the whole figure comes first. Try carries out a
 * candidate that is still current and allowed, then queues the edges round the changed point
 * again. Triangles keep their indices all the while, because the lookups refer to them by index,
 * and Finish drops the dead ones at the end. If the queue runs dry first, the figure stays above
 * its budget.
 */
namespace Kestrin.Studio.Figures;

/// <summary>
/// Collapses edges, the least visible first, until the figure fits its budget.
/// Points never move, so weights stay exact and light stays clean.
/// </summary>
static class Simplify
{
    public static void Run(List<Part> parts, int budget)
    {
        // Whole parts count against the budget too, though only the others can shrink.
        int total = parts.Sum(part => part.Triangles.Count);
        if (total <= budget)
            return;
        var queue = new PriorityQueue<Collapse, double>();
        // The constructors fill the queue, so ToArray must run them before the loop below. A lazy
        // sequence would leave the queue empty there.
        var shrinking = parts.Where(part => !part.IsWhole).Select(part => new ShrinkingPart(part, queue)).ToArray();
        while (total > budget && queue.TryDequeue(out var collapse, out _))
            total -= collapse.Part.Try(collapse);
        foreach (var part in shrinking)
            part.Finish();
    }
}

/// <summary>
/// A candidate edge collapse, which pulls one point on to its neighbour. It is out of date when either has changed since.
/// </summary>
readonly record struct Collapse(ShrinkingPart Part, int From, int To, int Version);

sealed class ShrinkingPart
{
    /// <summary>A collapse may turn a triangle by 60° at once and by 70° from where it began.</summary>
    const float TurnAtOnce = .5f,
        TurnInAll = .35f;

    /// <summary>A point may only move to one that follows nearly the same bones, or elbows tear open.</summary>
    const float DifferentBones = .25f;

    readonly Part part;
    readonly PriorityQueue<Collapse, double> queue;
    readonly Quadric[] errors;
    /// <summary>
    /// The live triangles at each point, by index. A point that was pulled away has an empty set,
    /// by which IsAllowed turns down candidates that still name it.
    /// </summary>
    readonly HashSet<int>[] around;
    /// <summary>
    /// Versions only rise, so the sum of two is unchanged only if both are.
    /// </summary>
    readonly int[] versions;
    readonly bool[] onBorder;
    /// <summary>
    /// Normals before any collapse. They limit how far many small turns may add up.
    /// </summary>
    readonly Vector3[] firstNormals;
    readonly HashSet<int> gone = [];
    readonly double importance;

    public ShrinkingPart(Part part, PriorityQueue<Collapse, double> queue)
    {
        this.part = part;
        this.queue = queue;
        int count = part.Points.Count;
        errors = new Quadric[count];
        versions = new int[count];
        onBorder = new bool[count];
        around = Enumerable.Range(0, count).Select(_ => new HashSet<int>()).ToArray();
        firstNormals = part.Triangles.Select(part.Normal).ToArray();
        // Raises the cost of small parts: a size of .04 makes it five times that of a size of 1.
        importance = part.Keep / Math.Pow(Size(), .5);

        AddFaces();
        AddEdges();
        for (int point = 0; point < count; point++)
            foreach (int neighbour in Neighbours(point))
                Suggest(point, neighbour);
    }

    /// <summary>Small parts count more, or claws and buttons go first.</summary>
    float Size()
    {
        // A part without triangles gets a single point at zero, as Aggregate would throw on an
        // empty list. The lower limit of .04 then keeps the division by the size's root sound.
        var corners = part.Triangles.Select(t => part.Points[t.A]).DefaultIfEmpty().ToArray();
        return MathF.Max(.04f, (corners.Aggregate(Vector3.Max) - corners.Aggregate(Vector3.Min)).Length());
    }

    void AddFaces()
    {
        for (int i = 0; i < part.Triangles.Count; i++)
        {
            var t = part.Triangles[i];
            float area = part.Cross(t).Length();
            var plane = Quadric.OfPlane(firstNormals[i], part.Points[t.A], .1 * Math.Sqrt(area));
            foreach (int point in Corners(t))
            {
                around[point].Add(i);
                errors[point] += plane;
            }
        }
    }

    /// <summary>Borders and edges between colours hold their line.</summary>
    void AddEdges()
    {
        // Edges names the lower point first, so both triangles at an edge fall into one group,
        // whichever way round they run.
        var edges = part
            .Triangles.SelectMany((t, face) => Edges(t).Select(edge => (edge, face, t.Color)))
            .GroupBy(side => side.edge);
        foreach (var sides in edges)
        {
            var (a, b) = sides.Key;
            bool isBorder = sides.Count() == 1;
            if (isBorder)
                onBorder[a] = onBorder[b] = true;
            if (!isBorder && sides.All(side => side.Color == sides.First().Color))
                continue;
            var along = part.Points[b] - part.Points[a];
            // The plane stands upright on the triangle and contains the edge. Sliding along the
            // edge costs nothing, leaving its line does.
            var across = Vector3.Cross(along, firstNormals[sides.First().face]);
            if (across.LengthSquared() < 1e-12f)
                continue;
            var plane = Quadric.OfPlane(Vector3.Normalize(across), part.Points[a], along.Length());
            errors[a] += plane;
            errors[b] += plane;
        }
    }

    static int[] Corners(Triangle t) => [t.A, t.B, t.C];

    static IEnumerable<(int, int)> Edges(Triangle t)
    {
        static (int, int) Edge(int a, int b) => (Math.Min(a, b), Math.Max(a, b));
        return [Edge(t.A, t.B), Edge(t.B, t.C), Edge(t.C, t.A)];
    }

    /// <summary>
    /// Builds a new set on each call, which is why IsAllowed may cut it down in place.
    /// </summary>
    HashSet<int> Neighbours(int point)
    {
        var result = around[point].SelectMany(face => Corners(part.Triangles[face])).ToHashSet();
        result.Remove(point);
        return result;
    }

    void Suggest(int from, int to)
    {
        var error = errors[from] + errors[to];
        // The cost is the error at the place where the point would end. On flat ground that is
        // about zero for many edges, and the tiny second term then lets the shorter ones go first.
        double cost = error.At(part.Points[to]) + 1e-9 * (part.Points[from] - part.Points[to]).LengthSquared();
        queue.Enqueue(new(this, from, to, versions[from] + versions[to]), cost * importance);
    }

    /// <returns>How many triangles have gone.</returns>
    public int Try(Collapse collapse)
    {
        var (_, from, to, version) = collapse;
        if (versions[from] + versions[to] != version || !IsAllowed(from, to))
            return 0;
        int removed = 0;
        foreach (int face in around[from])
        {
            var t = part.Triangles[face];
            // A triangle that touches both ends would shrink to a line, so it goes. The others
            // move over to the remaining point.
            if (around[to].Contains(face))
            {
                removed++;
                gone.Add(face);
                foreach (int corner in Corners(t))
                    if (corner != from)
                        around[corner].Remove(face);
            }
            else
            {
                part.Triangles[face] = Moved(t, from, to);
                around[to].Add(face);
            }
        }
        around[from].Clear();
        // The remaining point takes on the planes of those merged into it, so error adds up over a
        // chain of collapses.
        errors[to] += errors[from];
        // Outdates the queued candidates at this point. It must come before Suggest, which stores
        // the new version.
        versions[to]++;
        foreach (int neighbour in Neighbours(to))
        {
            Suggest(neighbour, to);
            Suggest(to, neighbour);
        }
        return removed;
    }

    bool IsAllowed(int from, int to)
    {
        // The triangles on both sides of the edge. None means that the two points are no longer
        // joined.
        int shared = around[from].Count(around[to].Contains);
        if (shared == 0)
            return false;
        // A border point may only slide along the border, where an edge has a single triangle.
        // Otherwise the outline would be drawn inwards.
        if (onBorder[from] && shared != 1)
            return false;
        // At least three triangles must remain round the merged point. With 4 and 3 triangles, 2
        // of them shared, 3 remain and it passes; with 3 and 3 only 2 remain.
        if (around[from].Count + around[to].Count - 2 * shared < 3)
            return false;
        // Adds up the differences in weight over the bones of both points: .6/.4 against .5/.5
        // gives .2 and passes, .7/.3 gives .4 and doesn't.
        if (Difference(part.Influences[from], part.Influences[to]) > DifferentBones)
            return false;
        var common = Neighbours(from);
        common.IntersectWith(Neighbours(to));
        // Each common neighbour must belong to a shared triangle. One more would mean that the
        // collapse pinches separate stretches of surface together.
        return common.Count == shared && around[from].All(face => around[to].Contains(face) || KeepsItsSide(face, from, to));
    }

    static float Difference(Influence[] a, Influence[] b) =>
        a.Concat(b).Select(influence => influence.Bone).Distinct().Sum(bone => MathF.Abs(Of(a, bone) - Of(b, bone)));

    static float Of(Influence[] influences, int bone) => influences.FirstOrDefault(influence => influence.Bone == bone).Weight;

    bool KeepsItsSide(int face, int from, int to)
    {
        var t = part.Triangles[face];
        var before = part.Normal(t);
        var after = part.Normal(Moved(t, from, to));
        return after != default
            && Vector3.Dot(before, after) >= TurnAtOnce
            && (firstNormals[face] == default || Vector3.Dot(firstNormals[face], after) >= TurnInAll);
    }

    static Triangle Moved(Triangle t, int from, int to) =>
        t with
        {
            A = t.A == from ? to : t.A,
            B = t.B == from ? to : t.B,
            C = t.C == from ? to : t.C,
        };

    /// <summary>
    /// Removes by the indices that held during the collapses. The list is renumbered by this, so
    /// nothing may collapse afterwards.
    /// </summary>
    public void Finish() => part.Triangles = part.Triangles.Where((_, face) => !gone.Contains(face)).ToList();
}

/// <summary>The quadric error: the sum of squared distances to many planes.</summary>
readonly record struct Quadric(
    double XX,
    double XY,
    double XZ,
    double X,
    double YY,
    double YZ,
    double Y,
    double ZZ,
    double Z,
    double Rest
)
{
    /// <summary>
    /// Expands weight * (normal · p + rest)² into its ten coefficients. For the normal (0, 1, 0), a
    /// point at height 2 and weight 1, YY is 1, Y is -2 and Rest is 4; At then gives 25 + 4 - 20 =
    /// 9 at height 5, the square of the distance 3. A zero normal adds nothing.
    /// </summary>
    public static Quadric OfPlane(Vector3 normal, Vector3 point, double weight)
    {
        double x = normal.X,
            y = normal.Y,
            z = normal.Z,
            rest = -Vector3.Dot(normal, point);
        return new(
            weight * x * x,
            weight * x * y,
            weight * x * z,
            weight * x * rest,
            weight * y * y,
            weight * y * z,
            weight * y * rest,
            weight * z * z,
            weight * z * rest,
            weight * rest * rest
        );
    }

    public static Quadric operator +(Quadric a, Quadric b) =>
        new(
            a.XX + b.XX,
            a.XY + b.XY,
            a.XZ + b.XZ,
            a.X + b.X,
            a.YY + b.YY,
            a.YZ + b.YZ,
            a.Y + b.Y,
            a.ZZ + b.ZZ,
            a.Z + b.Z,
            a.Rest + b.Rest
        );

    /// <summary>
    /// The mixed and linear terms are stored once but occur twice in the square, hence the factor
    /// 2.
    /// </summary>
    public double At(Vector3 p) =>
        XX * p.X * p.X
        + YY * p.Y * p.Y
        + ZZ * p.Z * p.Z
        + Rest
        + 2 * (XY * p.X * p.Y + XZ * p.X * p.Z + YZ * p.Y * p.Z + X * p.X + Y * p.Y + Z * p.Z);
}
