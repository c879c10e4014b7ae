using System.Collections;
using System.Reflection;
using System.Text;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Holds the device's settings record. Whoever changes a field calls <see cref="SaveClientData"/> afterwards.</summary>
public static class UClientGameDataUtil
{
    const string KEY = "CLIENT_GAME_DATA";

    /// <summary>Settings of the game's first versions.</summary>
    const string CLENT_SAVE_FILE_NAME = "clientdata.dat";

    static readonly FieldInfo[] fields = typeof(FClientSaveData).GetFields();

    /// <summary>Options that hold for whoever plays on this device.</summary>
    static readonly HashSet<string> options =
    [
        nameof(FClientSaveData.gameLanguage),
        nameof(FClientSaveData.gameVoice),
        nameof(FClientSaveData.eQualityLevel),
        nameof(FClientSaveData.eGameFrameLevel),
        nameof(FClientSaveData.bgmVolume),
        nameof(FClientSaveData.effectVolume),
        nameof(FClientSaveData.voiceVolume),
        nameof(FClientSaveData.isClearVibration),
        nameof(FClientSaveData.isChainSkillDirector),
        nameof(FClientSaveData.localPush),
        nameof(FClientSaveData.noticePush),
        nameof(FClientSaveData.nightPush),
        nameof(FClientSaveData.expeditionPush),
        nameof(FClientSaveData.LocalPushList),
    ];

    public static FClientSaveData clientData { get; private set; } = new();

    /// <summary>Takes the stored record; without one, defaults with what an old settings file says.</summary>
    public static void LoadClientData()
    {
        var stored = Preferences.GetText(KEY);
        if (stored != "" && Read(stored) is { } known)
        {
            clientData = known;
            return;
        }
        clientData = new FClientSaveData();
        CopyOldData();
        SaveClientData();
        DeleteClientData();
    }

    /// <summary>Where the old settings file lies, if there is one.</summary>
    public static string GetPath() => Path.Combine(UGameStatices.KestrinDataPath, CLENT_SAVE_FILE_NAME);

    public static void DeleteClientData() => UStatices.DeleteLocalFile(CLENT_SAVE_FILE_NAME);

    public static void SaveClientData()
    {
        var record = new JsonMap();
        foreach (var field in fields)
            record[field.Name] = field.GetValue(clientData);
        Preferences.SetText(KEY, Convert.ToBase64String(Encoding.UTF8.GetBytes(Json.Write(record))));
        Preferences.Save();
    }

    /// <summary>
    /// For players who share a device: what one of them has been shown is still new to the next. The last player's record waits.
    /// </summary>
    public static void ChangePlayer(string last, string next)
    {
        SaveClientData();
        Preferences.SetText(KeyOf(last), Preferences.GetText(KEY));
        var own = Preferences.GetText(KeyOf(next)) is { Length: > 0 } stored ? Read(stored) : null;
        own ??= new FClientSaveData();
        // Whoever begins under that name after a change of names is new to everything.
        Preferences.Delete(KeyOf(next));
        foreach (var field in fields)
            if (options.Contains(field.Name))
                field.SetValue(own, field.GetValue(clientData));
        clientData = own;
        SaveClientData();
    }

    static string KeyOf(string player) => $"{KEY}/{player.ToLowerInvariant()}";

    /// <summary>For another account: back to the defaults, but for what belongs to the device.</summary>
    public static void ResetClientData()
    {
        var fresh = new FClientSaveData();
        foreach (var field in fields)
            if (field.IsDefined(typeof(FClientSaveData.KeptAttribute)))
                field.SetValue(fresh, field.GetValue(clientData));
        clientData = fresh;
        SaveClientData();
    }

    /// <summary>Fields that the record was stored without are 0, false or empty, whatever they begin with in a new one.</summary>
    static FClientSaveData? Read(string stored)
    {
        var bytes = new byte[stored.Length];
        if (
            !Convert.TryFromBase64String(stored, bytes, out var length)
            || Json.ReadMap(Encoding.UTF8.GetString(bytes, 0, length)) is not { } record
        )
        {
            Log.Error("The stored settings can't be read; the game starts with new ones");
            return null;
        }
        var data = new FClientSaveData();
        foreach (var field in fields)
        {
            var value = record.GetValueOrDefault(field.Name);
            if (field.GetValue(data) is long[,] grid)
                Fill(grid, value as IList ?? Array.Empty<object>());
            else
                field.SetValue(data, Values.Fit(value, field.FieldType) ?? "");
        }
        return data;
    }

    static void Fill(long[,] grid, IList values)
    {
        var width = grid.GetLength(1);
        for (var i = 0; i < Math.Min(values.Count, grid.Length); i++)
            grid[i / width, i % width] = Convert.ToInt64(values[i]);
    }

    static void CopyOldData()
    {
        if (UStatices.ReadLocalFile(CLENT_SAVE_FILE_NAME) is not { Length: > 0 } old)
            return;
        try
        {
            foreach (var entry in XmlText.Read(old).Elements("Data"))
                if (UStatices.FindFieldInfo(entry.Attribute("Name")?.Value, fields) is { } field)
                    UStatices.SetFieldValue(clientData, field, entry.Attribute("Value")?.Value ?? "");
        }
        catch (System.Xml.XmlException e)
        {
            Log.Error($"{CLENT_SAVE_FILE_NAME} can't be read", e);
        }
    }
}
