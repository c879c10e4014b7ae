/*
 * Names the conditions under which progress is counted. Goals casts the condition types of the
 * achievement tables to these values, so the numbers must agree with the tables.
 */
namespace Kestrin.Server;

/// <summary>What goals ask for, numbered as in content/tables/conditions.csv, where each one's value is explained.</summary>
public enum Goal
{
    /// <summary>
    /// Ten names to a row: TowerFloor is 11, FirstDefeat 70. Inserting one would shift those after
    /// it, up to RaidJoin.
    /// </summary>
    SignIn = 1, ClearStage, BreakGuard, DragSkill, UseSkill, BeatMonsters, BeatElites, BeatBosses, ClearStages, UseStamina,
    TowerFloor, AccountLevel, AutoClear, BeatBoss, Reinforce, HeroLevel, ClassUp, HeroGrade, TrainSkill, Awaken,
    OrbLevel, OrbBuild, WearOrbs, WearSet, WearEmblem, Summon, TenSummon, OwnHeroes, ShoreLeave, Swap,
    Recruit, SendGift, GiftFriends, GiftDays, AskFriend, FriendBattle, FriendsBeside, VisitFriend, Like, Comment,
    Invite, Versus, VersusWin, SpecialLeague, SpecialWin, League, Airship, Card, Explore, Encore,
    EncoreWave, Puzzle, TimeShop, Secret, RegionRaid, RegionDamage, JoinGuild, GuildSignIn, GuildMission, GuildChat,
    GuildDamage, Territory, TerritoryWin, AllOfGroup, WithLast, Chapter, Stars, EventStage, Package, FirstDefeat,
    RaidJoin = 113, RaidBoost = 116,
}
