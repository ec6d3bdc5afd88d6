using System.Net.Sockets;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace LocalServer;

/// <summary>The server inside the game. It starts on another thread and opens no port: its socket is a file in a folder that only this user can enter.</summary>
public sealed class OwnServer : IDisposable
{
    const string Prefix = "kovane-", SocketName = "server";

    DirectoryInfo? _folder;
    GameServer? _server;
    WebApplication? _host;

    /// <inheritdoc cref="GameServer(string, string, Func{DateTime}, Action{string})"/>
    public OwnServer(string file, string content, Func<DateTime> clock, Action<string> log) => Socket = Task.Run(async () =>
    {
        Database.PutAsideIfDamaged(file);
        _server = new GameServer(file, content, clock, log);
        RemoveLeftovers();
        _folder = Directory.CreateTempSubdirectory(Prefix);
        var socket = Path.Combine(_folder.FullName, SocketName);
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions { ContentRootPath = _folder.FullName });
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel => kestrel.ListenUnixSocket(socket));
        builder.Services.AddSingleton<IHostLifetime, GuestLifetime>();
        _host = _server.Serve(builder);
        await _host.StartAsync();
        return socket;
    });

    /// <summary>The socket's file, as soon as the server listens. It fails when the server can't start.</summary>
    public Task<string> Socket { get; }

    /// <summary>Waits until it has started.</summary>
    public GameServer Server
    {
        get
        {
            Socket.Wait();
            return _server!;
        }
    }

    /// <summary>A game that was killed leaves its folder. It is removed when nothing but a socket is in it, on which nobody listens.</summary>
    static void RemoveLeftovers()
    {
        // One with another word in its name is none of a server's, and one that is new may belong to a game that is just starting.
        foreach (var folder in new DirectoryInfo(Path.GetTempPath()).EnumerateDirectories(Prefix + "*", new EnumerationOptions { IgnoreInaccessible = true })
            .Where(static folder => !folder.Name[Prefix.Length..].Contains('-') && folder.LastWriteTimeUtc < DateTime.UtcNow.AddSeconds(-10)))
            try
            {
                var socket = Path.Combine(folder.FullName, SocketName);
                if (folder.EnumerateFileSystemInfos().Any(static file => file.Name != SocketName) || File.Exists(socket) && IsListening(socket))
                    continue;
                File.Delete(socket);
                folder.Delete();
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // It is another user's.
            }
    }

    static bool IsListening(string socket)
    {
        using var line = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        try
        {
            line.Connect(new UnixDomainSocketEndPoint(socket));
            return true;
        }
        catch (SocketException exception)
        {
            return exception.SocketErrorCode != SocketError.ConnectionRefused;
        }
    }

    // Not on the caller's thread, which may be one that must not be waited for.
    public void Dispose() => Task.Run(StopAsync).Wait();

    async Task StopAsync()
    {
        await ((Task)Socket).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        if (_host != null)
        {
            await _host.StopAsync(new CancellationToken(canceled: true)).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            await _host.DisposeAsync();
        }
        _server?.Dispose();
        try
        {
            if (Directory.Exists(_folder?.FullName))
                _folder.Delete(recursive: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // A virus scanner still looks at it. The system clears its folder of temporary files.
        }
    }

    /// <summary>Leaves the signals that end a program to the game.</summary>
    sealed class GuestLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
