using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// A popup. Open ones are numbered: the back key closes the one with the highest number, or one that covers everything.
/// </summary>
public abstract class UIBasePopupCtrl : UIBaseCtrl
{
    /// <summary>Nobody takes in a popup within so many seconds.</summary>
    const double ReactionTime = 0.3;

    /// <summary>Never counted down: when a lower popup closes first, the next one would get the number of one that is open.</summary>
    static int activePopupCount;

    /// <summary>0 while it is closed.</summary>
    public int activePopupID { get; private set; }

    double unseenUntil;

    /// <summary>The player hasn't asked for what it now shows: the server's answer brings it.</summary>
    protected virtual bool IsNews => UGameProtocol.Existing is { IsAnswering: true };

    /// <summary>
    /// It has come just now. Who presses the back key in haste means what was there before, and would miss what was won, or why it
    /// was refused.
    /// </summary>
    public bool IsUnseenNews => IsActivePopup() && Clock.RealTime < unseenUntil;

    /// <summary>It lies over all screens and windows, also over those that open below it.</summary>
    public virtual bool CoversEverything => false;

    /// <summary>All that one can do is to read and close it, so Enter does what its only button does.</summary>
    public virtual bool IsNotice => false;

    /// <summary>It asks whether to leave the game.</summary>
    public bool activeIsExitPopup { get; protected set; }

    public void SetActivePopupID()
    {
        if (activePopupID == 0)
        {
            activePopupID = ++activePopupCount;
            unseenUntil = 0;
        }
        // An open dialog may get another text.
        if (IsNews)
            unseenUntil = Clock.RealTime + ReactionTime;
    }

    public void SetReleasePoupID() => activePopupID = 0;

    public virtual bool IsActivePopup() => activePopupID != 0;

    public abstract void CloseWindow();

    public override void OnDestroyed()
    {
        SetReleasePoupID();
        base.OnDestroyed();
    }
}
