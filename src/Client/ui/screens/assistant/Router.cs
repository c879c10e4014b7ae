/*
 * Answers two kinds of button in the assistant's window: Test opens the card list and leaves the
 * rest as it is, while Shortcut swaps the recommendations for the shortcuts.
 */
using Kestrin.Engine;

namespace Kestrin.Client.Assistant.Router;

public enum POPUP_TYPE
{
    Shortcut,
    Test,
}

/// <summary>Opens what lies behind the buttons of the assistant's window.</summary>
public sealed class MainCtrl : UIBaseCtrl
{
    public SceneObject recommendations,
        shortcuts;
    public TestRecoomend testList;

    public void OpenWindow(POPUP_TYPE type)
    {
        if (type == POPUP_TYPE.Test)
        {
            testList.OpenWindow();
            return;
        }
        recommendations.SetActive(false);
        shortcuts.SetActive(true);
    }
}
