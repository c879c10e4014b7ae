using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Festival.Puzzle.Play;

/// <summary>The rules: four blocks of one type at the corners of a rectangle make a line, which collects all within it.</summary>
public sealed class PlayCtrl : PuzzlePart
{
    public enum GAME_STATE
    {
        Ready,
        Running,
        GameOver,
        Result,
        AllDestroy,
        Pause,
    }

    const int SELECT_BLOCK_MAX_COUNT = 4;
    const float GAMEOVER_ESCAPE_TIME = 5;

    public UICamera touchCamera;

    readonly List<BlockBase> selectBlockList = [];
    GAME_STATE currentGameState;

    public bool IsActionRunning { get; private set; }

    /// <summary>The lines that are left.</summary>
    public int touchCount { get; private set; }

    public GAME_STATE CurrentGameState
    {
        get => currentGameState;
        set
        {
            currentGameState = value;
            if (value == GAME_STATE.Running)
                RestartTask(nameof(CheckTouch));
            else if (value == GAME_STATE.GameOver)
                RestartTask(nameof(CheckGameOver));
        }
    }

    bool IsRectangle =>
        selectBlockList.Count == SELECT_BLOCK_MAX_COUNT
        && selectBlockList.TrueForAll(block => block.IsCompleteLine(selectBlockList));

    bool IsGameOverInSuccessLine => currentGameState == GAME_STATE.GameOver && IsRectangle;

    /// <summary>The board has settled, so that the game can end. A line that is still held is about to be collected.</summary>
    bool IsGameOver => blockCtrl.collectActionRunCount < 1 && !IsActionRunning && !IsGameOverInSuccessLine;

    public void Init()
    {
        StopAllTasks();
        touchCount = Settings.touchCount;
        hudCtrl.UpdateTouchCount(touchCount);
        gameOverPopupCtrl.ResetCounters();
        currentGameState = GAME_STATE.Ready;
        IsActionRunning = false;
        selectBlockList.Clear();
    }

    public int GetScore() => hudCtrl.ItemSlotList.Sum(slot => slot.CollectCount);

    public void Clear()
    {
        UpdateSelectMark(false);
        selectBlockList.Clear();
    }

    /// <summary>A block leaves the board, as a bomb does when it goes off.</summary>
    public void Forget(BlockBase block) => selectBlockList.Remove(block);

    public void UpdateSelectMark(bool shown) => selectBlockList.ForEach(block => block.SetSelectMark(shown));

    /// <summary>These corners are a way on from what is selected already.</summary>
    public bool Continues(List<BlockBase> corners) => selectBlockList.TrueForAll(corners.Contains);

    public void UpdateShowGuide(bool shown) => blockCtrl.UpdateShowGuide(shown);

    IEnumerator CheckTouch()
    {
        while (true)
        {
            // A line that is still held when the time runs out counts.
            if (IsGameOverInSuccessLine && !IsActionRunning)
                StartTask(nameof(StartCompleteBlockAction));
            if (currentGameState == GAME_STATE.Running && Input.ButtonDown())
                OnPointerDown();
            if (currentGameState == GAME_STATE.Running && Input.ButtonUp())
                OnPointerUp();
            yield return null;
        }
    }

    void OnPointerDown()
    {
        if (
            !IsActionRunning
            && touchCount > 0
            && touchCamera.Pick(Input.Pointer, out var hit)
            && hit.Object.Get<BlockBase>() is { } block
        )
            UpdateSelectBlock(block);
    }

    void OnPointerUp()
    {
        // The last line may still be on its way: the result waits for its pieces.
        if (touchCount < 1)
        {
            CurrentGameState = GAME_STATE.GameOver;
            return;
        }
        // The corners stay selected while their line is collected; a quick player's next click must not pay for it again.
        if (IsActionRunning)
            return;
        if (IsSuccessLine())
            StartTask(nameof(StartCompleteBlockAction));
        else if (selectBlockList.Count == SELECT_BLOCK_MAX_COUNT)
            Clear();
    }

    void UpdateSelectBlock(BlockBase block)
    {
        if (!EnableCollectBlock(block))
        {
            PuzzleSounds.Play(ESoundID.Puzzle_04);
            Clear();
            return;
        }
        PuzzleSounds.Play(ESoundID.Puzzle_03);
        block.SetSelectMark(true);
        selectBlockList.Add(block);
    }

    bool EnableCollectBlock(BlockBase block)
    {
        if (selectBlockList.Count == SELECT_BLOCK_MAX_COUNT || selectBlockList.Contains(block))
            return false;
        Vector2[] cells = [block.index, .. selectBlockList.Select(chosen => chosen.index)];
        if (cells.Length == 3 && (cells.DistinctBy(cell => cell.X).Count() == 3 || cells.DistinctBy(cell => cell.Y).Count() == 3))
            return false;
        return selectBlockList.TrueForAll(chosen => chosen.BlockType == block.BlockType);
    }

