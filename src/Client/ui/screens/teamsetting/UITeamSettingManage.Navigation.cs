using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.TeamSetting;

/// <summary>From the editor to other screens.</summary>
public partial class UITeamSettingManage
{
    /// <summary>Opens a hero's page. From there the player goes on through the list, and comes back to the same place in it.</summary>
    protected virtual void ChangeUnitInformScene(long unitNo)
    {
        var data = GetLobbyMenuData();
        data.CurrentTargetUnitUID = unitNo;
        data.CurrentSlotType = Team.GetUnitSlot(unitNo);
        data.editedTeamType = TeamType;
        ScrollUnitManage.SaveCurrentSortType();
        ScrollUnitManage.SaveCurrentScrollViewPos();
        Menus.GoTo(SceneName.HeroInfomation);
    }

    public void OnTeamInformBtn() => OpenWindowOnce("TeamInfomationWindow", UGameStatices.CONST_TAG_TeamInfomationCtrl);

    public virtual void OnBtnGoToStore()
    {
        Player.goToCashStoreCategory = CASH_STORE_DIRECT_CATEGORY.Function;
        Player.openInventoryExpand = true;
        Menus.GoTo(SceneName.Shop);
    }

    public virtual void OnUnitSellBtn() => Menus.GoTo(SceneName.HeroSell);
}
