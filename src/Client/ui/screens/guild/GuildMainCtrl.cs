using System.Collections;
using Kestrin.Client.Growth;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Guild.GuildParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Guild;

/// <summary>The guild's screen: two tabs to find or found one, five for a member. It holds what all of them read.</summary>
public sealed class GuildMainCtrl : UIScreenCtrl, IFollowsRefusals
{
    public enum GUILD_JOIN_TOGGLE_TYPE
    {
        GuildSearch,
        GuildCreate,
    }

    public enum GUILD_MEMBER_TOGGLE_TYPE
    {
        None = -1,
        GuildInfomation,
        GuildQuest,
        GuildSkill,
        GuildMemberList,
        GuildStore,
    }

    public SceneObject mainBGRoot,
        joinRequestMainRoot,
        guildMemberMainRoot;

    /// <summary>By <see cref="GUILD_JOIN_TOGGLE_TYPE"/> and <see cref="GUILD_MEMBER_TOGGLE_TYPE"/>.</summary>
    public SceneObject[] joinRequestChildRootArr,
        guildMemberChildRootArr;
    public Toggle[] guildJoinToggleArr,
        guildMemberToggleArr;
    public GuildJoinRequestCtrl guildJoinRequestCtrl;
    public GuildCreateCtrl guildCreateCtrl;
    public GuildMainComponent.GuildInfomationCtrl guildInfomationCtrl;
    public GuildMemberCtrl guildMemberCtrl;
    public GuildQuestCtrl guildQuestCtrl;
    public GuildSkillCtrl guildSkillCtrl;
    public GuildStoreMainCtrl guildStoreMainCtrl;
    public GuildPopupCtrl guildPopupCtrl;

    public GUILD_MEMBER_TOGGLE_TYPE CurrentView { get; private set; } = GUILD_MEMBER_TOGGLE_TYPE.None;

    /// <summary>Both records are empty without a guild.</summary>
    public _GUILD PlayerGuildInfo { get; set; } = new();
    public _GUILD_MEMBER PlayerGuildInInfo
    {
        get;
        set
        {
            field = value;
            if (IsMember)
                KeepPoints();
        }
    } = new();
    public GuildDominationInfoRes GuildDominionInfo { get; private set; } = new();
    public List<int> HasGuildEmblemList { get; private set; } = [];
    public Dictionary<byte, _GUILD_TOP_RANK> GuildTopRankDic { get; private set; } = [];

    /// <summary>Master or deputy.</summary>
    public bool IsOfficer => GetGuildInMyPosition() is eGuildPosition.Master or eGuildPosition.DeputyMaster;

    protected internal override int TitleKey => TextKey.Str_Chat_GuildType;

    protected override IEnumerator SetUp()
    {
        UGameStatices.UiCameraMulitTouch(false);
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
        joinRequestMainRoot.SetActive(false);
        guildMemberMainRoot.SetActive(false);
        mainBGRoot.SetActive(false);
        Forget();
        // Whoever was expelled may have had one open.
        foreach (var popup in World.FindAll<GuildWindowCtrl>())
            popup.OnDisabled();

        // What is refused or lost is done without: the screen must open and be left in any case.
        yield return null;
        yield return Server.Req_GuildInfo(answer => Take((GuildInfoRes)answer), null);
        if (Player.isFirstGuildCreateAndJoin)
            AChattingModule.instance?.GetGuildChatServerInfoAfterGuild(null);
        if (IsMember)
            yield return Server.Req_GuildDominationInfo(answer => GuildDominionInfo = (GuildDominationInfoRes)answer, null);

        mainBGRoot.SetActive(true);
        if (IsMember)
            yield return ShowMemberView();
        else if (Player.netPlayerData.guildNo == 0)
            ShowJoinView();
        TopBar?.systemMessageManager.CheckMessageOtherScene();
    }

    protected override void Run()
    {
        base.Run();
        RestartTask(nameof(KeepUpWithDays));
    }

    /// <summary>A member signs in each day, also one who stays over midnight: now, or when the first tab is opened again.</summary>
    IEnumerator KeepUpWithDays()
    {
        while (true)
        {
            yield return DailyEvents.NextDay(DailyEvents.ServerDay);
            PlayerGuildInInfo.IsAttendance = false;
            if (IsMember && CurrentView == GUILD_MEMBER_TOGGLE_TYPE.GuildInfomation)
                guildInfomationCtrl.MakeContent(true);
        }
    }

    bool IsMember => GetGuildInMyPosition() != eGuildPosition.None;

    /// <summary>By <see cref="GUILD_MEMBER_TOGGLE_TYPE"/>.</summary>
    GuildTabCtrl[] MemberTabs => [guildInfomationCtrl, guildQuestCtrl, guildSkillCtrl, guildMemberCtrl, guildStoreMainCtrl];

