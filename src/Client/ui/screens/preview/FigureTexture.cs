using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client.Preview;

/// <summary>A living figure that is drawn into a widget, so that it fades, scrolls and lies below other widgets like any picture.</summary>
public sealed class FigureTexture : Component
{
    /// <summary>Pixels for each unit of the widget, so that large windows stay sharp.</summary>
    const float Fineness = 1.5f;

    public TextureWidget texture;
    public Camera eye;
    public UUnitInformationPreviewUnit unitPreview;
    public UIDraggableUnits uiDraggableUnits;

    /// <summary>In place of the usual light.</summary>
    public CostumeLight? light;

    Picture? renderTexture;
    (int Unit, int Visual) shown;

    /// <summary>The figure comes back whenever the widget is shown again.</summary>
    public void Show(int unitId, int visualId)
    {
        if (shown == (unitId, visualId))
            return;
        shown = (unitId, visualId);
        if (Object.ActiveInHierarchy)
            OnEnabled();
    }

    public void Clear()
    {
        shown = default;
        OnDisabled();
    }

    public override void OnEnabled()
    {
        OnDisabled();
        if (shown.Unit != 0)
            RestartTask(nameof(Load));
    }

    IEnumerator Load()
    {
        // The spot below is switched on after this object.
        yield return null;
        unitPreview.LoadLobbyUnitActor(shown.Unit, shown.Visual, OnLoadedUnitActor);
    }

    void OnLoadedUnitActor()
    {
        unitPreview.PlayeAnimation(UUnitInformationPreviewUnit.Emotion);
        unitPreview.PreviewUnit?.DisableShadow();
        light?.Shine(unitPreview.PreviewUnit);
        uiDraggableUnits.onDraggable = drag => unitPreview.Turn(drag.X);
        renderTexture ??= Picture.Target((int)(texture.Width * Fineness), (int)(texture.Height * Fineness));
        eye.Target = renderTexture;
        eye.Enabled = true;
        texture.Picture = renderTexture;
    }

    public override void OnDisabled()
    {
        unitPreview.Alive()?.DisableUnit();
        eye.Enabled = false;
        eye.Target = null;
        texture.Picture = null;
        renderTexture?.Dispose();
        renderTexture = null;
    }
}
