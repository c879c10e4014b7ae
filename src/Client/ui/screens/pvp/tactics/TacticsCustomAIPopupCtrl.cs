/*
 * Lets the player set, for one hero, which skill is tried first and under which conditions each
 * skill is used. OpenWindow fills a working copy from the hero's habits, and MakeContent shows it
 * through two TacticsSkillConditions blocks, each with its TacticsCustomAIOption rows. The toggles
 * and rows write straight into that working copy. A click on a row opens one shared list of
 * TacticsCustomAIOptionItem entries, and the chosen type goes back to the row through
 * SetUpdateInfo. OnSaveAll passes the working copy to the habits taken at opening and then invokes
 * Saved; closing skips this.
 */
using System.Collections;
using Kestrin.Client.Battle;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Pvp.PvpParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Pvp;

/// <summary>When one hero uses its skills. What is kept goes into the tactics editor's copy, not to the server.</summary>
public sealed class TacticsCustomAIPopupCtrl : UIPopupCtrl
{
    public UICharacterStatInform unitInform;
    public Label teamSlotNameLabel;
    public TacticsSkillConditions mainSkill,
        subSkill;

    /// <summary>By the <see cref="ESkillEnumType"/> that is tried first.</summary>
    public Toggle[] skillPriorityToggles;

    /// <summary>The conditions to choose from. They lie over the skill that isn't being edited.</summary>
    public SceneObject optionListRoot,
        optionList,
        optionListArrow,
        optionItemTemplate;
    public Grid optionGrid;

    /// <summary>The hero's habits in the edited tactics have changed.</summary>
    public Action? Saved { get; set; }

    readonly Unit_SkillUseControlData editedSkillUseControlData = new();
    readonly List<TacticsCustomAIOptionItem> optionItems = [];
    /// <summary>
    /// The habits object found in the tactics given to OpenWindow; here only OnSaveAll changes it.
    /// </summary>
    Unit_SkillUseControlData? skillUseControlData;
    ETeamSlotType teamSlotType = ETeamSlotType.TeamSlot_INVALID;
    UNetworkUnitData? unitData;
    /// <summary>
    /// The row whose list is open. Null means that the list is closed, which CloseWindow relies on.
    /// </summary>
    TacticsCustomAIOption? selectedCustomAIOption;

    public void OpenWindow(ETeamSlotType inTeamSlotType, UNetworkUnitData? inUnitData, PVP_TacticsData inTacticsData)
    {
        if (IsActivePopup() || inTacticsData.basicAIData.GetUnitSkillUseControlData(inTeamSlotType) is not { } habits)
            return;
        Open();
        teamSlotType = inTeamSlotType;
        unitData = inUnitData;
        skillUseControlData = habits;
        editedSkillUseControlData.SetData(habits);
        unitInform.SetCharacterStatByData(inUnitData);
        teamSlotNameLabel.Text = UGameStatices.GetTacticsUnitName(inTeamSlotType);
        Bind(skillPriorityToggles, OnToggleSkillPriority);
        foreach (var row in mainSkill.options)
            row.selectBtn.Clicked.Set(() => OpenOptionList(row, over: subSkill));
        foreach (var row in subSkill.options)
            row.selectBtn.Clicked.Set(() => OpenOptionList(row, over: mainSkill));
        // Drops a row and list left open by the last hero, since OnSaveAll closes the window
        // without clearing them.
        OnSelectCondition(null);
        MakeContent();
    }

    void MakeContent()
    {
        // For the tag hero the main block shows the chain skill but still edits
        // skillCondition_Main; the sub block is filled as well, only hidden.
        var isTag = teamSlotType == ETeamSlotType.TeamSlot_TagForLeader;
        skillPriorityToggles[editedSkillUseControlData.slotPriorityIndex].Value = true;
        mainSkill.Show(
            teamSlotType,
            unitData,
            isTag ? ESkillEnumType.ChainSkill : ESkillEnumType.Main,
            editedSkillUseControlData.skillCondition_Main
        );
        subSkill.Object.SetActive(!isTag);
        subSkill.Show(teamSlotType, unitData, ESkillEnumType.Sub, editedSkillUseControlData.skillCondition_Sub);
    }

    void OnToggleSkillPriority(int index) => editedSkillUseControlData.slotPriorityIndex = index;

    /// <summary>
    /// Opens the list for one row, covering the other block so that the edited one stays visible.
    /// The entries are made on the first call and reused for later rows and heroes.
    /// </summary>
    void OpenOptionList(TacticsCustomAIOption row, TacticsSkillConditions over)
    {
        selectedCustomAIOption = row;
        optionListRoot.SetActive(true);
        if (optionItems.Count == 0)
            MakeOptionItems();
        var list = optionList.Transform;
        list.Position = list.Position with { X = over.Transform.Position.X };
        var arrow = optionListArrow.Transform;
        // The arrow belongs on the side of the edited block. MathF.Abs drops the sign of the last
        // opening: a local X of 40 or -40 becomes -40 over subSkill and 40 over mainSkill, and the
        // scale mirrors the picture to match.
        var side = over == subSkill ? -1 : 1;
        arrow.LocalPosition = arrow.LocalPosition with { X = side * MathF.Abs(arrow.LocalPosition.X) };
        arrow.LocalScale = new(side, 1, 1);
        arrow.Position = arrow.Position with { Y = row.Transform.Position.Y };
        foreach (var item in optionItems)
            item.SetEnableSelectMark(row.ConditionType != SkillUseConditionType.None && row.ConditionType == item.ConditionType);
    }

