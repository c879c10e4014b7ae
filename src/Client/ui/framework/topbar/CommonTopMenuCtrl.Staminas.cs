using System.Collections;
using Kestrin.Client.Growth;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>
/// The top bar's count-ups, and stamina that refills between the server's answers. The server's count is the one that holds.
/// </summary>
public sealed partial class CommonTopMenuCtrl
{
    const double Tick = 0.96;
    const float WalletCountTime = 1;

    /// <summary>The kinds that the bar can show, and the tries at raids.</summary>
    static readonly EStaminaType[] staminas =
    [
        EStaminaType.Stamina_Stage,
        EStaminaType.Stamina_PVP,
        EStaminaType.Stamina_Tower,
        EStaminaType.StaminaSpecialPVP,
        EStaminaType.GuildRaid,
        EStaminaType.RegionRaid,
    ];

    public Label staminaLabel,
        staminaTimeLabel;

    /// <summary>A picture for each kind of the bar's staminas.</summary>
    public Sprite[] steminaImgArr;

    /// <summary>Until the next point, by kind.</summary>
    readonly TimeSpan[] timeLeft = new TimeSpan[staminas.Length];
    readonly List<TaskHandle> refilling = [];

    public EStaminaType currentStaminaType { get; private set; }

    static int MostOf(EStaminaType type) =>
        StaminaRules.Limit(Tables, UPlayerRsourceWallet.ServerKindOf(type), Player.netPlayerData.userLevel);

    static string StaminaText(EStaminaType type, int count) => $"{count:N0}/{MostOf(type):N0}";

    void RefreshStamina()
    {
        RefreshStaminaIcon(currentStaminaType);
        RefreshStaminaValue(currentStaminaType);
        RefreshStaminaTime(currentStaminaType, timeLeft[(int)currentStaminaType]);
        staminaChargeBtn.Object.SetActive(currentTopMenuType != ECommonTopMenuType.InfinityTowerInterMission && !IsVisit);
    }

    /// <summary>The picture that is shown is also the one that pulses.</summary>
    public void RefreshStaminaIcon(EStaminaType inType)
    {
        for (var i = 0; i < steminaImgArr.Length; i++)
            steminaImgArr[i].Object.SetActive(i == (int)inType);
        if ((int)inType < steminaImgArr.Length)
            resourceSpriteArr[(int)RESOURCE_TYPE.Stamina] = steminaImgArr[(int)inType];
    }

    /// <summary>Nothing for a kind that isn't shown.</summary>
    public void RefreshStaminaValue(EStaminaType inType)
    {
        if (inType == currentStaminaType)
            Write(staminaLabel, StaminaText(inType, Player.playerWallet.GetStaminaCount(inType)));
    }

    /// <summary>Nothing for a kind that isn't shown.</summary>
    public void RefreshStaminaTime(EStaminaType inType, TimeSpan inSpan)
    {
        if (inType == currentStaminaType)
            Write(staminaTimeLabel, inSpan == TimeSpan.Zero ? "" : $"{(int)inSpan.TotalMinutes:00}:{inSpan.Seconds:00}");
    }

    /// <summary>For as long as the bar is there; hiding all of it ends the tasks, and the next screen starts them again.</summary>
    void StartRefilling()
    {
        if (refilling.Exists(task => !task.IsDone))
            return;
        refilling.Clear();
        foreach (var type in staminas)
            refilling.Add(StartTask(Refill(type)));
    }

    IEnumerator Refill(EStaminaType type)
    {
        while (true)
        {
            if (Grow(type) is { } left)
            {
                timeLeft[(int)type] = left;
                RefreshStaminaTime(type, left);
            }
            yield return Wait.Seconds(Tick);
        }
    }

    /// <summary>Until the next point; below zero when it is overdue.</summary>
    public static TimeSpan ProcessStaminaUp(EStaminaType inType, TimeSpan interval) =>
        Player.playerWallet.GetStaminaTime(inType) is var since && since == default
            ? TimeSpan.Zero
            : since + interval - Player.GetNowTime();

    /// <summary>Adds a point when it is due. Nothing while it lags behind and catches up, one point a tick.</summary>
    static TimeSpan? Grow(EStaminaType type)
    {
        var wallet = Player.playerWallet;
        if (wallet.GetStaminaCount(type) >= MostOf(type))
            return TimeSpan.Zero;
        if (StaminaRules.Interval(Tables, UPlayerRsourceWallet.ServerKindOf(type)) is not { } interval)
        {
            if (
                wallet.GetStaminaTime(type) is var last
                && last != default
                && last < Player.GetServerUtcTimeToNow(DailyEvents.ServerDay)
            )
                BeginDay(type);
            return TimeSpan.Zero;
        }
        var left = ProcessStaminaUp(type, interval);
        // Without a time from the server it can't be known when the next ones are due.
        if (left.TotalSeconds is < 1 and > int.MinValue)
        {
            wallet.SetStaminaTime(type, wallet.GetStaminaTime(type) + interval);
            wallet.SetStaminaCount(type, wallet.GetStaminaCount(type) + 1);
            if (wallet.GetStaminaCount(type) >= MostOf(type))
                return TimeSpan.Zero;
        }
        return left >= TimeSpan.Zero ? left : null;
    }

    /// <summary>What has no interval is full again each day.</summary>
    static void BeginDay(EStaminaType type)
    {
        Player.playerWallet.SetStaminaCount(type, MostOf(type));
        RunningSceneInPlayerResourceUpdate();
    }

    public void StartNumbering(int now, int before, EWalletType type)
    {
        var label = type switch
        {
            EWalletType.Gold => goldLabel,
            EWalletType.Cash => rubyLabel,
            EWalletType.Honor => honorAndFriendShipLabel.ElementAtOrDefault((int)HONOR_FRIEND_TYPE.Honor),
            EWalletType.GoAndStopCoin => honorAndFriendShipLabel.ElementAtOrDefault((int)HONOR_FRIEND_TYPE.GoAndStop),
            _ => null,
        };
        StartNumberingOnce(now, before, label, true, WalletCountTime);
    }

    public void StartNumbering(int now, int before, EStaminaType type)
    {
        if (type != currentStaminaType || IsVisit)
            return;
        Write(staminaLabel, StaminaText(type, now));
        StartNumberingOnceWithString(now, before, staminaLabel, UGameStatices.LABEL_NUMBERING_TIME);
    }
}
