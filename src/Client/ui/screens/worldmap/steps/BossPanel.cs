/*
 * Presents a stage and its boss before a battle. Show stores the stage, fills the labels, marks
 * and cost, and then starts loading the boss's figure, whose first animation waits for
 * OnLoadedUnitActor. ShowConditions is a second step that needs the stage stored by Show, and adds
 * the stars and the master bonus. StyleOf and ShowResistances are static, so they work without a
 * panel.
 */
using Kestrin.Client.Preview;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WorldMap;

/// <summary>A stage and its boss before a battle: cost, time, what the boss withstands, the stars' conditions, the living figure.</summary>
public sealed class BossPanel : UIBaseCtrl
{
    /// <summary>The tooltips of the bosses' battle styles count down from this one.</summary>
    const int FirstStyleToolTip = 21;

    /// <summary>
    /// The position here is also the index into clearTypeRankSprite and clearTypeDescLabels, so
    /// both arrays need an entry for each condition, in this order.
    /// </summary>
    static readonly STAGE_CLEAR_TYPE_ORDER[] conditions =
    [
        STAGE_CLEAR_TYPE_ORDER.First,
        STAGE_CLEAR_TYPE_ORDER.Second,
        STAGE_CLEAR_TYPE_ORDER.Third,
    ];

    public Label stageNameLabel,
        stageLimitTimeLabel,
        bossNameLabel,
        staminaCountLabel;

    /// <summary>The cost's colour without and with a discount.</summary>
    public Color staminaNormalColor = Color.White,
        staminaBoostColor = Palette.Gain;
    public Sprite bossBattleTypeSprite,
        bossBreakPointSprite;
    public ToolTipSender toolTipSenderBattleType;

    public Grid bossResistGrid;
    public SceneObject bossResistStun,
        bossResistAerial,
        bossResistDown,
        bossResistKnockBack,
        bossResistPosition,
        noneResist;

    public SceneObject clearTypeRoot;
    public Sprite[] clearTypeRankSprite;
    public Label[] clearTypeDescLabels;
    public SceneObject masterBonusRoot,
        masterBonusOn;
    public Label masterBonusDescOn,
        masterBonusDescOff;

    public SceneObject bossCamera;
    public UUnitInformationPreviewUnit unitPreview;
    public UIDraggableUnits uiDraggableUnits;

    /// <summary>What the boss does when it appears.</summary>
    public string firstAction = UUnitInformationPreviewUnit.Emotion;

    /// <summary>
    /// Null until the first Show; ShowConditions does nothing while it is.
    /// </summary>
    UTable_StageEnter? stage;

    public static SpriteSource StyleOf(UTable_Monster boss) => UGameStatices.GetBattleTypeToAtlas(boss.mon_battle_type, false);

    /// <summary>The conditions stay hidden until <see cref="ShowConditions"/>.</summary>
    public void Show(UTable_StageEnter shown, int themaGroupID)
    {
        stage = shown;
        stageNameLabel.Text = Text(shown.ui_string);
        SetBossName(shown);
        SetStageLimitTime(shown);
        SetBossResist(shown);
        SetStaminaCount(shown, themaGroupID);
        // Hidden on each call, because ShowConditions may return early or not be called, and the
        // last stage's conditions would then stay in view.
        clearTypeRoot.SetActive(false);
        masterBonusRoot.SetActive(false);
        // Only the steps below need the monster's record; everything above comes from the stage
        // itself.
        if (Tables.GetMonsterTable(shown.boss_mon_id) is not { } boss)
            return;
        SetBossBattleType(boss);
        SetBossBreakPoint(boss);
        Set3DUnitModel(boss);
    }

    void SetBossName(UTable_StageEnter shown) => bossNameLabel.Text = $"Lv.{shown.boss_lv} {Text(shown.boss_ui_string)}";

    void SetStageLimitTime(UTable_StageEnter shown)
    {
        // The limit is in milliseconds: 90500 gives one minute and 30 seconds, shown as 1:30, and
        // the half second is dropped.
        var limit = TimeSpan.FromMilliseconds(shown.time_limit);
        stageLimitTimeLabel.Text = $"{limit.Minutes}:{limit.Seconds:00}";
    }

    void SetBossResist(UTable_StageEnter shown)
    {
        ShowResistances(
            shown,
            [bossResistStun, bossResistAerial, bossResistDown, bossResistKnockBack, bossResistPosition],
            noneResist
        );
        bossResistGrid.Reposition();
    }

