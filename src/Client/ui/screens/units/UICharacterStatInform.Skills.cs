/*
 * Fills the card's skill widgets and prepares the tooltips behind them. Fill calls ShowSkills for
 * each hero that it shows; the hero's stat row gives the skill ids, which go to ShowLeaderSkill
 * and, for the three active skills, to the long Show overload. That one finds the skill's row and
 * then the row of the learned level. Widgets that a card lacks are skipped, and clicks are bound
 * anew with each hero.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ToolTipSkillData;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Units;

/// <summary>The hero's skills, with what their tooltips need.</summary>
public partial class UICharacterStatInform
{
    /// <summary>Places of skill tooltips in the tooltip table.</summary>
    const int MainSkillPlace = 4000,
        OtherSkillPlace = 4001;

    public Sprite? characterLeaderSkillImg;
    public TextureWidget? characterSkillTexture_1,
        characterSkillTexture_2,
        characterSkillTexture_ChainSkill;
    public Label? leaderSkillNameLabel,
        skillNameLabel_1,
        skillNameLabel_2,
        skillNameLabel_ChainSkill;
    public Label? characterSkillLevel_1,
        characterSkillLevel_2;

    /// <summary>How many guard points a skill takes.</summary>
    public Sprite? characterSkillStack_1,
        characterSkillStack_2;
    public ToolTipSender? toolTipSenderMain,
        toolTipSenderSub,
        toolTipSenderChainSkill,
        toolTipSenderLeaderSkill,
        toolTipSenderBattleType;

    /// <summary>Skills are explained by name and text alone.</summary>
    public bool hasSimpleSkillToolTips;

    /// <summary>The tooltip row that says that a hero has no leader skill.</summary>
    public int noLeaderSkillToolTipID = 63;

    /// <summary>Lets the card's screen write more into the tooltips of the three active skills.</summary>
    public Action<ToolTipCtrl>? ToolTipCallBackEvent { private get; set; }

    void ShowSkills(UNetworkUnitData hero, UTable_Unit unit)
    {
        // Without a stat row, each of the four skills is looked up under id 0.
        var stat = Tables.GetRemoteStatTable(unit.id);
        ShowLeaderSkill(unit.id, Tables.GetPassiveSkillTable(stat?.leader_skill_id ?? 0));
        Show(
            hero,
            SKILL_TYPE.Main,
            stat?.main_skill_id,
            characterSkillTexture_1,
            skillNameLabel_1,
            characterSkillLevel_1,
            characterSkillStack_1,
            toolTipSenderMain
        );
        Show(
            hero,
            SKILL_TYPE.Sub,
            stat?.sub_skill_id,
            characterSkillTexture_2,
            skillNameLabel_2,
            characterSkillLevel_2,
            characterSkillStack_2,
            toolTipSenderSub
        );
        // The chain skill has no widgets for level and guard points; the nulls make Show pass over
        // them.
        Show(
            hero,
            SKILL_TYPE.ChainSkill,
            stat?.chain_skill_id,
            characterSkillTexture_ChainSkill,
            skillNameLabel_ChainSkill,
            null,
            null,
            toolTipSenderChainSkill
        );
        if (!toolTipSenderBattleType.Lives())
            return;
        // Another battle type leaves the id that the sender already has, which may stem from the
        // hero shown before.
        toolTipSenderBattleType.toolTipID = (EUnitBattleStyleType)unit.battle_type switch
        {
            EUnitBattleStyleType.Defence => 18,
            EUnitBattleStyleType.Attack => 17,
            EUnitBattleStyleType.Support => 16,
            _ => toolTipSenderBattleType.toolTipID,
        };
        toolTipSenderBattleType.toolTipBtn.Clicked.Set(toolTipSenderBattleType.OnBtnToolTip);
    }

    void ShowLeaderSkill(int unit, UTable_PassiveSkill? skill)
    {
        Show(leaderSkillNameLabel, skill?.GetLeaderSkillName() ?? "");
        if (characterLeaderSkillImg.Lives())
            ShowLeaderIcon(characterLeaderSkillImg, skill);
        if (toolTipSenderLeaderSkill is not { } tip)
            return;
        // The id's meaning depends on the type set next, so both must change together: a leader
        // skill goes by the hero's table id, not the skill's, while the text for a missing one is
        // a fixed row.
        tip.toolTipID = skill == null ? noLeaderSkillToolTipID : unit;
        tip.toolTipType = skill == null ? ToolTipCtrl.TOOLTIP_TYPE.Fixed : ToolTipCtrl.TOOLTIP_TYPE.LeaderSkill;
        tip.showType = ToolTipCtrl.SHOW_TYPE.TitleAndDesc;
        tip.toolTipBtn.Clicked.Set(tip.OnBtnToolTip);
    }

    /// <summary>A hero without a leader skill gets a grey flag.</summary>
    public static void ShowLeaderIcon(Sprite icon, UTable_PassiveSkill? skill)
    {
        // Set first in every case, so that without a skill no icon of an earlier hero stays
        // behind.
        icon.Source = new SpriteSource(Resources.Load<Atlas>("atlas/mark"), leaderSkillIconNone);
        skill?.SetLeaderSkillIcon(icon);
    }

    /// <summary>
    /// Reads the callback at the click, so one that is assigned after the card was filled still
    /// counts. The leader skill and battle type tooltips don't pass through here.
    /// </summary>
    public void OnBtnToolTip(ToolTipSender sender) => SetToolTip(sender, ToolTipCallBackEvent);

    void Show(
        UNetworkUnitData hero,
        SKILL_TYPE type,
        int? id,
        TextureWidget? icon,
        Label? name,
        Label? level,
        Sprite? stack,
        ToolTipSender? tip
    )
    {
        var skill = Tables.GetRemoteSkillTable(id ?? 0);
        // The skill type's number is the index, so the hero's levels must have an entry for each
        // type passed in, even where the hero lacks that skill.
        var learned = hero.skillLevels[(int)type];
        // Name, level and guard points come from this row, the picture from the skill itself. A
        // skill without a row for the learned level therefore keeps its picture, while the rest is
        // hidden.
        var row = skill == null ? null : Tables.GetRemoteSkillLevelTable(skill.GetRemoteSkillLevelTableID(learned));
        if (icon.Lives())
            icon.Picture = skill?.GetSkillTexture();
        Show(name, row == null ? "" : Tables.GetGameStringTableText(row.ui_string));
        Show(level, row == null ? "" : $"Lv.{learned}");
        stack.Alive()?.Object.SetActive(row != null);
        if (stack.Lives() && row != null)
            UGameStatices.SetStackCountImg(row.break_point, stack);
        // A sender without skill data is left as it is, its click included.
        if (!tip.Lives() || tip.skillData.Alive() is not { } data)
            return;
        // Written at each fill, since the tooltip opens only later and must describe the hero
        // shown last.
        data.currentType = type;
        data.UnitData = hero;
        data.SimpleSkillUnitTableID = hero.unitTableID;
        tip.toolTipType = hasSimpleSkillToolTips ? ToolTipCtrl.TOOLTIP_TYPE.SkillSimple : ToolTipCtrl.TOOLTIP_TYPE.Skill;
        tip.showType = hasSimpleSkillToolTips ? ToolTipCtrl.SHOW_TYPE.SkillSimple : ToolTipCtrl.SHOW_TYPE.SkillInfo;
        // The large card has its places; a simple text stands beside its skill.
        tip.tablePositionID =
            hasSimpleSkillToolTips ? 0
            : type == SKILL_TYPE.Main ? MainSkillPlace
            : OtherSkillPlace;
        tip.toolTipBtn.Clicked.Set(() => OnBtnToolTip(tip));
    }
}
