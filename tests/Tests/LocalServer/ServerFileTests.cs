/*
 * Checks what the server does with its database file across openings, and with folders lying in
 * the temporary directory. The file tests work on a database in a folder made for each test: they
 * open a server so that it writes the file, close it, change the file from outside, then open the
 * same path again and look at the result. The last test instead restarts the base class's server
 * among folders prepared in different states and compares which of them remain.
 */
using System.Net.Sockets;
using LocalServer;
using Microsoft.Data.Sqlite;

namespace Tests;

/// <summary>What the server leaves on the disk, and what it finds there.</summary>
public sealed class ServerFileTests : ClientTest
{
    readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("kovane-files-");

    string File => Path.Combine(_folder.FullName, "server.db");

    /// <summary>
    /// Each call opens the same path again, so what one server wrote is what the next one finds. A
    /// fault that the server reports becomes an exception and so can't pass unnoticed.
    /// </summary>
    GameServer Open() => new(File, ContentFolder.Path, () => _now, static fault => throw new InvalidOperationException(fault));

    public override void Dispose()
    {
        base.Dispose();
        _folder.Delete(recursive: true);
    }

    [Fact]
    public void Only_its_user_can_read_the_servers_file_also_one_that_others_could_read_before()
    {
        if (OperatingSystem.IsWindows())
            return;
        const UnixFileMode Own = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        // The first round checks a file that the server has just made, then opens it to group and
        // others. The second round finds that wider mode and must narrow it again. The check runs
        // while the server is open, so files beside the database count too.
        for (var i = 0; i < 2; i++)
        {
            using (Open())
                Assert.All(_folder.GetFiles(), file => Assert.Equal(Own, file.UnixFileMode));
            System.IO.File.SetUnixFileMode(File, Own | UnixFileMode.GroupRead | UnixFileMode.OtherRead);
        }
    }

    [Fact]
    public void A_file_of_an_earlier_version_goes_on_without_its_ballast()
    {
        using (var server = Open())
            server.Database.Run($"""
                INSERT INTO players (support_id, public_id) VALUES ('A', 'A'), ('B', 'B');
                INSERT INTO saves VALUES (2, 'u_save/Save', '1', {new string('x', 100_000)})
                """);
        // Without pooling, disposing the connection really closes the file, so the next server
        // doesn't meet a handle that is still open.
        using (var old = new SqliteConnection($"Data Source={File};Pooling=False"))
        {
            old.Open();
            using var change = old.CreateCommand();
            // A changed auto_vacuum takes effect only with the VACUUM after it. The index goes
            // before its column, as SQLite drops no column that an index still uses.
            change.CommandText = """
                PRAGMA auto_vacuum = NONE;
                VACUUM;
                DROP INDEX players_by_days;
                ALTER TABLE players DROP COLUMN days;
                DROP TABLE declined_games;
                CREATE TABLE declined_saves (device TEXT, name TEXT, data TEXT NOT NULL, PRIMARY KEY (device, name));
                INSERT INTO declined_saves SELECT 'laptop', name, data FROM saves;
                INSERT INTO replies VALUES ('desk', '1', 0, hex(zeroblob(1000000))), ('desk', '2', 0, '{}')
                """;
            change.ExecuteNonQuery();
        }
        // hex() writes two characters for each byte, so the zeroblob of 1,000,000 bytes alone
        // takes 2,000,000.
        Assert.InRange(new FileInfo(File).Length, 2_000_000, 4_000_000);

        using (var server = Open())
        {
            // The old table knew no player, yet the row must come out under player 2, whose save
            // held the same data.
            Assert.Equal(2, server.Database.Number($"SELECT player FROM declined_games WHERE device = 'laptop'"));
            Assert.Equal(1, server.Database.Number($"SELECT count(*) FROM replies"));
            Assert.Equal(4, server.Database.Number($"SELECT sum(days) FROM players"));
        }
        // Deleting rows alone leaves a SQLite file at its size, so this bound also proves that the
        // freed pages were given back.
        Assert.InRange(new FileInfo(File).Length, 0, 600_000);
    }

    /// <summary>The game went on without seasons, contests and shop, for good.</summary>
    [Fact]
    public async Task A_game_whose_servers_file_is_damaged_begins_another()
    {
        using (Open()) { }
        // OpenWrite doesn't truncate: the first 20,000 bytes become zeros, among them the header
        // by which SQLite knows its files, and anything behind them stays.
        using (var file = System.IO.File.OpenWrite(File))
            file.Write(new byte[20_000]);
        using var server = new OwnServer(File, ContentFolder.Path, () => _now, static fault => throw new InvalidOperationException(fault));
        await server.Socket;
        Assert.True(System.IO.File.Exists(File + ".damaged"));
    }

    [Fact]
    public void A_start_removes_what_killed_games_have_left_and_nothing_else()
    {
        // Of the six, "empty" and "dead" must go. The others each have one reason to stay: a
        // listening socket, another prefix, a file inside, or a recent change.
        var (empty, dead, live, named, filled, young) = (Leave(""), Leave(""), Leave(""), Leave("tests-"), Leave(""), Leave(""));
        // A socket that is bound but doesn't listen leaves its file in the folder and refuses
        // connections, as after a killed process.
        using var killed = Bind(dead);
        using var running = Bind(live);
        running.Listen();
        System.IO.File.WriteAllText(Path.Combine(filled, "server.db"), "");
        // This comes after the sockets and the file are made, since each new entry would renew its
        // folder's time. "young" is left out on purpose.
        foreach (var folder in new[] { empty, dead, live, named, filled })
            Directory.SetLastWriteTimeUtc(folder, DateTime.UtcNow.AddMinutes(-1));
        try
        {
            _server.Stop();
            _server.Start();
            Assert.Equal([live, named, filled, young], new[] { empty, dead, live, named, filled, young }.Where(Directory.Exists));
        }
        finally
        {
            foreach (var folder in new[] { empty, dead, live, named, filled, young }.Where(Directory.Exists))
                Directory.Delete(folder, recursive: true);
        }

        static string Leave(string name) => Directory.CreateTempSubdirectory($"kovane-{name}").FullName;

        static Socket Bind(string folder)
        {
            var socket = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
            socket.Bind(new UnixDomainSocketEndPoint(Path.Combine(folder, "server")));
            return socket;
        }
    }
}
