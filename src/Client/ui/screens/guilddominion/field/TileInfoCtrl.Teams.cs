/*
 * Shows the defending teams of the tile one page at a time and lets players turn pages, edit their
 * own team or send another's home. SetTeam draws everything from MapData and selectTeamIndex, so
 * each handler changes the page first and then calls it. SetGuildInfo in the other half of the
 * class makes the first call, after SetContent has set the tile, its table row and the page. A
 * team has no object of its own: it is the group of hero records that share an OrderNo.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Dominion.Field;

// The teams that stand guard on the tile, a page for each.
public sealed partial class TileInfoCtrl
{
    /// <summary>By the server's number of the slot.</summary>
    public TileInfo_UnitSlot[] defenseTeamUnitSlots;
    /// <summary>
    /// Both arrays run parallel to defenseTeamUnitSlots, because SetTeam uses one index for all
    /// three; each needs an entry for every slot.
    /// </summary>
    public SceneObject[] defenseTeamUnitEmptyRoots,
        defenseTeamUnitQuestionRoots;
    public SceneObject defenseTeamLeftArrow,
        defenseTeamRightArrow;
    public Label defenseTeamCountLabel,
        defenseTeamNameLabel;

    /// <summary>The page, from 1.</summary>
    int selectTeamIndex = 1;

    /// <summary>
    /// Without a table row there is one page, so both arrows stay hidden.
    /// </summary>
    int Pages => dominionTileTable?.defense_team ?? 1;
    /// <summary>
    /// Filtered anew at every read, so it follows MapData and the page; without a tile it is an
    /// empty list.
    /// </summary>
    List<_Guild_Domination_Defense_Team> ShownTeam => MapData?.ListTeam.FindAll(hero => hero.OrderNo == selectTeamIndex) ?? [];

    /// <summary>Monsters defend a tile without teams.</summary>
    void SetTeam()
    {
        var team = ShownTeam;
        // True only if the whole tile has no team. An empty page 2 shows empty slots instead of
        // question marks, and so does page 1 when another page has a team.
        var showsMonsters = MapData?.ListTeam.Count == 0 && selectTeamIndex == 1;
        foreach (var (slot, cell) in defenseTeamUnitSlots.Index())
        {
            // Records with UnitId 0 are passed over, so such a slot counts as empty; if two
            // records claim a slot, the later one wins.
            var hero = team.FindLast(hero => hero.TeamSlot == slot && hero.UnitId != 0);
            cell.Object.SetActive(hero != null);
            if (hero != null)
                cell.SetSlot(hero);
            defenseTeamUnitEmptyRoots[slot].SetActive(!showsMonsters);
            defenseTeamUnitQuestionRoots[slot].SetActive(showsMonsters);
        }
        // Every record of a team carries its owner, so the last one is enough for the name and the
        // level.
        defenseTeamNameLabel.Text =
            team is [.., { UserName: not "" } owner]
                ? $"Lv.{UGameStatices.CalculUserLevel(owner.UserExp).Level:N0} {owner.UserName}"
            : selectTeamIndex == 1 ? Text(TextKey.Monster_AI)
            : "";
        defenseTeamLeftArrow.SetActive(selectTeamIndex > 1);
        defenseTeamRightArrow.SetActive(selectTeamIndex < Pages);
    }

    public void OnBtnDefenseTeamLeft()
    {
        // Stops at page 1, even if the handler runs while the arrow is hidden.
        selectTeamIndex = Math.Max(selectTeamIndex - 1, 1);
        SetTeam();
    }

    public void OnBtnDefenseTeamRight()
    {
        selectTeamIndex = Math.Min(selectTeamIndex + 1, Pages);
        SetTeam();
    }

    /// <summary>An own team opens in the editor; an officer may send another member's team home.</summary>
    public void OnBtnDefenseTeamUnit()
    {
        // The first record stands for the whole team, as owner and team type are read from it. An
        // empty page, or one with monsters, does nothing.
        if (!IsPlayerGuildTile() || MapData is not { } tile || ShownTeam is not [var hero, ..])
            return;
        if (hero.UserNo == Account.userNo)
        {
            // Set before the view changes, so that the choice is there when the editor opens.
            Account.CurrGuildDominionTeamType = hero.TeamType;
            ChooseTeam(VIEW_TYPE.TeamSetting_Defense);
        }
        else if (mainCtrl.IsOfficer)
            UISystemDialog.ShowPopupDialog_Two(
                TextKey.Team_Release,
                TextKey.Release_Team,
                TextKey.Confirm,
                TextKey.Cancel,
                () => SendHome(hero, tile)
            );
    }

    /// <summary>It is the team that was tapped, although a push may have turned the page while the question was open.</summary>
    void SendHome(_Guild_Domination_Defense_Team team, GUILD_DOMINATION_MAP tile) =>
        Server.Req_GuildDominationDefenseTeamRemoveByMaster(
            answer =>
            {
                var left = ((GuildDominationDefenseTeamRemoveByMasterRes)answer).TargetMap;
                // The panel may have closed while the server worked, and MapData is null then. It
                // redraws the tile shown now, which need not be the one in the answer.
                if (MapData != null)
                    SetContent(MapData, true);
                Toast(Text(TextKey.NSTeamIsBack, nameLabel.Text, left.X, left.Y, team.UserName));
            },
            mainCtrl.CheckResultCode,
            team.TeamType,
            team.UserNo,
            Target(tile.Y, tile.X)
        );
}

/// <summary>A hero that stands guard.</summary>
public sealed class TileInfo_UnitSlot : Component
{
    public TextureWidget unitTexture;
    public Sprite battleTypeSprite,
        gradeSprite,
        ultimateGradeSprite;
    public Label levelLabel;

    public void SetSlot(_Guild_Domination_Defense_Team teamInfo)
    {
        // Fills the widgets only; SetTeam switches the slot's object on or off.
        ShowPortrait(unitTexture, battleTypeSprite, levelLabel, teamInfo.UnitId, teamInfo.UnitLevel, teamInfo.Costume);
        Units.HeroStars.Show(gradeSprite, ultimateGradeSprite, teamInfo.UnitGrade, teamInfo.UltimateGrade);
    }
}
