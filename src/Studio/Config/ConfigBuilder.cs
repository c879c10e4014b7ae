namespace Kestrin.Studio.Config;

/// <summary>Writes the settings that the game is installed with, in Base64 as it reads them.</summary>
public sealed class ConfigBuilder : IBuilder
{
    public string Kind => "config";
    public IReadOnlyList<string> Sources => ["Config"];

    public IEnumerable<BuildStep> Steps(ContentFolder content)
    {
        foreach (var file in content.Files("config", "*.txt"))
        {
            var output = "ConfigAsset/" + Path.GetFileName(file);
            yield return new(
                output,
                [file],
                [output],
                folders =>
                    File.WriteAllText(folders.Out(output), Convert.ToBase64String(File.ReadAllBytes(content.FullPath(file))))
            );
        }
    }
}
