using System.Text;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>What the game is installed with and must know before it downloads anything. Without the file the defaults count.</summary>
public static class ClientConfig
{
    const string Asset = "ConfigAsset/config";

    public sealed class FConfig
    {
        /// <summary>Which of the built-in game servers is asked.</summary>
        public int serverType;
        public string regionType = "default";
    }

    static FConfig? loaded;

    public static FConfig config => loaded ??= Load();

    /// <summary>Reads the file anew.</summary>
    public static void RegistConfig() => loaded = Load();

    static FConfig Load()
    {
        if (Resources.Load<TextAsset>(Asset) is { } asset)
            return Read(asset.Text);
        Log.Error($"{Asset} is not among the resources");
        return new FConfig();
    }

    /// <summary>Base64 of lines "key;value". Keys that this version doesn't know are passed over.</summary>
    public static FConfig Read(string text)
    {
        var config = new FConfig();
        var fields = typeof(FConfig).GetFields();
        try
        {
            foreach (var line in Encoding.UTF8.GetString(Convert.FromBase64String(text)).Split('\n'))
            {
                var cells = line.Trim().Split(';');
                if (UStatices.FindFieldInfo(cells[0], fields) is not { } field)
                    continue;
                if (cells.Length > 1)
                    UStatices.SetFieldValue(config, field, cells[1]);
                else
                    Log.Error($"{Asset}: '{cells[0]}' has no value");
            }
        }
        catch (FormatException e)
        {
            Log.Error($"{Asset}: {e.Message}");
        }
        return config;
    }
}
