/*
 * Lets masters and deputies manage their guild's members and its public face. Operations on a
 * person go through Other, which checks the asking player's rank and finds the member, and changes
 * of rank then go through Place, which also announces them. Operations on the guild's texts, crest
 * and settings go through Change, which checks for an officer, runs the given action and returns
 * the guild as it looks afterwards. Emblem and KindOf read the crest table, and Emblem also serves
 * the founding of a guild.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>The operations of guild masters and deputies.</summary>
[Operations]
static class GuildOfficeOperations
{
    /// <summary>Kinds of conditions for a crest.</summary>
    const int NeedsLevel = 2;
    /// <summary>
    /// Such a part must be among guild.Emblems, whatever the guild's level.
    /// </summary>
    const int NeedsVictory = 3;

    /// <summary>
    /// Counted from the moment of expulsion, not from midnight: whoever is expelled at 10:00 may
    /// join again from 10:00 the next day.
    /// </summary>
    static readonly TimeSpan BanTime = TimeSpan.FromDays(1);

    static GuildBanRes Expel(Call call, GuildBanReq request)
    {
        var (guild, member) = Other(call, request.UserNo, eGuildPosition.Master, eGuildPosition.DeputyMaster);
        // A greater position is a lower rank, and the comparison is strict. A deputy can therefore
        // expel plain members, but neither the master nor another deputy.
        Refusal.Unless(member.Position > guild.PositionOf(call.Account.No), ResultCode.eGUILD_INVALID_AUTH);
        guild.Remove(call, member);
        // Overwrites the time of an earlier ban. GuildOperations.Join compares this time with the
        // clock, and GuildDays.Recruit passes over neighbours who have an entry here.
        guild.Banned[member.No] = call.Now + BanTime;
        guild.Announce(call, GuildNotice.Exiled, call.Store.FindAccount(member.No)!.Info.UserName);
        return new GuildBanRes { listMemberInfo = guild.ShowMembers(call) };
    }

    static GuildNominateSecondMasterRes NameDeputy(Call call, GuildNominateSecondMasterReq request)
    {
        var (guild, member) = Other(call, request.UserNo, eGuildPosition.Master);
        // Counts the deputies before the new one is added, hence the strict comparison: where two
        // are allowed, one deputy leaves room and two do not.
        Refusal.Unless(
            guild.Members.Count(other => other.Position == eGuildPosition.DeputyMaster) < guild.MostDeputies(call),
            ResultCode.eGUILD_ALREADY_EXIST_SECOND_MASTER
        );
        Place(call, guild, member, eGuildPosition.DeputyMaster, GuildNotice.NewDeputy);
        return new GuildNominateSecondMasterRes { listMemberInfo = guild.ShowMembers(call) };
    }

    static GuildRemoveSecondMasterRes ReleaseDeputy(Call call, GuildRemoveSecondMasterReq request)
    {
        var (guild, member) = Other(call, request.UserNo, eGuildPosition.Master);
        // Without this a plain member would be "released", with a notice to the whole guild.
        Refusal.Unless(member.Position == eGuildPosition.DeputyMaster, ResultCode.eGUILD_INVALID_DOMINATE_USER);
        Place(call, guild, member, eGuildPosition.Member, GuildNotice.DeputyReleased);
        return new GuildRemoveSecondMasterRes { listMemberInfo = guild.ShowMembers(call) };
    }

    static GuildDelegateMasterRes HandOver(Call call, GuildDelegateMasterReq request)
    {
        var (guild, member) = Other(call, request.NewMasterUserNo, eGuildPosition.Master);
        // The old master becomes a plain member, not a deputy, and does so before the new one is
        // placed, so there are never two masters. Other has already made its refusals by then.
        // This is the step a master needs before leaving a guild that has other members.
        guild.Require(call).Position = eGuildPosition.Member;
        Place(call, guild, member, eGuildPosition.Master, GuildNotice.NewMaster);
        return new GuildDelegateMasterRes { GuildInfo = guild.Show(call), listMemberInfo = guild.ShowMembers(call) };
    }

    static GuildNoticeRes WriteNotice(Call call, GuildNoticeReq request)
    {
        // The stored notice keeps its slashes; only the announced copy loses them, so "a/b" is
        // announced as "a b". An empty notice clears the old one and is not announced.
        var info = Change(call, guild => guild.Info.NoticeMsg = GuildOperations.Text(request.Notice));
        // A slash would end the field.
        if (info.NoticeMsg != "")
            Guild.Of(call).Announce(call, GuildNotice.NewWords, call.Info.UserName, info.NoticeMsg.Replace('/', ' '));
        return new GuildNoticeRes { GuildInfo = info };
    }

    static GuildWriteIntroduceTextRes WriteIntroduction(Call call, GuildWriteIntroduceTextReq request) =>
        new() { GuildInfo = Change(call, guild => guild.Info.IntroMsg = GuildOperations.Text(request.Message)) };

    /// <summary>
    /// Decides whether GuildOperations.Join lets a player in at once or files an application.
    /// Applications that are already waiting are left as they are.
    /// </summary>
    static GuildChangeJoinTypeRes ChangeWayToJoin(Call call, GuildChangeJoinTypeReq request) =>
        new() { GuildInfo = Change(call, guild => guild.Info.AutoReg = request.AutoReg) };

    static GuildChangeLanguageRes ChangeLanguage(Call call, GuildChangeLanguageReq request) =>
        new() { GuildInfo = Change(call, guild => guild.Info.Language = request.Language) };

    static GuildChangeEmblemRes ChangeEmblem(Call call, GuildChangeEmblemReq request) =>
        new()
        {
            GuildInfo = Change(
                call,
                guild =>
                {
                    // Runs after Change has checked the rank. The date is set only at the end of
                    // the action, so a crest that Emblem refuses does not use up the day's change.
                    Refusal.Unless(
                        Calendar.IsNewDay(guild.EmblemChanged, call.Now),
                        ResultCode.eGUILD_ALREADY_CHANGE_EMBLEM_TODAY
                    );
                    // The client names symbol and frame; what was won in the war stays.
                    guild.Info.EmblemId =
                    [
                        .. Emblem(call, guild, request.NewEmblemId),
                        .. guild.Info.EmblemId.Where(id => KindOf(call, id) == UGameDefine.GUILD_EMBLEM_TYPE.Dominion),
                    ];
                    guild.EmblemChanged = call.Now;
                }
            ),
        };

    /// <summary>The parts of a crest, if this guild may use them.</summary>
    public static List<int> Emblem(Call call, Guild guild, List<int> parts)
    {
        // The first part that is not allowed refuses the whole crest. An empty list passes.
        foreach (var id in parts)
        {
            var row = call.Tables.GetGuildEmblemTable(id) ?? throw new Refusal(ResultCode.eGUILD_INVALID_AUTH);
            // For a part of this kind the value is a guild level: with a value of 5, level 4 is
            // refused and level 5 passes.
            Refusal.Unless(
                row.emblem_need_type != NeedsLevel || guild.Level(call) >= row.emblem_need_value,
                ResultCode.eGUILD_NOT_ENOUGH_GUILD_LEVEL
            );
            Refusal.Unless(row.emblem_need_type != NeedsVictory || guild.Emblems.Contains(id), ResultCode.eGUILD_INVALID_AUTH);
        }
        // The same list that came in, neither filtered nor copied.
        return parts;
    }

    /// <summary>
    /// Null for an id that is not in the table. ChangeEmblem compares the kind with Dominion, so an
    /// unknown id is not carried over into the new crest.
    /// </summary>
    public static UGameDefine.GUILD_EMBLEM_TYPE? KindOf(Call call, int id) =>
        (UGameDefine.GUILD_EMBLEM_TYPE?)call.Tables.GetGuildEmblemTable(id)?.emblem_type;

    /// <summary>
    /// The rank is checked before the action runs, so actions need no check of their own. An action
    /// may still throw a Refusal, and then no answer is made.
    /// </summary>
    static _GUILD Change(Call call, Action<Guild> change)
    {
        var guild = Guild.Of(call);
        guild.RequireOfficer(call);
        change(guild);
        return guild.Show(call);
    }

    /// <summary>
    /// Checks nothing: callers have to settle rank and number of places first.
    /// </summary>
    static void Place(Call call, Guild guild, GuildMember member, eGuildPosition position, GuildNotice notice)
    {
        member.Position = position;
        guild.Announce(call, notice, call.Store.FindAccount(member.No)!.Info.UserName);
    }

    /// <summary>Another member, about whom the asking player may decide.</summary>
    static (Guild, GuildMember) Other(Call call, long userNo, params ReadOnlySpan<eGuildPosition> positions)
    {
        // The rank is checked first, then that players do not mean themselves, and last that the
        // other one is in the same guild. Callers can rely on all three before they change
        // anything.
        var guild = Guild.Of(call);
        guild.Require(call, positions);
        Refusal.Unless(userNo != call.Account.No, ResultCode.eGUILD_CANNOT_DOMINATE_MYSELF);
        return (guild, guild.Find(userNo) ?? throw new Refusal(ResultCode.eGUILD_NOT_EQUAL_MEMBER));
    }
}
