using System.Collections;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Lobby;

/// <summary>The account has reached a level.</summary>
public sealed class UISystemMessage_LevelUp : UISystemMessage
{
    public Label levelLabel;

    public IEnumerator ShowUserLevelUp()
    {
        if (Player.netPlayerData.isAccountLevelUp)
        {
            Player.netPlayerData.isAccountLevelUp = false;
            levelLabel.Text = $"Lv.{Player.netPlayerData.userLevel}";
            Open();
            UGameStatices.Play2DSound(ESoundID.Guild_CreateDone);
        }
        yield return UntilClosed();
    }
}
