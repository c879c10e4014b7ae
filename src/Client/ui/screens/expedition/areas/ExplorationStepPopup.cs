/*
 * Holds what the steps before an exploration share: filling in the area's details and taking over
 * the screen and the back button. OpenStep hides the objects behind the popup and points the back
 * button at OnBtnTopMenuBack. Vanish gives the button back, and ReturnToAreas also shows those
 * objects again.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Expedition.ExpeditionCards;

namespace Kestrin.Client.Expedition;

/// <summary>One of the two steps before an exploration. It takes the whole screen, and the bar's back button until it vanishes.</summary>
public abstract class ExplorationStepPopup : ExpeditionPopup
{
    public SceneObject npcRoot,
        bottomBtnRoot,
        AirshipRoot;
    public Sprite countryIconSprite,
        gradeSprite;
    public Label nameLabel,
        movePowerLabel;

    protected UTable_ExpeditionExplore? expeditionExploreTable { get; private set; }

    protected void OpenStep(ExpeditionSlotBase slot)
    {
        Open(slot);
        expeditionExploreTable = Tables.GetExpeditionExploreTable(slot.ServerCardData.CardId);
        ShowArea(expeditionExploreTable, countryIconSprite, nameLabel, gradeSprite);
        ShowScreenBehind(false);
        GetUIBaseChildComponent<CommonTopMenuCtrl>()?.SetBackBtnEvent(this, OnBtnTopMenuBack);
    }

    public void ShowScreenBehind(bool shown)
    {
        npcRoot.SetActive(shown);
        bottomBtnRoot.SetActive(shown);
        AirshipRoot.SetActive(shown);
    }

    public abstract void OnBtnTopMenuBack();

    protected override void Vanish()
    {
        GetUIBaseChildComponent<CommonTopMenuCtrl>()?.SetTopBarBackBtnEvent(this);
        base.Vanish();
    }

    /// <summary>
    /// For leaving the exploration altogether. A step that hands over to the next one calls Vanish
    /// alone, so the screen behind stays hidden.
    /// </summary>
    protected void ReturnToAreas()
    {
        Vanish();
        ShowScreenBehind(true);
        RunningSceneInPlayerResourceUpdate();
    }
}