    void Take(GuildInfoRes answer)
    {
        PlayerGuildInfo = answer.Guild;
        PlayerGuildInInfo = answer.GuildMember;
        HasGuildEmblemList = answer.HaveEmblemIds;
        GuildTopRankDic = answer.GuildRank;
        Player.guildEmblemIDs = answer.Guild.EmblemId;
        Progress.ingameStartGuildRaidGuildName = answer.Guild.Name;
        Progress.ingameStartGuildRaidGuildNo = answer.Guild.GuildNo;
        Progress.ingameStartGuildRaidGuildLevel = GetGuildLevel();
        // An officer may have accepted or expelled the player in the meantime.
        if (answer.Guild.GuildNo != Player.netPlayerData.guildNo)
        {
            LeaveGuild();
            if (IsMember)
                EnterGuild(answer.Guild.GuildNo);
        }
        Player.netPlayerData.pvpData.guildName = answer.Guild.Name;
    }

    /// <summary>The account belongs to this guild from now on; the next set-up connects its chat.</summary>
    public static void EnterGuild(long guildNo)
    {
        Player.netPlayerData.guildNo = guildNo;
        Player.isFirstGuildCreateAndJoin = true;
    }

    public static void LeaveGuild()
    {
        Player.netPlayerData.guildNo = 0;
        Player.netPlayerData.pvpData.guildName = "";
        Player.guildBonusList.Clear();
        AChattingModule.instance?.DisconnectGuild();
    }

    /// <summary>Sets the screen up anew, after the player's guild or position has changed.</summary>
    public static void Reopen() => Menus.GoTo(SceneName.Guild, backTo: SceneName.Lobby);

    /// <summary>An officer has expelled the player, who may be on any screen.</summary>
    public static void OnExpelled()
    {
        LeaveGuild();
        UISystemDialog.ShowSlideMessage(TextKey.ErrorGuildNotExistUserGuildInfo);
        // An open dialog may say the same, and lead the same way.
        if (UISystemDialog.instance?.IsActivePopup() != true)
            FollowMembership();
    }

    /// <summary>The guild's chat tells what has happened to a member. The player's new position counts at once on the open screen.</summary>
    public static void OnNotice(string notice)
    {
        GuildNotice[] positions = [GuildNotice.NewMaster, GuildNotice.NewDeputy, GuildNotice.DeputyReleased];
        if (
            World.Find<GuildMainCtrl>() is { } screen
            && screen.IsActiveScene()
            && positions.Any(row => notice == NoticeOf(row, Player.netPlayerData.userNick))
        )
            screen.CatchUp();
    }

    /// <summary>An officer has accepted or expelled the player, whose guild screens would refuse everything from now on.</summary>
    public static void FollowMembership()
    {
        if (UGameStatices.IsInGameScene(Player.currentSceneMode))
            return;
        switch (CommonSceneManager.Instance?.CurrentActiveScene())
        {
            case SceneName.Guild or SceneName.GuildRaidIntermission or SceneName.GuildDominionLobby:
                Reopen();
                break;
            case SceneName.GuildDominionField:
                World.Find<Dominion.Field.MainCtrl>()?.GoToGuild();
                break;
        }
    }

    /// <summary>What follows a refusal on any of the guild's screens.</summary>
    public static Action? AfterRefusal(ResultCode code) =>
        code is ResultCode.eGUILD_NOT_EXIST_USER_GUILD_INFO or ResultCode.eGUILD_ALREADY_JOIN_GUILD ? FollowMembership : null;

    Action? IFollowsRefusals.Follow(ResultCode code)
    {
        if (code == ResultCode.eGUILD_NOT_ENOUGH_GUILD_POINT)
            CatchUp();
        return AfterRefusal(code);
    }

    /// <summary>The points have changed since the screen was opened: another officer has spent some, or a letter brought some.</summary>
    public void CatchUp() =>
        Server.Req_GuildInfo(
            answer =>
            {
                var position = GetGuildInMyPosition();
                Take((GuildInfoRes)answer);
                if (!IsActiveScene())
                    return;
                if (GetGuildInMyPosition() == position)
                    RunningSceneInPlayerResourceUpdate();
                else if (IsMember && CurrentView != GUILD_MEMBER_TOGGLE_TYPE.None)
                    MemberTabs[(int)CurrentView].MakeContent(true);
                else
                    Reopen();
            },
            null
        );

    void ShowJoinView()
    {
        joinRequestMainRoot.SetActive(true);
        Choose(guildJoinToggleArr[(int)GUILD_JOIN_TOGGLE_TYPE.GuildSearch], guildJoinRequestCtrl);
    }

