using System.Diagnostics;
using Kestrin.Data;
using Kestrin.Studio.Bundles;

namespace Kestrin.Studio;

/// <summary>How far a build is; <paramref name="Step"/> has just been finished.</summary>
public readonly record struct BuildProgress(int Done, int Total, string Step);

public sealed record BuildResult(int Built, int Kept, IReadOnlyList<Mistake> Mistakes, TimeSpan Time);

/// <summary>Turns the authored content into what the game loads; only what has changed is built again.</summary>
public static class ContentPipeline
{
    /// <summary>A builder may use what the ones before it have built.</summary>
    public static IReadOnlyList<IBuilder> Builders { get; } =
    [
        new Config.ConfigBuilder(),
        new Scenes.SceneBuilder(),
        new Scenes.EffectBuilder(),
        new Figures.FigureBuilder(),
        new Places.PlaceBuilder(),
        new AnimSets.AnimSetBuilder(),
        new Units.UnitBuilder(),
        new Zones.ZoneBuilder(),
        new Zones.SpawnBuilder(),
        new Sound.SoundBuilder(),
        new Greetings.GreetingBuilder(),
        new Pictures.PictureBuilder(),
        new Films.FilmBuilder(),
        new Screens.ScreenBuilder(),
        new Tables.TableBuilder(),
    ];

    /// <summary>A quick look that reads no content: whether a build would find nothing to do.</summary>
    public static bool IsBuilt(string contentDir, string outDir) => new BuildMark(contentDir, outDir).Steps != null;

    /// <summary>The same for <see cref="Pack"/>.</summary>
    public static bool IsPacked(string contentDir, string outDir, string patchDir) =>
        Directory.Exists(outDir) && PackMark(new(contentDir), outDir, patchDir).Steps != null;

    /// <param name="only">Kinds to build, all when empty. What they need from other kinds is built with them.</param>
    public static BuildResult Build(
        string contentDir,
        string outDir,
        IProgress<BuildProgress>? progress = null,
        IReadOnlyCollection<string>? only = null
    )
    {
        if (only is { Count: > 0 })
            return Build(Builders, new ContentFolder(contentDir), outDir, progress, only);
        Directory.CreateDirectory(outDir);
        var mark = new BuildMark(contentDir, outDir);
        if (mark.Steps is { } all)
            return new(0, all, [], TimeSpan.Zero);
        var result = Build(Builders, new ContentFolder(contentDir), outDir, progress, []);
        if (result.Mistakes.Count == 0)
            mark.Set(result.Built + result.Kept);
        return result;
    }

    public static BuildResult Build(
        IReadOnlyList<IBuilder> builders,
        ContentFolder content,
        string outDir,
        IProgress<BuildProgress>? progress = null,
        IReadOnlyCollection<string>? only = null
    )
    {
        var watch = Stopwatch.StartNew();
        Directory.CreateDirectory(outDir);
        using var turn = WaitForTurn(outDir);
        var run = new BuildRun(builders, content, Path.GetFullPath(outDir), progress);
        run.Execute(only ?? []);
        return new(run.Built, run.Kept, run.Mistakes, watch.Elapsed);
    }

    /// <summary>
    /// Packs what has been built into the folder of a content server; the number of bundles that have changed.
    /// </summary>
    public static int Pack(string contentDir, string outDir, string patchDir)
    {
        using var turn = WaitForTurn(outDir);
        var content = new ContentFolder(contentDir);
        Directory.CreateDirectory(patchDir);
        var mark = PackMark(content, outDir, patchDir);
        if (mark.Steps != null)
            return 0;
        var changed = new Packer(content, outDir, patchDir).Run();
        mark.Set(changed);
        return changed;
    }

    static BuildMark PackMark(ContentFolder content, string outDir, string patchDir) =>
        new(outDir, patchDir, content.Text(Packer.Configuration) + KestrinUtil.GetBundleKey() + KestrinUtil.GetBundleIV());

    /// <param name="kinds">Kinds to check, all when empty.</param>
    public static IReadOnlyList<Mistake> Check(ContentFolder content, IReadOnlyCollection<string> kinds)
    {
        var unknown = kinds.Except(Builders.Select(b => b.Kind)).Select(kind => BuildRun.Unknown(kind, Builders)).ToArray();
        return unknown is [] ? Check([.. Builders.Where(b => kinds.Count == 0 || kinds.Contains(b.Kind))], content) : unknown;
    }

    public static IReadOnlyList<Mistake> Check(IReadOnlyList<IBuilder> builders, ContentFolder content) =>
        [
            .. builders
                .AsParallel()
                .AsOrdered()
                .SelectMany(builder =>
                {
                    try
                    {
                        return builder.Check(content).ToArray();
                    }
                    catch (Exception e)
                    {
                        return [BuildRun.Explain(e, builder.Kind)];
                    }
                }),
        ];

    /// <summary>
    /// Two builds into one folder (the game starts while a test runs) go one after the other. A slow or busy machine may build for
    /// ten minutes and more; who dies meanwhile leaves no lock.
    /// </summary>
    static FileStream WaitForTurn(string outDir)
    {
        var file = Path.Combine(outDir, ".lock");
        for (var tries = 0; ; tries++)
            try
            {
                return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException e) when (IsHeldByOther(e) && tries < 18_000)
            {
                Thread.Sleep(100);
            }
    }

    /// <summary>The system's own codes: Linux has 11, macOS 35, Windows 32 and 33. All others, such as a full disk, last.</summary>
    static bool IsHeldByOther(IOException e) => (e.HResult & 0xFFFF) is 11 or 35 or 32 or 33;
}
