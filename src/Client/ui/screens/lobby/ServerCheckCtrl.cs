using System.Collections;
using System.Globalization;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>
/// Requests everything that the lobby shows, in one batch. The answers update the account as usual; this class sets the lobby's
/// dots and boosts from them.
/// </summary>
public sealed class ServerCheckCtrl : UIBaseCtrl, ITakesAnswer<LoadSelectingPacketRes>
{
    static readonly TimeSpan friendsKeep = TimeSpan.FromMinutes(LOBBY_SERVER_REQUEST_TIME_BUDDY),
        rubiesKeep = TimeSpan.FromHours(LOBBY_SERVER_REQUSET_TIME_RUBY);

    /// <summary>What other screens want to know, while the server still answers something else.</summary>
    readonly List<Packet> tempPacket = [];

    /// <summary>The last check has ended, also when the server refused.</summary>
    public bool IsDone { get; private set; }

    /// <summary>The assistant's recommendations, when a batch has brought some.</summary>
    public JarvisListRes? JarvisList { get; private set; }

    static FClientSaveData Settings => UClientGameDataUtil.clientData;

    public override void ReDrawRunningPlayerResource() => StartServerCheck();

    public void StartServerCheck()
    {
        IsDone = false;
        RestartTask(nameof(Check));
    }

    /// <summary>For other screens: these answers only.</summary>
    public void RequestExtern(params Packet[] inPacketList)
    {
        tempPacket.AddRange(inPacketList);
        InvokeRequestExtern();
    }

    /// <summary>Sends what waits, or tries again in a moment.</summary>
    public void InvokeRequestExtern()
    {
        CancelCalls(nameof(InvokeRequestExtern));
        if (UGameProtocol.instance.IsUsingDelegate)
        {
            CallLater(nameof(InvokeRequestExtern), 0.1);
            return;
        }
        Send([.. tempPacket]);
        tempPacket.Clear();
    }

    IEnumerator Check()
    {
        while (UGameProtocol.instance.IsUsingDelegate)
            yield return null;
        yield return Send([.. Wanted()]);
        yield return CheckCashProductPurchaseable();
        // From now on the clock is set anew whenever the player comes back to the window.
        Preferences.SetText("Valid", "Yes");
        Preferences.Save();
        IsDone = true;
    }

    IEnumerable<Packet> Wanted()
    {
        if (IsOlder(Settings.buddyCheckTime, friendsKeep))
            yield return Packet.FriendListReq;
        yield return Packet.BoostReq;
        if (Player.netPlayerData.acquiredUnitList.Count == 0)
            yield return Packet.UnitBookReq;
        yield return UISystemMessage_Attendance.InsertAttendance();
        yield return Packet.TimeShopNextRenewalTimeReq;
        if (IsOlder(Settings.rubySyncCheckTime, rubiesKeep))
            yield return Packet.SyncUserRubyReq;
        if (AChattingModule.instance?.IsConnected() != true)
            yield return Packet.ChatServerInfoReq;
        yield return Packet.AlarmSummonTicktReq;
        yield return Packet.GuideAchieveReq;
    }

    /// <summary>A stamp from the future was written under a wrong clock, and counts as old, too.</summary>
    static bool IsOlder(string stamp, TimeSpan keep) =>
        !long.TryParse(stamp, CultureInfo.InvariantCulture, out var time)
        || (Player.GetNowTime() - DateTime.FromBinary(time)).Duration() > keep;

    static string Stamp() =>
        DateTime.SpecifyKind(Player.GetNowTime(), DateTimeKind.Utc).ToBinary().ToString(CultureInfo.InvariantCulture);

    static IKeepWaiting? Send(List<Packet> list)
    {
        list.RemoveAll(packet => packet == Packet.None);
        return list.Count > 0
            ? UGameProtocol.instance.RequestLobbyServerCheckSelectList(ResponseCheckServerListFail, list)
            : null;
    }

    /// <summary>The dialog has told why. The dots stay as they were, and the check goes on with its next step.</summary>
    static void ResponseCheckServerListFail() { }

