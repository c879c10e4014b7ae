/*
 * Polls once a second for the hero book's notice flag and opens the message when nothing else is
 * showing or waiting. The message queue starts the watch at its last step. Achievement banners and
 * full-screen claims that still wait go first, and the button closes the message before it leads
 * to the hero book.
 */
using System.Collections;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>The hero book has a present.</summary>
public sealed class UISystemMessage_AchieveHeroBook : UISystemMessage
{
    public Button gotoHeroBookBtn;

    TaskHandle? watching;

    public void StartCheckAchieveHeroBook()
    {
        // The queue can reach its end repeatedly; a watch that still runs is kept, so two never
        // poll side by side.
        if (watching is not { IsDone: false })
            watching = StartTask(Watch());
    }

    IEnumerator Watch()
    {
        while (true)
        {
            if (
                Player.isNoticeAchieveHeroBook
                && IsQuiet
                && Player.achieveManager.noticeAchieveIDs.Count == 0
                && Queue.achieveFullScreenSystemMessage.Next() == null
                && Player.loadingToNextSceneMode
                    is not (ESceneModeType.Scene_SummonCinematic or ESceneModeType.Scene_HeroManagement_Ultimate_Cinematic)
            )
            {
                // Cleared before opening, so one notice opens one message; Open then keeps IsQuiet
                // false until it closes.
                Player.isNoticeAchieveHeroBook = false;
                Open();
            }
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>No other popup, message, tutorial or story is open.</summary>
    internal static bool IsQuiet =>
        !Player.isTutorialRunning
        && !Player.isChronicleStroyPlay
        && !UCutSceneManager.IsBusy
        && Player.currentNetworkType == EUnitNetworkType.Player
        && !Player.achieveManager.isDisableNotice
        && Player.netPlayerData is { isAccountLevelUp: false, isUnitMaxLevel: false };

    public void OnBtnGoToHeroBook()
    {
        CloseWindow();
        AchieveLinks.Go(SceneName.HeroBook);
    }
}
