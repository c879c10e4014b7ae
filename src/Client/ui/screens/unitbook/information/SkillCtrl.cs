using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ToolTipCtrl;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.UnitBook.Information;

/// <summary>A hero's four skills, one at a time.</summary>
public sealed class SkillCtrl : CategoryPanelCtrl
{
    public enum SKILL_TYPE
    {
        Main,
        Sub,
        Leader,
        ChainSkill,
    }

    public SkillSlot mainSkillSlot,
        subSkillSlot,
        chainSkillSlot;
    public Toggle[] skillToggle;
    public SceneObject[] skillRoot;
    public Sprite leaderSkillTexture;
    public Label leaderSkillNameLabel,
        leaderSkillDescLabel;
    public SceneObject noLeaderSkillRoot,
        noSkillRoot;

    /// <summary>The panel's background, and the one for Chinese.</summary>
    public SceneObject enBG,
        twBG;

    protected override MainCtrl.CATEGORY_TOGGLE_TYPE Category => MainCtrl.CATEGORY_TOGGLE_TYPE.Skill;

    static UTable_PassiveSkill? LeaderSkill =>
        Tables.GetPassiveSkillTable(Tables.GetRemoteStatTable(MainCtrl.HeroID)?.leader_skill_id ?? 0);

    protected override void Fill()
    {
        enBG.SetActive(!UGameStatices.IsChinese);
        twBG.SetActive(UGameStatices.IsChinese);
        mainSkillSlot.MakeContents(SkillSlot.SKILL_TYPE.Main);
        SwapSkill(SKILL_TYPE.Main);
        skillToggle[(int)SKILL_TYPE.Main].Value = true;
    }

    public void OnToggleMain() => Open(SKILL_TYPE.Main, () => mainSkillSlot.MakeContents(SkillSlot.SKILL_TYPE.Main));

    public void OnToggleSub() => Open(SKILL_TYPE.Sub, () => subSkillSlot.MakeContents(SkillSlot.SKILL_TYPE.Sub));

    public void OnToggleLeader() => Open(SKILL_TYPE.Leader, SetLeaderSkill);

    public void OnToggleChain() => Open(SKILL_TYPE.ChainSkill, () => chainSkillSlot.MakeContents(SkillSlot.SKILL_TYPE.Chain));

    void Open(SKILL_TYPE type, Action fill)
    {
        if (!BookTabs.Opens(false))
            return;
        fill();
        SwapSkill(type);
    }

    void SwapSkill(SKILL_TYPE type)
    {
        var isExclusiveUnit = MainCtrl.Hero?.ExclusiveType != EXCLUSIVE_TYPE.None;
        var lacksLeaderSkill = !isExclusiveUnit && type == SKILL_TYPE.Leader && LeaderSkill == null;
        skillRoot.ShowOnly(isExclusiveUnit || lacksLeaderSkill ? -1 : (int)type);
        noSkillRoot.SetActive(isExclusiveUnit);
        noLeaderSkillRoot.SetActive(lacksLeaderSkill);
    }

    void SetLeaderSkill()
    {
        var skill = LeaderSkill;
        leaderSkillNameLabel.Text = skill?.GetLeaderSkillName() ?? "";
        leaderSkillDescLabel.Text = skill?.GetLeaderSkillDec() ?? "";
        leaderSkillTexture.Object.SetActive(skill != null);
        UGameStatices.SetImage(skill?.icon_id ?? 0, leaderSkillTexture);
    }

    /// <summary>The slots keep their levels while other tabs are open, and forget them with the page.</summary>
    public override void OnDisabled()
    {
        foreach (var slot in (SkillSlot[])[mainSkillSlot, subSkillSlot, chainSkillSlot])
            slot.Forget();
    }
}

/// <summary>A main, sub or chain skill, at the level that the player steps to.</summary>
public sealed class SkillSlot : UIBaseCtrl
{
    public enum SKILL_TYPE
    {
        Main,
        Sub,
        Chain,
    }

    public TextureWidget texture;
    public Label nameLabel,
        descLabel,
        coolTimeLabel,
        rangeLabel;
    public Sprite rangeSprite,
        breakPointSprite;
    public Label[] effectLabel;
    public Sprite[] effectSprite;
    public SceneObject[] effectActiveRoot,
        effectInActiveRoot;
    public ToolTipSender[] toolTipSender;
    public ToolTipSender targetIconToolTipSender;
    public BookStepper levelStepper;

    SKILL_TYPE skillType;
    UTable_RemoteSkill? skill;
    List<int> skillLevelIDList = [];
    int oldUnitTableID;
    int selectSkillLevel = 1;

    /// <summary>A level that was picked for another hero doesn't count.</summary>
    public int SelectSkillLevel => oldUnitTableID == MainCtrl.HeroID ? selectSkillLevel : 1;

