/*
 * Holds the windows for changing a member's position, expelling a member, leaving the guild and
 * sorting a list. A change of position passes through three of them, the choice, the confirmation
 * that sends the request, and the result; expelling has a confirmation and a result. Each window
 * hands the member's row on to the next, so that row has to outlive the chain, and therefore the
 * tab is loaded again only when the result window closes. The sort window works on the rows it is
 * given and reports through a callback when it closes.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Guild.GuildParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Guild;

/// <summary>The master's choice of what becomes of a member.</summary>
public sealed class GuildMemberAdministrationCtrl : GuildWindowCtrl
{
    public Label memberGradeLabel,
        memberNameLabel,
        memberLastConnectTimeLabel;
    public Sprite memberGuildGradeSprite;
    public TextureWidget unitTexture;
    public Button secondMasterChangeBtn,
        secondMasterOutBtn;

    /// <summary>
    /// Kept because the buttons' handlers take no arguments; null until the first opening.
    /// </summary>
    GuildSlotBase? selectSlotBase;

    public void OpenWindow(GuildSlotBase inSlotBase)
    {
        Open();
        selectSlotBase = inSlotBase;
        // The position decides which button shows: a plain member can be made deputy and a deputy
        // can be released, so the two are never visible together.
        secondMasterChangeBtn.Object.SetActive(inSlotBase.Member.Position == eGuildPosition.Member);
        secondMasterOutBtn.Object.SetActive(inSlotBase.Member.Position == eGuildPosition.DeputyMaster);
        inSlotBase.SetGuildMemberUnit(unitTexture);
        inSlotBase.SetGuildMemberGradeMark(memberGuildGradeSprite);
        inSlotBase.SetGuildMemberGradeText(memberGradeLabel);
        inSlotBase.SetGuildMemberNickName(memberNameLabel);
        inSlotBase.SetLastConnectTime(memberLastConnectTimeLabel);
    }

    public void OnBtnMasterChange() => Ask(GuildMemberTitleConfirmCtrl.STYLE_TYPE.GuildMasterChange);

    public void OnBtnNominateSecondMaster() => Ask(GuildMemberTitleConfirmCtrl.STYLE_TYPE.SecondMasterNominate);

    public void OnBtnSecondMasterOut() => Ask(GuildMemberTitleConfirmCtrl.STYLE_TYPE.SecondMasterOut);

    /// <summary>
    /// Closes this window before the next one opens; the chosen row is a private field here and
    /// survives the closing. The style is added as an extra parameter before OpenPopup, which
    /// passes the row, and the confirmation window needs both.
    /// </summary>
    void Ask(GuildMemberTitleConfirmCtrl.STYLE_TYPE style)
    {
        CloseWindow();
        guildMainCtrl.guildPopupCtrl.AddOpenParameter(style);
        OpenPopup(GuildPopupCtrl.OPEN_POPUP_TYPE.GuildMemberTitleConfirm, selectSlotBase);
    }
}

/// <summary>What is said about a change of position.</summary>
sealed record TitleChange(int Title, int Question, int Result, GuildNotice Notice)
{
    /// <summary>
    /// Gives the confirmation and the result window their texts from one place, so the two can't
    /// drift apart. The last arm takes every style not named above it, so a new style needs its own
    /// arm or it will be announced as the release of a deputy.
    /// </summary>
    public static TitleChange Of(GuildMemberTitleConfirmCtrl.STYLE_TYPE style) =>
        style switch
        {
            GuildMemberTitleConfirmCtrl.STYLE_TYPE.GuildMasterChange => new(
                TextKey.Guild_Job_Master,
                TextKey.Guild_Job_Master_Change,
                TextKey.Guild_Job_Master_Select,
                GuildNotice.NewMaster
            ),
            GuildMemberTitleConfirmCtrl.STYLE_TYPE.SecondMasterNominate => new(
                TextKey.Guild_Job_Second_Select,
                TextKey.Guild_Job_Second_Change,
                TextKey.Guild_Job_Second_Select_Single,
                GuildNotice.NewDeputy
            ),
            _ => new(
                TextKey.Guild_Job_Second_Fire,
                TextKey.Guild_Job_Second_Fire_Confirm,
                TextKey.Guild_Job_Member,
                GuildNotice.DeputyReleased
            ),
        };
}

/// <summary>Asks once more before a position changes.</summary>
public sealed class GuildMemberTitleConfirmCtrl : GuildWindowCtrl
{
    public enum STYLE_TYPE
    {
        GuildMasterChange,
        SecondMasterNominate,
        SecondMasterOut,
    }

    public Label titleLabel,
        memberNameLabel,
        descLabel;
    public Button confirmBtn;

    public void OpenWindow(GuildSlotBase inSlotBase, STYLE_TYPE inType)
    {
        Open();
        memberNameLabel.Text = $"[ {inSlotBase.Member.UserName} ]";
        titleLabel.Text = Text(TitleChange.Of(inType).Title);
        descLabel.Text = Text(TitleChange.Of(inType).Question);
        // Bound at each opening, because the handler carries the row and style of this particular
        // question.
        confirmBtn.Clicked.Set(() => Change(inSlotBase, inType));
    }

    /// <summary>
    /// The three requests differ only in what they ask for: each takes the guild's and the member's
    /// number, goes on to Changed when it succeeds and to CloseAndReloadMembers when it is refused.
    /// </summary>
    void Change(GuildSlotBase slot, STYLE_TYPE style)
    {
        var member = slot.Member;
        if (style == STYLE_TYPE.GuildMasterChange)
            Server.RequestGuildMasterDelegate(Changed, CloseAndReloadMembers, member.GuildNo, member.UserNo);
        else if (style == STYLE_TYPE.SecondMasterNominate)
            Server.RequestGuildSecondMasterNominate(Changed, CloseAndReloadMembers, member.GuildNo, member.UserNo);
        else
            Server.RequestGuildSecondMasterOut(Changed, CloseAndReloadMembers, member.GuildNo, member.UserNo);

        // Being a local function, it still knows the row and the style when the answer arrives,
        // and passes both to the result window.
        void Changed(object answer)
        {
            CloseWindow();
            guildMainCtrl.guildPopupCtrl.AddOpenParameter(style);
            OpenPopup(GuildPopupCtrl.OPEN_POPUP_TYPE.GuildMemberTitleAfter, slot);
        }
    }
}

/// <summary>Tells of a changed position. The back key reloads what has changed, as its button does.</summary>
public sealed class GuildMemberTitleAfterCtrl : GuildWindowCtrl
{
    public Label titleLabel,
        memberNameLabel,
        descLabel;

    /// <summary>
    /// Remembered for CloseWindow, which takes no arguments but has to know what was changed.
    /// </summary>
    GuildMemberTitleConfirmCtrl.STYLE_TYPE styleType;

    public void OpenWindow(GuildSlotBase inSlotBase, GuildMemberTitleConfirmCtrl.STYLE_TYPE inType)
    {
        Open();
        styleType = inType;
        var change = TitleChange.Of(inType);
        memberNameLabel.Text = $"[ {inSlotBase.Member.UserName} ]";
        titleLabel.Text = Text(change.Title);
        descLabel.Text = Text(change.Result);
        // Announced when the window opens, which Changed brings about only after the server has
        // agreed.
        Announce(change.Notice, inSlotBase.Member.UserName);
    }

    public override void CloseWindow()
    {
        base.CloseWindow();
        // A new master means that the player's own rights have changed too, so the whole guild
        // screen is opened again. For a deputy named or released, reloading the members' tab is
        // enough.
        if (styleType == GuildMemberTitleConfirmCtrl.STYLE_TYPE.GuildMasterChange)
            GuildMainCtrl.Reopen();
        else
            guildMainCtrl.guildMemberCtrl.RefreshContent();
    }
}

/// <summary>Asks once more before a member is expelled.</summary>
public sealed class GuildMemberExileConfirmCtrl : GuildWindowCtrl
{
    public Label exileMemberNameLabel;
    public Button exileBtn;

    public void OpenWindow(GuildSlotBase inGuildSlotBase)
    {
        Open();
        exileMemberNameLabel.Text = inGuildSlotBase.Member.UserName;
        exileBtn.Clicked.Set(() => OnBtnExile(inGuildSlotBase));
    }

    void OnBtnExile(GuildSlotBase slot)
    {
        var member = slot.Member;
        // Repeats the condition tested before this window was opened, as positions may have
        // changed in the meantime. If it no longer holds, nothing is sent and the window stays
        // open.
        if (guildMainCtrl.IsOfficer && member.Position != eGuildPosition.Master)
            Server.RequestGuildMemberExile(_ => ResponseExileSuccess(slot), CloseAndReloadMembers, member.GuildNo, member.UserNo);
    }

    /// <summary>
    /// The name is read from the row, which is still there because the lists are reloaded only when
    /// the next window closes.
    /// </summary>
    void ResponseExileSuccess(GuildSlotBase slot)
    {
        Announce(GuildNotice.Exiled, slot.Member.UserName);
        CloseWindow();
        OpenPopup(GuildPopupCtrl.OPEN_POPUP_TYPE.GuildExileAfter, slot);
    }
}

/// <summary>Tells that a member has been expelled.</summary>
public sealed class GuildMemberExileAfterCtrl : GuildWindowCtrl
{
    public Label exileMemberNameLabel;

    public void OpenWindow(GuildSlotBase inslotBase)
    {
        Open();
        exileMemberNameLabel.Text = inslotBase.Member.UserName;
    }

    public override void CloseWindow()
    {
        base.CloseWindow();
        // Until this reload the expelled member's row remains in the list; whichever way the
        // window is closed, it passes through here.
        guildMainCtrl.guildMemberCtrl.RefreshContent();
    }
}

/// <summary>Asks once more before the player leaves the guild.</summary>
public sealed class GuildDropOutCtrl : GuildWindowCtrl
{
    public Label guildNameLabel;

    /// <summary>For a member or deputy, and for the master.</summary>
    public SceneObject[] descLabel;

    public void OpenWindow(_GUILD inGuildInfo)
    {
        Open();
        ShowOnly(descLabel, guildMainCtrl.GetGuildInMyPosition() == eGuildPosition.Master ? 1 : 0);
        guildNameLabel.Text = $"[ {inGuildInfo.Name} ]";
    }

    /// <summary>
    /// There is no handler for a refusal, so this window then stays open and the player stays in
    /// the guild.
    /// </summary>
    public void OnBtnDropOut() =>
        Server.RequestGuildDropOut(ResponseGuildDropOutSuccess, null, guildMainCtrl.PlayerGuildInfo.GuildNo);

    void ResponseGuildDropOutSuccess(object answer)
    {
        // The server tells the guild's chat, in which the player may no longer speak.
        var grade = guildMainCtrl.GetGuildInMyPosition() switch
        {
            eGuildPosition.Master => 2,
            eGuildPosition.DeputyMaster => 1,
            _ => 0,
        };
        // The position and the guild's record are read before LeaveGuild, since they describe the
        // guild being left. A deputy is logged as 1, followed by the guild's fields.
        KestrinLogAPI.GuildOut([grade, .. Logged(guildMainCtrl.PlayerGuildInfo)]);
        GuildMainCtrl.LeaveGuild();
        // Rewards that weren't fetched have come by letter.
        Player.netPlayerData.isHasMail = ((GuildEscapeRes)answer).UserBase.IsExistsMail;
        CloseWindow();
        ChangeScene(ESceneModeType.Scene_Lobby, UGameStatices.CONST_LobbySceneName, null);
    }
}

/// <summary>Chooses the order of a list of members.</summary>
public sealed class GuildMemberSortCtrl : GuildWindowCtrl
{
    /// <summary>
    /// None is -1 so that the other values count from 0 and fit the sorts array, whose entries must
    /// keep the same order. None itself must never reach SortMemberList.
    /// </summary>
    public enum SORT_TYPE
    {
        None = -1,
        AccountLevel,
        ConnectTime,
        GuildPoint,
    }

    /// <summary>By <see cref="SORT_TYPE"/>.</summary>
    static readonly (int Name, Func<_GUILD_MEMBER, long> Key)[] sorts =
    [
        (TextKey.Account_Level, member => member.UserLevel),
        (TextKey.Connect_Day, member => member.LoginDateTime.Ticks),
        (TextKey.Guild_Point, member => member.AccumPoint),
    ];

    public Label sortLabel;

    /// <summary>The list's own, which this popup never changes.</summary>
    IReadOnlyList<GuildSlotBase> memberSlotList = [];
    /// <summary>
    /// Null when the tab merely applies a stored order again and has nothing to save.
    /// </summary>
    Action? closeEvent;

    public SORT_TYPE SortType { get; set; } = SORT_TYPE.None;
    public bool IsSortReverse { get; set; }

    public void OpenWindow(List<GuildSlotBase> inMemberSlotList, Action? inCloseEvent)
    {
        Open();
        memberSlotList = inMemberSlotList;
        closeEvent = inCloseEvent;
    }

    public void InitSortLabel() => sortLabel.Text = Text(TextKey.Sort);

    public void AccountLevel() => Choose(SORT_TYPE.AccountLevel);

    public void ConnectTime() => Choose(SORT_TYPE.ConnectTime);

    public void GuildPoint() => Choose(SORT_TYPE.GuildPoint);

    void Choose(SORT_TYPE type)
    {
        // Worked out before SortType changes, because it compares with the previous choice.
        // Choosing guild points once gives highest first, a second time lowest first, a third time
        // highest first again; changing to another type starts with highest first.
        IsSortReverse = type == SortType && !IsSortReverse;
        SortType = type;
        SortMemberList();
    }

    /// <summary>Highest first; equal ones stay as the list was built.</summary>
    public void SortMemberList()
    {
        var (name, key) = sorts[(int)SortType];
        // Negating the key turns the ascending sort into highest first, and OrderBy keeps equal
        // rows in their given order. Points of 50, 90 and 50 become -50, -90 and -50, so the rows
        // are named 002, 001 and 003. The padding keeps the order of the names equal to that of
        // the numbers up to 999 rows.
        foreach (
            var (place, slot) in memberSlotList.OrderBy(slot => IsSortReverse ? key(slot.Member) : -key(slot.Member)).Index()
        )
            slot.Object.Name = $"{place + 1:000}";
        sortLabel.Text = Text(name);
        // Follows the renaming, as the names carry the new order.
        guildMainCtrl.guildPopupCtrl.sortGrid?.Reposition();
        // Comes last, because closing empties the list of rows and runs the callback, which stores
        // the type and direction set above.
        CloseWindow();
    }

    public override void CloseWindow()
    {
        base.CloseWindow();
        var closed = closeEvent;
        // Cleared before it is called, so it runs once per opening, and a callback that opens this
        // window again doesn't have its new event erased.
        closeEvent = null;
        memberSlotList = [];
        closed?.Invoke();
    }
}
