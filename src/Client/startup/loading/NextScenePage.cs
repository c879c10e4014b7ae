using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Leads from one part of a stage to the next, with nothing of the first in memory.</summary>
public sealed class NextScenePage : Component
{
    public override void OnStarted() => StartTask(nameof(CorDelayScene));

    static IEnumerator CorDelayScene()
    {
        yield return Wait.EndOfFrame;
        UResourceDelegator.GC_Collect();
        yield return null;
        World.Load(UInGamePlayerData.instance?.currThemaSceneName ?? "");
    }
}
