/*
 * Runs as one task begun in OnStarted: it polls isPlaying once a frame, so the next scene loads
 * only after SpriteAni has stopped, plus half a second.
 */
using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Plays the logo, then leads to the title.</summary>
public sealed class LogoControll : Component
{
    public SpriteAni spriteAni;

    public override void OnStarted() => StartTask(nameof(PlayLogo));

    IEnumerator PlayLogo()
    {
        yield return Wait.Seconds(0.5);
        spriteAni.Play();
        while (spriteAni.isPlaying)
            yield return null;
        yield return Wait.Seconds(0.5);
        yield return World.LoadAsync("Certification");
    }
}