    void ITakesAnswer<LoadSelectingPacketRes>.Take(LoadSelectingPacketRes answer) => ResponseCheckServerListSuccess(answer);

    void ResponseCheckServerListSuccess(LoadSelectingPacketRes batch)
    {
        foreach (var answer in batch.LoadingProtocolList)
        {
            UGameProtocol.instance.Receive(answer, ResultCode.Success);
            World.Guard(this, $"{answer.Packet}", () => Show(answer));
        }
        UClientGameDataUtil.SaveClientData();
    }

    void Show(Protocol answer)
    {
        var dots = Get<HUDAlarmCtrl>()!;
        switch (answer)
        {
            case UnitBookRes when HUDAlarmCtrl.IsUnitBookWaiting:
                dots.OpenAlarm(ALARM_TYPE.UnitBook);
                break;
            case FriendListRes:
                Settings.buddyCheckTime = Stamp();
                if (HUDAlarmCtrl.IsFriendWaiting)
                    dots.OpenAlarm(ALARM_TYPE.Buddy);
                break;
            case JarvisListRes recommendations:
                JarvisList = recommendations;
                RestartTask(nameof(WaitRiruVivCall), recommendations);
                break;
            case BoostRes:
                Get<HUDCtrl>()!.SetBoost();
                break;
            case TimeShopNextRenewalTimeRes times:
                CheckTimeStore(times, dots);
                break;
            case SyncUserRubyRes rubies:
                KestrinLogAPI.RubyAmount(
                    HVSDKController.Instance.GetCountryCodeFromSession(),
                    rubies.BalanceRuby + rubies.BalanceFreeRuby,
                    rubies.BalanceRuby,
                    rubies.BalanceFreeRuby
                );
                Settings.rubySyncCheckTime = Stamp();
                break;
            case ChatServerInfoRes chat:
                AChattingModule.instance?.Success_ChatServerInfoReq(chat);
                break;
            case AlarmSummonTicktRes tickets:
                if (tickets.IsExist)
                    dots.OpenAlarm(ALARM_TYPE.Summon);
                if (tickets.IsFreeSummon)
                    dots.OpenAlarm(ALARM_TYPE.DailySummon);
                break;
        }
    }

    /// <summary>The balloon comes with the top bar, which may still be loading.</summary>
    IEnumerator WaitRiruVivCall(JarvisListRes recommendations)
    {
        Assistant.Balloon.MainCtrl? balloon;
        while ((balloon = World.Find<Assistant.Balloon.MainCtrl>()) == null)
            yield return null;
        balloon.StartRiruViv(recommendations);
    }

    /// <summary>The shop forgets the time when it is opened; what is kept is the first renewal after that.</summary>
    static void CheckTimeStore(TimeShopNextRenewalTimeRes times, HUDAlarmCtrl dots)
    {
        const int FirstStall = 1;
        var isKnown = DateTime.TryParse(Settings.timeStoreRefreshTime, CultureInfo.InvariantCulture, out var renewal);
        // No renewal can come before the first one, unless that was kept under a wrong clock.
        if (times.NextRenewalTime.TryGetValue(FirstStall, out var next) && (!isKnown || next < renewal))
        {
            renewal = next;
            isKnown = true;
            Settings.timeStoreRefreshTime = next.ToString("s", CultureInfo.InvariantCulture);
        }
        if (isKnown && Player.GetNowTime() > Player.GetServerUtcTimeToNow(renewal))
            dots.OpenAlarm(ALARM_TYPE.TimeStore);
    }

    IEnumerator CheckCashProductPurchaseable()
    {
        Player.IsCashProductOnOffCheck = true;
        yield return UGameProtocol.instance.RequestPackageProductInfo(null, null, ePackageCate.PACKAGE_MONTHLY_1);
        Player.IsCashProductOnOffCheck = false;
        // They may be back, too.
        Get<HUDCtrl>()!.SetPopularPackage(!Player.IsCashProductOff);
        Get<HUDAlarmCtrl>()!.UdpatePackageProductAlarmMark();
        GetUIBaseChildComponent<CommonTopMenuCtrl>()?.SetRubyChargeBtn(!Player.IsCashProductOff);
    }
}
