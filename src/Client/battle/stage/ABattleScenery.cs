using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>On a place: makes it the scenery of a battle, which the camera watches from the right side of the road.</summary>
public class ABattleScenery : Component
{
    public override void OnCreated()
    {
        Object.Child(PlaceFile.NearSide)?.SetActive(false);
        var scenery = Layers.Named("BG Object Meshs");
        foreach (var part in Object.AllBelow<Renderer>())
        {
            // Horizon and lamps, too, must vanish while a chain skill has the stage to itself.
            if (part.Object.Layer == Layers.Named("Default"))
                part.Object.Layer = scenery;
            if (part.Object.Layer == scenery && part.Get<Collider>() != null)
                part.Object.Add<ATransparentLevelObject>();
        }
    }
}
