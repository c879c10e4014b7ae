/*
 * Tests which steps ContentPipeline runs again, holds back or refuses, with a builder that has one
 * step per text file and a last one that joins their outputs. The steps note their names in ran,
 * which Build empties first, so the list tells of the latest run alone. Content and output lie
 * under one temporary root, new for each test because xUnit makes a new instance each time.
 */
namespace Kestrin.Studio.Tests;

public sealed class ContentPipelineTests : IDisposable
{
    readonly string root = Directory.CreateTempSubdirectory("kestrin-pipeline-").FullName;
    readonly List<string> ran = [];
    readonly ContentFolder content;

    /// <summary>Each text becomes a copy; "all.txt" joins the copies.</summary>
    sealed class Copier(List<string> ran) : IBuilder
    {
        public string Kind => "copies";
        public IReadOnlyList<string> Sources => ["Build"];

        public IEnumerable<BuildStep> Steps(ContentFolder content)
        {
            var files = content.Files("in", "*.txt");
            foreach (var file in files)
                yield return new(
                    file,
                    [file],
                    ["copy/" + Path.GetFileName(file)],
                    folders =>
                    {
                        // The steps share this list, so the lock keeps it whole should two of them
                        // run at once.
                        lock (ran)
                            ran.Add(file);
                        var text = folders.Content.Text(file);
                        // Thrown before the write, so a bad text makes no copy, though its step is
                        // already noted in ran.
                        if (text == "bad")
                            throw new ContentException(new(file, 1, "bad"));
                        File.WriteAllText(folders.Out("copy/" + Path.GetFileName(file)), text.ToUpperInvariant());
                    }
                );
            string[] copies = [.. files.Select(f => "copy/" + Path.GetFileName(f))];
            yield return new(
                "all",
                [],
                ["all.txt"],
                folders =>
                {
                    lock (ran)
                        ran.Add("all");
                    File.WriteAllLines(
                        folders.Out("all.txt"),
                        copies.Select(c => File.ReadAllText(Path.Combine(folders.Output, c)))
                    );
                }
            )
            {
                // The join reads outputs, not content. Needs puts it after the copies and ties its
                // rerun to what they hold, not to the texts they came from.
                Needs = copies,
            };
        }
    }

    public ContentPipelineTests()
    {
        content = new(Path.Combine(root, "content"));
        Directory.CreateDirectory(content.FullPath("in"));
        Write("a", "one");
        Write("b", "two");
    }

    public void Dispose() => Directory.Delete(root, true);

    string Out(string file) => Path.Combine(root, "out", file);

    void Write(string name, string text) => File.WriteAllText(content.FullPath($"in/{name}.txt"), text);

    BuildResult Build(params string[] only)
    {
        ran.Clear();
        return ContentPipeline.Build([new Copier(ran)], content, Out(""), only: only);
    }

    [Fact]
    public void OnlyWhatChangedIsBuiltAgain()
    {
        Assert.Equal(3, Build().Built);
        Assert.Equal("ONE\nTWO\n", File.ReadAllText(Out("all.txt")).ReplaceLineEndings("\n"));

        // These are two separate runs: the first builds 0 steps, the second keeps 3.
        Assert.Equal((0, 3), (Build().Built, Build().Kept));

        Write("b", "three");
        Build();
        Assert.Equal(["in/b.txt", "all"], ran);

        Write("b", "Three"); // the copy comes out the same, so whoever reads it has nothing to do
        Build();
        Assert.Equal(["in/b.txt"], ran);

        // The damaged copy is made again as ONE, which is what the join read last time, so the
        // join has no reason to run.
        File.WriteAllText(Out("copy/a.txt"), "torn");
        Build();
        Assert.Equal(["in/a.txt"], ran);
    }

    [Fact]
    public void AMistakeStopsOnlyWhatNeedsIt()
    {
        Write("b", "bad");
        var result = Build();
        Assert.Equal(new Mistake("in/b.txt", 1, "bad"), Assert.Single(result.Mistakes));
        Assert.True(File.Exists(Out("copy/a.txt")));
        // Nothing was built before in this test, so the missing file shows that the join was held
        // back.
        Assert.False(File.Exists(Out("all.txt")));

        Write("b", "good");
        Assert.Empty(Build().Mistakes);
        Assert.True(File.Exists(Out("all.txt")));
    }

    [Fact]
    public void AnUnknownKindIsRefusedWithTheKnownOnes()
    {
        Assert.Contains("there is no such kind; the kinds are copies", Assert.Single(Build("copy").Mistakes).ToString());
        // Outputs can be asked for by name as well as kinds. Two copies make two steps; the join
        // reads them but was not asked for.
        Assert.Equal((2, 0), (Build("copy/a.txt", "copy/b.txt").Built, Build("copy/b.txt").Mistakes.Count));
        Assert.Contains("config, scenes", Assert.Single(ContentPipeline.Check(content, ["tables", "texts"])).Reason);
    }

    [Fact]
    public void FilesOfRemovedContentGo()
    {
        Build();
        File.Delete(content.FullPath("in/a.txt"));
        Build();
        Assert.False(File.Exists(Out("copy/a.txt")));
        Assert.Equal("TWO", File.ReadAllText(Out("all.txt")).Trim());
    }

    [Fact]
    public void OnlyAnotherBuildIsWaitedFor()
    {
        Build();
        // The build before this has made the output folder, without which File.Delete would throw.
        File.Delete(Out(".lock"));
        // A link to itself can never be opened, just like a file on a full disk.
        File.CreateSymbolicLink(Out(".lock"), Out(".lock"));
        Assert.ThrowsAny<IOException>(() => Build());
    }

    [Fact]
    public void TheMarkHoldsUntilAFileOnEitherSideChanges()
    {
        Build();
        // The mark takes in the state of the folders here, not at Set. The file written in between
        // is therefore unknown to it, and the mark doesn't hold until that file is gone again.
        var mark = new BuildMark(content.Root, Out(""));
        Write("c", "written while the build ran");
        mark.Set(3);
        // While another handle shuts the mark file off, the answer is null and not an exception.
        using (new FileStream(Out(".mark"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            Assert.Null(Steps());
        Assert.Null(Steps());
        File.Delete(content.FullPath("in/c.txt"));
        Assert.Equal(3, Steps());
        File.Delete(Out("copy/a.txt"));
        Assert.Null(Steps());

        // A new BuildMark each time, so the number has to come from the disk and the folders are
        // looked at afresh.
        int? Steps() => new BuildMark(content.Root, Out("")).Steps;
    }
}
