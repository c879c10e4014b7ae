using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>Receives the SDK's answers on the main thread and hands each to its handler.</summary>
public sealed class HVGameObject : Component
{
    /// <summary>There is one receiver. A second one goes, with its object.</summary>
    public override void OnCreated()
    {
        if (CallbackManager.HalvornGameObject == this)
            World.KeepOverLoads(Object);
        else
            World.Destroy(Object);
    }

    /// <summary>Called by the SDK, by name.</summary>
    public void Callback(string res)
    {
        var message = new CallbackMessage(res);
        CallbackManager.GetHandler(message.GetHandlerNum())?.Invoke(message);
    }

    /// <summary>
    /// For an in-process SDK: answers in the next frame, as a native one does, after the asking call has returned.
    /// </summary>
    public void CallbackNextFrame(string res) => NextFrame(() => Callback(res));

    internal void NextFrame(Action answer)
    {
        StartTask(Later());

        IEnumerator Later()
        {
            yield return null;
            answer();
        }
    }
}
