using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>How the player's language writes a day.</summary>
public static class DateForm
{
    public static string Day =>
        UGameStatices.CurrentLanguage switch
        {
            Language.Korean => "yyyy. M. d.",
            Language.Japanese => "yyyy/MM/dd",
            _ => "MM/dd/yyyy",
        };
}
