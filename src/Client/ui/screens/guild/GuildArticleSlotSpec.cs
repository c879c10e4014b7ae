/*
 * Fills one line of the guild's board and shows at most one of its zones. MakeArticle keeps the
 * article and lets MakeArticleForInstanceLine hide the zones and show a member's words. A message
 * whose writer has no position goes on to WriteNews, which reads it as fields parted by '/' and
 * picks the zone by the id in the first one. If the fields don't suffice, no zone is lit, and
 * IsBlank says so. SetRegTime derives the age from the kept article, so it can be called again
 * whenever the line is enabled.
 */
using System.Text;
using Kestrin.Client.Chat;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Guild;

/// <summary>Something that a member of the guild said, or that happened in it.</summary>
public sealed class GuildArticleSlotSpec : UIBaseCtrl
{
    /// <summary>What a character takes of a bubble's width.</summary>
    public const int BG_SPRITE_CHAR_WIDTH = 20;

    // What a member has said, by the writer's position.
    public Label articleMasterLabel,
        articleSecondLabel,
        articleMemberLabel,
        masterNameLabel,
        secondNameLabel,
        memberNameLabel;
    public SceneObject masterZone,
        secondZone,
        memberZone;

    // What has happened.
    public Label articleSystemLabel,
        articleSystemExileLabel;
    public SceneObject systemZone,
        systemExileZone;
    public UIChatting_Unit unitZone;
    public UIChatting_Orb orbZone;
    public UIChatting_SecretStage systemSecretStageZone;

    /// <summary>All of them show the line's age.</summary>
    public Label[] regTimeLabel = [];

    /// <summary>
    /// Null until MakeArticle has run. MakeArticleForInstanceLine doesn't set it, so after that
    /// call alone this and the age still belong to the previous article, if any.
    /// </summary>
    _GUILD_BOARD? article;

    /// <summary>
    /// Used both to clear the line and to tell whether it is blank. A zone left out of this list
    /// would stay lit when the line is filled again.
    /// </summary>
    SceneObject[] Zones =>
        [
            masterZone,
            secondZone,
            memberZone,
            systemZone,
            systemExileZone,
            unitZone.Object,
            orbZone.Object,
            systemSecretStageZone.Object,
        ];

    /// <summary>Its line couldn't be read.</summary>
    public bool IsBlank => !Array.Exists(Zones, zone => zone.ActiveSelf);

    public _GUILD_BOARD? GetArticleServerData() => article;

    public void MakeArticle(_GUILD_BOARD inArticle)
    {
        article = inArticle;
        // Has to come before WriteNews, since it turns off the zones, including the one that the
        // news may light.
        MakeArticleForInstanceLine(inArticle);
        if (inArticle.MemberPosition == eGuildPosition.None)
            WriteNews(inArticle.Message.Split('/'));
        SetRegTime();
    }

    /// <summary>A member's words alone.</summary>
    public void MakeArticleForInstanceLine(_GUILD_BOARD inArticle)
    {
        foreach (var zone in Zones)
            zone.SetActive(false);
        (SceneObject Zone, Label Name, Label Words)? writer = inArticle.MemberPosition switch
        {
            eGuildPosition.Master => (masterZone, masterNameLabel, articleMasterLabel),
            eGuildPosition.DeputyMaster => (secondZone, secondNameLabel, articleSecondLabel),
            eGuildPosition.Member => (memberZone, memberNameLabel, articleMemberLabel),
            _ => null,
        };
        // With position None the method ends here, with the zones hidden and ready for WriteNews.
        if (writer is not { } by)
            return;
        by.Zone.SetActive(true);
        by.Name.UsesMarkup = false;
        by.Name.Text = inArticle.MemberName;
        by.Words.UsesMarkup = false;
        by.Words.Text = UGameStatices.GetFilteringText(inArticle.Message);
    }

