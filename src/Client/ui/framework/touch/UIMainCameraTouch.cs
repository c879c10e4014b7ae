/*
 * Shows a spark where the pointer is pressed, except during loading, cutscenes and certain
 * battles. OnCreated makes a ring of copies of one effect, OnFrame watches for the press, and
 * SpawnEffect moves the next copy in the ring there and restarts it.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Sparks where the player touches the menus and some battles. A few effects take turns, so a quick finger cuts the oldest short.</summary>
public sealed class UIMainCameraTouch : UIBaseCtrl
{
    const int MAX_EFFECT_COUNT = 3;

    static UIMainCameraTouch? current;

    public static UIMainCameraTouch? instance => current.Alive();

    public SceneObject preTouchEffect,
        effectRoot;
    public Camera camera;

    readonly List<SceneObject> effects = [];
    int index;

    static bool IsQuiet =>
        World.Active?.Name == UGameStatices.CONST_LoadingSceneName
        || Player.currentSceneMode
            is ESceneModeType.Scene_InGameTutorial
                or ESceneModeType.Scene_InGameStage
                or ESceneModeType.Scene_InGameChronicle
                or ESceneModeType.Scene_InGameInfinityTower
                or ESceneModeType.Scene_InGameSkillPreview
        || World.Find<Cutscene>() is { IsPlaying: true };

    public override void OnCreated()
    {
        if (instance != null)
        {
            // The last session has left one.
            World.Destroy(Object.Root);
            // The list of effects stays empty here, so SpawnEffect returns at once if it is still
            // called.
            return;
        }
        current = this;
        // Before the copying, so that the copies start hidden as well.
        preTouchEffect.SetActive(false);
        for (var i = 0; i < MAX_EFFECT_COUNT; i++)
            effects.Add(World.Copy(preTouchEffect, effectRoot));
    }

    public override void OnFrame()
    {
        // The press is tested first, so the search for a cutscene runs only on a press.
        if (Input.ButtonDown() && !IsQuiet)
            SpawnEffect(new Vector3(Input.Pointer, 0), Vector3.One);
    }

    /// <param name="inPos">On the screen.</param>
    public void SpawnEffect(Vector3 inPos, Vector3 inScale)
    {
        if (effects.Count == 0)
            return;
        // With three copies the turns go 1, 2, 0, 1.
        index = (index + 1) % effects.Count;
        var effect = effects[index];
        effect.Transform.Position = camera.ScreenToWorld(inPos) with { Z = 0 };
        effect.Transform.LocalScale = inScale;
        // Off first, because switching on an effect that is still active would not restart it.
        effect.SetActive(false);
        effect.SetActive(true);
    }
}
