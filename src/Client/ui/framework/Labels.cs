using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>At hand in every file of the client.</summary>
public static class Labels
{
    /// <summary>Sets the text of a label that a scene may leave out.</summary>
    public static void Write(Label? label, string text)
    {
        if (label.Lives())
            label.Text = text;
    }
}
