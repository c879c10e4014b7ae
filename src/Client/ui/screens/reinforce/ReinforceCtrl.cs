using Kestrin.Client.Growth;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.Reinforce;

/// <summary>The reinforce panel: the target, the materials that it consumes, a preview of the result, and the request.</summary>
public sealed class ReinforceCtrl : UIBaseCtrl, ITakesAnswer<ReinForceUnitRes>
{
    public UICharacterStatInform targetUnitInform;
    public MaterialPicker materials;

    public MaterialSlot[] materialSlotList;
    public GrowthPrice price;

    /// <summary>The target's present values, shown beside the preview.</summary>
    public UICharacterStatInform unitInform;
    public UICharacterUpgradeCompareStatInfom compareUnitInform;
    public Label gainLabel;

    public ConfirmCtrl confirmCtrl;
    public ResultCtrl resultCtrl;

    UIScrollUnitManage scrollUnitManage;
    ESortType currentSortType;
    UNetworkUnitData unitData = new();
    UNetworkUnitData preview = new();
    UTable_Unit? unitTable;

    Consumption? sent;

    int TargetStyle => unitTable?.battle_type ?? 0;

    /// <summary>What the chosen materials give at the least.</summary>
    public int Exp => materialSlotList.Sum(slot => slot.GetExp());

    static bool IsAtMaxLevel(UNetworkUnitData hero) => hero.unitLevel >= LevelRules.MaxHeroLevel(Tables, hero.unitGrade);

    public override void OnCreated()
    {
        materials.Changed = Refresh;
        materials.Accepts = IsAbleMaterialUnit;
    }

    /// <summary>Each visit begins with the list in the order that suits reinforcing.</summary>
    public void InitUnitScrollManage(UIScrollUnitManage list)
    {
        scrollUnitManage = list;
        currentSortType = ESortType.BuildUp;
    }

    /// <summary>Takes a target and empties the slots. Without a target the player is sent to choose one.</summary>
    public void SetUnit(long unitNo)
    {
        if (Player.netPlayerData.FindUnitData(unitNo) is not { } hero)
        {
            Menus.GoTo(SceneName.HeroManagement1, backTo: SceneName.Lobby);
            return;
        }
        unitData = hero;
        unitTable = Tables.GetUnitTable(hero.unitTableID);
        targetUnitInform.SetCharacterStatByData(hero);
        unitInform.SetCharacterStatByData(hero);
        scrollUnitManage.CreateReinforceItemList(unitNo, materials.Toggle, currentSortType);
        materials.Begin(scrollUnitManage);
    }

    public void Refresh()
    {
        foreach (var slot in materialSlotList)
            slot.MakeSlot(TargetStyle);
        SetCompareUnitInform();
        CalcurateReinforceCost();
    }

    void SetCompareUnitInform()
    {
        var exp = Exp;
        preview = unitData.Preview(exp: unitData.unitExp + exp);
        compareUnitInform.SetCharacterStat(preview, unitData);
        gainLabel.Text = exp == 0 ? "" : $"+ {exp:N0}";
    }

    void CalcurateReinforceCost() =>
        price.Show(
            GrowthRules.ReinforcePrice(Tables, unitData.unitGrade, unitData.unitLevel, materials.Chosen.Count),
            isReady: materials.Chosen.Count > 0
        );

    /// <summary>This screen's own reasons against a material; the picker has checked the general ones.</summary>
    bool IsAbleMaterialUnit(UNetworkUnitData hero, bool isIgnoreMessage)
    {
        if (!IsAtMaxLevel(preview))
            return isIgnoreMessage || !materials.isSkillUpMaterialUnit(hero, unitData);
        if (!isIgnoreMessage)
            UISystemDialog.ShowSlideMessage(EStrID.UnitBuildUpMaxNotice);
        return false;
    }

    public void OnBtnAutoSelect() => materials.AutoSelect(AutoSelectOrder());

