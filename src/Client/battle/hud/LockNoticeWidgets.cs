using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The notice on a player's panel that says why the button for automatic play or for the speed is locked.</summary>
public abstract class LockNoticeWidgets : Component
{
    const float NoticeSeconds = 3;

    public SceneObject? autoSkillLockNoticePopup;
    public Label? autoSkillLockNoticePopupLabel;

    /// <summary>The notice speaks of automatic skills, not of the speed.</summary>
    bool isAutoSkillPopup;

    public void AutoSkillLockPopup(int inStringTableID) => ShowNotice(inStringTableID, isAboutSkills: true);

    public void GameSpeedLockPopup() => ShowNotice(UStringDefine.EStrID.GameSpeedLockDesc, isAboutSkills: false);

    void ShowNotice(GameText text, bool isAboutSkills)
    {
        if (autoSkillLockNoticePopup is not { } notice || notice.ActiveInHierarchy && isAutoSkillPopup == isAboutSkills)
            return;
        autoSkillLockNoticePopupLabel?.Text = text.Shown;
        notice.SetActive(true);
        RestartTask(nameof(AutoSkillLockPopupDelay));
        isAutoSkillPopup = isAboutSkills;
    }

    public IEnumerator AutoSkillLockPopupDelay()
    {
        yield return Wait.Seconds(NoticeSeconds);
        autoSkillLockNoticePopup?.SetActive(false);
        isAutoSkillPopup = false;
    }
}
