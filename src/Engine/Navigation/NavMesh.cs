using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Walkable ground: a strip of quads, or whatever of the ground's triangles is level enough.</summary>
[Order(HookOrder.Ground)]
public sealed class NavMesh : Component
{
    /// <summary>Points on the left and the right edge in turns, from one end to the other.</summary>
    public Vector3[] Strip = [];

    /// <summary>Things that stand in the way for good.</summary>
    public PlaceBlock[] Blocks = [];

    /// <summary>Ground to bake, and the steepest part of it that can be walked, in degrees.</summary>
    public MeshCollider[] Ground = [];
    public float MaxSlope = 45;

    /// <summary>From 0 to 31. Agents keep to the areas of their mask.</summary>
    public int Area;

    int version;

    /// <summary>Registers before all others, so that components created with it can already search for paths.</summary>
    public override void OnCreated() => Navigation.Attend(this, true);

    public override void OnDestroyed() => Navigation.Attend(this, false);

    internal override void Attend(bool present) => Navigation.Change();

    internal void Watch()
    {
        if (version == Transform.Version)
            return;
        version = Transform.Version;
        Navigation.Change();
    }

    internal IEnumerable<Tile> Tiles()
    {
        version = Transform.Version;
        var tiles = new List<Tile>();
        for (var i = 0; i + 3 < Strip.Length; i += 2)
            tiles.AddRange(Tile.Quad(At(i), At(i + 1), At(i + 3), At(i + 2), Area));
        foreach (var ground in Ground)
            if (ground.Lives() && ground.Mesh.Lives())
                tiles.AddRange(Bake(ground));
        foreach (var block in Blocks)
        {
            var at = Transform.ToWorld(block.At);
            var turn = Transform.Rotation * Angles.Turn(new(0, block.Yaw, 0));
            tiles = Navigation.Cut(
                tiles,
                block.Radius > 0 ? NavObstacle.Round(at, block.Radius) : NavObstacle.Square(at, block.Size / 2, turn)
            );
        }
        return tiles;

        Vector3 At(int i) => Transform.ToWorld(Strip[i]);
    }

    IEnumerable<Tile> Bake(MeshCollider ground)
    {
        var mesh = ground.Mesh!;
        var level = MathF.Cos(MaxSlope / Angles.ToDegrees);
        for (var i = 0; i + 2 < mesh.IndexCount; i += 3)
        {
            var (a, b, c) = (Corner(i), Corner(i + 1), Corner(i + 2));
            // Which side is the front does not matter: nobody walks below the ground.
            if (MathF.Abs(Vectors.Unit(Vector3.Cross(b - a, c - a)).Y) >= level && Tile.Triangle(a, b, c, Area) is { } tile)
                yield return tile;
        }

        Vector3 Corner(int i) => ground.Transform.ToWorld(ground.Center + mesh.Positions[mesh.Indices[i]]);
    }
}
