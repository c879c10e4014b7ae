using System.Net;
using System.Text;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;

namespace Kestrin.Client.Tests;

/// <summary>A content server whose versions a test writes, and whose answers it can spoil.</summary>
sealed class ContentFixture : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("kestrin-content-").FullName;
    readonly HttpServer web;

    public ContentFixture()
    {
        var content = new ContentServer(folder);
        web = new HttpServer(
            IPAddress.Loopback,
            0,
            0,
            request =>
            {
                lock (Asked)
                    Asked.Add(request.Path[(request.Path.LastIndexOf('/') + 1)..].Split('?')[0]);
                return Spoil(content.Answer(request));
            }
        );
        GameSettings.Current = new GameSettings { contentRoot = $"http://{web.Address}/patch/" };
    }

    /// <summary>File names in the order of the requests.</summary>
    public List<string> Asked { get; } = [];

    /// <summary>Assets that the test has at hand, and that the next published version claims to hold.</summary>
    public string[] AlsoListed { get; set; } = [];

    /// <summary>What becomes of an answer on its way.</summary>
    public Func<HttpAnswer, HttpAnswer> Spoil { get; set; } = answer => answer;

    /// <summary>Names of the bundles that were asked for since the last call.</summary>
    public string[] TakeBundles()
    {
        lock (Asked)
        {
            string[] bundles = [.. Asked.Where(name => name.EndsWith(".bundle")).Order()];
            Asked.Clear();
            return bundles;
        }
    }

    public void Publish(string version, params (string Name, string Text)[] bundles)
    {
        var manifest = new BundleManifest();
        var assets = new JsonMap();
        var program = version[..version.LastIndexOf('.')].Replace('.', '_');
        var data = version.Replace('.', '_');
        foreach (var (name, text) in bundles)
        {
            var asset = Path.GetFileNameWithoutExtension(name);
            var bytes = Bundle.Write([($"things/{asset}.txt", Encoding.UTF8.GetBytes(text))]);
            if (name.StartsWith("encrypt/"))
                bytes = Encoding.ASCII.GetBytes(
                    UBase64.EncryptBase64(bytes, KestrinUtil.GetBundleKey(), KestrinUtil.GetBundleIV())
                );
            Write($"android/gamedatas/gamedata_version_{data}/{name}", bytes);
            manifest.Add(name, Hash128.Of(bytes));
            assets[$"{name};{bytes.Length / 1024 + 1}"] = (string[])[$"things/{asset}", .. AlsoListed];
        }
        Write($"android/gamedatas/gamedata_version_{data}/{Device.Platform}", manifest.ToBundle());
        Write(
            $"android/gamedatas/gamedata_version_{data}/assethierarchy",
            QuickLz.Compress(Encoding.UTF8.GetBytes(Json.Write(assets)))
        );
        Configure($"""<gameVersion value="{version}" />""");
    }

    /// <param name="setting">Of the one server environment.</param>
    public void Configure(string root, string setting = "") =>
        Write(
            "android/configs/config_version_1_0/kestrinconfig.xml",
            Encoding.UTF8.GetBytes(
                $"""<config>{root}<select_server value="HV_Real" /><settings><type value="HV_Real" /><serverAddress value="" />{setting}</settings></config>"""
            )
        );

    void Write(string name, byte[] content)
    {
        var file = Path.Combine(folder, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, content);
    }

    public void Dispose()
    {
        web.Dispose();
        GameSettings.Current = new GameSettings();
        Directory.Delete(folder, recursive: true);
    }
}

/// <summary>The connection breaks before the file has ended.</summary>
/// <param name="silence">How long it stands open before that, with nothing sent.</param>
sealed class CutStream(Stream whole, long after, TimeSpan silence = default) : MemoryStream
{
    public override long Length => whole.Length;

    public override async Task CopyToAsync(Stream to, int size, CancellationToken stop)
    {
        var part = new byte[after];
        await to.WriteAsync(
            part.AsMemory(0, await whole.ReadAtLeastAsync(part, part.Length, throwOnEndOfStream: false, stop)),
            stop
        );
        await Task.Delay(silence, stop);
        throw new IOException("cut");
    }

    protected override void Dispose(bool disposing) => whole.Dispose();
}
