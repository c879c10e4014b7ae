/*
 * Checks how table rows fill the widgets that show them, and whether heroes are hidden and scene
 * layers exist. The real tables are loaded from the checkout, so the tests also depend on the
 * content having an orb for each slot they ask for. The constructor makes fresh sprites, a texture
 * and a label, which the tests hand to a row before reading back what it set.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public class RowWidgetsTests : WorldTest
{
    static readonly UGameTableManager tables = new(new TableFolder(Checkout.Path("content/tables")));

    readonly Sprite sprite,
        frame;
    readonly TextureWidget texture;
    readonly Label label;

    public RowWidgetsTests()
    {
        Assert.True(tables.LoadFullCSV());
        sprite = Make<Sprite>();
        frame = Make<Sprite>();
        texture = Make<TextureWidget>();
        label = Make<Label>();
    }

    static T Make<T>()
        where T : Component, new() => new SceneObject().Add<T>();

    [Theory]
    [InlineData(1, 0)]
    [InlineData(4, 90)]
    [InlineData(6, 180)]
    [InlineData(7, 90)]
    [InlineData(8, 0)]
    public void An_orbs_frame_turns_with_its_slot(int slot, int angle)
    {
        // The picture has to lie one above its frame, so a frame at depth 5 puts it at 6. The
        // frame turns while the picture stays upright.
        frame.Depth = 5;
        tables.GetOrbAllList().First(orb => orb.slot == slot).SetOrbAndEmblemImg(sprite, frame);
        Assert.Equal(angle, frame.Transform.LocalAngles.Z, 0.01);
        Assert.Equal(0, sprite.Transform.LocalAngles.Z, 0.01);
        Assert.Equal(6, sprite.Depth);
        Assert.NotEqual("", sprite.SpriteName);
    }

    /// <summary>
    /// Type 1 shows the icon, type 2 the portrait and type 3 neither, but the count is written in
    /// all three cases.
    /// </summary>
    [Theory]
    [InlineData(1, 1, true, false)]
    [InlineData(2, 701, false, true)]
    [InlineData(3, 1, false, false)]
    public void A_reward_shows_the_widget_for_its_kind(int type, int id, bool icon, bool portrait)
    {
        var reward = new UTable_UnitCollectReward
        {
            Tables = tables,
            unit_collect_reward_type = type,
            unit_collect_reward_id = id,
            unit_collect_reward_count = 12500,
        };
        reward.UpdateRewardIcon(sprite, texture);
        reward.UpdateRewardCount(label);
        Assert.Equal((icon, portrait, "x12,500"), (sprite.Object.ActiveSelf, texture.Object.ActiveSelf, label.Text));
    }

    [Fact]
    public void A_hero_is_hidden_by_the_book_or_by_the_server()
    {
        // Just the value 1 hides a hero; 2 does not.
        Assert.Equal(
            [false, true, false],
            new[] { 0, 1, 2 }.Select(hide => new UTable_UnitBook { id = 701, unit_hide = hide }.IsHideUnit())
        );
        // This row has no hide value of its own, so the list of locked heroes alone must be enough
        // to hide it.
        ULocalPlayer.Instance.lockUnitTableData.Add(701);
        Assert.True(new UTable_UnitBook { id = 701 }.IsHideUnit());
    }

    [Fact]
    public void Scene_layers_exist_under_the_names_that_code_uses()
    {
        var layers = typeof(UGameStatices).GetFields().Where(field => field.Name.StartsWith("CONST_LAYER_"));
        // The names are gathered by reflection, so a new CONST_LAYER_ field is covered without a
        // change here. A negative number means that there is no layer of that name.
        Assert.DoesNotContain(layers, layer => Layers.Named((string)layer.GetValue(null)!) < 0);
    }
}
