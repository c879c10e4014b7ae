namespace Kestrin.Studio.Figures;

/// <summary>A bone within its parent.</summary>
public readonly record struct BonePose(Vector3 Position, Quaternion Turn, Vector3 Scale)
{
    public Matrix4x4 Matrix =>
        Matrix4x4.CreateScale(Scale) * Matrix4x4.CreateFromQuaternion(Turn) * Matrix4x4.CreateTranslation(Position);

    /// <summary>What moves the vertices: from the place of each bone at rest to its place in this pose.</summary>
    public static Matrix4x4[] SkinMatrices(BonePose[] pose, Skeleton skeleton)
    {
        var places = new Matrix4x4[pose.Length];
        for (int bone = 0; bone < pose.Length; bone++)
        {
            int parent = skeleton.Parents[bone];
            places[bone] = parent < 0 ? pose[bone].Matrix : pose[bone].Matrix * places[parent];
        }
        return places.Select((place, bone) => Matrix4x4.CreateTranslation(-skeleton.Rest[bone]) * place).ToArray();
    }
}

/// <summary>One action of one figure, frame by frame.</summary>
/// <param name="Leap">Until this frame a creature gathers itself for the blow; 0 = not said.</param>
/// <param name="Holds">The last pose stays until the game starts something else.</param>
/// <param name="Poses">One pose more than there are frames: the last one is where the clip ends.</param>
/// <param name="Glow">How brightly the glowing parts shine in each frame, or null while they always do.</param>
public sealed record BakedClip(
    string Name,
    int Frames,
    int Strike,
    bool Loops,
    bool Holds,
    BonePose[][] Poses,
    float[]? Glow = null,
    int Leap = 0
);
