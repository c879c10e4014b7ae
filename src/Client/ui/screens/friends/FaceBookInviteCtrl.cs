/*
 * Shows how far the player's invitations have come along a row of reward steps, and links or
 * unlinks the channel. Selecting the tab sets the offers and the button text, then requests the
 * friend list; its success runs MakeRewardContent, which reads progress from the account and
 * rewards from the tables. The arrays for the steps share one index, so entry i of each belongs to
 * the same step.
 */
using Kestrin.Client.HalvornS;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Friends.MainCtrl;

namespace Kestrin.Client.Friends;

/// <summary>The rewards for inviting friends, step by step.</summary>
public sealed class FaceBookInviteCtrl : FriendTab
{
    public Label facebookLabel,
        inviteCountLabel;

    /// <summary>One entry for each step.</summary>
    public Label[] rewardTitleLabel,
        rewardCountLabel;
    public Sprite[] rewardIconSprite;
    public SceneObject[] rewardCompleteObj;
    public ToolTipSender[] toolTipSender;

    /// <summary>Shown where friends can be invited, and where they can't.</summary>
    public SceneObject[] offers;
    public SceneObject notAvailable;

    /// <summary>
    /// The title labels set the number of steps, so the other step arrays must be at least as long.
    /// </summary>
    int Steps => rewardTitleLabel.Length;

    public override void Init()
    {
        facebookLabel.Text = "";
        inviteCountLabel.Text = "";
        // Steps that later get no data stay blank, without an icon or a completion mark.
        for (var i = 0; i < Steps; i++)
        {
            rewardTitleLabel[i].Text = "";
            rewardCountLabel[i].Text = "";
            rewardIconSprite[i].Object.SetActive(false);
            rewardCompleteObj[i].SetActive(false);
        }
    }

    public override void MakeContent()
    {
        mainCtrl.SetSwapView(TOP_TOGGLE_TYPE.FaceBookInvite);
        foreach (var offer in offers)
            offer.SetActive(CanLinkChannel);
        notAvailable.SetActive(!CanLinkChannel);
        SetFaceBookBtnLabel();
        RequestFriendList();
    }

    public void SetFaceBookBtnLabel() =>
        facebookLabel.Text = Tables.GetGameStringTableText(IsChannelLinked ? TextKey.FaceBook_Invite : TextKey.FaceBook_Login);

    /// <summary>The friend list's answer carries the invitation achievements.</summary>
    public void RequestFriendList() => Server.Req_FriendListReq(MakeRewardContent, null);

    /// <summary>Achievements and rewards are matched by their positions.</summary>
    public void MakeRewardContent()
    {
        // The largest quantity counts, not the sum: goals at 5, 5 and 3 give 5.
        var reached = 0;
        // Sorting both lists by id makes goal i and table row i the same step, and Take keeps i
        // within the arrays.
        foreach (
            var (i, goal) in Player
                .netPlayerData.facebookInviteAchievementList.OrderBy(goal => goal.exAchieveId)
                .Take(Steps)
                .Index()
        )
        {
            rewardCompleteObj[i].SetActive(goal.progressType == (byte)eAchieveType.ACHIEVE_TYPE_CLEAR);
            reached = Math.Max(reached, goal.qty);
        }
        var target = 0;
        var steps = Tables.GetExAchieveTableList().Where(row => row.exachieve_group_id == UNetworkPlayerData.FriendInvitations);
        foreach (var (i, step) in steps.OrderBy(row => row.id).Take(Steps).Index())
        {
            // A step whose reward item isn't in the table is passed over whole, so its quantity
            // doesn't count towards the target either.
            if (Tables.GetItemTable(step.exachieve_reward_id_1) is not { } item)
                continue;
            rewardTitleLabel[i].Text = string.Format(Tables.GetGameStringTableText(TextKey.InvitationsCount), step.exachieve_qty);
            rewardCountLabel[i].Text = $"x{step.exachieve_reward_count_1:N0}";
            item.SetItemIcon(rewardIconSprite[i]);
            rewardIconSprite[i].Object.SetActive(true);
            toolTipSender[i].toolTipID = item.id;
            // Steps at 5, 10 and 20 give a target of 20; with 7 reached, the label reads 7/20, or
            // just 7 where the channel can't be linked.
            target = Math.Max(target, step.exachieve_qty);
        }
        inviteCountLabel.Text = CanLinkChannel ? $"{reached}/{target}" : $"{reached}";
    }

    public void OnBtnFaceBooKInvite()
    {
        if (!IsChannelLinked)
            HVSDKController.Instance.TryConnectChannel(HalvornChannelType.Facebook, OnFaceBookChannelConnectSuccess);
    }

    public void OnFaceBookChannelConnectSuccess(bool isSuccess)
    {
        // Linking changes only the button text here; the rewards aren't requested again.
        if (isSuccess)
            SetFaceBookBtnLabel();
    }

    /// <summary>The result of an invitation through the channel.</summary>
    public void FaceBookInviteBuddy(Result result, List<string> inviteeFacebookIDList)
    {
        // Success needs no message, and the reward steps change only when the friend list is next
        // fetched.
        if (!result.IsSuccess)
            UISystemDialog.ShowPopupDialog_One(TextKey.Str_Notice, TextKey.Err_PopupMsg_FacebookInviteFail, TextKey.Confirm);
    }

    public void OnBtnDisconnect() => HVSDKController.Instance.DisconnectFromChannel(HalvornChannelType.Facebook, null);
}
