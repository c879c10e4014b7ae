/*
 * Gathers the quads and glyphs of the overlay parts in shared lists and turns them into as few
 * draw calls as it can. A frame is one Begin, then Paint for the parts from back to front, then
 * End. Use closes the running mesh through Flush when picture or clip changes, and End closes the
 * last one and hands the calls to the device. The draw calls outlive the frame and are filled
 * again, with count telling how many are in use.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Kestrin.Engine;

/// <summary>Puts the parts of the overlay into as few meshes as pictures and clip regions allow.</summary>
static class OverlayPainter
{
    static readonly List<DrawCall> calls = [];
    static readonly List<Vector4?> clips = [];
    static readonly List<Vector3> vertices = [];
    static readonly List<Vector2> uvs = [];
    static readonly List<uint> colors = [];
    static readonly DrawList list = new();
    static Camera? camera;
    static Picture? picture;
    static Vector4? clip;
    static int count;

    internal static void Begin()
    {
        count = 0;
        picture = null;
        clip = null;
    }

    internal static void Paint(OverlayPart part, bool pressed)
    {
        var style = part.Style;
        var place = Up(part.Place);
        // No clip for a part that is wholly visible, so that such parts can share one mesh.
        Vector4? cut = part.Visible == part.Place ? null : Up(part.Visible);
        // A pressed part without a pressed picture keeps its normal one. A picture wins over the
        // fill, and then the edge is not drawn either.
        if ((pressed ? style.PressedBackground ?? style.Background : style.Background) is { } background)
        {
            Use(background, cut);
            Quads.Add(vertices, uvs, colors, place, new Vector4(0, 1, 1, 0), Color.White.Packed);
        }
        else if (style.Fill.A > 0)
        {
            // Fill and edge use the white spot of the glyph sheet, so the text that follows needs
            // no new call.
            Use(GlyphSheet.Picture, cut);
            Add(place, pressed && style.PressedFill.A > 0 ? style.PressedFill : style.Fill);
            if (style.Edge.A > 0)
            {
                // Four strips, one unit thick, inside the rectangle: bottom, top, left, right.
                // They come after the fill to lie on it.
                Add(place with { W = place.Y + 1 }, style.Edge);
                Add(place with { Y = place.W - 1 }, style.Edge);
                Add(place with { Z = place.X + 1 }, style.Edge);
                Add(place with { X = place.Z - 1 }, style.Edge);
            }
        }
        if (part.Text.Length == 0 || part.IsGroup)
            return;
        var inner = part.Place.Inset(style.Padding);
        if (inner.Width <= 0)
            return;
        // Sets the label's overflow and width for this room, which must happen before Fill.
        part.MeasureText(inner.Width);
        // The label's own point lies at the same place of the rectangle as its pivot says.
        var pivot = style.Alignment.Offset();
        var label = part.Label;
        // With a screen height of 600, an inner rectangle from 100 to 140 and a pivot.Y of 0.5, y
        // is 300 - 140 + 20 = 180, the rectangle's middle.
        var offset = new Vector3(
            inner.X + inner.Width * pivot.X - Graphics.Width / 2,
            Graphics.Height / 2 - inner.Bottom + inner.Height * pivot.Y,
            0
        );
        // Filling may replace the sheet of glyphs, so the picture is asked for afterwards.
        Use(GlyphSheet.Picture, cut);
        // Only vertices from here on belong to this label; those before it are already in place.
        var first = vertices.Count;
        label.Fill(vertices, uvs, colors);
        foreach (ref var vertex in CollectionsMarshal.AsSpan(vertices)[first..])
            vertex += offset;
    }

    internal static void End(IGraphics device)
    {
        Flush();
        if (!camera.Lives())
        {
            camera = SceneObject.Template("overlay").Add<Camera>();
            camera.Orthographic = true;
            // Half the height, to match Up, which puts the top of the screen at Graphics.Height /
            // 2.
            camera.Size = Graphics.Height / 2;
            camera.Near = -1;
            camera.Far = 1;
            camera.Clear = ClearKind.Depth;
        }
        list.Clear();
        // Stops at count, as calls beyond it are left from fuller frames. The rising queue keeps
        // the order of painting.
        for (var i = 0; i < count; i++)
            list.Add(
                new DrawItem
                {
                    Mesh = calls[i].Mesh,
                    Material = calls[i].Material,
                    Matrix = Matrix4x4.Identity,
                    Queue = Panels.FirstQueue + i,
                    Clip = clips[i],
                }
            );
        device.Draw(camera, list);
    }

    static void Add(Vector4 place, Color color) => Quads.Add(vertices, uvs, colors, place, GlyphSheet.White, color.Packed);

    /// <summary>From the upper left of the screen, y down, to its middle, y up: left, bottom, right, top.</summary>
    static Vector4 Up(in ScreenRect rect) =>
        new(
            rect.X - Graphics.Width / 2,
            Graphics.Height / 2 - rect.Bottom,
            rect.Right - Graphics.Width / 2,
            Graphics.Height / 2 - rect.Y
        );

    /// <summary>
    /// Must be called before quads are added. Flush has to run while picture and clip still hold
    /// the old values, since it reads both.
    /// </summary>
    static void Use(Picture next, Vector4? cut)
    {
        if (picture == next && clip == cut)
            return;
        Flush();
        picture = next;
        clip = cut;
    }

    static void Flush()
    {
        if (vertices.Count == 0 || picture == null)
            return;
        // The two lists grow together, so that one index serves both.
        if (count == calls.Count)
        {
            calls.Add(new DrawCall());
            clips.Add(null);
        }
        var call = calls[count];
        clips[count++] = clip;
        call.Material = PictureMaterials.Of(picture)!;
        // Room must be made first, as CopyTo throws when the target is too short.
        call.Reserve(vertices.Count);
        CollectionsMarshal.AsSpan(vertices).CopyTo(call.Mesh.Positions);
        CollectionsMarshal.AsSpan(uvs).CopyTo(call.Mesh.Uvs);
        CollectionsMarshal.AsSpan(colors).CopyTo(call.Mesh.Colors);
        call.Mesh.Touch();
        vertices.Clear();
        uvs.Clear();
        colors.Clear();
    }
}
