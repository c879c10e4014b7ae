namespace Kestrin.Engine;

/// <summary>Where the texts come from that scene files name by key ("@Reinforce").</summary>
public static class SceneTexts
{
    /// <summary>Set by the game: the text of a key in the player's language, or nothing for an unknown one.</summary>
    public static Func<string, string?>? Find { get; set; }

    /// <summary>
    /// Set by the game. What outlives a change of it, such as the dialogs, has its texts in the new one when it appears again.
    /// </summary>
    public static string Language { get; set; } = "";

    /// <summary>Set by the checker: the key of the text with this number.</summary>
    public static Func<string, string?>? KeyOf { get; set; }

    /// <summary>Only the checker knows all texts before a scene is built; see <see cref="Strict"/>.</summary>
    internal static void Check(string id)
    {
        if (Strict && int.TryParse(id, out _))
            throw new FormatException(
                KeyOf?.Invoke(id) is { } key
                    ? $"texts are named by key: write @{key} for @{id}"
                    : $"texts are named by key: give the text {id} one"
            );
        if (Strict && Find != null && Find(id) == null)
            throw new FormatException($"there is no text '{id}'");
    }

    /// <summary>For lists and records, which can't wait until their object awakes.</summary>
    internal static string Now(string text)
    {
        if (!text.StartsWith('@'))
            return text;
        text = text[1..];
        if (text.StartsWith('@'))
            return text;
        Check(text);
        return Get(text, "A scene file");
    }

    internal static bool Strict { get; set; }

    internal static string Get(string id, string where)
    {
        if (Find?.Invoke(id) is { } text)
            return text;
        if (Find != null)
            Log.Warn($"{where}: there is no text '{id}'");
        return id;
    }
}

/// <summary>
/// Puts texts in the place of their ids when the object awakes: the string tables are loaded only when the first scene is
/// there, and copies of a template may be made in another language. A text that code has set meanwhile stays.
/// </summary>
[Order(HookOrder.Texts)]
public sealed class TextIds : Component
{
    public List<TextId> Texts = [];

    string? language;

    public override void OnCreated() => Apply();

    public override void OnEnabled()
    {
        if (language != SceneTexts.Language)
            Apply();
    }

    internal void Apply()
    {
        language = SceneTexts.Language;
        foreach (var text in Texts)
        {
            if (
                !text.Owner.Lives()
                || Member.Find(text.Owner.GetType(), text.Member) is not { } member
                || member.Get(text.Owner) is not string now
            )
                continue;
            if (now == "@" + text.Id)
                Write(text.Owner, member, text.Shown = SceneTexts.Get(text.Id, Object.Path));
            else if (now == text.Shown && SceneTexts.Find?.Invoke(text.Id) is { } translated)
                Write(text.Owner, member, text.Shown = translated);
        }
    }

    /// <summary>A label that was measured while hidden has laid out the key, so it must hear of the change.</summary>
    static void Write(Component owner, Member member, string words)
    {
        if (owner is Label label && member == Member.Find(label.GetType(), "text"))
            label.Text = words;
        else
            member.Set(owner, words);
    }
}

[AuthoredRecord]
public sealed class TextId
{
    public Component? Owner;
    public string Member = "",
        Id = "";

    /// <summary>The words that stand there, unless code has put others.</summary>
    internal string? Shown;
}
