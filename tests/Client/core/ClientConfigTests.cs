/*
 * Checks that ClientConfig.Read turns Base64 text with name;value lines into fields and keeps the
 * defaults where the text or a value cannot be read.
 */
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public class ClientConfigTests
{
    static ClientConfig.FConfig Read(string lines) =>
        ClientConfig.Read(Convert.ToBase64String(System.Text.Encoding.UTF8.GetBytes(lines)));

    [Fact]
    public void Lines_set_the_fields_that_they_name()
    {
        // Mixed line ends, a blank line and a third part after the value must not disturb the
        // fields that are read.
        var config = Read("serverType;2\r\n   \nlogLevel;3\nregionType;kr;more\n");
        Assert.Equal((2, "kr"), (config.serverType, config.regionType));
    }

    [Fact]
    public void What_makes_no_sense_leaves_the_defaults_and_a_line_in_the_log()
    {
        Log.Clear();
        Assert.Equal(0, Read("serverType;abc").serverType);
        Assert.Contains(Log.Lines, line => line.Text.StartsWith("SetFieldValue - Error"));
        Assert.Equal("default", ClientConfig.Read("no base64!").regionType);
        ClientConfig.RegistConfig();
        Assert.Equal(0, ClientConfig.config.serverType);
    }
}
