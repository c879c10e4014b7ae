/*
 * Runs the game's clock and shows how the game stands around the board. MainCtrl calls Init and
 * then MakeItemSlot before a game; after that OnFrame moves each frame's time from currentTime to
 * PlayTime and sets the state to GameOver once nothing is left. PlayCtrl reports the lines left
 * and asks for ratings, banners and the refill of the clock, while the buttons act on the board,
 * the rules or the pause menu. currentTime starts at Settings.TIME_OUT and is capped there, so the
 * settings must be in place before Init.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Festival.Puzzle.Play;

/// <summary>What stands around the board: the clock, the lines, the pieces collected, the buttons and the banners.</summary>
public sealed class HUDCtrl : PuzzlePart
{
    const float WarningTime = 10;

    /// <summary>By the blocks' types.</summary>
    public InterMission.ItemSlot[] itemSlot;
    public SceneObject allDestoryRoot,
        gameOverRoot,
        shakeCamera;
    public Label timeCountLabel,
        shuffleTimeLabel,
        touchCountLabel,
        mostLinesLabel;
    public ProgressBar timeBarSlider;
    public Sprite timeBar;

    /// <summary>The banners, by rating.</summary>
    public ClipPlayer[] blockClearObjAnim;

    float shuffleCoolTime,
        showGuideElapsedTime;
    /// <summary>
    /// True while the time is short, so that the warning sounds once for each fall below
    /// WarningTime and not in each frame.
    /// </summary>
    bool playedTimeWarningSound;

    public float currentTime { get; private set; }
    /// <summary>
    /// Seconds the clock has really given up. PlayCtrl compares them with timeBoomAppearPlayTime to
    /// decide on bombs, so time lost to TimeBreaking or won by UpdateTime doesn't count here.
    /// </summary>
    public float PlayTime { get; private set; }
    public IReadOnlyList<InterMission.ItemSlot> ItemSlotList => itemSlot;

    public void Init()
    {
        // Tasks go first: a banner, shake or refill left from the last game would otherwise write
        // over the values set below. What such a task leaves half done is put back by hand, hence
        // ShowBanner and ResetShakeCamera.
        StopAllTasks();
        currentTime = Settings.TIME_OUT;
        shuffleCoolTime = showGuideElapsedTime = PlayTime = 0;
        playedTimeWarningSound = false;
        allDestoryRoot.SetActive(false);
        shuffleTimeLabel.Object.SetActive(false);
        ShowBanner(eBlockClearEffectType.None);
        ResetShakeCamera();
        timeBar.Color = Palette.Gain;
        ShowTime();
    }

    public void MakeItemSlot()
    {
        foreach (var type in BlockCtrl.NormalTypes)
            MakeSlot(itemSlot[(int)type], type);
    }

    /// <summary>Shows what blocks of a type stand for: their reward, or else themselves.</summary>
    public void MakeSlot(InterMission.ItemSlot slot, BlockType type)
    {
        if (blockCtrl.RowOf(type)?.puzzleServerData is { } piece)
            slot.Make(piece);
        else
            slot.Make(type);
    }

    /// <summary>
    /// Null for a type whose number lies outside the array.
    /// </summary>
    public InterMission.ItemSlot? GetItemSlotByBlockType(BlockType type) => itemSlot.ElementAtOrDefault((int)type);

    public InterMission.ItemSlot? GetItemSlot(int itemId) => Array.Find(itemSlot, slot => slot.ItemTable?.id == itemId);

    public override void OnFrame()
    {
        // Stands before the early return, because it must also change while the board isn't
        // running. The sign gives way as soon as the result popup is open.
        gameOverRoot.SetActive(playCtrl.CurrentGameState == PlayCtrl.GAME_STATE.GameOver && !gameOverPopupCtrl.root.ActiveSelf);
        if (!blockCtrl.IsRunning)
            return;
        var delta = (float)Clock.Delta;
        // Takes no more than is left: with 0.01 seconds on the clock and a frame of 0.016, the
        // step is 0.01 and the clock ends at exactly 0. A clock that TimeBreaking took below zero
        // gives a step of 0, and the game ends in this same frame.
        var step = Math.Clamp(currentTime, 0, delta);
        PlayTime += step;
        currentTime -= step;
        ShowTime();
        shuffleCoolTime = Math.Max(0, shuffleCoolTime - delta);
        shuffleTimeLabel.Object.SetActive(shuffleCoolTime > 0);
        shuffleTimeLabel.Text = $"{shuffleCoolTime:N1}";
        WarnOfTime();
        if (currentTime <= 0)
            playCtrl.CurrentGameState = PlayCtrl.GAME_STATE.GameOver;
        showGuideElapsedTime += delta;
        // The wait goes on counting during an action, so a guide that falls due meanwhile appears
        // once the action is over.
        if (showGuideElapsedTime >= Settings.GUIDE_COOL_TIME && !playCtrl.IsActionRunning)
        {
            showGuideElapsedTime = 0;
            blockCtrl.SetGuideBlock();
        }
    }

    /// <summary>
    /// Sets the colour in each running frame while the time is short, which outdoes the flashes of
    /// UpdateColor. Time won back to WarningTime or more arms the sound again.
    /// </summary>
    void WarnOfTime()
    {
        var isShort = currentTime < WarningTime;
        if (isShort)
            timeBar.Color = Palette.Loss;
        if (isShort && !playedTimeWarningSound)
            PuzzleSounds.Play(ESoundID.Puzzle_13);
        playedTimeWarningSound = isShort;
    }

    void ShowTime()
    {
        timeCountLabel.Text = currentTime > 0 ? $"{currentTime:N2}" : "0";
        // The bar takes a share of the full clock: 15 seconds of 30 give 0.5.
        timeBarSlider.Value = currentTime / Settings.TIME_OUT;
    }

    /// <summary>A piece has arrived.</summary>
    public void UpdateTime()
    {
        // Time beyond the full clock is lost: at 29.95 of 30, a piece worth 0.1 brings only 0.05.
        currentTime = Math.Min(Settings.TIME_OUT, currentTime + Settings.UPDATE_PLUS_TIME);
        UpdateColor(Palette.Gain);
    }

    public void TimeBreaking(float seconds)
    {
        // May go below zero. ShowTime then writes "0", and the next running frame of OnFrame ends
        // the game.
        currentTime = Math.Min(Settings.TIME_OUT, currentTime - seconds);
        UpdateColor(Palette.Loss);
    }

    void UpdateColor(Color flash)
    {
        timeBar.Color = flash;
        CallLater(nameof(UpdateColorToWhite), 0.1);
    }

    /// <summary>Takes the flash off the bar.</summary>
    public void UpdateColorToWhite() => timeBar.Color = Palette.BrassLight;

    public void UpdateTouchCount(int count)
    {
        touchCountLabel.Text = $"{count}";
        // The launcher has no other texts.
        mostLinesLabel.Text = string.Format(Tables.GetAppStringTableText(TextKey.OfMostLines), Settings.touchCount);
        // The product is cut to a whole number: with a MAX_TOUCH_COUNT of 40 the warning colour
        // starts at 12 lines left.
        touchCountLabel.Color = count <= (int)(Settings.MAX_TOUCH_COUNT * 0.3f) ? Palette.LossLight : Palette.BrassLight;
    }

    /// <summary>
    /// Takes the guide off the board and starts its wait anew. Called when a line is collected,
    /// after a shuffle and when a pause ends.
    /// </summary>
    public void ResetGuide()
    {
        blockCtrl.IsEnableGuide = false;
        playCtrl.UpdateShowGuide(false);
        showGuideElapsedTime = 0;
    }

    public void OnBtnShuffle()
    {
        // Refused while a line is being collected, since that action goes on working with the
        // cells it has chosen.
        if (!blockCtrl.IsRunning || playCtrl.IsActionRunning || shuffleCoolTime > 0)
            return;
        shuffleCoolTime = Settings.SHUFFLE_COOL_TIME;
        blockCtrl.ShuffleBlock();
        ResetGuide();
        PuzzleSounds.Play(ESoundID.Puzzle_12);
    }

    public void OnBtnSelectCancel()
    {
        PuzzleSounds.Play(ESoundID.Puzzle_04);
        playCtrl.Clear();
    }

    /// <summary>
    /// Reached from the button, the back key and a lost focus. A finished game must keep GameOver,
    /// on which the wait for the result in PlayCtrl relies.
    /// </summary>
    public void OnBtnPause()
    {
        if (playCtrl.CurrentGameState == PlayCtrl.GAME_STATE.GameOver)
            return;
        playCtrl.CurrentGameState = PlayCtrl.GAME_STATE.Pause;
        pauseMenuCtrl.Open();
    }

    /// <summary>Rates a line by its blocks, and plays the rating's sound.</summary>
    public eBlockClearEffectType GetBlockClearEffectType(int count)
    {
        // The whole board is tested first, as it would otherwise pass for Excellent; it gets None,
        // because StartAllDestroyAction celebrates it instead of a banner. With limits of 10 and
        // 20, 9 blocks are Good, 10 to 19 Great and 20 or more Excellent. Asking is not free of
        // effects: each call plays a sound.
        var (rating, sound) =
            count >= blockCtrl.GetBlockAmount() ? (eBlockClearEffectType.None, ESoundID.Puzzle_07)
            : count < Settings.CLEAR_BLOCK_COUNT_GOOD ? (eBlockClearEffectType.Good, ESoundID.Puzzle_05)
            : count >= Settings.CLEAR_BLOCK_COUNT_GREAT ? (eBlockClearEffectType.Excellent, ESoundID.Puzzle_07)
            : (eBlockClearEffectType.Great, ESoundID.Puzzle_06);
        PuzzleSounds.Play(sound);
        return rating;
    }

    public void SetCollectBlockEffect(int count)
    {
        // Restarted rather than started, so that the next line's banner replaces one still playing
        // and isn't hidden early by its end.
        if (GetBlockClearEffectType(count) is not eBlockClearEffectType.None and var rating)
            RestartTask(nameof(PlayBlockClearEffect), rating);
    }

    IEnumerator PlayBlockClearEffect(eBlockClearEffectType rating)
    {
        ShowBanner(rating);
        var banner = blockClearObjAnim[(int)rating];
        banner.Replay();
        // Without a default clip the wait is 0 seconds, and the banner goes at once.
        yield return Wait.Seconds(banner.DefaultClip?.Length ?? 0);
        ShowBanner(eBlockClearEffectType.None);
    }

    void ShowBanner(eBlockClearEffectType rating)
    {
        // Sets each banner, not just the wanted one, so no more than one is ever on.
        foreach (var (index, banner) in blockClearObjAnim.Index())
            banner.Object.SetActive(index == (int)rating);
    }

    /// <summary>A line over the whole board fills the clock.</summary>
    public IEnumerator StartAllDestroyAction()
    {
        allDestoryRoot.SetActive(true);
        while (currentTime < Settings.TIME_OUT)
        {
            // Adds a second per frame, whatever the frame's length: from 12.5 to 30 takes 18
            // frames, the last one cut to the limit. PlayCtrl waits for this task before it
            // refills the board.
            currentTime = Math.Min(Settings.TIME_OUT, currentTime + 1);
            timeBar.Color = Palette.Gain;
            ShowTime();
            yield return null;
        }
        PuzzleSounds.Play(ESoundID.Puzzle_09);
        yield return Wait.Seconds(2);
        allDestoryRoot.SetActive(false);
        UpdateColorToWhite();
    }

    public void ShakeCamera() => StartTask(nameof(Shake));

    IEnumerator Shake()
    {
        for (var i = 0; i < 3; i++)
        {
            // Three random offsets, 0.07 seconds each, measured from zero and not from the last
            // one, so the camera can't drift away.
            shakeCamera.Transform.LocalPosition = new Vector3(Rng.Int(-10, 10), Rng.Int(-10, 10), 0);
            yield return Wait.Seconds(0.07);
        }
        ResetShakeCamera();
    }

    public void ResetShakeCamera() => shakeCamera.Transform.LocalPosition = Vector3.Zero;
}
