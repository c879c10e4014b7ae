/*
 * Draws an area card in one of three states and keeps it up to date by itself. MakeSlot stores the
 * server's card, looks up its area and calls SetStateRoot, which shows the state's root and starts
 * its task: a countdown to the card's expiry, a countdown to the team's return, or the delayed
 * animation of a finished trip. SetGetDesc replaces all that with a text about the finds.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Expedition.ExpeditionCards;

namespace Kestrin.Client.Expedition;

/// <summary>An area's card: waiting for a team, being explored, or done.</summary>
public sealed class AreaSlot : ExpeditionSlotBase
{
    public const int TUTORIAL_20000 = ExpeditionRules.FirstArea;

    /// <summary>The states in the order of <see cref="stateRoot"/>.</summary>
    static readonly eCardStatusType[] states = [eCardStatusType.WAIT, eCardStatusType.EXPLORE, eCardStatusType.EXPLORE_COMPLETE];

    public SceneObject[] stateRoot;
    public SceneObject doneAniRoot,
        descRoot;
    public Button selectBtn;
    public Sprite countryIconSprite,
        gradeSprite;
    public Label nameLabel,
        timeLeftLabel,
        destroyTimeLeftLabel,
        getDescLabel;

    public UTable_ExpeditionExplore? ExpeditionExploreTable { get; private set; }

    public override void MakeSlot(object data)
    {
        ServerCardData = (_EXPEDITION_CARD)data;
        MakeSlotFromLocalData(Tables.GetExpeditionExploreTable(ServerCardData.CardId));
        SetStateRoot();
    }

    /// <summary>
    /// Draws the area alone and doesn't touch ServerCardData, so it works without a card from the
    /// server.
    /// </summary>
    public void MakeSlotFromLocalData(UTable_ExpeditionExplore? area)
    {
        ExpeditionExploreTable = area;
        ShowArea(area, countryIconSprite, nameLabel, gradeSprite);
    }

    public bool IsTutorialCard() => ServerCardData.CardId == TUTORIAL_20000;

    public void SetStateRoot()
    {
        // An inactive card is left as it is, without a task; SetStateRoot has to be called again
        // once it is active.
        if (!IsActive)
            return;
        // The task of the former state must end, or its countdown could still finish and change
        // the card.
        StopAllTasks();
        descRoot.SetActive(false);
        doneAniRoot.SetActive(false);
        var state = ServerCardData.CardStatusType;
        // A status that is not in the list gives -1, which shows no root, and no task is started
        // below.
        ShowOnly(stateRoot, Array.IndexOf(states, state));
        if (state == eCardStatusType.WAIT)
            StartTask(TimeLeftDestroy());
        else if (state == eCardStatusType.EXPLORE)
            StartTask(TimeLeftExplore());
        else if (state == eCardStatusType.EXPLORE_COMPLETE)
            StartTask(DoneAnimationDelay());
    }

    IEnumerator TimeLeftDestroy() =>
        CountDown(
            ServerCardData,
            destroyTimeLeftLabel,
            () =>
            {
                var grid = Above<Grid>();
                var areas = Above<ExpeditionCtrl>();
                // The card is hidden, not destroyed: the grid then closes the gap, and the list
                // shows its shortcut if no area is left.
                Object.SetActive(false);
                grid?.Reposition();
                areas?.ShowShortCutWithoutAreas();
            }
        );

    IEnumerator TimeLeftExplore() =>
        CountDown(
            ServerCardData,
            timeLeftLabel,
            () =>
            {
                // The status has to change first, because SetStateRoot reads it to go on to the
                // finished look.
                ServerCardData.CardStatusType = eCardStatusType.EXPLORE_COMPLETE;
                SetStateRoot();
            }
        );

    IEnumerator DoneAnimationDelay()
    {
        // SetStateRoot has hidden the animation; the short wait comes before it is shown again.
        yield return Wait.Seconds(0.1);
        doneAniRoot.SetActive(true);
    }

    /// <summary>Says what there is to find, in place of the state.</summary>
    public void SetGetDesc()
    {
        // Without this, a running countdown could hide the card or bring a state's root back over
        // the text.
        StopAllTasks();
        ShowOnly(stateRoot, -1);
        descRoot.SetActive(true);
        getDescLabel.Text = ExpeditionExploreTable is { } area ? Say(area.reward_string) : "";
    }
}
