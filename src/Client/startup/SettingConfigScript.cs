using System.Xml.Linq;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Holds the configuration of this run.</summary>
public static class SettingConfigScript
{
    public static FKestrinConfig? KestrinConfig { get; set; }

    public static FSetting? ActiveSetting => KestrinConfig?.ActiveSetting;

    /// <summary>For a start without the launcher, which would have downloaded the file.</summary>
    public static void UseOwnConfig() =>
        KestrinConfig ??= new FKestrinConfig { settings = [new FSetting { useLog = true, enableLanguage = true }] };

    public const string ConfigFile = "kestrinconfig";

    /// <summary>Nothing when it is damaged, or has no entry for the server that it chooses.</summary>
    public static FKestrinConfig? LoadSettingConfig(string? text)
    {
        if (UBase64.DescryptBase64(text, KestrinUtil.GetBundleKey(), KestrinUtil.GetBundleIV()) is not { } plain)
            return null;
        try
        {
            return ParsingConfigXML(XmlText.Read(plain)) is { ActiveSetting: not null } config ? config : null;
        }
        catch (System.Xml.XmlException e)
        {
            Log.Warn($"{ConfigFile} can't be read: {e.Message}");
            return null;
        }
    }

    /// <summary>Every value is an element of its name with an attribute "value"; what is missing keeps its default.</summary>
    public static FKestrinConfig ParsingConfigXML(XElement root)
    {
        var config = Fill(new FKestrinConfig(), root);
        foreach (var element in root.Elements("settings"))
        {
            var setting = Fill(new FSetting(), element);
            for (var language = Language.None; language <= Language.Russian; language++)
                setting.maintenanceMsg[(int)language] = Value(element.Element($"maintenanceMsg_{language}"));
            setting.maintenanceSkipPID =
            [
                .. element.Elements("maintenanceSkip").Select(skip => skip.Attribute("pid")?.Value).OfType<string>(),
            ];
            config.settings.Add(setting);
        }
        return config;
    }

    static T Fill<T>(T record, XElement from)
        where T : class
    {
        foreach (var field in typeof(T).GetFields())
            if (Value(from.Element(field.Name)) is { } text)
                UStatices.SetFieldValue(record, field, text);
        return record;
    }

    static string? Value(XElement? element) => element?.Attribute("value")?.Value;
}
