using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Shows a picture or what a camera draws into one; without any it draws nothing.</summary>
public class TextureWidget : Widget
{
    [Authored]
    Picture? picture;

    /// <summary>The part of the picture that is shown: left, top, right, bottom, from 0 to 1.</summary>
    public Vector4 Part = new(0, 0, 1, 1);

    /// <summary>Cuts off the corners, for a portrait in a round frame.</summary>
    public bool IsRound;

    public Picture? Picture
    {
        get => picture.Alive();
        set
        {
            if (picture == value)
                return;
            picture = value;
            MarkChanged();
            if (Running)
                Prepare(picture, Density);
        }
    }

    internal override void Attend(bool present)
    {
        base.Attend(present);
        if (present)
            Prepare(picture, Density);
    }

    /// <summary>It will be shown in a moment: its picture is decoded in the background.</summary>
    public void Expect() => Prepare(picture, Density);

    /// <summary>The picture's pixels for each of the window's that it covers.</summary>
    float Density =>
        picture.Lives() && Width > 0 && Height > 0
            ? MathF.Min(picture.Width * (Part.Z - Part.X) / Width, picture.Height * (Part.W - Part.Y) / Height) / Graphics.Scale
            : 0;

    public override Material? Material => OwnMaterial ?? PictureMaterials.Of(picture);

    /// <summary>Takes the picture's size.</summary>
    public void MakePixelPerfect()
    {
        if (Picture is { } shown)
            Resize(shown.Width, shown.Height);
    }

    public override void Fill(List<Vector3> vertices, List<Vector2> uvs, List<uint> colors)
    {
        if (IsRound)
            FillDisc(vertices, uvs, colors);
        else
            Quads.Add(vertices, uvs, colors, Rect, new Vector4(Part.X, Part.W, Part.Z, Part.Y), FinalColor);
    }

    /// <summary>Wedges around the middle, each with a rim that fades out over one unit.</summary>
    void FillDisc(List<Vector3> vertices, List<Vector2> uvs, List<uint> colors)
    {
        const int Wedges = 32;
        var rect = Rect;
        var solid = FinalColor;
        var clear = Color.WithAlpha(0).Packed;
        var inner = 1 - 2f / Math.Max(2, Width);
        for (var i = 0; i < Wedges; i++)
        {
            var from = Direction(i);
            var to = Direction(i + 1);
            Add(Vector2.Zero, solid);
            Add(from * inner, solid);
            Add(to * inner, solid);
            Add(Vector2.Zero, solid);
            Add(from * inner, solid);
            Add(from, clear);
            Add(to, clear);
            Add(to * inner, solid);
        }

        static Vector2 Direction(int wedge) => new(MathF.Sin(wedge * MathF.Tau / Wedges), MathF.Cos(wedge * MathF.Tau / Wedges));

        void Add(Vector2 fromMiddle, uint color)
        {
            var share = (fromMiddle + Vector2.One) / 2;
            vertices.Add(new Vector3(float.Lerp(rect.X, rect.Z, share.X), float.Lerp(rect.Y, rect.W, share.Y), 0));
            uvs.Add(new Vector2(float.Lerp(Part.X, Part.Z, share.X), float.Lerp(Part.W, Part.Y, share.Y)));
            colors.Add(color);
        }
    }
}
