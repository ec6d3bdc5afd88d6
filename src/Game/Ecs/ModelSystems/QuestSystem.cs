namespace VazuZududuv;

public partial class World
{
    /// <summary>Those that a system is about to step. Their steps change the world, and need to see those changes at once.</summary>
    readonly List<Entity> _stepped = [];

    /// <summary>Takes each open quest of a kind through as many of its stages as are done.</summary>
    void QuestSystem<TFilter>() where TFilter : IFilter
    {
        _stepped.Clear();
        foreach (var (entity, _, _) in Group<IsOpen, Without<Destroy>, TFilter>().Enumerate<QuestRuntime, QuestStageRuntime>())
            _stepped.Add(entity);
        StepEach(static entity =>
        {
            if (entity.Match(out QuestRuntime runtime, out QuestStageRuntime stage))
                StepQuest(entity, runtime, stage);
        });
    }

    /// <summary>A fault in one of them keeps neither the others nor the rest of the world from their step.</summary>
    void StepEach(Action<Entity> step)
    {
        foreach (var entity in _stepped)
            try
            {
                step(entity);
            }
            catch (Exception exception)
            {
                LogFault(entity, exception);
            }
    }

    static void StepQuest(Entity entity, QuestRuntime runtime, int index)
    {
        var (stages, story) = (runtime.Actions, runtime.Quest as QuestSettings);
        var isIslandOver = story != null && IslandClosed.IsOver(story.CloseIsland);
        var isForced = isIslandOver || story?.IsAutoComplete() == true;
        while (index < stages.Count && (index < 0 || TryPassStage(entity, stages[index], isForced)) && ++index < stages.Count)
        {
            entity.Set(new QuestStageRuntime(index));
            stages[index].Begin(entity);
            if (!Quest.IsStage(entity, QuestSettings.CompletedStage.Guid))
                continue;
            FinishQuest(entity, story, isIslandOver);
            isForced = false;
        }
    }

    static bool TryPassStage(Entity entity, IQuestRuntime stage, bool isForced)
    {
        stage.Update();
        if (!stage.IsCompleted && !isForced)
            return false;
        stage.End();
        if (stage.Guid != Guid.Empty && !HasPassed(entity, stage.Guid))
            entity.Add(new Stage(stage.Guid));
        return true;
    }

    static bool HasPassed(Entity entity, Guid stage)
    {
        foreach (var passed in new Multi<Stage>(entity))
            if (passed.Guid == stage)
                return true;
        return false;
    }

    /// <summary>The reward is the player's from now on. The counters show it when it has flown there, if it flies.</summary>
    static void FinishQuest(Entity entity, QuestSettings? story, bool isIslandOver)
    {
        entity.Set(new IsCompleted(finalized: false));
        if (story != null && !entity.Has<RewardPaid>())
        {
            entity.Set(new RewardPaid());
            Resource.Add(story.RewardItemsSet, entity, IncomeSource.Reward, isIslandOver ? UpdateMode.All : UpdateMode.Model);
            Game.Save();
        }
        Game.Settings.Sounds.Game.QuestFinished.Play(fadeIn: false);
        if (entity.Has<SideQuest>())
            (entity.Has<EventSideQuest>() ? Game.EventQuests : Game.SideQuests).Close(entity);
        if (isIslandOver)
        {
            entity.Remove<IsCompleted>();
            entity.Set(new Skip());
        }
    }
}
