using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>A player's account: what the client shows of it is the client's own record.</summary>
public sealed class Account(long no) : Owner(no)
{
    public readonly _USER_INFO Info = new() { UserNo = no };
    public readonly List<_MAIL_INFO> Mails = [];

    public _UNIT_INFO? FindHero(long unitNo) => Info._listUnitInfo.Find(hero => hero._nUnitNo == unitNo);

    public _ORB_INFO? FindOrb(long orbNo) => Info._listOrbInfo.Find(orb => orb.OrbNo == orbNo);

    internal override void Loaded()
    {
        foreach (var data in Read(nameof(Info)))
            Summary(Wire.Reader(data));
        Info._listUnitInfo = Records<_UNIT_INFO>();
        Info._listOrbInfo = Records<_ORB_INFO>();
        Mails.AddRange(Records<_MAIL_INFO>());
    }

    private protected override void WriteRows(Changes changes)
    {
        changes.Buffer.Clear();
        Summary(changes.Buffer);
        Write(changes, nameof(Info), 0, changes.Buffer.Written);
        Write(changes, nameof(_UNIT_INFO), Info._listUnitInfo, hero => hero._nUnitNo);
        Write(changes, nameof(_ORB_INFO), Info._listOrbInfo, orb => orb.OrbNo);
        Write(changes, nameof(_MAIL_INFO), Mails, mail => mail.MailNo);
    }

    List<T> Records<T>()
        where T : Protocol, new() => [.. Read(typeof(T).Name).Select(data => Protocol.Deserialize<T>(Wire.Reader(data)))];

    /// <summary>All but the heroes and orbs, which are many and have rows of their own.</summary>
    void Summary(Wire wire)
    {
        var (heroes, orbs) = (Info._listUnitInfo, Info._listOrbInfo);
        (Info._listUnitInfo, Info._listOrbInfo) = ([], []);
        Info.Fields(wire);
        (Info._listUnitInfo, Info._listOrbInfo) = (heroes, orbs);
    }
}
