using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The main colour of a material, whose name differs from shader to shader.</summary>
public static class MainColors
{
    public const string Plain = "_Color",
        Tint = "_TintColor",
        Emissive = "_EmisColor";

    static readonly string[] names = [Plain, Tint, Emissive];

    /// <summary>The first of the names that the material has.</summary>
    public static string? NameIn(Material material)
    {
        foreach (var name in names)
            if (material.Has(name))
                return name;
        return null;
    }

    /// <summary>Under the first name that it has.</summary>
    public static void SetMainColor(this Material material, Color color)
    {
        if (NameIn(material) is { } name)
            material.SetColor(name, color);
    }

    /// <summary>Under every name that it has.</summary>
    public static void SetAllMainColors(this Material material, Color color)
    {
        foreach (var name in names)
            if (material.Has(name))
                material.SetColor(name, color);
    }

    public static void SetMainAlpha(this Material material, float alpha)
    {
        if (NameIn(material) is { } name)
            material.SetColor(name, material.GetColor(name).WithAlpha(alpha));
    }
}
