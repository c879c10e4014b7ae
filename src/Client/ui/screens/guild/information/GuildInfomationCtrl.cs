/*
 * Runs the guild tab that a member sees first, drawing the guild's records and sending edits of
 * its texts to the server. Open draws the records at hand, asks for the day's attendance if it is
 * still due, and starts a task that waits for that answer before it opens a war reward. Answers
 * replace the records in guildMainCtrl first and redraw afterwards, because the drawing methods
 * read from there. GuildRankBannerSlot draws one card for each of the guild's top ranks, and the
 * cards are rebuilt with the content.
 */
using System.Collections;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Guild.GuildParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Guild.GuildMainComponent;

/// <summary>The member's first tab: the guild, its best members, its notice, and the ways to raid and war.</summary>
public sealed class GuildInfomationCtrl : GuildTabCtrl
{
    public enum DESC_TYPE
    {
        Notice,
        Introduce,
    }

    public SceneObject preGuildRankBannerSlot,
        noticeRoot,
        introduceRoot,
        noneNoticeObj,
        noneIntroduceObj;
    public SceneObject changeEmblemDisableObj,
        changeLanguageDisableObj,
        pvpDisableObj;
    public SceneObject raidBtnIcon,
        raidNewMark,
        raidLockMark,
        pvpBtnIcon,
        pvpNewMark;
    public GuildCrest crest;
    public ProgressBar percentLevelSlider;
    public Label levelAndNameLabel,
        percentLevelLabel,
        pointLabel,
        contributionLabel,
        memberCountLabel,
        languageLabel,
        noticeLabel,
        introduceLabel,
        raidCountLabel,
        warPointLabel,
        attendanceLabel;
    public RollingBanner banners;
    public Toggle noticeToggle,
        introduceToggle;
    public TextInput noticeInput,
        introduceInput;

    /// <summary>The tile and the green button.</summary>
    public Button[] raidBtn;

    /// <summary>
    /// The cards now in the banner; they are destroyed before a rebuild and when the tab is
    /// disabled.
    /// </summary>
    readonly List<GuildRankBannerSlot> guildRankBannerSlotList = [];
    /// <summary>
    /// The field that had the focus when OnFrame last looked, so that a field is filled only at the
    /// moment it is entered.
    /// </summary>
    TextInput? enteredInput;

    /// <summary>The answer that is due when this is the day's first visit.</summary>
    public IKeepWaiting? Attendance { get; private set; }

    protected override void Open()
    {
        guildMainCtrl.SwapGuildMemberChildRootView(GuildMainCtrl.GUILD_MEMBER_TOGGLE_TYPE.GuildInfomation);
        // Must run before SetContent, because the raid's new mark is shown only if this loop has
        // left the raid icon active.
        foreach (var button in raidBtn)
        {
            button.Clicked.Set(OnBtnRaid);
            raidBtnIcon.SetActive(CheckOpenContents(CONTENTS_LOCK.GuildRaid, button, raidLockMark));
        }
        attendanceLabel.Text = "";
        // The records at hand are drawn first, so that a refused attendance leaves no empty tab.
        SetContent();
        // Null when today's attendance is already recorded; the reward task then has no answer to
        // wait for.
        Attendance = OwnMember.IsAttendance
            ? null
            : Server.Req_GuildCheckAttendance(answer => Attended((GuildCheckAttendanceRes)answer), null, OwnGuild.GuildNo);
        // Started after Attendance is set, since the task waits on that property.
        RestartTask(nameof(Cor_CheckGuildDominionReward));
    }

    void Attended(GuildCheckAttendanceRes answer)
    {
        // Gains are worked out while the old records are still in place: a member going from 120
        // to 150 points has gained 30. Once the records are replaced below, the old totals for the
        // log would be gone.
        var gain = answer.GuildMember.Point - OwnMember.Point;
        KestrinLogAPI.GuildAttendance([
            .. Logged(answer.GuildInfo),
            answer.GuildInfo.Point - OwnGuild.Point,
            OwnGuild.Point,
            answer.GuildInfo.Point,
            gain,
            OwnMember.Point,
            answer.GuildMember.Point,
        ]);
        guildMainCtrl.PlayerGuildInfo = answer.GuildInfo;
        guildMainCtrl.PlayerGuildInInfo = answer.GuildMember;
        attendanceLabel.Text = Text(TextKey.GuildSignedInToday, gain);
        // Follows the new records, like the redraw below.
        guildMainCtrl.guildQuestCtrl.SetAlarm();
        SetContent();
    }

