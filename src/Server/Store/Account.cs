using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>A player's account: what the client shows of it is the client's own record.</summary>
public sealed class Account(long no) : Owner(no)
{
    // What the rows are called in the file.
    const string SummaryRow = "Info";
    const string HeroRows = "_UNIT_INFO";
    const string OrbRows = "_ORB_INFO";
    const string MailRows = "_MAIL_INFO";

    /// <summary>The rows that hold the client's own records, and not a class with a <see cref="StoredAttribute"/>.</summary>
    internal static readonly Dictionary<string, Type> Records = new()
    {
        [SummaryRow] = typeof(_USER_INFO),
        [HeroRows] = typeof(_UNIT_INFO),
        [OrbRows] = typeof(_ORB_INFO),
        [MailRows] = typeof(_MAIL_INFO),
    };

    public _USER_INFO Info { get; private set; } = new() { UserNo = no };
    public List<_MAIL_INFO> Mails { get; private set; } = [];

    public _UNIT_INFO? FindHero(long unitNo) => Info._listUnitInfo.Find(hero => hero._nUnitNo == unitNo);

    public _ORB_INFO? FindOrb(long orbNo) => Info._listOrbInfo.Find(orb => orb.OrbNo == orbNo);

    internal static Account StandIn(long no, string name) => new(no) { IsDamaged = true, Info = { UserName = name } };

    internal override void ReadAll()
    {
        Info = Read<_USER_INFO>(SummaryRow) is [var summary]
            ? summary
            : throw new DamagedRowException(No, SummaryRow, "it is missing");
        Info._listUnitInfo = Read<_UNIT_INFO>(HeroRows);
        Info._listOrbInfo = Read<_ORB_INFO>(OrbRows);
        Mails = Read<_MAIL_INFO>(MailRows);
        ReadDocuments(except: Records.Keys);
    }

    internal override void CollectChanges(List<RowChange> changes)
    {
        if (IsDamaged)
            return;
        base.CollectChanges(changes);
        WriteSummary(changes);
        Write(changes, HeroRows, Info._listUnitInfo, hero => hero._nUnitNo);
        Write(changes, OrbRows, Info._listOrbInfo, orb => orb.OrbNo);
        Write(changes, MailRows, Mails, mail => mail.MailNo);
    }

    /// <summary>All but the heroes and orbs, which are many and have rows of their own.</summary>
    void WriteSummary(List<RowChange> changes)
    {
        var heroes = Info._listUnitInfo;
        var orbs = Info._listOrbInfo;
        Info._listUnitInfo = [];
        Info._listOrbInfo = [];
        try
        {
            Write(changes, SummaryRow, 0, Info);
        }
        finally
        {
            Info._listUnitInfo = heroes;
            Info._listOrbInfo = orbs;
        }
    }
}
