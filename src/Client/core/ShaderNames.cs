/*
 * Gathers, as constants, the names of the two figure shaders and of their properties. A property
 * is found by its text, so each string has to match the shader's own spelling exactly.
 */
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The shader of figures, and the names of its properties.</summary>
public static class FShader_CharacterRimLight
{
    public const string CONST_ShaderName = Shaders.RimLight;
    public const string Name_MainColor = "_Color",
        Name_MainTex = "_MainTex",
        Name_SpecColor = "_Spec_Color",
        Name_SpecTex = "_SpecTexG",
        Name_SpecExp = "_Spec_Exp",
        Name_Spec_Amp = "_Spec_Amp",
        Name_RimColor = "_Rim_Color",
        Name_RimTex = "_RimTexR",
        Name_RimExp = "_Rim_Exp",
        Name_RimAmp = "_Rim_Amp",
        Name_Diff_Power = "_Diff_Power",
        Name_Add_Color = "_Add_Color";
}

/// <summary>The same for figures with parts that glow.</summary>
public static class FShader_CharacterRimLight_Emissive
{
    public const string CONST_ShaderName = Shaders.RimLightEmissive;
    /// <summary>
    /// "_Spec_Amp" and "_Add_Color" are the same strings as in the plain shader's class, so either
    /// constant reaches the same property name.
    /// </summary>
    public const string Name_Spec_Emis_Tex = "_SpecR_EmissG",
        Name_SpecAmp = "_Spec_Amp",
        Name_EmisAmp = "_Emissive_Amp",
        Name_Add_Color = "_Add_Color";
}
