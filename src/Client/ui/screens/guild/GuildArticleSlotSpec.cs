using Kestrin.Client.Chat;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Guild;

/// <summary>Something that a member of the guild said, or that happened in it.</summary>
public sealed partial class GuildArticleSlotSpec : UIBaseCtrl
{
    /// <summary>Rows of the guild table that name the texts of what can happen.</summary>
    const int SecretStage = 29,
        NewUnit = 34,
        NewOrb = 35,
        Quest = 33;

    public Label nameLabel,
        messageLabel,
        systemLabel,
        regTimeLabel;
    public SceneObject memberZone,
        systemZone;
    public UIChatting_Gain gainZone;

    /// <summary>Of the name, by the member's position.</summary>
    public Color masterColor = Color.White,
        secondColor = Color.White,
        memberColor = Color.White;

    _GUILD_BOARD? article;

    public void MakeArticle(_GUILD_BOARD inArticle)
    {
        article = inArticle;
        MakeArticleForInstanceLine(inArticle);
        if (inArticle.MemberPosition == eGuildPosition.None)
            WriteNews(inArticle.Message.Split('/'));
        SetRegTime();
    }

    /// <summary>A member's words alone.</summary>
    public void MakeArticleForInstanceLine(_GUILD_BOARD inArticle)
    {
        var isMember = inArticle.MemberPosition != eGuildPosition.None;
        memberZone.SetActive(isMember);
        systemZone.SetActive(false);
        gainZone.Object.SetActive(false);
        if (!isMember)
            return;
        foreach (var label in new[] { nameLabel, messageLabel })
            if (label.Lives())
                label.UsesMarkup = false;
        Write(nameLabel, inArticle.MemberName);
        nameLabel.Color = (int)inArticle.MemberPosition switch
        {
            1 => masterColor,
            2 => secondColor,
            _ => memberColor,
        };
        Write(messageLabel, UGameStatices.GetFilteringText(inArticle.Message));
    }

    /// <summary>The id of a text, and what belongs into it. What can't be read says nothing.</summary>
    void WriteNews(string[] fields)
    {
        if (!int.TryParse(fields[0], out var text))
            return;
        if (
            Is(NewUnit)
            && fields is [_, var finder, _, var place, var unit, var grade]
            && Number(place) is { } from
            && Number(unit) is { } found
            && Number(grade) is { } stars
        )
            Gain()?.SetUnitTypeText(finder, found, stars, from, true);
        else if (
            Is(NewOrb)
            && fields is [_, var who, _, var where, var orb]
            && Number(where) is { } source
            && Number(orb) is { } stone
        )
            Gain()?.SetOrbTypeText(who, stone, 0, (EOrbGainPlace)source, true);
        else if (Is(SecretStage) && fields is [_, var group] && Number(group) is { } stages)
            Gain()?.SetSecretStageTypeText("", stages, true);
        else if (!Is(NewUnit) && !Is(NewOrb) && !Is(SecretStage))
        {
            object[] values =
                Is(Quest) && Number(fields.ElementAtOrDefault(1) ?? "") is { } quest
                    ? [Tables.GetGameStringTableText(Tables.GetQuestTable(quest)?.achieve_name ?? 0)]
                    : [.. fields[1..], "", ""];
            systemZone.SetActive(true);
            Write(systemLabel, string.Format(Tables.GetGameStringTableText(text), values));
        }

        bool Is(int row) => Tables.GetGuildTable(row)?.value == text;

        static int? Number(string field) => int.TryParse(field, out var number) ? number : null;

        UIChatting_Gain? Gain()
        {
            gainZone.Object.SetActive(true);
            return gainZone;
        }
    }

    public override void OnEnabled() => SetRegTime();

    /// <summary>How long ago, in its largest unit.</summary>
    void SetRegTime()
    {
        if (article == null)
            return;
        var player = Player;
        var age = player.GetNowTime() - player.GetServerUtcTimeToNow(article.RegDateTime);
        var (count, unit) =
            age.Days > 0 ? (age.Days, TextKey.Day)
            : age.Hours > 0 ? (age.Hours, TextKey.Hour)
            : (age.Minutes, TextKey.Minute);
        Write(
            regTimeLabel,
            age.TotalSeconds <= 60
                ? Tables.GetGameStringTableText(TextKey.Last_Connect_Time_Zero)
                : $"{count}{Tables.GetGameStringTableText(unit)} {Tables.GetGameStringTableText(TextKey.Before)}"
        );
    }
}
