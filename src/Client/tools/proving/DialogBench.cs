using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Proving;

/// <summary>Shows every kind of dialog, and dialogs that follow from dialogs.</summary>
public sealed class DialogBench : Component
{
    public Label? answer;

    public override void OnCreated()
    {
        UGameTableManager.Instance = new UGameTableManager(new ResourceTables());
        Tables.LoadFullCSV();
    }

    Action Note(string text) => () => answer!.Text = text;

    public void Tell() => UISystemDialog.ShowPopupDialog_ErrorCode(801, Note("Read"));

    public void Ask() => UISystemDialog.ShowPopupDialog_Two(467, 80523, 80524, 2, AskAgain, Note("No"));

    void AskAgain() => UISystemDialog.ShowPopupDialog_TwoEX(357, 759, 1, 2, Note("Yes, twice"), Ask);

    public void Choose() =>
        UISystemDialog.ShowPopupDialog_Three(
            467,
            "Left or right?",
            "Left",
            "Right",
            Note("Left"),
            Note("Right"),
            Note("Neither")
        );

    public void Price() => UISystemDialog.ShowPopupDialog_CommonCash(50503, 759, 50503, 2, 5, 30, Note("Paid"));

    public void Say() => UISystemDialog.ShowSlideMessage(80749);

    public void Work(bool on) => UISystemDialog.ShowDelayUI(on);
}
