using Kestrin.Client.Growth;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.ClassUp;

/// <summary>The class-up panel: the target, the heroes that it consumes, a preview of the next grade, and the request.</summary>
public sealed class ClassUpCtrl : UIBaseCtrl
{
    public UICharacterStatInform targetUnitInform;

    /// <summary>The target's present values, shown beside the preview.</summary>
    public UICharacterStatInform unitInform;
    public UICharacterCompareClassUpInform compareUnitInform;

    /// <summary>The row of stars for each grade from 2 on.</summary>
    public SceneObject[] nextGradeRows;
    public MaterialPicker materials;

    /// <summary>In each empty slot, the stars that a material must have.</summary>
    public Sprite[] gradeSprites;
    public GrowthPrice price;
    public ConfirmCtrl confirmCtrl;
    public ResultCtrl resultCtrl;

    UIScrollUnitManage scrollUnitManage;
    UNetworkUnitData unitData = new();

    /// <summary>Nothing at the last grade.</summary>
    UTable_UnitClassUp? unitClassUpTable;

    bool IsAtMaxLevel => unitData.unitLevel == LevelRules.MaxHeroLevel(Tables, unitData.unitGrade);

    public override void OnCreated()
    {
        materials.Changed = CheckBtnDisable;
        materials.Accepts = IsAbleMaterialUnit;
    }

    public void InitUnitScrollManage(UIScrollUnitManage list) => scrollUnitManage = list;

    /// <summary>Takes a target and empties the slots. Without a target the player is sent to choose one.</summary>
    public void SetUnit(long unitNo)
    {
        if (Player.netPlayerData.FindUnitData(unitNo) is not { } hero)
        {
            Menus.GoTo(SceneName.HeroManagement1, backTo: SceneName.Lobby);
            return;
        }
        unitData = hero;
        unitClassUpTable = GrowthRules.ClassUpStep(Tables, hero.unitGrade);
        targetUnitInform.SetCharacterStatByData(hero);
        unitInform.SetCharacterStatByData(hero);
        SetCompareUnitInform();
        foreach (var stars in gradeSprites)
            HeroStars.Show(stars, null, unitClassUpTable?.grade ?? 0, 0);
        scrollUnitManage.CreateClassUpItemList(unitNo, materials.Toggle);
        materials.Begin(scrollUnitManage, unitClassUpTable?.count ?? 0);
        CalcurateReinforceCost();
    }

    void SetCompareUnitInform()
    {
        var preview = unitClassUpTable == null ? unitData : unitData.Preview(grade: unitData.unitGrade + 1, exp: 0);
        compareUnitInform.SetCharacterStat(preview, unitData);
        ResultCtrl.ShowStarRow(nextGradeRows, preview);
    }

    public void CalcurateReinforceCost()
    {
        if (unitClassUpTable == null)
            price.ShowNone();
        else
            price.Show(unitClassUpTable.cost);
        CheckBtnDisable();
    }

    /// <summary>The button is grey until all slots are filled and the gold suffices.</summary>
    public void CheckBtnDisable() =>
        GrowthPrice.ShowReady(price.button, unitClassUpTable != null && materials.Free == 0 && price.IsAffordable);

    /// <summary>This screen's own reasons against a material; the picker has checked the general ones.</summary>
    bool IsAbleMaterialUnit(UNetworkUnitData hero, bool isIgnoreMessage)
    {
        EStrID? reason =
            hero.unitGrade != unitData.unitGrade ? EStrID.Error_IsNotEqualGradeMaterialLevel
            : !IsAtMaxLevel ? EStrID.Error_LackLevelClassUpTarget
            : null;
        if (reason == null)
            return isIgnoreMessage || !materials.isSkillUpMaterialUnit(hero, unitData);
        if (!isIgnoreMessage)
            UISystemDialog.ShowSlideMessage(reason.Value);
        return false;
    }

    /// <summary>Units that are only material come first, then the heroes whom the player misses least, from the lowest level on.</summary>
    public void OnBtnAutoSelect()
    {
        var loss = MaterialPicker.Loss(unitData);
        materials.AutoSelect(
            scrollUnitManage
                .GetAllScrollItems()
                .OrderBy(hero => hero.Row?.ExclusiveType == EXCLUSIVE_TYPE.ClassUp ? -1 : loss(hero.Unit))
                .ThenBy(hero => hero.Unit.unitLevel)
                .Select(hero => hero.Unit)
        );
    }

    public void OnBtnClassUp()
    {
        // An event may have ended since the price was shown.
        CalcurateReinforceCost();
        if (unitClassUpTable == null)
            UISystemDialog.ShowSlideMessage(TextKey.NoStarLeftToEarn);
        else if (materials.Free > 0)
            UISystemDialog.ShowSlideMessage(EStrID.Error_IsNotFullClassUpMaterial);
        else if (!price.IsAffordable)
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideGoldCharge);
        else if (!IsAtMaxLevel)
            UISystemDialog.ShowSlideMessage(EStrID.Error_LackLevelClassUpTarget);
        else
            confirmCtrl.OpenWindow(materials.Heroes, price.cost, RequestClassUpUnit);
    }

    /// <summary>A refusal needs no handler: the request layer shows it, and the confirm popup stays open.</summary>
    public void RequestClassUpUnit()
    {
        var sent = new Consumption(materials.Heroes);
        UGameProtocol.instance.REQ_UnitClassUpReq(() => ResponseClassUpSuccess(sent), null, unitData.unitNo, sent.UnitNos);
    }

    /// <summary>The panel stays as it is: closing the result leaves the screen.</summary>
    void ResponseClassUpSuccess(Consumption sent)
    {
        confirmCtrl.CloseWindow();
        var before = unitData;
        unitData = Player.netPlayerData.FindUnitData(before.unitNo) ?? before;
        resultCtrl.SetClassUpResultWindow(unitData);
        sent.LeaveSavedTeams();
        GrowthLog.ClassedUp(before, unitData, sent);
    }

    public void OnBtnGetOperatorPopup() =>
        CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideUnitClassUpResource);
}
