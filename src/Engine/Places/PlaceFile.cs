using System.Globalization;
using System.Numerics;
using System.Xml.Linq;

namespace Kestrin.Engine;

/// <summary>Makes a template of what the Studio has built of a place: a model, and a sheet with light, ways and marks.</summary>
public static class PlaceFile
{
    /// <summary>Holds what would hide the way from a low camera on its right; who looks from there switches it off.</summary>
    public const string NearSide = "Near Side";

    /// <summary>Props as high as this may hide a hero: they stay single objects, so that they can fade.</summary>
    const float TallProp = 3.5f;

    /// <summary>Lower ones are drawn together, as many as stand on this length of the way.</summary>
    const float Stretch = 14;

    /// <summary>What hangs higher than this throws no shadow.</summary>
    const float Floating = 4;

    /// <summary>What hangs this high gets no collider: the box of a whole airship would catch every ray on its deck.</summary>
    const float Overhead = 20;

    const float ObserverDistance = 6;

    internal static readonly int GroundLayer = Layers.Named("BaseGroundMesh");

    static readonly int props = Layers.Named("BG Object Meshs");

    public static SceneObject Build(SceneObject model, XElement sheet)
    {
        var root = model;
        var place = root.Add<Place>();
        place.Walk = Rows(sheet.Element("walk"), "p")
            .SelectMany(n => new[] { new Vector3(n[0], 0, n[1]), new Vector3(n[2], 0, n[3]) })
            .ToArray();
        place.Blocks = sheet.Elements("block").Select(ReadBlock).ToArray();
        var ways = root.Add<NavMesh>();
        ways.Strip = place.Walk;
        ways.Blocks = place.Blocks;
        AddObservers(root, place.Walk);

        var map = new GroundMap { Area = Around(place.Walk) };
        var lamps = sheet.Elements("lamp").Select(e => new Vector4(Point(Rows(e, "at")[0]), Number(e, "r"))).ToArray();
        map.Lamps.AddRange(lamps);
        foreach (var time in sheet.Elements("time"))
            AddLight(root, time, map);
        var near = Child(root, NearSide);
        foreach (var side in lamps.GroupBy(lamp => HidesWay(place.Walk, lamp.AsVector3(), lamp.Y) ? near : root))
            Child(side.Key, "Lamps").Add<LampGlow>().Lamps = [.. side];

        var marks = Child(root, "Marks");
        foreach (var mark in sheet.Elements("mark"))
        foreach (var at in Rows(mark, "at"))
            Child(marks, Text(mark, "name")).Transform.LocalPosition = Point(at);

        foreach (var drift in sheet.Elements("drift"))
            if (root.Child(Text(drift, "node")) is { } flat)
                flat.Add<RotationAnimation>().Speed = new Vector3(0, -Number(drift, "turn"), 0); // glTF turns the other way

        SortProps(root, near, place.Walk, map);
        return root;
    }

    /// <summary>Whether something that stands here and reaches so high rises into the view over the way's right edge.</summary>
    static bool HidesWay(Vector3[] walk, Vector3 at, float top)
    {
        const float knee = 0.6f,
            slope = 0.2f;
        if (walk.Length == 0)
            return false;
        var edge = walk.Where((_, i) => i % 2 == 1).MinBy(point => MathF.Abs(point.Z - at.Z));
        var beside = at.X - edge.X;
        return beside > 0 && top > knee + beside * slope;
    }

    /// <summary>
    /// Battles take a point for reachable when somebody who stands on the way sees it over the ground. Ways wind, so there is
    /// somebody every few metres.
    /// </summary>
    static void AddObservers(SceneObject root, Vector3[] walk)
    {
        var observers = Child(root, "Observers");
        for (var i = 0; i + 1 < walk.Length; i += 2)
        {
            var middle = (walk[i] + walk[i + 1]) / 2;
            if (
                observers.Children.Count > 0
                && (observers.Children[^1].Transform.LocalPosition - middle).Length() < ObserverDistance
            )
                continue;
            var observer = Child(observers, "Observer");
            observer.Transform.LocalPosition = middle;
            observer.Add<NavAgent>().AvoidanceQuality = 0;
        }
    }

    static void AddLight(SceneObject root, XElement time, GroundMap map)
    {
        var o = Child(root, Text(time, "name"));
        var light = o.Add<Atmosphere>();
        light.Sun = Shade(time, "sun");
        light.Shade = Shade(time, "shade");
        light.Rim = Shade(time, "rim");
        light.Haze = Shade(time, "haze");
        light.Near = Number(time, "near");
        light.Far = Number(time, "far");
        light.Thick = Number(time, "thick");
        light.Sky = Shade(time, "sky");
        light.Disc = Shade(time, "disc");
        light.DiscAt = new Vector2(Number(time, "discright"), Number(time, "discup"));
        light.Lamp = Shade(time, "lamp");
        light.Glow = Number(time, "glow");
        light.HasSky = true;
        light.Ground = map;
        if (time.PreviousNode is XElement { Name.LocalName: "time" })
            o.SetActive(false);
    }

