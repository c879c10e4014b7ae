using System.Numerics;
using System.Xml.Linq;
using SharpGLTF.Schema2;

namespace Kestrin.Engine;

/// <summary>
/// Reads glTF files, ours or those of an artist's tool, into templates. glTF is right-handed: x is mirrored, and with it the
/// order of corners. What has bones becomes a <see cref="Figure"/> with a <see cref="ClipPlayer"/>; the text beside the file
/// says which clips repeat.
/// </summary>
public static class ModelFile
{
    /// <summary>How each material of a file is drawn, by the material's name; figures have a look of their own.</summary>
    static readonly Dictionary<string, string> shaders = new()
    {
        ["figure"] = Shaders.RimLight,
        ["land"] = Shaders.Ground,
        ["flat"] = Shaders.Horizon,
        ["prop"] = Shaders.Lit,
        ["mark"] = Shaders.Blended,
    };

    public static SceneObject? Read(ResourceFile file)
    {
        using var stream = new MemoryStream(file.Bytes());
        var beside = Resources.Files(System.IO.Path.ChangeExtension(file.Path, null)).ToArray();
        var model = Read(stream, beside.FirstOrDefault(other => other.Extension == ".txt")?.Text(), file.Name);
        var place = beside.FirstOrDefault(other => other.Extension == ".xml");
        return model != null && place != null && XElement.Parse(place.Text()) is { Name.LocalName: "place" } sheet
            ? PlaceFile.Build(model, sheet)
            : model;
    }

    public static SceneObject? Read(Stream glb, string? sheet, string name)
    {
        ModelRoot model;
        try
        {
            model = ModelRoot.ReadGLB(glb, new ReadSettings { Validation = SharpGLTF.Validation.ValidationMode.Skip });
        }
        catch (Exception e) when (e is SharpGLTF.Validation.ModelException or System.Text.Json.JsonException)
        {
            throw new FormatException("the model is damaged", e);
        }
        var scene = model.DefaultScene ?? model.LogicalScenes.FirstOrDefault();
        if (scene == null)
            return null;
        return new Reader(model, ClipNote.Read(sheet ?? "")).Build([.. scene.VisualChildren], name);
    }

    sealed class Reader(ModelRoot model, Dictionary<string, ClipNote> notes)
    {
        readonly Dictionary<SharpGLTF.Schema2.Mesh, Mesh[]> meshes = [];
        readonly Dictionary<SharpGLTF.Schema2.Material, Material> materials = [];
        readonly Dictionary<Node, SceneObject> objects = [];

        public SceneObject Build(Node[] roots, string name)
        {
            // Our files have one root, which is the object itself; others may have several.
            var root = roots is [{ Mesh: null } only] && only.LocalMatrix.IsIdentity ? Make(only) : SceneObject.Template(name);
            if (objects.Count == 0)
                foreach (var node in roots)
                    Make(node).SetParent(root, keepWorld: false);
            root.Name = name;

            var nodes = objects.Keys.ToArray();
            if (model.LogicalSkins.Count > 0 || model.LogicalAnimations.Count > 0)
            {
                var figure = root.Add<Figure>();
                figure.Bones = nodes
                    .Where(node => node.Mesh == null && objects[node] != root)
                    .Select(node => objects[node].Transform)
                    .ToArray();
                figure.Rest = figure
                    .Bones.Select(bone => new Placement(bone.LocalPosition, bone.LocalRotation, bone.LocalScale))
                    .ToArray();
                root.Add<ClipPlayer>().Clips = model.LogicalAnimations.Select(ReadClip).ToList();
            }
            foreach (var node in nodes)
                if (node.Mesh != null)
                    AddRenderer(node, root);
            return root;
        }

