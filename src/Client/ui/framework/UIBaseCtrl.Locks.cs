using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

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
        var isOpen = ContentsLocks.IsOpen(kind);
        mark.Alive()?.SetActive(!isOpen);
        if (!isOpen)
            pressed.Set(() => ContentsLocks.OnBtnContentsLockNoti(kind));
        return isOpen;
    }
}
