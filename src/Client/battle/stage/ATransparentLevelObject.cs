using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>
/// Scenery that fades while it stands between the camera and the leader. The battle finds it by its collider, on the layer
/// "BG Object Meshs".
/// </summary>
public class ATransparentLevelObject : Component
{
    public float wantAlpha = 0.4f;

    /// <summary>In real seconds.</summary>
    public float blendTime = 0.5f;

    /// <summary>It fades only in this view; in all of them with None.</summary>
    public EFollowViewModeType activeViewType;

    Renderer? renderer;
    Material[] originalMat = [];
    Material? transparentMat;

    public override void OnStarted()
    {
        renderer = Get<Renderer>();
        if (renderer is { SharedMaterials: [var first, ..] })
        {
            originalMat = renderer.SharedMaterials;
            transparentMat = new Material(Shaders.SeeThrough) { MainPicture = first.MainPicture };
        }
        if (
            activeViewType != EFollowViewModeType.None
            && UGameplayInfo.instance?.localCamera is { } camera
            && camera.viewModeType != activeViewType
        )
            Get<Collider>()?.Enabled = false;
    }

    public void SetAlpha() => Fade(wantAlpha);

    public void RollbackAlpha() => Fade(1);

    void Fade(float alpha)
    {
        if (renderer == null || transparentMat == null)
            return;
        StopAllTasks();
        StartTask(AlphaBlend(renderer, transparentMat, alpha));
    }

    IEnumerator AlphaBlend(Renderer shown, Material faded, float alpha)
    {
        if (alpha < 1)
            shown.SharedMaterials = [faded];
        var start = faded.Color.A;
        for (var time = 0f; time <= blendTime; )
        {
            time += (float)Clock.RealDelta;
            faded.Color = faded.Color.WithAlpha(Vectors.Lerp(start, alpha, blendTime > 0 ? time / blendTime : 1));
            yield return null;
        }
        if (alpha >= 1)
            shown.SharedMaterials = originalMat;
    }
}
