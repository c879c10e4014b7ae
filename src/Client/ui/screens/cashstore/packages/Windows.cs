/*
 * Fills the windows of the single packages, one class for each kind. MainCtrl calls MakeContent
 * once the server's answer is stored; the base sets buttons, description, price and picture, and
 * derived classes add their own texts or reward cells after calling it. Packages that pay over
 * time take their rows from ParcelRules and show each as a RewardSlot, which compares the row with
 * the player's progress. That progress is read from the player's data, so it must be up to date
 * before a window is filled.
 */
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.CashStore.PackageProduct.Ctrl;

/// <summary>What the windows of all packages share: picture, description, small print and the two buttons.</summary>
public abstract class PackageWindow : UIBaseCtrl
{
    public PackageFrame frame;

    /// <summary>Takes the price; 0 leaves the scene's text.</summary>
    protected virtual int Description => 0;

    public virtual void MakeContent(MainCtrl main, ePackageCate category)
    {
        // Set first: if a later step throws, MainCtrl only logs it, and the player can still close
        // the window.
        frame.closeBtn.Clicked.Set(main.LinkCloseWindow);
        frame.purchaseBtn.Clicked.Set(main.OnBtnPurchase);
        if (Description != 0)
            frame.descLabel.Text = Packages.Describe(Description, main.serverData);
        frame.purchaseBtnCostLabel.Text = Packages.CashPrice(main.serverData) ?? "";
        main.SetPacakageBG(frame.bgTexture);
        frame.smallPrint.Show(main.LinkClauseWindow);
    }
}

/// <summary>The widgets that every package's window has.</summary>
public sealed class PackageFrame : Component
{
    public Label titleLabel,
        descLabel,
        saleLabel,
        purchaseBtnLabel,
        purchaseBtnCostLabel;
    public Button closeBtn,
        purchaseBtn;
    public AddressedPicture bgTexture;
    public SmallPrint smallPrint;
}

public sealed class FirstPaymentCtrl : PackageWindow
{
    protected override int Description => TextKey.PackageProduct_Desc_FirstPayment;
}

public sealed class SpeedCtrl : PackageWindow
{
    protected override int Description => TextKey.PackageProduct_Desc_Speed;
}

public sealed class UnitBookCtrl : PackageWindow
{
    protected override int Description => TextKey.PackageProduct_Desc_UnitBook;
}

public sealed class EventCtrl : PackageWindow
{
    protected override int Description => TextKey.PackageProduct_Desc_UnitBook;
}

public sealed class SkillRagoonCtrl : PackageWindow
{
    protected override int Description => TextKey.PackageProductDescSkillRagoon;
}

/// <summary>
/// Description stays 0, so the scene's own text remains; the base sets only the price, the picture
/// and the buttons.
/// </summary>
public sealed class RubyOnePlusOneCtrl : PackageWindow;

public sealed class BigSaleCtrl : PackageWindow;

public sealed class Top10Ctrl : PackageWindow;

/// <summary>A package for an account level. Their texts follow each other in steps of ten.</summary>
public class AccountLevelCtrl : PackageWindow
{
    public override void MakeContent(MainCtrl main, ePackageCate category)
    {
        base.MakeContent(main, category);
        // The category decides, not the class, so one window can serve two levels. LEVEL_FIVE
        // gives 0 and the category numbered one higher gives 10, which is added to each of the
        // three text keys. The level categories must therefore keep consecutive numbers, in the
        // order of their texts.
        var step = 10 * (category - ePackageCate.PACKAGE_LEVEL_FIVE);
        frame.titleLabel.Text = Text(TextKey.FirstDayParcel + step);
        frame.descLabel.Text = Text(TextKey.BreadRopeAndAMap + step);
        frame.saleLabel.Text = Text(TextKey.OnceOnly + step);
    }
}

public sealed class AccountLevel1Ctrl : AccountLevelCtrl;

public sealed class AccountLevel10Ctrl : AccountLevelCtrl;

public sealed class AccountLevel20Ctrl : AccountLevelCtrl;

/// <summary>A package that pays over time, with a cell for each of its rewards.</summary>
public abstract class RewardPackageWindow : PackageWindow
{
    public Grid grid;
    public SceneObject preRewardSlot;

    /// <summary>The wide cell of the reward for coming every day.</summary>
    public RewardSlot? inARowSlot;

    protected readonly List<RewardSlot> rewardSlotList = [];

    /// <summary>Whose rewards it shows.</summary>
    protected abstract ePackageCate Package { get; }

    /// <summary>The package that switches the button off when the account has it.</summary>
    protected virtual ePackageCate Key => Package;

    /// <summary>
    /// Asked only when there is progress for the row; without any, MakeContent shows the reward as
    /// ready.
    /// </summary>
    protected virtual bool IsReceived(_EXACHIEVE_INFO progress) => progress.progressType == (byte)eAchieveType.ACHIEVE_TYPE_CLEAR;

    public override void MakeContent(MainCtrl main, ePackageCate category)
    {
        base.MakeContent(main, category);
        SetPurchaseBtnState();
        foreach (var row in ParcelRules.Rewards(Tables, Package))
        {
            // Null for ordinary rows, and also when the scene has no wide cell; in both cases a
            // new cell is added to the grid.
            var slot = ParcelRules.CountsDaysInARow(row) ? inARowSlot : null;
            var isReceived = RewardSlot.Progress(row.id) is { } progress && IsReceived(progress);
            (slot ?? rewardSlotList.AddSlot(grid, preRewardSlot)).MakeSlot(
                row.GetRewardItemList()[0],
                isReceived ? RewardSlot.REWARD_STATE.Complete : RewardSlot.REWARD_STATE.Ready
            );
        }
        grid.Reposition();
    }

