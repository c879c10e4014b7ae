using System.Text;
using Kestrin.Client.Chat;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Guild;

/// <summary>Something that a member of the guild said, or that happened in it.</summary>
public sealed class GuildArticleSlotSpec : UIBaseCtrl
{
    public Label nameLabel,
        messageLabel,
        systemLabel,
        regTimeLabel;
    public SceneObject memberZone,
        systemZone;
    public UIChatting_Unit unitZone;
    public UIChatting_Orb orbZone;
    public UIChatting_SecretStage secretStageZone;

    /// <summary>Of the name, by the member's position.</summary>
    public Color masterColor = Color.White,
        secondColor = Color.White,
        memberColor = Color.White;

    /// <summary>The writer's position.</summary>
    public Sprite? positionSprite;

    _GUILD_BOARD? article;

    /// <summary>Its line couldn't be read.</summary>
    public bool IsBlank =>
        !memberZone.ActiveSelf
        && !systemZone.ActiveSelf
        && !unitZone.Object.ActiveSelf
        && !orbZone.Object.ActiveSelf
        && !secretStageZone.Object.ActiveSelf;

    public _GUILD_BOARD? GetArticleServerData() => article;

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
        unitZone.Object.SetActive(false);
        orbZone.Object.SetActive(false);
        secretStageZone.Object.SetActive(false);
        if (!isMember)
            return;
        foreach (var label in new[] { nameLabel, messageLabel })
            if (label.Lives())
                label.UsesMarkup = false;
        Write(nameLabel, inArticle.MemberName);
        UGameStatices.SetImage(
            Tables.GetGuildMemberIconTable((int)inArticle.MemberPosition)?.guild_chat_icon ?? 0,
            positionSprite
        );
        nameLabel.Color = inArticle.MemberPosition switch
        {
            eGuildPosition.Master => masterColor,
            eGuildPosition.DeputyMaster => secondColor,
            _ => memberColor,
        };
        Write(messageLabel, UGameStatices.GetFilteringText(inArticle.Message));
    }

    /// <summary>The id of a text, and what belongs into it. What can't be read says nothing.</summary>
    void WriteNews(string[] fields)
    {
        if (!int.TryParse(fields[0], out var id))
            return;
        var text = Tables.GetGameStringTableText(id);
        if (Is(GuildNotice.NewUnit))
        {
            if (Number(3) is { } place && Number(4) is { } unit && Number(5) is { } grade)
                Gain(unitZone).SetUnitTypeText(fields[1], unit, grade, place, true);
        }
        else if (Is(GuildNotice.NewOrb))
        {
            if (Number(3) is { } place && Number(4) is { } orb)
                Gain(orbZone).SetOrbTypeText(fields[1], orb, 0, (EOrbGainPlace)place, true);
        }
        else if (Is(GuildNotice.SecretStage))
        {
            if (Number(1) is { } stages)
                Gain(secretStageZone).SetSecretStageText(text, stages);
        }
        else if (Is(GuildNotice.Quest))
        {
            if (Tables.GetQuestTable(Number(1) ?? 0) is { } quest)
                Say([Tables.GetGameStringTableText(quest.achieve_name)]);
        }
        else
            Say(fields[1..]);

        bool Is(GuildNotice notice) => Tables.GetGuildTable((int)notice)?.value == id;

        int? Number(int field) => int.TryParse(fields.ElementAtOrDefault(field), out var number) ? number : null;

        static T Gain<T>(T zone)
            where T : UIChatting_Gain
        {
            zone.Object.SetActive(true);
            return zone;
        }

        void Say(string[] values)
        {
            if (text == "" || CompositeFormat.Parse(text).MinimumArgumentCount > values.Length)
                return;
            systemZone.SetActive(true);
            // It holds players' names and words.
            systemLabel.UsesMarkup = false;
            systemLabel.Text = string.Format(text, [.. values.Select(UGameStatices.GetFilteringText)]);
            systemLabel.Color = Is(GuildNotice.Exiled) || Is(GuildNotice.Left) ? Palette.LossLight : Palette.Note;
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
