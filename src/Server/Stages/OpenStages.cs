using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>Stages that come and go: one group for each day, and two giants, a visiting boss and an event a week.</summary>
sealed class OpenStages
{
    const int DailyTheme = 1;
    const int ResetPrice = 20;
    const byte MostResets = 3;

    /// <summary>The text that stands in the place of a group whose clears are used up.</summary>
    const int UsedUpText = 80250;

    /// <param name="Clears">Clears a day; 0 sets no limit.</param>
    /// <param name="Lock">Row of contents_lock that opens it.</param>
    /// <param name="AtOnce">Groups that are open together. They share the clears of the day.</param>
    sealed record Kind(eStageType Type, int Theme, int Groups, byte Clears, UGameDefine.CONTENTS_LOCK Lock, int AtOnce = 1);

    static readonly Kind[] Weekly =
    [
        new(eStageType.Weekly, 120000, 5, 3, UGameDefine.CONTENTS_LOCK.CrelPasaAdvent),
        new(eStageType.Gigant, 1000000, 5, 3, UGameDefine.CONTENTS_LOCK.CrelPasaGiant, AtOnce: 2),
        new(eStageType.Event, 1100000, 2, 0, UGameDefine.CONTENTS_LOCK.CrelPasaEvent),
    ];

    static readonly Kind Daily = new(eStageType.Daily, DailyTheme, 7, 3, UGameDefine.CONTENTS_LOCK.CrelPasaDaliy);

    readonly Call call;
    readonly StageProgress progress;

    public OpenStages(Call call)
    {
        this.call = call;
        progress = call.Get<StageProgress>();
        progress.TurnTo(call.Now);
    }

    /// <summary>Everything that is open now.</summary>
    public List<_DYNAMIC_STAGE> Now() => On(call.Now);

    /// <summary>What the next day brings.</summary>
    public List<_DYNAMIC_STAGE> Next() => On(call.Now.AddDays(1)).FindAll(next => next.BeginDateTime > call.Now);

    /// <summary>Refuses a stage whose group isn't open, is locked, or has no clear left today.</summary>
    public void RefuseUnlessOpen(UTable_StageAttribute stage)
    {
        var open = Now().Find(open => open.StageGroupID == stage.stage_group_id) ?? throw new Refusal(Refusal.TooEarly);
        Refusal.Unless(open.MaxClearCount == 0 || open.ClearCount < open.MaxClearCount, Refusal.TooEarly);
        var kind = Weekly.Append(Daily).First(kind => kind.Type == open.StageType);
        Refusal.Unless(StageRules.IsUnlocked(call, kind.Lock), ResultCode.eSTAGE_ACCESS_DENIED);
    }

    public void CountClear(int group)
    {
        if (Now().Find(open => open.StageGroupID == group) is { MaxClearCount: > 0 } limited)
            progress.ClearsToday[limited.DynamicGroupID] = (byte)(limited.ClearCount + 1);
    }

    /// <summary>Clears the count of a group for rubies.</summary>
    public void Reset(int id)
    {
        var open = Now().Find(open => open.DynamicID == id) ?? throw new Refusal(ResultCode.eSTAGE_NOT_FOUND_ID);
        Refusal.Unless(open.CanReset && open.ClearCount > 0, Refusal.TooEarly);
        call.Purse.Pay(eShopPriceType.RUBY, open.RequiredRubyQtyByReset, ResultCode.eSTAGE_NOT_ENOUGH_RUBY);
        progress.ClearsToday[open.DynamicGroupID] = 0;
        progress.ResetsToday[open.DynamicGroupID] = (byte)(open.ResetCount + 1);
    }

    List<_DYNAMIC_STAGE> On(DateTime time)
    {
        var monday = Tally.Week(time);
        var week = Calendar.WeekNumber(time);
        return
        [
            .. Open(Daily, (time.Date - monday).Days, time.Date, TimeSpan.FromDays(1)),
            .. Weekly.SelectMany(kind => Open(kind, week, monday, TimeSpan.FromDays(7))),
        ];
    }

    /// <summary>Groups that are open together lie two turns apart, so that the next turn brings only new ones.</summary>
    IEnumerable<_DYNAMIC_STAGE> Open(Kind kind, int turn, DateTime begin, TimeSpan time) =>
        Enumerable.Range(0, kind.AtOnce).Select(n => Open(kind, GroupOf(kind, turn + 2 * n), GroupOf(kind, turn), begin, time));

    /// <summary>The daily groups are numbered 10, 20 and so on, those of the others follow their theme.</summary>
    static int GroupOf(Kind kind, int turn) => (kind == Daily ? 0 : kind.Theme) + (Calendar.InTurn(turn, kind.Groups) + 1) * 10;

    /// <param name="counter">The group under which clears and resets are counted.</param>
    _DYNAMIC_STAGE Open(Kind kind, int group, int counter, DateTime begin, TimeSpan time)
    {
        var resets = progress.ResetsToday.GetValueOrDefault(counter);
        return new _DYNAMIC_STAGE
        {
            DynamicID = group,
            StageType = kind.Type,
            DynamicGroupID = counter,
            StageThemeID = kind.Theme,
            StageGroupID = group,
            ClearCount = progress.ClearsToday.GetValueOrDefault(counter),
            ClearStringID = UsedUpText,
            MaxClearCount = kind.Clears,
            CanReset = kind.Clears > 0 && resets < MostResets,
            ResetCount = resets,
            MaxResetCount = kind.Clears > 0 ? MostResets : (byte)0,
            RequiredRubyQtyByReset = ResetPrice,
            IsShowDateTime = true,
            BeginDateTime = DateTime.SpecifyKind(begin, DateTimeKind.Utc),
            EndDateTime = DateTime.SpecifyKind(begin + time, DateTimeKind.Utc),
        };
    }
}
