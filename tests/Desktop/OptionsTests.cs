/*
 * Checks how a command line becomes an Options object through Options.Read. One test reads a line
 * of valid options and compares the resulting values, one holds Options.Help against
 * Options.Names, and one feeds in faulty arguments and expects a FormatException.
 */
namespace Kestrin.Desktop.Tests;

public class OptionsTests
{
    [Fact]
    public void AllOptionsTogether()
    {
        var options = Options.Read(
            "--headless --drive a.txt --data d --server localhost:7000 --size 1920x1080 --seed 5 --scene Arena --stats".Split(' ')
        );
        Assert.Equal(
            (true, "a.txt", "d", "localhost:7000", (1920, 1080), 5, "Arena", true),
            (
                options.Headless,
                options.Drive,
                options.Data,
                options.Server,
                options.Size,
                options.Seed,
                options.Scene,
                options.Stats
            )
        );
    }

    /// <summary>
    /// The pattern takes in the line break, the indent and the space after the name, so a name that
    /// is only mentioned in another option's description, or that begins a longer name, does not
    /// count.
    /// </summary>
    [Fact]
    public void TheHelpNamesEach() =>
        Assert.All(Options.Names.Where(name => name != "-h"), name => Assert.Contains($"\n  {name} ", Options.Help));

    /// <summary>
    /// The option at fault must come first in each row, because the message is searched for
    /// args[0].
    /// </summary>
    [Theory]
    [InlineData("--nonsense")]
    [InlineData("--drive")]
    [InlineData("--data", "")]
    [InlineData("--stage", "10011")]
    [InlineData("--size", "wide")]
    [InlineData("--size", "0x0")]
    [InlineData("--server", "localhost")]
    [InlineData("--server", "::1:7000")]
    [InlineData("--seed", "x")]
    [InlineData("--progress", "10011")]
    [InlineData("--progress", "10012", "--account", "Ada")]
    [InlineData("--tutorial", "2")]
    public void MistakesAreNamed(params string[] args) =>
        Assert.Contains(args[0], Assert.Throws<FormatException>(() => Options.Read(args)).Message);
}
