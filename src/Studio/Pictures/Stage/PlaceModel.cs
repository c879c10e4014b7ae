/*
 * Loads a built place from a glTF model and an XML sheet, and supplies what is needed to paint it.
 * The constructor turns each mesh into a Part with corners in world space and takes the middle
 * line of the road from the sheet. Road, Stand and IsShort work on that line to place cameras and
 * figures, while Light and Sky read the values of a named hour. The sheet's x runs against the
 * model's, so Road, Light and Sky negate it.
 */
using System.Globalization;
using System.Numerics;
using System.Xml.Linq;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace Kestrin.Studio.Pictures;

/// <summary>A built place with its sheet, to be painted.</summary>
sealed class PlaceModel
{
    private readonly XElement sheet;

    public PlaceModel(string modelFile, string sheetFile)
    {
        sheet = XElement.Load(sheetFile);
        ModelRoot model = ModelRoot.Load(modelFile, ValidationMode.Skip);
        foreach (Node node in model.LogicalNodes.Where(n => n.Mesh is not null))
        {
            MeshPrimitive mesh = node.Mesh.Primitives[0];
            // The material's name decides how the part is lit. A missing or unknown name gives
            // Prop, and PlacePainter lets only props and figures cast shadows.
            Surface surface = mesh.Material?.Name switch
            {
                "land" => Surface.Ground,
                "flat" => Surface.Flat,
                _ => Surface.Prop,
            };
            Matrix4x4 place = node.WorldMatrix;
            IList<Vector3> positions = mesh.GetVertexAccessor("POSITION").AsVector3Array(),
                normals = mesh.GetVertexAccessor("NORMAL").AsVector3Array();
            IList<Vector4> colors = mesh.GetVertexAccessor("COLOR_0").AsVector4Array();
            IList<Vector4>? outlines = mesh.GetVertexAccessor("_OUTLINE")?.AsVector4Array();
            var corners = new Corner[positions.Count];
            var lines = new Vector3[outlines is null ? 0 : corners.Length];
            for (int i = 0; i < corners.Length; i++)
            {
                corners[i] = new(
                    Vector3.Transform(positions[i], place),
                    Vector3.Normalize(Vector3.TransformNormal(normals[i], place)),
                    colors[i]
                );
                // xyz is a direction and w the share of the line's width. Normalizing after the
                // turn keeps a scaled node from changing that share.
                if (outlines is not null)
                    lines[i] =
                        Vector3.Normalize(Vector3.TransformNormal(new(outlines[i].X, outlines[i].Y, outlines[i].Z), place))
                        * outlines[i].W;
            }
            Parts.Add(new(surface, corners, lines, [.. mesh.GetIndices().Select(index => (int)index)]));
        }
        float[] walk =
        [
            .. (sheet.Element("walk")?.Attribute("p")?.Value ?? "")
                .Split([' ', ';'], StringSplitOptions.RemoveEmptyEntries)
                .Select(Number),
        ];
        // Four numbers, x z x z, make one cross-section, whose midpoint is kept: "-2 0 2 0;-1 10 3
        // 10" gives (Z 0, X 0) and (Z 10, X 1). An incomplete last group is dropped.
        for (int i = 0; i + 3 < walk.Length; i += 4)
            middle.Add(((walk[i + 1] + walk[i + 3]) / 2, (walk[i] + walk[i + 2]) / 2));
    }

    /// <summary>
    /// Must run in ascending Z: Road stops at the first segment that reaches far enough, and Stand
    /// and IsShort take the last entry for the road's end.
    /// </summary>
    private readonly List<(float Z, float X)> middle = [];

    public sealed record Part(Surface Surface, Corner[] Corners, Vector3[] Outlines, int[] Order);

    public List<Part> Parts { get; } = [];

    /// <summary>A point beside the middle of the road, in the model's axes: the game's x runs the other way.</summary>
    public Vector3 Road(float right, float along, float up = 0)
    {
        float x = 0;
        // With points (Z 0, X 0) and (Z 10, X 1), along 5 gives x .5, so right 2 returns -2.5.
        // Past either end the clamp holds that end's x; with fewer than two points x stays 0.
        for (int i = 1; i < middle.Count; i++)
            if (along <= middle[i].Z || i == middle.Count - 1)
            {
                var (from, to) = (middle[i - 1], middle[i]);
                x = float.Lerp(from.X, to.X, Math.Clamp((along - from.Z) / Math.Max(to.Z - from.Z, .01f), 0, 1));
                break;
            }
        return new(-(x + right), up, along);
    }

