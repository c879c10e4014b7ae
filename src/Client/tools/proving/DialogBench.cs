/*
 * Opens each dialog of UISystemDialog from a public method and writes the chosen answer into one
 * label. The tables are loaded first, in OnCreated, since most dialogs name their texts by
 * TextKey. Note makes the callbacks that report an answer, while Ask and AskAgain pass each other
 * as callbacks to form a chain.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Proving;

/// <summary>Shows every kind of dialog, and dialogs that follow from dialogs.</summary>
public sealed class DialogBench : Component
{
    public Label answer;

    public override void OnCreated()
    {
        UGameTableManager.Instance = new UGameTableManager(new ResourceTables());
        Tables.LoadFullCSV();
    }

    /// <summary>
    /// Returns an action instead of writing at once, so the label changes only when the dialog
    /// calls it.
    /// </summary>
    Action Note(string text) => () => answer.Text = text;

    public void Tell() => UISystemDialog.ShowPopupDialog_ErrorCode(TextKey.Str_Instability_Communication, Note("Read"));

    public void Ask() =>
        UISystemDialog.ShowPopupDialog_Two(
            TextKey.Warring,
            TextKey.Unlock_Unit_Desc,
            TextKey.Unlock_Unit_Confirm,
            TextKey.Cancel,
            AskAgain,
            Note("No")
        );

    /// <summary>
    /// Its last callback is Ask, so cancelling here leads back to the first question, and the two
    /// can alternate without end.
    /// </summary>
    void AskAgain() =>
        UISystemDialog.ShowPopupDialog_TwoEX(
            TextKey.Str_Notification,
            TextKey.Str_QuitGame,
            TextKey.Confirm,
            TextKey.Cancel,
            Note("Yes, twice"),
            Ask
        );

    public void Choose() =>
        UISystemDialog.ShowPopupDialog_Three(
            TextKey.Warring,
            "Left or right?",
            "Left",
            "Right",
            Note("Left"),
            Note("Right"),
            Note("Neither")
        );

    public void Price() =>
        UISystemDialog.ShowPopupDialog_CommonCash(
            TextKey.Unit_Inven_Extention,
            TextKey.Str_QuitGame,
            TextKey.Unit_Inven_Extention,
            TextKey.Cancel,
            5,
            30,
            Note("Paid")
        );

    public void Say() => UISystemDialog.ShowSlideMessage(TextKey.NotFoundSelectableResourceUnit);

    public void Work(bool on) => UISystemDialog.ShowDelayUI(on);
}
