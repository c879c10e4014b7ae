namespace Kestrin.Data;

/// <summary>What a guild's board and chat tell by themselves. Each is a row of the guild table, which names its text.</summary>
public enum GuildNotice
{
    Joined = 21,
    Exiled = 22,
    Left = 23,
    NewMaster = 24,
    NewDeputy = 25,
    DeputyReleased = 26,
    SecretStage = 29,
    NewWords = 30,
    Quest = 33,
    NewUnit = 34,
    NewOrb = 35,
}

/// <summary>A notice travels as "text/field/field".</summary>
public static class GuildNotices
{
    public static string Write(UGameTableManager tables, GuildNotice notice, params ReadOnlySpan<object> fields) =>
        string.Join('/', [tables.GetGuildTableValue((int)notice), .. fields]);

    /// <summary>None for other lines.</summary>
    public static GuildNotice? KindOf(UGameTableManager tables, string line)
    {
        if (!int.TryParse(line.Split('/')[0], out var text))
            return null;
        foreach (var notice in Enum.GetValues<GuildNotice>())
            if (tables.GetGuildTableValue((int)notice) == text)
                return notice;
        return null;
    }
}
