namespace Kestrin.Engine;

/// <summary>Groups the tracks of one actor.</summary>
public sealed class CutsceneGroup : Component
{
    public SceneObject? Actor;
}

/// <summary>Holds clips, on its object or below it, and is known by its object's name.</summary>
public sealed class CutsceneTrack : Component;

/// <summary>Something that happens in a cut-scene for a while. Times are in seconds.</summary>
public abstract class CutsceneClip : Component
{
    public float Start;
    public virtual float Length { get; set; } = 1;
    public virtual float BlendIn { get; set; }
    public virtual float BlendOut { get; set; }

    public Cutscene Cutscene { get; internal set; } = null!;

    public CutsceneTrack? Track => Object.Above<CutsceneTrack>();

    /// <summary>What it happens to: the actor of the group around it.</summary>
    public SceneObject? Actor => Object.Above<CutsceneGroup>()?.Actor.Alive();

    /// <summary>What all sound clips of its track share.</summary>
    public AudioSource Speaker => (Track?.Object ?? Object).GetOrAdd<AudioSource>();

    /// <summary>It has all that it needs.</summary>
    public virtual bool IsValid => true;

    /// <summary>Says for lists and logs what it does.</summary>
    public virtual string Label => GetType().Name;

    /// <summary>How much it counts at a time of its own, from 0 to 1.</summary>
    public float Weight(float time)
    {
        var weight = 1f;
        if (BlendIn > 0)
            weight = Math.Min(weight, time / BlendIn);
        if (BlendOut > 0)
            weight = Math.Min(weight, (Length - time) / BlendOut);
        return Math.Clamp(weight, 0, 1);
    }

    /// <summary>The time has come to it, from either side.</summary>
    public virtual void OnEnter() { }

    /// <summary>Once a frame, with the seconds since its start; a last time when it is left.</summary>
    public virtual void OnUpdate(float time) { }

    /// <summary>Its end has passed, or the cut-scene was stopped.</summary>
    public virtual void OnExit() { }

    /// <summary>Time has gone back to before its start.</summary>
    public virtual void OnReverse() { }

    /// <summary>A jump went over it: things should stand as they do after it.</summary>
    protected internal virtual void OnPassed() { }
}
