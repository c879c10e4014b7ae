/*
 * Sends the requests for summons, hero growth, orbs, emblems and crystals. Most methods only fill
 * a message for Ask, but equipping and unequipping first look the stone up in the player's data
 * through WireSlot, which turns the client's slot into the number the server expects. If the stone
 * isn't found, nothing is sent and failure runs at once. RequestSummonFromPiece can also end
 * without sending, and then returns null.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Requests about summons, growth, orbs and crystals.</summary>
public sealed partial class UGameProtocol
{
    /// <summary>
    /// failure receives a value here, unlike in most methods of this group, so the caller can tell
    /// reasons apart.
    /// </summary>
    public IKeepWaiting REQ_SummonReq(
        OnParamDelegate? success,
        OnParamDelegate? failure,
        int inSummonID,
        bool isReSummon,
        int inSelectSummonUnitNo
    ) =>
        Ask(
            new SummonReq
            {
                summonId = inSummonID,
                isReSummon = isReSummon,
                summonUnitId = inSelectSummonUnitNo,
            },
            success,
            failure
        );

    /// <summary>
    /// A piece ID of 0 sends nothing, calls neither callback and returns null, so a caller that
    /// waits on the result has to allow for null.
    /// </summary>
    public IKeepWaiting? RequestSummonFromPiece(OnParamDelegate? success, NonParamDelegate? failure, int inPieceID) =>
        inPieceID == 0 ? null : Ask(new SummonUnitPieceReq { itemId = inPieceID }, success, failure, indicator: false);

    public IKeepWaiting RequestSummonList(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new SummonListReq(), success, failure);

    public void RequestSelectSummonList(OnParamDelegate? success, NonParamDelegate? failure, int inSummonID) =>
        Ask(new ChoiceSummonListReq { summonId = inSummonID }, success, failure);

    public void RequestExchangeMileage(NonParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new UseSummonPointReq(), success, failure);

    public void REQ_ReinForceUnit(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        long nTargetUnitNo,
        List<long> listSourceUnitNo
    ) => Ask(new ReinForceUnitReq { nTargetUnitNo = nTargetUnitNo, listSourceUnitNo = listSourceUnitNo }, success, failure);

    /// <summary>
    /// Skills are numbered from 1 on the wire: false sends 1 and true sends 2. The material heroes
    /// are sent as given.
    /// </summary>
    public void Req_SkillLevelUpReq(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        long targetUnitNO,
        List<long> materialUnitNOs,
        bool inSelectSkill
    ) =>
        Ask(
            new SkillLevelUpReq
            {
                nTargetUnitNo = targetUnitNO,
                nSourceUnitNos = materialUnitNOs,
                nSkillNo = (byte)(inSelectSkill ? 2 : 1),
            },
            success,
            failure
        );

    public void REQ_UnitClassUpReq(
        NonParamDelegate? success,
        NonParamDelegate? failure,
        long targerUnitNo,
        List<long> listSourceUnitNo
    ) => Ask(new UnitClassUpReq { nTargetUnitNo = targerUnitNo, listSourceUnitNo = listSourceUnitNo }, success, failure);

    public void Req_UnitUltimateUp(NonParamDelegate? success, NonParamDelegate? failure, long inTargetUnitNo) =>
        Ask(new UnitUltimateUpReq { nTargetUnitNo = inTargetUnitNo }, success, failure);

    /// <summary>
    /// isInSeries is only handed on to Ask and not called here; without it the request stands
    /// alone.
    /// </summary>
    public void Req_EnchantOrbReq(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        long targetOrbNo,
        Func<bool>? isInSeries = null
    ) => Ask(new EnchantOrbReq { orbNo = targetOrbNo }, success, failure, isInSeries: isInSeries);

    /// <param name="inSlot">For emblems, counted from 0; an orb has its own place.</param>
    public void Req_EquipOrbReq(OnParamDelegate? success, NonParamDelegate? failure, long inUnitNo, long inOrbNo, int inSlot)
    {
        // inSlot counts for emblems alone: an emblem with inSlot 2 is sent as 7. For an orb it is
        // ignored, and an obSlotType of 0 is sent as 1. An unknown stone calls failure before
        // anything is sent.
        if (WireSlot(inOrbNo, _ => inSlot) is { } slot)
            Ask(
                new EquipOrbReq
                {
                    unitNo = inUnitNo,
                    orbNo = inOrbNo,
                    slotId = slot,
                },
                success,
                failure
            );
        else
            failure?.Invoke();
    }

    public void Req_UnequipOrbReq(OnParamDelegate? success, NonParamDelegate? failure, long inOrbNo)
    {
        // Takes the emblem's slot from the emblem itself, so the caller needn't know it: an
        // emblemEquipSlot of 1 is sent as 6. The lookup must therefore happen while the local data
        // still shows the stone as equipped.
        if (WireSlot(inOrbNo, emblem => (int)emblem.emblemEquipSlot) is { } slot)
            Ask(new UnequipOrbReq { orbNo = inOrbNo, slotId = slot }, success, failure);
        else
            failure?.Invoke();
    }

    /// <summary>Orbs sit in the slots 1 to 4, emblems from 5 on. A stone that the account doesn't hold has none.</summary>
    static byte? WireSlot(long stoneNo, Func<UNetworkOrbData, int> emblemSlot) =>
        Player.netPlayerData.FindOrbData(stoneNo) switch
        {
            { itemType: EEquipItemType.Emblem } emblem => (byte)(emblemSlot(emblem) + 5),
            { itemType: EEquipItemType.Orb } orb => (byte)(orb.obSlotType + 1),
            _ => null,
        };

    /// <summary>
    /// Clears the mark for one kind at a time: true sends 1 for orbs, false sends 2.
    /// </summary>
    public void RequestOrbNewMarkDisable(OnParamDelegate? success, NonParamDelegate? failure, bool isOrb) =>
        Ask(new CheckNewOrbReq { OrbType = (eOrb)(isOrb ? 1 : 2) }, success, failure);

    /// <summary>
    /// PriceItemId names the item to pay with. Whether the player holds it isn't checked here.
    /// </summary>
    public void Req_OrbOptionChange(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        long inOrbNo,
        int inCostItemID,
        eOrbOptionSlot inOptionSlot
    ) =>
        Ask(
            new ChangeOrbOptionReq
            {
                OrbNo = inOrbNo,
                PriceItemId = inCostItemID,
                OptionSlot = inOptionSlot,
            },
            success,
            failure
        );

    /// <summary>
    /// The numbers are copied into a new list, so the caller may clear its selection afterwards
    /// without changing the message.
    /// </summary>
    public void Req_ItemSellReq(
        NonParamDelegate? success,
        NonParamDelegate? failure,
        EServerSellItemType inItemType,
        List<long> inItemNoList
    ) => Ask(new ItemSellReq { ItemType = (byte)inItemType, listItemNo = [.. inItemNoList] }, success, failure);

    public void Req_CombineCrysTalReq(OnParamDelegate? success, NonParamDelegate? failure, int inCrystalType) =>
        Ask(new CombineCrystalReq { targetCrystalId = inCrystalType }, success, failure);

    /// <summary>
    /// Takes the same kind of ID as Req_CombineCrysTalReq, so only the choice of method decides
    /// between combining and dismantling.
    /// </summary>
    public void RequestDecompositionCrystal(OnParamDelegate? success, NonParamDelegate? failure, int inCrystalType) =>
        Ask(new DismantleCrystalReq { targetCrystalId = inCrystalType }, success, failure);
}
