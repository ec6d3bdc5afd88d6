/*
 * Steps each tutorial through its actions from the index in its QuestStageRuntime. The index is
 * stored after each finished action, so a later update resumes there. Entities are gathered first
 * and their components read afresh when stepped.
 */
namespace VazuZududuv;

public partial class World
{
    /// <summary>Takes a running tutorial through as many of its steps as are done.</summary>
    void TutorialSystem()
    {
        _stepped.Clear();
        foreach (var (entity, _) in Group<QuestStageRuntime>().Enumerate<TutorialComponent>())
            _stepped.Add(entity);
        StepEach(static entity =>
        {
            if (!entity.Match(out TutorialComponent tutorial, out QuestStageRuntime stage))
                return;
            // A negative index is a delay: from -2, the first action gets its turn on the third
            // update.
            if (stage.Index < 0)
                entity.Set(new QuestStageRuntime(stage.Index + 1));
            else
                StepTutorial(entity, tutorial.Actions ?? [], stage);
        });
    }

    static void StepTutorial(Entity entity, IReadOnlyList<IQuestRuntime> actions, int index)
    {
        // A null or empty action list finishes at once.
        while (index < actions.Count)
        {
            var action = actions[index];
            if (action.IsStarted)
                action.Update();
            else if (action.CanStart())
                action.Begin(entity);
            else
                return;
            if (!action.IsCompleted)
                return;
            action.End();
            entity.Set(new QuestStageRuntime(++index));
        }
        Game.Tutorial!.FinishTutorial(entity);
    }
}
