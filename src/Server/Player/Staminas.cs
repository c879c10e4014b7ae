using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>
/// An account's staminas of all kinds. The client counts the points up by itself between two answers, so both sides follow one
/// rule: below the limit a point comes with the end of each interval, and the stored time is the start of the running one.
/// </summary>
public sealed class Staminas(Account account, UGameTableManager tables, DateTime now)
{
    static readonly eStaminaType[] Kinds = Enum.GetValues<eStaminaType>()[1..];

    public _STAMINA_INFO this[eStaminaType kind] => account.Info._listStaminaInfo[(int)kind - 1];

    /// <summary>Points up to which a kind refills itself.</summary>
    public int Limit(eStaminaType kind) =>
        kind switch
        {
            eStaminaType.Adventure => tables.GetAccountTable(Levels.OfAccount(tables, account.Info.Exp))?.max_stamina ?? 0,
            eStaminaType.InfinityTower => tables.GetDefineTableValue(14),
            eStaminaType.Pvp => tables.GetDefineTableValue(6),
            eStaminaType.SpecialPvp => tables.GetDefineTableValue(61),
            eStaminaType.GuildRaid => tables.GetDefineTableValue(UGameDefine.DEFINE_VALUE.GUILD_RAID_MAX_COUNT),
            eStaminaType.DragonRaid => tables.GetDefineTableValue(94),
            _ => tables.GetGuildTableValue(UGameDefine.GUILD_VALUE.DOMINION_STAMINA_MAX_COUNT),
        };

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
                stamina.UpdateDateTime = now;
            var missing = Limit(kind) - stamina.Qty;
            if (missing <= 0)
                continue;
            if (Interval(kind) is not { } interval)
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
            stamina.UpdateDateTime = now;
        stamina.Qty -= points;
        Mirror();
    }

    /// <summary>Points as a gift may exceed the limit.</summary>
    public void Add(eStaminaType kind, int points)
    {
        this[kind].Qty += points;
        Mirror();
    }

    public void Fill(eStaminaType kind)
    {
        var stamina = this[kind];
        stamina.Qty = Math.Max(stamina.Qty, Limit(kind));
        stamina.UpdateDateTime = now;
        Mirror();
    }

    /// <summary>None for the tries at raids, which are full again each day.</summary>
    TimeSpan? Interval(eStaminaType kind) =>
        kind switch
        {
            eStaminaType.Adventure => Seconds(7),
            eStaminaType.InfinityTower => Seconds(15),
            eStaminaType.Pvp => Seconds(8),
            eStaminaType.SpecialPvp => Seconds(62),
            eStaminaType.GuildRaid or eStaminaType.DragonRaid => null,
            _ => TimeSpan.FromSeconds(
                Math.Max(1, tables.GetGuildTableValue(UGameDefine.GUILD_VALUE.DOMINION_STAMINA_PRODUCTION_CYCLE))
            ),
        };

    TimeSpan Seconds(int define) => TimeSpan.FromSeconds(Math.Max(1, tables.GetDefineTableValue(define)));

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
