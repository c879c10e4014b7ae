/*
 * Adapts the shared team editor to the war teams: the overrides tell the base which team to edit,
 * where the choice is remembered and which heroes may join. The chosen index lives in Account,
 * where TeamCtrl reads it to know the current team. Init must come first, since the other methods
 * work on the list that it hands over.
 */
using Kestrin.Client.TeamSetting;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Dominion.Field;

/// <summary>The editor of the six war teams. A hero serves in one of them only, and a tap on a tired one offers to rest it.</summary>
public sealed class TeamSettingCtrl : UITeamSettingManage
{
    public MainCtrl mainCtrl;

    protected override ESceneType ListScene => ESceneType.GuildDominion;
    protected override UNetworkTeamData Team => Account.GetGuildDominionTeamData(currentSelectTeam);
    /// <summary>
    /// The index counts from 0, so index 0 is GUILD_DOMINATION_TEAM_1. TeamCtrl finds its marks by
    /// the reverse calculation.
    /// </summary>
    protected override eTeamType TeamType => eTeamType.GUILD_DOMINATION_TEAM_1 + (byte)currentSelectTeam;

    public void Init(UIScrollUnitManage list)
    {
        // The list has to be known before the base sets itself up.
        InitUnitScrollManage(list);
        Init();
    }

    protected override int FirstTeam() => Account.currGuildDominionTeamArray;

    protected override void RememberTeam() => Account.currGuildDominionTeamArray = currentSelectTeam;

    public void UpdateTeamUnitData() => SetTeamUnitData();

    public ScrollHero? FindScrollUnit(long unitNo) => ScrollUnitManage.FindScrollItem(unitNo);

    public IReadOnlyList<ScrollHero> GetAllScrollItem() => ScrollUnitManage.GetAllScrollItems();

    /// <summary>
    /// Does nothing if the list is already gone.
    /// </summary>
    public void DisableUnitScroll() => ScrollUnitManage.Alive()?.DisableUnitScroll();

    protected override void SetScrollItemTeamMark(bool isActive)
    {
        base.SetScrollItemTeamMark(isActive);
        // Marks the heroes of all war teams, not just of the one shown, since a hero in another
        // team is taken too.
        foreach (var hero in Account.guildDominionTeamData.SelectMany(team => team.AllUnitNos))
            ScrollUnitManage.SetTeamSettingMark(hero, isActive);
    }

    protected override bool IsAbleResistTeam(long inSlotUnitNO, ETeamSlotType inSlotType)
    {
        // Checked only while no slot is selected; with a selected slot the decision is left to the
        // base.
        var isTaken =
            currentSelectSlot == ETeamSlotType.TeamSlot_INVALID && Account.IsRegisteredGuildDominionTeam(currentSelectUnitNO);
        return !IsRefused(isTaken ? TextKey.Change_Team_Fail_Is_Another_Team : null)
            && base.IsAbleResistTeam(inSlotUnitNO, inSlotType);
    }

    protected override void ChangeUnitInformScene(long unitNo)
    {
        // A limited hero gets the popup that clears the limit, and the return keeps the player on
        // this screen.
        if (Account.FindUnitData(unitNo) is { } hero && UGameStatices.IsGuildDominionLimitUnit(hero))
        {
            mainCtrl.popupCtrl.OpenWindow(PopupCtrl.TYPE.LimitClear, unitNo);
            return;
        }
        // View and tile are stored outside the panel before the scene changes, because TeamCtrl
        // clears its MapData when disabled.
        GetLobbyMenuData().CurrentGuildDominionViewType = mainCtrl.ViewType;
        War.mapData = mainCtrl.teamCtrl.MapData;
        base.ChangeUnitInformScene(unitNo);
    }
}
