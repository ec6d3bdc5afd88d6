namespace TestScenes;

public sealed partial class GamePlayer
{
    /// <summary>Hears every line and closes every window, until all has been quiet for so many seconds. Gives the windows.</summary>
    public List<Type> HearEverybodyOut(double calm = 4)
    {
        var closed = new List<Type>();
        for (var quiet = 0; quiet * 0.5 < calm || Game.Quests.QuestDialogQueue.HasPendingDialog() && quiet < 60; quiet++, Wait(0.5))
            if (Line != null)
            {
                HearLine();
                quiet = 0;
            }
            else if (Game.Gui!.WindowManager.TryGet(out WindowBehaviour? window))
            {
                closed.Add(window.GetType());
                window.Close();
                quiet = 0;
            }
        return closed;
    }
}