    /// <summary>Uses up a line when the selection is one.</summary>
    bool IsSuccessLine()
    {
        if (touchCount < 1 || !IsRectangle)
            return false;
        hudCtrl.UpdateTouchCount(--touchCount);
        gameOverPopupCtrl.ClearCount++;
        return true;
    }

    IEnumerator StartCompleteBlockAction()
    {
        IsActionRunning = true;
        hudCtrl.ResetGuide();
        UpdateSelectMark(false);
        DrawSides();
        // The cells are kept, not the blocks: the selection can be let go meanwhile, and a bomb can go off.
        var cells = blockCtrl.GetCollectBlockList(selectBlockList).ConvertAll(block => block.index);
        var collected = cells.Select(blockCtrl.At);
        yield return CollectItem(collected, cells.Count);
        yield return DestroyBlock(collected, cells.Count);
        yield return CheckAllBlockDestroy(cells.Count);
        MakeNewBlock(collected);
        yield return null;
        Clear();
        IsActionRunning = false;
    }

    void DrawSides()
    {
        var centre = selectBlockList.Aggregate(Vector2.Zero, (sum, block) => sum + block.index) / selectBlockList.Count;
        var around = selectBlockList.OrderBy(block => MathF.Atan2(block.index.Y - centre.Y, block.index.X - centre.X)).ToList();
        foreach (var (place, corner) in around.Index())
            corner.StartCompleteLineAction(around[(place + 1) % around.Count]);
    }

    IEnumerator CollectItem(IEnumerable<BlockBase> collected, int count)
    {
        var rating = hudCtrl.GetBlockClearEffectType(count);
        foreach (var block in collected)
        {
            if (Settings.isTimeBoomLock && block is BlockTimeBoom bomb)
                bomb.LockBoomCount();
            block.ShowCompleteMask(true);
            block.CollectItemSwapAnimation(rating == eBlockClearEffectType.None ? eBlockClearEffectType.Excellent : rating);
        }
        yield return Wait.Seconds(0.5);
        foreach (var block in collected)
            block.CollectItem();
    }

    IEnumerator DestroyBlock(IEnumerable<BlockBase> collected, int count)
    {
        hudCtrl.SetCollectBlockEffect(count);
        foreach (var block in collected)
            block.DestroyBlock();
        gameOverPopupCtrl.boomDelete += collected.Count(block => block is BlockTimeBoom);
        yield return Wait.Seconds(0.2);
    }

    IEnumerator CheckAllBlockDestroy(int count)
    {
        if (count < blockCtrl.GetBlockAmount())
            yield break;
        yield return Wait.Until(() => currentGameState != GAME_STATE.Pause);
        if (currentGameState == GAME_STATE.GameOver)
            yield break;
        currentGameState = GAME_STATE.AllDestroy;
        yield return hudCtrl.StartAllDestroyAction();
        if (currentGameState == GAME_STATE.AllDestroy)
            CurrentGameState = GAME_STATE.Running;
    }

    void MakeNewBlock(IEnumerable<BlockBase> collected)
    {
        var bombs = GetChangeSpecialBlock();
        foreach (var (place, block) in BlockCtrl.InRandomOrder(collected).Index())
            if (place < bombs)
                blockCtrl.MakeSpecialBlock(block);
            else
                block.Reset(blockCtrl.GetRandomBlockType());
        gameOverPopupCtrl.boomCreate += bombs;
        if (bombs > 0)
            PuzzleSounds.Play(ESoundID.Puzzle_10);
    }

    /// <summary>How many bombs the refill brings.</summary>
    int GetChangeSpecialBlock()
    {
        var room = Settings.boomMaxCount - blockCtrl.ActiveSpecialBlockCount(BlockType.TimeBoom);
        var won = Settings.timeBoomAppearPlayTime.Count(opens =>
            hudCtrl.PlayTime >= opens && Rng.Float(0, 100) <= Settings.timeBoomAppearPercent
        );
        return Math.Clamp(won, 0, Math.Max(0, room));
    }

    /// <summary>The result opens even when the board doesn't settle, for only then is it sent.</summary>
    IEnumerator CheckGameOver()
    {
        KeepResult();
        for (var waited = 0.0; !IsGameOver && waited < GAMEOVER_ESCAPE_TIME; waited += Clock.Delta)
        {
            yield return null;
            KeepResult();
        }
        yield return Wait.Seconds(1);
        if (IsGameOver)
            blockCtrl.AddRigidbody();
        yield return Wait.Seconds(0.7);
        gameOverPopupCtrl.Open();
    }

    /// <summary>From the game's last moment on, with every piece that still arrives.</summary>
    void KeepResult()
    {
        if (!IsSinglePlay)
            gameOverPopupCtrl.KeepResult();
    }
}
