/*
 * Holds what a single cell of the board shows and which marks and clips are on it. Make ties the
 * block to its type, cell and board, and has to run before anything that reaches for the board.
 * Reset runs Make again to turn the block into another type where it stands. The board owns the
 * blocks and changes their index when it shuffles; the corner tests here compare nothing but those
 * indexes.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Festival.Puzzle.Play;

/// <summary>
/// The numbers serve as indexes: into singlePlayIconNames, the player's chosen puzzle pieces and
/// the counts on the result screen. They are also compared with block_type in the table. A new
/// order here would mix up faces and rewards.
/// </summary>
public enum BlockType
{
    Normal_1,
    Normal_2,
    Normal_3,
    Normal_4,
    TimeBoom,
}

/// <summary>How well a line is rated; one over the whole board has a banner of its own.</summary>
public enum eBlockClearEffectType
{
    /// <summary>
    /// CollectAnimation has no case for it and plays the same clip as for Good.
    /// </summary>
    None = -1,
    Good,
    Great,
    Excellent,
}

/// <summary>A block of the board.</summary>
public class BlockBase : Component
{
    const string ITEM_SWAP_ANIMAION_NAME_1 = "UI_Animation_Puzzle_ItemClear1";
    const string ITEM_SWAP_ANIMAION_NAME_2 = "UI_Animation_Puzzle_ItemClear2";
    const string ITEM_SWAP_ANIMAION_NAME_3 = "UI_Animation_Puzzle_ItemClear3";
    const string ITEM_GUIDE_ANIATION_NAME = "UI_Animation_Puzzle_Guide";
    /// <summary>
    /// Seconds in which a side grows to its full length. It then stays for as long again.
    /// </summary>
    const float LineTime = 0.3f;

    /// <summary>By <see cref="Play.BlockType"/>.</summary>
    public static readonly string[] singlePlayIconNames =
    [
        "UI_Festival_Puzzle_Icon_Blue",
        "UI_Festival_Puzzle_Icon_Green",
        "UI_Festival_Puzzle_Icon_Red",
        "UI_Festival_Puzzle_Icon_Violet",
        "UI_Festival_Puzzle_Icon_Bomb",
    ];

    public SceneObject selectMark,
        completeMask,
        guideRoot;
    public Sprite completeLine,
        blockIconSprite;
    public ClipPlayer collectAnimation;

    /// <summary>
    /// Null while the face is shown.
    /// </summary>
    InterMission.ItemSlot? itemSlot;

    public BlockType BlockType { get; private set; }

    /// <summary>Nothing in the launcher's game.</summary>
    public UTable_PuzzleBlock? BlockTable { get; private set; }

    /// <summary>Column from the left, row from the top.</summary>
    public Vector2 index { get; set; }

    protected BlockCtrl blockCtrl { get; private set; } = null!;

    public virtual void Make(BlockType type, Vector2 cell, BlockCtrl board)
    {
        BlockType = type;
        BlockTable = board.RowOf(type);
        index = cell;
        blockCtrl = board;
        if (BlockTable != null)
            BlockTable.UpdateBlockIcon(blockIconSprite);
        else
            blockIconSprite.SpriteName = singlePlayIconNames[(int)type];
        SetItemShow(false);
        ShowCompleteMask(false);
        ShowGuide(false);
        SetSelectMark(false);
        // This also ends a line that is still being drawn, because the loop in CompleteLineAction
        // watches whether the object is active.
        completeLine.Object.SetActive(false);
    }

    /// <summary>Comes back as a new block in the same cell.</summary>
    public virtual void Reset(BlockType type)
    {
        // A bomb overrides this, since it can't become a normal block in place.
        Make(type, index, blockCtrl);
        Object.SetActive(true);
        CollectAnimation(false, eBlockClearEffectType.Good);
    }

    public void DestroyBlock() => Object.SetActive(false);

    /// <summary>Shows the reward in place of the face. It is made only then, because a game always shows the faces.</summary>
    public void SetItemShow(bool showsItem)
    {
        // The old slot goes first, so repeated calls never leave two slots on a block.
        World.Destroy(itemSlot?.Object);
        itemSlot = showsItem ? blockCtrl.AddItemSlot(this) : null;
        blockIconSprite.Object.SetActive(!showsItem);
    }

    public void ShowCompleteMask(bool shown) => completeMask.SetActive(shown);

    public void ShowGuide(bool shown) => guideRoot.SetActive(shown);

    public void SetSelectMark(bool shown) => selectMark.SetActive(shown);

    /// <summary>This block is a corner of the four: one other shares its column, and one its row.</summary>
    public bool IsCompleteLine(List<BlockBase> blocks) =>
        blocks.Count == 4
        && blocks.Count(other => other != this && other.index.X == index.X) == 1
        && blocks.Count(other => other != this && other.index.Y == index.Y) == 1;

    /// <summary>
    /// Looser than IsCompleteLine: the block counts itself if it is in the list, and the list
    /// needn't hold four. With cells (0,0), (2,0) and (0,3), the block at (0,0) finds two in column
    /// 0 and passes; alone it finds one and fails.
    /// </summary>
    public bool CompleteLineCheck(List<BlockBase> blocks) =>
        blocks.Count(other => other.index.X == index.X) == 2 || blocks.Count(other => other.index.Y == index.Y) == 2;

    public void CollectItem() => blockCtrl.StartCollectAction(this);

    public void CollectItemSwapAnimation(eBlockClearEffectType rating) => CollectAnimation(true, rating);

    public void CollectAnimation(bool forward, eBlockClearEffectType rating)
    {
        var name = rating switch
        {
            eBlockClearEffectType.Excellent => ITEM_SWAP_ANIMAION_NAME_3,
            eBlockClearEffectType.Great => ITEM_SWAP_ANIMAION_NAME_2,
            _ => ITEM_SWAP_ANIMAION_NAME_1,
        };
        collectAnimation.Stop();
        collectAnimation.Play(name);
        if (collectAnimation[name] is not { } state)
            return;
        // Speed and time are both set on each call, so a backward run leaves nothing over for the
        // next forward one. Backwards the clip has to begin at its end: one of 0.5 seconds starts
        // at 0.5 and runs down to 0.
        state.Speed = forward ? 1 : -1;
        state.Time = forward ? 0 : state.Length;
    }

    public void PlayGuideAnimation()
    {
        collectAnimation.Stop();
        collectAnimation.Play(ITEM_GUIDE_ANIATION_NAME);
        ShowGuide(true);
    }

    /// <summary>Draws a side of the rectangle, from this corner to the next.</summary>
    public void StartCompleteLineAction(BlockBase target) =>
        StartTask(CompleteLineAction(target.Transform.LocalPosition - Transform.LocalPosition));

    /// <summary>
    /// The angle comes from the way to the next corner, the width from its length. A way of (156,
    /// 0) gives 0 degrees and is 78 wide after 0.15 seconds; a way of (0, -234) points down at -90
    /// degrees. The full width is reached after 0.3 seconds, and the line goes at 0.6.
    /// </summary>
    IEnumerator CompleteLineAction(Vector3 way)
    {
        completeLine.Object.SetActive(true);
        completeLine.Transform.LocalAngles = new Vector3(0, 0, float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)));
        for (var time = 0f; completeLine.Object.ActiveSelf && time < LineTime * 2; time += (float)Clock.Delta)
        {
            completeLine.Width = Math.Max(2, (int)(way.Length() * Math.Min(1, time / LineTime)));
            yield return null;
        }
        completeLine.Object.SetActive(false);
    }
}
