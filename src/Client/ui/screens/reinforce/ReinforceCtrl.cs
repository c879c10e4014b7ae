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
    /// <summary>From this grade on the player is warned before a hero is consumed.</summary>
    const int HighGrade = 4;

    public UICharacterStatInform targetUnitInform;
    public MaterialPicker materials;
    public GrowthPrice price;

    /// <summary>The target's present values, shown beside the preview.</summary>
    public UICharacterStatInform unitInform;
    public UICharacterUpgradeCompareStatInfom compareUnitInform;
    public Label gainLabel;

    public GrowthConfirmCtrl confirmCtrl;
    public GrowthResultCtrl resultCtrl;

    UIScrollUnitManage scrollUnitManage;
    ESortType currentSortType;
    UNetworkUnitData unitData = new();
    UNetworkUnitData preview = new();
    UTable_Unit? unitTable;

    /// <summary>The state when the request was sent: the answer replaces all records of heroes.</summary>
    sealed record Sent(UNetworkUnitData Target, List<UNetworkUnitData> Materials, int Gold);

    Sent? sent;

    int TargetStyle => unitTable?.battle_type ?? 0;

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
        materials.Begin(scrollUnitManage, TargetStyle);
    }

    public void Refresh()
    {
        SetCompareUnitInform();
        CalcurateReinforceCost();
    }

    void SetCompareUnitInform()
    {
        var exp = materials.Exp;
        preview = new UNetworkUnitData(
            0,
            unitData.unitTableID,
            unitData.unitGrade,
            unitData.ultimateGrade,
            unitData.unitExp + exp,
            titleID: unitData.EquipTitle,
            costumeNo: unitData.EquipCostumeNo,
            costumeTableID: unitData.EquipCostumeTableID
        );
        unitData.EquipOrb.CopyTo(preview.EquipOrb, 0);
        unitData.EquipEmblem.CopyTo(preview.EquipEmblem, 0);
        compareUnitInform.SetCharacterStat(preview, unitData);
        gainLabel.Text = exp == 0 ? "" : $"+ {exp:N0}";
    }

    void CalcurateReinforceCost() =>
        price.Show(GrowthRules.ReinforcePrice(Tables, unitData.unitGrade, unitData.unitLevel, materials.Chosen.Count));

    /// <summary>This screen's own reasons against a material; the picker has checked the general ones.</summary>
    bool IsAbleMaterialUnit(UNetworkUnitData hero, bool isIgnoreMessage)
    {
        if (!IsAtMaxLevel(preview))
            return isIgnoreMessage || !isSkillUpMaterialUnit(hero);
        if (!isIgnoreMessage)
            UISystemDialog.ShowSlideMessage(EStrID.UnitBuildUpMaxNotice);
        return false;
    }

    /// <summary>A hero of the target's kind could raise a skill instead, so it is added only when the player confirms.</summary>
    bool isSkillUpMaterialUnit(UNetworkUnitData hero)
    {
        if (Tables.GetUnitTable(hero.unitTableID)?.unit_category_ID != unitTable?.unit_category_ID)
            return false;
        Warn(EStrID.SkillUpMaterialUnit, () => materials.Add(hero.unitNo));
        return true;
    }

    static void Warn(EStrID text, Action confirmed) =>
        UISystemDialog.ShowPopupDialog_Two(EStrID.Warring, text, EStrID.Resist, EStrID.Cancel, confirmed);

    public void OnBtnAutoSelect()
    {
        var freeBefore = materials.Free;
        if (freeBefore == 0)
            return;
        foreach (var hero in AutoSelectOrder())
            if (materials.Free > 0 && materials.MayUse(hero, quiet: true))
                materials.Add(hero.unitNo);
        if (materials.Free == freeBefore)
            UISystemDialog.ShowPopupDialog_One(EStrID.Str_Notification, EStrID.NotFoundSelectableResourceUnit, EStrID.Confirm);
    }

    /// <summary>Units that are only material come first, then heroes by grade; within each group the target's style leads.</summary>
    List<UNetworkUnitData> AutoSelectOrder() =>
        [
            .. scrollUnitManage
                .GetAllScrollItems()
                .OrderBy(hero => hero.Row?.ExclusiveType == EXCLUSIVE_TYPE.Reinfore ? 0 : hero.Unit.unitGrade)
                .ThenBy(hero => hero.Row?.battle_type == TargetStyle ? 0 : 1)
                .ThenBy(hero => hero.Unit.unitGrade)
                .ThenBy(hero => hero.Unit.unitLevel)
                .Select(hero => hero.Unit),
        ];

    public void OnBtnReinforce()
    {
        if (IsAtMaxLevel(unitData))
            UISystemDialog.ShowSlideMessage(EStrID.CantMoreReinforce);
        else if (materials.Chosen.Count == 0)
            UISystemDialog.ShowSlideMessage(EStrID.NoMaterialUnit);
        else if (!price.IsAffordable)
            ShowHowToGet(GetOperatorContentType.GuideGoldCharge);
        else if (!materials.Heroes.Any(IsUpperGradeUnit))
            OpenConfirm();
    }

    /// <summary>Warns of a material of a high grade; the player's consent holds for all materials.</summary>
    bool IsUpperGradeUnit(UNetworkUnitData hero)
    {
        if (hero.unitGrade > unitData.unitGrade)
            Warn(EStrID.UpperGradeUnitDec, OpenConfirm);
        else if (hero.unitGrade >= HighGrade)
            Warn(EStrID.Confirm_Upgrade_High_Grade_Unit, OpenConfirm);
        else
            return false;
        return true;
    }

    void OpenConfirm() => confirmCtrl.OpenWindow(materials.Heroes, price.cost, RequestReinforceUnit);

    /// <summary>A refusal needs no handler: the request layer shows it, and the confirm popup stays open.</summary>
    public void RequestReinforceUnit()
    {
        sent = new Sent(unitData, materials.Heroes, Player.playerWallet.GetUserReource(EWalletType.Gold));
        currentSortType = scrollUnitManage.scrollSort.currentSortType;
        UGameProtocol.instance.REQ_ReinForceUnit(ResponseReinforceSuccess, null, unitData.unitNo, materials.Chosen);
    }

    void ITakesAnswer<ReinForceUnitRes>.Take(ReinForceUnitRes answer) => ResponseReinforceSuccess(answer);

    public void ResponseReinforceSuccess(object? response)
    {
        confirmCtrl.CloseWindow();
        var before = sent?.Target ?? unitData;
        unitData = Player.netPlayerData.FindUnitData(before.unitNo) ?? before;
        var success = response is ReinForceUnitRes answer ? (ESuccess_Type)answer.nSuccessGrade : ESuccess_Type.Noraml;
        foreach (var consumed in materials.Chosen)
            SaveLocalGoAndStopTeamEdit(consumed);
        resultCtrl.OpenWindow(before, unitData, success, OnCloseReinforceResultWindow);
        if (sent != null)
            GrowthLog.Reinforced(before, unitData, sent.Materials, success, sent.Gold);
        sent = null;
    }

    /// <summary>Leaves the screen at maximum level, and during a tutorial.</summary>
    public void OnCloseReinforceResultWindow()
    {
        SetUnit(unitData.unitNo);
        RunningSceneInPlayerResourceUpdate();
        if (GetUIBaseChildComponent<CommonTopMenuCtrl>() is not { } topBar)
            return;
        if (IsAtMaxLevel(unitData) || Player.isTutorialRunning)
            topBar.OnBtnBack();
        var messages = topBar.systemMessageManager;
        messages.StartTask(messages.heroMaxLevelSystemMessage.ShowHeroMaxLevel());
    }

    public void OnBtnGetOperatorPopup() => ShowHowToGet(GetOperatorContentType.GuideUnitLevelUpResource);
}
