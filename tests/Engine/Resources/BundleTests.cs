/*
 * Packs small files into bundles in memory, loads them back through Bundle and Resources, and
 * checks lookup, sharing, unloading and damage. Other tests cover the manifest, downloads from a
 * local server, the download cache and the reading of a time server's answer. The sample bundle is
 * shared, so a test that damages bytes works on a copy. Expected errors are announced with
 * ExpectError before the code that raises them, and work that ends in a later frame is checked
 * after Steps.
 */
using System.Net;
using System.Text;
using Kestrin.Engine;

namespace Kestrin.Engine.Tests;

public class BundleTests : WorldTest
{
    static readonly byte[] sample = Bundle.Write([
        ("table/Units.csv", Encoding.UTF8.GetBytes(new string('x', 5000))),
        ("pictures/red.png", new Picture(2, 1, [255, 0, 0, 255, 255, 0, 0, 255]).ToPng()),
        ("scenes/Deck.xml", "<scene><object name=\"Mast\" /></scene>"u8.ToArray()),
    ]);

    [Fact]
    public void ALoadedBundleIsPartOfTheResources()
    {
        // The 13 zero bytes behind the end must not disturb loading.
        var bundle = Bundle.Load([.. sample, .. new byte[13]], "ship")!;
        // "UNITS" finds table/Units.csv: folder, extension and case may be left out or differ.
        Assert.Equal(5000, bundle.Load<TextAsset>("UNITS")!.Text.Length);
        Assert.Same(bundle.Load<Picture>("red"), Resources.Load<Picture>("Pictures/RED"));
        // The path exists but holds a CSV file, and the type asked for decides as well as the
        // name.
        Assert.Null(Resources.Load<Picture>("table/units"));
        Assert.Null(Resources.Load<Picture>("None"));
        Engine.World.AddScenes(new SceneFiles());
        Engine.World.Load("deck");
        Steps(1);
        Assert.NotNull(Engine.World.Find("Mast"));

        var red = Resources.Load<Picture>("pictures/red");
        // With its objects unloaded, the picture dies even though this test still holds a
        // reference to it.
        bundle.Unload(withObjects: true);
        Assert.False(red.Lives());
        Assert.Null(Resources.Load<Picture>("pictures/red"));
    }

    [Fact]
    public void DamagedFilesAreSaidOnceAndLeftOut()
    {
        ExpectError("is damaged");
        ExpectError("ring.xml");
        ExpectError("red.xml");
        Resources.Add(
            new MemorySource(
                ("photo.png", "no picture"),
                ("hero.glb", "glTF?"),
                ("hero2.glb", ""),
                ("ring.xml", "<material"),
                ("red.xml", "<material shader=\"Nothing\" />"),
                ("song.ogg", "no song")
            )
        );
        // The second round asks for the same damaged files again, yet the list below has one entry
        // for each: a failure is reported at the first request only.
        for (var i = 0; i < 2; i++)
        {
            Assert.Null(Resources.Load<Picture>("photo"));
            Assert.Null(Resources.Load<SceneObject>("hero"));
            Assert.Null(Resources.Load<SceneObject>("hero2"));
            Assert.Null(Resources.Load<Material>("ring"));
            Assert.Null(Resources.Load<Material>("red"));
        }
        // Either no clip or a clip of length 0 will do for a damaged sound.
        Assert.Equal(0, Resources.Load<AudioClip>("song")?.Length ?? 0);
        // What stands before the first colon is the file name, or for the sound its whole message;
        // the order is that of the first requests.
        Assert.Equal(
            ["photo.png", "hero.glb", "hero2.glb", "ring.xml", "red.xml", "The sound 'song' is damaged"],
            Errors.Select(line => line.Split(':')[0])
        );
        Assert.All(Errors, line => Assert.DoesNotContain("\n", line));
    }

    [Fact]
    public void APictureWhoseDamageShowsOnlyWhenItIsDecodedStaysEmpty()
    {
        ExpectError("The picture photo is damaged");
        var file = new Picture(2, 1, [255, 0, 0, 255, 255, 0, 0, 255]).ToPng();
        // A PNG chunk has its four-letter type right before its data, so + 4 leads to the first
        // compressed byte. The header chunk stays whole, which is why the width can still be read.
        var content = file.AsSpan().IndexOf("IDAT"u8) + 4;
        file.AsSpan(content, 8).Fill(0xFF);
        Bundle.Load(Bundle.Write([("photo.png", file)]));
        var photo = Resources.Load<Picture>("photo")!;
        Assert.Equal(2, photo.Width);
        // 2 x 1 pixels of 4 bytes make 8 bytes, all zero because nothing could be decoded.
        Assert.Equal(new byte[8], photo.Pixels);
        Assert.Single(Errors);
    }

