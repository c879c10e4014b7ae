using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>A grid whose lines pile up: the newest line of a chat stands above the others.</summary>
public sealed class UIUpVerticalGrid : Grid
{
    /// <summary>The chat has stacked its lines by then; even cells would push the newest one half out of sight.</summary>
    public override void OnStarted() { }

    protected override Vector3 Cell(int column, int row) => new(CellWidth * column, CellHeight * row, 0);
}
