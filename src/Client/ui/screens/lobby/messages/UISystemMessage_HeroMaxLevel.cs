/*
 * Fills one grid with hero cards and another with reward cards from the account's lists when its
 * flag is set. The message queue calls ShowHeroMaxLevel at its own step and then waits; OnClosed,
 * reached by closing or by having nothing to show, moves it on. If the queue stands at another
 * step, that call changes nothing.
 */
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
    public override bool IsNotice => true;

    public Grid unitGrid,
        rewardGrid;

    /// <summary>One card for each hero, and for each present.</summary>
    public SceneObject unitCharacterStatInfoPrefab,
        itemStatInfoPrefab;

    /// <summary>
    /// With no new news but the message still open, the queue is left alone, since closing will
    /// move it on. During a tutorial the flag stays set for a later call.
    /// </summary>
    public void ShowHeroMaxLevel()
    {
        var account = Player.netPlayerData;
        if (account.isUnitMaxLevel && !Player.isTutorialRunning)
        {
            account.isUnitMaxLevel = false;
            Open();
            // OfType skips nulls, so a number without a hero gets no card.
            Fill(
                unitGrid,
                unitCharacterStatInfoPrefab,
                account.unitMaxLevelUnitNoList.Select(account.FindUnitData).OfType<UNetworkUnitData>(),
                (UICharacterStatInform card, UNetworkUnitData hero) => card.SetCharacterStatByData(hero)
            );
            Fill(
                rewardGrid,
                itemStatInfoPrefab,
                account.unitMaxLevelRewards.Select(reward => (reward.TableType, reward.ItemId, reward.ItemQty)),
                (UIItemStatInform card, (eTableType Type, int Id, int Count) gift) =>
                    card.SetItemStat(gift.Type, gift.Id, gift.Count)
            );
            UGameStatices.Play2DSound(ESoundID.Guild_CreateDone);
        }
        else if (!IsActivePopup())
            OnClosed();
    }

    protected override void OnClosed() => Queue.MoveNextStep_HeroMaxLevel();

    static void Fill<TCard, T>(Grid grid, SceneObject template, IEnumerable<T> things, Action<TCard, T> show)
        where TCard : Component
    {
        // Cards of an earlier showing go first; the loop runs over a copy because it destroys the
        // children it visits.
        foreach (var old in grid.Object.Children.ToArray())
            World.DestroyNow(old);
        foreach (var thing in things)
            if (UGameStatices.AddWidgetChild<TCard>(grid.Object, template) is { } card)
                show(card, thing);
        grid.Reposition();
    }
}
