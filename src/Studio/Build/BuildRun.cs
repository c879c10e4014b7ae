/*
 * Plans the steps of the builders as jobs, then runs the ones asked for. The constructor links
 * each job to the jobs that make the files it needs; Execute selects jobs, starts one task for
 * each and waits for them. A task first awaits its makers, then hashes what decides its result
 * into a key; when the log holds the same key and the output files are unchanged, the step is
 * kept, otherwise it works and its entry is replaced. A failure becomes a mistake and stops only
 * the jobs that depend on it.
 */
using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace Kestrin.Studio;

/// <summary>One build: finds the steps that have to run, runs them on all cores and writes down what came of it.</summary>
sealed class BuildRun
{
    /// <summary>A step with its place in the order of work.</summary>
    sealed class Job(IBuilder builder, string version, BuildStep step, List<Job> before)
    {
        public IBuilder Builder => builder;
        public string Version => version;
        public BuildStep Step => step;
        public List<Job> Before => before;
        /// <summary>
        /// Null until Execute starts the job. True when the step was built or kept, false when it
        /// or one that it waits for has failed.
        /// </summary>
        public Task<bool>? Result;
    }

    readonly IReadOnlyList<IBuilder> builders;
    readonly ContentFolder content;
    readonly string outDir;
    readonly IProgress<BuildProgress>? progress;
    readonly BuildLog log;
    readonly List<Job> jobs = [];
    readonly ConcurrentQueue<Mistake> mistakes = [];
    /// <summary>
    /// Tasks that race for the same file may each create a Lazy, but all get the one that was
    /// stored, so a file that many steps read is hashed once.
    /// </summary>
    readonly ConcurrentDictionary<string, Lazy<string>> inputHashes = [];
    readonly SemaphoreSlim cores = new(Environment.ProcessorCount);
    /// <summary>
    /// Tasks change the first three at the same time, hence Interlocked; total is set before they
    /// start.
    /// </summary>
    int built,
        kept,
        done,
        total;
    long saved = Environment.TickCount64;

    public int Built => built;
    public int Kept => kept;
    public IReadOnlyList<Mistake> Mistakes => [.. mistakes];

    public BuildRun(IReadOnlyList<IBuilder> builders, ContentFolder content, string outDir, IProgress<BuildProgress>? progress)
    {
        this.builders = builders;
        this.content = content;
        this.outDir = outDir;
        this.progress = progress;
        log = BuildLog.Load(outDir);
        var makers = new Dictionary<string, Job>();
        // Listing runs in parallel, but the lists keep the order of the builders: Plan finds only
        // makers that were planned before.
        var lists = builders.AsParallel().AsOrdered().Select(builder => (builder, List(builder))).ToArray();
        foreach (var (builder, steps) in lists)
        {
            var version = SourceVersion.Of(builder.Sources);
            // An exception ends the planning of this builder at that step; those planned before it
            // stay, and the next builder still gets its turn.
            Try(builder, () => steps.ForEach(step => Plan(builder, version, step, makers)));
        }
    }

    List<BuildStep> List(IBuilder builder)
    {
        var steps = new List<BuildStep>();
        Try(builder, () => steps.AddRange(builder.Steps(content)));
        return steps;
    }

    void Try(IBuilder builder, Action work)
    {
        try
        {
            work();
        }
        catch (Exception e)
        {
            mistakes.Enqueue(Explain(e, builder.Kind));
        }
    }

    /// <summary>A step can only need what an earlier one makes, so there are no cycles.</summary>
    void Plan(IBuilder builder, string version, BuildStep step, Dictionary<string, Job> makers)
    {
        // Gets one maker for each need, in the same order, because KeyOf pairs the two lists by
        // position.
        var before = new List<Job>();
        foreach (var file in step.Needs)
            if (makers.TryGetValue(file, out var maker))
                before.Add(maker);
            else
                throw new ContentException(new(step.Name, 0, $"needs {file}, which no earlier step makes"));
        var job = new Job(builder, version, step, before);
        foreach (var file in step.Outputs)
            if (!makers.TryAdd(file, job))
                throw new ContentException(new(step.Name, 0, $"{file} is made by {makers[file].Step.Name} too"));
        jobs.Add(job);
    }

    /// <param name="only">Kinds and output files to build, all when empty.</param>
    public void Execute(IReadOnlyCollection<string> only)
    {
        // Read before unknown names are added, so that a mistyped name alone does not keep
        // leftovers from being removed.
        var planned = mistakes.IsEmpty;
        foreach (var name in only.Where(name => !jobs.Exists(job => Makes(job, name)) && builders.All(b => b.Kind != name)))
            mistakes.Enqueue(Unknown(name, builders));
        // Grows from the requested jobs back through their makers; a job that is already in the
        // set is not followed again.
        var wanted = new HashSet<Job>();
        void want(Job job)
        {
            if (wanted.Add(job))
                job.Before.ForEach(want);
        }
        jobs.Where(j => only.Count == 0 || only.Any(name => Makes(j, name))).ToList().ForEach(want);

        total = wanted.Count;
        // Started in the order of planning, so that the tasks of a job's makers exist before its
        // own looks at their Result.
        foreach (var job in jobs.Where(wanted.Contains))
            job.Result = Task.Run(() => Do(job));
        Task.WaitAll(jobs.Where(wanted.Contains).Select(j => j.Result!).ToArray<Task>());

        // When a builder could not even list its steps, its files stay: they are not known to be left over.
        if (planned)
            RemoveLeftovers();
        log.Save(outDir);
    }

