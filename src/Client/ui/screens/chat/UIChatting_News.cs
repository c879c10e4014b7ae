using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Chat;

/// <summary>
/// News of the server, which come as fields between slashes. What can't be read isn't shown. Above the screen they stay for their
/// time, whatever players say meanwhile.
/// </summary>
public abstract class UIChatting_News : UIBaseCtrl
{
    /// <param name="seconds">After which they go; 0 for never.</param>
    protected void Show(Label label, string? news, double seconds = 0)
    {
        CancelCalls();
        Object.SetActive(news != null);
        // Their brackets are no codes.
        label.UsesMarkup = false;
        Write(label, news ?? "");
        if (news != null && seconds > 0)
            CallLater(nameof(Go), seconds);
    }

    void Go() => Object.SetActive(false);

    /// <summary>"region/text/whether a battle should end before/time"</summary>
    protected static string? Notice(string message, string between)
    {
        if (message.Split('/') is not [_, var id, var hurry, var time, ..] || !int.TryParse(id, out var text))
            return null;
        var news = $"[{string.Format(Text(text), time)}]";
        return bool.TryParse(hurry, out var hurries) && hurries ? news + between + Text(TextKey.GameOverNotice) : news;
    }

    protected static string Text(int id) => Tables.GetGameStringTableText(id);
}

/// <summary>A notice among the lines of the chat.</summary>
public sealed class UIChatting_Notice : UIChatting_News
{
    public Label contentLabel;

    public void SetNoticeTypeText(string inContent) => SetTextContent(inContent);

    public void SetTextContent(string inContent) => Show(contentLabel, Notice(inContent, " "));
}

/// <summary>A notice above the screen.</summary>
public sealed class UIChatting_GM_Messge : UIChatting_News
{
    public Label gmMsgLabel;

    public void MakeMsg(string inStr) => Show(gmMsgLabel, Notice(inStr, "\n"), 6);
}

/// <summary>The territory war begins or ends: "region/state".</summary>
public sealed class UIChatting_GuildWarMsg : UIChatting_News
{
    public Label msgLabel;

    public void MakeMsg(string msg) => Show(msgLabel, NewsOf(msg), 3);

    public static string? NewsOf(string msg)
    {
        var isMember = Player.netPlayerData.guildNo != 0;
        return msg.Split('/').ElementAtOrDefault(1) switch
        {
            "1" => Text(isMember ? TextKey.GuildWarMsg_02 : TextKey.GuildWarMsg_04),
            "2" => Text(isMember ? TextKey.GuildWarMsg_03 : TextKey.GuildWarMsg_05),
            _ => null,
        };
    }
}
