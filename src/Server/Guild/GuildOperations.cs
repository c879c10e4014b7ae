/*
 * Brings players and guilds together, from search and founding through applications to leaving. An
 * application is kept twice, in the account's GuildApplications and among the guild's Applicants,
 * and whatever ends it has to clear both. Join either enters a player at once or files an
 * application through Apply, which an officer settles through Answer and Decide, or GuildDays in
 * guilds led by neighbours. All these ways in end in Enter, which clears the other applications
 * and makes room if it must. Neither Apply nor Enter checks whether it is allowed, so their
 * callers do.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>Finding, founding, joining and leaving guilds.</summary>
[Operations]
static class GuildOperations
{
    const int Recommended = 10;
    /// <summary>
    /// Join holds players to this before it calls Apply, which does not count for itself.
    /// </summary>
    const int MostApplicants = 30;

    /// <summary>Enough for a new guild's first skill, or its first missions.</summary>
    const int FoundingPoints = 500;

    /// <summary>The wait between leaving a guild and joining another.</summary>
    static readonly TimeSpan RejoinDelay = TimeSpan.FromHours(1);

    static GuildInfoRes Show(Call call, GuildInfoReq request)
    {
        // Has to come before the guild is looked up, since it may admit the player to one, which
        // this very answer then shows.
        GuildDays.AnswerApplications(call);
        // The client reads both records even when there is no guild.
        if (Guild.Own(call) is not { } guild)
            throw new Refusal(
                ResultCode.eGUILD_NOT_EXIST_USER_GUILD_INFO,
                new GuildInfoRes { Guild = new(), GuildMember = new() }
            );
        // Plays the missed days before the answer is built, so that points, members and rank are
        // up to date in it.
        GuildDays.CatchUp(call, guild);
        return new GuildInfoRes
        {
            Guild = guild.Show(call),
            GuildMember = guild.Show(call, guild.Require(call)),
            GuildRank = new GuildRanking(call, guild).Best,
            HaveEmblemIds = guild.Emblems,
        };
    }

    static GuildRecommendListRes Recommend(Call call, GuildRecommendListReq request)
    {
        var guilds = Guild
            .All(call.Store)
            .Where(no => no != call.Info.GuildNo)
            .Select(no => Guild.Of(call.Store, no))
            .Where(guild => guild.HasRoom(call))
            .ToArray();
        // Shuffles all guilds with room before ten are taken; the other way round, the same ten
        // would come up each time.
        call.Random.Shuffle(guilds);
        return new GuildRecommendListRes { listGuildInfo = [.. guilds.Take(Recommended).Select(guild => guild.Show(call))] };
    }

    /// <summary>
    /// The name is turned into a number first, which is 0 for an unknown name, as CheckName relies
    /// on. The private Find then refuses what is missing or closed.
    /// </summary>
    static GuildSearchRes Search(Call call, GuildSearchReq request) =>
        new() { GuildInfo = Find(call, call.Store.World.Get<Guilds>().Find(request.szGuildName)).Show(call) };

    /// <summary>
    /// Only tells whether the name would do now and reserves nothing, so Found checks it again.
    /// </summary>
    static GuildNameDuplicateCheckRes TestName(Call call, GuildNameDuplicateCheckReq request)
    {
        CheckName(call, request.szGuildName);
        return new GuildNameDuplicateCheckRes();
    }

    /// <summary>
    /// Refuses by throwing and returns nothing for a good name. The empty name comes first because
    /// it has a code of its own.
    /// </summary>
    public static void CheckName(Call call, string name)
    {
        Refusal.Unless(name != "", ResultCode.eGUILD_NAME_IS_EMPTY);
        Refusal.Unless(Login.IsName(name) && Login.IsDecent(call.Tables, name), ResultCode.eINVALID_NICKNAME);
        Refusal.Unless(call.Store.World.Get<Guilds>().Find(name) == 0, ResultCode.eGUILD_DUPLICATE_GUILD_NAME);
    }

    static GuildCreateRes Found(Call call, GuildCreateReq request)
    {
        Refusal.Unless(call.Info.GuildNo == 0, ResultCode.eGUILD_ALREADY_JOIN_GUILD);
        Refusal.Unless(
            call.Level >= call.Tables.GetGuildTableValue(UGameDefine.GUILD_VALUE.CREATE_LIMIT_ACCOUNT_LEVEL),
            ResultCode.eGUILD_CREATE_NOT_ENOUGH_LEVEL
        );
        CheckName(call, request.szGuildName);
        // The length is checked before the payment, so a text that is too long costs nothing.
        var introduction = Text(request.szGuildIntroduceText);
        call.Purse.Pay(
            call.Tables.GetGuildTableValue(UGameDefine.GUILD_VALUE.CREATE_COST),
            ResultCode.eGUILD_CREATE_NOT_ENOUGH_GOLD
        );

        var guild = Guild.Found(call.Store, request.szGuildName);
        guild.Info.EmblemId = GuildOfficeOperations.Emblem(call, guild, request.nGuildEmblem);
        guild.Info.AutoReg = request.bAutoJoin;
        guild.Info.Language = request.Language;
        guild.Info.Point = FoundingPoints;
        guild.Week = Tally.Week(call.Now);
        guild.Info.IntroMsg = introduction;
        // The guild has no members yet, so Enter skips the war ladder. It still drops the
        // founder's applications elsewhere, and it returns the new member, who is made master
        // here.
        Enter(call, guild, call.Account).Position = eGuildPosition.Master;
        Neighbours.Of(call.Store).Visit(call, guild);
        return new GuildCreateRes { Guild = guild.Show(call), UserBase = call.Snapshot().ToCopy() };
    }

    static GuildJoinRes Join(Call call, GuildJoinReq request)
    {
        Refusal.Unless(call.Info.GuildNo == 0, ResultCode.eGUILD_ALREADY_JOIN_GUILD);
        var guild = Find(call, request.GuildNo);
        var own = call.Get<GuildApplications>();
        // A player without an entry gets the default date, which has long passed.
        Refusal.Unless(
            Calendar.HasCome(guild.Banned.GetValueOrDefault(call.Account.No), call.Now),
            ResultCode.eGUILD_CANNOT_JOIN_BAN_GUILD
        );
        // NextJoin is set when a player leaves of their own accord. Expel does not set it, so an
        // expelled player is kept from that one guild only.
        Refusal.Unless(Calendar.HasCome(own.NextJoin, call.Now, RejoinDelay), ResultCode.eGUILD_JOIN_DELAY_TIME);
        Refusal.Unless(guild.HasRoom(call), ResultCode.eGUILD_FULL_MAX_MEMBER);
        if (guild.Info.AutoReg)
        {
            Enter(call, guild, call.Account);
            return new GuildJoinRes { bAutoJoin = true, UserBase = call.Snapshot().ToCopy() };
        }
        var most = call.Tables.GetGuildTableValue(UGameDefine.GUILD_VALUE.JOIN_REQUEST_MAX_COUNT);
        // Apply adds to the list without looking, so this keeps a guild from being listed twice.
        Refusal.Unless(!own.Guilds.Contains(guild.Info.GuildNo), ResultCode.eGUILD_ALREADY_SEND_JOIN_REQUEST);
        // With a limit of 5, the fifth application still passes and the sixth is refused.
        Refusal.Unless(own.Guilds.Count < most, ResultCode.eGUILD_FULL_SEND_JOIN_REQUEST);
        Refusal.Unless(guild.Applicants.Count < MostApplicants, ResultCode.eGUILD_FULL_RECV_JOIN_REQUEST);
        Apply(call, guild, call.Account);
        return new GuildJoinRes { listGuildInfo = Pending(call), UserBase = call.Snapshot().ToCopy() };
    }

    static GuildJoinCancelRes TakeBack(Call call, GuildJoinCancelReq request)
    {
        // An officer may have accepted it a moment ago.
        Refusal.Unless(call.Info.GuildNo == 0, ResultCode.eGUILD_ALREADY_JOIN_GUILD);
        // Takes the application off both sides. The guild is opened only if it still exists. The
        // time in Asked may stay, as GuildDays reads it only for guilds in this list.
        call.Get<GuildApplications>().Guilds.Remove(request.nGuildNo);
        if (call.Store.World.Get<Guilds>().Names.ContainsKey(request.nGuildNo))
            Guild.Of(call.Store, request.nGuildNo).Applicants.Remove(call.Account.No);
        return new GuildJoinCancelRes { listJoinRequestGuild = Pending(call) };
    }

    static GuildSendJoinRequestListRes ListPending(Call call, GuildSendJoinRequestListReq request) =>
        new() { listGuildInfo = Pending(call) };

    /// <summary>Plain members may look, too, but see nothing: without an answer they would see no members either.</summary>
    static GuildRecvJoinRequestListRes ListApplicants(Call call, GuildRecvJoinRequestListReq request)
    {
        var guild = Guild.Of(call);
        // Require still refuses someone who is not in the guild; only the rank decides between the
        // list and an empty one.
        return new GuildRecvJoinRequestListRes
        {
            listJoinReqUser = guild.Require(call).Position is eGuildPosition.Master or eGuildPosition.DeputyMaster
                ? guild.ShowApplicants(call)
                : [],
        };
    }

    static GuildJoinResponseRes Answer(Call call, GuildJoinResponseReq request)
    {
        var guild = Guild.Of(call);
        guild.RequireOfficer(call);
        // Another officer may have given the same answer a moment ago.
        var isPending = guild.Applicants.Remove(request.UserNo);
        // With no application left, the answer passes only if it matches how things stand.
        // Accepting someone who is already a member or rejecting someone who is not one succeeds
        // and changes nothing; accepting a stranger is refused.
        Refusal.Unless(
            isPending || request.IsAccept == guild.Find(request.UserNo) is not null,
            ResultCode.eGUILD_NOT_EQUAL_MEMBER
        );
        if (isPending)
            Decide(call, guild, call.Store.FindAccount(request.UserNo)!, request.IsAccept);
        return new GuildJoinResponseRes
        {
            bAccept = request.IsAccept,
            listGuildMember = guild.ShowMembers(call),
            listRecvJoinReqUser = guild.ShowApplicants(call),
        };
    }

    static void Decide(Call call, Guild guild, Account applicant, bool isAccept)
    {
        // Answer has taken the application off the guild's side, and this takes it off the
        // account's, whichever way the decision goes.
        applicant.Get<GuildApplications>().Guilds.Remove(guild.Info.GuildNo);
        if (isAccept)
        {
            // Checked again here because time has passed since the application, and Enter would
            // not refuse.
            Refusal.Unless(applicant.Info.GuildNo == 0, ResultCode.eGUILD_ALREADY_JOIN_GUILD);
            Refusal.Unless(guild.HasRoom(call), ResultCode.eGUILD_FULL_MAX_MEMBER);
            Enter(call, guild, applicant);
        }
    }

    /// <summary>Of any guild.</summary>
    static GuildMemberListRes ListMembers(Call call, GuildMemberListReq request) =>
        new() { listGuildMember = Find(call, request.nGuildNo).ShowMembers(call) };

    /// <summary>A master has to hand the guild over first; the last member ends it.</summary>
    static GuildEscapeRes Leave(Call call, GuildEscapeReq request)
    {
        var guild = Guild.Of(call);
        var member = guild.Require(call);
        // A guild is not to be left without a master, unless nobody remains to be led.
        Refusal.Unless(
            member.Position != eGuildPosition.Master || guild.Members.Count == 1,
            ResultCode.eGUILD_MASTER_CANNOT_ESCAPE
        );
        Leave(call, guild, member);
        // Set here and not in the shared Leave below, so a neighbour who makes room in Enter gets
        // no waiting time. Leaving at 12:00 allows joining again at 13:00.
        call.Get<GuildApplications>().NextJoin = call.Now + RejoinDelay;
        return new GuildEscapeRes { UserBase = call.Snapshot().ToCopy() };
    }

    /// <summary>
    /// Also used by Enter for a neighbour who gives up a place.
    /// </summary>
    static void Leave(Call call, Guild guild, GuildMember member)
    {
        guild.Remove(call, member);
        guild.Announce(call, GuildNotice.Left, call.Store.FindAccount(member.No)!.Info.UserName);
        // Repeats in the chat the notice that Announce has just put at the top of the board. It
        // depends on that order and on the newest line being the first.
        call.Server.Chat.SayToGuild(guild.Info.GuildNo, null, guild.Board[0].Message);
    }

    static GuildEscapeDelayTimeRes TellNextJoin(Call call, GuildEscapeDelayTimeReq request) =>
        new() { EndDateTime = call.Get<GuildApplications>().NextJoin };

    /// <summary>
    /// Writes both sides of an application. The time in Asked starts the three minutes after which
    /// GuildDays.AnswerApplications may admit the player.
    /// </summary>
    public static void Apply(Call call, Guild guild, Account account)
    {
        var own = account.Get<GuildApplications>();
        own.Guilds.Add(guild.Info.GuildNo);
        own.Asked[guild.Info.GuildNo] = call.Now;
        guild.Applicants.Add(account.No);
    }

    /// <summary>Makes an account a member, and forgets where else it has applied.</summary>
    public static GuildMember Enter(Call call, Guild guild, Account account)
    {
        // Its wars and the last season's reward are those of the members so far.
        if (guild.Members.Count > 0)
            WarLadder.CatchUp(call);
        // The list may include the guild being entered, so its own applicant entry goes as well.
        // This has to happen before the list is cleared, as it is the only guide to those guilds.
        var own = account.Get<GuildApplications>();
        foreach (var other in own.Guilds)
            Guild.Of(call.Store, other).Applicants.Remove(account.No);
        own.Guilds.Clear();
        own.Asked.Clear();
        // In a full guild of 30, one neighbour leaves and the newcomer is the thirtieth again. If
        // nobody yields, the account is added all the same, so callers check for room beforehand.
        if (guild.Members.Count >= guild.MostMembers(call) && guild.Yielding(call) is { } neighbour)
            Leave(call, guild, neighbour);
        guild.Announce(call, GuildNotice.Joined, account.Info.UserName);
        return guild.Add(account, call.Now);
    }

    /// <summary>Refuses one that is too long.</summary>
    public static string Text(string text, int longest = GuildTexts.LongestNotice)
    {
        // A text of exactly the longest length passes, and so does an empty one. It is returned
        // unchanged, so callers can check and assign in one step.
        Refusal.Unless(text.Length <= longest, ResultCode.eCOMMENT_WRITE_FAIL);
        return text;
    }

    /// <summary>
    /// For numbers and names that come from a request: a guild must be listed and not closed before
    /// it is opened.
    /// </summary>
    static Guild Find(Call call, long no) =>
        call.Store.World.Get<Guilds>().Names.ContainsKey(no) && !Guild.IsClosed(call.Store, no)
            ? Guild.Of(call.Store, no)
            : throw new Refusal(ResultCode.eGUILD_NOT_EXIST);

    static List<_GUILD> Pending(Call call)
    {
        var own = call.Get<GuildApplications>();
        var names = call.Store.World.Get<Guilds>().Names;
        // Guilds that have ended since are dropped from the stored list itself, not just from the
        // answer, and before Guild.Of would be called for them.
        own.Guilds.RemoveAll(no => !names.ContainsKey(no));
        return own.Guilds.ConvertAll(no => Guild.Of(call.Store, no).Show(call));
    }
}

/// <summary>An account's requests to join guilds.</summary>
[Stored("GuildApplications")]
public sealed class GuildApplications
{
    /// <summary>
    /// Guilds whose answer is pending, in the order asked. Each has this account among its
    /// Applicants in turn.
    /// </summary>
    public List<long> Guilds { get; set; } = [];

    /// <summary>When each guild was last asked.</summary>
    public Dictionary<long, DateTime> Asked { get; set; } = [];
    /// <summary>
    /// The earliest time for joining another guild. It keeps its default until the player first
    /// leaves one.
    /// </summary>
    public DateTime NextJoin { get; set; }
}