    /// <summary>
    /// Runs at opening and again after attendance. Each run goes back to the notice and empties
    /// both input fields.
    /// </summary>
    void SetContent()
    {
        SetEmblem();
        levelAndNameLabel.Text = LevelAndName(OwnGuild);
        SetExperience();
        ReDrawRunningPlayerResource();
        memberCountLabel.Text = $"{OwnGuild.CurrentMemberCount} / {OwnGuild.MaxMemberCount}";
        SetLanguage();
        SetDisable();
        SetDesc(DESC_TYPE.Notice);
        SetPvPMark();
        MakeRankSlot();
    }

    public void SetEmblem() => crest.Show(OwnGuild.EmblemId);

    public void SetLanguage() => languageLabel.Text = UGameStatices.GetLanguageName((Language)OwnGuild.Language);

    public override void ReDrawRunningPlayerResource()
    {
        pointLabel.Text = $"{OwnGuild.Point:N0}";
        contributionLabel.Text = $"{OwnMember.Point:N0}";
        warPointLabel.Text = $"{OwnMember.DominationPoint:N0}";
        var tries = Player.playerWallet.GetStaminaCount(EStaminaType.GuildRaid);
        // Needs both a try that is left and an unlocked raid, which is read from the icon that
        // Open has switched.
        raidNewMark.SetActive(tries > 0 && raidBtnIcon.ActiveSelf);
        raidCountLabel.Text = Text(
            TextKey.GuildRaidTryCountDesc,
            tries,
            Tables.GetDefineTableValue(DEFINE_VALUE.GUILD_RAID_MAX_COUNT)
        );
    }

    /// <summary>The column guild_level holds the experience at which a level ends.</summary>
    void SetExperience()
    {
        // If level 2 ends at 999 and level 3 at 1999, a level 3 guild with 1500 has (1500 - 999) /
        // (1999 - 999 + 1), about 0.5005, shown as 50%. A missing row for the level before counts
        // as a start at 0.
        var level = guildMainCtrl.GetGuildLevel();
        var begin = Tables.GetGuildLevelTable(level - 1)?.guild_level ?? 0;
        var end = Tables.GetGuildLevelTable(level)?.guild_level ?? begin;
        // The added 1 keeps the divisor from being 0 when the level has no row and end falls back
        // to begin. It also holds the last point of a level below full: 1999 in the example gives
        // 99%, as the cast below cuts the fraction off. The cap keeps the bar from passing its
        // end.
        var share = Math.Min(1, (float)(OwnGuild.Exp - begin) / (end - begin + 1));
        percentLevelSlider.Value = share;
        percentLevelLabel.Text = $"{(int)(share * 100)}%";
    }

    void SetDisable()
    {
        // Officers get the input fields, and for others the disabled marks cover the emblem and
        // language buttons. The button and input handlers check the rank again for themselves.
        var isOfficer = guildMainCtrl.IsOfficer;
        changeEmblemDisableObj.SetActive(!isOfficer);
        changeLanguageDisableObj.SetActive(!isOfficer);
        noticeInput.Object.SetActive(isOfficer);
        introduceInput.Object.SetActive(isOfficer);
    }

    // --- notice and introduction ---

    public void OnToggleNotice()
    {
        // A toggle that is going off is ignored; otherwise it would draw its own text over the one
        // just chosen.
        if (noticeToggle.Value)
            SetDesc(DESC_TYPE.Notice);
    }

    public void OnToggleIntroduce()
    {
        if (introduceToggle.Value)
            SetDesc(DESC_TYPE.Introduce);
    }

    void SetDesc(DESC_TYPE type)
    {
        // Both texts are filled in whichever is visible, so an edit of either is drawn by the same
        // call.
        var isNotice = type == DESC_TYPE.Notice;
        noticeRoot.SetActive(isNotice);
        introduceRoot.SetActive(!isNotice);
        (isNotice ? noticeToggle : introduceToggle).Value = true;
        Show(OwnGuild.NoticeMsg, noticeLabel, noneNoticeObj, noticeInput);
        Show(OwnGuild.IntroMsg, introduceLabel, noneIntroduceObj, introduceInput);

        static void Show(string text, Label label, SceneObject none, TextInput input)
        {
            // Only the label gets the filtered text; OnFrame puts the stored text into the field
            // for editing.
            label.Text = UGameStatices.GetFilteringText(text);
            none.SetActive(text == "");
            // An empty field without focus is what OnFrame needs to offer the stored text at the
            // next entry.
            input.Value = "";
            input.Blur();
        }
    }

