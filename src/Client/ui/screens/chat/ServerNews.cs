using Kestrin.Data;

namespace Kestrin.Client.Chat;

/// <summary>
/// Reads news that the server sends as fields between slashes: "region/text/whether a battle should end before/time" and
/// "region/state of the war". What can't be read is nothing.
/// </summary>
static class ServerNews
{
    const int FinishYourBattle = TextKey.GameOverNotice;

    static string Text(int id) => Tables.GetGameStringTableText(id);

    public static string? Notice(string message, string between)
    {
        if (message.Split('/') is not [_, var id, var hurry, var time, ..] || !int.TryParse(id, out var text))
            return null;
        var news = $"[{string.Format(Text(text), time)}]";
        return bool.TryParse(hurry, out var hurries) && hurries ? news + between + Text(FinishYourBattle) : news;
    }

    public static string? GuildWar(string message)
    {
        var isMember = Player.netPlayerData.guildNo != 0;
        return message.Split('/') is not [_, var state, ..]
            ? null
            : state switch
            {
                "1" => Text(isMember ? TextKey.GuildWarMsg_02 : TextKey.GuildWarMsg_04),
                "2" => Text(isMember ? TextKey.GuildWarMsg_03 : TextKey.GuildWarMsg_05),
                _ => null,
            };
    }
}
