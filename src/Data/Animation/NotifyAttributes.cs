namespace Kestrin.Data;

/// <summary>In text the value stands in a child element of this name, under the last letter of the field: x, y, z, r, g, b, a.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InElementAttribute(string element) : Attribute
{
    public string Element => element;
}

/// <summary>What the field is called in text, where that differs.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TextNameAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>In text the number is written as a member of this enumeration.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NamedAttribute(Type type) : Attribute
{
    public Type Type => type;
}

/// <summary>Names an asset, which is loaded before the set is used. In text paths are called as the field without "Name".</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AssetAttribute(UGameDefine.EPreLoadType type) : Attribute
{
    public UGameDefine.EPreLoadType Type => type;
}
