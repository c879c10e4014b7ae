/*
 * Swells a currency's icon once and shrinks it again. GetResourceItemEffect starts the task, which
 * begins one scale tween, waits until it has run its time, then begins the second.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The pulse of a currency's icon.</summary>
public sealed partial class CommonTopMenuCtrl
{
    public enum RESOURCE_TYPE
    {
        Stamina,
        Gold,
        Ruby,
        Honor,
    }

    const float SwellTime = 0.3f,
        ShrinkTime = 0.2f; // seconds

    /// <summary>By <see cref="RESOURCE_TYPE"/>.</summary>
    public Sprite[] resourceSpriteArr;

    public void GetResourceItemEffect(RESOURCE_TYPE inType) => StartTask(ResourceScaleAnimation(inType));

    IEnumerator ResourceScaleAnimation(RESOURCE_TYPE inType)
    {
        // Taken once, since RefreshStaminaIcon may put another picture into the array during the
        // wait.
        var icon = resourceSpriteArr[(int)inType].Object;
        // From scale 1 to 3, for example; Z stays as it is.
        var swollen = icon.Transform.LocalScale + new Vector3(2, 2, 0);
        TweenScale.Begin(icon, SwellTime, swollen).Method = TweenMethod.EaseOut;
        yield return Wait.Seconds(SwellTime);
        TweenScale.Begin(icon, ShrinkTime, new Vector3(1, 1, swollen.Z)).Method = TweenMethod.EaseIn;
    }
}
