namespace Kestrin.Studio.Scenes;

/// <summary>Scenes, templates, clips and materials reach the game as they are written; <see cref="Engine.SceneCheck"/> looks at them.</summary>
public sealed class SceneBuilder : IBuilder
{
    public static readonly string[] Folders = ["scenes", "templates", "clips", "materials"];

    public string Kind => "scenes";
    public IReadOnlyList<string> Sources => ["Scenes"];

    public IEnumerable<BuildStep> Steps(ContentFolder content) =>
        from file in Folders.SelectMany(folder => content.Files(folder, "*", deep: true))
        select new BuildStep(file, [file], [file], folders => File.Copy(content.FullPath(file), folders.Out(file), overwrite: true));
}
