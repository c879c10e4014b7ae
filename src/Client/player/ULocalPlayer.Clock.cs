using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>
/// The game's clock: the server's time in the player's time zone. Whatever the server sends as a time is shifted by the same
/// hours before it is compared with it.
/// </summary>
public sealed partial class ULocalPlayer
{
    /// <summary>From the device's clock to the game's.</summary>
    TimeSpan nowTimeDistance;
    int playerTimeZoneHour;

    /// <summary>The <see cref="Clock.TimesSet"/> for which the server was asked.</summary>
    int knownTimesSet;

    /// <summary>The server's time at the last clock check, not shifted.</summary>
    public DateTime serverUtcNow { get; private set; }

    public void SetNowTimeDistance(DateTime serverTime, int timeZoneHour)
    {
        var distance = GetServerUtcTimeToNow(serverTime, timeZoneHour) - Clock.UtcNow;
        nowTimeDistance = TimeSpan.FromMilliseconds(Math.Round(distance.TotalMilliseconds, MidpointRounding.AwayFromZero));
        playerTimeZoneHour = timeZoneHour;
        serverUtcNow = serverTime;
        RestartStaminas();
    }

    /// <summary>An interval that lies ahead began under a clock that has been set back since. The server begins it anew, too.</summary>
    void RestartStaminas()
    {
        var now = GetNowTime();
        foreach (var type in Enum.GetValues<EStaminaType>())
            if (
                playerWallet.GetStaminaTime(type) > now
                && StaminaRules.Interval(Tables, UPlayerRsourceWallet.ServerKindOf(type)) != null
            )
                playerWallet.SetStaminaTime(type, now);
    }

    /// <summary>
    /// When the machine's clock is set back, so is the game's own server; when it is set forward, a server elsewhere stays where it
    /// is. All countdowns would run ahead of it.
    /// </summary>
    public override void OnFrame()
    {
        if (Clock.TimesSet == knownTimesSet || !MayCheckClock)
            return;
        knownTimesSet = Clock.TimesSet;
        UGameProtocol.instance.RequestServerTime(null, null);
    }

    public DateTime GetNowTime() => Clock.UtcNow + nowTimeDistance;

    /// <summary>The server's time, not shifted.</summary>
    public DateTime GetServerTime() => GetServerUtcTimeToNow(GetNowTime(), -playerTimeZoneHour);

    public DateTime GetServerUtcTimeToNow(DateTime serverTime) => GetServerUtcTimeToNow(serverTime, playerTimeZoneHour);

    /// <summary>A time that was never set, or never comes, stays at the end of the calendar.</summary>
    public static DateTime GetServerUtcTimeToNow(DateTime serverTime, int timeZoneHour) =>
        new(
            Math.Clamp(serverTime.Ticks + timeZoneHour * TimeSpan.TicksPerHour, DateTime.MinValue.Ticks, DateTime.MaxValue.Ticks),
            serverTime.Kind
        );

    public bool IsPassedDateTime(DateTime serverEndTime) => GetServerUtcTimeToNow(serverEndTime) <= GetNowTime();
}
