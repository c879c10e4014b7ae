namespace Kestrin.Engine;

public static partial class World
{
    static readonly List<Scene> scenes = [];
    static readonly List<SceneLoad> loads = [];
    static readonly List<(Scene? Scene, string Name, Operation Done)> unloads = [];
    static readonly List<SceneLoad> unwanted = [];

    /// <summary>Replaced as a whole at each change, since scenes are read on other threads.</summary>
    static volatile ISceneSource[] sources = [];

    /// <summary>The scene that replaced the others last; new objects join it.</summary>
    public static Scene? Active { get; private set; }

    /// <summary>Holds what stays over replacing loads.</summary>
    public static Scene Survivors =>
        scenes.Count > 0 ? scenes[0] : throw new InvalidOperationException("The world has not started.");

    public static IReadOnlyList<Scene> Scenes => scenes;

    /// <summary>Scenes that are being loaded.</summary>
    public static int LoadsPending => loads.Count;

    public static void AddScenes(ISceneSource source) => sources = [source, .. sources];

    /// <summary>Replaces all scenes, early in the next frame; the calling code finishes first.</summary>
    public static SceneLoad Load(string name) => Ask(name, replaces: true, inBackground: false);

    /// <summary>Lays a scene over the others. Done after its created and enabled hooks.</summary>
    public static SceneLoad LoadAdditive(string name) => Ask(name, replaces: false, inBackground: false);

    /// <summary>Reads the scene beside the frames; with <see cref="Operation.AllowActivation"/> off it waits at 0.9.</summary>
    public static SceneLoad LoadAsync(string name, bool additive = false) => Ask(name, !additive, inBackground: true);

    /// <summary>Nobody waits for the scene any more: it doesn't come, or goes again.</summary>
    public static void GiveUp(SceneLoad load)
    {
        RefuseOtherThreads();
        unwanted.Add(load);
    }

    public static Operation Unload(string name) => Unload(null, name);

    /// <summary>Unloads the scene that owns this object.</summary>
    public static Operation Unload(SceneObject member) => Unload(member.Scene, "");

    static Operation Unload(Scene? scene, string name)
    {
        RefuseOtherThreads();
        var done = new Operation();
        unloads.Add((scene, name, done));
        return done;
    }

    /// <summary>Puts a loaded scene together anew, as its file is now. Objects that it gave away stay where they are.</summary>
    internal static void Renew(Scene scene)
    {
        if (!scenes.Contains(scene) || Read(scene.Name) is not { } build)
            return;
        foreach (var root in scene.RootList.ToArray())
            DestroyNow(root);
        scene.Awake = false;
        Assemble(scene, build);
    }

    /// <summary>Keeps the whole tree that this object stands in over replacing loads.</summary>
    public static void KeepOverLoads(SceneObject o)
    {
        o.RefuseOtherThreads();
        var root = o.Root;
        if (root.Home == null || root.Home == Survivors)
            return;
        var isAsleep = !root.Home.Awake;
        root.Home.RootList.Remove(root);
        root.Home = Survivors;
        Survivors.RootList.Add(root);
        // It has left a scene that is still being put together, so that scene won't wake it.
        if (isAsleep)
            root.Refresh();
    }

    internal static int PlaceOf(Scene? scene) => scene == null ? int.MaxValue : scenes.IndexOf(scene);

    static SceneLoad Ask(string name, bool replaces, bool inBackground)
    {
        RefuseOtherThreads();
        Log.Info($"Loading the scene {name}");
        var load = new SceneLoad(name, replaces);
        if (inBackground && !Settings.Repeatable)
            load.Reading = Task.Run(() => Read(name));
        loads.Add(load);
        return load;
    }

    public static bool HasScene(string name) => sources.Any(source => source.Has(name));

    static SceneBuild? Read(string name)
    {
        foreach (var source in sources)
            if (source.Read(name) is { } build)
                return build;
        return null;
    }

    static void StartScenes()
    {
        loads.Clear();
        unloads.Clear();
        unwanted.Clear();
        sources = [.. Settings.Scenes];
        scenes.Add(new Scene("", false) { Awake = true });
        Active = new Scene("Start", true) { Awake = true };
        scenes.Add(Active);
    }

    static void StepScenes()
    {
        while (unwanted.Count > 0)
        {
            var load = unwanted[^1];
            unwanted.RemoveAt(unwanted.Count - 1);
            loads.Remove(load);
            if (load.Scene is { } scene && scenes.Contains(scene))
                End(scene);
        }
        if (unloads.Count > 0)
        {
            var ending = unloads.ToArray();
            unloads.Clear();
            foreach (var (given, name, done) in ending)
            {
                var scene =
                    given ?? scenes.FindLast(s => s.Name.Equals(name, StringComparison.OrdinalIgnoreCase) && s != Survivors);
                if (scene != null && scene != Survivors && scenes.Contains(scene))
                    End(scene);
                else
                    Log.Warn($"No scene '{name}' to unload");
                done.Finish();
            }
        }
        for (var i = 0; i < loads.Count; i++)
        {
            var load = loads[i];
            if (load.Reading is { IsCompleted: false })
            {
                load.Progress = Math.Min(0.85f, load.Progress + 0.05f);
                // A replacing load that waits keeps those behind it waiting as well: they were asked for after it.
                if (load.Replaces)
                    break;
                continue;
            }
            load.Progress = 0.9f;
            if (!load.AllowActivation)
                continue;
            loads.RemoveAt(i--);
            Enter(load);
        }
    }

    static void Enter(SceneLoad load)
    {
        SceneBuild? build = null;
        string? error = null;
        try
        {
            build = load.Reading?.Result ?? Read(load.Name);
            if (build == null)
                error = $"There is no scene '{load.Name}'";
        }
        catch (Exception e)
        {
            error = (e as AggregateException)?.InnerException?.Message ?? e.Message;
        }
        if (build == null)
        {
            Log.Error(error!);
            load.Finish(error);
            return;
        }

        if (load.Replaces)
            foreach (var old in scenes.Skip(1).ToArray())
                End(old);
        var scene = new Scene(load.Name, load.Replaces);
        scenes.Add(scene);
        if (load.Replaces)
            Active = scene;
        load.Scene = scene;
        load.Finish(Assemble(scene, build));
    }

    /// <summary>Builds the scene's objects and wakes them; what went wrong, or nothing.</summary>
    static string? Assemble(Scene scene, SceneBuild build)
    {
        string? error = null;
        try
        {
            build(scene);
        }
        catch (Exception e)
        {
            Log.Error($"Scene {scene.Name}", e);
            error = e.Message;
        }
        scene.Awake = true;
        WakeScene(scene);
        return error;
    }

    /// <summary>All objects of the scene can be found before the first hook runs.</summary>
    static void WakeScene(Scene scene)
    {
        var woken = new List<Component>();
        foreach (var root in scene.RootList.ToArray())
            root.Announce();
        foreach (var root in scene.RootList)
            Collect(root, woken);
        scene.TagsAtStart = woken.Select(component => component.Object.Tag).ToHashSet();
        Wake(woken);
    }

    static void End(Scene scene)
    {
        foreach (var root in scene.RootList.ToArray())
            DestroyNow(root);
        if (scene != Survivors || IsQuitting)
            scenes.Remove(scene);
    }
}
