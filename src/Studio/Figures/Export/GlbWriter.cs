using SharpGLTF.Schema2;
using SharpGLTF.Transforms;

namespace Kestrin.Studio.Figures;

/// <summary>Writes a figure with its clips as one glTF file, with the nodes that the game looks for.</summary>
public sealed class GlbWriter
{
    readonly Figure figure;
    readonly BakedClip[] clips;
    readonly ModelRoot model = ModelRoot.CreateModel();
    readonly Node[] bones;

    GlbWriter(Figure figure, BakedClip[] clips)
    {
        this.figure = figure;
        this.clips = clips;
        var root = model.UseScene(figure.Name).CreateNode(figure.Name);
        bones = AddBones(root);
        AddMarkers(bones[0]);
        AddMesh(root);
        AddClips();
    }

    public static void Write(Figure figure, BakedClip[] clips, string path) => new GlbWriter(figure, clips).model.SaveGLB(path);

    /// <summary>The game knows two bones by name; slimes carry their face on top.</summary>
    string GameName(string bone) =>
        bone switch
        {
            "root" => "Bip001",
            "head" => "Bip001 Head",
            "top" when !figure.Skeleton.Has("head") => "Bip001 Head",
            _ => bone,
        };

    Node[] AddBones(Node root)
    {
        var skeleton = figure.Skeleton;
        var nodes = new Node[skeleton.Count];
        for (int bone = 0; bone < nodes.Length; bone++)
        {
            int parent = skeleton.Parents[bone];
            nodes[bone] = (parent < 0 ? root : nodes[parent]).CreateNode(GameName(skeleton.Names[bone]));
            var joint = skeleton.Rest[bone] - (parent < 0 ? default : skeleton.Rest[parent]);
            nodes[bone].LocalTransform = At(joint * figure.Size);
        }
        return nodes;
    }

    /// <summary>A place without matrix, because clips may only move those.</summary>
    static AffineTransform At(Vector3 place) => new(Vector3.One, Quaternion.Identity, place);

    /// <summary>Empty nodes where the game starts effects and hangs texts.</summary>
    void AddMarkers(Node bip)
    {
        void Add(string name, float height) => bip.CreateNode(name).LocalTransform = At(new(0, height * figure.Size, 0));
        float top = figure.BodyHeight;
        Add("Fx_Bottom", 0);
        Add("Fx_Center", top * .55f);
        Add("HUDText_Pivot", top + .15f);
    }

    void AddMesh(Node root)
    {
        var vertices = figure.Mesh.Vertices;
        var openness = figure.Mesh.Openness;
        var primitive = new GlbPrimitive(model, figure.Title, "figure");
        primitive.Add("POSITION", GlbPrimitive.Float3, vertices.Select(vertex => vertex.Position * figure.Size));
        primitive.Add("NORMAL", GlbPrimitive.Float3, vertices.Select(vertex => vertex.Normal));
        primitive.Add(
            "COLOR_0",
            GlbPrimitive.Color,
            vertices.Select((vertex, i) => GlbPrimitive.Bytes(new Vector4(vertex.Color, openness[i]) * 255))
        );
        primitive.Add(
            "JOINTS_0",
            GlbPrimitive.Byte4,
            vertices.Select(vertex => GlbPrimitive.Bytes(Influences(vertex, influence => influence.Bone)))
        );
        primitive.Add(
            "WEIGHTS_0",
            GlbPrimitive.Float4,
            vertices.Select(vertex => Influences(vertex, influence => influence.Weight))
        );
        primitive.Add(
            GlbPrimitive.OutlineAttribute,
            GlbPrimitive.Float4,
            vertices.Select(vertex => new Vector4(vertex.Outline, vertex.OutlineWidth))
        );
        primitive.AddCorners(figure.Mesh.Corners);

        var node = root.CreateNode("Mesh");
        node.Mesh = primitive.Mesh;
        node.Skin = model.CreateSkin();
        node.Skin.BindJoints(bones.Select((bone, i) => (bone, ToBone(i))).ToArray());
    }

    Matrix4x4 ToBone(int bone) => Matrix4x4.CreateTranslation(-figure.Skeleton.Rest[bone] * figure.Size);

    static Vector4 Influences(Vertex vertex, Func<Influence, float> value)
    {
        var result = Vector4.Zero;
        for (int i = 0; i < vertex.Influences.Length; i++)
            result[i] = value(vertex.Influences[i]);
        return result;
    }

    /// <summary>Bones that rest during a clip have no channel in it: whoever plays it starts from the rest pose in each frame.</summary>
    void AddClips()
    {
        foreach (var clip in clips)
        {
            var animation = model.CreateAnimation(clip.Name);
            for (int bone = 0; bone < bones.Length; bone++)
            {
                var node = bones[bone];
                var poses = clip.Poses.Select(pose => pose[bone]).ToArray();
                // The root keeps a channel with its last key, so that a clip is as long as it says.
                if (Keys(poses, pose => pose.Turn, IsBetween, Quaternion.Identity, bone == 0) is { } turns)
                    animation.CreateRotationChannel(node, turns);
                if (Keys(poses, pose => pose.Position * figure.Size, IsBetween, node.LocalTransform.Translation) is { } places)
                    animation.CreateTranslationChannel(node, places);
                if (Keys(poses, pose => pose.Scale, IsBetween, Vector3.One) is { } scales)
                    animation.CreateScaleChannel(node, scales);
            }
        }
    }

    static readonly float LeastTurn = MathF.Cos(.1f / 2 * Angles.ToRadians);

    static bool IsBetween(Quaternion a, Quaternion b, float share, Quaternion value) =>
        MathF.Abs(Quaternion.Dot(Quaternion.Slerp(a, b, share), value)) >= LeastTurn;

    static bool IsBetween(Vector3 a, Vector3 b, float share, Vector3 value) =>
        Vector3.DistanceSquared(Vector3.Lerp(a, b, share), value) < 3e-4f * 3e-4f;

    /// <summary>
    /// Leaves out the frames that lie on the way between two others, to a tenth of a degree or a third of a millimetre:
    /// two thirds of all. Null when the bone rests.
    /// </summary>
    static Dictionary<float, T>? Keys<T>(
        BonePose[] poses,
        Func<BonePose, T> value,
        Func<T, T, float, T, bool> isBetween,
        T rest,
        bool isRoot = false
    )
        where T : struct
    {
        var values = poses.Select(value).ToArray();
        var keys = new Dictionary<float, T> { [0] = values[0] };
        if (!isRoot)
        {
            if (values.All(v => isBetween(rest, rest, 0, v)))
                return null;
            if (values.All(v => isBetween(values[0], values[0], 0, v)))
                return keys;
        }
        for (int from = 0, to; from < values.Length - 1; from = to)
        {
            bool Skips(int end) =>
                Enumerable
                    .Range(from + 1, end - from - 1)
                    .All(i => isBetween(values[from], values[end], (i - from) / (float)(end - from), values[i]));
            for (to = from + 1; to + 1 < values.Length && Skips(to + 1); )
                to++;
            keys[to / (float)Timeline.FramesPerSecond] = values[to];
        }
        return keys;
    }
}
