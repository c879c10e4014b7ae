using System.Numerics;

namespace Kestrin.Engine;

/// <summary>The rectangles of one sprite, in each way it can be stretched.</summary>
readonly ref struct SpritePainter
{
    readonly List<Vector3> vertices;
    readonly List<Vector2> uvs;
    readonly List<uint> colors;
    readonly uint color;
    readonly Vector4 place,
        uv;
    readonly AtlasSprite sprite;

    internal SpritePainter(
        List<Vector3> vertices,
        List<Vector2> uvs,
        List<uint> colors,
        uint color,
        Vector4 place,
        AtlasSprite sprite,
        Vector2 atlas
    )
    {
        this.vertices = vertices;
        this.uvs = uvs;
        this.colors = colors;
        this.color = color;
        this.place = place;
        this.sprite = sprite;
        // Left, bottom, right, top; the sheet counts from the top.
        uv = new Vector4(
            sprite.X / atlas.X,
            (sprite.Y + sprite.Height) / atlas.Y,
            (sprite.X + sprite.Width) / atlas.X,
            sprite.Y / atlas.Y
        );
    }

    /// <summary>A part of the sprite, given in shares of its size from the lower left, at a place of the widget.</summary>
    void Add(Vector4 at, Vector4 part)
    {
        if (at.Z <= at.X || at.W <= at.Y)
            return;
        Quads.Add(vertices, uvs, colors, at, new Vector4(U(part.X), V(part.Y), U(part.Z), V(part.W)), color);
    }

    float U(float share) => uv.X + (uv.Z - uv.X) * share;

    float V(float share) => uv.Y + (uv.W - uv.Y) * share;

    /// <summary>Corners keep their size, edges stretch one way, the middle both. Too small a widget shrinks its corners.</summary>
    internal void Slice()
    {
        var border = sprite.Border;
        if (border.IsEmpty)
        {
            Add(place, new Vector4(0, 0, 1, 1));
            return;
        }
        Span<float> x = stackalloc float[4],
            y = stackalloc float[4],
            u = stackalloc float[4],
            v = stackalloc float[4];
        Cuts(place.X, place.Z, border.Left, border.Right, sprite.ShownWidth, x, u);
        Cuts(place.Y, place.W, border.Bottom, border.Top, sprite.ShownHeight, y, v);
        for (var row = 0; row < 3; row++)
        for (var column = 0; column < 3; column++)
            Add(
                new Vector4(x[column], y[row], x[column + 1], y[row + 1]),
                new Vector4(u[column], v[row], u[column + 1], v[row + 1])
            );
    }

    static void Cuts(float from, float to, float first, float last, float shown, Span<float> places, Span<float> shares)
    {
        var squeeze = Math.Min(1, (to - from) / Math.Max(1e-3f, first + last));
        places[0] = from;
        places[1] = from + first * squeeze;
        places[2] = to - last * squeeze;
        places[3] = to;
        shares[0] = 0;
        shares[1] = first / shown;
        shares[2] = 1 - last / shown;
        shares[3] = 1;
    }

    /// <summary>Repeats the sprite in its own size from the upper left on; a last one is cut.</summary>
    internal void Tile()
    {
        float width = Math.Max(2, sprite.ShownWidth),
            height = Math.Max(2, sprite.ShownHeight);
        for (var top = place.W; top > place.Y + 0.01f; top -= height)
        for (var left = place.X; left < place.Z - 0.01f; left += width)
        {
            var cut = new Vector4(left, Math.Max(place.Y, top - height), Math.Min(place.Z, left + width), top);
            Add(cut, new Vector4(0, 1 - (cut.W - cut.Y) / height, (cut.Z - cut.X) / width, 1));
        }
    }

    internal void Fill(FillWay way, float amount, bool inverted)
    {
        if (amount <= 0)
            return;
        if (amount >= 1)
        {
            Slice();
            return;
        }
        switch (way)
        {
            case FillWay.Horizontal:
                Share(inverted ? new Vector4(1 - amount, 0, 1, 1) : new Vector4(0, 0, amount, 1));
                break;
            case FillWay.Vertical:
                Share(inverted ? new Vector4(0, 1 - amount, 1, 1) : new Vector4(0, 0, 1, amount));
                break;
            case FillWay.Radial90:
                Turn(new Vector2(0, 0), 90, amount * 90, inverted);
                break;
            case FillWay.Radial180:
                Turn(new Vector2(0.5f, 0), 180, amount * 180, inverted);
                break;
            default:
                Turn(new Vector2(0.5f, 0.5f), 90, amount * 360, inverted);
                break;
        }
    }

    void Share(Vector4 part) => Add(At(part), part);

    Vector4 At(Vector4 part) =>
        new(
            Lerp(place.X, place.Z, part.X),
            Lerp(place.Y, place.W, part.Y),
            Lerp(place.X, place.Z, part.Z),
            Lerp(place.Y, place.W, part.W)
        );

    static float Lerp(float a, float b, float t) => a + (b - a) * t;

    /// <summary>
    /// The part of the rectangle that a hand from the hub sweeps over, clockwise from the given angle (0 points right, 90 up). It is
    /// put together from triangles between the rectangle's corners; two make one set of four vertices.
    /// </summary>
    void Turn(Vector2 hub, float start, float sweep, bool inverted)
    {
        Span<float> stops = stackalloc float[10];
        var count = 0;
        stops[count++] = 0;
        // Corners of the rectangle that lie within the sweep, in its order.
        Span<float> corners = stackalloc float[4];
        for (var i = 0; i < 4; i++)
        {
            var corner = new Vector2(i is 0 or 3 ? 0 : 1, i < 2 ? 0 : 1) - hub;
            var angle = corner == Vector2.Zero ? -1 : start - MathF.Atan2(corner.Y, corner.X) * Angles.ToDegrees;
            corners[i] = angle < -1e-3f ? angle + 360 : angle;
        }
        corners.Sort();
        foreach (var corner in corners)
            if (corner > 1e-3f && corner < sweep - 1e-3f)
                stops[count++] = corner;
        stops[count++] = sweep;
        for (var i = 1; i < count; i++)
        {
            Vector2 a = Edge(hub, start - stops[i - 1]),
                b = Edge(hub, start - stops[i]);
            Corner(hub, inverted);
            Corner(a, inverted);
            Corner(b, inverted);
            Corner(b, inverted);
        }
    }

    /// <summary>Where a ray from the hub leaves the unit square.</summary>
    static Vector2 Edge(Vector2 hub, float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * Angles.ToRadians);
        var x = MathF.Abs(cos) < 1e-5f ? float.MaxValue : ((cos > 0 ? 1 : 0) - hub.X) / cos;
        var y = MathF.Abs(sin) < 1e-5f ? float.MaxValue : ((sin > 0 ? 1 : 0) - hub.Y) / sin;
        return Vector2.Clamp(hub + new Vector2(cos, sin) * Math.Min(x, y), Vector2.Zero, Vector2.One);
    }

    void Corner(Vector2 share, bool inverted)
    {
        if (inverted)
            share.X = 1 - share.X;
        vertices.Add(new Vector3(Lerp(place.X, place.Z, share.X), Lerp(place.Y, place.W, share.Y), 0));
        uvs.Add(new Vector2(U(share.X), V(share.Y)));
        colors.Add(color);
    }
}
