using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.TeamSetting;

/// <summary>From the editor to other screens.</summary>
public partial class UITeamSettingManage
{
    /// <summary>Where the hero's page leads back to.</summary>
    protected virtual string OwnScene => UGameStatices.CONST_HeroManagement;

    /// <summary>Opens a hero's page. From there the player goes on through the list, and comes back to the same place in it.</summary>
    protected virtual void ChangeUnitInformScene(long unitNo)
    {
        var data = GetLobbyMenuData();
        (data.CurrentTargetUnitUID, data.CurrentSlotType) = (unitNo, Team.GetUnitSlot(unitNo));
        ScrollUnitManage.SaveCurrentSortType();
        ChangeScene(ESceneModeType.Scene_HeroInformation, "HeroInfomation", OwnScene);
    }

    public void OnTeamInformBtn() =>
        StartTask(OpenWindowScene("TeamInfomationWindow", UGameStatices.CONST_TAG_TeamInfomationCtrl));

    public virtual void OnBtnGoToStore()
    {
        Player.goToCashStoreCategory = CASH_STORE_DIRECT_CATEGORY.Function;
        Player.openInventoryExpand = true;
        ChangeScene(ESceneModeType.Scene_CashStore, "Shop", OwnScene);
    }

    public void OnUnitSellBtn() => ChangeScene(ESceneModeType.Scene_HeroManagement_UnitSell, "HeroSell", OwnScene);
}
