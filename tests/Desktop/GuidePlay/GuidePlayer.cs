/*
 * Plays one account through the guide missions on simulated time, in visits at fixed hours, until
 * the wanted chapters are done. Each round of Play saves the account, starts the game if a new day
 * has come, and follows missions before, between and after the errands. Next asks the server which
 * mission is due and passes it to Note, which holds the present mission and the list of long
 * waits, and reports a chapter once the mission belongs to another. Try sets the crew's rules for
 * a goal, lets the crew grow, and then leaves the mission to the deeds.
 */
using Kestrin.Client;
using Kestrin.Client.Achievements;
using Kestrin.Client.Lobby;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Tests;

/// <summary>Plays the guide missions one after the other, and tells what each chapter took.</summary>
sealed class GuidePlayer
{
    const int MostDays = 200;

    /// <summary>A player looks in three times a day.</summary>
    static readonly int[] visits = [8, 13, 20];

    /// <summary>Gold that the deeds themselves cost.</summary>
    static readonly Dictionary<Goal, int> prices = new()
    {
        [Goal.Encore] = 2000,
        [Goal.Puzzle] = 1500,
        [Goal.TimeShop] = 3000,
    };

    readonly GuideGame game;
    readonly Action<string> tell;
    readonly GuideDeeds deeds;
    readonly GuideErrands errands;
    readonly GuideCrew crew;

    /// <summary>When the present mission and chapter became the next.</summary>
    DateTime begun,
        missionSince;
    /// <summary>
    /// The mission that Next saw last. Null before the first answer and when none is left.
    /// </summary>
    UTable_Achieve? present;
    readonly List<string> waits = [];

    public GuidePlayer(GuideGame game, Action<string> tell)
    {
        this.game = game;
        this.tell = tell;
        crew = new GuideCrew(game);
        errands = new GuideErrands(game);
        deeds = new GuideDeeds(game, crew);
    }

    /// <summary>A folder for the account as it stood at each chapter's end and at the last visit.</summary>
    public string? SavesTo { get; init; }

    static UGameTableManager Tables => UGameTableManager.Instance;

    /// <summary>Until these chapters are done.</summary>
    public void Play(int chapters)
    {
        // Set once and not per chapter, so the reported days count from the player's first day,
        // also in a game that goes on from a saved folder.
        begun = game.Begun;
        missionSince = Clock.UtcNow;
        // The day starts at MinValue so that the first round always starts the game. Later rounds
        // of the same day go on in the running game.
        for (var day = DateTime.MinValue; ; game.Later(NextVisit() - Clock.UtcNow))
        {
            // Saved before anything is done in this visit, so after a DeadEnd the folder holds the
            // state that led to it.
            Save("last");
            if (day != Clock.UtcNow.Date)
                game.Start();
            day = Clock.UtcNow.Date;
            FollowMissions(chapters);
            errands.Run();
            FollowMissions(chapters);
            errands.UseUpStamina();
            FollowMissions(chapters);
            // Next has already called Note here, so the last wanted chapter is reported before the
            // return.
            if (Next() is not { } left || Row(left).achieve_group_sort > chapters)
                return;
            if (Clock.UtcNow > begun.AddDays(MostDays))
                throw new DeadEnd($"{left.achieveId} isn't done after {MostDays} days");
        }
    }

    void Save(string name)
    {
        if (SavesTo != null)
            game.Save(Path.Combine(SavesTo, name));
    }

    static DateTime NextVisit()
    {
        var today = Clock.UtcNow.Date;
        // The appended hour is 24 + 8 = 32, tomorrow at 8. At 21:00 the hours 8, 13 and 20 are
        // past and 32 is taken; at 13:00 sharp it is 20, as the time must be later than now.
        return visits.Append(24 + visits[0]).Select(hour => today.AddHours(hour)).First(time => time > Clock.UtcNow);
    }

    /// <summary>Until one can't be done yet.</summary>
    void FollowMissions(int chapters)
    {
        // The mission and its count at the last try. If a try leaves both as they were, say at 3,
        // another would bring nothing now and the visit goes on; if the count rose to 4, it is
        // tried again.
        var (tried, reached) = (0, 0);
        while (Next() is { } record && Row(record) is var mission && mission.achieve_group_sort <= chapters)
            if (record.IsReady())
                game.Play("click guideMissionBtn\nwait storyConfirm\nsleep 1\nclick storyConfirm");
            else if ((tried, reached) == (record.achieveId, record.qty))
                return;
            else
            {
                (tried, reached) = (record.achieveId, record.qty);
                Try(mission);
            }
    }

