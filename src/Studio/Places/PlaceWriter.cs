/*
 * Builds a glTF model in memory from a Place and saves it as the last step. Write makes the nodes,
 * and Add turns a Surface into an indexed mesh in which equal corners are merged. PlaceSheet
 * refers to the flats by the same node names, so both must change together.
 */
using SharpGLTF.Schema2;
using SharpGLTF.Transforms;

namespace Kestrin.Studio.Places;

/// <summary>
/// Writes a place as one glTF file: a node "Land", a node "Flat 1" … for each painted flat, and one for each prop. Equal props
/// share their mesh, so that the game can draw them in one go. The materials land, flat and prop tell how the light falls.
/// </summary>
static class PlaceWriter
{
    public static void Write(Place place, string path)
    {
        var model = ModelRoot.CreateModel();
        var root = model.UseScene(place.Name).CreateNode(place.Name);
        root.CreateNode("Land").Mesh = Add(model, place.Land.Surface, "Land", "land");
        for (var i = 0; i < place.Flats.Count; i++)
        {
            var flat = place.Flats[i];
            var node = root.CreateNode($"Flat {i + 1}");
            node.LocalTransform = new AffineTransform(Vector3.One, Quaternion.Identity, flat.Middle);
            // The node stands at the flat's middle, so the corners are shifted back by as much:
            // with the middle at x 10, a corner at 12 is stored as 2 and shown at 12 again. A turn
            // of the node then goes around that middle.
            var around = new Surface();
            around.Add(flat.Surface, -flat.Middle);
            node.Mesh = Add(model, around, node.Name, "flat");
        }
        // Prop is a record, but its Surface and Lamps compare by reference, so a mesh is shared
        // only where the same built Prop comes back, as it does from PropLibrary.Get.
        var meshes = new Dictionary<Prop, Mesh>();
        foreach (var instance in place.Instances)
        {
            if (!meshes.TryGetValue(instance.Prop, out var mesh))
                meshes[instance.Prop] = mesh = Add(model, instance.Prop.Surface, instance.Prop.Name, "prop");
            var node = root.CreateNode(instance.Prop.Name);
            node.Mesh = mesh;
            node.LocalTransform = new AffineTransform(
                new Vector3(instance.Size),
                Quaternion.CreateFromAxisAngle(Vector3.UnitY, instance.Yaw),
                instance.Matrix.Translation
            );
        }
        model.SaveGLB(path);
    }

    static Mesh Add(ModelRoot model, Surface surface, string name, string material)
    {
        // Gives each distinct corner the next free number: corners A, B, A become indices 0, 1, 0.
        // The vertices are read from Keys and rely on that same order of insertion.
        var known = new Dictionary<Corner, int>();
        var corners = surface
            .Corners.Select(corner => known.TryGetValue(corner, out var index) ? index : known[corner] = known.Count)
            .ToArray();
        var vertices = known.Keys;
        var primitive = new GlbPrimitive(model, name, material);
        primitive.Add("POSITION", GlbPrimitive.Float3, vertices.Select(v => v.Position));
        primitive.Add("NORMAL", GlbPrimitive.Float3, vertices.Select(v => v.Normal));
        // Alpha carries two things: 254 marks a glowing corner, and the openness of the others
        // stops at .97, about 247, so that the two stay apart.
        primitive.Add(
            "COLOR_0",
            GlbPrimitive.Color,
            vertices.Select(v => GlbPrimitive.Bytes(new Vector4(v.Color * 255, v.Glows ? 254 : MathF.Min(v.Open, .97f) * 255)))
        );
        if (material == "prop")
            primitive.Add(
                GlbPrimitive.OutlineAttribute,
                GlbPrimitive.Float4,
                vertices.Select(v => new Vector4(v.Outline, v.Line))
            );
        primitive.AddCorners(corners);
        return primitive.Mesh;
    }
}
