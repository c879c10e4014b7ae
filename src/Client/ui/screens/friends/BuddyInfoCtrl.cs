/*
 * Fills the profile window from Player.visitBuddyData each time it opens, and sends the friend
 * invitation from it. Ranks, points and tower floor go through WriteText, which turns zero into a
 * dash. The invite button depends on the profile and on the invitations known to friendDataManage.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Friends;

/// <summary>The profile of the player who is visited. The top bar opens and closes it.</summary>
public sealed partial class BuddyInfoCtrl : UIBaseCtrl
{
    public SceneObject rootWindow;
    public Button invateBuddyBtn;
    public Label pvpRankLabel,
        pvpScoreLabel,
        promiseTowerFloorLabel,
        guildNameLabel;

    /// <summary>The guild's emblem, layer on layer.</summary>
    public TextureWidget iconTexture,
        frameTexture,
        dominionTexture;

    public bool isOpend => rootWindow.ActiveSelf;

    public void OpenWindow()
    {
        // The window opens even without a profile; its texts and the button then stay as they
        // were.
        rootWindow.SetActive(true);
        if (Player.visitBuddyData is not { } profile)
            return;
        invateBuddyBtn.Object.SetActive(!profile.isBuddy && !IsInvited);
        WriteText(pvpRankLabel, TextKey.Rank, profile.pvpRank);
        WriteText(pvpScoreLabel, TextKey.Point, profile.pvpScore);
        // The dictionary holds a stage id under the tower's first id, and the difference is the
        // floor: an id 12 above the first gives 12. Without an entry the default cancels out to 0,
        // shown as a dash.
        WriteText(
            promiseTowerFloorLabel,
            TextKey.InfinityTower_floor,
            profile.dicClearedStage.GetValueOrDefault(const_beginTowerTableID, const_beginTowerTableID) - const_beginTowerTableID
        );
        var hasGuild = profile.guildName.Length > 0;
        guildNameLabel.Text = hasGuild ? profile.guildName : "-";
        // Emptied before the new emblem is set, so that a player without a guild doesn't show the
        // emblem of the one visited before.
        foreach (var layer in (TextureWidget?[])[iconTexture, frameTexture, dominionTexture])
            if (layer.Lives())
                layer.Picture = null;
        if (hasGuild)
            UGameStatices.SetGuildEmblem(profile.guildEmblem, iconTexture, frameTexture, dominionTexture);
    }

    static bool IsInvited => Player.friendDataManage.IsInvited(Player.netOtherUserData.userNo);

    public void CloseWindow() => rootWindow.SetActive(false);

    static void WriteText(Label? label, int text, int value)
    {
        // A label that isn't there is skipped. Other values get their thousands grouped before
        // they go into the table's text.
        if (label.Lives())
            label.Text = value == 0 ? "-" : string.Format(Tables.GetGameStringTableText(text), $"{value:N0}");
    }

    public void OnBtnInvateBuddy() =>
        UGameProtocol.instance.Req_FriendInviteReq(
            () =>
            {
                // Asks again instead of simply hiding the button, so it follows what
                // friendDataManage now holds.
                invateBuddyBtn.Object.SetActive(!IsInvited);
                UISystemDialog.ShowSlideMessage(TextKey.BuddyInviteRequestSuccess);
                KestrinLogAPI.FriendInvitation(Player.netPlayerData.userNo, Player.netOtherUserData.userNo);
            },
            null,
            Player.netOtherUserData.userNo,
            eFriend.INGAME
        );
}
