using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// The one place through which every screen asks the game server for something. Each request keeps its own callbacks
/// (<see cref="OpenRequest"/>), so any number of them may be made together. What an answer changes in the account, and which
/// refusals it keeps quiet about, stands in <see cref="Answers"/>.
/// </summary>
public sealed partial class UGameProtocol : Component
{
    public delegate void NonParamDelegate();
    public delegate void OnParamDelegate(object answer);
    public delegate void IParamDelegate(int number);

    public static UGameProtocol instance =>
        current.Alive() ?? throw new InvalidOperationException("The network has not been set up.");

    /// <summary>The instance, or nothing before the network is created and after it is gone.</summary>
    public static UGameProtocol? Existing => current.Alive();

    static UGameProtocol? current;

    /// <summary>The requests that have not been answered, in their order.</summary>
    readonly List<OpenRequest> open = [];

    /// <summary>
    /// One of them was lost, and has been neither sent again nor given up. None is on its way until then: the server knows a
    /// repeated request by its number, so no other may take that number first.
    /// </summary>
    bool isInterrupted;

    // Who waits for an answer, by the kind of callback. When several do, it is the one who asked last.
    public NonParamDelegate? onSuccessNoneRes => Latest<NonParamDelegate>(request => request.Success);
    public NonParamDelegate? onFailNoneRes => Latest<NonParamDelegate>(request => request.Failure);
    public OnParamDelegate? onSuccessOneRes => Latest<OnParamDelegate>(request => request.Success);
    public OnParamDelegate? onFailOneRes => Latest<OnParamDelegate>(request => request.Failure);
    public IParamDelegate? onSuccessOneIntRes => Latest<IParamDelegate>(request => request.Success);
    public IParamDelegate? onFailOneIntRes => Latest<IParamDelegate>(request => request.Failure);
    public OnParamDelegate? onSuccessOneRes_KestrinTimeSync => Latest<OnParamDelegate>(request => request.Success, ofClock: true);
    public NonParamDelegate? onFailNoneRes_KestrinTimeSync => Latest<NonParamDelegate>(request => request.Failure, ofClock: true);

    T? Latest<T>(Func<OpenRequest, Delegate?> callback, bool ofClock = false)
        where T : Delegate => open.Where(request => request.IsClockCheck == ofClock).Select(callback).OfType<T>().LastOrDefault();

    /// <summary>The request whose exchange last timed out, to be sent again. Without it nothing waits behind it any more.</summary>
    public Protocol? retryReqProtocol
    {
        get;
        set
        {
            field = value;
            if (value != null || !isInterrupted)
                return;
            open.Clear();
            isInterrupted = false;
        }
    }

    /// <summary>The last claimed rewards, for the report of unlocked achievements.</summary>
    public AchieveRewardRes? achieveRewardRes;

    internal BinaryWebClient refClient = null!;

    public override void OnCreated() => current = this;

    public override void OnDestroyed()
    {
        if (current == this)
            current = null;
    }

    /// <summary>Someone waits for an answer. Logins, tutorial lists and clock checks don't count.</summary>
    public bool IsUsingDelegate =>
        onSuccessNoneRes != null || onFailNoneRes != null || onSuccessOneRes != null || onFailOneRes != null;

    /// <summary>A request is on its way. It may be paying for something, so its screen must still be there for the answer.</summary>
    public bool AwaitsAnswer =>
        refClient?.Waiting.Any(request => !RequestKind.Of(request.Packet).IsUnasked && !IsRefresh(request)) == true;

    /// <summary>
    /// The lobby of the war brings itself up to date, and drops the answer when the player has left. With the wait indicator, the
    /// player waits for it, too.
    /// </summary>
    static bool IsRefresh(Protocol request) => request is GuildDominationLobbyReq && !UISystemDialog.IsWaitIndicatorShown;

    /// <summary>An answer is being handed out: what opens now shows what it has brought.</summary>
    public bool IsAnswering { get; private set; }

    /// <summary>A request that has shown the wait indicator is on its way, or waits for its turn.</summary>
    public bool NeedsIndicator =>
        refClient != null && open.Exists(request => request.HasIndicator && refClient.Waiting.Contains(request.Message));

    /// <summary>All that the player waits for comes again and again, until a button stops it.</summary>
    public bool IsInSeries =>
        open.FindAll(request => request.HasIndicator) is [_, ..] awaited
        && awaited.TrueForAll(request => request.IsInSeries?.Invoke() == true);

