using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Fades the owner towards a transparency, and back before the window closes.</summary>
public sealed class UNotify_AlphaBlendActor : UAnimNotify<NotifyAlphaBlendActor>
{
    public override void NotifyTick(AAnimActor owner, float prevFrame, float currentFrame)
    {
        if (currentFrame > EndFrame)
            return;
        var passed = (currentFrame - StartFrame) / UAnimNotifySystem.ANIMATION_FPS;
        var left = (EndFrame - currentFrame) / UAnimNotifySystem.ANIMATION_FPS;
        var strength =
            Data.blendIn > 0 && passed < Data.blendIn ? passed / Data.blendIn
            : left < Data.blendOut ? left / Data.blendOut
            : 1;
        SetAlpha(owner, Vectors.Lerp(1, Data.changeAlpha, strength));
    }

    public override void NotifyEnd(AAnimActor owner) => SetAlpha(owner, 1);

    public static void SetAlpha(AAnimActor owner, float alpha)
    {
        if (owner.Get<UActorMaterialColor>() is { } colors)
            colors.SetForceAlpha(alpha);
        else
            foreach (var renderer in owner.BodyRenderers)
            foreach (var material in renderer.Materials)
                material.SetMainAlpha(alpha);
        if (owner is not APawn pawn)
            return;
        pawn.SetBottomShadowAlpha(alpha);
        pawn.SetBottomRingAlpha(alpha);
    }
}

/// <summary>The owner wears another material while the window is open.</summary>
public abstract class UNotify_ChangeMaterialBase<T> : UAnimNotify<T>
    where T : AnimSetNotifyData
{
    /// <summary>What each owner wore, by renderer: several may be in the window at once.</summary>
    readonly Dictionary<AAnimActor, Material?[]> backupMats = [];

    protected abstract Material? changeMaterial { get; }

    /// <summary>The colour that the owner had when the window opened; none when it has not changed its material.</summary>
    protected Color? BackupColorOf(AAnimActor owner) =>
        backupMats.TryGetValue(owner, out var worn) ? owner.Get<UActorMaterialColor>()?.MainColor ?? FirstColor(worn) : null;

    static Color? FirstColor(Material?[] worn) => worn.Length > 0 ? worn[0]?.Color : null;

    /// <summary>False without a material to wear.</summary>
    /// <param name="color">Without one, a pawn keeps its own and others take the material's.</param>
    protected bool Wear(AAnimActor owner, Color? color)
    {
        if (changeMaterial is not { } material)
            return false;
        // A window that opens again as its action starts over must not take the borrowed material for the owner's.
        TakeOff(owner);
        if (owner.Get<UActorMaterialColor>() is { } colors)
        {
            backupMats[owner] = [];
            colors.revColor = color ?? colors.MainColor;
            colors.revMaterial = material;
            colors.PushMaterialColor(EMatPriorityImpactType.ChangeMaterial);
            return true;
        }
        backupMats[owner] = Array.ConvertAll(owner.BodyRenderers, renderer => renderer.Material);
        foreach (var renderer in owner.BodyRenderers)
        {
            var own = material.Clone();
            if (color != null)
                own.SetMainColor(color.Value);
            PutOn(renderer, own);
        }
        return true;
    }

    public override void NotifyEnd(AAnimActor owner) => TakeOff(owner);

    void TakeOff(AAnimActor owner)
    {
        if (!backupMats.Remove(owner, out var worn))
            return;
        if (owner.Get<UActorMaterialColor>() is { } colors)
        {
            colors.PopMaterialColor(EMatPriorityImpactType.ChangeMaterial);
            colors.SetForceAlpha(1);
        }
        for (var i = 0; i < worn.Length; i++)
            if (worn[i] is { } material)
                PutOn(owner.BodyRenderers[i], material);
    }

    static void PutOn(Renderer renderer, Material material)
    {
        if (renderer.Materials.Length > 0)
            renderer.Materials[0] = material;
    }

    public override void Dispose()
    {
        base.Dispose();
        backupMats.Clear();
    }
}

public sealed class UNotify_ChangeMaterial : UNotify_ChangeMaterialBase<NotifyChangeMaterial>
{
    protected override Material? changeMaterial => Asset<Material>(Data.materialName);

    public override void Notify(AAnimActor owner)
    {
        if (Wear(owner, new Color(Data.r, Data.g, Data.b, Data.a)) && Data.a < 1)
            owner.Get<UActorMaterialColor>()?.SetForceAlpha(Data.a);
    }
}

/// <summary>The colour blends in over the window's first frames, and out over its last.</summary>
public sealed class UNotify_ChangeMaterial_Lerp : UNotify_ChangeMaterialBase<NotifyChangeMaterialLerp>
{
    protected override Material? changeMaterial => Asset<Material>(Data.materialName);

    public override void Notify(AAnimActor owner) => Wear(owner, color: null);

    public override void NotifyTick(AAnimActor owner, float prevFrame, float currentFrame)
    {
        if (BackupColorOf(owner) is not { } own)
            return;
        float strength;
        if (currentFrame >= EndFrame - Data.revertFrame)
            strength = Data.revertFrame > 0 ? (EndFrame - currentFrame) / Data.revertFrame : 0;
        else if (currentFrame < StartFrame + Data.changeFrame)
            strength = (currentFrame - StartFrame) / Data.changeFrame;
        else
            return;
        var color = Color.Lerp(own, new Color(Data.r, Data.g, Data.b, Data.a), Math.Clamp(strength, 0, 1));
        if (owner.Get<UActorMaterialColor>() is { } colors)
        {
            colors.revColor = color;
            colors.ReflashColorByNotify();
        }
        else
            foreach (var renderer in owner.BodyRenderers)
                renderer.Material?.SetMainColor(color);
    }
}
