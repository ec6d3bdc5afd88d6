using System.Numerics;

namespace TestScenes;

// Listening to the people of the story.
public sealed partial class GamePlayer
{
    /// <summary>The line that waits for a tap; null when there is none.</summary>
    public static string? Line =>
        Game.Gui?.Character is { IsRunning: true, IsWaitingForTap: true } speaker
            ? speaker.Object.GetAllInChildren<Label>().Find(label => label.Object.Name == "text")!.Text
            : null;

    /// <summary>Waits for the next line, taps it away and gives it.</summary>
    public string HearLine()
    {
        WaitFor(() => Line != null, atMost: 10);
        var line = Line!;
        Tap(new Vector2(Screen.Width, Screen.Height) / 2);
        WaitFor(() => Line == null, atMost: 1);
        return line;
    }

    /// <summary>Hears every dialogue that is running or waiting, and gives their lines.</summary>
    public List<string> Listen()
    {
        var (queue, lines) = (Game.Quests.QuestDialogQueue, new List<string>());
        for (Wait(0.1); queue.HasPendingDialog();)
        {
            WaitFor(() => Line != null || !queue.HasPendingDialog(), atMost: 10);
            if (Line != null)
                lines.Add(HearLine());
        }
        return lines;
    }

    /// <summary>The quest's item in the column; null when it has none.</summary>
    public static QuestPanelItem? ItemOf(string quest) => Hud.QuestPanel.Container.GetAllInChildren<QuestPanelItem>().Find(item => item.Object.Name == quest);
}
