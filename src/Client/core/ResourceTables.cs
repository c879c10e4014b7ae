using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The tables among the game's resources, wherever those come from.</summary>
public sealed class ResourceTables : ITableSource
{
    public string Read(string path) =>
        Resources.Load<TextAsset>(path)?.Text ?? throw new FileNotFoundException($"{path} is not among the resources.");
}
