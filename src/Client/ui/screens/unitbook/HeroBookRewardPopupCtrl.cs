using Kestrin.Client.Achievements;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.UnitBook;

/// <summary>Shows what a claim in the book has given.</summary>
public sealed class HeroBookRewardPopupCtrl : UIPopupCtrl
{
    public override bool IsNotice => true;

    public SceneObject preSlot;
    public ScrollView scrollView;
    public Grid grid;

    readonly List<AchievePopupItem> attachedList = [];

    public void OpenWindow(int type, int id, int count) =>
        OpenWindow([
            new _REWARD_ITEM
            {
                TableType = (eTableType)type,
                ItemID = id,
                ItemQty = count,
            },
        ]);

    public void OpenWindow(List<_REWARD_ITEM> rewards)
    {
        if (!Object.ActiveInHierarchy)
            return;
        Open();
        RemoveSlots();
        foreach (var reward in rewards)
            attachedList.AddCell(grid.Object, preSlot).MakeSlotExtend((int)reward.TableType, reward.ItemID, reward.ItemQty);
        grid.Reposition();

        // A few rewards stand in the middle; a row that is too long begins at its first.
        scrollView.Start = rewards.Count * grid.CellWidth <= scrollView.Panel?.ViewSize.X ? Pivot.Center : Pivot.Left;
        scrollView.ResetPosition();
    }

    public void RemoveSlots() => attachedList.DestroyCells();

    public override void OnDisabled()
    {
        base.OnDisabled();
        RemoveSlots();
    }
}

/// <summary>Books a claimed reward, and writes the game events that go with it.</summary>
static class BookClaim
{
    static int Amount(EWalletType type) => Player.playerWallet.GetUserReource(type);

    public static string Describe(_REWARD_ITEM reward) => $"{(int)reward.TableType}-{reward.ItemID}-{reward.ItemQty}";

    /// <summary>Takes over the account; gives back gain, old and new amount of gold, then of rubies.</summary>
    public static object[] Apply(_USER_INFO user)
    {
        var oldGold = Amount(EWalletType.Gold);
        var oldRuby = Amount(EWalletType.Cash);
        Player.WebClientMode_PlayerInfoSetting(user);
        var gold = Amount(EWalletType.Gold);
        var ruby = Amount(EWalletType.Cash);
        return [gold - oldGold, oldGold, gold, ruby - oldRuby, oldRuby, ruby];
    }

    public static void LogRubies() =>
        KestrinLogAPI.RubyAmount(
            HVSDKController.Instance.GetCountryCodeFromSession(),
            Amount(EWalletType.Cash),
            Amount(EWalletType.PurchasedCash),
            Amount(EWalletType.FreeCash)
        );
}
