/*
 * Turns an action name into baked bone poses for one figure, combining body and arm clips with the
 * figure's own stand pose. The constructor solves that stand once and takes from it the touch
 * allowances, the cloth and the two forms of the stand pose that each later action starts from.
 * Baking and touch measuring both run through Perform, which samples a Performance, solves its
 * frames twice, then lets cloth and skirt work on the whole clip.
 */
namespace Kestrin.Studio.Figures;

/// <summary>Bakes the shared clips for one hero.</summary>
sealed class HumanMover : IMover
{
    readonly ClipLibrary clips;
    readonly Moves moves;
    readonly HumanSolver solver;
    readonly Touch touch;
    readonly Skirt skirt;
    readonly Cloth cloth;
    /// <summary>
    /// The same stand pose twice: as the figure's text gives it, and with its arms told in the
    /// space of the chest. Performance needs both, since level arms take their aim from the first.
    /// </summary>
    readonly Pose written,
        carried;

    public BonePose[] Stand { get; }
    public IEnumerable<string> Actions => clips.Actions("");

    public HumanMover(ClipLibrary clips, XElement figure, Mesh mesh, Skeleton skeleton)
    {
        this.clips = clips;
        moves = clips.Heroes[figure.Text("name")];
        written = figure.Element("pose") is { } pose ? Clip.ReadPose(pose, []) : [];

        touch = new(mesh, skeleton);
        skirt = new(mesh, skeleton);
        solver = new(skeleton, touch, skirt);
        carried = solver.Carried(written);

        var stand = solver.Stand(written);
        // A hand may lie as deep as it does in the stand itself, but at least .015 is allowed: a
        // stand depth of .03 allows .03, one of .005 allows .015. This is measured before the
        // skirt gives way.
        foreach (var side in Human.Sides)
            touch.Allowed[side.Index] = MathF.Max(.015f, touch.Depth(stand, side).Depth);
        // The skirt is fitted to a pose without channels, not to this hero's own stand. Cloth and
        // Stand read the frame only after the skirt has given way in it.
        skirt.FitTo(solver.Stand([]));
        skirt.GiveWay([stand], [written], loops: false);
        cloth = new(mesh, skeleton, stand);
        Stand = stand.ToPose();
    }

    public BakedClip Bake(string action)
    {
        var (performance, frames) = Perform(action);
        return new(
            action,
            performance.Frames,
            performance.Strike,
            performance.Loops,
            performance.Stays,
            frames.Select(frame => frame.ToPose()).ToArray()
        );
    }

    /// <summary>
    /// Gives the worse hand's depth beyond its allowance, so zero or less is within it: depth .05
    /// with .03 allowed gives .02. Each call performs the whole action again.
    /// </summary>
    public float[] TouchDepths(string action) =>
        Perform(action)
            .Frames.Select(frame => Human.Sides.Max(side => touch.Depth(frame, side).Depth - touch.Allowed[side.Index]))
            .ToArray();

    (Performance Performance, BodyFrame[] Frames) Perform(string action)
    {
        var performance = new Performance(clips, moves, action, written, carried);
        // Both ends count: a clip of 20 frames gives 21 poses.
        var poses = Enumerable.Range(0, performance.Frames + 1).Select(frame => performance.At(frame)).ToArray();

        // hands give way smoothly: what each frame needs is measured first and shared with its neighbours
        var needed = poses.Select(pose => solver.Solve(pose, performance.IsLevel).HandShifts).ToArray();
        var frames = poses
            .Select((pose, i) => solver.Solve(pose, performance.IsLevel, Smoothed(needed, i, performance.Loops)))
            .ToArray();
        // This must follow the second solve, which builds new frames; changes to those of the
        // first would be lost.
        cloth.Follow(frames, poses, performance);
        skirt.GiveWay(frames, poses, performance.Loops);
        return (performance, frames);
    }

    /// <summary>The weighted mean of up to seven frames. The ends of other clips than loops stay exact.</summary>
    static Vector3[] Smoothed(Vector3[][] needed, int frame, bool loops)
    {
        // Near the ends of a clip that doesn't loop the window shrinks evenly on both sides, so it
        // never leaves the array: frame 0 has radius 0 and keeps its own value, frame 2 has radius
        // 2.
        int radius = loops ? 3 : Math.Min(3, Math.Min(frame, needed.Length - 1 - frame));
        var result = new Vector3[2];
        float weights = 0;
        for (int i = -radius; i <= radius; i++)
        {
            var neighbour = needed[Timeline.Wrap(frame + i, needed.Length, loops)];
            // The weights fall from 4 at the frame itself to 1 three frames away. A full window
            // sums to 16, one of radius 1 to 3 + 4 + 3 = 10, hence the division by the running
            // sum.
            int weight = 4 - Math.Abs(i);
            weights += weight;
            for (int side = 0; side < 2; side++)
                result[side] += neighbour[side] * weight;
        }
        return [result[0] / weights, result[1] / weights];
    }
}