        SceneObject Make(Node node)
        {
            var o = SceneObject.Template(node.Name ?? "");
            objects.Add(node, o);
            var local = node.LocalTransform.GetDecomposed();
            o.Transform.SetLocal(Mirror(local.Translation), Mirror(local.Rotation), local.Scale);
            foreach (var child in node.VisualChildren)
                Make(child).SetParent(o, keepWorld: false);
            return o;
        }

        void AddRenderer(Node node, SceneObject root)
        {
            var parts = ReadMesh(node.Mesh);
            var looks = node.Mesh.Primitives.Select(part => ReadMaterial(part.Material)).ToArray();
            if (node.Skin == null)
            {
                var still = objects[node].Add<MeshRenderer>();
                still.Meshes = parts;
                still.SharedMaterials = looks;
                return;
            }
            var figure = root.Get<Figure>()!;
            var joints = Enumerable.Range(0, node.Skin.JointsCount).Select(node.Skin.GetJoint).ToArray();
            for (var i = 0; i < parts.Length; i++)
            {
                // Parts beyond the first get objects of their own: a renderer draws one skinned mesh.
                var holder = i == 0 ? objects[node] : SceneObject.Template(objects[node].Name);
                if (i > 0)
                    holder.SetParent(objects[node], keepWorld: false);
                var renderer = holder.Add<SkinnedRenderer>();
                renderer.Mesh = parts[i];
                renderer.SharedMaterials = [looks[i]];
                renderer.Figure = figure;
                renderer.Joints = joints.Select(joint => Array.IndexOf(figure.Bones, objects[joint.Joint].Transform)).ToArray();
                renderer.ToJoint = joints.Select(joint => Mirror(joint.InverseBindMatrix)).ToArray();
            }
        }

        Mesh[] ReadMesh(SharpGLTF.Schema2.Mesh mesh)
        {
            if (!meshes.TryGetValue(mesh, out var parts))
                meshes.Add(mesh, parts = mesh.Primitives.Select(part => ReadPart(part, mesh.Name ?? "")).ToArray());
            return parts;
        }

        static Mesh ReadPart(MeshPrimitive part, string name)
        {
            var positions = part.GetVertexAccessor("POSITION").AsVector3Array().Select(Mirror).ToArray();
            var indices = part.GetTriangleIndices().SelectMany(t => new[] { t.A, t.C, t.B }).ToArray();
            var mesh = new Mesh
            {
                Name = name,
                Positions = positions,
                Indices = indices,
                VertexCount = positions.Length,
                IndexCount = indices.Length,
                Normals =
                    part.GetVertexAccessor("NORMAL")?.AsVector3Array().Select(Mirror).ToArray() ?? new Vector3[positions.Length],
                Uvs = part.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array().ToArray(),
                Colors = part.GetVertexAccessor("COLOR_0")
                    ?.AsColorArray()
                    .Select(c => new Color(c.X, c.Y, c.Z, c.W).Packed)
                    .ToArray(),
                Outline = part.GetVertexAccessor("_OUTLINE")
                    ?.AsVector4Array()
                    .Select(line => new Vector4(-line.X, line.Y, line.Z, line.W))
                    .ToArray(),
            };
            if (part.GetVertexAccessor("JOINTS_0") is { } joints)
            {
                var weights = part.GetVertexAccessor("WEIGHTS_0").AsVector4Array();
                mesh.BoneIndices = new byte[positions.Length * 4];
                mesh.BoneWeights = new float[positions.Length * 4];
                var vertex = 0;
                foreach (var joint in joints.AsVector4Array())
                {
                    // The heaviest first: most vertices then need only one.
                    var weight = weights[vertex];
                    Span<int> order = [0, 1, 2, 3];
                    order.Sort((a, b) => weight[b].CompareTo(weight[a]));
                    for (var i = 0; i < 4; i++)
                    {
                        mesh.BoneIndices[vertex * 4 + i] = (byte)joint[order[i]];
                        mesh.BoneWeights[vertex * 4 + i] = weight[order[i]];
                    }
                    vertex++;
                }
            }
            mesh.Measure();
            return mesh;
        }

