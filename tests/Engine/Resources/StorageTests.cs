/*
 * Checks when preferences and files are written, what survives a crash or damage, and which names
 * are refused. Storage is global: each test installs its own files with Storage.Use, and a second
 * call stands for a restart, after which preferences are read anew. Tests of real files share a
 * temporary folder with CleanUp, which removes it.
 */
using Kestrin.Engine;

namespace Kestrin.Engine.Tests;

public sealed class StorageTests : WorldTest
{
    readonly string folder = Directory.CreateTempSubdirectory("kestrin").FullName;

    protected override void CleanUp()
    {
        // The storage leaves the folder first, so that it no longer points there once the folder
        // is gone.
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void TenSavesWriteOnceAndQuittingWrites()
    {
        var files = new MemoryFiles();
        Storage.Use(files, new MemoryFiles());
        for (var i = 0; i < 10; i++)
        {
            Preferences.SetInt("Voice_Korean", i);
            Preferences.Save();
        }
        // Save only asks for a write. The ten requests end in one write during the steps, with the
        // last value, 9.
        Assert.Equal(0, files.Writes);
        Steps(2);
        Assert.Equal(1, files.Writes);
        Preferences.SetText("Valid", "No");
        Engine.World.Quit();
        Storage.Use(files, new MemoryFiles());
        Assert.Equal(
            (9, "No", false),
            (Preferences.GetInt("Voice_Korean"), Preferences.GetText("Valid"), Preferences.Has("gone"))
        );
    }

    [Fact]
    public void ACrashWhileSavingKeepsTheOldFile()
    {
        Storage.Use(folder);
        Preferences.SetText("name", "Ada");
        Preferences.Flush();
        // Half a new file beside a whole old one is what a crash during a save leaves. The next
        // start must read the old one and clear the other away.
        File.WriteAllText(Path.Combine(folder, "preferences.json.new"), "{\"name\":\"A");
        Storage.Use(folder);
        Assert.Equal("Ada", Preferences.GetText("name"));
        Assert.Equal(["preferences.json", "preferences.json.backup"], Storage.Data.Names.Order());
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"name\":\"A")]
    public void DamagedSettingsAreThoseOfTheLastStart(string damaged)
    {
        ExpectError("preferences.json is damaged");
        Storage.Use(folder);
        Preferences.SetText("name", "Ada");
        Preferences.Flush();
        Storage.Use(folder);
        Assert.Equal("Ada", Preferences.GetText("name"));
        // The file is damaged twice, so recovering at the first start must not spoil the backup
        // that the second one needs.
        for (var start = 0; start < 2; start++)
        {
            File.WriteAllText(Path.Combine(folder, "preferences.json"), damaged);
            Storage.Use(folder);
            Assert.Equal("Ada", Preferences.GetText("name"));
        }
    }

    [Fact]
    public void AFileThatCannotBeUsedCountsAsMissingAndNoHalfOfANewOneStays()
    {
        // A folder sits where the file should be, so it can be neither read nor replaced. TryWrite
        // reports this by a result that is not null instead of throwing.
        Directory.CreateDirectory(Path.Combine(folder, "taken"));
        var files = new DiskFiles(folder);
        Assert.Null(files.Read("taken"));
        Assert.Null(files.Open("taken"));
        Assert.NotNull(files.TryWrite("taken", "x"u8));
        Assert.Empty(Directory.GetFiles(folder, "*", SearchOption.AllDirectories));
    }

    [Fact]
    public void SettingsThatAnotherProgramHeldAtTheStartAreNotLost()
    {
        var path = Path.Combine(folder, "preferences.json");
        File.WriteAllText(path, "old");
        File.WriteAllText(path + ".backup", "{\"sound\":3}");
        Storage.Use(folder);
        // Nothing has asked for a preference before the file is locked, so the first read fails
        // and 3 comes from the backup.
        using (new FileStream(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            Assert.Equal(3, Preferences.GetInt("sound"));
        Preferences.SetText("name", "Ada");
        Preferences.Flush();
        // The next write puts the unread file aside instead of replacing it.
        Assert.Equal("old", File.ReadAllText(path + ".unread"));
        Assert.Contains("Ada", File.ReadAllText(path));
    }

    [Fact]
    public void NoNameLeadsOutOfTheFolder()
    {
        Storage.Use(folder);
        Assert.Throws<ArgumentException>(() => Storage.Data.Write("../out.txt", "x"u8));
        Assert.Throws<ArgumentException>(() => Storage.Data.Read("/etc/hostname"));
    }
}
