using Kestrin.Engine;

namespace Kestrin.Client;

public static class EnterKey
{
    /// <summary>
    /// Lets Enter send what is typed. A dialog that lies over the entry is closed first, or the same message would come again and
    /// again; and nothing is sent twice while the server is asked.
    /// </summary>
    public static void OnEnter(this TextInput input, Action send) =>
        input.Submitted.Set(() =>
        {
            if (UISystemDialog.instance is { } dialogs && dialogs.IsActivePopup())
                dialogs.CloseWindow();
            else if (!UISystemDialog.IsWaitIndicatorShown)
                send();
        });
}
