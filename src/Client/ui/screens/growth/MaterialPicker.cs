using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.Growth;

/// <summary>
/// The slots in which the player gathers heroes to be consumed: as material, by sale, by exchange. They are filled from the first
/// on; the hero list marks the chosen ones.
/// </summary>
public sealed class MaterialPicker : UIBaseCtrl
{
    public MaterialSlot[] slots;
    public Label countLabel;

    readonly List<long> chosen = [];
    UIScrollUnitManage? list;
    int battleType;

    static UNetworkPlayerData Account => Player.netPlayerData;

    /// <summary>Called after every change of the slots.</summary>
    public Action? Changed;

    /// <summary>Whether the screen takes this hero; a screen that refuses says why unless it is to be quiet.</summary>
    public Func<UNetworkUnitData, bool, bool>? Accepts;

    public List<long> Chosen => [.. chosen];
    public List<UNetworkUnitData> Heroes => [.. chosen.Select(Account.FindUnitData).OfType<UNetworkUnitData>()];
    public int Free => slots.Length - chosen.Count;
    public int Exp => slots.Sum(slot => slot.exp);

    /// <summary>Empties all slots.</summary>
    public void Begin(UIScrollUnitManage heroes, int targetBattleType)
    {
        list = heroes;
        battleType = targetBattleType;
        chosen.ForEach(unitNo => heroes.SetSelectMaterialUnitMark(unitNo, 0, false));
        chosen.Clear();
        Refresh();
    }

    /// <summary>Handles a click in the list: adds the hero, or removes it again.</summary>
    public void Toggle(long unitNo)
    {
        if (chosen.Contains(unitNo))
            Remove(unitNo);
        else if (Account.FindUnitData(unitNo) is { } hero && MayUse(hero, quiet: false))
            Add(unitNo);
    }

    public void Add(long unitNo)
    {
        UGameStatices.Play2DSound(ESoundID.UI_Enhance_01_UnitSlot);
        chosen.Add(unitNo);
        Refresh();
    }

    public void Remove(long unitNo)
    {
        if (!chosen.Remove(unitNo))
            return;
        list.Alive()?.SetSelectMaterialUnitMark(unitNo, 0, false);
        Refresh();
    }

    void Refresh()
    {
        for (var i = 0; i < slots.Length; i++)
            slots[i].MakeSlot(i < chosen.Count ? Account.FindUnitData(chosen[i]) : null, battleType);
        Write(countLabel, $"{chosen.Count}/{slots.Length}");
        foreach (var (place, unitNo) in chosen.Index())
            list.Alive()?.SetSelectMaterialUnitMark(unitNo, place + 1, true);
        Changed?.Invoke();
    }

    public bool MayUse(UNetworkUnitData hero, bool quiet)
    {
        if (hero.isLockUnit)
        {
            if (!quiet)
                AskToUnlock(hero);
            return false;
        }
        EStrID reason =
            Account.IsRegisteredTeam(hero.unitNo) ? EStrID.Cant_Use_Team_Unit_For_Material
            : Account.IsRegisteredExploreUnit(hero.unitNo) ? EStrID.Cant_Use_Expedition_Unit_For_Material
            : Free == 0 ? EStrID.CantMoreResistMaterialUnit
            : chosen.Contains(hero.unitNo) ? EStrID.Error_OverlapMaterialUnit
            : 0;
        if (reason != 0 && !quiet)
            UISystemDialog.ShowSlideMessage(reason);
        return reason == 0 && Accepts?.Invoke(hero, quiet) != false;
    }

    /// <summary>An unlocked hero is not chosen yet: the player taps it again.</summary>
    void AskToUnlock(UNetworkUnitData hero) =>
        UISystemDialog.ShowPopupDialog_Two(
            EStrID.Unlock_Unit_Title,
            EStrID.Unlock_Unit_Desc,
            EStrID.Unlock_Unit_Confirm,
            EStrID.Cancel,
            () =>
                UGameProtocol.instance.Req_UnitLockReq(
                    () => list.Alive()?.FindScrollItem(hero.unitNo)?.MarkUse(),
                    null,
                    hero.unitNo,
                    false
                )
        );
}
