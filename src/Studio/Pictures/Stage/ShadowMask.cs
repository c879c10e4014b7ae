/*
 * Keeps a square map of the ground that tells which spots lie in shadow. Add slides a triangle
 * along the light to height 0 and marks the pixels it covers; At slides a point the same way and
 * reads its pixel. Both need the same light, whose Y must not be 0.
 */
using System.Numerics;

namespace Kestrin.Studio.Pictures;

/// <summary>Everything flattened on to the ground along the light, seen from above.</summary>
sealed class ShadowMask(Vector2 middle)
{
    private const int Size = 1024;

    /// <summary>Metres from the middle to its edge.</summary>
    private const float Reach = 26;

    private readonly bool[] dark = new bool[Size * Size];

    public void Add(Vector3 a, Vector3 b, Vector3 c, Vector3 light)
    {
        Vector2 pa = Pixel(a, light),
            pb = Pixel(b, light),
            pc = Pixel(c, light);
        // Dividing by the signed area accepts either winding. With area 0 the test below fails, so
        // nothing is marked.
        float area = Cross(pa, pb, pc);
        Vector2 low = Vector2.Min(pa, Vector2.Min(pb, pc)),
            high = Vector2.Max(pa, Vector2.Max(pb, pc));
        for (int y = Math.Max(0, (int)low.Y); y <= Math.Min(Size - 1, (int)high.Y); y++)
        for (int x = Math.Max(0, (int)low.X); x <= Math.Min(Size - 1, (int)high.X); x++)
        {
            var p = new Vector2(x + .5f, y + .5f);
            float u = Cross(p, pb, pc) / area,
                v = Cross(pa, p, pc) / area;
            if (u >= 0 && v >= 0 && u + v <= 1)
                dark[y * Size + x] = true;
        }
    }

    public float At(Vector3 place, Vector3 light)
    {
        Vector2 p = Pixel(place, light);
        // Places outside the map count as lit.
        return p.X >= 0 && p.Y >= 0 && p.X < Size && p.Y < Size && dark[(int)p.Y * Size + (int)p.X] ? 1 : 0;
    }

    private Vector2 Pixel(Vector3 p, Vector3 light) =>
        ((new Vector2(p.X - light.X / light.Y * p.Y, p.Z - light.Z / light.Y * p.Y) - middle) / Reach * .5f + new Vector2(.5f))
        * Size;

    private static float Cross(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}
