using Kestrin.Data;
using Kestrin.Engine;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Kestrin.Server;

/// <summary>
/// Accounts, guilds and the world in one SQLite file. What an operation touches stays in memory; <see cref="Commit"/> writes
/// the difference in one transaction. Only one thread may use it at a time.
/// </summary>
public sealed class Store : IDisposable
{
    /// <summary>Owners in memory, at most; they cost some 100 KB each.</summary>
    const int Kept = 500;

    readonly SqliteConnection file;
    readonly SqliteCommand save;
    readonly SqliteCommand delete;
    readonly SqliteCommand load;
    readonly SqliteCommand nameOf;
    readonly Dictionary<long, Owner> open = [];

    /// <summary>Owners that were handed out since the last commit, and those of them that may hold changes not found yet.</summary>
    readonly HashSet<long> touched = [];
    readonly HashSet<Owner> toCompare = [];

    /// <summary>Owners that were handed out only to be looked at; kept while <see cref="FindsLostChanges"/>.</summary>
    readonly HashSet<Owner> lookedAt = [];

    readonly HashSet<long> reportedAsDamaged = [];
    readonly List<RowChange> changes = [];
    readonly List<Action> announcements = [];

    /// <summary>How many announcements there were at the checkpoint; none without a checkpoint.</summary>
    int? checkpoint;
    bool hasWritten;
    long lastNo;

    /// <exception cref="IOException">
    /// The file is in use, damaged, or from a newer version. It is left as it is, and the message tells a player what to do.
    /// </exception>
    public Store(string path)
    {
        file = StoreFile.Open(path);
        save = Prepare("INSERT OR REPLACE INTO record VALUES ($owner, $kind, $key, $data)", "$owner", "$kind", "$key", "$data");
        delete = Prepare("DELETE FROM record WHERE owner = $owner AND kind = $kind AND key = $key", "$owner", "$kind", "$key");
        load = Prepare("SELECT kind, key, CAST(data AS BLOB) FROM record WHERE owner = $owner", "$owner");
        nameOf = Prepare("SELECT name FROM account WHERE no = $no", "$no");
        try
        {
            World.ReadAll();
            lastNo = World.Get<LastNumber>().No;
            // Numbers that were given twice would mix one player's rows with another's.
            if (file.Execute("SELECT max(max(owner), max(key)) FROM record") is long highest && highest > lastNo)
                throw new DamagedRowException(0, nameof(LastNumber), "it is missing or too low");
        }
        catch (DamagedRowException e)
        {
            file.Dispose();
            throw StoreFile.Damaged(path, e.Message);
        }
    }

    /// <summary>
    /// Logs an error for each change that isn't stored: in an account that was only looked at, or in an owner that wasn't asked for
    /// anew after <see cref="FindChanges"/>. The comparison is slow, so only tests switch it on.
    /// </summary>
    public bool FindsLostChanges { get; set; }

    /// <summary>What belongs to nobody in particular.</summary>
    public Owner World => Open(0);

    /// <summary>A number for a new account, guild, hero or item. None is ever given twice.</summary>
    public long NextNo() => World.Get<LastNumber>().No = ++lastNo;

    /// <summary>The account with this number, if there is one.</summary>
    public Account? FindAccount(long no) =>
        open.GetValueOrDefault(no) is Account || NameOf(no) is not null ? (Account)Open(no) : null;

    /// <summary>
    /// The same, only to be looked at: what is changed in it may not be stored. To compare a whole account takes up to a
    /// millisecond, and some lists show a hundred of them.
    /// </summary>
    public Account? LookAt(long no)
    {
        if (open.GetValueOrDefault(no) is not Account known)
            return FindAccount(no);
        if (FindsLostChanges)
            lookedAt.Add(known);
        return known;
    }

    /// <summary>Upper and lower case letters are the same in names.</summary>
    public Account? FindAccount(string userName) =>
        file.Execute("SELECT no FROM account WHERE name = $1", userName) is long no ? (Account)Open(no) : null;

    /// <summary>The numbers of all accounts, also of those that nobody plays.</summary>
    public List<long> AllAccounts()
    {
        using var command = file.CreateCommand();
        command.CommandText = "SELECT no FROM account ORDER BY no";
        using var reader = command.ExecuteReader();
        var numbers = new List<long>();
        while (reader.Read())
            numbers.Add(reader.GetInt64(0));
        return numbers;
    }

    public Account NewAccount(string userName)
    {
        var account = new Account(NextNo());
        open[account.No] = account;
        Touch(account);
        Rename(account, userName);
        return account;
    }

    /// <summary>The caller has made sure that the name is free.</summary>
    public void Rename(Account account, string userName)
    {
        Begin();
        account.Info.UserName = userName;
        file.Execute("INSERT INTO account VALUES ($1, $2) ON CONFLICT (no) DO UPDATE SET name = $2", account.No, userName);
    }

    /// <summary>What is stored under a number that <see cref="NextNo"/> gave, for instance a guild.</summary>
    public Owner Open(long no)
    {
        if (!open.TryGetValue(no, out var owner))
            open[no] = owner = no == 0 ? Load(new Owner(no)) : LoadWhole(no, NameOf(no));
        Touch(owner);
        return owner;
    }

    /// <summary>Whether anything has changed since the last commit. Whoever changes an owner after this asks for it anew.</summary>
    public bool FindChanges()
    {
        foreach (var owner in toCompare)
            owner.CollectChanges(changes);
        toCompare.Clear();
        return hasWritten || changes.Count > 0;
    }