    void MakeOptionItems()
    {
        // None is included so that a row can be emptied again; Max only ends the loop and gets no
        // entry.
        for (var type = SkillUseConditionType.None; type < SkillUseConditionType.Max; type++)
        {
            var item = optionItems.AddCell(optionGrid.Object, optionItemTemplate);
            item.MakeContent(type);
            item.selectBtn.Clicked.Set(() => OnSelectCondition(item));
        }
        optionGrid.Reposition();
    }

    /// <param name="item">Nothing only closes the list.</param>
    void OnSelectCondition(TacticsCustomAIOptionItem? item)
    {
        if (item != null && selectedCustomAIOption is { } row)
            row.SetUpdateInfo(item.ConditionType, row.ConditionValue, inInitCondition: false);
        selectedCustomAIOption = null;
        optionListRoot.SetActive(false);
    }

    public void OnResetDefault() =>
        UISystemDialog.ShowPopupDialog_Two(
            TextKey.Tactics_CustomAI_Reset_Title,
            TextKey.Tactics_CustomAI_Reset_Message,
            TextKey.Confirm,
            TextKey.Cancel,
            () =>
            {
                // Resets the working copy alone; the habits change when OnSaveAll runs.
                // MakeContent then binds the rows again to the conditions the copy holds now.
                editedSkillUseControlData.SetDataDefault();
                MakeContent();
                UISystemDialog.ShowSlideMessage(TextKey.Msg_ResetDefaultTactics);
            }
        );

    public void OnSaveAll()
    {
        // Handed over before Saved is invoked, because the listener redraws from these habits. The
        // base method is called because the override would only close an open list.
        skillUseControlData?.SetData(editedSkillUseControlData);
        Saved?.Invoke();
        base.CloseWindow();
    }

    /// <summary>An open list closes first.</summary>
    public override void CloseWindow()
    {
        if (selectedCustomAIOption != null)
            OnSelectCondition(null);
        else
            base.CloseWindow();
    }
}

/// <summary>A skill with its switch and its four conditions.</summary>
public sealed class TacticsSkillConditions : Component
{
    public TacticsSkillView skill;
    public Sprite teamSlotIcon;
    public Label captionLabel;
    public Toggle enableToggle;

    /// <summary>Lies over the conditions while they are switched off.</summary>
    public SceneObject cover;
    public TacticsCustomAIOption[] options;

    /// <summary>
    /// Binds the block to one set of conditions. The rows and the switch then write into that
    /// object directly, so there is no later step that collects their values.
    /// </summary>
    public void Show(ETeamSlotType slot, UNetworkUnitData? hero, ESkillEnumType kind, SkillUseConditionData conditions)
    {
        skill.Show(hero, kind);
        teamSlotIcon.Object.SetActive(hero == null);
        teamSlotIcon.SpriteName = UGameStatices.GetTacticsUnitTeamSlotIconName(slot);
        captionLabel.Text = Text(
            kind switch
            {
                ESkillEnumType.Main => TextKey.Tactics_UseCustomOption_Main,
                ESkillEnumType.Sub => TextKey.Tactics_UseCustomOption_Sub,
                _ => TextKey.Tactics_UseCustomOption_ChainSkill,
            }
        );
        foreach (var (index, row) in options.Index())
            row.MakeContent(index, conditions, options);
        enableToggle.Changed.Set(() => Switch(conditions, enableToggle.Value));
        enableToggle.Value = conditions.isEnable;
        Switch(conditions, conditions.isEnable);
    }

    void Switch(SkillUseConditionData conditions, bool isOn)
    {
        conditions.isEnable = isOn;
        cover.SetActive(!isOn);
    }
}

/// <summary>One condition of a skill, with its value if it has one.</summary>
public sealed class TacticsCustomAIOption : Component
{
    const int LeastValue = 1;

    /// <summary>Seconds before a held button repeats, and between its repeats.</summary>
    const double FirstRepeat = 0.5,
        NextRepeat = 0.05;

    /// <summary>The conditions that have a value.</summary>
    static readonly Dictionary<SkillUseConditionType, (int Most, int Usual, string Unit)> ranges = new()
    {
        [SkillUseConditionType.MaxHP_Over] = (99, 50, "%"),
        [SkillUseConditionType.MaxHP_Less] = (99, 50, "%"),
        [SkillUseConditionType.CoolTime_Count] = (5, 1, ""),
        [SkillUseConditionType.OurDebuff_Count] = (20, 1, ""),
        [SkillUseConditionType.EnemyDebuff_Count] = (20, 1, ""),
        [SkillUseConditionType.SkillStack_Count] = (5, 1, ""),
    };