    /// <summary>Nobody hears the answers any more, but for those that <see cref="IsUsingDelegate"/> doesn't count either.</summary>
    [Obsolete(Uncalled.SoFar)]
    public void ClearDelegate()
    {
        foreach (var request in open)
            if (!request.IsClockCheck)
                request.ForgetCallbacks();
    }

    /// <summary>The request that timed out has been sent again, and may be answered yet.</summary>
    public bool IsRetryUnderWay => retryReqProtocol != null && refClient.Waiting.Contains(retryReqProtocol);

    /// <summary>Sends the request that timed out again, and then those that waited behind it.</summary>
    public void REQ_Retry()
    {
        if (retryReqProtocol is not { } lost || IsRetryUnderWay)
            return;
        isInterrupted = false;
        // The button that asked is still there, and a second press would pay twice. The indicator's time begins anew.
        if (open.Exists(request => request.HasIndicator))
        {
            UISystemDialog.ShowDelayUI(false);
            UISystemDialog.ShowDelayUI(true);
        }
        refClient.Request(lost);
        foreach (var request in open)
            if (request.Message is { } message && message != lost)
                refClient.Request(message);
    }

    /// <summary>
    /// What a question about the lost line is about. A check of the clock that the game has made by itself is no reason for one, but
    /// the end of a battle may have waited behind it.
    /// </summary>
    internal Protocol? MissedAfter(Protocol timedOut) =>
        timedOut is KestrinTimeSyncReq ? open.Find(request => !request.IsClockCheck || request.IsAwaited)?.Message : timedOut;

    /// <summary>The client has given the request up, and with it all that were queued behind it.</summary>
    internal void TimedOut(Protocol request)
    {
        retryReqProtocol = request;
        isInterrupted = open.Count > 0;
    }

    /// <summary>Gives back what a task may yield to wait for the answer.</summary>
    IKeepWaiting Ask(
        Protocol message,
        Delegate? success,
        Delegate? failure,
        bool indicator = true,
        int logCostumeEquipType = 0,
        Func<bool>? isInSeries = null
    )
    {
        var request = new OpenRequest(message, success, failure)
        {
            HasIndicator = indicator,
            IsInSeries = isInSeries,
            logCostumeEquipType = logCostumeEquipType,
        };
        open.Add(request);
        if (indicator)
            UISystemDialog.ShowDelayUI(true);
        if (!isInterrupted)
            refClient.Request(message);
        return request;
    }

    /// <summary>
    /// An answer has come, from the server or out of a batch of answers. An error on the way leaves nobody waiting: it is logged,
    /// and the callbacks of this request are gone.
    /// </summary>
    /// <param name="asked">What it answers; nothing for an answer out of a batch.</param>
    public void Receive(Protocol message, ResultCode result, Protocol? asked = null)
    {
        var request = Close(asked);
        if (!Answers.All.TryGetValue(message.Packet, out var answer))
        {
            Log.Error($"answer {message.Packet}: it has no row in {nameof(Answers)}, so nobody hears of it");
            return;
        }
        if (request.HasIndicator)
            UISystemDialog.ShowDelayUI(false);
        var isPartOfBatch = IsAnswering;
        IsAnswering = true;
        try
        {
            answer.Handle(message, result, request);
        }
        catch (Exception e)
        {
            Log.Error($"answer {message.Packet}", e);
        }
        finally
        {
            IsAnswering = isPartOfBatch;
            Player.accountChanges++;
        }
        answer.Last?.Invoke();
    }

    /// <summary>Its answer has come, so those before it will get none: their callbacks go, and tasks that wait for them go on.</summary>
    OpenRequest Close(Protocol? asked)
    {
        var place = open.FindIndex(request => request.Message == asked);
        if (place < 0)
            return new OpenRequest(asked, null, null);
        var ended = open[..(place + 1)];
        ended.ForEach(request => request.HasEnded = true);
        open.RemoveRange(0, ended.Count);
        return ended[^1];
    }
}

/// <summary>A screen that takes an answer when nobody else waits for it.</summary>
public interface ITakesAnswer<in T>
    where T : Protocol
{
    void Take(T answer);
}

/// <summary>A screen that hears of a refusal, after its dialog, when nobody else waits for it.</summary>
public interface ITakesRefusal<in T>
    where T : Protocol
{
    void TakeRefusal(T answer, ResultCode code);
}

/// <summary>A screen on which some refusals mean more than their dialog says, whoever has asked.</summary>
public interface IFollowsRefusals
{
    /// <summary>Gives back what is to happen when the player has read the dialog, if anything.</summary>
    Action? Follow(ResultCode code);
}
