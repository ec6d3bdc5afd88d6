using System.Diagnostics;
using TestScenes;
using VazuZududuv;

namespace Bench;

/// <summary>
/// A chat line on its way through the server, on the clock, at 60 frames a second without drawing: until another member's client
/// has it, and the game, to which it is pushed as to everybody, has put it into its chat.
/// </summary>
static class ChatProbe
{
    const int Lines = 15;

    public static void Run()
    {
        using var player = new GamePlayer();
        player.StartIn(States.GuestInAClan);
        player.Server!.IsWaitedFor = false;
        var times = Enumerable.Range(0, Lines).Select(number => Say(player, $"Line {number}.")).ToList();
        Console.WriteLine($"each line, ms: {string.Join(' ', times.Select(time => $"{time:0}"))}");
        Limit.Tell("a chat line from the game to another player, without drawing", times.Median(), 100, "ms");
        Frames.PrintErrors(player);
    }

    static double Say(GamePlayer player, string text)
    {
        player.Wait(3);
        var start = Stopwatch.GetTimestamp();
        var chat = Game.Server.Chat.ClanMessages;
        chat.Send(new() { ["body"] = text }, null, static error => throw new InvalidOperationException($"{error}"));
        while (!chat.Messages.Any(message => message.Text == text) || !player.Others["Wrenna"].Messages.Any(message => $"{message}".Contains(text)))
        {
            Thread.Sleep(16);
            player.Frame();
        }
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
