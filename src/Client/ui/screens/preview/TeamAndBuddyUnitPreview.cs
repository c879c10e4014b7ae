using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Preview;

/// <summary>
/// Introduces a hero above any screen, with what the screen can do with it: take it into the team or out of it, or turn to its page
/// in the hero book.
/// </summary>
public sealed class TeamAndBuddyUnitPreview : UIPopupCtrl
{
    public enum BTN_TYPE
    {
        RegAndUnReg,
        OnlyUnReg,
        OnlyReg,
        UnitBook,
        HideAll,
    }

    public enum WINDOW_CALL_TYPE
    {
        None = -1,
        PlayerUnit,
        BuddyUnit,
    }

    public HeroSheet sheet;
    public Button teamRemoveBtn,
        teamMountBtn,
        unitBookBtn,
        closeBtn;
    public Label descLabel,
        teamMountLabel;

    WINDOW_CALL_TYPE caller;
    object? param;
    int slot,
        unitTableID;

    /// <summary>The team that the player forms at the moment.</summary>
    public static IStageTeam? Team =>
        World.FindAll<IStageTeam>().Find(team => team.AdventureType == Player.playerSceneData.adventureType);

    /// <param name="inParam">The number of the player's own hero; the friend's slot in which it was found; for the hero book the text that tells how to get it.</param>
    /// <param name="inSelectSlotType">Its place in the team, or -1.</param>
    public void OpenWindow(
        UNetworkUnitData inUnitData,
        BTN_TYPE inBtnType,
        WINDOW_CALL_TYPE inWindowCallType,
        object? inParam,
        int inSelectSlotType
    )
    {
        if (IsActivePopup())
            return;
        Open(inBtnType);
        caller = inWindowCallType;
        param = inParam;
        slot = inSelectSlotType;
        unitTableID = inUnitData.unitTableID;
        // The hero may be another player's, whose costumes the shown account doesn't know.
        var costume = inUnitData.EquipCostumeNo == 0 ? null : Tables.GetCostumeInfoTable(inUnitData.EquipCostumeTableID);
        sheet.Show(inUnitData, costume?.unit_visual_id ?? unitTableID);
        Write(descLabel, inBtnType == BTN_TYPE.UnitBook && inParam is int text ? Tables.GetGameStringTableText(text) : "");
    }

    /// <summary>Opens the window for a kind of hero at its starting values.</summary>
    public void OpenWindow(int inUnitTableID, BTN_TYPE inBtnType)
    {
        if (IsActivePopup())
            return;
        Open(inBtnType);
        caller = WINDOW_CALL_TYPE.None;
        param = null;
        slot = -1;
        unitTableID = inUnitTableID;
        sheet.Show(inUnitTableID);
        Write(descLabel, "");
    }

    void Open(BTN_TYPE buttons)
    {
        Open();
        teamRemoveBtn.Object.SetActive(buttons is BTN_TYPE.RegAndUnReg or BTN_TYPE.OnlyUnReg);
        teamMountLabel.Text = Tables.GetGameStringTableText(
            buttons == BTN_TYPE.RegAndUnReg ? TextKey.MoveInTeam : TextKey.ToTheTeam
        );
        teamMountBtn.Object.SetActive(buttons is BTN_TYPE.RegAndUnReg or BTN_TYPE.OnlyReg);
        unitBookBtn.Object.SetActive(buttons == BTN_TYPE.UnitBook);
    }

    public void OnBtnTeamRemove()
    {
        if (caller == WINDOW_CALL_TYPE.BuddyUnit)
            Team?.UnRegBuddyUnit();
        else if (param is long unitNo)
            Team?.UnRegUnit(unitNo);
        CloseWindow();
    }

    public void OnBtnTeamMount()
    {
        if (caller == WINDOW_CALL_TYPE.BuddyUnit)
        {
            if (param == null)
                return;
            Team?.RegFriendUnit(param);
        }
        else if (param is long unitNo)
            Team?.ChangeTeamPosition(unitNo, slot);
        CloseWindow();
    }

    public void OnBtnUnitBook()
    {
        GetLobbyMenuData().SelectUnitTableID = unitTableID;
        Menus.GoTo(SceneName.HeroBookInfomation, backTo: SceneName.WorldMap);
    }
}

/// <summary>A screen on which the team of an adventure is formed.</summary>
public interface IStageTeam
{
    EAdventureType AdventureType { get; }
    void UnRegUnit(long unitNo);
    void UnRegBuddyUnit();

    /// <summary>Begins to move the hero to another place.</summary>
    void ChangeTeamPosition(long unitNo, int slot);

    /// <param name="slot">The friend's slot, as it was handed to the window.</param>
    void RegFriendUnit(object slot);
}
