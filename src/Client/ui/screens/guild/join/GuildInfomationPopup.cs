/*
 * Shows another guild and lets the player ask to join it. OpenWindow draws what the given guild
 * already holds and asks for its members; that answer fills the member list and asks for the
 * bonuses, which fill the skill list. A join request is first checked against the limit kept by
 * the join tab, and its answer goes back to that tab once this window has closed. A skill slot
 * fills itself from the bonus table and prepares its tooltip.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Guild.GuildParts;

namespace Kestrin.Client.Guild.GuildPopupComponent;

/// <summary>Another guild, with its members and skills, for a player who looks for one.</summary>
public sealed class GuildInfomationCtrl : GuildWindowCtrl
{
    public SceneObject preGuildInfoSkillSlot,
        preGuildInfoMemberSlot,
        autoJoinObj,
        manualJoinObj,
        noSkillObj;
    public GuildCrest crest;
    public Label levelAndNameLabel,
        languageLabel,
        introduceLabel,
        memberCountLabel;
    public Grid skillGrid,
        memberGrid;

    readonly List<GuildInfoSkillSlot> skillList = [];
    readonly List<GuildSlotBase> memberList = [];
    /// <summary>
    /// Set before any request goes out, because the answers and the join button read the guild from
    /// here.
    /// </summary>
    _GUILD guildInfo = new();

    public void OpenWindow(_GUILD guild)
    {
        Open();
        guildInfo = guild;
        // Removes what the last guild left, so that its members and skills do not stand under the
        // new name while the answers are awaited.
        ClearLists();
        SetLevelAndName();
        SetEmblem();
        SetJoinType();
        SetLanguage();
        SetIntroduce();
        SetMemberCount();
        Server.Req_GuildMemberList(Res_GuildMemberList_Success, null, guild.GuildNo);
    }

    void SetLevelAndName() => levelAndNameLabel.Text = LevelAndName(guildInfo);

    void SetEmblem() => crest.Show(guildInfo.EmblemId);

    void SetJoinType()
    {
        autoJoinObj.SetActive(guildInfo.AutoReg);
        manualJoinObj.SetActive(!guildInfo.AutoReg);
    }

    void SetLanguage() => languageLabel.Text = UGameStatices.GetLanguageName((Language)guildInfo.Language);

    void SetIntroduce() => introduceLabel.Text = UGameStatices.GetFilteringText(guildInfo.IntroMsg);

    void SetMemberCount() => memberCountLabel.Text = $"{guildInfo.CurrentMemberCount}/{guildInfo.MaxMemberCount}";

    void Res_GuildMemberList_Success(object answer)
    {
        MakeMemberList(((GuildMemberListRes)answer).listGuildMember);
        Server.Req_GuildBonus(Res_GuildBonus_Success, null, guildInfo.GuildNo);
    }

    void Res_GuildBonus_Success(object answer) => MakeSkillList(((GuildBonusRes)answer).Bonus);

    static void OnBtnGuildMemberVisit(GuildSlotBase slot) => Req_LoadUserInfo(slot.Member.UserNo);

    public static void Req_LoadUserInfo(long userNo) => GuildMainCtrl.GuildMemberVisit(userNo);

    public void MakeMemberList(List<_GUILD_MEMBER> inGuildMemberList)
    {
        memberList.DestroyCells();
        foreach (var member in ByPosition(inGuildMemberList))
        {
            var slot = memberList.AddCell(memberGrid.Object, preGuildInfoMemberSlot);
            slot.MakeSlot(member, GuildSlotBase.SLOT_TYPE.GuildMemberSmall);
            // A slot may have no visit button, in which case nothing is wired. The handler keeps
            // its slot and reads the member from it at the press.
            slot.GetGuildMemberVisitBtn()?.Clicked.Set(() => OnBtnGuildMemberVisit(slot));
        }
        LayOut(memberGrid);
    }

    /// <summary>Each kind of skill once, at its highest level.</summary>
    public void MakeSkillList(List<_GUILD_BONUS> inGuildBonusList)
    {
        skillList.DestroyCells();
        // Grouping keeps the order by BonusId, so Last takes the highest id of each type. That is
        // the highest level only as long as ids rise with level within a type. Ids 101 and 102 of
        // one type and 201 of another give two slots, 102 and 201.
        foreach (var levels in inGuildBonusList.OrderBy(bonus => bonus.BonusId).GroupBy(bonus => bonus.BonusType))
            skillList.AddCell(skillGrid.Object, preGuildInfoSkillSlot).MakeSlot(levels.Last().BonusId);
        // Set only once the bonuses have arrived, so the notice means that the guild has no
        // skills, not that they are still loading.
        noSkillObj.SetActive(skillList.Count == 0);
        LayOut(skillGrid);
    }

    public void OnBtnJoinRequest()
    {
        if (guildMainCtrl.guildJoinRequestCtrl.IsValidGuildJoinRequest())
            Req_GuildJoin();
    }

    void Req_GuildJoin() => Server.RequestGuildJoin(Res_GuildJoin_Success, null, guildInfo.GuildNo);

    void Res_GuildJoin_Success(object answer)
    {
        // Closes first, because an automatic join makes the tab reopen the whole guild screen.
        // guildInfo outlasts the closing, as ClearLists empties only the lists.
        CloseWindow();
        guildMainCtrl.guildJoinRequestCtrl.ResponseGuildJoinSuccess((GuildJoinRes)answer, guildInfo);
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        ClearLists();
    }

    /// <summary>
    /// Hides the notice of no skills as well, since a list emptied here says nothing yet about the
    /// guild.
    /// </summary>
    void ClearLists()
    {
        skillList.DestroyCells();
        memberList.DestroyCells();
        noSkillObj.SetActive(false);
    }
}

/// <summary>A skill that a guild knows; a press explains it.</summary>
public sealed class GuildInfoSkillSlot : UIBaseCtrl
{
    /// <summary>The row of the tooltip table whose place the tooltip takes.</summary>
    const int ToolTipPlace = 80;

    public Sprite iconSprite;
    public Label levelLabel;
    public ToolTipSender toolTipSender;

    /// <summary>
    /// An id without a row in the bonus table leaves the slot as it was, with no tooltip wired to
    /// it.
    /// </summary>
    public void MakeSlot(int id)
    {
        if (Tables.GetGuildBonusTable(id) is not { } row)
            return;
        UGameStatices.SetImage(row.icon_id, iconSprite);
        levelLabel.Text = $"{row.skill_lv}";
        toolTipSender.toolTipID = id;
        toolTipSender.toolTipType = ToolTipCtrl.TOOLTIP_TYPE.GuildSkillSimple;
        toolTipSender.showType = ToolTipCtrl.SHOW_TYPE.TitleAndDesc;
        toolTipSender.tablePositionID = ToolTipPlace;
        toolTipSender.toolTipBtn.Clicked.Set(toolTipSender.OnBtnToolTip);
    }
}
