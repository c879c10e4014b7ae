using System.Numerics;

namespace Kestrin.Studio.Pictures;

/// <summary>How a figure stands in its picture: turned, then scaled, then moved, in pixels from the upper left.</summary>
readonly record struct FigureView(float Turn, float PixelsPerMetre, Vector2 Origin)
{
    /// <summary>All figures are seen a little from above.</summary>
    private const float Pitch = 8 * MathF.PI / 180;

    private const float Degree = MathF.PI / 180;

    /// <summary>To the camera.</summary>
    public static readonly Vector3 Towards = new(0, MathF.Sin(Pitch), MathF.Cos(Pitch));

    public static readonly Vector3 Up = new(0, MathF.Cos(Pitch), -MathF.Sin(Pitch));

    /// <summary>From so far away that nothing looks nearer than the rest.</summary>
    public StageCamera Camera => new(Towards * 60, Vector3.UnitX, Up, -Towards, PixelsPerMetre * 60, Origin);

    private Vector2 Project(Vector3 turned) =>
        new(Origin.X + turned.X * PixelsPerMetre, Origin.Y - Vector3.Dot(turned, Up) * PixelsPerMetre);

    /// <summary>From the chest up: the head looks a little past us, the eyes lie in the upper half.</summary>
    public static FigureView Bust(PosedFigure figure, int width, int height)
    {
        if (!figure.IsPerson)
            return Near(figure, width, height);
        float turn = -18 * Degree - figure.HeadTurn;
        Vector3 eyes = Vector3.Transform(figure.Eyes, Matrix4x4.CreateRotationY(turn));
        // Tall hats need room: the head shrinks and moves down.
        bool isTall =
            figure.Positions.Max(p => p.Y) - figure.Eyes.Y > 1.25f * figure.HeadSize && HatTop(figure) > 1.05f * figure.HeadSize;
        float scale = (isTall ? 0.50f : 0.55f) * width / figure.HeadSize;
        return new(
            turn,
            scale,
            new(width / 2f - eyes.X * scale, height * (isTall ? 0.49f : 0.42f) + Vector3.Dot(eyes, Up) * scale)
        );
    }

    /// <summary>The face alone, for round frames.</summary>
    public static FigureView Face(PosedFigure figure, int width, int height)
    {
        if (!figure.IsPerson)
            return Near(figure, width, height);
        FigureView bust = Bust(figure, width, height);
        Vector3 eyes = Vector3.Transform(figure.Eyes, Matrix4x4.CreateRotationY(bust.Turn));
        float scale = 0.74f * width / figure.HeadSize;
        return new(bust.Turn, scale, new(width / 2f - eyes.X * scale, height * 0.52f + Vector3.Dot(eyes, Up) * scale));
    }

    /// <summary>Creatures have heads of all sizes: most of the body is shown, the head in the middle.</summary>
    private static FigureView Near(PosedFigure figure, int width, int height)
    {
        const float nearer = 1.3f;
        FigureView whole = Whole(figure, width, height, -18 * Degree);
        Vector2 head = whole.Project(Vector3.Transform(figure.Eyes, Matrix4x4.CreateRotationY(whole.Turn)));
        var middle = new Vector2(head.X, Math.Max(head.Y, height * 0.5f));
        return whole with
        {
            PixelsPerMetre = whole.PixelsPerMetre * nearer,
            Origin = (whole.Origin - middle) * nearer + new Vector2(width, height) / 2,
        };
    }

    /// <summary>The whole figure with its weapon, as large as it fits.</summary>
    public static FigureView Whole(PosedFigure figure, int width, int height, float turn = -22 * Degree, float margin = 0.03f)
    {
        var rotation = Matrix4x4.CreateRotationY(turn);
        Vector2 low = new(float.MaxValue),
            high = new(float.MinValue);
        foreach (Vector3 position in figure.Positions)
        {
            Vector3 p = Vector3.Transform(position, rotation);
            var seen = new Vector2(p.X, Vector3.Dot(p, Up));
            (low, high) = (Vector2.Min(low, seen), Vector2.Max(high, seen));
        }
        Vector2 size = high - low;
        float scale = Math.Min(width * (1 - 2 * margin) / size.X, height * (1 - 2 * margin) / size.Y);
        // In the middle, standing on the lower edge.
        return new(turn, scale, new(width / 2f - (low.X + high.X) / 2 * scale, height * (1 - margin) + low.Y * scale));
    }

    /// <summary>How far hat or hair rise above the eyes, near the head's middle; weapons stand farther aside.</summary>
    private static float HatTop(PosedFigure figure) =>
        figure
            .Positions.Where(p => Vector2.Distance(new(p.X, p.Z), new(figure.Eyes.X, figure.Eyes.Z)) < figure.HeadSize * 0.5f)
            .Max(p => p.Y) - figure.Eyes.Y;
}
