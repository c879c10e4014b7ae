/*
 * Packs a small content folder twice over and follows what a change does to the patch folder
 * beside the output. Pack builds with Copier, which passes texts through unchanged, and then lets
 * ContentPipeline.Pack write the numbered version. The test reads the second version back through
 * the engine's Bundle and BundleManifest.
 */
using Kestrin.Engine;

namespace Kestrin.Studio.Tests;

// A loaded bundle belongs to the one world of the process, which tests beside this one would start anew.
[CollectionDefinition(nameof(PackTests), DisableParallelization = true), Collection(nameof(PackTests))]
public sealed class PackTests : IDisposable
{
    readonly ContentFixture content = new();

    /// <summary>Texts reach the output as they are.</summary>
    sealed class Copier : IBuilder
    {
        public string Kind => "copies";
        public IReadOnlyList<string> Sources => ["Build"];

        /// <summary>
        /// The output keeps the path below in/, so in/figures/ida.xml becomes figures/ida.xml. A
        /// changed text meets its earlier copy there, hence the overwrite.
        /// </summary>
        public IEnumerable<BuildStep> Steps(ContentFolder content) =>
            from file in content.Files("in", "*", deep: true)
            let output = file["in/".Length..]
            select new BuildStep(
                file,
                [file],
                [output],
                folders => File.Copy(content.FullPath(file), folders.Out(output), overwrite: true)
            );
    }

    public void Dispose() => content.Dispose();

    /// <summary>
    /// Returns the number that ContentPipeline.Pack reports, which is 0 when nothing has changed
    /// since the last call. The patch folder is a sibling of out under the fixture's root, so
    /// Dispose removes it too.
    /// </summary>
    int Pack()
    {
        Assert.Empty(content.Build(new Copier()).Mistakes);
        return ContentPipeline.Pack(content.Content.Root, content.Out(""), content.Out("../patch"));
    }

    string Version(int patch) => content.Out($"../patch/android/gamedatas/gamedata_version_1_0_{patch}");

    [Fact]
    public void AChangeIsANewVersionThatHoldsTheRestUnchanged()
    {
        content.Write("config/kestrinconfig.xml", """<config><gameVersion value="{gameVersion}" /></config>""");
        content.Write("in/CSVTable/unit.csv", "id");
        content.Write("in/Table/app_string.csv", "installed with the program");
        content.Write("in/places/deck.xml", """<template><use template="figures/ida" /></template>""");
        content.Write("in/figures/ida.xml", "<template />");
        content.Write("in/figures/unit_1.xml", """<template><use template="figures/ida" /></template>""");
        Assert.Equal(3, Pack());
        Assert.Equal(0, Pack());

        content.Write("in/places/deck.xml", """<template><use template="figures/ida" /><object /></template>""");
        content.Write("in/scenes/Lobby.xml", "<scene />");
        File.Delete(content.Content.FullPath("in/CSVTable/unit.csv"));
        // This folder already stands where version 1 will go; packing must succeed in spite of it.
        Directory.CreateDirectory(Path.Combine(Version(1), "left by a run that was cut short"));
        // Read now, because version 0 is gone after the next Pack. The same time on the file in
        // version 1 shows that the unchanged bundle was carried over and not written anew.
        var kept = File.GetLastWriteTimeUtc(Path.Combine(Version(0), "streaming-figure/ida"));
        Assert.Equal(2, Pack());
        Assert.False(Directory.Exists(Version(0)));
        Assert.Equal(kept, File.GetLastWriteTimeUtc(Path.Combine(Version(1), "streaming-figure/ida")));
        Assert.Contains("1.0.1", File.ReadAllText(content.Out("../patch/android/configs/config_version_1_0/kestrinconfig.xml")));

        var bundle = Bundle.Load(File.ReadAllBytes(Path.Combine(Version(1), Device.Platform)))!;
        var manifest = bundle.Load<BundleManifest>(BundleManifest.AssetName)!;
        // Unloading without the objects keeps the manifest usable for the checks below.
        bundle.Unload(withObjects: false);
        Assert.Equal(["outgameres.bundle", "streaming-figure/ida", "streaming-place/deck"], manifest.Names);
        // The deck's template uses figures/ida, and that reference has become a dependency between
        // bundles.
        Assert.Equal(["streaming-figure/ida"], manifest.NeedsOf("streaming-place/deck"));
        Assert.Equal(
            manifest.HashOf("streaming-place/deck"),
            Hash128.Of(File.ReadAllBytes(Path.Combine(Version(1), "streaming-place/deck")))
        );
    }
}
