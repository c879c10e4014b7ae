using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Expedition;

/// <summary>A panel of the expedition's screen.</summary>
public abstract class ExpeditionPanel : UIBaseCtrl
{
    public Ctrl.MainCtrl screen;
}

/// <summary>The cell of a card. What it knows stays readable after a rebuilt list has destroyed it, for the popups that hold it.</summary>
public abstract class ExpeditionSlotBase : UIBaseCtrl
{
    public _EXPEDITION_CARD ServerCardData { get; set; } = new();
    public UTable_ExpeditionCard? LocalExpedition { get; set; }
    public UTable_ExpeditionProduct? LocalExpeditionResource { get; set; }
    public int movePowerSum { get; set; }
    public int AreaExploreRubyDoneNeedCount { get; set; }
    public List<long> regUnitServerIdList { get; set; } = [];
    public List<_EXPEDITION_EXPLORE_REWARD> areaExploreRewardList { get; set; } = [];

    public abstract void MakeSlot(object data);
}

/// <summary>A popup of the expedition. It holds its popup id exactly as long as its window shows.</summary>
public abstract class ExpeditionPopup : UIBasePopupCtrl
{
    public Ctrl.MainCtrl screen;
    public SceneObject rootWindow;

    protected ExpeditionSlotBase? selectSlotBase { get; private set; }

    protected void Open(ExpeditionSlotBase? slot = null)
    {
        selectSlotBase = slot;
        rootWindow.SetActive(true);
        SetActivePopupID();
    }

    public override void CloseWindow() => Vanish();

    public override void OnDisabled() => Vanish();

    protected virtual void Vanish()
    {
        StopAllTasks();
        selectSlotBase = null;
        rootWindow.SetActive(false);
        SetReleasePoupID();
    }
}

/// <summary>Marks the place of the airship's camera in a scene.</summary>
public sealed class AirShipCinematicCtrl : Component;
