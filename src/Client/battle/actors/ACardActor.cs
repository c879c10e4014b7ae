using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>A card of the summoning, with a hero on its other side.</summary>
public sealed class ACardActor : AAnimActor
{
    const string OpenAnimName = "Open";

    public int cardGrade;
    public string rotateAnimName = "Rotate";

    /// <summary>Seconds until the light around a chosen card.</summary>
    public float effectDelay = 1.4f;

    /// <summary>The action has not yet led over to what comes after it.</summary>
    public bool IsOpening { get; private set; }

    /// <param name="anim">Turns the card to the hero after the action.</param>
    public void CardOpen(ClipPlayer anim)
    {
        IsOpening = true;
        PlayAnim(OpenAnimName, 0.1f);
        StartTask("Cor_CardOpen", anim);
    }

    public bool IsPlayingAnim() => IsPlayingAnim(OpenAnimName);

    IEnumerator Cor_CardOpen(ClipPlayer anim)
    {
        // The action begins in the next frame.
        yield return null;
        yield return null;
        while (IsPlayingAnim())
            yield return null;
        anim.Alive()?.Play("UI_Animation_Summon_CardConfirm_5");
        IsOpening = false;
    }
}
