namespace Kestrin.Engine;

/// <summary>Plays all tweens of one group on an object and tells when the last of them has arrived.</summary>
public sealed class PlayTween : Component
{
    /// <summary>Its own object when there is none.</summary>
    public SceneObject? Target;
    public int Group;

    /// <summary>Also those of the objects below.</summary>
    public bool WithChildren;
    public EventList Finished = new();

    readonly List<Tween> running = [];

    public void Play(bool forward = true)
    {
        var target = Target.Alive() ?? Object;
        if (!target.ActiveSelf)
            target.SetActive(true);
        running.Clear();
        foreach (var tween in WithChildren ? target.AllBelow<Tween>(inactive: true) : target.GetAll<Tween>())
        {
            if (tween.Group != Group)
                continue;
            tween.Play(forward);
            if (tween.Style == TweenStyle.Once)
                running.Add(tween);
        }
        if (running.Count == 0)
            Finished.Fire();
    }

    public override void OnLate()
    {
        if (running.Count == 0)
            return;
        running.RemoveAll(static tween => !tween.Lives() || !tween.IsActive);
        if (running.Count == 0)
            Finished.Fire();
    }
}
