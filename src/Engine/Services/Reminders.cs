using System.ComponentModel;
using System.Diagnostics;
using System.Text;
using Newtonsoft.Json;

namespace Engine;

/// <summary>
/// Stands in for a system that posts reminders. The plan is kept in the data folder, and one that falls due while the
/// program is in the background is shown by the desktop, where it has a way to. None comes while the program is closed.
/// </summary>
public static class Reminders
{
    public const string FileName = "reminders.log";

    static readonly TimeSpan LookPeriod = TimeSpan.FromSeconds(20);

    /// <summary>A window in the background gets no frames.</summary>
    static readonly Timer _watch = new(static _ => ShowDue());
    static readonly List<Reminder> _planned = [];

    /// <param name="Id">Comes back as <see cref="LastShown"/>.</param>
    /// <param name="Due">In UTC.</param>
    public sealed record Reminder(string Id, string Title, string Text, DateTime Due);

    /// <summary>Puts one on the desktop, from any thread. Null where there is no way to.</summary>
    public static Action<Reminder>? Presenter { get; set; }

    /// <summary>The id of the one that last called the player back.</summary>
    public static string? LastShown { get; private set; }

    public static Reminder[] Planned
    {
        get
        {
            lock (_planned)
                return [.. _planned];
        }
    }

    /// <summary>Uses this desktop's own way of showing them. Where it has none, the window asks for attention.</summary>
    public static void UseDesktop()
    {
        var folders = Environment.GetEnvironmentVariable("PATH")?.Split(Path.PathSeparator) ?? [];
        if (OperatingSystem.IsMacOS())
            Presenter = static due => Run("osascript", "-e", "on run texts", "-e", "display notification (item 2 of texts) with title (item 1 of texts)", "-e", "end run", due.Title, due.Text);
        else if (Array.Exists(folders, folder => File.Exists(Path.Combine(folder, "notify-send"))))
            Presenter = static due => Run("notify-send", "--app-name", due.Title, "--", due.Title, due.Text);
        else
            Presenter = static _ => Window.AskForAttention();
    }

    public static void Send(Reminder reminder)
    {
        lock (_planned)
            _planned.Add(reminder);
    }

    public static void CancelAll()
    {
        _watch.Change(Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
        lock (_planned)
            _planned.Clear();
    }

    /// <summary>The plan is whole. A player who is there needs no reminder.</summary>
    public static void Commit(bool isInFront)
    {
        DataFolder.Jot(FileName, Encoding.UTF8.GetBytes(string.Concat(Planned.Select(reminder => JsonConvert.SerializeObject(reminder) + "\n"))));
        if (isInFront)
            return;
        LastShown = null;
        _watch.Change(LookPeriod, LookPeriod);
    }

    /// <summary>Of several that fell due while the machine slept, the last says enough.</summary>
    public static void ShowDue()
    {
        var now = Time.UtcNow;
        Reminder? due;
        lock (_planned)
        {
            due = _planned.FindLast(reminder => reminder.Due <= now);
            _planned.RemoveAll(reminder => reminder.Due <= now);
        }
        if (due == null || Presenter is not { } show)
            return;
        LastShown = due.Id;
        show(due);
    }

    static void Run(string program, params string[] arguments)
    {
        try
        {
            Process.Start(program, arguments).Dispose();
        }
        catch (Win32Exception)
        {
            // The game does without.
        }
    }
}
