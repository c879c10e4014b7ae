using System.Collections;
using System.Numerics;
using Kestrin.Client.Guild;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Dominion.Field;

public enum SELECT_TYPE
{
    /// <summary>A tap opens the tile's information.</summary>
    None,
    Marking_Attack,
    Marking_Defense,
    UseItem,
    UseItem_By_Ruby,
}

/// <summary>
/// The live map of a territory war. What the player does goes to the game server; what anybody has done comes back over the war's
/// channel, which this screen opens and closes.
/// </summary>
public sealed partial class MainCtrl : UIScreenCtrl, IFollowsRefusals
{
    static readonly Vector3 outOfSight = new(3000, 3000, 0);

    /// <summary>Hidden while a team is chosen.</summary>
    public SceneObject[] hideObjs;

    /// <summary>The scores, the bases and the time left. Beside a tile's panel they need the place of the effects.</summary>
    public SceneObject standing,
        effects;
    public Vector3 standingBesideTile,
        effectsBesideTile;

    /// <summary>The tile's panel takes its room.</summary>
    public SceneObject newestChat;

    public SceneObject selectArrowRoot,
        markingBtnDisableMark;
    public Button autoSelectBtn;

    public CameraCtrl cameraCtrl;
    public StartCtrl startCtrl;
    public TopBarCtrl topBarCtrl;
    public MessageCtrl messageCtrl;
    public MarkingCtrl markingCtrl;
    public StatusCtrl statusCtrl;
    public ItemCtrl itemCtrl;
    public TileInfoCtrl tileInfoCtrl;
    public TeamCtrl teamCtrl;
    public PopupCtrl popupCtrl;

    /// <summary>The tile that the view is about.</summary>
    GUILD_DOMINATION_MAP? tempMapData;

    public VIEW_TYPE ViewType { get; set; }

    /// <summary>What the next tap on a tile chooses it for.</summary>
    public SELECT_TYPE SelectType { get; private set; }

    /// <summary>The marking's number, or the item.</summary>
    public int SelectValue { get; private set; }

    public _GUILD? PlayerGuildInfo { get; private set; }
    public _GUILD_MEMBER? PlayerGuildMemberInfo { get; private set; }

    public bool IsOfficer => PlayerGuildMemberInfo?.Position is eGuildPosition.Master or eGuildPosition.DeputyMaster;

    /// <summary>Nobody sees it: the bar is hidden here.</summary>
    protected internal override int TitleKey => TextKey.GuildDominion_Apply;

    static bool IsFirstEntry =>
        UClientGameDataUtil.clientData.guildDominionMapKey is var known && (known == "" || known != War.mapKey);

    public override void Active()
    {
        // A battle has taken the shared bar away, and the way back with it.
        if (World.FindByTag(UGameStatices.CONST_TAG_CommonTopMenu) == null)
            RebuildWayBack();
        base.Active();
    }

    static void RebuildWayBack()
    {
        var data = GetLobbyMenuData();
        data.DeleteSceneTopStack(true);
        foreach (var screen in (SceneName[])[SceneName.Lobby, SceneName.Guild, SceneName.GuildDominionLobby])
            data.AddSceneStack($"{screen}");
    }

    Action? IFollowsRefusals.Follow(ResultCode code) => GuildMainCtrl.AfterRefusal(code);

