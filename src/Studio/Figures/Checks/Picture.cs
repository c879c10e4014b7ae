namespace Kestrin.Studio.Figures;

/// <summary>A small drawing made without a graphics card: which triangle is in front at each pixel.</summary>
sealed class Picture
{
    public const int Width = 320,
        Height = 320;
    public const int Nothing = -1;

    readonly float[] depths = new float[Width * Height];

    /// <summary>The triangle in front, or <see cref="Nothing"/>.</summary>
    public int[] Triangles { get; } = new int[Width * Height];

    /// <summary>Whether that triangle is seen from behind.</summary>
    public bool[] AreBacks { get; } = new bool[Width * Height];

    /// <param name="turn">How far the figure is turned and the camera raised, in degrees.</param>
    /// <param name="scale">Pixels a metre. The figure stands in the middle, near the lower edge.</param>
    public Picture(Vector3[] positions, List<int> corners, (float Yaw, float Pitch) turn, float scale)
    {
        Array.Fill(Triangles, Nothing);
        Array.Fill(depths, float.MinValue);
        var view =
            Matrix4x4.CreateRotationY(turn.Yaw * Angles.ToRadians)
            * Matrix4x4.CreateRotationX(turn.Pitch * Angles.ToRadians)
            * Matrix4x4.CreateScale(scale)
            * Matrix4x4.CreateTranslation(Width / 2, Height * .1f, 0);
        var points = positions.Select(position => Vector3.Transform(position, view)).ToArray();
        for (int i = 0; i < corners.Count; i += 3)
            Draw(i / 3, points[corners[i]], points[corners[i + 1]], points[corners[i + 2]]);
    }

    void Draw(int triangle, Vector3 a, Vector3 b, Vector3 c)
    {
        float area = (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
        if (MathF.Abs(area) < 1e-6f)
            return;
        var low = Vector3.Max(Vector3.Min(a, Vector3.Min(b, c)), Vector3.Zero);
        var high = Vector3.Min(Vector3.Max(a, Vector3.Max(b, c)), new(Width - 1, Height - 1, 0));
        for (int y = (int)low.Y; y <= high.Y; y++)
        for (int x = (int)low.X; x <= high.X; x++)
        {
            float u = ((b.X - x) * (c.Y - y) - (b.Y - y) * (c.X - x)) / area;
            float v = ((c.X - x) * (a.Y - y) - (c.Y - y) * (a.X - x)) / area;
            if (u < 0 || v < 0 || u + v > 1)
                continue;
            float depth = u * a.Z + v * b.Z + (1 - u - v) * c.Z;
            int pixel = y * Width + x;
            if (depth <= depths[pixel])
                continue;
            depths[pixel] = depth;
            Triangles[pixel] = triangle;
            AreBacks[pixel] = area < 0;
        }
    }
}
