/*
 * Copies the files of the scene folders to the game unchanged and checks them first as the game
 * would assemble them. Steps yields one copy per file. Check fills the shared tags of SceneCheck,
 * starts a World, adds the planned pictures and runs all rules once with English and once with
 * Korean texts. The static constructor adds this class's own rules to the same SceneCheck. World
 * and SceneTexts are static state, so two checks must not overlap.
 */
using System.Numerics;
using Kestrin.Client;
using Kestrin.Engine;
using Kestrin.Studio.Tables;

namespace Kestrin.Studio.Scenes;

/// <summary>Scenes, templates, clips, materials and camera rigs reach the game as they are written.</summary>
public sealed class SceneBuilder : IBuilder
{
    public static readonly string[] Folders = ["scenes", "templates", "clips", "materials", "camera"];

    /// <summary>Below it lies the chat's newest line (the template 'chat/instant'), over every screen.</summary>
    const float LowestRow = -336;

    /// <summary>
    /// Runs once per process, so the shared rule list gets these entries a single time however many
    /// builders are made. A rule returns null where it has nothing to report.
    /// </summary>
    static SceneBuilder() =>
        SceneCheck.Rules.AddRange([
            new(
                "fit",
                o =>
                    o.Get<UIRoot>() != null && o.Get<UIAdjustRoot>() == null
                        ? "a root needs a <UIAdjustRoot />, as the template 'screen' has"
                        : null
            ),
            new(
                "low",
                o =>
                    o.Get<Button>() != null
                    && o.Above<UIAdjustTopAndBottomAnchor>() is { anchorType: UIAdjustTopAndBottomAnchor.EAnchor.Bottom } edge
                    && LowerEdge(o, edge) is < LowestRow and var low
                        ? $"reaches down to {low:0}, under the chat's newest line, which begins at {LowestRow}"
                        : null
            ),
            new(
                "open",
                o =>
                    o.Get<UIPopupCtrl>()?.rootObj is { } window && IsShown(window)
                        ? "a popup that is open from the start: its rootObj needs active=\"false\""
                        : null
            ),
        ]);

    /// <summary>
    /// Climbs to the root: going past it gives null and counts as shown, while one inactive
    /// ancestor hides everything below it.
    /// </summary>
    static bool IsShown(SceneObject? o) => o == null || o.ActiveSelf && IsShown(o.Parent);

    /// <summary>Counted from the middle of the design screen.</summary>
    static float? LowerEdge(SceneObject o, Component edge) =>
        o.Get<Widget>() is { } widget && Matrix4x4.Invert(edge.Transform.Matrix, out var toEdge)
            ? MathF.Round(Vector3.Transform(new Vector3(0, widget.Rect.Y, 0), o.Transform.Matrix * toEdge).Y)
            : null;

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
        // Rows without a key are dropped and the first of equal keys wins; ToDictionary would
        // throw on a duplicate.
        var texts = TextFiles.Rows(content).Where(row => row.Key != "").DistinctBy(row => row.Key).ToDictionary(row => row.Key);
        World.Start();
        try
        {
            SceneTexts.KeyOf = id => texts.Values.FirstOrDefault(row => row.Id == id)?.Key;
            Resources.Add(new PlannedContent(content));
            SceneTexts.Find = key => texts.GetValueOrDefault(key)?.English;
            var mistakes = SceneCheck.All();
            SceneTexts.Find = key => texts.GetValueOrDefault(key)?.Korean;
            // The list is filled here, inside the try, so the second pass still has its World and
            // its Korean texts. Returning a lazy query would run it after the finally block. Union
            // keeps a mistake that both languages share only once.
            return
            [
                .. mistakes.Union(SceneCheck.All()).Select(mistake => new Mistake(mistake.File, mistake.Line, mistake.Reason)),
            ];
        }
        finally
        {
            // These hooks are static and hold this content's texts, so they are cleared even when
            // a check throws.
            SceneTexts.Find = null;
            SceneTexts.KeyOf = null;
            World.Quit();
        }
    }
}
