/*
 * Poses built figures and lays them out on pages that EnginePages draws. LineUp shows each figure
 * of a group twice in its idle clip, and Clips shows one figure at several moments of each clip.
 * Both place figures through Put, which copies, poses, scales and turns one of them. The page
 * heights given to Draw must agree with those used in LineUp and Clips to scale the labels, or the
 * texts drift from their figures.
 */
using Kestrin.Engine;
using Kestrin.Studio.Figures;

namespace Kestrin.Studio.Sheets;

/// <summary>Draws the built figures in the game's own light: four a page, from the front and from behind, or one in its clips.</summary>
static class FigureSheets
{
    const int OnPage = 4,
        Moments = 6,
        Rows = 6;
    const float Step = 2.15f,
        Tallest = 2.4f;

    /// <summary>Each of them is several pages: figures-1.png and on, clips-ida.png and on.</summary>
    public static IEnumerable<ContactSheet> All =>
        [
            new(
                "figures",
                (folders, file) =>
                {
                    using var pages = new EnginePages(folders);
                    foreach (var (i, names) in new Library(folders.Content).AllNames.Chunk(OnPage).Index())
                        pages.Draw(EnginePages.Page(file, $"{i + 1}"), 4.9f, root => LineUp(names, root));
                }
            ),
            new(
                "clips",
                (folders, file) =>
                {
                    using var pages = new EnginePages(folders);
                    foreach (var name in new Library(folders.Content).Figures.Keys)
                        pages.Draw(EnginePages.Page(file, name), 2.4f * Rows, root => Clips(name, root));
                }
            ),
        ];

    static void LineUp(string[] names, SceneObject root)
    {
        for (var i = 0; i < names.Length; i++)
        {
            // Centres the line: four figures stand at -3.225, -1.075, 1.075 and 3.225.
            var x = (i - (names.Length - 1) / 2f) * Step;
            // The large figure below and the small one above are turned half a turn apart, which
            // shows both sides.
            var title = Put(names[i], "Idle", 0, new Vector2(x, -2.1f), 1, 180 - 24);
            Put(names[i], "Idle", 0, new Vector2(x, 0.75f), 0.62f, -24);
            EnginePages.Write(root, title, new Vector2(x, -2.28f) * Graphics.DesignHeight / 4.9f, 20);
        }
    }

    static void Clips(string name, SceneObject root)
    {
        const float row = 2.4f,
            unit = Graphics.DesignHeight / (row * Rows);
        // A figure that is missing or has no player leaves the page empty.
        var clips = Resources.Load<SceneObject>($"figures/{name}")?.Get<ClipPlayer>()?.Clips ?? [];
        // Two clips a row, as many as fit.
        for (var i = 0; i < Math.Min(clips.Count, Rows * 2); i++)
        {
            var left = i % 2 == 0 ? -12.4f : 0.3f;
            // Whole division puts clips 0 and 1 in the top row, at 5.15, and clips 10 and 11 in
            // the last, at -6.85. The page reaches from -7.2 to 7.2.
            var ground = (Rows / 2f - i / 2 - 1) * row + 0.35f;
            // The moments include both ends of the clip: one of 2 seconds is shown at 0, .4, .8,
            // 1.2, 1.6 and 2.
            for (var moment = 0; moment < Moments; moment++)
                Put(
                    name,
                    clips[i].Name,
                    clips[i].Length * moment / (Moments - 1),
                    new Vector2(left + 1 + moment * 2f, ground),
                    0.85f,
                    125
                );
            EnginePages.Write(root, clips[i].Name, new Vector2(left + 6, ground - 0.2f) * unit, 13);
        }
    }

    /// <summary>Gives the figure's title.</summary>
    static string Put(string name, string clip, float time, Vector2 at, float size, float yaw)
    {
        // The name with a question mark becomes the title, so a missing figure shows on the page
        // and doesn't stop it.
        if (Resources.Load<SceneObject>($"figures/{name}") is not { } template)
            return $"{name}?";
        // The holder takes place, turn and size, which leaves the figure's own position free to
        // cancel its path.
        var holder = new SceneObject(name);
        var figure = World.Copy(template, holder);
        var player = figure.Get<ClipPlayer>()!;
        // The player must stand still, or the steps taken before the picture could move the pose
        // on.
        player.PlayAutomatically = false;
        player.Stop();
        player.Sample(clip, time);
        // The root bone carries the path; the page shows every moment at its own place.
        var path = figure.Get<Engine.Figure>()!.Bones[0].LocalPosition;
        // Read after sampling, as the clip moves the bone. The height is left alone, so a jump
        // still shows.
        figure.Transform.LocalPosition = new Vector3(-path.X, 0, -path.Z);
        // A figure 4.8 high is halved to fit; without a mesh the size stays as given.
        var mesh = figure.Below<SkinnedRenderer>()?.Mesh;
        // The largest bosses would cover the others.
        size *= MathF.Min(1, Tallest / (mesh?.Positions.Max(corner => corner.Y) ?? Tallest));
        holder.Transform.LocalAngles = new Vector3(0, yaw, 0);
        holder.Transform.LocalScale = new Vector3(size);
        holder.Transform.LocalPosition = new Vector3(at.X, at.Y, 0);
        return mesh?.Name ?? name;
    }
}
