/*
 * Removes hidden triangles from the parts of a figure before normals, influences and
 * simplification are worked out. Run wraps each part that is not flat in a Solid with its bounding
 * box, and Visible tests sample points of each triangle against the other solids that share the
 * bone. Only the triangle lists change; points stay, so indices remain valid.
 */
namespace Kestrin.Studio.Figures;

/// <summary>Drops triangles that nobody ever sees: those deep inside other parts that move with the same bone.</summary>
static class Bury
{
    /// <summary>A triangle must lie this deep on all its samples, in metres.</summary>
    const float Depth = .006f;

    /// <summary>Any direction will do that runs along no edge.</summary>
    static readonly Vector3 Ray = Vector3.Normalize(new(.137f, .211f, .968f));

    sealed record Solid(Part Part, Vector3 Low, Vector3 High)
    {
        public bool Contains(Vector3 point)
        {
            // The cheap box test spares most far points the walk over all triangles.
            if (Vector3.Clamp(point, Low, High) != point)
                return false;
            // Each surface crossed by the ray flips the answer: one crossing means inside, two
            // mean outside. This relies on the part being a closed surface.
            bool inside = false;
            foreach (var t in Part.Triangles)
                if (Geometry.Hit(point, Ray, Part.Points[t.A], Part.Points[t.B], Part.Points[t.C], out _) > 0)
                    inside = !inside;
            return inside;
        }
    }

    public static void Run(List<Part> parts, Skeleton skeleton)
    {
        var solids = parts
            .Where(part => !part.IsFlat && part.Triangles.Count > 0)
            .Select(part => new Solid(part, part.Points.Aggregate(Vector3.Min), part.Points.Aggregate(Vector3.Max)))
            .ToArray();
        // All results are gathered before any part is changed, because every part also serves as a
        // cover for others and would have holes if trimmed early. AsOrdered keeps visible[i]
        // matched to solids[i].
        var visible = solids.AsParallel().AsOrdered().Select(solid => Visible(solid, solids, skeleton)).ToArray();
        for (int i = 0; i < solids.Length; i++)
            solids[i].Part.Triangles = visible[i];
    }

    static List<Triangle> Visible(Solid solid, Solid[] solids, Skeleton skeleton)
    {
        var part = solid.Part;
        var bones = part.Points.Select(point => Weights.Nearest(part.Bones, point, skeleton)).ToArray();
        // Worked out once for each bone; a part hides another only where both move with that bone,
        // or a pose could bare the gap.
        var covers = part.Bones.ToDictionary(
            bone => bone,
            bone => solids.Where(other => other != solid && Covers(other.Part, bone, skeleton)).ToArray()
        );

        return part
            .Triangles.Where(t =>
            {
                var outwards = part.Normal(t) * Depth;
                // A triangle without area has no normal and is dropped.
                if (outwards == default)
                    return false;
                var (a, b, c) = (part.Points[t.A], part.Points[t.B], part.Points[t.C]);
                var middle = (a + b + c) / 3;
                ReadOnlySpan<(Vector3 Point, int Corner)> samples =
                [
                    (a, t.A),
                    (b, t.B),
                    (c, t.C),
                    (middle, t.A),
                    ((a + b) / 2, t.A),
                    ((b + c) / 2, t.B),
                    ((c + a) / 2, t.C),
                    ((a + middle) / 2, t.A),
                    ((b + middle) / 2, t.B),
                    ((c + middle) / 2, t.C),
                ];
                foreach (var (point, corner) in samples)
                {
                    // Corners and edge points move 2 % towards the middle, off the border, then
                    // all go outwards by Depth. One uncovered sample keeps the triangle; different
                    // samples may be hidden by different parts.
                    var sample = point * .98f + middle * .02f + outwards;
                    if (!covers[bones[corner]].Any(cover => cover.Contains(sample)))
                        return true;
                }
                return false;
            })
            .ToList();
    }

    /// <summary>A swinging skirt hides only what sits at the waist.</summary>
    static bool Covers(Part part, int bone, Skeleton skeleton) =>
        part.Bones.Contains(bone)
        && (skeleton.Names[bone] is "hips" or "spine" || !part.Bones.Any(b => skeleton.Names[b] == "skirt"));
}
