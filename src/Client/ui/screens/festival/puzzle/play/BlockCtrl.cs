/*
 * Owns the board and all that changes it. BlockList holds one block per cell, row after row, and a
 * block's place in the list, its index and its position have to change together, because At finds
 * blocks by place alone. MappingItem sets the caps and must run before MakeBlock draws the types.
 * Collected blocks send off pieces from PoolCtrl, and collectActionRunCount tells how many are
 * still flying. Bombs call back for their sound, their effects and the hit on the clock.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Festival.Puzzle.Play;

/// <summary>The board: its blocks row by row, new ones under their caps, the shuffle and the hint.</summary>
public sealed class BlockCtrl : PuzzlePart
{
    const int SinglePlayCap = 40;
    /// <summary>
    /// What a single spark takes off the clock.
    /// </summary>
    const float TIME_BREAKING_POINT = 1;

    public static readonly BlockType[] NormalTypes =
    [
        BlockType.Normal_1,
        BlockType.Normal_2,
        BlockType.Normal_3,
        BlockType.Normal_4,
    ];

    public SceneObject attachZone,
        effectZone,
        copyBlock,
        copyTimeBoomBlock,
        copyTimeDamage;
    public SceneObject timeBoomProjectileTarget,
        timeDamageAttached,
        booldScreen;
    public Vector2 blockDistance = new(78, 78);
    public int blockMaxX = PuzzleRules.Columns,
        blockMaxY = PuzzleRules.Rows;

    /// <summary>
    /// Filled by MappingItem for the normal types only. Asking for the cap of a type without an
    /// entry throws, so IsAppearMax must not be called with TimeBoom.
    /// </summary>
    readonly Dictionary<BlockType, int> blockAppearMaxCount = [];
    /// <summary>
    /// The order in which SetGuideBlock tries the types. It is drawn again as long as IsEnableGuide
    /// is false.
    /// </summary>
    BlockType[] guideBlockTypeList = NormalTypes;
    /// <summary>
    /// 1 for half a second after a bomb's sound, otherwise 0.
    /// </summary>
    int boomSoundPlayCount;

    public List<BlockBase> BlockList { get; } = [];

    /// <summary>Pieces in the air.</summary>
    public int collectActionRunCount { get; private set; }

    /// <summary>The hint keeps trying the types in the same order.</summary>
    public bool IsEnableGuide { get; set; }

    public bool IsRunning => playCtrl.CurrentGameState == PlayCtrl.GAME_STATE.Running;

    public int GetBlockAmount() => blockMaxX * blockMaxY;

    public int GetCountBlock(BlockType type) => BlockList.Count(block => block.BlockType == type);

    /// <summary>
    /// With 7 columns, cell (2,3) is place 3 * 7 + 2 = 23. The cell has to lie on the board: a
    /// column past the last would give a block of the next row.
    /// </summary>
    public BlockBase At(Vector2 cell) => BlockList[(int)cell.Y * blockMaxX + (int)cell.X];

    public int ActiveSpecialBlockCount(BlockType type) => GetCountBlock(type);

    /// <summary>The board holds a block of this type, or at least so many.</summary>
    public bool CurrentActiveSpecialBlock(BlockType type, int count = 0) => GetCountBlock(type) >= Math.Max(1, count);

    public static UTable_PuzzleBlock? GetSpecialBlock(BlockType type) =>
        Tables.GetPuzzleBlockTableList().Find(row => row.block_type == (int)type);

    /// <summary>Nothing in the launcher's game, which has no tables.</summary>
    public UTable_PuzzleBlock? RowOf(BlockType type) => IsSinglePlay ? null : GetSpecialBlock(type);

    /// <summary>
    /// The reverse of At. The whole-number division gives the row: with 7 columns, place 23 is
    /// column 2, row 3.
    /// </summary>
    Vector2 CellOf(int place) => new(place % blockMaxX, place / blockMaxX);

    /// <summary>
    /// Rows count downwards while y grows upwards, hence the minus. At a distance of 78, cell (2,3)
    /// lies at (156, -234).
    /// </summary>
    Vector3 PositionOf(Vector2 cell) => new(blockDistance.X * cell.X, -blockDistance.Y * cell.Y, 0);

    /// <summary>Gives each type its reward piece and its cap.</summary>
    public void MappingItem()
    {
        foreach (var type in NormalTypes)
        {
            // A type for which the player has no piece gets null here and a cap of 0 below, so it
            // counts as full even with no block on the board.
            var piece = IsSinglePlay ? null : Player.festivalChoicePuzzleList.ElementAtOrDefault((int)type);
            RowOf(type)?.puzzleServerData = piece;
            blockAppearMaxCount[type] = IsSinglePlay ? SinglePlayCap : piece?.PieceMax ?? 0;
        }
    }

    public void MakeBlock()
    {
        collectActionRunCount = 0;
        IsEnableGuide = false;
        BlockList.DestroyCells();
        // Each block joins the list before the next type is drawn, because the caps are checked
        // against BlockList. Rising places put each block where At looks for it.
        for (var place = 0; place < GetBlockAmount(); place++)
            BlockList.Add(NewBlock(GetRandomBlockType(), CellOf(place)));
    }

    /// <summary>
    /// The caller has to put the block into BlockList, at the place that belongs to the cell.
    /// </summary>
    BlockBase NewBlock(BlockType type, Vector2 cell)
    {
        var block = UGameStatices.AddWidgetChild<BlockBase>(
            attachZone,
            type == BlockType.TimeBoom ? copyTimeBoomBlock : copyBlock
        )!;
        block.Transform.LocalPosition = PositionOf(cell);
        block.Make(type, cell, this);
        return block;
    }

    /// <summary>
    /// Reaching the cap is enough: with a cap of 10, nine blocks leave the type free and ten don't.
    /// When all types are full, GetRandomBlockType compares the excess: 12 blocks over a cap of 10
    /// lose to 11 over 10, so the second type is taken.
    /// </summary>
    public bool IsAppearMax(BlockType type) => GetCountBlock(type) >= blockAppearMaxCount[type];

    /// <summary>A type below its cap; when there is none, the one that is least above it.</summary>
    public BlockType GetRandomBlockType() =>
        Array.FindAll(NormalTypes, type => !IsAppearMax(type)) is { Length: > 0 } free
            ? free[Rng.Int(0, free.Length)]
            : NormalTypes.MinBy(type => GetCountBlock(type) - blockAppearMaxCount[type]);

    public UTable_PuzzleBlock? GetRandomBlock() => RowOf(GetRandomBlockType());

    public void MakeNormalBlock(BlockBase old, BlockType type) => Replace(old, type);

    public void MakeSpecialBlock(BlockBase old) => Replace(old, BlockType.TimeBoom);

    /// <summary>
    /// Bombs and normal blocks come from different templates, so changing between them takes a new
    /// object. It inherits the old one's cell and place in the list, and appears with the collect
    /// clip run backwards.
    /// </summary>
    void Replace(BlockBase old, BlockType type)
    {
        // The old block must still be on the board; otherwise IndexOf gives -1 and the access
        // throws.
        var block = BlockList[BlockList.IndexOf(old)] = NewBlock(type, old.index);
        block.CollectAnimation(false, eBlockClearEffectType.Good);
        playCtrl.Forget(old);
        old.DestroyBlock();
        World.Destroy(old.Object);
    }

    /// <summary>All blocks of the rectangle around the selection, its edges included.</summary>
    public List<BlockBase> GetCollectBlockList(List<BlockBase> selection)
    {
        // Least and most are taken for column and row separately, so any two opposite corners will
        // do: (1,2) and (4,0) give (1,0) to (4,2), which is 12 cells. The selection must not be
        // empty, since Aggregate throws then.
        var least = selection.Select(block => block.index).Aggregate(Vector2.Min);
        var most = selection.Select(block => block.index).Aggregate(Vector2.Max);
        // A cell lies inside exactly when clamping leaves it as it is.
        return BlockList.FindAll(block => Vector2.Clamp(block.index, least, most) == block.index);
    }

    /// <summary>Puts what a block stands for onto it.</summary>
    public InterMission.ItemSlot AddItemSlot(BlockBase block)
    {
        var slot = UGameStatices.AddWidgetChild<InterMission.ItemSlot>(block.Object, poolCtrl.copyItemCollectAction)!;
        hudCtrl.MakeSlot(slot, block.BlockType);
        return slot;
    }

    public void StartCollectAction(BlockBase block)
    {
        // Without a slot to fly to, no piece starts and the count stays as it is.
        if (hudCtrl.GetItemSlotByBlockType(block.BlockType) is not { } target)
            return;
        var flying = poolCtrl.GetItemCollectActionObjByBlockType(block.BlockType);
        flying.Object.SetActive(true);
        flying.Transform.Position = block.Transform.Position;
        // Assigned rather than added, because the piece is used again and must report each flight
        // only once.
        flying.onFinish = OnCollectFinish;
        // Raised before the flight starts, so that OnCollectFinish lowers a count that already
        // includes this piece.
        collectActionRunCount++;
        flying.Action(target, Rng.Float(0.3f, 0.7f), hudCtrl);
    }

    void OnCollectFinish() => collectActionRunCount--;

    /// <summary>
    /// Each block gets one random key and the blocks are sorted by it. The result is a list of its
    /// own.
    /// </summary>
    public static List<BlockBase> InRandomOrder(IEnumerable<BlockBase> blocks) => [.. blocks.OrderBy(_ => Rng.Unit())];

    /// <summary>Not while a line is collected: its blocks have to stay where they are.</summary>
    public void ShuffleBlock()
    {
        if (playCtrl.IsActionRunning)
            return;
        // The random order is a separate list, so BlockList can be overwritten during the walk.
        // Place, index and position are set in the same step to keep At right.
        foreach (var (place, block) in InRandomOrder(BlockList).Index())
        {
            BlockList[place] = block;
            block.index = CellOf(place);
            block.Transform.LocalPosition = PositionOf(block.index);
            block.CollectAnimation(false, eBlockClearEffectType.Good);
        }
        playCtrl.Clear();
        // Goes to the server as MixCount. A shuffle turned away above isn't counted.
        gameOverPopupCtrl.shuffle++;
        // The upper corners are kept apart, so that shuffling alone doesn't offer the whole board.
        var first = BlockList[0].BlockType;
        // The last cell of the top row. If either corner is a bomb, both stay as they are. Outside
        // the launcher's game the right one becomes the first normal type that differs from the
        // left: Normal_2 beside a Normal_1, otherwise Normal_1.
        var second = BlockList[blockMaxX - 1];
        if (first != BlockType.TimeBoom && second.BlockType != BlockType.TimeBoom)
            second.Reset(IsSinglePlay ? NormalTypes[Rng.Int(0, NormalTypes.Length)] : NormalTypes.First(type => type != first));
    }

    /// <summary>The corners of all rectangles of a type, in the board's order.</summary>
    public IEnumerable<List<BlockBase>> Rectangles(BlockType type)
    {
        // A partner in the same row and one in the same column fix the fourth corner: (1,0) with
        // (4,0) and (1,2) needs (4,2). Each rectangle comes up four times, once from each corner.
        // The search runs only as far as the caller reads, and the corners are listed going round.
        var blocks = BlockList.FindAll(block => block.BlockType == type);
        return from first in blocks
            from beside in blocks
            where beside != first && beside.index.Y == first.index.Y
            from below in blocks
            where below != first && below.index.X == first.index.X
            let opposite = At(new Vector2(beside.index.X, below.index.Y))
            where opposite.BlockType == type
            select new List<BlockBase> { first, beside, opposite, below };
    }

    /// <summary>
    /// Prefers a rectangle that playCtrl accepts as continuing, then takes the first of any kind.
    /// If there is none, the marks and IsEnableGuide stay unchanged.
    /// </summary>
    public void SetGuideBlock()
    {
        if (!IsEnableGuide)
        {
            var start = Rng.Int(0, NormalTypes.Length);
            // Turns the list round to a random start: a start of 2 gives the types 3, 4, 1, 2.
            guideBlockTypeList = [.. NormalTypes[start..], .. NormalTypes[..start]];
        }
        var found = guideBlockTypeList.SelectMany(Rectangles);
        if ((found.FirstOrDefault(playCtrl.Continues) ?? found.FirstOrDefault()) is not { } corners)
            return;
        // The last hint may have marked other corners, so all marks go before the new ones come.
        UpdateShowGuide(false);
        corners.ForEach(block => block.PlayGuideAnimation());
        IsEnableGuide = true;
    }

    public void UpdateShowGuide(bool shown) => BlockList.ForEach(block => block.ShowGuide(shown));

    /// <summary>The blocks fall off the board, every second one a little faster.</summary>
    public void AddRigidbody()
    {
        foreach (var (place, block) in BlockList.Index())
        {
            var body = block.Object.GetOrAdd<Body>();
            body.FreezeRotation = true;
            if (place % 2 == 0)
                body.AddForce(new Vector3(0, -10, 0));
        }
        PuzzleSounds.Play(ESoundID.Puzzle_14);
    }

    /// <summary>
    /// The effect hangs under effectZone and not under the block, so it stays when the block is
    /// destroyed, as happens right after a bomb goes off.
    /// </summary>
    public SceneObject AddEffect(SceneObject template, BlockBase at)
    {
        var effect = UGameStatices.AddWidgetChild(effectZone, template);
        effect.Transform.Position = at.Transform.Position;
        return effect;
    }

    /// <summary>Bombs that go off within half a second share a sound.</summary>
    public void PlayBoomSound()
    {
        // With bombs at 0, 0.2 and 0.6 seconds, the first and the third are heard: the count is
        // back at 0 after half a second.
        if (boomSoundPlayCount > 0)
            return;
        PuzzleSounds.Play(ESoundID.Puzzle_11);
        boomSoundPlayCount++;
        BoomSoundPlayCountInit();
    }

    void BoomSoundPlayCountInit() => CallLater(nameof(InvokedBoomSound), 0.5);

    void CallShakeCamera() => hudCtrl.ShakeCamera();

    public void InvokedBoomSound() => boomSoundPlayCount--;

    /// <summary>
    /// Called once by each spark that arrives, so a bomb with three sparks costs three times
    /// TIME_BREAKING_POINT.
    /// </summary>
    public void HitClock()
    {
        PuzzleSounds.Play(ESoundID.Puzzle_22);
        hudCtrl.TimeBreaking(TIME_BREAKING_POINT);
        CallShakeCamera();
        AddTimeDamage();
        BooldTurnOn();
    }

    void AddTimeDamage() => World.Destroy(UGameStatices.AddWidgetChild(timeDamageAttached, copyTimeDamage), 0.8);

    void BooldTurnOn()
    {
        booldScreen.SetActive(true);
        CallLater(nameof(BooldTurnOff), 0.1);
    }

    public void BooldTurnOff() => booldScreen.SetActive(false);
}

/// <summary>The pieces that fly, made beforehand and used again.</summary>
public sealed class PoolCtrl : PuzzlePart
{
    /// <summary>
    /// Per type, and only the stock to begin with: when all copies are flying, another is added and
    /// stays in the pool.
    /// </summary>
    const int POOL_OBJ_MAX_COUNT = 40;

    public SceneObject copyItemCollectAction,
        attachePoint;

    readonly Dictionary<BlockType, List<InterMission.ItemSlot>> itemCollectActionPool = [];

    /// <summary>
    /// TryAdd fails for a type that has its list already, so calling this again makes no further
    /// copies.
    /// </summary>
    public void Init()
    {
        foreach (var type in BlockCtrl.NormalTypes)
            if (itemCollectActionPool.TryAdd(type, []))
                for (var i = 0; i < POOL_OBJ_MAX_COUNT; i++)
                    Add(type);
    }

    /// <summary>
    /// A copy is free when its object is inactive. The caller has to activate it, or the next call
    /// hands out the same one. Only types set up by Init have a list; another type throws.
    /// </summary>
    public InterMission.ItemSlot GetItemCollectActionObjByBlockType(BlockType type) =>
        itemCollectActionPool[type].Find(copy => !copy.Object.ActiveSelf) ?? Add(type);

    /// <summary>Nothing for an item that isn't among this game's rewards.</summary>
    public InterMission.ItemSlot? GetItemCollectActionObj(int itemId) =>
        hudCtrl.GetItemSlot(itemId) is { } slot
            ? GetItemCollectActionObjByBlockType((BlockType)Array.IndexOf(hudCtrl.itemSlot, slot))
            : null;

    InterMission.ItemSlot Add(BlockType type)
    {
        var copy = itemCollectActionPool[type].AddCell(attachePoint, copyItemCollectAction);
        hudCtrl.MakeSlot(copy, type);
        // Inactive marks the copy as free.
        copy.Object.SetActive(false);
        return copy;
    }
}
