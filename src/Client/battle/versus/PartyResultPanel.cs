/*
 * Fills in the opponent's leader and the event bonus on the panel that closes a battle of two
 * parties. OnPostAwake switches the panel and its two optional sections off; a derived panel then
 * switches itself on and calls ShowLeaderOf and ShowEventReward, which reveal their sections only
 * when there is something to show. Shown tells a HUD which of its two panels is up, and the end of
 * the panel's clip sets the flag for the back key.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>What every result of a battle of two parties shows: the opponent, and what a running event adds.</summary>
public abstract class PartyResultPanel : Component
{
    public SceneObject root_EnemyInfo,
        root_EnemyPlayerInfo;
    public TextureWidget texture_Enemy_Unit;
    public Sprite sprite_Enemy_Unit_Grade,
        sprite_Enemy_Unit_Ultimate_Grade;
    public Label label_Enemy_Unit_Level,
        label_Enemy_Guild_Name,
        label_Enemy_Name;

    public SceneObject root_EventReward;
    public TextureWidget eventRewardTexture;
    public Label? eventRewardCount,
        eventRewardName;

    /// <summary>From then on the back key leaves the battle.</summary>
    public bool IsPlayEndButtonAnimation { get; private set; }

    /// <summary>
    /// Asks for activity in the hierarchy, so a panel under a hidden parent doesn't count. If both
    /// were active, the victory panel would win.
    /// </summary>
    internal static PartyResultPanel? Shown(PartyResultPanel? victory, PartyResultPanel? defeat) =>
        victory is { Object.ActiveInHierarchy: true } ? victory
        : defeat is { Object.ActiveInHierarchy: true } ? defeat
        : null;

    public virtual void OnPostAwake()
    {
        Object.SetActive(false);
        root_EnemyInfo.SetActive(false);
        root_EventReward.SetActive(false);
    }

    /// <summary>The panel's clip calls it at its end.</summary>
    public void OnButtonAnimationDone() => IsPlayEndButtonAnimation = true;

    /// <returns>The team's leader; without one the opponent stays hidden.</returns>
    protected UNetworkUnitData? ShowLeaderOf(UNetworkUserData opponent, UNetworkTeamData team)
    {
        // Returns before anything is switched on, so the section stays as OnPostAwake left it.
        if (opponent.FindUnitData(team[ETeamSlotType.TeamSlot_Leader]) is not { } hero)
            return null;
        texture_Enemy_Unit.Picture = UGameStatices.GetUnitTexture(hero.unitTableID, hero.EquipCostumeTableID);
        UGameStatices.SetUnitGrade(
            hero.unitGrade,
            sprite_Enemy_Unit_Grade,
            hero.ultimateGrade,
            sprite_Enemy_Unit_Ultimate_Grade,
            GRADE_WIDTH_TYPE.Big
        );
        label_Enemy_Unit_Level.Text = $"Lv.{hero.unitLevel}";
        root_EnemyInfo.SetActive(true);
        return hero;
    }

    protected static string LevelAndName(UNetworkUserData user) => $"Lv.{user.userLevel} {user.userNick}";

    protected static string Text(int id, params object[] values) => string.Format(Tables.GetGameStringTableText(id), values);

    protected void ShowEventReward(_REWARD_ITEM? bonus)
    {
        // The pattern also fails when the item has no table row, so only a known item of the event
        // money type gets past.
        if (bonus == null || Tables.GetItemTable(bonus.ItemID) is not { type: (int)eItemType.EVENT_MONEY })
            return;
        root_EventReward.SetActive(true);
        Player.SetOperationEventItemTexture(eventRewardTexture);
        eventRewardCount?.Text = $"x {bonus.ItemQty}";
        eventRewardName?.Text = Player.EventMoneyName;
    }
}
