/*
 * Lets the player build a PvP attack or defence team and start a match with it. ShowPVPTeamSetting
 * settles which kind is edited and must run before InitTeamSettinManage, since TeamType and Team
 * depend on that choice and the base class works through them. Changes arrive in SaveTeam: they go
 * on to the base at once, or are only marked as unsent when they belong to the defence copy or to
 * a league that judges the team at the start. The defence copy is sent by OnBtnTeamSave, and such
 * a league's attack team by OnPVPStartBtn.
 */
using Kestrin.Client.TeamSetting;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Pvp.PvpParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Pvp;

/// <summary>
/// The team page: one of a league's three attack teams, or its defence team. The defence team is edited on a copy until it is saved.
/// </summary>
public sealed partial class UIPVPTeamSetting : UITeamSettingManage
{
    /// <summary>What a match takes.</summary>
    public const int logStaminaCount = 1;

    const string TacticsLeaderSlotIconName = "UI_Ingame_Unit (LeaderIcon)",
        TacticsSubSlotIconName = "UI_Unit_Icon (EmptyPictogram)";

    /// <summary>From so many heroes of a kind on, a team has a buff.</summary>
    const int FewestForBuff = 2;

    /// <summary>
    /// The order is that of the team tabs: currentSelectTeam is an index into this list, or into a
    /// special league's own group.
    /// </summary>
    static readonly eTeamType[] normalTeams = [eTeamType.PVP, eTeamType.PVP_2, eTeamType.PVP_3];

    /// <summary>
    /// The index is the count less FewestForBuff: two alike take the first entry, three the second
    /// and four the third.
    /// </summary>
    static readonly (int Title, int Description)[] styleBuffs =

        [
            (TextKey.PVP_SameBattleTypeBuffTitle_1, TextKey.PVP_SameBattleTypeBuffDesc_1),
            (TextKey.PVP_SameBattleTypeBuffTitle_2, TextKey.PVP_SameBattleTypeBuffDesc_2),
            (TextKey.PVP_SameBattleTypeBuffTitle_3, TextKey.PVP_SameBattleTypeBuffDesc_3),
        ],
        realmBuffs =

        [
            (TextKey.PVP_SameRealmBuffTitle_1, TextKey.PVP_SameRealmBuffDesc_1),
            (TextKey.PVP_SameRealmBuffTitle_2, TextKey.PVP_SameRealmBuffDesc_2),
            (TextKey.PVP_SameRealmBuffTitle_3, TextKey.PVP_SameRealmBuffDesc_3),
        ];

    public SceneObject object_TeamSettingRoot,
        specialDescRoot,
        noTeamBuff;

    /// <summary>What only one kind of team shows.</summary>
    public SceneObject[] attackOnly,
        defenceOnly;

    /// <summary>For the normal league, and for a special one.</summary>
    public SceneObject[] staminaIcon;
    public Label staminaLabel,
        specialDescLabel,
        rivalLabel,
        nobodyFits;
    /// <summary>
    /// The roots, titles and descriptions belong together by index. Up to two buffs are shown at
    /// once, one for style and one for realm, so each array needs two entries.
    /// </summary>
    public SceneObject[] teamBuffRoot;
    public Label[] teamBuffTitle,
        teamBuffDesc;

    /// <summary>In the order in which the heroes use their skills.</summary>
    public TextureWidget[] tacticsSlotPortraits;
    public Sprite[] tacticsSlotIcons;
    public Label[] tacticsSlotLabels,
        tacticsSlotNames;
    public TacticsSettingPopupCtrl tacticsPopup;
    public PVPTeamBuffInformCtrl teamBuffPopup;

    /// <summary>
    /// Edits go into this object, so the account's own defence team stays as it was until the
    /// server has accepted the new one.
    /// </summary>
    readonly UNetworkTeamData editedDefenseTeam = new();

    /// <summary>The defence team as the account had it when the copy was made.</summary>
    long[] copiedDefence = [];

