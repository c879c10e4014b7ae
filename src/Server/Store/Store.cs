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

    /// <summary>SQLite's code for a file that somebody else has locked.</summary>
    const int Busy = 5;

    readonly SqliteConnection file;
    readonly SqliteCommand save,
        delete,
        load,
        name,
        find,
        exists;
    readonly Dictionary<long, Owner> open = [];
    readonly HashSet<Owner> touched = [];
    readonly Changes changes = new();
    readonly List<Action> announcements = [];
    bool isWriting;
    long lastNo;

    public Store(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        if (!File.Exists(path))
            CreatePrivate(path);
        file = new SqliteConnection(
            new SqliteConnectionStringBuilder
            {
                DataSource = path,
                Pooling = false,
                DefaultTimeout = 1,
            }.ToString()
        );
        file.Open();
        save = Prepare("INSERT OR REPLACE INTO record VALUES ($owner, $kind, $key, $data)", "$owner", "$kind", "$key", "$data");
        delete = Prepare("DELETE FROM record WHERE owner = $owner AND kind = $kind AND key = $key", "$owner", "$kind", "$key");
        load = Prepare("SELECT kind, key, data FROM record WHERE owner = $owner", "$owner");
        name = Prepare("INSERT INTO account VALUES ($no, $name) ON CONFLICT (no) DO UPDATE SET name = $name", "$no", "$name");
        find = Prepare("SELECT no FROM account WHERE name = $name", "$name");
        exists = Prepare("SELECT 1 FROM account WHERE no = $no", "$no");
        // Written pages survive the end of the process at once, and a power cut up to the last seconds; the file stays whole in
        // both cases. Exclusive: what is in memory would be wrong if a second server wrote the same file.
        try
        {
            Execute(
                """
                PRAGMA locking_mode = EXCLUSIVE;
                PRAGMA journal_mode = WAL;
                PRAGMA synchronous = NORMAL;
                CREATE TABLE IF NOT EXISTS record (owner INTEGER, kind TEXT, key INTEGER, data BLOB NOT NULL,
                    PRIMARY KEY (owner, kind, key)) WITHOUT ROWID;
                CREATE TABLE IF NOT EXISTS account (no INTEGER PRIMARY KEY, name TEXT NOT NULL UNIQUE COLLATE NOCASE);
                """
            );
            lastNo = World.Get<LastNumber>().No;
        }
        catch (SqliteException e)
        {
            file.Dispose();
            throw new IOException(
                e.SqliteErrorCode == Busy ? $"Another server keeps its accounts in {path}." : $"{path}: {e.Message}",
                e
            );
        }
    }

    /// <summary>What belongs to nobody in particular.</summary>
    public Owner World => Open(0);

    /// <summary>A number for a new account, guild, hero or item. None is ever given twice.</summary>
    public long NextNo() => World.Get<LastNumber>().No = ++lastNo;

    /// <summary>The account with this number, if there is one.</summary>
    public Account? FindAccount(long no)
    {
        exists.Parameters[0].Value = no;
        return open.GetValueOrDefault(no) is Account || exists.ExecuteScalar() is not null ? OpenAccount(no) : null;
    }

    /// <summary>Upper and lower case letters are the same in names.</summary>
    public Account? FindAccount(string userName)
    {
        find.Parameters[0].Value = userName;
        return find.ExecuteScalar() is long no ? OpenAccount(no) : null;
    }

    public Account NewAccount(string userName)
    {
        var account = OpenAccount(NextNo());
        Rename(account, userName);
        return account;
    }

    /// <summary>The caller has made sure that the name is free.</summary>
    public void Rename(Account account, string userName)
    {
        Begin();
        account.Info.UserName = userName;
        name.Parameters[0].Value = account.No;
        name.Parameters[1].Value = userName;
        name.ExecuteNonQuery();
    }

    /// <summary>What is stored under a number that <see cref="NextNo"/> gave, for instance a guild.</summary>
    public Owner Open(long no) => Open(no, static no => new Owner(no));

    /// <summary>Whether the operation has changed anything yet.</summary>
    public bool FindChanges()
    {
        foreach (var owner in touched)
            owner.CollectChanges(changes);
        touched.Clear();
        return changes.Rows.Count > 0;
    }

    /// <summary>Does something when all changes are written, and never when they are dropped: others hear only of what stays.</summary>
    public void AfterCommit(Action tell) => announcements.Add(tell);

    /// <summary>Writes all changes, wholly or not at all.</summary>
    public void Commit()
    {
        try
        {
            if (FindChanges())
                Begin();
            foreach (var change in changes.Rows)
                Write(change);
            if (isWriting)
                Execute("COMMIT");
            isWriting = false;
        }
        catch
        {
            Rollback();
            throw;
        }
        changes.Rows.Clear();
        if (open.Count > Kept)
            open.Clear();
        announcements.ForEach(tell => tell());
        announcements.Clear();
    }

    /// <summary>Forgets all changes since the last <see cref="Commit"/>.</summary>
    public void Rollback()
    {
        announcements.Clear();
        if (FindChanges())
            foreach (var change in changes.Rows)
                open.Remove(change.Owner);
        changes.Rows.Clear();
        // A commit that fails, on a full disk for instance, has ended its transaction itself.
        if (isWriting && raw.sqlite3_get_autocommit(file.Handle) == 0)
            Execute("ROLLBACK");
        isWriting = false;
    }

    public void Dispose() => file.Dispose();

    Account OpenAccount(long no) => (Account)Open(no, static no => new Account(no));

    Owner Open(long no, Func<long, Owner> make)
    {
        if (!open.TryGetValue(no, out var owner))
        {
            open[no] = owner = make(no);
            load.Parameters[0].Value = no;
            using var reader = load.ExecuteReader();
            while (reader.Read())
                owner.Load(reader.GetString(0), reader.GetInt64(1), reader.GetFieldValue<byte[]>(2));
            owner.Loaded();
        }
        touched.Add(owner);
        return owner;
    }

    void Begin()
    {
        if (!isWriting)
            Execute("BEGIN");
        isWriting = true;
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

    void Execute(string sql)
    {
        using var command = file.CreateCommand();
        command.CommandText = sql;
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

    /// <summary>The file holds the keys of the running sessions, so only its owner may read it.</summary>
    static void CreatePrivate(string path)
    {
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        new FileStream(path, options).Dispose();
    }

    sealed class LastNumber
    {
        public long No { get; set; } = 1000;
    }
}
