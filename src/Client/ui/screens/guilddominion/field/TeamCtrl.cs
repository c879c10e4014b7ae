/*
 * Sends the current war team to the chosen tile as attacker or guard, and recalls it from its
 * post. ShowContent asks the server for the player's placements; the answer sets the heroes'
 * limits, lets FollowTile pick the attack or defence view, and fills the panel through SetContent.
 * UpdateContent takes the same way after a push, but with the stored list and without a request.
 * SetBtns works out the button states from MapData, Post and the view, so it has to run after a
 * change to one of them. Attack, placement and release share isReq, which holds back a second
 * request until the first is answered.
 */
using System.Collections;
using Kestrin.Client.Battle;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Dominion.Field;

/// <summary>Commits one of the six war teams to a tile: to attack it or to stand guard on it. It also calls a team back.</summary>
public sealed class TeamCtrl : UIBaseCtrl
{
    /// <summary>
    /// Switched on when the placements have arrived. IsActive reads it, and Tile ignores a tap that
    /// would open the tile info while it is visible.
    /// </summary>
    public SceneObject root;

    /// <summary>By team: it stands guard somewhere.</summary>
    public SceneObject[] deploymentMarks;
    public SceneObject goToBtnDisableMark,
        releaseBtnDisableMark,
        attackBtnDisableMark,
        deploymentDisableMark;
    public Label attackCostLabel,
        deploymentCostLabel;
    public Button attackBtn,
        deploymentBtn;
    public MainCtrl mainCtrl;
    public TeamSettingCtrl teamSettingCtrl;

    /// <summary>An attack, a placement or a release waits for its answer.</summary>
    bool isReq;

    /// <summary>
    /// Null until ShowContent and again after OnDisabled, so the handlers and SetBtns check it
    /// first. FollowTile replaces it with the field's newer record.
    /// </summary>
    public GUILD_DOMINATION_MAP? MapData { get; private set; }
    /// <summary>
    /// Replaced as a whole by server answers, and thinned out in place by UpdateArrangement between
    /// them.
    /// </summary>
    public List<_Guild_Domination_Team_Arrangement> ArrangementList { get; private set; } = [];

    static UNetworkTeamData Team => Account.CurrGuildDominionTeamData;
    static eTeamType TeamType => Account.CurrGuildDominionTeamType;
    /// <summary>
    /// The stored index starts at 0, so index 2 is shown to the player as team 3.
    /// </summary>
    static int TeamNumber => Account.currGuildDominionTeamArray + 1;
    /// <summary>
    /// OfType drops the slots for which the account finds no hero, so callers need no null check.
    /// The list is built anew at every call and follows a change of team.
    /// </summary>
    static List<UNetworkUnitData> Heroes => [.. Team.AllUnitNos.Select(Account.FindUnitData).OfType<UNetworkUnitData>()];
    /// <summary>
    /// A slot holding 0 is empty.
    /// </summary>
    static bool LacksLeader => Team[ETeamSlotType.TeamSlot_Leader] == 0;
    static int AttackCost => Tables.GetGuildTableValue(GUILD_VALUE.DOMINION_STAMINA_COST_ATTACK);

    /// <summary>Where the current team stands guard.</summary>
    GUILD_DOMINATION_SIMPLE_MAP? Post => ArrangementList.Find(placed => placed.TeamType == TeamType)?.TargetMap;

    /// <summary>
    /// Another team has another post, so the buttons must be worked out again when the editor shows
    /// one.
    /// </summary>
    public override void OnCreated() => teamSettingCtrl.TeamShown += SetBtns;

    public override void OnDisabled()
    {
        MapData = null;
        ArrangementList = [];
        // An answer that never came must not block the buttons when the panel is next enabled.
        isReq = false;
    }

    public void Init(UIScrollUnitManage list) => teamSettingCtrl.Init(list);

    public new bool IsActive() => root.ActiveInHierarchy;

    public void ShowContent(GUILD_DOMINATION_MAP mapData)
    {
        MapData = mapData;
        Server.Req_GuildDominationTeamArrangement(
            answer =>
            {
                // The player may have left the team view while the request ran. Without this check
                // FollowTile would set the view type back to team setting.
                var isStillWanted = mainCtrl.ViewType is VIEW_TYPE.TeamSetting_Attack or VIEW_TYPE.TeamSetting_Defense;
                if (answer is not GuildDominationTeamArrangementRes teams || !isStillWanted)
                    return;
                // Limits come first because the cells and the attack checks read them from the
                // heroes; FollowTile precedes SetContent because SetBtns reads the view type.
                SetLimits(teams.listUnitUseLimit);
                FollowTile();
                root.SetActive(true);
                SetContent(teams.listArrangement, isUpdate: false);
            },
            code =>
            {
                // Without placements the panel can't be filled, so the field goes back to the map
                // before the error is handled.
                mainCtrl.SwapView(VIEW_TYPE.Map, null);
                mainCtrl.CheckResultCode(code);
            }
        );
    }

