using System.Collections;

namespace Kestrin.Client;

/// <summary>Dialogs that a task waits for: <c>yield return UISystemDialog.PopupDialog_Waiting_TwoBtnEX(...)</c>.</summary>
public sealed partial class UISystemDialog
{
    bool bWaitPopupDialog,
        bWaitResultConfirmClick;

    public static bool WaitPopupDialog => instance is { bWaitPopupDialog: true };

    /// <summary>Ends when the player has read it and the action has run.</summary>
    public static IEnumerator AppString_PopupDialog_Waiting(
        GameText title,
        GameText text,
        GameText button,
        Action? confirmed = null
    )
    {
        AppString_PopupDialog_One(title, text, button);
        Await();
        while (WaitPopupDialog)
            yield return null;
        confirmed?.Invoke();
    }

    public static IEnumerator PopupDialog_Waiting_TwoBtnEX(
        GameText title,
        GameText text,
        GameText confirm,
        GameText cancel,
        Action? confirmed,
        Action? cancelled
    )
    {
        ShowPopupDialog_TwoEX(title, text, confirm, cancel);
        Await();
        while (WaitPopupDialog)
            yield return null;
        (instance is { bWaitResultConfirmClick: true } ? confirmed : cancelled)?.Invoke();
    }

    /// <summary>After the dialog is shown: a question that it has put off is not the one that the task waits for.</summary>
    static void Await()
    {
        if (instance != null)
            instance.bWaitPopupDialog = true;
    }
}
