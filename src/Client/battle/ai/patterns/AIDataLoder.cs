using System.Runtime.CompilerServices;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Reads the monsters' AI files, each of them once. All monsters of a kind share the tree and never change it.</summary>
public sealed class AIDataLoder
{
    readonly Dictionary<string, JsonMap> AIData = [];
    readonly HashSet<string> reported = [];

    /// <summary>Stands before each name of a list.</summary>
    public string filePath { get; set; } = "";

    /// <summary>Nothing for a file that is missing, empty or no JSON; the next call tries again.</summary>
    public JsonMap? LoadData(string _fileFullPath)
    {
        if (UGameStatices.IsNullString(_fileFullPath))
            return null;
        return AIData.GetValueOrDefault(_fileFullPath)
            ?? Keep(_fileFullPath, UResourceDelegator.LoadResource<TextAsset>(_fileFullPath));
    }

    public void LoadData(IEnumerable<string?> _aiList)
    {
        foreach (var name in _aiList)
            if (!string.IsNullOrEmpty(name))
                Keep(name, Resources.Load<TextAsset>(filePath + name));
    }

    public void Release()
    {
        AIData.Clear();
        reported.Clear();
    }

    /// <summary>One line in the log, however many monsters of the kind come.</summary>
    public void Report(string path, string reason)
    {
        var line = $"AI file {path}: {reason}";
        if (reported.Add(line))
            Log.Error(line);
    }

    JsonMap? Keep(string key, TextAsset? file)
    {
        if (Json.ReadMap(file?.Text) is { } tree)
            return AIData[key] = tree;
        Report(key, file == null ? "it is missing" : "it is no JSON object");
        return null;
    }
}

/// <summary>Gives each table manager its cache of the monsters' AI files, so that the files are forgotten with the tables.</summary>
public static class TableAiLoader
{
    static readonly ConditionalWeakTable<UGameTableManager, AIDataLoder> loaders = [];

    extension(UGameTableManager tables)
    {
        public AIDataLoder AiLoader => loaders.GetOrCreateValue(tables);
    }
}
