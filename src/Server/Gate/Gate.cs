using System.Net;
using Kestrin.Data;
using Kestrin.Engine;
using SHA256 = System.Security.Cryptography.SHA256;

namespace Kestrin.Server;

/// <summary>
/// Where the clients' requests arrive: it knows who sends them, answers repeated ones as before, and lets the operations do
/// the rest. A body that nobody can have meant gets an error status.
/// </summary>
public sealed class Gate(GameServer server)
{
    public const string Path = "/Gate.aspx";

    readonly HandshakeKeys handshakes = new();
    readonly Login login = new(server);

    public HttpAnswer Answer(HttpRequest request)
    {
        try
        {
            return HttpAnswer.Ok(server.Run(() => Answer(request.Body, request.From, request.Host)));
        }
        catch (InvalidDataException e)
        {
            Log.Warn($"request from {request.From} refused: {e.Message}");
            return HttpAnswer.Error(HttpStatusCode.BadRequest);
        }
        catch (SavedGamesException e)
        {
            Log.Warn($"request from {request.From} not carried out: {e.Message}");
            return HttpAnswer.Error(HttpStatusCode.InsufficientStorage);
        }
    }

    byte[] Answer(byte[] body, IPAddress from, string host)
    {
        var head = WebBody.ReadHead(body);
        switch (head.Mode)
        {
            case CipherMode.Plain:
                return HandShake(head, WebBody.ReadRequest(body, null), from);
            case CipherMode.HandshakeKey:
                if (!handshakes.Knows(from))
                    return SessionIsOver(head.UserNo);
                var (request, key) = handshakes.Read(body, from);
                var (result, answer) = login.Answer(request.Protocol!, key, host);
                return WebBody.WriteAnswer(Envelope(request, result, answer));
            default:
                return Answer(head, body);
        }
    }

    byte[] HandShake(RequestHead head, ProtocolReq request, IPAddress from)
    {
        if (request.Protocol is not HandShakeReq)
            throw new InvalidDataException($"a plain {request.Protocol?.Packet}");
        var key = Session.NewKey();
        handshakes.Add(from, key);
        // A client of another major version can't speak with this server, one with an older patch lacks content.
        var wanted = server.Options.ClientVersion;
        var fits = wanted is null || wanted.Major <= head.VersionMajor && wanted.Build <= head.VersionPatch;
        return WebBody.WriteAnswer(
            Envelope(
                request,
                fits ? ResultCode.Success : ResultCode.eHANDSHAKE_VERSION_DIFF,
                new HandShakeRes
                {
                    Key1 = key[0],
                    Key2 = key[1],
                    Key3 = key[2],
                    Key4 = key[3],
                    VersionMajor = (short?)wanted?.Major ?? head.VersionMajor,
                    VersionBuild = (short?)wanted?.Minor ?? head.VersionBuild,
                    VersionPatch = (short?)wanted?.Build ?? head.VersionPatch,
                    KestrinDateTime = server.Now,
                }
            )
        );
    }

    byte[] Answer(RequestHead head, byte[] body)
    {
        var session = server.Store.FindAccount(head.UserNo)?.Get<Session>();
        if (session?.Cipher is not { } cipher)
            return SessionIsOver(head.UserNo);
        ProtocolReq request;
        try
        {
            request = WebBody.ReadRequest(body, cipher);
        }
        catch (InvalidDataException) when (session.IsFromEarlierLogin(body))
        {
            return SessionIsOver(head.UserNo);
        }
        if (request.Protocol is not { } message)
            throw new InvalidDataException("a request of an unknown kind");
        if (request.UserNo != head.UserNo)
            throw new InvalidDataException($"{request.UserNo} in a request of {head.UserNo}");

        var digest = SHA256.HashData(body.AsSpan(16));
        if (session.Repeats(request.PacketNo, digest))
            return session.Answer;
        if (session.WasOvertaken(request.PacketNo, digest))
            throw new InvalidDataException($"request {request.PacketNo} of {head.UserNo} was carried out long ago");
        var (result, answer) = server.Operations.Answer(server, head.UserNo, message);
        var reply = WebBody.WriteAnswer(Envelope(request, result, answer), CipherMode.SessionKey, cipher);
        var hasChanged = server.Store.FindChanges();
        // The answer is remembered in the operation's own transaction. For that the session is fetched anew: the store has
        // finished with the account, and after a refusal it has dropped it.
        if (message is LoadUserInfoReq)
            SessionOf(head.UserNo).Forget();
        // The next one of these would look like a repetition, and get an old answer for ever.
        else if (hasChanged && RequestKind.Of(message.Packet).Numbering != Numbering.AlwaysNew)
            SessionOf(head.UserNo).Remember(request.PacketNo, digest, reply);
        return reply;
    }

    Session SessionOf(long userNo) => server.Store.FindAccount(userNo)!.Get<Session>();

    /// <summary>Sends the client back to the login. It reads the code whatever it asked for.</summary>
    static byte[] SessionIsOver(long userNo) =>
        WebBody.WriteAnswer(
            new ProtocolRes
            {
                UserNo = userNo,
                Result = ResultCode.eSESSION_TIMEOUT,
                Protocol = new EmptyRes(),
            }
        );

    static ProtocolRes Envelope(ProtocolReq request, ResultCode result, Protocol answer) =>
        new()
        {
            UserNo = request.UserNo,
            PacketNo = request.PacketNo,
            Result = result,
            Protocol = answer,
        };
}
