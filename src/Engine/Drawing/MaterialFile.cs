/*
 * Builds a Material from one XML element, checking the shader's name against Shaders and then
 * choosing each property's type by the attribute's name alone, not by what the shader declares.
 */
using System.Globalization;
using System.Xml.Linq;

namespace Kestrin.Engine;

/// <summary>
/// Reads authored materials: <c>&lt;material shader="Unlit/Blended" queue="3000" _TintColor="FFCC66" _MainTex="textures/ring" /&gt;</c>.
/// Attributes with an underscore are properties: numbers, colours, or paths of pictures.
/// </summary>
public static class MaterialFile
{
    public static Material? Read(XElement text)
    {
        // Null only says that this is another kind of element; an unknown shader or a missing
        // picture throws instead.
        if (text.Name != "material")
            return null;
        var material = new Material((string?)text.Attribute("shader") ?? Shaders.Unlit);
        if (!Shaders.Exists(material.Shader))
            throw new FormatException($"there is no shader '{material.Shader}'");
        // Without this attribute the queue stays unset and follows the shader, such as 3000 for
        // "Unlit/Blended".
        if ((int?)text.Attribute("queue") is { } queue)
            material.Queue = queue;
        foreach (var property in text.Attributes().Where(property => property.Name.LocalName.StartsWith('_')))
        {
            var name = property.Name.LocalName;
            var value = property.Value;
            // "Tex" may stand anywhere, as "_SpecTexG" and "_RimTexR" end in another letter; names
            // that match neither test, such as "_Rim_Exp", must hold a number with a decimal
            // point, whatever the system's language.
            if (name.Contains("Tex"))
                material.SetPicture(
                    name,
                    Resources.Load<Picture>(value) ?? throw new FormatException($"there is no picture '{value}'")
                );
            else if (name.EndsWith("Color", StringComparison.Ordinal))
                material.SetColor(name, Color.Hex(value));
            else
                material.SetFloat(name, float.Parse(value, CultureInfo.InvariantCulture));
        }
        return material;
    }
}
