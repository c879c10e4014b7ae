using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Puts effects, shadows and units into the world.</summary>
public static partial class UGameStatices
{
    /// <summary>A loose effect: nobody removes it but itself.</summary>
    public static SceneObject? SpawnEffect(SceneObject? template, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        if (!template.Lives())
            return null;
        var effect = World.Copy(template, Effects.Root, position, rotation);
        effect.Transform.LocalScale = scale;
        return effect;
    }

    /// <summary>An effect that hangs on a bone, or on the parent itself when it has no such bone.</summary>
    public static SceneObject? SpawnAttachEffect(
        SceneObject? template,
        SceneObject? parent,
        string attachPoint,
        Vector3 position,
        Quaternion rotation,
        Vector3 scale
    )
    {
        if (!template.Lives() || !parent.Lives())
            return null;
        var effect = World.Copy(template, FindChildrenGameObject(parent, attachPoint)?.Object ?? parent);
        effect.Transform.LocalPosition = position;
        effect.Transform.LocalRotation = rotation;
        effect.Transform.LocalScale = scale;
        // The chain skill's camera sees the hero's layer only.
        if (UGameplayInfo.instance is { isChainSkillCamera: true })
            effect.SetLayerBelow(parent.Layer);
        return effect;
    }

    /// <summary>Nothing directly below the effect plays any more.</summary>
    public static bool IsShutdownEffect(SceneObject? effect) => effect.Lives() && !effect.Children.Any(Effects.IsPlaying);

    public static SceneObject? CreateFixShadow(SceneObject? parent, SceneObject? template, float height, Vector3 scale)
    {
        if (!parent.Lives() || !template.Lives())
            return null;
        var shadow = World.Copy(template, parent);
        shadow.Name = template.Name;
        shadow.Transform.LocalPosition = new Vector3(0, height, 0);
        shadow.Transform.LocalRotation = Quaternion.Identity;
        shadow.Transform.LocalScale = scale;
        shadow.SetLayerBelow(Layers.Named(CONST_LAYER_ACTOR));
        return shadow;
    }

    /// <summary>A bare model: what it is to do is built onto it.</summary>
    public static SceneObject? SpawnUnitPrefabToGameObject(int visual, Vector3 position, Quaternion rotation, string addName = "")
    {
        if (Templates.Find(Tables.GetUnitVisualTable(visual)?.unit_prefeb ?? "") is not { } template)
            return null;
        var unit = World.Copy(template, null, position, rotation);
        if (addName != "")
            unit.Name = template.Name + addName;
        return unit;
    }

    public static SceneObject? SpawnLevelMonsterPrefabToGameObject(
        int monster,
        Vector3 position,
        Quaternion rotation,
        string addName = ""
    ) =>
        Tables.GetMonsterTable(monster) is { } row ? SpawnUnitPrefabToGameObject(row.unit_id, position, rotation, addName) : null;
}
