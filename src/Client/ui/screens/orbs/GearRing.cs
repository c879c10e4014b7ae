using Kestrin.Engine;

namespace Kestrin.Client.Orbs;

/// <summary>A hero's four orbs or four emblems, with marks on and between those of one set.</summary>
public sealed class GearRing : UIBaseCtrl
{
    /// <summary>The two slots that each line joins.</summary>
    static readonly (int First, int Second)[] linePairs = [(0, 2), (1, 3), (0, 1), (1, 2), (2, 3), (0, 3)];

    public OrbEquipSlotSpec[] slots;
    public SceneObject[] setCircles,
        centreLines;
    public SceneObject fullSetEffect;

    /// <summary>Explains the ring while it is empty.</summary>
    public ToolTipSender? emptyToolTip;

    public bool IsEmpty { get; private set; }

    /// <param name="worn">Item numbers by slot, of the account that is shown.</param>
    public void Show(long[] worn)
    {
        var items = Player.GetCurrentNetWorkTypeInOrbDatas();
        var sets = new int?[slots.Length];
        foreach (var (i, slot) in slots.Index())
        {
            var record = items.GetValueOrDefault(worn[i])?.orbAndEmblemServerInfo;
            slot.Init();
            slot.Object.SetActive(record != null);
            if (record == null)
                continue;
            slot.MakeSlot(record);
            slot.Get<ToolTipSender>()?.OrbServerInfo = record;
            sets[i] = slot.LocalData?.set_category;
        }
        foreach (var (i, circle) in setCircles.Index())
            circle.SetActive(sets[i] != null && sets.Count(set => set == sets[i]) > 1);
        foreach (var (line, (first, second)) in centreLines.Zip(linePairs))
            line.SetActive(sets[first] != null && sets[first] == sets[second]);
        fullSetEffect.SetActive(sets.All(set => set != null && set == sets[0]));
        IsEmpty = sets.All(set => set == null);
        emptyToolTip?.Object.SetActive(IsEmpty);
    }
}
