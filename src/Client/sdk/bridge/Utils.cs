using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

static class Utils
{
    /// <summary>The text in which the SDK takes lists and maps; none for nothing.</summary>
    public static string? ToJson(object? value) => value == null ? null : Json.Write(value);
}