    public Button selectBtn;
    public Label nameLabel,
        valueLabel;
    public HoldButton plusBtn,
        minusBtn;
    public SceneObject valueRoot;

    /// <summary>
    /// Shared by the rows of a block; a row's own entry is the one at slotIndex.
    /// </summary>
    SkillUseConditionData skillUseConditionData = new();
    TacticsCustomAIOption[] optionGroup = [];
    int slotIndex;
    /// <summary>
    /// One handle for both buttons, so pressing one stops a repeat the other has started.
    /// </summary>
    TaskHandle? stepping;

    public SkillUseConditionType ConditionType => skillUseConditionData.conditionType[slotIndex];
    public int ConditionValue => skillUseConditionData.conditionValue[slotIndex];

    public void MakeContent(int inSlotIndex, SkillUseConditionData inConditions, TacticsCustomAIOption[] inOptionGroup)
    {
        slotIndex = inSlotIndex;
        skillUseConditionData = inConditions;
        optionGroup = inOptionGroup;
        Hook(plusBtn, 1);
        Hook(minusBtn, -1);
        // Runs the stored condition through the same limits, so a value of 120 for MaxHP_Over is
        // written back as 99. The fields must be set by now, as ConditionType and ConditionValue
        // read through them.
        SetUpdateInfo(ConditionType, ConditionValue, inInitCondition: true);
    }

    void Hook(HoldButton button, int step)
    {
        button.Pressed.Set(() =>
        {
            stepping?.Stop();
            stepping = StartTask(Cor_ValueUpdate(step));
        });
        button.Released.Set(() => stepping?.Stop());
    }

    /// <param name="inInitCondition">The value holds also for another type; otherwise that begins with its usual one.</param>
    public void SetUpdateInfo(SkillUseConditionType inConditionType, int inConditionValue, bool inInitCondition)
    {
        // Must be found before SetData, which replaces the type that ConditionType reads.
        var isChanged = !inInitCondition && inConditionType != ConditionType;
        var hasValue = ranges.TryGetValue(inConditionType, out var range);
        // A new type starts at its usual value, and one without a range stores 0. Changing
        // CoolTime_Count 4 to MaxHP_Over gives 50, choosing CoolTime_Count again keeps 4, and
        // stepping MaxHP_Over from 99 to 100 gives 99.
        var value = hasValue ? Math.Clamp(isChanged ? range.Usual : inConditionValue, LeastValue, range.Most) : 0;
        skillUseConditionData.SetData(slotIndex, inConditionType, value, isDisableSameType: false);
        valueRoot.SetActive(hasValue);
        valueLabel.Text = hasValue ? $"{value}{range.Unit}" : "";
        nameLabel.Text = UGameStatices.GetSkillUseConditionTypeText(inConditionType);
        nameLabel.Color = inConditionType == SkillUseConditionType.None ? Palette.Quiet : Palette.Parchment;
        // Several rows may be empty at once. This return also ends the recursion below, where a
        // duplicate is set to None.
        if (inConditionType == SkillUseConditionType.None)
            return;
        // Rows that aren't filled yet still hold the conditions of the hero before.
        foreach (var other in optionGroup)
            if (other != this && other.skillUseConditionData == skillUseConditionData && other.ConditionType == inConditionType)
                other.SetUpdateInfo(SkillUseConditionType.None, 0, inInitCondition: true);
    }

    /// <summary>
    /// Takes the first step at once, waits 0.5 seconds, then steps about every 0.05 seconds until
    /// Released or another press stops it. At a limit it keeps running, but the clamp in
    /// SetUpdateInfo holds the value.
    /// </summary>
    IEnumerator Cor_ValueUpdate(int step)
    {
        for (var wait = FirstRepeat; ; wait = NextRepeat)
        {
            SetUpdateInfo(ConditionType, ConditionValue + step, inInitCondition: true);
            yield return Wait.Seconds(wait);
        }
    }
}

/// <summary>A condition in the list to choose from.</summary>
public sealed class TacticsCustomAIOptionItem : Component
{
    public Button selectBtn;
    public Label nameLabel;
    public SceneObject selectMark;

    /// <summary>
    /// OpenOptionList compares this with the row's type, and OnSelectCondition hands it to the row.
    /// </summary>
    public SkillUseConditionType ConditionType { get; private set; }

    public void MakeContent(SkillUseConditionType inConditionType)
    {
        ConditionType = inConditionType;
        nameLabel.Text = UGameStatices.GetSkillUseConditionTypeText(inConditionType);
    }

    public void SetEnableSelectMark(bool inEnable) => selectMark.SetActive(inEnable);
}
