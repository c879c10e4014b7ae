using System.Numerics;

namespace Kestrin.Studio.Pictures;

/// <summary>What a triangle belongs to; each takes the light in its own way.</summary>
enum Surface
{
    Prop,
    Figure,
    Ground,
    Flat,
}

/// <summary>
/// The lighting of painted pictures: two tones, a deep one for nooks, a warm rim, pools of lamp light, haze. The alpha of a
/// colour says how freely light reaches the place; above 0.99 it glows by itself. The game's own shaders look the same.
/// </summary>
sealed class StageLight
{
    /// <summary>Only for single figures: plain light, no haze.</summary>
    public static readonly StageLight Studio = new()
    {
        Towards = Vector3.Normalize(new(-.72f, .62f, .42f)),
        Back = Vector3.Normalize(new(.75f, .35f, -.35f)),
        Eye = FigureView.Towards * 60,
    };

    public required Vector3 Towards { get; init; }
    public required Vector3 Back { get; init; }
    public required Vector3 Eye { get; init; }
    public Vector3 Sun { get; init; } = Vector3.One;
    public Vector3 Shadow { get; init; } = new(.62f, .60f, .76f);
    public Vector3 Rim { get; init; } = new(1, .88f, .62f);
    public Vector3 Haze { get; init; }

    /// <summary>Metres at which the haze begins and is full, and how thick it gets.</summary>
    public Vector3 Depth { get; init; } = new(1000, 2000, 0);
    public Vector3 Lamp { get; init; }

    /// <summary>How brightly lamps burn.</summary>
    public float Glow { get; init; }

    /// <summary>Places on the ground, w their reach.</summary>
    public Vector4[] Lamps { get; init; } = [];
    public ShadowMask? Mask { get; init; }

    public Vector3 Shade(Vector3 at, Vector3 normal, Vector4 color, Surface surface)
    {
        var own = new Vector3(color.X, color.Y, color.Z);
        float open = color.W,
            fog = Fog(at);
        if (surface == Surface.Flat)
            return Vector3.Lerp(own * Sun, Haze, open);
        if (surface == Surface.Figure)
            fog *= .35f;
        bool glows = open > .99f;
        var (lit, dim) = Tones(at, surface);
        Vector3 result;
        if (surface == Surface.Ground)
        {
            float bright = Step(.60f, .64f, Vector3.Dot(normal, Towards) * .5f + .5f) * (1 - (Mask?.At(at, Towards) ?? 0));
            return Vector3.Lerp(Veil(own * Vector3.Lerp(dim, lit, bright)), Haze, fog);
        }
        if (glows && surface == Surface.Figure)
            return own;
        float free = surface == Surface.Figure ? open : .3f + .7f * Math.Min(open, .97f);
        float brightness = (Vector3.Dot(normal, Towards) * .5f + .5f) * (.45f + .55f * Step(.25f, .75f, free));
        result = Vector3.Lerp(own * dim, own * lit * 1.04f, Step(.50f, .53f, brightness));
        result = Vector3.Lerp(result, own * dim * .68f, .8f * (1 - Step(.20f, .24f, brightness)));

        float edge = 1 - Math.Max(Vector3.Dot(normal, Vector3.Normalize(Eye - at)), 0);
        float rim = Step(.52f, .58f, edge) * Step(.05f, .25f, Vector3.Dot(normal, Back)) * Step(.3f, .6f, open);
        result = Vector3.Lerp(result, result * .6f + Rim * .62f, rim * (surface == Surface.Figure ? .9f : .35f));
        if (surface == Surface.Prop)
            result = Veil(result);
        if (glows)
        {
            result = Vector3.Lerp(result, own, Glow);
            fog = fog * (1 - .6f * Glow);
        }
        return Vector3.Lerp(result, Haze, fog);
    }

    /// <summary>The dark line around a part.</summary>
    public Vector3 Line(Vector3 at, Vector4 color, Surface surface)
    {
        var own = new Vector3(color.X, color.Y, color.Z);
        return surface == Surface.Figure
            ? Vector3.Lerp(Vector3.Lerp(new(.075f, .085f, .14f), own * .22f, .35f), Haze, Fog(at) * .35f)
            : Vector3.Lerp(Veil(own * Tones(at, surface).Dim * .42f), Haze, Fog(at));
    }

    /// <summary>The shade's cool colour lies over the whole place, so that figures stand out from it.</summary>
    private Vector3 Veil(Vector3 color) => Vector3.Lerp(color, Shadow, Depth.Z * .18f);

    private (Vector3 Lit, Vector3 Dim) Tones(Vector3 at, Surface surface)
    {
        Vector3 lit = Sun,
            dim = Shadow;
        if (surface == Surface.Figure) // figures take less of the hour's colours, so that they stand out
        {
            lit = Vector3.Lerp(Vector3.One, Sun, .22f);
            dim = Vector3.Lerp(new(.62f, .60f, .76f), Shadow, .22f);
        }
        float warm = surface == Surface.Figure ? 0 : Pool(at);
        return warm == 0
            ? (lit, dim)
            : (Vector3.Lerp(lit, Lamp, warm * .85f), Vector3.Lerp(dim, Lamp * new Vector3(.60f, .52f, .62f), warm * .7f));
    }

    private float Pool(Vector3 at)
    {
        if (Glow == 0)
            return 0;
        float most = 0;
        foreach (Vector4 lamp in Lamps)
        {
            var d = new Vector3(at.X - lamp.X, (at.Y - lamp.Y) * .35f, at.Z - lamp.Z);
            float reach = d.LengthSquared() / (lamp.W * lamp.W);
            if (reach < 1)
                most = Math.Max(most, .55f * Step(1, .93f, MathF.Sqrt(reach)) + .45f * Step(.62f, .56f, MathF.Sqrt(reach)));
        }
        return most * Glow;
    }

    /// <summary>What lies deep below sinks into the haze, too.</summary>
    private float Fog(Vector3 at) =>
        Math.Max(Step(Depth.X, Depth.Y, Vector3.Distance(at, Eye)) * Depth.Z, Step(-1.6f, -8, at.Y) * .95f * Math.Sign(Depth.Z));

    public static float Step(float from, float to, float value)
    {
        float t = Math.Clamp((value - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }
}
