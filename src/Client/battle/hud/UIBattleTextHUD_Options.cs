using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>How a floating text moves. Each curve leads from the first value to the second over the text's time.</summary>
public class UIBattleTextHUD_Options_Buff : Component
{
    /// <summary>A label scaled to nothing has no place on the screen.</summary>
    public const float SmallestScale = 0.001f;

    public float duration = 0.4f;

    /// <summary>How long the next text over the same pawn waits.</summary>
    public float waitTime = 0.3f;

    public Curve offsetXCurve = Smooth(),
        offsetYCurve = Smooth(),
        alphaCurve = Smooth(),
        scaleCurve = Smooth();
    public float offsetX_From,
        offsetX_To;
    public float offsetY_From,
        offsetY_To;
    public float alpha_From = 1,
        alpha_To;
    public float scale_From,
        scale_To = 1;

    static Curve Smooth() => new(new CurveKey(0, 0), new CurveKey(1, 1));

    /// <summary>Fades and scales the label for this share of its time, and tells how far it has floated.</summary>
    public Vector2 Animate(Label label, float part)
    {
        part = part < 1 ? part : 1;
        label.Alpha = Vectors.Lerp(alpha_From, alpha_To, alphaCurve.At(part));
        label.Transform.LocalScale = new Vector3(
            Math.Max(SmallestScale, Vectors.Lerp(scale_From, scale_To, scaleCurve.At(part)))
        );
        return new Vector2(
            Vectors.Lerp(offsetX_From, offsetX_To, offsetXCurve.At(part)),
            Vectors.Lerp(offsetY_From, offsetY_To, offsetYCurve.At(part))
        );
    }
}

/// <summary>A style of floating numbers: motion, look, and where over the pawn they begin.</summary>
public sealed class UIBattleTextHUD_Options : UIBattleTextHUD_Options_Buff
{
    public BitmapFont? bitmapFont;
    public int fontSize = 80;
    public Color textColor = Color.White,
        outlineColor = Palette.Ink;
    public float outlineWidth = 3;

    public string hudTextPivotName = "HUDText_Pivot";

    /// <summary>Metres from that bone: to the right as the camera sees it, and up.</summary>
    public float horizonWorldOffsetMin,
        horizonWorldOffsetMax = 1;
    public float verticalWorldOffsetMin,
        verticalWorldOffsetMax = 0.5f;
}
