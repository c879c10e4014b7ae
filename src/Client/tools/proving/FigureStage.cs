/*
 * Places one figure at a time on a spot and builds a list of buttons from its clips and from the
 * shared movements. OnStarted gathers the figures and shows the first, and Next and Previous go
 * through Show, which replaces both the figure and its buttons. Two players work together: carrier
 * moves the spot, while player animates the figure standing on it.
 */
using Kestrin.Client.Battle;
using Kestrin.Engine;

namespace Kestrin.Client.Proving;

/// <summary>Shows one figure after the other, with a button for each of its clips.</summary>
public sealed class FigureStage : Component
{
    /// <summary>Those to begin with; all others follow.</summary>
    public string[] Figures;
    public SceneObject Spot,
        Choice;
    public Grid Choices;

    /// <summary>Movements of the spot, which carry any figure: the first one brings it in.</summary>
    public ActorAnimationList Moves;
    public Label Title,
        Playing;

    /// <summary>How long one clip blends into the next, in seconds.</summary>
    public float Blend = 0.25f;

    /// <summary>Degrees a second.</summary>
    public float Turning;

    /// <summary>
    /// Index into Figures, kept within its range by Show; -1 until the first figure is shown.
    /// </summary>
    int shown = -1;
    ClipPlayer? player;
    ClipPlayer carrier = null!;

    public override void OnStarted()
    {
        carrier = Spot.GetOrAdd<ClipPlayer>();
        carrier.Clips = [Moves.defaultAnimClip!, .. Moves.animClip];
        var all = Resources.FilesBelow("figures/").Where(file => file.Extension == ".glb").Select(file => $"figures/{file.Name}");
        // Union keeps the first occurrence, so the figures set beforehand stay in front and are
        // not repeated. The rest follow in ordinal order.
        Figures = [.. Figures.Union(all.Order(StringComparer.Ordinal))];
        Show(0);
    }

    public override void OnFrame()
    {
        if (!player.Lives())
            return;
        if (Turning != 0)
            Spot.Transform.Rotate(new(0, Turning * (float)Clock.Delta, 0));
        // The indexer gives null past the last clip, which ends the loop. During a blend, only a
        // clip with more than half the weight is named, so the text changes about midway.
        for (var i = 0; player[i] is { } state; i++)
            if (state.Enabled && state.Weight > 0.5f)
                Playing.Text = $"{state.Name}  {state.Time:0.0} / {state.Length:0.0} s";
    }

    void Next() => Show(shown + 1);

    void Previous() => Show(shown - 1);

    void Turn() => Turning = Turning == 0 ? 45 : 0;

    void Slow() => SetSpeed(0.25f);

    void Normal() => SetSpeed(1);

    void Backwards() => SetSpeed(-1);

    void PlayClip(string name) => player?.CrossFade(name, Blend);

    void Carry(string name) => carrier.Replay(name);

    void SetSpeed(float speed)
    {
        // Changes the present figure's clips only; the carrier's movements keep their speed, and
        // the next figure brings its own states.
        for (var i = 0; player?[i] is { } state; i++)
            state.Speed = speed;
    }

    void Show(int figure)
    {
        // Wraps at both ends: with 5 figures, -1 becomes 4 and 5 becomes 0. Figures must not be
        // empty, as its length is the divisor.
        shown = (figure + Figures.Length) % Figures.Length;
        // Goes through a copy, since destroying children may change the collection being walked.
        foreach (var old in Spot.Children.ToArray())
            World.Destroy(old);
        foreach (var old in Choices.Object.Children.ToArray())
            World.Destroy(old);
        Title.Text = "";
        if (Templates.Place(Figures[shown], Spot) is not { } placed)
            return;
        Title.Text = placed.Name = Path.GetFileName(Figures[shown]);
        player = placed.Below<ClipPlayer>();
        // Movements come first in the list and call Carry; the figure's own clips follow and call
        // PlayClip.
        foreach (var move in Moves.animClip)
            Offer(move.Name, nameof(Carry));
        for (var i = 0; player?[i] is { } state; i++)
            Offer(state.Name, nameof(PlayClip));
        Choices.Reposition();
        carrier.Replay(Moves.defaultAnimClip!.Name);
    }

    /// <summary>
    /// The button finds its handler by the method's name and passes the clip's name, so the handler
    /// must take one string.
    /// </summary>
    void Offer(string clip, string method)
    {
        var choice = World.Copy(Choice, Choices.Object);
        choice.Name = clip;
        choice.Below<Label>()!.Text = clip;
        choice.Get<Button>()!.Clicked.Set(this, method, clip);
    }
}
