using Kestrin.Studio.Tables;

namespace Kestrin.Studio.Tests.Tables;

public class TableBuilderTests
{
    [Fact]
    public void Texts_become_a_table_for_each_language_and_missing_tables_are_named()
    {
        using var content = new ContentFixture();
        content.Write("texts/game_string.csv", "id;English;Korean;used in\nint;text;text;text\n1;OK;확인;button\n");
        var result = content.Build(new TableBuilder());
        // The row keeps just the id and the Korean cell, and it is written even though the same
        // build reports mistakes.
        Assert.Equal("1;확인", File.ReadLines(content.Out("CSVTable_Localize/korean/game_string_korean.csv")).Last());
        Assert.Contains(result.Mistakes, mistake => mistake.File == "tables/CSVTable/unit.csv");
        Assert.Contains("texts/game_string.csv: id 2 is missing", content.Check(new TableBuilder()));
    }

    [Fact]
    public void A_text_with_only_a_key_joins_the_table_and_a_key_is_given_once()
    {
        using var content = new ContentFixture();
        content.Write("texts/game_string.csv", "id;key;English;Korean\nint;text;text;text\n1;Confirm;OK;확인\n");
        content.Write("texts/keyed_string.csv", "key;English;Korean\ntext;text;text\nAhoy;Ahoy!;어이!\nConfirm;Yes;네\n");
        content.Build(new TableBuilder());
        var korean = File.ReadLines(content.Out("CSVTable_Localize/korean/game_string_korean.csv"));
        Assert.Contains($"{Data.TextKey.IdOf("Ahoy")};어이!", korean);
        Assert.Contains(
            "texts/keyed_string.csv:4: the key Confirm stands in texts/game_string.csv:3 already",
            content.Check(new TableBuilder())
        );
    }

    [Fact]
    public void A_text_that_a_semicolon_cuts_in_two_is_named()
    {
        using var content = new ContentFixture();
        // Row 1 splits into five cells under a header of four. Row 2 ends in an empty Korean cell
        // but still has four, and Single fails if it is reported too.
        content.Write(
            "texts/game_string.csv",
            "id;key;English;Korean\nint;text;text;text\n1;;Wait; it works.;기다려요.\n2;;Ready.;\n"
        );
        Assert.Equal(
            "texts/game_string.csv:3: has more cells than the header: a text can't hold a semicolon",
            Assert.Single(content.Check(new TableBuilder()), mistake => mistake.Contains("semicolon"))
        );
    }

    [Fact]
    public void A_buff_that_the_battle_does_not_know_is_named()
    {
        using var content = new ContentFixture();
        content.Write("texts/game_string.csv", "id;English\nint;text\n1;OK\n");
        // Damage, Stun and None must pass; StealStat in the second row is the one ability to be
        // named, with its line and column.
        content.Write(
            "tables/CSVTable/active_skill_ability.csv",
            "id;ability1;ability2\nint;enum;enum\n1;Damage;Stun\n2;None;StealStat\n"
        );
        Assert.StartsWith(
            "tables/CSVTable/active_skill_ability.csv:4: ability2",
            Assert.Single(content.Check(new TableBuilder()), mistake => mistake.Contains("would do nothing"))
        );
    }

    [Fact]
    public void The_games_own_tables_hold_no_mistake() =>
        Assert.Empty(ContentPipeline.Check([new TableBuilder()], ContentFixture.Real));

    [Fact]
    public void Files_that_nobody_builds_are_named_with_their_place()
    {
        using var content = new ContentFixture();
        content.Write("texts/game_string.csv", "id;English\nint;text\n1;OK\n");
        content.Write("fx/effects.xml", "<effects><effect name=\"warm\" like=\"rise\" /></effects>");
        content.Write("tables/CSVTable/buff_visual.csv", "id;start_effect_prefeb\nint;text\n1;fx/warm\n2;fx/worm\n");
        Assert.Equal(
            "tables/CSVTable/buff_visual.csv:4: start_effect_prefeb There is no 'fx/worm'.",
            Assert.Single(content.Check(new TableBuilder()), mistake => mistake.Contains("There is no"))
        );
    }
}