    static UTable_Achieve Row(_ACHIEVE_INFO record) => Tables.GetAchieveTable(record.achieveId)!;

    static string NameOf(UTable_Achieve mission) => Tables.GetGameStringTableText(mission.achieve_name);

    void Try(UTable_Achieve mission)
    {
        game.Trace?.Invoke($"{Clock.UtcNow:MM-dd HH:mm} {mission.id} {NameOf(mission)} {Means()}");
        var goal = (Goal)mission.achieve_condition_type;
        // Both rules are set anew for each try, before the crew spends anything. A goal without a
        // price reserves 0.
        crew.Reserve = prices.GetValueOrDefault(goal);
        crew.RaisesOne = goal is Goal.HeroGrade or Goal.HeroLevel;
        // The first chapter says itself how heroes grow. These goals need the other heroes and all the gold.
        if (
            mission.achieve_group_sort == 1
            || goal is Goal.ClassUp or Goal.Swap or Goal.Recruit or Goal.SpecialLeague
            || goal is Goal.Awaken or Goal.WearEmblem && crew.SavesForAwakening()
        )
            crew.FillTeam();
        else
            crew.Grow();
        game.Play("click guideMissionBtn\nsleep 1");
        deeds.Do(mission);
        // The button for the guide missions is clicked next, and a deed may end on another screen.
        game.GoHome();
    }

    /// <summary>The mission to do now, as the server sees it.</summary>
    _ACHIEVE_INFO? Next()
    {
        // In the lobby the game hands out some rewards by itself.
        game.CloseMessages();
        // A reward handed out during the pause can open a window, so messages are closed again
        // before the server is asked.
        GuideMissionSimpleCtrl.RefreshPanels();
        game.Play("sleep 1");
        game.CloseMessages();
        var next = game.Ask<GuideAchieveRes>((done, refused) => UGameProtocol.instance.RequestGuideAchieve(done, refused))!
            .GuideAchieveList.Find(record => !record.IsCleared());
        Note(next == null ? null : Row(next));
        return next;
    }

    /// <summary>
    /// Called at each look at the missions, but acts only when the mission has changed. At the
    /// first call there is nothing to report, and only the start is noted.
    /// </summary>
    void Note(UTable_Achieve? next)
    {
        if (next?.id == present?.id)
            return;
        // 0.2 days are 4.8 hours, just less than the 5 hours from the visit at 8 to that at 13.
        var days = (Clock.UtcNow - missionSince).TotalDays;
        if (present != null && days > 0.2)
            waits.Add($"{NameOf(present)} ({days:0.0})");
        // Without a next mission the chapter differs too, so the very last one is also told.
        if (present != null && next?.achieve_group_sort != present.achieve_group_sort)
        {
            tell(
                $"{present.achieve_group_sort, 7} {(Clock.UtcNow - begun).TotalDays, 6:0.0}  {Means()}  {string.Join(", ", waits)}"
            );
            waits.Clear();
            Save($"chapter{present.achieve_group_sort}");
        }
        (present, missionSince) = (next, Clock.UtcNow);
    }

    /// <summary>
    /// The columns follow the widths in Note and Means; change them together.
    /// </summary>
    public const string Heading =
        "Chapter    Day   Power     Gold Rubies Heroes  Team                     Missions that took longer than a visit (days)";

    /// <summary>
    /// A hero reads as grade★level/ultimate grade/both skill levels, the last two without a gap:
    /// levels 4 and 5 give 45.
    /// </summary>
    static string Means()
    {
        var wallet = ULocalPlayer.Instance.playerWallet;
        var team = string.Join(
            ' ',
            GuideCrew.Team.Select(hero =>
                $"{hero.unitGrade}★{hero.unitLevel}/{hero.ultimateGrade}/{hero.skillLevels[0]}{hero.skillLevels[1]}"
            )
        );
        return $"{GuideCrew.Power, 6} {wallet.GetUserReource(EWalletType.Gold), 8} {wallet.GetUserReource(EWalletType.Cash), 6} "
            + $"{ULocalPlayer.Instance.netPlayerData.unitDatas.Count, 6}  {team, -23}";
    }
}
