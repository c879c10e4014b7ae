/*
 * Works out how far an account is towards each hero book reward and pays those that are due.
 * Creating an instance raises the best grades stored in the HeroBook from the heroes held now, and
 * the other methods read that book. Grades, Realms and Groups turn table rows into goals through
 * Goal; each claim method rebuilds its list, has the row checked by RefuseUnlessReady, records it
 * as claimed and then gives the reward. Goals are computed anew at each call, so a claim shows in
 * the next list from the same instance.
 */
using Kestrin.Data;
using static Kestrin.Data.eAchieveType;
using static Kestrin.Data.UGameDefine;
using GradeType = Kestrin.Data.UTable_UnitGradeReward.GradeType;

namespace Kestrin.Server;

/// <summary>What the hero book pays: for the grades of each hero, for a realm's heroes, for groups of heroes.</summary>
sealed class BookRewards
{
    readonly Call call;
    readonly HeroBook book;

    public BookRewards(Call call)
    {
        this.call = call;
        book = call.Get<HeroBook>();
        foreach (var hero in call.Info._listUnitInfo)
        {
            var kind = KindOf(hero);
            // Values only rise: a stored 6 stays 6 when the hero held now has grade 4, so progress
            // outlives the hero that made it. Both dictionaries get an entry for each kind held,
            // even at 0, which lets ReadyCategories go by the keys of Grades alone.
            book.Grades[kind] = Math.Max(book.Grades.GetValueOrDefault(kind), hero._nGrade);
            book.Awakenings[kind] = Math.Max(book.Awakenings.GetValueOrDefault(kind), hero._nUltimateGrade);
        }
    }

    /// <summary>Kinds of heroes with a reward to fetch.</summary>
    public List<int> ReadyCategories() => [.. book.Grades.Keys.Where(IsReady)];

    /// <summary>The hero's kind when it has a reward to fetch, else 0.</summary>
    public int ReadyCategoryOf(_UNIT_INFO hero) => KindOf(hero) is var kind && IsReady(kind) ? kind : 0;

    public bool HasReadyCollection() =>
        Realms().Concat(Groups()).Any(goal => goal.progressType == (byte)ACHIEVE_TYPE_READY_REWARD);

    /// <summary>
    /// Rows for normal stars are measured against the best grade, the others against the best
    /// awakening. A kind that the book doesn't know counts as 0.
    /// </summary>
    public List<_UNITBOOK_ACHIEVE_INFO> Grades(int kind) =>
        [
            .. Rows(kind)
                .Select(row =>
                    Goal(
                        eUnitBookAchieveType.Unit_Grade,
                        row.id,
                        (row.Stars == GradeType.Normal ? book.Grades : book.Awakenings).GetValueOrDefault(kind),
                        row.unit_grade,
                        book.GradesClaimed.Contains(GradeKey(kind, row.id))
                    )
                ),
        ];

    /// <summary>
    /// Counts kinds, not table rows: several met rows with the same max_level_category_id add one
    /// to their realm.
    /// </summary>
    public List<_UNITBOOK_ACHIEVE_INFO> Realms() =>
        [
            .. call
                .Tables.GetGroupCollectRewardList()
                .Select(row =>
                    Goal(
                        eUnitBookAchieveType.Nation_Collect,
                        row.id,
                        MetKinds.Count(unit => unit.unit_group == row.unit_group),
                        row.group_collect_condition,
                        book.RealmsClaimed.Contains(row.id)
                    )
                ),
        ];

    /// <summary>
    /// Unlike the realms, this looks for the exact unit ids of the row in Met, so another row of
    /// the same kind doesn't stand in for a listed one.
    /// </summary>
    public List<_UNITBOOK_ACHIEVE_INFO> Groups() =>
        [
            .. call
                .Tables.GetUnitCollectRewardList()
                .Select(row =>
                    Goal(
                        eUnitBookAchieveType.Unit_Collect,
                        row.id,
                        row.GetCollectUnitTableIdList().Count(book.Met.Contains),
                        row.GetCollectUnitTableIdList().Count,
                        book.GroupsClaimed.Contains(row.id)
                    )
                ),
        ];

