namespace Kestrin.Studio.Figures;

/// <summary>How one kind of body moves.</summary>
interface IMover
{
    /// <summary>The pose in which the figure just stands.</summary>
    BonePose[] Stand { get; }

    IEnumerable<string> Actions { get; }

    BakedClip Bake(string action);

    /// <summary>How deep hands and things lie inside the body in each frame.</summary>
    float[] TouchDepths(string action);
}
