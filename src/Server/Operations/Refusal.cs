using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>
/// Ends an operation that can't be done. Nothing that it changed is kept; the player sees the text of the result code.
/// </summary>
/// <param name="answer">What the client needs to know along with the refusal; an empty answer when there is nothing.</param>
public sealed class Refusal(ResultCode code, Protocol? answer = null) : Exception(code.ToString())
{
    // Codes are few and bear the name of the feature that had them first; what counts is the text that the player reads.
    /// <summary>"It isn't time for this yet."</summary>
    public const ResultCode TooEarly = ResultCode.eDOMINATION_IN_TIME;

    /// <summary>"One of these things is already gone. Open the list again, please."</summary>
    public const ResultCode Gone = ResultCode.eITEMSELL_INVALID_ID;

    /// <summary>"This hero can't be used here. Choose another one."</summary>
    public const ResultCode WrongHero = ResultCode.eREINFORCE_INVALID_EXCLUSIVE;

    /// <summary>"Part of the message got lost": no client asks for this.</summary>
    public const ResultCode Senseless = ResultCode.eVERIFY_PARAMETER_ERROR;

    public ResultCode Code => code;
    public Protocol? Answer => answer;

    /// <summary>Refuses unless the condition holds.</summary>
    public static void Unless(bool condition, ResultCode code)
    {
        if (!condition)
            throw new Refusal(code);
    }
}
