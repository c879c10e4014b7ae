/*
 * Tests rules that table rows work out for themselves: the next stage, chains of scenes, buff
 * codes, descriptions, rival teams and assets. Where the numbers matter, a test builds small
 * tables with Edited.With or sets the fields of a row by hand. Where real content matters, it
 * takes rows from Content.Tables. Rows look up others through their Tables, so a row made by hand
 * needs that set if its method reads other tables.
 */
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data.Tests;

/// <summary>Rules that rows hold, on small tables or on the game's own.</summary>
public class RowTests
{
    // Two themes of the stages 11, 12, 13 and 21, 22; the first ends at its third slot although a fourth is filled.
    static readonly UTable_ThemaGroup theme = Edited
        .With(
            "CSVTable/thema_group",
            "5;default;11;0;0;3;0;0;0;11;12;13;14;0;0;0;0;0;0;0;0;0;0;0",
            "6;default;12;0;0;2;0;0;0;21;22;0;0;0;0;0;0;0;0;0;0;0;0;0"
        )
        .GetThemaGroupTable(5)!;

    /// <summary>
    /// Stage 5 is in no theme and gives -1 twice. After 13, the last open slot, GetNextStageID goes
    /// on to 21 in the next theme, while GetThisGroupNextStage gives 14 from the filled fourth
    /// slot. The last number is how many stages may be entered from here: 12 is the second slot and
    /// gives 2, while stages from 13 on differ only as listed.
    /// </summary>
    [Theory]
    [InlineData(5, -1, -1, 1)]
    [InlineData(11, 12, 12, 2)]
    [InlineData(12, 13, 13, 3)]
    [InlineData(13, 21, 14, 0)]
    [InlineData(21, 22, 0, 0)]
    [InlineData(22, 0, 0, 0)]
    public void A_theme_knows_the_next_stage(int stage, int next, int nextHere, int open) =>
        Assert.Equal(
            (next, nextHere, open),
            (theme.GetNextStageID(stage), theme.GetThisGroupNextStage(stage), theme.GetAbleEnterStageCount(stage))
        );

    [Fact]
    public void A_theme_tells_versus_leagues_from_raids()
    {
        // The third column holds the type: 11 gives NONE here and 12 gives RAIDBOSS.
        Assert.Equal(UTable_ThemaGroup.EStageType.NONE, theme.GetStageType());
        Assert.Equal(UTable_ThemaGroup.EStageType.RAIDBOSS, theme.Tables.GetThemaGroupTable(6)!.GetStageType());
    }

    [Fact]
    public void A_chain_of_scenes_ends_even_when_it_leads_back()
    {
        const string file = "CSVTable/stage_scene";
        // Scene i + 1 leads to next[i]: 1, 2 and 3 form a ring, 4 leads into it, 5 leads to itself
        // and 6 ends.
        var next = new[] { 2, 3, 1, 2, 5, 0 };
        var tables = Edited.With(file, [.. next.Select((next, i) => Content.Line(file, ("id", i + 1), ("next_scene", next)))]);
        // From 4 the way is 2, 3, 1 and then 2 again, which was already seen, so the chain stops
        // there.
        Assert.Equal([4, 2, 3, 1], UTable_StageScene.GetLinkSceneIDs(4, tables));
        // A scene that is its own successor gives an empty chain, not a chain of one.
        Assert.Equal([], UTable_StageScene.GetLinkSceneIDs(5, tables));
        Assert.Equal([6], UTable_StageScene.GetLinkSceneIDs(6, tables));
        Assert.Equal([], UTable_StageScene.GetLinkSceneIDs(0, tables));
    }

    /// <summary>
    /// Codes are split at the slash, and unknown ones such as abc or 10 are skipped. One code may
    /// stand for many buffs: 905 brings four that overlap, and 401 then adds a second Burn, so
    /// repeats are kept in that list.
    /// </summary>
    [Theory]
    [InlineData("301/401", "AtkDown", "Burn")]
    [InlineData("905/401", "", "Burn,Poison,Bleed,Shock,Burn")]
    [InlineData("abc/10/311", "SpeedUp", "")]
    [InlineData("203/312/315/319/320", "Shield_DmgReflection,Silence,BanHeal,WeakPoint", "LagDebuff")]
    [InlineData("901", "AtkUp,DefUp,FinalDmgUp,TakenDmgDown,HPMaxPer,CritUp,CritDmgUp,AccuUp,ResUp,SpeedUp,CoolAcc", "LagBuff")]
    [InlineData("0", "", "")]
    public void Codes_name_buffs(string codes, string once, string overlap)
    {
        var onceTypes = new List<EOnceApplyType>();
        var overlapTypes = new List<EOverlapApplyType>();
        UTable_PassiveSkillAbility.SetDebuffList(codes, onceTypes, overlapTypes);
        Assert.Equal((once, overlap), (string.Join(',', onceTypes), string.Join(',', overlapTypes)));
    }

