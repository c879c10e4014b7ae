using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Content locks: until its stage is cleared, a locked button explains the lock instead of doing its work.</summary>
public abstract partial class UIBaseCtrl
{
    readonly List<ContentsLockDTO> contentsLockDTO = [];

    /// <summary>What keeps a control locked, and what the control does without the lock.</summary>
    public sealed class ContentsLockDTO
    {
        readonly EventList pressed;
        readonly Handler[] work;
        readonly Handler notice;

        /// <summary>Nothing for what no stage opens yet.</summary>
        public UTable_ContentsLock? ContentsLockTable { get; }

        internal ContentsLockDTO(EventList pressed, UTable_ContentsLock? row)
        {
            ContentsLockTable = row;
            this.pressed = pressed;
            work = pressed.Handlers;
            notice = new Handler(() => ContentsLocks.OnBtnContentsLockNoti(row));
            pressed.Set(notice);
        }

        internal bool Locks(EventList control) => pressed == control;

        /// <summary>Leaves what the control has been given meanwhile.</summary>
        internal void Release()
        {
            if (pressed.Handlers is [var only] && only == notice)
                pressed.Handlers = work;
        }
    }

    /// <param name="inLock">The mark that shows while it is locked.</param>
    public bool CheckOpenContents(CONTENTS_LOCK inContentType, Button? inLinkBtn, SceneObject? inLock) =>
        CheckOpenContents(inContentType, inLinkBtn.Alive()?.Clicked, inLock);

    public bool CheckOpenContents(CONTENTS_LOCK inContentType, Toggle? inLinkBtn, SceneObject? inLock) =>
        CheckOpenContents(inContentType, inLinkBtn.Alive()?.Changed, inLock);

    bool CheckOpenContents(CONTENTS_LOCK kind, EventList? pressed, SceneObject? mark)
    {
        if (pressed == null)
            return false;
        foreach (var old in contentsLockDTO.Where(old => old.Locks(pressed)))
            old.Release();
        contentsLockDTO.RemoveAll(old => old.Locks(pressed));
        var isOpen = ContentsLocks.IsOpen(kind);
        mark.Alive()?.SetActive(!isOpen);
        if (!isOpen)
            contentsLockDTO.Add(new ContentsLockDTO(pressed, Tables.GetContentsLockTable((int)kind)));
        return isOpen;
    }

    /// <summary>Gives all locked controls their work back, until they are checked again.</summary>
    public void DestroyContentsLockDTO()
    {
        foreach (var locked in contentsLockDTO)
            locked.Release();
        contentsLockDTO.Clear();
    }
}
