/*
 * Decides whether a part of the game is open, by asking if the player has cleared the stage its
 * table row names, and shows the matching notice when it isn't.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Parts of the game that open with a stage.</summary>
public static class ContentsLocks
{
    /// <summary>
    /// A kind without a row counts as closed.
    /// </summary>
    public static bool IsOpen(CONTENTS_LOCK kind) =>
        Tables.GetContentsLockTable((int)kind) is { } row && Player.playerSceneData.IsClearStage(row.contents_open_condition);

    public static void OnBtnContentsLockNoti(CONTENTS_LOCK kind) => OnBtnContentsLockNoti(Tables.GetContentsLockTable((int)kind));

    /// <summary>Tells the player when it opens.</summary>
    public static void OnBtnContentsLockNoti(UTable_ContentsLock? row)
    {
        // An unknown kind arrives here as null from the overload above.
        if (row == null)
            OnBtnContentsLockDefaultNoti();
        else if (row.use_img_popup != 0)
        {
            // The popup is opened first because the condition is appended to the description it
            // then shows; the closing code ends the colour.
            UISystemDialog.ContentsLockPopupOpen(row);
            if (UISystemDialog.instance?.contentsLockImgPopup.descLabel is { } text)
                text.Text += $"\n{Palette.BrassLight.Code}{Tables.GetGameStringTableText(row.contents_lock_string)}[-]";
        }
        else
            UISystemDialog.ShowPopupDialog_One(TextKey.Str_Notification, row.contents_lock_string, TextKey.Confirm);
    }

    /// <summary>For what no stage opens yet.</summary>
    public static void OnBtnContentsLockDefaultNoti() => UISystemDialog.ShowSlideMessage(TextKey.ComingSoon);
}
