using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.ContentsStatistics;

/// <summary>
/// The statistics screen: which teams players use for which content. A tab for each kind of content; up to two choices narrow it
/// down. The calling screen may preselect them in the player's goToStatistics fields.
/// </summary>
public sealed class MainCtrl : UIScreenCtrl
{
    /// <summary>Numbers of the kinds in the table, and their tabs in the same order.</summary>
    public int[] categoryTypeNums;
    public Toggle[] categoryToggles;
    public Label[] categoryLabels;

    public ChoiceList middleChoice,
        bottomChoice;
    public SceneObject noDataNoticeRoot,
        uiTimeLabel;
    public Label uiTimeValue;
    public ScrollView recommendTeamScrollView;
    public Grid recommendTeamGrid;
    public SceneObject recommendTeamItem;

    readonly List<StatisticsItem> teams = [];

    List<UTable_ContentsStatistics> rows = [];
    int middle,
        bottom,
        asked;
    bool isPreset;

    protected internal override ECommonTopMenuType TopMenu => ECommonTopMenuType.ContentsStatistics;

    public override void OnCreated()
    {
        base.OnCreated();
        for (var i = 0; i < categoryToggles.Length; i++)
        {
            var tab = categoryToggles[i];
            var category = Tables.GetContentsStatisticsTableList(categoryTypeNums[i]);
            tab.Object.SetActive(category.Count > 0);
            if (category.Count == 0)
                continue;
            Write(categoryLabels.ElementAtOrDefault(i), Tables.GetGameStringTableText(category[0].type_string_id));
            tab.Changed.Set(() =>
            {
                if (tab.Value)
                    SelectCategory(category);
            });
        }
    }

    protected override IEnumerator SetUp()
    {
        yield return null;
        var wanted = categoryToggles.ElementAtOrDefault(Array.IndexOf(categoryTypeNums, Player.goToStatisticsType));
        if (wanted is not { Object.ActiveSelf: true })
            wanted = Array.Find(categoryToggles, tab => tab.Object.ActiveSelf);
        middle = Player.goToStatisticsSubTypeMiddle;
        bottom = Player.goToStatisticsSubTypeBottom;
        isPreset = true;
        Player.goToStatisticsType = 0;
        Player.goToStatisticsSubTypeMiddle = 0;
        Player.goToStatisticsSubTypeBottom = 0;
        if (wanted == null)
            yield break;
        // The tab that is on already requests its data anew, too.
        if (wanted.Value)
            wanted.Changed.Fire();
        else
            wanted.Value = true;
    }

    void SelectCategory(List<UTable_ContentsStatistics> category)
    {
        rows = category;
        if (!isPreset)
        {
            middle = 0;
            bottom = 0;
        }
        isPreset = false;
        var middles = rows.Where(row => row.middle != 0).DistinctBy(row => row.middle).ToList();
        middleChoice.Show(middles, row => row.middle_string_id, middles.Find(row => row.middle == middle), SelectMiddle);
        if (middles.Count == 0)
            SelectAmong(rows);
    }

    void SelectMiddle(UTable_ContentsStatistics chosen)
    {
        middle = chosen.middle;
        SelectAmong(chosen.bottom == 0 ? [chosen] : rows.FindAll(row => row.middle == middle));
    }

    /// <summary>A list with a single entry is hidden.</summary>
    void SelectAmong(List<UTable_ContentsStatistics> last)
    {
        bottomChoice.Show(
            last.Count > 1 ? last : [],
            row => row.bottom_string_id,
            last.FindLast(row => row.bottom == bottom),
            SelectBottom
        );
        if (last.Count == 1)
            Ask(last[0]);
    }

    void SelectBottom(UTable_ContentsStatistics chosen)
    {
        bottom = chosen.bottom;
        Ask(chosen);
    }

    void Ask(UTable_ContentsStatistics row)
    {
        asked = row.id;
        UGameProtocol.instance.RequestRecommendTeamInfoReq(
            row.id,
            answer =>
            {
                // The player may have chosen something else meanwhile.
                if (this.Lives() && answer is RecommendTeamInfoRes res && res.StatisticsTableId == asked)
                    Show(res);
            },
            () => Show(new RecommendTeamInfoRes())
        );
    }

    void Show(RecommendTeamInfoRes res)
    {
        var shown = res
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
        noDataNoticeRoot.SetActive(shown.Count == 0);
        uiTimeLabel.SetActive(shown.Count > 0);
        var updated = Player.GetServerUtcTimeToNow(res.UpdatedDate);
        Write(
            uiTimeValue,
            shown.Count == 0
                ? ""
                : string.Format(
                    Tables.GetGameStringTableText(UStringDefine.EStrID.ContentsStatisticsUpdateTime),
                    updated.Year,
                    updated.Month,
                    updated.Day
                )
        );
        while (teams.Count < shown.Count)
            teams.Add(UGameStatices.AddWidgetChild<StatisticsItem>(recommendTeamGrid.Object, recommendTeamItem)!);
        for (var i = 0; i < teams.Count; i++)
        {
            teams[i].Name = $"recommendTeam{i + 1:000}";
            teams[i].Object.SetActive(i < shown.Count);
            if (i < shown.Count)
                teams[i].Fill(shown[i].Rank, shown[i].Ratio, shown[i].Heroes);
        }
        recommendTeamGrid.Reposition();
        recommendTeamScrollView.ResetPosition();
    }
}
