using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Shows a picture or what a camera draws into one; without any it draws nothing.</summary>
public class TextureWidget : Widget
{
    [Authored]
    Picture? picture;

    /// <summary>The part of the picture that is shown: left, top, right, bottom, from 0 to 1.</summary>
    public Vector4 Part = new(0, 0, 1, 1);

    public Picture? Picture
    {
        get => picture.Alive();
        set
        {
            if (picture == value)
                return;
            picture = value;
            MarkChanged();
        }
    }

    public override Material? Material => OwnMaterial ?? PictureMaterials.Of(picture);

    /// <summary>Takes the picture's size.</summary>
    public void MakePixelPerfect()
    {
        if (Picture is { } shown)
            Resize(shown.Width, shown.Height);
    }

    public override void Fill(List<Vector3> vertices, List<Vector2> uvs, List<uint> colors) =>
        Quads.Add(vertices, uvs, colors, Rect, new Vector4(Part.X, Part.W, Part.Z, Part.Y), FinalColor);
}
