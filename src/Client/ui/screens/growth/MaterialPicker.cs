using Kestrin.Client.Units;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.Growth;

/// <summary>
/// The slots in which the player gathers heroes to be consumed: as material, by sale, by exchange. They are filled from the first
/// on; the hero list marks the chosen ones. Heroes are held by number, so sorting or redrawing the list changes no choice.
/// </summary>
public sealed class MaterialPicker : UIBaseCtrl
{
    public MaterialSlot[] slots;
    public Label? countLabel;

    /// <summary>What a refused hero is answered with.</summary>
    public int inTeamText = (int)EStrID.Cant_Use_Team_Unit_For_Material,
        awayText = (int)EStrID.Cant_Use_Expedition_Unit_For_Material,
        fullText = (int)EStrID.CantMoreResistMaterialUnit;

    /// <summary>Without a text the player is offered to unlock the hero.</summary>
    public int lockedText;

    /// <summary>Full slots are the first reason that is given, not the last.</summary>
    public bool isFullFirst;

    readonly List<long> chosen = [];

    /// <summary>The locked hero that the player was asked to unlock, and the one of the target's kind; 0 for none.</summary>
    long selectUnitNo,
        askUnitNO;
    Func<long, ScrollHero?> listed = _ => null;
    int? needed;

    static UNetworkPlayerData Account => Player.netPlayerData;

    /// <summary>Called after every change of the slots.</summary>
    public Action? Changed;

    /// <summary>Whether the screen takes this hero; a screen that refuses says why unless it is to be quiet.</summary>
    public Func<UNetworkUnitData, bool, bool>? Accepts;

    public List<long> Chosen => [.. chosen];
    public List<UNetworkUnitData> Heroes => [.. chosen.Select(Account.FindUnitData).OfType<UNetworkUnitData>()];
    public int Capacity => Math.Min(needed ?? slots.Length, slots.Length);
    public int Free => Capacity - chosen.Count;

    /// <summary>Empties all slots.</summary>
    /// <param name="count">How many of the slots are in use; the others are hidden.</param>
    public void Begin(UIScrollUnitManage list, int? count = null) => Begin(list.FindScrollItem, count);

    /// <param name="find">Finds a hero in the screen's own list.</param>
    public void Begin(Func<long, ScrollHero?> find, int? count = null)
    {
        listed = find;
        needed = count;
        Replace([]);
    }

    /// <summary>Keeps the choice for a list that was made anew, except for heroes that are gone or in use by now.</summary>
    public void Resume(UIScrollUnitManage list)
    {
        listed = list.FindScrollItem;
        Replace(chosen);
    }

    /// <summary>Chooses these heroes in place of the present ones, as far as they are free and there is room.</summary>
    public void Replace(IEnumerable<long> unitNos)
    {
        List<long> taken = [.. unitNos.Distinct().Where(IsFree).Take(Capacity)];
        chosen.ForEach(Unmark);
        chosen.Clear();
        chosen.AddRange(taken);
        Refresh();
    }

    /// <summary>The hero is there, not locked, in no team and on no expedition.</summary>
    public static bool IsFree(long unitNo) =>
        Account.FindUnitData(unitNo) is { isLockUnit: false }
        && !Account.IsRegisteredTeam(unitNo)
        && !Account.IsRegisteredExploreUnit(unitNo);

    /// <summary>
    /// How much the player would miss this hero: 0 for one of whom a better one stays, 1 for one who could train a skill of the
    /// target, 2 for the only or best hero of a kind.
    /// </summary>
    public static Func<UNetworkUnitData, int> Loss(UNetworkUnitData target)
    {
        var best = Account
            .unitDatas.Values.GroupBy(KindOf)
            .Select(kind => kind.MaxBy(hero => (hero.unitGrade, hero.unitLevel, -hero.unitNo))!.unitNo)
            .ToHashSet();
        return hero =>
            KindOf(hero) == KindOf(target) ? 1
            : best.Contains(hero.unitNo) ? 2
            : 0;
    }

    static int? KindOf(UNetworkUnitData hero) => Tables.GetUnitTable(hero.unitTableID)?.unit_category_ID;

    /// <summary>Handles a click in the list: adds the hero, or removes it again.</summary>
    public void Toggle(long unitNo)
    {
        if (chosen.Contains(unitNo))
            UnRegistUnit(unitNo);
        else if (Account.FindUnitData(unitNo) is { } hero && MayUse(hero, quiet: false))
            ResistMaterialUnit(unitNo);
    }

    public void ResistMaterialUnit(long unitNo)
    {
        if (Free == 0 || chosen.Contains(unitNo) || !IsFree(unitNo))
            return;
        UGameStatices.Play2DSound(ESoundID.UI_Enhance_01_UnitSlot);
        chosen.Add(unitNo);
        Refresh();
        slots[chosen.Count - 1].RegAnimationPlay();
    }

