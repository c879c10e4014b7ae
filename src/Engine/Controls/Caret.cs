using System.Numerics;

namespace Kestrin.Engine;

/// <summary>The blinking line where the next letter will stand; or a veil over what it will replace.</summary>
sealed class Caret : Widget
{
    const double Half = 0.5;

    double since;
    bool veils;

    public override Material? Material => PictureMaterials.Of(Picture.White);

    /// <summary>It is to be seen at once after every keystroke.</summary>
    internal void Show(bool asVeil)
    {
        since = Clock.RealTime;
        veils = asVeil;
        Alpha = veils ? 0.35f : 1;
    }

    public override void OnFrame()
    {
        if (veils)
            return;
        var alpha = (Clock.RealTime - since) % (2 * Half) < Half ? 1 : 0;
        if (Alpha != alpha)
            Alpha = alpha;
    }

    public override void Fill(List<Vector3> vertices, List<Vector2> uvs, List<uint> colors) =>
        Quads.Add(vertices, uvs, colors, Rect, new Vector4(0, 0, 1, 1), FinalColor);
}
