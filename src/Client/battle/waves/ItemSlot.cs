/*
 * Shows one reward as an icon, an amount and a percentage, and plays the clips around it. MakeSlot
 * comes first: it stores the item and amount that AddBonus later reads to pick the matching drop
 * and raise the total. The labels are only a view of that total and may lag behind it while a
 * count-up runs. SelectAni plays the clip for the chosen reward and hands over to a looping one.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.GoAndStop.InGame.Confirm;

/// <summary>One reward of a run. It is out of sight until <see cref="ShowAni"/>.</summary>
public sealed class ItemSlot : UIBaseCtrl
{
    const string CURRENT_REWARD_ANI = "UI_Animation_RecentReward(Item)",
        SELECT_ANI = "UI_Animation_NextReward(ItemJackpot)",
        SELECT_LOOP_ANI = "UI_Animation_NextReward(Item)";

    public Sprite itemSprite;

    /// <summary>The second takes the place of the first when the reward is raised.</summary>
    public Label countLabel,
        nextCountLabel;
    public Label? levelMultiValueLabel;
    public SceneObject? jackPot;
    public ClipPlayer clips;

    public int itemID { get; private set; }
    public int count { get; private set; }

    public void MakeSlot(int item, int amount)
    {
        // An item without an image leaves the slot as it was, with its former itemID, count and
        // labels.
        if (!ShowIcon(item))
            return;
        itemID = item;
        count = amount;
        ShowCount(amount);
        NormalAni();
        SetLevelMultiValue();
    }

    bool ShowIcon(int item)
    {
        var image = Tables.GetGameImgTable(Tables.GetItemTable(item)?.icon_id ?? 0);
        image?.SettingSpriteImg(itemSprite);
        return image != null;
    }

    /// <summary>
    /// Both labels get the same text, so the amount stays right when one takes the other's place.
    /// </summary>
    void ShowCount(int amount) => countLabel.Text = nextCountLabel.Text = $"x{amount:N0}";

    public void SetLevelMultiValue() => Write(levelMultiValueLabel, $"x{WaveRun.RewardPercent(WaveRun.Level)}%");

    public void ShowAni() => clips.Play(CURRENT_REWARD_ANI);

    public void SelectAni()
    {
        clips.Play(SELECT_ANI);
        if (WaveRun.HasJackpot)
            JackPotAni();
        else
            NormalAni();
        CallLater(nameof(SelectLoopingAni), 1);
    }

    public void JackPotAni() => jackPot?.SetActive(true);

    public void NormalAni() => jackPot?.SetActive(false);

    public void SelectLoopingAni() => clips.Play(SELECT_LOOP_ANI);

    /// <summary>Adds what one bonus monster carries.</summary>
    public void AddBonus()
    {
        var drop = (FIXED_ITEM_ID)itemID switch
        {
            FIXED_ITEM_ID.Gold => WaveRun.BonusDrop(EDropItemEfficacyType.GOLD),
            FIXED_ITEM_ID.Ruby => WaveRun.BonusDrop(EDropItemEfficacyType.RUBY),
            _ => null,
        };
        if (drop == null)
            return;
        // A count-up still running would write to the same labels, so it ends first. The new one
        // starts from the stored total, not from the number on screen: with 100 and two drops of
        // 20, the second runs from 120 to 140 even if the label had only reached 110.
        StopAllTasks();
        StartTask(CountUp(count, count + drop.count, 0.7, ShowCount));
        count += drop.count;
    }

    /// <summary>Shows the better item that so many of this one turn into.</summary>
    [Obsolete(Uncalled.SoFar)]
    public void UpgradeItem(int item, int nextCount)
    {
        var rows = Tables.GetGoAndStopRewardTableList();
        // ShowIcon stands last because it already changes the picture, which must not happen
        // unless the other conditions hold. Only the view changes: itemID and count keep the plain
        // item.
        if (
            (FIXED_ITEM_ID)item is not (FIXED_ITEM_ID.Gold or FIXED_ITEM_ID.Ruby)
            && rows.Find(row => row.item_id == item) is { } plain
            && nextCount >= plain.upgrade_amount
            && rows.Find(row => row.id == plain.upgrade_id) is { } better
            && ShowIcon(better.item_id)
        )
            ShowCount(1);
    }

    [Obsolete(Uncalled.SoFar)]
    public void CountScaleUpAni()
    {
        ScaleCount(1.3f);
        CallLater(nameof(ResetCountScale), 0.2);
    }

    public void ResetCountScale() => ScaleCount(1);

    void ScaleCount(float scale) => countLabel.Transform.LocalScale = nextCountLabel.Transform.LocalScale = new Vector3(scale);
}
