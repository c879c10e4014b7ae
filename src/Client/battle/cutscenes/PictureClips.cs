using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>An effect at the actor, or on one of its bones.</summary>
public sealed class CutSceneParticleSystem : GameClip
{
    public SceneObject? effectPrefab;
    public string attachDummyBoneName = "";
    public bool bApplyBoneRotation,
        bAttachToBoneDirectly;
    public Vector3 offset,
        rotation,
        scale = Vector3.One;

    public SceneObject? effectObject { get; private set; }

    public override float BlendOut => 0.1f;
    public override bool IsValid => effectPrefab.Lives();
    public override string Label => $"Particles \n{effectPrefab?.Name ?? "NONE"}";

    public override void OnEnter()
    {
        if (effectObject.Lives() || Actor is not { } actor)
            return;
        var turn = Angles.Turn(rotation);
        if (bAttachToBoneDirectly)
        {
            effectObject = UGameStatices.SpawnAttachEffect(effectPrefab, actor, attachDummyBoneName, offset, turn, scale);
            return;
        }
        var own = actor.Transform;
        var anchor = (attachDummyBoneName == "" ? null : actor.FindBelow(attachDummyBoneName)?.Transform) ?? own;
        effectObject = UGameStatices.SpawnEffect(
            effectPrefab,
            anchor.Position + Vector3.Transform(offset, own.Rotation) * own.LocalScale,
            (bApplyBoneRotation ? anchor : own).Rotation * turn,
            scale * own.LocalScale
        );
    }

    protected override void Clear()
    {
        World.Destroy(effectObject);
        effectObject = null;
    }
}

/// <summary>An effect among the cut-scene's widgets.</summary>
public sealed class SampleParticleSystem2D : GameClip
{
    public SceneObject? effectPrefab;
    public Vector3 position;

    public SceneObject? particleObject { get; private set; }

    public override float BlendOut => 0.1f;
    public override bool IsValid => effectPrefab.Lives();
    public override string Label => $"Particles ({effectPrefab?.Name ?? "null"})";

    public override void OnEnter()
    {
        if (!particleObject.Lives() && effectPrefab.Lives() && Story.Page is { } page)
        {
            particleObject = UGameStatices.AddWidgetChild(page, effectPrefab);
            particleObject.Transform.LocalPosition = position;
        }
        particleObject.Alive()?.SetActive(false);
        particleObject.Alive()?.SetActive(true);
    }

    protected override void Clear()
    {
        World.Destroy(particleObject);
        particleObject = null;
    }
}

/// <summary>The actor plays a clip in its own time, so that it goes on moving while a chat box waits.</summary>
public sealed class GestureClip : GameClip
{
    const string Idle = "Idle";

    public string clip = Idle;

    public override string Label => clip;

    public override void OnEnter()
    {
        if (Actor?.Below<ClipPlayer>() is not { } player || player[clip] is not { } state)
            return;
        player.CrossFade(clip, 0.2f);
        if (state.Wrap != WrapMode.Loop)
            player.Queue(Idle);
    }
}

/// <summary>The actor is a place, which takes this time of day.</summary>
public sealed class TimeOfDayClip : GameClip
{
    public string time = "Day";

    public override void OnEnter() => Actor?.Get<Place>()?.Time = time;
}

/// <summary>The actor is a widget over the whole picture: it clears while the clip blends in, and returns while it blends out.</summary>
public sealed class CurtainClip : GameClip
{
    public override void OnUpdate(float time) => Actor?.Get<Widget>()?.Alpha = 1 - Weight(time);
}
