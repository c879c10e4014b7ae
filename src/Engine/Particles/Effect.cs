using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// A part of an effect that runs for a while and then ends. At the end it calls a method of a receiver with itself, or
/// destroys its object.
/// </summary>
public abstract class Effect : Component
{
    public float Delay,
        Duration = 1;
    public bool Loops;

    /// <summary>Destroys the object at the end.</summary>
    public bool AutoDestruct;

    public SceneObject? EndReceiver;
    public string EndMethod = "";

    /// <summary>What it was copied from, for those who keep used effects.</summary>
    public SceneObject? Template;

    float time;

    /// <summary>It has just begun: whoever wants it somewhere else says so now.</summary>
    protected bool IsFresh { get; private set; }

    /// <summary>0 when it has finished or is off, 1 while it waits for its delay, 2 while it runs.</summary>
    public int State { get; private set; }

    /// <summary>Starts it anew, with all other parts and particle systems on its object and below.</summary>
    public void Replay()
    {
        foreach (var part in Object.AllBelow<Effect>())
            part.Restart();
        foreach (var system in Object.AllBelow<ParticleSystem>())
        {
            system.Stop(false);
            system.Clear(false);
            system.Play(false);
        }
    }

    public void Restart()
    {
        time = 0;
        IsFresh = true;
        State = Delay > 0 ? 1 : 2;
        if (State == 2)
            Show(0);
    }

    public override void OnEnabled() => Restart();

    public override void OnDisabled() => State = 0;

    public override void OnFrame()
    {
        if (State == 0)
            return;
        time += (float)Clock.Delta;
        if (time < Delay)
            return;
        State = 2;
        var at = time - Delay;
        if (at < Duration || Loops)
        {
            Show(Duration > 0 ? at % Duration / Duration : 0);
            IsFresh = false;
            return;
        }
        Show(1);
        State = 0;
        if (EndReceiver.Lives() && EndMethod != "")
            EndReceiver.Send(EndMethod, this);
        if (AutoDestruct)
            World.Destroy(Object);
    }

    /// <summary>Shows how things stand at this share of the duration.</summary>
    protected abstract void Show(float part);
}

public enum EffectTarget
{
    Alpha,
    Color,
    Size,
    Turn,
    Move,
    PictureOffset,
}

/// <summary>One value that changes along a curve, under a name by which code switches it on and off.</summary>
[AuthoredRecord]
public sealed class EffectCurve
{
    public string Name = "";
    public bool IsOn = true;
    public EffectTarget Target;
    public Curve Curve = new();

    /// <summary>What a curve value of 1 means: degrees, metres, parts of the picture; for sizes a factor.</summary>
    public Vector3 Amount = Vector3.One;

    /// <summary>For colours: at a curve value of 0 and of 1.</summary>
    public Color From = Color.White,
        To = Color.White;
}

/// <summary>Changes alpha, colour, size, turn, place or picture offset of its object along curves.</summary>
public class CurveAnimation : Effect
{
    static readonly string[] colorNames = ["_Color", "_TintColor", "_EmisColor"];

    public List<EffectCurve> Curves = [];

    /// <summary>Alpha and colour also change on everything below.</summary>
    public bool WithChildren;

    readonly List<(Material Material, string Name, Color Color)> materials = [];
    readonly List<(Widget Widget, Color Color)> widgets = [];
    Placement start,
        shown;
    bool isBound;

    Placement Present => new(Transform.LocalPosition, Transform.LocalRotation, Transform.LocalScale);

    /// <summary>Switches all curves of this name on or off.</summary>
    public void Switch(string name, bool on)
    {
        foreach (var curve in Curves)
            if (curve.Name == name)
                curve.IsOn = on;
    }

