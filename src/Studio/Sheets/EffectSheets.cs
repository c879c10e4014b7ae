/*
 * Lays out the effects in a centred grid with their names below and has EnginePages take the
 * pictures. The names are split by whether a built .glb of that name exists: those without one are
 * shown at two ages, those with one as marks. The local function Page works out the grid, and its
 * callback fills the world before time runs.
 */
using Kestrin.Engine;
using Kestrin.Studio.Scenes;

namespace Kestrin.Studio.Sheets;

/// <summary>Shows all effects side by side: when they have just begun, a moment later, and the marks on the ground from above.</summary>
static class EffectSheets
{
    const float Cell = 2.1f;

    public static void Draw(StepFolders folders, string file)
    {
        using var pages = new EnginePages(folders);
        var names = EffectBuilder
            .Names(folders.Content)
            .Order(StringComparer.Ordinal)
            .ToLookup(name => File.Exists(folders.Out($"{name}.glb")));
        Page("begin", names[false], 0.1, Vector3.Zero);
        Page("last", names[false], 0.6, Vector3.Zero);
        // The camera looks down by 8 degrees, so turning the marks by 82 shows them exactly face
        // on.
        Page("marks", names[true], 0, new Vector3(-82, 0, 0));

        void Page(string page, IEnumerable<string> shown, double age, Vector3 turn)
        {
            string[] effects = [.. shown];
            const float shape = (float)Graphics.Width / Graphics.DesignHeight;
            // Columns follow the picture's shape: 12 effects at a shape of 1.78 give 5 columns and
            // 3 rows.
            var columns = (int)MathF.Ceiling(MathF.Sqrt(effects.Length * shape));
            var rows = (effects.Length + columns - 1) / columns;
            // The page is high enough for the rows and, through its shape, wide enough for the
            // columns.
            var height = MathF.Max(rows, columns / shape) * Cell;
            pages.Draw(
                EnginePages.Page(file, page),
                height,
                root =>
                {
                    foreach (var (i, name) in effects.Index())
                    {
                        // Centres the grid, with the first effect at the top left: in 5 by 3 it
                        // stands at (-4.2, 2.1).
                        var at = new Vector2(i % columns - (columns - 1) / 2f, (rows - 1) / 2f - i / columns) * Cell;
                        var effect = Templates.Place(name, new SceneObject(name))!;
                        effect.Transform.LocalPosition = new Vector3(at, 0);
                        effect.Transform.LocalAngles = turn;
                        // Those for the HUD are made in pixels.
                        if (effect.Layer == Layers.Named("UI"))
                            effect.Transform.LocalScale = new Vector3(0.02f);
                        // Names are placed in widget units, so the position in metres is scaled by
                        // the design height over the page's height.
                        EnginePages.Write(
                            root,
                            Path.GetFileName(name),
                            new Vector2(at.X, at.Y - 0.75f) * Graphics.DesignHeight / height,
                            13
                        );
                    }
                },
                age
            );
        }
    }
}
