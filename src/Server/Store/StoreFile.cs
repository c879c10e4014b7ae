using Kestrin.Data;
using Kestrin.Engine;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Kestrin.Server;

/// <summary>Opens the store's SQLite file: makes it, checks it, and brings an older one to the present format.</summary>
static class StoreFile
{
    /// <summary>The step at index n turns format n into format n + 1. Steps are only ever added at the end.</summary>
    static readonly Action<SqliteConnection>[] Migrations =
    [
        FormatZero.Migrate,
        file => RemoveMember(file, "SecretStages", "$.Cleared"),
        file => RemoveMember(file, "War", "$.GuildItems"),
    ];

    // SQLite's codes.
    const int Busy = 5;
    const int Corrupt = 11;
    const int NotADatabase = 26;

    public static int Format => Migrations.Length;

    /// <exception cref="IOException">The file can't be used; the message tells a player why.</exception>
    public static SqliteConnection Open(string path)
    {
        SqliteConnection? file = null;
        try
        {
            if (!File.Exists(path))
                Create(path);
            if (new FileInfo(path).Length == 0)
                throw Damaged(path, "it is empty");
            file = Connect(path);
            Check(file, path);
            // Written pages survive the end of the process at once, and a power cut up to the last seconds; the file stays
            // whole in both cases.
            file.Execute("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;");
            DeleteUnfinished(path);
            if (FormatOf(file) < Format)
                Migrate(file, path);
            return file;
        }
        catch (Exception e)
        {
            file?.Dispose();
            if (e is SqliteException or UnauthorizedAccessException or IOException and not SavedGamesException)
                throw Explained(e, path);
            throw;
        }
    }

    public static SavedGamesException Damaged(string path, string why) =>
        new(
            SavedGamesFault.Damaged,
            path,
            $"The saved games in {path} are damaged ({why}). Nothing was changed. "
                + "Put a backup in the file's place, or move the file away to begin anew."
        );

    /// <returns>The first value of the result, if there is one.</returns>
    public static object? Execute(this SqliteConnection file, string sql, params object[] values)
    {
        using var command = file.CreateCommand();
        command.CommandText = sql;
        foreach (var (index, value) in values.Index())
            command.Parameters.AddWithValue($"${index + 1}", value);
        return command.ExecuteScalar();
    }

    public static SavedGamesException Explained(Exception e, string path) =>
        (e as SqliteException)?.SqliteErrorCode switch
        {
            Busy => new(
                SavedGamesFault.InUse,
                path,
                $"Another server keeps its accounts in {path}. Is the game running already?"
            ),
            Corrupt or NotADatabase => Damaged(path, e.Message),
            _ => new(SavedGamesFault.NoAccess, path, $"The saved games in {path} can't be used: {e.Message}"),
        };

    static SqliteConnection Connect(string path)
    {
        var settings = new SqliteConnectionStringBuilder
        {
            DataSource = path,
            Pooling = false,
            DefaultTimeout = 1,
        };
        var file = new SqliteConnection(settings.ToString());
        file.Open();
        return file;
    }

    static long FormatOf(SqliteConnection file) => (long)file.Execute("PRAGMA user_version")!;

    static void Check(SqliteConnection file, string path)
    {
        // SQLite opens a protected file for reading without a word, and every login would fail.
        if (raw.sqlite3_db_readonly(file.Handle, "main") == 1)
            throw new UnauthorizedAccessException("the file is read-only.");
        // What is in memory would be wrong if a second server wrote the same file.
        file.Execute("PRAGMA locking_mode = EXCLUSIVE");
        if (FormatOf(file) is var format && format > Format)
            throw new SavedGamesException(
                SavedGamesFault.FromNewerVersion,
                path,
                $"The saved games in {path} are from a newer version of the game (format {format}; this one reads up to "
                    + $"{Format}). Nothing was changed. Please update the game."
            );
        if (format < 0 || file.Execute("SELECT count(*) FROM sqlite_schema WHERE name IN ('record', 'account')") is not 2L)
            throw Damaged(path, "it holds no accounts");
        if (file.Execute("PRAGMA quick_check(1)") is not "ok")
            throw Damaged(path, "a part of it can't be read");
    }

    /// <summary>The file gets its name only when it is whole, so an empty one is never a start that was cut short.</summary>
    static void Create(string path)
    {
        var unfinished = CreatePrivateBeside(path);
        try
        {
            using (var file = Connect(unfinished))
                file.Execute(
                    $"""
                    PRAGMA synchronous = NORMAL;
                    BEGIN;
                    CREATE TABLE record (owner INTEGER, kind TEXT, key INTEGER, data BLOB NOT NULL,
                        PRIMARY KEY (owner, kind, key)) WITHOUT ROWID;
                    CREATE TABLE account (no INTEGER PRIMARY KEY, name TEXT NOT NULL UNIQUE COLLATE NOCASE);
                    PRAGMA user_version = {Format};
                    COMMIT;
                    """
                );
            // The journal of a file that was moved away would be played into the new one.
            if (File.Exists(path + "-wal") && !File.Exists(path))
                File.Move(path + "-wal", FreeName(path + "-wal.old"));
            File.Move(unfinished, path);
        }
        catch (Exception e) when (e is IOException or SqliteException && File.Exists(path))
        {
            // Another server has begun in the same moment, and has perhaps deleted this unfinished file. If it still runs, its lock
            // is found next.
            File.Delete(unfinished);
        }
    }

    static void Migrate(SqliteConnection file, string path)
    {
        var old = (int)FormatOf(file);
        var unfinished = CreatePrivateBeside(path);
        var copy = FreeName($"{path}.format{old}");
        try
        {
            file.Execute("VACUUM INTO $1", unfinished);
            File.Move(unfinished, copy);
        }
        finally
        {
            File.Delete(unfinished);
        }
        file.Execute("BEGIN");
        foreach (var step in Migrations[old..])
            step(file);
        file.Execute($"PRAGMA user_version = {Format}; COMMIT;");
        Log.Info($"The saved games are now in format {Format}; a copy of the old file lies in {copy}");
    }

    /// <summary>For a migration: takes a member that its class no longer has out of all rows of a kind.</summary>
    static void RemoveMember(SqliteConnection file, string kind, string member) =>
        file.Execute(
            """
            UPDATE record SET data = CAST(json_remove(CAST(data AS TEXT), $2) AS BLOB)
            WHERE kind = $1 AND json_valid(CAST(data AS TEXT))
            """,
            kind,
            member
        );

    /// <summary>
    /// What starts have left that were cut short; it can be as large as the saved games. While this server holds the lock, such a
    /// file is of use to nobody else.
    /// </summary>
    static void DeleteUnfinished(string path)
    {
        var folder = Path.GetDirectoryName(Path.GetFullPath(path))!;
        foreach (var file in Directory.GetFiles(folder, $"{Path.GetFileName(path)}.*.tmp*"))
            try
            {
                File.Delete(file);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Warn($"{file} can't be deleted: {e.Message}");
            }
    }

    static string FreeName(string path)
    {
        var free = path;
        for (var number = 2; File.Exists(free); number++)
            free = $"{path}-{number}";
        return free;
    }

    /// <summary>The files hold the keys of the running sessions, so only their owner may read them.</summary>
    static string CreatePrivateBeside(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var unfinished = $"{path}.{Guid.NewGuid():N}.tmp";
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        new FileStream(unfinished, options).Dispose();
        return unfinished;
    }
}
