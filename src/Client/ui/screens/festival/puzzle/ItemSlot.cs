/*
 * Displays one reward piece or block and keeps the count of what has been collected of it. Make
 * chooses the look by kind and passes through Begin, which shows the matching root and resets the
 * shown count. In play a slot can also be a flying piece: Action moves it to a target slot, which
 * on arrival counts one more and shows the gathering effect, and then the clock is updated.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Festival.Puzzle.InterMission;

/// <summary>A reward piece with its count: on offer, as the goal of flying pieces, as one of these, or in the result.</summary>
public sealed class ItemSlot : UIBaseCtrl
{
    /// <summary>
    /// The values index typeRoot, so the order of the roots must follow them.
    /// </summary>
    public enum ITEM_TYPE
    {
        item,
        unitPiece,
        singlePlayBlock,
    }

    /// <summary>By <see cref="ITEM_TYPE"/>.</summary>
    public SceneObject[] typeRoot;
    public Sprite itemSprite;
    public TextureWidget pieceTexture;
    public Sprite? pieceGradeSprite,
        pieceBattleTypeSprite,
        blockTypeSprite;
    public Label? countLabel,
        valueUpCountLabel,
        nameLabel;
    public SceneObject itemTargetPoint;
    public SceneObject? gatheringEffect;

    /// <summary>
    /// Stays at 0 or 1: GatheringAction raises it when it shows the effect, and the delayed call
    /// lowers it again.
    /// </summary>
    int attachedGatheringEffectCount;

    public Action? onFinish { get; set; }
    public int CollectCount { get; private set; }
    /// <summary>
    /// The bonus share of what was collected, kept apart from CollectCount.
    /// </summary>
    public int CollectValueUpCount { get; private set; }
    public UTable_Item? ItemTable { get; private set; }
    public _PUZZLE_PIECE? PuzzleServerData { get; private set; }
    public Play.BlockType BlockType { get; private set; }

    /// <summary>
    /// A BaseRewardCount below 2 is no bonus and gives 0, so 1 gives 0 and 3 gives 3.
    /// </summary>
    int Multiplier => PuzzleServerData is { BaseRewardCount: >= 2 and var times } ? times : 0;

    public void Make(_PUZZLE_PIECE piece)
    {
        // The same item again leaves the slot as it is, its count included. An empty slot has no
        // table row, so it passes on.
        if (ItemTable?.id == piece.ItemId)
            return;
        ItemTable = Tables.GetItemTable(piece.ItemId);
        PuzzleServerData = piece;
        Write(nameLabel, ItemTable?.GetItemName() ?? "");
        if (ItemTable?.type == (int)eItemType.UNIT_PIECE)
            MakeUnitPiece(ItemTable);
        else
            MakeItem();
    }

    public void Make(Play.BlockType blockType)
    {
        BlockType = blockType;
        MakeBlockType();
    }

    void MakeBlockType()
    {
        blockTypeSprite?.SpriteName = Play.BlockBase.singlePlayIconNames[(int)BlockType];
        Begin(ITEM_TYPE.singlePlayBlock);
    }

    void MakeItem()
    {
        ItemTable?.SetItemIcon(itemSprite);
        Begin(ITEM_TYPE.item);
    }

    void MakeUnitPiece(UTable_Item item)
    {
        // Comes before the unit lookup, so a piece that leads to no unit still shows its root and
        // picture.
        Begin(ITEM_TYPE.unitPiece);
        pieceTexture.Picture = Tables.GetGameImgTable(item.icon_id)?.GetImgTexture();
        if (Tables.GetUnitTable(Tables.GetItemCombineTable(item.id)?.combine_item_id ?? 0) is not { } unit)
            return;
        unit.GetBattleTypeIcon(pieceBattleTypeSprite);
        // The width grows with the grade: grade 3 at a height of 20 makes 60.
        pieceGradeSprite?.Width = unit.grade * pieceGradeSprite.Height;
    }

    void UpdateTypeRoot(ITEM_TYPE type)
    {
        foreach (var (index, root) in typeRoot.Index())
            root.SetActive(index == (int)type);
    }

    void Begin(ITEM_TYPE type)
    {
        UpdateTypeRoot(type);
        SetResultCollectCount(0);
        UpdateValueUp();
    }

    public void UpdateCount(int more)
    {
        // A slot without a count label keeps no count at all, neither the plain one nor the bonus.
        if (countLabel == null)
            return;
        SetResultCollectCount(CollectCount + more);
        // Two more pieces at a multiplier of 3 add 6 here and 2 to CollectCount.
        CollectValueUpCount += more * Multiplier;
    }

    public void UpdateValueUp()
    {
        valueUpCountLabel?.Object.SetActive(Multiplier > 0);
        // Without a bonus this writes x0, but the label has just been hidden.
        Write(valueUpCountLabel, $"x{Multiplier:N0}");
    }

    public void SetResultCollectCount(int count)
    {
        CollectCount = count;
        Write(countLabel, $"{count:N0}");
    }

    /// <summary>Flies to the target, ever faster, where it counts and adds to the clock.</summary>
    public void Action(ItemSlot target, float moveTime, Play.HUDCtrl hud) => StartTask(Fly(target, moveTime, hud));

    IEnumerator Fly(ItemSlot target, float moveTime, Play.HUDCtrl hud)
    {
        // The start is fixed, while the target's position is read again on each frame, so the
        // flight follows a target that moves.
        var from = Transform.Position;
        // A moveTime of 0 skips the loop and the piece arrives at once, which also keeps the
        // division below from meeting a zero.
        for (var time = 0f; time < moveTime; time += (float)Clock.Delta)
        {
            Transform.Position = Vector3.Lerp(
                from,
                target.itemTargetPoint.Transform.Position,
                Tween.Ease(time / moveTime, TweenMethod.EaseIn)
            );
            yield return null;
        }
        // Counted outside GatheringAction, which may return early, so pieces that share an effect
        // still count one by one.
        target.UpdateCount(1);
        target.GatheringAction();
        hud.UpdateTime();
        onFinish?.Invoke();
        // The piece is hidden last, once the target, the clock and onFinish have had their turn.
        Object.SetActive(false);
    }

    /// <summary>Many pieces arrive at once; they share one effect and one sound.</summary>
    public void GatheringAction()
    {
        if (attachedGatheringEffectCount >= 1 || gatheringEffect == null)
            return;
        UGameStatices.AddWidgetChild(itemTargetPoint, gatheringEffect);
        attachedGatheringEffectCount++;
        // Until this call comes, further arrivals add neither effect nor sound.
        CallLater(nameof(DeleteAttachedEffectCount), 1.2);
        PuzzleSounds.Play(ESoundID.Puzzle_08);
    }

    public void DeleteAttachedEffectCount() => attachedGatheringEffectCount--;
}
