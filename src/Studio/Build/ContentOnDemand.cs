using Kestrin.Engine;

namespace Kestrin.Studio;

/// <summary>
/// The built content, of which only what is asked for is built: for tests, which need a few files and not to wait for the rest.
/// </summary>
public sealed class ContentOnDemand : IResourceSource, IDisposable
{
    readonly BuildRun run;
    readonly FileStream turn;
    readonly string outDir;
    readonly HashSet<string> made = [];

    internal ContentOnDemand(BuildRun run, FileStream turn, string outDir)
    {
        this.run = run;
        this.turn = turn;
        this.outDir = outDir;
        Paths = run.Outputs;
    }

    public IReadOnlyCollection<string> Paths { get; }

    public byte[] Read(string path)
    {
        lock (made)
            if (made.Add(path))
            {
                var before = run.Mistakes.Count;
                run.Execute([path]);
                if (run.Mistakes.Skip(before).FirstOrDefault() is { } mistake)
                    throw new ContentException(mistake);
            }
        return File.ReadAllBytes(Path.Combine(outDir, path));
    }

    public void Dispose() => turn.Dispose();
}