        Material ReadMaterial(SharpGLTF.Schema2.Material? source)
        {
            if (source == null)
                return new Material(Shaders.Lit);
            if (materials.TryGetValue(source, out var known))
                return known;
            var material = new Material(
                shaders.GetValueOrDefault(source.Name ?? "", model.LogicalSkins.Count > 0 ? Shaders.RimLight : Shaders.Lit)
            )
            {
                Name = source.Name ?? "",
            };
            var color = source.FindChannel("BaseColor");
            // Figures without a picture are plain white; one white pixel stands for their own colours.
            material.MainPicture = color?.Texture?.PrimaryImage is { } image
                ? Picture.Decode(image.Content.Content.Span)
                : Picture.White;
            if (color is { } c)
                material.Color = new Color(c.Color.X, c.Color.Y, c.Color.Z, c.Color.W);
            materials.Add(source, material);
            return material;
        }

        Clip ReadClip(Animation animation)
        {
            var note = notes.GetValueOrDefault(animation.Name, ClipNote.None);
            var frames = note.Frames > 0 ? note.Frames : (int)MathF.Round(animation.Duration * Clip.FramesPerSecond);
            return new Clip
            {
                Name = animation.Name,
                Length = frames / (float)Clip.FramesPerSecond,
                Wrap = note.Loops ? WrapMode.Loop : WrapMode.Once,
                Glow = note.Glow,
                Bones = animation
                    .Channels.GroupBy(channel => channel.TargetNode)
                    .Select(bone => new BoneTrack(
                        bone.Key.Name ?? "",
                        Frames(bone.Select(c => c.GetTranslationSampler()), frames, Vector3.Lerp)?.Select(Mirror).ToArray(),
                        Frames(bone.Select(c => c.GetRotationSampler()), frames, Quaternion.Slerp)?.Select(Mirror).ToArray(),
                        Frames(bone.Select(c => c.GetScaleSampler()), frames, Vector3.Lerp)
                    ))
                    .ToArray(),
            };
        }

        /// <summary>One value a frame; a single one for what rests.</summary>
        static T[]? Frames<T>(IEnumerable<IAnimationSampler<T>?> samplers, int frames, Func<T, T, float, T> between)
        {
            var sampler = samplers.FirstOrDefault(s => s != null);
            if (sampler == null)
                return null;
            if (sampler.InterpolationMode == AnimationInterpolationMode.LINEAR)
                return Resample(sampler.GetLinearKeys().ToArray(), frames, between);
            var curve = sampler.CreateCurveSampler();
            return Enumerable.Range(0, frames + 1).Select(i => curve.GetPoint(i / (float)Clip.FramesPerSecond)).ToArray();
        }

        static T[] Resample<T>((float Time, T Value)[] keys, int frames, Func<T, T, float, T> between)
        {
            if (keys.Length == 1)
                return [keys[0].Value];
            var values = new T[frames + 1];
            for (int i = 0, next = 1; i <= frames; i++)
            {
                var time = i / (float)Clip.FramesPerSecond;
                while (next < keys.Length - 1 && keys[next].Time < time)
                    next++;
                var (a, b) = (keys[next - 1], keys[next]);
                var part = Math.Clamp((time - a.Time) / Math.Max(b.Time - a.Time, 1e-6f), 0, 1);
                values[i] =
                    part < 1e-3f ? a.Value
                    : part > 0.999f ? b.Value
                    : between(a.Value, b.Value, part);
            }
            return values;
        }
    }

    static Vector3 Mirror(Vector3 v) => new(-v.X, v.Y, v.Z);

    static Quaternion Mirror(Quaternion q) => new(q.X, -q.Y, -q.Z, q.W);

    static Matrix4x4 Mirror(Matrix4x4 m)
    {
        var flip = Matrix4x4.CreateScale(-1, 1, 1);
        return flip * m * flip;
    }
}
