using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// Figures are lit as for their portraits, from the camera's upper left wherever they stand, and take only a little of the
/// place's colours and haze: so they stand out from it at every hour.
/// </summary>
public sealed partial class RaylibGraphics
{
    const float ShareOfTints = 0.22f,
        ShareOfHaze = 0.3f;

    /// <summary>How far a surface must turn from the eye to catch the light from behind: 0 not at all, 1 a right angle.</summary>
    const float BackLightEdge = 0.6f;

    static readonly Color inkColor = Color.Hex("141A2A"),
        figureShade = new(0.70f, 0.66f, 0.80f);

    readonly ShaderProgram figure = new(ShaderSources.FigureVertex, ShaderSources.FigureFragment),
        figureInk = new(ShaderSources.InkVertex, ShaderSources.InkFragment);

    void SetFigure(in DrawItem item, Atmosphere light)
    {
        var material = item.Material;
        var rim = material.GetColor("_Rim_Color");
        var rimShape = new Vector2(material.GetFloat("_Rim_Exp", 1), material.GetFloat("_Rim_Amp"));
        var backLight = light.Rim.WithAlpha(BackLightEdge);
        if (material.GetFloat(Shaders.ScreenLight) > 0)
        {
            var tint = material.Color;
            figure.Set("tint", new Color(tint.R * 2, tint.G * 2, tint.B * 2, tint.A));
            // The back light begins where a light from all round would reach its full strength.
            backLight = rim.WithAlpha(MathF.Pow(MathF.Max(rimShape.Y, 0.01f), -1 / MathF.Max(rimShape.X, 0.1f)));
            rimShape.Y = 0;
        }
        figure.Set("own", material.MainPicture != null ? 1f : 0f);
        figure.Set("glow", 1 - item.Dimmed);
        figure.Set("power", material.GetFloat("_Diff_Power", 1));
        figure.SetRgb("added", material.GetColor("_Add_Color", Color.Clear));
        figure.SetRgb("lit", Color.Lerp(new Color(1.05f, 1.04f, 1.02f), light.Sun, ShareOfTints));
        figure.SetRgb("dim", Color.Lerp(figureShade, light.Shade, ShareOfTints));
        figure.Set("backLight", backLight);
        figure.Set("rimColor", rim);
        figure.Set("rimShape", rimShape);
        figure.Set("mist", light.Haze.WithAlpha(light.HazeAt(item.Distance) * ShareOfHaze));
    }

    void DrawInk(in DrawItem item, int number, Atmosphere light, in Matrix4x4 toClip)
    {
        if (number < 0 || item.Material.Shader is not (Shaders.RimLight or Shaders.RimLightEmissive))
            return;
        SetMixing(Mixing.Alpha);
        WriteDepth(false);
        CullNothing();
        figureInk.Use();
        figureInk.Set("toClip", toClip);
        var color = Color.Lerp(inkColor, light.Haze, light.HazeAt(item.Distance) * ShareOfHaze);
        // Strokes overlap, so they must fade sooner than the figure.
        figureInk.Set("tint", color.WithAlpha(item.Material.Color.A * item.Material.Color.A));
        DeviceMesh.Of(skinned.InkOf(number), this).Draw();
    }
}
