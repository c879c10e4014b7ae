/*
 * Answers the client's requests about the hero book: what is in it, how far its goals are, and the
 * claims. Each operation creates its own BookRewards, which brings the stored grades up to date
 * before anything is listed or paid. Rules and refusals lie there; the operations only pick the
 * call and wrap its result.
 */
using Kestrin.Data;
using static Kestrin.Data.eAchieveType;

namespace Kestrin.Server;

[Operations]
static class HeroBookOperations
{
    static UnitBookRes Open(Call call, UnitBookReq request)
    {
        var book = new BookRewards(call);
        return new UnitBookRes
        {
            listAcquiredUnitId = [.. call.Get<HeroBook>().Met],
            listUnitBookGradeAchieveMaxCateId = book.ReadyCategories(),
            bUnitBookAchieve = book.HasReadyCollection(),
        };
    }

    static UnitGradeAchieveListRes ListGrades(Call call, UnitGradeAchieveListReq request) =>
        new() { UnitGradeAchieveList = new BookRewards(call).Grades(request.UnitMaxLevelCategoryId) };

    /// <summary>
    /// The initialisers run in the order written, so the snapshot is taken after the reward was
    /// given and includes it.
    /// </summary>
    static UnitGradeAchieveRewardRes ClaimGrade(Call call, UnitGradeAchieveRewardReq request) =>
        new()
        {
            Reward = new BookRewards(call).ClaimGrade(request.UnitMaxLevelCategoryId, request.UnitGradeAchieveId),
            User = call.Snapshot(),
        };

    /// <summary>Heroes without a reward to fetch are passed over.</summary>
    static UnitGradeAchieveRewardAllRes ClaimAllGrades(Call call, UnitGradeAchieveRewardAllReq request)
    {
        // One instance serves all claims. Grades returns a finished list, so claiming inside the
        // loop doesn't disturb the enumeration, and ClaimGrade checks each goal again against the
        // current book. Rewards come in the order of the requested kinds, then of the table rows.
        var book = new BookRewards(call);
        var rewards = new List<_REWARD_ITEM>();
        foreach (var kind in request.MaxLevelCateIds.Distinct())
        foreach (var goal in book.Grades(kind).Where(goal => goal.progressType == (byte)ACHIEVE_TYPE_READY_REWARD))
            rewards.Add(book.ClaimGrade(kind, goal.tableId));
        return new UnitGradeAchieveRewardAllRes { Reward = rewards, User = call.Snapshot() };
    }

    static UnitBookAchieveListRes ListCollections(Call call, UnitBookAchieveListReq request)
    {
        var book = new BookRewards(call);
        return new UnitBookAchieveListRes { NationCollectAchieveList = book.Realms(), UnitCollectAchieveList = book.Groups() };
    }

    static UnitBookNationCollectAchieveRewardRes ClaimRealm(Call call, UnitBookNationCollectAchieveRewardReq request) =>
        new() { Reward = new BookRewards(call).ClaimRealm(request.UnitBookNationCollectAchieveId), User = call.Snapshot() };

    static UnitBookUnitCollectAchieveRewardRes ClaimGroup(Call call, UnitBookUnitCollectAchieveRewardReq request) =>
        new() { Reward = new BookRewards(call).ClaimGroup(request.UnitBookUnitCollectAchieveId), User = call.Snapshot() };
}
