/*
 * Pins down how UGameTableManager turns table text into rows: which oddities it accepts, which
 * lines end a load, how rows of a region replace default ones, and how files are fetched step by
 * step. Most tests use the small guild table, with two heading lines before the rows, and compare
 * its rows as pairs of id and value. Edited supplies the changed text, while Slow stands for a
 * source that needs time to fetch.
 */
namespace Kestrin.Data.Tests;

public class TableReadingTests
{
    const string Guild = "CSVTable/guild"; // id;regionKey;value

    [Fact]
    public void Reads_what_editors_leave_behind()
    {
        var tables = Edited.With(Guild, "1;default;10\r", " \t\r", "", "2;DEFAULT; 20", "3;;30", "-4;default;40", "5;KR;50");
        Assert.Equal([(1, 10), (2, 20), (-4, 40)], Rows(tables));
        // The row with id -4 is among the rows, yet the lookup by id does not give it.
        Assert.Null(tables.GetGuildTable(-4));
        Assert.Equal(0, tables.GetGuildTableValue(99));
    }

    [Theory]
    [InlineData("2;default;x")]
    [InlineData("2;default;")]
    [InlineData("2;default;3000000000")]
    [InlineData("2;default")]
    [InlineData("2")]
    [InlineData("1;default;3")]
    public void A_bad_line_ends_the_load_and_the_next_load_starts_anew(string bad)
    {
        // The bad line stands between two good ones, and guild_level is there to show whether the
        // load goes on to another table. 3000000000 is above the largest int, 2147483647, and the
        // last case repeats id 1.
        var source = new Edited
        {
            [Guild] = $"\n\n1;default;10\n{bad}\n3;default;30",
            ["CSVTable/guild_level"] = "\n\n1;default;1;2;3",
        };
        var tables = new UGameTableManager(source);
        Assert.False(tables.LoadFullCSV());
        // Rows before the bad line stay, while row 3 and the guild_level table are not loaded.
        Assert.Equal([(1, 10)], Rows(tables));
        Assert.Empty(tables.GetGuildLevelTableList());

        // The same manager loads again. Id 1 would count as a duplicate if rows of the failed load
        // were still there.
        source[Guild] = "\n\n1;default;11";
        Assert.True(tables.LoadFullCSV());
        Assert.Equal([(1, 11)], Rows(tables));
        Assert.Single(tables.GetGuildLevelTableList());
    }

    [Fact]
    public void A_line_with_too_many_fields_cuts_the_table_short()
    {
        // The closing semicolon makes a fourth field. Unlike a line with too few fields this does
        // not fail the load, but neither this row nor the one after it is kept.
        var tables = Edited.With(Guild, "1;default;10", "2;default;20;", "3;default;30");
        Assert.True(tables.bLoadDefaultCompleted);
        Assert.Equal([(1, 10)], Rows(tables));
    }

    [Fact]
    public void A_regions_rows_replace_others_in_their_place()
    {
        var tables = Edited.With(Guild, "1;default;10", "2;default;20", "4;KR;40", "1;kr;11", "2;jp;22");
        Assert.Equal([(1, 10), (2, 20)], Rows(tables));
        tables.UpdateRegionData("");
        Assert.Equal([(1, 10), (2, 20)], Rows(tables));
        // Region names match in any case: the kr row takes the place of row 1, row 4 joins at the
        // end, and the jp row stays out.
        tables.UpdateRegionData("KR");
        Assert.Equal([(1, 11), (2, 20), (4, 40)], Rows(tables));
    }

    [Fact]
    public void An_empty_group_of_columns_may_hold_anything()
    {
        // After four leading fields come groups of seven, each starting with its operator_type. A
        // type of 0 skips the group, so the x in the place of a numeric icon_id does no harm; only
        // the middle group gives a guide.
        var tables = Edited.With("CSVTable/get_operator", "1;default;5;0;0;x;;x;x;x;?;1;2;3;4;Scene;Detail;6;0;;;;;;");
        var guide = Assert.Single(tables.GetOperatorTable(5)!.operatorGuides);
        Assert.Equal(
            (1, 2, "Detail", 6),
            (guide.operator_type, guide.icon_id, guide.operator_short_cut_detail, guide.operator_number)
        );
    }

    [Fact]
    public void Fetches_each_file_before_it_loads()
    {
        var fetched = new List<string>();
        var tables = new UGameTableManager(new Slow(fetched)) { Language = "Korean" };
        var steps = tables.LoadTableToAssetBundle();
        // The flag may turn true only when the last step is done, or callers could read
        // half-loaded tables.
        while (steps.MoveNext())
            Assert.False(tables.bLoadDefaultCompleted);
        Assert.True(tables.bLoadDefaultCompleted);
        Assert.Equal(158, fetched.Distinct().Count());
        Assert.Equal("CSVTable_Localize/korean/game_string_korean", fetched[0]);
    }

    sealed class Slow(List<string> fetched) : ITableSource
    {
        public string Read(string path) => "\n";

        public System.Collections.IEnumerator? Fetch(string path)
        {
            fetched.Add(path);
            // One null element makes one step of waiting for each file. The path is noted on the
            // call itself, before that step.
            return new object[1].GetEnumerator();
        }
    }

    static IEnumerable<(int, int)> Rows(UGameTableManager tables) =>
        tables.All.OfType<CSVDataTable<UTable_Guild>>().Single().Rows.Select(row => (row.id, row.value));
}
