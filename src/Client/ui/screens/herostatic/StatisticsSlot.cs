using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.HeroStatic;

/// <summary>A share, with a bar that runs to it.</summary>
public abstract class StatisticsSlot : UIBaseCtrl
{
    const double FillTime = 0.5;

    public Label nameLabel,
        percentLabel;
    public ProgressBar progressBar;

    protected void Show(int nameText, int percent)
    {
        Write(nameLabel, Tables.GetGameStringTableText(nameText));
        Write(percentLabel, $"{percent}%");
        StartTask(Fill(percent / 100f));
    }

    IEnumerator Fill(float share)
    {
        for (var time = 0.0; time < FillTime; time += Clock.Delta)
        {
            progressBar.Value = share * (float)(time / FillTime);
            yield return null;
        }
        progressBar.Value = share;
    }
}

public enum ContentsType
{
    Adventure,
    Pvp,
    Caroll,
    Raid,
    GuildRaid,
}

/// <summary>How many of a hero's owners take it into a kind of battle.</summary>
public sealed class ContentsUseSlot : StatisticsSlot
{
    /// <summary>By <see cref="ContentsType"/>.</summary>
    static readonly (eStageType Stage, int Name)[] contents =
    [
        (eStageType.Adventure, TextKey.HeroStaticMsg_0),
        (eStageType.Pvp, 47),
        (eStageType.Wave, TextKey.CarollName),
        (eStageType.Dragon, TextKey.Region_Raid),
        (eStageType.Raid, TextKey.HeroStaticMsg_4),
    ];

    /// <summary>By <see cref="ContentsType"/>.</summary>
    public SceneObject[] icon,
        bgRoot;

    public void Make(ContentsType kind, UnitStatisticsListRes answer)
    {
        ScreenParts.ShowOnly(icon, (int)kind);
        ScreenParts.ShowOnly(bgRoot, (int)kind);
        var (stage, name) = contents[(int)kind];
        Show(name, answer.UnitStatistics.Find(share => share.StageType == stage)?.Ratio ?? 0);
    }
}

/// <summary>How many of a hero's owners give it a set of orbs or emblems, and with which options.</summary>
public sealed class OrbSlot : StatisticsSlot
{
    /// <summary>The name makes room for the options below it.</summary>
    const int NameRise = 12;

    public Sprite icon;
    public Label optionLabel;

    /// <param name="orb">Any of the set.</param>
    public void Make(OrbStatistics set, UTable_OrbTable orb)
    {
        icon.Source = orb.GetOrbIcon();
        var options = set.OrbOptionAbility.Select(NameOf).OfType<string>().Select((name, i) => $"{i + 1}.{name}").ToList();
        Write(optionLabel, string.Join("  ", options));
        if (options.Count > 0)
            nameLabel.Transform.LocalPosition += Vector3.UnitY * NameRise;
        Show(orb.ui_string, set.Ratio);
    }

    static string? NameOf(short ability) =>
        Tables.GetOrbAbilityTableList().Find(row => (int)row.ability == ability) is { } row
            ? Tables.GetGameStringTableText(row.ui_string)
            : null;
}
