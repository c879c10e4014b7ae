using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

/// <summary>Content locks: until its stage is cleared, a locked button explains the lock.</summary>
public abstract partial class UIBaseCtrl
{
    /// <param name="inLock">The mark that shows while it is locked.</param>
    public static bool CheckOpenContents(CONTENTS_LOCK inContentType, Button? inLinkBtn, SceneObject? inLock) =>
        CheckOpenContents(inContentType, inLinkBtn.Alive()?.Clicked, inLock);

    public static bool CheckOpenContents(CONTENTS_LOCK inContentType, Toggle? inLinkBtn, SceneObject? inLock) =>
        CheckOpenContents(inContentType, inLinkBtn.Alive()?.Changed, inLock);

    static bool CheckOpenContents(CONTENTS_LOCK kind, EventList? pressed, SceneObject? mark)
    {
        if (pressed == null)
            return false;
        var row = Tables.GetContentsLockTable((int)kind);
        var isOpen = row != null && Player.playerSceneData.IsClearStage(row.contents_open_condition);
        mark.Alive()?.SetActive(!isOpen);
        if (!isOpen)
            pressed.Set(() => TellLock(row));
        return isOpen;
    }

    static void TellLock(UTable_ContentsLock? row)
    {
        if (row == null)
            UISystemDialog.ShowSlideMessage(EStrID.ComingSoon);
        else if (row.use_img_popup != 0)
            UISystemDialog.ContentsLockPopupOpen(row);
        else
            UISystemDialog.ShowPopupDialog_One(EStrID.Str_Notification, row.contents_lock_string, EStrID.Confirm);
    }
}
