namespace Kestrin.Studio.Places;

/// <summary>
/// The middle line of the way, from rows "x z width". In texts x counts from this line to the walker's right,
/// so that a bend takes everything beside the road along. World() gives glTF axes, in which right is -x.
/// </summary>
public sealed class Road
{
    readonly float[][] rows;

    public Road(XElement e)
    {
        rows = Xml.Rows(e.Text("p"));
        Ends = e.Flag("ends") || e.Flag("round");
        IsRound = e.Flag("round");
        Step = e.Number("step", 2f);
    }

    /// <summary>Decks and islands stop where their text stops; any other ground runs on into the haze.</summary>
    public bool Ends { get; }

    /// <summary>An island or a court: all of it can be walked on.</summary>
    public bool IsRound { get; }

    /// <summary>Metres between two cross-sections of the ground.</summary>
    public float Step { get; }

    public float Start => rows[0][1];
    public float End => rows[^1][1];

    public float Middle(float z) => At(z)[0];

    public float HalfWidth(float z) => MathF.Max(0, At(z)[2]) / 2;

    /// <summary>How far the land beside the road reaches, as a share: islands draw in towards their ends.</summary>
    public float Reach(float z)
    {
        if (!IsRound)
            return 1;
        var t = Math.Clamp((2 * z - Start - End) / (End - Start), -1, 1);
        return MathF.Sqrt(1 - t * t);
    }

    /// <summary>Degrees by which the road turns to the right of straight ahead.</summary>
    public float Bend(float z) => MathF.Atan2(Middle(z + .5f) - Middle(z - .5f), 1) * 180 / MathF.PI;

    public Vector3 World(float x, float z, float y = 0) => new(-(x + Middle(z)), y, z);

    float[] At(float z)
    {
        if (z <= rows[0][1])
            return rows[0];
        if (z >= rows[^1][1])
            return rows[^1];
        var i = 0;
        while (rows[i + 1][1] < z)
            i++;
        return Curve.At(rows, i + (z - rows[i][1]) / (rows[i + 1][1] - rows[i][1]));
    }
}
