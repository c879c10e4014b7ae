using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>
/// What the server grants for a time: events of stages and of the world, boosts, bonuses of the guild, and the operation event
/// with its own money and pictures. Amounts are shares: 0.25 for 25 percent.
/// </summary>
public sealed partial class ULocalPlayer
{
    public readonly List<_STAGE_EVENT> stageEventList = [];
    public readonly List<_WORLD_EVENT> worldEventList = [];

    /// <summary>The server's day on which it last told its events and boosts.</summary>
    public DateTime? BoostsDay { get; set; }

    public readonly List<_BUFF_NATION> buffNationList = [];
    public readonly List<_GUILD_BONUS> guildBonusList = []; // without an end
    public readonly List<_BOOST> boostList = [];
    public _OPERATION_EVENT? operationEvent;

    /// <summary>Parts of the festival that are open, by <see cref="eCarolContentsType"/>.</summary>
    public readonly List<int> festivalOpenContentsList = [];

    /// <summary>Heroes and items that the server holds back for now.</summary>
    public readonly HashSet<int> lockUnitTableData = [],
        lockItemTableData = [];

    readonly Dictionary<string, Picture> eventPictures = [];

    IEnumerable<_STAGE_EVENT> StageEvents => stageEventList.Where(info => !IsPassedDateTime(info.EndDateTime));

    public IEnumerable<_WORLD_EVENT> WorldEvents(eWorldEvent kind) =>
        worldEventList.Where(info => info.EventID == kind && !IsPassedDateTime(info.EndDateTime));

    IEnumerable<_BUFF_NATION> NationBuffs(ERealmType realm) =>
        buffNationList.Where(info => info.BuffNation == (int)realm && !IsPassedDateTime(info.EndDateTime));

    IEnumerable<_BOOST> Boosts(eBoostOption option) =>
        boostList.Where(info => info.OptionType == option && !IsPassedDateTime(info.EndDateTime));

    IEnumerable<_GUILD_BONUS> GuildBonuses(eGuildBonus type) => guildBonusList.Where(info => info.BonusType == type);

    public bool IsStageEventEnable() => StageEvents.Any();

    public bool IsStageEventEnable(int thema) => StageEvents.Any(info => info.StageThemeID == thema);

    public bool IsWorldEventEnable(eWorldEvent kind) => WorldEvents(kind).Any();

    public bool IsBuffNationEnable(ERealmType realm) => NationBuffs(realm).Any();

    public bool IsBoostEnable(eBoostOption option) => Boosts(option).Any();

    public bool IsGuildBonusEnable(eGuildBonus type) => GuildBonuses(type).Any();

    public void GetStageEventValueAmount(int thema, out float stamina, out float gold, out float exp)
    {
        var running = StageEvents.Where(info => info.StageThemeID == thema).ToList();
        stamina = StaminaRules.StageDiscount(running, thema);
        gold = running.Sum(info => info.IncreaseGoldPer) * 0.01f;
        exp = running.Sum(info => info.IncreaseExpPer) * 0.01f;
    }

    public float GetWorldEventValueAmount(eWorldEvent kind) => PriceRules.EventShare(WorldEvents(kind), kind);

    public float GetBuffNationValueAmount(ERealmType realm) => NationBuffs(realm).Sum(info => info.OptionValuePer) * 0.01f;

    public float GetBoostValueAmount(eBoostOption option) => Boosts(option).Sum(info => info.OptionValuePer) * 0.01f;

    public float GetGuildBonusValueAmount(eGuildBonus type) => PriceRules.GuildShare(guildBonusList, type);

    /// <summary>The stage event that gives most of a kind.</summary>
    public _STAGE_EVENT? GetStageEventMaxValueData(EStageEventType type) =>
        StageEvents.Where(info => PercentOf(info, type) > 0).MaxBy(info => PercentOf(info, type));

    static int PercentOf(_STAGE_EVENT info, EStageEventType type) =>
        type switch
        {
            EStageEventType.Stamina => info.ReduceStaminaPer,
            EStageEventType.Gold => info.IncreaseGoldPer,
            EStageEventType.Exp => info.IncreaseExpPer,
            _ => 0,
        };

