using Kestrin.Engine;

namespace Kestrin.Client.GameOptions;

/// <summary>A kind of settings. Its object is on while the page is shown.</summary>
public abstract class OptionPage : UIBaseCtrl
{
    protected static FClientSaveData Settings => UClientGameDataUtil.clientData;

    /// <summary>Shows the page, with what may have changed since it was shown last.</summary>
    public virtual void ActiveWindow() => Object.SetActive(true);

    public void DeactiveWindow() => Object.SetActive(false);

    /// <summary>The player is done: takes over what wasn't taken at once, also when the page was never shown.</summary>
    public virtual void CheckChangeOption() { }

    /// <summary>Shows which one of several is chosen; a choice by the player is handed on.</summary>
    protected static void Bind<T>(Toggle[] choices, T[] values, T now, Action<T> choose)
    {
        for (var i = 0; i < choices.Length; i++)
        {
            var choice = choices[i];
            var value = values[i];
            choice.Value = Equals(value, now);
            choice.Changed.Set(() =>
            {
                if (choice.Value)
                    choose(value);
            });
        }
    }
}
