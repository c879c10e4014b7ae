namespace Kestrin.Client;

/// <summary>The configuration that the content server publishes for a version of the program; fields are called as in the file.</summary>
public sealed class FKestrinConfig
{
    /// <summary>Of the game's data; names their folder.</summary>
    public string gameVersion = "1.0.0";
    public string versionCode = "1";

    /// <summary>Older programs must be updated first.</summary>
    public string forceUpdateVersion = "1.0.0";
    public int cacheMemory = 800; // megabytes

    /// <summary>When it rises, everything is downloaded anew.</summary>
    public int forceDownCount = 1;
    public string marketURL = "No URL";
    public string select_server = "DEV";
    public List<FSetting> settings = [];

    public FSetting? ActiveSetting => settings.Find(setting => setting.type == select_server);
}
