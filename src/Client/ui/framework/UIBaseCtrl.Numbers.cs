using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// Count-up animations of labels and bars. One that ends early, as when the screen is left, shows its last value.
/// </summary>
public abstract partial class UIBaseCtrl
{
    readonly Dictionary<Label, TaskHandle> UpdateNumberingCoroutines = [];

    /// <summary>With commas, in 0.7 s.</summary>
    public void StartNumbering(int inUpdateValue, int inOldValue, Label? inLabel)
    {
        if (inUpdateValue != inOldValue)
            StartNumberingOnce(inUpdateValue, inOldValue, inLabel, true, UGameStatices.LABEL_NUMBERING_TIME);
    }

    public void StartNumberingOnce(int inUpdateValue, int inOldValue, Label? inLabel, bool isComma, float inLimitTime)
    {
        var format = isComma ? "N0" : "0";
        Run(inLabel, inUpdateValue, inOldValue, inLimitTime, value => value.ToString(format), inUpdateValue.ToString(format));
    }

    /// <summary>
    /// Counts the number in a text that the label shows already: the first one of "12,345/500,000" or "75%", the one behind "x".
    /// </summary>
    public void StartNumberingOnceWithString(int inUpdateValue, int inOldValue, Label? inLabel, float inLimitTime)
    {
        if (inLabel.Alive()?.Text is not { Length: > 0 } text)
            return;
        var from = text.AsSpan().IndexOfAnyInRange('0', '9');
        if (from < 0)
            return;
        var length = text.AsSpan(from).IndexOfAnyExcept("0123456789,");
        var ahead = text[..from];
        var behind = length < 0 ? "" : text[(from + length)..];
        Run(inLabel, inUpdateValue, inOldValue, inLimitTime, value => $"{ahead}{value:N0}{behind}", text);
    }

    void Run(Label? label, int to, int from, float seconds, Func<int, string> format, string last)
    {
        if (!label.Lives())
            return;
        if (UpdateNumberingCoroutines.Remove(label, out var running))
            running.Stop();
        var shown = label.Text;
        var isOvertaken = false;
        UpdateNumberingCoroutines[label] = StartTask(Steps());

        IEnumerator Steps()
        {
            try
            {
                yield return CountUp(from, to, seconds, value => Show(format(value)));
            }
            finally
            {
                Show(last);
            }
        }

        void Show(string text)
        {
            // The label may show something else by now, as the top bar's does when the next screen has another stamina.
            isOvertaken |= label.Text != shown && label.Text != last;
            if (!isOvertaken)
                label.Text = shown = text;
        }
    }

    /// <summary>Fills the bar from its start.</summary>
    public TaskHandle StartProgressValue(ProgressBar inprogressBar, float inMaxValue, float inLimitTime) =>
        StartTask(CountUp(0, 1000, inLimitTime, value => inprogressBar.Value = inMaxValue * value / 1000));
}
