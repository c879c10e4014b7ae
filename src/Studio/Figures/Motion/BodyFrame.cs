namespace Kestrin.Studio.Figures;

/// <summary>Where all bones of a human body are, and how they are turned, in the figure's space.</summary>
sealed class BodyFrame(Skeleton skeleton)
{
    public Vector3[] At { get; private init; } = new Vector3[skeleton.Count];
    public Quaternion[] Turns { get; private init; } = new Quaternion[skeleton.Count];

    /// <summary>Stretches what hangs on a bone; only bones without children may be stretched.</summary>
    public Vector3[] Scales { get; private init; } = [.. skeleton.Joints.Select(_ => Vector3.One)];

    /// <summary>How far each hand had to give way to the body and the ground.</summary>
    public Vector3[] HandShifts { get; } = new Vector3[2];

    public BodyFrame Copy() =>
        new(skeleton)
        {
            At = [.. At],
            Turns = [.. Turns],
            Scales = [.. Scales],
        };

    /// <summary>Where the parent carries this joint.</summary>
    public Vector3 Joint(int bone)
    {
        int parent = skeleton.Parents[bone];
        return At[parent] + Vector3.Transform(skeleton.Rest[bone] - skeleton.Rest[parent], Turns[parent]);
    }

    /// <summary>Hangs a bone on its parent, turned as given in the parent's axes.</summary>
    public void Attach(int bone, Quaternion turn)
    {
        At[bone] = Joint(bone);
        Turns[bone] = Quaternion.Normalize(Turns[skeleton.Parents[bone]] * turn);
    }

    /// <summary>A point that moves with a bone, given from its joint.</summary>
    public Vector3 Point(int bone, Vector3 offset) => At[bone] + Vector3.Transform(offset, Turns[bone]);

    public Vector3 Direction(int bone, Vector3 direction) => Vector3.Transform(direction, Turns[bone]);

    /// <summary>The other way round: from the figure's space into the bone's.</summary>
    public Vector3 ToBone(int bone, Vector3 direction) => Vector3.Transform(direction, Quaternion.Inverse(Turns[bone]));

    /// <summary>The same places as a glTF file tells them: each bone within its parent.</summary>
    public BonePose[] ToPose()
    {
        var pose = new BonePose[skeleton.Count];
        for (int bone = 0; bone < pose.Length; bone++)
        {
            int parent = skeleton.Parents[bone];
            pose[bone] =
                parent < 0
                    ? new(At[bone], Turns[bone], Scales[bone])
                    : new(
                        ToBone(parent, At[bone] - At[parent]),
                        Quaternion.Normalize(Quaternion.Inverse(Turns[parent]) * Turns[bone]),
                        Scales[bone]
                    );
        }
        return pose;
    }
}
