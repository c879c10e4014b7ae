using Kestrin.Client.Preview;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.PVP_SkillSequenceData;
using static Kestrin.Client.Preview.TeamAndBuddyUnitPreview;
using static Kestrin.Client.Pvp.PvpParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Pvp;

/// <summary>A card of the tactics editor: it stands for a place of the team, and can change places with another.</summary>
public abstract class TacticsCard : Component
{
    public UICharacterStatInform unitInform;
    public SceneObject emptyMark;
    public Sprite emptyIcon;

    /// <summary>Lies over the card while the order is edited.</summary>
    public Button selectBtn;

    /// <summary>On the picked card, and on those that it can change places with.</summary>
    public SceneObject pickedMark,
        selectArrow;
    public ClipPlayer selectCompleteEffect;

    public ETeamSlotType TeamSlotType { get; private set; } = ETeamSlotType.TeamSlot_INVALID;
    public UNetworkUnitData? UnitData { get; private set; }

    /// <summary>The player opens more about the hero.</summary>
    public Action? LookedAt { get; set; }

    protected void ShowHero(ETeamSlotType slot, UNetworkUnitData? hero)
    {
        TeamSlotType = slot;
        UnitData = hero;
        unitInform.SetCharacterStatByData(hero);
        unitInform.SetEnableLeaderMark(slot == ETeamSlotType.TeamSlot_Leader);
        emptyMark.SetActive(hero == null);
        emptyIcon.SpriteName = UGameStatices.GetTacticsUnitTeamSlotIconName(slot);
    }

    public virtual void SetEditable(bool isEdited) => selectBtn.Object.SetActive(isEdited);

    public void ShowPick(TacticsCard? picked)
    {
        pickedMark.SetActive(picked == this);
        selectArrow.SetActive(picked != null && picked != this);
    }

    public void OnUnitInfoPopup()
    {
        if (UnitData == null)
            return;
        LookedAt?.Invoke();
        UIPreviewPopupManager.instance?.OpenWindowTeamAndBuddyUnit(
            UnitData,
            BTN_TYPE.HideAll,
            WINDOW_CALL_TYPE.PlayerUnit,
            UnitData.unitNo,
            -1
        );
    }
}

/// <summary>A hero in the order in which skills are tried.</summary>
public sealed class TacticsUnitInfo : TacticsCard
{
    public Label teamSlotNameLabel;
    public Button customAIBtn;

    /// <summary>On that button, when the hero has habits of its own.</summary>
    public SceneObject habitsMark;

    public int SlotIndex { get; private set; } = -1;

    public void MakeContents(int slotIndex, ETeamSlotType slot, UNetworkUnitData? hero, bool hasHabits)
    {
        SlotIndex = slotIndex;
        ShowHero(slot, hero);
        unitInform.ToolTipCallBackEvent = _ => LookedAt?.Invoke();
        teamSlotNameLabel.Text = UGameStatices.GetTacticsUnitName(slot);
        habitsMark.SetActive(hasHabits);
    }
}

/// <summary>A skill in the fixed order, with the seconds to wait before it.</summary>
public sealed class TacticsSequenceSlot : TacticsCard
{
    public TacticsSkillView skill;
    public Label skillKindLabel,
        remainTimeLabel;
    public SceneObject enabledRoot,
        disabledRoot;

    /// <summary>Shown while the order is edited.</summary>
    public Button disableBtn;

    bool isEditable;

    public int SequenceIndex { get; private set; } = -1;
    public SequenceParam SeqParam { get; private set; } = new();

    public void MakeContent(int index, ETeamSlotType slot, ESkillEnumType kind, UNetworkUnitData? hero, SequenceParam step)
    {
        SequenceIndex = index;
        SeqParam = step;
        ShowHero(slot, hero);
        skill.Show(hero, kind);
        skillKindLabel.Text = Text(kind == ESkillEnumType.Main ? TextKey.Tactics_Skill_1 : TextKey.Tactics_Skill_2);
        ShowStep();
    }

    public override void SetEditable(bool isEdited)
    {
        base.SetEditable(isEdited);
        isEditable = isEdited;
        ShowStep();
    }

    void ShowStep()
    {
        remainTimeLabel.Text = TacticsSettingPopupCtrl.WaitText(SeqParam.skillRemainTime);
        enabledRoot.SetActive(SeqParam.isEnable);
        disabledRoot.SetActive(!SeqParam.isEnable);
        disableBtn.Object.SetActive(SeqParam.isEnable && isEditable);
    }

    public void OnSetActive(bool isEnabled)
    {
        SeqParam.isEnable = isEnabled;
        ShowStep();
    }

    public void OnChangeRemainTime(int step)
    {
        SeqParam.skillRemainTime = TacticsSettingPopupCtrl.Stepped(SeqParam.skillRemainTime, step);
        ShowStep();
    }
}

/// <summary>One skill of a hero, on the template heroes/skill. A press explains it.</summary>
public sealed class TacticsSkillView : Component
{
    /// <summary>The place of a skill's tooltip in the tooltip table.</summary>
    const int ToolTipPlace = 4000;

    public TextureWidget icon;
    public Label nameLabel;
    public ToolTipSender toolTipSender;
    public ToolTipSkillData skillData;

    /// <summary>Without a hero it is hidden.</summary>
    public void Show(UNetworkUnitData? hero, ESkillEnumType kind)
    {
        var stat = Tables.GetRemoteStatTable(hero?.unitTableID ?? 0);
        var (id, type) = kind switch
        {
            ESkillEnumType.Main => (stat?.main_skill_id, ToolTipSkillData.SKILL_TYPE.Main),
            ESkillEnumType.Sub => (stat?.sub_skill_id, ToolTipSkillData.SKILL_TYPE.Sub),
            _ => (stat?.chain_skill_id, ToolTipSkillData.SKILL_TYPE.ChainSkill),
        };
        var row = Tables.GetRemoteSkillTable(id ?? 0);
        Object.SetActive(row != null);
        nameLabel.Text = "";
        if (hero == null || row == null)
            return;
        icon.Picture = row.GetSkillTexture();
        if (Tables.GetRemoteSkillLevelTable(row.GetRemoteSkillLevelTableID(hero.skillLevels[(int)type])) is { } level)
            nameLabel.Text = Text(level.ui_string);
        skillData.currentType = type;
        skillData.UnitData = hero;
        toolTipSender.toolTipType = ToolTipCtrl.TOOLTIP_TYPE.Skill;
        toolTipSender.showType = ToolTipCtrl.SHOW_TYPE.SkillInfo;
        toolTipSender.tablePositionID = ToolTipPlace;
    }
}

/// <summary>Names the team whose tactics are edited, and chooses the page.</summary>
public sealed class TacticsCategoryItem : Component
{
    public Label teamNameLabel;

    /// <summary>By <see cref="EditMenu"/>.</summary>
    public Toggle[] pageToggles;
}

/// <summary>A team whose tactics can be copied.</summary>
public sealed class TacticsLoadItem : Component
{
    public Button button;
    public Label nameLabel;

    public eTeamType TacticsID { get; private set; }
    public string TacticsName => UGameStatices.GetPVPTeamText(TacticsID);

    public void SetData(eTeamType inTeamType)
    {
        TacticsID = inTeamType;
        nameLabel.Text = TacticsName;
    }
}