    /// <summary>The id of a text, and what belongs into it. What can't be read says nothing.</summary>
    void WriteNews(string[] fields)
    {
        // Split gives at least one field, even for an empty message, so the first one can be read
        // unchecked.
        if (!int.TryParse(fields[0], out var id))
            return;
        var text = Tables.GetGameStringTableText(id);
        if (Is(GuildNotice.NewUnit))
        {
            // A sixth field that is a number proves that the second exists, so fields[1] needs no
            // check of its own.
            if (Number(3) is { } place && Number(4) is { } unit && Number(5) is { } grade)
                Gain(unitZone).SetUnitTypeText(fields[1], unit, grade, place, true);
        }
        else if (Is(GuildNotice.NewOrb))
        {
            if (Number(2) is { } place && Number(4) is { } orb)
                Gain(orbZone).SetOrbTypeText(fields[1], orb, 0, (EOrbGainPlace)place, true);
        }
        else if (Is(GuildNotice.SecretStage))
        {
            if (Number(1) is { } stages)
                Gain(systemSecretStageZone).SetSecretStageText(text, stages);
        }
        else if (Is(GuildNotice.Quest))
        {
            // The message brings the quest's number; its name comes from the tables and fills
            // placeholder 0 of the text. A missing number looks for row 0.
            if (Tables.GetQuestTable(Number(1) ?? 0) is { } quest)
                Say([Tables.GetGameStringTableText(quest.achieve_name)]);
        }
        else
            Say(fields[1..]);

        // The notice is the key of a row, and the row's value is the text id that the message
        // starts with. Without a row the answer is false.
        bool Is(GuildNotice notice) => Tables.GetGuildTable((int)notice)?.value == id;

        // Null when the field is missing or no number, which makes the callers above show nothing.
        int? Number(int field) => int.TryParse(fields.ElementAtOrDefault(field), out var number) ? number : null;

        // Called once the numbers have been read, so an incomplete message doesn't light an empty
        // zone.
        static T Gain<T>(T zone)
            where T : UIChatting_Gain
        {
            zone.Object.SetActive(true);
            return zone;
        }

        void Say(string[] values)
        {
            // Format would throw if values were missing. A text with {0} and {1} needs two:
            // "id/Ann" brings one and is dropped, "id/Ann/Bob" is shown.
            if (text == "" || CompositeFormat.Parse(text).MinimumArgumentCount > values.Length)
                return;
            var hasLeft = Is(GuildNotice.Exiled) || Is(GuildNotice.Left);
            (hasLeft ? systemExileZone : systemZone).SetActive(true);
            var label = hasLeft ? articleSystemExileLabel : articleSystemLabel;
            // It holds players' names and words.
            label.UsesMarkup = false;
            label.Text = string.Format(text, [.. values.Select(UGameStatices.GetFilteringText)]);
        }
    }

    public override void OnEnabled() => SetRegTime();

    /// <summary>How long ago, in its largest unit.</summary>
    void SetRegTime()
    {
        // The line can be enabled before it has been given an article.
        if (article == null)
            return;
        var player = Player;
        var age = player.GetNowTime() - player.GetServerUtcTimeToNow(article.RegDateTime);
        // The rest is cut off, not rounded: 90 minutes give 1 hour, 47 hours give 1 day.
        var (count, unit) =
            age.Days > 0 ? (age.Days, TextKey.Day)
            : age.Hours > 0 ? (age.Hours, TextKey.Hour)
            : (age.Minutes, TextKey.Minute);
        // Up to 60 seconds, and also when the age is negative because the clocks differ, the fixed
        // text stands in place of a count.
        var text =
            age.TotalSeconds <= 60
                ? Tables.GetGameStringTableText(TextKey.Last_Connect_Time_Zero)
                : $"{count}{Tables.GetGameStringTableText(unit)} {Tables.GetGameStringTableText(TextKey.Before)}";
        foreach (var label in regTimeLabel)
            label.Text = text;
    }
}