    protected override void Show(float part)
    {
        Bind();
        if (IsFresh)
            TakePlace();
        var now = start;
        bool isMoved = false,
            isTurned = false,
            isSized = false,
            isColored = false;
        var color = Color.White;
        var alpha = 1f;
        foreach (var curve in Curves)
        {
            if (!curve.IsOn)
                continue;
            var value = curve.Curve.At(part);
            switch (curve.Target)
            {
                case EffectTarget.Alpha:
                    alpha = alpha * value;
                    isColored = true;
                    break;
                case EffectTarget.Color:
                    color = Color.Lerp(curve.From, curve.To, value);
                    isColored = true;
                    break;
                case EffectTarget.Size:
                    now.Scale = now.Scale * curve.Amount * value;
                    isSized = true;
                    break;
                case EffectTarget.Turn:
                    now.Turn = now.Turn * Angles.Turn(curve.Amount * value);
                    isTurned = true;
                    break;
                case EffectTarget.Move:
                    now.Position = now.Position + curve.Amount * value;
                    isMoved = true;
                    break;
                case EffectTarget.PictureOffset:
                    foreach (var (material, _, _) in materials)
                        material.SetOffset("_MainTex", new Vector2(curve.Amount.X, curve.Amount.Y) * value);
                    break;
            }
        }
        // What no curve leads is left to others, who may carry the effect along.
        var (position, turn, scale) = Present;
        Transform.SetLocal(isMoved ? now.Position : position, isTurned ? now.Turn : turn, isSized ? now.Scale : scale);
        shown = Present;
        if (!isColored)
            return;
        color = color.WithAlpha(color.A * alpha);
        foreach (var (material, name, own) in materials)
            material.SetColor(name, own * color);
        foreach (var (widget, own) in widgets)
            widget.Color = own * color;
    }

    /// <summary>An effect gets its place and size after it was copied or taken out of a pool. The curves begin there.</summary>
    void TakePlace()
    {
        var (position, turn, scale) = Present;
        if (position != shown.Position)
            start.Position = position;
        if (turn != shown.Turn)
            start.Turn = turn;
        if (scale != shown.Scale)
            start.Scale = scale;
    }

    /// <summary>Notes how things stood before the first run; every later run starts from there.</summary>
    void Bind()
    {
        if (isBound)
            return;
        isBound = true;
        start = shown = Present;
        foreach (var renderer in WithChildren ? Object.AllBelow<Renderer>(inactive: true) : Object.GetAll<Renderer>())
        foreach (var material in renderer.Materials)
            if (Array.Find(colorNames, material.Has) is { } name)
                materials.Add((material, name, material.GetColor(name)));
        foreach (var widget in WithChildren ? Object.AllBelow<Widget>(inactive: true) : Object.GetAll<Widget>())
            widgets.Add((widget, widget.Color));
    }
}

/// <summary>Turns its object by so many degrees a second.</summary>
public class RotationAnimation : Component
{
    public Vector3 Speed = new(0, 90, 0);

    /// <summary>About the axes of the world instead of its own.</summary>
    public bool InWorld;

    public override void OnFrame() => Transform.Rotate(Speed * (float)Clock.Delta, !InWorld);
}

/// <summary>Copies an object below itself again and again, scattered and turned by chance.</summary>
public class Duplicator : Effect
{
    /// <summary>Usually an inactive child.</summary>
    public SceneObject? Source;
    public int Count = 5;

    /// <summary>Each copy lies within this distance and is turned by up to so many degrees.</summary>
    public Vector3 Scatter,
        Turn;

    /// <summary>Copies are destroyed after this time; 0 leaves that to them.</summary>
    public float Life;

    int made;
    float before;

    protected override void Show(float part)
    {
        if (part <= before)
            made = 0; // a new round
        before = part;
        if (!Source.Lives())
            return;
        for (var due = Math.Min(Count, (int)(part * Count) + 1); made < due; made++)
        {
            var copy = World.Copy(Source, Object);
            copy.Transform.LocalPosition += new Vector3(Rng.Float(-1, 1), Rng.Float(-1, 1), Rng.Float(-1, 1)) * Scatter;
            copy.Transform.LocalRotation *= Angles.Turn(new Vector3(Rng.Unit(), Rng.Unit(), Rng.Unit()) * Turn);
            copy.SetActive(true);
            if (Life > 0)
                World.Destroy(copy, Life);
        }
    }
}
