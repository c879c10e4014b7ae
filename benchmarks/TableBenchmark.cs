/*
 * Measures how long the table manager takes to load tables that were enlarged in memory. Setup
 * reads each table once through Filled, which keeps the enlarged text, so that Load times the work
 * on the texts and not the disk.
 */
using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;
using BenchmarkDotNet.Jobs;
using Kestrin.Data;

namespace Kestrin.Benchmarks;

/// <summary>The game's tables filled up to 50,000 rows: the first load of a process, and later ones.</summary>
[SimpleJob(RunStrategy.ColdStart, launchCount: 5, iterationCount: 1, id: "first")]
[SimpleJob(RunStrategy.Throughput, id: "later")]
[MemoryDiagnoser]
public class TableBenchmark
{
    readonly Filled source = new();

    [GlobalSetup]
    public void Setup()
    {
        foreach (var table in new UGameTableManager(source).All)
            source.Read(table.fullPathName);
    }

    [Benchmark]
    public UGameTableManager Load()
    {
        var tables = new UGameTableManager(source);
        if (!tables.LoadFullCSV())
            throw new InvalidOperationException("The tables don't load.");
        return tables;
    }

    sealed class Filled : ITableSource
    {
        /// <summary>
        /// The factor for the rows: a table of 10 gets 23 more and ends with 33.
        /// </summary>
        const double Growth = 3.3;
        readonly TableFolder folder = new(Find());
        readonly Dictionary<string, string> texts = [];

        public string Read(string path)
        {
            if (texts.TryGetValue(path, out var text))
                return text;
            var lines = folder.Read(path).Split('\n', StringSplitOptions.RemoveEmptyEntries).ToList();
            // The first two lines are no rows. Without rows the loop doesn't run, so nothing is
            // divided by zero.
            var rows = lines.Count - 2;
            // Ids below 0 are free in every table.
            for (var i = 0; i < rows * (Growth - 1); i++)
            {
                var line = lines[2 + i % rows];
                // Only the text before the first semicolon is replaced: the first copy of "701;a"
                // is "-1;a", the next row's copy begins with "-2". Each row needs a semicolon.
                lines.Add($"{-1 - i}{line[line.IndexOf(';')..]}");
            }
            return texts[path] = string.Join('\n', lines);
        }

        /// <summary>
        /// Climbs from the program's folder until it finds the tables; if it passes the root, an
        /// exception ends the search.
        /// </summary>
        static string Find()
        {
            var folder = AppContext.BaseDirectory;
            while (!Directory.Exists(Path.Combine(folder, "content", "tables")))
                folder = Path.GetDirectoryName(folder)!;
            return Path.Combine(folder, "content", "tables");
        }
    }
}
