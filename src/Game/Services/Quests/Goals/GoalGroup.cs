namespace VazuZududuv.Goals;

/// <summary>The stage of a quest in which its goals are worked on, in any order.</summary>
public class GoalGroup : IQuestRuntime
{
    readonly IReadOnlyList<Goal> goals;

    /// <summary>A goal without a Guid of its own gets one from its place, or it would share its saved progress with another.</summary>
    public GoalGroup(IReadOnlyList<Goal> goals)
    {
        this.goals = goals;
        var taken = new HashSet<Guid> { Guid.Empty };
        for (var i = 0; i < goals.Count; i++)
            if (!taken.Add(goals[i].guid))
                goals[i].guid = new SerializableGuid((uint)i + 1, 0, 0, 0);
    }

    public IReadOnlyList<Goal> Goals => goals;
    public bool IsStarted { get; set; }
    public bool IsCompleted { get; private set; }
    public Guid Guid => Guid.Empty;

    public bool CanStart() => true;

    public void Begin(Entity entity)
    {
        foreach (var goal in goals)
            goal.Begin(entity);
    }

    public void Update()
    {
        IsCompleted = true;
        for (var i = 0; i < goals.Count; i++)
        {
            if (!goals[i].IsCompleted)
                goals[i].Update();
            IsCompleted &= goals[i].IsCompleted;
        }
    }

    public void End()
    {
        foreach (var goal in goals)
            goal.End();
    }
}
