using Kestrin.Client;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Studio.Scenes;

/// <summary>Scenes, templates, clips and materials reach the game as they are written.</summary>
public sealed class SceneBuilder : IBuilder
{
    public static readonly string[] Folders = ["scenes", "templates", "clips", "materials"];

    static readonly string[] textTables = ["texts/game_string.csv", "texts/app_string.csv"];

    public string Kind => "scenes";
    public IReadOnlyList<string> Sources => ["Scenes"];

    public IEnumerable<BuildStep> Steps(ContentFolder content) =>
        from file in Folders.SelectMany(folder => content.Files(folder, "*", deep: true))
        select new BuildStep(
            file,
            [file],
            [file],
            folders => File.Copy(content.FullPath(file), folders.Out(file), overwrite: true)
        );

    /// <summary>Puts every scene and template together, with the game's own components and the pictures that are going to be built.</summary>
    public IEnumerable<Mistake> Check(ContentFolder content)
    {
        SceneCheck.Tags.UnionWith(
            typeof(UGameStatices)
                .GetFields()
                .Where(field => field.Name.StartsWith("CONST_TAG_", StringComparison.Ordinal))
                .Select(field => (string)field.GetValue(null)!)
        );
        SceneCheck.SharedTags.UnionWith([
            UGameStatices.CONST_TAG_UIDIALOG,
            UGameStatices.CONST_TAG_GameBGMModule,
            UGameStatices.CONST_TAG_CommonTopMenu,
            UGameStatices.CONST_TAG_UnitScrollView,
            UGameStatices.CONST_TAG_LobbyMenuData,
            "Fonts",
            "Touches",
        ]);
        var texts = textTables
            .SelectMany(file => content.Text(file).Split('\n').Skip(2))
            .Select(line => line.Split(';'))
            .Where(cells => cells.Length > 1)
            .DistinctBy(cells => cells[0])
            .ToDictionary(cells => cells[0], cells => cells[1]);
        World.Start();
        try
        {
            SceneTexts.Find = id =>
                texts.GetValueOrDefault(Enum.TryParse<UStringDefine.EStrID>(id, out var named) ? $"{(int)named}" : id);
            Resources.Add(new PlannedContent(content));
            return [.. SceneCheck.All().Select(mistake => new Mistake(mistake.File, mistake.Line, mistake.Reason))];
        }
        finally
        {
            SceneTexts.Find = null;
            World.Quit();
        }
    }
}
