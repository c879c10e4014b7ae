using Kestrin.Client.HeroBook;
using Kestrin.Client.Preview;
using Kestrin.Client.WorldMap.Popup;
using Kestrin.Engine;

namespace Kestrin.Client.UnitBook.Information.Popup;

/// <summary>Opens the popups of a hero's page in the book.</summary>
public sealed class MainCtrl : UIBaseCtrl
{
    public enum POPUP_TYPE
    {
        UnitZoom,
        HeroIllust,
    }

    public SceneObject popupRoot,
        preHeroIllust;
    public UnitZoomCtrl unitZoomCtrl;

    /// <param name="illustID">The row of the hero's picture.</param>
    public void OpenWindow(POPUP_TYPE type, int illustID = 0)
    {
        if (type == POPUP_TYPE.UnitZoom)
            unitZoomCtrl.OpenWindow();
        else if (type == POPUP_TYPE.HeroIllust)
            UGameStatices.AddWidgetChild<HeroIllustCtrl>(popupRoot, preHeroIllust)?.MakeContent(illustID);
    }
}

/// <summary>The hero alone over the whole screen, to be turned and zoomed.</summary>
public sealed class UnitZoomCtrl : UIPopupCtrl
{
    /// <summary>The page's camera, and its own.</summary>
    public Camera previousCamera,
        thisCarmera;
    public UUnitInformationPreviewUnit previewUnitModeling;
    public UIDraggableUnits draggableUnits;

    float restingView;

    public override void OnCreated() => restingView = thisCarmera.FieldOfView;

    public void OpenWindow()
    {
        Open();
        thisCarmera.FieldOfView = restingView;
        Zoom(true);
        draggableUnits.onDraggable = delta => previewUnitModeling.Turn(delta.X);
        previewUnitModeling.LoadLobbyUnitActor(
            Information.MainCtrl.HeroID,
            Information.MainCtrl.HeroID,
            previewUnitModeling.Greet
        );
    }

    public void OnClickUnit() => previewUnitModeling.Greet();

    public override void CloseWindow()
    {
        previewUnitModeling.DisableUnit();
        Zoom(false);
        base.CloseWindow();
    }

    void Zoom(bool isOn)
    {
        draggableUnits.isStartPinchZoomMode = isOn;
        thisCarmera.Object.SetActive(isOn);
        previousCamera.Object.SetActive(!isOn);
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        previewUnitModeling.DisableUnit();
    }
}
