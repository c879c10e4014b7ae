/*
 * Defines the request and answer bodies for user data, unit and orb data, tutorial progress, ruby
 * balances, batched loads and a server-to-server exchange. Each class hands its packet id to the
 * Protocol constructor, and those with data override Fields. The same Fields body serves both
 * writing and reading, because it passes its fields to Wire by ref. The order of the Wire calls is
 * therefore the layout, and both ends must keep it.
 */
namespace Kestrin.Data;

public sealed class LoadUserInfoReq() : Protocol(Packet.LoadUserInfoReq)
{
    /// <summary>
    /// Separate from ProtocolReq.UserNo. Nothing here copies one to the other, so a sender sets
    /// both.
    /// </summary>
    public long UserNo;

    public override void Fields(Wire wire) => wire.Long(ref UserNo);
}

public sealed class LoadUserInfoRes() : Protocol(Packet.LoadUserInfoRes)
{
    public _USER_INFO _userInfo = new();
    public bool rePayFlag,
        specialMailPossession;

    public override void Fields(Wire wire)
    {
        wire.Record(ref _userInfo);
        wire.Bool(ref rePayFlag);
        wire.Bool(ref specialMailPossession);
    }
}

public sealed class LoadUnitOrbInfoReq() : Protocol(Packet.LoadUnitOrbInfoReq)
{
    public long nUserNo,
        nUnitNo;

    public override void Fields(Wire wire)
    {
        wire.Long(ref nUserNo);
        wire.Long(ref nUnitNo);
    }
}

public sealed class LoadUnitOrbInfoRes() : Protocol(Packet.LoadUnitOrbInfoRes)
{
    public List<_ORB_INFO> listOrbInfo = [];

    public override void Fields(Wire wire) => wire.List(ref listOrbInfo);
}

public sealed class DuplicateCheckUserNicknameReq() : Protocol(Packet.DuplicateCheckUserNicknameReq)
{
    public string szNickname = "";

    public override void Fields(Wire wire) => wire.Text(ref szNickname);
}

/// <summary>
/// Adds no fields, so the outcome of the check can only show in ProtocolRes.Result.
/// </summary>
public sealed class DuplicateCheckUserNicknameRes() : Protocol(Packet.DuplicateCheckUserNicknameRes);

public sealed class TutorialUpdateReq() : Protocol(Packet.TutorialUpdateReq)
{
    public int nTutorialId,
        nTutorialStep;

    /// <summary>
    /// Both values are ints passed without a name or tag, so only their order tells them apart. Id
    /// 3 with step 2 would be read as id 2 with step 3 if one end swapped the calls.
    /// </summary>
    public override void Fields(Wire wire)
    {
        wire.Int(ref nTutorialId);
        wire.Int(ref nTutorialStep);
    }
}

public sealed class TutorialUpdateRes() : Protocol(Packet.TutorialUpdateRes)
{
    public _USER_INFO userInfo = new();
    public List<_TUTORIAL_ITEM> listItem = [];

    public override void Fields(Wire wire)
    {
        wire.Record(ref userInfo);
        wire.List(ref listItem);
    }
}

/// <summary>Asks for the answers to several requests at once.</summary>
public sealed class LoadSelectingPacketReq() : Protocol(Packet.LoadSelectingPacketReq)
{
    /// <summary>The requests. The sender has to set them.</summary>
    public List<Packet> LoadingPacketList = null!;

    public override void Fields(Wire wire)
    {
        // The check runs only when writing, where an unset list throws before it reaches Wire.
        // When reading, null is the normal starting state and Numbers fills the field through the
        // ref.
        if (wire.IsWriting)
            ArgumentNullException.ThrowIfNull(LoadingPacketList);
        wire.Numbers(ref LoadingPacketList);
    }
}

public sealed class LoadSelectingPacketRes() : Protocol(Packet.LoadSelectingPacketRes)
{
    /// <summary>
    /// Holds answers of differing types in one list, so a receiver has to test the type of each
    /// element.
    /// </summary>
    public List<Protocol> LoadingProtocolList = [];

    public override void Fields(Wire wire) => wire.Messages(ref LoadingProtocolList);
}

public sealed class SyncUserRubyReq() : Protocol(Packet.SyncUserRubyReq);

public sealed class SyncUserRubyRes() : Protocol(Packet.SyncUserRubyRes)
{
    public int BalanceRuby,
        BalanceFreeRuby;

    public override void Fields(Wire wire)
    {
        wire.Int(ref BalanceRuby);
        wire.Int(ref BalanceFreeRuby);
    }
}

public sealed class TutorialListReq() : Protocol(Packet.TutorialListReq);

public sealed class TutorialListRes() : Protocol(Packet.TutorialListRes)
{
    /// <summary>
    /// Holds whole records in spite of its name, which is why it goes through List and not Numbers.
    /// </summary>
    public List<_TUTORIAL_CLEAR> TutorialId = [];

    public override void Fields(Wire wire) => wire.List(ref TutorialId);
}

public sealed class VisitUserInfoReq() : Protocol(Packet.VisitUserInfoReq)
{
    public long UserNo;

    public override void Fields(Wire wire) => wire.Long(ref UserNo);
}

public sealed class VisitUserInfoRes() : Protocol(Packet.VisitUserInfoRes)
{
    public _VISIT_USER_INFO VisitUser = new();

    public override void Fields(Wire wire) => wire.Record(ref VisitUser);
}

public sealed class SyncUnitReq() : Protocol(Packet.SyncUnitReq)
{
    public eSyncUnitType SyncUnitType;

    public override void Fields(Wire wire) => wire.Byte(ref SyncUnitType);
}

public sealed class SyncUnitRes() : Protocol(Packet.SyncUnitRes)
{
    /// <summary>
    /// Nothing here keeps the two lists equal in length or order, so don't match their entries by
    /// index.
    /// </summary>
    public List<_UNIT_INFO> UnitInfo = [];
    public List<_STAMINA_INFO> StaminaInfo = [];

    public override void Fields(Wire wire)
    {
        wire.List(ref UnitInfo);
        wire.List(ref StaminaInfo);
    }
}

public sealed class PROTOCOL_SERVER_TO_SERVER_PR_REQ() : Protocol(Packet.PROTOCOL_SERVER_TO_SERVER_PR_REQ)
{
    public int ServerId;
    public byte ServerType;

    public override void Fields(Wire wire)
    {
        wire.Int(ref ServerId);
        wire.Byte(ref ServerType);
    }
}

/// <summary>
/// Has the same layout as the request. Only the packet id tells the two apart.
/// </summary>
public sealed class PROTOCOL_SERVER_TO_SERVER_PR_RES() : Protocol(Packet.PROTOCOL_SERVER_TO_SERVER_PR_RES)
{
    public int ServerId;
    public byte ServerType;

    public override void Fields(Wire wire)
    {
        wire.Int(ref ServerId);
        wire.Byte(ref ServerType);
    }
}
