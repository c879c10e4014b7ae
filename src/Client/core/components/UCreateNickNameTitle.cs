using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Questions while a player chooses a name, and the title that one gets for answering, whatever the answers are.</summary>
public sealed class UCreateNickNameTitle : Component
{
    /// <summary>Row of the title in its table.</summary>
    const int FirstTitle = 2;

    const int Questions = 3;

    /// <summary>The two answers that each question has.</summary>
    public const int AnswerType_1 = 1,
        AnswerType_2 = 2;

    static UCreateNickNameTitle? instance;

    /// <summary>What the player has answered so far, in order.</summary>
    public int[] answers { get; } = new int[Questions];

    public int answerCount { get; private set; }

    public Label? titleLabel;

    /// <summary>Shown one after the other; one more follows the last answer.</summary>
    public SceneObject[] questions = [];

    public static UCreateNickNameTitle? Instance => instance.Alive();

    public override void OnCreated() => instance = this;

    public override void OnDestroyed()
    {
        if (instance == this)
            instance = null;
    }

    /// <summary>The kind of answers that the title goes by. All answers count as the second kind.</summary>
    public int AnswerCheck() => AnswerType_2;

    /// <summary>An answer after the last question is ignored.</summary>
    public void SetAnswerIndex(int index)
    {
        if (answerCount == Questions)
            return;
        answers[answerCount++] = index;
        for (var i = 0; i < questions.Length; i++)
            questions[i].SetActive(i == answerCount);
        SetTitleValue();
    }

    public void SetTitleValue()
    {
        var tables = Tables;
        if (tables.GetUnitTitletable(GetTitleId()) is { } title && titleLabel.Lives())
            titleLabel.Text = tables.GetGameStringTableText(title.title_string_id);
    }

    /// <summary>Sent with the first login.</summary>
    public int GetTitleId() => Tables.GetTutorialTitleTable(FirstTitle)?.unit_title_id ?? 0;
}
