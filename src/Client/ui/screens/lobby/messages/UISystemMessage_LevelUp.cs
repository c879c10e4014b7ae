/*
 * Shows the account's new level, or moves the lobby's message queue on at once when there is none
 * to show.
 */
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Lobby;

/// <summary>The account has reached a level.</summary>
public sealed class UISystemMessage_LevelUp : UISystemMessage
{
    public override bool IsNotice => true;

    public Label levelLabel;

    public void ShowUserLevelUp()
    {
        var account = Player.netPlayerData;
        if (account.isAccountLevelUp)
        {
            // Cleared before the window opens, so that a second call can't announce the same level
            // again.
            account.isAccountLevelUp = false;
            levelLabel.Text = $"Lv.{account.userLevel}";
            Open();
            UGameStatices.Play2DSound(ESoundID.Guild_CreateDone);
        }
        else if (!IsActivePopup())
            OnClosed();
    }

    protected override void OnClosed() => Queue.MoveNextStep_LevelUp();
}