    public void MakeContents(SKILL_TYPE type)
    {
        skillType = type;
        if (Tables.GetRemoteStatTable(MainCtrl.HeroID) is not { } stat)
            return;
        selectSkillLevel = SelectSkillLevel;
        oldUnitTableID = MainCtrl.HeroID;
        SetSkillList(stat);
        levelStepper.Object.SetActive(type != SKILL_TYPE.Chain && skillLevelIDList.Count > 0);
        Step(0);
    }

    void SetSkillList(UTable_RemoteStat stat)
    {
        skill = Tables.GetRemoteSkillTable(
            skillType switch
            {
                SKILL_TYPE.Main => stat.main_skill_id,
                SKILL_TYPE.Sub => stat.sub_skill_id,
                _ => stat.chain_skill_id,
            }
        );
        var levels = skillType == SKILL_TYPE.Chain ? 1 : UGameDefine.Const_MaxSkillLevel;
        skillLevelIDList =
            skill == null ? [] : [.. Enumerable.Range(1, levels).Select(skill.GetRemoteSkillLevelTableID).Select(ShownRow)];
    }

    /// <summary>A level is described by the row that bears its first ability's number, or else by its own.</summary>
    static int ShownRow(int levelID) =>
        int.TryParse(Tables.GetRemoteSkillLevelTable(levelID)?.skill_ability1.Split('/')[0], out var ability)
        && Tables.GetRemoteSkillLevelTable(ability) != null
            ? ability
            : levelID;

    public void OnBtnSkillLevelDown() => Step(-1);

    public void OnBtnSkillLevelUp() => Step(1);

    void Step(int by)
    {
        selectSkillLevel = Math.Clamp(selectSkillLevel + by, 1, UGameDefine.Const_MaxSkillLevel);
        levelStepper.ShowBounds(selectSkillLevel, 1, UGameDefine.Const_MaxSkillLevel);
        texture.Picture = skill?.GetSkillTexture();
        SetLevel(Tables.GetRemoteSkillLevelTable(skillLevelIDList.ElementAtOrDefault(selectSkillLevel - 1)));
        SetEffects(Tables.GetRemoteSkillLevelTable(skill?.level1 ?? 0));
    }

    void SetLevel(UTable_RemoteSkillLevel? row)
    {
        var name = Tables.GetGameStringTableText(row?.ui_string ?? 0);
        nameLabel.Text = row == null || skillType == SKILL_TYPE.Chain ? name : $"Lv.{selectSkillLevel} {name}";
        descLabel.Text = row?.GetSkillDec() ?? "";
        coolTimeLabel.Text =
            row == null ? ""
            : skillType == SKILL_TYPE.Chain ? $"{row.chain_skill_point}"
            : MakeTimeStrFromSeconds(row.skill_cool_time1 * 0.001, true, true, true, true);
        ShowCondition(row?.drag_icon ?? 0, rangeLabel, rangeSprite);
        breakPointSprite.SpriteName = "";
        if (row != null)
            UGameStatices.SetStackCountImg(row.break_point, breakPointSprite);
    }

    void SetEffects(UTable_RemoteSkillLevel? firstLevel)
    {
        SetToolTip(targetIconToolTipSender, firstLevel?.drag_icon ?? 0);
        for (var i = 0; i < effectLabel.Length; i++)
        {
            var condition = firstLevel?.GetConditionID(i) ?? 0;
            var exists = ShowCondition(condition, effectLabel[i], effectSprite[i]);
            effectActiveRoot[i].SetActive(exists);
            effectInActiveRoot[i].SetActive(!exists);
            SetToolTip(toolTipSender[i], condition);
        }
    }

    static bool ShowCondition(int id, Label label, Sprite sprite)
    {
        label.Text = "";
        sprite.SpriteName = "";
        if (Tables.GetConditionExpain(id) is not { } condition || Tables.GetGameImgTable(condition.icon_id) is not { } icon)
            return false;
        label.Text = Tables.GetGameStringTableText(condition.name_string);
        icon.SettingSpriteImg(sprite);
        return true;
    }

    static void SetToolTip(ToolTipSender sender, int condition)
    {
        sender.toolTipID = condition;
        sender.toolTipType = TOOLTIP_TYPE.SkillConditionExpain;
        sender.showType = SHOW_TYPE.TitleAndDesc;
        if (Tables.GetConditionExpain(condition) == null)
            sender.toolTipBtn.Clicked.Clear();
        else
            sender.toolTipBtn.Clicked.Set(sender.OnBtnToolTip);
    }

    public void Forget()
    {
        skill = null;
        skillLevelIDList = [];
        oldUnitTableID = 0;
    }
}