    public bool EditsDefence { get; private set; }
    public eTeamType CurrentSelectTeam => TeamType;

    /// <summary>
    /// League numbers count from 1 and the groups from 0, so league 1 uses group 0.
    /// </summary>
    static IReadOnlyList<eTeamType> AttackTeams =>
        SpecialLeague is { } league ? UNetworkUserData.specialPVPTeamTypeGroup[league.sp_league_number - 1] : normalTeams;

    protected override eTeamType TeamType => EditsDefence ? Player.currentDefenseTeamType : AttackTeams[currentSelectTeam];
    protected override ESceneType ListScene => ESceneType.PvP;
    /// <summary>
    /// For the defence this is the copy, for an attack team the player's own data. Whoever changes
    /// Team under an attack type therefore changes the player's data directly.
    /// </summary>
    protected override UNetworkTeamData Team => EditsDefence ? editedDefenseTeam : Player.GetTeamDataFromType(TeamType);

    public override void Init()
    {
        base.Init();
        staminaLabel.Text = $"{logStaminaCount}";
    }

    public void ShowPVPTeamSetting()
    {
        EditsDefence = PvpLobby.isStateDefenseTeamReg;
        object_TeamSettingRoot.SetActive(true);
        Array.ForEach(attackOnly, part => part.SetActive(!EditsDefence));
        Array.ForEach(defenceOnly, part => part.SetActive(EditsDefence));
    }

    public void DeactivePVPTeamSetting()
    {
        // The list is only released if this page was showing, so a call for a page already closed
        // leaves it alone.
        if (object_TeamSettingRoot.ActiveSelf)
            ScrollUnitManage.Alive()?.DisableUnitScroll();
        object_TeamSettingRoot.SetActive(false);
        // OnPVPStartBtn takes this flag as its answer to whether anybody fits, so it must not
        // outlive the page. UnitListSort sets it again.
        nobodyFits.Object.SetActive(false);
    }

    /// <param name="inRefreshUI">Unsaved changes of the defence team stay, unless the saved team has changed meanwhile.</param>
    public void InitTeamSettinManage(long inTargetUnitNO, ETeamSlotType inSelectSlot, bool inRefreshUI)
    {
        // The copy has to be ready before the base sets up the page, because Team returns it.
        if (EditsDefence)
            CopyDefence(inRefreshUI);
        InitTeamSettinManage(inTargetUnitNO, inSelectSlot);
        // NameTarget does more than give a name: it also settles whom the next match is against.
        // That needs the list of rivals to have been filled before.
        if (!EditsDefence)
            rivalLabel.Text = PvpLobby.pvpRank.topRank.versusCtrl.NameTarget() is { Length: > 0 } rival
                ? Text(TextKey.VersusAgainst, rival)
                : "";
        specialDescRoot.SetActive(IsSpecial);
        specialDescLabel.Text = SpecialLeague is { } league ? Text(league.sp_league_title_id) : "";
        ShowOnly(staminaIcon, IsSpecial ? 1 : 0);
    }

    void CopyDefence(bool keepsChanges)
    {
        var saved = Player.GetTeamDataFromType(TeamType);
        // The saved team is compared with what it was at the last copy, not with the edited one.
        // If it was [11, 12, 0] and is now [11, 13, 0], the edits are discarded even when they
        // should be kept. The order of heroes counts too.
        if (!keepsChanges || !saved.AllUnitNos.SequenceEqual(copiedDefence))
            editedDefenseTeam.SetData(saved);
        editedDefenseTeam.DropMissing(Account);
        // Remembers the saved team and not the edited copy, or the player's own changes would look
        // like a change from elsewhere.
        copiedDefence = saved.AllUnitNos;
    }