    public void HideContent()
    {
        HideUnitScroll();
        root.SetActive(false);
    }

    public void HideUnitScroll() => teamSettingCtrl.DisableUnitScroll();

    static void SetLimits(List<_UNIT_USE_LIMIT> limits)
    {
        // Goes through the account's heroes, not through the list, so that a hero without an entry
        // loses its old limit: the day becomes DateTime.MinValue and both flags false.
        foreach (var hero in Account.unitDatas.Values)
        {
            var limit = limits.Find(limit => limit._nUnitNo == hero.unitNo);
            hero.guildDominionLimitDay = limit?._dtGuildDominationUseDatetime ?? DateTime.MinValue;
            hero.isGuildDominionDefense = limit?._dominationDefense ?? false;
            hero.isGuildDominionBattle = limit?._dominationBattle ?? false;
        }
    }

    void SetContent(List<_Guild_Domination_Team_Arrangement> placements, bool isUpdate)
    {
        ArrangementList = placements;
        // An update refreshes the cells that exist; a first showing starts the editor with the
        // target hero and slot from the lobby menu data.
        if (isUpdate)
            UpdateScrollItems();
        else
            ShowUnitScroll();
        SetDeploymentMark();
        SetCost();
        // The tile or its end time may have changed, so a countdown to the old time has to be
        // replaced.
        RestartTask(nameof(Cor_CheckItemStatus));
        SetBtns();
    }

    /// <summary>After a push. The tile may have changed hands, and a team may have been driven from its post.</summary>
    public void UpdateContent()
    {
        // News can arrive while no tile is chosen here.
        if (MapData == null)
            return;
        FollowTile();
        UpdateArrangement();
        SetContent(ArrangementList, isUpdate: true);
    }

    void FollowTile()
    {
        if (MapData == null)
            return;
        // Keeps the record at hand if the field has no tile at these coordinates.
        MapData = mainCtrl.FindTile(MapData.Y, MapData.X)?.MapData ?? MapData;
        // The owner decides the view: if the own guild takes the tile while the panel is open, the
        // attack button gives way to the guard button.
        mainCtrl.ViewType = IsOurs(MapData.GuildNo) ? VIEW_TYPE.TeamSetting_Defense : VIEW_TYPE.TeamSetting_Attack;
    }

    /// <summary>Drops the teams that no longer stand on their tiles. One that has been changed since still does.</summary>
    void UpdateArrangement() =>
        ArrangementList.RemoveAll(placed =>
            mainCtrl.FindTile(placed.TargetMap.Y, placed.TargetMap.X) is { } tile
            && !tile.MapData.ListTeam.Exists(hero => hero.UserNo == Account.userNo && hero.TeamType == placed.TeamType)
        );

    void ShowUnitScroll()
    {
        var (hero, slot) = GetLobbyMenuData().TakeTargetUnit();
        teamSettingCtrl.InitTeamSettinManage(hero, slot);
    }

    void UpdateScrollItems()
    {
        foreach (var cell in teamSettingCtrl.GetAllScrollItem())
            cell.UpdateLimitMark();
        teamSettingCtrl.UpdateTeamUnitData();
    }

    void SetDeploymentMark()
    {
        // The distance from the first war team is the index of the mark: a type two above
        // GUILD_DOMINATION_TEAM_1 lights deploymentMarks[2].
        foreach (var (team, mark) in deploymentMarks.Index())
            mark.SetActive(ArrangementList.Exists(placed => placed.TeamType - eTeamType.GUILD_DOMINATION_TEAM_1 == team));
    }

    void SetCost()
    {
        attackCostLabel.Text = $"{AttackCost:N0}";
        deploymentCostLabel.Text = $"{Tables.GetGuildTableValue(GUILD_VALUE.DOMINION_STAMINA_COST_DEFENSE):N0}";
    }

    /// <summary>A conquered tile is protected for a while, also without an item.</summary>
    IEnumerator Cor_CheckItemStatus()
    {
        if (MapData == null)
            yield break;
        // The end of the protection changes the buttons without a push, hence the second SetBtns
        // after the wait.
        yield return CountDownTo(MapData.EndItemTime);
        SetBtns();
    }

    public void SetBtns()
    {
        if (MapData == null)
            return;
        var isPlaced = Post != null;
        attackBtn.Object.SetActive(mainCtrl.ViewType == VIEW_TYPE.TeamSetting_Attack);
        // The marks cover the post and the state of the tile. A missing leader or a tired hero
        // isn't marked here, but is found by the checks after a tap.
        attackBtnDisableMark.SetActive(isPlaced || mainCtrl.ObstacleTo(MapData) != null);
        deploymentBtn.Object.SetActive(mainCtrl.ViewType == VIEW_TYPE.TeamSetting_Defense);
        deploymentDisableMark.SetActive(isPlaced || MapData.IsFull());
        // Going to the post and releasing need a post, while attacking and standing guard need a
        // team without one.
        goToBtnDisableMark.SetActive(!isPlaced);
        releaseBtnDisableMark.SetActive(!isPlaced);
    }