    protected override IEnumerator SetUp()
    {
        SetMultiTouch(true);
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.guildDominion_BGM_ID);
        yield return CatchUpOnStamina();
        yield return ShowHeroList(teamCtrl.teamSettingCtrl.listPlace);
        if (HeroList is { } list)
            teamCtrl.Init(list);
        ResetPanels();
        TopBar?.SetBackBtnEvent(this, OnBtnBack);
        if (War.mapKey == null)
        {
            LeaveAfterDialog(Leave);
            yield break;
        }
        topBarCtrl.SetContent();
        StartTask(nameof(CheckGameEnd));
        if (!War.isGameEnd)
        {
            Connect();
            yield return Req_GuildInfo(leavesOnFailure: true);
        }
        if (!War.isGameEnd && PlayerGuildInfo != null)
            yield return Req_GuildDominationMap(MakeMap, leavesOnFailure: true);
        TopBar?.systemMessageManager.CheckMessageOtherScene();
        if (!War.isGameEnd && Tiles != null)
            ShowFirstView();
    }

    void ResetPanels()
    {
        ViewType = VIEW_TYPE.None;
        ParkArrow();
        SetAutoSelectBtnActive(false);
        SetSelect(SELECT_TYPE.None, 0);
        autoSelectValue = 0;
        Show(hideObjs, false);
        newestChat.SetActive(false);
        markingBtnDisableMark.SetActive(false);
        messageCtrl.InitComponent();
        markingCtrl.HideContent();
        statusCtrl.HideContent();
        itemCtrl.CloseWindow();
        tileInfoCtrl.HideContent();
        teamCtrl.HideContent();
    }

    /// <summary>Another member's item may have filled it while the player was elsewhere, where no news of the war arrive.</summary>
    static IKeepWaiting? CatchUpOnStamina() =>
        Stamina < Tables.GetGuildTableValue(GUILD_VALUE.DOMINION_STAMINA_MAX_COUNT)
            ? Server.REQ_SyncUnit(null, null, eSyncUnitType.All)
            : null;

    IKeepWaiting Req_GuildInfo(bool leavesOnFailure) =>
        Server.Req_GuildInfo(
            answer =>
            {
                if (answer is not GuildInfoRes info)
                    return;
                PlayerGuildInfo = info.Guild;
                PlayerGuildMemberInfo = info.GuildMember;
                markingBtnDisableMark.SetActive(!IsOfficer);
            },
            () =>
            {
                if (leavesOnFailure)
                    LeaveAfterDialog(Leave);
            }
        );

    IKeepWaiting Req_GuildDominationMap(Action<List<GUILD_DOMINATION_MAP>> take, bool leavesOnFailure) =>
        dueMap = Server.Req_GuildDominationMap(
            answer =>
            {
                if (answer is not GuildDominationMapRes map || !IsActiveScene())
                    return;
                take(map.listMap);
                topBarCtrl.UpdateScore();
                topBarCtrl.MakeDotList();
                topBarCtrl.UpdateDotList();
                topBarCtrl.CallStatusEffect();
            },
            code =>
            {
                CheckResultCode(code);
                if (leavesOnFailure && !IsWarOver(code))
                    LeaveAfterDialog(Leave);
            }
        );

    /// <summary>After a hero's page the player is back at the team that was being chosen.</summary>
    void ShowFirstView()
    {
        var data = GetLobbyMenuData();
        var left = data.CurrentGuildDominionViewType;
        data.CurrentGuildDominionViewType = VIEW_TYPE.None;
        if (IsFirstEntry)
        {
            cameraCtrl.ShowWholeMap();
            startCtrl.ShowContent();
        }
        // The tile may have changed hands meanwhile.
        if (!IsFirstEntry && left != VIEW_TYPE.None && War.mapData is { } known && FindTile(known.Y, known.X) is { } tile)
            SwapView(tile.IsPlayerSort() ? VIEW_TYPE.TeamSetting_Defense : VIEW_TYPE.TeamSetting_Attack, tile.MapData);
        else
            SwapView(VIEW_TYPE.Map, null);
    }

    protected override void Run()
    {
        if (War.isGameEnd || Tiles == null)
            return;
        if (!IsFirstEntry)
        {
            GoTo();
            return;
        }
        // Where the settings were lost in the middle of a war, teams that stand on the map must stay.
        if (!AllTiles.Any(tile => tile.MapData.HasOwnTeam()))
            Account.InitGuildDominionTeamDatas();
        UClientGameDataUtil.clientData.guildDominionMapKey = War.mapKey ?? "";
        UClientGameDataUtil.SaveClientData();
    }

    /// <summary>Looks at the tile that was used last, or else at an own base.</summary>
    void GoTo()
    {
        var goal =
            War.mapData is { } last && last.MapKey == War.mapKey
                ? last
                : OwnTile(GUILD_DOMINION_TILE_TYPE.StartingBase) ?? OwnTile(GUILD_DOMINION_TILE_TYPE.Base);
        if (goal != null)
            LerpCamera(goal.Y, goal.X, false, false);

        GUILD_DOMINATION_MAP? OwnTile(GUILD_DOMINION_TILE_TYPE kind) =>
            AllTiles.FirstOrDefault(tile => tile.IsPlayerSort() && tile.DominionTileTable?.Kind() == kind)?.MapData;
    }

    /// <summary>The channel stays open, as during a battle; the next showing fetches the whole map.</summary>
    public override void OnDisabled()
    {
        base.OnDisabled();
        PlayerGuildInfo = null;
        PlayerGuildMemberInfo = null;
        tempMapData = null;
        DestroyMap();
        SetMultiTouch(false);
    }

    void SetMultiTouch(bool isOn)
    {
        cameraCtrl.uiCam.Get<UICamera>()?.MultiTouch = isOn;
        cameraCtrl.cam.Get<UICamera>()?.MultiTouch = isOn;
    }

    // --- views ---

    public void SwapView(VIEW_TYPE viewType, GUILD_DOMINATION_MAP? mapData)
    {
        ViewType = viewType;
        tempMapData = mapData;
        if (viewType == VIEW_TYPE.None)
            return;
        // The page is kept only while a team is chosen for this island: the next one may have fewer.
        if (viewType == VIEW_TYPE.Map)
            War.selectTeamIndex = 0;
        var choosesTeam = viewType is VIEW_TYPE.TeamSetting_Attack or VIEW_TYPE.TeamSetting_Defense;
        Show(hideObjs, !choosesTeam);
        newestChat.SetActive(viewType == VIEW_TYPE.Map);
        var isBesideTile = viewType == VIEW_TYPE.TileInfo;
        standing.Transform.LocalPosition = isBesideTile ? standingBesideTile : Vector3.Zero;
        effects.Transform.LocalPosition = isBesideTile ? effectsBesideTile : Vector3.Zero;
        SetAutoSelectBtnActive(viewType == VIEW_TYPE.Map);
        if (viewType == VIEW_TYPE.TileInfo)
            tileInfoCtrl.ShowContent(mapData);
        else
            tileInfoCtrl.HideContent();
        if (!choosesTeam)
        {
            teamCtrl.HideContent();
            return;
        }
        CloseSidePanels();
        if (mapData != null)
            teamCtrl.ShowContent(mapData);
    }

    static void Show(SceneObject[] parts, bool isShown)
    {
        foreach (var part in parts)
            part.SetActive(isShown);
    }

    /// <summary>The three panels of the field's buttons share one place.</summary>
    public void CloseSidePanels()
    {
        markingCtrl.HideContent();
        statusCtrl.HideContent();
        itemCtrl.HideContent();
    }

    public void SetSelect(SELECT_TYPE selectType, int selectValue)
    {
        SelectType = selectType;
        SelectValue = selectValue;
        markingCtrl.ShowChoice();
        itemCtrl.ShowChoice();
    }

    public void SetAutoSelectBtnActive(bool enable) => autoSelectBtn.Object.SetActive(enable);

    public void LerpCamera(int y, int x, bool useOffset, bool lerpZoom)
    {
        if (FindTile(y, x) is not { } tile)
            return;
        var at = tile.Transform.LocalPosition;
        SetSelectArrowPosition(at.X, at.Y, at.Z);
        cameraCtrl.LerpPosition(at + tileGrid.Transform.LocalPosition, useOffset, lerpZoom);
    }

    public void SetSelectArrowPosition(float x, float y, float z) =>
        selectArrowRoot.Transform.LocalPosition = new Vector3(x, y, z) + tileGrid.Transform.LocalPosition;

    void ParkArrow() => SetSelectArrowPosition(outOfSight.X, outOfSight.Y, outOfSight.Z);

    // --- buttons ---

    public void OnBtnBack()
    {
        switch (ViewType)
        {
            case VIEW_TYPE.TeamSetting_Attack or VIEW_TYPE.TeamSetting_Defense:
                if (tempMapData != null && FindTile(tempMapData.Y, tempMapData.X) is { } tile)
                    SwapView(VIEW_TYPE.TileInfo, tile.MapData);
                break;
            case VIEW_TYPE.TileInfo:
                ParkArrow();
                SwapView(VIEW_TYPE.Map, null);
                break;
            case VIEW_TYPE.Map when statusCtrl.IsActive() || markingCtrl.IsActive() || itemCtrl.IsActive():
                CloseSidePanels();
                break;
            case VIEW_TYPE.Map:
                Leave();
                break;
        }
    }

    public void OnBtnStatus() => statusCtrl.ShowContent();

    public void OnBtnMarking() => RestartTask(nameof(ShowMarking));

    /// <summary>Who seems to be no officer may have become one since.</summary>
    IEnumerator ShowMarking()
    {
        if (!IsOfficer)
            yield return Req_GuildInfo(leavesOnFailure: false);
        if (IsOfficer)
            markingCtrl.ShowContent();
        else
            Toast(TextKey.No_Permission_To_Marking);
    }

    public void OnBtnItem() => itemCtrl.ShowContent(null);

    // --- the end, and leaving ---

    /// <summary>Mail, chat or a dialog would cover the outcome, and the back key would close it unseen.</summary>
    bool CoversOutcome => cameraCtrl.isActivePopup || UISystemDialog.instance?.IsActivePopup() == true;

    IEnumerator CheckGameEnd()
    {
        yield return Wait.Until(() => War.isGameEnd && !CoversOutcome);
        Server.Req_GuildDominationEndInfo(
            answer =>
            {
                // The own clock may be a little ahead of the server's, which has no outcome yet.
                if (answer is GuildDominationEndInfoRes { GameEndState: eGuildDominationEndState.None })
                    RestartTask(nameof(CheckGameEndAgain));
                else
                    popupCtrl.OpenWindow(PopupCtrl.TYPE.End, answer);
            },
            code =>
            {
                CheckResultCode(code);
                if (!IsWarOver(code))
                    LeaveAfterDialog(GoToGuild);
            }
        );
    }

    IEnumerator CheckGameEndAgain()
    {
        yield return Wait.Seconds(1);
        RestartTask(nameof(CheckGameEnd));
    }

    static bool IsWarOver(object? resultCode) => Convert.ToInt32(resultCode) == (int)ResultCode.eDOMINATION_ENTER_INVALID_DATE;

    /// <summary>The request layer has told of every refusal but the one that the war is over.</summary>
    public void CheckResultCode(object? resultCode)
    {
        if (IsWarOver(resultCode))
            UISystemDialog.ShowPopupDialog_ErrorCode(
                AWebClientModule.GetServerErrorCodeToStringID(ResultCode.eDOMINATION_ENTER_INVALID_DATE),
                GoToGuild
            );
    }

    void LeaveAfterDialog(Action leave)
    {
        StartTask(Steps());

        IEnumerator Steps()
        {
            yield return null;
            yield return Wait.Until(() => UISystemDialog.instance?.IsActivePopup() != true);
            leave();
        }
    }

    void Leave()
    {
        CloseChannel();
        TopBar?.OnBtnBack();
    }

    public void GoToGuild()
    {
        CloseChannel();
        War.Clear();
        ChangeScene(ESceneModeType.Scene_Guild, $"{SceneName.Guild}", $"{SceneName.Lobby}", isAllStackRemove: true);
    }

    /// <summary>The screen is still there while the mask falls; its clocks must not end a war that was left.</summary>
    void CloseChannel()
    {
        Channel?.Disconnect();
        Channel?.ClearCallBack();
        ViewType = VIEW_TYPE.None;
        StopTask(nameof(CheckGameEnd));
        StopTask(nameof(CheckGameEndAgain));
        topBarCtrl.StopAllTasks();
        TopBar?.SetTopBarBackBtnEvent(this);
    }
}