    /// <summary>An empty field takes the present text when it is entered, so that one word can be changed and Enter wipes nothing.</summary>
    public override void OnFrame()
    {
        // While the focus stays put nothing is filled in, so a member who empties the field on
        // purpose does not get the old text back at once.
        if (TextInput.Focused == enteredInput)
            return;
        enteredInput = TextInput.Focused;
        // Text already typed is kept when the member leaves the field and comes back.
        if (enteredInput == noticeInput && noticeInput.Value == "")
            noticeInput.Value = OwnGuild.NoticeMsg;
        else if (enteredInput == introduceInput && introduceInput.Value == "")
            introduceInput.Value = OwnGuild.IntroMsg;
    }

    public void OnInputNotice()
    {
        // If either check fails nothing is sent, and the typed text stays in the field. The answer
        // brings the whole guild record, which Written stores.
        if (guildMainCtrl.CheckOfficer() && IsDecent(noticeInput.Value))
            Server.Req_GuildNotice(
                answer => Written(((GuildNoticeRes)answer).GuildInfo, DESC_TYPE.Notice),
                null,
                OwnGuild.GuildNo,
                noticeInput.Value
            );
    }

    public void OnInputIntroduce()
    {
        if (guildMainCtrl.CheckOfficer() && IsDecent(introduceInput.Value))
            Server.Req_GuildWriteIntroduceText(
                answer => Written(((GuildWriteIntroduceTextRes)answer).GuildInfo, DESC_TYPE.Introduce),
                null,
                OwnGuild.GuildNo,
                introduceInput.Value
            );
    }

    void Written(_GUILD guild, DESC_TYPE type)
    {
        // Stored first, because SetDesc reads the texts from the guild's record.
        guildMainCtrl.PlayerGuildInfo = guild;
        SetDesc(type);
    }

    // --- crest and language ---

    public void OnBtnChangeEmblem()
    {
        // The popup gets the present parts in the order icon, frame, dominion.
        if (guildMainCtrl.CheckOfficer())
            OpenPopup(
                GuildPopupCtrl.OPEN_POPUP_TYPE.GuildMarkChange,
                true,
                Part(GUILD_EMBLEM_TYPE.Icon),
                Part(GUILD_EMBLEM_TYPE.Frame),
                Part(GUILD_EMBLEM_TYPE.Dominion)
            );

        // Takes the last id of the wanted type, or 0 if the crest has no such part. An id without
        // a table row matches no type.
        int Part(GUILD_EMBLEM_TYPE type) =>
            OwnGuild.EmblemId.LastOrDefault(id => Tables.GetGuildEmblemTable(id)?.emblem_type == (int)type);
    }

    public void OnBtnChangeLanguage()
    {
        if (guildMainCtrl.CheckOfficer())
            OpenPopup(GuildPopupCtrl.OPEN_POPUP_TYPE.GuildLanguageChange, true, (Language)OwnGuild.Language);
    }

    // --- raid and war ---

    eGuildDominationState WarState => guildMainCtrl.GuildDominionInfo.DominationState;
    /// <summary>
    /// Depends on the order in which the states are declared: Match and whatever comes before it
    /// count as open.
    /// </summary>
    bool IsWarOpen => WarState <= eGuildDominationState.Match;

    /// <summary>The text that says why the war's lobby is shut, if there is one.</summary>
    int? WarPause =>
        WarState switch
        {
            eGuildDominationState.DailyCalculate => TextKey.GuildDominion_Calculate,
            eGuildDominationState.SeasonCalculate or eGuildDominationState.SeasonEnd => TextKey.To_Be_Opened,
            _ => null,
        };

    void SetPvPMark()
    {
        // An open war shows the icon and the new mark, a pause with a text shows the disabled
        // picture. A state that is neither shows none of them, and OnBtnPvP then does nothing.
        pvpBtnIcon.SetActive(IsWarOpen);
        pvpNewMark.SetActive(IsWarOpen);
        pvpDisableObj.SetActive(WarPause != null);
    }

