using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>
/// Whatever acts in battles and in the lobby. The code that places one sends it "PreStart", which wires its components, and then
/// "PreStart_InitializeCSV", which fills it from the tables; every component of the object may take part by having such methods.
/// </summary>
public class AActor : Component
{
    /// <summary>Where it was placed.</summary>
    public Vector3 ActorSpawnPosition { get; private set; }
    public Quaternion ActorSpawnRotation { get; private set; }

    /// <summary>The room it takes among others, as a standing cylinder.</summary>
    public float NavRadius { get; private set; }
    public float NavHalfHeight { get; private set; }

    /// <summary>Where blows strike it, as a standing capsule.</summary>
    public float HitRadius { get; private set; }
    public float HitHalfHeight { get; private set; }

    public SkinnedRenderer? mySkinnedMeshRenderer { get; private set; }

    /// <summary>The parts without a skeleton.</summary>
    public MeshRenderer[] MyMeshRenderers { get; private set; } = [];

    /// <summary>What draws it: its skinned body, or without one all of its other parts.</summary>
    public Renderer[] BodyRenderers => field ??= mySkinnedMeshRenderer is { } body ? [body] : [.. MyMeshRenderers];

    public Vector3 ActorPosition
    {
        get => Transform.Position;
        set => Transform.Position = value;
    }
    public Vector3 ActorCenterPosition => ActorPosition + new Vector3(0, NavHalfHeight, 0);
    public Quaternion ActorRotation
    {
        get => Transform.Rotation;
        set => Transform.Rotation = value;
    }

    /// <summary>Where it looks; no direction leaves it as it is.</summary>
    public Vector3 ActorDirection
    {
        get => Transform.Forward;
        set
        {
            if (value != Vector3.Zero)
                Transform.Rotation = Angles.Look(value);
        }
    }

    public Vector3 ActorScale
    {
        get => Transform.LocalScale;
        set
        {
            Transform.LocalScale = value;
            OnChangeActorScale();
        }
    }

    /// <summary>How fast time passes for it.</summary>
    public virtual float InGameActorSpeed => 1;
    public float InGameActorDeltaTime => InGameActorSpeed * (float)Clock.Delta;

    public override void OnCreated()
    {
        ActorSpawnPosition = Transform.Position;
        ActorSpawnRotation = Transform.Rotation;
        mySkinnedMeshRenderer = Below<SkinnedRenderer>();
        MyMeshRenderers = [.. Object.AllBelow<MeshRenderer>()];
    }

    public virtual void PreStart()
    {
        OnChangeActorScale();
        Object.GetOrAdd<AudioSource>();
    }

    public virtual void PreStart_InitializeCSV() { }

    /// <summary>Units grow alike in all directions, so x stands for all.</summary>
    protected virtual void OnChangeActorScale()
    {
        var scale = Transform.LocalScale.X;
        if (Get<UGameUnitPackage>() is { } unit)
        {
            NavRadius = unit.navRadius * scale;
            NavHalfHeight = unit.navHeight * scale / 2;
        }
        if (Get<CapsuleCollider>() is { } body)
        {
            HitRadius = body.Radius * scale;
            HitHalfHeight = body.Height * scale / 2;
        }
    }

    /// <summary>Both phases, for actors that start themselves.</summary>
    protected void StartPhases()
    {
        Object.Send(nameof(PreStart));
        Object.Send(nameof(PreStart_InitializeCSV));
    }
}
