using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Pages that explain battle styles and break points, in the window's place.</summary>
public sealed partial class ToolTipCtrl
{
    public SceneObject guidePopupParent;
    public SceneObject battleTypeGuide,
        breakPointGuide;

    void ShowGuide(SceneObject? template)
    {
        Show(null);
        if (!template.Lives())
            return;
        closeBtn.Object.SetActive(false);
        if (UGameStatices.AddWidgetChild<GuidePages>(guidePopupParent, template) is { } pages)
            pages.closeBtn.Clicked.Set(OnBtnClose);
    }
}
