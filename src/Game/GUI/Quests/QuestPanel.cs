namespace VazuZududuv;

/// <summary>The column of running quests. It reminds a new player who does nothing of the first one.</summary>
public class QuestPanel : Behaviour, IGuiBehaviour
{
    const float secondsToHintStep = 20;
    const int LastLevelWithHints = 4;

    [Field] SceneObject tooltipContainer = null!;
    [Field] ScrollView scrollRect = null!;

    float secondsToHint = secondsToHintStep;

    public SceneObject Container => scrollRect.Content!;
    public SceneObject TooltipContainer => tooltipContainer;
    public ScrollView ScrollRect => scrollRect;

    protected override void OnFrame()
    {
        if (Container.ChildCount == 0 || Game.Gui!.WindowManager.HasAnyWindow() || Game.PlayerProfile.GetPlayerLevel() > LastLevelWithHints)
            return;
        var idle = (Time.LocalNow - Game.LastInputTime).TotalSeconds;
        if (idle > secondsToHint)
        {
            Game.Gui.Hints.Add(new Hint(Container.GetChild(0), rotation: -90));

            // However long a window has stood open meanwhile, one arrow is enough.
            secondsToHint = (MathF.Floor((float)idle / secondsToHintStep) + 1) * secondsToHintStep;
        }
        else if (idle < secondsToHintStep)
        {
            secondsToHint = secondsToHintStep;
        }
    }

    /// <summary>The quests get new items when their world is shown again.</summary>
    public void OnWorldLeave()
    {
        Game.Gui!.HideQuestTooltips();
        foreach (var item in Container.GetAllInChildren<QuestPanelItem>(includeInactive: true))
            item.Close();
    }
}