    void SetStaminaCount(UTable_StageEnter shown, int themaGroupID)
    {
        staminaCountLabel.Text = $"{UGameStatices.GetStageStaminaCount(themaGroupID, shown.id, out var isCheaper)}";
        staminaCountLabel.Color = isCheaper ? staminaBoostColor : staminaNormalColor;
    }

    void SetBossBattleType(UTable_Monster boss)
    {
        bossBattleTypeSprite.Source = StyleOf(boss);
        // Style 0 gets tooltip 21 and style 1 gets 20. A value outside the range leaves the
        // tooltip as it is.
        if (boss.mon_battle_type is >= 0 and < EUnitBattleStyleType.Max)
            toolTipSenderBattleType.toolTipID = FirstStyleToolTip - (int)boss.mon_battle_type;
    }

    void SetBossBreakPoint(UTable_Monster boss) => UGameStatices.SetStackCountImg(boss.guard_stack, bossBreakPointSprite);

    void Set3DUnitModel(UTable_Monster boss)
    {
        bossCamera.SetActive(true);
        // Only the sideways part of a drag turns the figure.
        uiDraggableUnits.onDraggable = drag => unitPreview.Turn(drag.X);
        unitPreview.LoadLobbyUnitActor(boss.unit_id, boss.unit_id, OnLoadedUnitActor);
    }

    /// <param name="marks">For stun, aerial, knock-down, knock-back and pull.</param>
    public static void ShowResistances(UTable_StageEnter stage, SceneObject[] marks, SceneObject none)
    {
        // Paired with the marks by position, so the caller's array must keep this order. Zip stops
        // at the shorter of the two, so a missing mark at the end is skipped without an error.
        EOnceApplyType[] kinds =
        [
            EOnceApplyType.Stun,
            EOnceApplyType.Aerial,
            EOnceApplyType.Down,
            EOnceApplyType.Knockback,
            EOnceApplyType.Pull,
        ];
        // Without a record for the boss's passive the paired marks go off and the mark for no
        // resistance comes on.
        var passive = Tables.GetPassiveSkillAbilityTable(stage.boss_passive);
        foreach (var (mark, kind) in marks.Zip(kinds))
            mark.SetActive(passive != null && UGameStatices.IsUncontrolResist(passive, kind));
        none.SetActive(passive == null);
    }

    /// <param name="flags">A bit for each condition that the player has met.</param>
    /// <param name="realm">Its buff gives the master bonus without any star.</param>
    public void ShowConditions(int flags, ERealmType realm)
    {
        // Stages without star conditions stop here, and both blocks stay hidden as Show left them.
        if (stage == null || !UGameStatices.UseStageClearType(stage.id))
            return;
        clearTypeRoot.SetActive(true);
        foreach (var (i, condition) in conditions.Index())
        {
            // With the bits of the first and third conditions set, sprites 0 and 2 light up and
            // sprite 1 stays dark. The descriptions are written either way.
            clearTypeRankSprite[i].Object.SetActive((flags & (int)condition) != 0);
            clearTypeDescLabels[i].Text = stage.GetStageClearTypeDesc(condition);
        }

        var bonus = Tables.GetPassiveSkillTable(stage.master_ability);
        var hasBuff = realm != ERealmType.None && Player.IsBuffNationEnable(realm);
        // The bonus is on only if its leader condition is of the Master kind. Then the realm's
        // buff is enough, or as many stars as ivalue1 asks for: if that is 3, two stars fail
        // without the buff and pass with it.
        var isOn =
            Tables.GetPassiveSkillCondition(bonus?.leader_skill_condition ?? 0)
                is { skill_condition: EPassiveSkillConditionType.Master } needs
            && (hasBuff || UGameStatices.GetStageClearRankCount(flags) >= needs.ivalue1);
        // Visible for any stage with a master ability, whether the bonus is on or not; the two
        // objects switched below tell which.
        masterBonusRoot.SetActive(stage.master_ability != 0);
        masterBonusDescOn.Text = Text(TextKey.StageMasterBonus);
        masterBonusDescOff.Text = Text(TextKey.StageMasterBonus);
        masterBonusOn.SetActive(isOn);
        masterBonusDescOff.Object.SetActive(!isOn);
    }

    /// <summary>
    /// Called by the preview once the figure is loaded, since there is nothing to animate before
    /// that.
    /// </summary>
    void OnLoadedUnitActor()
    {
        unitPreview.PlayeAnimation(firstAction);
        unitPreview.PreviewUnit?.DisableShadow();
    }

    /// <summary>
    /// Gives up the figure when the panel is hidden; the next Show loads one again.
    /// </summary>
    public override void OnDisabled() => unitPreview.DisableUnit();
}
