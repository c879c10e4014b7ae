/*
 * Slides the end text through once when the player's flag asks for it.
 */
using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client.Lobby;

/// <summary>Says that a tutorial has ended.</summary>
public sealed class UISystemMessage_Tutorial : SlidingMessage
{
    /// <summary>The tutorial writes it.</summary>
    public Label endTextLabel;

    public void StartShow()
    {
        if (!Player.isShowSystemMessageToTutorialEnd)
            return;
        // Cleared at once, so that one tutorial end is shown only once.
        Player.isShowSystemMessageToTutorialEnd = false;
        RestartTask(nameof(Show));
    }

    IEnumerator Show()
    {
        PutOutside();
        yield return null;
        yield return Slide();
        // Gives the bar time to leave before it is hidden.
        yield return Wait.Seconds(SlideTime);
        object_MapOpenWindow.SetActive(false);
    }
}
