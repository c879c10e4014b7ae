using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The chat's button in battles and story scenes.</summary>
public sealed class UIIngameChatting : Component
{
    public Button chattingButton;

    public void PostAwake() => chattingButton.Clicked.Set(OnChattingBtn);

    /// <summary>Not after the decision, when the button still shows for a moment: the window would cover the result.</summary>
    public void OnChattingBtn()
    {
        if (UInGamePlayerData.instance is not { IsGameplayOver: true })
            Chat.UIChattingManager.instance?.OpenChattingWindow();
    }
}
