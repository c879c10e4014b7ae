using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>
/// For developers and tests: brings a new account to where a steady player stands after a stage of the adventure. The figures
/// are those of content/world.md, chapters 5 and 6, for the steps of <see cref="AdventureRules"/>.
/// </summary>
public static class HeadStart
{
    public const int MostStock = 5000;

    const int AllStars = 7;
    const int AccountExpPerDay = 2950;

    /// <summary>A day's clears pay this much gold for each point of needed strength.</summary>
    const int GoldPerDay = 4500;

    /// <summary>The first summon, who is the tag hero from then on.</summary>
    const int TagHero = 2011;
    const byte TagSlot = 3;

    /// <summary>Near the end the heroes are at their highest level, and a title and costumes give what the stages still ask.</summary>
    const int TitleFromStep = 126,
        CostumesFromStep = 129;

    /// <summary>One for each hero of the team, the strongest first.</summary>
    static readonly int[] titles = [6010, 6008, 6001, 6006];

    /// <summary>
    /// The day on which a player in no hurry reaches a step; the steps between are spread evenly. Whatever is added behind the last one
    /// is reached on its day.
    /// </summary>
    static readonly (int Step, double Day)[] pace = [(0, 0), (15, 0.3), (25, 1), (45, 7), (90, 28), (135, 90)];

    /// <summary>What the team has from a step on. The heroes' level makes up for the rest of the needed strength.</summary>
    /// <param name="Gear">By how much the orbs and emblems multiply a hero's strength.</param>
    sealed record Outfit(int Step, byte Grade, byte Awakening, int SkillLevel, int OrbGrade, byte OrbLevel, double Gear);

    // csharpier-ignore
    static readonly Outfit[] outfits =
    [
        new(Step:   0, Grade: 3, Awakening: 0, SkillLevel: 1, OrbGrade: 0, OrbLevel:  0, Gear: 1.00),
        new(Step:   5, Grade: 3, Awakening: 0, SkillLevel: 1, OrbGrade: 1, OrbLevel:  0, Gear: 1.00),
        new(Step:  14, Grade: 3, Awakening: 0, SkillLevel: 2, OrbGrade: 1, OrbLevel:  3, Gear: 1.00),
        new(Step:  32, Grade: 3, Awakening: 1, SkillLevel: 2, OrbGrade: 2, OrbLevel:  6, Gear: 1.04),
        new(Step:  49, Grade: 4, Awakening: 1, SkillLevel: 3, OrbGrade: 3, OrbLevel:  6, Gear: 1.08),
        new(Step:  63, Grade: 4, Awakening: 2, SkillLevel: 3, OrbGrade: 3, OrbLevel:  9, Gear: 1.10),
        new(Step:  77, Grade: 5, Awakening: 2, SkillLevel: 3, OrbGrade: 4, OrbLevel:  9, Gear: 1.20),
        new(Step:  85, Grade: 5, Awakening: 3, SkillLevel: 3, OrbGrade: 4, OrbLevel:  9, Gear: 1.20),
        new(Step:  97, Grade: 6, Awakening: 4, SkillLevel: 4, OrbGrade: 4, OrbLevel: 12, Gear: 1.20),
        new(Step: 113, Grade: 6, Awakening: 6, SkillLevel: 5, OrbGrade: 4, OrbLevel: 12, Gear: 1.20),
        new(Step: 121, Grade: 6, Awakening: 6, SkillLevel: 5, OrbGrade: 5, OrbLevel: 15, Gear: 1.30),
    ];

    /// <summary>What a grade adds to a hero's strength, from grade 1 on.</summary>
    static readonly double[] strengthOfGrade = [0, 0.45, 1.35, 2.7, 4.5, 6.75];

    const double StrengthOfLevel = 0.06;
    const double StrengthOfAwakening = 0.5;

    public static double NeededStrength(int step) => 2 * Math.Pow(1.018, step - 1);

    /// <summary>Makes an account that has cleared this stage and all before it. False when the name has an account already.</summary>
    /// <param name="stock">How many heroes and how many orbs and emblems the account gets besides.</param>
    public static bool CreateAccount(GameServer server, string name, int stage, int stock = 0)
    {
        var step = AdventureRules.StepOf(server.Tables, stage);
        if (step == 0)
            throw new ArgumentException($"{stage} is no stage of the adventure.", nameof(stage));
        return server.Run(() =>
        {
            if (server.Store.FindAccount(name) is not null)
                return false;
            var call = new Call(server, NewAccount.Create(server, name));
            Advance(call, step);
            Stock(call, stock);
            return true;
        });
    }

    static void Advance(Call call, int step)
    {
        var day = DayOf(step);
        SummonTagHero(call);
        foreach (var stage in AdventureRules.Stages(call.Tables).Take(step))
            Clear(call, call.Tables.GetStageAttributeTable(stage)!);
        StageRules.TrainAccount(call, (int)(day * AccountExpPerDay));
        call.Purse.AddGold((int)(Math.Min(1, day) * GoldPerDay * NeededStrength(step)));

        var outfit = outfits.Last(outfit => outfit.Step <= step);
        foreach (var (place, slot) in call.Info._listTeamInfo.Index())
        {
            var hero = call.Account.FindHero(slot.UnitNo)!;
            Grow(call, hero, outfit, NeededStrength(step + 1) / outfit.Gear);
            Equip(call, hero, outfit);
            if (step >= TitleFromStep)
                GiveTitle(call, hero, titles[place]);
            if (step >= CostumesFromStep)
                GiveCostume(call, hero);
            slot.UnitID = hero._nUnitId;
        }
    }

