/*
 * Fills a new world with guilds and simulated player accounts from two built-in tables, and keeps
 * each neighbour's progress, its step, by account number. GameServer calls CreateAll inside Run
 * while it starts; this creates accounts if there are none, then has NeighbourGear complete their
 * orbs once. Experience, hero grades, levels, skills and cleared stages are computed from the
 * step. The keys of Steps must stay numbers of existing accounts, since they are looked up without
 * a null check.
 */
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Server;

/// <summary>
/// Simulated players, so that a player isn't alone: accounts like any other, but nobody logs in as them. Their strength follows
/// from their progress through the adventure.
/// </summary>
[Stored("Neighbours")]
public sealed class Neighbours
{
    /// <summary>
    /// Create reads the first six heroes by index for the raid team, so this can't go below six.
    /// </summary>
    const int Heroes = 8;

    /// <summary>Their guilds begin with a skill for each so much experience.</summary>
    const int ExpForSkill = 3000;

    /// <summary>How far each has come, by account.</summary>
    public Dictionary<long, int> Steps { get; set; } = [];

    /// <summary>False in a world from before their orbs had options.</summary>
    public bool HaveFullGear { get; set; }

    public static Neighbours Of(Store store) => store.World.Get<Neighbours>();

    public bool Contains(long userNo) => Steps.ContainsKey(userNo);

    /// <summary>All neighbours, those with about the player's progress first.</summary>
    public IEnumerable<long> Near(Call call) =>
        Steps.OrderBy(neighbour => Math.Abs(neighbour.Value / 2 - call.Level)).Select(neighbour => neighbour.Key);

    /// <summary>Neighbours without a guild join or apply to a new one.</summary>
    public void Visit(Call call, Guild guild)
    {
        foreach (var player in Steps.Keys.Select(no => call.Store.FindAccount(no)!).Where(player => player.Info.GuildNo == 0))
            GuildDays.Knock(call, guild, player);
    }

    /// <summary>Creates the neighbours, before the first player's account.</summary>
    public static void CreateAll(GameServer server)
    {
        var neighbours = Of(server.Store);
        if (neighbours.Steps.Count == 0)
            CreateAll(server, neighbours);
        if (neighbours.HaveFullGear)
            return;
        // Flag and orbs are written by the same commit in GameServer.Run, so a failure keeps
        // neither and the next start tries again. New worlds come through here too.
        neighbours.HaveFullGear = true;
        foreach (var (no, step) in neighbours.Steps)
            NeighbourGear.Complete(new Call(server, server.Store.FindAccount(no)!), step);
    }

    static void CreateAll(GameServer server, Neighbours neighbours)
    {
        // The order of the rows matters: people.csv names a guild by its place in this list,
        // counted from 1. There 3 means guilds[2], and 0 means no guild.
        var guilds = Spoken.Read("guilds.csv").ConvertAll(row => FoundGuild(server, row));
        foreach (var row in Spoken.Read("people.csv"))
        {
            var name = Spoken.In(server.Options.Language, row, 0);
            var step = int.Parse(row[3]);
            // On an older server a player may have come first.
            if (server.Store.FindAccount(name) is not null)
                continue;
            var player = Create(server, name, step, int.Parse(row[4]));
            neighbours.Steps[player.No] = step;
            if (int.Parse(row[2]) is > 0 and var number)
                guilds[number - 1].Add(player, server.Now);
        }
        foreach (var guild in guilds)
            guild.Settle(neighbours.Steps);
    }

    static Guild FoundGuild(GameServer server, string[] row)
    {
        var name = Spoken.In(server.Options.Language, row, 0);
        // A name that is taken gets another 2 until it is free: Name, Name2, Name22.
        while (server.Store.World.Get<Guilds>().Find(name) != 0)
            name += "2";
        var guild = Guild.Found(server.Store, name);
        guild.Info.EmblemId = [int.Parse(row[2]), int.Parse(row[3])];
        guild.Info.AutoReg = row[7] == "open";
        guild.Info.Exp = int.Parse(row[4]);
        guild.Info.Point = guild.Info.Exp / 4;
        guild.Info.IntroMsg = guild.Info.NoticeMsg = Spoken.In(server.Options.Language, row, 5);
        var firstLevels = server.Tables.GetGuildBonusTableList().Where(skill => skill.skill_lv == 1);
        // One skill for each full 3000 experience, in table order: 10000 gives the first three,
        // 2999 none.
        foreach (var skill in firstLevels.Take(guild.Info.Exp / ExpForSkill))
            server.Store.Open(guild.Info.GuildNo).Get<GuildSkills>().Add(skill);
        return guild;
    }

