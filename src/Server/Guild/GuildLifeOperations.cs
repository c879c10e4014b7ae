/*
 * Handles what members do in their own guild from day to day: attendance, missions and special
 * quests, skills, the board and their comments. Operations that change something take the guild
 * from Guild.Of, check membership with Require or rank with RequireOfficer, and only then touch
 * quests, skills, points or texts. Their answers are built last, so they show the state after the
 * change. Quests come from GuildQuests, and skills lie in the guild's own store; GuildDays drives
 * both in the same way for guilds led by neighbours.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>The daily operations of guild members.</summary>
[Operations]
static class GuildLifeOperations
{
    /// <summary>
    /// GuildDays.Play uses it as the base of a neighbour's daily points, too: with 0 to 20 added
    /// for missions, a neighbour brings in 10 to 30.
    /// </summary>
    public const int PointsForAttendance = 10;

    static GuildCheckAttendanceRes Attend(Call call, GuildCheckAttendanceReq request)
    {
        var guild = Guild.Of(call);
        var member = guild.Require(call);
        // This has to be asked before Attended is overwritten on the next line, or a second
        // attendance on the same day could not be told from the first.
        Refusal.Unless(Calendar.IsNewDay(member.Attended, call.Now), ResultCode.eGUILD_ALREADY_CHECK_ATTENDANCE);
        member.Attended = call.Now;
        guild.Earn(call, member, PointsForAttendance);
        // The goal is counted before the answer is put together, so that Missions already includes
        // this attendance.
        call.Goals.Did(Goal.GuildSignIn);
        return new GuildCheckAttendanceRes
        {
            GuildInfo = guild.Show(call),
            GuildMember = guild.Show(call, member),
            GuildAchieveInfo = Missions(call),
        };
    }

    /// <summary>
    /// Needs membership only, unlike the operations below that start, drop or exchange quests. The
    /// member goes to quests.Show because the list is made for one member.
    /// </summary>
    static GuildAchieveListRes ListMissions(Call call, GuildAchieveListReq request)
    {
        var guild = Guild.Of(call);
        var quests = GuildQuests.Of(call, guild);
        return new GuildAchieveListRes
        {
            listAchieveInfo = Missions(call),
            listSpecialQuestInfo = quests.Show(guild.Require(call)),
            MaxSpecialQuestCount = quests.Most,
        };
    }

    static SpecialQuestBuyRes StartQuest(Call call, SpecialQuestBuyReq request)
    {
        var guild = Guild.Of(call);
        var officer = guild.RequireOfficer(call);
        var quests = GuildQuests.Of(call, guild);
        // Only the quest's id is handed on, and GuildDays.Lead starts a neighbour's quest through
        // the same method. Points and wealth are read afterwards for the answer.
        quests.Start(call, request.QuestId);
        return new SpecialQuestBuyRes
        {
            QuestInfo = quests.Show(officer),
            GuildPoint = guild.Info.Point,
            UserWealth = call.Info.GetWealth(),
        };
    }

    static SpecialQuestCancelRes GiveQuestUp(Call call, SpecialQuestCancelReq request)
    {
        var guild = Guild.Of(call);
        var officer = guild.RequireOfficer(call);
        var quests = GuildQuests.Of(call, guild);
        quests.Cancel(call, guild, request.QuestId);
        return new SpecialQuestCancelRes
        {
            QuestInfo = quests.Show(officer),
            GuildPoint = guild.Info.Point,
            UserWealth = call.Info.GetWealth(),
        };
    }

    static SpecialQuestChangeRes ExchangeQuests(Call call, SpecialQuestChangeReq request)
    {
        var guild = Guild.Of(call);
        var officer = guild.RequireOfficer(call);
        // The price comes from a table and is paid in guild points. Paying comes first, so a guild
        // with too few points is refused before its offers are exchanged.
        call.Purse.Pay(
            eShopPriceType.GUILD_POINT,
            call.Tables.GetGuildTableValue(UGameDefine.GUILD_VALUE.SPECIAL_QUEST_REFRESH_COST),
            ResultCode.eGUILD_NOT_ENOUGH_GUILD_POINT
        );
        var quests = GuildQuests.Of(call, guild);
        quests.Exchange(call, officer);
        return new SpecialQuestChangeRes { QuestInfo = quests.Show(officer), GuildPoint = guild.Info.Point };
    }

    /// <summary>Of any guild.</summary>
    static GuildBonusRes ListSkills(Call call, GuildBonusReq request) =>
        new()
        {
            Bonus = call.Store.World.Get<Guilds>().Names.ContainsKey(request.GuildNo)
                ? call.Store.Open(request.GuildNo).Get<GuildSkills>().Open
                : [],
        };

    static GuildBonusOpenRes LearnSkill(Call call, GuildBonusOpenReq request)
    {
        var guild = Guild.Of(call);
        guild.RequireOfficer(call);
        // An id that is not in the table is refused with the same code as a lack of rights.
        var row = call.Tables.GetGuildBonusTable(request.BonusId) ?? throw new Refusal(ResultCode.eGUILD_INVALID_AUTH);
        var skills = call.Store.Open(guild.Info.GuildNo).Get<GuildSkills>();
        // Another officer may have chosen it a moment ago.
        Refusal.Unless(skills.IsNext(call, row), Refusal.Gone);
        // The level may equal the need: a skill that needs 5 is open to a guild of level 5, but
        // not of level 4. GuildDays.Lead picks skills by the same two conditions.
        Refusal.Unless(guild.Level(call) >= row.upgrade_need, ResultCode.eGUILD_NOT_ENOUGH_GUILD_LEVEL);
        skills.Learn(call, row);
        return new GuildBonusOpenRes { Guild = guild.Show(call), Bonus = skills.Open };
    }

    static GuildLoadBoardRes ReadBoard(Call call, GuildLoadBoardReq request) => new() { Board = Guild.Of(call).Board };

    static GuildWriteBoardRes WriteBoard(Call call, GuildWriteBoardReq request)
    {
        var guild = Guild.Of(call);
        var member = guild.Require(call);
        // Refuses an empty line and one above the limit, which is what LongestMasked makes of
        // LongestLine, not LongestLine itself.
        Refusal.Unless(
            request.Message.Length > 0 && request.Message.Length <= ChatRules.LongestMasked(GuildTexts.LongestLine),
            ResultCode.eCOMMENT_WRITE_FAIL
        );
        guild.Write(
            new _GUILD_BOARD
            {
                Message = request.Message,
                MemberName = call.Info.UserName,
                MemberPosition = member.Position,
                RegDateTime = call.Now,
            }
        );
        return new GuildWriteBoardRes { Board = guild.Board };
    }

    static GuildWriteUserCommentRes WriteComment(Call call, GuildWriteUserCommentReq request)
    {
        var guild = Guild.Of(call);
        // Membership is checked before the length, and nothing is stored if either fails. An empty
        // comment is accepted and stays empty for a player, since GuildDays.Play fills in a motto
        // for neighbours only.
        guild.Require(call).Comment = GuildOperations.Text(request.Comment, GuildTexts.LongestComment);
        return new GuildWriteUserCommentRes { listGuildMember = guild.ShowMembers(call) };
    }

    /// <summary>
    /// Daily and weekly missions in one list, shared by Attend and ListMissions so that both
    /// answers agree.
    /// </summary>
    static List<_ACHIEVE_INFO> Missions(Call call) =>
        call.Goals.Of(eAchieveGroupType.GUILD_DAILY, eAchieveGroupType.GUILD_WEEKEY);
}