    IEnumerator ShowMemberView()
    {
        guildMemberMainRoot.SetActive(true);
        Choose(guildMemberToggleArr[(int)GUILD_MEMBER_TOGGLE_TYPE.GuildInfomation], guildInfomationCtrl);
        // A linked tab opens only after the day's attendance has been answered.
        yield return guildInfomationCtrl.Attendance;
        const MISS_KIM_LINK_SCENE_DETAIL quests = MISS_KIM_LINK_SCENE_DETAIL.Scene_Guild_Achievements;
        if (Player.currentRiruVivSceneDetail == MISS_KIM_LINK_SCENE_DETAIL.Scene_Guild_Store)
            Choose(guildMemberToggleArr[(int)GUILD_MEMBER_TOGGLE_TYPE.GuildStore], guildStoreMainCtrl);
        else if (Player.currentRiruVivSceneDetail == quests || Player.guildAchieveHistory == quests)
        {
            Player.guildAchieveHistory = MISS_KIM_LINK_SCENE_DETAIL.None;
            Choose(guildMemberToggleArr[(int)GUILD_MEMBER_TOGGLE_TYPE.GuildQuest], guildQuestCtrl);
        }
        guildQuestCtrl.SetAlarm();
    }

    /// <summary>A toggle that is on already reports no change.</summary>
    static void Choose(Toggle toggle, GuildTabCtrl tab)
    {
        if (toggle.Value)
            tab.MakeContent(true);
        else
            toggle.Value = true;
    }

    public void SwapJoinRequestChildRootView(GUILD_JOIN_TOGGLE_TYPE view, bool isAllDisable = false) =>
        ShowOnly(joinRequestChildRootArr, isAllDisable ? -1 : (int)view);

    public void SwapGuildMemberChildRootView(GUILD_MEMBER_TOGGLE_TYPE view)
    {
        CurrentView = view;
        ShowOnly(guildMemberChildRootArr, (int)view);
    }

    public static void DeleteSlotBaseList(List<GuildSlotBase> slots, Grid grid)
    {
        slots.DestroyCells();
        grid.Reposition();
    }

    /// <param name="guild">The player's own when there is none.</param>
    public int GetGuildLevel(_GUILD? guild = null) => UGameStatices.CalculGuildLevel((guild ?? PlayerGuildInfo).Exp).Level;

    public eGuildPosition GetGuildInMyPosition() => PlayerGuildInInfo.Position;

    /// <summary>Tells a plain member that it is the officers' business.</summary>
    public bool CheckOfficer(int refusal = TextKey.No_Guild_Permission) => IsOfficer || RefuseForNow(refusal);

    public bool HasGuildPoints(int price) =>
        PlayerGuildInfo.Point >= price || RefuseForNow(TextKey.Guild_Product_Purchase_Err_Point);

    /// <summary>
    /// Refuses by what the screen knows, and is always false. Other members may have earned points or changed a position since, so
    /// the next press is judged by what the server says now.
    /// </summary>
    public bool RefuseForNow(int reason)
    {
        CatchUp();
        return Toast(reason);
    }

    public static void GuildMemberVisit(long userNo)
    {
        if (userNo != NetGlobalData.Suid)
            VisitLobby(userNo, UGameStatices.CONST_Guild);
    }

    /// <summary>The raid shows them, too.</summary>
    void KeepPoints() => Progress.ingameStartGuildIndividualPoint = PlayerGuildInInfo.Point;

    public override void OnFocus(bool focused)
    {
        if (focused)
            DisableSystemUI.DisableNavUI();
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        joinRequestMainRoot.SetActive(false);
        guildMemberMainRoot.SetActive(false);
        Forget();
    }

    void Forget()
    {
        PlayerGuildInfo = new();
        PlayerGuildInInfo = new();
        GuildDominionInfo = new();
        GuildTopRankDic = [];
        CurrentView = GUILD_MEMBER_TOGGLE_TYPE.None;
    }
}

/// <summary>A tab of the guild's screen. It stands on the tab's root, so hiding the tab ends its tasks.</summary>
public abstract class GuildTabCtrl : UIBaseCtrl
{
    public GuildMainCtrl guildMainCtrl;

    protected _GUILD OwnGuild => guildMainCtrl.PlayerGuildInfo;
    protected _GUILD_MEMBER OwnMember => guildMainCtrl.PlayerGuildInInfo;

    /// <param name="isReload">False from the tab's toggle, which also reports when it goes off.</param>
    public void MakeContent(bool isReload)
    {
        if (isReload || Toggle.Current is { Value: true })
            Open();
    }

    protected abstract void Open();

    /// <summary>When a member's tab was refused its list: the tab goes out, since a touch on one that is lit does nothing.</summary>
    protected void AskAgainAtNextTouch()
    {
        if (guildMainCtrl.CurrentView is not GuildMainCtrl.GUILD_MEMBER_TOGGLE_TYPE.None and var view)
            guildMainCtrl.guildMemberToggleArr[(int)view].Value = false;
    }

    protected void OpenPopup(GuildPopupCtrl.OPEN_POPUP_TYPE type, params object?[] values) =>
        guildMainCtrl.guildPopupCtrl.OpenPopup(type, values);
}
