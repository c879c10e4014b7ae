using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Questions while a player chooses a name, and the title that one gets for answering, whatever the answers are.</summary>
public sealed class UCreateNickNameTitle : Component
{
    /// <summary>Row of the title in its table.</summary>
    const int FirstTitle = 2;

    static UCreateNickNameTitle? instance;

    public Label? titleLabel;

    public static UCreateNickNameTitle? Instance => instance.Alive();

    public override void OnCreated() => instance = this;

    public override void OnDestroyed()
    {
        if (instance == this)
            instance = null;
    }

    public void SetAnswerIndex(int index)
    {
        var tables = Tables;
        if (tables.GetUnitTitletable(GetTitleId()) is { } title && titleLabel.Lives())
            titleLabel.Text = tables.GetGameStringTableText(title.title_string_id);
    }

    /// <summary>Sent with the first login.</summary>
    public static int GetTitleId() => Tables.GetTutorialTitleTable(FirstTitle)?.unit_title_id ?? 0;
}
