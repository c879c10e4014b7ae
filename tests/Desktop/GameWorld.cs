using Kestrin.Client;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Tests;

/// <summary>An empty world with the whole game's content, as a start of the game makes it.</summary>
static class GameWorld
{
    public static void Start(WorldSettings settings, IResourceSource built)
    {
        World.Start(settings);
        ULocalPlayer.Reset();
        SettingConfigScript.KestrinConfig = null; // read anew by each start
        UGameTableManager.Instance = new UGameTableManager(new ResourceTables());
        Resources.Add(built);
        Resources.Add(new FolderSource(Checkout.Path("content"), "scenes", "templates"));
        World.AddScenes(new SceneFiles());
        SceneTexts.Find = GameText.Find;
    }
}
