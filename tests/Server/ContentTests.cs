/*
 * Checks how ContentServer answers requests below /patch/: which files it hands out, which folder
 * wins, and how the configuration is enciphered. The constructor lays out a temporary folder with
 * the served patch folder and a secret beside it, and Dispose deletes the whole tree.
 */
using System.Net;
using System.Text;
using Kestrin.Data;

namespace Kestrin.Server.Tests;

public sealed class ContentTests : IDisposable
{
    readonly string root = Directory.CreateTempSubdirectory("kestrin-downloads-").FullName;
    readonly ContentServer server;

    public ContentTests()
    {
        Directory.CreateDirectory(Path.Combine(root, "patch"));
        server = new ContentServer(Path.Combine(root, "patch"));
        Write("patch/a.bundle", "content");
        Write("secret", "nobody's business");
    }

    public void Dispose() => Directory.Delete(root, recursive: true);

    void Write(string name, string text) => File.WriteAllText(Path.Combine(root, name), text);

    HttpAnswer Get(string path) => server.Answer(new HttpRequest("GET", path, IPAddress.Loopback, "localhost", []));

    [Fact]
    public void FilesOfTheFolderAreHandedOutAndNoOthers()
    {
        using var file = Get("/patch/a.bundle?5").File!;
        Assert.Equal("content", new StreamReader(file).ReadToEnd());
        // The paths cover a missing file, the folder itself, steps to the parent both plain and
        // percent-encoded, a rooted path and a NUL character. The secret does exist, so NotFound
        // there means that the path was refused.
        foreach (var path in (string[])["missing", "", "../secret", "%2e%2e/secret", "..%2Fsecret", "//etc/hostname", "a%00b"])
            Assert.Equal(HttpStatusCode.NotFound, Get("/patch/" + path).Status);
    }

    [Fact]
    public void AFileComesFromTheFirstFolderThatHasIt()
    {
        Directory.CreateDirectory(Path.Combine(root, "built"));
        Write("built/b.png", "new");
        Write("patch/b.png", "old");
        var both = new ContentServer(Path.Combine(root, "built"), Path.Combine(root, "patch"));
        foreach (var (name, text) in new[] { ("b.png", "new"), ("a.bundle", "content") })
        {
            using var file = both.Answer(new HttpRequest("GET", "/patch/" + name, IPAddress.Loopback, "localhost", [])).File!;
            Assert.Equal(text, new StreamReader(file).ReadToEnd());
        }
    }

    [Fact]
    public void TheConfigurationIsEncipheredAsItStandsNow()
    {
        foreach (var text in (string[])["<config />", "<config>maintenance</config>"])
        {
            // One server answers twice with the file rewritten in between, so a kept copy of the
            // first text would fail.
            Write("patch/kestrinconfig.xml", text);
            var answer = Encoding.ASCII.GetString(Get("/patch/kestrinconfig?1").Body);
            var plain = UBase64.DescryptBase64(answer, KestrinUtil.GetBundleKey(), KestrinUtil.GetBundleIV())!;
            // Zero bytes left at the end after deciphering are cut off before comparing.
            Assert.Equal(text, Encoding.UTF8.GetString(plain).TrimEnd('\0'));
        }
    }
}
