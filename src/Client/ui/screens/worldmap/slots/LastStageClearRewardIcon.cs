/*
 * Shows the reward for a realm as an icon placed on the map, with its claim state and a ring for
 * progress. MakeIcon stores the table row that the other steps read, then sets state, kind,
 * picture, position and fill in turn. The claim state comes from the player's achievement records,
 * while the ring is worked out separately from the last cleared stage of the theme, so the two are
 * not derived from each other.
 */
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.WorldMap;

/// <summary>A realm's gift, in a ring that fills with the cleared stages.</summary>
public sealed class LastStageClearRewardIcon : UIBaseCtrl
{
    public enum RewardType
    {
        Item,
        Unit,
    }

    public enum ClearState
    {
        /// <summary>It can be claimed.</summary>
        Clear,
        NotClear,
        Done,
    }

    /// <summary>
    /// A float, so that dividing a whole stage level by it keeps the fraction.
    /// </summary>
    const float StagesOfRealm = 9;

    /// <summary>By <see cref="RewardType"/>.</summary>
    public SceneObject[] rewardRoot;

    /// <summary>Shown while the gift can be claimed, and when it has been.</summary>
    public SceneObject complete,
        completed;
    public Sprite itemSprite,
        unitGradeSprite,
        clearFillSprite;
    public TextureWidget unitTexture;
    public Button selectBtn;

    public UTable_LastStageClearReward LastStageClearRewardTable { get; private set; } = null!;
    public RewardType rewardType { get; private set; }
    public ClearState clearState { get; private set; }

    public void MakeIcon(UTable_LastStageClearReward table)
    {
        LastStageClearRewardTable = table;
        SetClearState();
        // Must come before SetReward, which chooses the root and the table to read by this type.
        SetRewardType();
        SetReward();
        SetPosition();
        SetStageLevelFill();
        OnLayerChange();
        // Repeats the layer step later, to catch a realm that has changed layer in the meantime.
        CallLater(nameof(OnLayerChange), 1);
    }

    /// <summary>It is drawn together with its realm, which may still be on its way to another layer when the icon is made.</summary>
    public void OnLayerChange()
    {
        // An icon without a parent keeps its layer.
        if (Object.Parent is { } realm)
            Object.SetLayerBelow(realm.Layer);
    }

    public void SetClearState()
    {
        // The reward's id is also the achievement's id. Without a record the progress is null and
        // falls through to NotClear, so neither mark is shown.
        var record = Player.netPlayerData.exAchievementList.Find(record => record.exAchieveId == LastStageClearRewardTable.id);
        clearState = (eAchieveType?)record?.progressType switch
        {
            eAchieveType.ACHIEVE_TYPE_READY_REWARD => ClearState.Clear,
            eAchieveType.ACHIEVE_TYPE_CLEAR => ClearState.Done,
            _ => ClearState.NotClear,
        };
        complete.SetActive(clearState == ClearState.Clear);
        completed.SetActive(clearState == ClearState.Done);
    }

    /// <summary>
    /// Any reward type other than UNIT is treated as an item.
    /// </summary>
    public void SetRewardType() =>
        rewardType = LastStageClearRewardTable.reward_type == (int)eTableType.UNIT ? RewardType.Unit : RewardType.Item;

    public void SetReward()
    {
        ShowOnly(rewardRoot, (int)rewardType);
        if (rewardType == RewardType.Item)
            Tables.GetItemTable(LastStageClearRewardTable.reward_id)?.SetItemIcon(itemSprite);
        else if (Tables.GetUnitTable(LastStageClearRewardTable.reward_id) is { } hero)
        {
            unitTexture.Picture = hero.GetUnitIconTexture();
            HeroStars.Show(unitGradeSprite, null, hero.grade, 0);
        }
    }

    /// <summary>
    /// The table gives just X and Y; Z is kept so that the icon's depth does not change.
    /// </summary>
    public void SetPosition() =>
        Transform.LocalPosition = new(
            LastStageClearRewardTable.pos_x,
            LastStageClearRewardTable.pos_y,
            Transform.LocalPosition.Z
        );

    public void SetStageLevelFill()
    {
        var theme = LastStageClearRewardTable.thema_group_id;
        var cleared = Progress.GetThemeInLastClearStageID(theme);
        // No cleared stage, or a theme without a table row, gives an empty ring. A stage at level
        // 3 fills 3 / 9, a third of it, and level 9 closes it.
        clearFillSprite.FillAmount =
            cleared == 0 ? 0 : (Tables.GetThemaGroupTable(theme)?.GetStageLevel(cleared) ?? 0) / StagesOfRealm;
    }
}