    [Fact]
    public void PicturesThatTheDeviceHasAreDecodedAgainWhenAskedFor()
    {
        var red = Bundle.Load(sample, "ship")!.Load<Picture>("red")!;
        red.ForgetPixels();
        Assert.Equal([255, 0, 0, 255, 255, 0, 0, 255], red.Pixels!);
        // Index 2 is the blue of the first pixel. After Touch the changed pixels must outlast
        // ForgetPixels, so 9 comes back and not the 0 of the file.
        red.Pixels![2] = 9;
        red.Touch();
        red.ForgetPixels();
        Assert.Equal([255, 0, 9, 255, 255, 0, 0, 255], red.Pixels!);
    }

    [Fact]
    public void EqualPicturesAreSharedAndLiveAsLongAsOneOfThem()
    {
        var first = Bundle.Load(sample, "installed")!;
        var second = Bundle.Load(sample, "downloaded")!;
        var red = first.Load<Picture>("red")!;
        // The same bytes loaded under two bundle names yield one shared object, so unloading the
        // second bundle must not destroy what the first still offers.
        Assert.Same(red, second.Load<Picture>("red"));
        second.Unload(withObjects: true);
        Assert.True(red.Lives());
        first.Unload(withObjects: true);
        Assert.False(red.Lives());
    }