    public _REWARD_ITEM ClaimGrade(int kind, int id)
    {
        // The check comes before any change, so a refused claim leaves the book as it was and
        // gives nothing.
        RefuseUnlessReady(Grades(kind), id);
        book.GradesClaimed.Add(GradeKey(kind, id));
        var row = call.Tables.GetUnitGradeReward(id)!;
        return call.Gifts.Give((eTableType)row.grade_reward_type, row.grade_reward_id, row.grade_reward_count)[0];
    }

    public _REWARD_ITEM ClaimRealm(int id)
    {
        RefuseUnlessReady(Realms(), id);
        book.RealmsClaimed.Add(id);
        var row = call.Tables.GetGroupCollectReward(id)!;
        return call.Gifts.Give(
            (eTableType)row.group_collect_reward_type,
            row.group_collect_reward_id,
            row.group_collect_reward_count
        )[0];
    }

    public _REWARD_ITEM ClaimGroup(int id)
    {
        RefuseUnlessReady(Groups(), id);
        book.GroupsClaimed.Add(id);
        var row = call.Tables.GetUnitCollectReward(id)!;
        return call.Gifts.Give(
            (eTableType)row.unit_collect_reward_type,
            row.unit_collect_reward_id,
            row.unit_collect_reward_count
        )[0];
    }

    /// <summary>Heroes ever owned, each kind once; material units don't count.</summary>
    IEnumerable<UTable_Unit> MetKinds =>
        book
            .Met.Select(call.Tables.GetUnitTable)
            .OfType<UTable_Unit>()
            .Where(unit => unit.ExclusiveType == EXCLUSIVE_TYPE.None)
            .DistinctBy(unit => unit.max_level_category_id);

    /// <summary>
    /// Unique while row ids stay below 100,000: kind 1203 with row 45 gives 120,300,045. The long
    /// factor keeps large kinds from overflowing an int. Stored claims depend on this formula.
    /// </summary>
    static long GradeKey(int kind, int row) => kind * 100_000L + row;

    /// <summary>
    /// Needs a table row for the hero's unit id; without one this throws, and so does the
    /// constructor.
    /// </summary>
    int KindOf(_UNIT_INFO hero) => call.Tables.GetUnitTable(hero._nUnitId)!.max_level_category_id;

    bool IsReady(int kind) => Grades(kind).Exists(goal => goal.progressType == (byte)ACHIEVE_TYPE_READY_REWARD);

    IEnumerable<UTable_UnitGradeReward> Rows(int kind)
    {
        // A kind is itself used as a unit id here, to find the group of its rewards. An unknown
        // kind falls back to group 0.
        var group = call.Tables.GetUnitTable(kind)?.grade_reward_group ?? 0;
        return call.Tables.GetUnitGradeRewardList().Where(row => row.grade_reward_group == group);
    }

    static void RefuseUnlessReady(List<_UNITBOOK_ACHIEVE_INFO> goals, int id)
    {
        var goal = goals.Find(goal => goal.tableId == id) ?? throw new Refusal(ResultCode.eACHIEVE_INVALID_ID);
        // This has to come before the next check, which would otherwise refuse a claimed goal as
        // one not yet reached.
        Refusal.Unless(goal.progressType != (byte)ACHIEVE_TYPE_CLEAR, ResultCode.eACHIEVE_ALREADY_CLEAR);
        Refusal.Unless(goal.progressType == (byte)ACHIEVE_TYPE_READY_REWARD, ResultCode.eACHIEVE_NOT_PREREQUISITE);
    }

    /// <summary>
    /// A claim outranks the count. With a goal of 5, a count of 3 is in progress with quantity 3,
    /// and a count of 7 is ready with quantity 5, as the quantity is capped at the goal.
    /// </summary>
    static _UNITBOOK_ACHIEVE_INFO Goal(eUnitBookAchieveType kind, int id, int count, int goal, bool isClaimed) =>
        new()
        {
            achieveType = kind,
            tableId = id,
            qty = Math.Min(count, goal),
            progressType = (byte)(
                isClaimed ? ACHIEVE_TYPE_CLEAR
                : count >= goal ? ACHIEVE_TYPE_READY_REWARD
                : ACHIEVE_TYPE_PROGRESS
            ),
        };
}
