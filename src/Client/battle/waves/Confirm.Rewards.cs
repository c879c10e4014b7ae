/*
 * Shows what the run has earned, as cells for items and orbs and as counts of bonus monsters.
 * MakeRewardSlot lays out the cells as the last clear left them, SelectAni reveals them one by
 * one, and SelectItemAni then raises them to the server's new numbers before the choice is opened.
 * ResultBonusMonsterAdd works later, on the result: for each monster it lowers the counter, sends
 * a trail and adds the bonus to the cell when the trail lands. Everything reads ClearServerData,
 * so that must be set before any of these methods run.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Client.Orbs;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.GoAndStop.InGame.Confirm;

/// <summary>The cells of the rewards, and the bonus monsters that are paid into them.</summary>
public sealed partial class MainCtrl
{
    /// <summary>
    /// A constant, since the pattern in IsCoin accepts no other kind of value.
    /// </summary>
    const int COIN_ITEM_ID = (int)FIXED_ITEM_ID.FestivalCoin;

    /// <summary>The types of items that get a cell, in the cells' order.</summary>
    static readonly int[] shownTypes = [3, 4, 1, 2];

    /// <summary>The cells' places, in a row that is centred on those in use.</summary>
    public SceneObject[] itemSlot;
    public SceneObject copyItemSlot;
    public Label coinCountLabel,
        goldMonsterCountLabel,
        rubyMonsterCountLabel;
    public Widget goldMonsterWidget,
        rubyMonsterWidget;
    public SceneObject goldMonsterGetEffect,
        rubyMonsterGetEffect;

    // Templates, and where their copies begin.
    public SceneObject bonusBottomEffect,
        bonusTopEffect,
        goldBonusTrailEffect,
        rubyBonusTrailEffect;
    public SceneObject goldBonusEffectStartPoint,
        goldBonusTrailEffectStartPoint,
        rubyBonusEffectStartPoint,
        rubyBonusTrailEffectStartPoint;

    // For runs that give orbs.
    public OrbSlotSpec[] orbSlot = [];
    public SceneObject? orbAddText;
    public Label? orbDescLabel;

    /// <summary>
    /// In step with itemSlot: the cell at index i sits in place i, and the count is therefore the
    /// next free place.
    /// </summary>
    readonly List<ItemSlot> currentItemSlotList = [];

    /// <summary>What the last clear has left. The cells begin with it, so that the player sees what this wave adds.</summary>
    List<_REWARD_ITEM> oldRewardItemList = [];

    /// <summary>
    /// Empty until a wave has been cleared, which lets the methods below run without a check.
    /// </summary>
    List<_REWARD_ITEM> Rewards => ClearServerData?.Rewards ?? [];
    string CoinText => $"x{Rewards.Find(IsCoin)?.ItemQty ?? 0:N0}";

    public static bool IsCoin(_REWARD_ITEM item) => item is { TableType: eTableType.ITEM, ItemID: COIN_ITEM_ID };

    /// <summary>
    /// Goes through the rewards once per shown type, so items of types 1, 3 and 4 come out as 3, 4,
    /// 1, and those of one type keep their order. Items without a table row or of another type drop
    /// out.
    /// </summary>
    public static List<_REWARD_ITEM> SortRewardItemList(IEnumerable<_REWARD_ITEM> rewards) =>
        [.. from type in shownTypes from item in rewards where Tables.GetItemTable(item.ItemID)?.type == type select item];

    void MakeRewardSlot()
    {
        // On the first clear nothing is left over, so the cells begin with the current rewards.
        oldRewardItemList = SortRewardItemList(oldRewardItemList.Count == 0 ? Rewards : oldRewardItemList);
        // The old cells must go and the list must be emptied before AddCell runs, because it takes
        // its place from the list's count.
        currentItemSlotList.ForEach(cell => World.Destroy(cell.Object));
        currentItemSlotList.Clear();
        coinCountLabel.Text = CoinText;
        foreach (var item in oldRewardItemList)
            AddCell(item.ItemID, item.ItemQty);
        RestartTask(nameof(SelectAni));
    }

    /// <summary>Nothing when all places are taken.</summary>
    ItemSlot? AddCell(int item, int count)
    {
        if (
            itemSlot.ElementAtOrDefault(currentItemSlotList.Count) is not { } place
            || UGameStatices.AddWidgetChild<ItemSlot>(place, copyItemSlot) is not { } cell
        )
            return null;
        cell.MakeSlot(item, count);
        currentItemSlotList.Add(cell);
        // The place just filled is the last in use, so the row is centred anew with each cell.
        CentreRow(itemSlot[0], place);
        return cell;
    }

    /// <summary>
    /// Shifts the parent by the negated middle of the two ends. With places at 0, 100 and 200,
    /// three cells in use put the row at -100 and a single one at 0.
    /// </summary>
    static void CentreRow(SceneObject first, SceneObject last)
    {
        if (first.Parent?.Transform is { } row)
            row.LocalPosition = row.LocalPosition with
            {
                X = -(first.Transform.LocalPosition.X + last.Transform.LocalPosition.X) / 2,
            };
    }

    ItemSlot? CellOf(int item) => currentItemSlotList.Find(cell => cell.itemID == item);

    /// <summary>
    /// Begins at a count of 0; the caller then writes the real number or adds a bonus to it. Null
    /// when no place is free.
    /// </summary>
    ItemSlot? ShowNewCell(int item)
    {
        var cell = AddCell(item, 0);
        cell?.ShowAni();
        return cell;
    }

    /// <summary>
    /// Four cells take 0.5 + 4 × 0.2 + 0.5 = 1.8 seconds. The choice opens last, so that no button
    /// works before the new numbers are shown.
    /// </summary>
    IEnumerator SelectAni()
    {
        yield return Wait.Seconds(0.5);
        if (IsJackpot)
            RestartTask(nameof(StartJackPotAni));
        // Walks over a copy, because the task pauses between cells and a cell added meanwhile
        // would break the loop over the live list.
        foreach (var cell in currentItemSlotList.ToList())
        {
            cell.ShowAni();
            yield return Wait.Seconds(0.2);
        }
        yield return Wait.Seconds(0.5);
        SelectItemAni();
        StartCountDown();
        enableGoAndStop = true;
    }

    /// <summary>Brings every cell up to date, since a wave may raise several rewards, and marks the one that the server names.</summary>
    public void SelectItemAni()
    {
        var rewards = SortRewardItemList(Rewards);
        foreach (var item in rewards)
        {
            // Prefers the item's own cell, then one whose item is no longer among the rewards,
            // then a new one. If the cells hold items 11 and 12 and the rewards are now 11 and 13,
            // item 13 takes over the cell of 12. With no place left, the item is skipped.
            var cell =
                CellOf(item.ItemID)
                ?? currentItemSlotList.Find(old => !rewards.Exists(kept => kept.ItemID == old.itemID))
                ?? ShowNewCell(item.ItemID);
            cell?.MakeSlot(item.ItemID, item.ItemQty);
        }
        CellOf(ClearServerData?.SelectedRewardItemId ?? 0)?.SelectAni();
        // The last wave's jackpot is paid.
        Player.goAndStopJackPotMultipleValue = WaveRun.NoJackpot;
        // Taken after the cells are up to date, as the next MakeRewardSlot starts from it.
        oldRewardItemList = [.. Rewards];
    }

    public void MakeRewardSlotFromFail(ItemSlot[] cells, Label coins)
    {
        // Coins are left out because they have their own label.
        var lost = SortRewardItemList(Rewards.FindAll(item => item.TableType == eTableType.ITEM && !IsCoin(item)));
        coins.Text = CoinText;
        foreach (var (i, cell) in cells.Index())
        {
            // Spare cells are hidden, and rewards beyond the number of cells are not shown.
            cell.Object.SetActive(i < lost.Count);
            if (i >= lost.Count)
                continue;
            cell.MakeSlot(lost[i].ItemID, lost[i].ItemQty);
            cell.ShowAni();
            CentreRow(cells[0].Object, cell.Object);
        }
    }

    // --- bonus monsters ---

    static string KillText(int count) => $"x {count:N0}";

    public void SetBonusMonster()
    {
        goldMonsterCountLabel.Text = KillText(WaveRun.BonusKills(ClearServerData, EDropItemEfficacyType.GOLD));
        rubyMonsterCountLabel.Text = KillText(WaveRun.BonusKills(ClearServerData, EDropItemEfficacyType.RUBY));
    }

    public void CheckBonusMonsterWidgetAlpha()
    {
        // Without a run the comparison with null is false, so the widget is dimmed.
        goldMonsterWidget.Alpha = Run?.GoandstopGoldMonsterKillCount > 0 ? 1 : 0.8f;
        rubyMonsterWidget.Alpha = Run?.GoandstopRubyMonsterKillCount > 0 ? 1 : 0.8f;
    }

    public void BonusMonsterGetEffect()
    {
        if (Run is not { } run)
            return;
        goldMonsterGetEffect.SetActive(run.isGetGoldMonster);
        rubyMonsterGetEffect.SetActive(run.isGetRubyMonster);
        // The marks are used up here, so that the next wave shows the effect just for monsters of
        // its own.
        run.isGetGoldMonster = run.isGetRubyMonster = false;
    }

    /// <summary>
    /// Takes the number still to be paid, as Pay has already taken off the current monster.
    /// </summary>
    public void UpdateGoldMonsterCount(int count)
    {
        goldMonsterCountLabel.Text = KillText(count);
        UGameStatices.AddWidgetChild(goldBonusEffectStartPoint, bonusBottomEffect);
        SendTrail(goldBonusTrailEffect, goldBonusTrailEffectStartPoint, (int)FIXED_ITEM_ID.Gold);
    }

    public void UpdateRubyMonsterCount(int count)
    {
        rubyMonsterCountLabel.Text = KillText(count);
        UGameStatices.AddWidgetChild(rubyBonusEffectStartPoint, bonusBottomEffect);
        SendTrail(rubyBonusTrailEffect, rubyBonusTrailEffectStartPoint, (int)FIXED_ITEM_ID.Ruby);
    }

    /// <summary>A bonus may be the first of its kind in the run, and then needs a cell.</summary>
    void SendTrail(SceneObject template, SceneObject start, int item)
    {
        if ((CellOf(item) ?? ShowNewCell(item)) is not { } cell)
            return;
        var trail = UGameStatices.AddWidgetChild(start, template);
        // The trail is a child of the start point, so the distance in the world is divided by that
        // point's scale. A way of 2 units at a scale of 0.01 becomes 200 local units.
        var way = (cell.Transform.Position - start.Transform.Position) / start.Transform.WorldScale;
        TweenPosition.Begin(trail, ResultBonusMonsterAdd.FlightTime, way);
        World.Destroy(trail, ResultBonusMonsterAdd.FlightTime);
    }

    public void UpdateBonusItemScaleAni(int itemId)
    {
        // The effect hangs on the cell's place, so a cell without a parent gets neither bonus nor
        // effect.
        if (CellOf(itemId) is not { Object.Parent: { } place } cell)
            return;
        cell.AddBonus();
        UGameStatices.AddWidgetChild(place, bonusTopEffect).Transform.LocalPosition = new Vector3(0, 10, 0);
    }

    // --- orbs ---

    public void MakeOrb()
    {
        MakeOrb(orbSlot);
        // The hint stays for as long as the run has given at most one orb.
        orbAddText?.SetActive(ClearServerData != null && Rewards.Count(item => item.TableType == eTableType.ORB) <= 1);
        // With a table value of 10 and the run at wave 7, the text says 3.
        var wavesLeft = Tables.GetDefineTableValue(DEFINE_VALUE.WAVE_FIRST_ORB) - Player.currentWaveCount;
        if (ClearServerData != null)
            Write(orbDescLabel, string.Format(Tables.GetGameStringTableText(TextKey.WaveOrbUnLocck), wavesLeft));
    }

    public void MakeOrb(OrbSlotSpec[] cells)
    {
        var orbs = Rewards.FindAll(item => item.TableType == eTableType.ORB);
        foreach (var (i, cell) in cells.Index())
        {
            cell.Object.SetActive(i < orbs.Count);
            if (i >= orbs.Count)
                continue;
            cell.MakeSlot(GetOrb(orbs[i]));
            cell.newMark?.SetActive(false);
        }
    }

    /// <summary>
    /// For an orb, the reward's ItemOpt carries the prefix.
    /// </summary>
    public static _ORB_INFO GetOrb(_REWARD_ITEM reward) =>
        new()
        {
            OrbID = reward.ItemID,
            OrbType = eOrb.ORB,
            PrefixID = reward.ItemOpt,
        };
}

/// <summary>Pays the run's bonus monsters into the rewards, one after another. The result's clip starts it.</summary>
public sealed class ResultBonusMonsterAdd : UIBaseCtrl
{
    /// <summary>Seconds from a monster's counter to its reward's cell.</summary>
    public const float FlightTime = 0.4f;

    public MainCtrl window;

    public void AddBonusMonster()
    {
        // Both kinds are paid side by side; the order of one after another holds within a kind.
        StartTask(GoldMonsterBonus());
        StartTask(RubyMonsterBonus());
    }

    IEnumerator GoldMonsterBonus() => Pay(EDropItemEfficacyType.GOLD, FIXED_ITEM_ID.Gold, window.UpdateGoldMonsterCount);

    IEnumerator RubyMonsterBonus() => Pay(EDropItemEfficacyType.RUBY, FIXED_ITEM_ID.Ruby, window.UpdateRubyMonsterCount);

    /// <summary>
    /// Three kills show 2, 1 and 0 at 0.6 seconds apiece. The first wait equals the trail's flight,
    /// so that the cell grows as the trail arrives. With no kills nothing happens.
    /// </summary>
    IEnumerator Pay(EDropItemEfficacyType drop, FIXED_ITEM_ID item, Action<int> showLeft)
    {
        for (var left = WaveRun.BonusKills(window.ClearServerData, drop); left > 0; left--)
        {
            showLeft(left - 1);
            yield return Wait.Seconds(FlightTime);
            window.UpdateBonusItemScaleAni((int)item);
            yield return Wait.Seconds(0.2);
        }
    }
}
