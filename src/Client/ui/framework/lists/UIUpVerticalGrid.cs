using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>A grid whose lines pile up: the newest line of a chat stands above the others.</summary>
public sealed class UIUpVerticalGrid : Grid
{
    protected override Vector3 Cell(int column, int row) => new(CellWidth * column, CellHeight * row, 0);
}
