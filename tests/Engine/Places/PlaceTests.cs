/*
 * Builds a place from a small hand-made model and an XML sheet, copies it into the world and
 * checks its light, marks, walk lines, blocks and meshes. Model makes the objects as templates,
 * and its local Add gives each one a single triangle with its own shader, height and depth.
 * PlaceFile.Build joins model and sheet, and the copy made by World.Copy is what the test reads.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Kestrin.Engine.Tests;

public class PlaceTests : WorldTest
{
    static readonly XElement sheet = XElement.Parse(
        """
        <place name="yard" title="Yard" realm="Jin">
          <scene id="10011" time="Day" /><scene id="10211" time="Night" />
          <time name="Day" sun="#FFFBEF" shade="#A09BC6" rim="#FFE09E" haze="#C8E6B2" near="13" far="52" thick="0.8" sky="#8FCFD8" disc="#FFF4CF" discright="14" discup="11" lamp="#FFD27A" glow="0" />
          <time name="Night" sun="#7FA6CE" shade="#3C5086" rim="#BFD4FF" haze="#36687E" near="13" far="52" thick="0.8" sky="#182250" disc="#DDF6F0" discright="14" discup="11" lamp="#FFC07C" glow="1" />
          <walk p="-4 -2 4 -2; -4 10 4 10" />
          <block name="well" at="1 4" r="0.8" />
          <mark name="start" at="0 0 2" /><mark name="victory" at="0 0 44; -1.85 0 42.8" />
        </place>
        """
    );

    /// <summary>Ground, a tree that may hide a hero, and two low bushes.</summary>
    static SceneObject Model()
    {
        var root = SceneObject.Template("yard");
        Add("Land", Shaders.Ground, 0.1f, 0);
        Add("tree", Shaders.Lit, 6, 5);
        Add("bush", Shaders.Lit, 1, 5);
        Add("bush", Shaders.Lit, 1, 6);
        return root;

        // Each triangle is two units wide and stands at x = 3, so the tree rises from 0 to 6 but a
        // bush only from 0 to 1.
        void Add(string name, string shader, float height, float z)
        {
            var o = SceneObject.Template(name);
            o.SetParent(root, keepWorld: false);
            o.Transform.LocalPosition = new Vector3(3, 0, z);
            var mesh = new Mesh
            {
                Positions = [new(-1, 0, 0), new(0, height, 0), new(1, 0, 0)],
                Indices = [0, 1, 2],
                VertexCount = 3,
                IndexCount = 3,
            };
            mesh.Measure();
            var renderer = o.Add<MeshRenderer>();
            renderer.Meshes = [mesh];
            renderer.SharedMaterials = [new Material(shader)];
        }
    }

    [Fact]
    public void ASheetAndAModelBecomeAPlaceWithItsLight()
    {
        var place = World.Copy(PlaceFile.Build(Model(), sheet)).Get<Place>()!;
        Assert.Equal("Day", place.Time);
        Assert.Equal(0, Atmosphere.Current!.Glow);
        place.Time = "Night";
        // The sheet has no time called Noon, so this setting must leave Night and its glow of 1 in
        // force.
        place.Time = "Noon";
        Assert.Equal("Night", place.Time);
        Assert.Equal(1, Atmosphere.Current!.Glow);
        Assert.Equal(
            [new Vector3(0, 0, 44), new Vector3(-1.85f, 0, 42.8f)],
            place.Marks("victory").Select(mark => mark.Position)
        );
        Assert.Empty(place.Marks("none"));
        // The last four numbers of the walk, -4 10 4 10, are a line from x -4, z 10 to x 4, z 10,
        // and its end comes last.
        Assert.Equal(new Vector3(4, 0, 10), place.Walk[^1]);
        Assert.Equal(0.8f, place.Blocks[0].Radius);

        // The tree can fade by itself, the bushes are drawn in one piece.
        Assert.NotNull(place.Object.Child("tree")!.Get<BoxCollider>());
        Assert.Null(place.Object.Child("bush"));
        // Two bushes of one triangle each give 6 indices, and 6 / 3 = 2.
        Assert.Equal(2, place.Object.Child("Props 0")!.Get<MeshRenderer>()!.Meshes[0].IndexCount / 3);
    }
}
