namespace Kestrin.Data.Tests;

public class TableCheckTests
{
    [Theory]
    [InlineData("CSVTable/item", "type", "x", "whole number")]
    [InlineData("CSVTable/item", "regionKey", "", "left out")]
    [InlineData("CSVTable/item", "note_ui_string", "1;1", "more fields")]
    [InlineData("CSVTable/monster_drop", "type", "hp_up", "EDropItemEfficacyType")]
    [InlineData("CSVTable/item", "icon_id", "99999999", "resource_game_image")]
    [InlineData("CSVTable/orb", "in_icon_id", "70800001", "not a Sprite")]
    [InlineData("CSVTable/achieve", "operator_short_cut", "Scene_Nowhere", "ESceneModeType")]
    [InlineData("CSVTable/item", "ui_string", "99999999", "game_string_english")]
    [InlineData("CSVTable/unit", "pair", "1/99999999", "unit_category_ID")]
    [InlineData("CSVTable/unit", "battle_type", "7", "EUnitBattleStyleType")]
    [InlineData("CSVTable/stage_reward", "reward_id", "99999999", "CSVTable/")]
    [InlineData("CSVTable/get_operator", "icon_id", "99999999", "resource_game_image")]
    [InlineData("CSVTable/unit_visual", "fx_scale", "1/2", "x/y/z")]
    [InlineData("CSVTable/goods_limit", "goods_id", "1", "ePackageCate")]
    [InlineData("CSVTable/monster", "passive_skill_id", "99999999", "passive_skill")]
    public void Finds_a_bad_value_where_it_stands(string file, string column, string value, string reason)
    {
        var mistakes = TableCheck.Run(Plant(file, 3, Content.Line(file, (column, value))), "english");
        Assert.Contains(
            mistakes,
            mistake => mistake.File == file && mistake.Line == 3 && mistake.Column == column && mistake.Reason.Contains(reason)
        );
    }

    [Fact]
    public void Finds_missing_rows_and_files()
    {
        var mistakes = TableCheck.Run(Plant("CSVTable/account", 5, ""), "english");
        Assert.Contains(new TableMistake("CSVTable/account", 0, "id", "3 is missing"), mistakes);
        Assert.Contains(TableCheck.Run(Content.Source, "french"), mistake => mistake.Reason == "There are no texts in french.");
    }

    [Fact]
    public void Finds_columns_in_another_order_than_the_fields()
    {
        const string file = "CSVTable/remote_stat";
        var header = Content.Source.Read(file).Split('\n')[0];
        var swapped = header.Replace("growth_attack;growth_armor", "growth_armor;growth_attack");
        var mistakes = TableCheck.Run(Plant(file, 1, swapped), "english");
        // Compares the whole list, so the swap must give exactly these two mistakes, in the order
        // in which the columns now stand.
        Assert.Equal([(1, "growth_armor"), (1, "growth_attack")], mistakes.Select(mistake => (mistake.Line, mistake.Column)));
    }

    [Theory]
    [InlineData(8001, "CSVTable/pvp")]
    [InlineData(8101, "CSVTable/pvp_rank")]
    public void Finds_a_season_that_pays_two_rewards(int group, string file)
    {
        const string Rewards = "CSVTable/reward_group";
        var mistakes = TableCheck.Run(Plant(Rewards, 3, Content.Line(Rewards, ("group_id", $"{group}"))), "english");
        Assert.Contains(mistakes, mistake => mistake.File == file && mistake.Reason.Contains($"{group} has 2"));
    }

    static Edited Plant(string file, int line, string text)
    {
        // The line number counts from 1, the array from 0.
        var lines = Content.Source.Read(file).Split('\n');
        lines[line - 1] = text;
        return new Edited(Content.Source) { [file] = string.Join('\n', lines) };
    }
}
