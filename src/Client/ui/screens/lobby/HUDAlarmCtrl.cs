using System.Globalization;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>
/// The dots that mark what waits. Some follow from the account and the settings, <see cref="rules"/>; others are lit by what the
/// server answers and stay until the lobby is shown again.
/// </summary>
public sealed class HUDAlarmCtrl : UIBaseCtrl
{
    const int MakesUnit = 2; // type of what items combine to

    static readonly Dictionary<ALARM_TYPE, Func<bool>> rules = new()
    {
        [ALARM_TYPE.Achievement] = () => Player.achieveManager.isNoticeLobby,
        [ALARM_TYPE.Guild] = () =>
            Player.netPlayerData.guildNo != 0
            && (Player.achieveManager.isNoticeLobbyGuild || Player.playerWallet.GetStaminaCount(EStaminaType.GuildRaid) > 0),
        [ALARM_TYPE.GuideMission] = () => !Player.achieveManager.IsAllClearGuildMission(),
        [ALARM_TYPE.EventAchievement] = () => Player.achieveManager.noticeEventAchievementSet.Count > 0,
        [ALARM_TYPE.UnitBook] = () => IsUnitBookWaiting,
        [ALARM_TYPE.Summon] = IsPieceComplete,
        [ALARM_TYPE.Expedition] = () => IsOver(Settings.expeditionAirshipEndTime) || IsOver(Settings.expeditionExploreEndTime),
        [ALARM_TYPE.ExpeditionResource] = () => IsOver(Settings.expeditionResourceEndTime),
        [ALARM_TYPE.Buddy] = () => IsFriendWaiting,
        [ALARM_TYPE.RubyStore] = () => Settings.rubyStoreRefreshTime != $"{Player.GetNowTime().DayOfWeek}",
    };

    /// <summary>Only the server knows about these.</summary>
    static readonly ALARM_TYPE[] litByServer = [ALARM_TYPE.DailySummon, ALARM_TYPE.TimeStore];

    /// <summary>By <see cref="ALARM_TYPE"/>.</summary>
    public SceneObject?[] alarmMarks;

    /// <summary>On the button of the window that holds some of the others.</summary>
    public SceneObject alarmMarkEtc,
        etcWindowRoot;

    /// <summary>On the offers that nobody has looked at, and on the button that folds them out.</summary>
    public SceneObject package7Day,
        packageOnePlusOne,
        packageMonth,
        packageSkill,
        populaMark;

    static FClientSaveData Settings => UClientGameDataUtil.clientData;

    public static bool IsUnitBookWaiting => Player.IsHeroBookNoticeHero() || Player.isNoticeCollectHeroBook;

    /// <summary>A player has asked to be a friend and has no answer yet.</summary>
    public static bool IsFriendWaiting => Player.friendDataManage.GetFriendListByType(eFriendState.WAIT_ACCEPT).Count > 0;

    /// <summary>Each time the lobby is shown.</summary>
    public void Init()
    {
        InitLocal();
        InitOther();
        SetLocalAlarm();
        UdpatePackageProductAlarmMark();
    }

    public override void ReDrawRunningPlayerResource()
    {
        InitLocal();
        SetLocalAlarm();
        UdpatePackageProductAlarmMark();
    }

    void InitLocal() => Clear(type => !litByServer.Contains(type));

    void InitOther() => Clear(litByServer.Contains);

    void Clear(Predicate<ALARM_TYPE> isMeant)
    {
        foreach (var type in Enum.GetValues<ALARM_TYPE>())
            if (isMeant(type))
                Show(type, false);
    }

    void SetLocalAlarm()
    {
        foreach (var (type, isWaiting) in rules)
            if (isWaiting())
                OpenAlarm(type);
    }

    public void OpenAlarm(ALARM_TYPE type) => Show(type, true);

    void Show(ALARM_TYPE type, bool on)
    {
        if ((int)type >= alarmMarks.Length)
            return;
        alarmMarks[(int)type].Alive()?.SetActive(on);
        // The guide's dot stays for weeks; it would hide the news of the others.
        var news = alarmMarks.Where((_, kind) => kind != (int)ALARM_TYPE.GuideMission);
        alarmMarkEtc.SetActive(news.Any(mark => mark is { ActiveSelf: true } && mark.IsBelow(etcWindowRoot)));
    }

    public void UdpatePackageProductAlarmMark()
    {
        (SceneObject Mark, ePackageCate Category, bool IsTouched)[] packages =
        [
            (package7Day, ePackageCate.PACKAGE_7_DAY, Player.isTouchedPackage7),
            (packageOnePlusOne, ePackageCate.PACKAGE_RUBY_PLUS, Player.isTouchedPackageOnePlusOne),
            (packageMonth, ePackageCate.PACKAGE_MONTHLY_1, Player.isTouchedPackageMonth),
            (packageSkill, ePackageCate.PACKAGE_SKILL, Player.isTouchedPackageSkill),
        ];
        foreach (var (mark, category, isTouched) in packages)
            mark.SetActive(!isTouched && !CashStore.PackageProduct.Ctrl.MainCtrl.IsOpenPackage(category));
        // A hidden button doesn't count: nobody could press it to put the dot out.
        var isNew = !Player.IsCashProductOff && packages.Any(one => one.Mark is { ActiveSelf: true, Parent.ActiveSelf: true });
        populaMark.SetActive(isNew || Player.achieveManager.noticeEventAchievementSet.Count > 0);
    }

    static bool IsPieceComplete() =>
        Player.netPlayerData.collectItemInfoList.Exists(item =>
            item.CateId == eItemType.UNIT_PIECE
            && Tables.GetItemCombineTable(item.Id) is { combine_type: MakesUnit } row
            && item.Qty >= row.require_qty
        );

    /// <summary>One of several times, with "&amp;" between them, has passed.</summary>
    static bool IsOver(string times) =>
        times
            .Split('&')
            .Any(time => DateTime.TryParse(time, CultureInfo.InvariantCulture, out var end) && Player.GetNowTime() >= end);
}
