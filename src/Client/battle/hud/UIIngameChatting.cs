using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The chat's button in battles and story scenes.</summary>
public sealed class UIIngameChatting : Component
{
    public Button chattingButton;

    public void PostAwake() => chattingButton.Clicked.Set(OnChattingBtn);

    public void OnChattingBtn() => Chat.UIChattingManager.instance?.OpenChattingWindow();
}
