using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

public delegate void OnResponse(CallbackMessage message);

/// <summary>An answer of the SDK: what it holds, and the text as it came. Empty when that is no JSON object.</summary>
public sealed class CallbackMessage : JsonMap
{
    readonly string message;

    public CallbackMessage(string message)
    {
        this.message = message;
        if (Json.ReadMap(message) is not { } messageDic)
        {
            Log.Warning("The SDK's answer is no JSON object");
            return;
        }
        foreach (var (key, value) in messageDic)
            Add(key, value);
    }

    public override string ToString() => message;
}
