using System.Collections;
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.HeroStatic;

/// <summary>A share, with a bar that runs to it.</summary>
public sealed class StatisticsSlot : UIBaseCtrl
{
    const double FillTime = 0.5;

    public Label nameLabel,
        usePercentLabel,
        optionLabel;
    public ProgressBar progressBar;

    public void Make(string name, int percent, string options, int place)
    {
        Name = $"{place:0000}";
        Write(nameLabel, name);
        Write(optionLabel, options);
        if (options == "")
            nameLabel.Transform.LocalPosition *= new Vector3(1, 0, 1);
        Write(usePercentLabel, $"{percent}%");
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