    protected override int FirstTeam()
    {
        // The window with the team's details opens on this one.
        Player.selectedPVPTeamInfoType = EditsDefence ? Player.currentDefenseTeamType : AttackTeamType;
        // IndexOf gives -1 when the remembered type isn't among this league's teams, and then the
        // first team is taken.
        return Math.Max(0, AttackTeams.ToList().IndexOf(AttackTeamType));
    }

    protected override void RememberTeam()
    {
        Player.selectedPVPTeamInfoType = TeamType;
        // The two kinds of league remember their team separately, so a visit to a special league
        // doesn't change the choice for the normal one.
        if (IsSpecial)
            Account.currSpecialPVPTeamType = TeamType;
        else
            Account.currPVPTeamType = TeamType;
    }

    protected override void CreateList()
    {
        base.CreateList();
        // The position is saved and restored around UnitListSort, since that may narrow the list
        // to the heroes whom the league takes.
        ScrollUnitManage.SaveCurrentScrollViewPos();
        UnitListSort();
        ScrollUnitManage.LoadCurrentScrollViewPos();
    }

    protected override void SetTeamUnitData()
    {
        base.SetTeamUnitData();
        UpdateTeamBuffOnMark();
        SetCurrentTactics();
    }

    void UpdateTeamBuffOnMark()
    {
        // Empty places and heroes without a table row drop out here, so they count towards no
        // buff.
        var rows = currentTeamUnitDatas.Select(RowOf).OfType<UTable_Unit>().ToList();
        List<(int Title, int Description)> buffs =
        [
            styleBuffs.ElementAtOrDefault(ULocalPlayer.GetPVPBattleTypeBuffCount(rows) - FewestForBuff),
            realmBuffs.ElementAtOrDefault(ULocalPlayer.GetPVPRealmTypeBuffCount(rows) - FewestForBuff),
        ];
        // ElementAtOrDefault gives an empty pair for an index outside the array. One hero of a
        // kind makes the index -1 and so an empty pair, which is removed here. The buffs that
        // remain fill the places from the first on, without a gap.
        buffs.RemoveAll(buff => buff == default);
        noTeamBuff.SetActive(buffs.Count == 0);
        foreach (var (i, root) in teamBuffRoot.Index())
            root.SetActive(i < buffs.Count);
        foreach (var (i, buff) in buffs.Index())
        {
            teamBuffTitle[i].Text = Text(buff.Title);
            teamBuffDesc[i].Text = Text(buff.Description);
        }
    }

    public void SetCurrentTactics()
    {
        // A team without tactics leaves the row of heroes as it was.
        if (PvpLobby.GetHaveTacticsData((byte)TeamType) is not { } tactics)
            return;
        for (var slot = 0; slot < TacticsSettingPopupCtrl.OrderedHeroes; slot++)
        {
            // The data goes from team slot to place in the order: if slot 0 holds 2, the leader is
            // drawn third. Each slot needs a place of its own, or a later hero overwrites an
            // earlier one.
            var place = tactics.basicAIData.unitCollectSkillPriorityIndex[slot];
            var isLeader = slot == (int)ETeamSlotType.TeamSlot_Leader;
            tacticsSlotPortraits[place].Picture = PortraitOf(currentTeamUnitDatas[slot]);
            tacticsSlotIcons[place].SpriteName = isLeader ? TacticsLeaderSlotIconName : TacticsSubSlotIconName;
            tacticsSlotLabels[place].Text = isLeader ? "" : $"{slot}";
            tacticsSlotNames[place].Text = UGameStatices.GetTacticsUnitName((ETeamSlotType)slot);
        }
    }

    // --- saving and starting ---

    protected override void SaveTeam(Action<UNetworkTeamData> change)
    {
        // Only an attack team in a league that doesn't judge at the start is saved with each
        // change. Otherwise the change stays local, and InitState lets the page show it.
        if (!EditsDefence && !IsJudgedAtStart)
        {
            base.SaveTeam(change);
            return;
        }
        change(Team);
        Team.IsUnsent = true;
        InitState();
    }

