using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>A text, or the id of one in the string tables: whoever shows something takes either.</summary>
public readonly record struct GameText
{
    readonly string? text;

    /// <summary>0 for a plain text.</summary>
    public int Id { get; }

    GameText(int id, string? text)
    {
        Id = id;
        this.text = text;
    }

    public static implicit operator GameText(string? text) => new(0, text ?? "");

    public static implicit operator GameText(int id) => new(id, null);

    public static implicit operator GameText(UStringDefine.EStrID id) => new((int)id, null);

    /// <summary>For scene files, which name texts by key.</summary>
    public static string? Find(string key)
    {
        var number = int.TryParse(key, out var given) ? given : TextKey.IdOf(key);
        var tables = Tables;
        // The title stands before the game's own texts are there.
        return
            tables.GetGameStringTableText(number) is { Length: > 0 } text || (text = tables.GetAppStringTableText(number)) != ""
            ? text
            : null;
    }

    /// <summary>Empty when the table has none.</summary>
    public override string ToString() => text ?? Tables.GetGameStringTableText(Id);

    /// <summary>The text, or a notice that the table lacks it.</summary>
    public string Shown => text ?? OrMissing(ToString(), "game");

    /// <summary>From the launcher's own table, which is there before the game's tables are.</summary>
    public string ShownByLauncher => text ?? OrMissing(Tables.GetAppStringTableText(Id), "app");

    string OrMissing(string found, string table) =>
        UGameStatices.IsNullString(found) ? $"not found, {table} string id: {Id}" : found;
}
