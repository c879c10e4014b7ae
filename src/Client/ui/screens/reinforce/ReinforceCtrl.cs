using Kestrin.Client.Growth;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.Reinforce;

/// <summary>The hero, those it is to learn from, and what it will be then.</summary>
public sealed class ReinforceCtrl : UIBaseCtrl
{
    public UICharacterStatInform targetUnitInform;
    public MaterialPicker materials;
    public GrowthPrice price;

    /// <summary>As it is, beside what it would be.</summary>
    public UICharacterStatInform unitInform;
    public UICharacterUpgradeCompareStatInfom compareUnitInform;
    public Label gainLabel;

    public GrowthConfirmCtrl confirmCtrl;
    public GrowthResultCtrl resultCtrl;

    UNetworkUnitData unitData = new(),
        preview = new();
    UTable_Unit? unitTable;
    UIScrollUnitManage? heroes;
    ESortType order = ESortType.BuildUp;

    static UNetworkPlayerData Account => Player.netPlayerData;

    static int TopLevel(UNetworkUnitData hero) => hero.unitGrade * 10;

    public override void OnCreated()
    {
        materials.Changed = Refresh;
        materials.Accepts = Accepts;
    }

    public void SetUnit(UNetworkUnitData hero, UIScrollUnitManage list)
    {
        (unitData, heroes) = (hero, list);
        unitTable = Tables.GetUnitTable(hero.unitTableID);
        targetUnitInform.SetCharacterStatByData(hero);
        unitInform.SetCharacterStatByData(hero);
        list.CreateReinforceItemList(hero.unitNo, materials.Toggle, order);
        materials.Begin(list, unitTable?.battle_type ?? 0);
    }

    /// <summary>What would come of it, and what it costs.</summary>
    public void Refresh()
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
        Write(gainLabel, exp == 0 ? "" : $"+ {exp:N0}");
        price.Show(materials.Chosen.Count * PriceOfOne());
    }

    int PriceOfOne() =>
        Tables.GetConsumeExpCostTable(unitData.unitLevel) is not { } row
            ? 0
            : unitData.unitGrade switch
            {
                1 => row.grade_1,
                2 => row.grade_2,
                3 => row.grade_3,
                4 => row.grade_4,
                5 => row.grade_5,
                6 => row.grade_6,
                _ => 0,
            };

    bool Accepts(UNetworkUnitData hero, bool quiet)
    {
        if (preview.unitLevel >= TopLevel(preview))
        {
            if (!quiet)
                UISystemDialog.ShowSlideMessage(EStrID.UnitBuildUpMaxNotice);
            return false;
        }
        // One of the same kind could teach a skill instead.
        if (quiet || Tables.GetUnitTable(hero.unitTableID)?.unit_category_ID != unitTable?.unit_category_ID)
            return true;
        UISystemDialog.ShowPopupDialog_Two(
            EStrID.Warring,
            EStrID.SkillUpMaterialUnit,
            EStrID.Resist,
            EStrID.Cancel,
            () => materials.Add(hero.unitNo)
        );
        return false;
    }

    /// <summary>Helpers first, then heroes of low grade; those of the target's style before others.</summary>
    public void OnBtnAutoSelect()
    {
        if (materials.Free == 0)
            return;
        var candidates = heroes!
            .Heroes.Where(hero => hero.Row is { unit_exclusive: < 2 })
            .OrderBy(hero => hero.Row!.unit_exclusive == 1 ? 0 : 1);
        candidates = candidates
            .ThenBy(hero => hero.Row!.unit_exclusive == 1 ? 0 : hero.Unit.unitGrade)
            .ThenBy(hero => hero.Row!.battle_type == unitTable?.battle_type ? 0 : 1)
            .ThenBy(hero => hero.Unit.unitGrade)
            .ThenBy(hero => hero.Unit.unitLevel);
        var before = materials.Free;
        foreach (var hero in candidates.ToList())
            if (materials.Free > 0 && materials.MayUse(hero.Unit, quiet: true))
                materials.Add(hero.Unit.unitNo);
        if (materials.Free == before)
            UISystemDialog.ShowPopupDialog_One(EStrID.Str_Notification, EStrID.NotFoundSelectableResourceUnit, EStrID.Confirm);
    }

    public void OnBtnReinforce()
    {
        if (unitData.unitLevel >= TopLevel(unitData))
            UISystemDialog.ShowSlideMessage(EStrID.CantMoreReinforce);
        else if (materials.Chosen.Count == 0)
            UISystemDialog.ShowSlideMessage(EStrID.NoMaterialUnit);
        else if (!price.IsAffordable)
            ShowHowToGet(8);
        else if (materials.Heroes.Find(hero => hero.unitGrade > unitData.unitGrade || hero.unitGrade >= 4) is { } precious)
            UISystemDialog.ShowPopupDialog_Two(
                EStrID.Warring,
                precious.unitGrade > unitData.unitGrade ? EStrID.UpperGradeUnitDec : EStrID.Confirm_Upgrade_High_Grade_Unit,
                EStrID.Resist,
                EStrID.Cancel,
                Confirm
            );
        else
            Confirm();
    }

    void Confirm() => confirmCtrl.OpenWindow(materials.Heroes, price.cost, RequestReinforceUnit);

    void RequestReinforceUnit()
    {
        var (before, taught) = (unitData, materials.Heroes);
        var gold = Player.playerWallet.GetUserReource(EWalletType.Gold);
        order = heroes!.scrollSort.currentSortType;
        UGameProtocol.instance.REQ_ReinForceUnit(
            answer =>
            {
                confirmCtrl.CloseWindow();
                var after = Account.FindUnitData(before.unitNo)!;
                var success = (ESuccess_Type)((ReinForceUnitRes)answer).nSuccessGrade;
                foreach (var hero in taught)
                    SaveLocalGoAndStopTeamEdit(hero.unitNo);
                GrowthLog.Reinforced(before, after, taught, success - ESuccess_Type.Noraml, gold);
                resultCtrl.OpenWindow(before, after, success, () => Close(after));
            },
            null,
            before.unitNo,
            materials.Chosen
        );
    }

    /// <summary>Whoever has reached the top has nothing more to learn here.</summary>
    void Close(UNetworkUnitData after)
    {
        SetUnit(after, heroes!);
        RunningSceneInPlayerResourceUpdate();
        if (after.unitLevel >= TopLevel(after) || Player.isTutorialRunning)
            GetUIBaseChildComponent<CommonTopMenuCtrl>()?.OnBtnBack();
    }

    public void OnBtnGetOperatorPopup() => ShowHowToGet(1);
}
