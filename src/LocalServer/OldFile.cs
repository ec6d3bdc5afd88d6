using Microsoft.Data.Sqlite;

namespace LocalServer;

/// <summary>A file of an earlier version holds the whole replies to downloads and a copy of every declined save, and can't give room back.</summary>
static class OldFile
{
    /// <summary>No other reply is longer.</summary>
    const int LongestReply = 16 << 10;

    public static void Mend(Database database, long now)
    {
        if (database.Number($"PRAGMA auto_vacuum") != 0)
            return;
        if (Has("replies"))
            database.Run($"DELETE FROM replies WHERE octet_length(reply) > {LongestReply}");
        if (Has("declined_saves"))
            database.Run($"""
                INSERT OR IGNORE INTO declined_games SELECT player, device, {now} FROM declined_saves JOIN saves USING (name, data) WHERE name = 'u_save/Save';
                DROP TABLE declined_saves
                """);
        database.EmptyLog();
        try
        {
            database.Run($"VACUUM");
        }
        catch (SqliteException exception) when (Database.IsOfFullDisk(exception))
        {
            // It needs room for a second copy. The next start tries again, and until then what was deleted is free within the file.
            database.EmptyLog();
        }

        bool Has(string table) => database.Number($"SELECT count(*) FROM sqlite_schema WHERE name = {table}") != 0;
    }
}
