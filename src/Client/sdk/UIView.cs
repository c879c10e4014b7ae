using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>Shows the publisher's pages above the game. Each has its number, which the classes of the pages know.</summary>
public static class UIView
{
    /// <param name="callback">Hears of each change, unless no page can be shown at all.</param>
    public static void Show(int location, Action<UIViewState>? callback) =>
        Bridge.Ask(
            "hvg_uiview_show",
            callback,
            (tell, answer) =>
            {
                Turn(location, answer);
                Tell(tell, answer);
            },
            location
        );

    /// <summary>While some pages are open, the screen turns with the device.</summary>
    static void Turn(int location, JsonMap answer)
    {
        if (StateOf(answer) == UIViewState.OPENED)
            UIViewRotation.Instance.SetAutoRotation(location, answer.GetInt("handlerNum"));
        else if (StateOf(answer) == UIViewState.CLOSED)
            UIViewRotation.Instance.SetGameRotation(location, answer.GetInt("handlerNum"));
    }

    internal static void Tell(Action<UIViewState> tell, JsonMap answer) => tell(StateOf(answer));

    static UIViewState StateOf(JsonMap answer) => (UIViewState)answer.GetInt("uiviewState");
}
