using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>
/// Keeps effects that have ended for their next use. It takes those whose root is a curve animation, which says when they end;
/// those that copy parts of themselves can't be played anew.
/// </summary>
public sealed class AEffectGameObjectPool : BattleSingle<AEffectGameObjectPool>
{
    public const string ObjectName = "_Instance_FXPool";

    /// <summary>So many of one template are kept.</summary>
    public const int MaxEntryCount = 8;

    readonly Dictionary<SceneObject, FEffectEntry> fxEntryPool = [];

    sealed class FEffectEntry : Stack<CurveAnimation>;

    [Obsolete(Uncalled.SoFar)]
    public SceneObject? GetNcEffectGameObject(SceneObject? template)
    {
        if (!template.Lives())
            return null;
        if (template.Get<CurveAnimation>() == null || template.Below<Duplicator>(inactive: true) != null)
            return World.Copy(template);
        if (!fxEntryPool.TryGetValue(template, out var entry))
            fxEntryPool.Add(template, entry = []);
        return entry.TryPop(out var stored) && stored.Lives() ? Replay(stored) : Create(template);
    }

    SceneObject Create(SceneObject template)
    {
        var effect = World.Copy(template);
        foreach (var part in effect.AllBelow<CurveAnimation>(inactive: true))
        {
            var isRoot = part.Object == effect;
            if (!isRoot && !part.AutoDestruct)
                continue;
            part.AutoDestruct = false;
            part.EndReceiver = Object;
            part.EndMethod = isRoot ? nameof(OnEndAnimation) : nameof(OnChildHideEndAnimation);
            part.Template = isRoot ? template : null;
        }
        return effect;
    }

    static SceneObject Replay(CurveAnimation stored)
    {
        var effect = stored.Object;
        effect.SetParent(null);
        World.Active?.Take(effect);
        foreach (var part in effect.AllBelow<CurveAnimation>(inactive: true))
            if (part.EndMethod == nameof(OnChildHideEndAnimation))
                part.Object.SetActive(true);
        effect.SetActive(true);
        UGameStatices.ZeroTransform(effect.Transform);
        stored.Replay();
        return effect;
    }

    public void OnEndAnimation(CurveAnimation inFXBehaviour)
    {
        // An effect with several animations on its root reports once for each.
        if (inFXBehaviour.Template == null || !inFXBehaviour.Object.ActiveSelf)
            return;
        inFXBehaviour.AutoDestruct = false;
        inFXBehaviour.Object.SetParent(Object);
        if (fxEntryPool.TryGetValue(inFXBehaviour.Template, out var entry) && entry.Count < MaxEntryCount)
        {
            entry.Push(inFXBehaviour);
            inFXBehaviour.Object.SetActive(false);
        }
        else
            World.Destroy(inFXBehaviour.Object);
    }

    public void OnChildHideEndAnimation(CurveAnimation inFXBehaviour) => inFXBehaviour.Object.SetActive(false);

    /// <summary>Before the assets of the stored effects are given back.</summary>
    public void ClearPool()
    {
        foreach (var entry in fxEntryPool.Values)
        foreach (var stored in entry)
            World.Destroy(stored.Alive()?.Object);
        fxEntryPool.Clear();
    }

    public override void OnDestroyed()
    {
        ClearPool();
        base.OnDestroyed();
    }
}
