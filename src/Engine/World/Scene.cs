namespace Kestrin.Engine;

/// <summary>A loaded scene: its name and its top objects.</summary>
public sealed class Scene(string name, bool replaces)
{
    internal readonly List<SceneObject> RootList = [];

    public string Name { get; } = name;

    /// <summary>It took the place of all others, rather than being laid over them.</summary>
    public bool Replaces { get; } = replaces;

    public IReadOnlyList<SceneObject> Roots => RootList;

    /// <summary>Tags of the objects whose components woke with the scene, also of those that are gone by now.</summary>
    public IReadOnlySet<string> TagsAtStart { get; internal set; } = new HashSet<string>();

    /// <summary>Makes a template, with everything below it, part of this scene. Its hooks run when the scene is awake.</summary>
    public void Take(SceneObject root)
    {
        World.RefuseOtherThreads();
        root.Leave();
        root.Parent = null;
        root.Home = this;
        if (!Awake)
            root.File = Name;
        RootList.Add(root);
        if (Awake)
            root.Refresh();
    }

    /// <summary>False while the scene is being put together.</summary>
    internal bool Awake { get; set; }

    public override string ToString() => Name;
}

/// <summary>Puts a scene's objects together: makes templates and hands them to <see cref="Scene.Take"/>.</summary>
public delegate void SceneBuild(Scene scene);

/// <summary>Where scenes come from: built-in files, loaded bundles.</summary>
public interface ISceneSource
{
    /// <summary>
    /// Reads the scene, away from the main thread; nothing when it has none of this name. Letter case does not count.
    /// </summary>
    SceneBuild? Read(string name);

    /// <summary>Whether it has one, without reading it where that can be known.</summary>
    bool Has(string name) => Read(name) != null;
}

/// <summary>A scene on its way.</summary>
public sealed class SceneLoad : Operation
{
    internal SceneLoad(string name, bool replaces)
    {
        Name = name;
        Replaces = replaces;
    }

    public string Name { get; }
    public bool Replaces { get; }
    internal Task<SceneBuild?>? Reading { get; set; }

    /// <summary>The scene, once loaded.</summary>
    public Scene? Scene { get; internal set; }
}
