using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>
/// Ends an operation that can't be done. Nothing that it changed is kept; the player sees the text of the result code.
/// </summary>
/// <param name="answer">What the client needs to know along with the refusal; an empty answer when there is nothing.</param>
public sealed class Refusal(ResultCode code, Protocol? answer = null) : Exception(code.ToString())
{
    public ResultCode Code => code;
    public Protocol? Answer => answer;

    /// <summary>Refuses unless the condition holds.</summary>
    public static void Unless(bool condition, ResultCode code)
    {
        if (!condition) throw new Refusal(code);
    }
}
