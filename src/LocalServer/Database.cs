using System.Runtime.CompilerServices;
using Microsoft.Data.Sqlite;

namespace LocalServer;

/// <summary>
/// The server's one file. Statements are written as interpolated strings, and every value in them becomes a parameter.
/// One thread at a time works with it, inside <see cref="Transact"/>.
/// </summary>
public sealed class Database : IDisposable
{
    /// <summary>The file's companions hold the same, and stay after a kill.</summary>
    static readonly string[] _endings = ["", "-wal", "-shm"];

    readonly Lock _turn = new();
    readonly SqliteConnection _connection;
    SqliteTransaction? _transaction;

    public Database(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        KeepPrivate(file);
        _connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, ForeignKeys = true }.ToString());
        _connection.Open();

        // It writes even when it changes nothing, and the disk may be full.
        if (Number($"PRAGMA auto_vacuum") == 0)
            Run($"PRAGMA auto_vacuum = INCREMENTAL");
        Run($"PRAGMA journal_mode = WAL; PRAGMA journal_size_limit = 4194304; PRAGMA synchronous = NORMAL");
    }

    /// <summary>Makes way for a new file where this one can't be read. For the server of a single game, which has all that matters itself.</summary>
    public static void PutAsideIfDamaged(string file)
    {
        if (!File.Exists(file) || IsSound(file))
            return;
        foreach (var ending in _endings.Where(ending => File.Exists(file + ending)))
            File.Move(file + ending, $"{file}.damaged{ending}", overwrite: true);
    }

    static bool IsSound(string file)
    {
        try
        {
            using var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
            connection.Open();
            using var check = new SqliteCommand("PRAGMA quick_check(1)", connection);
            return check.ExecuteScalar() is "ok";
        }
        catch (SqliteException exception) when (exception.SqliteErrorCode is 11 or 26)
        {
            return false;
        }
    }

    /// <summary>Bytes that are in use. What was deleted is free for others.</summary>
    public long Size => Number($"SELECT (page_count - freelist_count) * page_size FROM pragma_page_count, pragma_freelist_count, pragma_page_size");

    /// <summary>The disk is full (13), or a quota is (778), or there is no room for the log's index (4874).</summary>
    public static bool IsOfFullDisk(Exception exception) => exception is SqliteException { SqliteExtendedErrorCode: 13 or 778 or 4874 };

    /// <summary>Other users of the computer have no business in it.</summary>
    static void KeepPrivate(string file)
    {
        if (OperatingSystem.IsWindows())
            return;
        const UnixFileMode Own = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        if (!File.Exists(file))
            new FileStream(file, new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.Write, Share = FileShare.ReadWrite, UnixCreateMode = Own }).Dispose();
        try
        {
            foreach (var path in _endings.Select(ending => file + ending).Where(File.Exists))
                File.SetUnixFileMode(path, Own);
        }
        catch (UnauthorizedAccessException)
        {
            // It belongs to somebody else, who has let this user in.
        }
    }

    /// <summary>Does all of the work or, when it throws, none of it.</summary>
    /// <param name="then">Follows success, before anybody else has a turn.</param>
    /// <param name="onlyReads">It succeeds on a full disk, too. What it has noted in passing is then lost.</param>
    public T Transact<T>(Func<T> work, Action? then = null, bool onlyReads = false)
    {
        lock (_turn)
        {
            T result;
            try
            {
                result = Try(work, isKept: true);
            }
            catch (SqliteException exception) when (IsOfFullDisk(exception))
            {
                EmptyLog();
                result = Try(work, isKept: !onlyReads);
            }
            then?.Invoke();
            return result;
        }
    }

    /// <summary>The log gives its room back when its content has a place in the file.</summary>
    internal void EmptyLog()
    {
        try
        {
            Run($"PRAGMA wal_checkpoint(TRUNCATE)");
        }
        catch (SqliteException exception) when (IsOfFullDisk(exception))
        {
            // Its content has no place there yet, and can still be read.
        }
    }

    T Try<T>(Func<T> work, bool isKept)
    {
        try
        {
            using var transaction = _transaction = _connection.BeginTransaction();
            var result = work();
            if (isKept)
                transaction.Commit();
            return result;
        }
        finally
        {
            _transaction = null;
        }
    }

    /// <summary>Deletes the oldest rows of one owner, beyond so many.</summary>
    public void KeepNewest(int count, string table, string column, object owner) => Run(FormattableStringFactory.Create(
        $"DELETE FROM {table} WHERE {column} = {{0}} AND rowid <= (SELECT rowid FROM {table} WHERE {column} = {{0}} ORDER BY rowid DESC LIMIT 1 OFFSET {{1}})", owner, count));

    /// <summary>Deletes what is older. After a flood it goes a thousand rows at a time, so that nobody waits for all of it.</summary>
    public void Forget(string table, long before) => Run(FormattableStringFactory.Create(
        $"DELETE FROM {table} WHERE rowid IN (SELECT rowid FROM {table} WHERE time < {{0}} LIMIT 1000)", before));

    /// <summary>Gives the number of rows that were changed.</summary>
    public int Run(FormattableString statement)
    {
        using var command = Prepare(statement);
        return command.ExecuteNonQuery();
    }

    public List<Row> All(FormattableString query)
    {
        using var command = Prepare(query);
        using var reader = command.ExecuteReader();
        var rows = new List<Row>();
        while (reader.Read())
            rows.Add(new Row(Enumerable.Range(0, reader.FieldCount).ToDictionary(reader.GetName, i => reader.IsDBNull(i) ? null : reader.GetValue(i))));
        return rows;
    }

    public Row? First(FormattableString query) => All(query).FirstOrDefault();

    /// <summary>The first value of the first row; 0 when there is none.</summary>
    public long Number(FormattableString query)
    {
        using var command = Prepare(query);
        return command.ExecuteScalar() as long? ?? 0;
    }

    SqliteCommand Prepare(FormattableString statement)
    {
        var names = Enumerable.Range(0, statement.ArgumentCount).Select(i => $"$p{i}").ToArray<object>();
        var command = new SqliteCommand(string.Format(statement.Format, names), _connection, _transaction);
        for (var i = 0; i < names.Length; i++)
            command.Parameters.AddWithValue((string)names[i], statement.GetArgument(i) ?? DBNull.Value);
        return command;
    }

    public void Dispose()
    {
        lock (_turn)
            _connection.Dispose();
    }
}

/// <summary>A row's values by column. What is NULL reads as 0 or as the empty text.</summary>
public sealed class Row(Dictionary<string, object?> values)
{
    public long Number(string column) => values[column] as long? ?? 0;

    public string Text(string column) => values[column] as string ?? "";
}
