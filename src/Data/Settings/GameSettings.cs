using System.Reflection;
using System.Text;
using Kestrin.Engine;

namespace Kestrin.Data;

/// <summary>
/// What differs between a game on one machine and a published one: addresses and secrets. Each may stand in a file
/// "settings.json" under its name; the values here let everything run on this machine without one.
/// </summary>
public sealed class GameSettings
{
    public const string FileName = "settings.json";

    public static GameSettings Current { get; set; } = new();

    /// <summary>Folder of the downloads, an address that ends in "patch/". Empty: the game server hands them out itself.</summary>
    public string contentRoot = "";

    /// <summary>Host and port. Empty: the game starts a server of its own.</summary>
    public string gameServer = "";

    /// <summary>Asked for the time; empty for the device's own clock.</summary>
    public string timeServer = "";

    /// <summary>Pages of the web; empty for none.</summary>
    public string boardAddress = "",
        boardPage = "",
        communityAddress = "",
        termsAddress = "";

    /// <summary>The board's articles on the chances in the store. Where there is none, the game tells the chances itself.</summary>
    public string chancesEnglish = "",
        chancesKorean = "",
        chancesThai = "",
        chancesJapanese = "",
        chancesChinese = "";

    /// <summary>Phrases from which the keys of enciphered downloads are made. The content must be built with the same ones.</summary>
    public string bundleKeyPhrase = "five-realms-one-lantern-and-one-kettle",
        bundleVectorPhrase = "over-cloud",
        bundleKeyTable = "ea4@-_";

    /// <summary>Enciphers the file in which the device keeps its number.</summary>
    public string deviceFileKey = "a-name-tag-on-the-ship's-coat-hook";

    /// <summary>On a phone, the full names of the system's classes that run the game and that support its game services.</summary>
    public string playerClass = "",
        gameServicesClass = "";

    /// <summary>The platform's own name of the game's leaderboard.</summary>
    public string leaderboard = "kestrin";

    /// <summary>With these the publisher's SDK signs players in through Google.</summary>
    public string gmsAppId = "",
        googleClientId = "",
        googleClientSecret = "";

    /// <summary>The defaults when there is no such file.</summary>
    /// <exception cref="FormatException">With what is wrong in the file.</exception>
    public static GameSettings Read(string file)
    {
        var settings = new GameSettings();
        if (!File.Exists(file))
            return settings;
        string text;
        try
        {
            text = File.ReadAllText(file, Encoding.UTF8);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new FormatException(e.Message);
        }
        if (Json.ReadMap(text) is not { } values)
            throw new FormatException($"{file} can't be read");
        foreach (var (name, value) in values)
        {
            var field =
                typeof(GameSettings).GetField(name, BindingFlags.Public | BindingFlags.Instance)
                ?? throw new FormatException($"{file}: there is no setting '{name}'");
            field.SetValue(settings, value as string ?? throw new FormatException($"{file}: {name} needs a text"));
        }
        return settings;
    }
}
