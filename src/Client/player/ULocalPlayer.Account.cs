using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>The own account after the server's answers: as a whole, or in single pieces.</summary>
public sealed partial class ULocalPlayer
{
    /// <summary>
    /// Grows with every answer of the server, since any of them may change the account. What shows the account compares this number in
    /// its frame, so that nobody has to tell it.
    /// </summary>
    public int accountChanges { get; internal set; }

    /// <summary>Replaces the whole account.</summary>
    public void WebClientMode_PlayerInfoSetting(_USER_INFO info)
    {
        netPlayerData.isHasMail = info.IsExistsMail;
        // The account knows the guild's number only.
        if (netPlayerData.guildNo != info.GuildNo)
            netPlayerData.pvpData.guildName = "";
        netPlayerData.guildNo = info.GuildNo;
        playerSceneData.secretStagePoint = info.StagePoint;
        playerWallet = new UPlayerRsourceWallet(info);
        playerSceneData.SetClearStages(info._dicClearedStage);
        WebClientMode_UpdateCollectItemInfo(info._listCollectItemInfo);
        WebClientMode_AchieveList(info._listAchieveInfo, info.AchievePoint);
        netPlayerData.exAchievementList = [.. info._listExAchieveInfo];
        netPlayerData.packageProductInfoList = info._listPackageInfo;
        SetUser(netPlayerData, info);
    }

    /// <summary>Titles come before the heroes who wear them.</summary>
    static void SetUser(UNetworkUserData user, _USER_INFO info)
    {
        user.SetUserTitleData(info._listAcquiredTitle);
        WebClientMode_SetVisitUserInfo(user, info);
        SetUserInvenMaxCount(user, info);
    }

    public static void SetUserInvenMaxCount(UNetworkUserData user, _USER_INFO info) =>
        user.unitInvenMaxCount = info.UnitSlotMaxCount;

    /// <summary>All that another player's page tells: no titles, and not how many heroes there is room for.</summary>
    public static void WebClientMode_SetVisitUserInfo(UNetworkUserData user, _USER_INFO info)
    {
        user.SetUserLevel(info.Exp);
        user.SetUserUnitData(info._listUnitInfo);
        user.SetUserOrbData(info._listOrbInfo);
        user.SetUserCostumeData(info._listCostumeInfo);
        user.SetUserTeamSetting(info._listTeamInfo);
        user.SetUserLastPlayLeaderUnit(info.LeaderUnitNo);
    }

    /// <summary>Replaces all crystals.</summary>
    public void WebClientMode_SetPlayerCrystal(List<_CRYSTAL_INFO> crystals)
    {
        for (var kind = EMaterial.LowQ_Crystal; kind <= EMaterial.Lengend_Rainbow; kind++)
            playerWallet.SetUltimateMaterial(kind, 0);
        playerWallet.SetInitCrystal(crystals);
    }

    public void WebClientMode_UpdateCollectItemInfo(List<_COLLECT_ITEM_INFO> items) =>
        netPlayerData.collectItemInfoList = [.. items];

    /// <summary>For items that are alone in their category.</summary>
    public void WebClientMode_UpdateCollectItemInfo(_COLLECT_ITEM_INFO item)
    {
        var items = netPlayerData.collectItemInfoList;
        var place = items.FindIndex(other => other.CateId == item.CateId);
        if (place >= 0)
            items.RemoveAt(place);
        items.Add(item);
    }

    /// <summary>Heroes whose title has changed.</summary>
    public void WebClientMode_UpdateUnitTitleItem(List<_UNIT_INFO> units)
    {
        foreach (var info in units)
            if (netPlayerData.FindUnitData(info._nUnitNo) is { } unit)
                unit.EquipTitle = info._nTitleId;
        netPlayerData.UpdateUnitTitle();
    }

    public void WebClientMode_UnQuipTitleItem(UnEquipUnitTitleRes res)
    {
        if (netPlayerData.FindUnitData(res.nUnEquipUnitNo) is { } unit)
            unit.EquipTitle = 0;
        netPlayerData.UpdateUnitTitle();
    }

    public void WebClientMode_UpdateUnitUltimateShow(long unitNo, byte showNonUltimate)
    {
        if (netPlayerData.FindUnitData(unitNo) is { } unit)
            unit.isShowNonUltimate = showNonUltimate != 0;
    }

    /// <summary>An orb or emblem as it is now, with its new wearer.</summary>
    public void WebClientMode_UpdateOrbInfo(_ORB_INFO orb)
    {
        netPlayerData.AddOrbData(orb);
        netPlayerData.UpdateOrbData();
    }

    public void WebClientMode_UpdateCostumeInfo(_COSTUME_INFO costume) => WebClientMode_UpdateCostumeInfo([costume]);

    public void WebClientMode_UpdateCostumeInfo(List<_COSTUME_INFO> costumes)
    {
        foreach (var costume in costumes)
            netPlayerData.AddCostumeData(costume);
        netPlayerData.UpdateUserCostumeData();
    }

    /// <summary>Notes who puts on what, and from whom it is taken. To be called before the costumes change.</summary>
    public void KestrinLog_EquipCostume(List<_COSTUME_INFO> costumes, int equipType)
    {
        foreach (var costume in costumes)
        {
            var before = netPlayerData.FindCostumeData(costume.CostumeNo)?.useUnitNo ?? 0;
            KestrinLogAPI.EquipCostume(
                equipType,
                costume.CostumeId,
                costume.UnitNo,
                netPlayerData.FindUnitToTableID(costume.UnitNo),
                before,
                netPlayerData.FindUnitToTableID(before)
            );
        }
    }

    public void WebClientMode_SetUserMailList(List<_MAIL_INFO> mails) => netPlayerData.DeleteMail(mails);

    public void WebClientMode_AcquireUnitList(List<int> units)
    {
        netPlayerData.SetAcquiredUnitList(units);
        netPlayerData.SetAcquiredUnitList4Summon(units);
    }
}