    /// <summary>When the last stage event ends, in the server's time; now when there is none.</summary>
    public DateTime GetStageEventMaxEndDateTime() => StageEvents.Select(info => info.EndDateTime).Append(GetNowTime()).Max();

    public bool IsLockUnitTableData(int unitTableID) => lockUnitTableData.Contains(unitTableID);

    public bool IsLockItemTableData(int itemTableID) => lockItemTableData.Contains(itemTableID);

    public bool IsOpenFestivalContent(eCarolContentsType type) => festivalOpenContentsList.Contains((int)type);

    public bool IsEnableOperationEvent =>
        operationEvent is { OnOff: 1 } running
        && IsPassedDateTime(running.BeginDateTime)
        && !IsPassedDateTime(running.EndDateTime);

    _OPERATION_EVENT? RunningEvent => IsEnableOperationEvent ? operationEvent : null;

    /// <summary>Seconds.</summary>
    public double OperationEventRemainTime =>
        RunningEvent is { } running ? (GetServerUtcTimeToNow(running.EndDateTime) - GetNowTime()).TotalSeconds : 0;

    /// <summary>The event's money in the player's language.</summary>
    public string OperationEventItemName =>
        RunningEvent?.listName.Find(name => name.Lang == (byte)PlayersLanguage)?.MoneyName ?? "";

    /// <summary>For a reward, which is the event's money also when the event has no name for it or is just over.</summary>
    public string EventMoneyName =>
        OperationEventItemName is { Length: > 0 } own
            ? own
            : Tables.GetItemTable((int)EItemID.OperationEventMoney)?.GetItemName() ?? "";

    /// <summary>That of the device, as long as none has been chosen.</summary>
    static Language PlayersLanguage =>
        UGameStatices.GetLanguage(UClientGameDataUtil.clientData.gameLanguage) is var chosen and not Language.None
            ? chosen
            : UGameStatices.GetCurrentDeviceLanguage();

    public bool IsOperationEventOnThemeGroup(int thema) =>
        RunningEvent?.StageThemeIdList.Exists(stage => stage.StageThemeId == thema) == true;

    /// <summary>Shows the event's banner, then calls back. Without a banner the widget is cleared.</summary>
    public void SetOperationEventBanner(TextureWidget? widget, Action? done = null)
    {
        if (widget.Lives())
            ShowEventPicture(widget, UGameStatices.CombineURLWithLanguage(RunningEvent?.BannerImage ?? ""), done);
    }

    public void SetOperationEventPopup(TextureWidget? widget, Action? done = null)
    {
        if (widget.Lives())
            ShowEventPicture(widget, UGameStatices.CombineURLWithLanguage(RunningEvent?.PopupImage ?? ""), done);
    }

    /// <summary>Calls back also without a widget.</summary>
    public void SetOperationEventItemTexture(TextureWidget? widget, Action? done = null) =>
        ShowEventPicture(widget, widget.Lives() ? RunningEvent?.Image ?? "" : "", done);

    void ShowEventPicture(TextureWidget? widget, string address, Action? done)
    {
        if (address == "" || eventPictures.ContainsKey(address))
            Put(widget, address, done);
        else
            StartTask(FetchEventPicture(widget, address, done), nameof(FetchEventPicture));
    }

    /// <summary>A failed download is tried again when the picture is next asked for.</summary>
    IEnumerator FetchEventPicture(TextureWidget? widget, string address, Action? done)
    {
        using var transfer = Transfer.Get(PictureByAddress.WithHost(address));
        yield return transfer;
        if (transfer.Error == null && transfer.Picture is { } picture)
            eventPictures.TryAdd(address, picture);
        else
            Log.Warn($"The picture {address} can't be had: {transfer.Error ?? "it is no picture"}");
        Put(widget, address, done);
    }

    /// <summary>The widget's screen may be gone by now; that must not end the others' downloads.</summary>
    void Put(TextureWidget? widget, string address, Action? done)
    {
        try
        {
            if (widget.Lives())
                widget.Picture = eventPictures.GetValueOrDefault(address);
            done?.Invoke();
        }
        catch (Exception e)
        {
            Log.Error($"The event's picture {address}", e);
        }
    }
}
