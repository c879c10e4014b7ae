using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Beside a bar: one that is full changes its colour, so that a finished goal shows at a glance.</summary>
public sealed class GoalBar : Component
{
    const string Running = "bar-experience",
        Full = "bar-gain";

    ProgressBar? bar;

    public override void OnCreated()
    {
        bar = Get<ProgressBar>();
        bar?.Changed.Add(Show);
        Show();
    }

    void Show() => (bar?.Foreground as Sprite)?.SpriteName = bar!.Value >= 1 ? Full : Running;
}
