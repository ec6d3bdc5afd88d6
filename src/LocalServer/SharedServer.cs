using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;

namespace LocalServer;

/// <summary>
/// The server by itself, for several players. It takes ASP.NET Core's usual arguments for addresses and certificate,
/// <c>--data</c> for its file and <c>--content</c> for the game's content folder. With <c>--gift</c> and <c>--to</c>
/// it doesn't serve, but leaves a gift for a player in that file.
/// </summary>
static class SharedServer
{
    static async Task<int> Main(string[] arguments)
    {
        try
        {
            return await RunAsync(arguments);
        }
        catch (Exception exception) when (Database.IsOfFullDisk(exception))
        {
            Console.Error.WriteLine("The disk is too full for the server to start. It needs as much room as its file that ends in \"-wal\" has.");
            return 1;
        }
    }

    static async Task<int> RunAsync(string[] arguments)
    {
        // Watching for changed settings would walk the whole folder that it was started in, which may be a home folder.
        var builder = WebApplication.CreateSlimBuilder(["--hostBuilder:reloadConfigOnChange=false", .. arguments]);
        var addresses = builder.Configuration["urls"] ?? "http://127.0.0.1:5718";
        builder.WebHost.UseKestrelHttpsConfiguration().UseUrls(addresses);

        // Its warnings tell of each line that is cut off, and strangers could fill the disk with that.
        builder.Logging.AddFilter("Microsoft.AspNetCore", LogLevel.Warning).AddFilter("Microsoft.AspNetCore.Server.Kestrel", LogLevel.Error);

        // It logs only what it also throws.
        builder.Logging.AddFilter("Microsoft.Extensions.Hosting.Internal.Host", LogLevel.None);
        if ((builder.Configuration["content"] ?? FindContent()) is not { } content)
        {
            Console.Error.WriteLine("There is no folder \"content\" beside the program. Name one with --content.");
            return 1;
        }
        if (!File.Exists(Path.Combine(content, "server", "contests.json")))
        {
            Console.Error.WriteLine($"There is no built content in \"{content}\".");
            return 1;
        }
        var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        var file = builder.Configuration["data"] ?? Path.Combine(home, "KovaneServer", "server.db");
        using var server = Open(file, content);
        if (server == null)
            return 1;
        if (builder.Configuration["gift"] is { } gift)
            return SendGift(server, builder.Configuration["to"] ?? "", gift);
        await using var host = server.Serve(builder);
        if (!await StartAsync(host, addresses))
            return 1;
        await host.WaitForShutdownAsync();
        return 0;
    }

    /// <summary>False when an address or its certificate is no good.</summary>
    static async Task<bool> StartAsync(WebApplication host, string addresses)
    {
        try
        {
            await host.StartAsync();
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or SocketException or CryptographicException
            or FormatException or ArgumentException or InvalidOperationException or NotSupportedException)
        {
            Console.Error.WriteLine($"The server can't listen on \"{addresses}\": {exception.GetBaseException().Message.Split('\n')[0]}");
            return false;
        }
    }

    static GameServer? Open(string file, string content)
    {
        try
        {
            return new GameServer(file, content, static () => DateTime.UtcNow, Complain);
        }
        catch (Exception exception) when (exception is SqliteException or UnauthorizedAccessException or IOException && !Database.IsOfFullDisk(exception))
        {
            Console.Error.WriteLine($"The server can't use its file \"{Path.GetFullPath(file)}\": {exception.Message}");
            return null;
        }
    }

    static void Complain(string text)
    {
        try
        {
            Console.Error.WriteLine(text);
        }
        catch (IOException)
        {
            // It goes to a file on a full disk, which is what it says. The player is to hear it all the same.
        }
    }

    static int SendGift(GameServer server, string supportId, string gift)
    {
        try
        {
            if (server.Packages.SendGift(supportId, JsonSerializer.Deserialize<JsonObject>(gift) ?? throw new JsonException("It is null.")))
                return 0;
            Console.Error.WriteLine($"No player has the id \"{supportId}\". Name one with --to.");
        }
        catch (JsonException exception)
        {
            Console.Error.WriteLine($"The gift is no JSON object: {exception.Message}");
        }
        return 1;
    }

    static string? FindContent()
    {
        List<string> places = [Path.Combine(AppContext.BaseDirectory, "content")];
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
            places.Add(Path.Combine(at.FullName, "artifacts", "content"));
        return places.Find(Directory.Exists);
    }
}
