using Kestrin.Client.Battle;
using Kestrin.Engine;

namespace Kestrin.Client.Summon;

/// <summary>The horn's figure with its stage. Camera and light follow clips that bear the names of the figure's actions.</summary>
public sealed class SummonHorn : Component
{
    const int Lights = 10;

    static readonly string[] effectBones =
    [
        "Dice_Circle",
        "Dice_Bottom_Dum",
        .. Enumerable.Range(1, Lights).Select(number => $"Dice_Dummy_{number:000}"),
    ];

    public ADiceActor actor;
    public ClipPlayer staging;
    public SceneObject stage,
        boneEffect;
    public Color light = Color.White;

    /// <summary>The horn stands ready, and waits for <see cref="Play"/>.</summary>
    public void Init()
    {
        actor.PreStart();
        actor.PreStart_InitializeCSV();
        actor.PauseAnim();
        foreach (var bone in effectBones.Select(actor.GetBoneTransform).OfType<Transform>())
            UGameStatices.ZeroTransform(World.Copy(boneEffect, bone.Object).Transform);
        stage.SetLayerBelow(Layers.Named("Actor Preview"));
    }

    public void Play(string action)
    {
        actor.PlayAnim(action, 0);
        actor.ResumePauseAnim();
        staging.Replay(action);
    }

    public void RemoveAllEffectAttachedBone()
    {
        foreach (var bone in effectBones)
            RemoveAllChildObject(bone);
    }

    /// <summary>Takes the effects off a bone. Other bones that hang on it stay.</summary>
    public void RemoveAllChildObject(string name)
    {
        if (actor.GetBoneTransform(name) is not { } bone)
            return;
        foreach (var child in bone.Object.Children.Where(child => child.Name.StartsWith(boneEffect.Name)).ToList())
            World.Destroy(child);
    }
}
