using System.Xml.Linq;
using Kestrin.Engine;

namespace Kestrin.Studio.Pictures;

/// <summary>A drawn part that pictures, atlases and screens are made of: an icon or a piece of the kit.</summary>
/// <param name="Shape">The group that draws it; ids in it begin with the piece's name.</param>
/// <param name="Helpers">Shapes beside it in the same file that it refers to.</param>
public sealed record Piece(
    string Name,
    float Width,
    float Height,
    SpriteBorder Border,
    XElement Shape,
    IReadOnlyList<XElement> Helpers,
    string File,
    int Line
);