    static Account Create(GameServer server, string name, int step, int leader)
    {
        var account = server.Store.NewAccount(name);
        var call = new Call(server, account);
        var info = account.Info;
        var tables = server.Tables;
        info.UnitSlotMaxCount = 60;
        info.Exp =
            tables
                .GetAccountTable(
                    Math.Clamp(step / 2, 1, tables.GetDefineTableValue(UGameDefine.DEFINE_VALUE.ACCOUNT_LEVEL_MAX_COUNT))
                )
                ?.exp_min
            ?? 0;
        // Each neighbour owns other heroes, the same in every world.
        var chance = new Random(step);
        // The leader is left out because it is put in front below and would otherwise be owned
        // twice. Seed and list together decide the shuffle, so another filter gives other heroes
        // to neighbours created afterwards.
        var known = tables
            .GetUnitBookList()
            .Where(page => page.unit_hide == 0 && page.id != leader)
            .Select(page => tables.GetUnitTable(page.id))
            .OfType<UTable_Unit>()
            .Where(unit => unit.ExclusiveType == EXCLUSIVE_TYPE.None && !unit.IsUltimateUp())
            .Select(unit => unit.id)
            .ToArray();
        chance.Shuffle(known);
        foreach (var id in known.Prepend(leader).Take(Heroes))
            Train(call, call.Gifts.AddHero(id), step);
        // The leader was trained first and so stands at index 0; the teams below rely on the same
        // order.
        info.LeaderUnitNo = info._listUnitInfo[0]._nUnitNo;

        foreach (var team in Teams)
            for (byte slot = 0; slot < 4; slot++)
                info._listTeamInfo.Add(
                    new _TEAM_INFO
                    {
                        TeamType = (byte)team,
                        TeamSlot = slot,
                        UnitNo = info._listUnitInfo[slot]._nUnitNo,
                        UnitID = info._listUnitInfo[slot]._nUnitId,
                    }
                );
        // The region raid takes six.
        for (byte slot = 0; slot < 6; slot++)
            info._listTeamInfo.Add(
                new _TEAM_INFO
                {
                    TeamType = (byte)eTeamType.DRAGON_RAID_1,
                    TeamSlot = slot,
                    UnitNo = info._listUnitInfo[slot]._nUnitNo,
                    UnitID = info._listUnitInfo[slot]._nUnitId,
                }
            );
        // Stages of a group share one key, so a later stage replaces an earlier one and the group
        // keeps the last within the step.
        foreach (var stage in AdventureRules.Stages(tables).Take(step).Select(tables.GetStageAttributeTable))
            info._dicClearedStage[stage!.stage_group_id] = stage.id;
        // Step 10 gives Tower + 2; from step 120 on it stays at Tower + 30.
        if (step >= 10)
            info._dicClearedStage[Tower] = Tower + Math.Min(30, step / 4);
        return account;
    }

    const int Tower = const_beginTowerTableID;

    /// <summary>The same four heroes form all teams, the defence teams too.</summary>
    static readonly eTeamType[] Teams =
    [
        eTeamType.STAGE_1,
        eTeamType.PVP,
        eTeamType.PVP_DEFENSE,
        eTeamType.PVP_DEFENSE_LEAGUE_1,
        eTeamType.PVP_DEFENSE_LEAGUE_2,
        eTeamType.PVP_DEFENSE_LEAGUE_3,
        eTeamType.PVP_DEFENSE_LEAGUE_4,
        eTeamType.PVP_DEFENSE_LEAGUE_5,
    ];

    static void Train(Call call, _UNIT_INFO hero, int step)
    {
        // The grade rises every 28 steps, from 2 at step 0 to 6 at step 112, but a hero that came
        // with a higher one keeps it. It is set first because level and experience depend on it.
        hero._nGrade = (byte)Math.Max(hero._nGrade, Math.Min(6, 2 + step / 28));
        // The level starts over with each grade. Step 70 gives grade 4 and remainder 14, so 14 * 4
        // * 10 / 28 = 20; step 84 gives grade 5, remainder 0 and, by the lower bound, level 1.
        var level = Math.Clamp(step % 28 * hero._nGrade * 10 / 28, 1, LevelRules.MaxHeroLevel(call.Tables, hero._nGrade));
        hero._nLevel = level;
        hero._nExp = LevelRules.HeroExpAt(call.Tables, hero._nGrade, level)!.Value;
        hero._nSkillLevel1 = hero._nSkillLevel2 = 1 + step / 34;
    }
}
