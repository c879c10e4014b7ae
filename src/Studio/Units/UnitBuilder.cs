using Kestrin.Data;
using Kestrin.Studio.AnimSets;
using Kestrin.Studio.Pictures;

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
            var light = figure.BringsLight ? """<UActorMaterialOption enable_FixOriginalColors="true" />""" : "";
            var text = FormattableString.Invariant(
                $"""
                <template>
                  <use template="figures/{figure.Figure}" layer="Actor">
                    <UGameUnitPackage navRadius="{figure.Room}" navHeight="{figure.Height}" />
                    <CapsuleCollider radius="{figure.Radius}" height="{figure.Height}" center="0 {figure.Height
                    / 2} 0" isTrigger="true" />
                    <UAnimComponent rootMotionMeta="{set}_Root" />{light}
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
        yield return Heights([.. tables.Figures.Select(row => (row.Key, row.Value.Figure))]);
    }

    /// <summary>
    /// How many metres the picture of each figure is high. It shows the figure as large as it fits, so that a long spear leaves its
    /// bearer small; heroes who stand side by side are brought to one scale by this.
    /// </summary>
    static BuildStep Heights((int Visual, string Figure)[] figures)
    {
        const string output = "textures/figures/heights";
        return new(
            output,
            [],
            [output + ".txt"],
            folders =>
                File.WriteAllLines(
                    folders.Out(output + ".txt"),
                    figures
                        .AsParallel()
                        .AsOrdered()
                        .Select(row => FormattableString.Invariant($"unit_{row.Visual} {MetresHigh(folders, row.Figure):0.00}"))
                )
        )
        {
            Key = string.Join(' ', figures),
            Needs = [.. figures.Select(row => Model(row.Figure)).Distinct()],
        };
    }

    static string Model(string figure) => $"figures/{figure}.glb";

    /// <summary>The pictures are three wide and four high.</summary>
    static float MetresHigh(StepFolders folders, string figure) =>
        4 / FigureView.Whole(new PosedFigure(Path.Combine(folders.Output, Model(figure)), "Idle", 0), 3, 4).PixelsPerMetre;
}
