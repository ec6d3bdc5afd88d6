using Microsoft.Data.Sqlite;

namespace LocalServer;

/// <summary>
/// The server's one file. Statements are written as interpolated strings, and every value in them becomes a parameter.
/// One thread at a time works with it, inside <see cref="Transact"/>.
/// </summary>
public sealed class Database : IDisposable
{
    readonly Lock _turn = new();
    readonly SqliteConnection _connection;
    SqliteTransaction? _transaction;

    public Database(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        _connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, ForeignKeys = true }.ToString());
        _connection.Open();
        Run($"PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL");
    }

    /// <summary>Does all of the work or, when it throws, none of it.</summary>
    /// <param name="then">Follows success, before anybody else has a turn.</param>
    public T Transact<T>(Func<T> work, Action? then = null)
    {
        lock (_turn)
        {
            T result;
            try
            {
                using var transaction = _transaction = _connection.BeginTransaction();
                result = work();
                transaction.Commit();
            }
            finally
            {
                _transaction = null;
            }
            then?.Invoke();
            return result;
        }
    }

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
