using System.Diagnostics.CodeAnalysis;
using SavedGoal = VazuZududuv.Goal;

namespace VazuZududuv.Goals;

/// <summary>One thing that a quest asks for. Every change of its progress is copied to the quest's entity, which is saved.</summary>
public abstract partial class Goal : IQuestRuntime, IQuestSettings, IQuestData
{
    /// <summary>The key of the saved progress.</summary>
    public Guid guid;

    public Guid Guid => guid;

    /// <summary>The quest that runs the goal.</summary>
    public Entity Entity { get; private set; }

    /// <summary>May be more than is needed.</summary>
    public int CurrentValue { get; private set; }

    public virtual int NeedValue => 1;
    public virtual GoalType Type => GoalType.Empty;
    public bool IsStarted { get; set; }
    public bool IsCompleted => CurrentValue >= NeedValue;

    /// <summary>Null leaves the words to whoever shows the goal.</summary>
    public virtual string? Description => null;

    public abstract void SetIcon(EntityImage icon);

    public virtual float GetScale() => 1;

    /// <summary>Points the player at what brings the goal forward.</summary>
    public abstract void ShowHints();

    public bool CanStart() => true;

    public void Begin(Entity entity)
    {
        Entity = entity;
        CurrentValue = FindSaved() is >= 0 and var index ? Saved[index].CurrentValue : 0;

        // What an event's quest looks for lies on the event's island; anywhere else it would seem to be missing.
        var islands = Game.IslandsController;
        if (!entity.Has<EventSideQuest>() || !islands.IsEventIslandActive() || islands.activeEventIsland.Name == Game.CurrentWorld.Name)
            OnBegin();
    }

    public virtual void Update() { }

    public void End() => OnQuestClosed();

    protected virtual void OnBegin() { }

    protected virtual void OnQuestClosed() { }

    public void SetCurrentValue(int value)
    {
        if (value == CurrentValue)
            return;
        var previous = CurrentValue;
        CurrentValue = value;
        if (IsCompleted)
            OnComplete();
        if (Entity.Match(out GoldPassQuest passQuest))
            ReportProgress(passQuest, previous);

        var saved = Saved;
        if (FindSaved() is >= 0 and var index)
            saved[index] = new SavedGoal(guid, value);
        else
            saved.Add(new SavedGoal(guid, value));
        Game.SaveOnNextFrame = true;
    }

    /// <summary>Sets the progress to what is needed.</summary>
    protected void Complete() => SetCurrentValue(NeedValue);

    /// <summary>For a count that comes late, and must not undo what was saved or has happened since.</summary>
    protected void RaiseTo(int value) => SetCurrentValue(Math.Max(CurrentValue, value));

    protected int Missing => Math.Max(NeedValue - CurrentValue, 0);

    protected void OnComplete()
    {
        Mark();
        Game.SaveOnNextFrame = true;
    }

    /// <summary>Has the quest's tooltip open with this goal's row lit.</summary>
    protected void Mark()
    {
        Entity.Set(new NeedTooltip());
        Entity.Set(new HighlightGoal(guid));
    }

    /// <summary>Marks the goal for an event that adds this much.</summary>
    protected int Marked(int gain)
    {
        Mark();
        return gain;
    }

    protected static SpritesSettings Icons => Game.Settings.Sprites;

    protected static bool IsOfKind(Entity entity, Guid kind) => entity.Match(out Settings settings) && settings.Value == kind;

    protected static bool HasLevel(Entity entity, int level) => entity.Match(out Level reached) && reached >= level;

    Multi<SavedGoal> Saved => new(Entity);

    int FindSaved()
    {
        var saved = Saved;
        for (var i = 0; i < saved.Count; i++)
            if (saved[i].Guid == guid)
                return i;
        return -1;
    }

    void ReportProgress(GoldPassQuest quest, int previous) =>
        Analytics.Event(IsCompleted ? "season_pass_quest_completed" : "season_pass_quest_inprogress",
            ("type", Entity.Has<Daily>() ? "daily" : "seasonal"),
            ("quest_name", quest.ReportName),
            ("quest_target", NeedValue),
            ("quest_previous_progress", previous),
            ("quest_progress", CurrentValue),
            ("current_story_island", Game.IslandsController.activeStoryIsland.Name));

    /// <summary>Makes the goal of a pass's quest. False for a name that is unknown, or written in other letters.</summary>
    public static bool TryCreateGoal(string name, Guid resource, int count, [NotNullWhen(true)] out Goal? goal)
    {
        goal = name switch
        {
            "CollectResource" => new CollectResource(resource, count),
            "ProductResource" => new ProductionCollectResource(resource, count),
            "RemoveObstacle" => new RemoveObstacle(resource, count, checkObstacle: false),
            "MerchantDeal" => new GoalMerchantDeal(count),
            "OpenPandoraBox" => new OpenPandoraBoxGoal(count),
            "Match3" => new Match3(count),
            "Notifications" => new NotificationsGoal(),
            "SpendResourceStory" => new SpendResource(resource, count, SpendResource.Type.Story),
            "SpendResourceEvent" => new SpendResource(resource, count, SpendResource.Type.Event),
            "SpendResourceAny" => new SpendResource(resource, count, SpendResource.Type.Any),
            _ => null,
        };
        return goal != null;
    }
}