    /// <summary>Does something when all changes are written, and never when they are dropped: others hear only of what stays.</summary>
    public void AfterCommit(Action tell) => announcements.Add(tell);

    /// <summary>Puts the changes so far out of the reach of <see cref="UndoOperation"/>. They still wait for the commit.</summary>
    public void Checkpoint()
    {
        WriteChanges();
        Begin();
        file.Execute("SAVEPOINT checkpoint");
        checkpoint = announcements.Count;
    }

    /// <summary>Writes all changes, wholly or not at all.</summary>
    /// <exception cref="SavedGamesException">The file can't be written, on a full disk for instance.</exception>
    public void Commit()
    {
        try
        {
            WriteChanges();
            ReportLostChanges(touched.Select(no => open[no]).Concat(lookedAt));
            if (IsInTransaction)
                file.Execute("COMMIT");
        }
        catch (SqliteException e)
        {
            Rollback();
            throw StoreFile.Explained(e, file.DataSource);
        }
        catch
        {
            Rollback();
            throw;
        }
        touched.Clear();
        checkpoint = null;
        hasWritten = false;
        if (open.Count > Kept)
            open.Clear();
        announcements.ForEach(tell => tell());
        announcements.Clear();
    }

    /// <summary>Forgets the changes since the last <see cref="Checkpoint"/>, or all since the last commit.</summary>
    public void UndoOperation()
    {
        if (checkpoint is not { } announced)
        {
            Rollback();
            return;
        }
        DropTouched();
        announcements.RemoveRange(announced, announcements.Count - announced);
        file.Execute("ROLLBACK TO checkpoint");
    }

    /// <summary>Forgets all changes since the last <see cref="Commit"/>.</summary>
    public void Rollback()
    {
        DropTouched();
        announcements.Clear();
        checkpoint = null;
        hasWritten = false;
        // A commit that fails, on a full disk for instance, has ended its transaction itself.
        if (IsInTransaction)
            file.Execute("ROLLBACK");
    }

    public void Dispose() => file.Dispose();

    bool IsInTransaction => raw.sqlite3_get_autocommit(file.Handle) == 0;

    /// <summary>An account's present name, without loading the account.</summary>
    public string? NameOf(long no)
    {
        nameOf.Parameters[0].Value = no;
        return nameOf.ExecuteScalar() as string;
    }

    void Touch(Owner owner)
    {
        touched.Add(owner.No);
        toCompare.Add(owner);
    }

    /// <summary>The owners aren't looked at, since they may hold what can't be written. They are read again when needed.</summary>
    void DropTouched()
    {
        ReportLostChanges(lookedAt.Where(owner => !touched.Contains(owner.No)));
        foreach (var no in touched)
            open.Remove(no);
        touched.Clear();
        toCompare.Clear();
        changes.Clear();
    }

    void ReportLostChanges(IEnumerable<Owner> owners)
    {
        if (!FindsLostChanges)
            return;
        var lost = new List<RowChange>();
        foreach (var owner in owners.Distinct())
            owner.CollectChanges(lost);
        lookedAt.Clear();
        // What is as new needs no row.
        foreach (var (owner, kind, _, _) in lost.Where(change => !Stored.IsNew(change.Kind, change.Data)))
            Log.Error($"{kind} of {owner} was changed, but isn't stored: see Store.LookAt and Store.FindChanges");
    }

    /// <summary>All rows of an owner, or none of them.</summary>
    /// <param name="name">Only accounts have one.</param>
    Owner LoadWhole(long no, string? name)
    {
        try
        {
            var owner = Load(name is null ? new Owner(no) : new Account(no));
            owner.ReadAll();
            return owner;
        }
        catch (DamagedRowException e)
        {
            var what = name is null ? $"The guild, war or list {no}" : $"The account {name}";
            if (reportedAsDamaged.Add(no))
                Log.Error($"{what} is closed and left as it is: {e.Message}");
            return name is null ? new Owner(no) { IsDamaged = true } : Account.StandIn(no, name);
        }
    }

    Owner Load(Owner owner)
    {
        load.Parameters[0].Value = owner.No;
        using var reader = load.ExecuteReader();
        while (reader.Read())
            owner.Load(reader.GetString(0), reader.GetInt64(1), reader.GetFieldValue<byte[]>(2));
        return owner;
    }

    void Begin()
    {
        if (!IsInTransaction)
            file.Execute("BEGIN");
    }

    void WriteChanges()
    {
        hasWritten = FindChanges();
        if (hasWritten)
            Begin();
        changes.ForEach(Write);
        changes.Clear();
    }

    void Write(RowChange change)
    {
        var command = change.Data is null ? delete : save;
        command.Parameters[0].Value = change.Owner;
        command.Parameters[1].Value = change.Kind;
        command.Parameters[2].Value = change.Key;
        if (change.Data is not null)
            command.Parameters[3].Value = change.Data;
        command.ExecuteNonQuery();
    }

    SqliteCommand Prepare(string sql, params string[] parameters)
    {
        var command = file.CreateCommand();
        command.CommandText = sql;
        foreach (var parameter in parameters)
            command.Parameters.AddWithValue(parameter, 0L);
        return command;
    }

    [Stored("LastNumber")]
    sealed class LastNumber
    {
        public long No { get; set; } = 1000;
    }
}