    /// <summary>Every kind that players can have, in turn. The room for heroes grows with them.</summary>
    static void Stock(Call call, int count)
    {
        var heroes = call
            .Tables.GetUnitBookList()
            .FindAll(page => page.unit_hide == 0 && call.Tables.GetUnitTable(page.id)?.IsUltimateUp() == false);
        var orbs = call.Tables.GetOrbTableList().Rows.Where(row => row.slot <= 4).ToList();
        var emblems = call.Tables.GetOrbTableList().Rows.Where(row => row.slot > 4).ToList();
        call.Info.UnitSlotMaxCount += (short)count;
        for (var i = 0; i < count; i++)
        {
            call.Gifts.AddHero(heroes[i % heroes.Count].id);
            call.Gifts.AddOrb(orbs[i % orbs.Count].id);
            call.Gifts.AddOrb(emblems[i % emblems.Count].id);
        }
    }

    static double DayOf(int step)
    {
        step = Math.Min(step, pace[^1].Step);
        var next = Array.FindIndex(pace, point => point.Step >= step);
        var from = pace[next - 1];
        var to = pace[next];
        return double.Lerp(from.Day, to.Day, (double)(step - from.Step) / (to.Step - from.Step));
    }

    static void SummonTagHero(Call call)
    {
        call.Get<Summons>().Heroes++;
        var hero = call.Gifts.AddHero(TagHero);
        call.Info._listTeamInfo.Add(new _TEAM_INFO { UnitNo = hero._nUnitNo, TeamSlot = TagSlot });
    }

    /// <summary>With all stars and the rubies of the first clear. The gifts for whole themes still wait on the map.</summary>
    static void Clear(Call call, UTable_StageAttribute stage)
    {
        var progress = call.Get<StageProgress>();
        progress.Stars[stage.id] = AllStars;
        call.Info.StageRankMaxCount = progress.TotalStars;
        call.Info._dicClearedStage[stage.stage_group_id] = stage.id;
        StageRules.Pay(call, call.Tables.GetStageEnterTable(stage.id)!.preview_table_id_1);
        StageOperations.CountGoals(call, stage, eStageType.Adventure);
    }

    static void Grow(Call call, _UNIT_INFO hero, Outfit outfit, double strength)
    {
        hero._nGrade = Math.Max(hero._nGrade, outfit.Grade);
        hero._nSkillLevel1 = hero._nSkillLevel2 = outfit.SkillLevel;
        while (hero._nUltimateGrade < outfit.Awakening)
            Awaken(call, hero);

        var missing = strength - 1 - strengthOfGrade[hero._nGrade - 1] - StrengthOfAwakening * hero._nUltimateGrade;
        var level = Math.Max(1, 1 + (int)Math.Ceiling(missing / StrengthOfLevel));
        var row = call.Tables.GetUnitExpTableList().FindLast(row => row.grade == hero._nGrade && row.level <= level)!;
        Levels.Train(call.Tables, hero, row.exp_min);
    }

    static void Awaken(Call call, _UNIT_INFO hero)
    {
        hero._nUltimateGrade++;
        var id = call.Tables.GetRemoteStatTable(hero._nUnitId)!.GetUnitUltimateUpTableID(hero._nUltimateGrade);
        if (call.Tables.GetUnitUltimateUpTable(id) is not { unit_id: not 0 } newLook)
            return;
        hero._nUnitId = newLook.unit_id;
        call.Get<HeroBook>().Met.Add(newLook.unit_id);
    }

    /// <summary>Four orbs of one set; from five stars on emblems as well, in the slots that awakening has opened.</summary>
    static void Equip(Call call, _UNIT_INFO hero, Outfit outfit)
    {
        var slots = 4 + (outfit.Grade < 5 ? 0 : OrbRules.OpenEmblemSlots(call.Tables, hero._nUnitId, hero._nUltimateGrade));
        var chance = new Random(hero._nUnitId);
        var orbs = call.Tables.GetOrbTableList().Rows.Where(row => row.grade == outfit.OrbGrade && row.slot <= slots);
        foreach (var row in orbs.DistinctBy(row => row.slot))
        {
            var orb = call.Gifts.AddOrb(row.id, chance);
            orb.UnitNo = hero._nUnitNo;
            orb.EnchantGrade = outfit.OrbLevel;
            orb.IsNew = false;
            OrbOperations.AddOptionsOfLevel(call, orb, chance);
        }
    }

    static void GiveTitle(Call call, _UNIT_INFO hero, int title)
    {
        call.Info._listAcquiredTitle.Add(title);
        hero._nTitleId = title;
    }

    /// <summary>The first one that was made for the hero. A costume bears the number of its hero's category and a form.</summary>
    static void GiveCostume(Call call, _UNIT_INFO hero)
    {
        var costume = call
            .Tables.GetCostumeInfoTableList()
            .Where(row => row.costume_id / 10 == hero._nUnitId / 10)
            .MinBy(row => row.costume_id);
        if (costume is null)
            return;
        call.Gifts.Give(eTableType.ITEM, costume.item_id, 1);
        var given = call.Info._listCostumeInfo[^1];
        given.UnitNo = hero._nUnitNo;
    }
}
