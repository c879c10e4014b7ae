using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>The wars that guilds without players fight among themselves, one a day, so that the ranking lives.</summary>
[Stored("WarLadder")]
public sealed class WarLadder
{
    /// <summary>The first day whose wars are still to be fought.</summary>
    public DateTime Day { get; set; }

    public static void CatchUp(Call call)
    {
        var ladder = call.Store.World.Get<WarLadder>();
        var seasonBegin = GuildWarRecord.BeginOf(GuildWarRecord.SeasonRow(call));
        if (ladder.Day < seasonBegin)
            ladder.Day = seasonBegin;
        if (Calendar.IsFromWrongClock(ladder.Day, call.Now))
            ladder.Day = call.Now.Date;
        for (; ladder.Day <= call.Now.Date; ladder.Day = ladder.Day.AddDays(1))
            FightOneDay(call);
    }

    static void FightOneDay(Call call)
    {
        var neighbours = Neighbours.Of(call.Store);
        var guilds = Guild
            .All(call.Store)
            .Select(no => Guild.Of(call.Store, no))
            .Where(guild => guild.Members.TrueForAll(member => neighbours.Contains(member.No)))
            .ToArray();
        call.Random.Shuffle(guilds);
        foreach (var pair in guilds.Chunk(2).Where(pair => pair.Length == 2))
        {
            // Larger guilds win more often.
            var scores = Array.ConvertAll(pair, guild => 10 * (call.Random.Next(20, 70) + guild.Members.Count));
            for (var side = 0; side < 2; side++)
            {
                var guild = pair[side];
                GuildWarRecord
                    .Of(call, guild.Info.GuildNo)
                    .Note(call, WarEnd.ResultOf(scores[side], scores[1 - side]), pair[1 - side], scores[side], scores[1 - side]);
                // Else the lobby would show past wars in which nobody did anything.
                foreach (var member in guild.Members)
                    member.AddWarPoints(DeedsOf(call, guild, member.No).Point);
            }
        }
    }

    /// <summary>What a neighbour did in the guild's latest war. It isn't kept: by that war's score it comes out the same again.</summary>
    public static _Guild_Domination_User_Action DeedsOf(Call call, Guild guild, long neighbour)
    {
        var record = GuildWarRecord.AsStored(call.Store, guild.Info.GuildNo);
        var league = call.Tables.GetDominionLeagueTable((int)GuildWarRecord.LeagueOf(call, record.Score))!;
        var chance = neighbour + (record.History.FirstOrDefault()?.Score ?? 0) / 10;
        var deeds = new _Guild_Domination_User_Action { UserNo = neighbour };
        // Nobody takes more islands than were attacked, or holds more than were guarded.
        Earn(eGuildDominationPointType.Attact, 2 + chance % 5);
        Earn(eGuildDominationPointType.Clear, chance % 3);
        Earn(eGuildDominationPointType.Defense, 1 + chance % 4);
        Earn(eGuildDominationPointType.DefenseSuccess, chance % 2);
        return deeds;

        void Earn(eGuildDominationPointType what, long times)
        {
            for (; times > 0; times--)
                WarBattles.Earn(deeds, what, league);
        }
    }
}
