using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>Receives the SDK's answers on the main thread and hands each to who asked.</summary>
public sealed class HVGameObject : Component
{
    /// <summary>Called by the SDK, by name.</summary>
    public void Callback(string res)
    {
        if (Json.ReadMap(res) is not { } message)
            Log.Warning("The SDK's answer is no JSON object");
        else
            CallbackManager.GetHandler(message.GetInt("handlerNum"))?.Invoke(message);
    }

    /// <summary>For an SDK within the game: answers as the distant one does, after the call that asked has long returned.</summary>
    public void CallbackNextFrame(string res)
    {
        StartTask(Later());

        IEnumerator Later()
        {
            yield return null;
            Callback(res);
        }
    }
}
