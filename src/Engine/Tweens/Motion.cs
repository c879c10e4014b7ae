namespace Kestrin.Engine;

/// <summary>
/// Changes something over time, between the frame hooks and the tasks of each frame. It starts where it stands: the frame in
/// which it is switched on passes no time, so that a wait of equal length ends with it.
/// </summary>
public abstract class Motion : Component
{
    static readonly MotionRoster roster = new();

    int place;
    double lastReal,
        lastGame;

    /// <summary>Goes on while the game stands; menus move over a halted battle.</summary>
    public bool RealTime = true;

    public override void OnEnabled()
    {
        lastReal = Clock.RealTime;
        lastGame = Clock.GameTime;
        roster.Add(this);
    }

    public override void OnDisabled() => roster.Remove(this);

    protected abstract void Advance(double seconds);

    internal static void StepAll() => roster.Walk();

    void Step()
    {
        var seconds = RealTime ? Clock.RealTime - lastReal : Clock.GameTime - lastGame;
        lastReal = Clock.RealTime;
        lastGame = Clock.GameTime;
        if (!Object.Dying)
            Advance(seconds);
    }

    sealed class MotionRoster() : Roster<Motion>(nameof(Advance))
    {
        protected override ref int Place(Motion motion) => ref motion.place;

        protected override void Turn(Motion motion) => motion.Step();
    }
}