    /// <summary>How far along the road a picture looks: where the landmark is near, or the middle of a short place.</summary>
    public float Stand =>
        middle.Count > 0 && middle[^1].Z > 45 ? 30
        : sheet.Elements("mark").FirstOrDefault(m => m.Attribute("name")?.Value == "main") is { } main ? Point(main).Z
        : middle.Count > 0 ? (middle[0].Z + middle[^1].Z) / 2
        : 0;

    /// <summary>
    /// Shares the limit of 45 with Stand, so the two must change together.
    /// </summary>
    public bool IsShort => middle.Count == 0 || middle[^1].Z <= 45;

    public StageLight Light(string time, StageCamera camera, ShadowMask? mask)
    {
        XElement hour = Hour(time);
        return new()
        {
            Towards = Sun,
            Eye = camera.Eye,
            Mask = mask,
            Back = Vector3.Normalize(camera.Right * .75f + Vector3.UnitY * .35f + camera.Forward * .35f),
            Sun = Color(hour, "sun"),
            Shadow = Color(hour, "shade"),
            Rim = Color(hour, "rim"),
            Haze = Color(hour, "haze"),
            Depth = new(Value(hour, "near"), Value(hour, "far"), Value(hour, "thick")),
            Lamp = Color(hour, "lamp"),
            Glow = Value(hour, "glow"),
            Lamps =
            [
                .. sheet
                    .Elements("lamp")
                    .Select(lamp => (At: Point(lamp), Reach: Value(lamp, "r")))
                    .Select(l => new Vector4(-l.At.X, 0, l.At.Z, l.Reach)),
            ],
        };
    }

    /// <summary>From the left, behind the camera.</summary>
    public static readonly Vector3 Sun = Vector3.Normalize(new(.44f, .76f, -.48f));

    /// <summary>Haze at the horizon, the sky's own colour above, one round sun or moon.</summary>
    public Func<int, int, Vector3> Sky(string time, StageCamera camera)
    {
        XElement hour = Hour(time);
        Vector3 haze = Color(hour, "haze"),
            sky = Color(hour, "sky"),
            disc = Color(hour, "disc");
        const float degree = MathF.PI / 180;
        float right = Value(hour, "discright") * degree,
            up = Value(hour, "discup") * degree;
        var discAt = new Vector3(-MathF.Sin(right) * MathF.Cos(up), MathF.Sin(up), MathF.Cos(right) * MathF.Cos(up));
        return (x, y) =>
        {
            // Reverses Raster's projection: the offset from the middle over the focal length is
            // the ray's slope, and y is subtracted because pixels count downward.
            Vector2 p = (new Vector2(x, y) - camera.Middle) / camera.Focal;
            Vector3 ray = Vector3.Normalize(camera.Forward + camera.Right * p.X - camera.Up * p.Y);
            // 1 at the horizon and below, 0 from ray.Y .36 upward. At .18 it is .5, so haze weighs
            // about .19 in red and .25 in green and blue.
            float low = 1 - Math.Clamp(ray.Y / .36f, 0, 1);
            Vector3 color = Vector3.Lerp(sky, haze, low * low * new Vector3(low * .5f + .5f, 1, 1));
            float away = Vector3.Distance(ray, discAt),
                halo = Math.Max(1 - away / .24f, 0);
            color = Vector3.Lerp(color, disc * new Vector3(1, .9f, .76f), halo * halo * halo * .85f);
            // With the larger bound first the step runs backwards: 1 within .035 of the disc's
            // centre, 0 beyond .036.
            return Vector3.Lerp(color, disc, StageLight.Step(.036f, .035f, away));
        };
    }

    private XElement Hour(string time) =>
        sheet.Elements("time").FirstOrDefault(t => t.Attribute("name")?.Value == time)
        ?? throw new FormatException($"{sheet.Attribute("name")?.Value} knows no hour '{time}'");

    private static Vector3 Point(XElement element)
    {
        // Takes the first point of a list parted by semicolons; x keeps the sheet's sign, so
        // callers must negate it.
        float[] n = [.. element.Attribute("at")!.Value.Split(';')[0].Split(' ').Select(Number)];
        return new(n[0], n[1], n[2]);
    }

    private static Vector3 Color(XElement element, string name)
    {
        // Expects six hex digits: "#ff8000" becomes (1, .502, 0). Red is not masked, so further
        // digits would push it above 1.
        int rgb = Convert.ToInt32(element.Attribute(name)!.Value.TrimStart('#'), 16);
        return new Vector3(rgb >> 16, rgb >> 8 & 255, rgb & 255) / 255;
    }

    private static float Value(XElement element, string name) => Number(element.Attribute(name)!.Value);

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
