/*
 * Keeps the colours and rim values for showing a costume and passes them to a figure's material;
 * without a figure, Shine does nothing.
 */
using Kestrin.Client.Battle;
using Kestrin.Engine;

namespace Kestrin.Client.Preview;

/// <summary>The light that a costume is shown in.</summary>
public sealed class CostumeLight : Component
{
    /// <summary>
    /// Dividing by 255 brings the channels into the range from 0 to 1; 126 becomes about 0.49.
    /// </summary>
    public Color mainColor = new(126 / 255f, 126 / 255f, 126 / 255f, 1),
        specColor = new(135 / 255f, 162 / 255f, 229 / 255f, 1),
        rimColor = new(1, 233 / 255f, 218 / 255f, 1);
    public float rimExp = 3.3f,
        rimAmp = 5;

    public void Shine(ALobbyPawn? figure) => figure?.MyMatColor.SetColor(mainColor, specColor, rimColor, rimExp, rimAmp, 1);
}
