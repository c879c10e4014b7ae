using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// The one place through which every screen asks the game server for something. Callbacks wait in a few slots that all requests
/// share, by the kind of callback: the same request made again takes the place of the first one's, while a different one keeps
/// its callbacks apart (<see cref="OpenRequests"/>). What an answer changes in the account,
/// and which refusals it keeps quiet about, stands in <see cref="Answers"/>.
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

    NonParamDelegate? onSuccessNoneRes,
        onFailNoneRes,
        onFailNoneRes_KestrinTimeSync;
    OnParamDelegate? onSuccessOneRes,
        onFailOneRes,
        onSuccessOneRes_KestrinTimeSync;
    IParamDelegate? onSuccessOneIntRes,
        onFailOneIntRes;

    /// <summary>The kinds of request that were last sent behind the wait indicator.</summary>
    readonly HashSet<Packet> indicated = [];

    readonly OpenRequests open = new();

    /// <summary>The request whose exchange last timed out, to be sent again. Without it nothing waits behind it any more.</summary>
    public Protocol? retryReqProtocol
    {
        get;
        set
        {
            field = value;
            if (value == null)
                open.GiveUpInterrupted();
        }
    }

    /// <summary>The last claimed rewards, for the report of unlocked achievements.</summary>
    public AchieveRewardRes? achieveRewardRes;

    // Carried from a request to its answer.
    internal int logCostumeEquipType,
        saveTutorialID,
        saveTutorialStepId;
    internal eTeamType savedTeamType;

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

    /// <summary>What the game asks of its own accord, at moments that no player can see. It changes nothing on any screen.</summary>
    static readonly Packet[] unasked =
    [
        Packet.ChatServerInfoReq,
        Packet.KestrinTimeSyncReq,
        Packet.SynchronizeChannelInfoReq,
        Packet.ReTransmissionReq,
    ];

    /// <summary>A request is on its way. It may be paying for something, so its screen must still be there for the answer.</summary>
    public bool AwaitsAnswer =>
        refClient?.Waiting.Any(request => !unasked.Contains(request.Packet) && !IsRefresh(request)) == true;

    /// <summary>
    /// The lobby of the war brings itself up to date, and drops the answer when the player has left. With the wait indicator, the
    /// player waits for it, too.
    /// </summary>
    static bool IsRefresh(Protocol request) => request is GuildDominationLobbyReq && !UISystemDialog.IsWaitIndicatorShown;

    /// <summary>An answer is being handed out: what opens now shows what it has brought.</summary>
    public bool IsAnswering { get; private set; }

    /// <summary>A request that has shown the wait indicator is on its way, or waits for its turn.</summary>
    public bool NeedsIndicator => refClient?.Waiting.Any(request => indicated.Contains(request.Packet)) == true;

    public void ClearDelegate()
    {
        onSuccessNoneRes = null;
        onFailNoneRes = null;
        onSuccessOneRes = null;
        onFailOneRes = null;
        open.ForgetCallbacks();
    }

    /// <summary>The request that timed out has been sent again, and may be answered yet.</summary>
    public bool IsRetryUnderWay => retryReqProtocol != null && refClient.Waiting.Contains(retryReqProtocol);

    /// <summary>Sends the request that timed out again; its answer reaches the callbacks of the first time.</summary>
    public void REQ_Retry()
    {
        if (retryReqProtocol == null || IsRetryUnderWay)
            return;
        List<Protocol> requests = [retryReqProtocol, .. open.Resume(retryReqProtocol)];
        // The button that asked is still there, and a second press would pay twice. The indicator's time begins anew.
        if (requests.Exists(request => indicated.Contains(request.Packet)))
        {
            UISystemDialog.ShowDelayUI(false);
            UISystemDialog.ShowDelayUI(true);
        }
        requests.ForEach(refClient.Request);
    }

    /// <summary>
    /// What a question about the lost line is about. A check of the clock that the game has made by itself is no reason for one, but
    /// the end of a battle may have waited behind it.
    /// </summary>
    internal Protocol? MissedAfter(Protocol timedOut) =>
        timedOut.Packet != Packet.KestrinTimeSyncReq || IsClockAwaited ? timedOut : open.FirstLostBut(Packet.KestrinTimeSyncReq);

    /// <summary>The client has given the request up, and with it all that were queued behind it.</summary>
    internal void TimedOut(Protocol request)
    {
        retryReqProtocol = request;
        open.Interrupt();
    }

    /// <summary>A callback that is not given leaves its slot as it was.</summary>
    void Ask(Protocol message, Delegate? success, Delegate? failure, bool indicator = true)
    {
        Keep(success, failure);
        open.Add(message, success, failure);
        if (indicator)
        {
            indicated.Add(message.Packet);
            UISystemDialog.ShowDelayUI(true);
        }
        else
            indicated.Remove(message.Packet);
        // The server knows a repeated request by its number, so no other may take that number before the lost one is sent again.
        if (!open.IsInterrupted)
            refClient.Request(message);
    }

    void Keep(Delegate? success, Delegate? failure)
    {
        switch (success)
        {
            case NonParamDelegate plain:
                onSuccessNoneRes = plain;
                break;
            case OnParamDelegate one:
                onSuccessOneRes = one;
                break;
            case IParamDelegate number:
                onSuccessOneIntRes = number;
                break;
        }
        switch (failure)
        {
            case NonParamDelegate plain:
                onFailNoneRes = plain;
                break;
            case OnParamDelegate one:
                onFailOneRes = one;
                break;
            case IParamDelegate number:
                onFailOneIntRes = number;
                break;
        }
    }

    /// <summary>
    /// Takes the callbacks of an answer out of their slots. That comes before they are called, so that a request which a callback
    /// makes keeps its own.
    /// </summary>
    internal Waiting Take(Slot success, Slot failure)
    {
        var waiting = new Waiting(
            success switch
            {
                Slot.Plain => onSuccessNoneRes,
                Slot.One => onSuccessOneRes,
                Slot.Number => onSuccessOneIntRes,
                Slot.Clock => onSuccessOneRes_KestrinTimeSync,
                _ => null,
            },
            failure switch
            {
                Slot.Plain => onFailNoneRes,
                Slot.One => onFailOneRes,
                Slot.Number => onFailOneIntRes,
                Slot.Clock => onFailNoneRes_KestrinTimeSync,
                _ => null,
            }
        );
        switch (success)
        {
            case Slot.Plain:
                onSuccessNoneRes = null;
                break;
            case Slot.One:
                onSuccessOneRes = null;
                break;
            case Slot.Number:
                onSuccessOneIntRes = null;
                break;
            case Slot.Clock:
                onSuccessOneRes_KestrinTimeSync = null;
                break;
        }
        switch (failure)
        {
            case Slot.Plain:
                onFailNoneRes = null;
                break;
            case Slot.One:
                onFailOneRes = null;
                break;
            case Slot.Number:
                onFailOneIntRes = null;
                break;
            case Slot.Clock:
                onFailNoneRes_KestrinTimeSync = null;
                break;
        }
        return waiting;
    }

    /// <summary>
    /// An answer has come, from the server or out of a batch of answers. An error on the way leaves nobody waiting: it is logged,
    /// and the callbacks of this request are gone.
    /// </summary>
    /// <param name="request">What it answers; nothing for an answer out of a batch.</param>
    public void Receive(Protocol message, ResultCode result, Protocol? request = null)
    {
        var own = request == null ? default : open.Close(request);
        if (!Answers.All.TryGetValue(message.Packet, out var answer))
            return;
        var (waiting, foreign) = open.Divide(message, Take(answer.Success, answer.Failure), own);
        Keep(foreign.Success, foreign.Failure);
        if (answer.Indicator)
            UISystemDialog.ShowDelayUI(false);
        var isPartOfBatch = IsAnswering;
        IsAnswering = true;
        try
        {
            answer.Handle(message, result, waiting);
        }
        catch (Exception e)
        {
            Log.Error($"answer {message.Packet}", e);
        }
        finally
        {
            IsAnswering = isPartOfBatch;
        }
        answer.Last?.Invoke();
    }
}

/// <summary>Where a callback waits: by its kind, and apart for the clock, which is checked beside other requests.</summary>
enum Slot
{
    None,
    Plain,
    One,
    Number,
    Clock,
}

/// <summary>The slots of a request's success and failure callbacks.</summary>
readonly record struct Waiting(Delegate? Success, Delegate? Failure)
{
    public void Succeed(object answer) => Tell(Success, answer);

    public void Fail(ResultCode code) => Tell(Failure, code);

    static void Tell(Delegate? callback, object what)
    {
        switch (callback)
        {
            case UGameProtocol.NonParamDelegate plain:
                plain();
                break;
            case UGameProtocol.OnParamDelegate one:
                one(what);
                break;
            case UGameProtocol.IParamDelegate number:
                number(what is ResultCode code ? (int)code : Convert.ToInt32(what));
                break;
        }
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
