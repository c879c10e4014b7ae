namespace Kestrin.Studio.Figures;

/// <summary>
/// Ambient occlusion: measures how freely light reaches each point, by short rays into the half space above it, in the stand
/// pose. The game keeps what lies deep, under an arm or a brim, in the shade.
/// </summary>
static class Openness
{
    const float Reach = .30f,
        Brightest = .97f;
    const int RayCount = 28;

    static readonly Vector3[] Rays = Geometry.UpperHalf(RayCount);

    sealed record Face(Vector3 A, Vector3 B, Vector3 C, Vector3 Middle, float Radius)
    {
        /// <summary>Whether rays from here could meet this triangle at all.</summary>
        public bool IsNear(Vector3 origin, Vector3 normal)
        {
            float reach = Reach + Radius;
            if ((Middle - origin).LengthSquared() > reach * reach)
                return false;
            float ground = Vector3.Dot(origin, normal);
            return Vector3.Dot(A, normal) > ground || Vector3.Dot(B, normal) > ground || Vector3.Dot(C, normal) > ground;
        }

        /// <summary>A quick look: the ray does not even meet the ball round this triangle.</summary>
        public bool IsMissed(Vector3 origin, Vector3 ray, float reach)
        {
            var way = Middle - origin;
            float along = Vector3.Dot(way, ray);
            return along < -Radius || along > reach + Radius || way.LengthSquared() - along * along > Radius * Radius;
        }
    }

    public static float[] Measure(Mesh mesh, Matrix4x4[] stand)
    {
        var (positions, normals) = mesh.Posed(stand);
        var faces = mesh.Corners.Select(vertex => positions[vertex]).Chunk(3).Select(NewFace).ToArray();
        // marks on the skin throw no shade
        var walls = faces.Where((_, i) => mesh.Vertices[mesh.Corners[i * 3]].OutlineWidth > 0).ToArray();
        var middles = mesh
            .Corners.Select((vertex, corner) => (vertex, faces[corner / 3].Middle))
            .ToLookup(pair => pair.vertex, pair => pair.Middle);

        var free = new float[positions.Length];
        Parallel.For(
            0,
            positions.Length,
            i =>
            {
                // a little inwards from the edge, and off the surface
                var middle = middles[i].Aggregate((a, b) => a + b) / middles[i].Count();
                free[i] = Measure(Vector3.Lerp(positions[i], middle, .1f) + normals[i] * .006f, normals[i], walls);
            }
        );
        return Share(mesh, free);
    }

    static Face NewFace(Vector3[] corners)
    {
        var (a, b, c) = (corners[0], corners[1], corners[2]);
        var middle = (a + b + c) / 3;
        return new(a, b, c, middle, corners.Max(corner => (corner - middle).Length()));
    }

    /// <returns>The mean free way of the rays, or -1 for a point inside another part.</returns>
    static float Measure(Vector3 origin, Vector3 normal, Face[] walls)
    {
        var near = Array.FindAll(walls, wall => wall.IsNear(origin, normal));
        float sum = 0,
            weights = 0;
        int inside = 0;
        foreach (var ray in Rays)
        {
            var direction = Geometry.Above(normal, ray);
            float nearest = Reach;
            bool isInside = false;
            foreach (var face in near)
            {
                if (face.IsMissed(origin, direction, nearest))
                    continue;
                float distance = Geometry.Hit(origin, direction, face.A, face.B, face.C, out bool fromBehind);
                if (distance < 1e-4f || distance >= nearest)
                    continue;
                nearest = distance;
                isInside = fromBehind;
            }
            if (isInside)
            {
                inside++;
                continue;
            }
            sum += ray.Z * MathF.Sqrt(nearest / Reach);
            weights += ray.Z;
        }
        return inside > RayCount * .35f || weights <= 0 ? -1 : sum / weights;
    }

    /// <summary>
    /// One value for each point. Buried points take the mean of their neighbours, or whole bodies would go dark.
    /// </summary>
    static float[] Share(Mesh mesh, float[] free)
    {
        var corners = mesh.Corners.Select(vertex => (mesh.Vertices[vertex].Point, Free: free[vertex])).ToArray();
        var open = corners
            .Where(corner => corner.Free >= 0)
            .GroupBy(corner => corner.Point, corner => corner.Free)
            .ToDictionary(group => group.Key, group => group.Average());
        var neighbours =
            from triangle in corners.Chunk(3)
            from buried in triangle
            from neighbour in triangle
            where !open.ContainsKey(buried.Point) && open.ContainsKey(neighbour.Point)
            select (buried.Point, Free: open[neighbour.Point]);
        var borrowed = neighbours
            .GroupBy(corner => corner.Point, corner => corner.Free)
            .ToDictionary(group => group.Key, group => group.Average());

        return mesh
            .Vertices.Select(vertex =>
                vertex.Glow > 0 ? vertex.Glow
                : open.TryGetValue(vertex.Point, out float value) || borrowed.TryGetValue(vertex.Point, out value)
                    ? MathF.Min(Brightest, value)
                : .8f
            )
            .ToArray();
    }
}
