using Kestrin.Client.Preview;

namespace Kestrin.Client;

public enum ESkillType
{
    Main,
    Sub,
    Leader,
    Chain,
}

/// <summary>On the icon of a skill: one click explains it, the next puts the explanation away.</summary>
public sealed class UISkillInfoEventMaker : UIEventMaker
{
    /// <summary>For screens with a window of their own for this.</summary>
    public Action<UISkillInfoEventMaker>? onExtraCallBackPressDown;
    public Action? onExtraCallBackPressUp;

    /// <summary>How often it was clicked. A screen that has closed the window itself sets it back to 0.</summary>
    public int clickToggle;

    public int SkillTableID { get; private set; }
    public int SkillLevel { get; private set; } = 1;
    public ESkillType SkillType { get; private set; }

    public void SetSkill(int inSkillTableID, int inSkillLevel, ESkillType inSkillType)
    {
        SkillTableID = inSkillTableID;
        SkillLevel = inSkillLevel;
        SkillType = inSkillType;
    }

    public override void Click()
    {
        var opens = clickToggle++ % 2 == 0;
        if (onExtraCallBackPressDown != null)
        {
            if (opens)
                onExtraCallBackPressDown(this);
            else
                onExtraCallBackPressUp?.Invoke();
        }
        else if (opens)
            UIPreviewPopupManager.instance?.ShowSkillInform(SkillTableID, SkillLevel, SkillType);
        else
            UIPreviewPopupManager.instance?.CloseSkillInform();
    }
}
