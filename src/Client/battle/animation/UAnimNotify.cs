using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>
/// Something that happens while an action is within a window of frames. All actors that play a set share its notifies: what
/// belongs to one actor is kept on the actor.
/// </summary>
public abstract class UAnimNotify : IComparable<UAnimNotify>
{
    /// <summary>The template, sound or material that it names, from its first use on.</summary>
    EngineObject? asset;
    bool isReported;

    public int StartFrame { get; private protected set; }
    public int EndFrame { get; private protected set; }

    /// <summary>Where it is sorted in when an action is edited; the smaller comes first.</summary>
    public int Priority { get; private protected set; }

    /// <summary>The window opens.</summary>
    public virtual void Notify(AAnimActor owner) { }

    /// <summary>Every frame while the window is open, the first included. Frames are those of the action, with fractions.</summary>
    public virtual void NotifyTick(AAnimActor owner, float prevFrame, float currentFrame) { }

    /// <summary>The window has closed, or the action has been left.</summary>
    public virtual void NotifyEnd(AAnimActor owner) { }

    /// <summary>The set is given up: lets go of what the notify has loaded.</summary>
    public virtual void Dispose() => asset = null;

    public int CompareTo(UAnimNotify? other) =>
        other == null ? 1 : (Priority, StartFrame).CompareTo((other.Priority, other.StartFrame));

    /// <summary>Takes up what is stored of the notify.</summary>
    public abstract void LoadNotifyValue(AnimSetNotifyData record);

    // --- what it names ---

    /// <summary>Nothing for no name, for "None", and for what doesn't exist.</summary>
    public static T? GetXMLAttributeResource<T>(string? name)
        where T : EngineObject
    {
        if (UGameStatices.IsNullString(name))
            return null;
        var path = UGameStatices.SubStringAssetsPath(name!);
        return typeof(T) == typeof(SceneObject) ? Templates.Find(path) as T : Resources.Load<T>(path);
    }

    /// <summary>For kinds that name one asset: it is looked up once.</summary>
    protected T? Asset<T>(string? name)
        where T : EngineObject
    {
        if (!asset.Lives())
            asset = GetXMLAttributeResource<T>(name);
        return asset as T;
    }

    /// <summary>A template without which a blow is lost: the log says once that it is missing.</summary>
    protected SceneObject? RequiredTemplate(string? name)
    {
        var template = Asset<SceneObject>(name);
        if (template == null && !isReported && !UGameStatices.IsNullString(name))
        {
            isReported = true;
            Log.Error($"{GetType().Name} names the template '{name}', which doesn't exist");
        }
        return template;
    }

    // --- for whom it acts; each answers nothing for an owner of another kind ---

    protected static APawn? LivingPawn(AAnimActor owner) => owner is APawn { IsDeath: false } pawn ? pawn : null;

    /// <summary>A monster above the normal grade.</summary>
    protected static AMonsterPawn? StrongMonster(AAnimActor? owner) =>
        owner is AMonsterPawn { MonsterGradeType: not UGameDefine.EMonsterGradeType.Normal } monster ? monster : null;

    /// <summary>The pawn whose blow it is, while that one lives and no shock breaks off its attack.</summary>
    protected static APawn? StrikerOf(AAnimActor owner) =>
        owner.InstigatorPawn is { IsDeath: false } pawn && (owner != pawn || !pawn.IsAttackShocked()) ? pawn : null;

    /// <summary>The hero who performs the running chain skill.</summary>
    protected static ARemotePawn? ChainSkillHero(AAnimActor owner) =>
        UGameplayInfo.instance is { isTagChainSkill: true, ActuatorChainSkillPawn: { } hero } && hero == owner ? hero : null;
}

/// <summary>
/// A kind of notify: a class named as <see cref="NotifyKinds"/> says, UNotify_Hit for <see cref="NotifyHit"/>. It is found by its
/// record.
/// </summary>
public abstract class UAnimNotify<T> : UAnimNotify
    where T : AnimSetNotifyData
{
    /// <summary>As it is stored.</summary>
    protected internal T Data { get; private set; } = null!;

    public override void LoadNotifyValue(AnimSetNotifyData record)
    {
        Data = (T)record;
        StartFrame = record.startFrame;
        EndFrame = record.endFrame;
        Priority = record.priority;
        OnLoaded();
    }

    protected virtual void OnLoaded() { }
}
