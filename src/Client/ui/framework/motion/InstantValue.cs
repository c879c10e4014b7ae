using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Numbers that a scene gives to an object, such as a tab's category.</summary>
public sealed class InstantValue : Component
{
    public int[] intValues = [];
}
