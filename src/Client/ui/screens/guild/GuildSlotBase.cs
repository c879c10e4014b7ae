/*
 * Draws a list row from a guild's or a member's record, with shared setters for its labels,
 * pictures and sprites. MakeSlot keeps the row type and the record, then calls Fill, where a
 * derived row hands its own widgets to the setters it needs. The setters read the kept record
 * instead of taking one, so they have to run after MakeSlot has been given the right kind.
 * GuildInfomationSlotSpec is such a row for members.
 */
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Guild.GuildParts;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.Guild;

/// <summary>A row that shows a guild or a member, so that all lists write them the same way.</summary>
public abstract class GuildSlotBase : UIBaseCtrl
{
    public enum SLOT_TYPE
    {
        Recommend,
        RecommendJoinRequest,
        GuildMemberSmall,
        GuildMark,
        GuildMemberInfo,
        GuildReceive,
        GuildBonus,
        None,
    }

    /// <summary>Up to so many seconds ago counts as "just now".</summary>
    public const int JustNow = 60;

    SLOT_TYPE slotType = SLOT_TYPE.None;
    /// <summary>
    /// Set only when MakeSlot was given a guild, otherwise null; the next field does the same for a
    /// member.
    /// </summary>
    _GUILD? guildInfoServerData;
    _GUILD_MEMBER? guildMemberInfoServerData;

    /// <summary>Only for a row that shows one.</summary>
    public _GUILD GuildInfo => guildInfoServerData!;
    /// <summary>
    /// Null in a guild's row, so a Fill that uses the setters reading it needs a member's record.
    /// </summary>
    public _GUILD_MEMBER Member => guildMemberInfoServerData!;

    public _GUILD? GetGuildInfoServerData() => guildInfoServerData;

    public _GUILD_MEMBER? GetGuildMemberInfoServerData() => guildMemberInfoServerData;

    public SLOT_TYPE GetSlotType() => slotType;

    /// <param name="inServerData">A guild or a member.</param>
    public void MakeSlot(object? inServerData, SLOT_TYPE inSlotType)
    {
        // Both casts run at each call, so a row that is used again drops its former record. With
        // null data Fill is skipped, and the widgets keep what they showed before.
        slotType = inSlotType;
        guildInfoServerData = inServerData as _GUILD;
        guildMemberInfoServerData = inServerData as _GUILD_MEMBER;
        if (inServerData != null)
            Fill();
    }

    protected abstract void Fill();

    public void SetGuildMemberNickName(Label label) => label.Text = $"Lv.{Member.UserLevel} {Member.UserName}";

    /// <summary>
    /// A leader without a costume is looked up with costume id 0.
    /// </summary>
    public void SetGuildMemberUnit(TextureWidget texture) =>
        texture.Picture = UGameStatices.GetUnitTexture(Member.LeaderUnitId, Member.LeaderUnitCostume?.CostumeId ?? 0);

    public void SetGuildMemberUnitLevel(Label label)
    {
        // Has to come first, because the test below looks at the colour the label has after this
        // call.
        SetUnitLevel(label, Member.LeaderUnitGrade, Member.LeaderUnitLevel);
        // The usual colour is made for light cards, and the portrait's band is dark.
        if (label.Color == Palette.Charcoal)
            label.Color = Palette.Parchment;
    }

    public void SetGuildMemberUnitGrade(Sprite grade, Sprite ultimateGrade) =>
        HeroStars.Show(grade, ultimateGrade, Member.LeaderUnitGrade, Member.LeaderUnitUltimate);

    public void SetGuildMemberUnitBattleType(Sprite sprite)
    {
        // Emptied first, so that a hero without a table row does not keep the icon of the row's
        // former member.
        sprite.SpriteName = "";
        Tables.GetUnitTable(Member.LeaderUnitId)?.GetBattleTypeIcon(sprite);
    }

    /// <summary>A member's position, or a guild's level.</summary>
    public void SetGuildMemberGradeMark(Sprite sprite)
    {
        // With neither record the sprite is left as it is.
        if (guildMemberInfoServerData != null)
            ShowPosition((int)Member.Position, sprite);
        else if (guildInfoServerData != null)
            ShowPosition(UGameStatices.CalculGuildLevel(GuildInfo.Exp).Level, sprite);
    }

    public void SetGuildMemberGradeText(Label label) => label.Text = PositionText(Member.Position);

    public void SetLastConnectTime(Label label)
    {
        // At exactly 60 seconds the text is still "just now"; from there on the elapsed time is
        // written out, followed by the word for "before".
        var seconds = TimeSince(Member.LoginDateTime).TotalSeconds;
        var ago =
            seconds > JustNow
                ? $"{MakeTimeStrFromSeconds(seconds, true, true, true, false).TrimStart()} {Text(TextKey.Before)}"
                : Text(TextKey.Last_Connect_Time_Zero);
        label.Text = $"{Text(TextKey.Last_Connect_Time)} : {ago}";
    }

    public virtual void SetContributePoint(Label label) => label.Text = $"{Text(TextKey.Guild_Point)} : {Member.AccumPoint:N0}";

    /// <summary>
    /// The member's own words pass the text filter each time they are shown; an empty comment gives
    /// way to the standard one.
    /// </summary>
    public void SetMemberComment(Label label) =>
        label.Text = string.IsNullOrEmpty(Member.Comment)
            ? Text(TextKey.Guild_Member_Basic_Comment)
            : UGameStatices.GetFilteringText(Member.Comment);

    /// <summary>
    /// This getter and those below return null for a row that lacks the widget, so callers must
    /// test the result. A row that has it overrides the getter, as GuildInfomationSlotSpec does for
    /// its visit button.
    /// </summary>
    public virtual Button? GetGuildJoinBtn() => null;

    public virtual Button? GetGuildInfomationBtn() => null;

    public virtual Button? GetGuildJoinCancelBtn() => null;

    public virtual Button? GetGuildMemberVisitBtn() => null;

    public virtual Button? GetGuildMemberBattleBtn() => null;

    public virtual Button? GetGuildSecessionBtn() => null;

    public virtual Button? GetGuildMemberTitleBtn() => null;

    public virtual Button? GetExileBtn() => null;

    public virtual Button? GetGuildRequestAcceptBtn() => null;

    public virtual Button? GetGuildRequestRejectBtn() => null;

    public virtual TextInput? GetMemberCommentInput() => null;
}

/// <summary>A member's row with name, position and leading hero.</summary>
public class GuildInfomationSlotSpec : GuildSlotBase
{
    public Label memberNameLabel,
        memberUnitLevelLabel;
    public TextureWidget memberUnitTexture;
    public Sprite memberUnitGradeSprite,
        memberUnitUltimateGradeSprite,
        memberUnitBattleTypeSprite,
        memberGradeMarkSprtie;
    public Button memberVisitBtn;

    public override Button GetGuildMemberVisitBtn() => memberVisitBtn;

    protected override void Fill()
    {
        SetGuildMemberNickName(memberNameLabel);
        SetGuildMemberUnitLevel(memberUnitLevelLabel);
        SetGuildMemberUnit(memberUnitTexture);
        SetGuildMemberUnitGrade(memberUnitGradeSprite, memberUnitUltimateGradeSprite);
        SetGuildMemberUnitBattleType(memberUnitBattleTypeSprite);
        SetGuildMemberGradeMark(memberGradeMarkSprtie);
        // Nobody visits themselves: the button is hidden when the row's member is the player, and
        // shown again when the row is reused for another.
        memberVisitBtn.Object.SetActive(Member.UserNo != NetGlobalData.Suid);
    }
}
