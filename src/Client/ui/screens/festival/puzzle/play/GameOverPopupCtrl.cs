/*
 * Shows the result of a finished game and sees that the server gets it. Open fills the window from
 * the HUD and the counters; outside the launcher's game it then calls RequestResult, which stores
 * the result on the device before sending it. Success deletes the stored copy and may open the
 * ranking, while failure brings up the button to send again. Leaving is held back as long as a
 * request is pending. The counters grow during play, and ResetCounters has to clear them before
 * another game.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Festival.Puzzle.Play;

/// <summary>The result of a game. It keeps the game's counters, and reports them to the server.</summary>
public sealed class GameOverPopupCtrl : PuzzlePart
{
    public SceneObject root,
        fireworkEffect,
        rankingRoot,
        lobbyBtn,
        resendBtn,
        mailNote,
        limitNote;
    public InterMission.ItemSlot[] itemSlot;
    public ClipPlayer[] itemAnimation;
    public SceneObject? itemActionEffectPrefab;
    public Label scoreLabel,
        playTimeLabel,
        clearLabel;
    public InterMission.RankingSlot myRankingSlot,
        rivalRankingSlot;

    /// <summary>The window, which moves aside for the ranking.</summary>
    public SceneObject window;
    public float windowShift = 80;

    readonly SingleRequest request = new();
    /// <summary>
    /// Kept so that a retry in the launcher's game can remove them.
    /// </summary>
    readonly List<Transform> fireworks = [];
    bool playedFireworkSound;

    /// <summary>Bombs that lines have caught, and bombs that refills have brought.</summary>
    public int boomDelete { get; set; }
    public int boomCreate { get; set; }
    public int shuffle { get; set; }
    public int ClearCount { get; set; }
    /// <summary>
    /// Stays false after a failure, and turns true once the server has answered with success.
    /// </summary>
    public bool isResponseEnd { get; private set; }

    public void ResetCounters() => boomDelete = boomCreate = shuffle = ClearCount = 0;

    public void Open()
    {
        pauseMenuCtrl.root.SetActive(false);
        root.SetActive(true);
        rankingRoot.SetActive(false);
        // The score counts every piece; here stands what arrives.
        var collected = hudCtrl.ItemSlotList.Select(slot => slot.CollectCount);
        // Either way the list is read by the number of the type below, so it needs an entry for
        // each normal type, in their order.
        var shown = IsSinglePlay ? [.. collected] : PuzzleRules.Paid(collected);
        foreach (var (type, slot) in BlockCtrl.NormalTypes.Zip(itemSlot))
        {
            hudCtrl.MakeSlot(slot, type);
            slot.SetResultCollectCount(shown[(int)type]);
            slot.valueUpCountLabel?.Object.SetActive(false);
        }
        CallLater(nameof(UpdateValueUpLabel), 2.5);
        var score = playCtrl.GetScore();
        scoreLabel.Text = $"{score:N0}";
        clearLabel.Text = $"{ClearCount:N0}";
        playTimeLabel.Text = $"{hudCtrl.PlayTime:N2}";
        CheckFirework(score);
        lobbyBtn.SetActive(!IsSinglePlay);
        RestartTask(nameof(ItemShowAction));
        if (IsSinglePlay)
            return;
        RequestResult();
        var rewards = string.Join(",", Rewards().Select(reward => $"1-{reward.ItemId}-{reward.ItemQty}"));
        KestrinLogAPI.FestivalPuzzleEnd(Player.netPlayerData.userNo, hudCtrl.PlayTime, ClearCount, score, rewards);
    }

    public void UpdateValueUpLabel() => Array.ForEach(itemSlot, slot => slot.UpdateValueUp());

    void CheckFirework(int score)
    {
        if (!IsSinglePlay)
        {
            // Only a score above the stored best is celebrated and saved: with a best of 120,
            // another 120 returns here and 121 goes on. The launcher's game skips the comparison
            // and always gets its firework.
            if (score <= UClientGameDataUtil.clientData.puzzleScore)
                return;
            UClientGameDataUtil.clientData.puzzleScore = score;
            UClientGameDataUtil.SaveClientData();
        }
        ShowFirework();
    }

    void ShowFirework()
    {
        fireworks.Add(UGameStatices.AddWidgetChild(root, fireworkEffect).Transform);
        RestartTask(nameof(ResultSoundFirework));
    }

    IEnumerator ResultSoundFirework()
    {
        if (playedFireworkSound)
            yield break;
        playedFireworkSound = true;
        yield return Wait.Seconds(1.5);
        while (root.ActiveSelf)
        {
            yield return Wait.Seconds(Rng.Float(1, 2));
            // The upper bound of Rng.Int is left out, hence the 1 added to let Puzzle_20 be drawn.
            PuzzleSounds.Play((ESoundID)Rng.Int((int)ESoundID.Puzzle_15, (int)ESoundID.Puzzle_20 + 1));
        }
    }

    IEnumerator ItemShowAction()
    {
        yield return Wait.Seconds(2);
        // Zip ends with the shorter list, so a slot without an animation gets no effect either.
        foreach (var (animation, slot) in itemAnimation.Zip(itemSlot))
        {
            animation.Replay();
            if (itemActionEffectPrefab != null)
                UGameStatices.AddWidgetChild(slot.itemTargetPoint, itemActionEffectPrefab);
        }
        PuzzleSounds.Play(ESoundID.Puzzle_21);
    }

    /// <summary>
    /// These are the counts as collected, not the amounts from PuzzleRules.Paid that the window
    /// shows. A slot without server data is reported as item 0.
    /// </summary>
    List<_BASE_ITEM> Rewards() =>
        [
            .. hudCtrl.ItemSlotList.Select(slot => new _BASE_ITEM
            {
                ItemId = slot.PuzzleServerData?.ItemId ?? 0,
                ItemQty = slot.CollectCount,
            }),
        ];

    /// <summary>Writes the result down as it stands, since the game can be closed or crash before it is sent.</summary>
    public StagePuzzleEndReq KeepResult()
    {
        // TouchCount is a single byte, so the clear count is capped first: 300 is sent as 255,
        // where a bare cast would give 44.
        var result = new StagePuzzleEndReq
        {
            Token = Player.festivalPuzzleToken ?? "",
            RewardsInfo = Rewards(),
            TouchCount = (byte)Math.Min(ClearCount, byte.MaxValue),
            PlayTime = hudCtrl.PlayTime,
            MixCount = shuffle,
            BoomShowCount = boomCreate,
            BoomDeleteCount = boomDelete,
        };
        KeptResult.Keep(result);
        return result;
    }

    public void RequestResult()
    {
        // Hidden while the request runs; only a failure brings it back.
        resendBtn.SetActive(false);
        // Stored before sending, so that a crash during the request doesn't lose the result.
        // Sending again builds it anew from the same counters.
        var result = KeepResult();
        request.Send<StagePuzzleEndRes>(
            (done, failed) => UGameProtocol.instance.RequestPuzzleEnd(done, failed, result),
            OnResponseResultSuccess,
            OnResponseResultFail
        );
    }

    void OnResponseResultSuccess(StagePuzzleEndRes answer)
    {
        // Forgotten first, or the next call of KeptResult.Send would deliver this game again.
        KeptResult.Forget();
        Player.netPlayerData.isHasMail = true;
        isResponseEnd = true;
        var score = playCtrl.GetScore();
        // A score of 0 shows neither note. Up to and including MostPieces it is the mail note,
        // above that the one about the limit.
        mailNote.SetActive(score is > 0 and <= PuzzleRules.MostPieces);
        limitNote.SetActive(score > PuzzleRules.MostPieces);
        // The ranking needs a row for this very player and a rival; a rival with the number 0
        // counts as none.
        if (answer.MyRank.UserNo != Player.netPlayerData.userNo || answer.Rival.UserNo == 0)
            return;
        rankingRoot.SetActive(true);
        TweenPosition.Begin(window, 0.2f, new Vector3(0, windowShift, 0));
        myRankingSlot.Make(answer.MyRank);
        rivalRankingSlot.Make(answer.Rival);
        ShowFirework();
    }

    /// <summary>The player can send the result again, or leave: then the next screens do so.</summary>
    void OnResponseResultFail() => resendBtn.SetActive(true);

    public void OnBtnLobby()
    {
        // A press during the request does nothing, so the scene can't change before the answer is
        // handled.
        if (request.IsPending)
            return;
        // The festival's hub lays out the way back anew.
        ChangeScene(ESceneModeType.Scene_GoAndStopLobby, $"{SceneName.FestivalLobby}", null, isAllStackRemove: true);
        Main.Remove();
    }

    public void OnBtnRetry()
    {
        if (IsSinglePlay)
            OnBtnRetrySinglePlay();
        else if (!request.IsPending)
            Main.ReturnToInterMission();
    }

    void OnBtnRetrySinglePlay()
    {
        // Stops the firework sounds and the item animations before the window closes, so that they
        // don't run on into the new game.
        StopAllTasks();
        fireworks.DestroyCells();
        root.SetActive(false);
        Main.Restart();
    }
}
