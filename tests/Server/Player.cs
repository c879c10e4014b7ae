using Kestrin.Data;

namespace Kestrin.Server.Tests;

/// <summary>A player at the other end of the wire. Several can play at a time, and each step can go wrong on purpose.</summary>
/// <param name="gate">Asked before each request, since a server that was started anew listens elsewhere.</param>
public sealed class Player(Func<string> gate)
{
    static readonly HttpClient Http = new();

    XXTEA? handshakeKey;
    XXTEA? sessionKey;
    uint packetNo;

    public long UserNo { get; private set; }

    /// <summary>Hears of each request that has to succeed, before it is sent.</summary>
    public Action<Protocol>? BeforeAsking { get; set; }

    public Player LogIn(string name) => ShakeHands().LogInAfterHandshake(name);

    public Player ShakeHands()
    {
        var shake = Ask<HandShakeRes>(new HandShakeReq { SignType = 1 });
        handshakeKey = new XXTEA(shake.Key1, shake.Key2, shake.Key3, shake.Key4);
        return this;
    }

    public Player LogInAfterHandshake(string name)
    {
        Ask<AuthRes>(new AuthReq { HalvornPID = name, OS = eOSType.OS_PC });
        var login = Ask<LogInRes>(
            new LogInReq
            {
                HalvornPID = name,
                UserName = name,
                OSType = eOSType.OS_PC,
                Region = "",
            }
        );
        UserNo = login.UserNo;
        sessionKey = handshakeKey!.With(login.Hash);
        Load();
        return this;
    }

    /// <summary>The whole account as a client would have it.</summary>
    public _USER_INFO Load()
    {
        packetNo = 1;
        return Ask<LoadUserInfoRes>(new LoadUserInfoReq { UserNo = UserNo })._userInfo;
    }

    /// <summary>Asks for something that has to succeed.</summary>
    public T Ask<T>(Protocol request)
        where T : Protocol
    {
        BeforeAsking?.Invoke(request);
        var (result, answer) = Send(request);
        Assert.Equal(ResultCode.Success, result);
        return Assert.IsType<T>(answer);
    }

    /// <summary>Asks for something that has to be refused, without any change.</summary>
    public Protocol Refused(ResultCode code, Protocol request)
    {
        var (result, answer) = Send(request);
        Assert.Equal(code, result);
        // Each request's answer has the next number; the client can't tell an answer by anything else.
        Assert.Equal(request.Packet + 1, answer.Packet);
        return answer;
    }

    public (ResultCode Result, Protocol Answer) Send(Protocol request)
    {
        var answer = Read(Post(Body(request)));
        Assert.Equal(packetNo, answer.PacketNo);
        if (UserNo != 0)
            packetNo++;
        return (answer.Result, answer.Protocol!);
    }

    /// <summary>The bytes that <see cref="Send"/> would post; sent twice, they are a request that was repeated.</summary>
    public byte[] Body(Protocol request)
    {
        var mode = RequestKind.Of(request.Packet).Cipher;
        return WebBody.WriteRequest(
            new RequestHead(mode, UserNo, 1, 0, 0),
            new ProtocolReq
            {
                UserNo = UserNo,
                PacketNo = packetNo,
                Protocol = request,
            },
            mode switch
            {
                CipherMode.Plain => null,
                CipherMode.HandshakeKey => handshakeKey,
                _ => sessionKey,
            }
        );
    }

    public ProtocolRes Read(HttpResponseMessage response)
    {
        response.EnsureSuccessStatusCode();
        return WebBody.ReadAnswer(
            response.Content.ReadAsByteArrayAsync().Result,
            handshakeKey ?? XXTEA.Random(),
            sessionKey ?? XXTEA.Random()
        );
    }

    public HttpResponseMessage Post(byte[] body) => Http.PostAsync(gate(), new ByteArrayContent(body)).Result;
}
