/*
 * Paints a screen's light onto the materials of a unit's skinned mesh and undoes it by handing
 * back the set kept at creation. SetColor may be called repeatedly, since it overwrites the same
 * values.
 */
using Kestrin.Engine;
using static Kestrin.Client.FShader_CharacterRimLight;

namespace Kestrin.Client.Battle;

/// <summary>Lets a screen put its own light on a unit, and take it away again.</summary>
public sealed class ULobbyMaterialColor : Component
{
    /// <summary>
    /// Taken before any tint. Release swaps this set back in and resets no single value, so it
    /// relies on SetColor having written to other material instances than these.
    /// </summary>
    Material[] own = [];

    public SkinnedRenderer? SourceSkinnedRenderer { get; private set; }

    public override void OnCreated()
    {
        SourceSkinnedRenderer = Below<SkinnedRenderer>();
        own = SourceSkinnedRenderer?.SharedMaterials ?? [];
    }

    /// <param name="mainColor">Mid grey leaves the unit's colours as they are.</param>
    public void SetColor(Color mainColor, Color specColor, Color rimColor, float rimExp, float rimAmp, float diffPower)
    {
        if (!SourceSkinnedRenderer.Lives())
            return;
        foreach (var material in SourceSkinnedRenderer.Materials)
        {
            // Materials with other shaders keep their look.
            if (material.Shader is not (Shaders.RimLight or Shaders.RimLightEmissive))
                continue;
            material.Color = mainColor;
            material.SetFloat(Shaders.ScreenLight, 1);
            material.SetColor(Name_SpecColor, specColor);
            material.SetColor(Name_RimColor, rimColor);
            material.SetFloat(Name_RimExp, rimExp);
            material.SetFloat(Name_RimAmp, rimAmp);
            material.SetFloat(Name_Diff_Power, diffPower);
        }
    }

    public void SetReleaseColor()
    {
        // A renderer that is missing or already destroyed is left alone.
        if (SourceSkinnedRenderer.Lives())
            SourceSkinnedRenderer.SharedMaterials = own;
    }
}
