using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Xml;
using System.Xml.Linq;

namespace Kestrin.Engine;

/// <summary>A scene or template as it stands in its file. How to write one: content/scenes/README.md.</summary>
public sealed class SceneFile
{
    /// <summary>By path, for as long as their source is there: each battle loads its bundles anew.</summary>
    static readonly ConditionalWeakTable<IResourceSource, ConcurrentDictionary<string, SceneFile>> known = [];

    SceneFile(ResourceFile file)
    {
        Path = file.ToString();
        Name = file.Name;
        try
        {
            Root = XmlText.Read(file.Bytes());
        }
        catch (XmlException e)
        {
            Broken = new MarkupMistake(Path, e.LineNumber, e.Message);
            Root = new XElement("broken");
        }
    }

    public string Path { get; }
    public string Name { get; }
    internal XElement Root { get; }

    /// <summary>Why nothing of it can be read.</summary>
    public MarkupMistake? Broken { get; }

    public static SceneFile Read(ResourceFile file) =>
        known.GetOrCreateValue(file.Source).GetOrAdd(file.Path, static (_, file) => new SceneFile(file), file);

    /// <summary>Puts the scene's objects together; what is wrong is left out and handed to <paramref name="report"/>.</summary>
    public void Build(Scene scene, Action<MarkupMistake> report)
    {
        if (Broken != null)
            report(Broken);
        else
            foreach (var root in new MarkupBuilder(report, scene.Replaces).Scene(this))
                scene.Take(root);
    }

    /// <summary>For the checker: the scene's objects, outside the world, with what it must know to judge them.</summary>
    internal List<SceneObject> Build(Action<MarkupMistake> report, MarkupNotes notes, bool isComplete)
    {
        if (Broken != null)
        {
            report(Broken);
            return [];
        }
        var builder = new MarkupBuilder(report, replaces: true, notes);
        if (Root.Name.LocalName != "template")
            return builder.Scene(this);
        return builder.Template(this, isComplete) is { } built ? [built] : [];
    }

    /// <summary>The template with the values that it declares; nothing when it can't be built.</summary>
    public SceneObject? BuildTemplate(Action<MarkupMistake> report)
    {
        if (Broken == null)
            return new MarkupBuilder(report, replaces: true).Template(this);
        report(Broken);
        return null;
    }

    internal static void LogMistake(MarkupMistake mistake) => Log.Error(mistake.ToString());

    internal static void Reset() => known.Clear();
}

/// <summary>The scenes among the <see cref="Resources"/>: every "scenes/**/Name.xml".</summary>
public sealed class SceneFiles : ISceneSource
{
    public SceneBuild? Read(string name) => Find(name) is { } file ? scene => file.Build(scene, SceneFile.LogMistake) : null;

    public bool Has(string name) => FileOf(name) != null;

    public static SceneFile? Find(string name) => FileOf(name) is { } found ? SceneFile.Read(found) : null;

    static ResourceFile? FileOf(string name) =>
        Resources
            .FilesNamed(name)
            .FirstOrDefault(file =>
                file.Extension == ".xml" && file.Path.StartsWith("scenes/", StringComparison.OrdinalIgnoreCase)
            );
}
