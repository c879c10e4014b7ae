using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Popups that explain something above any screen. There is one of each, and it stays over scene loads.</summary>
public sealed partial class UIPreviewPopupManager : UIBaseCtrl
{
    const string Template = "ui/previews";

    static UIPreviewPopupManager? current;

    public UIPopupSkillInfo? skillInfoPopup;

    /// <summary>The first who asks makes it.</summary>
    public static UIPreviewPopupManager? instance => current.Alive() ?? Templates.Place(Template)?.Below<UIPreviewPopupManager>();

    public override void OnCreated()
    {
        current = this;
        World.KeepOverLoads(Object);
        CloseSkillInform();
    }

    public void ShowSkillInform(int inSkillTableID, int inSkillLevel, ESkillType inSkillType)
    {
        if (inSkillTableID == 0 || !skillInfoPopup.Lives()) return;
        skillInfoPopup.Object.SetActive(true);
        skillInfoPopup.SetSkillInform(inSkillTableID, inSkillLevel, inSkillType);
    }

    public void CloseSkillInform() => skillInfoPopup.Alive()?.Object.SetActive(false);
}