    public void OnBtnTeamSave()
    {
        // A place with hero 0 is empty. The checks go from the coarsest to the finest, so the
        // player hears only of the first problem: no heroes, then no leader, then a broken rule.
        if (editedDefenseTeam.AllUnitNos.All(hero => hero == 0))
            UISystemDialog.ShowSlideMessage(TextKey.Err_Unit_Reg);
        else if (!editedDefenseTeam.IsValid())
            UISystemDialog.ShowSlideMessage(TextKey.Error_NotSetLeader);
        else if (CheckTeamLimit(currentTeamUnitDatas, ETeamSlotType.TeamSlot_INVALID, true))
            TeamUpdate.Send(
                Player.GetTeamDataFromType(TeamType),
                TeamType,
                team => team.SetUnits(editedDefenseTeam),
                OnDefenceSaved,
                InitState
            );
    }

    void OnDefenceSaved()
    {
        var saved = Player.GetTeamDataFromType(TeamType);
        saved.SetUnits(editedDefenseTeam);
        // Without this, the next CopyDefence would take the team just saved for a change from
        // elsewhere and throw away later edits.
        copiedDefence = saved.AllUnitNos;
        InitState();
        UISystemDialog.ShowSlideMessage(TextKey.DefenseTeamRegDone);
    }

    /// <summary>
    /// The conditions are tried in turn, and the first that holds decides. Where the league judges
    /// the team only now, the team is sent first and the match starts from the success callback, so
    /// a failed sending stops auto play and starts nothing.
    /// </summary>
    public void OnPVPStartBtn()
    {
        if (nobodyFits.Object.ActiveSelf)
        {
            // A defence team couldn't be formed either.
            UISystemDialog.ShowSlideMessage(TextKey.VersusNobodyFits);
            Progress.SetDisableAutoPlay();
        }
        else if (!Player.GetTeamDataFromType(DefenceTeamType).IsValid())
            PvpLobby.AskForDefenceTeam();
        else if (!CheckTeamLimit(currentTeamUnitDatas, ETeamSlotType.TeamSlot_INVALID, true))
            Progress.SetDisableAutoPlay();
        else if (!IsSpecial || !IsJudgedAtStart)
            PvpLobby.OnStartPVP();
        else
            TeamUpdate.Send(Team, TeamType, _ => { }, PvpLobby.OnStartPVP, Progress.SetDisableAutoPlay);
    }

    // --- side roads ---

    public void OnBtnCallTacticsInfo()
    {
        // Team is passed on, so for the defence the popup gets the edited copy and not the saved
        // team.
        if (PvpLobby.GetHaveTacticsData((byte)TeamType) is { } tactics)
            tacticsPopup.OpenWindow(Team, tactics);
    }

    public void OnBtnTeamBuffInfo() => teamBuffPopup.OpenWindow();

    public void OnAutoPlayPopupBtn() => PvpLobby.popupCtrl.OpenWindow(PopupCtrl.POPUP_TYPE.PVPAutoPlayCtrl);

    public void OnBtnDefenseResult() =>
        Server.RequestPVPDefenseResult(
            answer =>
                PvpLobby.defenseResultCtrl.MakeContents(((PvpDefenseResultRes)answer).PvpDefenseResult, isCalledSession: true),
            null
        );

    public override void OnBtnGoToStore()
    {
        GetLobbyMenuData().CurrentPVPPageType = EPVPPageType.TeamSetting;
        base.OnBtnGoToStore();
    }

    protected override void ChangeUnitInformScene(long unitNo)
    {
        // The page is noted before the base leaves for the hero's scene, as OnBtnGoToStore does
        // for the store.
        GetLobbyMenuData().CurrentPVPPageType = EPVPPageType.TeamSetting;
        base.ChangeUnitInformScene(unitNo);
    }

    public void OnPVPTeamSettingBackBtn()
    {
        InitState();
        PvpLobby.ChangePVPPageType(EPVPPageType.NormalRankPage);
    }
}