    /// <summary>
    /// Halves go to the even neighbour: 2.5 becomes 2, 3.5 becomes 4 and 1212.25 becomes 1,212.2.
    /// Ability 16 has no text at all.
    /// </summary>
    [Theory]
    [InlineData(2, 2.5f, "2")]
    [InlineData(1, 3.5f, "4")]
    [InlineData(5, 1212.25f, "1,212.2%")]
    [InlineData(16, 1, "")]
    public void Orbs_show_points_and_percent(int ability, float value, string text) =>
        Assert.Equal(text, new UTable_OrbAbilityTable { ability = ability }.GetValueString(value));

    [Fact]
    public void A_skill_marks_what_another_level_changes()
    {
        var levels = Content.Tables.All.OfType<CSVDataTable<UTable_RemoteSkillLevel>>().Single();
        var first = levels.GetData(70111)!;
        var second = levels.GetData(70112)!;
        Assert.Contains(first.ability1_note, first.GetSkillDec());
        // A brace left over would mean that a placeholder wasn't filled.
        Assert.DoesNotContain('{', first.GetSkillDec());
        Assert.Contains($"[fcd254]{second.ability1_note}[-]", second.GetSkillDescWithDifferentColor(first, "[fcd254]"));
        // Compared with itself a level changes nothing, so no colour marks may appear.
        Assert.Equal(first.GetSkillDec(), first.GetSkillDescWithDifferentColor(first, "[fcd254]"));
    }

    /// <summary>
    /// Times are in milliseconds: 90500 is 1 min 30 s with the half second dropped, and a full hour
    /// shows 0 minutes because only the part within the hour is used. A rank without a name, such
    /// as 9, shows its number.
    /// </summary>
    [Theory]
    [InlineData(STAGE_CLEAR_TYPE.LimitTime, 90500, "1|30")]
    [InlineData(STAGE_CLEAR_TYPE.LimitTime, 3600000, "0|0")]
    [InlineData(STAGE_CLEAR_TYPE.BreakTimeRank, 5, "SS|")]
    [InlineData(STAGE_CLEAR_TYPE.BreakTimeRank, 9, "9|")]
    [InlineData(STAGE_CLEAR_TYPE.HeroGrade, 4, "4|")]
    [InlineData(STAGE_CLEAR_TYPE.Clear, 4, "|")]
    public void A_star_says_what_it_asks_for(STAGE_CLEAR_TYPE type, int value, string text)
    {
        // Covers the ids 80251 to 80289 with one pattern, so the result shows the two arguments
        // whichever text the type picks.
        var texts = Enumerable.Range(80251, 39).Select(id => $"{id};{{0}}|{{1}}");
        var tables = Edited.With("CSVTable_Localize/english/game_string_english", [.. texts]);
        var stage = new UTable_StageEnter
        {
            Tables = tables,
            clear2_type = (int)type,
            clear2_value = value,
        };
        Assert.Equal(text, stage.GetStageClearTypeDesc(STAGE_CLEAR_TYPE_ORDER.Second));
        // The order 3 belongs to none of the stars, and the answer is an empty text.
        Assert.Equal("", stage.GetStageClearTypeDesc((STAGE_CLEAR_TYPE_ORDER)3));
    }

    [Fact]
    public void A_wave_without_a_scene_gives_none()
    {
        var wave = new UTable_GoAndStopMap
        {
            stage_scene_prob_1 = 100,
            stage_scene_id_2 = 7,
            stage_scene_prob_2 = 1,
        };
        // At 100 the first slot is taken although it has no scene id, so the result is 0.
        Assert.Equal(0, wave.GetRandomStageSceneId());
        wave.stage_scene_prob_1 = 50;
        // Below 100 the slot without a scene must not win, so 7 is expected whatever the draw.
        Assert.Equal(7, wave.GetRandomStageSceneId());
    }

    [Fact]
    public void A_rival_is_a_team_like_any_other()
    {
        var rival = Content.Tables.GetPVPBotTableList().First(bot => bot.bot_ultimate != 0);
        var heroes = rival.GetUnitInfoList();
        var team = rival.GetTeamInfoList(eTeamType.PVP);
        // Both lists must name the same heroes in the same order, as the pairs are compared by
        // position.
        Assert.Equal(heroes.Select(hero => (hero._nUnitNo, hero._nUnitId)), team.Select(slot => (slot.UnitNo, slot.UnitID)));
        Assert.Equal([0, 1, 2, 3], team.Select(slot => (int)slot.TeamSlot));
        Assert.All(heroes, hero => Assert.Equal((rival.bot_grade, rival.bot_grade), (hero._nGrade, hero._nUltimateGrade)));
        // A hero above level 1 needs experience to match its level.
        Assert.All(heroes, hero => Assert.True(hero._nLevel == 1 || hero._nExp > 0));
    }

    [Fact]
    public void A_hero_names_all_assets_of_its_skills()
    {
        var assets = new List<FAssetInfo>();
        Content.Tables.GetRemoteStatTable(701)!.CollectionAssetData(assets);
        Assert.Contains(assets, asset => asset.assetType == EGameAssetType.Sound);
        Assert.Contains(assets, asset => asset.assetType == EGameAssetType.Template);
        // Empty paths and the word None mean no asset and must not be collected.
        Assert.DoesNotContain(assets, asset => asset.assetPath is "" or "None");
    }
}