    void Fail(object code)
    {
        isReq = false;
        mainCtrl.CheckResultCode(code);
    }

    // --- attack ---

    public void OnBtnAttack()
    {
        // The tile's obstacle comes before the team's, because ?? asks ObstacleInTeam only if the
        // tile has none. The first reason found is the one passed to IsRefused.
        if (isReq || MapData is not { } tile || IsRefused(mainCtrl.ObstacleTo(tile) ?? ObstacleInTeam()))
            return;
        // ObstacleOfItem takes a missing table row for no obstacle, so an item that the table
        // doesn't know has to stop the attack here.
        if (tile.Item != 0 && tile.ItemRow() == null)
            return;
        // Stamina equal to the cost is enough: with a cost of 10, 10 passes and 9 is refused.
        if (IsRefused(ObstacleOfItem(tile) ?? (Stamina < AttackCost ? TextKey.Stamina_Is_Short_To_Attack : null)))
            return;
        // Set before sending, so that a second tap can't start a second battle.
        isReq = true;
        Server.Req_GuildDominationBattleStart(
            answer => BeginBattle((GuildDominationBattleStartRes)answer),
            Fail,
            [.. Team.AllUnitNos.Where(hero => hero != 0)],
            Target(tile.Y, tile.X)
        );
    }

    int? ObstacleInTeam()
    {
        if (Post != null)
            return TextKey.Attack_Fail_Is_Deployment_Team;
        if (LacksLeader)
            return TextKey.Error_NotSetLeader;
        foreach (var hero in Heroes)
        {
            // Both this limit and the flags below rest on what SetLimits wrote to the heroes, so
            // they are as fresh as the last answer or guard change.
            if (UGameStatices.IsGuildDominionLimitUnit(hero))
                return TextKey.Attack_Fail_Unit_Is_Limited;
            if (hero.isGuildDominionBattle || hero.isGuildDominionDefense)
                return TextKey.Attack_Fail_Has_Deployment_Unit;
        }
        return null;
    }

    /// <summary>A timed item bars nobody once it has run out, although the tile's record still names it.</summary>
    static int? ObstacleOfItem(GUILD_DOMINATION_MAP tile)
    {
        var isRunning = SecondsUntil(tile.EndItemTime) > 0;
        // And binds tighter than or: the tile is free without an item, or with a timed item that
        // has run out. Items kept in another way go on to the checks below.
        if (tile.ItemRow() is not { } item || item.Keeps() == GUILD_DOMINION_KEEP_TYPE.Time && !isRunning)
            return null;
        if (item.HasRoleType(GUILD_DOMINION_ROLE_TYPE.AttackImpossible) && isRunning)
            return TextKey.Attack_Fail_Has_Protect;
        // The limit itself is allowed: with a limit of 20, grades adding up to 20 pass and 21 are
        // refused.
        if (LimitOf(GUILD_DOMINION_ROLE_TYPE.AttackLimit_Grade) is { } grades && Heroes.Sum(hero => hero.unitGrade) > grades)
            return TextKey.Attack_Fail_Limit_Grade_Is_Over;
        // One hero of the barred region is enough to refuse the team. A hero without a table row
        // compares as null and doesn't match.
        if (
            LimitOf(GUILD_DOMINION_ROLE_TYPE.AttackLimit_Region) is { } realm
            && Heroes.Exists(hero => (int?)Tables.GetUnitTable(hero.unitTableID)?.unit_group == realm)
        )
            return TextKey.Attack_Fail_Limit_Region_Is_Include;
        return null;

        // Null means that the item lacks the role, which skips the check. A value of 0 is still a
        // limit.
        int? LimitOf(GUILD_DOMINION_ROLE_TYPE role) => item.HasRoleType(role) ? item.GetRoleValue(role) : null;
    }