    [Fact]
    public void OnlyWhatIsUsedStaysLoaded()
    {
        Resources.Add(new MemorySource(("a.txt", "a"), ("b.txt", "b")));
        var used = Resources.Load<TextAsset>("a")!;
        // The text is loaded inside a method of its own, so no variable here keeps it reachable;
        // "a" stays reachable through its use further down.
        var unused = Forgotten();
        var release = Resources.ReleaseUnused();
        Steps(1);
        Assert.True(release.IsDone);
        Assert.Same(used, Resources.Load<TextAsset>("a"));
        Assert.False(unused.IsAlive);

        // Inlining would move the loaded text into the caller's frame, where it might count as
        // used.
        [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
        static WeakReference Forgotten() => new(Resources.Load<TextAsset>("b"));
    }

    [Fact]
    public void ABundleGoesFromMemoryThoughItsScenesWereRead()
    {
        var unloaded = ReadAndUnload();
        GC.Collect();
        Assert.False(unloaded.IsAlive);

        [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
        static WeakReference ReadAndUnload()
        {
            var bundle = Bundle.Load(sample, "ship")!;
            // Reading a scene makes SceneFiles look into the bundle; a reference left behind there
            // would keep the bundle alive and fail the test.
            Assert.Equal("Deck", SceneFiles.Find("deck")?.Name);
            bundle.Unload(withObjects: false);
            return new WeakReference(bundle);
        }
    }

    [Fact]
    public void DamagedBundlesAreRefused()
    {
        ExpectError("can't be loaded");
        ExpectError("/scenes/Deck.xml");
        Assert.Null(Bundle.Load("no bundle at all"u8.ToArray()));
        Assert.Null(Bundle.Load(sample[..(sample.Length / 2)]));
        // Each round inverts all bits of one byte, from 5 to 59, in a fresh copy, so damage never
        // adds up.
        for (var i = 5; i < 60; i++)
        {
            var bytes = sample.ToArray();
            bytes[i] ^= 0xFF;
            // It may still be a bundle, with other names; what counts is that nothing is thrown.
            if (Bundle.Load(bytes) is not { } bundle)
                continue;
            // Loading every path makes the contents be read too, not just the list of names.
            foreach (var path in bundle.Paths)
                Resources.Load(typeof(TextAsset), new ResourceFile(bundle, path));
            bundle.Unload(true);
        }
    }

    [Fact]
    public void TheManifestRoundTrips()
    {
        var manifest = new BundleManifest();
        manifest.Add("outgameres.bundle", Hash128.Of("a"u8));
        manifest.Add("streaming-scene/sc-lobby", Hash128.Of("b"u8), "outgameres.bundle");
        var back = Bundle.Load(manifest.ToBundle())!.Load<BundleManifest>(BundleManifest.AssetName)!;
        Assert.Equal(manifest.Names, back.Names);
        // The hash also goes through text and back, so ToString and Parse must agree.
        Assert.Equal(manifest.HashOf("outgameres.bundle"), Hash128.Parse(back.HashOf("outgameres.bundle").ToString()));
        Assert.Equal(["outgameres.bundle"], back.NeedsOf("streaming-scene/sc-lobby"));
    }

    [Fact]
    public void TransfersAreKeptUnderTheirNameAndHash()
    {
        using var server = new HttpListener();
        // The upper bound is exclusive: ports run from 20000 to 59999.
        var port = Random.Shared.Next(20000, 60000);
        server.Prefixes.Add($"http://127.0.0.1:{port}/");
        server.Start();
        var requests = 0;
        // Answers on another thread, since GetContext blocks until a request comes in. The loop
        // goes on for as long as the server listens.
        _ = Task.Run(() =>
        {
            while (server.IsListening)
            {
                var context = server.GetContext();
                requests++;
                context.Response.StatusCode = context.Request.Url!.AbsolutePath.EndsWith("missing") ? 404 : 200;
                context.Response.OutputStream.Write("Grüße"u8);
                context.Response.Close();
            }
        });
        // Fresh files in memory, so that no earlier download can answer the first request.
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        var hash = Hash128.Of("Grüße"u8);

        using var first = Transfer.GetCached($"http://127.0.0.1:{port}/version_1/a.bundle", hash);
        using var missing = Transfer.Get($"http://127.0.0.1:{port}/missing");
        Assert.False(first.IsDone);
        // A transfer shows its result only after a step, even if the server has answered before.
        Steps(1);
        Assert.Equal((true, null, "Grüße", 1f), (first.IsDone, first.Error, first.Text, first.Progress));
        Assert.True(missing.IsDone);
        Assert.Contains("404", missing.Error);

        // Folder and query differ, but file name and hash are the same. The count stays at 2, one
        // for the first file and one for the missing one, so this text came from the cache.
        using var second = Transfer.GetCached($"http://127.0.0.1:{port}/version_2/a.bundle?9", hash);
        Steps(1);
        Assert.Equal((2, "Grüße"), (requests, second.Text));
        server.Stop();
    }

    [Fact]
    public void TheCacheDropsWhatWasNotUsedForLongest()
    {
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        foreach (var name in (string[])["a", "b", "c"])
            DownloadCache.Keep("x/" + name, default, new byte[100]);
        // The three files take 300 bytes. Marking "a" leaves "b" as the one unused for longest,
        // and dropping it brings the total to 200, below the limit of 250. The folder does not
        // count: "x/a", "y/a" and "a" are the same entry.
        DownloadCache.MarkUsed("y/a", default);
        DownloadCache.Limit = 250;
        Assert.Equal(
            (true, false, true),
            (DownloadCache.Holds("a", default), DownloadCache.Holds("b", default), DownloadCache.Holds("c", default))
        );
        // The limit is static and would otherwise reach into other tests. The L matters: 4 << 30
        // as an int overflows to 0.
        DownloadCache.Limit = 4L << 30;
    }

    [Fact]
    public void NetworkTimeReadsTheServersMoment()
    {
        var answer = new byte[48];
        // Seconds since the start of 1900, high byte first: 3,786,825,600 / 86,400 = 43,829 days,
        // which is the start of 2020. The number is above int.MaxValue, hence the unchecked cast.
        BitConverter.GetBytes(IPAddress.HostToNetworkOrder(unchecked((int)3_786_825_600))).CopyTo(answer, 40);
        // The top byte of the 32-bit fraction: 0x80 of 0x100 is half a second, the 500
        // milliseconds below.
        answer[44] = 0x80;
        Assert.Equal(new DateTime(2020, 1, 1, 0, 0, 0, 500), NetworkTime.Read(answer));
        // On a little-endian machine this writes the bytes 00 00 00 01, which read as 1 second. So
        // small a count belongs to the next round of the 32-bit counter, which starts in 2036.
        BitConverter.TryWriteBytes(answer.AsSpan(40), 0x01000000);
        Assert.Equal(2036, NetworkTime.Read(answer).Year);
        Assert.Throws<InvalidDataException>(() => NetworkTime.Read(new byte[48]));
    }
}
