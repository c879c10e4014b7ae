using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>
/// An account's staminas of all kinds, refilled by <see cref="StaminaRules"/>. The stored time is the start of the running interval.
/// </summary>
public sealed class Staminas(Account account, UGameTableManager tables, DateTime now)
{
    static readonly eStaminaType[] Kinds = Enum.GetValues<eStaminaType>()[1..];

    public _STAMINA_INFO this[eStaminaType kind] => account.Info._listStaminaInfo[(int)kind - 1];

    /// <summary>Points up to which a kind refills itself.</summary>
    public int Limit(eStaminaType kind) => StaminaRules.Limit(tables, kind, LevelRules.OfAccount(tables, account.Info.Exp).Level);

    /// <summary>Adds what has come since the last look.</summary>
    public void Refill()
    {
        foreach (var kind in Kinds)
        {
            if (account.Info._listStaminaInfo.Count < (int)kind)
                account.Info._listStaminaInfo.Add(
                    new _STAMINA_INFO
                    {
                        StaminaType = kind,
                        Qty = Limit(kind),
                        UpdateDateTime = now,
                    }
                );
            var stamina = this[kind];
            // The clock was set back.
            if (stamina.UpdateDateTime > now)
                StartInterval(stamina);
            var missing = Limit(kind) - stamina.Qty;
            if (missing <= 0)
                continue;
            if (StaminaRules.Interval(tables, kind) is not { } interval)
            {
                if (stamina.UpdateDateTime.Date < now.Date)
                    Fill(kind);
                continue;
            }
            var points = (int)Math.Min(missing, (now - stamina.UpdateDateTime) / interval);
            if (points <= 0)
                continue;
            stamina.Qty += points;
            stamina.UpdateDateTime = points == missing ? now : stamina.UpdateDateTime + points * interval;
        }
        Mirror();
    }

    public void Pay(eStaminaType kind, int points, ResultCode code)
    {
        var stamina = this[kind];
        Refusal.Unless(stamina.Qty >= points, code);
        // From the full height the first interval starts now.
        if (stamina.Qty >= Limit(kind))
            StartInterval(stamina);
        stamina.Qty -= points;
        Mirror();
    }

    /// <summary>Points as a gift may exceed the limit.</summary>
    public void Add(eStaminaType kind, int points)
    {
        Purse.Add(ref this[kind].Qty, points);
        Mirror();
    }

    public void Fill(eStaminaType kind)
    {
        var stamina = this[kind];
        stamina.Qty = Math.Max(stamina.Qty, Limit(kind));
        StartInterval(stamina);
        Mirror();
    }

    /// <summary>A kind that is filled once a day keeps its day, or going back to yesterday would fill it again.</summary>
    void StartInterval(_STAMINA_INFO stamina) =>
        stamina.UpdateDateTime = StaminaRules.Interval(tables, stamina.StaminaType) is null
            ? Calendar.Latest(stamina.UpdateDateTime, now)
            : now;

    /// <summary>The first three kinds also stand in the account's summary.</summary>
    void Mirror()
    {
        var info = account.Info;
        (info.StageStamina, info.StageStaminaDateTime) = Both(eStaminaType.Adventure);
        (info.TowerStamina, info.TowerStaminaDateTime) = Both(eStaminaType.InfinityTower);
        (info.PvpStamina, info.PvpStaminaDateTime) = Both(eStaminaType.Pvp);
    }

    (int, DateTime) Both(eStaminaType kind) => (this[kind].Qty, this[kind].UpdateDateTime);
}
