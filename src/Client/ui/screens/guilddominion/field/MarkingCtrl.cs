using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;

namespace Kestrin.Client.Dominion.Field;

/// <summary>An officer picks a number here, and then taps the tile that the guild should attack or defend.</summary>
public sealed class MarkingCtrl : UIBaseCtrl
{
    public SceneObject root;
    public Button[] attackMarkBtns,
        defenseMarkBtns;

    /// <summary>Lies on the button whose number waits for its tile.</summary>
    public SceneObject selectMark;
    public Label hintLabel;
    public MainCtrl mainCtrl;

    public new bool IsActive() => root.ActiveInHierarchy;

    /// <summary>Closes the panel when it is open.</summary>
    public void ShowContent()
    {
        var wasOpen = IsActive();
        mainCtrl.CloseSidePanels();
        if (wasOpen)
            return;
        root.SetActive(true);
        SetContent();
    }

    public void HideContent()
    {
        mainCtrl.SetSelect(SELECT_TYPE.None, 0);
        root.SetActive(false);
    }

    public void SetContent()
    {
        foreach (var (i, button) in attackMarkBtns.Index())
            button.Clicked.Set(() => OnBtnAttackMark(i + 1));
        foreach (var (i, button) in defenseMarkBtns.Index())
            button.Clicked.Set(() => OnBtnDefenseMark(i + 1));
    }

    public void ShowChoice()
    {
        var buttons = mainCtrl.SelectType switch
        {
            SELECT_TYPE.Marking_Attack => attackMarkBtns,
            SELECT_TYPE.Marking_Defense => defenseMarkBtns,
            _ => [],
        };
        var chosen = buttons.ElementAtOrDefault(mainCtrl.SelectValue - 1);
        selectMark.SetActive(chosen != null);
        if (chosen != null)
            selectMark.Transform.LocalPosition = chosen.Transform.LocalPosition;
        hintLabel.Text = Text(chosen == null ? TextKey.WarPickANumber : TextKey.Select_Sort);
    }

    public void OnBtnAttackMark(int number) => Pick(SELECT_TYPE.Marking_Attack, number);

    public void OnBtnDefenseMark(int number) => Pick(SELECT_TYPE.Marking_Defense, number);

    /// <summary>A number is moved, never doubled: its old place is cleared first.</summary>
    void Pick(SELECT_TYPE type, int number)
    {
        if (mainCtrl.FindTile(MarkingOf(type), number) is { } marked)
            Send(eGuildDominationMarkingAction.Remove, type, number, marked.MapData);
        mainCtrl.SetSelect(type, number);
    }

    static eGuildDominationMarking MarkingOf(SELECT_TYPE type) =>
        type == SELECT_TYPE.Marking_Attack ? eGuildDominationMarking.Attack : eGuildDominationMarking.Defense;

    /// <summary>The tile changes when the channel tells everybody of it.</summary>
    public static void Send(eGuildDominationMarkingAction action, SELECT_TYPE type, int number, GUILD_DOMINATION_MAP tile) =>
        Channel?.REQ_PROTOCOL_GUILD_DOMINATION_MAP_MARKING((int)action, (int)MarkingOf(type), number, tile.Y, tile.X);
}