    /// <summary>
    /// Units that are only material come first, then heroes by grade. Within a grade those come first whom the player misses least,
    /// then those of the target's style.
    /// </summary>
    List<UNetworkUnitData> AutoSelectOrder()
    {
        var loss = MaterialPicker.Loss(unitData);
        return
        [
            .. scrollUnitManage
                .GetAllScrollItems()
                // A tutorial leaves the player no choice, so it must not consume a hero who can fight.
                .Where(hero => !Player.isTutorialRunning || IsOnlyMaterial(hero))
                .OrderBy(hero => IsOnlyMaterial(hero) ? default : (hero.Unit.unitGrade, loss(hero.Unit)))
                .ThenBy(hero => hero.Row?.battle_type == TargetStyle ? 0 : 1)
                .ThenBy(hero => hero.Unit.unitGrade)
                .ThenBy(hero => hero.Unit.unitLevel)
                .Select(hero => hero.Unit),
        ];

        static bool IsOnlyMaterial(ScrollHero hero) => hero.Row?.ExclusiveType == EXCLUSIVE_TYPE.Reinfore;
    }

    public void OnBtnReinforce()
    {
        // An event may have ended since the price was shown.
        CalcurateReinforceCost();
        if (IsAtMaxLevel(unitData))
            UISystemDialog.ShowSlideMessage(EStrID.CantMoreReinforce);
        else if (materials.Chosen.Count == 0)
            UISystemDialog.ShowSlideMessage(EStrID.NoMaterialUnit);
        else if (!price.IsAffordable)
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideGoldCharge);
        else if (!materials.Heroes.Any(IsUpperGradeUnit))
            ResistIsAbleHighGradeUnit();
    }

    /// <summary>Warns of a material of a high grade; the player's consent holds for all materials.</summary>
    bool IsUpperGradeUnit(UNetworkUnitData hero)
    {
        if (hero.unitGrade > unitData.unitGrade)
            MaterialPicker.Warn(EStrID.UpperGradeUnitDec, ResistIsAbleHighGradeUnit);
        else if (hero.unitGrade >= Const_ConfirmUpgradeUnitGrade)
            MaterialPicker.Warn(EStrID.Confirm_Upgrade_High_Grade_Unit, ResistIsAbleHighGradeUnit);
        else
            return false;
        return true;
    }

    /// <summary>Goes on to the last question, without a warning or after it.</summary>
    public void ResistIsAbleHighGradeUnit() => confirmCtrl.OpenWindow(materials.Heroes, price.cost, RequestReinforceUnit);

    /// <summary>A refusal needs no handler: the request layer shows it, and the confirm popup stays open.</summary>
    public void RequestReinforceUnit()
    {
        sent = new Consumption(materials.Heroes);
        currentSortType = scrollUnitManage.scrollSort.currentSortType;
        UGameProtocol.instance.REQ_ReinForceUnit(ResponseReinforceSuccess, null, unitData.unitNo, sent.UnitNos);
    }

    void ITakesAnswer<ReinForceUnitRes>.Take(ReinForceUnitRes answer) => ResponseReinforceSuccess(answer);

    public void ResponseReinforceSuccess(object? response)
    {
        confirmCtrl.CloseWindow();
        var before = unitData;
        unitData = Player.netPlayerData.FindUnitData(before.unitNo) ?? before;
        var success = response is ReinForceUnitRes answer ? (ESuccess_Type)answer.nSuccessGrade : ESuccess_Type.Noraml;
        sent?.LeaveSavedTeams();
        resultCtrl.SetPreUnitData(before);
        resultCtrl.SetReinforceResultWindow(unitData, success, materials.Chosen.Count, OnCloseReinforceResultWindow);
        if (sent != null)
            GrowthLog.Reinforced(before, unitData, success, sent);
        sent = null;
    }

    /// <summary>Leaves the screen at maximum level, and during a tutorial.</summary>
    public void OnCloseReinforceResultWindow()
    {
        SetUnit(unitData.unitNo);
        if (GetUIBaseChildComponent<CommonTopMenuCtrl>() is not { } topBar)
            return;
        if (IsAtMaxLevel(unitData) || Player.isTutorialRunning)
            topBar.OnBtnBack();
        topBar.systemMessageManager.heroMaxLevelSystemMessage.ShowHeroMaxLevel();
    }

    public void OnBtnGetOperatorPopup() =>
        CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideUnitLevelUpResource);
}
