using Kestrin.Client.HalvornS;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

/// <summary>An SDK that notes what it is asked and answers what a test has put in, a frame later where somebody waits.</summary>
sealed class ScriptedSdk : INativeSdk
{
    /// <summary>By operation: a value, or the JSON text of an answer that comes later, without its handler's number.</summary>
    public Dictionary<string, object> Answers { get; } = new() { ["hvg_session_createSession"] = true };

    public List<string> Calls { get; } = [];

    public object? Call(string operation, params object?[] arguments)
    {
        if (operation == "hvg_log_sendGameLog")
        {
            new LogPlatform().SendGameLog(
                (int)arguments[0]!,
                (int)arguments[1]!,
                (string)arguments[2]!,
                Json.ReadMap((string)arguments[3]!)!
            );
            return null;
        }
        if (operation != "hvg_configuration_getUseLog")
            Calls.Add($"{operation} {string.Join(' ', arguments)}".TrimEnd());
        var answer = Answers.GetValueOrDefault(operation);
        if (answer is not JsonMap message)
            return answer;
        message["handlerNum"] = arguments[^1];
        CallbackManager.HalvornGameObject.CallbackNextFrame(Json.Write(message));
        return null;
    }

    /// <summary>How an operation ends, with what else its answer holds.</summary>
    public void End(string operation, int code, params (string Key, object? Value)[] more)
    {
        var message = new JsonMap
        {
            ["result"] = new JsonMap
            {
                ["domain"] = "HALVORNS_DOMAIN",
                ["code"] = code,
                ["detailCode"] = 0,
                ["message"] = "",
            },
        };
        foreach (var (key, value) in more)
            message[key] = value;
        Answers[operation] = message;
    }
}
