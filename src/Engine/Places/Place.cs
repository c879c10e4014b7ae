using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// A diorama at one of its times of day. Below it lie "Land", the props, the flats on the horizon, "Marks" with an object for
/// each spot that has a name, and one <see cref="Atmosphere"/> for each time, of which one is active.
/// </summary>
public class Place : Component
{
    /// <summary>The way from start to end: points on its left and right edge in turns. Walkable is what lies between.</summary>
    public Vector3[] Walk = [];
    public PlaceBlock[] Blocks = [];

    /// <summary>"Day", "Dusk" or "Night"; an unknown one changes nothing.</summary>
    public string Time
    {
        get => Lights.FirstOrDefault(light => light.Object.ActiveSelf)?.Name ?? "";
        set
        {
            var lights = Lights;
            if (!lights.Exists(light => light.Name == value))
                return;
            foreach (var light in lights)
                light.Object.SetActive(light.Name == value);
        }
    }

    List<Atmosphere> Lights => Object.AllBelow<Atmosphere>(inactive: true);

    /// <summary>The spots of this name in the world, in their order; none for an unknown name.</summary>
    public Transform[] Marks(string name) =>
        Object.Child("Marks")?.Children.Where(mark => mark.Name == name).Select(mark => mark.Transform).ToArray() ?? [];
}

/// <summary>Something on the way that can't be walked through: a circle, or a box turned about its middle.</summary>
[AuthoredRecord]
public sealed class PlaceBlock
{
    public Vector3 At;

    /// <summary>Of a circle; 0 for boxes.</summary>
    public float Radius;

    /// <summary>Width and depth of a box, and its turn in degrees.</summary>
    public Vector2 Size;
    public float Yaw;
}