    public void OnBtnRaid() => Menus.GoTo(SceneName.GuildRaidIntermission);

    public void OnBtnPvP()
    {
        if (IsWarOpen)
            ChangeScene(
                ESceneModeType.Scene_GuildDominionLobby,
                UGameStatices.CONST_GuildDominionLobby,
                UGameStatices.CONST_Guild
            );
        else if (WarPause is { } reason)
            Toast(reason);
    }

    public void OnBtnWar() => Toast(TextKey.ComingSoon);

    /// <summary>
    /// Waits one frame and then for the attendance answer, so a reward does not cover the tab
    /// before that is settled. When both flags are set only the daily result opens here; closing it
    /// leads on to the season's.
    /// </summary>
    IEnumerator Cor_CheckGuildDominionReward()
    {
        yield return null;
        yield return Attendance;
        if (guildMainCtrl.GuildDominionInfo.DominationDailyRewardYn)
            OpenPopup(GuildPopupCtrl.OPEN_POPUP_TYPE.GuildDominionResult);
        else if (guildMainCtrl.GuildDominionInfo.DominationRewardYn)
            OpenPopup(GuildPopupCtrl.OPEN_POPUP_TYPE.GuildDominionSeasonResult);
    }

    // --- the best members ---

    void MakeRankSlot()
    {
        // SetContent can run twice in one visit, and without this the cards would be doubled.
        guildRankBannerSlotList.DestroyCells();
        foreach (var (kind, best) in guildMainCtrl.GuildTopRankDic)
            guildRankBannerSlotList
                .AddCell(banners.bannerGrid.Object, preGuildRankBannerSlot)
                .MakeSlot((eGuildRankType)kind, best);
        // Started once all cards are in the grid.
        banners.Begin();
    }

    /// <summary>
    /// The next Open builds the cards again through SetContent.
    /// </summary>
    public override void OnDisabled() => guildRankBannerSlotList.DestroyCells();
}

/// <summary>The guild's best member in one discipline.</summary>
public sealed class GuildRankBannerSlot : UIBaseCtrl
{
    /// <summary>The title, the image behind it, and whether the value is a place or points.</summary>
    static readonly Dictionary<eGuildRankType, (int Title, int Image, bool IsPlace)> looks = new()
    {
        [eGuildRankType.PVP] = (TextKey.PvP, 3811, true),
        [eGuildRankType.GUILD_RAID] = (TextKey.Guild_Raid_Point, 3813, false),
        [eGuildRankType.WEEKLY_GUILD_POINT] = (TextKey.Guild_Point, 3814, false),
        [eGuildRankType.DRAGON_RAID] = (TextKey.Region_Raid, 3812, true),
        [eGuildRankType.GUILD_DOMINATION] = (TextKey.GuildDominion_Action_Point, 3815, false),
    };

    public TextureWidget bgTexture;
    public Label levelAndNameLabel,
        descLabel;
    public UICharacterStatInform charStatInform;

    public void MakeSlot(eGuildRankType type, _GUILD_TOP_RANK best)
    {
        // The hero's display is built from the ranking record alone; costume id 0 is used when the
        // leader wears none.
        charStatInform.SetCharacterStatByData(
            new(0, best.LeaderUnitId, best.LeaderUnitGrade, best.LeaderUnitUltimate, 0)
            {
                unitLevel = best.LeaderUnitLevel,
                EquipCostumeTableID = best.LeaderCostume?.CostumeId ?? 0,
            }
        );
        // The record holds the member's experience, from which the level is worked out.
        levelAndNameLabel.Text = $"Lv.{UGameStatices.CalculUserLevel(best.UserExp).Level} {best.UserName}";
        // A discipline without an entry still shows the hero and the name, but its description and
        // background are left untouched.
        if (!looks.TryGetValue(type, out var look))
            return;
        // A place goes through the rank text, so a value of 3 is worded as a rank; points are
        // written as a plain number with grouped digits.
        descLabel.Text = $"{Text(look.Title)} {(look.IsPlace ? Text(TextKey.Rank, best.Value) : $"{best.Value:N0}")}";
        bgTexture.Picture = Tables.GetGameImgTable(look.Image)?.GetImgTexture();
    }
}
