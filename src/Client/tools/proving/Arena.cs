using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Proving;

/// <summary>Fills a field with runners and lets each of their strikes be seen, heard and felt.</summary>
public sealed class Arena : Component
{
    /// <summary>Templates of the figures, taken in turns.</summary>
    public string[] Figures;
    public int Count = 20;

    /// <summary>The field's half width, and where it begins and ends.</summary>
    public float Width = 4.5f,
        Near = 5,
        Far = 17;
    public SceneObject Burst,
        Eye;
    public AudioClip[] Sounds;
    public Label Counter;

    int strikes;

    public override void OnCreated()
    {
        for (var i = 0; i < Count; i++)
        {
            var runner = new SceneObject($"Runner{i + 1}", Object);
            runner.Transform.Position = Somewhere(i % 2 == 0 ? -1 : 1);
            var agent = runner.Add<NavAgent>();
            agent.Speed = Rng.Float(3, 5);
            agent.Acceleration = 20;
            agent.Radius = 0.45f;
            if (Figures.Length > 0)
                Templates.Place(Figures[i % Figures.Length], runner)?.SetLayerBelow(Layers.Named("Actor"));
            runner.Add<ArenaRunner>().Arena = this;
        }
    }

    public Vector3 Somewhere(float side) => new(side * Width, 0, Rng.Float(Near, Far));

    public void Strike(Vector3 at)
    {
        World.Copy(Burst, Effects.Root, at);
        if (Sounds.Length > 0)
            Get<AudioSource>()?.PlayOnce(Sounds[strikes % Sounds.Length], 0.4f);
        ShakePosition.Begin(Eye, new Vector3(0.03f), 0.15f);
        strikes++;
        Counter.Text = $"{strikes} strikes";
    }
}
