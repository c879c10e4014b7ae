using Kestrin.Data;

namespace Kestrin.Client.Tests;

/// <summary>The game's authored tables.</summary>
static class GameTables
{
    static UGameTableManager? shared;

    /// <summary>Gives them to the client. A test that changes rows asks for its own.</summary>
    public static UGameTableManager Use(bool own = false) => UGameTableManager.Instance = own ? Load() : shared ??= Load();

    static UGameTableManager Load()
    {
        var tables = new UGameTableManager(new TableFolder(Checkout.Path("content/tables")));
        Assert.True(tables.LoadFullCSV());
        return tables;
    }
}