    void BeginBattle(GuildDominationBattleStartRes start)
    {
        isReq = false;
        // Read before SetStamina overwrites it, since the report needs the value from before the
        // battle.
        var staminaBefore = Stamina;
        SetStamina(start.Stamina);
        // Skills and tile count are taken from the field's records, so they are collected while
        // the field still exists.
        var map = mainCtrl.AllTiles.Select(tile => tile.MapData).ToList();
        War.mapData = start.TargetMap;
        War.battleToken = start.BattleToken;
        War.curEnemyUserDataIndex = 0;
        War.SetEnemyUserData(start.ListEnemy);
        War.SetPassiveSkillTableIDList(map, start.TargetMap);
        War.SetOwnedGuildTileCount(map);
        Player.playerSceneData.ingameStartDateTime = Clock.UtcNow;
        var row = Tables.GetDominionTileTable(start.TargetMap.TileId);
        if (row != null)
            WarReports.Attack(start, row, staminaBefore);
        // The battle needs the tile's row, its stage and a defender. If one is missing, a dialog
        // appears and the player stays on the field, which is why the objects are destroyed only
        // after this check.
        if (row == null || Tables.GetStageScene(row.map_id) == null || War.GetEnemyUserData(1) is not { } defender)
        {
            UISystemDialog.ShowPopupDialog_ErrorCode(TextKey.WarBattleCantBegin);
            return;
        }
        DestroyDontDestroyObject();
        // A bot's battle is entered directly; against another defender the preview scene comes
        // first.
        if (defender.pvpData.isBot)
            UGameplayInfo_GuildDominion.Enter();
        else
            ChangeScene(ESceneModeType.Scene_GuildDominionEnterPreview, UGameStatices.CONST_GuildDominionEnterPreview, null);
    }

    // --- standing guard ---

    public void OnBtnDeployment()
    {
        if (isReq || MapData is not { } tile)
            return;
        // The first reason that applies wins, so a placed team is told of its post even if the
        // tile is full as well.
        int? obstacle =
            Post != null ? TextKey.Deployment_Fail_Team_Is_Already_Deployment
            : tile.IsFull() ? TextKey.DefesnseTeam_Fail_Slot_Is_Max
            : LacksLeader ? TextKey.Deployment_Fail_Need_Leader
            : null;
        if (IsRefused(obstacle))
            return;
        isReq = true;
        Server.Req_GuildDominationDefenseTeamSet(
            answer =>
            {
                var placed = (GuildDominationDefenseTeamSetRes)answer;
                SetStamina(placed.Stamina);
                mainCtrl.topBarCtrl.UpdateStamina();
                ShowGuardChange(placed.TargetMap, placed.listArrangement, isOnGuard: true);
            },
            Fail,
            TeamType,
            Target(tile.Y, tile.X)
        );
    }

    public void OnBtnRelease()
    {
        if (isReq)
            return;
        if (Post is not { } post)
        {
            Toast(TextKey.Release_Fail_Team_Is_Not_Deployment);
            return;
        }
        // Either sign of a battle holds the team: a hero's flag or the state of the post's tile. A
        // tile that the field doesn't find counts as not fighting.
        var isFighting =
            Heroes.Exists(hero => hero.isGuildDominionBattle)
            || mainCtrl.FindTile(post.Y, post.X)?.MapData.LocationState == eGuildDominationLocationState.Battle;
        if (IsRefused(isFighting ? TextKey.Release_Fail_Has_Battle_Unit : null))
            return;
        isReq = true;
        // The target is the team's post, which may be another tile than the one open in the panel.
        Server.Req_GuildDominationDefenseTeamRemove(
            answer =>
            {
                var released = (GuildDominationDefenseTeamRemoveRes)answer;
                ShowGuardChange(released.TargetMap, released.listArrangement, isOnGuard: false);
            },
            Fail,
            TeamType,
            Target(post.Y, post.X)
        );
    }

    void ShowGuardChange(GUILD_DOMINATION_MAP tile, List<_Guild_Domination_Team_Arrangement> placements, bool isOnGuard)
    {
        isReq = false;
        // This answer brings no limits, so the flags are set by hand; ObstacleInTeam would
        // otherwise judge by the old ones.
        Heroes.ForEach(hero => hero.isGuildDominionDefense = isOnGuard);
        // The channel tells of the change, too, but maybe later. Until then any other news would drop a team that isn't on the map yet.
        mainCtrl.UpdateTiles([tile]);
        SetContent(placements, isUpdate: true);
        var text = isOnGuard ? TextKey.YourTeamKeepsWatch : TextKey.TeamNIsBackFromN;
        // Without a table row there is no tile name to show, so the toast is left out, but the
        // report is still sent.
        if (Tables.GetDominionTileTable(tile.TileId) is { } row)
            Toast(Text(text, Text(row.ui_string), tile.X, tile.Y, $"{TeamNumber:N0}"));
        WarReports.Guard(isOnGuard ? KestrinLogAPI.DominionDefense : KestrinLogAPI.DominionDefenseCancel, tile, TeamNumber);
    }

    public void OnBtnGoTo()
    {
        if (Post is not { } post)
        {
            Toast(TextKey.Go_To_Fail_Team_Is_Not_Deployment);
            return;
        }
        // The camera goes to the post, not to MapData, and the map view then replaces the panel.
        mainCtrl.LerpCamera(post.Y, post.X, false, false);
        mainCtrl.SwapView(VIEW_TYPE.Map, null);
    }
}
