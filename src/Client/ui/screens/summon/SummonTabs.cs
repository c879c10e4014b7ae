/*
 * Fills the three lists of the summon screen through one shared routine. MakeSlot in the base
 * class switches the view, clears the old cells and calls the derived class's Fill, which picks
 * and sorts its entries, makes a cell for each with AddCell and ties the cell's buttons to a
 * handler. The handlers pass the request on to mainCtrl. Hero and item offers come from mainCtrl's
 * server list, hero pieces from the player's own data, so mainCtrl has to be set before MakeSlot
 * runs.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Summon;

/// <summary>One of the screen's three lists. Its slots exist only while it is shown.</summary>
public abstract class SummonTabCtrl : UIBaseCtrl
{
    public MainCtrl mainCtrl;
    public Grid grid;
    public SceneObject preSlot;
    public SceneObject emptyNote;

    readonly List<Component> listInSlotList = [];

    protected abstract MainCtrl.LIST_TYPE ListType { get; }

    /// <summary>Makes the slots in the order in which they stand.</summary>
    protected abstract void Fill();

    public void MakeSlot(bool isRefresh = false)
    {
        // Unless it is a refresh, goes on only if the toggle now reporting is on; with no current
        // toggle, or one being switched off, the list stays as it is.
        if (!isRefresh && Toggle.Current?.Value != true)
            return;
        mainCtrl.SetViewSwap(ListType);
        // Has to come before Fill, which only adds cells: otherwise the old ones would stand
        // beside the new.
        listInSlotList.DestroyCells();
        Fill();
        // Inactive slots don't count, so the note also appears when cells were made but all are
        // hidden.
        emptyNote.SetActive(!listInSlotList.Exists(slot => slot.Object.ActiveSelf));
        grid.Reposition();
        grid.Above<ScrollView>()?.ResetPosition();
    }

    protected T AddCell<T>()
        where T : Component
    {
        var slot = UGameStatices.AddWidgetChild<T>(grid.Object, preSlot)!;
        listInSlotList.Add(slot);
        // Numbered from the count after adding, so the first cell is 0001; the zeros keep 0002
        // before 0010 when names are compared as text.
        slot.Object.Name = $"{listInSlotList.Count:0000}";
        return slot;
    }

    public override void OnDisabled() => listInSlotList.DestroyCells();
}

/// <summary>Heroes for tickets and friendship points.</summary>
public sealed class SummonSlotCtrl : SummonTabCtrl
{
    protected override MainCtrl.LIST_TYPE ListType => MainCtrl.LIST_TYPE.SummonList;

    /// <summary>
    /// An offer must pass all three tests: neither ruby summon, not a pack of Ten, and one of the
    /// three hero types.
    /// </summary>
    static bool IsListed(_SUMMON offer) =>
        (SummonSlotBase.SUMMON_DEFAULT_TYPE)offer.summonId
            is not (SummonSlotBase.SUMMON_DEFAULT_TYPE.Ruby or SummonSlotBase.SUMMON_DEFAULT_TYPE.RubyTen)
        && offer.tryCount != SummonSlotBase.Ten
        && (SummonSlotBase.SUMMON_TYPE)offer.summonType
            is SummonSlotBase.SUMMON_TYPE.Default
                or SummonSlotBase.SUMMON_TYPE.Special
                or SummonSlotBase.SUMMON_TYPE.Select;

    protected override void Fill()
    {
        // The first arm wins while no tutorial runs, whatever ID is still set.
        var taught = (TUTORIAL_ID)Player.currentTutorialID switch
        {
            _ when !Player.isTutorialRunning => 0,
            TUTORIAL_ID.SummonAndTeamSetting => SummonSlotBase.TUTORIAL_FLOW_SUMMON_AND_TEAMSETTING,
            TUTORIAL_ID.ConditionTutoFirstDie => SummonSlotBase.TUTORIAL_FIRST_DEAD,
            _ => 0,
        };
        var offers = mainCtrl.ServerSummonList.Where(IsListed);
        // False sorts before true, so the taught offer leads and the others follow by orderNo.
        // Without a tutorial only orderNo decides; in a tutorial that teaches no offer here, the
        // server's order stays.
        if (!Player.isTutorialRunning || taught != 0)
            offers = offers.OrderBy(offer => offer.summonId != taught).ThenBy(offer => offer.orderNo);
        foreach (var offer in offers)
        {
            var slot = AddCell<SummonListSlot>();
            slot.MakeSlot(offer, mainCtrl);
            slot.summonBtn.Clicked.Set(() => OnBtnListSlotSummon(slot));
            slot.summonBtnSingle.Clicked.Set(() => OnBtnListSlotSummon(slot));
            slot.summonBtn10.Clicked.Set(() => OnBtnListSlotSummon10(slot));
        }
    }

    public void OnBtnListSlotSummon(SummonSlotBase slot)
    {
        if (slot.isEnableSummon(false) && IsValidUnitInventoryCount())
            mainCtrl.RequestSummon(slot);
    }

    public void OnBtnListSlotSummon10(SummonSlotBase slot)
    {
        // Hands over 1 - Ten, the negated number of pulls after the first, where the single summon
        // uses the default.
        if (slot.isEnableSummon(true) && IsValidUnitInventoryCount(1 - SummonSlotBase.Ten))
            mainCtrl.RequestSummonTen(slot);
    }
}

/// <summary>Orbs, emblems and materials for their tickets.</summary>
public sealed class SummonItemCtrl : SummonTabCtrl
{
    protected override MainCtrl.LIST_TYPE ListType => MainCtrl.LIST_TYPE.Item;

    /// <summary>
    /// A range test, so it depends on the order of the enum: a type inserted between Orb and WakeUp
    /// becomes an item offer, too.
    /// </summary>
    public static bool IsItemOffer(_SUMMON offer) =>
        (SummonSlotBase.SUMMON_TYPE)offer.summonType
            is >= SummonSlotBase.SUMMON_TYPE.Orb
                and <= SummonSlotBase.SUMMON_TYPE.WakeUp;

    protected override void Fill()
    {
        foreach (var offer in mainCtrl.ServerSummonList.Where(IsItemOffer).OrderBy(offer => offer.orderNo))
        {
            var slot = AddCell<SummonListSlot>();
            slot.MakeSlot(offer, mainCtrl);
            slot.summonBtn.Clicked.Set(() => OnBtnItemSummon(slot));
            slot.summonBtnSingle.Clicked.Set(() => OnBtnItemSummon(slot));
        }
    }

    public void OnBtnItemSummon(SummonSlotBase slot) => mainCtrl.RequestSummon(slot);
}

/// <summary>Heroes for their pieces.</summary>
public sealed class SummonPieceCtrl : SummonTabCtrl
{
    public sealed record Held(_COLLECT_ITEM_INFO Piece, UTable_ItemCombine Recipe, UTable_Unit Hero);

    const int PiecesToHero = 2;

    protected override MainCtrl.LIST_TYPE ListType => MainCtrl.LIST_TYPE.Piece;

    /// <summary>
    /// Leaves out pieces without a recipe, with another combine type or with an unknown hero, but
    /// keeps those still short of require_qty. It runs lazily, reading the player's list only while
    /// the result is enumerated.
    /// </summary>
    public static IEnumerable<Held> HeldPieces()
    {
        foreach (var piece in Player.netPlayerData.collectItemInfoList)
            if (
                Tables.GetItemCombineTable(piece.Id) is { combine_type: PiecesToHero } recipe
                && Tables.GetUnitTable(recipe.combine_item_id) is { } hero
            )
                yield return new(piece, recipe, hero);
    }

    protected override void Fill()
    {
        // Heroes that can be made now come first, as false sorts before true: with 30 required, 30
        // held stands before 29, whatever the grades.
        var sorted = HeldPieces()
            .OrderBy(held => held.Piece.Qty < held.Recipe.require_qty)
            .ThenByDescending(held => held.Hero.grade)
            .ThenByDescending(held => held.Piece.Qty);
        foreach (var held in sorted)
        {
            var slot = AddCell<HeroPieceSummonSlot>();
            slot.Init(held.Hero, held.Piece, held.Recipe);
            slot.summonBtn.Clicked.Set(() => OnBtnSummon(slot));
        }
    }

    public void OnBtnSummon(HeroPieceSummonSlot slot)
    {
        if (slot.IsInvalidPiece())
            mainCtrl.RequestSummonPiece(slot.GetPieceItemID());
    }
}
