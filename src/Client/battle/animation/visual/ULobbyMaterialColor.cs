using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Lets a screen put its own light on a unit, and take it away again.</summary>
public sealed class ULobbyMaterialColor : Component
{
    Material[] own = [];

    public SkinnedRenderer? SourceSkinnedRenderer { get; private set; }

    public override void OnCreated()
    {
        SourceSkinnedRenderer = Below<SkinnedRenderer>();
        own = SourceSkinnedRenderer?.SharedMaterials ?? [];
    }

    public void SetColor(Color mainColor, Color specColor, Color rimColor, float rimExp, float rimAmp, float diffPower)
    {
        if (!SourceSkinnedRenderer.Lives())
            return;
        foreach (var material in SourceSkinnedRenderer.Materials)
        {
            if (material.Shader is not (Shaders.RimLight or Shaders.RimLightEmissive))
                continue;
            material.Color = mainColor;
            material.SetColor("_Spec_Color", specColor);
            material.SetColor("_Rim_Color", rimColor);
            material.SetFloat("_Rim_Exp", rimExp);
            material.SetFloat("_Rim_Amp", rimAmp);
            material.SetFloat("_Diff_Power", diffPower);
        }
    }

    public void SetReleaseColor()
    {
        if (SourceSkinnedRenderer.Lives())
            SourceSkinnedRenderer.SharedMaterials = own;
    }
}
