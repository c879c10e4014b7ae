/*
 * Paints one picture of a place in software, at Oversize times the wanted size, and shrinks it at
 * the end. Paint first chooses the camera, through Opening when there are no figures and otherwise
 * through LineUp, which also fills the list of stands. The shadow mask must be complete before
 * anything is drawn, because the light looks it up for each ground pixel. Then come the sky, the
 * figures, and the parts of the place with their outlines.
 */
using System.Numerics;
using SkiaSharp;

namespace Kestrin.Studio.Pictures;

/// <summary>Draws a place: empty, along its road towards the landmark, or with figures that stand in a row and look at us.</summary>
static class PlacePainter
{
    private const int Oversize = 2;
    private const float PropLine = 1.1f,
        FigureLine = 1.7f;

    public static SKBitmap Paint(PlaceModel place, string time, IReadOnlyList<PosedFigure> figures, int width, int height)
    {
        var stands = new List<(PosedFigure Figure, Matrix4x4 Place)>();
        StageCamera camera = figures.Count == 0 ? Opening(place, width, height) : LineUp(place, figures, stands, width, height);
        camera = camera.Times(Oversize);

        // The mask covers a limited square, so it is centred 12 metres in front of the eye, where
        // the picture looks, and not on the eye itself.
        Vector3 near = camera.Eye + camera.Forward * 12;
        var mask = new ShadowMask(new(near.X, near.Z));
        foreach (PlaceModel.Part part in place.Parts.Where(p => p.Surface == Surface.Prop))
            for (int i = 0; i < part.Order.Length; i += 3)
                mask.Add(
                    part.Corners[part.Order[i]].At,
                    part.Corners[part.Order[i + 1]].At,
                    part.Corners[part.Order[i + 2]].At,
                    PlaceModel.Sun
                );
        foreach (var (figure, stand) in stands)
        {
            Vector3[] at = [.. figure.Positions.Select(p => Vector3.Transform(p, stand))];
            for (int i = 0; i < figure.Corners.Length; i += 3)
                mask.Add(at[figure.Corners[i]], at[figure.Corners[i + 1]], at[figure.Corners[i + 2]], PlaceModel.Sun);
        }

        StageLight light = place.Light(time, camera, mask);
        var raster = new Raster(width * Oversize, height * Oversize);
        // Has to come before the triangles: it overwrites every pixel without a look at the depth
        // buffer.
        raster.Background(place.Sky(time, camera));
        // Near things first: what they hide needs no light.
        foreach (var (figure, stand) in stands)
            FigurePainter.Draw(raster, figure, stand, camera, light, FigureLine * Oversize);
        foreach (PlaceModel.Part part in place.Parts.OrderBy(p => p.Surface))
        {
            Corner[] corners = part.Corners;
            for (int i = 0; i < part.Order.Length; i += 3)
                raster.Triangle(
                    camera,
                    corners[part.Order[i]],
                    corners[part.Order[i + 1]],
                    corners[part.Order[i + 2]],
                    light,
                    part.Surface
                );
            if (part.Outlines.Length == 0)
                continue;
            // A metre at distance d covers Focal / d pixels, so a width in pixels times d / Focal
            // is the shift in metres that keeps lines equally wide near and far. With 2.2 large
            // pixels, distance 10 and focal length 1000 that is .022 metres.
            Corner[] outline =
            [
                .. corners.Select(
                    (c, i) =>
                        c with
                        {
                            At = c.At + part.Outlines[i] * (PropLine * Oversize * camera.Distance(c.At) / camera.Focal),
                        }
                ),
            ];
            // The widened shell shows only its far faces. The part's own front lies nearer and
            // wins the depth test, so a rim is left around its edge.
            for (int i = 0; i < part.Order.Length; i += 3)
                raster.Triangle(
                    camera,
                    outline[part.Order[i]],
                    outline[part.Order[i + 1]],
                    outline[part.Order[i + 2]],
                    light,
                    part.Surface,
                    fromBehind: true
                );
        }
        using SKBitmap large = raster.ToBitmap();
        return FigurePainter.Shrink(large, width, height);
    }

    private static StageCamera Opening(PlaceModel place, int width, int height)
    {
        // On a long road with Stand 30 the eye is at 17, a little to the right, and looks at 35.
        float leader = place.Stand - 4;
        if (place.IsShort)
            return StageCamera.LookAt(place.Road(0, place.Stand - 12, 2.9f), place.Road(0, place.Stand, 2.2f), 36, width, height);
        return StageCamera.LookAt(place.Road(2.2f, leader - 9, 3.4f), place.Road(0, leader + 9, 2.2f), 45, width, height);
    }

    /// <summary>The largest in the middle; as near as all of them fit.</summary>
    private static StageCamera LineUp(
        PlaceModel place,
        IReadOnlyList<PosedFigure> figures,
        List<(PosedFigure, Matrix4x4)> stands,
        int width,
        int height
    )
    {
        const float fieldOfView = 32;
        float along = place.Stand;
        // The width each figure gets in the row, from its farthest vertex to either side: .6 gives
        // .9.
        float[] sizes = [.. figures.Select(f => f.Positions.Max(p => MathF.Abs(p.X)) * 1.5f)];
        float reach = sizes.Sum(),
            tall = figures.Max(f => f.Positions.Max(p => p.Y)),
            right = -reach / 2;
        // The row keeps the order of the list. Widths .9 and 1.2 start at -1.05 and put the
        // centres at -.6 and .45; every second figure stands half a metre farther back.
        for (int i = 0; i < figures.Count; i++)
        {
            Vector3 at = place.Road(right + sizes[i] / 2, along + (i % 2 == 0 ? 0 : .5f));
            right += sizes[i];
            // They look back at us, a little towards the middle.
            stands.Add(
                (figures[i], Matrix4x4.CreateRotationY(MathF.PI + (at.X > 0 ? .25f : -.25f)) * Matrix4x4.CreateTranslation(at))
            );
        }
        float tangent = MathF.Tan(fieldOfView * MathF.PI / 360);
        // The field of view is vertical, so the distance for the width is scaled by height /
        // width. The larger distance wins, and one metre is added.
        float distance = Math.Max(tall * 1.25f / 2 / tangent, reach * 1.05f / 2 / tangent * height / width) + 1;
        return StageCamera.LookAt(
            place.Road(0, along - distance, tall * .75f),
            place.Road(0, along, tall * .52f),
            fieldOfView,
            width,
            height
        );
    }
}
