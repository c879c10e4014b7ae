using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Tweens of one object that a step plays.</summary>
[AuthoredRecord]
public sealed class TwStepData
{
    public bool bEnable = true;

    /// <summary>Below the player.</summary>
    public string playingObjName = "None";

    /// <summary>Every group for a negative one.</summary>
    public int groupNum;
}

/// <summary>Tweens that begin together. The step is over when one of them, which plays once, has arrived.</summary>
[AuthoredRecord]
public sealed class TwStepInstance
{
    public string stepKey = "None";

    /// <summary>Without one the step is over at once.</summary>
    public string finishedSeqInstObjName = "None";
    public int finishedTwGroupNumber = -1;
    public List<TwStepData> stepDatas = [];
    public EventList onStepFinished = new();

    internal void StartStep(SceneObject owner, Action finished)
    {
        if (stepDatas.Count == 0 || UGameStatices.IsNullString(finishedSeqInstObjName))
        {
            finished();
            return;
        }
        Tween? ending = null;
        foreach (var data in stepDatas)
        {
            if (UGameStatices.FindChildrenGameObject(owner, data.playingObjName)?.Object is not { } o)
                continue;
            if (data.bEnable)
                UGameStatices.ReplayTweeners(o, data.groupNum);
            if (o.Name == finishedSeqInstObjName)
                ending = UGameStatices.FindBestEventTweener(o, finishedTwGroupNumber) ?? ending;
        }
        ending?.Finished.Set(() =>
        {
            finished();
            onStepFinished.Fire();
        });
    }

    internal void StopStep()
    {
        foreach (var data in stepDatas)
            if (data.bEnable)
                UGameStatices.StopTweeners(World.Find(data.playingObjName));
    }
}

/// <summary>Plays the tweens of a scene step by step.</summary>
public sealed class UITweenerPlayer : Component
{
    public bool autoStarted;
    public List<TwStepInstance> stepInstances = [];

    int currentStep;
    Action? onAllFinishedStep;

    /// <summary>Of the step that was started last.</summary>
    public string CurrentStepKey { get; private set; } = "";

    public override void OnStarted()
    {
        if (autoStarted)
            PlayTweenerPlayer();
    }

    /// <summary>From the first step on; false when there is none.</summary>
    public bool PlayTweenerPlayer(Action? inCallback = null)
    {
        if (stepInstances.Count == 0)
            return false;
        onAllFinishedStep = inCallback;
        Begin(0);
        return true;
    }

    void Begin(int number)
    {
        currentStep = number;
        if (number == stepInstances.Count)
        {
            onAllFinishedStep?.Invoke();
            return;
        }
        if (number > 0)
            stepInstances[number - 1].StopStep();
        CurrentStepKey = stepInstances[number].stepKey;
        stepInstances[number].StartStep(Object, () => Begin(number + 1));
    }

    [Obsolete(Uncalled.SoFar)]
    public void StopTweenerPlayer()
    {
        if (currentStep < stepInstances.Count)
            stepInstances[currentStep].StopStep();
    }

    public TwStepInstance? FindStepInstance(string? inKey) =>
        UGameStatices.IsNullString(inKey) ? null : stepInstances.Find(step => step.stepKey == inKey);
}
