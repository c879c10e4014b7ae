using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The buffs on a party or a boss, the bad ones first. Each buff adds, updates and releases its own icon.</summary>
public sealed class UIBuffSortIcons : Component
{
    const int maxCount = 20;

    public Table uiTable;
    public SceneObject? buffIconPrefab;

    /// <summary>For a buff that is removed before its time. They remove themselves.</summary>
    public SceneObject? sourceGoodBuffFX,
        sourceBadBuffFX;

    readonly List<UISkillBuffIcon> useIcons = [];
    readonly Queue<UISkillBuffIcon> unUseIcons = [];

    public IReadOnlyList<UISkillBuffIcon> Icons => useIcons;

    public void PostAwake()
    {
        buffIconPrefab?.SetActive(false);
        sourceGoodBuffFX?.SetActive(false);
        sourceBadBuffFX?.SetActive(false);
    }

    public UISkillBuffIcon? AddBuffIcon(int inBuffVisualID, float inBuffTime)
    {
        if (buffIconPrefab == null || Tables.GetBuffVisualTable(inBuffVisualID) is not { id: not 0, buff_icon_id: not 0 })
            return null;
        if (!unUseIcons.TryDequeue(out var icon))
            icon = UGameStatices.AddWidgetChild(uiTable.Object, buffIconPrefab).Get<UISkillBuffIcon>();
        if (icon == null)
            return null;
        icon.SetBuffIcon(inBuffVisualID, inBuffTime);
        var firstGood = useIcons.FindIndex(other => other.IsGoodBuff);
        useIcons.Insert(icon.IsGoodBuff || firstGood < 0 ? useIcons.Count : firstGood, icon);

        // The table goes by names.
        for (var i = 0; i < useIcons.Count; i++)
        {
            if (i < maxCount)
                useIcons[i].Name = $"{i + 1:000}";
            useIcons[i].Object.SetActive(i < maxCount);
        }
        uiTable.RepositionPending = true;
        return icon;
    }

    /// <summary>An icon that isn't in this row, such as one of the zone before, is ignored.</summary>
    public void ReleaseEntry(UISkillBuffIcon inEntry, bool isForce)
    {
        if (!useIcons.Remove(inEntry))
            return;
        if (isForce && (inEntry.IsGoodBuff ? sourceGoodBuffFX : sourceBadBuffFX) is { } source)
        {
            var effect = UGameStatices.AddWidgetChild(Object, source);
            effect.Name = $"{source.Name} - {inEntry.Name}";
            effect.Transform.Position = inEntry.sprite_GoodBuffImg.Transform.Position;
            effect.SetActive(true);
        }
        inEntry.Object.SetActive(false);
        unUseIcons.Enqueue(inEntry);
        uiTable.RepositionPending = true;
    }

    public override void OnDestroyed()
    {
        useIcons.Clear();
        unUseIcons.Clear();
    }
}
