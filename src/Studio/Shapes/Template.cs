namespace Kestrin.Studio;

/// <summary>What the texts of figures and props have in common: shared parts with open places, and things set side by side.</summary>
static class Template
{
    /// <summary>
    /// Copies the elements of a shared part into a group and fills in its <c>$names</c>; the part's own attributes are the
    /// defaults of those that its user leaves out.
    /// </summary>
    public static XElement Fill(XElement part, XElement use)
    {
        var values = part.Attributes()
            .Concat(use.Attributes())
            .GroupBy(a => a.Name.LocalName, a => a.Value)
            .OrderByDescending(group => group.Key.Length)
            .Select(group => ($"${group.Key}", group.Last()))
            .ToArray();
        var copy = new XElement("group", part.Elements());
        foreach (var attribute in copy.Descendants().Attributes().Where(a => a.Value.Contains('$')))
        foreach (var (name, value) in values)
            attribute.Value = attribute.Value.Replace(name, value);
        return copy;
    }

    /// <summary>
    /// The places of an element within its parent: one, or as many as <c>repeat</c> says, each moved on by <c>step</c>,
    /// <c>turn</c> and <c>shrink</c>.
    /// </summary>
    public static IEnumerable<Matrix4x4> Places(XElement element)
    {
        int count = element.Whole("repeat", 1);
        float first = element.Flag("center") ? -(count - 1) / 2f : 0;
        for (int i = 0; i < count; i++)
            yield return Matrix4x4.CreateScale(element.Vector("scale", Vector3.One))
                * Matrix4x4.CreateFromQuaternion(Angles.Turn(element.Vector("rot")))
                * Matrix4x4.CreateTranslation(element.Vector("at"))
                * Matrix4x4.CreateScale(MathF.Pow(element.Number("shrink", 1), i))
                * Matrix4x4.CreateFromQuaternion(Angles.Turn(element.Vector("turn") * (first + i)))
                * Matrix4x4.CreateTranslation(element.Vector("step") * (first + i));
    }

    /// <summary>An element marked <c>mirror</c> without the mark, to be built once on each side; null for any other.</summary>
    public static XElement? Half(XElement element)
    {
        if (!element.Flag("mirror"))
            return null;
        var half = new XElement(element);
        half.SetAttributeValue("mirror", null);
        return half;
    }
}
