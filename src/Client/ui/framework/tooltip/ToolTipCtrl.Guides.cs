using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Pages that explain battle styles and break points, in the window's place.</summary>
public sealed partial class ToolTipCtrl
{
    public SceneObject? guidePopupParent;
    public SceneObject? battleTypeGuide,
        breakPointGuide;

    void ShowGuide(SceneObject? template)
    {
        Show(null);
        if (!guidePopupParent.Lives() || !template.Lives())
            return;
        closeBtn.Alive()?.Object.SetActive(false);
        if (UGameStatices.AddWidgetChild<GuidePages>(guidePopupParent, template) is { } pages)
            pages.closeBtn.Alive()?.Clicked.Set(OnBtnClose);
    }
}
