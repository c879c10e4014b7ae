/*
 * Chooses what the assistant recommends in each of its groups. SetGroup gathers the server's
 * records and the assistant's own guide rows for the group, drops those that lead to the present
 * screen, and marks what the player's history says was shown. GetElementOrder then draws one of
 * the rest, which becomes a slot in the window and joins the history. The subclasses only name
 * their group. The balloon uses the same draw for its own candidates, without a history.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Assistant;

/// <summary>A recommendation that may be shown: the server's, or one of the assistant's own tips.</summary>
public sealed record RiruVivDTO(UTable_RiruViv LocalData, _JARVIS? ServerData = null)
{
    public bool isGuide => ServerData == null;

    /// <summary>Shown before in this round.</summary>
    public bool used { get; set; }

    /// <summary>What the assistant says about it, with the server's numbers.</summary>
    public string Sentence
    {
        get
        {
            var text = Tables.GetGameStringTableText(LocalData.operator_string_id);
            // Tips and records without values keep the raw text, braces included. Otherwise there
            // must be at least as many values as the text has places, since string.Format throws
            // when a place such as {1} has no value.
            return ServerData is { } record && Values(record) is { } values ? string.Format(text, values) : text;
        }
    }

    /// <summary>What fills the text of a server's card; nothing for a text without places.</summary>
    static object[]? Values(_JARVIS record) =>
        record.type switch
        {
            eJarvisType.ITEM_COUNT => [record.value2],
            eJarvisType.GUILD_POINT_COUNT
            or eJarvisType.FRIEND_REQUEST_COUNT
            or eJarvisType.FRIEND_POINT_CHECK
            or eJarvisType.GUILD_REQUEST_COUNT
            or eJarvisType.ACHIEVE_REWARD_COUNT => [record.value1],
            eJarvisType.TIME_CHECK
            or eJarvisType.STAMINA_COUNT_MIN_PERCENT
            or eJarvisType.STAMINA_COUNT_MAX_PERCENT
            or eJarvisType.STORAGE_PERCENT
            or eJarvisType.SECRET_STAGE_CHECK => [record.value1, record.value2],
            eJarvisType.DYNAMIC_STAGE_CHECK => [TimeUntil(record.dateValue)],
            _ => null,
        };

    /// <summary>It stands within a sentence, where no line may end between "3 d" and "11 h".</summary>
    static string TimeUntil(DateTime end) =>
        UIBaseCtrl
            .MakeTimeLeftStr((Player.GetServerUtcTimeToNow(end) - Player.GetNowTime()).TotalSeconds)
            .Trim()
            .Replace(' ', '\u00A0');
}

/// <summary>Chooses the recommendation of one group: what wasn't shown yet, by priority, then by chance.</summary>
public abstract class GroupBaseCtrl : UIBaseCtrl
{
    public MainCtrl window;

    public static IEnumerable<UTable_RiruViv> GuideRows =>
        Tables.GetRiruVivTableList().Where(row => row.operator_category_id == (int)RECOMMEND_GROUP.Guide);

    protected abstract RECOMMEND_GROUP Group { get; }

    /// <summary>What a group has shown in this run of the game.</summary>
    public static List<int>? HistoryOf(RECOMMEND_GROUP group) =>
        group switch
        {
            RECOMMEND_GROUP.Information => Player.riruVivHistoryInformationList,
            RECOMMEND_GROUP.InformationAndContents => Player.riruVivHistoryInformationAndContentsList,
            RECOMMEND_GROUP.Contents => Player.riruVivHistoryContentsList,
            _ => null,
        };

    /// <summary>
    /// HistoryOf gives null for groups it doesn't list. The three subclasses all name listed ones;
    /// a new subclass needs its own history there.
    /// </summary>
    public void SetGroup(JarvisListRes res) => Distribution(res, Group, HistoryOf(Group)!);

    void Distribution(JarvisListRes res, RECOMMEND_GROUP type, List<int> history)
    {
        // Without server records the group is neither filled nor hidden, and guide rows aren't
        // considered.
        if (res.listJarvis.Count == 0)
            return;
        List<RiruVivDTO> candidates = [];
        foreach (var record in res.listJarvis)
            if (Tables.GetRiruVivTable(record.JarvisId) is { } row && row.operator_category_id == (int)type)
                candidates.Add(new(row, record));
        // Guide rows have Guide as their category, so the group they belong to is read from
        // operator_group_id instead.
        candidates.AddRange(GuideRows.Where(row => row.operator_group_id == (int)type).Select(row => new RiruVivDTO(row)));
        candidates.RemoveAll(candidate => candidate.LocalData.operator_short_cut == $"{Player.loadingToNextSceneMode}");
        if (candidates.Count == 0)
        {
            window.SetHideGroup(type);
            return;
        }
        // Once every candidate was shown, a new round begins. With candidates 3 and 7, a history
        // of 3 leaves only 7 to draw, while a history of 3 and 7 is emptied and both can come
        // again. This must precede the marking below, or nothing would be left to draw.
        if (candidates.TrueForAll(candidate => history.Contains(candidate.LocalData.id)))
            history.Clear();
        foreach (var candidate in candidates)
            candidate.used = history.Contains(candidate.LocalData.id);
        if (GetElementOrder(candidates) is not { } chosen)
            return;
        MakeRecommendSlot(chosen, type, window.preRecommendSlot, window.RecommendList);
        // The list belongs to the player, not to this window, so the choice is remembered when the
        // window is opened again.
        history.Add(chosen.LocalData.id);
        window.RecommendAmount--;
    }

    public static RiruVivDTO? GetElementOrder(List<RiruVivDTO> candidates)
    {
        var pool = candidates.FindAll(candidate => !candidate.used);
        // Max would throw on an empty pool; DefaultIfEmpty makes it 0, and the method then ends
        // with null.
        var priority = pool.Select(candidate => candidate.LocalData.operator_priority).DefaultIfEmpty().Max();
        pool.RemoveAll(candidate => candidate.LocalData.operator_priority != priority);
        if (pool.Count == 1)
            return pool[0];
        // The sum itself can be drawn, which favours the first candidate a little.
        var draw = Rng.Int(0, Math.Max(0, pool.Sum(candidate => candidate.LocalData.operator_chance)) + 1);
        // Walks through the chances until the draw is used up. With chances 30 and 70, a draw of 0
        // to 30 takes the first; 31 to 100 becomes 1 to 70 and takes the second. If all chances
        // are 0, the draw is 0 and the first candidate wins.
        foreach (var candidate in pool)
        {
            if (candidate.LocalData.operator_chance >= draw)
                return candidate;
            draw -= candidate.LocalData.operator_chance;
        }
        return null;
    }

    void MakeRecommendSlot(RiruVivDTO dto, RECOMMEND_GROUP type, SceneObject template, List<RecommendSlotBase> slotList)
    {
        // Group values count from 1 and the roots from 0, so a group's value also fixes the place
        // of its root in the window.
        var slot = slotList.AddCell(window.recommendSlotRoot[(int)type - 1], template);
        slot.Window = window;
        slot.MakeSlot(dto);
        slot.selectBtn.Clicked.Set(slot.GoToRecommendScene);
        slot.SetContentLock();
    }
}

public sealed class InformationCtrl : GroupBaseCtrl
{
    protected override RECOMMEND_GROUP Group => RECOMMEND_GROUP.Information;
}

public sealed class InformationAndContentsCtrl : GroupBaseCtrl
{
    protected override RECOMMEND_GROUP Group => RECOMMEND_GROUP.InformationAndContents;
}

public sealed class ContentsCtrl : GroupBaseCtrl
{
    protected override RECOMMEND_GROUP Group => RECOMMEND_GROUP.Contents;
}