    public void UnRegistUnit(long unitNo)
    {
        if (!chosen.Remove(unitNo))
            return;
        Unmark(unitNo);
        Refresh();
    }

    /// <summary>Adds those of the candidates that may be used, in their order, and tells the player when there was none.</summary>
    public void AutoSelect(IEnumerable<UNetworkUnitData> candidates)
    {
        var freeBefore = Free;
        if (freeBefore == 0)
            return;
        foreach (var hero in candidates)
            if (Free > 0 && MayUse(hero, quiet: true))
                ResistMaterialUnit(hero.unitNo);
        if (Free == freeBefore)
            UISystemDialog.ShowPopupDialog_One(EStrID.Str_Notification, EStrID.NotFoundSelectableResourceUnit, EStrID.Confirm);
    }

    void Unmark(long unitNo) => listed(unitNo)?.SetMaterialCountMark(false, 0);

    void Refresh()
    {
        foreach (var (i, slot) in slots.Index())
        {
            slot.Object.SetActive(i < Capacity);
            if (i < chosen.Count)
                slot.MakeSlot(Account.FindUnitData(chosen[i]));
            else
                slot.MakeEmptySlot(i + 1);
        }
        Write(countLabel, $"{chosen.Count}/{Capacity}");
        foreach (var (place, unitNo) in chosen.Index())
            listed(unitNo)?.SetMaterialCountMark(true, place + 1);
        Changed?.Invoke();
    }

    public bool MayUse(UNetworkUnitData hero, bool quiet)
    {
        int? reason =
            isFullFirst && Free == 0 ? fullText
            : ReasonToKeep(hero) is { } kept ? kept
            : Free == 0 ? fullText
            : chosen.Contains(hero.unitNo) ? (int)EStrID.Error_OverlapMaterialUnit
            : null;
        return Passes(hero, reason, quiet) && Accepts?.Invoke(hero, quiet) != false;
    }

    /// <summary>Whether nothing about the hero itself speaks against consuming it. Room and the screen's own reasons don't count.</summary>
    public bool IsAvailable(UNetworkUnitData hero, bool quiet) => Passes(hero, ReasonToKeep(hero), quiet);

    int? ReasonToKeep(UNetworkUnitData hero) =>
        hero.isLockUnit ? lockedText
        : Account.IsRegisteredTeam(hero.unitNo) ? inTeamText
        : Account.IsRegisteredExploreUnit(hero.unitNo) ? awayText
        : null;

    bool Passes(UNetworkUnitData hero, int? reason, bool quiet)
    {
        if (reason == null)
            return true;
        if (quiet)
            return false;
        if (reason == 0)
            AskToUnlock(hero.unitNo);
        else
            UISystemDialog.ShowSlideMessage((EStrID)reason);
        return false;
    }

    /// <summary>A hero of the target's kind could raise a skill instead, so it is added only when the player confirms.</summary>
    public bool isSkillUpMaterialUnit(UNetworkUnitData hero, UNetworkUnitData target)
    {
        if (KindOf(hero) != KindOf(target))
            return false;
        askUnitNO = hero.unitNo;
        Warn(EStrID.SkillUpMaterialUnit, ResistIsAbleUnit);
        return true;
    }

    /// <summary>Adds the hero that the player was warned of.</summary>
    public void ResistIsAbleUnit()
    {
        ResistMaterialUnit(askUnitNO);
        askUnitNO = 0;
    }

    public static void Warn(EStrID text, Action confirmed) =>
        UISystemDialog.ShowPopupDialog_Two(EStrID.Warring, text, EStrID.Resist, EStrID.Cancel, confirmed);

    /// <summary>An unlocked hero is not chosen yet: the player taps it again.</summary>
    void AskToUnlock(long unitNo)
    {
        selectUnitNo = unitNo;
        UISystemDialog.ShowPopupDialog_Two(
            EStrID.Unlock_Unit_Title,
            EStrID.Unlock_Unit_Desc,
            EStrID.Unlock_Unit_Confirm,
            EStrID.Cancel,
            RequestUnitLock
        );
    }

    public void RequestUnitLock()
    {
        if (selectUnitNo != 0)
            UGameProtocol.instance.Req_UnitLockReq(ResponseUnitLockSuccess, ResponseUnitLockFail, selectUnitNo, false);
    }

    public void ResponseUnitLockSuccess()
    {
        listed(selectUnitNo)?.MarkUse();
        selectUnitNo = 0;
    }

    public void ResponseUnitLockFail() => selectUnitNo = 0;
}
