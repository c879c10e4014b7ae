/*
 * Chooses between the airship side's two tabs, the area list and the voyage search, and marks the
 * tab that has a finished card. MakeContent goes on while the airship's main toggle is on, picks a
 * tab from the scene the player is in, and hands over to that tab's controller. The controller
 * checks IsChosen and then calls back to CategorySwap to show its root.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Expedition.ExpeditionCards;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Expedition;

/// <summary>The airship's side of the screen, with its two tabs.</summary>
public sealed class AirShipCtrl : ExpeditionPanel
{
    public enum CATEGORY_TOGGLE
    {
        Explore,
        ExploreSearch,
    }

    /// <summary>All three by <see cref="CATEGORY_TOGGLE"/>.</summary>
    public Toggle[] topCategoryToggle;
    public SceneObject[] categoryRoot,
        newMark;
    public ExpeditionCardSearchCtrl searchCtrl;

    /// <summary>The four tabs report being switched off, too, so each looks at its own toggle.</summary>
    public void MakeContent()
    {
        if (!screen.mainToggle[(int)Ctrl.MainCtrl.MAIN_TOGGLE_TYPE.AirShip].Value)
            return;
        screen.SetMainCategoryView(Ctrl.MainCtrl.MAIN_TOGGLE_TYPE.AirShip);
        SetCategoryToggle();
        SetNewMark();
    }

    public void SetCategoryToggle() =>
        Choose(
            Player.currentRiruVivSceneDetail == MISS_KIM_LINK_SCENE_DETAIL.Scene_Expedition_Search
                ? CATEGORY_TOGGLE.ExploreSearch
                : CATEGORY_TOGGLE.Explore
        );

    public bool IsChosen(CATEGORY_TOGGLE tab) => topCategoryToggle[(int)tab].Value;

    public void Choose(CATEGORY_TOGGLE tab)
    {
        // The toggle must be on before the controller is called, because both controllers return
        // from MakeContent when IsChosen is false for their tab.
        topCategoryToggle[(int)tab].Value = true;
        if (tab == CATEGORY_TOGGLE.ExploreSearch)
            searchCtrl.MakeContent();
        else
            screen.expeditionAdventureCtrl.MakeContent();
    }

    public void CategorySwap(CATEGORY_TOGGLE tab) => ShowOnly(categoryRoot, (int)tab);

    public void SetNewMark()
    {
        newMark[(int)CATEGORY_TOGGLE.Explore].SetActive(screen.HasComplete(eCardType.EXPLORE));
        newMark[(int)CATEGORY_TOGGLE.ExploreSearch].SetActive(screen.HasComplete(eCardType.AIRSHIP));
    }
}