    static bool Makes(Job job, string name) => job.Builder.Kind == name || job.Step.Outputs.Contains(name);

    /// <summary>Somebody asked for a kind that no builder has.</summary>
    public static Mistake Unknown(string kind, IReadOnlyList<IBuilder> builders) =>
        new(kind, 0, $"there is no such kind; the kinds are {string.Join(", ", builders.Select(b => b.Kind))}");

    async Task<bool> Do(Job job)
    {
        // A failed maker has already reported its mistake, so this job gives up without another
        // one. It waits here before it takes a core: waiting jobs that held all of them would
        // leave none for their makers.
        if (job.Before.Count > 0 && !(await Task.WhenAll(job.Before.Select(b => b.Result!))).All(good => good))
            return false;
        await cores.WaitAsync();
        try
        {
            var key = KeyOf(job);
            if (IsUpToDate(job.Step, key))
                Interlocked.Increment(ref kept);
            else
            {
                job.Step.Work(new StepFolders(content, outDir));
                // Describing an output that does not exist throws, so a step that leaves one out
                // fails and gets no new log entry.
                var outputs = job.Step.Outputs.ToDictionary(f => f, f => BuildLog.Describe(Path.Combine(outDir, f)));
                log.Steps[job.Step.Name] = new(key, outputs);
                Interlocked.Increment(ref built);
                SaveNowAndThen();
            }
            progress?.Report(new(Interlocked.Increment(ref done), total, job.Step.Name));
            return true;
        }
        catch (Exception e)
        {
            // With a single input the mistake points to that file, which is where a person would
            // look; with none or several it names the step.
            mistakes.Enqueue(Explain(e, job.Step.Inputs.Count == 1 ? job.Step.Inputs[0] : job.Step.Name));
            return false;
        }
        finally
        {
            cores.Release();
        }
    }

    /// <summary>A first build takes a while: saving the log keeps most of it when the game is closed meanwhile.</summary>
    void SaveNowAndThen()
    {
        // One task saves at a time, since each save writes the same temporary file. A step that
        // ends 4,999 ms after the last save returns at once, one at 5,000 ms writes.
        lock (log)
        {
            if (Environment.TickCount64 - saved < 5000)
                return;
            log.Save(outDir);
            saved = Environment.TickCount64;
        }
    }

    string KeyOf(Job job)
    {
        // Covers the builder's version, the step's own key, and names and hashes of all files that
        // it reads. A change in any of them gives another key, and the step runs again.
        var text = new StringBuilder(job.Version).Append('\n').Append(job.Step.Key).Append('\n');
        foreach (var file in job.Step.Inputs)
            text.Append(file)
                .Append(' ')
                .Append(inputHashes.GetOrAdd(file, f => new(() => BuildLog.HashOf(content.FullPath(f)))).Value)
                .Append('\n');
        // The makers have finished, so the log holds their current entries. The hash of the file
        // counts, not the maker's key: a maker that ran again and wrote the same bytes leaves this
        // step alone.
        foreach (var (file, maker) in job.Step.Needs.Zip(job.Before))
            text.Append(file).Append(' ').Append(log.Steps[maker.Step.Name].Outputs[file].Hash).Append('\n');
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString())));
    }

    /// <summary>
    /// Compares outputs by size and time only, so that a build with nothing to do need not read
    /// them.
    /// </summary>
    bool IsUpToDate(BuildStep step, string key) =>
        log.Steps.TryGetValue(step.Name, out var entry)
        && entry.Key == key
        && step.Outputs.All(f =>
            entry.Outputs.TryGetValue(f, out var output) && BuildLog.IsUnchanged(Path.Combine(outDir, f), output)
        );

    /// <summary>What a removed hero or picture left behind would otherwise reach the players for ever.</summary>
    void RemoveLeftovers()
    {
        // Taken from all planned jobs, not just the wanted ones; otherwise building one kind would
        // delete the files of the others.
        var names = jobs.Select(j => j.Step.Name).ToHashSet();
        var files = jobs.SelectMany(j => j.Step.Outputs).ToHashSet();
        // Walks a copy, as entries are removed on the way. A file that has moved to another step
        // is still in files and stays.
        foreach (var (name, entry) in log.Steps.ToArray())
        {
            foreach (var file in entry.Outputs.Keys.Where(f => !files.Contains(f)).Select(f => Path.Combine(outDir, f)))
                if (File.Exists(file))
                    File.Delete(file);
            if (!names.Contains(name))
                log.Steps.TryRemove(name, out _);
        }
    }

    /// <summary>What a person can mend is one line; anything else is a fault of the builder and shows where it happened.</summary>
    public static Mistake Explain(Exception e, string where)
    {
        // The outermost ContentException wins, however deeply it is wrapped, because it knows the
        // file and line.
        for (var inner = e; inner != null; inner = inner.InnerException)
            if (inner is ContentException content)
                return content.Mistake;
        // Wrappers say little: of an AggregateException around a FileNotFoundException only the
        // latter's message is shown. Other kinds keep their stack trace.
        e = e.GetBaseException();
        return new(where, 0, e is FormatException or IOException ? e.Message : e.ToString());
    }
}
