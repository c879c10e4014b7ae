using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>On a place: makes it the scenery of a battle, which the camera watches from the right side of the road.</summary>
public class ABattleScenery : Component
{
    SceneObject? nearSide;

    public override void OnCreated()
    {
        var scenery = Layers.Named("BG Object Meshs");
        foreach (var part in Object.AllBelow<Renderer>())
        {
            // Horizon and lamps, too, must vanish while a chain skill has the stage to itself.
            if (part.Object.Layer == Layers.Named("Default"))
                part.Object.Layer = scenery;
            if (part.Object.Layer == scenery && part.Get<Collider>() != null)
                part.Object.Add<ATransparentLevelObject>();
        }
        nearSide = Object.Child(PlaceFile.NearSide);
        nearSide?.SetActive(false);
    }

    /// <summary>The winners are seen along the road, where a bare side would show; the cut to them hides the change.</summary>
    public override void OnLate() =>
        nearSide?.SetActive(
            UInGamePlayerData.instance is { IsGameplayOver: true }
                && UGameplayInfo.instance?.localCamera?.Transform.Forward.Z > 0.85f
        );
}
