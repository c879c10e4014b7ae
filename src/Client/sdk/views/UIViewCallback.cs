using Kestrin.Data;

namespace Kestrin.Client.HalvornS;

/// <summary>Tells how a page fares. Both operations return the handler's number; 0 without a callback.</summary>
static class UIViewCallback
{
    public static int SetUIViewCallback(UIView.UIViewDelegate? callback) =>
        CallbackManager.AddHandler(callback, (tell, answer) => tell((UIViewState)answer.GetInt("uiviewState")));

    /// <summary>For a page during which the screen may turn with the device.</summary>
    public static int SetUIViewCallback(int location, UIView.UIViewDelegate? callback) =>
        CallbackManager.AddHandler(
            callback,
            (tell, answer) =>
            {
                var state = (UIViewState)answer.GetInt("uiviewState");
                if (state == UIViewState.OPENED)
                    UIViewRotation.Instance.SetAutoRotation(location, answer.GetHandlerNum());
                else if (state == UIViewState.CLOSED)
                    UIViewRotation.Instance.SetGameRotation(location, answer.GetHandlerNum());
                tell(state);
            }
        );
}
