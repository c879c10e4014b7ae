using System.Globalization;
using System.Text;

namespace Kestrin.Engine;

/// <summary>
/// The player's settings by key, texts and whole numbers. Changes are kept by <see cref="Save"/>, once at the end of the frame
/// however often it is called, and when the game quits.
/// </summary>
public static class Preferences
{
    const string FileName = "preferences.json";

    /// <summary>As they were at the last start that could read them.</summary>
    const string Backup = FileName + ".backup";
    static JsonMap? known;
    static bool wanted,
        changed;

    static JsonMap All => known ??= Load();

    public static bool Has(string key) => All.TryGetValue(key, out var value) && value != null;

    public static string GetText(string key, string missing = "") =>
        All.GetValueOrDefault(key) is { } value ? Convert.ToString(value, CultureInfo.InvariantCulture)! : missing;

    public static int GetInt(string key, int missing = 0) => All.GetValueOrDefault(key) is int value ? value : missing;

    public static void SetText(string key, string value) => Set(key, value);

    public static void SetInt(string key, int value) => Set(key, value);

    public static void Delete(string key) => Set(key, null);

    public static void Save() => wanted = true;

    /// <summary>Writes now.</summary>
    public static void Flush()
    {
        wanted = false;
        if (!changed)
            return;
        var content = Encoding.UTF8.GetBytes(Json.Write(All.Where(pair => pair.Value != null).ToDictionary()));
        if (Storage.Data.TryWrite(FileName, content) is { } error)
            Log.Warn($"The settings can't be saved: {error}");
        else
            changed = false;
    }

    internal static void Step()
    {
        if (wanted)
            Flush();
    }

    internal static void Forget()
    {
        known = null;
        wanted = changed = false;
    }

    static void Set(string key, object? value)
    {
        if (Equals(All.GetValueOrDefault(key), value))
            return;
        All[key] = value;
        changed = true;
    }

    static JsonMap Load()
    {
        if (Storage.Data.Read(FileName) is not { } bytes)
            return Storage.Data.Exists(FileName) ? LoadBackup() : [];
        if (Read(bytes) is { } map)
        {
            if (map.Count > 0)
                Storage.Data.TryWrite(Backup, bytes);
            return map;
        }
        // A person may have edited it: what can't be read is put aside, not lost.
        Log.Error($"{FileName} is damaged and was put aside");
        Storage.Data.TryWrite(FileName + ".damaged", bytes);
        return LoadBackup();
    }

    static JsonMap LoadBackup() => Storage.Data.Read(Backup) is { } bytes ? Read(bytes) ?? [] : [];

    static JsonMap? Read(byte[] bytes) => Json.ReadMap(Encoding.UTF8.GetString(bytes));
}
