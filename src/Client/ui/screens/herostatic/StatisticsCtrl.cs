using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.HeroStatic;

/// <summary>Shares of all players who have the hero: where they use it, or which orbs it wears.</summary>
public sealed class StatisticsCtrl : UIBaseCtrl
{
    const int Updated = TextKey.RefreshDay,
        Date = TextKey.ContentsStatisticsUpdateTime;

    static readonly (eStageType Stage, int Name)[] contents =
    [
        (eStageType.Adventure, 46),
        (eStageType.Pvp, 47),
        (eStageType.Wave, TextKey.CarollName),
        (eStageType.Dragon, TextKey.Region_Raid),
        (eStageType.Raid, TextKey.HeroStaticMsg_4),
    ];

    public SceneObject copySlot,
        noStaticRoot;
    public Grid grid;
    public Label timeLabel;

    TOP_TOGGLE shown;

    public void Make(TOP_TOGGLE tab, int category)
    {
        shown = tab;
        Clear();
        UGameProtocol.instance.RequestUnitStaticInfo(
            answer =>
            {
                // The window may have been closed, or another tab chosen.
                if (this.Lives() && shown == tab)
                    Show(tab, (UnitStatisticsListRes)answer);
            },
            null,
            tab switch
            {
                TOP_TOGGLE.OrbStatic => eUnitStatisticsType.Orb,
                TOP_TOGGLE.EmblemStatic => eUnitStatisticsType.Orb_Ex,
                _ => eUnitStatisticsType.Unit,
            },
            category
        );
    }

    void Show(TOP_TOGGLE tab, UnitStatisticsListRes answer)
    {
        Clear();
        var (stones, date) = tab switch
        {
            TOP_TOGGLE.OrbStatic => (answer.OrbStatistics, answer.OrbStatisticsUpdateDate),
            TOP_TOGGLE.EmblemStatic => (answer.OrbExStatistics, answer.OrbExStatisticsUpdateDate),
            _ => ([], answer.UnitStatisticsUpdateDate),
        };
        if (tab == TOP_TOGGLE.HeroStatic && answer.UnitStatistics.Count > 0)
            foreach (var (stage, name) in contents)
                Add(
                    Tables.GetGameStringTableText(name),
                    answer.UnitStatistics.Find(share => share.StageType == stage)?.Ratio ?? 0
                );
        foreach (var set in stones)
            if (Tables.GetOrbTableList().Rows.FirstOrDefault(orb => orb.set_category == (int)set.OrbCategory) is { } orb)
                Add(
                    Tables.GetGameStringTableText(orb.ui_string),
                    set.Ratio,
                    string.Join("  ", set.OrbOptionAbility.Select(NameOf).OfType<string>().Select((name, i) => $"{i + 1}.{name}"))
                );
        grid.Reposition();
        var isEmpty = grid.Object.Children.All(row => row.Dying);
        noStaticRoot.SetActive(isEmpty);
        Write(
            timeLabel,
            isEmpty
                ? ""
                : $"{Tables.GetGameStringTableText(Updated)} : "
                    + string.Format(Tables.GetGameStringTableText(Date), date.Year, date.Month, date.Day)
        );
    }

    static string? NameOf(short ability) =>
        Tables.GetOrbAbilityTableList().Find(row => (int)row.ability == ability) is { } row
            ? Tables.GetGameStringTableText(row.ui_string)
            : null;

    void Add(string name, int percent, string options = "") =>
        UGameStatices
            .AddWidgetChild<StatisticsSlot>(grid.Object, copySlot)!
            .Make(name, percent, options, grid.Object.Children.Count);

    void Clear()
    {
        noStaticRoot.SetActive(false);
        Write(timeLabel, "");
        foreach (var row in grid.Object.Children.ToArray())
        {
            row.SetActive(false);
            World.Destroy(row);
        }
    }
}