    void SetPurchaseBtnState()
    {
        var isOwned = MainCtrl.IsOpenPackage(Key);
        frame.purchaseBtn.IsEnabled = !isOwned;
        frame.purchaseBtnLabel.Text = Text(isOwned ? TextKey.PackageProduct_PurchaseDone : TextKey.PackageProduct_Purchase);
    }
}

public sealed class Day14Ctrl : RewardPackageWindow
{
    protected override ePackageCate Package => ePackageCate.PACKAGE_14_DAY;
    protected override int Description => TextKey.PackageProdcut_Desc_14Day;
}

public sealed class Day7Ctrl : RewardPackageWindow
{
    protected override ePackageCate Package => ePackageCate.PACKAGE_7_DAY;
    protected override int Description => TextKey.PackageProduct_Desc_7Day;
}

/// <summary>It isn't sold to who has the package of fourteen days.</summary>
public sealed class Day10Ctrl : RewardPackageWindow
{
    protected override ePackageCate Package => ePackageCate.PACKAGE_10_DAY;
    /// <summary>
    /// Owning the ten-day package itself doesn't switch the button off; only the fourteen-day one
    /// does.
    /// </summary>
    protected override ePackageCate Key => ePackageCate.PACKAGE_14_DAY;
    protected override int Description => TextKey.Parcel10DaysText;

    /// <summary>Only today's reward bears a mark here.</summary>
    public override void MakeContent(MainCtrl main, ePackageCate category)
    {
        base.MakeContent(main, category);
        // The wide cell goes first, so FindLast reaches it only when no cell of the grid is
        // rewarded. OfType drops it when the scene has none.
        var slots = rewardSlotList.Prepend(inARowSlot).OfType<RewardSlot>().ToList();
        // Replaces the states that the base has just set. With rows for 1, 2 and 3 days and a
        // progress of 2, the first two cells become Complete and the third shows no state; the
        // step below then turns the second to Ready.
        foreach (var slot in slots)
            slot.CheckCompleteState();
        slots.FindLast(slot => slot.IsRewarded())?.ShowState(RewardSlot.REWARD_STATE.Ready);
    }
}

public sealed class LevelUpCtrl : RewardPackageWindow
{
    protected override ePackageCate Package => ePackageCate.PACKAGE_LEVEL_UP;
    protected override int Description => TextKey.PackageProduct_Desc_LevelUp;

    /// <summary>
    /// Any progress entry counts as received here, whatever its type; a reward without an entry
    /// stays ready.
    /// </summary>
    protected override bool IsReceived(_EXACHIEVE_INFO progress) => true;
}

/// <summary>One reward of a package that pays over time. A press on its picture names it.</summary>
public sealed class RewardSlot : UIBaseCtrl
{
    /// <summary>
    /// The numbers are indexes into rewardStateRoot, so the order must match the scene's objects.
    /// </summary>
    public enum REWARD_STATE
    {
        Ready,
        Complete,
    }

    public UIItemStatInform picture;
    public Label rewardCountLabel;
    public Label? descLabel;
    public ProgressBar? daysBar;

    /// <summary>The frame of a week's last day.</summary>
    public SceneObject? weekMark;

    /// <summary>By <see cref="REWARD_STATE"/>.</summary>
    public SceneObject[] rewardStateRoot;

    /// <summary>
    /// Null until MakeSlot has found the row; until then IsRewarded is false.
    /// </summary>
    UTable_ExAchieve? row;

    public static _EXACHIEVE_INFO? Progress(int id) =>
        Player.netPlayerData.exAchievementList.Find(info => info.exAchieveId == id);

    public void MakeSlot(UTable_ExAchieve.RewardItemData item, REWARD_STATE state)
    {
        picture.SetItemStat((eTableType)item.ItemType, item.ItemID, 1);
        rewardCountLabel.Text = $"x{item.RewardCount:N0}";
        // Without a row the cell keeps its picture and count, but state, week mark, text and bar
        // stay as they were.
        row = Tables.GetExAchieveTable(item.TableID);
        if (row == null)
            return;
        // For days in a row the caller's state is overruled: the day count decides, not the type
        // of the progress.
        if (ParcelRules.CountsDaysInARow(row))
            state = IsRewarded() ? REWARD_STATE.Complete : REWARD_STATE.Ready;
        ShowState(state);
        weekMark?.SetActive(ParcelRules.EndsWeek(row));
        var days = Progress(row.id)?.qty;
        // The subtraction binds before the ??. With 7 days needed and 3 done the text gets 4;
        // without progress days is null, the difference too, and the text gets
        // exachieve_condition_value.
        Write(descLabel, Text(row.string_id, row.exachieve_qty - days ?? row.exachieve_condition_value));
        // The cast comes before the division and keeps the fraction: 3 of 7 days fill about 0.43
        // of the bar. Without progress it is empty.
        daysBar?.Value = (float)(days ?? 0) / row.exachieve_qty;
    }

    public void ShowState(REWARD_STATE state) => ShowOnly(rewardStateRoot, (int)state);

    /// <summary>
    /// An unfinished reward gets -1, the index of no object, so that no state is shown rather than
    /// Ready.
    /// </summary>
    public void CheckCompleteState() => ShowOnly(rewardStateRoot, IsRewarded() ? (int)REWARD_STATE.Complete : -1);

    /// <summary>
    /// Without progress the comparison is with null and thus false. Rows that don't count days in a
    /// row give false as well, even when they are cleared.
    /// </summary>
    public bool IsRewarded() => row != null && ParcelRules.CountsDaysInARow(row) && Progress(row.id)?.qty >= row.exachieve_qty;
}
