/*
 * Checks what makes figures look finer: rounded meshes, the ink line around them and the measure
 * of spare time that decides whether finer pictures can be afforded. The mesh tests share a ball
 * built by Ball, whose exact radius gives lengths and distances to compare with. Normal gives the
 * facing of a triangle, both for hard edges and for telling front from back.
 */
using System.Numerics;

namespace Kestrin.Engine.Tests;

public class FigureLookTests
{
    const float Radius = 0.4f;

    /// <summary>A ball of 8 by 6 corners on one bone; with hard edges each triangle has vertices and a normal of its own.</summary>
    static Mesh Ball(bool hasHardEdges = false)
    {
        // Rings 0 and 6 are the poles, where all sides give the same point. Side 8 wraps to side
        // 0, so the seam closes on exactly equal positions.
        static Vector3 Point(int side, int ring) =>
            ring is 0 or 6
                ? Vector3.UnitY * (ring == 0 ? Radius : -Radius)
                : Vector3.Transform(Vector3.UnitZ * Radius, Angles.Turn(ring * 30 - 90, side % 8 * 45, 0));

        var triangles = new List<Vector3[]>();
        for (var ring = 0; ring < 6; ring++)
        for (var side = 0; side < 8; side++)
        {
            triangles.Add([Point(side, ring), Point(side, ring + 1), Point(side + 1, ring + 1)]);
            triangles.Add([Point(side, ring), Point(side + 1, ring + 1), Point(side + 1, ring)]);
        }
        // At the poles two corners coincide. Of 96 triangles these are 16, which leaves 80 with an
        // area.
        triangles.RemoveAll(corners => corners.Distinct().Count() < 3);
        var positions = triangles.SelectMany(corners => corners).ToArray();
        // Corners are not shared: each triangle owns three vertices in a row, so i / 3 finds the
        // triangle of a vertex.
        return new Mesh
        {
            Positions = positions,
            Normals = [.. positions.Select((at, i) => Vectors.Unit(hasHardEdges ? Normal(triangles[i / 3]) : at))],
            Outline = [.. positions.Select(at => new Vector4(Vectors.Unit(at), 1))],
            BoneIndices = new byte[positions.Length * 4],
            BoneWeights = [.. positions.SelectMany(_ => new float[] { 1, 0, 0, 0 })],
            Indices = [.. Enumerable.Range(0, positions.Length)],
            VertexCount = positions.Length,
            IndexCount = positions.Length,
        };
    }

    /// <summary>
    /// Its length is not 1; callers scale it or use only its sign.
    /// </summary>
    static Vector3 Normal(Vector3[] corners) => Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]);

    [Fact]
    public void RoundingPutsNewPointsOnTheCurveAndLeavesNoGap()
    {
        var ball = Ball();
        var round = Rounding.Of(ball);

        Assert.True(round.IndexCount > ball.IndexCount * 3);
        // The flat middle of an edge on the equator lies at about 0.92 of the radius, so points
        // that were not moved outwards would fail.
        Assert.All(round.Positions, at => Assert.InRange(at.Length(), Radius * 0.98f, Radius * 1.02f));
        // An edge without a neighbour has -1 here, which would be a gap.
        Assert.DoesNotContain(-1, new MeshEdges(round).Opposite);
        Assert.All(round.BoneWeights!.Chunk(4), weights => Assert.Equal(1, weights.Sum(), 0.001));
    }

    [Fact]
    public void RoundingLeavesFacetsThatAreMeant()
    {
        var gem = Ball(hasHardEdges: true);
        Assert.Equal(gem.IndexCount, Rounding.Of(gem).IndexCount);
    }

    [Theory]
    [InlineData(0.002f, 3)]
    [InlineData(0.02f, 1.5f)]
    public void TheInkLineClosesRoundAFigureOnItsOutside(float pixel, float width)
    {
        var ball = Ball();
        // So far away, compared with a radius of 0.4, that the outline is practically the ball's
        // widest circle.
        var eye = new Vector3(0, 0, -500);
        var isFront = ball.Positions.Chunk(3).Select(corners => Vector3.Dot(Normal(corners), corners[0] - eye) < 0).ToArray();
        var ink = new InkLine();

        ink.Trace(ball, new MeshEdges(ball), ball.Positions, isFront, new InkView(eye, pixel, width));

        // Only the first VertexCount entries belong to the strokes, four corners for each.
        var strokes = ink
            .Strokes.Positions.Take(ink.Strokes.VertexCount)
            .Select(at => new Vector2(at.X, at.Y))
            .Chunk(4)
            .ToArray();
        // Corners 1 and 2 form the outer side; their sum is longer when their middle is farther
        // from the centre.
        Assert.All(strokes, corners => Assert.True((corners[1] + corners[2]).Length() > (corners[0] + corners[3]).Length()));
        // The lengths are in pixels until multiplied. The outline is a polygon with corners every
        // 30 degrees, about 0.99 of the circle, so it stays just below 1.
        var length = ink.Strokes.Outline!.Take(ink.Strokes.VertexCount).Chunk(4).Sum(corners => corners[0].Z) * pixel;
        Assert.InRange(length / (MathF.Tau * Radius), 0.95f, 1);
    }

    /// <summary>
    /// A short slow stretch of 30 frames is forgiven, but 200 slow ones are not. Afterwards 18 is
    /// not quick enough even after 500 frames, while 200 frames at 10 bring the finer pictures
    /// back.
    /// </summary>
    [Theory]
    [InlineData(40, 30, 10, 0, true)] // a load
    [InlineData(30, 200, 10, 0, false)]
    [InlineData(30, 200, 18, 500, false)] // quick enough only without the finer picture
    [InlineData(30, 200, 10, 200, true)]
    public void FinerPicturesWaitForSpareTime(int first, int firstCount, int then, int thenCount, bool isThere)
    {
        var spare = new SpareTime();
        foreach (var taken in Enumerable.Repeat(first, firstCount).Concat(Enumerable.Repeat(then, thenCount)))
            spare.Note(taken);
        Assert.Equal(isThere, spare.IsThere);
    }
}
