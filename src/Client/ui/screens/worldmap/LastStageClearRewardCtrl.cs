/*
 * Hangs a gift icon on each realm that has a gift row and handles the taps on it. MakeContents and
 * every successful claim run SetRewardIcon, which finds existing icons by gift id and so can be
 * repeated without doubling them. OnBtnSelectIcon acts on the icon's state: it reports a gift
 * already taken, requests one that is ready, or shows what can be won. The answer renews the
 * player's data, then the icons, shows the gift and logs the change in gold and rubies. NewHero
 * gives the HUD an icon to claim through the same method.
 */
using Kestrin.Client.Preview;
using Kestrin.Client.Summon;
using Kestrin.Client.WorldMap.Popup;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Preview.TeamAndBuddyUnitPreview;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.LastStageClearRewardIcon;
using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WorldMap;

/// <summary>The gifts for the last stage of each realm, which hang beside the realms' icons.</summary>
public sealed class LastStageClearRewardCtrl : UIBaseCtrl
{
    public SceneObject preRewardIcon;

    readonly List<LastStageClearRewardIcon> attachedIconList = [];

    /// <summary>A hero who waits to come aboard, while the last battle was the one that has won the hero.</summary>
    public LastStageClearRewardIcon? NewHero =>
        attachedIconList.Find(icon =>
            icon is { rewardType: RewardType.Unit, clearState: ClearState.Clear }
            && Tables.GetThemaGroupTable(icon.LastStageClearRewardTable.thema_group_id)?.GetLastStageID()
                == Progress.firstStageSceneTableID
        );

    public void MakeContents() => SetRewardIcon();

    void SetRewardIcon()
    {
        foreach (var realm in Realms.MapIcons)
        {
            // Only the first gift row of a realm counts; a realm without one gets no icon.
            if (Tables.GetLastStageClearRewardList().Find(row => row.thema_group_id == realm.themaGroupID) is not { } gift)
                continue;
            var icon =
                attachedIconList.Find(icon => icon.LastStageClearRewardTable.id == gift.id)
                ?? attachedIconList.AddSlot(realm.plateRoot, preRewardIcon);
            icon.Name = $"realmGift{gift.id}";
            // Runs for reused icons too, which brings their state up to date after a claim.
            icon.MakeIcon(gift);
            // The handler holds the icon, not its state, so a tap acts on the clearState of that
            // moment.
            icon.selectBtn.Clicked.Set(() => OnBtnSelectIcon(icon));
        }
    }

    public void RefreshIcon() => attachedIconList.ForEach(icon => ShowAnew(icon.Object));

    public void UpdatePanelDepth(int depth) => attachedIconList.ForEach(icon => icon.Get<Panel>()?.Depth = depth);

    public void OnBtnSelectIcon(LastStageClearRewardIcon icon)
    {
        var gift = icon.LastStageClearRewardTable;
        var isUnit = icon.rewardType == RewardType.Unit;
        // Done and Clear are settled first, so the branches after them deal with gifts not yet
        // earned: a hero with a unit row gets a preview, anything else the guide text.
        if (icon.clearState == ClearState.Done)
            UISystemDialog.ShowSlideMessage(TextKey.AlreadyCompleteAchievement);
        else if (icon.clearState == ClearState.Clear)
        {
            // Only a hero has to pass the inventory check before the request; other gifts go
            // straight to the server.
            if (!isUnit || IsValidUnitInventoryCount())
                UGameProtocol.instance.RequestStageRankReward(
                    answer => ResponseStageRankRewardSuccess((ExAchieveRewardRes)answer, icon),
                    null,
                    [gift.id]
                );
        }
        else if (isUnit && Tables.GetUnitTable(gift.reward_id) is { } hero)
            UIPreviewPopupManager.instance?.OpenWindowTeamAndBuddyUnit(
                DisplayUnit(hero),
                BTN_TYPE.UnitBook,
                WINDOW_CALL_TYPE.PlayerUnit,
                gift.guide_string,
                -1
            );
        else
            UISystemDialog.ShowSlideMessage(gift.guide_string);
    }

    void ResponseStageRankRewardSuccess(ExAchieveRewardRes result, LastStageClearRewardIcon icon)
    {
        var gift = icon.LastStageClearRewardTable;
        var wallet = Player.playerWallet;
        // Read before PlayerInfoSetting takes over the server's numbers; afterwards the old
        // balance would be gone. With 500 gold here and 800 after it, the log gets a gain of 300,
        // then 500 and 800.
        var goldBefore = wallet.GetUserReource(EWalletType.Gold);
        var rubyBefore = wallet.GetUserReource(EWalletType.Cash);
        Player.WebClientMode_PlayerInfoSetting(result.userInfo);
        RunningSceneInPlayerResourceUpdate();
        // Comes after the player's data is renewed, so that the icons are made from the new state.
        SetRewardIcon();
        if (icon.rewardType == RewardType.Unit)
            UnitSummon(icon);
        else
            Popups.OpenWindow(POPUP_TYPE.LastStageClearReward, gift);

        var gold = wallet.GetUserReource(EWalletType.Gold);
        var ruby = wallet.GetUserReource(EWalletType.Cash);
        KestrinLogAPI.StageClearReward(
            gift.id,
            gift.thema_group_id,
            RewardList(result.dicReward.Values.SelectMany(items => items)),
            gold - goldBefore,
            goldBefore,
            gold,
            ruby - rubyBefore,
            rubyBefore,
            ruby
        );
        KestrinLogAPI.RubyAmount(
            HVSDKController.Instance.GetCountryCodeFromSession(),
            ruby,
            wallet.GetUserReource(EWalletType.PurchasedCash),
            wallet.GetUserReource(EWalletType.FreeCash)
        );
    }

    public void UnitSummon(LastStageClearRewardIcon icon)
    {
        var gift = icon.LastStageClearRewardTable;
        // The text travels through Player, not through Show, so it has to be set before the
        // cinematic starts.
        Player.lastStageRewardGuideText = gift.reward_string;
        SummonCinematic.Show(SUMMON_TYPE.RewardOnly, [gift.reward_id], backTo: SceneName.WorldMap);
    }
}