    static void SortProps(SceneObject root, SceneObject near, Vector3[] walk, GroundMap map)
    {
        var low = new Dictionary<(SceneObject Side, int Stretch), List<(Mesh, Matrix4x4)>>();
        Material[] look = [];
        foreach (var o in root.Children.ToArray())
        {
            if (o.Get<MeshRenderer>() is not { Meshes.Length: > 0 } renderer)
                continue;
            var shader = renderer.SharedMaterials[0].Shader;
            if (shader == Shaders.Ground)
            {
                o.Layer = GroundLayer;
                // Slabs and marks are drawn before the road below them, so that no pixel is lit twice.
                renderer.Meshes[0].Indices = [.. renderer.Meshes[0].Indices.Chunk(3).Reverse().SelectMany(corners => corners)];
                o.Add<MeshCollider>().Mesh = renderer.Meshes[0];
            }
            if (shader != Shaders.Lit)
                continue;
            look = renderer.SharedMaterials;
            var matrix = o.Transform.Matrix;
            if (matrix.Translation.Y < Floating)
                map.Casters.AddRange(renderer.Meshes.Select(mesh => (mesh, matrix)));
            var top = renderer.Meshes.Max(mesh => mesh.Max.Y) * o.Transform.LocalScale.Y + matrix.Translation.Y;
            var side = HidesWay(walk, matrix.Translation, top) ? near : root;
            if (top >= TallProp)
            {
                if (side == near)
                    o.SetParent(near);
                o.Layer = props;
                if (matrix.Translation.Y >= Overhead)
                    continue;
                var box = o.Add<BoxCollider>();
                var (min, max) = (renderer.Meshes[0].Min, renderer.Meshes[0].Max);
                box.Center = (min + max) / 2;
                box.Size = max - min;
                continue;
            }
            var part = (side, (int)MathF.Floor(matrix.Translation.Z / Stretch));
            if (!low.TryGetValue(part, out var list))
                low.Add(part, list = []);
            list.AddRange(renderer.Meshes.Select(mesh => (mesh, matrix)));
            o.SetParent(null);
        }
        foreach (var (part, meshes) in low)
        {
            var o = Child(part.Side, $"Props {part.Stretch}");
            o.Layer = props;
            var renderer = o.Add<MeshRenderer>();
            renderer.Meshes = [Mesh.Merge(meshes)];
            renderer.SharedMaterials = look;
        }
    }

    static SceneObject Child(SceneObject parent, string name)
    {
        var o = SceneObject.Template(name);
        o.SetParent(parent, keepWorld: false);
        return o;
    }

    static PlaceBlock ReadBlock(XElement e)
    {
        var at = Rows(e, "at")[0];
        return new PlaceBlock
        {
            At = new Vector3(at[0], 0, at[1]),
            Radius = Number(e, "r"),
            Yaw = Number(e, "yaw"),
            Size = Rows(e, "size") is [var size, ..] ? new Vector2(size[0], size[1]) : Vector2.Zero,
        };
    }

    /// <summary>The way with enough beside it for all shadows that a camera sees.</summary>
    static Vector4 Around(Vector3[] walk)
    {
        const float beside = 18;
        if (walk.Length == 0)
            return new Vector4(-26, -26, 52, 52);
        float left = walk.Min(p => p.X) - beside,
            right = walk.Max(p => p.X) + beside,
            near = walk.Min(p => p.Z) - beside,
            far = walk.Max(p => p.Z) + beside;
        return new Vector4(left, near, right - left, far - near);
    }

    static string Text(XElement e, string name) => (string?)e.Attribute(name) ?? "";

    static float Number(XElement e, string name) =>
        e.Attribute(name) is { } a ? float.Parse(a.Value, CultureInfo.InvariantCulture) : 0;

    static Color Shade(XElement e, string name) => Color.Hex(Text(e, name));

    static Vector3 Point(float[] n) => new(n[0], n[1], n[2]);

    /// <summary>Numbers with spaces between, rows with ';'.</summary>
    static float[][] Rows(XElement? e, string name) =>
        (((string?)e?.Attribute(name)) ?? "")
            .Split(';', StringSplitOptions.RemoveEmptyEntries)
            .Select(row =>
                row.Split(' ', StringSplitOptions.RemoveEmptyEntries)
                    .Select(n => float.Parse(n, CultureInfo.InvariantCulture))
                    .ToArray()
            )
            .ToArray();
}
