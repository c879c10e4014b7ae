using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>On a button that chooses an order: marks the one that holds.</summary>
public sealed class SortChoice : Component
{
    public string order = "";
    public SceneObject mark;

    public static void Show(SceneObject? window, Enum order)
    {
        if (!window.Lives())
            return;
        foreach (var choice in window.AllBelow<SortChoice>())
            choice.mark.SetActive(choice.order == $"{order}");
    }
}
