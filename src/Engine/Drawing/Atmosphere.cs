using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// The light of a place at one time of day: one sun, two tones, haze that things sink into, lamps that glow in the dark. The
/// one that was enabled last counts. Nothing else of a place changes with the hour.
/// </summary>
public class Atmosphere : Component
{
    /// <summary>From the ground to the sun: from the left, behind a camera that looks along z.</summary>
    public static readonly Vector3 ToSun = Vectors.Unit(new Vector3(-0.44f, 0.76f, -0.48f));

    static readonly List<Atmosphere> active = [];

    public Color Sun = Color.Hex("FFFBEF"),
        Shade = Color.Hex("A09BC6"),
        Rim = Color.Hex("FFE09E");
    public Color Haze = Color.Hex("BFE0B4");

    /// <summary>Haze begins and is thickest at these distances from the camera, in metres; none with <see cref="Thick"/> 0.</summary>
    public float Near = 13,
        Far = 52,
        Thick;

    public Color Sky = Color.Hex("8CCBDD"),
        Disc = Color.Hex("FFF4CF");

    /// <summary>Where the sun or moon stands, in degrees to the right of z and above the horizon.</summary>
    public Vector2 DiscAt = new(14, 11);

    public Color Lamp = Color.Hex("FFD27A");

    /// <summary>How brightly lamps burn, from 0 to 1.</summary>
    public float Glow;

    /// <summary>Paints the sky behind everything for cameras that clear to a colour.</summary>
    public bool HasSky;

    /// <summary>Shadows and lamp light on the ground; nothing where there is no place.</summary>
    public GroundMap? Ground { get; set; }

    /// <summary>How far something at this distance has sunk into the haze, from 0 to 1.</summary>
    public float HazeAt(float distance)
    {
        var way = Math.Clamp((distance - Near) / Math.Max(1, Far - Near), 0, 1);
        return way * way * (3 - 2 * way) * Thick;
    }

    public static Atmosphere? Current => active.Count > 0 ? active[^1] : null;

    /// <summary>Counts again when another was enabled since. A hidden one changes nothing.</summary>
    public void TakeOver()
    {
        if (active.Remove(this))
            active.Add(this);
    }

    public override void OnEnabled() => active.Add(this);

    public override void OnDisabled() => active.Remove(this);
}
