using Kestrin.Engine;

namespace Kestrin.Client.Simulator;

/// <summary>Shows the frame rate in a corner.</summary>
public sealed class AProjectFPS : Component
{
    public float updateInterval = 0.4f;

    readonly OverlayStyle guiStyle = new() { FontSize = 34 };
    float accum,
        timeleft;
    int frames;

    /// <summary>The mean of the frames' rates over the last interval.</summary>
    public float showFPS { get; private set; }

    public override void OnStarted() => timeleft = updateInterval;

    public override void OnFrame()
    {
        var seconds = (float)Clock.RealDelta;
        if (seconds <= 0)
        {
            showFPS = 0;
            return;
        }
        timeleft -= seconds;
        frames++;
        accum += 1 / seconds;
        if (timeleft > 0)
            return;
        showFPS = accum / frames;
        guiStyle.TextColor = showFPS switch
        {
            < 10 => new Color(1, 0, 0),
            < 30 => new Color(1, 235 / 255f, 4 / 255f),
            _ => new Color(0, 1, 0),
        };
        accum = frames = 0;
        timeleft = updateInterval;
    }

    public override void OnOverlay() =>
        Overlay.Label(new ScreenRect(0.8f * Graphics.Width, 3, 200, 80), $"{showFPS:F2} FPS", guiStyle);
}

/// <summary>Room for a party's values, for a developer who wants to watch them.</summary>
public sealed class UDebuggingInGameStat : Component
{
    public sealed class Hero
    {
        public float strength,
            defence,
            criDmgRate;
        public int criChance,
            maxHP;
    }

    public Hero[] heroes = [];
    public int unionMaxHP;
    public float unionSumDefence,
        unionAVEDefence;
}

/// <summary>Begins the game as usual from a developer's scene.</summary>
public sealed class DebugFirst : Component
{
    public void OnStartButtonClick() => World.Load("Logo");
}
