using System.Collections;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Lobby;

/// <summary>
/// The message for heroes that have reached their maximum level, with the rewards. Growth screens show it, too.
/// </summary>
public sealed class UISystemMessage_HeroMaxLevel : UISystemMessage
{
    public Grid unitGrid,
        rewardGrid;

    /// <summary>One card for each hero, and for each present.</summary>
    public SceneObject itemStatInfoPrefab;

    public IEnumerator ShowHeroMaxLevel()
    {
        var account = Player.netPlayerData;
        if (account.isUnitMaxLevel && !Player.isTutorialRunning)
        {
            account.isUnitMaxLevel = false;
            Open();
            Fill(
                unitGrid,
                account
                    .unitMaxLevelUnitNoList.Select(account.FindUnitToTableID)
                    .Where(unit => unit != 0)
                    .Select(unit => (eTableType.UNIT, unit, 1))
            );
            Fill(rewardGrid, account.unitMaxLevelRewards.Select(reward => (reward.TableType, reward.ItemId, reward.ItemQty)));
            UGameStatices.Play2DSound(ESoundID.Guild_CreateDone);
        }
        yield return UntilClosed();
    }

    void Fill(Grid? grid, IEnumerable<(eTableType Type, int Id, int Count)> things)
    {
        if (!grid.Lives())
            return;
        foreach (var old in grid.Object.Children.ToArray())
            World.DestroyNow(old);
        foreach (var (type, id, count) in things)
            UGameStatices.AddWidgetChild<UIItemStatInform>(grid.Object, itemStatInfoPrefab)?.SetItemStat(type, id, count);
        grid.Reposition();
    }
}
