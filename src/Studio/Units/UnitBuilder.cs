using Kestrin.Data;
using Kestrin.Studio.AnimSets;

namespace Kestrin.Studio.Units;

/// <summary>
/// The templates that the game copies for every hero and monster: a figure with its room on the ground, its body for blows and
/// the player of its actions.
/// </summary>
public sealed class UnitBuilder : IBuilder
{
    public string Kind => "units";
    public IReadOnlyList<string> Sources => ["Units"];

    public IEnumerable<BuildStep> Steps(ContentFolder content)
    {
        if (!content.Has(SetTables.FigureFile))
            yield break;
        var tables = new SetTables(content);
        foreach (var visual in tables.RowsOf<UTable_UnitVisual>().DistinctBy(row => row.unit_prefeb))
        {
            var figure = tables.Figures[visual.id];
            var set = tables.Rows.GetAnimSetBinaryNameTable(visual.id)!.character_anim;
            var text = FormattableString.Invariant(
                $"""
                <template>
                  <use template="figures/{figure.Figure}" layer="Actor">
                    <UGameUnitPackage navRadius="{figure.Room}" navHeight="{figure.Height}" />
                    <CapsuleCollider radius="{figure.Radius}" height="{figure.Height}" center="0 {figure.Height
                    / 2} 0" isTrigger="true" />
                    <UAnimComponent rootMotionMeta="{set}_Root" />
                  </use>
                </template>
                """
            );
            var output = visual.unit_prefeb + ".xml";
            yield return new(visual.unit_prefeb, [], [output], folders => File.WriteAllText(folders.Out(output), text))
            {
                Key = text,
            };
        }
    }
}
