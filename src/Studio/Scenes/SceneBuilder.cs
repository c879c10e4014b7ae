using Kestrin.Client;
using Kestrin.Engine;
using Kestrin.Studio.Tables;

namespace Kestrin.Studio.Scenes;

/// <summary>Scenes, templates, clips, materials and camera rigs reach the game as they are written.</summary>
public sealed class SceneBuilder : IBuilder
{
    public static readonly string[] Folders = ["scenes", "templates", "clips", "materials", "camera"];

    static SceneBuilder() =>
        SceneCheck.Rules.Add(
            new(
                "fit",
                o =>
                    o.Get<UIRoot>() != null && o.Get<UIAdjustRoot>() == null
                        ? "a root needs a <UIAdjustRoot />, as the template 'screen' has"
                        : null
            )
        );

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
        var texts = TextFiles.Rows(content).Where(row => row.Key != "").DistinctBy(row => row.Key).ToDictionary(row => row.Key);
        World.Start();
        try
        {
            SceneTexts.KeyOf = id => texts.Values.FirstOrDefault(row => row.Id == id)?.Key;
            Resources.Add(new PlannedContent(content));
            SceneTexts.Find = key => texts.GetValueOrDefault(key)?.English;
            var mistakes = SceneCheck.All();
            SceneTexts.Find = key => texts.GetValueOrDefault(key)?.Korean;
            return
            [
                .. mistakes.Union(SceneCheck.All()).Select(mistake => new Mistake(mistake.File, mistake.Line, mistake.Reason)),
            ];
        }
        finally
        {
            SceneTexts.Find = null;
            SceneTexts.KeyOf = null;
            World.Quit();
        }
    }
}
