using System.Collections;
using Kestrin.Client.Growth;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.SkillLevelUp;

/// <summary>The skill training screen: the main or sub skill of a hero gains a level by consuming heroes of its kind.</summary>
public sealed class MainCtrl : UIScreenCtrl
{
    public SkillCtrl skillCtrl;
    public UnitCtrl unitCtrl;
    public GrowthPrice price;
    public LevelUpConfirmCtrl levelUpConfirmCtrl;

    public UNetworkUnitData UnitData { get; private set; } = new();

    /// <summary>The skill that is chosen.</summary>
    public HeroSkill Skill => new(UnitData, skillCtrl.selectSkillType);

    protected internal override int TitleKey => TextKey.SkillTraining;
    protected override bool ShowsDiscounts => true;

    protected override IEnumerator SetUp()
    {
        SetUnitData();
        yield break;
    }

    public override void ReDrawRunningPlayerResource() => SetUnitData();

    /// <summary>Shows the target as it is now, with empty slots. Without a target the player is sent to choose one.</summary>
    void SetUnitData()
    {
        if (Player.netPlayerData.FindUnitData(GetLobbyMenuData().CurrentTargetUnitUID) is not { } hero)
        {
            Menus.GoTo(SceneName.HeroManagement1, backTo: SceneName.Lobby);
            return;
        }
        UnitData = hero;
        unitCtrl.MakeUnitList();
        skillCtrl.Init();
    }

    /// <summary>What training a skill of this level costs today.</summary>
    public int CalculateCost(int unitTableID, int skillLevel) =>
        price.Discounted(HeroSkill.StepFrom(unitTableID, skillLevel)?.value ?? 0);

    /// <summary>Writes the price on the button, which stays grey.</summary>
    public void SetLevelUpBtn()
    {
        if (Skill.IsAtMaxLevel)
            price.ShowNone();
        else
            price.Show(Skill.NextStep?.value ?? 0, isReady: false);
    }

    /// <summary>The button is green as soon as nothing is missing.</summary>
    public void UpdateCost()
    {
        SetLevelUpBtn();
        if (!Skill.IsAtMaxLevel && unitCtrl.IsRegisteredAllMaterial() && price.IsAffordable)
            GrowthPrice.ShowReady(price.button, true);
    }

    public void OnBtnSkillLevelUp()
    {
        UpdateCost();
        if (Skill.IsAtMaxLevel)
            UISystemDialog.ShowSlideMessage(EStrID.Err_Popup_Msg_SkillLevelUpMax);
        else if (!unitCtrl.IsRegisteredAllMaterial())
            UISystemDialog.ShowSlideMessage(EStrID.Err_Popup_Msg_SkillLevel_Unit);
        else if (!price.IsAffordable)
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideGoldCharge);
        else
            levelUpConfirmCtrl.OpenWindow(Skill, CalculateCost(UnitData.unitTableID, Skill.Level), unitCtrl.GetMaterialUnitNo());
    }
}
