/*
 * Shows one season task as open, ready to collect or collected, and lets the player collect it or
 * ask where to go. Init stores the entity and fills the fixed texts; Refresh finds the goal and
 * sets all that depends on progress, and runs again after collecting.
 */
namespace VazuZududuv;

/// <summary>A task of the season: how far it is, and the points that it pays.</summary>
public class GoldPassDialogQuest : Behaviour, IGuiBehaviour
{
    [Field] StateLook _look = null!;
    [Field] Label _task = null!, rewardText = null!;
    [Field] EntityImage goalImage = null!;
    [Field] ProgressBar goalProgress = null!;
    [Field] Button getButton = null!, gotoButton = null!;
    [Field] SceneObject doneTransform = null!;
    [Field] Image rewardImage = null!;
    [Field] SoundSettings _collectSound;

    GoldPassDialog dialog = null!;
    Entity entity;
    Goals.Goal? goal;

    public Entity Quest => entity;

    protected override void OnCreated()
    {
        getButton.Init(OnGetClick, addDefaultSound: true);
        gotoButton.Init(OnGotoClick, addDefaultSound: true);
    }

    public void Init(GoldPassDialog dialog, Entity entity)
    {
        (this.dialog, this.entity) = (dialog, entity);
        if (entity.Match(out GoldPassQuest quest))
        {
            rewardText.Text = Strings.Number(quest.Reward!.Count);
            _task.Text = Strings.Get("gui/goldpass/task/" + quest.GoalType, ("name", Strings.Name(quest.GoalGuid)));
        }
        Refresh();
    }

    public void Refresh()
    {
        // A task that was collected before the game started has no goal that runs.
        goal = entity.Match(out QuestRuntime runtime) ? runtime.Actions[0] as Goals.Goal
            : entity.Match(out GoldPassQuest quest) && Goals.Goal.TryCreateGoal(quest.GoalType, quest.GoalGuid, quest.GoalCount, out var shown) ? shown : null;
        // Everything below reads the goal, so without one the slot's look is left alone.
        if (goal == null)
            return;
        var isCollected = entity.Has<IsCompleted>();
        // IsCompleted on the entity stands for a collected task, while the goal's own IsCompleted
        // says that it is achieved. A goal still at 3 of 5 shows the bar and the go-to button;
        // once achieved, only the get button; after collecting, neither.
        var isReady = !isCollected && goal.IsCompleted;
        goal.SetIcon(goalImage);
        _look.State = isCollected ? LookState.Done : isReady ? LookState.Chosen : LookState.Open;
        _look.Object.Get<Image>()!.Color = rewardImage.Color = isCollected ? PassRewardSlot.grayColor : Color.White;
        doneTransform.Active = isCollected;
        getButton.Object.Active = isReady;
        goalProgress.Object.Active = gotoButton.Object.Active = !isCollected && !isReady;
        goalProgress.SetValues(goal.CurrentValue, goal.NeedValue, softText: false, softBar: false);
    }

    void OnGetClick()
    {
        // Collecting comes before Refresh, which reads the entity anew to show the task as done.
        GoldPassService.CollectQuest(entity, getButton.Object.Position);
        _collectSound.Play();
        Refresh();
    }

    void OnGotoClick()
    {
        if (goal is not { } wanted || !entity.Match(out GoldPassQuest quest))
            return;
        Pool.GetInstance(Game.Gui!.TooltipPrototype, Object)
            .ShowText(wanted.Description ?? Strings.Description(quest.GoalGuid), Object, PassRewardSlot.TooltipOffset, isSide: true, () =>
            {
                // The window closes first so that it doesn't cover the hints. They come from the
                // goal held when the tooltip was opened, even if Refresh has replaced the field
                // since.
                dialog.Close();
                wanted.ShowHints();
            });
    }
}
