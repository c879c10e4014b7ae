using System.Collections;
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Removes its effect after so many seconds of the game's time.</summary>
public sealed class UEffectObjectLifeTime : Component
{
    public float lifeTime;

    public override void OnStarted() => StartTask(Expire());

    IEnumerator Expire()
    {
        yield return Wait.Seconds(lifeTime);
        Object.SetActive(false);
        World.Destroy(Object);
    }
}

/// <summary>Scrolls a texture of its object's material.</summary>
public sealed class UScrollingUVAnimation : Component
{
    /// <summary>Widths of the texture in a second.</summary>
    public Vector2 uvAnimSpeed = new(1, 0);
    public string textureName = "_MainTex";

    Renderer? renderer;
    Material? mainMaterial;
    Vector2 uvOffset;

    public override void OnCreated()
    {
        renderer = Get<Renderer>();
        mainMaterial = renderer?.Material;
    }

    public override void OnLate()
    {
        if (mainMaterial == null || renderer is not { Enabled: true })
            return;
        uvOffset += uvAnimSpeed * (float)Clock.Delta;
        mainMaterial.SetOffset(textureName, uvOffset);
    }
}
