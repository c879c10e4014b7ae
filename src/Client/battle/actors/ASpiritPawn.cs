using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>A spirit that a skill releases: it flies straight ahead and strikes with the notifies of its own actions.</summary>
public sealed class ASpiritPawn : AAnimActor
{
    /// <summary>So many frames may a spirit that has struck run through at once, to reach its end.</summary>
    const int MostSteps = 500;

    float beginSpeed,
        accel,
        minSpeed,
        maxSpeed;
    bool isShutdown,
        enableHittedStop;
    int activeSkillTableID;

    /// <summary>Whose skill released it; its blows are that one's.</summary>
    public APawn? Instigator { get; private set; }
    public override APawn? InstigatorPawn => Instigator.Alive();
    public override int ActiveSkillTableID => activeSkillTableID;
    public float CurrentSpeed { get; private set; }

    /// <param name="inEnableHittedStop">It ends where it has struck.</param>
    public void FireSpiritPawn(APawn? inInstigator, int inActiveSkillTableID, bool inEnableHittedStop)
    {
        Instigator = inInstigator;
        activeSkillTableID = inActiveSkillTableID;
        enableHittedStop = inEnableHittedStop;
    }

    public void SetttingSpeed(float inSpeed, float inAccel, float inMinSpeed, float inMaxSpeed)
    {
        CurrentSpeed = inSpeed;
        beginSpeed = inSpeed;
        accel = inAccel;
        minSpeed = inMinSpeed;
        maxSpeed = inMaxSpeed;
    }

    public void OnShutdown()
    {
        isShutdown = true;
        World.Destroy(Object);
    }

    public override void OnFrame()
    {
        if (isShutdown || Clock.Scale == 0)
            return;
        base.OnFrame();
        if (enableHittedStop && IsHitted)
            for (var i = 0; i < MostSteps && !isShutdown; i++)
                base.OnFrame();
        else if (beginSpeed != 0 || accel != 0)
            UpdateVelocity();
    }

    void UpdateVelocity()
    {
        var passed = (float)Clock.Delta;
        CurrentSpeed = Math.Min(Math.Max(CurrentSpeed + accel * passed, minSpeed), maxSpeed);
        ActorPosition += ActorDirection * CurrentSpeed * passed;
    }
}
