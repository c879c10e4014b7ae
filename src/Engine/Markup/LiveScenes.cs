namespace Kestrin.Engine;

/// <summary>
/// Authored scenes and templates straight from their folder, for developing: what is saved there is seen at once in the running
/// game. A scene that was changed, and every scene when a template was, is put together anew.
/// </summary>
public sealed class LiveScenes : IDisposable
{
    static readonly string[] parts = ["scenes", "templates"];

    readonly string root;
    readonly List<FileSystemWatcher> watchers = [];
    readonly HashSet<string> changed = [];
    FolderSource source;

    public LiveScenes(string contentFolder)
    {
        root = contentFolder;
        Resources.Add(source = new FolderSource(root, parts));
        foreach (var folder in parts.Select(part => Path.Combine(root, part)).Where(Directory.Exists))
        {
            var watcher = new FileSystemWatcher(folder, "*.xml") { IncludeSubdirectories = true };
            watcher.Changed += (_, change) => Note(change.FullPath);
            watcher.Created += (_, change) => Note(change.FullPath);
            watcher.Renamed += (_, change) => Note(change.FullPath);
            watcher.EnableRaisingEvents = true;
            watchers.Add(watcher);
        }
    }

    public void Dispose()
    {
        foreach (var watcher in watchers)
            watcher.Dispose();
        Resources.Remove(source);
    }

    /// <summary>An editor's one save is several changes: all that come until the next frame count as one.</summary>
    void Note(string file)
    {
        lock (changed)
            if (changed.Add(file) && changed.Count == 1)
                World.Post(Renew);
    }

    void Renew()
    {
        string[] files;
        lock (changed)
        {
            files = [.. changed];
            changed.Clear();
        }
        Resources.Remove(source);
        Resources.Add(source = new FolderSource(root, parts));
        SceneFile.Reset();

        // A half-written file would empty the screen.
        var scenes = files.Select(Path.GetFileNameWithoutExtension).ToHashSet(StringComparer.OrdinalIgnoreCase);
        var templates = files.Any(file => !Path.GetRelativePath(root, file).StartsWith("scenes", StringComparison.Ordinal));
        foreach (var scene in World.Scenes.Where(scene => templates || scenes.Contains(scene.Name)).ToArray())
            if (SceneFiles.Find(scene.Name) is { } file)
                if (file.Broken is { } broken)
                    Log.Error(broken.ToString());
                else
                    World.Renew(scene);
    }
}
