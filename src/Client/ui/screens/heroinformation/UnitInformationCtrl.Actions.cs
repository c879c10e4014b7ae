/*
 * Handles the buttons of a hero's page: opening the growth, gear and costume screens, going back
 * to the team editor, locking, selling and the vote window. Go stores the hero's number in the
 * shared lobby menu data before it changes scene, so whatever else the next screen reads from
 * there has to be set before Go is called. A sale passes through the checks in OnUnitSellBtn, the
 * price dialog in UnitSell and the server request, and the page is left only after the success
 * message is confirmed.
 */
using Kestrin.Client.TeamSetting;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.HeroInformation;

/// <summary>What can be done with the hero.</summary>
public sealed partial class UnitInformationCtrl
{
    /// <summary>
    /// GradeToAskTwice is the lowest grade that gets a warning ahead of the price dialog: a hero of
    /// grade 2 goes straight to the price, one of grade 3 is asked about first.
    /// </summary>
    const int GoldImage = 6004,
        GradeToAskTwice = 3,
        AskForHighGrade = TextKey.TheyShoneForManyAJourney;

    /// <summary>Opens a screen with this hero as its target.</summary>
    public void Go(SceneName scene)
    {
        GetLobbyMenuData().CurrentTargetUnitUID = unitData.unitNo;
        Menus.GoTo(scene);
    }

    public void OnOrbBtn() => GoToGear(EEquipItemType.Orb);

    public void OnEmblemBtn() => GoToGear(EEquipItemType.Emblem);

    void GoToGear(EEquipItemType type)
    {
        GetLobbyMenuData().CurrentEquipType = type;
        Go(SceneName.HeroOrb);
    }

    public void OnUltimateUpBtn()
    {
        // A hero whose table row has ultimate 0 is refused like one that has reached grade 6. A
        // hero without a row does not match the pattern and goes on to the screen.
        if (unitData.ultimateGrade == 6 || unitInform.UnitTable is { ultimate: 0 })
            UISystemDialog.ShowSlideMessage(EStrID.CantMoreUltimateUp);
        else
            Go(SceneName.HeroUltimate);
    }

    public void OnClassUpBtn()
    {
        if (unitData.unitGrade >= Const_MaxGrade)
            UISystemDialog.ShowSlideMessage(EStrID.CantClassUpGradeMax);
        else
            Go(SceneName.HeroClassup);
    }

    public void OnCostumeBtn()
    {
        var links = Tables.GetCostumeLinkTableList();
        // Hands over 0 for a hero whose table data is locked or whose category has no costume
        // link, otherwise the first link of the category.
        GetLobbyMenuData().SelectCostumeLinkTableID = Player.IsLockUnitTableData(unitData.unitTableID)
            ? 0
            : links.Find(link => link.unit_category_id == unitInform.UnitTable!.unit_category_ID)?.id ?? 0;
        Go(SceneName.CostumeShop);
    }

    /// <summary>Goes back to the team editor, with this hero chosen for a slot.</summary>
    public void OnTeamSettingBtn()
    {
        Player.isTeamUnitRegReady = true;
        GetLobbyMenuData().CurrentTargetUnitUID = unitData.unitNo;
        TopBar?.OnBtnBack();
    }

    /// <summary>
    /// The change goes to TeamUpdate.Send as a function that writes 0, an empty place, into the
    /// hero's slot. Leaving the page is its callback, not a step that follows the call.
    /// </summary>
    public void OnTeamLiftBtn() =>
        TeamUpdate.Send(
            Account.CurrStageTeamData,
            TeamUpdate.TypeOf(Account.currStageTeamType),
            team => team[team.GetUnitSlot(unitData.unitNo)] = 0,
            () => TopBar?.OnBtnBack()
        );

    public void OnUnitLockBtn() =>
        UGameProtocol.instance.Req_UnitLockReq(ReDrawRunningPlayerResource, null, unitData.unitNo, !unitData.isLockUnit);

    public void OnUnitSellBtn()
    {
        // The first check that fails decides the message, so a locked hero that is also in a team
        // is reported as locked.
        if (unitData.isLockUnit)
            UISystemDialog.ShowSlideMessage(EStrID.CantSellLockUnit);
        else if (Account.IsRegisteredExploreUnit(unitData.unitNo))
            UISystemDialog.ShowSlideMessage(EStrID.Cant_Sell_Unit_In_Expedition);
        else if (Account.IsRegisteredTeam(unitData.unitNo))
            UISystemDialog.ShowSlideMessage(EStrID.CantSellTeamUnit);
        else if (unitData.unitGrade < GradeToAskTwice)
            UnitSell();
        else
            UISystemDialog.ShowPopupDialog_Two(EStrID.Warring, AskForHighGrade, EStrID.Confirm, EStrID.Cancel, UnitSell);
    }

    /// <summary>
    /// The price comes from the hero's grade and shows as 0 if the table has no row for it. Nothing
    /// is sent until the player confirms.
    /// </summary>
    void UnitSell() =>
        UISystemDialog.ShowPopupDialog_CommonCash(
            EStrID.UnitSell,
            EStrID.IsSellUnit,
            EStrID.Sell,
            EStrID.Cancel,
            GoldImage,
            Tables.GetUnitPriceTable(unitData.unitGrade)?.price ?? 0,
            () =>
                UGameProtocol.instance.Req_ItemSellReq(
                    () =>
                    {
                        Player.isLoadedLobbyUnit = false;
                        UISystemDialog.ShowPopupDialog_One(
                            EStrID.UnitSell,
                            EStrID.SuccessUnitSell,
                            EStrID.Confirm,
                            () => TopBar?.OnBtnBack()
                        );
                    },
                    null,
                    EServerSellItemType.Unit,
                    [unitData.unitNo]
                )
        );

    /// <summary>Opens the window with other players' votes on the hero.</summary>
    public void OnUnitVoteBtn() =>
        StartTask(
            OpenWindowScene(
                "EvaluateWindow",
                UGameStatices.CONST_TAG_HeroStaticCtrl,
                then: window => ((HeroStatic.MainCtrl)window).MakeContents(HeroStatic.TOP_TOGGLE.HeroVote, unitData)
            )
        );
}
