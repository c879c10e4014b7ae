/*
 * Shows the recommended teams for one row of the contents statistics table, found by narrowing
 * down a tab's rows. A tab leads to OnSelectCategory, which goes through OnSelectSubType for a
 * middle and a bottom choice where the rows have them, and ends in Ask; the answer is drawn by
 * ShowTeams. Filling a list also selects an entry in it, so a preselection and a press take the
 * same path. OnCreated has to wire the tabs before SetSelectCategory switches one on, as the
 * request starts from the tab's handler.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.ContentsStatistics;

/// <summary>
/// A tab for each kind of content, up to two lists that narrow it down, and the teams. The calling screen may preselect all three
/// in the player's goToStatistics fields.
/// </summary>
public sealed class HudCtrl : UIBaseCtrl
{
    /// <summary>Each carries its kind's number in the table as an <see cref="InstantValue"/>.</summary>
    public Toggle[] categoryToggles;
    public Label[] categoryLabels;

    /// <summary>Holds both lists.</summary>
    public Grid comboBoxRoot;
    public SubTypeList comboBoxType1,
        comboBoxType2;
    public SceneObject noDataNoticeRoot,
        uiTimeLabel;
    public Label uiTimeValue;
    public ScrollView recommendTeamScrollView;
    public Grid recommendTeamGrid;
    public SceneObject recommendTeamItem;

    /// <summary>
    /// Grows to the longest answer so far and is reused; entries beyond the current answer are
    /// hidden, not destroyed.
    /// </summary>
    readonly List<StatisticsItem> recommendTeamItems = [];

    /// <summary>
    /// Runs parallel to categoryToggles: the number at an index belongs to the tab at that index.
    /// </summary>
    int[] categoryTypeNums = [];

    List<UTable_ContentsStatistics> currentContentsStatisticsTables = [];
    /// <summary>
    /// The last choice in each list, offered to Fill as the preferred entry; 0 prefers none.
    /// </summary>
    int currentSubTypeMiddleNum,
        currentSubTypeBottomNum;

    /// <summary>The next choice of a tab keeps what the calling screen has preselected.</summary>
    bool isEnableShortcut;
    /// <summary>
    /// The row id of the latest request, against which answers are checked.
    /// </summary>
    int askedId;

    public override void OnCreated()
    {
        categoryTypeNums = Array.ConvertAll(categoryToggles, tab => tab.Get<InstantValue>()!.intValues[0]);
        for (var i = 0; i < categoryToggles.Length; i++)
        {
            var tab = categoryToggles[i];
            var category = Tables.GetContentsStatisticsTableList(categoryTypeNums[i]);
            // A kind without rows has no tab, so the handlers below can rely on category[0].
            tab.Object.SetActive(category.Count > 0);
            if (category.Count == 0)
                continue;
            Write(categoryLabels.ElementAtOrDefault(i), Tables.GetGameStringTableText(category[0].type_string_id));
            tab.Changed.Set(() =>
            {
                // The handler also has to ignore the change of a tab that goes off, or the tab
                // being left would request its data too.
                if (tab.Value)
                    OnSelectCategory(category);
            });
        }
        noDataNoticeRoot.SetActive(false);
        ShowDate(null);
    }

    public void SetSelectCategory()
    {
        // A number that no tab has gives index -1 and so null; this and a hidden tab both fall
        // back to the first visible one.
        var wanted = categoryToggles.ElementAtOrDefault(Array.IndexOf(categoryTypeNums, Player.goToStatisticsType));
        if (wanted is not { Object.ActiveSelf: true })
            wanted = Array.Find(categoryToggles, tab => tab.Object.ActiveSelf);
        currentSubTypeMiddleNum = Player.goToStatisticsSubTypeMiddle;
        currentSubTypeBottomNum = Player.goToStatisticsSubTypeBottom;
        // Must be set before the tab fires below, because OnSelectCategory reads it and clears it
        // again.
        isEnableShortcut = true;
        // The request is used up here, so that a later visit without a preselection doesn't repeat
        // it.
        Player.goToStatisticsType = 0;
        Player.goToStatisticsSubTypeMiddle = 0;
        Player.goToStatisticsSubTypeBottom = 0;
        if (wanted == null)
            return;
        // The tab that is on already requests its data anew, too.
        if (wanted.Value)
            wanted.Changed.Fire();
        else
            wanted.Value = true;
    }

    void OnSelectCategory(List<UTable_ContentsStatistics> category)
    {
        currentContentsStatisticsTables = category;
        if (!isEnableShortcut)
        {
            currentSubTypeMiddleNum = 0;
            currentSubTypeBottomNum = 0;
        }
        isEnableShortcut = false;
        comboBoxRoot.Object.SetActive(category.Count > 1);
        // Keeps the first row for each middle number: rows with middles 1, 1, 2 give two entries.
        // OnSelectSubType relies on that first row to tell whether the middle has bottoms.
        var middles = category.Where(row => row.middle != 0).DistinctBy(row => row.middle).ToList();
        comboBoxType1.Object.SetActive(middles.Count > 0);
        if (middles.Count > 0)
            OnSelectSubType(
                comboBoxType1.Fill(middles, SubTypeSelectItem.ESubType.UseMiddle, currentSubTypeMiddleNum, OnSelectSubType)
            );
        else if (category.Count > 1)
            ShowBottoms(category);
        else
            Ask(category[0]);
    }

    void ShowBottoms(List<UTable_ContentsStatistics> rows)
    {
        comboBoxType2.Object.SetActive(true);
        // The bottom number survives a change of the middle. If 2 was chosen and the new middle
        // has bottoms 1 and 3, Fill finds no match and returns the entry for 1.
        OnSelectSubType(comboBoxType2.Fill(rows, SubTypeSelectItem.ESubType.UseBottom, currentSubTypeBottomNum, OnSelectSubType));
    }

    public void OnSelectSubType(SubTypeSelectItem item)
    {
        comboBoxType1.Close();
        comboBoxType2.Close();
        if (item.SubType == SubTypeSelectItem.ESubType.UseBottom)
        {
            currentSubTypeBottomNum = item.TypeNum;
            comboBoxType2.selectLabel.Text = item.uiLabel.Text;
            Ask(item.Row);
            return;
        }
        currentSubTypeMiddleNum = item.TypeNum;
        comboBoxType1.selectLabel.Text = item.uiLabel.Text;
        if (item.Row.bottom != 0)
        {
            // Goes back to the whole category, since the entry itself holds just the first row of
            // its middle.
            ShowBottoms(currentContentsStatisticsTables.FindAll(row => row.middle == item.TypeNum));
            return;
        }
        comboBoxType2.Object.SetActive(false);
        Ask(item.Row);
    }

    public void OnOpenSubType1()
    {
        comboBoxType2.Close();
        comboBoxType1.OpenOrClose();
    }

    public void OnOpenSubType2()
    {
        comboBoxType1.Close();
        comboBoxType2.OpenOrClose();
    }

    void Ask(UTable_ContentsStatistics row)
    {
        comboBoxRoot.Reposition();
        // Set before the request goes out, so that an answer to an earlier choice no longer
        // matches and is dropped.
        askedId = row.id;
        UGameProtocol.instance.RequestRecommendTeamInfoReq(
            row.id,
            answer =>
            {
                // The player may have chosen something else meanwhile.
                if (this.Lives() && answer is RecommendTeamInfoRes res && res.StatisticsTableId == askedId)
                    ShowTeams(res);
            },
            () =>
            {
                // Without an answer the lists disappear and an empty result brings up the notice.
                // The next choice of a tab decides anew whether the lists show.
                comboBoxRoot.Object.SetActive(false);
                ShowTeams(new RecommendTeamInfoRes());
            }
        );
    }

    void ShowTeams(RecommendTeamInfoRes res)
    {
        // The two lists have different element types, so both become the same tuple before they
        // are merged. The sort is stable: at equal rank, teams from RecommendTeamList come first.
        var teams = res
            .RecommendTeamList.Select(team =>
                (team.Rank, team.Ratio, Heroes: team.RecommendTeam.Select(hero => ((int)hero.Slot, hero.UnitId)))
            )
            .Concat(
                res.RecommendExTeamList.Select(team =>
                    (team.Rank, team.Ratio, Heroes: team.RecommendExTeam.Select(hero => ((int)hero.Slot, hero.UnitId)))
                )
            )
            .OrderBy(team => team.Rank)
            .ToList();
        noDataNoticeRoot.SetActive(teams.Count == 0);
        ShowDate(teams.Count == 0 ? null : Player.GetServerUtcTimeToNow(res.UpdatedDate));
        while (recommendTeamItems.Count < teams.Count)
            recommendTeamItems.Add(UGameStatices.AddWidgetChild<StatisticsItem>(recommendTeamGrid.Object, recommendTeamItem)!);
        for (var i = 0; i < recommendTeamItems.Count; i++)
        {
            recommendTeamItems[i].Name = $"recommendTeam{i + 1:000}";
            // After an answer with five teams, one with three leaves the fourth and fifth entries
            // hidden.
            recommendTeamItems[i].Object.SetActive(i < teams.Count);
            if (i < teams.Count)
                recommendTeamItems[i].Fill(teams[i].Rank, teams[i].Ratio, teams[i].Heroes);
        }
        recommendTeamGrid.Reposition();
        recommendTeamScrollView.ResetPosition();
    }

    void ShowDate(DateTime? updated)
    {
        uiTimeLabel.SetActive(updated != null);
        uiTimeValue.Text = updated is { } day
            ? string.Format(
                Tables.GetGameStringTableText(UStringDefine.EStrID.ContentsStatisticsUpdateTime),
                day.Year,
                day.Month,
                day.Day
            )
            : "";
    }
}
